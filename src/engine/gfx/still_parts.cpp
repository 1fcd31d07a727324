/*
 * Puts parts that have moved less than a tolerance back where they were last shown, so that they
 * count as unchanged. Hold compares with the vertices shown, not with those last asked for, so
 * slow movement adds up until it is seen.
 */
#include "engine/gfx/still_parts.h"

#include <algorithm>

#include "engine/gfx/gpu_batches.h"

namespace engine {
namespace {

constexpr float kShadesPerPixel = 8;  // of 255

// `most` is given for a view as large as the picture; in a smaller view it stands for fewer pixels.
bool IsNear(std::span<const GpuVertex> now, std::span<const GpuVertex> before, Vec2 most, int mostShades) {
    return std::ranges::equal(now, before, [&](auto& a, auto& b) {
        for (int i = 0; i < 4; ++i)
            if (std::abs(a.color[i] - b.color[i]) > mostShades) return false;
        return std::abs(a.x - b.x) <= most.x && std::abs(a.y - b.y) <= most.y;
    });
}

}  // namespace

std::span<const GpuVertex> StillParts::Shown(size_t part) const {
    // With ends 4 and 10, part 1 has the vertices 4 to 9.
    size_t first = part ? shownEnds[part - 1] : 0;
    return std::span(shown).subspan(first, shownEnds[part] - first);
}

void StillParts::Hold(const PictureParts& before, PictureParts& now, GpuBatches& batches) {
    if (tolerance > 0 && shownEnds.size() == before.size()) {
        // The view is 2 wide: half a pixel of 1000 is 0.001.
        Vec2 most{2 * tolerance / float(batches.width), 2 * tolerance / float(batches.height)};
        bool hasHeld = false;
        size_t next = 0;
        for (size_t i = 0, first = 0; i < now.size(); first = batches.partVertices[i++]) {
            std::span moved(&batches.vertices[first], batches.partVertices[i] - first);
            // The search starts after the last match and looks at 16 parts at most, which keeps
            // the order and bounds the work.
            auto ahead = std::span(before).subspan(next, std::min(kMostPartsAtOnce, before.size() - next));
            auto same = std::ranges::find(ahead, now[i].shape, &PicturePart::shape);
            if (same == ahead.end()) continue;  // it is new
            size_t old = next + size_t(same - ahead.begin());
            next = old + 1;
            if (now[i] == before[old] || !IsNear(moved, Shown(old), most, int(tolerance * kShadesPerPixel))) continue;
            std::ranges::copy(Shown(old), moved.begin());
            // The part goes back together with its vertices, or it would still differ from the
            // earlier one.
            now[i] = before[old];
            hasHeld = true;
        }
        if (hasHeld)
            for (auto& command : batches.commands) {
                auto& r = command.reach;
                // Vertices put back may lie slightly outside the reach worked out before, so it
                // grows by a pixel on each side.
                r = PixelArea{r.left - 1, r.bottom - 1, r.right + 1, r.top + 1}.Overlap(command.inside);
            }
    }
    shown.clear();
    shownEnds.clear();
    if (tolerance > 0) {
        shown = batches.vertices;
        shownEnds = batches.partVertices;
    }
}

}  // namespace engine
