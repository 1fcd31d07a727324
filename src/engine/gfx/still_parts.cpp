#include "engine/gfx/still_parts.h"

#include "engine/gfx/gpu_batches.h"

namespace engine {
namespace {

constexpr float kShadesPerPixel = 8;  // of 255

// Each view is at most as large as the picture: a pixel of it is the least that `most` stands for.
bool IsNear(std::span<const GpuVertex> now, const GpuVertex* before, Vec2 most, int mostShades) {
    for (auto& vertex : now) {
        if (std::abs(vertex.x - before->x) > most.x || std::abs(vertex.y - before->y) > most.y) return false;
        for (int i = 0; i < 4; ++i)
            if (std::abs(vertex.color[i] - before->color[i]) > mostShades) return false;
        ++before;
    }
    return true;
}

}  // namespace

void StillParts::Hold(const PictureParts& before, PictureParts& now, GpuBatches& batches) {
    auto& vertices = batches.vertices;
    if (tolerance > 0 && before.size() == now.size() && shown.size() == vertices.size()) {
        Vec2 most{2 * tolerance / float(batches.width), 2 * tolerance / float(batches.height)};
        bool hasHeld = false;
        for (size_t i = 0, first = 0; i < now.size(); first = batches.partVertices[i++]) {
            std::span moved(&vertices[first], batches.partVertices[i] - first);
            if (now[i] == before[i] || now[i].shape != before[i].shape) continue;
            if (!IsNear(moved, &shown[first], most, int(tolerance * kShadesPerPixel))) continue;
            std::copy_n(&shown[first], moved.size(), moved.begin());
            now[i] = before[i];
            hasHeld = true;
        }
        if (hasHeld)
            for (auto& command : batches.commands) {
                auto& r = command.reach;
                r = PixelArea{r.left - 1, r.bottom - 1, r.right + 1, r.top + 1}.Overlap(command.inside);
            }
    }
    if (tolerance > 0) shown = vertices;
    else shown.clear();
}

}  // namespace engine
