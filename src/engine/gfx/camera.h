#pragma once
#include "engine/core/scene_object.h"

namespace engine {

class RenderTarget;

// Looks straight at the world. It sees `halfHeight` units above and below its object's position.
class Camera : public Component {
public:
    Camera();
    ~Camera() override;

    float halfHeight = 3.6f;
    int depth = 0;                   // cameras draw in this order
    uint32_t layers = 0xFFFFFFFF;    // which layers of objects it sees
    Rect viewport{0, 0, 1, 1};       // part of its picture that it fills
    bool clearsColor = true;         // false: it draws over what is there
    Color background = kBlack;
    Shared<RenderTarget> target;     // null: the screen

    static const std::vector<Camera*>& All();  // awake or not

    // The first enabled one tagged "MainCamera", else the first enabled one; null when there is none.
    static Camera* Main();

    // Draws its view at once, after bringing the layout up to date. Works for a disabled camera too.
    void Render();

    Vec2 PixelSize() const;  // of its whole picture
    float Aspect() const;
    Affine View() const;     // world units to -1…1
    Vec2 ScreenToWorld(Vec2 pixels) const;
    Vec2 WorldToScreen(Vec2 world) const;
    Vec2 ViewportToWorld(Vec2 part) const;
    Vec2 WorldToViewport(Vec2 world) const;
};

}  // namespace engine
