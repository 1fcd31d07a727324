/*
 * Drives the GameManager the way courses, scenes and script modules do, and checks what the child
 * sees and which callbacks run. Tests get a host from Enter or Instance, call it, let time pass
 * with PlayFor and then read the shown texts, the preferences or a string that callbacks append
 * to. That string keeps the order of events as well as their number. Course, scene name, time
 * scale and study clocks are shared state, so tests that change them depend on the fixture or on
 * their own last lines to put them back.
 */
#include "host_fixture.h"

#include "base/message_keys.h"
#include "base/preference_keys.h"
#include "engine/run/story_step.h"
#include "engine/script/script_domain.h"
#include "shell/game_back.h"
#include "shell/network_alert.h"
#include "ui/messenger.h"

namespace {

constexpr AppType kCourses[] = {AppType::Chinese, AppType::Spell, AppType::English, AppType::Math, AppType::Knowledge};

TEST_F(WithHost, ShowsMessagesAndQuestionsInEveryCourse) {
    for (auto course : kCourses) {
        SCOPED_TRACE(CourseOf(course).name);
        auto* host = Enter(course);
        host->ShowMsg("没有网络");
        EXPECT_TRUE(Shows("没有网络"));
        EXPECT_TRUE(host->HavePopupCanvas());
        host->ShowConfirmBox("要删除吗？");
        EXPECT_TRUE(Shows("要删除吗？"));
        host->ShowLoading("请等一等");
        EXPECT_TRUE(Shows("请等一等"));
        host->HideLoading();
        EXPECT_FALSE(Shows("请等一等"));
    }
}

TEST_F(WithHost, DoesNotAskToLeaveWithTheAnswersOfAnEarlierQuestion) {
    for (auto course : kCourses) {
        SCOPED_TRACE(CourseOf(course).name);
        auto* host = Enter(course);
        // Both questions go to the same host, so button words given for the first one could still
        // be there when the second opens without its own.
        host->ShowConfirmBox("是否保存", {}, {}, TextAlign::MiddleCenter, "保存", "放弃保存");
        host->AskToLeave({});
        EXPECT_TRUE(Shows("确定要退出吗？"));
        EXPECT_FALSE(Shows("保存") || Shows("放弃保存"));
    }
}

// The host on the screen was built for English, while currentAppType already names another course.
// Messages have to reach the host that exists and not one looked up by the current course.
TEST_F(WithHost, StillSpeaksAfterACourseCouldNotBeEntered) {
    auto* host = Enter(AppType::English);
    currentAppType = AppType::Chinese;  // the login failed, and the hub takes its course back
    host->ShowMsg("网络异常，请重试！");
    EXPECT_TRUE(Shows("网络异常，请重试！"));
    currentAppType = AppType::Math;
    host->ShowConfirmBox("再试一次？");
    EXPECT_TRUE(Shows("再试一次？"));
}

TEST_F(WithHost, RunsTasksAcrossScenesUntilItsCourseEnds) {
    std::string told;
    GameManager::Instance()->WaitAction(1, [&] { told += "over "; });
    // The scene changes while the task waits, and the task must survive that. The moment played by
    // Open counts towards its second.
    Open("TransitionScene");
    PlayFor(1);
    EXPECT_EQ(told, "over ");

    GameManager::Instance()->WaitAction(1, [&] { told += "paused "; });
    // Tasks wait in scaled time: two seconds at scale 0 bring this one no nearer, and it still
    // needs its full second afterwards.
    Time::SetScale(0);
    PlayFor(2);
    EXPECT_EQ(told, "over ");
    Time::SetScale(1);
    PlayFor(1.1);
    EXPECT_EQ(told, "over paused ");

    GameManager::Instance()->WaitAction(1, [&] { told += "left "; });
    GameManager::DestoryInstance();
    // Ending a host that has already ended must do no harm. The waiting task goes with the host,
    // so "left" is never told.
    GameManager::DestoryInstance();
    PlayFor(2);
    EXPECT_EQ(told, "over paused ");
}

TEST_F(WithHost, RemembersTheDayOfTheFirstStart) {
    // This is two in the morning in UTC, so the local day depends on the time zone of the machine.
    // The prefix below therefore leaves the last digit of the day open.
    Time::SetWall(1748829600);
    GameManager::Instance();
    PlayFor(0.1);
    auto day = Preferences::GetText(UserDefaultKey::FirstInstallTime);
    EXPECT_TRUE(day.starts_with("2025-06-0")) << day;
    // Ten million seconds later, about 116 days, another host starts and must leave the stored day
    // as it is.
    Time::SetWall(1758829600);
    Enter(AppType::Chinese);
    PlayFor(0.1);
    EXPECT_EQ(Preferences::GetText(UserDefaultKey::FirstInstallTime), day);
}

// Turns each call into one letter, so that a whole sequence of calls can be compared as a string.
// The letters come in the order begin, pause, check; small and capital ones tell two clocks apart
// in the same string.
struct Clock : StudyTime {
    std::string* told;
    char begin, pause, check;
    Clock(std::string* told, const char* letters)
        : told(told), begin(letters[0]), pause(letters[1]), check(letters[2]) {}
    void BeginPlay() override { *told += begin; }
    void PausePlay() override { *told += pause; }
    void CheckPlayTime() override { *told += check; }
};

TEST_F(WithHost, CountsTheTimeOfTheCourseThatIsPlayed) {
    std::string told;
    Clock literacy(&told, "bpc"), math(&told, "BPC");
    // Kept so that the last lines can register them again: the clocks of this test are locals and
    // must not stay registered after it.
    auto &literacyBefore = StudyTime::Of(AppType::Chinese), &mathBefore = StudyTime::Of(AppType::Math);
    StudyTime::Set(AppType::Chinese, &literacy);
    StudyTime::Set(AppType::Math, &math);
    Kept timers(StudyTime::checkChannelTimers);
    // A dot marks each tick, in courses without a clock of this test too.
    StudyTime::checkChannelTimers = [&] { told += '.'; };
    // Ticks come once a second, the first right at the start, so 1.1 seconds hold two. In "b.c.c"
    // the clock begins and is then checked after each tick. In MainNewScenePad each tick begins
    // the clock again instead of checking it, and there the Chinese course also ignores the loss
    // of focus.
    struct { AppType course; const char* scene; std::string start, away; } cases[] = {
        {AppType::Chinese, "TransitionScene", "b.c.c", "pb"}, {AppType::Math, "TransitionScene", "B.C.C", "PB"},
        {AppType::Chinese, "MainNewScenePad", "b.b.b", ""},   {AppType::Math, "MainNewScenePad", "B.B.B", "PB"},
        {AppType::Spell, "TransitionScene", "..", ""}};
    for (auto& c : cases) {
        SCOPED_TRACE(std::string(c.scene) + " " + CourseOf(c.course).name);
        // Only the name is changed and no scene is loaded, since the name is what decides how time
        // is counted.
        World::SceneName() = c.scene;
        Enter(c.course);
        // Drops what leaving the previous case and entering this one have told, so only the ticks
        // of this case are compared.
        told.clear();
        PlayFor(1.1);
        EXPECT_EQ(std::exchange(told, {}), c.start);
        // Losing the focus pauses the clock and getting it back begins it again, hence "pb" or
        // "PB".
        World::TellFocus(false);
        World::TellFocus(true);
        EXPECT_EQ(told, c.away);
    }
    World::SceneName() = "TransitionScene";
    Enter(AppType::Math);
    PlayFor(0.1);
    currentAppType = AppType::Chinese;  // as on the way back from a fish tank to another course's map
    told.clear();
    // Two more ticks fall into these two seconds. The first finds a changed course and begins its
    // clock instead of checking it, the second checks it: ".b.c". No capital letter appears, so
    // the Math clock is left alone.
    PlayFor(2);
    EXPECT_EQ(told, ".b.c") << "what was played in the other course isn't its time";
    StudyTime::Set(AppType::Chinese, &literacyBefore);
    StudyTime::Set(AppType::Math, &mathBefore);
}

// ---------- Back button

TEST_F(WithHost, BackButtonLeavesAtOnceAsksOrOffersToPlayAgain) {
    std::string told;
    auto* host = GameManager::Instance();
    auto* button = host->object->FindBelow("btnGameBack")->Get<GameBackBehaviour>();
    auto leave = [&] { told += "left "; };
    // With true as the third argument the button leaves without a question, and it hides itself
    // once it was used.
    host->ShowBtnBack(leave, nullptr, true);
    button->ClickBtnBack();
    EXPECT_EQ(told, "left ");
    EXPECT_FALSE(button->object->IsActive());

    // Without that argument a click only asks. The leave action waits for the confirm button, so
    // told doesn't change until then.
    host->ShowBtnBack(leave, nullptr);
    button->ClickBtnBack();
    EXPECT_TRUE(Shows("确定要退出吗？"));
    EXPECT_TRUE(Find("ReturnVoice"));  // the question is also spoken
    EXPECT_EQ(told, "left ");
    host->object->Find("PanelConfirm")->Get<MessageBoxBehaviour>()->OnClickConfirm();
    EXPECT_EQ(told, "left left ");

    Messenger::AddListener(MsgConst::ResetVideo, host, [&] { told += "video "; });
    auto* voice = NewObject("Voice")->Add<AudioSource>();
    voice->Play(Load<AudioClip>("Audios/Common/return"));
    // An action for playing again makes the click open a panel with a choice, and the game stands
    // still behind it.
    host->ShowBtnBack(leave, [&] { told += "again "; });
    PlayStoryStep("tap btnGameBack");
    EXPECT_EQ(Time::Scale(), 0);
    EXPECT_EQ(voice->pitch, 0);  // paused, so that the sentence can go on later
    // The sound of the tap itself is spared from the pause, or the child would not hear it.
    EXPECT_EQ(Ref(Find("TapSound"))->Need<AudioSource>()->pitch, 1);
    FindComponent<GameBackPanel>()->ClickContinue();
    EXPECT_EQ(Time::Scale(), 1);
    EXPECT_EQ(voice->pitch, 1);
    EXPECT_TRUE(voice->IsPlaying());
    button->ClickBtnBack();
    // Choosing to begin again broadcasts ResetVideo first and runs the replay action after it,
    // which gives "video again ". The voice is stopped here and not resumed.
    FindComponent<GameBackPanel>()->ClickReset();
    EXPECT_FALSE(voice->IsPlaying()) << "the game begins anew";
    EXPECT_EQ(told, "left left video again ");
    EXPECT_TRUE(host->GetIsShowStatus());

    // A change of scene is now under way, and from here on a request to show the button has no
    // effect.
    LoadBackSceneCtrl::Return("ComingSoonScene", LoadingType::TransitionEnglish);
    host->ShowBtnBack(true);  // a book that ends while the child is leaving it, for example
    EXPECT_FALSE(host->GetIsShowStatus()) << "the next screen has its own";
}

TEST_F(WithHost, NetworkAlertIsOneAtATimeAndRemembersTheTick) {
    auto* host = GameManager::Instance();
    // The second argument is the preference key that holds the tick: opening the alert sets it to
    // 1, and ClickNoAlert turns it to 0.
    host->ShowNetworkAlert("请注意流量", "Test_NetworkAlert");
    EXPECT_EQ(Preferences::GetInt("Test_NetworkAlert"), 1);
    bool second = false;
    // A request made while an alert is open is dropped, not queued. The same request works once
    // the first alert is closed.
    host->ShowNetworkAlert("另一个", "", [&] { second = true; });
    EXPECT_FALSE(Shows("另一个"));
    auto* alert = FindComponent<NetworkAlertBehaviour>();
    alert->ClickNoAlert();
    EXPECT_EQ(Preferences::GetInt("Test_NetworkAlert"), 0);
    alert->OnClickConfirm();
    host->ShowNetworkAlert("另一个", "", [&] { second = true; });
    FindComponent<NetworkAlertBehaviour>()->OnClickConfirm();
    EXPECT_TRUE(second);
}

// ---------- As the code modules of packs call it

TEST_F(WithHost, ServesModulesByName) {
    auto domain = Make<ScriptDomain>();
    ScriptDomain::SetCurrent(domain);
    // The script uses the overloads with arguments left out, nil and functions, so a binding that
    // lost one of them makes the load fail with the details printed below.
    auto loaded = domain->Load(R"(
        local host = GameManager.Instance
        host:ShowMsg('一')
        host:ShowMsg('二', nil, TextAlign.MiddleLeft)
        host:ShowConfirmBox('三', function() end)
        host:ShowLoading('四')  host:HideLoading()
        host:ShowBtnBack()  host:ShowBtnBack(true)  host:ShowBtnBack(function() end, nil)
        host:ShowBtnBack(function() end, function() end, true, function(button) button.name = 'mine' end)
        host:WaitAction(0.1, function() Messenger.Broadcast('Done') end)
        host:ShowTransition(false, LoadingType.TransitionLevel)
        assert(not host.IsShowTransition)
        PackageSceneHelper.LoadScene('Start')
        local way = LoadMainSceneCtrl()
        way.sceneName, way.LoadSceneType = 'Start', LoadingType.Loading1
        LoadingCtrl.getInstance():AddScene(way)
        AudioHelper.PlayAudio(host.object:AddComponent(AudioSource), 'Common/return', false, function() end)
    )", "module.lua");
    EXPECT_TRUE(loaded) << loaded.Error().details;
    EXPECT_TRUE(Shows("二") && Shows("三"));
    // The object has this name only if the fourth argument of ShowBtnBack was called with the
    // button.
    EXPECT_TRUE(Find("mine"));
    bool isDone = false;
    // Early enough although the script has already run, because its broadcast waits 0.1 seconds.
    Messenger::AddListener("Done", [&] { isDone = true; });
    PlayFor(0.3);
    EXPECT_TRUE(isDone);
    // The script queued a way to a scene without starting it, and it must not wait there for the
    // next test.
    LoadingCtrl::getInstance().RemoveScene();
    ScriptDomain::SetCurrent(nullptr);
}

}  // namespace
