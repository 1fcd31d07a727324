/*
 * Moves the child from the hub into another course, and brings the hub back if that fails. `Enter`
 * starts `Go`, which switches the course and the host, logs in, merges progress, fills in default
 * limits and loads the main scene. `currentAppType` and the `GameManager` instance change on the
 * way, so code after a switch must fetch the host anew. The knowledge login at the end works
 * without a switch.
 */
#include "account/course_entry.h"

#include "account/common_merge_manager.h"
#include "account/login_step.h"
#include "account/login_supplies.h"
#include "account/membership.h"
#include "account/user_api.h"
#include "account/waiting.h"
#include "base/message_keys.h"
#include "content/level_catalogues.h"
#include "engine/io/preferences.h"
#include "shell/game_manager.h"
#include "shell/package_scene_helper.h"
#include "shell/services.h"
#include "ui/messenger.h"

SC_CLASS(CourseEntry, Component)
SC_CLASS(EnglishLoginJump, CourseEntry, onEnglichLoginJump)
SC_CLASS(MathLoginJump, CourseEntry, onMathLoginJump)

namespace {

struct Profile {
    AppType course;
    const char* loading;
    Task<Result<>> (*fetchPacks)();  // null: the course has neither a catalogue of its own nor progress to merge
    const char* timeLimitChanged;    // message that tells the play timer about a new limit
    int levelLimit;                  // new levels a day; 0: no limit
};
constexpr int kMinutesTillRest = 30;

const Profile& ProfileOf(AppType course) {
    static const Profile profiles[] = {
        {AppType::English, "正在跳转莫卡拉ABC......", [] { return EnglishLevelResService::getInstance().RequestResList(); },
         MsgConst::EnglishLearningTimeChanged, 0},
        {AppType::Math, "正在跳转莫卡拉思维......", [] { return MathLevelResService::getInstance().RequestResList(); },
         MsgConst::MathLearningTimeChanged, 2},
        {AppType::Knowledge, "正在加载...", nullptr, MsgConst::KnowLearningTimeChanged, 0},
    };
    for (auto& profile : profiles)
        if (profile.course == course) return profile;
    throw std::invalid_argument("the course " + CourseOf(course).name + " isn't opened this way");
}

// Switches to the course, and to a new host for it.
void Open(AppType course) {
    // A level id means something only within its course, so it is cleared on a change and kept
    // when the same course is opened again.
    if (currentAppType != course) LevelSession::LevelId = 0;
    currentAppType = course;
    GameManager::DestoryInstance();
    // Called for its effect: it creates the new host at once.
    GameManager::Instance();
}

void SetDefaults(const Profile& profile) {
    auto& course = CourseOf(profile.course);
    // Reads with -1 as the default to tell a missing value from a stored 0, so a limit that
    // somebody has set to 0 isn't overwritten.
    auto isUnset = [&](const char* key) { return Preferences::GetInt(course.Key(key), -1) == -1; };
    Preferences::SetInt(course.Key(UserDefaultKey::PassStartLearning), 1);
    if (isUnset(UserDefaultKey::TimeLimit)) {
        Preferences::SetInt(course.Key(UserDefaultKey::TimeLimit), kMinutesTillRest);
        Messenger::Broadcast(profile.timeLimitChanged, MessengerMode::DONT_REQUIRE_LISTENER);
    }
    // Maths gets 2 here on the first entry. English and knowledge have 0 in their profiles, so
    // their key isn't touched.
    if (profile.levelLimit && isUnset(UserDefaultKey::LevelLimit))
        Preferences::SetInt(course.Key(UserDefaultKey::LevelLimit), profile.levelLimit);
}

void ShowEntryFailure(const std::string& why) { GameManager::Instance()->ShowMsg(why.empty() ? "网络异常，请重试！" : why); }

// The stamps come first: only they show that there is a newer list.
Task<> FetchPacks(const Profile& profile) {
    (void)co_await CacheTimeService::Of(profile.course).RequestCacheTime();
    (void)co_await profile.fetchPacks();
}

// Progress is merged only when the server has accepted the login. With a session kept while no
// server answers, the merge is skipped and the entry still succeeds; a merge that fails makes the
// entry fail.
Task<Result<>> LogIn(const Profile& profile) {
    auto isIn = co_await CommonMergeManager::LogIn(profile.course);
    if (!isIn) co_return isIn.Error();
    if (*isIn && profile.fetchPacks) co_return co_await CourseProgress::Of(profile.course).Merge();
    co_return Result<>();
}

}  // namespace

