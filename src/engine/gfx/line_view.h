#pragma once
#include "engine/gfx/drawable.h"

namespace engine {

// A line through points in the world, with round ends and joints. Its points may change in every frame. The texture of its
// material is stretched from start to end or, if the material has a `_Repeat` above 0, repeated after that many units.
class LineView : public Drawable {
public:
    std::vector<Vec3> points;
    float width = 0.1f;
    bool isLocal = false;  // true: the points move with the object
    bool isSmooth = false;  // true: a curve through the points instead of straight pieces

    int PointCount() const { return int(points.size()); }
    void SetPointCount(int count);  // at most 10,000
    Vec3 GetPoint(int index) const { return points.at(size_t(index)); }
    void SetPoint(int index, Vec3 point) { points.at(size_t(index)) = point; }
    void AddPoint(Vec3 point) { points.push_back(point); }
    void RemovePoint(int index);

    void Draw(Painter&) override;
    Rect WorldBounds() const override;

private:
    const std::vector<Vec3>& Smoothed();
    std::vector<Vec3> smoothed, smoothedFrom;
};

// Draws a trail behind its object that thins out and vanishes after `time` seconds.
class TrailView : public Drawable {
public:
    float time = 0.6f;  // 0: no trail
    float width = 0.2f;

    void Clear() { marks.clear(); }

    void OnEnable() override { Clear(); }
    void OnLateFrame() override;
    void Draw(Painter&) override;
    Rect WorldBounds() const override;

private:
    struct Mark {
        Vec2 place;
        double when;
    };
    std::vector<Mark> marks;  // oldest first
};

}  // namespace engine
