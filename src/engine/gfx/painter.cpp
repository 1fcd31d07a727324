/*
 * Turns drawing calls into a list of commands over shared vertex and index arrays, and draws them
 * only where the picture differs from the last one. `Begin` empties the lists and `SetView` has to
 * follow, because clips, spots and visibility tests use its matrix and area. The drawing functions
 * transform corners to view coordinates right away and append triangles, and a draw joins the
 * command before it if their states and clips are equal. Each addition is also hashed as a part,
 * and `End` compares these parts with those kept by the target to find the areas to redraw.
 */
#include "engine/gfx/painter.h"

#include <cstring>
#include <optional>

#include "engine/gfx/gpu_batches.h"
#include "engine/gfx/material.h"
#include "engine/gfx/render_target.h"

namespace engine {
namespace {

// Adding a half rounds to the nearest step, so 0.5 becomes 128. The value is clamped first because
// one above 1 wouldn't fit into the byte.
uint8_t ToByte(float f) { return uint8_t(Clamp01(f) * 255 + 0.5f); }

Shared<Texture> NewWhite() {
    auto texture = Make<Texture>(4, 4);
    texture->Fill(kWhite);
    return texture;
}
// Shares a texture with small pictures, so that plain areas need no draw call of their own.
Texture& White() {
    static auto* white = new Shared<Texture>(NewWhite());
    return **white;
}
// For uses that need a picture alone on the graphics card, where texture coordinates run over all
// of it. `White` is asked for with its part of a texture instead.
Texture& WhiteAlone() {
    static auto* white = new Shared<Texture>(NewWhite());
    return **white;
}

bool IsPainting(const Material* m) { return m && (m->Shader() == Shading::Brush || m->Shader() == Shading::Reveal); }

// Maps texture coordinates of a picture to the part of the texture that holds it. With a part of
// {0.5, 0, 0.25, 0.25}, the right half {0.5, 0, 0.5, 1} becomes {0.625, 0, 0.125, 0.25}.
Rect Inside(const Rect& part, const Rect& uv) {
    return {part.x + uv.x * part.width, part.y + uv.y * part.height, uv.width * part.width, uv.height * part.height};
}

// A hash of everything that decides how something looks.
struct Looks {
    uint64_t number = 0;

    void Add(uint64_t value) {
        // The result depends on the order of the values. A multiplication carries bits only
        // upwards, so the shift brings the high ones back down, where they affect the next step.
        number = (number ^ value) * 0x9E3779B97F4A7C15u;
        number ^= number >> 32;
    }
    template <class T> void Add(const T* things, size_t count) {
        auto* bytes = reinterpret_cast<const char*>(things);
        size_t size = count * sizeof(T);
        for (size_t i = 0; i < size; i += 8) {
            // Starts at zero because the last piece may be shorter than eight bytes: 12 bytes give
            // one full word and one whose other half is zero.
            uint64_t word = 0;
            std::memcpy(&word, bytes + i, std::min<size_t>(8, size - i));
            Add(word);
        }
    }
};

// Rounds position and size separately, so that an area keeps its size wherever it lies: x 0.4 with
// width 10.4 gives 0 to 10, while rounding the right edge itself would give 11.
PixelArea ToPixels(const Rect& r) {
    return {int(std::lround(r.x)), int(std::lround(r.y)), int(std::lround(r.x) + std::lround(r.width)),
            int(std::lround(r.y) + std::lround(r.height))};
}

}  // namespace

struct Painter::Batcher {
    // The area in which the current clip lets things be drawn.
    struct Opening {
        PixelArea pixels;
        int depth = 0;  // number of turned clip areas around it
    };

    GpuBatches batches;
    PictureParts parts;
    Looks pictures;  // hash of those used by the part that is being added
    // Null while no picture is being drawn. `AddPart` reads it, so nothing can be submitted
    // outside of `Begin` and `End`.
    RenderTarget* target = nullptr;
    Affine view;
    Rect part;
    const Clip* clip = nullptr;
    Opening opening;
    GpuState litBy;  // the spot and its cookie
    Looks light;
    bool culls = true;
    bool isOpaque = false;  // of the last state's main texture
    Vec2 mipmapped;         // that texture's size, if it has mipmaps
    int calls = 0;

