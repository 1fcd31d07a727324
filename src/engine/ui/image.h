#pragma once
#include "engine/gfx/sprite.h"
#include "engine/ui/graphic.h"

namespace engine {

enum class FillKind { None, Horizontal, Vertical, Ring };
}  // namespace engine
SC_ENUM(engine::FillKind, None, Horizontal, Vertical, Ring)
namespace engine {

// A sprite stretched over the object's rectangle; without one, a plain area.
class Image : public Graphic {
public:
    Shared<Sprite> sprite;
    bool keepsAspect = false;  // as large as fits, in the middle

    // How much of it shows, for progress bars and clocks. Bars grow from the left or lower edge, rings from the top
    // clockwise; `fillReversed` turns that round.
    FillKind fill = FillKind::None;
    float fillAmount = 1;
    bool fillReversed = false;

    void SetNativeSize();  // one UI unit per pixel

    void Draw(Painter&) override;

protected:
    Rect Area() const;  // what the picture covers, in the object's own coordinates

private:
    void DrawBar(Painter&);
    void DrawRing(Painter&);
};

// Shows any texture: a downloaded picture, a video, something painted.
class RawImage : public Graphic {
public:
    Shared<Texture> texture;
    Rect part{0, 0, 1, 1};

    void SetNativeSize();
    void Draw(Painter&) override;
};

struct Mesh {
    std::vector<Vertex> vertices;
    std::vector<uint16_t> triangles;

    uint16_t Add(Vec2 position, Vec2 uv, const Color& color = kWhite);
    void AddTriangle(int a, int b, int c);
};

// An image that makes its own mesh. The mesh is kept until size, colour or sprite change.
class MeshImage : public Image {
public:
    void Draw(Painter&) override;
    void ShowAnew() { isBuilt = false; }  // after a change of anything else

protected:
    // In the object's own coordinates.
    virtual void Build(Mesh& mesh) = 0;
    virtual Color MeshColor() const { return ShownColor(); }  // multiplied with the colours of the mesh
    Vec2 TextureAt(Vec2 local) const;  // the sprite spread over the rectangle
    float PixelSize() const { return builtPixel; }  // size of a screen pixel in the object's units, for edges that fade out over one

private:
    Mesh mesh;
    bool isBuilt = false;
    Rect builtFor;
    float builtPixel = 0;
    Shared<Sprite> builtSprite;
    Color builtColor;
};

// A disc, a sector or a ring, counter-clockwise from the right.
class ShapeImage : public MeshImage {
public:
    float part = 1;        // of the full turn
    float thickness = 0;   // of a ring; 0 fills it
    float firstAngle = 0;  // degrees
    int segments = 48;

    void Draw(Painter&) override;

protected:
    void Build(Mesh& mesh) override;

private:
    Vec2 builtShape, builtAngles;
};

}  // namespace engine
