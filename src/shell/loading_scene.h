#pragma once
#include "shell/loading_ctrl.h"

// The scene between two others: shows the template that the current controller asks for, and starts the controller a
// moment later. If that takes long, a button leads back.
class Loading : public Component {
public:
    void ShowBtnBack();
    void ClickBtnBack();

    void OnWake() override;
    void OnStart() override;

private:
    SC_PRIVATE;
    Ref<SceneObject> btnBack;
    Shared<BaseLoadCtrl> shown;
};
