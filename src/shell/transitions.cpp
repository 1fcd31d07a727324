#include "shell/transitions.h"

#include "anim/tween_util.h"
#include "base/application_util.h"
#include "shell/services.h"

SC_CLASS(PlayedTransition, TransitionBehaviour, animator)
SC_CLASS(TransitionLesson, PlayedTransition)
SC_CLASS(TransitionLevel, PlayedTransition)
SC_CLASS(TransitionEnglish, PlayedTransition)
SC_ALIAS("TransitionCard", TransitionEnglish)
SC_CLASS(Transition1, TransitionBehaviour, animator, imgTransition, TweenOncomplete)
SC_CLASS(TransitionGame, TransitionBehaviour, vom, zorp, sky, TweenOncomplete)
SC_CLASS(TransitionMath, TransitionBehaviour, armatureAnim)

// ---------- States

namespace {

std::string SoundOfScreen(const SceneObject& screen) {  // "TransitionWrite": "write"
    constexpr std::string_view kPrefix = "Transition";
    return screen.name.starts_with(kPrefix) ? ToLower(screen.name.substr(kPrefix.size())) : "";
}

std::string SoundOfLesson(const SceneObject&) {
    switch (LevelSession::lessonType) {
        case LessonType::Recognize: return "recognize";
        case LessonType::Study: return "study";
        case LessonType::Practise: return "practise";
        case LessonType::Write: return "write";
        default: return {};
    }
}

std::string NoSound(const SceneObject&) { return {}; }

}  // namespace

const PlayedTransition::Manner PlayedTransition::kLesson{"transitionAnim", false, true, 0.75f, SoundOfScreen};
const PlayedTransition::Manner PlayedTransition::kLevel{"transitionAnim", false, false, 0, SoundOfLesson};
const PlayedTransition::Manner PlayedTransition::kNumbered{nullptr, true, false, 0, NoSound};

void PlayedTransition::TransitionInit() {
    animator = (manner.player ? object->Need(manner.player) : object)->Need<KeyframePlayer>();
    if (!manner.usesNumber) animator->Play("1");
}

void PlayedTransition::Go(int state) {
    if (manner.usesNumber) animator->SetInt("animId", state);
    else animator->Play(std::to_string(state));
}

void PlayedTransition::UpdateTransition() {
    if (animator->NormalizedTime() < 1) return;
    auto ended = animator->CurrentState();
    if (ended == "1" && animStep < 1 && !manner.goesOnByItself) {
        animStep = 1;
        Go(2);
    } else if (ended == "2" && animStep < 2) {
        animStep = 2;
        if (manner.usesNumber) Go(0);
        PlaySound(manner.sound(*object));
        if (manner.pause > 0) After(manner.pause, [this] { ShowComplete(); });
        else ShowComplete();
    } else if (ended == "3") {
        HideComplete();
    }
}

// ---------- The sliding picture

void Transition1::TransitionInit() {
    constexpr float kSlideSeconds = 1, kSecondsUntilAnimation = 0.24f;
    imgTransition = object->Need("imgTransition");
    animator = object->Need<KeyframePlayer>("transitionAnim");
    Vec3 home = object->Position();
    TweenUtil::MoveTo(imgTransition, object, {home.x, home.y, 0}, kSlideSeconds, 0, "ShowImgTransition",
                      Ease::CubicInOut);
    After(kSecondsUntilAnimation, [this] { animator->Play("1"); });
}

void Transition1::Leave() {
    constexpr float kSlideSeconds = 0.8f, kWayDown = 1320;
    animator->Play("3");
    Vec3 home = object->Position();
    TweenUtil::MoveTo(imgTransition, object, {home.x, home.y - kWayDown, 0}, kSlideSeconds, 0, "RemoveImg",
                      Ease::Linear);
}

void Transition1::TweenOncomplete(const std::string& what) {
    if (what == "ShowImgTransition") {
        animStep = 2;
        ShowComplete();
    } else if (what == "RemoveImg") {
        HideComplete();
    }
}

// ---------- The flying figures

void TransitionGame::TransitionInit() {
    constexpr float kFlightSeconds = 1.3f;
    float s = ApplicationUtil::GetScaleFactor();
    Vec3 middle = Ref(object->Parent())->Position();
    offset = 30 * s;
    vomBeginPosition = {middle.x - 100, middle.y, 0};
    zorpBeginPosition = {middle.x + 200 * s, middle.y + 46 * s, 0};
    TweenUtil::MoveTo(vom, object, vomBeginPosition, kFlightSeconds, 0, "MoveVomComplete", Ease::Linear);
    TweenUtil::MoveTo(zorp, object, zorpBeginPosition, kFlightSeconds, 0, "MoveZorpComplete", Ease::Linear);
    if (sky) Tween::FadeFrom(sky, 0, kFlightSeconds / 2);
    PlaySound("game");
}

void TransitionGame::Circle(SceneObject* figure, Vec3 home, float seconds) const {
    Vec3 way{offset, offset, 0};
    Tween::MoveAlong(figure, {home, home - way, home, home + way, home}, seconds).Loop(Loop::Restart);
}

void TransitionGame::TweenOncomplete(const std::string& what) {
    constexpr double kSecondsUntilChange = 0.5;
    if (what == "MoveVomComplete" && animStep != 2) {
        animStep = 2;
        Log("PlayAudio game");
        Circle(vom, vomBeginPosition, 2.5f);
        Circle(zorp, zorpBeginPosition, 3.5f);
        After(kSecondsUntilChange, [this] { ShowComplete(); });
    } else if (what == "RemoveVomComplete") {
        HideComplete();
    }
}

void TransitionGame::Leave() {
    constexpr float kFlightSeconds = 0.75f;
    float s = ApplicationUtil::GetScaleFactor();
    TweenUtil::MoveTo(vom, object, {1611.5f * s, -201 * s, 0}, kFlightSeconds, 0, "RemoveVomComplete", Ease::Linear);
    TweenUtil::MoveTo(zorp, object, {1713.5f * s, 134 * s, 0}, kFlightSeconds, 0, "", Ease::Linear);
    if (sky) Tween::FadeTo(sky, 0, kFlightSeconds);
}

// ---------- The armature

void TransitionMath::TransitionInit() {
    armatureAnim = object->Need<ArmatureView>("transitionAnim");
    armatureAnim->onComplete.Add(this, [this](const std::string& ended) {
        if (ended == "1") {
            animStep = 1;
            armatureAnim->Play("2", 0);
        } else if (ended == "3") {
            HideComplete();
        }
    });
    armatureAnim->onLoopComplete.Add(this, [this](const std::string& ended) {
        if (ended != "2" || animStep == 2) return;
        animStep = 2;
        ShowComplete();
    });
    armatureAnim->Play("1");
}
