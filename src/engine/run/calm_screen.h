#pragma once
#include "engine/core/component.h"

namespace engine {

// Stands on a screen that waits for a child, with nothing to watch but things that breathe and sway. While nobody touches it,
// it is drawn less often, and as usual again from the next touch on.
class CalmScreen : public Component {
public:
    void OnEnable() override;
    void OnFrame() override;

    static double SecondsUntouched();  // 0 where there is no such screen

private:
    double lastTouch = 0;
};

}  // namespace engine
