#pragma once
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "engine/ui/scroll_view.h"

// Scrolls until an item is in the middle of the view, or as near to it as the content allows.
class ScrollViewNevigation : public Component {
public:
    void Nevigate(SceneObject* item, float time);
    void OnStart() override;

    Ref<ScrollView> scrollRect;  // if empty: the one on this object; the next two are then found by name below it
    Ref<SceneObject> viewport, content;
};

// A picture cut out as a disc, a sector or a ring, counter-clockwise from the right.
class CircleImageWidget : public ShapeImage {
public:
    float FillPercent = 1;  // of the full turn
    bool Fill = true;       // false: a ring
    float Thickness = 5;    // of the ring, up to half the width
    int Segements = 20;     // of a full turn

    void Draw(Painter&) override;
};

// Makes a picture smaller the farther it is from the middle line of a scrolling area.
class ImageItem : public Component {
public:
    Ref<SceneObject> scrollRect;  // the area
    float offset = -1;            // the part of the area's width that a picture far away keeps
    float imgRectWidth = 484;

    void OnFrame() override;
};

// Keeps an element of a canvas over something that moves in the world.
class follow : public Component {
public:
    Ref<SceneObject> target, UI;
    Ref<Canvas> UI_canvas;
    Vec3 offset;

    void OnFrame() override;
};

enum class AnchorPresets {
    TopLeft,
    TopCenter,
    TopRight,
    MiddleLeft,
    MiddleCenter,
    MiddleRight,
    BottomLeft,
    BottonCenter,
    BottomRight,
    BottomStretch,
    VertStretchLeft,
    VertStretchRight,
    VertStretchCenter,
    HorStretchTop,
    HorStretchMiddle,
    HorStretchBottom,
    StretchAll
};
enum class PivotPresets {
    TopLeft,
    TopCenter,
    TopRight,
    MiddleLeft,
    MiddleCenter,
    MiddleRight,
    BottomLeft,
    BottomCenter,
    BottomRight
};
SC_ENUM(AnchorPresets, TopLeft, TopCenter, TopRight, MiddleLeft, MiddleCenter, MiddleRight, BottomLeft, BottonCenter,
        BottomRight, BottomStretch, VertStretchLeft, VertStretchRight, VertStretchCenter, HorStretchTop,
        HorStretchMiddle, HorStretchBottom, StretchAll)
SC_ENUM(PivotPresets, TopLeft, TopCenter, TopRight, MiddleLeft, MiddleCenter, MiddleRight, BottomLeft, BottomCenter,
        BottomRight)

struct RectTransformExtensions {
    static void SetAnchor(SceneObject& source, AnchorPresets allign, int offsetX = 0, int offsetY = 0);
    static void SetPivot(SceneObject& source, PivotPresets preset);
};
