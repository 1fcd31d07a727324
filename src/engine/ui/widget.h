#pragma once
#include "engine/core/scene_object.h"

namespace engine {

// What a finger can use: buttons, switches, fields. Pressing one selects it.
class Widget : public Component {
public:
    bool interactable = true;

    bool NeedsRect() const override { return true; }

    // Also asks the canvas groups above.
    bool CanBeUsed() const;

    virtual void OnSelect() {}
    virtual void OnDeselect() {}

    void OnEnable() override { ShowState(); }
    void OnLateFrame() override { ShowState(); }

protected:
    void ShowState();  // pale while it can't be used

private:
    SC_PRIVATE;
    bool looksUsable = true;
};

}  // namespace engine
