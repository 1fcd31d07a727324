/*
 * Runs the maths title screen, from waking to the opening of the maths hub. On start it either
 * checks the last account with the server or goes straight into a new login. Attempts that begin
 * here pass through `LogIn`, which sends them on to phone binding, to the real-name form or
 * straight to acceptance. Accepted users arrive in `LoginSuccess`, which stores them and opens the
 * hub, or turns them away for having too many devices. The preference behind `KnowsAccount`
 * decides what a tap on start does, and `info` holds a user that the server has just confirmed.
 */
#include "account/screens/login/math_login_behaviour.h"

#include "account/course_entry.h"
#include "account/login_step.h"
#include "account/login_supplies.h"
#include "account/membership.h"
#include "account/screens/login/outside_login.h"
#include "account/user_service.h"
#include "anim/video_screens.h"
#include "base/application_util.h"
#include "base/deployment.h"
#include "base/message_keys.h"
#include "base/native_host.h"
#include "base/preference_keys.h"
#include "content/level_catalogues.h"
#include "engine/io/preferences.h"
#include "engine/motion/tween.h"
#include "engine/scene/template.h"
#include "engine/system/device.h"
#include "shell/audio_helper.h"
#include "shell/game_manager.h"
#include "ui/messenger.h"

SC_CLASS(MathLoginBehaviour, TitleScreen, bgAnim, bgAnimPad, btnGuest, CloseMobileContent, btnStartLearning, loginTips, loginMobileContent,
         audioTitle, textVersion, onClickMobile, onClickGuest, CloseMobileContentA, DialogReport, ClickVideo, onClickOneLogin,
         LoginWeixinCallBack, LoginQQCallBack, LoginTamselCallBack, PennaroCallBack, LoginTavelisCallBack, LoginWeixinFail, LoginQQFail)

namespace {

// Whether the last account can go on without a new login.
bool KnowsAccount() { return Preferences::GetInt(MathUserDefaultKey::PassStartLearning) == 1; }
// The bool is stored as 1 or 0, and `KnowsAccount` accepts nothing but 1.
void SetKnowsAccount(bool knows) { Preferences::SetInt(MathUserDefaultKey::PassStartLearning, knows); }

}  // namespace

void MathLoginBehaviour::OnWake() {
    // Copied now because a `MobileLogin` panel empties the shared number when it wakes, while
    // `OpenPanel` still needs it later to decide about the guest button.
    alreadyPhoneNum = ApplicationUtil::alreadyBoundPhoneNum;
    bool isPad = ApplicationUtil::IsDeviceForPad();
    bgAnim->SetActive(!isPad);
    bgAnimPad->SetActive(isPad);
}

void MathLoginBehaviour::OnStart() {
    currentAppType = AppType::Math;
    PrepareDevice();
    CallHost("SplashAgreement");
    textVersion->text = "版本：V " + Device::Get().appVersion + "  " + Deployment("filing");
    // `AskHost` also runs from `LogInQuickly` and `onClickOneLogin`, so it must bear being called
    // more than once.
    Messenger::AddListener(MsgConst::ConsentToPrivacy, this, &MathLoginBehaviour::AskHost);
    PlayBgAudioLogin();
    AudioHelper::PlayAudio(audioTitle, "Login/login_title");
    // Without a known account the screen acts as if start had been tapped, so the login opens by
    // itself after the click sound.
    if (KnowsAccount()) Start(LogInQuickly());
    else onClickMobile();
}

// ---------- The last account

void MathLoginBehaviour::AskHost() {
    CallHost("ApplicationAuthority");
    // On other channels the token stays empty, and the logins below are sent with the empty text.
    if (ToText(CallHost("GetUmConfigTag")) == "Kestrin") kestrinPuchToken = ToText(CallHost("getKestrinPuchToken"));
    // Nothing here waits for these four requests, so a login can begin before their answers are
    // in.
    RunInBackground(ServerSettings::get(CourseOf(AppType::Math)));
    RunInBackground(ServerSettings::getIsChinaClient(CourseOf(AppType::Math)));
    RunInBackground(Ignore(MathLevelResService::getInstance().RequestResList()));
    RunInBackground(Make<MathUserDal>()->AppStartup());
}

