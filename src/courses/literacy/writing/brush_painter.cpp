/*
 * Turns pointer positions into paint on a render target that a sprite, a mesh or a UI image
 * displays. Init has to come first: it copies the materials, creates missing targets and connects
 * them, and Drawing does nothing before that. Each call of Drawing finds the pen's place on the
 * canvas and joins it to the previous one, with a single shape or a row of stamps, until EndDraw
 * closes the stroke. Paint on the second target is also recorded as an area, which limits later
 * copying and clearing.
 */
#include "courses/literacy/writing/brush_painter.h"

#include "engine/gfx/mesh_view.h"
#include "engine/gfx/sprite_view.h"
#include "engine/ui/image.h"

SC_CLASS(BrushPainter, Component, paintType, useVectorGraphic, m_renderTexMipmap, m_sourceTex, m_renderTexWidth, m_renderTexHeight,
         m_penColor, m_canvasColor, brushScale, drawLerpDamp, m_isEraser, m_isUI, paintColorful, colorChangeRate, isAutoInit, isShowSource, penMat,
         canvasMat, canvasMat2, m_colliders, renderTexture, renderTexture2, Init, IsInited, Drawing, EndDraw, (ResetCanvas),
         (ResetCanvas, RenderTarget*), (ClickDraw, Vec2, Camera*, Texture*, float, engine::Material*, RenderTarget*), DrawRT2OtherRT,
         ClearCanvas, ShowScribbleComplete, ShowTexture, SpriteHitPoint2UV, IsErase, SetErase, GetSourceTex, SetSourceTex, GetPenColor,
         SetPenColor, SetRenderTexture, SetRenderTexture2)
SC_DEFAULTS(BrushPainter, Drawing, false, false)
SC_ALIAS("Painter", BrushPainter)

namespace {

// Blend factors, by the numbers that materials use for them.
enum Blend { kZero = 0, kOne = 1, kAlpha = 5, kRest = 10 };

void SetBlend(Material& material, Blend source, Blend target) {
    material.SetFloat("_BlendSrc", float(source));
    material.SetFloat("_BlendDst", float(target));
}

bool IsLine(PaintType type) { return type == PaintType::DrawLine || type == PaintType::DrawColorfulLine; }
Shared<Material> OwnCopy(const Shared<Material>& material) { return material ? material->Copy() : nullptr; }

}  // namespace

// ---------- Setting up

void BrushPainter::OnStart() {
    if (isAutoInit) Init();
}

void BrushPainter::Init() {
    if (m_inited) return;
    // This comes before m_inited is set, so Init can be called again once the materials are there.
    if (!penMat || !canvasMat) return LogError("Pen And CanvasMat is Null.");
    m_inited = true;
    // Painters may share material files, so each works on copies.
    penMat = OwnCopy(penMat);
    canvasMat = OwnCopy(canvasMat);
    canvasMat2 = OwnCopy(canvasMat2);
    // ResetCanvas may fill the canvas with this colour below, so it has to be read first.
    if (canvasMat->Has("_Color")) m_canvasColor = canvasMat->GetColor();
    bool isOverlay = paintType == PaintType::ScribbleOverlay;
    if (isOverlay && !canvasMat2) return LogError("canvasMat2 is Null.");

    if (!renderTexture) renderTexture = NewTarget();
    canvasMat->SetTexture(paintType == PaintType::Scribble ? "_RenderTex" : "_MainTex", renderTexture);
    if (paintType == PaintType::Scribble) canvasMat->SetTexture("_SourceTex", m_sourceTex);  // even if there is a `canvasMat2`
    if (isOverlay) {
        if (!renderTexture2) renderTexture2 = NewTarget();
        // While no area is recorded, this wipes the whole layer, including anything that a
        // supplied texture already held.
        ClearCanvas(renderTexture2.Get());
        canvasMat2->SetTexture("_RenderTex", renderTexture2);
        SetBlend(*penMat, kAlpha, kRest);
        // One and zero let the layer's pixels replace those of the canvas instead of mixing with
        // them.
        SetBlend(*canvasMat2, kOne, kZero);
    } else {
        ApplyEraser();
    }
    SetSourceTex(m_sourceTex);
    ShowCanvas();
    if (isShowSource) ShowTexture(m_sourceTex.Get());
    else ResetCanvas();
}

Shared<RenderTarget> BrushPainter::NewTarget() const { return Make<RenderTarget>(m_renderTexWidth, m_renderTexHeight, m_renderTexMipmap); }

