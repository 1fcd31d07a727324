#pragma once
#include "engine/gfx/sprite_view.h"

// Shows a picture of any size, as packs have them, as large as `room` allows, in units of its parent. No picture clears
// the place.
void ShowFitted(SpriteView& place, Shared<Sprite> picture, Vec2 room);