    void Use(GpuState& state, int slot, const GpuPicture& picture) {
        state.textures[slot] = picture.name;
        pictures.Add(picture.version);
        if (slot < 2) state.premultiplied[slot] = picture.isPremultiplied;
        if (slot == GpuState::kMain) state.usesMipmaps = picture.mipmapped.x > 0;
    }

    // Sets `place` to the part of the main texture in which the picture lies.
    GpuState StateOf(Texture* texture, const Material* material, Rect& place) {
        GpuState state;
        pictures = {};
        // Lit things start from the state and the hash that `SetSpot` prepared, so a change of the
        // light also counts as a change of each thing it falls on.
        if (material && material->Shader() == Shading::Lit) {
            state = litBy;
            pictures = light;
        }
        if (!IsPainting(material)) {
            auto picture = (texture ? *texture : White()).OnGpu();
            place = picture.part;
            // Left for the caller to read right after this call. Painting materials don't set
            // these two, so they still hold the values of an earlier texture then.
            isOpaque = picture.isOpaque;
            mipmapped = picture.mipmapped;
            Use(state, GpuState::kMain, picture);
            return state;
        }
        // Painting shaders get each picture alone and use texture coordinates as they are, so
        // `place` isn't set for them. A missing picture is replaced by white.
        auto use = [&](int slot, Texture* picture) { Use(state, slot, (picture ? *picture : WhiteAlone()).AloneOnGpu()); };
        state.shading = int(material->Shader());
        use(GpuState::kMain, texture ? texture : material->GetTexture().Get());
        use(GpuState::kSource, material->GetTexture("_SourceTex"));
        use(GpuState::kPainted, material->GetTexture("_RenderTex"));
        use(GpuState::kMask, material->GetTexture("_MaskTex"));
        state.blendSource = int(material->GetFloat("_BlendSrc"));
        state.blendTarget = int(material->GetFloat("_BlendDst"));
        // A negative factor for alpha means that alpha is blended like the colours.
        state.blendSourceAlpha = material->GetFloat("_FactorA") < 0 ? state.blendSource : int(material->GetFloat("_FactorA"));
        state.cull = culls ? int(material->GetFloat("_CullMode")) : 0;
        state.cutoff = material->GetFloat("_Cutoff");
        return state;
    }

    // Mipmaps are used only where they show, since software renderers take twice as long with them. `edge` and `side`
    // are two edges of the picture as it is drawn, `edgeUv` and `sideUv` the same edges in the texture.
    bool IsShrunk(Vec2 edge, Vec2 edgeUv, Vec2 side, Vec2 sideUv) const {
        constexpr float kMost = 1.41f;  // from here on the first mipmap is the nearest one
        auto texelsPerPixel = [&](Vec2 view, Vec2 uv) {
            // The view is 2 wide and high, hence the halves. In a part 800 pixels wide, an edge of
            // 0.32 covers 128 pixels; if it shows all 256 texels of a texture, that makes 2 texels
            // per pixel, enough for mipmaps. The lower limit in the division covers edges without
            // length.
            float pixels = Vec2(view.x * part.width / 2, view.y * part.height / 2).Length();
            return Vec2(uv.x * mipmapped.x, uv.y * mipmapped.y).Length() / std::max(pixels, 1e-3f);
        };
        return mipmapped.x > 0 && std::max(texelsPerPixel(edge, edgeUv), texelsPerPixel(side, sideUv)) > kMost;
    }

    // Large enough for a draw call of its own, if it is drawn faster that way. `place` is in view coordinates.
    bool IsLarge(const Rect& place) const { return place.width * place.height * part.width * part.height / 4 > 256 * 256; }

    // The factor for vertex colours.
    static Color Tint(const Material* material, const Color& color) {
        if (!material) return color;
        Color own = material->color;
        if (IsPainting(material)) own.a *= material->GetFloat("_Alpha");
        return color * own;
    }

