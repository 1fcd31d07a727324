/*
 * Runs the title screen: it prepares the device, starts restoring the session, lets the figures
 * appear one by one and then shows one of two start buttons. The button's look and the way a tap
 * leads both depend on the session, which is read anew each time. Consent is kept in the
 * preferences, and the tick on the screen has to be updated separately whenever it changes.
 */
#include "account/screens/login/login_behaviour.h"

#include "account/common_merge_manager.h"
#include "account/login_pipeline.h"
#include "account/login_supplies.h"
#include "account/membership.h"
#include "account/screens/gates/consent_dialogs.h"
#include "account/screens/gates/parent_pages.h"
#include "account/screens/login/mobile_login.h"
#include "base/application_util.h"
#include "base/deployment.h"
#include "base/message_keys.h"
#include "base/native_host.h"
#include "base/preference_keys.h"
#include "engine/io/preferences.h"
#include "engine/scene/template.h"
#include "engine/system/device.h"
#include "shell/game_manager.h"
#include "ui/messenger.h"

SC_CLASS(LoginBehaviour, TitleScreen, vom, fish, plane1, plane2, title, begin, beginSatr, btnLeftTop, btnPrivacy, sPrivacyOn, sPrivacyOff,
         textVersion, ClickBegin, ClickSkip, ClickPrivacy, ClickHyperlinks, ClickReport, ClickReport2)

namespace {

// Only a stored 1 counts as consent; ClickPrivacy writes 0 to take it back.
bool HasAgreed() { return Preferences::GetInt(UserDefaultKey::ProtocolIndex) == 1; }

// On the very first start, drops the level lists that an older installation has left.
void ForgetOldLevels() {
    if (Preferences::GetInt(UserDefaultKey::IsFirstLogin) != 0) return;
    // From now on the test above returns early, so later starts keep their level lists. The hook
    // below may be unset.
    Preferences::SetInt(UserDefaultKey::IsFirstLogin, 1);
    if (HubLists::levels.forget) HubLists::levels.forget();
}

}  // namespace

void LoginBehaviour::OnStart() {
    ApplicationUtil::loginType = 0;
    currentAppType = AppType::Chinese;
    ForgetOldLevels();
    PrepareDevice();
    TellHost();
    textVersion->text = "v" + Device::Get().appVersion;
    // Painted once from the stored value, because the listener below hears only of later changes.
    UpdatePrivacyStatus(HasAgreed());
    Messenger::AddListener(MsgConst::UpdatePrivacyStatus, this, &LoginBehaviour::UpdatePrivacyStatus);
    // Started ahead of the animation, since ShowStart picks its button by the session found at
    // that time.
    ReadyLogin::Start();
    Start(ShowAnim());
    PlayBgAudioLogin();
}

void LoginBehaviour::TellHost() const {
    if (CommonMergeManager::IsPopularize()) CallHost("SplashAgreement");
    if (ApplicationUtil::IsDeviceForPad()) CallHost("SetCameraProportion");
}

// ---------- The title appears

Task<> LoginBehaviour::ShowAnim() {
    Play("Login/login_vom_fly");
    // Each pause comes before its figure, so they add up: vom at 0.5 seconds, fish at 0.8, plane2
    // at 1.3, plane1 at 1.6 and the title at 2.8. The title's sound follows at 3.1.
    const std::pair<double, Ref<SceneObject>> arrivals[] = {{0.5, vom}, {0.3, fish}, {0.5, plane2}, {0.3, plane1}, {1.2, title}};
    for (auto& [pause, figure] : arrivals) {
        co_await RealSeconds(pause);
        figure->SetActive(true);
    }
    co_await RealSeconds(0.3);
    // ShowStart is called from nowhere else, so the start buttons depend on this callback.
    Play("Login/login_title", [this] { ShowStart(); });
}

void LoginBehaviour::ShowStart() {
    (Membership::Instance().IsLogin() ? beginSatr : begin)->SetActive(true);
    btnLeftTop->SetActive(true);
    CallHost("PlayLoginBgm");
}

// ---------- Start

void LoginBehaviour::ClickBegin() {
    // The session is read when this action runs, not at the tap, so a login restored in between
    // still counts.
    PlayStart([this] {
        auto& session = Membership::Instance();
        if (!session.IsLogin()) ShowLogin1();
        else if (session.Mobile().empty()) ChineseMergeManager::OnGuestLogin();  // also for outside accounts without a number
        else ChineseMergeManager::OnChineseLogin(session.Mobile());
    });
}

void LoginBehaviour::ShowLogin1() {
    // A number is still remembered although nobody is logged in, so the screen for logging in
    // again fits better than an empty phone form. Any `loginAgainType` but 0 leads to the phone
    // form all the same.
    bool wasLoggedOut = ApplicationUtil::loginAgainType == 0 && !Preferences::GetText(UserDefaultKey::MobileLoginAgain).empty();
    if (!Membership::Instance().IsLogin() && wasLoggedOut) Spawn("Prefabs/Login/CanvasLoginAgain", object);
    else OpenPhoneLogin(object);
}

void LoginBehaviour::ClickSkip() {
    // Without consent the tap only opens the dialog. Confirming there doesn't go on to the hub, so
    // the parent has to tap again.
    if (HasAgreed()) SuccessLogin::Start();
    else AskConsent();
}

// ---------- Consent

void LoginBehaviour::ClickPrivacy() {
    if (!HasAgreed()) return AskConsent();
    Preferences::SetInt(UserDefaultKey::ProtocolIndex, 0);
    UpdatePrivacyStatus(false);
}

void LoginBehaviour::AskConsent() {
    // Repeated taps must not stack a second dialog on the open one.
    if (consent) return;
    consent = Spawn("Prefabs/Login/LoginPrivacyDialog", object);
    auto* dialog = consent->Need<LoginPrivacyDialog>();
    dialog->actionConfirm = WhileHere([this] { UpdatePrivacyStatus(true); });
    dialog->Show();
}

void LoginBehaviour::ClickHyperlinks(int index) { ProtocolWebView::OpenAgreement(object, index, "shizi"); }

// Changes only the picture. Code that changes the consent must also write the preference, which
// HasAgreed reads.
void LoginBehaviour::UpdatePrivacyStatus(bool isAgree) { btnPrivacy->sprite = isAgree ? sPrivacyOn : sPrivacyOff; }

void LoginBehaviour::ClickReport() { ShowReportPage("违法和不良信息举报"); }
void LoginBehaviour::ClickReport2() { ShowReportPage("未成年人举报渠道"); }
void LoginBehaviour::ShowReportPage(const std::string& title) {
    // The page opens from the gate's callback, not from the tap. Both report links lead to the
    // same page and differ only in its title.
    GameManager::Instance()->ShowParentalgate(
        WhileHere([this, title] { ProtocolWebView::Open(object, Deployment("page.report"), title); }));
}
