#pragma once
#include "engine/core/scene_object.h"

namespace engine {

class RenderTarget;

// Looks at the world from straight ahead. What it sees is `halfHeight` units up and down from its object's position.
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
    Shared<RenderTarget> target;     // none: the screen

    static const std::vector<Camera*>& All();  // awake or not

    // The first enabled one tagged "MainCamera", else the first enabled one; null when there is none.
    static Camera* Main();

    // Draws what it sees now, inside the call, with the layout brought up to date. It may be switched off otherwise.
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
