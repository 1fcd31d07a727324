#pragma once
#include <span>

#include "engine/base/math.h"
#include "engine/base/result.h"
#include "engine/core/asset.h"
#include "engine/gfx/picture_parts.h"
#include "engine/gfx/texture_pages.h"

namespace engine {

// Where a picture lies on the graphics card. Small pictures share a larger texture.
struct GpuPicture {
    uint32_t name = 0;
    Rect part{0, 0, 1, 1};
    uint64_t version = 0;          // a new number after every change
    bool isPremultiplied = true;   // false: its colours are straight, as painted
    bool isOpaque = false;         // everywhere
    Vec2 mipmapped;                // its size when it has mipmaps
};

// A picture of 8-bit RGBA pixels. The pixels are kept in memory, bottom row first, with straight (not premultiplied)
// colours; changes reach the graphics card when the picture is next drawn.
class Texture : public Asset {
public:
    Texture() = default;
    Texture(int width, int height, bool hasAlpha = true);
    ~Texture() override;

    int Width() const { return width; }
    int Height() const { return height; }

    // PNG, JPEG or SVG, by content. Any thread. An SVG is drawn at its own size times `scale`; on a large screen it is
    // drawn with twice the pixels, but reports the same size.
    static Result<Shared<Texture>> Decode(std::string_view bytes, float scale = 1);
    // Takes over another picture, including its size; sprites of this texture follow.
    void Replace(const Texture& other);
    std::string EncodePng() const;
    std::string EncodeJpeg(int quality = 75) const;

    std::span<uint8_t> Pixels() { return pixels; }  // call `Changed` after writing
    std::span<const uint8_t> Pixels() const { return pixels; }
    Color Pixel(int x, int y) const;  // outside the picture: its nearest pixel
    void SetPixel(int x, int y, Color);
    void Fill(Color);
    Color Sample(float u, float v) const;  // bilinear, 0 to 1
    Shared<Texture> Scaled(int width, int height) const;
    void Changed();
    void Changed(int x, int y, int width, int height);

    // Texture coordinates beyond 0 to 1 repeat the picture instead of its edge.
    void SetRepeats(bool repeats);
    // Keeps the picture smooth when it is drawn much smaller than it is; costs a little otherwise.
    void SetMipmaps(bool mipmaps);
    // Promises that its pixels are no longer read or changed: once the graphics card has them, their memory is freed.
    void SetOnlyShown();

    // The graphics card's copy, brought up to date. Main thread.
    virtual GpuPicture OnGpu();
    // The same, but never a part of a shared picture.
    virtual GpuPicture AloneOnGpu();

protected:
    void OnUnload() override;
    static uint64_t NextVersion();

    int width = 0, height = 0;
    bool hasAlpha = true;
    std::vector<uint8_t> pixels;
    uint32_t gpuName = 0;
    uint64_t version = 0;

private:
    void NeedPixels() const;
    void BringAlone();  // uploads it as a texture of its own
    void Upload(int x, int y, int border);
    void FreePixels() { std::vector<uint8_t>().swap(pixels); }  // `clear` would keep the memory

    bool mustBeAlone = false, repeats = false, hasMipmaps = false, isOpaque = false, isOnlyShown = false;
    int gpuWidth = 0, gpuHeight = 0;
    PagePlace place;
    PixelArea dirty;
    Shared<Texture> sharper;  // the same picture with more pixels, shown instead on large screens
};

}  // namespace engine
