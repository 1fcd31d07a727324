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

// A vertex: its place in the view and in the texture.
struct GpuVertex {
    float x, y, u, v;
    uint8_t color[4];
};

// One thing in a picture: a hash of its looks, and where it is. Two pictures with the same list of parts are the same picture.
struct PicturePart {
    uint64_t looks = 0;
    PixelArea area;
    uint64_t shape = 0;  // hash of its looks without the places and colours of its vertices
    bool operator==(const PicturePart&) const = default;
};
using PictureParts = std::vector<PicturePart>;

constexpr size_t kMostPartsAtOnce = 16;  // that may come or go in a picture; the parts after them are still recognised

// Adds an area to a short list, in which nearby areas are merged.
void Add(std::vector<PixelArea>& areas, PixelArea added);

// A few areas outside of which two pictures are the same.
std::vector<PixelArea> ChangedAreas(std::span<const PicturePart> before, std::span<const PicturePart> now);

// How many pixels the fastest thing has moved from one picture to the next; small things like sparks don't count.
int LargestShift(std::span<const PicturePart> before, std::span<const PicturePart> now);

}  // namespace engine
