/*
 * Answers questions about polygons given as lists of corners. Outlines are walked edge by edge,
 * each corner paired with the one before it, so the edge from the last corner to the first is
 * included. An empty polygon has no edges, no inside and no distance to anything.
 */
#include "engine/physics/polygon.h"

#include <algorithm>

namespace engine {
namespace {

template <class F> bool AnyEdge(PolygonView polygon, F matches) {
    for (size_t i = 0, last = polygon.size() - 1; i < polygon.size(); last = i++)
        if (matches(polygon[last], polygon[i])) return true;
    return false;
}

bool DoCross(Vec2 a, Vec2 b, Vec2 c, Vec2 d) {
    float c1 = Cross(b - a, c - a), d1 = Cross(b - a, d - a);
    float a1 = Cross(d - c, a - c), b1 = Cross(d - c, b - c);
    // The ends of each segment must lie strictly on opposite sides of the other. Mere touching
    // gives a product of 0 and is left to the distance tests in AreCloserThan.
    return c1 * d1 < 0 && a1 * b1 < 0;
}

float SquaredDistance(Vec2 point, Vec2 a, Vec2 b) {
    Vec2 along = b - a;
    float length = Dot(along, along);
    // An edge without length counts as a point, which avoids dividing by 0. From (6,1) to the edge
    // (0,0)-(4,0), 24/16 is clamped to 1 and the squared distance is 5.
    float part = length > 0 ? Clamp01(Dot(point - a, along) / length) : 0;
    Vec2 gap = point - (a + along * part);
    return Dot(gap, gap);
}

}  // namespace

Rect BoundsOf(PolygonView polygon) {
    if (polygon.empty()) return {};
    Rect bounds{polygon[0].x, polygon[0].y, 0, 0};
    for (auto& p : polygon) bounds = bounds.Including(p);
    return bounds;
}

bool IsInside(PolygonView polygon, Vec2 p) {
    bool inside = false;
    for (size_t i = 0, last = polygon.size() - 1; i < polygon.size(); last = i++) {
        Vec2 a = polygon[last], b = polygon[i];
        // Each edge crossed to the right of p flips the answer. A corner level with p counts as
        // below, so two edges meeting there aren't counted wrongly, and a level edge never reaches
        // the division.
        if ((a.y > p.y) != (b.y > p.y) && p.x < a.x + (b.x - a.x) * (p.y - a.y) / (b.y - a.y)) inside = !inside;
    }
    return inside;
}

bool AreCloserThan(PolygonView a, PolygonView b, float margin) {
    if (a.empty() || b.empty()) return false;
    // If one polygon lies wholly within the other, no edges need be near each other, but any one
    // corner shows it.
    if (IsInside(a, b[0]) || IsInside(b, a[0])) return true;
    float limit = margin * margin;
    return AnyEdge(a, [&](Vec2 a1, Vec2 a2) {
        return AnyEdge(b, [&](Vec2 b1, Vec2 b2) {
            return DoCross(a1, a2, b1, b2) || SquaredDistance(a1, b1, b2) <= limit || SquaredDistance(b1, a1, a2) <= limit;
        });
    });
}

std::vector<Vec2> ConvexHull(std::vector<Vec2> points) {
    if (points.size() < 4) return points;
    std::sort(points.begin(), points.end(), [](Vec2 a, Vec2 b) { return a.x != b.x ? a.x < b.x : a.y < b.y; });
    std::vector<Vec2> hull;
    auto addSide = [&](auto begin, auto end) {
        // Points before `start` belong to the finished side, so the second side can't remove them.
        size_t start = hull.size();
        for (auto p = begin; p != end; ++p) {
            while (hull.size() >= start + 2 && Cross(hull.back() - hull.end()[-2], *p - hull.end()[-2]) <= 0) hull.pop_back();
            hull.push_back(*p);
        }
        hull.pop_back();  // the next side begins with it
    };
    addSide(points.begin(), points.end());
    addSide(points.rbegin(), points.rend());
    return hull;
}

std::optional<float> DistanceAlongRay(PolygonView polygon, Vec2 start, Vec2 direction) {
    std::optional<float> nearest;
    if (polygon.empty()) return nearest;
    // The callback returns false for each edge so that AnyEdge visits them all and the nearest hit
    // wins.
    AnyEdge(polygon, [&](Vec2 a, Vec2 b) {
        float across = Cross(direction, b - a);
        if (across == 0) return false;
        float distance = Cross(a - start, b - a) / across, part = Cross(a - start, direction) / across;
        if (distance >= 0 && part >= 0 && part <= 1 && (!nearest || distance < *nearest)) nearest = distance;
        return false;
    });
    return nearest;
}

}  // namespace engine
