/*
 * Decides where a picture lies on the graphics card and keeps that copy current. `OnGpu` gives a
 * small, plain picture a place on a shared page and sends others to `AloneOnGpu`, which makes a
 * texture of their own through `BringAlone`. Both ways end in `Upload`, which empties the dirty
 * area and gives a new version. If there is a sharper copy, it answers instead. Setting `gpuWidth`
 * to 0 is the sign that the own texture must be set up again.
 */
#include <GLES3/gl3.h>

#include <atomic>
#include <cstring>

#include "engine/gfx/texture.h"
#include "engine/gfx/texture_setup.h"

// Uploads textures to the graphics card: only what has changed, and premultiplied, or the colours of transparent pixels
// would shine through at the edges.

namespace engine {

// One counter serves all textures, so two uploads don't share a number. It starts at 1, which
// leaves 0 for pictures that were not uploaded yet.
uint64_t Texture::NextVersion() {
    static std::atomic<uint64_t> last = 0;
    return ++last;
}

void Texture::SetRepeats(bool r) {
    if (repeats == r) return;
    repeats = r;
    // Sampling is set only when `BringAlone` allocates, and this forces it to. No graphics call is
    // made here, so it also works while decoding on another thread.
    gpuWidth = 0;
    if (sharper) sharper->SetRepeats(r);
}

void Texture::SetMipmaps(bool m) {
    if (hasMipmaps == m) return;
    hasMipmaps = m;
    gpuWidth = 0;
    if (sharper) sharper->SetMipmaps(m);
}

void Texture::SetOnlyShown() {
    isOnlyShown = true;
    if (sharper) sharper->SetOnlyShown();
}

// Uploads the changed part to the bound texture, where the picture's own (0, 0) lies at (x, y).
void Texture::Upload(int x, int y, int border) {
    // The border widens the area on each side: a whole picture of 10 × 10 with a border of 1
    // uploads 12 × 12. Clamping below fills the extra pixels with the nearest edge.
    int left = dirty.left - border, bottom = dirty.bottom - border;
    int w = dirty.right + border - left, h = dirty.top + border - bottom;
    uint8_t alphas = 255;
    bool blueIsFirst = GpuPixelFormat() != GL_RGBA;
    auto part = std::make_unique_for_overwrite<uint8_t[]>(size_t(w) * size_t(h) * 4);
    auto* out = part.get();
    for (int row = bottom; row < bottom + h; ++row) {
        auto* in = &pixels[size_t(std::clamp(row, 0, height - 1)) * size_t(width) * 4];
        for (int column = left; column < left + w; ++column, out += 4) {
            auto* p = in + std::clamp(column, 0, width - 1) * 4;
            int a = p[3];
            // Adding 127 rounds to the nearest: 200 with alpha 128 gives 25727 / 255, so 100.
            for (int i = 0; i < 3; ++i) out[blueIsFirst ? 2 - i : i] = a == 255 ? p[i] : uint8_t((p[i] * a + 127) / 255);
            out[3] = uint8_t(a);
            alphas &= out[3];
        }
    }
    glTexSubImage2D(GL_TEXTURE_2D, 0, x + left, y + bottom, w, h, GpuPixelFormat(), GL_UNSIGNED_BYTE, part.get());
    bool isWhole = dirty.right - dirty.left == width && dirty.top - dirty.bottom == height;
    // Changing a part can end opacity but not establish it, since the rest wasn't looked at.
    isOpaque = alphas == 255 && (isOpaque || isWhole);
    dirty = {};
    version = NextVersion();
}

GpuPicture Texture::OnGpu() {
    if (sharper) return sharper->OnGpu();
    // `BringAlone` sets `mustBeAlone`, so a picture that has left the pages doesn't return to
    // them.
    if (mustBeAlone || repeats || hasMipmaps || gpuName || !TexturePages::Fits(width, height)) return AloneOnGpu();
    if (pixels.empty()) return {};
    constexpr int kBorder = TexturePages::kBorder;
    // True the first time and after `Replace` with another size. The new place holds nothing of
    // this picture yet, so all of it counts as changed.
    if (place.width != width + 2 * kBorder || place.height != height + 2 * kBorder) {
        FreeGpuPlace(place);
        place = TexturePages::Take(width, height);
        Changed();
    }
    uint32_t name = TexturePages::Name(place);
    float x = float(place.x + kBorder), y = float(place.y + kBorder);
    if (!dirty.IsEmpty()) {
        glBindTexture(GL_TEXTURE_2D, name);
        Upload(int(x), int(y), kBorder);
    }
    constexpr float kPage = TexturePages::kSize;
    return {name, {x / kPage, y / kPage, float(width) / kPage, float(height) / kPage}, version};
}

GpuPicture Texture::AloneOnGpu() {
    // While `sharper` is shown, these pixels aren't uploaded, so they can go at once.
    if (sharper && isOnlyShown) FreePixels();
    if (sharper) return sharper->AloneOnGpu();
    if (!pixels.empty()) BringAlone();
    if (!gpuName) return {};
    return {gpuName, {0, 0, 1, 1}, version, true, isOpaque, hasMipmaps ? Vec2{float(width), float(height)} : Vec2{}};
}

void Texture::BringAlone() {
    FreeGpuPlace(place);
    mustBeAlone = true;
    if (!gpuName) glGenTextures(1, &gpuName);
    if (gpuWidth != width || gpuHeight != height) {
        gpuWidth = width;
        gpuHeight = height;
        glBindTexture(GL_TEXTURE_2D, gpuName);
        AllocateGpuTexture(width, height);
        SetGpuSampling(hasMipmaps, repeats);
        // New storage has undefined contents, so everything must be uploaded again.
        Changed();
    }
    if (!dirty.IsEmpty()) {
        glBindTexture(GL_TEXTURE_2D, gpuName);
        Upload(0, 0, 0);
        // `Upload` writes only the largest level; the smaller ones would keep the old picture.
        if (hasMipmaps) glGenerateMipmap(GL_TEXTURE_2D);
    }
    if (isOnlyShown) FreePixels();
}

}  // namespace engine