// Only a server can say that the account is no longer valid; while none can be reached, it stays.
Task<> MathLoginBehaviour::LogInQuickly() {
    // `AskHost` comes first because it fetches the push token that `VerifyToken` sends along.
    AskHost();
    auto& session = MathMembership::Instance();
    if (!session.IsLogin()) {
        // The preference and the session can disagree. Clearing the preference before the
        // simulated tap makes `Begin` choose a new login instead of the hub.
        SetKnowsAccount(false);
        co_return onClickMobile();
    }
    GameManager::Instance()->ShowLoading("快速登录中...");
    auto login = co_await Make<MathUserDal>()->VerifyToken(session.UserId(), session.UserToken(), kestrinPuchToken);
    GameManager::Instance()->HideLoading();
    // There are three outcomes. A refusal forgets the account and opens the phone panel, without
    // the tips. Code 0 fills `info`, so the next tap on start goes through `LoginSuccess` and its
    // device check. Any other answer leaves `info` empty and the account known, so that tap opens
    // the hub with the session as it was stored.
    if (IsRefusal(login)) {
        GameManager::Instance()->ShowMsg(login.ErrMsg);
        SetKnowsAccount(false);
        co_return onSwitchMobilePhone();
    }
    if (login.Code == 0) {
        session.SetUserInfo(login.Data);
        info = login.Data;
    }
    co_await FadeTips();
}

// The tips take about 2.2 seconds: 0.5 to appear, 1.2 to be read and 0.5 to fade.
Task<> MathLoginBehaviour::FadeTips() {
    loginTips->SetActive(true);
    co_await Tween::FadeFrom(loginTips, 0, 0.5);
    co_await Seconds(1.2);
    co_await Tween::FadeTo(loginTips, 0, 0.5);
}

// ---------- Start

void MathLoginBehaviour::onClickMobile() {
    // `Begin` looks at the account when the sound has ended, not at the tap, so an answer to
    // `LogInQuickly` that arrives in between still counts.
    PlayStart([this] { Begin(); });
}

void MathLoginBehaviour::Begin() {
    if (!KnowsAccount()) return onOneClickMobile();
    if (info) LoginSuccess(*info);
    else Start(OpenMathHub());
}

void MathLoginBehaviour::onOneClickMobile() {
    // The token doesn't come back from this call. The host delivers it later to `onClickOneLogin`.
    if (ToBool(CallHost("CheckEnvAvailable"))) CallHost("GetOneLoginToken");
    else onSwitchMobile();
}

// ---------- Panels

void MathLoginBehaviour::onSwitchMobile() {
    auto channel = ToText(CallHost("GetUmConfigTag"));
    // These two channels must match the rows of `kMakers` in mobile_login.cpp, where the maker's
    // panel finds its picture and its account. A new maker needs a change in both places.
    if (channel != "Tavelis" && channel != "Pennaro") return onSwitchMobilePhone();
    if (auto* panel = OpenPanel<MobileLoginOther>("MathPrefabs/MathMobile/mobileLoginOther"))
        panel->GoPhoneLoginAction = [this] { onSwitchMobilePhone(); };
}

// Called from the maker's panel, this puts the phone panel on top of it, since `OpenPanel` looks
// only for a panel of the same type. Closing the phone panel then leads back to the maker's.
void MathLoginBehaviour::onSwitchMobilePhone() {
    if (auto* panel = OpenPanel<MobileLogin>("MathPrefabs/MathMobile/mobileLogin")) panel->MobileLoginCallback = AcceptAs(LoginType::Mobile);
}

// Null when it is open already.
template <class Panel> Panel* MathLoginBehaviour::OpenPanel(const char* path) {
    if (loginMobileContent->GetBelow<Panel>()) return nullptr;
    btnStartLearning->SetActive(false);
    CloseMobileContent->SetActive(true);
    // Guests are offered only if no phone number was waiting when the screen woke.
    btnGuest->SetActive(alreadyPhoneNum.empty());
    return Spawn(path, loginMobileContent)->template Need<Panel>();
}

void MathLoginBehaviour::CloseMobileContentA() {
    // The list is taken before the removal, so its size still counts the panel in front. With two
    // panels, one is left and the close button stays; with one, start comes back.
    auto panels = loginMobileContent->Children();
    if (!panels.empty()) Destroy(panels.back());
    if (panels.size() > 1) return;
    CloseMobileContent->SetActive(false);
    btnGuest->SetActive(false);
    btnStartLearning->SetActive(true);
}

