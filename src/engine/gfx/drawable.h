#pragma once
#include "engine/core/scene_object.h"
#include "engine/gfx/painter.h"

namespace engine {

// Where something stands in the one draw order: layer, order, z (larger is farther away), then scene order.
struct SortKey {
    int layer = 0, order = 0;
    float z = 0;
};

// Whatever shows: sprites, meshes, armatures, lines, texts, images.
class Drawable : public Component {
public:
    Color color;
    int sortingLayer = 0, sortingOrder = 0;

    virtual void Draw(Painter&) = 0;
    virtual Rect WorldBounds() const { return {}; }
    // Elements of a canvas take the place of their canvas.
    virtual SortKey Sorting() const;
};

// Below an object with one of these, everything is drawn only inside its area.
class ClipArea : public Component {
public:
    virtual Quad WorldArea() const;  // the object's rectangle
};

}  // namespace engine
