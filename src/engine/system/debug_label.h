#pragma once
#include "engine/core/component.h"
#include "engine/gfx/texture.h"

namespace engine {

class SceneObject;

// A line of text over everything else, for debugging.
class DebugLabel : public Component {
public:
    std::string text;
    Color color;
    int fontSize = 25;
    Shared<Texture> background;    // null: a dark area
    Rect area{10, 10, 240, 50};    // in pixels of the window, from its upper left corner downwards

    void OnEnable() override;
    void OnLateFrame() override;
    void OnDisable() override;

private:
    SC_PRIVATE;
    Ref<SceneObject> screen, label;
};

}  // namespace engine
