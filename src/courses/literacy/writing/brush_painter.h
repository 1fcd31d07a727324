#pragma once
#include "engine/gfx/camera.h"
#include "engine/gfx/render_target.h"
#include "engine/physics/mesh_collider.h"
#include "engine/prelude.h"

enum class PaintType : int32_t {
    Scribble,          // the source picture shows where the brush has been
    ScribbleOverlay,   // the same, but each move goes through a layer of its own first
    DrawLine,          // in the pen's colour
    DrawColorfulLine,  // in colours that follow one another
    None = 100,
};
SC_ENUM(PaintType, Scribble, ScribbleOverlay, DrawLine, DrawColorfulLine, None)

// The brush of everything that is painted or traced. It sits on the canvas that shows what was painted, a sprite, a
// mesh or an image on a screen, and is told where the pen is:
//
//   painter->Drawing(Input::PointerPosition(), Camera::Main(), painter->renderTexture);    each frame
//   painter->EndDraw();                                                                    the finger was lifted
//
// Scene files call it `Painter`.
class BrushPainter : public Component {
public:
    PaintType paintType = PaintType::Scribble;
    bool useVectorGraphic = true;  // a move is one shape; otherwise many stamps of the pen
    bool m_renderTexMipmap = false;
    int m_renderTexWidth = 256, m_renderTexHeight = 256;  // 100 of these pixels are a world unit
    Color m_penColor;
    Color m_canvasColor{1, 1, 1, 0};  // of an empty canvas; a `canvasMat` that has a colour says it instead
    float brushScale = 1;          // of the pen's picture
    float drawLerpDamp = 0.02f;    // from stamp to stamp, in parts of the pen
    bool m_isUI = false;
    std::vector<Color> paintColorful;
    float colorChangeRate = 1;     // colours a second
    bool isAutoInit = false;
    bool isShowSource = false;     // begins with the whole source picture
    Shared<Material> penMat, canvasMat, canvasMat2;
    std::vector<Ref<MeshCollider>> m_colliders;  // when there are any, the brush paints only on them

    Shared<RenderTarget> renderTexture;   // what the canvas shows
    Shared<RenderTarget> renderTexture2;  // the layer of `ScribbleOverlay`
    void SetRenderTexture(Shared<RenderTarget> target);  // these two let the materials know
    void SetRenderTexture2(Shared<RenderTarget> target);

    virtual void Init();
    bool IsInited() const { return m_inited; }

    // Positions are pixels of the screen, or points of this object with `posIsInRectangle`. The first one of a stroke only
    // says where it begins.
    void Drawing(Vec2 position, Camera* camera, RenderTarget* target, bool drawOutside = false, bool posIsInRectangle = false);
    void EndDraw() { m_isDrawing = false; }
    // One stamp of the pen. What is left out is the painter's own.
    struct Stamp {
        Camera* camera = nullptr;
        Shared<Texture> pen;
        float scale = 1;
        Shared<Material> material;
        RenderTarget* target = nullptr;
        bool posIsInRectangle = false;
    };
    void ClickDraw(Vec2 position, const Stamp& stamp);
    void ClickDraw(Vec2 position, Camera* camera, Texture* pen, float scale, engine::Material* material, RenderTarget* target) {
        ClickDraw(position, {camera, pen, scale, material, target});
    }

    void DrawRT2OtherRT(RenderTarget* source, RenderTarget* target, Material* material = nullptr);
    void ResetCanvas(RenderTarget* target);
    void ResetCanvas() { ResetCanvas(renderTexture.Get()); }
    void ClearCanvas(RenderTarget* target);  // transparent
    void ShowScribbleComplete();
    void ShowTexture(Texture* picture);
    static Material* SetMat(Material* material, Color color, int blendSrc, int blendDst, float alpha, float cutoff);

    bool IsErase() const { return m_isEraser; }
    void SetErase(bool isEraser);
    Shared<Texture> GetSourceTex() const { return m_sourceTex; }
    void SetSourceTex(Shared<Texture> picture);
    Color GetPenColor() const { return m_penColor; }
    void SetPenColor(Color color) { m_penColor = color; }

    Vec2 PenSize() const;  // in pixels, as it paints
    Vec2 SpriteHitPoint2UV(Vec2 position, bool posIsInRectangle) const;
    static bool Intersect(const Rect& a, const Rect& b) { return a.Overlaps(b); }

    void OnStart() override;

private:
    SC_PRIVATE;
    std::optional<Vec2> FindUV(Vec2 position, Camera* camera, bool posIsInRectangle);
    Shared<RenderTarget> NewTarget() const;
    void ShowCanvas();
    void ApplyEraser();
    void ChooseColor();
    void LerpDraw(RenderTarget& target, Vec2 current, Vec2 previous, bool drawOutside);
    void VectorGraphicDraw(RenderTarget& target, Vec2 current, Vec2 previous, bool drawOutside);
    void Touch(const RenderTarget& target, const Rect& pixels);
    bool Reaches(const Rect& pixels) const;

    Shared<Texture> m_sourceTex;
    bool m_isEraser = false, m_inited = false, m_isDrawing = false;
    size_t m_colorfulIndex = 1;
    float m_colorfulTime = 0;
    Vec2 m_prevMousePosition;  // in pixels of the canvas, from the upper left
    Rect m_uv{0, 0, 1, 1};     // where single stamps are taken
    std::optional<Rect> layerPixels;  // of `renderTexture2` that aren't empty
};
