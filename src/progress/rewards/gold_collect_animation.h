#pragma once
#include "progress/rewards/coin_throw.h"

namespace engine {
class ArmatureView;
class AudioSource;
class Button;
class Text;
}

// The coins that a child has won appear as one large coin; a tap on it makes them fly into the purse, where they are
// counted. Without a tap, this happens by itself after a while.
//
//   GoldCollectAnimation::Show(2, [] { … });
class GoldCollectAnimation : public Component {
public:
    static constexpr char USER_DEFAULT_CLICK[] = "USER_DEFAULT_CLICK";  // the child has tapped one before: no pointing finger needed

    Ref<ArmatureView> coin;     // "1" appears, "11" waits, "22" bursts
    Ref<ArmatureView> gold;     // the purse: "2" swallows a coin, "7" rejoices, "8" says goodbye
    Ref<Button> button;
    Ref<SceneObject> finger, bg;
    Ref<Text> counter;
    Ref<ObliqueThrowPool> pool;
    Ref<AudioSource> player, effects;
    float disappearTime = 5;

    int coinCount = 0;

    // Uses the collector on the screen, or a new one. With no coins, `sender` runs at once.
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
