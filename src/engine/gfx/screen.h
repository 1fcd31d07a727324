#pragma once
#include "engine/gfx/render_target.h"

namespace engine {

// The window's picture. Its size in logical pixels is fixed at start, and all places on it are in logical pixels, counted
// from the lower left.
struct Screen {
    static int Width();
    static int Height();
    static float Density();  // real pixels per logical one: more in a large window
    static float Aspect() { return float(Width()) / float(Height()); }

    static Shared<Texture> Capture();             // what was drawn last, without alpha
    static Shared<Texture> Capture(Rect pixels);
    static RenderTarget& Picture();
};

// Draws the whole scene: each camera's view, then the overlay canvases. Called by the loop. False if nothing has
// changed since the last time: then nothing was drawn, and the window needn't be updated.
bool DrawScene();

}  // namespace engine
