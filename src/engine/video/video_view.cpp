/*
 * Draws the current picture of a film player in two ways, as an element of the interface and as a
 * layer at the camera's place. Both look up the player and its texture first, scale the picture
 * evenly about the centre of an area, and hand the corners to the painter.
 */
#include "engine/video/video_view.h"

#include "engine/core/registry.h"
#include "engine/gfx/camera.h"

SC_CLASS(engine::VideoView, engine::Graphic, player)
SC_CLASS(engine::VideoBackdrop, engine::Drawable, player, fills)

namespace engine {
namespace {

Texture* PictureOf(const Ref<FilmComponent>& player, const Component& view) {
    FilmComponent* shown = player ? player.Get() : view.Get<FilmComponent>();
    Texture* picture = shown ? shown->Picture().Get() : nullptr;
    // A texture without width counts as no picture, because `Fitted` divides by the width.
    return picture && picture->Width() > 0 ? picture : nullptr;
}

Rect Fitted(const Texture& picture, const Rect& area, bool fills = false) {
    Vec2 size{float(picture.Width()), float(picture.Height())};
    // A 1600 x 900 picture in a 1000 x 1000 area gives the scales 0.625 and 1.11. The smaller one
    // shows it whole at 1000 x 562.5, the larger one covers the area at about 1778 x 1000.
    auto [smaller, larger] = std::minmax({area.width / size.x, area.height / size.y});
    return Rect::Around(area.Center(), size * (fills ? larger : smaller));
}

}  // namespace

void VideoView::Draw(Painter& painter) {
    if (auto* picture = PictureOf(player, *this))
        painter.DrawQuad(picture, Apply(object->WorldMatrix(), Corners(Fitted(*picture, object->LocalRect()))), {0, 0, 1, 1}, ShownColor());
}

void VideoBackdrop::Draw(Painter& painter) {
    auto* picture = PictureOf(player, *this);
    auto* camera = object->Get<Camera>() ? object->Get<Camera>() : Camera::Main();
    if (!picture || !camera) return;
    // `halfHeight` is half of the view: 5 with an aspect of 1.6 gives 16 x 10.
    Vec2 size{2 * camera->halfHeight * camera->Aspect(), 2 * camera->halfHeight};
    Rect view = Rect::Around({}, size);
    auto place = Affine::Translation(camera->object->Position()) * Affine::Rotation(camera->object->Angles().z);
    painter.DrawQuad(nullptr, Apply(place, Corners(view)), {0, 0, 1, 1}, kBlack);
    painter.DrawQuad(picture, Apply(place, Corners(Fitted(*picture, view, fills))), {0, 0, 1, 1}, color);
}

}  // namespace engine
