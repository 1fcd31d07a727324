/*
 * Keeps a texture that is also the colour attachment of a framebuffer, so that it can be painted,
 * read back and shown. The GPU objects are made by the first Bind or OnGpu and given up by
 * OnUnload; Resize only unloads and notes the new size. Shapes go through the painter, between
 * Begin and End, while both Clear functions talk to GL directly. WasDrawn marks a finished picture
 * with a new version and its mipmaps as old, and OnGpu renews them when the picture is next used
 * as a texture.
 */
#include "engine/gfx/render_target.h"

#include <GLES3/gl3.h>

#include "engine/base/text.h"
#include "engine/core/registry.h"
#include "engine/gfx/material.h"
#include "engine/gfx/painter.h"
#include "engine/gfx/texture_setup.h"
#include "engine/scene/resources.h"

SC_CLASS(engine::RenderTarget, engine::Texture, GetSize, SetSize, Resize, (Clear, engine::Color), Copy, hasMipmaps)

namespace engine {

// Lets the file of a render target be named wherever a texture is expected.
static AssetProvider asPictures(typeid(Texture), [](std::string_view path) -> Shared<Asset> {
    // The key is in lower case with the ending added: "Art/Map" is looked up as "art/map.xml".
    bool isDescribed = ResourceFiles().contains(ToLower(path) + ".xml");
    return isDescribed ? LoadAsset(path, TypeOf<RenderTarget>()) : nullptr;
});

RenderTarget::RenderTarget(int w, int h, bool mipmaps) : hasMipmaps(mipmaps) {
    width = std::max(w, 1);
    height = std::max(h, 1);
}
// When the base destructor runs, this override can no longer be reached, so the framebuffer has to
// be released here.
RenderTarget::~RenderTarget() { RenderTarget::OnUnload(); }

void RenderTarget::OnUnload() {
    // The names become 0, so that a second unload has nothing left to free and Bind knows that it
    // must create again.
    FreeGpuFramebuffer(std::exchange(framebuffer, 0), std::exchange(stencil, 0));
    // The next framebuffer starts without a stencil; a flag left at true would keep UseStencil
    // from attaching one.
    usesStencil = false;
    Texture::OnUnload();
}

void RenderTarget::Create() {
    // The default constructor doesn't clamp the size, so it is done here too.
    width = std::max(width, 1);
    height = std::max(height, 1);
    glGenTextures(1, &gpuName);
    glBindTexture(GL_TEXTURE_2D, gpuName);
    AllocateGpuTexture(width, height);
    SetGpuSampling(hasMipmaps);
    glGenFramebuffers(1, &framebuffer);
    if (!framebuffer) throw std::logic_error("nothing can be painted before the window is open");
    glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, gpuName, 0);
    // Clear calls Bind, so the framebuffer's name must be set by now, or Bind would call Create
    // again without end.
    Clear(kClear);
}

void RenderTarget::Resize(int w, int h) {
    if (w < 1 || h < 1 || (w == width && h == height)) return;
    RenderTarget::OnUnload();
    width = w;
    height = h;
    // The list describes the picture just dropped, and Parts() must not offer it until there is a
    // new one.
    parts.clear();
}

void RenderTarget::Bind() {
    if (!framebuffer) Create();
    glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
}

// Most pictures need no stencil, and without one software renderers draw rectangles more than twice as fast.
void RenderTarget::UseStencil(bool isUsed) {
    if (usesStencil == isUsed) return;
    usesStencil = isUsed;
    // The buffer is made at the first need and kept when it is detached, so switching later only
    // changes the attachment.
    if (!stencil) {
        glGenRenderbuffers(1, &stencil);
        glBindRenderbuffer(GL_RENDERBUFFER, stencil);
        glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH24_STENCIL8, width, height);
    }
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_STENCIL_ATTACHMENT, GL_RENDERBUFFER, isUsed ? stencil : 0);
    if (!isUsed) return;
    // glClear obeys the scissor test, and a box left from earlier drawing would leave old values
    // outside it.
    glDisable(GL_SCISSOR_TEST);
    glClearStencil(0);  // each picture leaves it as empty as it was
    glClear(GL_STENCIL_BUFFER_BIT);
}