    uint32_t Add(Vec2 place, Vec2 uv, const Color& c, bool premultiply) {
        // Alpha itself is never multiplied: {1, 0.5, 0} with alpha 0.5 is stored as 128, 64, 0,
        // 128. Painting materials get their colours straight.
        float f = premultiply ? c.a : 1;
        batches.vertices.push_back({place.x, place.y, uv.x, uv.y, {ToByte(c.r * f), ToByte(c.g * f), ToByte(c.b * f), ToByte(c.a)}});
        return uint32_t(batches.vertices.size() - 1);
    }
    struct Place {
        size_t vertex, index;
    };
    Place End() const { return {batches.vertices.size(), batches.indices.size()}; }

    // Corners go from the lower left to the upper left, upper right and lower right of the
    // picture. Both triangles share the diagonal from the first to the third, so another order
    // would twist picture and shape.
    void AddQuad(const Quad& q, const Rect& uv, const Color& c, bool premultiply) {
        uint32_t first = Add(q[0], uv.Min(), c, premultiply);
        Add(q[1], {uv.x, uv.Top()}, c, premultiply);
        Add(q[2], uv.Max(), c, premultiply);
        Add(q[3], {uv.Right(), uv.y}, c, premultiply);
        for (uint32_t i : {0, 1, 2, 0, 2, 3}) batches.indices.push_back(first + i);
    }

    // Pixels that the vertices since `first` can reach.
    PixelArea ReachSince(size_t first) const {
        // Starts with the edges swapped, so that the first vertex sets them. Clamping cuts off
        // what lies outside the view, and rounding outwards includes pixels that are only touched,
        // which would otherwise keep their old content.
        float left = 1, bottom = 1, right = -1, top = -1;
        for (size_t i = first; i < batches.vertices.size(); ++i) {
            auto& v = batches.vertices[i];
            left = std::min(left, v.x);
            bottom = std::min(bottom, v.y);
            right = std::max(right, v.x);
            top = std::max(top, v.y);
        }
        auto x = [&](float inView) { return part.x + (Clamp01(inView / 2 + 0.5f)) * part.width; };
        auto y = [&](float inView) { return part.y + (Clamp01(inView / 2 + 0.5f)) * part.height; };
        return {int(std::floor(x(left))), int(std::floor(y(bottom))), int(std::ceil(x(right))), int(std::ceil(y(top)))};
    }

    // Expects `pictures` to be that of this part, so no other `StateOf` may come between. The
    // indices are hashed relative to the first vertex: the same quad gets the same number whether
    // its vertices begin at 40 or at 44, and something added before it doesn't make it look
    // changed.
    void AddPart(const GpuCommand& command, Place first) {
        Looks looks = pictures;
        looks.Add(uint64_t(command.kind) << 32 | uint64_t(command.clipDepth));
        looks.Add(&command.inside, 1);
        looks.Add(&command.color, 1);
        looks.Add(&command.state, 1);
        for (size_t i = first.index; i < batches.indices.size(); ++i) looks.Add(batches.indices[i] - first.vertex);
        // The second number leaves out the positions and colours of the vertices, so a part that
        // has only moved can be recognised. Texture coordinates count only if the target has a
        // tolerance.
        Looks shape = looks;
        if (target->stillParts.tolerance > 0)
            for (auto& vertex : std::span(batches.vertices).subspan(first.vertex)) shape.Add(&vertex.u, 2);
        looks.Add(batches.vertices.data() + first.vertex, batches.vertices.size() - first.vertex);
        parts.push_back({looks.number, command.inside.Overlap(command.reach), shape.number});
        batches.partEnds.push_back(uint32_t(batches.indices.size()));
        batches.partVertices.push_back(uint32_t(batches.vertices.size()));
    }
    void AddCommand(GpuCommand command) {
        // `AddPart` has to come first, since the part it has just appended is the one this command
        // begins with. The end is exclusive.
        command.endPart = uint32_t(parts.size());
        command.firstPart = command.endPart - 1;
        batches.commands.push_back(command);
    }

