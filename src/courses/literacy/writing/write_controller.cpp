/*
 * Guides the child through a character, stroke by stroke. SetPath loads a stroke and installs
 * Touched, which OnFrame calls to move the pen and paint. A lifted finger either restarts the
 * stroke or lets the pen glide to its end. NextPath closes a stroke and leaves the step to the
 * next one in toNextListener, which runs after the lift. UpdateStatus then starts the filling and
 * the reward, and NextTexture allows writing again. whole keeps all nodes of a stroke, while way
 * loses those already passed.
 */
#include "courses/literacy/writing/write_controller.h"

#include "base/message_keys.h"
#include "courses/literacy/writing/item_replace.h"
#include "courses/literacy/writing/other_setting.h"
#include "courses/literacy/writing/stroke_items.h"
#include "engine/input/input.h"
#include "engine/motion/tween.h"
#include "engine/physics/body.h"
#include "shell/transition.h"
#include "ui/messenger.h"

SC_CLASS(CCWrite::WriteController, Component, ob, end_ob, finger, painter, proChecker, gesture, dBAccess, setting, audioCache, textureCache,
         areaCache, stepTypes, canTouch, isFinish, isGuide, threeTimesCount, writeEvent, GetStep, GetIsTouched, CurrentStroke, Pause, (ResetGame),
         (ResetGame, const std::string&), SetPath, ResetTrail, LaunchTween, StopTween, (CutOffTweenNode), (CutOffTweenNode, Vec3), AutoFind)

