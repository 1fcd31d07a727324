/*
 * Offers several ways to paint with the pointer: a canvas that builds its own materials, a board
 * with bars for pens and colours, a card to scratch, pictures to reveal or colour, a turning model
 * and a quad that fits its canvas. Where a `BrushPainter` does the drawing, holding the pointer
 * adds to the stroke and lifting it calls `EndDraw`, so that the next stroke isn't joined to this
 * one. `ScribbleImage` and `PaintingOnPicture` paint on a separate layer, merge it into the
 * picture and clear it.
 */
#include "courses/literacy/writing/painting_boards.h"

#include <fmt/format.h>

#include "engine/input/input.h"
#include "engine/ui/canvas.h"

SC_CLASS(RenderTexturePainter, BrushPainter, useSourceTexSize, m_canvasWidth, m_canvasHeight, m_SortingOrder, penTex, m_maskTex, SetPenTex,
         GetSourceTexture, SetSourceTexture, GetMaskTexture, SetMaskTexture, GetCanvasColor, SetCanvasColor, GetCanvasAlpha, SetCanvasAlpha,
         GetCanvasWidth, SetCanvasWidth, GetCanvasHeight, SetCanvasHeight, GetSortingOrder, SetSortingOrder)
SC_CLASS(PenSetting, Component, isColorful, isRawImg)
SC_CLASS(PaintingBoard, Component, painterCanvas, leftBar, rightBar, isColorfulBar, isEarseBar, penScaleBar, penAlphaBar, penLerp,
         OnClickClearCanvas)
SC_ALIAS("GameViewController", PaintingBoard)
SC_ALIAS("PaintCanvas2Controller", PaintingBoard)
SC_ALIAS("PaintCanvas2UIController", PaintingBoard)
SC_CLASS(ScratchCard, Component, painter, proChecker, proBar, proTex, OnClickReset)
SC_ALIAS("EarseController", ScratchCard)
SC_ALIAS("Earse2Controller", ScratchCard)
SC_ALIAS("PaintCompleteChecker", PainterProgressChecker)
SC_ALIAS("ScribbleCheckData", PainterCheckData)
SC_CLASS(ScribbleImage, Component, painter, tempPainter, ChangeScribbleTexture)
SC_ALIAS("ScribbleImageController", ScribbleImage)
SC_ALIAS("ScribbleImage2Controller", ScribbleImage)
SC_CLASS(PaintingOnPicture, Component, painterCanvas, rawImg, drawOtherRtMat, penAlpha, penColor)
SC_ALIAS("PainterCanva2Controller2", PaintingOnPicture)
SC_CLASS(TurningFigure, Component, map, pen, penScale, drawMat, color)
SC_ALIAS("Paint3DController", TurningFigure)
SC_CLASS(ResizePainterQuad, Component, mesh)

namespace {

// A canvas in the UI expects local points, one in the scene expects screen pixels.
Vec2 FingerFor(const BrushPainter& painter) {
    Vec2 finger = Input::PointerPosition();
    return painter.m_isUI ? painter.object->ToLocal(ToPixels(*painter.object).Inverse().Apply(finger)) : finger;
}
void FollowFinger(BrushPainter& painter, RenderTarget* layer) {
    painter.Drawing(FingerFor(painter), Camera::Main(), layer, false, painter.m_isUI);
}

}  // namespace

// ---------- RenderTexturePainter

