/*
 * Sets up textures on the graphics card: which order their colours have, how much room they get
 * and how they are sampled. The last two act on whichever texture is bound.
 */
#include "engine/gfx/texture_setup.h"

#include <GLES3/gl3.h>
#include <GLES2/gl2ext.h>

#include <string_view>

namespace engine {

uint32_t GpuPixelFormat() {
    // Asked once, at the first call, which therefore needs a current graphics context. Without an
    // answer it falls back to GL_RGBA.
    static const uint32_t format = [] {
        auto* extensions = reinterpret_cast<const char*>(glGetString(GL_EXTENSIONS));
        bool isKnown = extensions && std::string_view(extensions).find("GL_EXT_texture_format_BGRA8888") != std::string_view::npos;
        return isKnown ? GL_BGRA_EXT : GL_RGBA;
    }();
    return format;
}

void AllocateGpuTexture(int width, int height) {
    uint32_t format = GpuPixelFormat();
    glTexImage2D(GL_TEXTURE_2D, 0, GLint(format), width, height, 0, format, GL_UNSIGNED_BYTE, nullptr);
}

// The mipmap filter may only be set for textures that get mipmaps: without them the texture would
// be incomplete and drawn black.
void SetGpuSampling(bool hasMipmaps, bool repeats) {
    // Blending two mipmaps would make software renderers a quarter slower with figures, and nobody would see it.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, hasMipmaps ? GL_LINEAR_MIPMAP_NEAREST : GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    for (auto axis : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T})
        glTexParameteri(GL_TEXTURE_2D, GLenum(axis), repeats ? GL_REPEAT : GL_CLAMP_TO_EDGE);
}

}  // namespace engine
