#pragma once
#include <functional>

#include "engine/gfx/texture.h"

namespace engine {

// The window's picture. Its size is fixed at start; pixels are counted from the lower left.
struct Screen {
    static int Width();
    static int Height();
    static float Aspect() { return float(Width()) / float(Height()); }

    static Shared<Texture> Capture();             // what was drawn last
    static Shared<Texture> Capture(Rect pixels);
};

// Draws the whole scene: each camera's view, then the overlay canvases. Called by the loop.
void DrawScene();

}  // namespace engine
