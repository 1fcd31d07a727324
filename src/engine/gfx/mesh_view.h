#pragma once
#include "engine/gfx/drawable.h"

namespace engine {

// Triangles in the units of the object that shows them. Missing texture coordinates are 0, missing colours white.
class MeshData : public Asset {
public:
    std::vector<Vec3> vertices;
    std::vector<Vec2> uv;
    std::vector<Color> colors;
    std::vector<int> triangles;  // three vertices each

    Rect Bounds() const;
    Shared<MeshData> Copy() const;
};

// Shows a mesh with its material's main texture.
class MeshView : public Drawable {
public:
    Shared<MeshData> mesh;
    MeshData& OwnMesh();  // makes an empty one if there is none

    // The main texture of its own material.
    Shared<engine::Texture> Texture() const;
    void SetTexture(Shared<engine::Texture> texture);

    void Draw(Painter& painter) override { DrawTinted(painter, color); }
    Rect WorldBounds() const override;
    // A mesh that was made at run time is copied with its object.
    void OnCloned(const Component& original) override;

protected:
    void DrawTinted(Painter& painter, const Color& tint);
};

}  // namespace engine
