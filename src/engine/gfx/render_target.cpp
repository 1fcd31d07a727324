#include "engine/gfx/render_target.h"

#include <GLES3/gl3.h>

#include "engine/core/registry.h"

SC_CLASS(engine::RenderTarget, engine::Texture)

namespace engine {

RenderTarget::RenderTarget(int w, int h) {
    width = w, height = h;
    glGenTextures(1, &gpuName);
    glBindTexture(GL_TEXTURE_2D, gpuName);
    glTexStorage2D(GL_TEXTURE_2D, 1, GL_RGBA8, w, h);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    glGenRenderbuffers(1, &stencil);
    glBindRenderbuffer(GL_RENDERBUFFER, stencil);
    glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH24_STENCIL8, w, h);
    glGenFramebuffers(1, &framebuffer);
    glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, gpuName, 0);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_STENCIL_ATTACHMENT, GL_RENDERBUFFER, stencil);
    glClearColor(0, 0, 0, 0);
    glClear(GL_COLOR_BUFFER_BIT);
}

RenderTarget::~RenderTarget() { RenderTarget::OnUnload(); }

void RenderTarget::OnUnload() {
    if (framebuffer) glDeleteFramebuffers(1, &framebuffer);
    if (stencil) glDeleteRenderbuffers(1, &stencil);
    framebuffer = stencil = 0;
    Texture::OnUnload();
}

void RenderTarget::Bind() { glBindFramebuffer(GL_FRAMEBUFFER, framebuffer); }
uint32_t RenderTarget::GpuName() { return gpuName; }

Shared<Texture> RenderTarget::Read(Rect r) {
    auto picture = Make<Texture>(int(r.width), int(r.height));
    GLint before = 0;
    glGetIntegerv(GL_FRAMEBUFFER_BINDING, &before);
    Bind();
    glReadPixels(int(r.x), int(r.y), int(r.width), int(r.height), GL_RGBA, GL_UNSIGNED_BYTE, picture->Pixels().data());
    glBindFramebuffer(GL_FRAMEBUFFER, GLuint(before));
    return picture;
}

}  // namespace engine
