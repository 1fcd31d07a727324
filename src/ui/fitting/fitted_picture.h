#pragma once
#include "engine/gfx/sprite_view.h"

// Packs bring pictures of any size: this one shows as large as the room for it allows, in units of its parent. None clears the place.
void ShowFitted(SpriteView& place, Shared<Sprite> picture, Vec2 room);
