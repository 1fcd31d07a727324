#pragma once
#include "courses/level/written_level.h"
#include "engine/audio/audio_source.h"
#include "engine/motion/keyframe_player.h"
#include "engine/ui/text.h"
#include "progress/rewards/coin_throw.h"

// The end of a literacy level, on a stage: stars, coins into the purse, and one button to go on. Whoever doesn't tap is led
// back after some seconds.
class LevelOverBehaviour : public Component {
public:
    Ref<KeyframePlayer> animator;  // "1": curtain and stars
    Ref<ObliqueThrowPool> pool;
    Ref<Text> counter;
    Ref<SceneObject> btnGoBack;
    Ref<AudioSource> audioEffects, audioDub;
    int newStar = 3;

    int levelId = 0;

    // Writes down what the open level is worth, once each time that it is played: with its last stroke, since a child may leave
    // the cheers before the stage, or else on the stage.
    static constexpr int kCoins = 10;
    static void Record(int coins = kCoins);

    void PlayStar(const std::string& number);  // each a note higher; the animation calls it
    void Hurry();               // a tap anywhere: to the button at once
    void ClickReturn();

    void OnStart() override;

private:
    SC_PRIVATE;
    Task<> Celebrate();
    void Count(int landed);
    void ShowReturnButton();

    static inline WrittenLevel<bool> written;  // true: it was new to the child
    int coins = 0;
    bool isShowButton = false, isReturning = false;
};
