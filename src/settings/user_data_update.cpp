/*
 * Fills in the child's name, portrait, coins and progress when the report opens. Nothing here
 * watches for changes: new values show only when UpdateData or UpdateProcess is called again.
 */
#include "settings/user_data_update.h"

#include "account/membership.h"
#include "account/user_service.h"
#include "progress/stores/study_progress_service.h"
#include "shell/package_scene_helper.h"

SC_CLASS(UserDataUpdate, Component, imgHead, process, speedOfProgress, textProgress, textName, textGoldCoin, UpdateData, UpdateProcess, OnBackBtn)

void UserDataUpdate::OnStart() {
    UpdateData();
    UpdateProcess(float(StudyProgressService::getInstance().GetTotalComplete()));
}

void UserDataUpdate::UpdateData() {
    auto& child = Membership::Instance();
    textName->text = child.Nickname();
    UserService::ShowPortrait(child.Avatar(), child.NewAvatar(), imgHead);
    textGoldCoin->text = std::to_string(child.Gold());
    textProgress->text = "第" + std::to_string(StudyProgressService::getInstance().StudyingLevel()) + "课";
}

void UserDataUpdate::UpdateProcess(float value) {
    // The bar takes a share from 0 to 1: half of the levels fill it to 0.5, while the text beside
    // it shows both numbers.
    process->fillAmount = value / float(LiteracyProgressRow::levels);
    speedOfProgress->text = NumberText(value) + "/" + std::to_string(LiteracyProgressRow::levels);
}

void UserDataUpdate::OnBackBtn() { PackageSceneHelper::LoadSettingScene(); }
