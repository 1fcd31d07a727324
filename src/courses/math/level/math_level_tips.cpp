/*
 * Drives a skeleton figure and its voice with coroutines, of which `acting` holds the current one.
 * `Show`, `PlayAudioClip` and `ClickVom` replace it through `Act`, while `HideVom` only stops it.
 * Entering and speaking normally pass into an endless idle loop, so that loop lasts until the next
 * action stops it. Source and clip are kept after a speech for a tap to repeat, but the callback
 * is used up by its first run.
 */
#include "courses/math/level/math_level_tips.h"

#include "engine/gfx/camera.h"
#include "hotfix/bundle_cache.h"
#include "shell/loading_ctrl.h"

SC_CLASS(LevelTips, Component)
SC_CLASS(MathLevelTips, LevelTips, positionType, tipsVom, armatureVom, Show, PlayAudioPath, PlayAudioClip, HideVom, ClickVom, IsSpeaking)

namespace {

constexpr char kEntry[] = "1", kBegin[] = "2", kTalk[] = "3", kEnd[] = "4", kIdle[] = "5", kFlourish[] = "6", kHide[] = "7";
constexpr double kUntilFlourish = 6.5;

// Relative to the centre of the picture, in world units. At the left and right edge, the figure's origin is off screen.
Vec2 PlaceAt(MathLevelTips::PositionType edge, Vec2 half, Vec2 along) {
    using enum MathLevelTips::PositionType;
    // Each edge uses only one part of `along`: x at the bottom, y at the sides. With a half height
    // of 5, the figure at the bottom stands at y = -4.35.
    if (edge == Bottom) return {along.x, 0.65f - half.y};
    return {edge == Right ? half.x + 0.37f : -half.x - 0.7595f, along.y};
}

}  // namespace

void MathLevelTips::Show(float positionX, float positionY) {
    constexpr float kHundredths = 100;
    Ref camera = Camera::Main();
    Vec2 half{camera->halfHeight * camera->Aspect(), camera->halfHeight};
    tipsVom->SetAnchoredPosition(PlaceAt(positionType, half, Vec2{positionX, positionY} / kHundredths) * kHundredths);
    Act(Enter(), false);
}

// ---------- Speaking

void MathLevelTips::PlayAudioPath(AudioSource* source, const std::string& audioPath, Action whenHeard) {
    PlayAudioClip(source, audioPath.empty() ? nullptr : ResourcesUtil::Load<AudioClip>(audioPath), std::move(whenHeard));
}
void MathLevelTips::PlayAudioClip(AudioSource* source, Shared<AudioClip> clip, Action whenHeard) {
    // `Speak` only touches the current source, so a replaced one would go on with the old text.
    if (audioSource && audioSource != source) audioSource->Stop();
    audioSource = source;
    audioClip = std::move(clip);
    actionPlayEnd = std::move(whenHeard);
    isHidden = false;
    Act(Speak(), true);
}

void MathLevelTips::ClickVom() {
    if (isHidden || IsSpeaking()) return;
    // If `Show` cut a speech short, its callback is still stored, and the repeat must not run it.
    actionPlayEnd = {};
    Act(Speak(), true);
}

void MathLevelTips::HideVom() {
    isHidden = true;
    acting.Stop();
    armatureVom->Play(kHide);
}

// ---------- Actions

void MathLevelTips::Act(Task<> what, bool speaks) {
    acting.Stop();
    isSpeaking = speaks;
    acting = Start(std::move(what));
}

Task<> MathLevelTips::Enter() {
    armatureVom->Play(kEntry);
    co_await Seconds(armatureVom->Duration(kEntry));
    co_await Rest();
}

Task<> MathLevelTips::Speak() {
    armatureVom->Play(kBegin);
    co_await Seconds(armatureVom->Duration(kBegin));
    // Without a clip the opening and closing gestures still play and the callback still runs, so
    // an empty path doesn't hold up the caller.
    if (audioClip && audioSource && !LoadingCtrl::getInstance().IsLeaving()) {  // no more instructions once the child is leaving
        audioSource->Play(audioClip);
        armatureVom->Play(kTalk, 0);
        co_await Seconds(audioClip->Length());
    }
    armatureVom->Play(kEnd);
    co_await Seconds(armatureVom->Duration(kEnd));
    // The idle loop keeps this coroutine running, so the flag alone tells `IsSpeaking` that the
    // speech is over.
    isSpeaking = false;
    TaskHandle me = co_await ThisTask();
    // Emptied before the call, since the callback may start a new instruction that stores its own
    // callback here.
    if (auto heard = std::exchange(actionPlayEnd, {})) heard();
    if (acting.State() == me.State()) co_await Rest();  // unless the callback has started something else
}

// Idles, with a little flourish now and then.
Task<> MathLevelTips::Rest() {
    while (true) {
        armatureVom->Play(kIdle, 0);
        co_await Seconds(kUntilFlourish);
        armatureVom->Play(kFlourish, 1);
        co_await Seconds(armatureVom->Duration(kFlourish));
    }
}
