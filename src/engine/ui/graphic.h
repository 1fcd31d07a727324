#pragma once
#include "engine/gfx/drawable.h"

namespace engine {

// Anything visible on a canvas: images, texts, shapes. It fills the rectangle of its object.
class Graphic : public Drawable {
public:
    bool catchesTaps = true;  // false: the pointer goes through to what lies behind
    Color tint;               // multiplied with the colour, for widgets that show their state; copies begin without

    // Scenery that catches no taps leaves them to things in the world, but not to widgets that it hides.
    virtual bool IsScenery() const { return false; }
    virtual bool Contains(Vec2 local) const { return object->LocalRect().Contains(local); }
    Rect WorldBounds() const override { return Bounds(object->WorldCorners()); }
    SortKey Sorting() const override;
    bool IsCanvasElement() const override { return true; }
    bool NeedsRect() const override { return true; }

protected:
    Color ShownColor() const { return color * tint; }
};

// An invisible area that catches taps and drags.
class TapArea : public Graphic {
public:
    void Draw(Painter&) override {}
};

// Fades everything below its object as one, and says whether it can be used.
class CanvasGroup : public AlphaGroup {
public:
    float alpha = 1;
    bool interactable = true;
    bool blocksRays = true;  // false: the pointer goes through all of it

    float GroupAlpha() const override { return alpha; }
    static bool IsInteractableAt(const SceneObject&);  // asks all groups from the object upwards
};

}  // namespace engine
