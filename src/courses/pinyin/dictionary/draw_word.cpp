/*
 * Makes stroke data for letters and plays it back as lines that grow on the screen. The asset
 * provider answers a request for a letter's stroke text with JSON built from the table of letters,
 * so `JsonManager` can parse it like a text from a file and make a path for each stroke.
 * `DrawWord` then places and scales these paths, and a task draws them one after another. Call
 * `ResetDrawWord` before a new letter, as `ButtonClickEvent` doesn't remove the previous one.
 */
#include "courses/pinyin/dictionary/draw_word.h"

#include "courses/letters/letter_strokes.h"
#include "courses/letters/writing_lines.h"
#include "engine/io/json.h"
#include "engine/motion/curve.h"
#include "engine/scene/resources.h"
#include "engine/scene/template.h"

SC_RECORD(WordInforMation, wordName, wordStrokes)
SC_RECORD(WordData, info)
SC_CLASS(JsonManager, Component, CreateDrawPath)
SC_CLASS(DrawWord, Component, ButtonClickEvent, ResetDrawWord, GetScaleNum)

namespace {

constexpr double kBeforeStroke = 0.5, kBetweenStrokes = 0.1;
constexpr int kPointsPerFrame = 3;
constexpr Vec2 kRoom{3.3f, 2.75f};  // the space for a letter, in world units
constexpr float kLargestX = 1.6f, kNodeSpacing = 0.2f;

std::string TextPath(const std::string& word) { return "config/DictionaryConfig/" + ToUpper(word) + "_Information"; }

// Makes the letter as large as the space allows once `DrawWord` has scaled it.
WordData StrokesFor(const std::string& word) {
    auto strokes = StrokesOfLetters(word, kNodeSpacing);
    auto bounds = BoundsOf(strokes);
    // The tightest limit wins, so the letter fits in both directions. `InitPathAnchor` multiplies
    // by the same scale number that is divided out here: for "a" it is 2, so a limit of 1.6 gives
    // nodes at 0.8, which the path brings back to 1.6.
    float x = std::min({kLargestX, kRoom.x / bounds.width, kRoom.y / bounds.height}) / DrawWord::GetScaleNum(word);
    WordData data{{.wordName = word}};
    for (auto& stroke : strokes) {
        auto& written = data.info.wordStrokes.emplace_back();
        written.pathName = word + std::to_string(data.info.wordStrokes.size());
        for (auto& point : stroke) {
            Vec2 node = (point - bounds.Center()) * x;
            written.nodes.push_back({node.x, node.y});
        }
    }
    return data;
}

AssetProvider strokes(typeid(TextAsset), [](std::string_view path) -> Shared<Asset> {
    constexpr std::string_view kFolder = "config/dictionaryconfig/", kEnding = "_information";
    auto name = ToLower(path);
    if (!name.starts_with(kFolder) || !name.ends_with(kEnding)) return nullptr;
    // The folder ends in a slash and the ending contains none, so the two can't overlap and the
    // length can't drop below zero.
    auto word = name.substr(kFolder.size(), name.size() - kFolder.size() - kEnding.size());
    if (!HasLetterStrokes(word)) return nullptr;
    auto text = Make<TextAsset>();
    text->text = ToJson(StrokesFor(word));
    return text;
});

}  // namespace

std::vector<Ref<TweenPath>> JsonManager::CreateDrawPath(const std::string& word) {
    std::vector<Ref<TweenPath>> paths;
    auto text = Load<TextAsset>(TextPath(word));
    auto data = FromJson<WordData>(text ? text->text : "{}");
    // Without usable data the list stays empty, and `StartDraw` has nothing to draw.
    if (!data) LogError(TextPath(word) + ": " + data.Error().details);
    else
        for (auto& stroke : data->info.wordStrokes) {
            auto* path = object->NewChild("Path_" + std::to_string(paths.size()))->Add<TweenPath>();
            path->InitPath(stroke);
            paths.push_back(path);
        }
    return paths;
}

float DrawWord::GetScaleNum(const std::string& word) {
    static const auto kSmall = Split("a o e u m n x z c s r w", " ");
    return std::ranges::count(kSmall, word) ? 2 : word == "j" ? 1.4f : 1.8f;
}

void DrawWord::ButtonClickEvent(const std::string& word) {
    m_StrokesPaths = object->Need<JsonManager>("Paths")->CreateDrawPath(word);
    InitPathAnchor(GetScaleNum(word));
    drawing = Start(StartDraw());
}

void DrawWord::InitPathAnchor(float scaleNum) {
    for (auto& path : m_StrokesPaths) {
        path->m_IsMotionNodes = false;
        path->RefreshLocalPoint();
        path->object->SetPosition(object->Need("PathLocation")->Position());
        path->object->SetLocalScale(scaleNum);
        path->RefreshPoint();
    }
}

Task<> DrawWord::StartDraw() {
    for (auto& path : m_StrokesPaths) {
        auto* line = Spawn("Prefabs/DictionaryPrefabs/StrokesLine", object->Need("Lines"))->Need<LineView>();
        // The waits hold up the loop, so strokes never overlap: 0.1 + 0.5 = 0.6 seconds pass
        // between the end of one and the start of the next.
        co_await Seconds(kBeforeStroke);
        co_await GrowLine(line, Curve(path->nodes).Sample(), kPointsPerFrame);
        co_await Seconds(kBetweenStrokes);
    }
}

void DrawWord::ResetDrawWord() {
    // The task has to stop first: it keeps its place in `m_StrokesPaths` during its waits, and
    // clearing the list would invalidate that place.
    drawing.Stop();
    m_StrokesPaths.clear();
    for (auto* part : {"Paths", "Lines"})
        for (auto* child : object->Need(part)->Children()) Destroy(child);
}
