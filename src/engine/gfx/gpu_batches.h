#pragma once
#include <vector>

#include "engine/gfx/material.h"
#include "engine/gfx/render_target.h"

namespace engine {

// What the painter has collected, in the form in which the graphics card gets it.

struct GpuVertex {
    float x, y, u, v;
    uint8_t color[4];
};

// All that makes a new call necessary when it changes. Made of 32-bit values without gaps, since it is also hashed.
struct GpuState {
    enum { kMain, kSource, kPainted, kMask, kTextures };

    int32_t shading = 0;
    uint32_t textures[kTextures] = {};
    float premultiplied[2] = {1, 1};  // whether the main and the source texture are
    int32_t blendSource = 1, blendSourceAlpha = 1, blendTarget = 10, cull = 0;
    float cutoff = 0;
    int32_t spot = -1;
    bool operator==(const GpuState&) const = default;
};

// The lit area as pixels of the picture see it.
struct GpuSpot {
    Affine fromPixels;  // to 0…1 on the cookie
    float rest = 0;
};

struct GpuCommand {
    enum Kind : int32_t { kDraw, kClear, kView, kClipIn, kClipOut };
    int32_t kind = kDraw;
    uint32_t firstIndex = 0, indexCount = 0;
    int32_t clipDepth = 0;  // the triangles lie in so many areas
    int32_t part[4] = {};   // kView: left, bottom, width, height
    Color color;            // kClear
    GpuState state;
};

struct GpuBatches {
    std::vector<GpuVertex> vertices;
    std::vector<uint32_t> indices;
    std::vector<GpuCommand> commands;
    std::vector<GpuSpot> spots;
    uint64_t contents = 0;  // of all pictures that are used, as one number

    void Uses(const GpuPicture& picture);
    void Empty();
    uint64_t Hash() const;
    int Draw(RenderTarget& target) const;  // the number of calls that it took
};

}  // namespace engine
