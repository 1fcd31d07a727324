#pragma once
#include "engine/core/scene_object.h"

namespace engine {

struct InputEvent;

// Anything that a finger can use: buttons, switches, fields. Pressing one selects it.
class Widget : public Component {
public:
    Widget();
    ~Widget() override;

    bool interactable = true;

    bool CanBeUsed() const;  // also asks the canvas groups above

    virtual void OnSelect() {}
    virtual void OnDeselect() {}
    // Gets everything typed while it is selected. False if it has no use for that.
    virtual bool Hear(const InputEvent&) { return false; }

    // Called once a frame before drawing: makes it pale while it can't be used.
    virtual void ShowState();

    bool NeedsRect() const override { return true; }

private:
    SC_PRIVATE;
    bool looksUsable = true;
};

}  // namespace engine
