#include "account/login_steps.h"

#include "account/login_step.h"
#include "account/login_supplies.h"
#include "account/main_dal.h"
#include "account/membership.h"
#include "account/panels.h"
#include "account/user_api.h"
#include "base/application_util.h"
#include "base/native_host.h"
#include "content/level_catalogues.h"
#include "content/module_catalogues.h"
#include "engine/io/preferences.h"
#include "engine/scene/template.h"
#include "shell/game_manager.h"

// ---------- When the login screen opens

Task<Result<>> PrivacyStep() {
    while (Preferences::GetInt(UserDefaultKey::ProtocolIndex) == 0) co_await RealSeconds(0.2);
    co_return Result<>();
}

Task<Result<>> PermissionStep() {
    if (Membership::Instance().IsLogin()) {
        RunInBackground(Make<UserDal>()->AppStartup());
        CallHost("ApplicationAuthority");
    }
    co_return Result<>();
}

// Later requests are stamped with the server's time. Without it, servers would seem to refuse a tablet whose clock was reset.
Task<Result<>> GetSettingStep() {
    co_await ServerSettings::get(CourseOf(AppType::Chinese));
    co_return Result<>();
}

Task<Result<>> CheckQuickLoginStep() {
    auto& session = Membership::Instance();
    if (!session.IsLogin()) co_return Result<>();
    auto login = co_await Make<UserDal>()->VerifyToken(session.UserId(), session.UserToken());
    if (ApplicationUtil::IsInCheckLoginStatus) co_return Result<>();  // another login has begun meanwhile
    if (login.Code == 0) session.SetUserInfo(login.Data);
    else if (IsRefusal(login)) session.Loginout();
    co_return Result<>();
}

// ---------- Before a login becomes the session

namespace {

struct OpenPanel {
    Ref<SceneObject> object;
    explicit OpenPanel(const char* path) : object(Spawn(path)) {}
    ~OpenPanel() { Destroy(object); }
};

// If the panel is closed, the login ends without a message.
Task<Result<LoginAnswer>> Ask(const char* path, LoginUnderCheck login) {
    OpenPanel opened(path);
    auto* panel = opened.object->Get<LoginPanel>();
    if (!panel) throw std::logic_error(std::string(path) + " has no LoginPanel");
    panel->login = *login;
    auto whenAnswered = panel->answer;  // outlives the panel
    auto answer = co_await whenAnswered;
    if (answer.kind == LoginAnswer::Closed) co_return Failure{};
    co_return answer;
}

}  // namespace

Task<Result<>> BindingMobileStep(LoginUnderCheck login) {
    if (!login->NeedMobileBinding) co_return Result<>();
    auto answer = co_await Ask(kMobileBindingPanel, login);
    if (!answer) co_return answer.Error();
    login->mobileType = CheckLoginData::Binding;
    login->NeedRealName = answer->kind == LoginAnswer::NeedsRealName;
    if (login->NeedRealName) {
        login->Mobile = answer->mobile;
        login->Captcha = answer->captcha;
    } else {
        login->UserInfo = answer->user;
    }
    co_return Result<>();
}

Task<Result<>> RealNameStep(LoginUnderCheck login) {
    if (!login->NeedRealName) co_return Result<>();
    auto answer = co_await Ask(kRealNamePanel, login);
    if (!answer) co_return answer.Error();
    login->UserInfo = answer->user;
    co_return Result<>();
}

Task<Result<>> CheckTooManyLoginStep(LoginUnderCheck login) {
    auto& user = login->UserInfo;
    if (!user.IsTooManyDevice) co_return Result<>();
    // The next tap must offer another account, not this one again.
    auto& session = Membership::Instance();
    if (session.UserId() == user.UserId) session.Loginout();
    co_return Failure{TooManyDevices(std::to_string(user.UserId))};
}

// ---------- Before the hub opens

Task<Result<>> RequestPriorityHighStep() {
    co_await CacheTimeService::Of(AppType::Chinese).RequestCacheTime();
    co_return Result<>();
}

namespace {

// A failed refresh does no harm while there is an older list.
Task<Result<>> Refresh(HubList list, bool always, std::string failure) {
    auto done = co_await list.refresh(always);
    if (done || list.isHere()) co_return Result<>();
    co_return Failure{failure + done.Error().message, done.Error().details};
}

HubList ExamPacks() {
    return {[] { return !ExamResService::getInstance().GetList().empty(); },
            [](bool always) { return ExamResService::getInstance().RequestResList(always); }};
}

}  // namespace

Task<Result<>> RequestPriorityMediumStep() {
    bool always = ToText(CallHost("GetUmConfigTag")) == "Corvent";  // its tablets get lists of their own
    Async<Result<>> parts[] = {
        RunBeside(Refresh(HubLists::sceneCategories, false, "获取主界面资源信息失败，请重试，错误信息：")),
        RunBeside(Refresh(HubLists::levels, always, "获取关卡列表信息失败，请重试，错误信息：")),
        RunBeside(CharacterKnowledge::updateCharacters()),
        RunBeside(Refresh(HubLists::exams, always, "获取测试列表信息失败，请重试，错误信息：")),
        RunBeside(Refresh(ExamPacks(), always, "获取测试资源失败，请重试，错误信息：")),
    };
    CharacterKnowledge::updateStatus();
    RunInBackground(Ignore(LevelResService::getInstance().RequestResList()));
    RunInBackground(Ignore(GenericResService::getInstance().RequestResList()));

    std::vector<std::string> failures;
    for (auto& part : parts)
        if (auto done = co_await part; !done) failures.push_back(done.Error().message);
    if (failures.empty()) co_return Result<>();
    co_return Failure{Join(failures, "\n")};
}

namespace {

Task<> RefreshProfile() {
    auto& session = Membership::Instance();
    int user = session.UserId();
    if (user <= 0) co_return;
    auto profile = co_await Make<UserDal>()->GetUserInfo(user);
    if (profile.Code == 0 && session.UserId() == user) session.SetUserInfo(profile.Data);
}

// The hub shows its introduction until the app centre knows that this account has seen it.
Task<> CheckBootstrap() {
    auto seen = co_await MainBootstrapDal::CheckBootstrap();
    if (seen.Code == 0) Preferences::SetInt(UserDefaultKey::MainNewSceneMask, seen.Data != 0);
}

}  // namespace

Task<Result<>> RequestPriorityLowStep() {
    RunInBackground(Ignore(SingleResService::getInstance().RequestResList()));
    RunInBackground(RefreshProfile());
    CharacterKnowledge::fetchMedals();
    GameManager::Instance()->Start(CheckBootstrap());  // tied to the host: after the introduction it would come too late
    co_return Result<>();
}

Task<Result<>> StudyProgressStep() {
    if (!Membership::Instance().IsLogin()) co_return Result<>();
    GameManager::Instance()->ShowLoading("同步学习进度");
    (void)co_await CourseProgress::Of(AppType::Chinese).Merge();
    co_return Result<>();
}