void RenderTexturePainter::Init() {
    if (IsInited()) return;
    struct Look {
        PaintType type;
        const char* canvasShader;
        int canvasSource;  // source blend factor; the destination factor is always 10
        float canvasCutoff, penCutoff;
    };
    static constexpr Look kLooks[] = {
        {PaintType::Scribble, "Paint/Reveal", 5, 0.02f, 0.01f}, {PaintType::DrawLine, "Paint/Brush", 1, 0, 0},
        {PaintType::DrawColorfulLine, "Paint/Brush", 1, 0, 0},  {PaintType::None, "Paint/Brush", 5, 0.02f, 0.01f}};
    auto* look = std::ranges::find(kLooks, paintType, &Look::type);
    // A type without a row in the table stops here, before any size is changed or material is
    // made.
    if (look == std::end(kLooks)) return LogError(object->Path() + ": this painter can't paint a ScribbleOverlay");
    // The picture's size has to be taken before the texture sizes are copied from the canvas
    // below.
    if (auto source = GetSourceTex(); useSourceTexSize && source) {
        m_canvasWidth = source->Width();
        m_canvasHeight = source->Height();
    }
    m_renderTexWidth = m_canvasWidth;
    m_renderTexHeight = m_canvasHeight;
    canvasMat = Make<Material>(look->canvasShader);
    // In the table, a source factor of 1 marks the two line types. They get a white tint and, at
    // the end, a white canvas colour, whatever the scene has set.
    bool isLine = look->canvasSource == 1;
    SetMat(canvasMat.Get(), isLine ? kWhite : m_canvasColor.WithAlpha(1), look->canvasSource, 10, 1, look->canvasCutoff);
    if (m_maskTex) canvasMat->SetTexture("_MaskTex", m_maskTex);
    penMat = Make<Material>("Paint/Brush");
    SetMat(penMat.Get(), m_penColor, 5, 10, 1, look->penCutoff);
    penMat->SetTexture("_MainTex", penTex);
    // Chosen now but stored only after `BrushPainter::Init`, which therefore still runs with the
    // colour from the scene.
    Color empty = isLine ? kWhite : m_canvasColor;
    BrushPainter::Init();
    m_canvasColor = empty;
    SetSortingOrder(m_SortingOrder);
}

void RenderTexturePainter::SetPenTex(Shared<Texture> pen) {
    penTex = std::move(pen);
    // Before `Init` there is no material yet. The texture is kept in `penTex`, and `Init` hands it
    // over; the mask below works the same way.
    if (penMat) penMat->SetTexture("_MainTex", penTex);
}
void RenderTexturePainter::SetMaskTexture(Shared<Texture> mask) {
    m_maskTex = std::move(mask);
    if (canvasMat) canvasMat->SetTexture("_MaskTex", m_maskTex);
}
void RenderTexturePainter::SetCanvasColor(Color color) {
    m_canvasColor = color;
    TintCanvas();
}
void RenderTexturePainter::SetCanvasAlpha(float alpha) {
    m_canvasColor.a = alpha;
    // The material has to know the new alpha before `TintCanvas`, which reads it back from there.
    if (canvasMat) canvasMat->SetFloat("_Alpha", alpha);
    TintCanvas();
}
// An empty canvas is transparent, but paint on it is visible. Colours that are added to the background fade with the canvas.
void RenderTexturePainter::TintCanvas() {
    if (!canvasMat) return;
    // With a red of 0.8 and an alpha of 0.5, a source factor of 1 gives a tint of 0.4, while other
    // factors leave it at 0.8.
    float part = canvasMat->GetFloat("_BlendSrc") == 1 ? canvasMat->GetFloat("_Alpha") : 1;
    canvasMat->SetColor("_Color", {m_canvasColor.r * part, m_canvasColor.g * part, m_canvasColor.b * part, 1});
}
void RenderTexturePainter::SetSortingOrder(int order) {
    m_SortingOrder = order;
    if (auto* view = Get<Drawable>(); view && !m_isUI) view->sortingOrder = order;
}
void RenderTexturePainter::Resize(int width, int height) {
    // Sizes below 2 pixels are ignored, and so is the current size, which would otherwise break
    // off a running stroke for nothing.
    if (width < 2 || height < 2 || (width == m_canvasWidth && height == m_canvasHeight)) return;
    m_renderTexWidth = m_canvasWidth = width;
    m_renderTexHeight = m_canvasHeight = height;
    EndDraw();  // the last position no longer matches the resized canvas
    if (renderTexture) renderTexture->Resize(width, height);
}

// ---------- PaintingBoard

void PaintingBoard::OnClickClearCanvas() { painterCanvas->ClearCanvas(painterCanvas->renderTexture.Get()); }

