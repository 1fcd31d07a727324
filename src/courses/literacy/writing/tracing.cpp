/*
 * Provides what the kinds of tracing share: fitting the view, finding paths and colliders,
 * checking a scene, moving the pen, and keeping or showing a stroke. FaultOfStrokes is meant to
 * run before writing starts, since the stroke lists and FollowPiece rely on data that it checks.
 * FollowPiece only calculates a position from the first two nodes of a way; its caller moves the
 * pen and drops the nodes that were reached. CanvasSnapshot and RunningFinger keep state between
 * calls, the other functions don't.
 */
#include "courses/literacy/writing/tracing.h"

#include "engine/input/input.h"
#include "engine/motion/tween.h"

namespace CCWrite {

void FitView(const ViewFit& fit) {
    auto* camera = Camera::Main();
    if (!camera) return;
    auto* background = Find("bg");
    // A 4:3 screen has 1.33 and gets the tablet view, even without a background. At exactly 16:9
    // neither branch applies, and the scene stays as it was built.
    if (camera->Aspect() < 1.76f) {
        if (background) background->SetLocalScale({fit.backgroundOnTablets, 1});
        camera->halfHeight = 4.8f;
        camera->object->SetPosition({0, 0.25f, -10});
    } else if (camera->Aspect() > 1.7777778f && background && fit.backgroundOnLongScreens != 1) {
        background->SetLocalScale({fit.backgroundOnLongScreens, 1, 1});
    }
}

Vec2 FingerInWorld() {
    auto* camera = Camera::Main();
    return camera ? camera->ScreenToWorld(Input::PointerPosition()) : Vec2();
}
Vec2 OnScreen(Vec2 world) {
    auto* camera = Camera::Main();
    return camera ? camera->WorldToScreen(world) : world;
}

Collider* ColliderUnder(Vec2 world, std::string_view nameEnd, bool isExcept) {
    // For the ending "TouchPoint", a collider named "1TouchPoint" is returned normally but passed
    // over with isExcept.
    for (auto* collider : CollidersAt(world))
        if (collider->object->name.ends_with(nameEnd) != isExcept) return collider;
    return nullptr;
}

TweenPath* FindPath(const std::string& name) {
    for (auto* path : FindAll<TweenPath>())
        if (path->pathName == name) return path;
    return nullptr;
}

std::vector<Vec3> NodesOf(const std::string& name) {
    auto* path = FindPath(name);
    auto nodes = path ? path->nodes : std::vector<Vec3>();
    for (auto& node : nodes) node.z = 0;
    return nodes;
}

std::string FaultOfStrokes() {
    auto* voices = FindComponent<AudioCache>();
    auto* areas = FindComponent<AreaCache>();
    auto* access = FindComponent<DBAccess>();
    auto* points = access && access->GetCurrentDB() ? access->GetCurrentDB()->Get<CheckDataCache>() : nullptr;
    if (!voices || voices->audioClips.empty()) return "no voices";
    // The number of voices decides how many strokes there are. The lists are compared with it
    // before the loop, which indexes them without a check of its own.
    size_t count = voices->audioClips.size();
    if (auto* pictures = FindComponent<TextureCache>(); pictures && pictures->sprites.size() < count) return "too few pictures";
    if (!areas || areas->polygonCollider2Ds.size() < count) return "too few areas";
    if (!points || points->datas.size() < count) return "too few check points";
    for (size_t i = 0; i < count; ++i) {
        auto stroke = "stroke " + std::to_string(i + 1);
        auto nodes = NodesOf(std::to_string(i + 1));
        if (nodes.empty()) return stroke + " has no path";
        // FollowPiece needs two nodes, since it reads the start and the end of a piece.
        if (nodes.size() < 2) return stroke + " has only one node";
        if (Distance(nodes.front(), nodes.back()) < kSamePlace) return stroke + " ends where it begins";
        if (!areas->polygonCollider2Ds[i]) return stroke + " has no area";
        if (!points->datas[i] || points->datas[i]->checkPoints.empty()) return stroke + " has no check points";
    }
    return {};
}

// ---------- The pen on its way

Vec2 FollowPiece(const std::vector<Vec3>& way, Vec2 touch, Vec2 pen, PenRule rule) {
    constexpr float kWide = 0.5f;  // a piece so wide that the finger can hardly miss its right end
    Vec2 from = way.at(0), to = way.at(1), last = way.back();
    // This also keeps the projection below from dividing by zero.
    if (Distance(from, to) < kSamePlace) return from;  // the pen was let go at the next node
    float width = to.x - from.x, height = to.y - from.y;
    bool isSlanted = width != 0 && height != 0;
    // This is x per unit of y, so y follows from x by division. It stays 0 for straight pieces,
    // which are handled without it.
    float slope = isSlanted ? width / height : 0;

    // ByFinger treats a slanted piece that leads more than 0.5 to the right like ByWidth. From (0,
    // 0) to (2, 1) the slope is 2, and a touch at x 1 puts the pen at (1, 0.5).
    bool byWidth = rule == PenRule::ByWidth || (rule == PenRule::ByFinger && isSlanted && width > kWide);
    // A finger to the left of the start leaves the pen where it is.
    if (byWidth && touch.x < from.x) return pen;
    if (byWidth) return {touch.x, isSlanted ? from.y + (touch.x - from.x) / slope : from.y};
    if (width == 0) return {from.x, touch.y};
    if (height == 0) return {touch.x, from.y};
    // Short pieces, and all that lead to the left. Following the finger's x or y alone, the pen would get stuck on a short
    // piece whenever the finger strays to the side, and jump on a flat piece whenever it moves up or down a little.
    if (rule == PenRule::ByFinger) return Lerp(from, to, Clamp01(Dot(touch - from, to - from) / Dot(to - from, to - from)));

    // Near the right end of the piece, the finger may already be on the next one.
    float left = std::min(from.x, to.x), right = std::max(from.x, to.x);
    float beyond = touch.x > right - 0.05f && touch.x < right ? last.y : to.y;
    // std::clamp needs its bounds in order, but a piece may also lead downwards.
    auto clampBetween = [](float value, float a, float b) { return std::clamp(value, std::min(a, b), std::max(a, b)); };
    // The finger's y is kept within the piece, and x is derived from it. From (0, 0) to (2, 1), a
    // touch at (0.5, 0.4) gives (0.8, 0.4).
    return {std::clamp(from.x + slope * (clampBetween(touch.y, from.y, beyond) - from.y), left, right), clampBetween(touch.y, from.y, to.y)};
}

// ---------- Snapshots of the canvas

void CanvasSnapshot::Clear(const BrushPainter& painter) {
    picture = Make<RenderTarget>(painter.m_renderTexWidth, painter.m_renderTexHeight);
    picture->Clear(kClear);
}
void CanvasSnapshot::Take(const BrushPainter& painter) {
    // Makes the target on first use. Restore does nothing as long as there is no picture.
    if (!picture) Clear(painter);
    if (painter.renderTexture) picture->Copy(*painter.renderTexture);
}
void CanvasSnapshot::Restore(const BrushPainter& painter) const {
    if (picture && painter.renderTexture) painter.renderTexture->Copy(*picture);
}

// ---------- Showing a stroke

void RunningFinger::Run(Component& owner, const Ref<SceneObject>& runner, const std::vector<Vec3>& way, float speed) {
    // Ends an earlier run first, so that two loops never move the finger at once.
    Stop();
    if (!runner || way.empty()) return;
    finger = runner;
    finger->SetActive(true);
    loop = owner.Start(Loop(runner, way, speed));
}

// The runner and the way are taken by value, because the loop goes on long after Run has returned.
Task<> RunningFinger::Loop(Ref<SceneObject> runner, std::vector<Vec3> way, float speed) {
    for (;;) {
        runner->SetPosition(way.front());
        co_await Seconds(0.02);
        co_await Tween::MoveAlong(runner.Get(), way, BySpeed(speed));
        co_await NextFrame();
    }
}

void RunningFinger::Stop() {
    // The loop goes first so that it can't start another lap, then the movement that is under way.
    // Without an earlier run, nothing else happens.
    loop.Stop();
    if (!finger) return;
    Tween::StopAll(finger.Get());
    finger->SetActive(false);
}

}  // namespace CCWrite
