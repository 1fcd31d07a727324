/*
 * Turns lines and trails into triangles. Both views make a list of places with half widths and
 * give it to a LineShape, which builds the whole mesh in its constructor, draws it and is dropped
 * again, so nothing but the smoothed points is kept between frames. A trail gathers marks in
 * OnLateFrame, and its Draw derives each width from the age of the mark.
 */
#include "engine/gfx/line_view.h"

#include "engine/core/registry.h"
#include "engine/core/time.h"
#include "engine/motion/curve.h"

SC_CLASS(engine::LineView, engine::Drawable, points, width, isLocal, isSmooth, PointCount, SetPointCount, GetPoint, SetPoint, AddPoint, RemovePoint)
SC_CLASS(engine::TrailView, engine::Drawable, time, width, Clear)

namespace engine {
namespace {

struct LinePoint {
    Vec2 place;
    float halfWidth;
};

// A band along the points, with half discs at both ends and at sharp bends.
class LineShape {
public:
    LineShape(std::vector<LinePoint> all, float repeat, float edge) : edge(edge) {
        // Points that nearly coincide with the last one kept are dropped, so each piece has a
        // direction and the length can't be 0. If fewer than two remain, the mesh stays empty.
        for (auto& p : all)
            if (line.empty() || Distance(line.back().place, p.place) > 1e-4f) line.push_back(p);
        if (line.size() < 2) return;
        float length = 0;
        for (size_t i = 1; i < line.size(); ++i) length += Distance(line[i - 1].place, line[i].place);
        // At 3 units along a line of length 4, u is 0.75 when stretched; with a repeat of 2 it is
        // 1.5.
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
        // The filled meshes hold the earlier stretches of the line, so they go first and overlaps
        // look the same as in a single mesh.
        for (auto& part : full) painter.DrawMesh(texture, place, part.vertices, part.triangles, color);
        painter.DrawMesh(texture, place, vertices, triangles, color);
    }

private:
    struct Part {
        std::vector<Vertex> vertices;
        std::vector<uint16_t> triangles;
    };
    // A mesh holds at most 65,536 vertices: a long line continues in another one, from its last pair.
    void MakeRoom() {
        // Leaves 536 vertices free. A joint adds at most 27 (two pairs of 4 and a half disc of 19)
        // and the closing end 19 more, so indices always fit into 16 bits.
        constexpr size_t kFull = 65'000;
        if (vertices.size() < kFull) return;
        // A pair is four vertices across the band. They are copied before the vector is moved away
        // and become 0 to 3 of the new mesh, to which the next pair links.
        std::vector<Vertex> last(vertices.begin() + lastPair, vertices.begin() + lastPair + 4);
        full.push_back({std::move(vertices), std::move(triangles)});
        vertices = std::move(last);
        triangles = {};
        lastPair = 0;
    }

    void AddJoint(size_t i, float u) {
        MakeRoom();
        Vec2 before = i ? (line[i].place - line[i - 1].place).Normalized() : Vec2();
        Vec2 after = i + 1 < line.size() ? (line[i + 1].place - line[i].place).Normalized() : Vec2();
        constexpr float kSharp = 0.6f;
        // The first point has no direction before it and the last none after it, so the sum is the
        // one that exists.
        if (before == Vec2() || after == Vec2()) return AddPair(line[i], before + after, 1, u, i > 0);
        // For directions of length 1 this is the cosine of the bend, so anything beyond about 53°
        // counts as sharp. A right angle gives 0.
        if (Dot(before, after) > kSharp) {
            Vec2 along = (before + after).Normalized();
            // From (1, 0) to (0.8, 0.6) the stretch is about 1.05. The limit above keeps it below
            // 1.12, so no long spikes arise.
            return AddPair(line[i], along, 1 / Dot(along, before), u, true);  // keeps the width in a bend
        }
        AddPair(line[i], before, 1, u, true);
        // The old band ends here, a half disc fills the outside of the bend, and the unlinked pair
        // starts a new band in the new direction.
        AddEnd(line[i], before, u);
        AddPair(line[i], after, 1, u, false);
    }
    // Adds the edges of the band at a point, linked to the pair before. Each edge fades out over a pixel.
    void AddPair(const LinePoint& p, Vec2 along, float stretch, float u, bool isLinked) {
        Vec2 side = Vec2(-along.y, along.x) * stretch;
        auto first = int(vertices.size());
        // The fade is centred on the true edge. A line thinner than a pixel has no solid core:
        // half width 0.3 and edge 1 give inner 0 and outer 0.8.
        float inner = std::max(0.f, p.halfWidth - edge / 2), outer = p.halfWidth + edge / 2;
        vertices.push_back({p.place + side * outer, {u, 1}, kFaded});
        vertices.push_back({p.place + side * inner, {u, 1}, kWhite});
        vertices.push_back({p.place - side * inner, {u, 0}, kWhite});
        vertices.push_back({p.place - side * outer, {u, 0}, kFaded});
        // Three bands join the four vertices of both pairs: fading, solid, fading.
        for (int i = 0; i < 3 && isLinked; ++i) AddBand(lastPair + i, first + i);
        lastPair = first;
    }
    // Sweeps from one side over the tip to the other in steps of 22.5°. Each step adds a solid
    // triangle from the centre and a fading band around it; lastPair stays untouched.
    void AddEnd(const LinePoint& p, Vec2 outwards, float u) {
        constexpr int kSteps = 8;
        Vec2 out = outwards.Normalized(), side{-out.y, out.x};
        float inner = std::max(0.f, p.halfWidth - edge / 2), outer = p.halfWidth + edge / 2;
        auto center = int(vertices.size());
        vertices.push_back({p.place, {u, 0.5f}, kWhite});
        for (int i = 0; i <= kSteps; ++i) {
            float angle = std::numbers::pi_v<float> * float(i) / kSteps;
            Vec2 direction = side * std::cos(angle) + out * std::sin(angle), uv{u, 0.5f + 0.5f * std::cos(angle)};
            vertices.push_back({p.place + direction * inner, uv, kWhite});
            vertices.push_back({p.place + direction * outer, uv, kFaded});
            if (!i) continue;
            int now = int(vertices.size()) - 2;
            AddTriangle(center, now - 2, now);
            AddBand(now - 2, now);
        }
    }
    // Two triangles between the vertices a, a + 1 and b, b + 1.
    void AddBand(int a, int b) {
        AddTriangle(a, b, a + 1);
        AddTriangle(b, b + 1, a + 1);
    }
    void AddTriangle(int a, int b, int c) { triangles.insert(triangles.end(), {uint16_t(a), uint16_t(b), uint16_t(c)}); }

