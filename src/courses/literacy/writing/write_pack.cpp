/*
 * Builds a Write pack from a stroke table that is read from disk on first use. Each character's
 * outlines become SVG pictures, and the middles of its strokes become paths in scene units.
 * `WritePackFiles` joins them with the licence and a scene in memory, and `MakeWritePack` puts the
 * result on disk.
 */
#include "courses/literacy/writing/write_pack.h"

#include <fmt/format.h>

#include <filesystem>
#include <unordered_map>

#include "engine/io/files.h"
#include "engine/prelude.h"
#include "engine/run/folders.h"

namespace {

// Indexed by `int(manner)`, so the order must match `WriteManner`.
constexpr const char* kManners[] = {"Guided", "Free", "GuidedItems", "FreeItems"};  // names of the templates

// A character is 6 units high in the scene and 600 pixels in its pictures. In the table it is 1024 high, starting at -124.
constexpr float kTableSize = 1024, kTableMiddle = 388, kUnits = 6, kPixels = 600, kCanvas = 720;

// The licence requires a date: update it with every change to the generated files.
constexpr const char* kNotice = "Strokes of hanzi-writer-data, from AR PL KaitiM GB (ARPHICPL.TXT); scaled and separated on 2026-12-23.";

std::string StrokeFolder() { return Folders::Assets() + "/../content/data/strokes/"; }

std::string Read(const std::string& path) {
    auto text = ReadFile(path);
    if (!text) throw std::runtime_error(text.Error().details);
    return std::move(*text);
}
const std::string& Licence() {
    static const std::string text = Read(StrokeFolder() + "ARPHICPL.TXT");
    return text;
}

struct Strokes {
    std::vector<std::string> outlines, middles;
};

// The lines of the table, by character.
const std::unordered_map<std::string_view, std::string_view>& Lines() {
    // The map below holds views into this text, so the text must be static too and must not
    // change.
    static const std::string text = Read(StrokeFolder() + "strokes.tsv");
    static const auto lines = [] {
        std::unordered_map<std::string_view, std::string_view> found;
        std::string_view rest = text;
        while (!rest.empty()) {
            auto line = rest.substr(0, rest.find('\n'));
            // If the last line has no newline, `line.size() + 1` would go past the end; `min`
            // prevents that.
            rest.remove_prefix(std::min(rest.size(), line.size() + 1));
            // Lines without a tab are skipped, and `emplace` keeps the first line if a character
            // occurs twice.
            if (auto tab = line.find('\t'); tab != line.npos) found.emplace(line.substr(0, tab), line.substr(tab + 1));
        }
        return found;
    }();
    return lines;
}

Strokes StrokesOf(const std::string& character) {
    auto line = Lines().find(character);
    if (line == Lines().end()) throw std::runtime_error("no strokes for " + character);
    auto fields = Split(line->second, "\t");
    return {Split(fields.at(0), "|"), Split(fields.at(1), "|")};
}

// Converts nodes such as "483,736 508,702" to the scene's units.
std::string ToUnits(const std::string& nodes) {
    std::string units;
    for (auto& node : Split(nodes, " ")) {
        double x = 0, y = 0;
        auto numbers = Split(node, ",");
        ParseNumber(numbers.at(0), x);
        ParseNumber(numbers.at(1), y);
        // The middle of the table becomes 0: "483,736" gives (483 - 512) * 6 / 1024 = -0.17 and
        // (736 - 388) * 6 / 1024 = 2.04.
        auto unit = [](double value, double middle) { return (value - middle) * kUnits / kTableSize; };
        units += fmt::format("{}{:.2f},{:.2f}", units.empty() ? "" : " ", unit(x, kTableSize / 2), unit(y, kTableMiddle));
    }
    return units;
}

// SVG counts y downwards, hence the negative scale. With 600 / 1024 = 0.586, the upper edge at 900
// lands at 587.3 - 527.3 = 60 and the lower edge at -124 lands at 660, which leaves a margin of 60
// pixels. The notice is put into an XML comment, so it must not contain a double hyphen.
std::string Picture(const std::string& outline) {
    constexpr float kScale = kPixels / kTableSize;
    return fmt::format(R"svg(<svg xmlns="http://www.w3.org/2000/svg" width="{0}" height="{0}"><!-- {1} -->
<path fill="#fff" transform="matrix({2} 0 0 -{2} {3} {4})" d="{5}"/></svg>
)svg", kCanvas, kNotice, kScale, (kCanvas - kPixels) / 2, kCanvas / 2 + kTableMiddle * kScale, outline);
}

// Spreads the rewards over the characters. Guided tracing has its own variants.
std::string RewardFor(const std::string& character, WriteManner manner) {
    constexpr const char* kRewards[] = {"EatFoodAndChangeColor", "BeatBalloon", "Bath", "Robot", "FlyMachine", "Drink", "EatChip"};
    // Depends on the character alone, so a rebuilt pack keeps its reward: a first value of 20154
    // gives 20154 % 7 = 1, "BeatBalloon". Adding a reward changes the divisor and can reassign
    // existing characters.
    auto reward = kRewards[Decode(character).at(0) % std::size(kRewards)];
    return (manner == WriteManner::Guided ? "new_" : "") + std::string(reward);
}

}  // namespace

