#pragma once
#include <cstdint>

namespace engine {

// The order in which the graphics card gets the colours of a pixel: GL_BGRA_EXT, or GL_RGBA where it doesn't know that.
// Software renderers are four times as quick when the pictures and what they are drawn into have blue first.
uint32_t GpuPixelFormat();

// Empty room for a picture in the texture that is bound.
void MakeGpuRoom(int width, int height);

// How the texture that is bound looks between its pixels and beyond its edges.
void SetGpuLook(bool hasMipmaps = false, bool repeats = false);

}  // namespace engine
