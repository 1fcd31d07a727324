#pragma once
#include "engine/ui/graphic.h"
#include "engine/video/video_player.h"

namespace engine {

// Shows a player's picture in a rectangle of the interface, as large as fits.
class VideoView : public Graphic {
public:
    Ref<FilmComponent> player;  // null: the one on the same object

    void Draw(Painter&) override;
};

// Shows a player's picture behind everything that its camera sees: all of it, on black, or filling the view.
class VideoBackdrop : public Drawable {
public:
    Ref<FilmComponent> player;  // null: the one on the same object
    bool fills = false;         // what doesn't fit is cut off

    void Draw(Painter&) override;
    SortKey Sorting() const override { return {-1000, 0, 0}; }
};

}  // namespace engine
