#pragma once
#include "engine/core/scene_object.h"
#include "engine/gfx/camera.h"

namespace engine {

enum class CanvasKind { Overlay, Camera, World };
enum class ScaleMode { Factor, Reference };

// The sheet that UI elements lie on. Its object's rectangle has the size of the picture divided by the scale factor.
//
// Overlay: lies on the screen, a world position is a screen pixel. Camera: hangs before its camera, 100 UI units to the
// world unit at reference height, in one space and one draw order with sprites. World: stays where its object stands, with the
// size that this has, 100 UI units to the world unit.
// A canvas inside a canvas only gives what is below it a place of its own in the draw order.
class Canvas : public Component {
public:
    CanvasKind kind = CanvasKind::Overlay;
    Ref<Camera> camera;        // none: the main camera
    float planeDistance = 100;
    int sortingLayer = 0, sortingOrder = 0;
    bool sortsItself = false;  // for inner canvases
    bool takesInput = true;
    bool collidersFirst = false;  // a collider under the finger wins over this canvas

    ScaleMode scaleMode = ScaleMode::Reference;
    float scaleFactor = 1;                // with ScaleMode::Factor
    Vec2 referenceSize{1280, 720};
    float match = 1;                      // 0: by width, 1: by height

    Canvas();
    ~Canvas() override;

    float Factor() const;
    Vec2 PictureSize() const;
    bool IsRoot() const;
    static Canvas* Of(const SceneObject&);  // the nearest one upwards, itself included
    const Canvas& Root() const;             // the outermost one around it
    static const Canvas* SortingOf(const SceneObject&);  // the one whose place in the draw order its elements take
    Camera* Through() const;                // the camera that shows it; none for overlay canvases

    bool NeedsRect() const override { return true; }
    void OnEnable() override { Place(); }
    void Place();  // brings size, scale and position in line with the picture; the engine does it in each step
};

// From world units to pixels of the picture in which this object shows.
Affine ToPixels(const SceneObject&);
// The same in those of the picture, which has more of them in a large window.
Affine ToDrawnPixels(const SceneObject&);

}  // namespace engine
SC_ENUM(engine::CanvasKind, Overlay, Camera, World)
SC_ENUM(engine::ScaleMode, Factor, Reference)
