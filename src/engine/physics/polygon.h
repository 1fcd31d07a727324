#pragma once
#include <optional>
#include <span>
#include <vector>

#include "engine/base/math.h"

namespace engine {

// Polygons, convex or not, by their corners in order.
using PolygonView = std::span<const Vec2>;

Rect BoundsOf(PolygonView);
bool IsInside(PolygonView, Vec2 point);
bool AreCloserThan(PolygonView a, PolygonView b, float margin);  // also true if they overlap
std::vector<Vec2> ConvexHull(std::vector<Vec2> points);

// The distance at which the ray meets the outline; `direction` has length 1.
std::optional<float> DistanceAlongRay(PolygonView, Vec2 start, Vec2 direction);

}  // namespace engine
