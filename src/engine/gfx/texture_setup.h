#pragma once
#include <cstdint>

namespace engine {

// The pixel format for the graphics card: GL_BGRA_EXT, or GL_RGBA where that isn't supported. Software renderers are
// four times as fast if both the pictures and their target have blue first.
uint32_t GpuPixelFormat();

// Allocates room for a picture in the bound texture.
void AllocateGpuTexture(int width, int height);

// Sets how the bound texture looks between its pixels and beyond its edges.
void SetGpuSampling(bool hasMipmaps = false, bool repeats = false);

}  // namespace engine
