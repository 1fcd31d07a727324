#pragma once
#include "engine/core/object.h"
#include "engine/gfx/picture_parts.h"

namespace engine {

struct GpuBatches;
class RenderTarget;

// What has stood still behind everything else for some pictures, kept as a picture of its own: where something moves before
// it, that one is copied instead of all its layers being drawn again.
class StillGround {
public:
    // Before each picture in which something has changed. `now` belongs to the batches.
    void Follow(const PictureParts& before, const PictureParts& now, const GpuBatches& batches, int width, int height);
    void Forget();

    size_t PartCount() const { return count; }  // so many parts, from the first one, are in it; 0: there is none
    const Shared<RenderTarget>& Picture() const { return picture; }

private:
    size_t count = 0;
    size_t leastStill = SIZE_MAX;  // in all pictures since the last decision
    int pictures = 0;
    Shared<RenderTarget> picture;
};

}  // namespace engine