void RenderTarget::CopyTo(RenderTarget& other, const PixelArea& a) {
    glBindFramebuffer(GL_READ_FRAMEBUFFER, framebuffer);
    // A blit is cut by the scissor box while that test is on, so the box is moved onto the area
    // first. It stays there afterwards.
    glScissor(a.left, a.bottom, a.right - a.left, a.top - a.bottom);
    glBlitFramebuffer(a.left, a.bottom, a.right, a.top, a.left, a.bottom, a.right, a.top, GL_COLOR_BUFFER_BIT, GL_NEAREST);
    // The blit needs this target for reading and `other` for drawing; afterwards `other` is bound
    // for both again, as Bind does it.
    glBindFramebuffer(GL_READ_FRAMEBUFFER, other.framebuffer);
}

void RenderTarget::WasDrawn(PictureParts newParts, bool premultiplied) {
    // The shift compares the old list with the new one, so it must be taken before the old one is
    // replaced.
    lastShift = LargestShift(parts, newParts);
    parts = std::move(newParts);
    isPremultiplied = premultiplied;
    version = NextVersion();
    mipmapsAreOld = hasMipmaps;
}

GpuPicture RenderTarget::OnGpu() {
    if (!framebuffer) Create();
    // Mipmaps wait until someone uses the texture, so many paintings in a row cost one renewal.
    if (mipmapsAreOld) {
        glBindTexture(GL_TEXTURE_2D, gpuName);
        glGenerateMipmap(GL_TEXTURE_2D);
        mipmapsAreOld = false;
    }
    return {gpuName, {0, 0, 1, 1}, version, isPremultiplied, false, hasMipmaps ? GetSize() : Vec2()};
}

// ---------- Painting

namespace {

// Maps pixels to -1..1 and turns y over: in a target of 200 by 100, (0, 0) becomes (-1, 1) and
// (200, 100) becomes (1, -1).
Affine FromUpperLeft(const Texture& t) { return {2 / float(t.Width()), 0, 0, -2 / float(t.Height()), -1, 1}; }

// Begins a picture in which nothing is cleared, in pixels from the upper left.
struct Painting {
    Painter& painter = Painter::Get();
    explicit Painting(RenderTarget& target) {
        painter.Begin(target, Painter::Use::Brush);
        painter.SetView(FromUpperLeft(target), {0, 0, float(target.Width()), float(target.Height())});
    }
    ~Painting() { painter.End(); }
};

}  // namespace

void RenderTarget::Clear(Color color) {
    Bind();
    glDisable(GL_SCISSOR_TEST);
    glClearColor(color.r, color.g, color.b, color.a);
    glClear(GL_COLOR_BUFFER_BIT);
    // An empty list means that the content is unknown, so no later picture is taken for the same
    // as this one by its parts.
    WasDrawn({}, false);
}

void RenderTarget::Clear(Color color, Rect r) {
    Bind();
    glEnable(GL_SCISSOR_TEST);
    // Rounds outwards to whole pixels and turns y over. With height 100, a rectangle from y 10.5
    // to 30.5 gives bottom 100 - 31 = 69 and 100 - 10 - 69 = 21 rows.
    int left = int(std::floor(r.x)), bottom = height - int(std::ceil(r.Top()));
    glScissor(left, bottom, int(std::ceil(r.Right())) - left, height - int(std::floor(r.y)) - bottom);
    glClearColor(color.r, color.g, color.b, color.a);
    glClear(GL_COLOR_BUFFER_BIT);
    glDisable(GL_SCISSOR_TEST);
    WasDrawn({}, false);
}

