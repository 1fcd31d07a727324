/*
 * Turns the text that describes a character into the lists the writing scene works from. On
 * waking, each stroke appends an entry for its voice and area, and for its check points and finger
 * guide where those components are found, so the entries belong together by position. It also gets
 * a child object with its band and its path, which is named by the stroke's number, counted from
 * 1. The voices begin as empty slots and are filled one at a time after the start.
 */
#include "courses/literacy/writing/character_strokes.h"

#include "courses/literacy/writing/finger_gesture.h"
#include "courses/literacy/writing/tracing.h"
#include "engine/audio/speech.h"
#include "engine/physics/polygon.h"
#include "engine/scene/resources.h"

SC_CLASS(CCWrite::StrokeBand, PolygonCollider)
SC_CLASS(CCWrite::CharacterStrokes, Component, paths, pictures)

namespace CCWrite {
namespace {

constexpr float kCheckPointSpacing = 0.15f;
constexpr float kGuideSpeed = 3;

// Clamping the projection keeps the nearest place within the segment: from (0,0) to (2,0), the
// point (3,1) gives 6 / 4 = 1.5, so it is measured to (2,0). Two equal ends would divide by zero
// and are treated as one point.
float DistanceTo(Vec2 a, Vec2 b, Vec2 point) {
    Vec2 way = b - a;
    float length = Dot(way, way);
    return Distance(point, a + way * (length > 0 ? Clamp01(Dot(point - a, way) / length) : 0));
}

std::vector<Vec3> ReadNodes(const std::string& text) {
    std::vector<Vec3> nodes;
    for (auto& node : Split(text, " ")) {
        auto numbers = Split(node, ",");
        double x = 0, y = 0;
        // A node that is not exactly two readable numbers is left out without a message.
        if (numbers.size() == 2 && ParseNumber(numbers[0], x) && ParseNumber(numbers[1], y)) nodes.push_back({float(x), float(y)});
    }
    return nodes;
}

Shared<PainterCheckData> PointsAlong(const std::vector<Vec3>& nodes) {
    auto data = Make<PainterCheckData>();
    float next = 0;  // distance to the next point
    for (size_t i = 1; i < nodes.size(); ++i) {
        Vec2 from = nodes[i - 1], to = nodes[i];
        float length = Distance(from, to);
        // What is left of the spacing carries over a corner: on two pieces of 0.2, points lie at 0
        // and 0.15, then at 0.1 into the second piece.
        for (; next < length; next += kCheckPointSpacing) data->checkPoints.push_back(Lerp(from, to, next / length));
        next -= length;
    }
    return data;
}

}  // namespace

bool StrokeBand::Contains(Vec2 world) const {
    Vec2 point = object->ToLocal(world) - offset;
    for (size_t i = 1; i < points.size(); ++i)
        if (DistanceTo(points[i - 1], points[i], point) <= kReach) return true;
    return false;
}

void CharacterStrokes::OnWake() {
    std::erase(pictures, nullptr);
    int number = 0;
    if (!paths.empty())
        for (auto& stroke : Split(paths, "|")) AddStroke(++number, ReadNodes(stroke));
    if (number > 0) GetOrAdd<TextureCache>()->sprites = pictures;
}

void CharacterStrokes::AddStroke(int number, std::vector<Vec3> nodes) {
    auto name = std::to_string(number);
    GetOrAdd<AudioCache>()->audioClips.emplace_back();
    // The check points and the band below use all nodes, so both must be made before nodes near
    // the start are dropped.
    if (auto* access = object->GetBelow<DBAccess>()) access->object->GetBelow<CheckDataCache>()->datas.push_back(PointsAlong(nodes));
    if (auto* guide = object->GetBelow<FingerGesture>()) guide->paths.push_back({kGuideSpeed, name});

    auto* stroke = object->NewChild("Stroke" + name);
    auto* band = stroke->Add<StrokeBand>();
    for (auto& node : nodes) band->points.push_back(node);
    band->SetEnabled(false);
    GetOrAdd<AreaCache>()->polygonCollider2Ds.push_back(band);
    // The pen starts at the first node. Following nodes within its reach, or hardly beyond, are dropped: a mere tap would pass them.
    constexpr float kReachOfTap = kNodeReach * 1.05f;
    while (nodes.size() > 2 && Distance(nodes[0], nodes[1]) < kReachOfTap) nodes.erase(nodes.begin() + 1);
    auto* path = stroke->Add<TweenPath>();
    path->SetEnabled(false);  // its name is registered when it is enabled
    path->pathName = name;
    path->nodes = std::move(nodes);
    path->nodeCount = int(path->nodes.size());
    path->SetEnabled(true);
}

void CharacterStrokes::OnStart() {
    if (!paths.empty()) Start(LoadVoices());
}

Task<> CharacterStrokes::LoadVoices() {
    Ref<AudioCache> voices = Get<AudioCache>();
    for (size_t i = 0; voices && i < voices->audioClips.size(); ++i) {
        auto voice = co_await LoadVoice("Writing/stroke" + std::to_string(i + 1));
        // The cache may have gone or its list may have shrunk during the wait, so both are checked
        // again.
        if (voices && i < voices->audioClips.size()) voices->audioClips[i] = voice;
    }
}

}  // namespace CCWrite
