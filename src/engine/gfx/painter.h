#pragma once
#include <memory>
#include <span>

#include "engine/gfx/texture.h"

namespace engine {

class Material;
class RenderTarget;

struct Vertex {
    Vec2 position;
    Vec2 uv;
    Color color;  // straight
};

// A convex area outside of which nothing is drawn. Clips can be nested.
struct Clip {
    const Clip* outer = nullptr;
    Quad corners;  // world
};

// The light on lit sprites. There is at most one.
struct Spot {
    Affine place;                // maps a square of -1…1 to the lit area in the world
    Texture* cookie = nullptr;   // its shape; null: the whole square
    float rest = 0;              // brightness outside
};

// Collects what a picture shows and hands it to the graphics card in as few calls as the order allows.
//
// A `Drawable` only uses the drawing functions; pictures are begun and ended by the engine.
class Painter {
public:
    static Painter& Get();
    ~Painter();

    // A brush draws triangles wound either way: the round ends of a stroke have both.
    enum class Use { Scene, Brush };
    void Begin(RenderTarget& picture, Use use = Use::Scene);
    // Draws everything collected. False if the picture already looks exactly like that: then nothing is done.
    bool End();

    // From now on `view` maps world units to -1…1 in this part of the picture (pixels from the lower left).
    void SetView(const Affine& view, const Rect& part);
    void Clear(const Color& color);  // only the current part
    void SetSpot(const Spot& spot);  // call it after `SetView`

    void SetClip(const Clip* clip);                      // stays until the next call; null for none
    void SetAlpha(float alpha) { this->alpha = alpha; }  // of everything that follows

    // The material for drawing calls that name none.
    void SetMaterial(const Material* material) { usual = material; }

    // Corners in world units. A null texture is plain white.
    void DrawQuad(Texture* texture, const Quad& corners, const Rect& uv, const Color& color, const Material* material = nullptr);
    void DrawMesh(Texture* texture, const Affine& place, std::span<const Vertex> vertices, std::span<const uint16_t> triangles,
                  const Color& color, const Material* material = nullptr);

    float PixelSize() const;  // in world units, as the current view shows them
    bool Shows(const Quad& corners) const;  // at least partly; for things that are expensive to prepare
    int DrawCalls() const;  // of the last picture that was really drawn

private:
    Painter();
    struct Batcher;
    std::unique_ptr<Batcher> batcher;
    float alpha = 1;
    const Material* usual = nullptr;
};

}  // namespace engine
