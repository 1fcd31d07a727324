#include "engine/gfx/render_target.h"
#include "engine/gfx/sprite_view.h"
#include "engine/prelude.h"

// Paints two strokes when it starts, and shows them through its canvas material: one way to use brushes for each pair
// of blend factors. For the gallery.
class BrushSample : public Component {
public:
    Shared<Material> pen, canvas;
    Shared<Texture> cover;     // on the canvas before the strokes are painted
    float spacing = 3;         // pixels between two stamps of the pen
    Shared<Material> overlay;  // if set, strokes are painted on a layer of their own, which this material draws onto the canvas

    void OnStart() override {
        constexpr int kWidth = 340, kHeight = 220;
        auto target = Make<RenderTarget>(kWidth, kHeight);
        if (cover) target->Copy(*cover);

        auto layer = overlay ? Make<RenderTarget>(kWidth, kHeight) : target;
        for (auto paint : {&BrushSample::PaintWave, &BrushSample::PaintLine}) {
            (this->*paint)(*layer);
            if (!overlay) continue;
            overlay->SetTexture("_RenderTex", layer);
            target->DrawTexture(layer, {0, 0, kWidth, kHeight}, *overlay);
            layer->Clear(kClear);
        }
        Show(target);
    }

private:
    // Paints with stamps of the pen.
    void PaintWave(RenderTarget& target) {
        auto tip = pen->GetTexture();
        std::vector<Rect> stamps;
        for (float x = 40; x < 300; x += spacing)
            stamps.push_back(Rect::Around({x, 70 + 25 * std::sin(x / 30)}, {float(tip->Width()), float(tip->Height())}));
        target.DrawTexture(tip, stamps, *pen);
    }
    // Paints a single shape.
    void PaintLine(RenderTarget& target) { target.DrawQuad({Vec2{50, 180}, {50, 140}, {290, 120}, {290, 160}}, {0.5f, 0.5f}, *pen); }

    void Show(Shared<RenderTarget> target) {
        auto* view = GetOrAdd<SpriteView>();
        view->sprite = Make<Sprite>(target);
        view->SetMaterial(canvas);
        if (view->Material()) view->OwnMaterial().SetTexture("_RenderTex", target);
    }
};
SC_CLASS(BrushSample, Component, pen, canvas, cover, spacing, overlay)