void RenderTarget::Copy(Texture& picture) {
    // The source counts fully and the old pixels not at all, so transparent places are copied too
    // instead of letting the old picture through.
    Material copying("Paint/Brush");
    copying.SetFloat("_BlendSrc", 1);
    copying.SetFloat("_BlendDst", 0);
    DrawTexture(&picture, {0, 0, float(width), float(height)}, copying);
}

void RenderTarget::DrawTexture(Texture* picture, Rect pixels, const Material& material) {
    DrawTexture(picture, std::span<const Rect>(&pixels, 1), material);
}
void RenderTarget::DrawTexture(Texture* picture, std::span<const Rect> places, const Material& material) {
    // All places share one Begin and End.
    Painting painting(*this);
    for (auto& r : places) {
        // y runs down here, so r.Top() is the lower edge on the picture; the corners start there
        // at the left and go round by the upper edge.
        Quad corners{Vec2{r.x, r.Top()}, {r.x, r.y}, {r.Right(), r.y}, {r.Right(), r.Top()}};
        painting.painter.DrawQuad(picture, corners, {0, 0, 1, 1}, kWhite, &material);
    }
}

void RenderTarget::DrawPart(Texture* picture, Rect r, const Material& material) {
    Painting painting(*this);
    Vec2 size = GetSize();
    Quad corners{Vec2{r.x, r.Top()}, {r.x, r.y}, {r.Right(), r.y}, {r.Right(), r.Top()}};
    // Texture coordinates run upwards: at height 100, pixels from y 10 to 30 become 0.7 to 0.9.
    Rect part{r.x / size.x, 1 - r.Top() / size.y, r.width / size.x, r.height / size.y};
    painting.painter.DrawQuad(picture, corners, part, kWhite, &material);
}

void RenderTarget::DrawStrip(std::span<const Vec2> points, Vec2 uv, const Material& material) {
    std::vector<Vertex> vertices;
    std::vector<uint16_t> triangles;
    for (size_t i = 0; i < points.size(); ++i) {
        vertices.push_back({points[i], uv, kWhite});
        // Each point from the third on makes a triangle with the two before it: four points give 0
        // 1 2 and 1 2 3, fewer than three give nothing.
        if (i >= 2) triangles.insert(triangles.end(), {uint16_t(i - 2), uint16_t(i - 1), uint16_t(i)});
    }
    auto pen = material.GetTexture();
    // The temporary lives until the end of this statement, so its destructor ends the picture
    // right after the mesh.
    Painting(*this).painter.DrawMesh(pen, {}, vertices, triangles, kWhite, &material);
}

void RenderTarget::DrawQuad(const Quad& corners, Vec2 uv, const Material& material) {
    // The corners go round the shape but a strip zigzags, so the last two change places.
    DrawStrip(std::array{corners[0], corners[1], corners[3], corners[2]}, uv, material);
}

Shared<Texture> RenderTarget::Read(Rect r, bool withAlpha) {
    auto picture = Make<Texture>(int(r.width), int(r.height), withAlpha);
    auto bytes = picture->Pixels();
    // A target that was never painted is created and cleared by this, so there is something to
    // read.
    Bind();
    glReadPixels(int(r.x), int(r.y), int(r.width), int(r.height), GL_RGBA, GL_UNSIGNED_BYTE, bytes.data());
    // Premultiplied colours are divided by alpha with rounding: 64 at alpha 128 becomes (64 * 255
    // + 64) / 128 = 128. Alpha 0 can't be divided by, and 255 changes nothing.
    for (size_t i = 0; i < bytes.size(); i += 4) {
        int alpha = bytes[i + 3];
        if (!withAlpha) bytes[i + 3] = 255;
        else if (isPremultiplied && alpha > 0 && alpha < 255)  // what a camera drew; textures have straight colours
            for (size_t c = i; c < i + 3; ++c) bytes[c] = uint8_t(std::min(255, (bytes[c] * 255 + alpha / 2) / alpha));
    }
    return picture;
}

}  // namespace engine