void BrushPainter::ShowCanvas() {
    auto show = [&](auto* view) {
        view->sprite = Make<Sprite>(renderTexture);
        view->SetMaterial(canvasMat);
    };
    if (m_isUI) {
        if (auto* image = Get<Image>()) show(image);
        if (auto* image = Get<RawImage>()) {
            image->texture = renderTexture;
            image->SetMaterial(canvasMat);
        }
    } else if (auto* mesh = Get<MeshView>()) {
        // A mesh gets no sprite. The texture reaches it through canvasMat, to which Init has
        // attached it.
        mesh->SetMaterial(canvasMat);
    } else {
        show(GetOrAdd<SpriteView>());
    }
}

void BrushPainter::SetSourceTex(Shared<Texture> picture) {
    m_sourceTex = std::move(picture);
    if (auto& shows = canvasMat2 ? canvasMat2 : canvasMat) shows->SetTexture("_SourceTex", m_sourceTex);
}

void BrushPainter::SetRenderTexture(Shared<RenderTarget> target) {
    renderTexture = std::move(target);
    if (canvasMat) canvasMat->SetTexture("_RenderTex", renderTexture);
}
void BrushPainter::SetRenderTexture2(Shared<RenderTarget> target) {
    renderTexture2 = std::move(target);
    // The recorded area belonged to the old layer. Until something is painted on the new one,
    // ClearCanvas wipes it completely.
    layerPixels.reset();
    if (canvasMat2) canvasMat2->SetTexture("_RenderTex", renderTexture2);
}

void BrushPainter::SetErase(bool isEraser) {
    if (m_isEraser == isEraser) return;
    m_isEraser = isEraser;
    // Before Init, penMat may still be shared with other painters, so only the flag is stored and
    // the material is left alone.
    if (m_inited) ApplyEraser();
}

void BrushPainter::ApplyEraser() {
    penMat->SetFloat("_Cutoff", 0);
    if (IsLine(paintType)) penMat->SetFloat("_FactorA", m_isEraser ? 0 : 1);
    // The eraser adds nothing of its own and keeps the rest that the pen's alpha leaves: at an
    // alpha of 0.25, three quarters of the canvas remain.
    if (m_isEraser) return SetBlend(*penMat, kZero, kRest);
    SetBlend(*penMat, kAlpha, IsLine(paintType) ? kRest : paintType == PaintType::None ? kAlpha : kOne);
}

Material* BrushPainter::SetMat(Material* material, Color color, int blendSrc, int blendDst, float alpha, float cutoff) {
    SetBlend(*material, Blend(blendSrc), Blend(blendDst));
    material->SetColor("_Color", color);
    material->SetFloat("_Cutoff", cutoff);
    material->SetFloat("_Alpha", alpha);
    return material;
}

// ---------- Where the pen is

Vec2 BrushPainter::SpriteHitPoint2UV(Vec2 position, bool posIsInRectangle) const {
    if (!posIsInRectangle) position = object->ToLocal(position);
    Vec2 size{float(m_renderTexWidth), float(m_renderTexHeight)};
    if (m_isUI) return {position.x / size.x + object->GetRect().pivot.x, position.y / size.y + object->GetRect().pivot.y};
    // World units become pixels, and the origin is the middle of the canvas: on a width of 256, x
    // = 0.64 is 64 pixels, which gives 0.25 + 0.5 = 0.75. The UI case above is already in pixels
    // and starts from the pivot.
    return {kPixelsPerUnit * position.x / size.x + 0.5f, kPixelsPerUnit * position.y / size.y + 0.5f};
}

std::optional<Vec2> BrushPainter::FindUV(Vec2 position, Camera* camera, bool posIsInRectangle) {
    // A local point needs no camera, but this holds only without colliders. With them, the
    // position is taken as screen pixels.
    if (m_colliders.empty() && posIsInRectangle) return SpriteHitPoint2UV(position, true);
    if (!camera) return std::nullopt;
    Vec2 world = camera->ScreenToWorld(position);
    if (m_colliders.empty()) return SpriteHitPoint2UV(world, false);

    auto hits = CollidersAt(world, {.dimension = Dimension::Solid});
    // Leaving the colliders ends the stroke, so that coming back starts a new one instead of
    // drawing a line across the gap.
    if (hits.empty()) m_isDrawing = false;
    // Only the first hit counts: if it isn't one of the painter's own colliders, nothing is
    // painted.
    auto own = std::find_if(m_colliders.begin(), m_colliders.end(), [&](auto& c) { return !hits.empty() && c.Get() == hits.front(); });
    return own == m_colliders.end() ? std::nullopt : (*own)->TextureCoordinateAt(world);
}

