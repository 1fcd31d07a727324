#include "engine/gfx/picture_parts.h"

#include <algorithm>

namespace engine {
namespace {

constexpr size_t kMostAreas = 12;
constexpr int64_t kPixelsOfAnArea = 3000;  // starting another area takes as long as drawing this many pixels

// The pixels drawn needlessly if two areas are drawn as one.
int64_t Waste(const PixelArea& a, const PixelArea& b) { return a.Including(b).Size() - a.Size() - b.Size(); }

}  // namespace

void Add(std::vector<PixelArea>& areas, PixelArea added) {
    if (added.IsEmpty()) return;
    areas.push_back(added);
    while (areas.size() > 1) {
        size_t first = 0, second = 1;  // the two that are cheapest to merge
        for (size_t i = 0; i < areas.size(); ++i)
            for (size_t k = i + 1; k < areas.size(); ++k)
                if (Waste(areas[i], areas[k]) < Waste(areas[first], areas[second])) {
                    first = i;
                    second = k;
                }
        if (Waste(areas[first], areas[second]) > kPixelsOfAnArea && areas.size() <= kMostAreas) return;
        areas[first] = areas[first].Including(areas[second]);
        areas.erase(areas.begin() + std::ptrdiff_t(second));
    }
}

PixelArea PixelArea::Overlap(const PixelArea& o) const {
    return {std::max(left, o.left), std::max(bottom, o.bottom), std::min(right, o.right), std::min(top, o.top)};
}
PixelArea PixelArea::Including(const PixelArea& o) const {
    if (IsEmpty()) return o;
    if (o.IsEmpty()) return *this;
    return {std::min(left, o.left), std::min(bottom, o.bottom), std::max(right, o.right), std::max(top, o.top)};
}

static std::span<const PicturePart> Ahead(std::span<const PicturePart> parts, size_t next) {
    return parts.subspan(next).first(std::min(kMostPartsAtOnce, parts.size() - next));
}

std::vector<PixelArea> ChangedAreas(std::span<const PicturePart> before, std::span<const PicturePart> now) {
    std::vector<PixelArea> areas;
    size_t next = 0;
    auto changedUntil = [&](size_t end) {
        for (; next < end; ++next) Add(areas, now[next].area);
    };
    for (size_t i = 0; i < before.size(); ++i) {
        auto ahead = Ahead(now, next);
        auto same = std::ranges::find(ahead, before[i]);
        if (same != ahead.end()) {
            changedUntil(next + size_t(same - ahead.begin()));
            ++next;
            continue;
        }
        Add(areas, before[i].area);
        // A part that moves is replaced by a new one at the same position in the list. Any number in a row may do so.
        if (!ahead.empty() && std::ranges::count(Ahead(before, i + 1), ahead.front()) == 0) changedUntil(next + 1);
    }
    changedUntil(now.size());
    return areas;
}

// How far both ends have moved together: growing, or being cut off at an edge of the screen, doesn't count.
static int Shift(int first, int second) {
    return (first > 0) == (second > 0) ? std::min(std::abs(first), std::abs(second)) : 0;
}

int LargestShift(std::span<const PicturePart> before, std::span<const PicturePart> now) {
    constexpr int kSmall = 32;
    if (before.size() != now.size()) return 0;  // something came or went: parts can't be matched
    int largest = 0;
    for (size_t i = 0; i < now.size(); ++i) {
        auto &a = before[i].area, &b = now[i].area;
        if (a == b || before[i].shape != now[i].shape) continue;
        if (std::max(b.right - b.left, b.top - b.bottom) < kSmall) continue;
        int x = Shift(b.left - a.left, b.right - a.right), y = Shift(b.bottom - a.bottom, b.top - a.top);
        largest = std::max({largest, x, y});
    }
    return largest;
}

}  // namespace engine
