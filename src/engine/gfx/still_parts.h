#pragma once
#include "engine/base/math.h"
#include "engine/gfx/picture_parts.h"

namespace engine {

struct GpuBatches;

// On a screen that waits, things breathe and drift by less than a pixel from one picture to the next, and each would be drawn
// anew for what nobody can see. What has moved by less than half a pixel since it was drawn stays where it was.
class StillParts {
public:
    bool holds = false;  // while the screen is calm

    // Before the changed areas are looked for: puts them back in `now` and its batches.
    void Hold(const PictureParts& before, PictureParts& now, GpuBatches& batches);

private:
    std::vector<Vec2> places;  // in the view, of all vertices of the picture that shows
};

}  // namespace engine
