#pragma once
#include "engine/prelude.h"

// The village along the road of a page: the same houses on every page, in another order and light.
class MapScenery : public Component {
public:
    void Show(int page);
};
