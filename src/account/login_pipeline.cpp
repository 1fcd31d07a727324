/*
 * Runs literacy logins from the server's answer to the next scene. `LogInAgain` asks the server
 * and passes its answer to `Check`; that runs the checks, writes the session and goes on to
 * `Prepare`, which fetches data and lets the `Road` open a scene. A login can enter at each of
 * these three. The tasks live in two slots, `ready` and `login`, and a new task replaces the one
 * in its slot.
 */
#include "account/login_pipeline.h"

#include "account/login_step.h"
#include "account/login_steps.h"
#include "account/login_supplies.h"
#include "account/membership.h"
#include "account/user_api.h"
#include "account/user_service.h"
#include "base/application_util.h"
#include "base/native_host.h"
#include "base/preference_keys.h"
#include "engine/io/preferences.h"
#include "shell/game_manager.h"
#include "shell/open_scene.h"
#include "shell/package_scene_helper.h"

namespace {

// What differs between the roads from the login screen and from a tap on start.
struct Road {
    const char* wordlessFailure = "";  // what people read when a step fails without a message
    Task<> (*open)();                  // opens the next scene after the last step
};

Task<> OpenHubOrSettings();
Task<> OpenHubOrMap();
Task<> OpenHubAgain();
const Road kFromLoginScreen{"", &OpenHubOrSettings};
const Road kFromStart{"网络异常，查询登录信息失败!请稍后重试。", &OpenHubOrMap};
// Differs from a numbered start only in its end: it leads to the hub in every edition.
const Road kGuestFromStart{kFromStart.wordlessFailure, &OpenHubAgain};

TaskHandle ready, login;

void Begin(TaskHandle& slot, Task<> task) {
    // Stops the old task first, so that two logins can't both write the session and open a scene.
    slot.Stop();
    slot = GameManager::Instance()->Start(std::move(task));
}

void ShowWaiting() {
    // Cancelling stops what is in the `login` slot, so only tasks begun there should show this
    // screen.
    GameManager::Instance()->ShowLoading("正在加载...", [] { login.Stop(); });
}
// Takes the loading screen away even when there is nothing to say.
void Tell(const std::string& message) {
    GameManager::Instance()->HideLoading();
    if (!message.empty()) GameManager::Instance()->ShowMsg(message);
}
// A step that fails without a message stays silent on the road from the login screen, whose
// replacement text is empty.
void Tell(const Road& road, const std::string& message) { Tell(message.empty() ? road.wordlessFailure : message); }

Shared<ILoginStep> Step(Task<Result<>> (*work)(), bool canSkinException = false) {
    return Make<ILoginStep>(work, canSkinException);
}
// The steps get the same shared record, so what one step changes is seen by the next and by
// `Check`.
Shared<ILoginStep> Step(Task<Result<>> (*work)(LoginUnderCheck), LoginUnderCheck checked) {
    return Make<ILoginStep>([=] { return work(checked); });
}

// ---------- Where the road ends

void OpenHub() {
    GameManager::Instance()->HideLoading();
    CallHost("StopLoginBgm");
    OpenScene("MainNewScene");  // at once: the child has waited already
}

Task<> OpenHubOrSettings() {
    // Reads and resets in one go, so that a return to the settings happens once and the next login
    // leads to the hub.
    if (std::exchange(ApplicationUtil::loginType, 0) == 2) {
        GameManager::Instance()->HideLoading();
        CallHost("StopLoginBgm");
        PackageSceneHelper::LoadSettingScene();
        co_return;
    }
    auto words = co_await Make<UserDal>()->GetWordNewProgress();
    // Only a refusal ends the road here; if no server answers, the hub opens with the progress at
    // hand.
    if (IsRefusal(words)) co_return Tell(words.ErrMsg);
    constexpr int kLiteracyPage = 3;
    Preferences::SetInt(UserDefaultKey::MainNewScenePageIndex, kLiteracyPage);
    OpenHub();
}

void GreetAgain() {
    CallHost("ApplicationAuthority");
    // Unlike the road from the login screen, this one doesn't wait for the progress or stop on a
    // refusal.
    RunInBackground(Ignore(Make<UserDal>()->GetWordNewProgress()));
}

Task<> OpenHubAgain() {
    GreetAgain();
    OpenHub();
    co_return;
}

Task<> OpenHubOrMap() {
    auto edition = HomeCourse().type;
    if (edition == AppType::Chinese || edition == AppType::Knowledge) co_return co_await OpenHubAgain();
    GreetAgain();
    GameManager::Instance()->HideLoading();
    PackageSceneHelper::LoadMainScene();
}

// ---------- The road

void StartBackgroundRequests() {
    // Needs the user id of the new session, so `Prepare` must run after `SetUserInfo`.
    Preferences::SetText(UserDefaultKey::UmPushToken,
                         ToText(CallHost("GetPushToken", {std::to_string(Membership::Instance().UserId())})));
    CharacterKnowledge::fetchSkipped();
    RunInBackground(ServerSettings::get(CourseOf(AppType::Chinese)));
    RunInBackground(ServerSettings::getCommon());
}

Task<> Prepare(Road road) {
    ShowWaiting();
    StartBackgroundRequests();
    // None of these steps may be skipped, so the first failure ends the road. The session is
    // already written by then and stays.
    auto prepared = co_await RunSteps({Step(RequestPriorityHighStep), Step(RequestPriorityMediumStep),
                                       Step(RequestPriorityLowStep), Step(StudyProgressStep)});
    if (!prepared) co_return Tell(road, prepared.Error().message);
    co_await road.open();
}

Task<> Check(CheckLoginData data, Road road) {
    // `ReadyLogin::Start` sets it back to false.
    ApplicationUtil::IsInCheckLoginStatus = true;
    auto checked = std::make_shared<CheckLoginData>(std::move(data));
    auto passed = co_await RunSteps({Step(BindingMobileStep, checked), Step(RealNameStep, checked), Step(CheckTooManyLoginStep, checked)});
    if (!passed) co_return Tell(road, passed.Error().message);
    // The session is written only after all three checks, so a login that fails one leaves the
    // stored account in place.
    UserService::Instance().SetLoginType(checked->LoginType);
    Membership::Instance().SetUserInfo(checked->UserInfo);
    co_await Prepare(road);
}

Task<> LogInAgain(std::string mobile, Road road) {
    ShowWaiting();
    auto& session = Membership::Instance();
    // True if the stored session can stand in for the server: same number, logged in, and the
    // hub's lists present. A session without a number matches an empty `mobile`.
    bool knowsChild = session.IsLogin() && session.Mobile() == mobile && HubLists::AreHere();
    auto reply = co_await Make<UserDal>()->LoginByShared(mobile, knowsChild);
    if (reply.Code == 0) {
        auto before = LoginType(Preferences::GetInt(UserDefaultKey::LoginType));  // an outside account stays what it was
        // A number makes it a mobile login. Without one, a guest answer gives `Guest`, and
        // otherwise the stored type remains.
        auto type = !mobile.empty() ? LoginType::Mobile : reply.Data.Guest ? LoginType::Guest : before;
        CheckLoginData data{.LoginType = type, .Mobile = mobile, .UserInfo = reply.Data};
        co_await Check(std::move(data), road);
    } else if (IsRefusal(reply)) {
        // A refusal of some other number doesn't touch the current session.
        if (session.Mobile() == mobile) session.Loginout();  // so that the next tap offers another account
        Tell(reply.ErrMsg);
    } else if (knowsChild && session.IsLogin()) {  // the check at the start may have logged it out meanwhile
        // No server has answered, so the checks and the preparing steps are left out and the scene
        // opens on stored data.
        co_await road.open();
    } else {
        Tell(reply.ErrMsg);
    }
}

// Only the privacy step can end this queue early. The other three may fail without stopping it,
// and the result isn't shown.
Task<> GetReady() {
    (void)co_await RunSteps({Step(PrivacyStep), Step(PermissionStep, true), Step(GetSettingStep, true), Step(CheckQuickLoginStep, true)});
}

}  // namespace

void ReadyLogin::Start() {
    ApplicationUtil::IsInCheckLoginStatus = false;
    Begin(ready, GetReady());
}
void CheckLogin::Start(const CheckLoginData& data) { Begin(login, Check(data, kFromLoginScreen)); }
// Skips `Check`, because the session is already stored.
void SuccessLogin::Start() { Begin(login, Prepare(kFromLoginScreen)); }
void ChineseMergeManager::OnChineseLogin(const std::string& mobile) { Begin(login, LogInAgain(mobile, kFromStart)); }
void ChineseMergeManager::OnGuestLogin() { Begin(login, LogInAgain({}, kGuestFromStart)); }
