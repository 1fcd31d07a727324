#pragma once
#include "engine/audio/audio_source.h"
#include "engine/skeleton/armature_view.h"
#include "engine/ui/text.h"

// The end of a maths level, on a stage: new stars fall into their places one by one, with the coins of the level below them.
// It leads back to the map or into the level again. Parents can send a poster of it.
class MathLevelOverBehaviour : public Component {
public:
    Ref<ArmatureView> armatureAnim;  // what it plays stands in math_level_over_behaviour.cpp
    Ref<Text> coins;                 // lies on its slot "sz"
    Ref<AudioSource> audioEffects, audioStar;
    int newStar = 0;                 // 0: no more than the child had already
    int levelId = 0;

    // Writes down what the open level is worth, once each time that it is played: with its last answer, since a child may leave
    // while that is praised, or else when it ends. `coins` are those of the open scene; those of others that are played until
    // the end come later.
    static void Record(int coins = 0);
    static bool WasNew(int levelId);  // to the child that has left before the stage came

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