Vec2 BrushPainter::PenSize() const {
    auto pen = penMat ? penMat->GetTexture() : nullptr;
    // Without a picture the pen is a square of 2 pixels, before scaling.
    return pen ? Vec2(float(pen->Width()), float(pen->Height())) * brushScale : Vec2(2, 2) * brushScale;
}

// ---------- Painting

void BrushPainter::ClickDraw(Vec2 position, const Stamp& stamp) {
    auto pen = stamp.pen ? stamp.pen : penMat ? penMat->GetTexture() : nullptr;
    auto material = stamp.material ? stamp.material : penMat;
    auto* target = stamp.target ? stamp.target : renderTexture.Get();
    auto uv = FindUV(position, stamp.camera ? stamp.camera : Camera::Main(), stamp.posIsInRectangle);
    if (!uv || !m_uv.Contains(*uv) || !pen || !material || !target) return;

    // The pen's colour goes to penMat only. A stamp that brings another material is drawn in that
    // material's colour.
    if (penMat) penMat->SetColor("_Color", m_penColor);
    Vec2 size = target->GetSize();
    // UVs count from the bottom and canvas pixels from the top, so y is turned over: 0.75 on a
    // height of 256 becomes 64.
    auto pixels = Rect::Around({uv->x * size.x, size.y - uv->y * size.y}, Vec2(float(pen->Width()), float(pen->Height())) * stamp.scale);
    Touch(*target, pixels);
    target->DrawTexture(pen.Get(), pixels, *material);
}

void BrushPainter::Drawing(Vec2 position, Camera* camera, RenderTarget* target, bool drawOutside, bool posIsInRectangle) {
    if (!m_inited || !target) return;
    auto uv = FindUV(position, camera, posIsInRectangle);
    if (!uv) return;
    Vec2 current(uv->x * float(m_renderTexWidth), (1 - uv->y) * float(m_renderTexHeight));
    Vec2 previous = m_isDrawing ? m_prevMousePosition : current;
    m_isDrawing = true;
    m_prevMousePosition = current;

    // This runs before the check for movement, so colours keep changing while the pen rests.
    ChooseColor();
    // Reaches compares brush rectangles in canvas pixels with this area, so it has to be set
    // before either way of drawing.
    m_uv = {0, 0, float(m_renderTexWidth), float(m_renderTexHeight)};
    // LerpDraw divides by this distance and VectorGraphicDraw takes its direction from the move,
    // so neither may get a move of length 0.
    if (Distance(current, previous) <= 0) return;
    if (useVectorGraphic) VectorGraphicDraw(*target, current, previous, drawOutside);
    else LerpDraw(*target, current, previous, drawOutside);
}

void BrushPainter::ChooseColor() {
    if (!IsLine(paintType)) return;
    if (paintType == PaintType::DrawColorfulLine && paintColorful.size() > 1) {
        float step = float(Time::Delta()) * colorChangeRate;
        // Each step covers a part of what is left, so the colour nears its goal gradually. At 50
        // frames a second and a rate of 1 the step is 0.02, and about 36 percent of the difference
        // remains when the next colour takes over.
        m_penColor = Lerp(m_penColor, paintColorful[m_colorfulIndex % paintColorful.size()], Clamp01(step));
        m_colorfulTime += step;
        if (m_colorfulTime > 1) {
            m_colorfulTime = 0;
            m_colorfulIndex = (m_colorfulIndex + 1) % paintColorful.size();
        }
    }
    penMat->SetColor("_Color", m_penColor);
}

bool BrushPainter::Reaches(const Rect& pixels) const { return Intersect(pixels, m_uv); }

void BrushPainter::LerpDraw(RenderTarget& target, Vec2 current, Vec2 previous, bool drawOutside) {
    Vec2 size = PenSize();
    float way = Distance(current, previous), step = std::min(size.x, size.y) * drawLerpDamp;
    // A step of 0 would keep the loop below from ending.
    if (step <= 0) step = way;  // a single stamp
    std::vector<Rect> stamps;
    // The end of the move gets no stamp, because the next move begins there. With a step of 10, a
    // move of 35 pixels is stamped at 0, 10, 20 and 30.
    for (float t = 0; t < way; t += step) {
        auto stamp = Rect::Around(Lerp(previous, current, t / way), size);
        if (!drawOutside && !Reaches(stamp)) continue;
        stamps.push_back(stamp);
        Touch(target, stamp);
    }
    if (!stamps.empty()) target.DrawTexture(penMat->GetTexture().Get(), stamps, *penMat);
}

