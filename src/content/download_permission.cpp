#include "content/download_permission.h"

#include "base/app_const.h"
#include "base/application_util.h"
#include "base/preference_keys.h"
#include "content/host_screen.h"
#include "engine/io/preferences.h"
#include "engine/net/http.h"

namespace {

constexpr char kMobileRefused[] = "当前设置为4G网络环境下，不允许下载！";
constexpr char kGateText[] = "4G环境下载，需要家长验证";
constexpr char kNotPassed[] = "4G使用未通过家长验证";

int Today() { return int((int64_t(Time::Wall()) + Time::ZoneOffset()) / 86400); }

// The day on which a parent last agreed; kept only until the program ends.
int& ReminderDay(AppType course) {
    switch (course) {
        case AppType::English: return ApplicationUtil::AlreadyRemind4GDayEnglish;
        case AppType::Math: return ApplicationUtil::AlreadyRemind4GDayMath;
        case AppType::Spell: return ApplicationUtilSpell::AlreadyRemind4GDay;
        default: return ApplicationUtil::AlreadyRemind4GDay;
    }
}

// Knowledge uses literacy's settings.
bool IsSettingOn(AppType course, const char* key, int other = 0) {
    auto& owner = CourseOf(course == AppType::Knowledge ? AppType::Chinese : course);
    return Preferences::GetInt(owner.Key(key), other) == 1;
}

bool IsOnMobileData() { return Network::Reachability() == Reach::Mobile; }

void Tell(AppType course, const std::string& reason, const DownloadHelper::Alert& alert) {
    if (alert) alert(reason);
    else if (reason != AppConst::NoNetworkAlertMsg) HostScreen::Of(course).ShowMsg(reason);
    else if (course != AppType::Spell) HostScreen::Of(course).ShowNetworkAlert(reason);
}

void AskParent(AppType course, const std::string& text, const DownloadHelper::Answer& answer) {
    auto pass = [course, answer] {
        ReminderDay(course) = Today();
        if (answer) answer(true);
    };
    auto cancel = [answer] {
        if (answer) answer(false);
    };
    HostScreen::Of(course).ShowParentalgate(text, pass, cancel);
}

// Answers "no" by itself when every box that could answer has closed without one.
DownloadHelper::Answer AnswerOnce(const Async<Result<>>& result) {
    auto silence = std::shared_ptr<void>(nullptr, [result](void*) {
        result.Resolve(Failure{kNotPassed, "nobody answered"});
    });
    return [result, silence](bool passed) { result.Resolve(passed ? Result<>() : Failure{kNotPassed, "not passed"}); };
}

}  // namespace

bool DownloadHelper::CheckPermissions(AppType course, Answer actionParentalgate, Alert actionAlertMsg, bool noAlert) {
    std::string reason;
    if (Network::Reachability() == Reach::None) reason = AppConst::NoNetworkAlertMsg;
    else if (IsOnMobileData() && IsSettingOn(course, UserDefaultKey::Allow4GDownload)) reason = kMobileRefused;
    if (!reason.empty()) {
        if (!noAlert) Tell(course, reason, actionAlertMsg);
        return false;
    }
    bool needsParent = IsSettingOn(course, UserDefaultKey::DownloadCheckByParent, course == AppType::Spell);
    if (!needsParent || !IsOnMobileData() || ReminderDay(course) == Today()) return true;
    if (!noAlert) AskParent(course, kGateText, actionParentalgate);
    return false;
}

Task<Result<>> DownloadHelper::AskPermission(AppType course, bool noAlert) {
    Async<Result<>> result;
    auto alert = [result](const std::string& reason) { result.Resolve(Failure{reason, reason}); };
    if (CheckPermissions(course, AnswerOnce(result), alert, noAlert)) co_return Result<>();
    co_return co_await result;
}

Task<Result<>> DownloadHelper::AskForSpellLevel() {
    constexpr auto spell = AppType::Spell;
    if (Network::Reachability() == Reach::None) co_return Failure{"无法下载资源，请检查网络是否正常！", "no network"};
    bool asks = Preferences::GetInt(AppConstSpell::UserDefault_Setting4GAlert, 1) == 1;
    if (!asks || !IsOnMobileData() || ReminderDay(spell) == Today()) co_return Result<>();
    Async<Result<>> result;
    auto ask = [](const Answer& answer) {
        HostScreen::Of(spell).ShowConfirmBox("当前的网络不是Wi-Fi网络，继续可能会产生流量资费，是否确定要继续",
                                             [answer] { AskParent(spell, {}, answer); }, [answer] { answer(false); });
    };
    ask(AnswerOnce(result));
    co_return co_await result;
}
