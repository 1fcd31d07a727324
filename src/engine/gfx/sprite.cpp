/*
 * Loads picture files as textures or sprites and tells which pixels a sprite covers. A whole
 * sprite asks its texture for the size at each call, while a part keeps the rectangle it was
 * given.
 */
#include "engine/gfx/sprite.h"

#include "engine/scene/resources.h"

SC_CLASS(engine::Sprite, engine::Asset, texture, pivot, whole, part, PixelSize)

namespace engine {
namespace {

AssetKind textures(typeid(Texture), {"png", "jpg", "svg"}, [](const AssetFile& file) -> Shared<Asset> {
    auto texture = Texture::Decode(file.bytes);
    if (!texture) throw std::runtime_error(texture.Error().details);
    return *texture;
});
// The sprite shares its texture with everything else that loads the picture.
AssetKind sprites(typeid(Sprite), {"png", "jpg", "svg"}, [](const AssetFile& file) -> Shared<Asset> {
    Shared<Texture> texture = static_cast<Texture*>(file.find(file.name, TypeOf<Texture>()).Get());
    return texture ? Make<Sprite>(texture) : nullptr;
});

}  // namespace

Sprite::Sprite(Shared<Texture> t, Vec2 pivot) : texture(std::move(t)), pivot(pivot) {
    // This reads the member, since `t` has been moved from.
    if (texture) name = texture->name;
}
Sprite::Sprite(Shared<Texture> t, Rect pixels, Vec2 pivot) : Sprite(std::move(t), pivot) {
    whole = false;
    part = pixels;
}

Rect Sprite::PixelRect() const {
    if (!whole) return part;
    return texture ? Rect{0, 0, float(texture->Width()), float(texture->Height())} : Rect();
}
Rect Sprite::TextureCoordinates() const {
    if (whole || !texture) return {0, 0, 1, 1};
    float w = float(texture->Width()), h = float(texture->Height());
    // Pixels (64, 0) with size 32 by 32 in a texture of 128 by 64 become (0.5, 0) with size 0.25
    // by 0.5.
    return {part.x / w, part.y / h, part.width / w, part.height / h};
}

}  // namespace engine
