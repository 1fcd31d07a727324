/*
 * Counts how many parts at the start of the list stay equal and, every 20 calls, may paint them
 * into a picture of their own. A change in one of them drops the ground at once.
 */
#include "engine/gfx/still_ground.h"

#include <algorithm>

#include "engine/gfx/gpu_batches.h"

namespace engine {
namespace {

constexpr int kPicturesBetweenDecisions = 20;

// Leaves out everything from the first turned clip area on, since such an area can't be split.
size_t WithoutTurnedAreas(const GpuBatches& batches, size_t parts) {
    for (auto& command : batches.commands)
        if (command.kind == GpuCommand::kClipIn) return std::min<size_t>(parts, command.firstPart);
    return parts;
}

// Copying takes about as long as drawing one layer.
bool IsWorthIt(const GpuBatches& batches, size_t parts, int64_t pixels) {
    int64_t drawn = 0;
    // A picture of 10000 pixels is worth copying if its draws cover more than that together, such
    // as three of 5000.
    for (auto& command : batches.commands)
        if (command.kind == GpuCommand::kDraw && command.endPart <= parts) drawn += command.inside.Overlap(command.reach).Size();
    return drawn > pixels;
}

}  // namespace

void StillGround::Forget() { *this = {}; }

void StillGround::Follow(const PictureParts& before, const PictureParts& now, const GpuBatches& batches, int width, int height) {
    auto still = size_t(std::mismatch(before.begin(), before.end(), now.begin(), now.end()).first - before.begin());
    // The picture itself is kept, to be painted again later.
    if (still < count) count = 0;
    leastStill = std::min(leastStill, still);
    if (++pictures < kPicturesBetweenDecisions) return;
    size_t wanted = WithoutTurnedAreas(batches, leastStill);
    leastStill = SIZE_MAX;
    pictures = 0;
    PixelArea whole{0, 0, width, height};
    // A ground that already shows as many parts stays.
    if (wanted <= count || !IsWorthIt(batches, wanted, whole.Size())) return;
    if (!picture) picture = Make<RenderTarget>(width, height);
    // Does nothing if the size is the same.
    picture->Resize(width, height);
    batches.Draw(*picture, {&whole, 1}, {.end = wanted});
    count = wanted;
}

}  // namespace engine
