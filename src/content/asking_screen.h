#pragma once
#include "engine/core/world.h"

// The screen on which something was asked for that takes a while. When it is ready, the child may be elsewhere: then
// nothing opens over the new place, and nobody is told or asked there.
class AskingScreen {
public:
    bool IsHere() const { return scene == World::SceneNumber(); }

private:
    int scene = World::SceneNumber();
};
