/*
 * Draws the lines of a letter in two ways. The guide and the small model grow by themselves:
 * GrowLine adds points of a smooth curve frame by frame, and when it ends the guide reports to the
 * game and the model to SmallLineController. The touch line adds the path's own nodes as the
 * finger reaches them, and either reports the finished stroke to the game or runs back and starts
 * over. DrawReadyLine shows the nodes at once, without animation.
 */
#include "courses/letters/writing_lines.h"

#include "courses/letters/game_controller.h"
#include "courses/letters/small_line_controller.h"
#include "courses/literacy/writing/tracing.h"
#include "engine/input/input.h"
#include "engine/motion/curve.h"
#include "engine/scene/resources.h"
#include "engine/scene/template.h"

SC_CLASS(DrawTipsLine, Component, m_DotSize, TipsPath, StartDrawLine)
SC_CLASS(DrawReadyLine, Component, m_Path, DrawStart, DrawEnd)
SC_CLASS(DrawTouchLine, Component, m_TweenPath, m_RectSize, Init, GetTouchContainsPoint, DrawLine)
SC_CLASS(DrawSmallLine, Component, SPath, StartDrawLine, ClearLine)
// A stroke may only be finished in the frame in which the finger lets go, so the line acts first, then the friend, then the game.
SC_ORDER(DrawTouchLine, -2)

namespace {

// Points drawn in each frame. Long strokes are drawn faster.
struct DrawSpeed {
    int mostNodes, guide, model;
};
// Takes the first row whose limit is not exceeded, so rows must be sorted by mostNodes; the
// INT_MAX row catches the rest. A path of 10 nodes gets the third row: 8 points a frame for the
// guide, 6 for the model.
const DrawSpeed& SpeedFor(const TweenPath& path) {
    static constexpr DrawSpeed kSpeeds[] = {{4, 4, 3}, {9, 6, 4}, {14, 8, 6}, {17, 10, 8}, {INT_MAX, 12, 10}};
    return *std::ranges::find_if(kSpeeds, [&](auto& speed) { return path.nodeCount <= speed.mostNodes; });
}

// Sets the usual material, unless the scene has one.
void TakeMaterial(Component& stroke, const std::string& name) {
    auto* line = stroke.Need<LineView>();
    if (!line->Material()) line->SetMaterial(Load<engine::Material>("Materials/" + name));
}

}  // namespace

Task<> GrowLine(Ref<LineView> line, std::vector<Vec3> curve, int pointsPerFrame, std::function<void(Vec3 from, Vec3 to)> grown) {
    // The line may disappear between two frames; the loop then simply ends, and the caller goes on
    // as if the line were complete.
    for (size_t next = 0; line && next < curve.size();) {
        // A frame of three steps at 8 points a frame adds 24 points, so the drawing time stays
        // about the same when frames are long.
        auto steps = std::max(std::lround(Time::Delta() / kStepSeconds), 1L);  // frames get longer while nothing happens
        auto end = std::min(next + size_t(pointsPerFrame * steps), curve.size());
        // Told before the points are added, because the loop below moves `next` to the end of the
        // part.
        if (grown) grown(curve[next], curve[end - 1]);
        for (; next < end; ++next) line->AddPoint(curve[next]);
        co_await NextFrame();
    }
}

// ---------- The way

void DrawTipsLine::OnWake() {
    TakeMaterial(*this, "TipsLine");
    if (GameController::_instance->HasNewLayout()) m_DotSize = kSmallScale;
}

void DrawTipsLine::StartDrawLine(TweenPath* tipsPath) {
    TipsPath = tipsPath;
    Start(Draw());
}

Task<> DrawTipsLine::Draw() {
    auto curve = Curve(TipsPath->nodes).Sample();
    // Kept separately, since the curve is moved away below but the game still needs its start.
    Vec3 start = curve.front();
    NewMarker("Prefabs/Write/WriteStart", start);
    co_await Seconds(0.5);
    Ref head = NewMarker("Prefabs/Write/WriteEnd", start);
    co_await GrowLine(Need<LineView>(), std::move(curve), SpeedFor(*TipsPath).guide, [head](Vec3 from, Vec3 to) {
        head->SetPosition(to);
        // The angle is 0 for a part that runs straight up and -90 for one that runs to the right.
        head->SetAngles({0, 0, Degrees(std::atan2(to.y - from.y, to.x - from.x)) - 90});
    });
    GameController::_instance->DrawReadyLine(true, start);
}

