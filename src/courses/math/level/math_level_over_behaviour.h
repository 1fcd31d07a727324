#pragma once
#include "engine/audio/audio_source.h"
#include "engine/skeleton/armature_view.h"
#include "engine/ui/text.h"

// The end of a maths level, on a stage: new stars drop into their places one by one, above the coins earned in the level. From
// here, the child returns to the map or plays again, and parents can share a poster of the level.
class MathLevelOverBehaviour : public Component {
public:
    Ref<ArmatureView> armatureAnim;  // the animations are listed in math_level_over_behaviour.cpp
    Ref<Text> coins;                 // attached to the slot "sz"
    Ref<AudioSource> audioEffects, audioStar;
    int newStar = 0;                 // 0: no more stars than before
    int levelId = 0;

    // Records the result of the open level, once per play: with the last answer, since the child may leave during the praise,
    // or at the end of the level at the latest. `coins` are those earned in the open scene. Once the level is recorded, another
    // call pays for a scene that the child had skipped.
    static void Record(int coins = 0);
    static bool IsRecorded();  // since the open level was started
    static bool WasNew(int levelId);  // true if the child finished it for the first time, and left before the stage

    void ClickReturn();
    void ClickRePlay();
    void ClickShare();

    void OnStart() override;

private:
    SC_PRIVATE;
    void Play(const std::string& animation, int times);
    void GoOn(const std::string& ended);

    bool isLeaving = false;
};