    // Makes the triangles added since `first` a part of the picture. They join the last command if they can be drawn in the
    // same call.
    void Submit(GpuCommand::Kind kind, const GpuState& state, Place first, const Opening& o) {
        auto count = uint32_t(batches.indices.size() - first.index);
        if (!count) return;
        GpuCommand command{.kind = kind, .firstIndex = uint32_t(first.index), .indexCount = count, .inside = o.pixels,
                           .reach = ReachSince(first.vertex), .clipDepth = o.depth, .state = state};
        AddPart(command, first);
        // Only the last command is tried: joining an earlier one would draw this under things that
        // were submitted before it. The indices follow directly on those of that command, so a
        // larger count is enough. The part stays separate, so that a change in one of the joined
        // things doesn't redraw the others.
        if (kind == GpuCommand::kDraw && !batches.commands.empty()) {
            auto& last = batches.commands.back();
            if (last.kind == kind && last.clipDepth == o.depth && last.inside == o.pixels && last.state == state) {
                last.indexCount += count;
                last.endPart = uint32_t(parts.size());
                last.reach = last.reach.Including(command.reach);
                return;
            }
        }
        AddCommand(command);
    }
    void Submit(const GpuCommand& command) {
        // Views and clears show no texture. Without this, the pictures of the previous draw would
        // get into their hash.
        pictures = {};
        AddPart(command, End());
        AddCommand(command);
    }

