/*
 * Fills the settings panel with the account's details and guards the ways out of it. Both logging
 * out and closing go through Leave, which first looks for unsaved changes in the profile form and
 * then runs the action it was given.
 */
#include "settings/pinyin/setting_ui.h"

#include "account/membership.h"
#include "account/user_service.h"
#include "base/app_const.h"
#include "courses/pinyin/spell_merge_manager.h"
#include "engine/system/device.h"
#include "settings/learning_settings.h"
#include "settings/panels.h"
#include "settings/pinyin/setting_info_ui.h"

SC_CLASS(SettingUI, SettingsFrame, column, ShowOnlyCups, Exit, onClickClose)

void SettingUI::OnStart() {
    SettingsFrame::OnStart();
    verText->text = "当前版本：V" + Device::Get().appVersion + "  QD:" + std::to_string(AppConstSpell::channel_id_Android);
    ShowUser();
}

void SettingUI::ShowUser() {
    auto& user = MembershipPinYin::Instance().CurLoginUser;
    // Without a logged-in user, the number and the name are both set to empty texts, so nothing of
    // an earlier account stays.
    ShowAccount(user ? user->Mobile : "");
    babyNameLeft->text = user ? user->NickName : "";
    avatarImage->Need<ChildPortrait>()->Show();
}

void SettingUI::ShowChild(const UserDetailInfo& child) {
    babyNameLeft->text = child.Nickname;
    UserServicePinYin::Instance().DisplayPortrait(child.IsSystemAvatar, child.Avatar, avatarImage);
}

// Needs no parental gate: the pages for parents are out of reach.
void SettingUI::ShowOnlyCups() {
    constexpr Vec2 kMargins{200, 24};
    firstPage = "cup";
    column->SetActive(false);
    pages->SetOffsets(kMargins, -kMargins);
}

// ---------- Ways out

void SettingUI::Exit() {
    // The displayed phone number decides: with one, the user is asked to confirm logging out;
    // without one, a guest is offered to bind a phone.
    if (!textPhoneNum->text.empty())
        return SettingsHost().ShowConfirmBox("是否退出账号", WhileHere([this] { Leave(&SpellMergeManager::LoginOut); }));
    SpellMergeManager::ShowGuestBindTips(object, WhileHere([this] { Ref(object->GetBelow<LearningSettings>())->ShowBindMobile(); }));
}

void SettingUI::onClickClose() {
    Leave([panel = Ref(object)] { Destroy(panel); });
}

// Asks before leaving, so that a hasty tap doesn't lose a name that was typed.
void SettingUI::Leave(Action go) {
    Ref profile = object->GetBelow<SettingInfoUI>();
    // Without changes `go` runs at once. Otherwise the first action given to AskToSave saves and
    // hands `go` on to the form, and the second one runs `go` without saving.
    if (!profile->CheckChange()) return go();
    AskToSave([profile, go] { profile->onClickBtnSave(go); }, go);
}
