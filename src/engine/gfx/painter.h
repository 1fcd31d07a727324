#pragma once
#include <memory>
#include <span>

#include "engine/gfx/texture.h"

namespace engine {

class Material;

struct Vertex {
    Vec2 position;
    Vec2 uv;
    Color color;  // straight
};

// A convex area outside of which nothing is drawn; inner ones lie in outer ones.
struct Clip {
    const Clip* outer = nullptr;
    Quad corners;  // world
    int depth = 1;
};

// Collects what is drawn and hands it to the graphics card in as few calls as the order allows.
class Painter {
public:
    Painter();
    ~Painter();

    // Begins a picture on the bound framebuffer of this size. `view` leads from world units to -1…1 on both axes.
    void Begin(int width, int height, const Affine& view);
    void End();

    void SetClip(const Clip* clip);      // stays until the next call; null for none
    void SetAlpha(float alpha) { this->alpha = alpha; }  // of everything that follows

    // Corners in world units. A null texture is plain white; a null material draws ordinary sprites.
    void DrawQuad(Texture* texture, const Quad& corners, const Rect& uv, const Color& color, const Material* material = nullptr);
    void DrawMesh(Texture* texture, const Affine& place, std::span<const Vertex> vertices, std::span<const uint16_t> triangles,
                  const Color& color, const Material* material = nullptr);

    int DrawCalls() const;  // of the last picture

private:
    struct Gpu;
    void Flush();
    std::unique_ptr<Gpu> gpu;
    float alpha = 1;
};

}  // namespace engine
