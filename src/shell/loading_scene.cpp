/*
 * Fills the scene between two others with the current controller's template, begins the controller
 * after one second and shows the way back after ten.
 */
#include "shell/loading_scene.h"

#include "engine/scene/template.h"
#include "engine/system/device.h"

SC_CLASS(Loading, Component, btnBack, ShowBtnBack, ClickBtnBack)

constexpr double kSecondsUntilBegin = 1, kSecondsUntilWayBack = 10;

void Loading::OnWake() {
    Device::RequestOrientation(false);
    // Kept so that ClickBtnBack can tell whether the controller it belongs to is still current.
    shown = LoadingCtrl::getInstance().GetCurrent();
    Spawn(LoadingTemplate(shown ? shown->LoadSceneType : CurrentScreens().loading));
}

void Loading::OnStart() {
    After(kSecondsUntilWayBack, [this] { ShowBtnBack(); });
    After(kSecondsUntilBegin, [] { LoadingCtrl::getInstance().LoadScene(); });
}

void Loading::ShowBtnBack() { btnBack->SetActive(true); }
void Loading::ClickBtnBack() {
    auto& loading = LoadingCtrl::getInstance();
    if (loading.GetCurrent() == shown) loading.GoBack();  // otherwise another controller is on its way already
}
