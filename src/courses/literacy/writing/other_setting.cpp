/*
 * Plays the reward for written strokes and decides what follows a finished character.
 * `InitAnimator` settles on one figure, and `HasRounds` then sends the work to `StrokeReward` or
 * `RoundReward`, which get their sounds, flights and neighbouring objects from the helpers here.
 * `CompleteWrite` closes a round and sets `isEnding`; in stroke mode it shows coins and can start
 * the same character again, which clears `isEnding` through `ResetStatus`.
 */
#include "courses/literacy/writing/other_setting.h"

#include "courses/level/level_over_behaviour.h"
#include "courses/level/level_scene_helper.h"
#include "courses/literacy/writing/paint_controller.h"
#include "courses/literacy/writing/tracing.h"
#include "engine/motion/tween.h"
#include "engine/scene/resources.h"
#include "engine/skeleton/armature_view.h"
#include "engine/system/random.h"

SC_CLASS(CCWrite::OtherSetting, Component, clipCache, player1, player2, animType, animators, ResetStatus, animator, animatorLite, PlayAnim,
         CompleteWrite, GetAnim_Effect, GetAnimIntoEffect)

namespace CCWrite {
namespace {

constexpr int kCoinsForRound = 2, kRoundsToRepeat = 2;
constexpr float kFlight = 0.8f;

void FindOrMake(Ref<AudioSource>& player, const char* name) {
    if (!player) player = NewObject(name)->Add<AudioSource>();
}

}  // namespace

void OtherSetting::OnStart() {
    FindIfUnset(clipCache);
    FindOrMake(player1, "Player1");
    FindOrMake(player2, "Player2");
    InitAnimator();
    ResetStatus = [this] { InitAnimator(); };
}

void OtherSetting::ChooseAnimator(bool atRandom) {
    if (animators.empty()) return;
    animator = animators[size_t(atRandom ? Random::Int(0, int(animators.size())) : 0)];
    if (atRandom) animator->object->SetActive(true);
}

// Also called for another round. It keeps the same figure, whose listeners are already in place.
void OtherSetting::InitAnimator() {
    // Cleared before the early return, so that a scene without figures can also finish another
    // round.
    isEnding = false;
    if (animators.empty()) return;
    bool hasRounds = HasRounds(animType), isNew = !animator;
    if (isNew) ChooseAnimator(!hasRounds && StrokeReward::PicksAtRandom(animType));
    if (!hasRounds) {
        if (isNew) StrokeReward::Listen(*this);
        return StrokeReward::Begin(*this);
    }
    if (!isNew) return;
    if (auto* figure = Beside("Animator")) animatorLite = figure->Get<AnimatorLite>();
    if (animatorLite) RoundReward::SetUp(*this);
}

void OtherSetting::PlayAnim(int step) {
    // The upper bound matters because `HasRounds` is true for every value from
    // `new_EatFoodAndChangeColor` upwards, even beyond the last type.
    if (animType < AnimType::EatFoodAndChangeColor || animType > AnimType::new_EatChip || !animator) return;
    if (HasRounds(animType)) RoundReward::Play(*this, step);
    else StrokeReward::Play(*this, step);
}

// ---------- Building blocks of the rewards

SceneObject* OtherSetting::Beside(const std::string& name) const {
    auto* parent = animator ? animator->object->Parent() : nullptr;
    return parent ? parent->Find(name) : nullptr;
}

int OtherSetting::StrokeCount() const {
    auto* voices = FindComponent<AudioCache>();
    return voices ? int(voices->audioClips.size()) : 0;
}

void OtherSetting::PlayClip(int index) {
    if (clipCache && index >= 0 && index < clipCache->GetCount()) player2->Play(clipCache->GetAudioClip(index));
}

void OtherSetting::PlayArmature(SceneObject* owner, const std::string& animation) {
    if (auto* armature = owner ? owner->GetBelow<ArmatureView>() : nullptr) armature->Play(animation, 1);
}

void OtherSetting::FlyAway(double seconds, Action action) { Start(Fly(seconds, std::move(action))); }

Task<> OtherSetting::Fly(double seconds, Action action) {
    Ref<SceneObject> figure = animator->anim->object;
    Tween::MoveAlong(figure.Get(), TweenPath::GetPath("1p"), kFlight);
    // The extra 0.01 seconds let the first flight finish before the figure is put at the start of
    // "2p". With `seconds` at 1, `action` runs about 1.81 seconds after the call.
    co_await Seconds(kFlight + 0.01);
    auto back = TweenPath::GetPath("2p");
    // The figure may have gone during the wait, so it is tested again. `action` runs even if there
    // is no way back.
    if (figure && !back.empty()) {
        figure->SetPosition(back.front());
        Tween::MoveAlong(figure.Get(), back, kFlight);
    }
    co_await Seconds(seconds);
    if (action) action();
}

// ---------- The end

void OtherSetting::LastStroke() {
    if (currentAppType != AppType::Chinese) return;
    if (LevelSceneHelper::playType == LevelPlayType::Normal) return LevelOverBehaviour::Record();
    // In stroke mode, nothing is recorded while `m_roundTimes` is 0 or 1, because the character
    // will be written again; at 2 it is recorded.
    bool comesAgain = LevelSceneHelper::playType == LevelPlayType::Stroke && m_roundTimes < kRoundsToRepeat;
    if (!comesAgain) LevelSceneHelper::RecordModule(LessonType::Write);
}

void OtherSetting::CompleteWrite() {
    // Repeated calls within a round would otherwise show the coins and count the round more than
    // once.
    if (isEnding) return;
    isEnding = true;
    Log("the character is written");
    if (LevelSceneHelper::playType != LevelPlayType::Stroke) return LevelSceneHelper::CompleteWrite();
    Action next = [] { LevelSceneHelper::CompleteWrite(); };
    if (m_roundTimes < kRoundsToRepeat) next = WhileHere([this] {
        PlayAgainAudio([this] {
            if (auto* painting = FindComponent<PaintController>(true)) painting->ResetGameStatus();
            // Counted after the reset and not when the round ends, so `LastStroke` still sees the
            // number of earlier rounds.
            ++m_roundTimes;
        });
    });
    LevelSceneHelper::ShowGoldCollector(kCoinsForRound, 0, next);
}

void OtherSetting::PlayAgainAudio(Action callback) {
    auto clip = Load<AudioClip>("Audios/Common/playagin");
    // Without the clip the callback runs at once, so the next round doesn't depend on the sound.
    if (!clip) return callback();
    player1->Play(clip);
    After(clip->Length(), std::move(callback));
}

}  // namespace CCWrite
