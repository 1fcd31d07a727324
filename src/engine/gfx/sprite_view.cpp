/*
 * Lays a sprite's rectangle around its pivot and draws it through the object's matrix.
 */
#include "engine/gfx/sprite_view.h"

#include "engine/core/registry.h"

SC_CLASS(engine::SpriteView, engine::Drawable, sprite, flipX, flipY)

namespace engine {

Rect SpriteView::LocalBounds() const {
    if (!sprite) return {};
    Vec2 size = sprite->PixelSize() / kPixelsPerUnit;
    // 200 by 100 pixels with a central pivot give (-1, -0.5) with size 2 by 1.
    return {-sprite->pivot.x * size.x, -sprite->pivot.y * size.y, size.x, size.y};
}
Rect SpriteView::WorldBounds() const { return Bounds(Apply(object->WorldMatrix(), Corners(LocalBounds()))); }

void SpriteView::Draw(Painter& painter) {
    if (!sprite || !sprite->texture) return;
    Rect uv = sprite->TextureCoordinates();
    // A negative width reads the texture backwards, so the picture is mirrored within unchanged
    // bounds.
    if (flipX) uv = {uv.Right(), uv.y, -uv.width, uv.height};
    if (flipY) uv = {uv.x, uv.Top(), uv.width, -uv.height};
    painter.DrawQuad(sprite->texture, Apply(object->WorldMatrix(), Corners(LocalBounds())), uv, color);
}

}  // namespace engine
