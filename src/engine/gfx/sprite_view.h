#pragma once
#include "engine/gfx/drawable.h"
#include "engine/gfx/sprite.h"

namespace engine {

// Shows a sprite in the world, at its own size.
class SpriteView : public Drawable {
public:
    Shared<Sprite> sprite;
    bool flipX = false, flipY = false;

    void Draw(Painter&) override;
    Rect WorldBounds() const override;
    Rect LocalBounds() const;
};

}  // namespace engine
