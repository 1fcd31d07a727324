/*
 * Finds the first triangle that holds a world point and blends its corners' texture coordinates.
 * Contains in the header rests on the same search, so a point is inside exactly when it has a
 * coordinate.
 */
#include "engine/physics/mesh_collider.h"

#include "engine/physics/polygon.h"

SC_CLASS(engine::MeshCollider, engine::Collider, vertices, textureCoordinates, triangles)

namespace engine {

std::optional<Vec2> MeshCollider::TextureCoordinateAt(Vec2 world) const {
    if (object->WorldMatrix().Determinant() == 0) return {};
    Vec2 p = object->ToLocal(world) - offset;
    size_t count = std::min(vertices.size(), textureCoordinates.size());
    for (size_t i = 0; i + 2 < triangles.size(); i += 3) {
        size_t a = size_t(triangles[i]), b = size_t(triangles[i + 1]), c = size_t(triangles[i + 2]);
        // A negative index becomes a huge size_t, so it is skipped here too.
        if (std::max({a, b, c}) >= count) continue;
        Vec2 toB = vertices[b] - vertices[a], toC = vertices[c] - vertices[a], toP = p - vertices[a];
        float area = Cross(toB, toC);
        if (area == 0) continue;
        // With corners (0,0), (4,0), (0,4) and p = (1,2), the area is 16, b gets 0.25, c 0.5 and a
        // the remaining 0.25.
        float shareB = Cross(toP, toC) / area, shareC = Cross(toB, toP) / area;
        if (shareB < 0 || shareC < 0 || shareB + shareC > 1) continue;
        return textureCoordinates[a] * (1 - shareB - shareC) + textureCoordinates[b] * shareB + textureCoordinates[c] * shareC;
    }
    return {};
}

std::vector<Vec2> MeshCollider::WorldShape() const { return ConvexHull(ToWorld(vertices)); }

}  // namespace engine
