/*
 * Shows the prompt as soon as it starts and watches for taps on the settings button until CloseObj
 * removes it.
 */
#include "app/hub/main_guide_one_back.h"

#include "base/preference_keys.h"
#include "engine/input/input.h"
#include "engine/io/preferences.h"
#include "engine/ui/canvas.h"
#include "shell/game_manager.h"
#include "shell/package_scene_helper.h"
#include "ui/tools/touch_util.h"

SC_CLASS(MainGuideOneBack, Component, promptBox, closeAction, audioDub, CloseObj, GoSetting)

void MainGuideOneBack::OnStart() {
    Need<Canvas>()->camera = Camera::Main();
    if (auto* speaker = Find("Audio Source")) audioDub = speaker->Get<AudioSource>();
    promptBox->SetActive(true);
    // Stored on showing, not on closing, so the guide counts as seen even if the parent leaves
    // through the settings.
    Preferences::SetInt(UserDefaultKey::IsShowOneGuide, 1);
}

void MainGuideOneBack::OnFrame() {
    if (!Input::PointerWentDown()) return;
    auto* touched = TouchUtil::ObjectUnderPointer();
    if (touched && touched->name == "btn_go_setting")
        GameManager::Instance()->ShowParentalgate(&PackageSceneHelper::LoadSettingScene);
}

void MainGuideOneBack::CloseObj() {
    if (audioDub) audioDub->Stop();
    // The action is taken out before it is called, so a second CloseObj, even one from inside the
    // action, doesn't run it again.
    if (Action closed = std::exchange(closeAction, {})) closed();
    Destroy(object);
}
