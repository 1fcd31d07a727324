#include "engine/ui/rounded_box.h"

SC_CLASS(engine::RoundedBox, engine::MeshImage, radius, lineWidth, lineColor, lip)

namespace engine {
namespace {

constexpr int kCornerSteps = 10;
constexpr float kGloss = 0.10f;   // how much lighter the upper edge is
constexpr float kShade = 0.22f;   // how much darker the lip is

Color Mixed(const Color& a, const Color& b, float t) { return Lerp(a, b, t).WithAlpha(a.a); }

// Points along the edge of a rounded rectangle; those of two such edges belong together one by one.
using Outline = std::vector<Vec2>;

Outline OutlineOf(const Rect& area, float radius) {
    Outline points;
    radius = std::clamp(radius, 0.f, std::min(area.width, area.height) / 2);
    Rect middles{area.x + radius, area.y + radius, area.width - 2 * radius, area.height - 2 * radius};
    const Vec2 centers[] = {middles.Max(), {middles.x, middles.Top()}, middles.Min(), {middles.Right(), middles.y}};
    for (int corner = 0; corner < 4; ++corner) {
        for (int i = 0; i <= kCornerSteps; ++i) {
            float angle = Radians(90 * (float(corner) + float(i) / kCornerSteps));
            points.push_back(centers[corner] + Vec2(std::cos(angle), std::sin(angle)) * radius);
        }
    }
    return points;
}

Rect Grown(const Rect& r, float by) { return {r.x - by, r.y - by, r.width + 2 * by, r.height + 2 * by}; }

struct Tones {
    Color lower, upper;
    Color At(const Rect& area, float y) const { return Lerp(lower, upper, Clamp01((y - area.y) / area.height)); }
};

// The area between two edges.
void AddBand(Mesh& mesh, const Outline& inner, const Color& innerColor, const Outline& outer, const Color& outerColor) {
    int first = int(mesh.vertices.size()), count = int(inner.size());
    for (int i = 0; i < count; ++i) {
        mesh.Add(inner[size_t(i)], {0.5f, 0.5f}, innerColor);
        mesh.Add(outer[size_t(i)], {0.5f, 0.5f}, outerColor);
    }
    for (int i = 0; i < count; ++i) {
        int here = first + 2 * i, next = first + 2 * ((i + 1) % count);
        mesh.AddTriangle(here, here + 1, next + 1);
        mesh.AddTriangle(here, next + 1, next);
    }
}

// A frame whose outer edge fades out over one pixel, which makes it smooth. It ends one pixel within the inner area, so
// that it doesn't shine through one that is half transparent.
void AddFrame(Mesh& mesh, const Rect& outer, float outerRadius, const Rect& inner, float innerRadius, const Color& color, float pixel) {
    Outline edge = OutlineOf(Grown(outer, -pixel / 2), outerRadius - pixel / 2);
    AddBand(mesh, OutlineOf(Grown(inner, -pixel), innerRadius - pixel), color, edge, color);
    AddBand(mesh, edge, color, OutlineOf(Grown(outer, pixel / 2), outerRadius + pixel / 2), color.WithAlpha(0));
}

void AddFilled(Mesh& mesh, const Rect& area, float radius, const Tones& tones, float pixel) {
    if (area.width <= 0 || area.height <= 0) return;
    int middle = mesh.Add(area.Center(), {0.5f, 0.5f}, tones.At(area, area.Center().y));
    Outline edge = OutlineOf(Grown(area, -pixel / 2), radius - pixel / 2);
    Outline beyond = OutlineOf(Grown(area, pixel / 2), radius + pixel / 2);
    int first = middle + 1, count = int(edge.size());
    for (int i = 0; i < count; ++i) {
        Color color = tones.At(area, edge[size_t(i)].y);
        mesh.Add(edge[size_t(i)], {0.5f, 0.5f}, color);
        mesh.Add(beyond[size_t(i)], {0.5f, 0.5f}, color.WithAlpha(0));
    }
    for (int i = 0; i < count; ++i) {
        int here = first + 2 * i, next = first + 2 * ((i + 1) % count);
        mesh.AddTriangle(middle, here, next);
        mesh.AddTriangle(here, here + 1, next + 1);
        mesh.AddTriangle(here, next + 1, next);
    }
}

}  // namespace

void RoundedBox::Draw(Painter& painter) {
    now = {radius, lineWidth, lip, lineColor};
    if (!(now == built)) ShowAnew();
    MeshImage::Draw(painter);
}

void RoundedBox::Build(Mesh& mesh) {
    built = now;
    Rect area = object->LocalRect();
    float round = radius < 0 ? area.height / 2 : radius, pixel = PixelSize();
    Color fill = color.WithAlpha(1);
    Rect inside = Grown(area, -lineWidth), top = inside;
    top.y += lip, top.height -= lip;
    float insideRound = std::max(0.f, round - lineWidth);
    if (lineWidth > 0) AddFrame(mesh, area, round, inside, insideRound, lineColor, pixel);
    if (lip > 0) AddFrame(mesh, inside, insideRound, top, insideRound, Mixed(fill, lineColor, kShade), pixel);
    AddFilled(mesh, top, insideRound, {fill, Mixed(fill, kWhite, kGloss)}, pixel);
}

}  // namespace engine
