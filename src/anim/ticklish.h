#pragma once
#include "engine/prelude.h"

namespace engine {
class ArmatureView;
}

// Brings the figure beside it to life: it giggles and hops when a child taps it, and looks at what was tapped last. It takes
// no tap away from buttons, nor from swipes that begin on it.
//
//   <ArmatureView data="figures/vom" animation="idle"/><Ticklish/>
class Ticklish : public Component {
public:
    void OnStart() override;
    void OnFrame() override;

private:
    SC_PRIVATE;
    bool IsTapped(Vec2 pixel) const;
    bool IsInFrontOf(const SceneObject& other) const;
    void Laugh();
    void GoOn(const std::string& ended);
    void LookAt(Vec2 pixel);
    Vec2 ToFigure(Vec2 pixel) const;  // a pixel of the screen, in the figure's world

    Ref<ArmatureView> figure;
    std::string interrupted;  // by the hop
    int interruptedRounds = 0;
    Vec2 glance;
    float secondsOfGlance = 0;
};
