#pragma once
#include "engine/core/object.h"
#include "engine/gfx/picture_parts.h"

namespace engine {

struct GpuBatches;
class RenderTarget;

// The layers behind everything else that have stood still for some pictures, kept as a picture of their own. Where
// something moves in front of them, that picture is copied instead of drawing all the layers again.
class StillGround {
public:
    // Call it before each picture in which something has changed. `now` are the parts of `batches`.
    void Follow(const PictureParts& before, const PictureParts& now, const GpuBatches& batches, int width, int height);
    void Forget();

    size_t PartCount() const { return count; }  // how many parts it shows, counted from the first; 0: there is no ground
    const Shared<RenderTarget>& Picture() const { return picture; }

private:
    size_t count = 0;
    size_t leastStill = SIZE_MAX;  // parts that stood still in all pictures since the last decision
    int pictures = 0;
    Shared<RenderTarget> picture;
};

}  // namespace engine
