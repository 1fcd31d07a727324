#pragma once
#include "courses/literacy/writing/painter_progress_checker.h"
#include "engine/gfx/mesh_view.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/range.h"
#include "engine/ui/text.h"

// Painting for fun, in scenes of packs: a board with pens and colours, and pictures to scratch free, to
// uncover by scribbling or to paint over.

// A brush that creates its own materials and a canvas as large as its picture. It only needs a pen.
class RenderTexturePainter : public BrushPainter {
public:
    RenderTexturePainter() { m_penColor = {1, 0, 0, 1}; }

    bool useSourceTexSize = true;
    int m_canvasWidth = 512, m_canvasHeight = 512;  // used if there is no source picture
    int m_SortingOrder = 0;
    Shared<Texture> penTex, m_maskTex;

    // These also work while painting. A new size clears the canvas; sizes below two pixels are ignored.
    void SetPenTex(Shared<Texture> pen);
    Shared<Texture> GetSourceTexture() const { return GetSourceTex(); }
    void SetSourceTexture(Shared<Texture> picture) { SetSourceTex(std::move(picture)); }
    Shared<Texture> GetMaskTexture() const { return m_maskTex; }
    void SetMaskTexture(Shared<Texture> mask);
    Color GetCanvasColor() const { return m_canvasColor; }
    void SetCanvasColor(Color color);
    float GetCanvasAlpha() const { return m_canvasColor.a; }
    void SetCanvasAlpha(float alpha);
    int GetCanvasWidth() const { return m_canvasWidth; }
    void SetCanvasWidth(int width) { Resize(width, m_canvasHeight); }
    int GetCanvasHeight() const { return m_canvasHeight; }
    void SetCanvasHeight(int height) { Resize(m_canvasWidth, height); }
    int GetSortingOrder() const { return m_SortingOrder; }
    void SetSortingOrder(int order);

    void OnWake() override {
        m_renderTexWidth = m_canvasWidth;
        m_renderTexHeight = m_canvasHeight;
    }
    void Init() override;

private:
    SC_PRIVATE;
    void TintCanvas();
    void Resize(int width, int height);
};

// Marks a pen whose picture keeps its own colours.
class PenSetting : public Component {
public:
    bool isColorful = false, isRawImg = false;
};

// Paints with the chosen pen and colour wherever the finger goes, on a canvas in the scene or in the UI.
class PaintingBoard : public Component {
public:
    Ref<BrushPainter> painterCanvas;
    Ref<ToggleGroup> leftBar, rightBar;  // pens, recognised by their pictures; colours
    Ref<Toggle> isColorfulBar, isEarseBar;
    Ref<Slider> penScaleBar, penAlphaBar, penLerp;

    void OnClickClearCanvas();
    void OnFrame() override;

private:
    SC_PRIVATE;
    void TakePen();
    bool isMouseDown = false;
};

// The finger scratches a cover away, and a bar shows how much of it is gone.
class ScratchCard : public Component {
public:
    Ref<BrushPainter> painter;
    Ref<PainterProgressChecker> proChecker;
    Ref<Image> proBar;  // grows to the right
    Ref<Text> proTex;

    void OnClickReset();
    void OnStart() override;
    void OnFrame() override;

private:
    SC_PRIVATE;
    void ShowProgress(float part);
};

// A picture that appears where the finger scribbles. A new picture then covers the old one in the same way.
class ScribbleImage : public Component {
public:
    Ref<BrushPainter> painter;      // shows the picture; with `ScribbleOverlay`, it has its own layer
    Ref<BrushPainter> tempPainter;  // otherwise lends its layer; it must be in the same place

    void ChangeScribbleTexture(Shared<Texture> picture) { painter->SetSourceTex(std::move(picture)); }
    void OnStart() override;
    void OnFrame() override;

private:
    SC_PRIVATE;
    bool isMouseDown = false;
};

// Paints over a picture in the UI, never beyond its outline. Each stroke becomes part of the picture when the finger is lifted.
class PaintingOnPicture : public Component {
public:
    Ref<BrushPainter> painterCanvas;  // lies over the picture and has the same size
    Ref<RawImage> rawImg;
    Shared<Material> drawOtherRtMat;  // copies a stroke onto the picture
    float penAlpha = 1;
    Color penColor;

    void OnStart() override;
    void OnFrame() override;

private:
    SC_PRIVATE;
    Shared<RenderTarget> painted;
    bool isMouseDown = false;
};

// A slowly turning object. Each touch leaves a mark of the pen on it, which turns with it.
class TurningFigure : public Component {
public:
    Ref<SceneObject> map;  // the turning object; its meshes with colliders can be painted
    Shared<Texture> pen;
    float penScale = 1;
    Shared<Material> drawMat;  // draws the pen's marks
    Color color;

    void OnStart() override;
    void OnFrame() override;
};

// Creates the mesh on which a painter shows its canvas.
class ResizePainterQuad : public Component {
public:
    Shared<MeshData> mesh;

    void OnStart() override;
};
