#pragma once
#include "courses/literacy/writing/painter_progress_checker.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/range.h"
#include "engine/ui/text.h"

// Painting for fun, for scenes of packs: a board with pens and colours, and a picture that is scratched free.

// A brush that makes its own materials and a canvas as large as its picture. It needs no more than a pen.
class RenderTexturePainter : public BrushPainter {
public:
    bool useSourceTexSize = true;
    Shared<Texture> penTex, m_maskTex;

    void Init();
    void OnStart() override;
};

// On a pen: its picture keeps its own colours.
class PenSetting : public Component {
public:
    bool isColorful = false, isRawImg = false;
};

// The chosen pen paints in the chosen colour wherever the finger goes.
class PaintingBoard : public Component {
public:
    Ref<BrushPainter> painterCanvas;
    Ref<ToggleGroup> leftBar, rightBar;  // pens, by their pictures; colours
    Ref<Toggle> isColorfulBar, isEarseBar;
    Ref<Slider> penScaleBar, penAlphaBar;

    void OnClickClearCanvas();
    void OnFrame() override;

private:
    SC_PRIVATE;
    void TakePen();
    bool isMouseDown = false;
};

// A finger scratches the cover away, and a bar says how much of it is gone.
class ScratchCard : public Component {
public:
    Ref<BrushPainter> painter;
    Ref<PainterProgressChecker> proChecker;
    Ref<Image> proBar;
    Ref<Text> proTex;

    void OnClickReset();
    void OnStart() override;
    void OnFrame() override;

private:
    SC_PRIVATE;
    void ShowProgress(float part);
};
