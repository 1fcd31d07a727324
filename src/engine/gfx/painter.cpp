#include "engine/gfx/painter.h"

#include "engine/gfx/gpu_batches.h"
#include "engine/gfx/material.h"
#include "engine/gfx/render_target.h"

namespace engine {
namespace {

uint8_t ToByte(float f) { return uint8_t(Clamp01(f) * 255 + 0.5f); }

Shared<Texture> NewWhite() {
    auto texture = Make<Texture>(4, 4);
    texture->Fill(kWhite);
    return texture;
}
// Lies among the small pictures, so that plain areas need no call of their own.
Texture& White() {
    static auto* white = new Shared<Texture>(NewWhite());
    return **white;
}
Texture& WhiteAlone() {
    static auto* white = new Shared<Texture>(NewWhite());
    return **white;
}

bool IsPainting(const Material* m) { return m && (m->Shader() == Shading::Brush || m->Shader() == Shading::Reveal); }

Rect Inside(const Rect& part, const Rect& uv) {
    return {part.x + uv.x * part.width, part.y + uv.y * part.height, uv.width * part.width, uv.height * part.height};
}

}  // namespace

struct Painter::Batcher {
    GpuBatches batches;
    RenderTarget* target = nullptr;
    Affine view;
    Rect part;
    const Clip* clip = nullptr;
    GpuState litBy;  // the spot and its cookie
    bool culls = true;
    bool isOpaque = false;  // the main texture of the last state
    int calls = 0;

    void Use(GpuState& state, int slot, const GpuPicture& picture) {
        state.textures[slot] = picture.name;
        batches.Uses(picture);
        if (slot < 2) state.premultiplied[slot] = picture.isPremultiplied;
    }

    // `place` becomes the part of the main texture in which the picture lies.
    GpuState StateOf(Texture* texture, const Material* material, Rect& place) {
        GpuState state;
        if (material && material->Shader() == Shading::Lit) state = litBy;
        if (!IsPainting(material)) {
            auto picture = (texture ? *texture : White()).OnGpu();
            place = picture.part;
            isOpaque = picture.isOpaque;
            Use(state, GpuState::kMain, picture);
            return state;
        }
        auto use = [&](int slot, Texture* picture) { Use(state, slot, (picture ? *picture : WhiteAlone()).AloneOnGpu()); };
        state.shading = int(material->Shader());
        use(GpuState::kMain, texture ? texture : material->GetTexture().Get());
        use(GpuState::kSource, material->GetTexture("_SourceTex"));
        use(GpuState::kPainted, material->GetTexture("_RenderTex"));
        use(GpuState::kMask, material->GetTexture("_MaskTex"));
        state.blendSource = int(material->GetFloat("_BlendSrc"));
        state.blendTarget = int(material->GetFloat("_BlendDst"));
        state.blendSourceAlpha = material->GetFloat("_FactorA") < 0 ? state.blendSource : int(material->GetFloat("_FactorA"));
        state.cull = culls ? int(material->GetFloat("_CullMode")) : 0;
        state.cutoff = material->GetFloat("_Cutoff");
        return state;
    }

    // What vertex colours are multiplied by.
    static Color Tint(const Material* material, const Color& color) {
        if (!material) return color;
        Color own = material->color;
        if (IsPainting(material)) own.a *= material->GetFloat("_Alpha");
        return color * own;
    }

    uint32_t Add(Vec2 place, Vec2 uv, const Color& c, bool premultiply) {
        float f = premultiply ? c.a : 1;
        batches.vertices.push_back({place.x, place.y, uv.x, uv.y, {ToByte(c.r * f), ToByte(c.g * f), ToByte(c.b * f), ToByte(c.a)}});
        return uint32_t(batches.vertices.size() - 1);
    }
    void AddQuad(const Quad& q, const Rect& uv, const Color& c, bool premultiply) {
        uint32_t first = Add(q[0], uv.Min(), c, premultiply);
        Add(q[1], {uv.x, uv.Top()}, c, premultiply), Add(q[2], uv.Max(), c, premultiply), Add(q[3], {uv.Right(), uv.y}, c, premultiply);
        for (uint32_t i : {0, 1, 2, 0, 2, 3}) batches.indices.push_back(first + i);
    }

