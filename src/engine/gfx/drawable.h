#pragma once
#include "engine/core/scene_object.h"
#include "engine/gfx/material.h"
#include "engine/gfx/painter.h"

namespace engine {

// Where something stands in the one draw order: layer, order, z (larger is farther away), then scene order.
struct SortKey {
    int layer = 0, order = 0;
    float z = 0;

    bool operator==(const SortKey&) const = default;
    bool IsBehind(const SortKey& o) const {
        return layer != o.layer ? layer < o.layer : order != o.order ? order < o.order : z > o.z;
    }
};

// Whatever shows: sprites, meshes, armatures, lines, texts, images.
class Drawable : public Component {
public:
    Color color;
    int sortingLayer = 0, sortingOrder = 0;

    virtual void Draw(Painter&) = 0;  // the painter knows the material
    virtual Rect WorldBounds() const { return {}; }

    // Elements of a canvas take the place of their canvas; world things inside a canvas keep one of their own.
    virtual bool IsCanvasElement() const { return false; }
    virtual SortKey Sorting() const;

    // None is the ordinary one for sprites. One that is given here may belong to several objects.
    Shared<engine::Material> Material() const { return material; }
    void SetMaterial(Shared<engine::Material> m) { material = std::move(m), ownsMaterial = false; }
    // A copy for this object alone, made at the first call: changing it changes nobody else.
    engine::Material& OwnMaterial();
    // On top of `color`. Fades change its alpha.
    Color MaterialColor() const { return material ? material->color : kWhite; }
    void SetMaterialColor(Color);
    void SetShader(const std::string& name);

    // Whoever overrides it calls this one too: a copy gets its own material.
    void OnCloned(const Component& original) override;

private:
    Shared<engine::Material> material;
    bool ownsMaterial = false;
};

// Below an object with one of these, everything is drawn only inside its area, and catches taps only there.
class ClipArea : public Component {
public:
    virtual Quad WorldArea() const;  // the object's rectangle
};

// An object with one of these and everything below it is drawn with this alpha.
class AlphaGroup : public Component {
public:
    virtual float GroupAlpha() const = 0;
};

// Everything in the scene that isn't an element of a canvas.
std::vector<Drawable*> SceneRenderers();
// Whatever shader each of them had before.
void UseDefaultShaderEverywhere();

}  // namespace engine