namespace CCWrite {
namespace {

constexpr float kWideBrush = 5;       // covers the full width of a stroke
constexpr double kFillSeconds = 0.41;
constexpr float kGlideEnd = 0.1f;
constexpr float kAutoFind = 0.4f;     // the part of the stroke that has to be covered
constexpr float kStill = 0.15f;       // a child's finger moves less than this during a tap
constexpr float kOwnReach = 0.5f;     // radius of the controller's own circle, from the second stroke on

}  // namespace

// ---------- The beginning

void WriteController::OnStart() {
    FitView({{1.2f, 1.8f}, 1.02f});
    FindParts();
    // The check comes before SetPath, which reads nodes, areas and check points that a faulty
    // scene may lack.
    if (auto fault = FaultOfStrokes(); !fault.empty()) {
        LogError("this character can't be written: " + fault);
        return SetEnabled(false);
    }
    m_totalPath = int(audioCache->audioClips.size());
    m_traceObj = NewCollector("traceObj", {});
    if (textureCache && !textureCache->sprites.empty()) painter->SetSourceTex(textureCache->GetSprite(0)->texture);
    // Has to be stored before SetPath, which sets the brush back to this size. WarmUp in turn
    // needs the nodes that SetPath loads.
    ori_paint_size = painter->brushScale;
    SetPath("1");
    WarmUp();
    Messenger::AddListener(MsgConst::ShowingLevelOver, this, &WriteController::Pause);

    if (!lineStep) {
        Start(Introduce());
        return;
    }
    lineStep->SetCallBack([this] {
        auto* goods = FindComponent<GoodsSelection>();
        // With threeTimes, the animation goes by the round instead of the stroke: round 2 plays
        // index 1.
        setting->PlayAnim(goods && goods->threeTimes ? threeTimesCount - 1 : step);
        ++step;
    });
    lineStep->PlayStepAnimation([this] { Start(Introduce()); });
}

void WriteController::FindParts() {
    FindIfUnset(painter);
    FindIfUnset(proChecker);
    FindIfUnset(gesture);
    FindIfUnset(dBAccess);
    FindIfUnset(setting);
    FindIfUnset(audioCache);
    FindIfUnset(textureCache);
    FindIfUnset(areaCache);
    lineStep = FindComponent<LineStep>();
    if (auto* trail = Find("Trail")) m_trail = trail->Get<TrailView>();
}

// Creates an object that touches the items along the strokes, however fast it moves.
SceneObject* WriteController::NewCollector(const std::string& name, Vec3 at) {
    auto* collector = NewObject(name);
    collector->SetPosition(at);
    collector->Add<Body>()->sweeps = true;
    auto* circle = collector->Add<CircleCollider>();
    circle->radius = 0.25f;
    // A trigger reports contacts without pushing the items away.
    circle->isTrigger = true;
    return collector;
}

// The first use of a material is slow on the graphics card, so it happens here, before the child starts to write.
void WriteController::WarmUp() {
    painter->Init();
    for (auto& node : whole) PaintAt(node);
    painter->EndDraw();
    // Reading a single pixel makes the program wait until the graphics card has really drawn. The
    // trial strokes are then wiped from the canvas and the snapshot.
    if (painter->renderTexture) painter->renderTexture->Read({0, 0, 1, 1});
    painter->ResetCanvas();
    written.Clear(*painter);
}

Task<> WriteController::Introduce() {
    co_await TransitionBehaviour::WaitForVoice();
    Say(Hint(0));
    co_await Seconds(LengthOf(Hint(0).Get()) + 0.5);
    Say(Hint(2));
    co_await Seconds(LengthOf(Hint(2).Get()));
    if (gesture) gesture->InitPathMove(0);
    AllowTouch();
}

// If beforeStroke is set, writing is allowed only once that action calls the function passed to
// it.
void WriteController::AllowTouch() {
    if (!beforeStroke) {
        canTouch = true;
        return;
    }
    if (gesture) gesture->Drawing();
    beforeStroke(WhileHere([this] {
        canTouch = true;
        if (gesture) gesture->InitPathMove(0);
    }));
}

// Missing hints give null, which Say ignores, so a scene may have fewer clips or none.
Shared<AudioClip> WriteController::Hint(int index) const {
    auto* hints = FindComponent<HintAudioClip>();
    return hints && index < int(hints->audioClips.size()) ? hints->GetAudioClip(index) : nullptr;
}
void WriteController::Say(Shared<AudioClip> clip) {
    if (clip && setting && setting->player1) setting->player1->Play(std::move(clip));
}

// From now on Touched ignores the finger. A stroke that is already gliding to its end still
// finishes.
void WriteController::Pause() {
    skipLevel = true;
    if (gesture) gesture->Drawing();
}

void WriteController::ResetGame() {
    // Otherwise the old filling would go on to save its canvas and call NextTexture in the middle
    // of the new round.
    filling.Stop();
    writeLast = {};  // a finger may still be down from the last stroke
    painter->ResetCanvas();
    written.Clear(*painter);
    step = 0;
    // Must come before SetPath, which takes the stroke's area and check points from m_currentPath.
    m_currentPath = textureIndex = 1;
    ++threeTimesCount;
    if (lineStep) lineStep->ResetStep();
    if (textureCache) painter->SetSourceTex(textureCache->GetSprite(0)->texture);
    if (end_ob) end_ob->SetActive(true);
    if (ob)
        if (auto* view = ob->Get<SpriteView>()) view->SetEnabled(true);
    Say(Hint(1));
    SetPath("1");
    // Touch is allowed only after the hint's length has passed.
    After(LengthOf(Hint(1).Get()), [this] {
        isFinish = false;
        if (auto* circle = ob ? ob->Get<CircleCollider>() : nullptr) circle->SetEnabled(true);
        if (gesture) gesture->ResetStep();
        AllowTouch();
    });
}

// ---------- A stroke

void WriteController::SetPath(const std::string& name, float speed) {
    m_speed = speed;
    painter->brushScale = ori_paint_size;
    firstTouched = false;
    // Two copies: way is cut shorter as the pen advances, while whole is needed for restarting,
    // gliding and filling.
    whole = way = NodesOf(name);
    m_index = 0;
    m_maxCount = int(way.size());
    PlacePen(way.at(0));
    if (end_ob) end_ob->SetPosition(way.back());
    // The trail comes back with a delay, so that the pen's jump to the new start isn't drawn.
    After(0.6, [this] {
        if (m_trail) {
            m_trail->sortingOrder = 2;
            m_trail->time = 0.6f;
        }
    });
    // The name only selects the path. Callers set m_currentPath to match it: path "2" goes with
    // index 1.
    int stroke = m_currentPath - 1;
    proChecker->checkData = dBAccess->GetDataCache()->GetPainterCheckData(stroke);
    proChecker->Reset();
    areaCache->GetPolygonCollider2D(stroke)->SetEnabled(true);
    listener = [this] { Touched(); };
}

void WriteController::PlacePen(Vec2 place) {
    for (auto* follower : {ob.Get(), m_traceObj.Get(), m_trail ? m_trail->object : nullptr})
        if (follower) follower->SetPosition(place);
    if (!ob || way.size() < 2) return;
    // A piece that leads right has the angle 0, so the picture is turned by -90 degrees.
    Vec2 ahead = way[1] - way[0];  // the pen's picture points up
    ob->SetLocalAngles({0, 0, Degrees(std::atan2(ahead.y, ahead.x)) - 90});
}

void WriteController::ResetTrail() {
    if (!m_trail) return;
    m_trail->time = 0;
    m_trail->sortingOrder = -3;
    if (ob) m_trail->object->SetPosition(ob->Position());
}

void WriteController::CutOffTweenNode() {
    // Two nodes always remain, because Touched reads way.at(1). With four nodes, the way shrinks
    // to 3, then 2, and stays at 2 while m_index rises to 3, which ends the stroke.
    if (way.size() >= 3) way.erase(way.begin());
}
void WriteController::CutOffTweenNode(Vec3 point) {
    if (way.size() >= 2) way[0] = point;
}

void WriteController::NotifyWriting(bool isWriting) {
    if (writeEvent) writeEvent(isWriting);
}

void WriteController::OnFrame() {
    auto run = [](const Action& action) {
        // Assigning to an action while it runs would destroy the function being executed, hence
        // the copy.
        if (auto copy = action) copy();  // the action may replace itself
    };
    run(writeLast);
    run(fixedListener);
    run(listener);
    // Comes after the listeners, so the finger's last position still counts. A lift matters only
    // if the finger had taken the pen.
    if (Input::PointerWentUp() && isHeldDown) HeldUp();
}

void WriteController::Touched() {
    if (!canTouch || skipLevel || (!Input::PointerIsHeld() && !isHeldDown)) return;
    Vec2 touch = FingerInWorld();
    if (!isTouched && !TakesFirstTouch(touch)) return;
    // Emptied before it runs, so the dot at the start of the stroke is painted only once.
    if (auto first = std::exchange(clickDraw, {})) first();

    // m_index reached the last node in an earlier frame, so no piece is left to follow.
    if (m_index + 1 >= m_maxCount) return NextPath();
    if (tapped && Distance(touch, *tapped) < kStill) return;  // otherwise a tap next to the pen would write the stroke
    tapped = {};
    Vec2 pen = ob->Position();
    // stepTypes may be shorter than the list of strokes; the others follow the finger.
    bool byWidth = m_currentPath <= int(stepTypes.size()) && stepTypes[size_t(m_currentPath - 1)] == EnumStepType::Horizontal;
    pen = FollowPiece(way, touch, pen, byWidth ? PenRule::ByWidth : PenRule::ByFinger);
    PlacePen(pen);
    PaintAt(pen);
    proChecker->Drawing(OnScreen(pen));
    // A node counts as reached from a distance below 0.2, so the finger needn't hit it exactly.
    if (Distance(pen, Vec2(way.at(1))) >= kNodeReach) return;
    ++m_index;
    Log("next point");
    CutOffTweenNode();
}

bool WriteController::TakesFirstTouch(Vec2 touch) {
    // A stroke can begin only on a touch point, and not while time stands still.
    if (Time::Scale() == 0 || !ColliderUnder(touch, "TouchPoint")) return false;
    if (!firstTouched) clickDraw = [this] { PaintAt(whole.front()); };
    firstTouched = isTouched = isHeldDown = true;
    tapped = touch;
    proChecker->Drawing(OnScreen(ob->Position()));  // right away, since a quick finger may reach the end a moment later
    NotifyWriting(true);
    Say(audioCache->GetAudioClip(m_currentPath - 1));
    if (gesture) gesture->Drawing();
    return true;
}

// Paints on a separate layer first, so that finished strokes stay as they are.
void WriteController::PaintAt(Vec2 place) {
    // The layer is emptied after each merge, so that earlier spots aren't merged again with the
    // next one.
    auto* layer = painter->renderTexture2.Get();
    painter->Drawing(OnScreen(place), Camera::Main(), layer);
    painter->DrawRT2OtherRT(layer, painter->renderTexture.Get(), painter->canvasMat2.Get());
    painter->ClearCanvas(layer);
}

// ---------- The finger is lifted

void WriteController::HeldUp() {
    writeLast = {};
    // The action clears toNextListener itself, so a copy is called. It also loads the next stroke,
    // which means that whole below already belongs to that one.
    if (auto next = toNextListener) next();
    painter->EndDraw();
    proChecker->EndDraw();
    way = whole;
    Log(std::string("抬起，但是cantouch是: ") + (canTouch ? "True" : "False"));
    if (proChecker->GetProgress() <= 0 && !isFinish) NotifyWriting(false);
    PlacePen(whole.front());
    ResetTrail();
    // After NextPath canTouch is false, so a stroke that is done is neither restarted nor finished
    // twice.
    if (canTouch) FinishOrRestartStroke();
    isHeldDown = false;
}

void WriteController::FinishOrRestartStroke() {
    isTouched = false;
    if (proChecker->GetProgress() > 0) return GlideToEnd();
    if (gesture) gesture->InitPathMove(0);
    m_index = 0;
    firstTouched = false;
    // Brings back the canvas as it was after the last filled stroke, which also removes the dot at
    // the start.
    written.Restore(*painter);
}

// Once the child has written part of a stroke, the pen finishes it.
void WriteController::GlideToEnd() {
    isTouched = true;
    if (gesture) gesture->Drawing();
    // Keeps the finger from moving the pen during the glide, and another lift from starting it
    // again.
    canTouch = false;
    painter->brushScale = kWideBrush;
    fixedListener = [this] {
        // Each frame covers 80 percent of what is left: a distance of 3 becomes 0.6, 0.12 and then
        // 0.024, which is below kGlideEnd.
        Vec2 end = whole.back(), pen = Lerp(Vec2(ob->Position()), end, 0.8f);
        PlacePen(pen);
        PaintAt(pen);
        if (Distance(pen, end) > kGlideEnd) return;
        fixedListener = {};
        NextPath();
        painter->brushScale = ori_paint_size;
        painter->EndDraw();
        // NextPath prepares for a finger that is still down. Here it has been lifted already, so
        // both settings are undone, and the next stroke is started by the delay below instead of
        // by a lift.
        writeLast = {};
        isHeldDown = false;
        After(0.02, [this] {
            if (auto next = toNextListener) next();
        });
    };
}

// ---------- A stroke is done

void WriteController::NextPath() {
    NotifyWriting(false);
    canTouch = false;
    listener = {};
    // Uses m_currentPath before it is raised below, so this is the area of the finished stroke.
    areaCache->GetPolygonCollider2D(m_currentPath - 1)->SetEnabled(false);
    if (auto* circle = ob->Get<CircleCollider>()) circle->SetEnabled(false);
    if (auto* own = Get<CircleCollider>()) own->radius = kOwnReach;
    PlacePen(whole.back());
    if (m_trail) m_trail->time = 0;
    // Makes sure that OnFrame notices the coming lift, which runs toNextListener. Until then
    // writeLast paints the end of the stroke in each frame.
    isHeldDown = true;
    writeLast = [this] { PaintAt(whole.back()); };
    Log("加载下一笔");
    After(0.02, [this] { isTouched = false; });

    // Before the last stroke, the rest waits for the lift. The last one has no successor and is
    // completed at once.
    if (m_currentPath < m_totalPath) {
        ++m_currentPath;
        toNextListener = [this] {
            toNextListener = {};
            UpdateStatus();
            SetPath(std::to_string(m_currentPath));
        };
        return;
    }
    UpdateStatus();
    if (end_ob) end_ob->SetActive(false);
    if (auto* view = ob->Get<SpriteView>()) view->SetEnabled(false);
    Log("game set");
}

void WriteController::UpdateStatus() {
    // Also keeps HeldUp from reporting the end of writing once more.
    isFinish = true;
    NotifyWriting(false);
    filling = Start(FillStroke());
    // If the stroke has items, the last one triggers the reward, and those that the pen missed are launched too.
    if (lineStep && lineStep->itemReplace && lineStep->itemReplace->GetCurrent()->ReleaseAll()) return;
    // Without items, the reward plays now. With items, the callback from OnStart plays it and
    // raises step.
    if (setting) setting->PlayAnim(threeTimesCount - 1);
    ++step;
}

// Colours the whole stroke, including the parts that the child left out.
Task<> WriteController::FillStroke() {
    // A copy, because SetPath may replace whole while this task is waiting.
    auto nodes = whole;
    painter->EndDraw();
    float own = std::exchange(painter->brushScale, kWideBrush);
    // These spots only gather on the separate layer; PaintAt adds the last node and merges them
    // all into the canvas.
    for (auto& node : nodes) painter->Drawing(OnScreen(node), Camera::Main(), painter->renderTexture2.Get());
    PaintAt(nodes.back());
    painter->EndDraw();
    painter->brushScale = own;

    Ref<SceneObject> collector = NewCollector("fixedObj", nodes.front());
    // Sweeps along the stroke to touch items that the pen didn't reach, well within the wait that
    // follows.
    Tween::MoveAlong(collector.Get(), nodes, 0.04f);
    co_await Seconds(kFillSeconds);
    if (collector) Destroy(collector.Get());
    // Saved before writing is allowed again, so that restarting the next stroke keeps this one.
    written.Take(*painter);
    NextTexture();
}

void WriteController::NextTexture() {
    // With three strokes, the index becomes 2, 3 and then 4, where touch stays blocked until
    // ResetGame.
    if (++textureIndex > m_totalPath) return;  // the character is finished
    // NextPath has already raised m_currentPath, so this is the picture of the stroke to come.
    int stroke = m_currentPath - 1;
    if (textureCache) {
        auto picture = textureCache->GetSprite(stroke)->texture;
        picture->AloneOnGpu();  // upload it now rather than during the first move
        painter->SetSourceTex(picture);
    }
    if (auto* circle = ob->Get<CircleCollider>()) circle->SetEnabled(true);
    isFinish = false;
    if (gesture) gesture->NextPath();
    AllowTouch();
}

// Lets the pen finish the stroke by itself once enough of it is covered.
void WriteController::AutoFind(Action fallback) {
    // At exactly 0.4 the fallback still runs. Beyond that the listener is removed, so the finger
    // no longer steers the pen.
    if (proChecker->GetProgress() <= kAutoFind) {
        if (fallback) fallback();
        return;
    }
    listener = {};
    Start(FindWay());
}

Task<> WriteController::FindWay() {
    // The movement only shifts the pen; this action paints below it in each frame until the way
    // ends.
    fixedListener = [this] { PaintAt(ob->Position()); };
    co_await Tween::MoveAlong(ob.Get(), way, BySpeed(m_speed));
    fixedListener = {};
    painter->EndDraw();
    LogUtil::WriteLog("autoFinding-" + std::to_string(m_currentPath));
    if (auto next = toNextListener) next();
}

}  // namespace CCWrite