SceneObject* DrawTipsLine::NewMarker(const std::string& path, Vec3 place) const {
    auto* marker = Spawn(path, object);
    marker->SetPosition(place);
    marker->SetLocalScale(m_DotSize);
    return marker;
}

// ---------- The ink

void DrawReadyLine::OnWake() { TakeMaterial(*this, "DrawLine"); }
void DrawReadyLine::OnStart() {
    if (!m_Path) Log(object->Path() + " has no path");
}

void DrawReadyLine::DrawStart() {
    // At most two nodes, and fewer if the path is shorter.
    if (m_Path) Need<LineView>()->points.assign(m_Path->nodes.begin(), m_Path->nodes.begin() + std::min<ptrdiff_t>(2, std::ssize(m_Path->nodes)));
}
void DrawReadyLine::DrawEnd() {
    if (m_Path) Need<LineView>()->points = m_Path->nodes;
}

void DrawTouchLine::OnWake() { TakeMaterial(*this, "DrawLine"); }
void DrawTouchLine::Init() {
    m_Count = 0;
    m_IsTouchEnabled = true;
}

void DrawTouchLine::OnFrame() {
    if (!m_IsTouchEnabled) return;
    auto& game = *GameController::_instance;
    // Read before nodes are taken: a stroke whose last node is reached in this frame is finished
    // in the next one, whether the finger is still down or just lifted.
    bool isHeld = Input::PointerIsHeld(), isWritten = m_Count == std::ssize(m_TweenPath->nodes);
    if (isHeld && !isWritten && game.IsTouchEnabled) {
        GetTouchContainsPoint(CCWrite::FingerInWorld());
    } else if (isWritten && (isHeld || Input::PointerWentUp())) {
        m_IsTouchEnabled = false;
        game.DrawReadyLine(false, {});
    } else if (!isWritten && Input::PointerWentUp()) {
        // Keeps OnFrame out while the ink runs back; Init switches it on again at the end.
        m_IsTouchEnabled = false;
        Start(ClearDrawLine());
    }
}

void DrawTouchLine::GetTouchContainsPoint(Vec3 touchPoint) {
    auto& nodes = m_TweenPath->nodes;
    Rect area = Rect::Around(touchPoint, m_RectSize);
    // The left and lower edges belong to the area, the right and upper ones don't.
    auto isInside = [&](Vec3 node) { return node.x >= area.x && node.x < area.Right() && node.y >= area.y && node.y < area.Top(); };
    while (m_Count < std::ssize(nodes) && isInside(nodes[size_t(m_Count)])) DrawLine();
}

// Throws when all nodes are written already, so callers check m_Count first.
void DrawTouchLine::DrawLine() { Need<LineView>()->AddPoint(m_TweenPath->nodes.at(size_t(m_Count++))); }

Task<> DrawTouchLine::ClearDrawLine() {
    auto* line = Need<LineView>();
    // One node less in each frame: after five nodes the line shows 4, 3, 2, 1 and then none. A
    // single node disappears at once.
    for (int left = m_Count - 1; left > 0; --left) {
        line->SetPointCount(left);
        co_await NextFrame();
    }
    line->SetPointCount(0);
    Init();
}

// ---------- The small model

void DrawSmallLine::OnWake() { TakeMaterial(*this, "SLine"); }
void DrawSmallLine::StartDrawLine(TweenPath* path) {
    SPath = path;
    Start(Draw());
}
Task<> DrawSmallLine::Draw() {
    co_await GrowLine(Need<LineView>(), Curve(SPath->nodes).Sample(), SpeedFor(*SPath).model);
    SmallLineController::_instance->DrawOverEvent();
}
