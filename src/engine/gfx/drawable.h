#pragma once
#include "engine/core/scene_object.h"
#include "engine/gfx/material.h"
#include "engine/gfx/painter.h"

namespace engine {

// Position in the common draw order: layer, order, z (larger is farther away), then scene order.
struct SortKey {
    int layer = 0, order = 0;
    float z = 0;

    bool operator==(const SortKey&) const = default;
    bool IsBehind(const SortKey& o) const {
        if (layer != o.layer) return layer < o.layer;
        if (order != o.order) return order < o.order;
        return z > o.z;
    }
};

// Anything visible: sprites, meshes, armatures, lines, texts, images.
class Drawable : public Component {
public:
    Color color;
    int sortingLayer = 0, sortingOrder = 0;

    virtual void Draw(Painter&) = 0;  // the painter already has its material
    virtual Rect WorldBounds() const { return {}; }

    // Canvas elements are sorted with their canvas; world drawables inside a canvas have a place of their own.
    virtual bool IsCanvasElement() const { return false; }
    virtual SortKey Sorting() const;

    // Null stands for the default sprite material. A material set here may be shared by several objects.
    Shared<engine::Material> Material() const { return material; }
    void SetMaterial(Shared<engine::Material> m) {
        material = std::move(m);
        ownsMaterial = false;
    }
    // A copy for this object alone, made at the first call: changing it affects no other object.
    engine::Material& OwnMaterial();
    // Multiplied with `color`. Fades change its alpha.
    Color MaterialColor() const { return material ? material->color : kWhite; }
    void SetMaterialColor(Color);
    void SetShader(const std::string& name);

    // Overrides must call this one too: it gives a copy its own material.
    void OnCloned(const Component& original) override;

private:
    Shared<engine::Material> material;
    bool ownsMaterial = false;
};

// Everything below an object with one of these is drawn, and catches taps, only inside its area.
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
// Gives all `SceneRenderers` the default shader, whatever they had before.
void UseDefaultShaderEverywhere();

}  // namespace engine
