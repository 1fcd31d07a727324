#pragma once
#include <librsvg/rsvg.h>

#include <functional>
#include <memory>

#include "engine/gfx/texture.h"

namespace engine {

// For whoever turns drawings into textures. What can't be read or drawn throws with the reason. Any thread.
struct FreeSvg {
    void operator()(RsvgHandle* svg) const { g_object_unref(svg); }
};
using Svg = std::unique_ptr<RsvgHandle, FreeSvg>;

Svg OpenSvg(std::string_view text);
[[noreturn]] void ThrowSvgError(GError* error);

// What `draw` paints on an empty sheet of this size.
Shared<Texture> PaintTexture(int width, int height, const std::function<void(cairo_t*)>& draw);

}  // namespace engine
