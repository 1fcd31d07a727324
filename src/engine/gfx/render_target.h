#pragma once
#include "engine/gfx/texture.h"

namespace engine {

// A picture that the graphics card draws into; usable wherever a texture is.
class RenderTarget : public Texture {
public:
    RenderTarget() = default;
    RenderTarget(int width, int height);
    ~RenderTarget() override;

    void Bind();  // what is drawn from now on goes here
    uint32_t GpuName() override;
    Shared<Texture> Read(Rect pixels);  // from the lower left
    Shared<Texture> Read() { return Read({0, 0, float(width), float(height)}); }

protected:
    void OnUnload() override;
    uint32_t framebuffer = 0, stencil = 0;
};

}  // namespace engine
