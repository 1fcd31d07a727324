#pragma once
#include "engine/base/math.h"
#include "engine/gfx/picture_parts.h"

namespace engine {

struct GpuBatches;

// On a screen that waits, things breathe and drift by less than a pixel from one picture to the next, and each would be drawn
// anew for what nobody can see. What has hardly moved since it was drawn stays as it was.
class StillParts {
public:
    float tolerance = 0;  // by so many pixels, and a shade that grows with it; 0: everything is drawn where it is

    // Before the changed areas are looked for: puts them back in `now` and its batches.
    void Hold(const PictureParts& before, PictureParts& now, GpuBatches& batches);

private:
    std::span<const GpuVertex> Shown(size_t part) const;

    std::vector<GpuVertex> shown;  // all of the picture that shows
    std::vector<uint32_t> shownEnds;  // of each of its parts
};

}  // namespace engine
