#include "courses/literacy/writing/painting_boards.h"

#include <fmt/format.h>

#include "engine/input/input.h"

SC_CLASS(RenderTexturePainter, BrushPainter, useSourceTexSize, penTex, m_maskTex, Init)
SC_CLASS(PenSetting, Component, isColorful, isRawImg)
SC_CLASS(PaintingBoard, Component, painterCanvas, leftBar, rightBar, isColorfulBar, isEarseBar, penScaleBar, penAlphaBar, OnClickClearCanvas)
SC_ALIAS("GameViewController", PaintingBoard)
SC_ALIAS("PaintCanvas2Controller", PaintingBoard)
SC_CLASS(ScratchCard, Component, painter, proChecker, proBar, proTex, OnClickReset)
SC_ALIAS("EarseController", ScratchCard)
SC_ALIAS("Earse2Controller", ScratchCard)
SC_ALIAS("PaintCompleteChecker", PainterProgressChecker)
SC_ALIAS("ScribbleCheckData", PainterCheckData)

// ---------- RenderTexturePainter

void RenderTexturePainter::Init() {
    if (IsInited()) return;
    struct Look {
        PaintType type;
        const char* canvasShader;
        int canvasSource;  // its blend factor; the other is always 10
        float canvasCutoff, penCutoff;
    };
    static constexpr Look kLooks[] = {
        {PaintType::Scribble, "Paint/Reveal", 5, 0.02f, 0.01f}, {PaintType::DrawLine, "Paint/Brush", 1, 0, 0},
        {PaintType::DrawColorfulLine, "Paint/Brush", 1, 0, 0},  {PaintType::None, "Paint/Brush", 5, 0.02f, 0.01f}};
    auto* look = std::ranges::find(kLooks, paintType, &Look::type);
    if (look == std::end(kLooks)) return LogError("this painter has no layer of its own");
    auto source = GetSourceTex();
    if (useSourceTexSize && source) m_renderTexWidth = source->Width(), m_renderTexHeight = source->Height();
    canvasMat = Make<Material>(look->canvasShader);
    SetMat(canvasMat.Get(), kWhite, look->canvasSource, 10, 1, look->canvasCutoff);
    if (m_maskTex) canvasMat->SetTexture("_MaskTex", m_maskTex);
    penMat = Make<Material>("Paint/Brush");
    SetMat(penMat.Get(), m_penColor, 5, 10, 1, look->penCutoff);
    penMat->SetTexture("_MainTex", penTex);
    BrushPainter::Init();
}
void RenderTexturePainter::OnStart() {
    if (isAutoInit) Init();
}

// ---------- PaintingBoard

void PaintingBoard::OnClickClearCanvas() { painterCanvas->ClearCanvas(painterCanvas->renderTexture.Get()); }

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
    if (isRaw) painter.m_penColor = kWhite;
    else if (color && !isColorful) painter.m_penColor = color->Need<Image>()->color;
    painter.paintType = isColorful ? PaintType::DrawColorfulLine : PaintType::DrawLine;
    if (penScaleBar) painter.brushScale = penScaleBar->Value();
    if (penAlphaBar) painter.penMat->SetFloat("_Alpha", penAlphaBar->Value());
    painter.SetErase(isEarseBar && isEarseBar->IsOn());
}

void PaintingBoard::OnFrame() {
    if (!painterCanvas->IsInited()) return;
    Vec2 finger = Input::PointerPosition();
    if (Input::PointerWentDown()) {
        TakePen();
        isMouseDown = true;
        painterCanvas->ClickDraw(finger, {.scale = painterCanvas->brushScale});
    }
    if (Input::PointerIsHeld() && isMouseDown) painterCanvas->Drawing(finger, Camera::Main(), painterCanvas->renderTexture.Get());
    if (Input::PointerWentUp() && std::exchange(isMouseDown, false)) painterCanvas->EndDraw();
}

// ---------- ScratchCard

void ScratchCard::OnStart() {
    if (!painter) painter = Get<BrushPainter>();
    if (!proChecker) proChecker = Get<PainterProgressChecker>();
    OnClickReset();
}

void ScratchCard::ShowProgress(float part) {
    if (proBar) proBar->fillAmount = part;
    if (proTex) proTex->text = fmt::format("Progress:{}%", part * 100);
}

void ScratchCard::OnClickReset() {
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
        ShowProgress(proChecker->Progress());
    }
    if (Input::PointerWentUp()) painter->EndDraw(), proChecker->EndDraw();
}
