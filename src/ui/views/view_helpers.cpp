/*
 * Holds separate view components and layout helpers. Some work in every frame, placing or scaling
 * an object by where another one is now; scrolling to an item runs on request, and the circle sets
 * up its shape at each drawing. Missing references make the components and the scrolling return
 * without a change. The presets at the end are turned into anchors and pivots by their position in
 * the enum, so the order there matters.
 */
#include "ui/views/view_helpers.h"

#include "engine/gfx/camera.h"
#include "engine/motion/tween.h"

// ---------- ScrollViewNevigation

void ScrollViewNevigation::OnStart() {
    if (!scrollRect) scrollRect = Get<ScrollView>();
    if (!viewport) viewport = object->Find("Viewport");
    if (!content) content = object->Find("Viewport/Content");
}

void ScrollViewNevigation::Nevigate(SceneObject* item, float time) {
    if (!item || !scrollRect || !viewport || !content) return;
    auto middle = [this](SceneObject* o) { return object->ToLocal(o->ToWorld(o->LocalRect().Center())); };
    // Both middles are measured in this object's space. `hidden` is the part of the content that
    // doesn't fit into the view; without any, that axis stays put and there is no division by
    // zero.
    Vec2 offset = middle(viewport) - middle(item), hidden = content->Size() - viewport->Size();
    Vec2 from = scrollRect->Position(), to = from;
    if (hidden.x > 0) to.x = Clamp01(from.x - offset.x / hidden.x);
    // An item 100 below the middle, with 400 hidden, lowers the position by 0.25. The clamp stops
    // at the ends of the content.
    if (hidden.y > 0) to.y = Clamp01(from.y - offset.y / hidden.y);
    if (time <= 0) return scrollRect->SetPosition(to);
    // The tween holds its own reference to the view, which may disappear before the time is up.
    Tween::Value(this, 0, 1, time, [view = scrollRect, from, to](float part) {
        if (view) view->SetPosition(Lerp(from, to, part));
    });
}

// ---------- CircleImageWidget

void CircleImageWidget::Draw(Painter& painter) {
    int rimPoints = int(std::ceil(FillPercent * float(Segements)));  // the last point ends the arc
    // Ten points make nine segments: half of 20 segments gives 10 points and a part of 9 / 20 =
    // 0.45. A full turn is exempt, since it has to close.
    part = FillPercent == 1 ? 1 : float(std::max(rimPoints - 1, 0)) / float(std::max(Segements, 1));
    // A filled shape is passed on as thickness 0.
    thickness = Fill ? 0 : std::clamp(Thickness, 0.f, object->Size().x / 2);
    segments = Segements;
    ShapeImage::Draw(painter);
}

// ---------- ImageItem

void ImageItem::OnFrame() {
    if (!scrollRect || imgRectWidth == 0) return;
    Vec2 area = scrollRect->Size();
    // The distance below is taken between world positions, so the height is brought to world scale
    // too.
    float halfHeight = area.y * scrollRect->WorldScale().y / 2;
    if (halfHeight <= 0) return;
    float distance = std::abs(object->Position().y - scrollRect->Position().y);
    float nearness = std::max(0.f, 1 - distance / halfHeight);
    float length = area.x * (offset + nearness * (1 - offset));
    // With `offset` 0.5, an area and picture both 484 wide, and a picture halfway to the edge,
    // nearness is 0.5, the length 363 and the scale 0.75 + 0.15 = 0.9.
    float scale = length / imgRectWidth + 0.15f;
    object->SetLocalScale({scale, scale, 1});
}

// ---------- follow

void follow::OnFrame() {
    auto* camera = Camera::Main();
    if (!target || !UI || !UI_canvas || !camera) return;
    Vec2 pixel = camera->WorldToScreen(target->Position());
    auto* shownBy = UI_canvas->ShownBy();
    // The pixel goes back through the camera that shows the canvas, which may differ from the main
    // one. A canvas without a camera takes the pixel as it is.
    Vec2 point = UI_canvas->object->ToLocal(shownBy ? shownBy->ScreenToWorld(pixel) : pixel);
    UI->SetAnchoredPosition(point - Vec2(offset));
}

// ---------- RectTransformExtensions

namespace {

struct AnchorRow {
    Vec2 min, max;
};
constexpr AnchorRow kAnchors[] = {  // in the order of AnchorPresets; the empty row keeps the anchors as they are
    {{0, 1}, {0, 1}},    {{0.5f, 1}, {0.5f, 1}},       {{1, 1}, {1, 1}},
    {{0, 0.5f}, {0, 0.5f}}, {{0.5f, 0.5f}, {0.5f, 0.5f}}, {{1, 0.5f}, {1, 0.5f}},
    {{0, 0}, {0, 0}},    {{0.5f, 0}, {0.5f, 0}},       {{1, 0}, {1, 0}},
    {},
    {{0, 0}, {0, 1}},    {{1, 0}, {1, 1}},             {{0.5f, 0}, {0.5f, 1}},
    {{0, 1}, {1, 1}},    {{0, 0.5f}, {1, 0.5f}},       {{0, 0}, {1, 0}},
    {{0, 0}, {1, 1}},
};

}  // namespace

void RectTransformExtensions::SetAnchor(SceneObject& source, AnchorPresets allign, int offsetX, int offsetY) {
    source.SetAnchoredPosition({float(offsetX), float(offsetY)});
    // Returns after the position has been set, so the offsets apply even when the anchors stay.
    if (allign == AnchorPresets::BottomStretch || size_t(allign) >= std::size(kAnchors)) return;
    auto& row = kAnchors[size_t(allign)];
    source.SetAnchors(row.min, row.max);
}

void RectTransformExtensions::SetPivot(SceneObject& source, PivotPresets preset) {
    if (preset > PivotPresets::BottomRight) return;
    // Presets run in rows of three from the top left. MiddleRight is 5: column 2 gives x = 1, row
    // 1 gives y = 0.5.
    source.SetPivot({float(int(preset) % 3) / 2, 1 - float(int(preset) / 3) / 2});
}

SC_CLASS(ScrollViewNevigation, Component, scrollRect, viewport, content, Nevigate)
SC_CLASS(CircleImageWidget, ShapeImage, FillPercent, Fill, Thickness, Segements)
SC_CLASS(ImageItem, Component, scrollRect, offset, imgRectWidth)
SC_CLASS(follow, Component, target, UI, UI_canvas, offset)
SC_STATIC(RectTransformExtensions, SetAnchor, SetPivot)
SC_DEFAULTS(RectTransformExtensions, SetAnchor, 0, 0)
