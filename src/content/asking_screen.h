#pragma once
#include "engine/core/world.h"

// Remembers the screen on which something slow was started. When it is ready, the child may be elsewhere: then nothing
// may open, show a message or ask a question there.
class AskingScreen {
public:
    bool IsHere() const { return scene == World::SceneNumber(); }

private:
    int scene = World::SceneNumber();
};
