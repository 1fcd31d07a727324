#pragma once
#include "engine/gfx/render_target.h"

namespace engine {

// The window's picture. Its size is fixed at start, and all places on it are in these pixels, counted from the lower left.
struct Screen {
    static int Width();
    static int Height();
    static float Density();  // pixels of the picture to one of these: more in a large window
    static float Aspect() { return float(Width()) / float(Height()); }

    static Shared<Texture> Capture();             // what was drawn last, without alpha
    static Shared<Texture> Capture(Rect pixels);
    static RenderTarget& Picture();
};

// Draws the whole scene: each camera's view, then the overlay canvases. Called by the loop. False when nothing has
// changed since the last time: then the graphics card had nothing to do, and the window needn't be shown anew.
bool DrawScene();

}  // namespace engine