    static constexpr Color kFaded{1, 1, 1, 0};
    float edge;  // width of a pixel
    int lastPair = 0;
    std::vector<LinePoint> line;
    std::vector<Part> full;
    std::vector<Vertex> vertices;
    std::vector<uint16_t> triangles;
};

float RepeatOf(const Material* material) { return material ? material->GetFloat("_Repeat") : 0; }

}  // namespace

// Too high a count throws before anything changes, and a negative one empties the line.
void LineView::SetPointCount(int count) {
    if (count > 10'000) throw std::length_error("a line can't have " + std::to_string(count) + " points");
    points.resize(size_t(std::max(count, 0)));
}
// An index out of range is ignored here, while GetPoint and SetPoint throw.
void LineView::RemovePoint(int index) {
    if (index >= 0 && index < PointCount()) points.erase(points.begin() + index);
}

void LineView::Draw(Painter& painter) {
    std::vector<LinePoint> line;
    for (auto& p : isSmooth && points.size() > 2 ? Smoothed() : points) line.push_back({p, width / 2});
    Affine place = isLocal ? object->WorldMatrix() : Affine();
    // The mesh is built before the object's scaling, so the pixel is divided by it: at scale 2, a
    // pixel of 0.01 becomes 0.005. The lower limit avoids dividing by 0.
    float edge = painter.PixelSize() / std::max(place.ApplyVector({0, 1}).Length(), 1e-6f);
    LineShape(std::move(line), RepeatOf(Material()), edge).Draw(painter, place, color, Material());
}

// Needs at least one point. The points are public and can change unnoticed, so they are compared
// with those the curve was made from, and it is only computed again if they differ.
const std::vector<Vec3>& LineView::Smoothed() {
    constexpr int kPiecesPerPoint = 6;
    if (smoothedFrom == points) return smoothed;
    smoothedFrom = points;
    smoothed = Curve(points).Sample(kPiecesPerPoint);
    smoothed.insert(smoothed.begin(), points[0]);
    return smoothed;
}

Rect LineView::WorldBounds() const {
    if (points.empty()) return Rect::Around(object->Position(), {});
    auto toWorld = [&](Vec2 p) { return isLocal ? object->ToWorld(p) : p; };
    // Starting at a real point keeps the world's origin out of the bounds.
    Rect bounds = Rect::Around(toWorld(points[0]), {});
    for (auto& p : points) bounds = bounds.Including(toWorld(p));
    return {bounds.x - width / 2, bounds.y - width / 2, bounds.width + width, bounds.height + width};
}

void TrailView::OnLateFrame() {
    constexpr float kShortest = 0.02f;
    // With a time of 0 this removes every mark, and the check below adds none.
    std::erase_if(marks, [&](auto& mark) { return Time::Now() - mark.when >= time; });
    Vec2 now = object->Position();
    // An object at rest adds no marks while its last one lives, so its trail runs out.
    if (time > 0 && (marks.empty() || Distance(marks.back().place, now) > kShortest)) marks.push_back({now, Time::Now()});
}

void TrailView::Draw(Painter& painter) {
    std::vector<LinePoint> line;
    // A mark 0.15 seconds old in a trail of 0.6 has three quarters of the width. Marks are places
    // in the world, so the shape is drawn without a transform.
    for (auto& mark : marks) line.push_back({mark.place, width / 2 * float(1 - (Time::Now() - mark.when) / time)});
    LineShape(std::move(line), RepeatOf(Material()), painter.PixelSize()).Draw(painter, {}, color, Material());
}

Rect TrailView::WorldBounds() const {
    Rect bounds = Rect::Around(object->Position(), {width, width});
    for (auto& mark : marks) bounds = bounds.Including(mark.place);
    return bounds;
}

}  // namespace engine
