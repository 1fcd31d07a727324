/*
 * Scales a sprite's object so that its picture fits a given room and keeps its proportions.
 */
#include "ui/fitting/fitted_picture.h"

void ShowFitted(SpriteView& place, Shared<Sprite> picture, Vec2 room) {
    if (picture) {
        Vec2 size = picture->PixelSize() / kPixelsPerUnit;
        // A picture of 4 by 2 units in a room of 2 by 2 gets min(0.5, 1) = 0.5.
        place.object->SetLocalScale(std::min(room.x / size.x, room.y / size.y));
    }
    place.sprite = std::move(picture);
}