// Reads the bars at each press, so a change takes effect with the next stroke and not in the
// middle of one. A bar that the scene lacks leaves the painter's value alone, except that without
// the switches for colourful lines and erasing both are off.
void PaintingBoard::TakePen() {
    auto& painter = *painterCanvas;
    bool isRaw = false;
    if (auto* pen = leftBar ? leftBar->Chosen() : nullptr) {
        if (auto* picture = pen->object->GetBelow<Image>(); picture && picture->sprite) painter.penMat->SetTexture("_MainTex", picture->sprite->texture);
        auto* setting = pen->Get<PenSetting>();
        isRaw = setting && setting->isRawImg;
    }
    bool isColorful = isColorfulBar && isColorfulBar->IsOn();
    auto* color = rightBar ? rightBar->Chosen() : nullptr;
    // A raw picture is painted with white even if a colour is chosen. In colourful mode the chosen
    // colour is passed over, and the pen colour stays as it was.
    if (isRaw) painter.m_penColor = kWhite;
    else if (color && !isColorful) painter.m_penColor = color->Need<Image>()->color;
    painter.paintType = isColorful ? PaintType::DrawColorfulLine : PaintType::DrawLine;
    if (penScaleBar) painter.brushScale = penScaleBar->Value();
    if (penLerp) painter.drawLerpDamp = penLerp->Value();
    if (penAlphaBar) painter.penMat->SetFloat("_Alpha", penAlphaBar->Value());
    painter.SetErase(isEarseBar && isEarseBar->IsOn());
}

void PaintingBoard::OnFrame() {
    if (!painterCanvas->IsInited()) return;
    if (Input::PointerWentDown()) {
        TakePen();
        isMouseDown = true;
        painterCanvas->ClickDraw(FingerFor(*painterCanvas), {.scale = painterCanvas->brushScale, .posIsInRectangle = painterCanvas->m_isUI});
    }
    // `isMouseDown` ensures that a pointer already held when the painter became ready paints
    // nothing until it is pressed anew.
    if (Input::PointerIsHeld() && isMouseDown) FollowFinger(*painterCanvas, painterCanvas->renderTexture.Get());
    // `exchange` clears the flag and returns its old value, so a release without a press of its
    // own ends nothing. It is evaluated only when the pointer goes up.
    if (Input::PointerWentUp() && std::exchange(isMouseDown, false)) painterCanvas->EndDraw();
}

// ---------- ScratchCard

void ScratchCard::OnStart() {
    if (!painter) painter = Get<BrushPainter>();
    if (!proChecker) proChecker = Get<PainterProgressChecker>();
    // The card starts in the same state as after a reset: fully covered, with no progress.
    OnClickReset();
}

void ScratchCard::ShowProgress(float part) {
    constexpr float kWholeBar = 300;
    // A part of 0.25 makes the bar 75 wide and shows 25 percent in the text. The height stays as
    // the scene has it.
    if (proBar) proBar->object->SetSize({part * kWholeBar, proBar->object->Size().y});
    if (proTex) proTex->text = fmt::format("Progress:{}%", part * 100);
}

void ScratchCard::OnClickReset() {
    // Erasing has to be off while the whole picture is painted, and on again afterwards so that
    // the pen takes it away.
    painter->SetErase(false);
    painter->ShowScribbleComplete();
    proChecker->Reset();
    painter->SetErase(true);
    ShowProgress(0);
}

void ScratchCard::OnFrame() {
    Vec2 finger = Input::PointerPosition();
    if (Input::PointerIsHeld()) {
        painter->Drawing(finger, Camera::Main(), painter->renderTexture.Get(), true);
        proChecker->Drawing(finger);
        ShowProgress(proChecker->GetProgress());
    }
    if (Input::PointerWentUp()) {
        // Both forget the last position. If only one did, its next stroke would start alone while
        // the other drew or counted a line across the gap.
        painter->EndDraw();
        proChecker->EndDraw();
    }
}

// ---------- ScribbleImage

