#pragma once
#include "engine/prelude.h"

// The scenery behind the lessons. Neighbouring pages have different pictures, which fade into each other.
class EnglishMainNewBgController : public Component {
public:
    std::vector<Ref<SceneObject>> BGs;  // they take turns; the first one shows when the screen opens
    float payTime = 0.5f;

    void ShowBGbyIndex(int page);

private:
    SC_PRIVATE;
    Task<> FadeIn(size_t index);

    size_t curIndex = 0;
    TaskHandle fading;
};
