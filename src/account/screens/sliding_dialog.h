#pragma once
#include "engine/prelude.h"

// A card (child "Protocol1") that `Show` lets down in front of a dimmed screen (child "PanelMask"), and that leaves
// through the lower edge.
class SlidingDialog : public Component {
public:
    Action actionConfirm, actionCancel;

    void Show();

    void OnWake() override;

protected:
    SC_PRIVATE;
    // Slides the card out, runs `then` and removes the dialog. Only the first call counts.
    void Leave(Action then);

private:
    Task<> ComeIn();
    Task<> GoOut(Action then);

    Ref<SceneObject> protocol1, panelMask;
    TaskHandle coming, leaving;
};
