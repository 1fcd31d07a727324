#pragma once
#include "engine/prelude.h"

// A card (child "Protocol1") that comes down in front of a dimmed screen (child "PanelMask") when somebody asks for it, and
// leaves through the lower edge.
class SlidingDialog : public Component {
public:
    Action actionConfirm, actionCancel;

    void Show();

    void OnWake() override;

protected:
    SC_PRIVATE;
    // Runs `then` once the card has left, and goes. Only the first call counts.
    void Leave(Action then);

private:
    Task<> ComeIn();
    Task<> GoOut(Action then);

    Ref<SceneObject> protocol1, panelMask;
    TaskHandle coming, leaving;
};
