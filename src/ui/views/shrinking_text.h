#pragma once
#include "engine/prelude.h"

// Shrinks the text on its object when it is too long for its place, which can happen with texts from servers.
class ShrinkingText : public Component {
public:
    float leastSize = 18;

    void OnLateFrame() override;

private:
    std::string fitted;
    float ownSize = 0;
};
