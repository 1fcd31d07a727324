#pragma once
#include <librsvg/rsvg.h>

#include <functional>
#include <memory>

#include "engine/gfx/texture.h"

namespace engine {

// Helpers that turn drawings into textures. If a drawing can't be read or drawn, they throw the reason. Any thread.
struct FreeSvg {
    void operator()(RsvgHandle* svg) const { g_object_unref(svg); }
};
using Svg = std::unique_ptr<RsvgHandle, FreeSvg>;

Svg OpenSvg(std::string_view text);
[[noreturn]] void ThrowSvgError(GError* error);

// Returns what `draw` paints on an empty picture of this size.
Shared<Texture> PaintTexture(int width, int height, const std::function<void(cairo_t*)>& draw);

}  // namespace engine
