#pragma once
#include "engine/base/math.h"
#include "engine/gfx/picture_parts.h"

namespace engine {

struct GpuBatches;

// On a waiting screen, things breathe and drift by less than a pixel from one picture to the next, and would be redrawn
// for a difference that nobody can see. Parts that have hardly moved since they were drawn stay as they were.
class StillParts {
public:
    float tolerance = 0;  // in pixels; allowed colour changes grow with it. 0: everything is drawn exactly

    // Call it before looking for changed areas: puts such parts back in `now` and `batches`.
    void Hold(const PictureParts& before, PictureParts& now, GpuBatches& batches);

private:
    std::span<const GpuVertex> Shown(size_t part) const;

    std::vector<GpuVertex> shown;  // vertices of the picture on show
    std::vector<uint32_t> shownEnds;  // end of each of its parts
};

}  // namespace engine
