#pragma once
#include "engine/gfx/camera.h"
#include "engine/gfx/render_target.h"
#include "engine/physics/mesh_collider.h"
#include "engine/prelude.h"

enum class PaintType : int32_t {
    Scribble,          // the brush uncovers the source picture
    ScribbleOverlay,   // the same, but each move is painted on a separate layer first
    DrawLine,          // paints in the pen's colour
    DrawColorfulLine,  // paints in changing colours
    None = 100,
};
SC_ENUM(PaintType, Scribble, ScribbleOverlay, DrawLine, DrawColorfulLine, None)

// The brush for everything that is painted or traced. It sits on the canvas (a sprite, a mesh or a UI
// image) and is told where the pen is:
//
//   painter->Drawing(Input::PointerPosition(), Camera::Main(), painter->renderTexture);    each frame
//   painter->EndDraw();                                                                    the finger was lifted
//
// Scene files call it `Painter`.
class BrushPainter : public Component {
public:
    PaintType paintType = PaintType::Scribble;
    bool useVectorGraphic = true;  // draws each move as a single shape rather than many stamps of the pen
    bool m_renderTexMipmap = false;
    int m_renderTexWidth = 256, m_renderTexHeight = 256;  // in pixels, 100 to a world unit
    Color m_penColor;
    Color m_canvasColor{1, 1, 1, 0};  // an empty canvas has this colour, unless `canvasMat` defines one
    float brushScale = 1;          // scales the pen's picture
    float drawLerpDamp = 0.02f;    // distance between stamps, relative to the pen's size
    bool m_isUI = false;
    std::vector<Color> paintColorful;
    float colorChangeRate = 1;     // colours per second
    bool isAutoInit = false;
    bool isShowSource = false;     // starts with the whole source picture visible
    Shared<Material> penMat, canvasMat, canvasMat2;
    std::vector<Ref<MeshCollider>> m_colliders;  // if there are any, only they can be painted on

    Shared<RenderTarget> renderTexture;   // what the canvas shows
    Shared<RenderTarget> renderTexture2;  // the layer of `ScribbleOverlay`
    void SetRenderTexture(Shared<RenderTarget> target);  // these two also update the materials
    void SetRenderTexture2(Shared<RenderTarget> target);

    virtual void Init();
    bool IsInited() const { return m_inited; }

    // Positions are screen pixels, or local points of this object with `posIsInRectangle`. The first position
    // of a stroke only sets its start.
    void Drawing(Vec2 position, Camera* camera, RenderTarget* target, bool drawOutside = false, bool posIsInRectangle = false);
    void EndDraw() { m_isDrawing = false; }
    // A single stamp of the pen. Fields that are left out default to the painter's own.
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
    void ClearCanvas(RenderTarget* target);  // makes it transparent
    void ShowScribbleComplete();
    void ShowTexture(Texture* picture);
    static Material* SetMat(Material* material, Color color, int blendSrc, int blendDst, float alpha, float cutoff);

    bool IsErase() const { return m_isEraser; }
    void SetErase(bool isEraser);
    Shared<Texture> GetSourceTex() const { return m_sourceTex; }
    void SetSourceTex(Shared<Texture> picture);
    Color GetPenColor() const { return m_penColor; }
    void SetPenColor(Color color) { m_penColor = color; }

    Vec2 PenSize() const;  // on the canvas, in pixels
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
    Vec2 m_prevMousePosition;  // in canvas pixels, from the upper left corner
    Rect m_uv{0, 0, 1, 1};     // the area in which single stamps are accepted
    std::optional<Rect> layerPixels;  // the part of `renderTexture2` that has been painted
};
