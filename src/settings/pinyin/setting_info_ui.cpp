/*
 * Shows and edits the child's profile in the Pinyin course. Two copies carry the state: `userInfo`
 * is what the servers last returned, `changed` is what the parent sees and edits. Typing a name or
 * picking a portrait alters only `changed` and calls Show, which writes everything back to the
 * rows and to the surrounding SettingUI. Fetch and Save set both copies from the reply, so
 * CheckChange then finds no difference.
 */
#include "settings/pinyin/setting_info_ui.h"

#include "account/membership.h"
#include "account/screens/gates/real_name_spell.h"
#include "account/user_api_spell.h"
#include "account/waiting.h"
#include "base/app_const.h"
#include "base/application_util.h"
#include "base/data_converter.h"
#include "base/message_keys.h"
#include "courses/pinyin/main_ui.h"
#include "engine/io/preferences.h"
#include "engine/scene/template.h"
#include "settings/customer_service.h"
#include "settings/panels.h"
#include "settings/pinyin/setting_ui.h"
#include "settings/profile_pickers.h"
#include "settings/setting_row.h"
#include "ui/messenger.h"

SC_CLASS(SettingInfoUI, Component, rows, BindingUserInfo, OnClickRecommendPortrait, SetRecommendPortrait, onClickBtnSave, CheckChange,
         onClickBtnVerify)
SC_DEFAULTS(SettingInfoUI, onClickBtnSave, Action())

void SettingInfoUI::OnWake() {
    auto add = [this](const char* kind, const char* id, const char* title, Action open = {}) {
        auto* row = &SettingRow::Add(rows, kind, id, title);
        if (open) row->LeadTo(std::move(open));
        return row;
    };
    face = add("Link", "avatar", "头像", [this] { OnClickRecommendPortrait(); });
    name = add("Field", "name", "宝宝昵称");
    name->typed = [this](const std::string& text) {
        changed.Nickname = text;
        Show();
    };
    // Gets no action here, because Show sets or removes it depending on whether the name has been
    // verified.
    verify = add("Link", "btnVerify", "实名认证");
    userId = add("Link", "userId", "用户ID");
    save = add("Save", "btnSave", "保存", [this] { onClickBtnSave(); });
    add("Link", "cancellation", "注销账号", &OpenCustomerService);
    // The portrait panel answers through this message rather than by a direct call.
    Messenger::AddListener(MsgConstSpell::SetPortrait, this, &SettingInfoUI::SetRecommendPortrait);
}

// Keeps what a parent has typed until it is saved.
void SettingInfoUI::BindingUserInfo() {
    auto& user = MembershipPinYin::Instance().CurLoginUser;
    // Until a profile has arrived, the name of the logged-in user fills the gap.
    if (!userInfo && user) changed.Nickname = user->NickName;
    Show();
    // Fetch overwrites `changed`, so it must not start while there are unsaved edits. On the first
    // showing there is no profile yet, CheckChange is false, and the fetch goes ahead.
    if (!CheckChange()) Start(Fetch());
}

Task<> SettingInfoUI::Fetch() {
    auto reply = co_await WithLoading(&SettingsHost(), "正在获取用户信息", Make<UserDalSpell>()->GetUserInfo(MembershipPinYin::Instance().UserId()));
    if (reply.Code != 0) SettingsHost().ShowMsg("未获取到用户信息");
    else userInfo = changed = reply.Data;
    Show();
}

void SettingInfoUI::Show() {
    bool isVerified = Preferences::GetInt(AppConstSpell::UserDefault_RealVerify) == 1;
    name->SetValue(changed.Nickname);
    userId->SetValue(MembershipPinYin::Instance().UserId());
    verify->SetValue(isVerified ? "已认证" : "点击认证");
    // An empty action leaves the row leading nowhere once verification is done.
    verify->LeadTo(isVerified ? Action() : [this] { onClickBtnVerify(); });
    // Without a stored profile there is nothing to compare edits with, so these rows stay locked
    // until one arrives.
    for (auto& row : {face, name, verify, save}) row->SetUsable(userInfo.has_value());
    if (userInfo) Ref(object->GetInParents<SettingUI>())->ShowChild(changed);
}

// ---------- Portraits

void SettingInfoUI::OnClickRecommendPortrait() {
    auto* panel = Spawn("Prefabs/Main/NewPanelPortrait", SettingsFront())->Need<ChoicePanel>();
    // Portraits count from 1 in the profile but from 0 in the panel: "2" becomes 1. A picture of
    // another kind, or text that isn't a number, gives -1, which matches neither portrait.
    int own = changed.IsSystemAvatar ? DataConverter::ToInt(changed.Avatar, 0) - 1 : -1;
    panel->Fill({{"", "Sprites/Avatar/avatar_1"}, {"", "Sprites/Avatar/avatar_2"}}, own);
    // Turns the panel's index back into a portrait number: the second picture, choice 1, is sent
    // as 2 and stored as "2".
    panel->tapped = [](int choice) { Messenger::Broadcast(MsgConstSpell::SetPortrait, choice + 1); };
}

void SettingInfoUI::SetRecommendPortrait(int index) {
    constexpr int kPortraits = 2;
    // A number above the last portrait falls back to the first, so 3 is stored as "1".
    changed.Avatar = std::to_string(index <= kPortraits ? index : 1);
    changed.IsSystemAvatar = true;
    Show();
}

// ---------- Saving

bool SettingInfoUI::CheckChange() const {
    // False as long as no profile has arrived, whatever has been typed.
    return userInfo && (changed.Avatar != userInfo->Avatar || changed.Nickname != userInfo->Nickname);
}

void SettingInfoUI::onClickBtnSave(Action callback) {
    // The callback goes along with the message here, so it isn't lost although nothing is saved.
    if (!userInfo) return SettingsHost().ShowMsg("用户信息不能为空", std::move(callback));
    // Here the callback is dropped and the name field gets the focus, so that the parent can go on
    // typing.
    if (changed.Nickname.empty()) return SettingsHost().ShowMsg("请输入宝宝昵称", [field = Ref(name->object->GetBelow<InputField>())] { field->Focus(); });
    Start(Save(std::move(callback)));
}

Task<> SettingInfoUI::Save(Action callback) {
    auto reply = co_await WithLoading(&SettingsHost(), "正在保存中", Make<UserDalSpell>()->UpdateUserInfo(changed));
    // The edits stay in `changed` for another try, and the callback doesn't run.
    if (reply.Code != 0) co_return SettingsHost().ShowMsg(reply.ErrMsg);
    // Takes the servers' version, which may differ from what was sent.
    userInfo = changed = reply.Data;
    // The logged-in user is a separate record, so it must be brought up to date before the main
    // page is refreshed below.
    if (auto& user = MembershipPinYin::Instance().CurLoginUser) {
        user->Avatar = changed.Avatar;
        user->IsSystemAvatar = changed.IsSystemAvatar;
        user->NickName = changed.Nickname;
        user->Gender = changed.Gender;
    }
    if (auto* main = FindComponent<MainUIPinYin>()) main->UpdateUserInfo();
    SettingsHost().ShowMsg("修改用户信息成功", std::move(callback));
}

void SettingInfoUI::onClickBtnVerify() {
    auto* form = OpenPanel(&SettingsPanels::realName)->Need<SettingVerify>();
    form->setPad(ApplicationUtilSpell::IsPad());
    // Redraws the rows after verification, so the new state is read from Preferences.
    form->BindingCallback = WhileHere([this] { Show(); });
}
