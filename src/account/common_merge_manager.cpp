/*
 * Logs the courses in with the shared phone number and offers small services that depend on the
 * open course. `LogIn` handles one course; `StartAllUserLogin` runs it for four courses at once
 * and drops their results, since each course keeps its own session. The other methods read
 * preferences or the current course and call the native host.
 */
#include "account/common_merge_manager.h"

#include "account/login_step.h"
#include "account/login_supplies.h"
#include "account/membership.h"
#include "account/user_api.h"
#include "base/app_const.h"
#include "base/application_util.h"
#include "base/data_converter.h"
#include "base/native_host.h"
#include "engine/io/preferences.h"
#include "shell/game_manager.h"
#include "shell/game_manager_spell.h"

SC_STATIC(CommonMergeManager, StartAllUserLogin, SetApptype, ShowWebService, ShowActivityHtml, IsPopularize, RegisterSevenDay)
SC_DEFAULTS(CommonMergeManager, StartAllUserLogin, Action())

Task<Result<bool>> CommonMergeManager::LogIn(AppType course) {
    auto mobile = CommonMembership::Instance().Mobile();
    auto& session = CourseMembership::Of(course);
    // Both numbers must be known to count as different. A session without a number stays, and so
    // does any session while the shared number is empty.
    bool isOthers = !mobile.empty() && !session.Mobile().empty() && session.Mobile() != mobile;
    // Comes before the request, because the request and the fallback below both ask `IsLogin()`
    // and mustn't count the other family's session.
    if (isOthers) session.Loginout();  // it belongs to another family
    auto login = co_await Make<UserApi>(CourseOf(course))->LoginByShared(mobile, session.IsLogin());
    if (login.Code == 0) {
        session.SetUserInfo(login.Data);
        co_return true;
    }
    // A refusal fails even with a session at hand. Only an unanswered request falls through to
    // false, and only if there is a session to go on with.
    if (IsRefusal(login) || !session.IsLogin()) co_return Failure{login.ErrMsg};
    co_return false;
}

namespace {

Task<Result<>> TryToLogIn(AppType course) {
    (void)co_await CommonMergeManager::LogIn(course);
    co_return Result<>();
}

Task<> LogInToAll(Action callback) {
    // All four logins start before the first is awaited, so the wait is as long as the slowest
    // one. The callback doesn't wait for the common settings.
    std::vector<Async<Result<>>> logins;
    for (auto course : {AppType::Chinese, AppType::Math, AppType::English, AppType::Knowledge})
        logins.push_back(RunBeside(TryToLogIn(course)));
    RunInBackground(ServerSettings::getCommon());
    for (auto& login : logins) (void)co_await login;
    if (callback) callback();
}

}  // namespace

void CommonMergeManager::StartAllUserLogin(Action callback) {
    GameManager::Instance()->Start(LogInToAll(std::move(callback)));  // ends with this host: the next hub starts it again
}

void CommonMergeManager::SetApptype() { currentAppType = AccountCourse().type; }

void CommonMergeManager::ShowWebService() {
    auto& course = CurrentCourse();
    // The Pinyin course has no nickname of its own: this is literacy's.
    auto& named = CourseMembership::Of(course.type);
    auto address = Preferences::GetText(UserDefaultKey::serviceUrl);
    // Cuts from the last "/api" on: "host/api/v2" becomes "host/h5/service".
    if (address.empty()) address = AppConst::CommonHost.substr(0, AppConst::CommonHost.rfind("/api")) + "/h5/service";
    CallHost("ShowWebService", {WithQuery(address, {{"user_id", course.Session().UserId()},
                                                    {"app_name", course.fromApp},
                                                    {"nickname", named.Nickname()}})});
}

void CommonMergeManager::ShowActivityHtml() {
    // Reads both addresses when the gate opens, not when it appears.
    auto open = [] {
        CallHost("ShowActivityHtml", {Preferences::GetText(UserDefaultKey::ActivityH5UrlV2025),
                                      Preferences::GetText(UserDefaultKey::activityUrl)});
    };
    // The Pinyin course has a host of its own; while that doesn't exist, nothing is shown.
    if (currentAppType != AppType::Spell) GameManager::Instance()->ShowParentalgate(open);
    else if (auto* host = GameManagerSpell::Instance()) host->ShowParentalgate(open);
}

bool CommonMergeManager::IsPopularize() {
    static constexpr std::string_view kChannels[] = {"Kestrin", "Lustri", "Yulo", "YuloOcpc", "Pexa", "Tamsel", "LustriOcpc"};
    return std::ranges::find(kChannels, ToText(CallHost("GetUmConfigTag"))) != std::end(kChannels);
}

bool CommonMergeManager::RegisterSevenDay() {
    constexpr int64_t kSevenDays = 7 * 24 * 3600;
    int64_t now = DataConverter::TimeToTimeStamp();
    auto first = Preferences::GetText(UserDefaultKey::PopularizeTime);
    if (first.empty()) Preferences::SetText(UserDefaultKey::PopularizeTime, std::to_string(now));
    // The first call only stores the time and returns false. Exactly 604800 seconds isn't enough
    // yet. The absolute value makes a clock that was set back by more than a week count as well.
    return !first.empty() && std::abs(now - DataConverter::ToInt64(first, 0)) > kSevenDays;
}
