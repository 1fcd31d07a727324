#pragma once
#include <span>

#include "engine/base/math.h"
#include "engine/base/result.h"
#include "engine/core/asset.h"

namespace engine {

// A picture of 8-bit RGBA pixels. The pixels are kept in memory, bottom row first, with straight (not premultiplied)
// colours; changes reach the graphics card when the picture is next drawn.
class Texture : public Asset {
public:
    Texture() = default;
    Texture(int width, int height, bool hasAlpha = true);
    ~Texture() override;

    int Width() const { return width; }
    int Height() const { return height; }
    bool HasAlpha() const { return hasAlpha; }

    // PNG, JPEG or SVG, by content. Any thread. An SVG is drawn at its own size times `scale`.
    static Result<Shared<Texture>> Decode(std::string_view bytes, float scale = 1);
    // Takes over another picture, its size included; sprites of it follow.
    void Replace(const Texture& other);
    std::string EncodePng() const;
    std::string EncodeJpeg(int quality = 75) const;

    std::span<uint8_t> Pixels() { return pixels; }  // then call `Changed`
    std::span<const uint8_t> Pixels() const { return pixels; }
    Color Pixel(int x, int y) const;  // outside the picture: its nearest pixel
    void SetPixel(int x, int y, Color);
    void Fill(Color);
    Color Sample(float u, float v) const;  // bilinear, 0 to 1
    void Changed();
    void Changed(int x, int y, int width, int height);

    // Name of the graphics card's copy, brought up to date; its colours are premultiplied. Main thread.
    virtual uint32_t GpuName();

protected:
    void OnUnload() override;

    int width = 0, height = 0;
    bool hasAlpha = true;
    std::vector<uint8_t> pixels;
    uint32_t gpuName = 0;
    int gpuWidth = 0, gpuHeight = 0;
    struct { int left, bottom, right, top; } dirty{0, 0, 0, 0};
};

}  // namespace engine