bool HasStrokes(const std::string& character) { return Lines().contains(character); }

std::vector<std::string> StrokeOutlines(const std::string& character) { return StrokesOf(character).outlines; }
std::vector<ZippedFile> StrokeLicence() { return {{"ARPHICPL.TXT", Licence()}, {"NOTICE.txt", std::string(kNotice) + "\n"}}; }

std::vector<ZippedFile> WritePackFiles(const std::string& character, const std::string& scene, WriteManner manner) {
    auto strokes = StrokesOf(character);
    std::vector<ZippedFile> files{{"ARPHICPL.TXT", Licence()}};
    std::vector<std::string> pictures, paths;
    auto picture = [&](const std::string& name, const std::string& outline) {
        files.push_back({"resource_android/writeresources/" + character + "/" + name + ".svg", Picture(outline)});
    };
    picture("all", Join(strokes.outlines, ""));
    for (size_t i = 0; i < strokes.outlines.size(); ++i) {
        pictures.push_back(fmt::format("{}/{}", character, i + 1));
        // Outline i and middle i belong to the same stroke; `at` throws if there are fewer middles
        // than outlines.
        paths.push_back(ToUnits(strokes.middles.at(i)));
        picture(std::to_string(i + 1), strokes.outlines[i]);
    }
    files.push_back({"resource_android/" + scene + ".xml", fmt::format(R"(<!-- {0} -->
<Scene>
  <Use template="Prefabs/Write/{1}">
    <CCWrite.CharacterStrokes pictures="{2}" paths="{3}"/>
    <CCWrite.HintAudioClip audioClips="来写“{4}”字！,再写一次！,看小手！"/>
    <Object name="Pattern"><SpriteView sprite="{4}/all"/></Object>
    <Use template="Prefabs/Write/Rewards/{5}"/>
  </Use>
</Scene>
)", kNotice, kManners[int(manner)], Join(pictures, ","), Join(paths, "|"), character, RewardFor(character, manner))});
    return files;
}

void MakeWritePack(const std::string& character, const std::string& folder, const std::string& scene, WriteManner manner) {
    // The files are complete in memory before the first is written, so an unknown character leaves
    // the folder untouched. A failed write leaves the earlier files there.
    for (auto& [name, content] : WritePackFiles(character, scene, manner)) {
        auto path = std::filesystem::path(folder) / name;
        std::filesystem::create_directories(path.parent_path());
        if (auto written = WriteFile(path, content); !written) throw std::runtime_error(written.Error().details);
    }
}
