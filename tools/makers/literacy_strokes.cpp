/*
 * Draws the outlines of strokes as SVG text, turns them into PNG pictures, and packs these with
 * speech, writing scenes and films. Outlines go from StrokeOutlines, often through Part, which
 * picks some of them, to OnSheet or Fitted, which place them, and then to Png. MakeAll runs
 * MakeStrokes and MakeRadicals in turn; both read their tables, fill a shelf and write list
 * pictures into the same folder. MakeRadicals collects its packs first, since the films are
 * ordered together and added afterwards.
 */
#include <fmt/format.h>

#include "courses/literacy/writing/write_pack.h"
#include "engine/audio/speech.h"
#include "engine/gfx/texture.h"
#include "maker.h"
#include "standin/tables.h"

// Makes the packs of the screen for radicals and strokes, and the pictures in its lists:
//
//   build/dev/make_packs literacy_strokes packs/literacy
//
// A stroke's pack has four characters to write. A radical's pack has a film, and the pieces for the game in the library pack
// 3-radicals. Everything is drawn from the strokes of characters, see content/data/strokes.
namespace {

namespace fs = std::filesystem;
using standin::Json;

constexpr const char *kInk = "#34315A", *kBright = "#FF7A59", *kWhite = "#FFFFFF";

// ---------- Drawing strokes

using Outlines = std::vector<std::string>;
constexpr float kSheet = 1024, kLowest = -124;

// The end is clipped, so a count that is too large gives the rest: of 8 strokes, first 3 and count
// 8 give the last 5. The value of first mustn't exceed the number of strokes.
Outlines Part(const Outlines& all, size_t first, size_t count) {
    return {all.begin() + std::ptrdiff_t(first), all.begin() + std::ptrdiff_t(std::min(all.size(), first + count))};
}

// Draws strokes as they stand on a sheet of this size, whose upper left corner is at `x` and `y`.
std::string OnSheet(const Outlines& strokes, const char* color, float size, float x = 0, float y = 0) {
    float scale = size / kSheet;
    // Outlines have y pointing up and SVG has it pointing down, hence the negative scale and the
    // shift. For a size of 256 the scale is 0.25: the upper edge at 900 lands on y + 225 - 225,
    // the lower one at -124 on y + 225 + 31.
    return fmt::format(R"svg(<path fill="{}" transform="matrix({} 0 0 {} {} {})" d="{}"/>)svg", color, scale, -scale, x, y + (kSheet + kLowest) * scale, Join(strokes, ""));
}

struct Extent {
    float left = kSheet, right = 0, low = kSheet, high = kLowest;
};
// Skips the letters of the path text and takes its numbers in pairs as x and y, so outlines need
// absolute coordinates in pairs. M 10 20 L 30 5 gives left 10, right 30, low 5 and high 20.
// Control points of curves count too, so the extent can be larger than the visible stroke.
Extent ExtentOf(const Outlines& strokes) {
    Extent extent;
    for (auto& stroke : strokes) {
        const char* rest = stroke.c_str();
        float numbers[2];
        for (int count = 0; *rest;) {
            char* end;
            numbers[count] = std::strtof(rest, &end);
            if (end == rest) { ++rest; continue; }
            rest = end;
            if (++count < 2) continue;
            count = 0;
            extent = {std::min(extent.left, numbers[0]), std::max(extent.right, numbers[0]), std::min(extent.low, numbers[1]), std::max(extent.high, numbers[1])};
        }
    }
    return extent;
}

// Draws strokes in the middle of a square, as large as they fit.
std::string Fitted(const Outlines& strokes, const char* color, float size, float margin) {
    auto extent = ExtentOf(strokes);
    // The second limit keeps short strokes from being blown up: at size 160 and margin 16, an
    // extent of 800 is scaled by 128 / 800 = 0.16, but one of 100 by 0.25 instead of 1.28.
    float scale = std::min((size - 2 * margin) / std::max(extent.right - extent.left, extent.high - extent.low), 1.6f * size / kSheet);
    return fmt::format(R"svg(<path fill="{}" transform="matrix({} 0 0 {} {} {})" d="{}"/>)svg", color, scale, -scale, size / 2 - scale * (extent.left + extent.right) / 2,
                       size / 2 + scale * (extent.low + extent.high) / 2, Join(strokes, ""));
}

std::string Png(int width, int height, const std::string& shapes) {
    auto svg = fmt::format(R"(<svg xmlns="http://www.w3.org/2000/svg" width="{0}" height="{1}">{2}</svg>)", width, height, shapes);
    auto picture = Texture::Decode(svg);
    if (!picture) throw std::runtime_error(picture.Error().details);
    return (*picture)->EncodePng();
}

// A picture from assets/pictures, to be drawn inside another one.
std::string Thing(const std::string& name, float x, float y, float size) {
    auto svg = ReadMade(Folders::Assets() + "/pictures/" + name + ".svg");
    // The inner drawing is placed by the attributes of its own svg tag, so the file must contain
    // exactly this width and height.
    return Replace(svg, R"(width="288" height="288")", fmt::format(R"(x="{}" y="{}" width="{}" height="{}")", x, y, size, size));
}

// ---------- Voices

std::string Mp3(const std::string& text) { return Speak(text, SpokenLanguage::Chinese)->EncodeMp3(); }

// The first file with a name stays, so what the writing packs of several characters have in common
// goes in once.
void Add(std::vector<ZippedFile>& files, std::vector<ZippedFile> more) {
    for (auto& file : more)
        if (std::ranges::find(files, file.name, &ZippedFile::name) == files.end()) files.push_back(std::move(file));
}

// ---------- Strokes

struct Example {
    std::string character;
    size_t stroke = 0;  // from 0
};
std::vector<Example> ExamplesOf(const Json& row) {
    std::vector<Example> examples;
    for (auto& text : Split(row["examples"].get<std::string>(), " ")) {
        auto digit = text.find_first_of("0123456789");
        // The number after the character counts from 1: 大3 becomes 大 with stroke 2. Text without a
        // digit makes substr throw, and 0 wraps round to a huge number, which the next line
        // rejects.
        examples.push_back({text.substr(0, digit), std::stoul(text.substr(digit)) - 1});
        if (examples.back().stroke >= StrokeOutlines(examples.back().character).size()) throw std::runtime_error("the character has fewer strokes than " + text);
    }
    return examples;
}

std::string PictureOf(const Example& example) {
    constexpr int kSize = 160;
    auto strokes = StrokeOutlines(example.character);
    // The bright stroke comes last because SVG paints later shapes over earlier ones.
    return Png(kSize, kSize, OnSheet(strokes, kInk, kSize) + OnSheet({strokes[example.stroke]}, kBright, kSize));
}

// The first example gives the pack its scene writescene0_ and the picture of the stroke, so a row
// needs at least one. The others are numbered from 2 and listed in config.txt: for id 7 and four
// examples it holds 7_2,7_3,7_4.
void MakeStrokes(const fs::path& folder, const fs::path& pictures) {
    constexpr int kSize = 160;
    constexpr float kMargin = 16;
    std::vector<MadePack> packs;
    for (auto& row : standin::ReadRows("literacy/strokes")) {
        auto id = std::to_string(row["category_id"].get<int>());
        auto examples = InRow(row, [&] { return ExamplesOf(row); });
        std::vector<std::string> others;
        std::vector<ZippedFile> files{{"strokes.mp3", Mp3(row["name"])}};
        for (size_t i = 0; i < examples.size(); ++i) {
            auto suffix = id + "_" + std::to_string(i + 1);
            if (i > 0) others.push_back(suffix);
            Add(files, WritePackFiles(examples[i].character, i == 0 ? "writescene0_" + id : "writescene_" + suffix, WriteManner::Free));
            WriteMade(pictures / ("example_" + suffix + ".png"), PictureOf(examples[i]));
        }
        files = Bundled(files);
        files.push_back({"resource_android/config.txt", Join(others, ",")});
        WriteMade(pictures / ("stroke_" + id + ".png"), Png(kSize, kSize, Fitted({StrokeOutlines(examples[0].character)[examples[0].stroke]}, kBright, kSize, kMargin)));
        packs.push_back({{{"package_id", id}, {"item_id", id}, {"category_id", id}, {"ver", "1.0"}}, files});
    }
    WriteShelf(folder, packs);
}

// ---------- Radicals

constexpr int kLibrary = 3;     // the library pack with their game
constexpr int kPieceSize = 256;

struct Radical {
    std::string id, name, thing, origin;
    size_t strokes = 0;
    std::vector<Json> words;

    // The radical must be the first strokes of its words, since Pieces cuts them at the same
    // count. Throws for a radical without words.
    Outlines Sign() const { return Part(StrokeOutlines(words.at(0)["word"]), 0, strokes); }
};

std::vector<Radical> ReadRadicals() {
    std::vector<Radical> radicals;
    auto words = standin::ReadRows("literacy/radical_words");
    for (auto& word : words) InRow(word, [&] { CheckPicture(word["picture"]); });
    for (auto& row : standin::ReadRows("literacy/radicals")) {
        InRow(row, [&] { CheckPicture(row["thing"]); });
        Radical radical{std::to_string(row["radical_id"].get<int>()), row["name"], row["thing"], row["origin"], row["strokes"], {}};
        for (auto& word : words)
            if (word["radical_id"] == row["radical_id"]) radical.words.push_back(word);
        radicals.push_back(std::move(radical));
    }
    return radicals;
}

// The white pieces of the game: on the left the radical of each word, on the right the rest of the character. Below them are
// whole characters with another radical.
std::string Pieces(const Radical& radical, const std::vector<std::string>& others) {
    std::string shapes;
    float y = 0;
    for (auto& word : radical.words) {
        auto strokes = StrokeOutlines(word["word"]);
        shapes += OnSheet(Part(strokes, 0, radical.strokes), kWhite, kPieceSize, 0, y) + OnSheet(Part(strokes, radical.strokes, strokes.size()), kWhite, kPieceSize, kPieceSize, y);
        y += kPieceSize;
    }
    // Two characters to a row: after three words, the one with i = 3 lands at x = 256 and y = 768
    // + 256. The height below is rounded up, so that an odd last one gets its row.
    for (size_t i = 0; i < others.size(); ++i) shapes += OnSheet(StrokeOutlines(others[i]), kWhite, kPieceSize, float(i % 2) * kPieceSize, y + float(i / 2) * kPieceSize);
    return Png(2 * kPieceSize, int(y) + kPieceSize * int((others.size() + 1) / 2), shapes);
}

// A radical wider than half the sheet is taken to stand above the rest of the character, a
// narrower one to its left.
bool IsOnTop(const Outlines& sign) {
    auto extent = ExtentOf(sign);
    return extent.right - extent.left > kSheet / 2;
}

// The text for the film and the game: the radical, and a line for each word with its picture.
std::string Lesson(const Radical& radical, const std::vector<std::string>& others) {
    auto text = "name\t" + radical.name + "\nthing\t" + radical.thing + "\norigin\t" + radical.origin + "\nplace\t" + (IsOnTop(radical.Sign()) ? "top" : "left") + "\nothers\t" + Join(others, " ") + "\n";
    for (auto& word : radical.words)
        text += fmt::format("word\t{}\t{}\t{}\n", word["word"].get<std::string>(), word["picture"].get<std::string>(), word["line"].get<std::string>());
    return text;
}

void MakeRadicals(const fs::path& folder, const fs::path& pictures) {
    constexpr int kSize = 200;
    constexpr float kSign = 164, kMargin = 12, kThing = 84;
    auto radicals = ReadRadicals();
    std::vector<std::vector<ZippedFile>> orders;
    std::vector<MadePack> packs;
    for (size_t i = 0; i < radicals.size(); ++i) {
        auto& radical = radicals[i];
        std::vector<std::string> others;  // characters of the next radicals in the list
        // The remainder leads from the end of the list to its start: of ten radicals, the one at 8
        // gets characters from 9, 0, 1 and 2. With fewer than five it would meet itself. The words
        // at 0, 1, 2 and 0 are taken, so radicals need three.
        for (size_t k = 0; k < 4; ++k) others.push_back(radicals[(i + k + 1) % radicals.size()].words[k % 3]["word"]);
        auto lesson = Lesson(radical, others), pieces = Pieces(radical, others);
        auto sign = Fitted(radical.Sign(), kBright, kSign, kMargin) + Thing(radical.thing, kSize - kThing, kSize - kThing, kThing);
        WriteMade(pictures / ("radical_" + radical.id + ".png"), Png(kSize, kSize, sign));
        orders.push_back({{"lesson.txt", lesson}, {"pieces.png", pieces}, {"sign.png", Png(400, 400, Fitted(radical.Sign(), kBright, 400, 10))}});
        auto cover = fmt::format(R"svg(<rect width="960" height="540" fill="#8FD3F4"/><ellipse cx="480" cy="560" rx="620" ry="150" fill="#B4E6C0"/>
<g transform="translate(90 60)">{}</g>)svg", Fitted(radical.Sign(), kBright, 420, 10)) + Thing(radical.thing, 520, 110, 330);
        std::vector<ZippedFile> files{{"side.mp3", Mp3(radical.name)}, {"cover.png", Png(960, 540, cover)}, {"lesson.txt", lesson}, {"Audio/PPImage.png", pieces}};
        Add(files, StrokeLicence());
        packs.push_back({{{"package_id", radical.id}, {"radical_id", radical.id}, {"library_id", std::to_string(kLibrary)}, {"ver", "1.0"}}, files});
    }
    for (auto& order : orders) order.push_back({"Word.xml", ReadMade(Folders::Assets() + "/Prefabs/ChineseRadical/Word.xml")});
    auto films = FilmStudio(standin::ContentFolder() + "made/literacy/radicals").Make(orders);
    // Relies on one film for each order, in the same sequence; orders and packs were filled by the
    // same loop, so their indexes agree.
    for (size_t i = 0; i < packs.size(); ++i) packs[i].files.push_back({"radical.mp4", films[i]});
    WriteShelf(folder, packs);
}

void MakeAll(const fs::path& shelves) {
    auto pictures = shelves / "pictures/strokes";
    MakeStrokes(shelves / "strokes/from-tables", pictures);
    MakeRadicals(shelves / "radicals/from-tables", pictures);
    // The pictures are drawn from the same outlines as the packs, so the licence goes beside them
    // too.
    for (auto& text : StrokeLicence()) WriteMade(pictures / text.name, text.content);
}

}  // namespace

static const Maker maker("literacy_strokes", "the packs of strokes and radicals", MakeAll);