void CourseEntry::Enter(AppType course, std::function<void(bool)> ended) {
    // A second tap during an entry is ignored, and its `ended` is never called.
    if (!entering.IsRunning()) entering = Start(Go(course, std::move(ended)));
}

Task<> CourseEntry::Go(AppType course, std::function<void(bool)> ended) {
    // Comes before `Open`, so that a course without a profile throws while the hub is still
    // untouched.
    auto& profile = ProfileOf(course);
    auto before = currentAppType;
    Open(course);
    // The loading screen's cancel action needs a handle to stop this very task from outside.
    TaskHandle me = co_await ThisTask();
    // Stops the task before switching back; otherwise `Go` could carry on and load the course's
    // scene over the hub. `ended` is copied, since both this action and the task may need it.
    GameManager::Instance()->ShowLoading(profile.loading, [me, before, ended]() mutable {
        me.Stop();
        Open(before);
        if (ended) ended(false);
    });
    RunInBackground(ServerSettings::get(CourseOf(course)));
    // Neither request is awaited: an entry doesn't fail because settings or the list of packs
    // couldn't be fetched.
    if (profile.fetchPacks) RunInBackground(FetchPacks(profile));

    auto entered = co_await LogIn(profile);
    if (!entered) {
        Open(before);
        // Must follow `Open(before)`, which replaces the host: a message on the old host would go
        // with it.
        ShowEntryFailure(entered.Error().message);
        if (ended) ended(false);
        co_return;
    }
    SetDefaults(profile);
    GameManager::Instance()->HideLoading();
    PackageSceneHelper::LoadScene(CourseOf(course).mainScene, true);
    if (ended) ended(true);
}

// The result of the merge is dropped, so the hub opens even if the progress couldn't be updated.
Task<> OpenMathHub() {
    (void)co_await WithLoading(GameManager::Instance(), "同步学习进度", CourseProgress::Of(AppType::Math).Merge());
    SetDefaults(ProfileOf(AppType::Math));
    PackageSceneHelper::LoadScene("MathMainNewScene", true);
}

namespace {

Task<> LogInToKnowledge(std::string mobile, KnowledgeMergeManager::Callback callBack) {
    GameManager::Instance()->ShowLoading();
    auto login = co_await Make<KnowledgeUserDal>()->LoginByShared(mobile);
    GameManager::Instance()->HideLoading();
    if (login.Code == 0) KnowledgeMembership::Instance().SetUserInfo(login.Data);
    else ShowEntryFailure(login.ErrMsg);
    // Runs after a failure too, so callers must look at the flag before they use the data.
    if (callBack) callBack(login.Code == 0, login.Data);
}

}  // namespace

KonwledgeManager& KonwledgeManager::getInstance() {
    static KonwledgeManager manager;
    return manager;
}
void KonwledgeManager::OnChineseLogin(Callback callBack, bool isSetting) {
    if (isSetting) return KnowledgeMergeManager::OnKnowledgeLogin(CommonMembership::Instance().Mobile(), std::move(callBack));
    // On an object of its own, since the host is replaced on the way.
    NewObject("KonwledgeManager")->Add<CourseEntry>()->Enter(AppType::Knowledge, [callBack = std::move(callBack)](bool ok) {
        // Only the user id is filled in; the other fields keep their defaults.
        KnowledgeUserInfo user;
        user.UserId = KnowledgeMembership::Instance().UserId();
        if (callBack) callBack(ok, user);
    });
}

// The task takes the number by value, so the caller's string may go away while the login runs.
void KnowledgeMergeManager::OnKnowledgeLogin(const std::string& mobile, Callback callBack) {
    GameManager::Instance()->Start(LogInToKnowledge(mobile, std::move(callBack)));
}
