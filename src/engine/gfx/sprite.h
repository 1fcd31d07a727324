#pragma once
#include "engine/core/registry.h"
#include "engine/gfx/texture.h"

namespace engine {

inline constexpr float kPixelsPerUnit = 100;

// A part of a picture with a pivot, ready to be placed: 100 pixels are one world unit.
class Sprite : public Asset {
public:
    Sprite() = default;
    // The whole texture; the pivot runs from (0, 0), lower left, to (1, 1).
    explicit Sprite(Shared<Texture> texture, Vec2 pivot = {0.5f, 0.5f});
    Sprite(Shared<Texture> texture, Rect pixels, Vec2 pivot = {0.5f, 0.5f});

    Shared<Texture> texture;
    Vec2 pivot{0.5f, 0.5f};

    // In pixels, lower left corner first. A sprite of the whole texture follows its size.
    Rect PixelRect() const;
    Rect TextureCoordinates() const;
    Vec2 PixelSize() const { return PixelRect().Size(); }

private:
    SC_PRIVATE;
    bool whole = true;
    Rect part;
};

}  // namespace engine
