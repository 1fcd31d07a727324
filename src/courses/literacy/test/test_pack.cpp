#include "courses/literacy/test/test_pack.h"

#include <nlohmann/json.hpp>

#include "engine/io/files.h"
#include "engine/run/folders.h"
#include "engine/scene/resources.h"
#include "engine/skeleton/atlas.h"
#include "engine/skeleton/skeleton_data.h"

namespace {

using nlohmann::json;

constexpr size_t kCards = 5;

// A figure in the format of the packs, made from a drawing and a skeleton.
struct Figure {
    explicit Figure(const std::string& path) : atlas(Atlas::FromSvg(Read(path + ".svg"))), skeleton(json::parse(Read(path + ".json"))) {}

    static std::string Read(const std::string& path) {
        auto text = ReadFile(Folders::Assets() + "/" + path);
        if (!text) throw std::runtime_error(text.Error().details);
        return std::move(*text);
    }
    void AddTo(std::vector<ZippedFile>& files, const std::string& folder) const {
        files.push_back({folder + "skeleton.json", skeleton.dump()});
        SkeletonData::Parse(files.back().content);  // throws if the app couldn't read it
        files.push_back({folder + "texture.json", atlas->ToJson()});
        files.push_back({folder + "texture.png", atlas->GetTexture()->EncodePng()});
    }

    Shared<Atlas> atlas;
    json skeleton;
};

// Paints a character over its placeholder.
void Paint(Atlas& atlas, const std::string& piece, const std::string& character) {
    auto picture = Load<Texture>("characters/" + character);
    if (!picture) throw std::runtime_error("no picture for " + character);
    auto& sheet = *atlas.GetTexture();
    auto area = atlas.Find(piece)->uv;
    int left = int(std::lround(area.x * float(sheet.Width()))), bottom = int(std::lround(area.y * float(sheet.Height())));
    int width = int(std::lround(area.width * float(sheet.Width()))), height = int(std::lround(area.height * float(sheet.Height())));
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x)
            sheet.SetPixel(left + x, bottom + y, picture->Sample((float(x) + 0.5f) / float(width), (float(y) + 0.5f) / float(height)));
}

// The drawing defines a card's movements once; each of the five values needs a copy under numbers of its own.
json MovementsOfAll(const json& movements, size_t values) {
    auto all = json::array();
    for (size_t value = 0; value < values; ++value)
        for (size_t i = 0; i < movements.size(); ++i) {
            auto movement = movements[i];
            movement["name"] = std::to_string(value * movements.size() + i + 1);
            for (auto& key : movement["slot"]["character"]["show"])
                if (key[1] == 0) key[1] = value;
            all.push_back(std::move(movement));
        }
    return all;
}

Figure ReadCards() {
    Figure cards("../content/data/literacy/test_card");
    auto& movements = cards.skeleton["armature"][0]["animation"];
    movements = MovementsOfAll(movements, kCards);
    return cards;
}

Figure ReadHand() {
    Figure hand("props/finger");
    auto& armature = hand.skeleton["armature"][0];
    armature["name"] = "drt";
    armature["origin"] = {193, 146};  // puts the hand at the corner of a card, with the fingertip on the card
    return hand;
}

}  // namespace

std::vector<ZippedFile> TestPackFiles(const std::vector<std::string>& characters, bool isFirst) {
    static const Figure cards = ReadCards();  // kept: each test paints over the characters of the previous one
    for (size_t i = 0; i < kCards; ++i) Paint(*cards.atlas, std::to_string(i + 1), characters.at(i));
    std::vector<ZippedFile> files;
    cards.AddTo(files, "Common/GameCard/");
    if (isFirst) ReadHand().AddTo(files, "Common/tips/");
    return files;
}