void ScribbleImage::OnStart() {
    if (!painter) painter = Get<BrushPainter>();
    painter->Init();
    if (!tempPainter) return;
    tempPainter->Init();
    // The layer replaces what is below it instead of blending.
    tempPainter->canvasMat->SetFloat("_BlendSrc", 1);
    tempPainter->canvasMat->SetFloat("_BlendDst", 0);
}

void ScribbleImage::OnFrame() {
    auto& brush = tempPainter ? *tempPainter : *painter;
    if (Input::PointerWentDown()) {
        isMouseDown = true;
        // Taken at each press, so a picture that was exchanged between two strokes is used from
        // the next one on.
        if (tempPainter) tempPainter->SetSourceTex(painter->GetSourceTex());
    }
    if (Input::PointerIsHeld() && isMouseDown) {
        // Without a second painter, the painter's own second texture serves as the layer, with the
        // material that belongs to it.
        auto* layer = tempPainter ? brush.renderTexture.Get() : brush.renderTexture2.Get();
        FollowFinger(brush, layer);
        painter->DrawRT2OtherRT(layer, painter->renderTexture.Get(), tempPainter ? brush.canvasMat.Get() : brush.canvasMat2.Get());
        // The layer is merged on each frame, so it must be emptied each time; otherwise the older
        // pieces would be merged again with the new one.
        brush.ClearCanvas(layer);
    }
    if (Input::PointerWentUp() && std::exchange(isMouseDown, false)) brush.EndDraw();
}

// ---------- PaintingOnPicture

void PaintingOnPicture::OnStart() {
    painterCanvas->object->SetActive(true);
    // `Init` has to come first, because the size of the new picture is taken from the painter's
    // texture.
    painterCanvas->Init();
    Vec2 size = painterCanvas->renderTexture->GetSize();
    // A material from the scene is copied, so the settings made here don't reach other objects
    // that use it.
    drawOtherRtMat = drawOtherRtMat ? drawOtherRtMat->Copy() : Make<Material>("Paint/Brush");
    drawOtherRtMat->SetFloat("_FactorA", 1);  // so that thin strokes don't make the picture more transparent
    auto picture = Make<RenderTarget>(int(size.x), int(size.y));
    // Stays the starting picture if `rawImg` has no texture; the child then paints on a
    // transparent one.
    picture->Clear(kClear);
    if (auto outline = rawImg->texture) {
        picture->Copy(*outline);
        // The outline masks both the running stroke and the merge, so the same mask applies before
        // and after the finger is lifted.
        for (auto& material : {drawOtherRtMat, painterCanvas->canvasMat}) material->SetTexture("_MaskTex", outline);
    }
    rawImg->texture = painted = picture;
}

void PaintingOnPicture::OnFrame() {
    if (!painted) return;
    auto* stroke = painterCanvas->renderTexture.Get();
    if (Input::PointerWentDown()) isMouseDown = true;
    if (Input::PointerIsHeld() && isMouseDown) {
        // The layer is painted with an opaque pen, and `penAlpha` is applied to it as a whole:
        // here while the stroke is shown, and once more in the merge that makes it permanent.
        painterCanvas->canvasMat->SetFloat("_Alpha", penAlpha);
        painterCanvas->m_penColor = penColor.WithAlpha(1);
        FollowFinger(*painterCanvas, stroke);
    }
    if (!Input::PointerWentUp() || !std::exchange(isMouseDown, false)) return;
    drawOtherRtMat->SetFloat("_Alpha", penAlpha);  // the stroke already has its colour
    painterCanvas->DrawRT2OtherRT(stroke, painted.Get(), drawOtherRtMat.Get());
    // The stroke is now part of `painted`; left in the layer, it would be shown twice and merged
    // again with the next one.
    painterCanvas->ClearCanvas(stroke);
    painterCanvas->EndDraw();
}

// ---------- TurningFigure

