#pragma once
#include <cstdint>
#include <span>
#include <vector>

namespace engine {

// Pixels of a picture, from its lower left corner; `right` and `top` are the first ones outside.
struct PixelArea {
    int32_t left = 0, bottom = 0, right = 0, top = 0;

    bool operator==(const PixelArea&) const = default;
    bool IsEmpty() const { return left >= right || bottom >= top; }
    int64_t Size() const { return IsEmpty() ? 0 : int64_t(right - left) * (top - bottom); }
    PixelArea Overlap(const PixelArea&) const;
    PixelArea Including(const PixelArea&) const;
};

// A corner of what is drawn: in the view, and in its texture.
struct GpuVertex {
    float x, y, u, v;
    uint8_t color[4];
};

// One thing in a picture: a number for all that it looks like, and where it is. Pictures whose parts are alike from the
// first to the last are the same picture.
struct PicturePart {
    uint64_t looks = 0;
    PixelArea area;
    uint64_t shape = 0;  // its looks without the places and colours of its corners
    bool operator==(const PicturePart&) const = default;
};
using PictureParts = std::vector<PicturePart>;

constexpr size_t kMostPartsAtOnce = 16;  // may come or go in a picture; what follows them is still recognised

// To a few areas; near ones become one.
void Add(std::vector<PixelArea>& areas, PixelArea added);

// A few areas outside of which two pictures are the same.
std::vector<PixelArea> ChangedAreas(std::span<const PicturePart> before, std::span<const PicturePart> now);

// By how many pixels the quickest thing has moved from one picture to the next; sparks and the like don't count.
int LargestShift(std::span<const PicturePart> before, std::span<const PicturePart> now);

}  // namespace engine
