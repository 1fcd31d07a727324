#pragma once
#include <span>

#include "engine/gfx/picture_parts.h"
#include "engine/gfx/still_ground.h"
#include "engine/gfx/still_parts.h"
#include "engine/gfx/texture.h"

namespace engine {

class Material;

// A picture that the graphics card draws into; usable wherever a texture is. Cameras draw into it, and so do brushes:
// each painting operation is done when it returns.
//
// Painting counts pixels from the upper left corner, y down; reading counts from the lower left, as in every texture. A
// target may be painted with itself.
//
// In a file, so that a camera and an image can name the same one: <RenderTarget size="512 512" hasMipmaps="true"/>
class RenderTarget : public Texture {
public:
    RenderTarget() = default;
    RenderTarget(int width, int height, bool hasMipmaps = false);
    ~RenderTarget() override;

    void Resize(int width, int height);  // empties it
    Vec2 GetSize() const { return {float(width), float(height)}; }
    void SetSize(Vec2 size) { Resize(int(size.x), int(size.y)); }

    void Clear(Color color);
    void Clear(Color color, Rect pixels);
    void Copy(Texture& picture);  // over the whole, scaled
    // Draws a picture into a rectangle with the material's shader, colour and blending.
    void DrawTexture(Texture* picture, Rect pixels, const Material& material);
    void DrawTexture(Texture* picture, std::span<const Rect> pixels, const Material& material);
    // Draws these pixels of a picture of the same size, in the same place.
    void DrawPart(Texture* picture, Rect pixels, const Material& material);
    // Shapes in the material's colour, multiplied with the point `uv` of its main texture.
    void DrawStrip(std::span<const Vec2> points, Vec2 uv, const Material& material);
    void DrawQuad(const Quad& corners, Vec2 uv, const Material& material);

    Shared<Texture> Read(Rect pixels, bool withAlpha = true);  // from the lower left
    Shared<Texture> Read() { return Read({0, 0, float(width), float(height)}); }

    GpuPicture OnGpu() override;
    GpuPicture AloneOnGpu() override { return OnGpu(); }

    // For the painter.
    void Bind();  // further drawing goes here
    void UseStencil(bool isUsed);  // while it is bound
    void WasDrawn(PictureParts newParts, bool premultiplied);
    void StoodStill() { lastShift = 0; }  // there was nothing new to draw
    const PictureParts& Parts() const { return parts; }  // drawn by cameras; empty if unknown
    void CopyTo(RenderTarget& other, const PixelArea& area);  // `other` has the same size and is bound
    StillGround ground;
    StillParts stillParts;
    int LastShift() const { return lastShift; }  // how far the fastest thing moved, in pixels
    std::vector<PixelArea> unseen;  // changed since the picture was last shown in a window

protected:
    void OnUnload() override;

private:
    SC_PRIVATE;
    void Create();  // on first use
    uint32_t framebuffer = 0, stencil = 0;
    bool hasMipmaps = false, mipmapsAreOld = false, isPremultiplied = false, usesStencil = false;
    PictureParts parts;
    int lastShift = 0;
};

}  // namespace engine
