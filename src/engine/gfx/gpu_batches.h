#pragma once
#include <vector>

#include "engine/gfx/material.h"
#include "engine/gfx/render_target.h"

namespace engine {

// The picture that the painter has collected, in the form that goes to the graphics card.

// The state of a draw call: a change needs a new call. Made of 32-bit values without padding, since its bytes are hashed.
struct GpuState {
    enum { kMain, kSource, kPainted, kMask, kTextures };

    int32_t shading = 0;
    uint32_t textures[kTextures] = {};
    float premultiplied[2] = {1, 1};  // whether the main and the source texture are
    int32_t blendSource = 1, blendSourceAlpha = 1, blendTarget = 10, cull = 0;
    float cutoff = 0;
    int32_t spot = -1;
    int32_t usesMipmaps = 0;  // of the main texture
    int32_t isTinted = 1;  // 0: all vertices are white; large pictures are then drawn faster
    bool operator==(const GpuState&) const = default;
};

// The spot light in the picture's pixels.
struct GpuSpot {
    Affine fromPixels;  // maps them to 0…1 on the cookie
    float rest = 0;
};

struct GpuCommand {
    enum Kind { kDraw, kClear, kView, kClipIn, kClipOut };
    Kind kind = kDraw;
    uint32_t firstIndex = 0, indexCount = 0;
    uint32_t firstPart = 0, endPart = 0;  // parts of the picture that it draws
    PixelArea inside;   // nothing is drawn outside it; for kView the whole view
    PixelArea reach;    // kDraw: all its triangles lie in here
    int clipDepth = 0;  // number of turned clip areas around it
    Color color;        // kClear
    GpuState state;
};

// A range of a picture's parts.
struct PartRange {
    size_t first = 0, end = SIZE_MAX;
};

struct GpuBatches {
    std::vector<GpuVertex> vertices;
    std::vector<uint32_t> indices;
    std::vector<GpuCommand> commands;
    std::vector<GpuSpot> spots;
    std::vector<uint32_t> partEnds;  // for each part, the end of its indices
    std::vector<uint32_t> partVertices;  // for each part, the end of its vertices
    int width = 0, height = 0;  // of the picture

    void Empty();
    // Draws only inside these areas, over a copy of `ground` if there is one. Returns the number of draw calls.
    int Draw(RenderTarget& target, std::span<const PixelArea> areas, PartRange parts = {}, RenderTarget* ground = nullptr) const;

private:
    // The command reduced to these parts.
    GpuCommand Cut(GpuCommand command, PartRange parts) const;
};

}  // namespace engine
