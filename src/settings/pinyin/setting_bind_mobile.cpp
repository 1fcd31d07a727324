/*
 * Binds a phone number to the Pinyin account. The parent first has a code sent, then submits
 * number and code; both steps check the input before anything goes out. After a success, Bind
 * stores the user, merges the progress and refreshes the open pages, and the form closes once the
 * message has been read.
 */
#include "settings/pinyin/setting_bind_mobile.h"

#include "account/membership.h"
#include "account/user_api_spell.h"
#include "account/waiting.h"
#include "courses/pinyin/main_level_ui.h"
#include "courses/pinyin/main_ui.h"
#include "progress/stores/progress_service.h"
#include "settings/learning_settings.h"
#include "settings/panels.h"

SC_CLASS(SettingBindMobile, Component, BindingCallback, CancelBindingCallback, inputMobile, inputCaptcha, btnCaptcha, bindingType, onClickCaptcha,
         onBindingMobile, onClose)

void SettingBindMobile::onClickCaptcha() {
    if (CheckPhoneNumber(inputMobile->GetText())) btnCaptcha->Send(Make<UserDalSpell>()->GetCaptcha(inputMobile->GetText()));
}

void SettingBindMobile::onBindingMobile() {
    auto &mobile = inputMobile->GetText(), &captcha = inputCaptcha->GetText();
    // The handle keeps a second tap from sending another request while one is running.
    if (!binding.IsRunning() && CheckPhoneNumber(mobile) && CheckCode(captcha)) binding = Start(Bind(mobile, captcha));
}

// Takes copies, because the fields can change while the task waits for the answer.
Task<> SettingBindMobile::Bind(std::string mobile, std::string captcha) {
    auto reply = co_await WithLoading(&SettingsHost(), "正在获取数据...", Make<UserDalSpell>()->BindingMobile(mobile, captcha));
    if (reply.Code != 0) {
        if (!reply.ErrMsg.empty()) SettingsHost().ShowMsg(reply.ErrMsg);
        co_return;
    }
    if (reply.Data.user) MembershipPinYin::Instance().SetUser(*reply.Data.user);
    ProgressService::getInstance().CompareCloudProgress(reply.Data.progress);  // keeps what was learned on this device
    // A guest who is logging in skips these updates; otherwise each page is updated only if it
    // exists.
    if (bindingType != BindingTypeSpell::GuestLogin) {
        if (auto* settings = FindComponent<LearningSettings>()) settings->Init();
        if (auto* main = FindComponent<MainUIPinYin>()) main->UpdateUserInfo();
        if (auto* levels = FindComponent<MainLevelUI>()) levels->refreshUI();
    }
    SettingsHost().ShowMsg("手机号码绑定成功", WhileHere([this] {
        if (BindingCallback) BindingCallback();
        onClose();
    }));
}

// Also ends a successful binding, so there CancelBindingCallback runs right after BindingCallback.
void SettingBindMobile::onClose() {
    if (CancelBindingCallback) CancelBindingCallback();
    Destroy(object);
}