// Draws two discs and the band between them.
void BrushPainter::VectorGraphicDraw(RenderTarget& target, Vec2 current, Vec2 previous, bool drawOutside) {
    constexpr int kCorners = 12;  // per quarter of a disc
    float radius = PenSize().x / 2;
    // Only the disc at the new end decides whether the move is drawn.
    if (!drawOutside && !Reaches({current.x - radius, current.y - radius, 2 * radius, 2 * radius})) return;
    Vec2 along = (current - previous).Normalized(), across(-along.y, along.x);
    std::vector<Vec2> strip;
    // Adds two points on opposite sides of the stroke. At a turn of -90 degrees both meet at the
    // rear tip of a disc, at 0 they are a full width apart, and at 90 they meet at the front tip.
    // The first loop opens the strip around the previous position and the second closes it around
    // the current one, so the band lies between their two pairs at 0.
    auto add = [&](Vec2 center, float turn) {
        Vec2 ahead = along * (std::sin(turn) * radius), aside = across * (std::cos(turn) * radius);
        strip.push_back(center + ahead + aside);
        strip.push_back(center + ahead - aside);
    };
    constexpr float kQuarter = std::numbers::pi_v<float> / 2;
    for (int i = -kCorners; i <= 0; ++i) add(previous, kQuarter * float(i) / kCorners);
    for (int i = 0; i <= kCorners; ++i) add(current, kQuarter * float(i) / kCorners);
    // The box around both ends also contains the band. One more pixel on each side leaves room for
    // the edge.
    for (Vec2 end : {previous, current}) Touch(target, Rect::Around(end, Vec2(2, 2) * (radius + 1)));
    target.DrawStrip(strip, {0.5f, 0.5f}, *penMat);
}

// ---------- Whole pictures

// Remembers which part of the layer was painted. Only that part has to be copied to the canvas and cleared.
void BrushPainter::Touch(const RenderTarget& target, const Rect& pixels) {
    if (&target != renderTexture2.Get()) return;
    // Including two opposite corners is enough to grow the box around the new rectangle.
    layerPixels = layerPixels ? layerPixels->Including(pixels.Min()).Including(pixels.Max()) : pixels;
}

static Rect Within(const Rect& r, Vec2 size) {
    Vec2 from(std::clamp(std::floor(r.x), 0.f, size.x), std::clamp(std::floor(r.y), 0.f, size.y));
    Vec2 to(std::clamp(std::ceil(r.Right()), 0.f, size.x), std::clamp(std::ceil(r.Top()), 0.f, size.y));
    return {from.x, from.y, to.x - from.x, to.y - from.y};
}

void BrushPainter::DrawRT2OtherRT(RenderTarget* source, RenderTarget* target, Material* material) {
    if (!source || !target) return;
    if (!material) material = penMat.Get();
    Vec2 size = source->GetSize();
    // Copying just the painted part is right only if the unpainted rest would leave the target
    // unchanged. That takes a cutoff above 0, which drops transparent pixels, and equal sizes, so
    // that the area means the same in both.
    bool leavesRest = source == renderTexture2.Get() && size == target->GetSize() && material->GetFloat("_Cutoff") > 0;
    if (!leavesRest) return target->DrawTexture(source, {0, 0, size.x, size.y}, *material);
    if (layerPixels) target->DrawPart(source, Within(*layerPixels, size), *material);
}

void BrushPainter::ClearCanvas(RenderTarget* target) {
    if (!target) return;
    // A missing record doesn't prove that the layer is empty, so it is wiped completely.
    if (target != renderTexture2.Get() || !layerPixels) return target->Clear(kClear);
    target->Clear(kClear, Within(*layerPixels, target->GetSize()));
    layerPixels.reset();
}

void BrushPainter::ResetCanvas(RenderTarget* target) {
    if (!target) return;
    // An eraser needs an opaque cover to remove, whereas a brush starts on a transparent canvas.
    if (m_isEraser) target->Clear(m_canvasColor.WithAlpha(1));
    else target->Clear(IsLine(paintType) ? kClear : m_canvasColor.WithAlpha(0));
}

void BrushPainter::ShowScribbleComplete() {
    if (IsLine(paintType) || !renderTexture) return;
    // A finished eraser has removed the whole cover, and a finished scribble shows the whole
    // source picture. Lines have no such final state.
    if (m_isEraser) renderTexture->Clear(m_canvasColor.WithAlpha(0));
    else ShowTexture(m_sourceTex.Get());
}

void BrushPainter::ShowTexture(Texture* picture) {
    if (picture && renderTexture) renderTexture->Copy(*picture);
}
