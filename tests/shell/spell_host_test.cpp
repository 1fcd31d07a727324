/*
 * Tests the host of the Spell course, which is an object in a scene and has its own back button,
 * transition and way to the hub. The fixture stands in for both the phone and the SpellCourse, and
 * both write into the same calls list, so the order between them can be compared. Tests act on
 * host and back directly, play some time and read the list with Calls, which also empties it.
 */
#include "host_fixture.h"

#include "base/application_util.h"
#include "base/message_keys.h"
#include "base/preference_keys.h"
#include "engine/audio/audio_source.h"
#include "engine/input/input.h"
#include "engine/input/pointer.h"
#include "engine/ui/canvas.h"
#include "engine/ui/pressed_by_key.h"
#include "shell/game_back_spell.h"
#include "shell/game_manager_spell.h"
#include "ui/messenger.h"

namespace {

class SpellHost : public WithHost, public SpellCourse {
protected:
    void SetUp() override {
        WithHost::SetUp();
        SpellCourse::Install(this);
        currentAppType = AppType::Spell;
        // Unlike GameManager, this host isn't built on demand: Instance() gives null until the
        // object is spawned.
        EXPECT_FALSE(GameManagerSpell::Instance());
        Spawn("GameManagerSpell");
        host = GameManagerSpell::Instance();
        back = static_cast<GameBackBehaviourSpell*>(host->object->Find("btnGameBack")->Get<GameBackBehaviour>());
        PlayFor(0.1);
        // Calls made while the host starts are dropped, so each test compares only its own.
        calls.clear();
    }
    void TearDown() override {
        // The fixture is about to be destroyed and must not stay installed as the course.
        SpellCourse::Install(before);
        ApplicationUtilSpell::quitType = QuitTypeSpell::Main;
        WithHost::TearDown();
    }
    void Logout() override { calls.push_back("logout"); }
    void SetPlaySpell(const std::string& type) override { calls.push_back("play " + type); }
    void BeginLevel(SceneObject&) override { calls.push_back("begin level"); }
    void ChangeSceneForLoadingScene(SceneObject&) override { calls.push_back("open level"); }

    std::string Calls() { return Join(std::exchange(calls, {}), "; "); }

