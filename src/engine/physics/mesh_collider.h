#pragma once
#include "engine/physics/collider.h"

namespace engine {

// An area made of triangles that tells where a picture on it is touched. Its object may turn about y.
class MeshCollider : public Collider {
public:
    std::vector<Vec2> vertices;
    std::vector<Vec2> textureCoordinates;  // one for each vertex
    std::vector<int> triangles;            // three indices for each

    MeshCollider() { dimension = Dimension::Solid; }

    // None outside the mesh, or if it is seen edge-on.
    std::optional<Vec2> TextureCoordinateAt(Vec2 world) const;

    bool Contains(Vec2 world) const override { return TextureCoordinateAt(world).has_value(); }
    std::vector<Vec2> WorldShape() const override;  // the hull around all triangles
};

}  // namespace engine
