#include "engine/gfx/line_view.h"

#include "engine/core/registry.h"
#include "engine/core/time.h"

SC_CLASS(engine::LineView, engine::Drawable, points, width, isLocal, PointCount, SetPointCount, GetPoint, SetPoint, AddPoint, RemovePoint)
SC_CLASS(engine::TrailView, engine::Drawable, time, width, Clear)

namespace engine {
namespace {

struct LinePoint {
    Vec2 place;
    float halfWidth;
};

// A band along the points, with a half disc at either end.
class LineShape {
public:
    LineShape(std::vector<LinePoint> all, float repeat) {
        for (auto& p : all)
            if (line.empty() || Distance(line.back().place, p.place) > 1e-4f) line.push_back(p);
        if (line.size() < 2) return;
        float length = 0;
        for (size_t i = 1; i < line.size(); ++i) length += Distance(line[i - 1].place, line[i].place);
        float along = 0, perUnit = repeat > 0 ? 1 / repeat : 1 / length;
        AddEnd(line.front(), line[0].place - line[1].place, 0);
        for (size_t i = 0; i < line.size(); ++i) {
            if (i) along += Distance(line[i - 1].place, line[i].place);
            AddJoint(i, along * perUnit);
        }
        AddEnd(line.back(), line.back().place - line[line.size() - 2].place, along * perUnit);
    }
    void Draw(Painter& painter, const Affine& place, const Color& color, const Material* material) const {
        Shared<Texture> texture = material ? material->GetTexture() : nullptr;
        if (texture && material->GetFloat("_Repeat") > 0) texture->SetRepeats(true);
        painter.DrawMesh(texture, place, vertices, triangles, color);
    }

private:
    void AddJoint(size_t i, float u) {
        Vec2 before = i ? (line[i].place - line[i - 1].place).Normalized() : Vec2();
        Vec2 after = i + 1 < line.size() ? (line[i + 1].place - line[i].place).Normalized() : Vec2();
        Vec2 along = (before + after).Normalized();
        if (along == Vec2()) along = after;  // it turns right back
        Vec2 side{-along.y, along.x};
        Vec2 one = before == Vec2() ? after : before;
        float stretch = 1 / std::max(0.5f, Dot(along, one));  // keeps the width in a bend
        Vec2 offset = side * (line[i].halfWidth * stretch);
        auto first = uint16_t(vertices.size());
        vertices.push_back({line[i].place + offset, {u, 1}, kWhite});
        vertices.push_back({line[i].place - offset, {u, 0}, kWhite});
        if (i) AddTriangle(first - 2, first, first - 1), AddTriangle(first, first + 1, first - 1);
    }
    void AddEnd(const LinePoint& p, Vec2 outwards, float u) {
        constexpr int kSteps = 8;
        Vec2 out = outwards.Normalized() * p.halfWidth, side{-out.y, out.x};
        auto center = int(vertices.size());
        vertices.push_back({p.place, {u, 0.5f}, kWhite});
        for (int i = 0; i <= kSteps; ++i) {
            float angle = std::numbers::pi_v<float> * float(i) / kSteps;
            vertices.push_back({p.place + side * std::cos(angle) + out * std::sin(angle), {u, 0.5f + 0.5f * std::cos(angle)}, kWhite});
            if (i) AddTriangle(center, center + i, center + i + 1);
        }
    }
    void AddTriangle(int a, int b, int c) { triangles.insert(triangles.end(), {uint16_t(a), uint16_t(b), uint16_t(c)}); }

    std::vector<LinePoint> line;
    std::vector<Vertex> vertices;
    std::vector<uint16_t> triangles;
};

float RepeatOf(const Material* material) { return material ? material->GetFloat("_Repeat") : 0; }

}  // namespace

void LineView::RemovePoint(int index) {
    if (index >= 0 && index < PointCount()) points.erase(points.begin() + index);
}

void LineView::Draw(Painter& painter) {
    std::vector<LinePoint> line;
    for (auto& p : points) line.push_back({p, width / 2});
    LineShape(std::move(line), RepeatOf(Material())).Draw(painter, isLocal ? object->WorldMatrix() : Affine(), color, Material());
}

Rect LineView::WorldBounds() const {
    if (points.empty()) return Rect::Around(object->Position(), {});
    auto toWorld = [&](Vec2 p) { return isLocal ? object->ToWorld(p) : p; };
    Rect bounds = Rect::Around(toWorld(points[0]), {});
    for (auto& p : points) bounds = bounds.Including(toWorld(p));
    return {bounds.x - width / 2, bounds.y - width / 2, bounds.width + width, bounds.height + width};
}

void TrailView::OnLateFrame() {
    constexpr float kShortest = 0.02f;
    std::erase_if(marks, [&](auto& mark) { return Time::Now() - mark.when >= time; });
    Vec2 now = object->Position();
    if (time > 0 && (marks.empty() || Distance(marks.back().place, now) > kShortest)) marks.push_back({now, Time::Now()});
}

void TrailView::Draw(Painter& painter) {
    std::vector<LinePoint> line;
    for (auto& mark : marks) line.push_back({mark.place, width / 2 * float(1 - (Time::Now() - mark.when) / time)});
    LineShape(std::move(line), RepeatOf(Material())).Draw(painter, {}, color, Material());
}

Rect TrailView::WorldBounds() const {
    Rect bounds = Rect::Around(object->Position(), {width, width});
    for (auto& mark : marks) bounds = bounds.Including(mark.place);
    return bounds;
}

}  // namespace engine