// The panel goes under the screen itself and not into `loginMobileContent`, so
// `CloseMobileContentA` doesn't count it, and it needs its own close button. `AcceptAs` gets the
// outside account's type, so that this is remembered as the login type and not `Mobile`.
void MathLoginBehaviour::BindingMobile(const CheckLoginData& login) {
    auto* panel = Spawn("MathPrefabs/MathMobile/mobileBinding", object)->Need<MobileLogin>();
    panel->IsBinding = true;
    panel->loginType = login.LoginType;
    panel->SnsInfo = login.LoginSnsData;
    panel->MobileLoginCallback = AcceptAs(login.LoginType);
    panel->ShowClose();
}

// ---------- Logins

void MathLoginBehaviour::onClickGuest() {
    auto rows = loginMobileContent->GetAllBelow<AgreementSelect>();
    // The agreement is read from the last row found in the open panels. With no panel open there
    // is none, and the tap does nothing.
    if (rows.empty() || !rows.back()->CheckIsSecect()) return;
    Start(LogIn(TryLogin("正在游客登录", Make<MathUserDal>()->GuestLoagin(kestrinPuchToken), {.LoginType = LoginType::Guest})));
}

void MathLoginBehaviour::onClickOneLogin(const std::string& token) {
    AskHost();
    auto login = Make<MathUserDal>()->OneClickLogin(token, kestrinPuchToken);
    // Type `Guest` makes `LogIn` choose the module "onelogin" if a real name is needed.
    // `AskForRealName` then hands the token on from `LoginSnsData`.
    Start(LogIn(TryLogin("正在一键登录", std::move(login), {.LoginType = LoginType::Guest, .LoginSnsData = token})));
}

void MathLoginBehaviour::LogInOutside(LoginType type, const std::string& data) {
    Start(LogIn(OutsideLogin::Of(type).Try(CourseOf(AppType::Math), data, kestrinPuchToken)));
}
void MathLoginBehaviour::LoginWeixinFail(const std::string& msg) { OutsideLogin::Of(LoginType::WeiXin).ShowFailure(msg); }
void MathLoginBehaviour::LoginQQFail(const std::string& msg) { OutsideLogin::Of(LoginType::QQ).ShowFailure(msg); }

Task<> MathLoginBehaviour::LogIn(Task<std::optional<CheckLoginData>> attempt) {
    auto login = co_await attempt;
    // Empty means a refusal that `TryLogin` has already shown. Binding comes before the real name:
    // if both are needed, the binding panel opens first, and the answer to its own request decides
    // whether the form follows.
    if (!login) co_return;
    if (login->NeedMobileBinding) BindingMobile(*login);
    else if (login->NeedRealName) AskForRealName(object, login->LoginType == LoginType::Guest ? "onelogin" : "binding", *login, AcceptAs(login->LoginType));
    else AcceptAs(login->LoginType)(login->UserInfo);
}

// The function keeps a bare pointer to this screen, so whoever holds it must not outlive the
// screen. The type is set before `LoginSuccess`, which may open the hub at once.
std::function<void(const UserInfo&)> MathLoginBehaviour::AcceptAs(LoginType type) {
    return [this, type](const UserInfo& user) {
        UserService::Instance().SetLoginType(type);
        LoginSuccess(user);
    };
}

void MathLoginBehaviour::LoginSuccess(const UserInfo& user) {
    auto& session = MathMembership::Instance();
    // A user with too many devices is never stored in the session here.
    if (!user.IsTooManyDevice) {
        session.SetUserInfo(user);
        Start(OpenMathHub());
        return;
    }
    // The next tap must offer another account, not this one again.
    if (session.UserId() == user.UserId) session.Loginout();
    info.reset();
    SetKnowsAccount(false);
    GameManager::Instance()->ShowMsg(TooManyDevices(std::to_string(user.UserId)), {}, TextAlign::MiddleLeft);
    // If the refused login came from the phone panel, that panel is still open and `OpenPanel`
    // adds no second one.
    onSwitchMobilePhone();
}

// ---------- For parents

void MathLoginBehaviour::DialogReport() {
    // Neither function captures the screen, so both still work if it has gone before the parent
    // answers.
    GameManager::Instance()->ShowParentalgate([] {
        GameManager::Instance()->ShowConfirmBox("此功能需打开浏览器，是否跳转浏览器打开网页？", [] { OpenInBrowser(Deployment("page.report")); });
    });
}

void MathLoginBehaviour::ClickVideo() {
    // The music stops for the video and is asked for again when the video closes, provided this
    // screen still exists.
    audioBg->Stop();
    Spawn("Prefabs/Login/OpenVideo", object)->Need<OpenVideoBehaviour>()->videoCloseAction = WhileHere([this] { PlayBgAudioLogin(); });
}
