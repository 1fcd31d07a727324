/*
 * Moves between scenes by every kind of loading screen and checks what is open at chosen moments.
 * Most tests go through Go or build a controller themselves: it is added to LoadingCtrl, GoLoading
 * starts it, and PlayFor advances time to just before or after the expected change. A transition
 * covers the old scene, stays after the new one is active, and leaves only when LoadSceneComplete
 * is broadcast, so tests send that message in place of the loaded scene. Other tests cover ways
 * back, pauses, a change of host and random tapping.
 */
#include "host_fixture.h"

#include "base/application_util.h"
#include "base/message_keys.h"
#include "engine/run/story_step.h"
#include "engine/ui/button.h"
#include "shell/package_scene_helper.h"
#include "shell/scene_pause.h"
#include "shell/transition.h"
#include "ui/messenger.h"

namespace {

// AddScene has to come before GoLoading, which starts the way that was added last. The function
// returns at once; the change itself happens while the test plays time.
void Go(LoadingType type, Action back = {}, const std::string& scene = "Islands") {
    auto way = Make<LoadPackageSceneCtrl>();
    way->sceneName = scene;
    way->LoadSceneType = type;
    way->ActionBack = std::move(back);
    LoadingCtrl::getInstance().AddScene(way);
    LoadingCtrl::getInstance().GoLoading();
}

// Its loading never starts and so never ends, which keeps the loading screen open for as long as a
// test needs it.
struct Stuck : BaseLoadCtrl {
    void Begin() override {}
};

TEST_F(WithHost, EveryTransitionCoversTheChangeAndLeavesWhenTheSceneIsReady) {
    for (auto course : {AppType::Chinese, AppType::English, AppType::Math})
        for (auto& item : kEnumItems<LoadingType>) {
            // Chosen by name, so a transition added to the enum later is tested without a change
            // here.
            if (!item.name.starts_with("Transition")) continue;
            SCOPED_TRACE(CourseOf(course).name + " " + std::string(item.name));
            Open("ComingSoonScene");
            auto* host = Enter(course);
            Go(LoadingType(item.value));
            PlayFor(0.1);
            EXPECT_TRUE(host->IsShowTransition);
            // The cover is still coming in after 0.1 seconds, and the old scene must stay until it
            // hides everything.
            EXPECT_EQ(ActiveSceneName(), "ComingSoonScene");
            PlayFor(4);
            EXPECT_EQ(ActiveSceneName(), "Islands");
            EXPECT_FALSE(LoadingCtrl::getInstance().IsLoading);
            // Loading is over, but the cover waits for the new scene to say that it is ready.
            EXPECT_TRUE(FindComponent<TransitionBehaviour>());
            Messenger::Broadcast(MsgConst::LoadSceneComplete);
            PlayFor(2);
            EXPECT_FALSE(FindComponent<TransitionBehaviour>());
            EXPECT_FALSE(host->IsShowTransition);
        }
}

// Games wait for this voice before their own begins, so it must also end.
TEST_F(WithHost, TheVoiceOfATransitionIsHeardToItsEnd) {
    Kept lesson(LevelSession::lessonType);
    lesson.shared = LessonType::Recognize;
    Go(LoadingType::TransitionLevel);
    auto speaks = [] {
        auto* voice = Find("LoadingAudioDub");
        return voice && voice->Need<AudioSource>()->IsPlaying();
    };
    // Goes step by step to a moment when the voice speaks and the new scene is already active.
    // Only then does closing the transition show whether it cuts the voice off. The limit of 300
    // steps keeps a voice that never comes from hanging the test.
    for (int i = 0; i < 300 && !(speaks() && ActiveSceneName() == "Islands"); ++i) PlayFor(kStepSeconds);
    Messenger::Broadcast(MsgConst::LoadSceneComplete);
    while (FindComponent<TransitionBehaviour>()) PlayFor(kStepSeconds);
    // The transition is gone and the voice goes on, so it can't belong to the object that was
    // removed.
    EXPECT_TRUE(speaks());
    PlayFor(3);
    EXPECT_FALSE(Find("LoadingAudioDub"));
}

TEST_F(WithHost, ATransitionThatIsHiddenBeforeItBeginsJustGoes) {
    auto* host = Enter(AppType::Math);
    for (auto& item : kEnumItems<LoadingType>) {
        if (!item.name.starts_with("Transition")) continue;
        host->ShowTransition(false, LoadingType(item.value));
        // No time passes between showing and hiding, so the transition has not begun its animation
        // when it is told to leave.
        host->HideTransition();
        PlayFor(0.1);
        EXPECT_FALSE(FindComponent<TransitionBehaviour>()) << item.name;
        EXPECT_FALSE(host->IsShowTransition) << item.name;
    }
}

TEST_F(WithHost, ASecondSceneLoadsAtOnceUnderAnOpenTransition) {
    Go(LoadingType::TransitionLevel);
    PlayFor(4);
    // LoadSceneComplete was not sent, so the first transition still covers the screen. The second
    // change needs no new cover and is done within 0.2 seconds.
    Go(LoadingType::TransitionLevel, {}, "ComingSoonScene");
    PlayFor(0.2);
    EXPECT_EQ(ActiveSceneName(), "ComingSoonScene");
}

TEST_F(WithHost, ATransitionGoesOnCoveringWhenTheHostChanges) {
    for (double moment : {0.3, 4.0}) {  // while it is coming in, and when it covers everything
        Open("ComingSoonScene");
        Go(LoadingType::TransitionGame);
        PlayFor(moment);
        auto* host = Enter(AppType::English);
        PlayFor(0.1);
        EXPECT_TRUE(host->IsShowTransition);
        ASSERT_TRUE(FindComponent<TransitionBehaviour>());
        // The open transition moves over to the new host. Left under the old one, it would
        // disappear with it in the middle of the change.
        EXPECT_EQ(FindComponent<TransitionBehaviour>()->object->Parent(), host->object);
        PlayFor(4);
        EXPECT_EQ(ActiveSceneName(), "Islands");
        EXPECT_FALSE(LoadingCtrl::getInstance().IsLoading);
        Messenger::Broadcast(MsgConst::LoadSceneComplete);
        PlayFor(2);
        EXPECT_FALSE(FindComponent<TransitionBehaviour>());
    }
}

TEST_F(WithHost, APauseDoesntHoldUpAChangeOfScene) {
    for (auto screen : {LoadingType::Loading2, LoadingType::TransitionLevel, LoadingType::TransitionMath}) {
        SCOPED_TRACE(NameOf(screen));
        Open("ComingSoonScene");
        bool isPanelOpen = true;
        // The action runs when the pause ends. The change of scene has to end the pause by itself,
        // as nobody closes the panel here.
        ScenePause::Begin(nullptr, [&] { isPanelOpen = false; });
        Go(screen);
        PlayFor(4);
        EXPECT_EQ(ActiveSceneName(), "Islands");
        EXPECT_FALSE(isPanelOpen);
        Messenger::Broadcast(MsgConst::LoadSceneComplete, MessengerMode::DONT_REQUIRE_LISTENER);
        PlayFor(2);
    }
}

TEST_F(WithHost, LoadingSceneBeginsAfterASecond) {
    Go(LoadingType::Loading2);
    // The checks at 0.9 and 1.2 seconds lie on both sides of the one second that the loading scene
    // waits.
    PlayFor(0.9);
    EXPECT_EQ(ActiveSceneName(), "LoadingScene");
    PlayFor(0.3);
    EXPECT_EQ(ActiveSceneName(), "Islands");
}

TEST_F(WithHost, SlowLoadingOffersAWayBack) {
    for (auto screen : {LoadingType::Loading2, LoadingType::TransitionLevel, LoadingType::TransitionMath}) {
        SCOPED_TRACE(NameOf(screen));
        bool hasLeft = false;
        auto way = Make<Stuck>();
        way->LoadSceneType = screen;
        way->ActionBack = [&] { hasLeft = true; };
        LoadingCtrl::getInstance().AddScene(way);
        LoadingCtrl::getInstance().GoLoading();
        // The button appears after ten seconds: it is absent at 9.9 and there at 10.2.
        PlayFor(9.9);
        EXPECT_FALSE(Find("btnBack"));
        PlayFor(0.3);
        // Asserted and not just expected, because the next line uses the button.
        ASSERT_TRUE(Find("btnBack"));
        Find("btnBack")->Get<Button>()->Click();
        EXPECT_TRUE(hasLeft);
        PlayFor(1.5);
        EXPECT_FALSE(FindComponent<TransitionBehaviour>());
    }
}

TEST_F(WithHost, AWayBackTappedTwiceLeadsBack) {
    for (auto screen : {LoadingType::Loading2, LoadingType::TransitionLevel})
        for (auto back : {LoadingType::Loading2, LoadingType::TransitionBack}) {
            SCOPED_TRACE(NameOf(screen) + std::string(" ") + NameOf(back));
            Open("ComingSoonScene");
            auto way = Make<Stuck>();
            way->LoadSceneType = screen;
            // Each run of this action starts another change of scene, so a tap that counts twice
            // would start two.
            way->ActionBack = [back] { Go(back); };
            LoadingCtrl::getInstance().AddScene(way);
            LoadingCtrl::getInstance().GoLoading();
            PlayFor(10.2);
            // The reference turns empty when the button is destroyed, so the later taps of the
            // loop are skipped instead of reaching an object that is gone.
            Ref<SceneObject> button = Find("btnBack");
            for (int tap = 0; tap < 5; ++tap) {
                if (button) button->Get<Button>()->Click();
                PlayFor(0.1);
            }
            PlayFor(4);
            EXPECT_EQ(ActiveSceneName(), "Islands");
            Messenger::Broadcast(MsgConst::LoadSceneComplete);
            PlayFor(2);
        }
}

TEST_F(WithHost, ASceneThatWasLeftWhileItLoadedDoesntOpenLater) {
    // The loading scene waits one second: the moments lie well before its end, right at it and
    // just after it, where leaving and loading can cross.
    for (double moment : {0.1, 1.0, 1.02}) {
        Open("ComingSoonScene");
        Go(LoadingType::Loading2, [] { LoadScene("ComingSoonScene"); });
        PlayFor(moment);
        if (ActiveSceneName() == "Islands") continue;  // too late to leave
        LoadingCtrl::getInstance().GoBack();
        // Long enough for a forgotten load to finish and open its scene after all.
        PlayFor(3);
        EXPECT_EQ(ActiveSceneName(), "ComingSoonScene") << moment;
        EXPECT_FALSE(LoadingCtrl::getInstance().IsLoading);
    }
}

TEST_F(WithHost, MainSceneIsWhereTheChildCameFrom) {
    // The flag for the fish tank goes before the number: the last case has 2 like the second, yet
    // leads to the hub of the fish tank and not to SettingScene.
    struct { int mainSceneType; bool fromFishTank; AppType course; std::string scene; } cases[] = {
        {0, false, AppType::Math, "MainScene"},           {2, false, AppType::Chinese, "SettingScene"},
        {3, false, AppType::Spell, "ChineseDictionaryScene"}, {2, true, AppType::English, "MathMainNewScene"}};
    PackageSceneHelper::hubOfFishTank = "MathMainNewScene";
    for (auto& c : cases) {
        ApplicationUtil::mainSceneType = c.mainSceneType;
        ApplicationUtil::isFishScene = c.fromFishTank;
        currentAppType = c.course;
        PackageSceneHelper::LoadMainScene();
        auto way = LoadingCtrl::getInstance().GetCurrent();
        // LoadMainScene has just added a way of this type, which the cast relies on. Only the
        // target is read; no loading is played.
        EXPECT_EQ(static_cast<LoadMainSceneCtrl&>(*way).sceneName, c.scene);
        // Reading the way home uses it up: course, number and flag are back at their defaults, so
        // the next case starts fresh.
        EXPECT_EQ(currentAppType, AppType::Chinese);
        EXPECT_EQ(ApplicationUtil::mainSceneType, 0);
        EXPECT_FALSE(ApplicationUtil::isFishScene);
    }
}

TEST_F(WithHost, TheWayBackFromALevelEndsItsListeners) {
    std::string told;
    // Two listeners without an owner: the way back ends the one for the gate but keeps the one for
    // the gold, so told holds just "3".
    Messenger::AddListener("CloseParentalgateUI", [&] { told += "gate "; });
    Messenger::AddListener(MsgConst::UpdateGold, [&](int gold) { told += std::to_string(gold); });
    bool removed = false;
    Kept removeAll(LevelResources::removeAll);
    LevelResources::removeAll = [&] { removed = true; };
    auto way = Make<LoadBackSceneCtrl>();
    way->BackSceneName = "Islands";
    // This is what makes the way call removeAll, which is replaced above by a function that only
    // notes the call.
    way->ClearResources = true;
    LoadingCtrl::getInstance().AddScene(way);
    LoadingCtrl::getInstance().GoLoading();
    PlayFor(1.5);
    EXPECT_EQ(ActiveSceneName(), "Islands");
    EXPECT_TRUE(removed);
    Messenger::Broadcast("CloseParentalgateUI");
    Messenger::Broadcast(MsgConst::UpdateGold, 3);
    EXPECT_EQ(told, "3");
}

TEST_F(WithHost, ScenesThatAreNotThereYetHaveAWayBack) {
    Open("Islands");
    PackageSceneHelper::LoadScene("NobodyMadeThis");
    PlayFor(2);
    EXPECT_EQ(ActiveSceneName(), "ComingSoonScene");
    // The component is found and called by name. Its GoBack returns to the scene that was open
    // before, which is why the test opens Islands first.
    FindComponents(*FindType("ComingSoon")).front()->CallByName("GoBack", {});
    PlayFor(0.1);
    EXPECT_EQ(ActiveSceneName(), "Islands");
}

TEST_F(WithHost, NoTapsLeadToADeadScreen) {
    for (auto* romp : {"romp 1 10 min", "romp 2 10 min", "romp 3 10 min"}) {
        Open("Ways");
        EXPECT_NO_THROW(PlayStoryStep(romp)) << romp;
        // The kinds of log entries are ordered, so anything from Error upwards fails, even when
        // the tapping itself found no dead screen.
        for (auto& entry : RecentLog()) EXPECT_LT(entry.kind, LogKind::Error) << entry.text << entry.cause;
    }
}

}  // namespace
