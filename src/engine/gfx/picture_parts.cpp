#include "engine/gfx/picture_parts.h"

#include <algorithm>

namespace engine {
namespace {

constexpr size_t kMostAreas = 6;

// What is drawn in vain when two areas are drawn as one.
int64_t Waste(const PixelArea& a, const PixelArea& b) { return a.Including(b).Size() - a.Size() - b.Size(); }

}  // namespace

void Add(std::vector<PixelArea>& areas, PixelArea added) {
    if (added.IsEmpty()) return;
    while (!areas.empty()) {
        auto nearest = std::min_element(areas.begin(), areas.end(), [&](auto& a, auto& b) { return Waste(a, added) < Waste(b, added); });
        if (Waste(*nearest, added) > 0 && areas.size() < kMostAreas) break;
        added = added.Including(*nearest);
        areas.erase(nearest);
    }
    areas.push_back(added);
}

PixelArea PixelArea::Overlap(const PixelArea& o) const {
    return {std::max(left, o.left), std::max(bottom, o.bottom), std::min(right, o.right), std::min(top, o.top)};
}
PixelArea PixelArea::Including(const PixelArea& o) const {
    if (IsEmpty()) return o;
    if (o.IsEmpty()) return *this;
    return {std::min(left, o.left), std::min(bottom, o.bottom), std::max(right, o.right), std::max(top, o.top)};
}

std::vector<PixelArea> ChangedAreas(std::span<const PicturePart> before, std::span<const PicturePart> now) {
    // What came or went shifts all that follows it: then only the two ends are compared one by one.
    if (before.size() != now.size()) {
        auto sameStart = size_t(std::mismatch(before.begin(), before.end(), now.begin(), now.end()).first - before.begin());
        before = before.subspan(sameStart), now = now.subspan(sameStart);
        auto sameEnd = size_t(std::mismatch(before.rbegin(), before.rend(), now.rbegin(), now.rend()).first - before.rbegin());
        before = before.first(before.size() - sameEnd), now = now.first(now.size() - sameEnd);
    }
    std::vector<PixelArea> areas;
    for (size_t i = 0; i < std::max(before.size(), now.size()); ++i) {
        if (i < before.size() && i < now.size() && before[i] == now[i]) continue;
        if (i < before.size()) Add(areas, before[i].area);
        if (i < now.size()) Add(areas, now[i].area);
    }
    return areas;
}

// Of both ends together: neither growing nor reaching an edge of the screen counts.
static int Shift(int first, int second) {
    return (first > 0) == (second > 0) ? std::min(std::abs(first), std::abs(second)) : 0;
}

int LargestShift(std::span<const PicturePart> before, std::span<const PicturePart> now) {
    if (before.size() != now.size()) return 0;  // what came or went moves nothing
    int largest = 0;
    for (size_t i = 0; i < now.size(); ++i) {
        auto &a = before[i].area, &b = now[i].area;
        if (a == b || a.IsEmpty() || b.IsEmpty()) continue;
        int x = Shift(b.left - a.left, b.right - a.right), y = Shift(b.bottom - a.bottom, b.top - a.top);
        largest = std::max({largest, x, y});
    }
    return largest;
}

}  // namespace engine
