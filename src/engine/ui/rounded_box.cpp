#include "engine/ui/rounded_box.h"

SC_CLASS(engine::RoundedBox, engine::MeshImage, radius, lineWidth, lineColor, lip)

namespace engine {
namespace {

constexpr float kGloss = 0.10f;  // how much lighter the upper edge is
constexpr float kShade = 0.22f;  // how much darker the lip is

Color Mixed(const Color& a, const Color& b, float t) { return Lerp(a, b, t).WithAlpha(a.a); }
Rect Grown(const Rect& r, float by) { return {r.x - by, r.y - by, r.width + 2 * by, r.height + 2 * by}; }

// The mesh is a set of rounded rectangles, from the outside inwards, with colours running from each to the next. None
// lies over another, so nothing shines through when it fades.
class Rings {
public:
    Rings(Mesh& mesh, float pixel, float radius) : mesh(mesh), pixel(pixel), steps(StepsFor(radius / pixel)), points(4 * (steps + 1)) {}

    // An edge between two colours, one pixel wide, which makes it smooth.
    void AddEdge(const Rect& area, float radius, const Color& outside, const Color& inside, const Color& insideTop) {
        Add(Grown(area, pixel / 2), radius + pixel / 2, outside, outside);
        Add(Grown(area, -pixel / 2), radius - pixel / 2, inside, insideTop);
    }
    void Fill(const Rect& area, const Color& lower, const Color& upper) {
        int middle = mesh.Add(area.Center(), {0.5f, 0.5f}, Lerp(lower, upper, 0.5f));
        for (int i = 0; i < points; ++i) mesh.AddTriangle(middle, last + i, last + (i + 1) % points);
    }

private:
    // Enough steps to make a corner look round: no side is farther than a fifth of a pixel from the true curve.
    static int StepsFor(float radius) {
        float angle = 2 * std::acos(1 - 0.2f / std::max(radius, 1.f));
        return std::clamp(int(std::ceil(std::numbers::pi_v<float> / 2 / angle)), 3, 40);
    }

    void Add(const Rect& area, float radius, const Color& lower, const Color& upper) {
        // Above a lip the upper corners keep their roundness, and the lower ones take what height is left.
        float above = std::clamp(radius, 0.f, std::max(0.f, area.width / 2)), below = std::clamp(area.height - above, 0.f, above);
        const Vec2 centers[] = {{area.Right() - above, area.Top() - above}, {area.x + above, area.Top() - above},
                                {area.x + below, area.y + below}, {area.Right() - below, area.y + below}};
        int first = int(mesh.vertices.size());
        for (int i = 0; i < points; ++i) {
            int corner = i / (steps + 1), step = i % (steps + 1);
            float angle = Radians(90 * (float(corner) + float(step) / steps));
            Vec2 point = centers[corner] + Vec2(std::cos(angle), std::sin(angle)) * (corner < 2 ? above : below);
            mesh.Add(point, {0.5f, 0.5f}, Lerp(lower, upper, Clamp01((point.y - area.y) / std::max(area.height, 1.f))));
        }
        for (int i = 0; last >= 0 && i < points; ++i) {
            int next = (i + 1) % points;
            mesh.AddTriangle(last + i, last + next, first + next);
            mesh.AddTriangle(last + i, first + next, first + i);
        }
        last = first;
    }

    Mesh& mesh;
    float pixel;
    int steps, points;  // per corner, per ring
    int last = -1;  // first vertex of the previous ring
};

}  // namespace

void RoundedBox::Draw(Painter& painter) {
    now = {radius, lineWidth, lip, lineColor};
    if (!(now == built)) ShowAnew();
    MeshImage::Draw(painter);
}

void RoundedBox::Build(Mesh& mesh) {
    built = now;
    float pixel = PixelSize();
    Rect area = object->LocalRect(), inside = Grown(area, -lineWidth), top = inside;
    if (lip > 0) {
        top = Grown(inside, -pixel);
        top.y += lip;
        top.height -= lip;
    }
    if (top.width <= 0 || top.height <= 0) return;
    float round = radius < 0 ? area.height / 2 : std::min(radius, area.height / 2), insideRound = std::max(0.f, round - lineWidth);
    Color fill = color.WithAlpha(1), light = Mixed(fill, kWhite, kGloss), shade = Mixed(fill, lineColor, kShade);

    Rings rings(mesh, pixel, round);
    if (lineWidth > 0) rings.AddEdge(area, round, lineColor.WithAlpha(0), lineColor, lineColor);
    Color beyond = lineWidth > 0 ? lineColor : fill.WithAlpha(0);
    if (lip > 0) {
        rings.AddEdge(inside, insideRound, beyond, shade, shade);
        beyond = shade;
    }
    rings.AddEdge(top, lip > 0 ? insideRound - pixel : insideRound, beyond, fill, light);
    rings.Fill(top, fill, light);
}

}  // namespace engine