    // Read when the fixture is constructed, before SetUp installs it, so this is the course from
    // before the test.
    SpellCourse* before = &SpellCourse::Instance();
    GameManagerSpell* host = nullptr;
    GameBackBehaviourSpell* back = nullptr;
};

TEST_F(SpellHost, StaysTheOnlyOneWhenItsSceneOpensAgain) {
    Open("TransitionScene");
    // A second copy arrives with the scene. It has to give way to the first, whose address the
    // pointers of the fixture hold.
    Spawn("GameManagerSpell");
    PlayFor(0.1);
    EXPECT_EQ(FindAll<GameManagerSpell>().size(), 1u);
    EXPECT_EQ(GameManagerSpell::Instance(), host);
    GameManagerSpell::DestoryInstance();
    EXPECT_FALSE(GameManagerSpell::Instance());
}

TEST_F(SpellHost, TheEnterKeyClosesAMessage) {
    host->ShowMsg("没有网络");
    PlayFor(0.1);
    PressedByKey::Press(Key::Enter);
    EXPECT_FALSE(host->HavePopupCanvas());
}

TEST_F(SpellHost, LeavingTheCourseForgetsTheAccountAndLeadsToTheHub) {
    Preferences::SetText(SpellPreferenceNames::UserDefault_UserId, "12");
    Preferences::SetText(SpellPreferenceNames::UserDefault_UserToken, "secret");
    // With true the account is logged out and forgotten before the scene changes; with false,
    // below, the way leads through LoadingScene.
    host->GoBack(true);
    EXPECT_EQ(Calls(), "logout; play 0");
    EXPECT_EQ(Preferences::GetText(SpellPreferenceNames::UserDefault_UserId), "");
    EXPECT_EQ(Preferences::GetText(SpellPreferenceNames::UserDefault_UserToken), "");
    PlayFor(0.1);
    EXPECT_EQ(ActiveSceneName(), "ComingSoonScene");
    host->GoBack(false);
    PlayFor(0.1);
    EXPECT_EQ(ActiveSceneName(), "LoadingScene");
}

TEST_F(SpellHost, TheMaskOfTheHostApplicationGoesWithTheOldSceneOrWhenTheLevelIsReady) {
    std::string told;
    Messenger::AddListener(MsgConstSpell::FinishShowTransition, host, [&](const std::string& whom) { told += whom; });
    host->ShowTransitionNative(true, "list", 3);
    // Plays the part of the phone, which reports by this message that its mask is fully shown.
    Send(host->object, "FinishShowTransitionCallback");
    PlayFor(0.2);
    EXPECT_EQ(Calls(), "showMaskView(3)");
    // A plain mask goes as soon as another scene opens.
    Open("TransitionScene");
    PlayFor(0.1);
    EXPECT_EQ(Calls(), "removeMaskView()");

    // The mask for a game stays through the change of scene and waits for the resources of the
    // level.
    host->ShowTransitionNativeForGame("level", 1);
    Send(host->object, "FinishShowTransitionCallback");
    Open("Islands");
    PlayFor(0.1);
    EXPECT_EQ(Calls(), "showMaskView(1); begin level");
    Messenger::Broadcast(MsgConstSpell::LoadAllResourceComplete);
    // The second message must change nothing: the level is opened once and the mask removed once.
    Messenger::Broadcast(MsgConstSpell::LoadAllResourceComplete);
    EXPECT_EQ(Calls(), "open level; removeMaskView()");
    EXPECT_EQ(told, "listlevel");
}

TEST_F(SpellHost, AGameIsHeldWhileTheChildDecides) {
    auto* music = NewObject("Music")->Add<AudioSource>();
    auto* click = NewObject("Click")->Add<AudioSource>();
    // Sources with this tag keep sounding during a pause, while the music without it is held at
    // pitch 0.
    click->object->tag = "GameManager";
    // The name alone makes the host treat this as a game that has to be held.
    World::SceneName() = "writescene_3";
    host->ShowBtnBack();
    back->ClickBtnBack();
    EXPECT_EQ(Time::Scale(), 0);
    EXPECT_EQ(music->pitch, 0);
    EXPECT_EQ(click->pitch, 1);
    back->OnContinue();
    EXPECT_EQ(Time::Scale(), 1);
    EXPECT_EQ(music->pitch, 1);
    EXPECT_TRUE(host->ShowButtonBar("writescene_3"));
    EXPECT_FALSE(host->ShowButtonBar("MainScene"));
    auto* screen = NewObject("Canvas");
    screen->Add<Canvas>();
    auto* thing = screen->NewChild("Thing");
    thing->Add<TapArea>();
    PlayFor(0.1);
    EXPECT_TRUE(WhereToTap(*thing));
    // A pause also keeps taps from the screen, so WhereToTap finds no place on the thing although
    // it is still there.
    back->OnGameState(false);
    EXPECT_EQ(Time::Scale(), 0);
    EXPECT_FALSE(WhereToTap(*thing));
    host->HideButtonBar();  // the game ended at the very moment of its pause
    EXPECT_EQ(Time::Scale(), 1);
    EXPECT_TRUE(WhereToTap(*thing));
    back->ClickBtnBack();
    back->OnExit();
    // Leaving from a pause must not keep the next screen blocked, so showing its button makes it
    // tappable again.
    host->ShowBtnBack();  // on the next screen
    EXPECT_TRUE(WhereToTap(*thing));
}

TEST_F(SpellHost, TheWayOutLeadsToTheListThatTheLevelWasOpenedFrom) {
    struct { QuitTypeSpell from; const char* scene;
    } cases[] = {{QuitTypeSpell::ReadList, "ReadListScene"},
                 {QuitTypeSpell::WriteList, "WriteListScene"},
                 {QuitTypeSpell::Main, "MainLoadingScene"}};
    for (auto& c : cases) {
        ApplicationUtilSpell::quitType = c.from;
        back->exit();
        // The origin is used up by one exit; a later exit without a new one leads to the main
        // scene.
        EXPECT_EQ(ApplicationUtilSpell::quitType, QuitTypeSpell::Main);
        PlayFor(0.02);
        EXPECT_TRUE(ActiveSceneName().starts_with(c.scene)) << ActiveSceneName();
    }
}

TEST_F(SpellHost, ItsOwnTransitionChangesTheSceneWhenTheCloudsAreClosed) {
    host->ShowTransition("Islands");
    // Asked for while the first transition runs, so it is ignored and Islands opens.
    host->ShowTransition("TransitionScene");
    PlayFor(0.4);
    EXPECT_EQ(ActiveSceneName(), "ComingSoonScene");
    PlayFor(1.5);
    EXPECT_EQ(ActiveSceneName(), "Islands");
    EXPECT_TRUE(Find("SpellTransitionUI"));
    // The clouds stay closed over the new scene until this call opens them, and then the
    // transition removes itself.
    host->PlayTransitionAnimation("3");
    PlayFor(1.5);
    EXPECT_FALSE(Find("SpellTransitionUI"));
}

}  // namespace
