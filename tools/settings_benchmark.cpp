/*
 * Logs in to all five courses, then opens the settings of each and clicks through their pages,
 * printing one line per course. A page counts as whole once no LoadingBehaviour shows that it is
 * loading. The login must be finished before the first screen opens, and currentAppType must name
 * the course before its screen is made.
 */
#include "account/membership.h"
#include "account/user_api_spell.h"
#include "benchmarked_app.h"
#include "engine/scene/template.h"
#include "settings/settings_frame.h"
#include "shell/loading_behaviour.h"

// How long parents wait for each page behind the gears, until it also shows what the servers know.

namespace {

bool IsWaiting() {
    auto hosts = FindAll<LoadingBehaviour>();
    return std::ranges::any_of(hosts, &LoadingBehaviour::IsShowLoading);
}

// Takes the moment of the request, so that work done before this call counts too. It shows a step
// before it first asks, which gives a new page the chance to put up its loading sign.
double UntilWhole(Clock::time_point asked) {
    do ShowStep();
    while (IsWaiting());
    return Milliseconds(asked);
}

// The logins run one after another, and the flag is set after the last, so main goes on only when
// all five members are set.
Task<> LogIn(bool& isDone) {
    for (auto course : {AppType::Chinese, AppType::English, AppType::Math, AppType::Knowledge})
        CourseMembership::Of(course).SetUserInfo((co_await Make<UserApi>(CourseOf(course))->MobileLoginByOther("13800000038")).Data);
    MembershipPinYin::Instance().SetUser((co_await Make<UserDalSpell>()->MobileLogin("13800000038")).Data);
    isDone = true;
}

void Measure(const char* screen) {
    auto asked = Clock::now();
    // A name that ends in "Scene" is loaded as a scene; another, such as "Prefabs/Main/SettingUI",
    // is spawned into the popup canvas of the scene that is open.
    if (std::string(screen).ends_with("Scene")) {
        LoadScene(screen);
        ShowStep();
    } else {
        Spawn(screen, Find("CanvasPopup"));
    }
    std::printf("%-22s %4.0f ms", screen, UntilWhole(asked));
    auto* frame = FindComponent<SettingsFrame>();
    for (auto* page : frame->object->FindBelow("Pages")->Children()) {
        asked = Clock::now();
        frame->OnClickMenu(page->name);
        std::printf("  %s %.0f", page->name.c_str(), UntilWhole(asked));
    }
    std::printf("\n");
}

}  // namespace

int main() {
    BenchmarkedApp app("/tmp/settings_benchmark");
    MillisecondsToOpen("ComingSoonScene");
    bool isDone = false;
    // The task needs a component to run on, so a scene is opened first and lends its first one.
    StartTask(*FindAll<Component>().front(), LogIn(isDone));
    while (!isDone) PlayStep(kStepSeconds, false);
    const std::pair<AppType, const char*> screens[] = {{AppType::Chinese, "SettingScene"},
                                                       {AppType::Math, "MathSettingScene"},
                                                       {AppType::English, "EnglishSettingScene"},
                                                       {AppType::Knowledge, "KnowSettingScene"},
                                                       {AppType::Spell, "Prefabs/Main/SettingUI"}};
    for (auto& [course, screen] : screens) {
        currentAppType = course;
        // This course's settings are no scene of their own, so the scene around them is opened
        // first, outside the measured time.
        if (course == AppType::Spell) MillisecondsToOpen("SettingPanels");
        Measure(screen);
    }
}
