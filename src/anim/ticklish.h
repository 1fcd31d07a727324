#pragma once
#include "engine/prelude.h"

namespace engine {
class ArmatureView;
}

// Brings the figure on its object to life: it giggles and hops when a child taps it, and looks at the last place that was
// tapped. Buttons, and swipes that begin on the figure, still work.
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
    std::string interrupted;  // the animation that the hop has interrupted
    int interruptedRounds = 0;
    Vec2 glance;
    float secondsOfGlance = 0;
};
