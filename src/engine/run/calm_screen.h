#pragma once
#include "engine/core/component.h"

namespace engine {

// Stands on a screen that waits for a child, with nothing to watch but things that breathe and sway. When nobody has touched it
// for 20 s, it is drawn 10 times a second, and as usual again from the next touch on.
class CalmScreen : public Component {
public:
    void OnEnable() override;
    void OnFrame() override;

    static bool IsResting();

private:
    double lastTouch = 0;
};

}  // namespace engine
