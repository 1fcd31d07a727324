/*
 * Moves a pen along the nodes of a path as the finger drags it, stroke after stroke. `SetPath`
 * loads the nodes and installs `Trace` as `listener`, which `OnFrame` runs; nodes that were passed
 * drop from the front of `way`, while `whole` keeps the full path. After the last node,
 * `EndStroke` clears `listener` and fills `toNextListener`, so the next path loads when the finger
 * is lifted.
 */
#include "courses/literacy/writing/movement.h"

#include "courses/literacy/writing/other_setting.h"
#include "engine/input/input.h"

SC_CLASS(CCWrite::NewModel::Movement, Component, ob, finger, end_ob, painter, gesture, setting, cookie, isGuide, canTouch, m_totalPath, step,
         GetStep, SetPath, ResetGame, UpdateStatus, (CutOffTweenNode), (CutOffTweenNode, Vec3), LaunchTween, StopTween)
SC_CLASS(CCWrite::NewModel::TweenPathCutOff, Component, current, ob, CutOff)

namespace CCWrite::NewModel {

constexpr float kCutOffReach = 0.8f;

void Movement::OnStart() {
    if (auto* trail = Find("Trail")) m_trail = trail->Get<TrailView>();
    FindIfUnset(painter);
    FindIfUnset(gesture);
    FindIfUnset(setting);
    painter->Init();
    if (cookie) painter->SetSourceTex(cookie->texture);
    canTouch = !isGuide;
    SetPath("1");
}

void Movement::OnFrame() {
    // Runs a copy, because `Trace` can reach `EndStroke`, which empties `listener` while it is
    // still being executed. `toNextListener` clears itself and needs the same care.
    if (auto trace = listener) trace();
    if (Input::PointerWentUp())
        if (auto next = toNextListener) next();
}

void Movement::SetPath(const std::string& name, float speed) {
    m_speed = speed;
    whole = way = NodesOf(name);
    m_index = 0;
    m_maxCount = int(way.size());
    if (m_trail) m_trail->Clear();
    for (auto* follower : {ob.Get(), m_trail ? m_trail->object : nullptr})
        if (follower) follower->SetPosition(way.at(0));
    if (end_ob) end_ob->SetPosition(way.back());
    listener = [this] { Trace(); };
    if (gesture) gesture->InitPathMove(0);
}

void Movement::Trace() {
    if (Input::PointerWentUp()) {
        if (way.size() >= 3) way[0] = ob->Position();  // so that the stroke continues from here
        painter->EndDraw();
        if (gesture) gesture->InitPathMove(0);
    } else if (Input::PointerWentDown()) {
        if (gesture) gesture->Drawing();
    } else if (!Input::PointerIsHeld()) {
        return;
    }
    Vec2 touch = FingerInWorld();
    // The finger has to be on the pen itself, and a finger that rests in one place does no work.
    if (!ColliderUnder(touch, "Star") || Distance(touch, m_prePos) < kSamePlace) return;
    // With 4 nodes, `m_index` is 3 once the last node is reached, and the next movement of the
    // finger ends the stroke.
    if (m_index + 1 >= m_maxCount) return EndStroke();

    ob->SetPosition(FollowPiece(way, touch, ob->Position(), PenRule::Plain));
    if (m_trail) m_trail->object->SetPosition(ob->Position());
    painter->Drawing(OnScreen(ob->Position()), Camera::Main(), painter->renderTexture.Get(), true);
    m_prePos = touch;
    // If the pen was let go right at the next node, the piece has no length left, so the node
    // counts as passed without a distance test.
    bool wasLetGoThere = Distance(Vec2(way[0]), Vec2(way[1])) < kSamePlace;
    if (!wasLetGoThere && Distance(touch, Vec2(way[1])) >= kNodeReach) return;
    ++m_index;
    Log("next point");
    CutOffTweenNode();
}

void Movement::EndStroke() {
    StopTween();
    ob->SetPosition(whole.back());
    if (m_trail) m_trail->object->SetPosition(whole.back());
    listener = {};
    if (m_currentPath >= m_totalPath) return Log("game set");
    ++m_currentPath;
    toNextListener = [this] {
        toNextListener = {};
        Log("加载下一个Path");
        UpdateStatus(0);
        SetPath(std::to_string(m_currentPath));
    };
}

void Movement::UpdateStatus(int /*id*/) {
    if (setting) setting->PlayAnim(step);
    if (!gesture) return;
    gesture->NextPath();
    gesture->PlayStarEffect(ob->Position());
}

void Movement::ResetGame() {
    painter->SetErase(false);
    painter->ShowScribbleComplete();
    painter->SetErase(true);
    m_currentPath = 1;
    SetPath("1");
}

void Movement::CutOffTweenNode() {
    // Two nodes always stay, since `Trace` reads `way[0]` and `way[1]` to know the current piece.
    if (way.size() >= 3) way.erase(way.begin());
}
void Movement::CutOffTweenNode(Vec3 point) {
    if (way.size() >= 3) way[0] = point;
}

void TweenPathCutOff::CutOff(TweenPath* path, Vec3 position) {
    for (auto& node : Ref(path)->nodes)
        if (Distance(Vec2(node), Vec2(position)) < kCutOffReach) node = {position.x, position.y, 0};
}

}  // namespace CCWrite::NewModel
