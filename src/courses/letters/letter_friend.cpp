/*
 * Moves the friend by flags that OnFrame reads. Show puts it above the start and DropIn lands it,
 * after which Drag lets a finger take it along. LetGo ends a grab and sends it back by WalkBack,
 * unless the game is over. Hide shrinks it to nothing, and the next Show begins again.
 */
#include "courses/letters/letter_friend.h"

#include "courses/letters/game_controller.h"
#include "courses/literacy/writing/tracing.h"
#include "engine/input/input.h"
#include "engine/input/pointer.h"
#include "engine/scene/resources.h"

SC_CLASS(PlayerController, Component, m_IsDirection, m_UpAnimationName, m_DownAnimationName, m_LeftAnimationName, m_RightAnimationName,
         m_NormalAnimationName, offest, Show, Hide, SetDirection)
SC_ORDER(PlayerController, -1)  // see DrawTouchLine

namespace {
constexpr float kDropHeight = 3, kDropSpeed = 7, kLandingReach = 0.05f;
constexpr float kNear = 0.2f, kFar = 2, kWalk = 2, kRun = 5;  // it runs back from far away, and from next to its place
constexpr float kTurn = 0.01f;                                // smallest difference between sideways and upright movement that turns it
}  // namespace

void PlayerController::OnStart() {
    armature = Need<ArmatureView>();
    collider = Need<Collider>();
    auto& first = m_IsDirection ? m_DownAnimationName : m_NormalAnimationName;
    if (first.empty()) Log("Animation Name is Null");
    else armature->Play(first, 0);
}

void PlayerController::Show(Vec3 startPos) {
    m_StartPos = startPos;
    object->SetPosition({startPos.x, startPos.y + kDropHeight});
    SetShown(true);
    // Hide doesn't stop a walk back, so it ends here; otherwise WalkBack would pull at the friend
    // while it drops.
    m_IsStartAction = false;
    m_IsShowPlayer = true;
    collider->SetEnabled(true);
    Play(m_DownAnimationName);
}

void PlayerController::Hide() {
    SetShown(false);
    m_IsStartGame = m_IsChangeDirection = false;
}

void PlayerController::SetShown(bool isShown) {
    Vec3 scale = GameController::_instance->HasNewLayout() ? kSmallScale : Vec3(1, 1, 1);
    object->SetLocalScale(isShown ? scale : Vec3());
}
void PlayerController::Landed() { PlayOnce(Load<AudioClip>("Audios/Write/Down")); }

void PlayerController::OnFrame() {
    if (m_IsShowPlayer) DropIn();
    if (m_IsStartAction) WalkBack();
    if (m_IsStartGame && !m_IsStartAction) Drag();
}

void PlayerController::DropIn() {
    Vec3 place = object->Position() - Vec3(0, kDropSpeed * Time::Delta());
    object->SetPosition(place);
    // At 60 frames a second a step is about 0.12, more than the landing reach, so the friend can
    // pass its place between two frames. The test of the height catches that.
    if (Distance(place, Place()) > kLandingReach && place.y > Place().y) return;
    object->SetPosition(Place());
    m_IsStartGame = true;
    m_IsShowPlayer = false;
    Landed();
    onLanded();
}

void PlayerController::WalkBack() {
    // The distance is taken from where it was let go, so the speed stays the same on the whole
    // way: from 1 away it walks at 2 and takes 0.5 s, from 3 away it runs at 5 and takes 0.6 s.
    float way = Distance(m_GoPos, Place()), step = (way > kNear && way < kFar ? kWalk : kRun) * Time::Delta();
    Vec3 left = Place() - object->Position();
    if (left.Length() > step) return object->SetPosition(object->Position() + left * (step / left.Length()));
    object->SetPosition(Place());
    collider->SetEnabled(true);
    m_IsStartAction = false;
    if (armature->LastAnimation() != m_DownAnimationName) Play(m_DownAnimationName);
}

void PlayerController::Drag() {
    if (Input::PointerWentDown()) {
        auto hit = HitAt(Input::PointerPosition());
        if (hit && hit.object->tag == "Player") {
            GameController::_instance->IsTouchEnabled = m_IsChangeDirection = true;
            Grabbed();
            onGrabbed();
        }
    }
    // Comes before Follow, so the friend isn't moved to the finger in the frame of the release.
    if (Input::PointerWentUp() && m_IsChangeDirection) LetGo();
    if (m_IsChangeDirection) Follow();
}

void PlayerController::LetGo() {
    auto& game = *GameController::_instance;
    m_IsChangeDirection = game.IsTouchEnabled = false;
    if (game.IsGameOver()) return ReleasedAtTheEnd();
    // It can't be hit while it walks; WalkBack turns the collider on again.
    collider->SetEnabled(false);
    m_GoPos = object->Position();
    m_IsStartAction = true;
    if (Distance(Place(), m_GoPos) > kNear) SetDirection(Place());
}

void PlayerController::Follow() {
    Vec3 finger = CCWrite::FingerInWorld();
    if (m_IsDirection) {
        for (auto* name : {&m_UpAnimationName, &m_DownAnimationName, &m_LeftAnimationName, &m_RightAnimationName})
            if (name->empty()) return Log("Animation Name is null");
        SetDirection(finger);
    }
    object->SetPosition(finger);
    m_FirstPos = finger;
}

void PlayerController::SetDirection(Vec3 touchPos) {
    Vec2 way = touchPos - m_FirstPos;
    float more = std::abs(way.x) - std::abs(way.y);
    // A move of (0.3, 0.1) gives 0.2 and turns it right; (0.1, 0.1) gives 0 and keeps the old
    // direction, so it doesn't flicker on diagonals.
    if (std::abs(more) <= kTurn) return;
    if (more > 0) m_Direction = way.x > 0 ? Direction::Right : Direction::Left;
    else m_Direction = way.y > 0 ? Direction::Up : Direction::Down;
    // In the order of Direction, whose value is the index.
    const std::string* names[] = {&m_UpAnimationName, &m_DownAnimationName, &m_LeftAnimationName, &m_RightAnimationName};
    auto& name = *names[int(m_Direction)];
    if (armature->LastAnimation() != name) Play(name);
}

void PlayerController::Play(const std::string& animation) {
    if (!animation.empty()) armature->Play(animation, 0);
}
