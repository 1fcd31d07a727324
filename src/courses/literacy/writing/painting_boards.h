#pragma once
#include "courses/literacy/writing/painter_progress_checker.h"
#include "engine/gfx/mesh_view.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/range.h"
#include "engine/ui/text.h"

// Painting for fun, for scenes of packs: a board with pens and colours, pictures that are scratched free, scribbled into
// being or painted over.

// A brush that makes its own materials and a canvas as large as its picture. It needs no more than a pen.
class RenderTexturePainter : public BrushPainter {
public:
    RenderTexturePainter() { m_penColor = {1, 0, 0, 1}; }

    bool useSourceTexSize = true;
    int m_canvasWidth = 512, m_canvasHeight = 512;  // without a source picture
    int m_SortingOrder = 0;
    Shared<Texture> penTex, m_maskTex;

    // These count while it paints, too. Another size empties the canvas; one below two pixels is none.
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

    void OnWake() override { m_renderTexWidth = m_canvasWidth, m_renderTexHeight = m_canvasHeight; }
    void Init() override;

private:
    SC_PRIVATE;
    void TintCanvas();
    void Resize(int width, int height);
};

// On a pen: its picture keeps its own colours.
class PenSetting : public Component {
public:
    bool isColorful = false, isRawImg = false;
};

// The chosen pen paints in the chosen colour wherever the finger goes, on a canvas in the scene or on a screen.
class PaintingBoard : public Component {
public:
    Ref<BrushPainter> painterCanvas;
    Ref<ToggleGroup> leftBar, rightBar;  // pens, by their pictures; colours
    Ref<Toggle> isColorfulBar, isEarseBar;
    Ref<Slider> penScaleBar, penAlphaBar, penLerp;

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
    Ref<Image> proBar;  // grows to the right
    Ref<Text> proTex;

    void OnClickReset();
    void OnStart() override;
    void OnFrame() override;

private:
    SC_PRIVATE;
    void ShowProgress(float part);
};

// A picture comes to light where a finger scribbles. Another one may follow: it covers the first where it is scribbled.
class ScribbleImage : public Component {
public:
    Ref<BrushPainter> painter;      // shows the picture; has a layer of its own with `ScribbleOverlay`
    Ref<BrushPainter> tempPainter;  // else this one, in the same place, lends its layer

    void ChangeScribbleTexture(Shared<Texture> picture) { painter->SetSourceTex(std::move(picture)); }
    void OnStart() override;
    void OnFrame() override;

private:
    SC_PRIVATE;
    bool isMouseDown = false;
};

// Paints over a picture on a screen, never beyond its outline. Each stroke becomes part of it when the finger is lifted.
class PaintingOnPicture : public Component {
public:
    Ref<BrushPainter> painterCanvas;  // lies over the picture, as large as it
    Ref<RawImage> rawImg;
    Shared<Material> drawOtherRtMat;  // lays a stroke on the picture
    float penAlpha = 1;
    Color penColor;

    void OnStart() override;
    void OnFrame() override;

private:
    SC_PRIVATE;
    Shared<RenderTarget> painted;
    bool isMouseDown = false;
};

// A thing that turns slowly by itself. Each touch leaves a mark of the pen on it, which goes round with it.
class TurningFigure : public Component {
public:
    Ref<SceneObject> map;  // what turns; the meshes below it that have a collider can be painted
    Shared<Texture> pen;
    float penScale = 1;
    Shared<Material> drawMat;  // lays the pen on
    Color color;

    void OnStart() override;
    void OnFrame() override;
};

// Makes the mesh that a painter shows its canvas on.
class ResizePainterQuad : public Component {
public:
    Shared<MeshData> mesh;

    void OnStart() override;
};
