/*
 * Walks the lessons from 1 upwards and makes one pack for each. PackOf checks every item, then
 * draws a card for each of its pictures; ShownFor links the two by finding the item with the same
 * text, whose signs are drawn.
 */
#include <set>

#include "base/english_tests.h"
#include "maker.h"
#include "signs.h"

// Makes the packs of the English tests from assets/english/tests.tsv, with a picture for each of its numbers. The program
// speaks the voices itself.

namespace {

using Item = EnglishTestItem;

std::string DrawCard(const std::vector<std::string>& signs, int width, int height, bool isChosen) {
    // The edge of 14 leaves room for the thickest frame: half of its 24 lies outside the
    // rectangle. On a card of 520, the signs get 520 - 2 * 44 = 432.
    constexpr int kEdge = 14, kRoom = 44;
    auto card = fmt::format(R"(<rect x="{0}" y="{0}" width="{1}" height="{2}" rx="56" fill="{3}" stroke="{4}" stroke-width="{5}"/>)", kEdge, width - 2 * kEdge,
                            height - 2 * kEdge, isChosen ? "#FFF0B8" : "#FFF8EC", isChosen ? "#3D8BFF" : "#34315A", isChosen ? 24 : 8);
    return Drawing(width, height, card + DrawSigns(signs, kRoom, kRoom, width - 2 * kRoom, height - 2 * kRoom));
}

// The result refers into the test, so it is valid only as long as that is.
const std::vector<std::string>& ShownFor(const std::vector<Item>& test, const std::string& text) {
    for (auto& item : test)
        if (item.text == text) return item.shows;
    throw std::runtime_error("the lesson has no picture for \"" + text + "\"");
}

// Each question has one right picture.
void Check(const std::vector<Item>& test, const Item& item) {
    // Compares what is drawn rather than the texts, so two different words with the same signs are
    // found as well.
    std::set<std::vector<std::string>> different;
    for (auto& picture : item.pictures) different.insert(ShownFor(test, picture.text));
    if (different.size() < item.pictures.size()) throw std::runtime_error("two of the pictures for \"" + item.text + "\" are the same");
}

MadePack PackOf(const std::vector<Item>& test) {
    constexpr int kSize = 520, kWidth = 680;
    auto lesson = std::to_string(test[0].lesson), folder = "resource_android/levelresources/Sprites/bg/level_" + lesson + "/";
    // The map sorts the files by name, and if two items share a picture's name, the later one
    // replaces the earlier.
    std::map<std::string, std::string> pictures;
    for (auto& item : test) {
        Check(test, item);
        for (auto& [number, text] : item.pictures) {
            auto& signs = ShownFor(test, text);
            auto name = folder + (item.isHeard ? "hearing" : "Spoken") + std::to_string(number);
            // Heard items get square cards of 520 x 520, each also in a chosen state; the others
            // get one card of 680 x 520.
            if (item.isHeard) pictures[name + "select.svg"] = DrawCard(signs, kSize, kSize, true);
            pictures[name + ".svg"] = DrawCard(signs, item.isHeard ? kSize : kWidth, kSize, false);
        }
    }
    std::vector<ZippedFile> files{{folder + "README.md", ReadMade(std::filesystem::path(Folders::Assets()) / "pictures/README.md")}};
    for (auto& [name, picture] : pictures) files.push_back({name, picture});
    return {{{"package_id", lesson}, {"item_id", lesson}, {"ver", "1.0"}}, Bundled(files)};
}

void WriteTests(const std::filesystem::path& shelves) {
    std::vector<MadePack> packs;
    // The first lesson without items ends the loop, so the numbers of the lessons mustn't have
    // gaps.
    for (int lesson = 1; !EnglishTestOf(lesson).empty(); ++lesson)
        packs.push_back(At("english/tests.tsv, lesson " + std::to_string(lesson), [&] { return PackOf(EnglishTestOf(lesson)); }));
    WriteShelf(shelves / "tests/from-tables", packs);
}

}  // namespace

static const Maker maker("english_tests", "the packs of the English tests for the servers", WriteTests);