    // Counts the triangles added since `firstIndex` to the last command, or begins a new one.
    void Submit(GpuCommand::Kind kind, const GpuState& state, size_t firstIndex, int depth) {
        auto& commands = batches.commands;
        auto count = uint32_t(batches.indices.size() - firstIndex);
        if (!count) return;
        if (kind == GpuCommand::kDraw && !commands.empty()) {
            auto& last = commands.back();
            if (last.kind == kind && last.clipDepth == depth && last.state == state) {
                last.indexCount += count;
                return;
            }
        }
        commands.push_back({.kind = kind, .firstIndex = uint32_t(firstIndex), .indexCount = count, .clipDepth = depth, .state = state});
    }

    void DrawClip(const Clip& c, bool in) {
        Rect place;
        GpuState state = StateOf(nullptr, nullptr, place);
        size_t first = batches.indices.size();
        AddQuad(Apply(view, c.corners), place, kWhite, true);
        Submit(in ? GpuCommand::kClipIn : GpuCommand::kClipOut, state, first, in ? c.depth - 1 : c.depth);
    }
    int ClipDepth() const { return clip ? clip->depth : 0; }
};

Painter::Painter() : batcher(std::make_unique<Batcher>()) {}
Painter::~Painter() = default;
Painter& Painter::Get() {
    static auto* painter = new Painter;
    return *painter;
}
float Painter::PixelSize() const {
    float pixels = batcher->view.ApplyVector({0, 1}).Length() * batcher->part.height / 2;
    return pixels > 0 ? 1 / pixels : 0;
}
int Painter::DrawCalls() const { return batcher->calls; }

void Painter::Begin(RenderTarget& picture, Use use) {
    FreeGpuLeftovers();
    auto& b = *batcher;
    if (b.target) throw std::logic_error("a picture is being drawn already");
    b.target = &picture;
    b.culls = use == Use::Scene;
    b.batches.Empty();
    b.clip = nullptr;
    b.litBy = {};
    alpha = 1;
    usual = nullptr;
}

bool Painter::End() {
    SetClip(nullptr);
    auto& b = *batcher;
    auto& target = *std::exchange(b.target, nullptr);
    // Only what begins with an empty picture gives the same one each time.
    auto& commands = b.batches.commands;
    auto isWhole = [&](const GpuCommand& view) { return view.part[2] == target.Width() && view.part[3] == target.Height(); };
    bool fromEmpty = commands.size() > 1 && commands[1].kind == GpuCommand::kClear && isWhole(commands[0]);
    uint64_t content = fromEmpty ? b.batches.Hash() : 0;
    if (content && content == target.Content()) return false;
    b.calls = b.batches.Draw(target);
    target.WasDrawn(content, fromEmpty);
    return true;
}

void Painter::SetView(const Affine& view, const Rect& part) {
    SetClip(nullptr);
    batcher->view = view;
    batcher->part = part;
    GpuCommand command{.kind = GpuCommand::kView};
    float numbers[4] = {part.x, part.y, part.width, part.height};
    for (int i = 0; i < 4; ++i) command.part[i] = int(std::lround(numbers[i]));
    batcher->batches.commands.push_back(command);
}

void Painter::Clear(const Color& c) {
    Color premultiplied{c.r * c.a, c.g * c.a, c.b * c.a, c.a};
    batcher->batches.commands.push_back({.kind = GpuCommand::kClear, .color = premultiplied});
}

void Painter::SetSpot(const Spot& spot) {
    auto& b = *batcher;
    Affine toView = Affine{2 / b.part.width, 0, 0, 2 / b.part.height, -1 - 2 * b.part.x / b.part.width, -1 - 2 * b.part.y / b.part.height};
    Affine toUnitSquare{0.5f, 0, 0, 0.5f, 0.5f, 0.5f};
    b.litBy = {.shading = int(Shading::Lit), .spot = int(b.batches.spots.size())};
    b.Use(b.litBy, GpuState::kSource, (spot.cookie ? *spot.cookie : WhiteAlone()).AloneOnGpu());
    b.batches.spots.push_back({toUnitSquare * spot.place.Inverse() * b.view.Inverse() * toView, spot.rest});
}

void Painter::SetClip(const Clip* wanted) {
    auto& b = *batcher;
    if (wanted == b.clip) return;
    auto isOuter = [](const Clip* c, const Clip* of) {
        while (of && of != c) of = of->outer;
        return of == c;
    };
    while (b.clip && !isOuter(b.clip, wanted)) {
        b.DrawClip(*b.clip, false);
        b.clip = b.clip->outer;
    }
    std::vector<const Clip*> inner;
    for (auto* c = wanted; c != b.clip; c = c->outer) inner.push_back(c);
    for (auto c = inner.rbegin(); c != inner.rend(); ++c) b.DrawClip(**c, true);
    b.clip = wanted;
}

void Painter::DrawQuad(Texture* texture, const Quad& corners, const Rect& uv, const Color& color, const Material* material) {
    auto& b = *batcher;
    if (!material) material = usual;
    Color tint = b.Tint(material, color.WithAlpha(color.a * alpha));
    bool painting = IsPainting(material);
    if (tint.a <= 0 && !painting) return;
    Quad place = Apply(b.view, corners);
    if (!Bounds(place).Overlaps({-1, -1, 2, 2})) return;
    Rect part;
    GpuState state = b.StateOf(texture, material, part);
    if (!painting && b.isOpaque && tint.a >= 1) state.blendTarget = 0;  // backgrounds: blending takes longer
    size_t first = b.batches.indices.size();
    b.AddQuad(place, painting ? uv : Inside(part, uv), tint, !painting);
    b.Submit(GpuCommand::kDraw, state, first, b.ClipDepth());
}

static bool IsInView(const Affine& toView, std::span<const Vertex> vertices) {
    if (vertices.empty()) return false;
    Vec2 first = toView.Apply(vertices.front().position);
    Rect bounds{first.x, first.y, 0, 0};
    for (auto& v : vertices) bounds = bounds.Including(toView.Apply(v.position));
    return bounds.Overlaps({-1, -1, 2, 2});
}

void Painter::DrawMesh(Texture* texture, const Affine& place, std::span<const Vertex> vertices, std::span<const uint16_t> triangles,
                       const Color& color, const Material* material) {
    auto& b = *batcher;
    if (!material) material = usual;
    Color tint = b.Tint(material, color.WithAlpha(color.a * alpha));
    bool painting = IsPainting(material);
    if (tint.a <= 0 && !painting) return;
    Affine toView = b.view * place;
    if (!painting && !IsInView(toView, vertices)) return;  // its texture needn't reach the graphics card yet
    Rect part{0, 0, 1, 1};
    GpuState state = b.StateOf(texture, material, part);
    if (painting) part = {0, 0, 1, 1};
    size_t first = b.batches.indices.size();
    auto firstVertex = uint32_t(b.batches.vertices.size());
    for (auto& v : vertices)
        b.Add(toView.Apply(v.position), {part.x + v.uv.x * part.width, part.y + v.uv.y * part.height}, v.color * tint, !painting);
    for (size_t i = 0; i + 2 < triangles.size(); i += 3) {
        if (std::max({triangles[i], triangles[i + 1], triangles[i + 2]}) >= vertices.size()) continue;
        for (size_t k = 0; k < 3; ++k) b.batches.indices.push_back(firstVertex + triangles[i + k]);
    }
    b.Submit(GpuCommand::kDraw, state, first, b.ClipDepth());
}

}  // namespace engine
