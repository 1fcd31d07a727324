#include "engine/gfx/still_parts.h"

#include "engine/gfx/gpu_batches.h"

namespace engine {
namespace {

// Each view is at most as large as the picture, so that half a pixel of it is the least that can be seen.
bool IsNear(std::span<const GpuVertex> now, std::span<const Vec2> before, Vec2 halfPixel) {
    for (size_t i = 0; i < now.size(); ++i)
        if (std::abs(now[i].x - before[i].x) > halfPixel.x || std::abs(now[i].y - before[i].y) > halfPixel.y) return false;
    return true;
}

}  // namespace

void StillParts::Hold(const PictureParts& before, PictureParts& now, GpuBatches& batches) {
    auto& vertices = batches.vertices;
    if (holds && before.size() == now.size() && places.size() == vertices.size()) {
        Vec2 halfPixel{1 / float(batches.width), 1 / float(batches.height)};
        bool hasHeld = false;
        for (size_t i = 0, first = 0; i < now.size(); first = batches.partVertices[i++]) {
            size_t count = batches.partVertices[i] - first;
            if (now[i] == before[i] || now[i].shape != before[i].shape) continue;
            std::span moved(&vertices[first], count);
            if (!IsNear(moved, {&places[first], count}, halfPixel)) continue;
            for (size_t k = 0; k < count; ++k) moved[k].x = places[first + k].x, moved[k].y = places[first + k].y;
            now[i] = before[i];
            hasHeld = true;
        }
        if (hasHeld)
            for (auto& command : batches.commands) {
                auto& r = command.reach;
                r = PixelArea{r.left - 1, r.bottom - 1, r.right + 1, r.top + 1}.Overlap(command.inside);
            }
    }
    places.clear();
    if (!holds) return;
    for (auto& vertex : vertices) places.push_back({vertex.x, vertex.y});
}

}  // namespace engine
