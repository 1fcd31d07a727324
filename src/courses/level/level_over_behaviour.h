#pragma once
#include "courses/level/written_level.h"
#include "engine/audio/audio_source.h"
#include "engine/motion/keyframe_player.h"
#include "engine/ui/text.h"
#include "progress/rewards/coin_throw.h"

// The end of a literacy level, on a stage: stars, coins for the purse, and one button to go on. Without a tap it goes
// back by itself after some seconds.
class LevelOverBehaviour : public Component {
public:
    Ref<KeyframePlayer> animator;  // "1": curtain and stars
    Ref<ObliqueThrowPool> pool;
    Ref<Text> counter;
    Ref<SceneObject> btnGoBack;
    Ref<AudioSource> audioEffects, audioDub;
    int newStar = 3;

    int levelId = 0;

    // Records what the open level is worth, once for each time it is played. Called at the last stroke, since a child may
    // leave during the cheers before the stage, then at the end of the level, in case the writing was skipped, and on the stage.
    static constexpr int kCoins = 10;
    static void Record(int coins = kCoins);

    void PlayStar(const std::string& number);  // called by the animation; each star is a note higher
    void Hurry();               // for a tap anywhere: shows the button at once
    void ClickReturn();

    void OnStart() override;

private:
    SC_PRIVATE;
    Task<> Celebrate();
    void Count(int landed);
    void ShowReturnButton();

    static inline WrittenLevel<bool> written;  // true: the level was new to the child
    int coins = 0;
    bool isShowButton = false, isReturning = false;
};
