/*
 * Reads sheets, text files that cut the picture of the same name into sprites, one to a row. It
 * also makes single sprites available by path, with the sheet in the place of a folder.
 */
#include "engine/scene/sprite_sheet.h"

#include "engine/base/text.h"
#include "engine/scene/value_reader.h"

SC_CLASS(engine::SpriteSheet, engine::Asset, sprites)

namespace engine {
namespace {

// A row is a name, then x, y, width and height, and perhaps a pivot, which is otherwise the
// middle.
Shared<Sprite> ReadRow(std::string_view row, const Shared<Texture>& texture) {
    auto blank = row.find_first_of(" \t");
    auto n = ReadNumbers(row.substr(std::min(blank, row.size())), 4, 6);
    // Rows count y from the top, the Rect from the bottom: in a picture 100 high, "star 10 20 32
    // 16" gets y = 100 - 20 - 16 = 64.
    Rect pixels{n[0], float(texture->Height()) - n[1] - n[3], n[2], n[3]};
    if (n.size() == 5 || pixels.x < 0 || pixels.y < 0 || pixels.Right() > float(texture->Width()) || n[1] < 0)
        throw BadValue("'" + std::string(row) + "' lies outside of the picture");
    auto sprite = Make<Sprite>(texture, pixels, n.size() == 6 ? Vec2(n[4], n[5]) : Vec2(0.5f, 0.5f));
    sprite->name = row.substr(0, blank);
    return sprite;
}

AssetKind sheets(typeid(SpriteSheet), {"sheet"}, [](const AssetFile& file) -> Shared<Asset> {
    // Uses the file's own finder, so a sheet from a bundle gets the picture of that bundle.
    Shared<Texture> texture = static_cast<Texture*>(file.find(file.name, TypeOf<Texture>()).Get());
    if (!texture) throw BadValue("there is no picture beside it");
    auto sheet = Make<SpriteSheet>();
    int number = 0;
    for (auto& line : Split(file.bytes, "\n")) {
        // Blank lines and # lines count too, so the number in a message fits the file.
        ++number;
        auto row = Trim(line);
        if (row.empty() || row[0] == '#') continue;
        try {
            sheet->sprites.push_back(ReadRow(row, texture));
        } catch (const BadValue& e) {
            // One bad row fails the whole sheet.
            throw BadValue("line " + std::to_string(number) + ": " + e.what());
        }
    }
    return sheet;
});

AssetProvider namedSprites(typeid(Sprite), [](std::string_view path) -> Shared<Asset> {
    return SpriteSheet::FindByPath(path, &LoadAsset);
});

}  // namespace

void SpriteSheet::OnUnload() {
    // The list is emptied first, so nobody finds a sprite here while it is being unloaded.
    for (auto& sprite : std::exchange(sprites, {}))
        if (sprite) sprite->Unload();
}

Shared<Sprite> SpriteSheet::Find(std::string_view wanted) const {
    for (auto& sprite : sprites)
        if (EqualIgnoreCase(sprite->name, wanted)) return sprite;
    return nullptr;
}

Shared<Sprite> SpriteSheet::FindByPath(std::string_view path, const AssetFinder& find) {
    // "ui/icons/star" is the sprite "star" in the sheet "ui/icons".
    auto slash = path.rfind('/');
    if (slash == path.npos) return nullptr;
    Shared<SpriteSheet> sheet = static_cast<SpriteSheet*>(find(path.substr(0, slash), TypeOf<SpriteSheet>()).Get());
    return sheet ? sheet->Find(path.substr(slash + 1)) : nullptr;
}

}  // namespace engine
