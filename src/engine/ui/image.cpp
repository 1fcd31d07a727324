/*
 * Draws pictures over an object's rectangle: plain quads, bars, ring-shaped fills and meshes built
 * by subclasses. Positions are worked out in the object's own coordinates together with matching
 * texture coordinates, then handed to the painter. A mesh image keeps what `Build` made and calls
 * it again when a watched value or the drawn scale changes; a shape adds its own fields to that by
 * calling `ShowAnew` before the shared `Draw`.
 */
#include "engine/ui/image.h"

#include "engine/ui/canvas.h"

SC_CLASS(engine::Image, engine::Graphic, sprite, keepsAspect, fill, fillAmount, fillReversed, SetNativeSize)
SC_CLASS(engine::RawImage, engine::Graphic, texture, part, SetNativeSize)
SC_CLASS(engine::MeshImage, engine::Image, ShowAnew)
SC_CLASS(engine::ShapeImage, engine::MeshImage, part, thickness, firstAngle, segments)

namespace engine {
namespace {

Vec2 PointIn(const Rect& area, Vec2 part) { return area.Min() + area.Size() * part; }

}  // namespace

void Image::SetNativeSize() {
    if (sprite) object->SetSize(sprite->PixelSize());
}

Rect Image::Area() const {
    Rect area = object->LocalRect();
    if (!keepsAspect || !sprite) return area;
    Vec2 own = sprite->PixelSize();
    if (own.x <= 0 || own.y <= 0) return area;
    // The smaller ratio decides, so that neither side sticks out: a sprite of 200 by 100 in an
    // area of 100 by 100 gets min(0.5, 1) and covers 100 by 50.
    return Rect::Around(area.Center(), own * std::min(area.width / own.x, area.height / own.y));
}

void Image::Draw(Painter& painter) {
    if (fill == FillKind::Ring && fillAmount < 1) return DrawRing(painter);
    if (fill != FillKind::None && fillAmount < 1) return DrawBar(painter);
    painter.DrawQuad(sprite ? sprite->texture.Get() : nullptr, Apply(object->WorldMatrix(), Corners(Area())),
                     sprite ? sprite->TextureCoordinates() : Rect{0, 0, 1, 1}, ShownColor());
}

void Image::DrawBar(Painter& painter) {
    float amount = Clamp01(fillAmount), start = fillReversed ? 1 - amount : 0;
    Rect shown = fill == FillKind::Horizontal ? Rect{start, 0, amount, 1} : Rect{0, start, 1, amount};
    // The same fraction is cut from the area and from the texture, so the bar uncovers the picture
    // instead of squeezing it. Horizontal, reversed and at 0.25, `shown` begins at 0.75 and is
    // 0.25 wide.
    auto partOf = [&](const Rect& whole) {
        Vec2 corner = PointIn(whole, shown.Min()), size = whole.Size() * shown.Size();
        return Rect{corner.x, corner.y, size.x, size.y};
    };
    if (amount <= 0) return;
    painter.DrawQuad(sprite ? sprite->texture.Get() : nullptr, Apply(object->WorldMatrix(), Corners(partOf(Area()))),
                     partOf(sprite ? sprite->TextureCoordinates() : Rect{0, 0, 1, 1}), ShownColor());
}

// A fan from the middle to the edge of the rectangle, clockwise from the top.
void Image::DrawRing(Painter& painter) {
    constexpr int kSteps = 32;  // a multiple of 8, so that the corners are hit
    float end = Clamp01(fillAmount);
    if (end <= 0) return;
    Rect area = Area(), uv = sprite ? sprite->TextureCoordinates() : Rect{0, 0, 1, 1};
    Mesh mesh;
    mesh.Add(area.Center(), uv.Center());
    auto add = [&](float turn) {
        float angle = 2 * std::numbers::pi_v<float> * (fillReversed ? -turn : turn);
        Vec2 direction{std::sin(angle), std::cos(angle)};
        // Dividing by the longer component pushes the point from the circle out to the edge of the
        // square: at an eighth of a turn both are about 0.71, which gives the upper right corner.
        Vec2 point = Vec2(0.5f, 0.5f) + direction * (0.5f / std::max(std::abs(direction.x), std::abs(direction.y)));
        mesh.Add(PointIn(area, point), PointIn(uv, point));
    };
    int steps = 0;
    // Vertex 0 is the middle. For half a turn the loop adds 0/32 to 15/32, so `steps` is 16 and
    // `add(end)` makes vertex 17, which the last triangle (0, 16, 17) uses.
    for (; float(steps) / kSteps < end; ++steps) add(float(steps) / kSteps);
    add(end);
    for (int i = 1; i <= steps; ++i) mesh.AddTriangle(0, i, i + 1);
    painter.DrawMesh(sprite ? sprite->texture.Get() : nullptr, object->WorldMatrix(), mesh.vertices, mesh.triangles, ShownColor());
}

void RawImage::SetNativeSize() {
    if (texture) object->SetSize({float(texture->Width()) * part.width, float(texture->Height()) * part.height});
}
void RawImage::Draw(Painter& painter) { painter.DrawQuad(texture, object->WorldCorners(), part, ShownColor()); }

uint16_t Mesh::Add(Vec2 position, Vec2 uv, const Color& color) {
    vertices.push_back({position, uv, color});
    return uint16_t(vertices.size() - 1);
}
void Mesh::AddTriangle(int a, int b, int c) {
    for (int corner : {a, b, c}) triangles.push_back(uint16_t(corner));
}

Vec2 MeshImage::TextureAt(Vec2 local) const {
    Rect area = object->LocalRect(), uv = sprite ? sprite->TextureCoordinates() : Rect{0, 0, 1, 1};
    if (area.width <= 0 || area.height <= 0) return uv.Min();
    return uv.Min() + uv.Size() * Vec2((local.x - area.x) / area.width, (local.y - area.y) / area.height);
}

void MeshImage::Draw(Painter& painter) {
    Rect area = object->LocalRect();
    // One unit upwards, measured in drawn pixels and inverted: two pixels per unit give 0.5. The
    // lower bound prevents a division by zero for an object scaled to nothing.
    float pixel = 1 / std::max(0.01f, (ToDrawnPixels(*object) * object->WorldMatrix()).ApplyVector({0, 1}).Length());
    bool isScaled = pixel < builtPixel * 0.8f || pixel > builtPixel * 1.25f;
    if (isScaled) builtPixel = pixel;
    if (!isBuilt || isScaled || !(builtFor == area) || !(builtSprite == sprite) || !(builtColor == color)) {
        isBuilt = true;
        builtFor = area;
        builtSprite = sprite;
        builtColor = color;
        mesh = {};
        Build(mesh);
    }
    painter.DrawMesh(sprite ? sprite->texture.Get() : nullptr, object->WorldMatrix(), mesh.vertices, mesh.triangles, MeshColor());
}

void ShapeImage::Draw(Painter& painter) {
    Vec2 shape{part, thickness}, angles{firstAngle, float(segments)};
    // `MeshImage::Draw` doesn't watch these fields, so a change has to mark the mesh before it
    // runs.
    if (shape != builtShape || angles != builtAngles) ShowAnew();
    builtShape = shape;
    builtAngles = angles;
    MeshImage::Draw(painter);
}

void ShapeImage::Build(Mesh& mesh) {
    Rect area = object->LocalRect();
    float radius = std::min(area.width, area.height) / 2;
    float inner = thickness > 0 ? radius - std::min(thickness, radius) : 0;
    int steps = std::max(1, int(std::ceil(Clamp01(part) * float(std::clamp(segments, 3, 360)))));
    if (part <= 0) return;
    // Both edges fade out over one pixel.
    float half = PixelSize() / 2;
    // Distance and opacity from the inside out. A filled shape has `inner` 0, so its first rim
    // stays opaque and is clamped to the centre below; otherwise a faded hole would show there.
    const std::pair<float, float> rims[] = {{inner - half, inner > 0 ? 0.f : 1.f}, {inner + half, 1.f}, {radius - half, 1.f}, {radius + half, 0.f}};
    for (int i = 0; i <= steps; ++i) {
        float angle = Radians(firstAngle + 360 * Clamp01(part) * float(i) / float(steps));
        Vec2 direction{std::cos(angle), std::sin(angle)};
        for (auto [distance, alpha] : rims) {
            Vec2 point = area.Center() + direction * std::max(0.f, distance);
            mesh.Add(point, TextureAt(point), kWhite.WithAlpha(alpha));
        }
        // Each spoke has four vertices, so two triangles fill each of the three gaps to the spoke
        // before.
        for (int rim = 0; i > 0 && rim < 3; ++rim) {
            int here = 4 * i + rim, before = here - 4;
            mesh.AddTriangle(before, before + 1, here + 1);
            mesh.AddTriangle(before, here + 1, here);
        }
    }
}

}  // namespace engine
