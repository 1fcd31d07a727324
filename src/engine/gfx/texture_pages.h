#pragma once
#include <cstdint>

namespace engine {

// Small pictures share large textures, since changing the texture costs more than drawing a small sprite.
struct PagePlace {
    int page = -1;
    int x = 0, y = 0, width = 0, height = 0;  // in pixels, with the border
    bool IsTaken() const { return page >= 0; }
};

struct TexturePages {
    static constexpr int kSize = 1024;
    static constexpr int kBorder = 1;  // of repeated edge pixels, so that neighbours don't shine through

    static bool Fits(int width, int height) { return width <= 512 && height <= 512 && width * height <= 256 * 256; }
    static PagePlace Take(int width, int height);  // without border
    static uint32_t Name(const PagePlace& place);
};

// Any thread. Frees what a picture used on the graphics card, but only when the next picture begins, since the one that
// is being collected may still need it.
void FreeGpuTexture(uint32_t name);
void FreeGpuPlace(PagePlace& place);
void FreeGpuFramebuffer(uint32_t framebuffer, uint32_t renderbuffer);
void FreeGpuLeftovers();

}  // namespace engine
