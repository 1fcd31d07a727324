#pragma once
#include "engine/core/scene_object.h"
#include "engine/gfx/camera.h"

namespace engine {

enum class CanvasKind { Overlay, Camera, World };
enum class ScaleMode { Factor, Reference };

// The surface that UI elements lie on. Its object's rectangle has the size of the picture divided by the scale factor.
//
// Overlay: lies on the screen; a world position is a screen pixel. Camera: stays in front of its camera, with 100 UI
// units to the world unit at reference height, and shares its space and draw order with sprites. World: stays where its
// object is, at that object's size, with 100 UI units to the world unit.
// A canvas inside another one only gives the elements below it a place of their own in the draw order.
class Canvas : public Component {
public:
    CanvasKind kind = CanvasKind::Overlay;
    Ref<Camera> camera;        // null: the main camera
    float planeDistance = 100;
    int sortingLayer = 0, sortingOrder = 0;
    bool sortsItself = false;  // gives an inner canvas a place of its own in the draw order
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
    static Canvas* Of(const SceneObject&);  // the nearest one, from the object itself upwards
    const Canvas& Root() const;             // the outermost one around it
    static const Canvas* SortingOf(const SceneObject&);  // the one that decides the object's place in the draw order
    Camera* ShownBy() const;                // the camera that shows it; null for overlay canvases

    bool NeedsRect() const override { return true; }
    void OnEnable() override { Place(); }
    void Place();  // brings size, scale and position in line with the picture; the engine does it in each step
};

// Maps world units to pixels of the picture that shows this object.
Affine ToPixels(const SceneObject&);
// The same for the pixels that are really drawn, which are more in a large window.
Affine ToDrawnPixels(const SceneObject&);

}  // namespace engine
SC_ENUM(engine::CanvasKind, Overlay, Camera, World)
SC_ENUM(engine::ScaleMode, Factor, Reference)
