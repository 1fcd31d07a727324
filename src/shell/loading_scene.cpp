#include "shell/loading_scene.h"

#include "engine/scene/template.h"
#include "engine/system/device.h"
#include "shell/loading_ctrl.h"

SC_CLASS(Loading, Component, btnBack, ShowBtnBack, ClickBtnBack)

constexpr double kSecondsUntilBegin = 1, kSecondsUntilWayBack = 10;

void Loading::OnWake() {
    Device::RequestOrientation(false);
    auto current = LoadingCtrl::getInstance().GetCurrent();
    Spawn(LoadingTemplate(current ? current->LoadSceneType : CurrentScreens().loading));
}

void Loading::OnStart() {
    After(kSecondsUntilWayBack, [this] { ShowBtnBack(); });
    After(kSecondsUntilBegin, [] { LoadingCtrl::getInstance().LoadScene(); });
}

void Loading::ShowBtnBack() { btnBack->SetActive(true); }
void Loading::ClickBtnBack() { LoadingCtrl::getInstance().GoBack(); }
