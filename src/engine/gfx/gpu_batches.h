#pragma once
#include <vector>

#include "engine/gfx/material.h"
#include "engine/gfx/render_target.h"

namespace engine {

// What the painter has collected, in the form in which the graphics card gets it.

// All that makes a new call necessary when it changes. Made of 32-bit values without gaps, since it is also hashed.
struct GpuState {
    enum { kMain, kSource, kPainted, kMask, kTextures };

    int32_t shading = 0;
    uint32_t textures[kTextures] = {};
    float premultiplied[2] = {1, 1};  // whether the main and the source texture are
    int32_t blendSource = 1, blendSourceAlpha = 1, blendTarget = 10, cull = 0;
    float cutoff = 0;
    int32_t spot = -1;
    int32_t usesMipmaps = 0;  // of the main texture
    int32_t isTinted = 1;  // 0: the vertices are white; large pictures are drawn quicker then
    bool operator==(const GpuState&) const = default;
};

// The lit area as pixels of the picture see it.
struct GpuSpot {
    Affine fromPixels;  // to 0…1 on the cookie
    float rest = 0;
};

struct GpuCommand {
    enum Kind { kDraw, kClear, kView, kClipIn, kClipOut };
    Kind kind = kDraw;
    uint32_t firstIndex = 0, indexCount = 0;
    uint32_t firstPart = 0, endPart = 0;  // of the picture, that it draws
    PixelArea inside;   // nothing is drawn elsewhere; for kView the whole view
    PixelArea reach;    // kDraw: all its triangles lie in here
    int clipDepth = 0;  // and in so many turned areas
    Color color;        // kClear
    GpuState state;
};

// Some parts of a picture, in their order.
struct PartRange {
    size_t first = 0, end = SIZE_MAX;
};

struct GpuBatches {
    std::vector<GpuVertex> vertices;
    std::vector<uint32_t> indices;
    std::vector<GpuCommand> commands;
    std::vector<GpuSpot> spots;
    std::vector<uint32_t> partEnds;  // of each part: the first index that isn't its own
    std::vector<uint32_t> partVertices;  // and the first vertex
    int width = 0, height = 0;  // of the picture

    void Empty();
    // Only what lies in these areas, over a copy of the ground when there is one. Returns the number of calls that it took.
    int Draw(RenderTarget& target, std::span<const PixelArea> areas, PartRange parts = {}, RenderTarget* ground = nullptr) const;

private:
    // What is left of a command when only these parts are drawn.
    GpuCommand Cut(GpuCommand command, PartRange parts) const;
};

}  // namespace engine