    // The pixels whose centres lie in an upright area; none for a turned one.
    std::optional<PixelArea> UprightArea(const Clip& c) const {
        constexpr float kStep = 1 / 256.f;  // the precision of graphics cards
        // From view coordinates to pixels: -1 becomes the left or lower edge of the part, 1 the
        // opposite one.
        Quad q = Apply(Affine{part.width / 2, 0, 0, part.height / 2, part.x + part.width / 2, part.y + part.height / 2} * view, c.corners);
        auto differ = [](float a, float b) { return std::abs(a - b) > kStep; };
        // The first two corners must share x and the first and last y, likewise the opposite
        // pairs. A quarter turn therefore counts as turned, although its edges are straight.
        if (differ(q[0].x, q[1].x) || differ(q[2].x, q[3].x) || differ(q[0].y, q[3].y) || differ(q[1].y, q[2].y)) return {};
        Rect r = Bounds(q);
        // Finds the first pixel whose centre is at or beyond the edge: 10.5 gives 10, 10.6 gives
        // 11. The right and top results are exclusive, so areas that touch share no pixel.
        // Rounding to steps first keeps 10.50001 from becoming 11, and the clamp keeps huge clips
        // within the range of int.
        auto first = [](float edge) { return int(std::ceil(std::round(std::clamp(edge, -1e5f, 1e5f) / kStep) * kStep - 0.5f)); };
        return PixelArea{first(r.x), first(r.y), first(r.Right()), first(r.Top())};
    }
    // Turned areas are counted in the stencil; upright ones only cut the pixel area.
    Opening OpeningOf(const Clip* c) const {
        if (!c) return {ToPixels(part)};
        Opening o = OpeningOf(c->outer);
        if (auto area = UprightArea(*c)) o.pixels = o.pixels.Overlap(*area);
        else ++o.depth;
        return o;
    }
    void DrawClip(const Clip& c, bool in) {
        if (UprightArea(c)) return;
        Rect place;
        GpuState state = StateOf(nullptr, nullptr, place);
        Place first = End();
        AddQuad(Apply(view, c.corners), place, kWhite, true);
        Opening o = OpeningOf(&c);
        // The quad is drawn at the depth that holds at that moment. For a single turned clip that
        // is 0 on the way in, when only the areas around it count, and 1 on the way out, when it
        // counts itself.
        if (in) --o.depth;
        Submit(in ? GpuCommand::kClipIn : GpuCommand::kClipOut, state, first, o);
    }
};

Painter::Painter() : batcher(std::make_unique<Batcher>()) {}
Painter::~Painter() = default;
Painter& Painter::Get() {
    static auto* painter = new Painter;
    return *painter;
}
float Painter::PixelSize() const {
    // A world unit upwards, measured in pixels. If the view shows 10 units in 600 pixels, its
    // length is 0.2 in the view, which makes 60 pixels and a result of 1/60.
    float pixels = batcher->view.ApplyVector({0, 1}).Length() * batcher->part.height / 2;
    return pixels > 0 ? 1 / pixels : 0;
}
bool Painter::Shows(const Quad& corners) const {
    return Bounds(Apply(batcher->view, corners)).Overlaps({-1, -1, 2, 2});
}
int Painter::DrawCalls() const { return batcher->calls; }

void Painter::Begin(RenderTarget& picture, Use use) {
    FreeGpuLeftovers();
    auto& b = *batcher;
    // All pictures share one batcher, so a second one would empty the lists of the first.
    if (b.target) throw std::logic_error("a picture is being drawn already");
    b.target = &picture;
    b.culls = use == Use::Scene;
    b.batches.Empty();
    b.parts.clear();
    b.clip = nullptr;
    b.litBy = {};
    alpha = 1;
    usual = nullptr;
}

bool Painter::End() {
    // Must come before the target is taken away, because leaving turned clips still submits
    // commands.
    SetClip(nullptr);
    auto& b = *batcher;
    auto& target = *std::exchange(b.target, nullptr);
    // Only a picture that begins with a full clear depends on nothing but its parts.
    auto& commands = b.batches.commands;
    PixelArea whole{0, 0, target.Width(), target.Height()};
    // The first command comes from `SetView`, so this looks for a view of the whole picture with a
    // clear right after it. All other pictures are drawn in full.
    bool fromEmpty = commands.size() > 1 && commands[1].kind == GpuCommand::kClear && commands[0].inside == whole;
    std::vector<PixelArea> areas{whole};
    b.batches.width = whole.right;
    b.batches.height = whole.top;
    if (fromEmpty) target.stillParts.Hold(target.Parts(), b.parts, b.batches);
    // If the target has no parts to compare with, the list keeps the whole picture.
    if (fromEmpty && !target.Parts().empty()) areas = ChangedAreas(target.Parts(), b.parts);
    if (areas.empty()) {
        target.StoodStill();
        return false;
    }
    auto& ground = target.ground;
    if (fromEmpty) ground.Follow(target.Parts(), b.parts, b.batches, target.Width(), target.Height());
    else ground.Forget();
    // Parts that the ground already holds are taken from its picture, and drawing starts after
    // them.
    b.calls = b.batches.Draw(target, areas, {.first = ground.PartCount()}, ground.PartCount() ? ground.Picture().Get() : nullptr);
    for (auto& area : areas) Add(target.unseen, area);
    // A picture that builds on older content hands over no parts, since equal parts wouldn't mean
    // an equal result.
    target.WasDrawn(fromEmpty ? b.parts : PictureParts(), fromEmpty);
    return true;
}

void Painter::SetView(const Affine& view, const Rect& part) {
    // Before the view changes: a turned clip has to be left with the same matrix it was entered
    // with, or its quad would cover other pixels.
    SetClip(nullptr);
    batcher->view = view;
    batcher->part = part;
    batcher->opening = batcher->OpeningOf(nullptr);
    PixelArea pixels = batcher->opening.pixels;
    batcher->Submit({.kind = GpuCommand::kView, .inside = pixels, .reach = pixels});
}

void Painter::Clear(const Color& c) {
    Color premultiplied{c.r * c.a, c.g * c.a, c.b * c.a, c.a};
    PixelArea pixels = batcher->opening.pixels;
    batcher->Submit({.kind = GpuCommand::kClear, .inside = pixels, .reach = pixels, .color = premultiplied});
}

void Painter::SetSpot(const Spot& spot) {
    auto& b = *batcher;
    // From pixels to view coordinates. In a part that begins at 100 and is 800 wide, pixel 500
    // becomes 0.
    Affine toView = Affine{2 / b.part.width, 0, 0, 2 / b.part.height, -1 - 2 * b.part.x / b.part.width, -1 - 2 * b.part.y / b.part.height};
    Affine toUnitSquare{0.5f, 0, 0, 0.5f, 0.5f, 0.5f};
    // The index is the size before the spot is appended below.
    b.litBy = {.shading = int(Shading::Lit), .spot = int(b.batches.spots.size())};
    b.pictures = {};
    b.Use(b.litBy, GpuState::kSource, (spot.cookie ? *spot.cookie : WhiteAlone()).AloneOnGpu());
    // Read from the right: pixel, view, world, square of the spot, and at last 0…1 for the cookie.
    // The current view is built in, which is why `SetView` has to come first.
    b.batches.spots.push_back({toUnitSquare * spot.place.Inverse() * b.view.Inverse() * toView, spot.rest});
    b.light = b.pictures;
    // The state only holds the index of the spot, which stays the same when the spot moves, so its
    // values are hashed as well.
    b.light.Add(&b.batches.spots.back(), 1);
}

void Painter::SetClip(const Clip* wanted) {
    auto& b = *batcher;
    // Clips are compared by address and kept as pointers, so one must stay alive and unchanged
    // until another is set.
    if (wanted == b.clip) return;
    auto isOuter = [](const Clip* c, const Clip* of) {
        while (of && of != c) of = of->outer;
        return of == c;
    };
    // Leaves clips from the inside out until one is reached that also surrounds the wanted one,
    // then enters the rest from the outside in. From B in A to C in A, only B is left and C
    // entered. The order matters because each depth counts the areas around it.
    while (b.clip && !isOuter(b.clip, wanted)) {
        b.DrawClip(*b.clip, false);
        b.clip = b.clip->outer;
    }
    std::vector<const Clip*> inner;
    for (auto* c = wanted; c != b.clip; c = c->outer) inner.push_back(c);
    for (auto c = inner.rbegin(); c != inner.rend(); ++c) b.DrawClip(**c, true);
    b.clip = wanted;
    b.opening = b.OpeningOf(wanted);
}

void Painter::DrawQuad(Texture* texture, const Quad& corners, const Rect& uv, const Color& color, const Material* material) {
    auto& b = *batcher;
    if (!material) material = usual;
    Color tint = b.Tint(material, color.WithAlpha(color.a * alpha));
    bool painting = IsPainting(material);
    // Painting materials go on even with alpha 0, since their own blend factors decide what they
    // do to the picture.
    if (tint.a <= 0 && !painting) return;
    Quad place = Apply(b.view, corners);
    if (!Bounds(place).Overlaps({-1, -1, 2, 2})) return;
    Rect part;
    GpuState state = b.StateOf(texture, material, part);
    if (!painting && b.isOpaque && tint.a >= 1) state.blendTarget = 0;  // for backgrounds, since blending takes longer
    // The flag is part of the state, and draws that differ in it can't join. So it is set only if
    // the texture holds nothing else or the quad is large enough for its own call.
    if (part == Rect{0, 0, 1, 1} || b.IsLarge(Bounds(place))) state.isTinted = tint != kWhite;
    if (!painting) state.usesMipmaps = b.IsShrunk(place[1] - place[0], {0, uv.height}, place[2] - place[1], {uv.width, 0});
    auto first = b.End();
    b.AddQuad(place, painting ? uv : Inside(part, uv), tint, !painting);
    b.Submit(GpuCommand::kDraw, state, first, b.opening);
}

// Tests the bounds of all vertices, so a mesh may pass although none of its triangles is in view.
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
    // Four vertices are taken as a quad in the order of `AddQuad`, whose first three give two
    // edges. Other meshes use mipmaps whenever the texture has them.
    if (painting) part = {0, 0, 1, 1};
    else if (vertices.size() == 4)
        state.usesMipmaps = b.IsShrunk(toView.ApplyVector(vertices[1].position - vertices[0].position), vertices[1].uv - vertices[0].uv,
                                       toView.ApplyVector(vertices[2].position - vertices[1].position), vertices[2].uv - vertices[1].uv);
    if (part == Rect{0, 0, 1, 1}) state.isTinted = tint != kWhite || std::ranges::any_of(vertices, [](auto& v) { return v.color != kWhite; });
    auto first = b.End();
    for (auto& v : vertices)
        b.Add(toView.Apply(v.position), {part.x + v.uv.x * part.width, part.y + v.uv.y * part.height}, v.color * tint, !painting);
    // An incomplete triangle at the end is ignored: 7 indices make 2 triangles. One with an index
    // beyond the vertices is skipped whole, as it would reach into vertices of other things in the
    // shared array.
    for (size_t i = 0; i + 2 < triangles.size(); i += 3) {
        if (std::max({triangles[i], triangles[i + 1], triangles[i + 2]}) >= vertices.size()) continue;
        for (size_t k = 0; k < 3; ++k) b.batches.indices.push_back(uint32_t(first.vertex) + triangles[i + k]);
    }
    b.Submit(GpuCommand::kDraw, state, first, b.opening);
}

}  // namespace engine
