#pragma once
#include "anim/animator_lite.h"
#include "anim/animator_mini.h"
#include "courses/literacy/writing/stroke_data.h"
#include "engine/audio/audio_source.h"

namespace CCWrite {

// What a figure does for the strokes of a character. The first seven go on with each stroke and belong to free tracing and to
// scenes with things to collect; the others watch the child write, in two rounds, and belong to guided tracing.
enum class AnimType : int32_t {
    EatFoodAndChangeColor, EatChip, BeatBalloon, FlyMachine, Drink, Robot, Bath,
    new_EatFoodAndChangeColor, new_BeatBalloon, new_Bath, new_Robot, new_FlyMachine, new_Drink, new_EatChip,
};

// The reward of a write scene, and the end of its character. It finds its things beside the first animator: "Animator",
// "default2" and "boom_anim" (bursts), "effect", "over"; and the ways "1p" and "2p", along which a figure flies off.
class OtherSetting : public Component {
public:
    Ref<AudioClipCache> clipCache;
    Ref<AudioSource> player1, player2;  // voices; sounds of the reward. Made when the scene has none
    AnimType animType = AnimType::EatFoodAndChangeColor;
    std::vector<Ref<AnimatorMini>> animators;  // where several figures can do it, one is drawn by lot
    Action ResetStatus;                        // for another round of free tracing

    Ref<AnimatorMini> animator;
    Ref<AnimatorLite> animatorLite;

    // A stroke is finished. `step` is its number from 0 for the first seven, the round from 0 for the others.
    void PlayAnim(int step);
    void LastStroke();     // the child has done all, and sees the last reward now
    void CompleteWrite();  // the character is done

    SceneObject* GetAnim_Effect() const { return Beside("effect"); }
    SceneObject* GetAnimIntoEffect() const { return Beside("over"); }

    // ---------- For the rewards
    SceneObject* Beside(const std::string& name) const;
    void PlayClip(int index);
    void PlayArmature(SceneObject* owner, const std::string& animation);
    // Off along "1p" and back along "2p"; `action` runs so many seconds after the second way has begun.
    void FlyAway(double seconds, Action action);
    int StrokeCount() const;

    void OnStart() override;

private:
    SC_PRIVATE;
    void InitAnimator();
    void ChooseAnimator(bool byLot);
    void PlayAgainAudio(Action callback);
    Task<> Fly(double seconds, Action action);

    int m_roundTimes = 0;   // of an example that is written three times
    bool isEnding = false;  // this round
};

// ---------- The two kinds of reward, a row each

struct StrokeReward {
    static void Listen(OtherSetting&);
    static void Begin(OtherSetting&);
    static void Play(OtherSetting&, int step);
    static bool IsByLot(AnimType);
};
struct RoundReward {
    static void SetUp(OtherSetting&);
    static void Play(OtherSetting&, int round);
};
inline bool HasRounds(AnimType type) { return type >= AnimType::new_EatFoodAndChangeColor; }

}  // namespace CCWrite
SC_ENUM(CCWrite::AnimType, EatFoodAndChangeColor, EatChip, BeatBalloon, FlyMachine, Drink, Robot, Bath, new_EatFoodAndChangeColor,
        new_BeatBalloon, new_Bath, new_Robot, new_FlyMachine, new_Drink, new_EatChip)
