/*
 * Holds the settings in which the editions' hubs differ and picks the set for the home course.
 * EditionHub uses it to choose which hub template to spawn, and the hub controller reads its
 * timings, title sizes and start-up functions from the same set. The functions above the tables
 * are those start-up functions.
 */
#include "app/hub/hub_manner.h"

#include "account/common_merge_manager.h"
#include "account/login_step.h"
#include "account/login_supplies.h"
#include "account/user_api.h"
#include "base/application_util.h"
#include "base/message_keys.h"
#include "base/native_host.h"
#include "base/preference_keys.h"
#include "engine/io/preferences.h"
#include "engine/scene/template.h"
#include "net/error_log.h"
#include "shell/services.h"
#include "ui/messenger.h"

namespace {

// ---------- Work at the start

void SetTimeLimit() {
    constexpr int kMinutesTillRest = 30;
    // -1 stands for "never set", so a stored limit is kept, even 0. At this early point nobody may
    // be listening yet, which is why the broadcast doesn't require a listener.
    if (Preferences::GetInt(UserDefaultKey::TimeLimit, -1) != -1) return;
    Preferences::SetInt(UserDefaultKey::TimeLimit, kMinutesTillRest);
    Messenger::Broadcast(MsgConst::LearningTimeChanged, MessengerMode::DONT_REQUIRE_LISTENER);
}

// Reports each start in the first week, if an advert has brought the app.
void ReportStart(Component&) {
    if (!ApplicationUtil::isUserStartupPopularize && !CommonMergeManager::RegisterSevenDay() && CommonMergeManager::IsPopularize() &&
        HomeCourse().type == AppType::Chinese) {
        Log("推广渠道。满足埋点统计需求！");
        RunInBackground(Make<UserDal>()->UserStartupPopularize());
    }
    // Goes out at each start, whatever the conditions above say.
    RunInBackground(BmobLoggerManager::Instance().SupplementReportAsync());
}

// The maths servers say after how many seconds of use the shop that brought the app gets a report.
Task<> BeginChannelTimers() {
    // The timers depend on these settings, so they begin only after the reply. The hook may be
    // unset; the host gets its call either way.
    co_await ServerSettings::get(CourseOf(AppType::Math));
    if (StudyTime::beginChannelTimers) StudyTime::beginChannelTimers(ToText(CallHost("GetUmConfigTag")));
    CallHost("SplashAgreement");
}
void FetchMathSettings(Component& hub) {
    hub.Start(BeginChannelTimers());
    RunInBackground(BmobLoggerManager::Instance().SupplementReportAsync());
}

// ---------- Editions

const HubManner kFourCourses{
    .pages = 4, .firstPage = 2, .jumpsToFirst = false, .tapRest = 2.5f,
    .titleSize = 36, .otherTitleSize = 30, .colorsTitles = false,
    .away = {8, -8, 0}, .awaySeconds = 1.2f, .place = {-2.8f, -2, 0}, .comeSeconds = 1,
    .arrival = {{"1", 0, 0.8f}, {"2", 1, 0.3f}}, .fingerTaps = 0};

// firstPage counts from 0, so 2 is "chinese" in kCoursePages. In arrival, animation "1" would
// repeat for ever, but "2" replaces it after 0.8 seconds.
const HubManner kLiteracy{
    .pages = 5, .firstPage = 2, .jumpsToFirst = false, .tapRest = 1.5f,
    .titleSize = 34, .otherTitleSize = 28, .colorsTitles = true,
    .away = {8, -6, 0}, .awaySeconds = 0.8f, .place = {-3.8f, -2, 0}, .comeSeconds = 0.5f,
    .arrival = {{"1", 0, 0.8f}, {"2", 1, 0.3f}}, .fingerTaps = 0,
    .asksParentForService = true, .beforeHost = &SetTimeLimit, .afterHost = &ReportStart};

// Opens at index 3, "siwei". Members not named in a table are false or null, so beforeHost is null
// here, and callers must check both functions before calling them.
const HubManner kMath{
    .pages = 5, .firstPage = 3, .jumpsToFirst = true, .tapRest = 1.2f,
    .titleSize = 34, .otherTitleSize = 28, .colorsTitles = true,
    .away = {8, -8, 0}, .awaySeconds = 1.2f, .place = {-3.5f, -1.5f, 0}, .comeSeconds = 1,
    .arrival = {{"4", 1, 0}, {"1", 0, 0.3f}, {"2", 1, 0}}, .fingerTaps = 3,
    .asksParentForService = true, .hasActivity = true, .literacyLogsIn = true, .afterHost = &FetchMathSettings};

}  // namespace

// Spell shares the maths hub. Chinese and Knowledge fall under the default.
const HubManner& HubManner::OfEdition() {
    switch (HomeCourse().type) {
        case AppType::English: return kFourCourses;
        case AppType::Math:
        case AppType::Spell: return kMath;
        default: return kLiteracy;
    }
}

// In every hub scene, whatever its name. Adds the hub of the current edition.
class EditionHub : public Component {
public:
    Shared<Template> fourCourses, fiveCourses;
    // The hub takes its number of pages from its own islands, so each template needs as many of
    // them as its edition has pages.
    void OnWake() override { (HubManner::OfEdition().pages == 4 ? fourCourses : fiveCourses)->Spawn(); }
};
SC_CLASS(EditionHub, Component, fourCourses, fiveCourses)
