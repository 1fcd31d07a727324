#pragma once
#include "engine/gfx/drawable.h"

namespace engine {

// What shows on a canvas: images, texts, shapes. It fills the rectangle of its object.
class Graphic : public Drawable {
public:
    bool catchesTaps = true;  // false: the pointer goes through to what lies behind
    Color tint;               // on top of the colour, for widgets that show their state; copies begin without

    bool NeedsRect() const override { return true; }
    virtual bool Contains(Vec2 local) const { return object->LocalRect().Contains(local); }
    Rect WorldBounds() const override { return Bounds(object->WorldCorners()); }
    SortKey Sorting() const override;
};

// Catches taps and drags where nothing is to be seen.
class TapArea : public Graphic {
public:
    void Draw(Painter&) override {}
};

// Fades everything below its object as one, and says whether it can be used.
class CanvasGroup : public Component {
public:
    float alpha = 1;
    bool interactable = true;
    bool blocksRays = true;  // false: the pointer goes through all of it

    // Of all groups above and on the object together.
    static float AlphaAt(const SceneObject&);
    static bool IsInteractableAt(const SceneObject&);
};

}  // namespace engine