// Gives each mesh its own copy of its picture to paint on.
void TurningFigure::OnStart() {
    // A copy, since the colour and factors set below belong to this figure alone.
    drawMat = drawMat ? drawMat->Copy() : Make<Material>("Paint/Brush");
    BrushPainter::SetMat(drawMat.Get(), color, 5, 10, 1, 0);
    drawMat->SetFloat("_FactorA", 1);
    for (auto* view : map->GetAllBelow<MeshView>()) {
        auto picture = view->Texture();
        // A mesh without a picture gets a white one of 512 by 512 pixels, so it can be painted as
        // well.
        auto painted = picture ? Make<RenderTarget>(picture->Width(), picture->Height()) : Make<RenderTarget>(512, 512);
        if (picture) painted->Copy(*picture);
        else painted->Clear(kWhite);
        view->SetTexture(painted);
    }
}

void TurningFigure::OnFrame() {
    constexpr float kDegreesASecond = 5;
    // Multiplying by the frame time keeps the speed independent of the frame rate; a full turn
    // takes 72 seconds.
    map->SetLocalAngles(map->LocalAngles() + Vec3(0, kDegreesASecond * Time::Delta(), 0));
    if (!pen || !Input::PointerWentDown()) return;
    Vec2 finger = Ref(Camera::Main())->ScreenToWorld(Input::PointerPosition());
    auto hits = CollidersAt(finger, {.dimension = Dimension::Solid});
    // Only the first hit counts. If it isn't a mesh, the lookups below all give null and the press
    // is ignored.
    auto* mesh = hits.empty() ? nullptr : dynamic_cast<MeshCollider*>(hits.front());
    auto* view = mesh ? mesh->Get<MeshView>() : nullptr;
    auto picture = view ? view->Texture() : nullptr;
    // The cast succeeds only for a picture that can be drawn on, such as the copies made in
    // `OnStart`.
    auto* painted = dynamic_cast<RenderTarget*>(picture.Get());
    if (!painted) return;
    Vec2 place = *mesh->TextureCoordinateAt(finger), size = painted->GetSize();
    drawMat->SetColor("_Color", color);
    // Texture coordinates count from the bottom and the target's rows from the top, hence `1 -
    // place.y`. On a picture of 512 by 512, the place (0.25, 0.75) becomes pixel (128, 128), which
    // is the middle of the mark.
    auto mark = Rect::Around({place.x * size.x, (1 - place.y) * size.y}, Vec2(float(pen->Width()), float(pen->Height())) * penScale);
    painted->DrawTexture(pen.Get(), mark, *drawMat);
}

// ---------- ResizePainterQuad

void ResizePainterQuad::OnStart() {
    auto* painter = Get<BrushPainter>();
    auto* view = Get<MeshView>();
    // A mesh set in the scene is kept, and nothing is resized.
    if (!painter || !view || mesh) return;
    // Halves a side, then divides by 10 until it is at most 10: 1024 pixels give 512, 51.2 and
    // finally 5.12, and 768 pixels give 3.84.
    auto half = [](int pixels) {
        float units = float(pixels) / 2;
        while (units > 10) units /= 10;
        return units;
    };
    // The painter's texture size has to be known by now, since it isn't asked again later.
    float x = half(painter->m_renderTexWidth), y = half(painter->m_renderTexHeight);
    mesh = Make<MeshData>();
    mesh->name = "Canvas";
    // Vertices and texture coordinates are in the same order, clockwise from the top right corner.
    // The two triangles share the diagonal from vertex 0 to vertex 2.
    mesh->vertices = {{x, y, 0}, {x, -y, 0}, {-x, -y, 0}, {-x, y, 0}};
    mesh->uv = {{1, 1}, {1, 0}, {0, 0}, {0, 1}};
    mesh->triangles = {0, 1, 2, 2, 3, 0};
    view->mesh = mesh;
    if (auto* collider = Get<MeshCollider>()) {
        // The collider repeats the order of the mesh, so a touched point leads to the same place
        // in the texture that is seen there.
        collider->vertices = {{x, y}, {x, -y}, {-x, -y}, {-x, y}};
        collider->textureCoordinates = mesh->uv;
        collider->triangles = mesh->triangles;
    }
}
