#pragma once
#include "progress/rewards/coin_throw.h"

namespace engine {
class ArmatureView;
class AudioSource;
class Button;
class Text;
}

// What a child has won appears as a large coin; it taps the coin, and the coins fly into the purse and are counted. Nobody
// has to tap: after a while the coin goes by itself.
//
//   GoldCollectAnimation::Show(2, [] { … });
class GoldCollectAnimation : public Component {
public:
    static constexpr char USER_DEFAULT_CLICK[] = "USER_DEFAULT_CLICK";  // has tapped one: the finger isn't needed any more

    Ref<ArmatureView> coin;     // "1" appears, "11" waits, "22" bursts
    Ref<ArmatureView> gold;     // the purse: "2" swallows a coin, "7" is full of joy, "8" says good-bye
    Ref<Button> button;
    Ref<SceneObject> finger, bg;
    Ref<Text> counter;
    Ref<ObliqueThrowPool> pool;
    Ref<AudioSource> player, effects;
    float disappearTime = 5;

    int coinCount = 0;

    // The collector that is there, or a new one. With no coins `sender` runs at once.
    static void Show(int coins, Action sender, bool showCanvas = true);

    void StartCounter(Action sender);
    void OnClick() { isTapped = true; }

    void OnWake() override;

private:
    SC_PRIVATE;
    Task<> Collect();
    void Count(int landed);
    Task<> Thank();

    Vec3 purseHome;
    bool isTapped = false;
    Action whenCollected;
};
