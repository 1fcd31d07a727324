#pragma once
#include "engine/prelude.h"

// Writes the text on its object smaller when it is too long for its place, as what a server says may be.
class ShrinkingText : public Component {
public:
    float leastSize = 18;

    void OnLateFrame() override;

private:
    std::string fitted;
    float ownSize = 0;
};
