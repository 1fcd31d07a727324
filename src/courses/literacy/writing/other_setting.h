#pragma once
#include "anim/animator_lite.h"
#include "anim/animator_mini.h"
#include "courses/literacy/writing/stroke_data.h"
#include "engine/audio/audio_source.h"

namespace CCWrite {

// How a figure rewards the strokes of a character. The first seven types advance with each stroke and belong to free tracing
// and to scenes with items to collect. The others watch the child write, in two rounds, and belong to guided tracing.
enum class AnimType : int32_t {
    EatFoodAndChangeColor, EatChip, BeatBalloon, FlyMachine, Drink, Robot, Bath,
    new_EatFoodAndChangeColor, new_BeatBalloon, new_Bath, new_Robot, new_FlyMachine, new_Drink, new_EatChip,
};

// The reward of a write scene, and the end of its character. It finds its objects next to the first animator: "Animator",
// "default2" and "boom_anim" (bursts), "effect" and "over"; a figure flies away along the paths "1p" and "2p".
class OtherSetting : public Component {
public:
    Ref<AudioClipCache> clipCache;
    Ref<AudioSource> player1, player2;  // for voices, and for the reward's sounds; created if the scene has none
    AnimType animType = AnimType::EatFoodAndChangeColor;
    std::vector<Ref<AnimatorMini>> animators;  // if the reward has several figures, one is chosen at random
    Action ResetStatus;                        // prepares another round of free tracing

    Ref<AnimatorMini> animator;
    Ref<AnimatorLite> animatorLite;

    // Rewards a finished stroke. `step` is the stroke for the first seven types and the round for the others, both from 0.
    void PlayAnim(int step);
    void LastStroke();     // records the finished character, since a child may leave during the last reward
    void CompleteWrite();  // ends the character

    SceneObject* GetAnim_Effect() const { return Beside("effect"); }
    SceneObject* GetAnimIntoEffect() const { return Beside("over"); }

    // ---------- For the rewards
    SceneObject* Beside(const std::string& name) const;
    void PlayClip(int index);
    void PlayArmature(SceneObject* owner, const std::string& animation);
    // Flies away along "1p" and back along "2p". `action` runs `seconds` after the return begins.
    void FlyAway(double seconds, Action action);
    int StrokeCount() const;

    void OnStart() override;

private:
    SC_PRIVATE;
    void InitAnimator();
    void ChooseAnimator(bool atRandom);
    void PlayAgainAudio(Action callback);
    Task<> Fly(double seconds, Action action);

    int m_roundTimes = 0;   // finished rounds of an example, which is written three times
    bool isEnding = false;  // this round is over
};

// ---------- The two kinds of reward, with one table row per type

struct StrokeReward {
    static void Listen(OtherSetting&);
    static void Begin(OtherSetting&);
    static void Play(OtherSetting&, int step);
    static bool PicksAtRandom(AnimType);
};
struct RoundReward {
    static void SetUp(OtherSetting&);
    static void Play(OtherSetting&, int round);
};
inline bool HasRounds(AnimType type) { return type >= AnimType::new_EatFoodAndChangeColor; }

}  // namespace CCWrite
SC_ENUM(CCWrite::AnimType, EatFoodAndChangeColor, EatChip, BeatBalloon, FlyMachine, Drink, Robot, Bath, new_EatFoodAndChangeColor,
        new_BeatBalloon, new_Bath, new_Robot, new_FlyMachine, new_Drink, new_EatChip)
