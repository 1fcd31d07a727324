/*
 * Plays the end of a level through CupScene and checks what it leaves behind: stars and progress,
 * the state of the guide, the level to go on with and the marks for newly opened lessons. End sets
 * the level and its stars and then opens the scene, which writes the results down. Several tests
 * go on to the main screen to see how it reacts, and the last one shares the cup through the
 * phone. Progress needs a user, so the fixture logs one in first.
 */
#include "../../account/family.h"
#include "account/user_api_spell.h"
#include "courses/pinyin/cup_behaviour.h"
#include "courses/pinyin/level_manager.h"
#include "courses/pinyin/main_ui.h"
#include "courses/pinyin/share_ui.h"
#include "engine/io/files.h"
#include "engine/run/window.h"
#include "progress/rewards/cups.h"
#include "progress/stores/progress_service.h"

namespace {

class Cups : public Family {
protected:
    void SetUp() override {
        Family::SetUp();
        auto login = Get(Make<UserDalSpell>()->MobileLogin("13800000051"));
        ASSERT_EQ(login.Code, 0) << login.ErrMsg;
        MembershipPinYin::Instance().SetUser(login.Data);
        // A value left by an earlier test would look like a level to go on with.
        ApplicationUtilSpell::quitForLevelId = 0;
    }
    static void End(int level, int stars) {
        LevelManager::getInstance().LevelId = level;
        // Level and stars must be set before the scene opens, since it takes them from here. The
        // three seconds give it time to write them down.
        LevelManager::Star = stars;
        Open("CupScene");
        PlayFor(3);
    }
    static int Guide() { return Preferences::GetInt(AppConstSpell::UserDefault_GuideStatus); }
};

TEST_F(Cups, EndALevelOnceAndKeepItsBestStars) {
    End(1, 2);
    auto level = ProgressService::getInstance().GetProgress(1);
    ASSERT_TRUE(level);
    EXPECT_EQ(std::tuple(level->Game, level->Star), std::tuple(100, 2));
    EXPECT_EQ(Guide(), 4);
    EXPECT_EQ(ApplicationUtilSpell::quitForLevelId, 0) << "the guide leads on, not the next level";

    // Set back to 0 so that a second end of the same level would show if it started the guide
    // again.
    Preferences::SetInt(AppConstSpell::UserDefault_GuideStatus, 0);
    End(1, 1);
    // One star after two: the better result stays.
    EXPECT_EQ(ProgressService::getInstance().GetProgress(1)->Star, 2);
    EXPECT_EQ(Guide(), 0) << "it was done before";
    // Without a guide step, the level after the finished one is next: 1 leads to 2.
    EXPECT_EQ(ApplicationUtilSpell::quitForLevelId, 2);

    CupBehaviour::WriteDown(1);  // and the child leaves the films before the cup
    End(2, 3);
    EXPECT_TRUE(ProgressService::getInstance().CompleteGame(2)) << "the level before doesn't stand for it";
}

TEST_F(Cups, LeadToATourThatNoRestCutsShort) {
    currentAppType = AppType::Spell;
    End(1, 3);
    Open("SpellMainScene");
    SpellCourse::Instance().SetPlaySpell("1");
    // The clock jumps 61 minutes ahead, so a rest is due at once. It must hold off for the first 5
    // s and come within the 60 s after them.
    Time::SetWall(Time::Wall() + 61 * 60);
    PlayFor(5);
    EXPECT_EQ(ActiveSceneName(), "SpellMainScene");
    PlayFor(60);
    EXPECT_EQ(ActiveSceneName(), "SpellRestScene");
}

TEST_F(Cups, LeadBackToAPageOnWhichTheFiguresAct) {
    Preferences::SetInt("maincurrpage", 2);  // where the child was last
    Open("SpellMainScene");
    EXPECT_EQ(Preferences::GetInt("maincurrpage"), 0);
}

// This also holds between the third cup and the fourth.
TEST_F(Cups, SilenceTheGreetingOnlyWhileAGuideSpeaks) {
    struct Case {
        int level, guide;
        const char* voice;
    };
    // The greeting of the day is due in each case. After levels 1 and 4 the guide's voice takes
    // its place; after level 3 the guide stands at 6 and the greeting is heard.
    for (auto& [level, guide, voice] : {Case{1, 4, "guide/guide_cup"}, {3, 6, "main/main_firstopen"}, {4, 8, "guide/guide_spell"}}) {
        End(level, 3);
        ASSERT_EQ(Guide(), guide);
        Preferences::SetInt(AppConstSpell::UserDefault_FirstLoginInDay, 1);
        Open("SpellMainScene");
        Step();
        EXPECT_EQ(FindComponent<MainUIPinYin>()->audioSourceEffect->clip, Load<AudioClip>(std::string("Audios/") + voice)) << level;
    }
}

TEST_F(Cups, MarkWhatALevelHasOpened) {
    // Seven stars are cut down to three. Level 5 marks reading as new and leaves spelling
    // unmarked.
    End(5, 7);  // more stars than there are
    EXPECT_EQ(ProgressService::getInstance().GetProgress(5)->Star, 3);
    EXPECT_EQ(Preferences::GetInt(AppConstSpell::UserDefault_IndicateRead), 1);
    EXPECT_EQ(Preferences::GetInt(AppConstSpell::UserDefault_IndicateSpell), 0);
}

TEST_F(Cups, AreSharedAsTheyShowOrNotAtAll) {
    if (!Window::IsOpen()) Window::Open({.visible = false});
    // Without a level, the page falls back on the text of the first cup.
    LevelManager::getInstance().LevelId = 0;
    Spawn("GameManagerSpell");
    Open("ShareScene");
    auto* page = FindComponent<ShareUI>();
    EXPECT_EQ(page->textLevelIntro->text, CupDal::GetCupIntro(1));
    auto place = folder + "/PinYin", file = place + "/sharepic.png";
    // A plain file where the folder should be keeps the picture from being saved. The child must
    // then be told, get the buttons back, and nothing may be handed to the phone.
    ASSERT_TRUE(DeleteTree(place) && WriteFile(place, "in the way of the folder"));
    calls.clear();
    page->OnClickQQ();
    // The buttons vanish at the click and come back after the failure.
    EXPECT_FALSE(page->panelTool->IsActive());
    PlayFor(0.3);
    EXPECT_TRUE(Shows("分享失败") && page->panelTool->IsActive());
    EXPECT_EQ(calls, std::vector<std::string>{});

    ASSERT_TRUE(DeleteTree(place) && MakeFolders(place));
    page->OnClickWxtimeline();
    PlayFor(0.3);
    // Now that the folder exists, the phone gets one call with the path of the saved picture, and
    // the buttons stay hidden.
    EXPECT_EQ(calls, std::vector<std::string>{"ShowShareWxCircle(" + file + ")"});
    EXPECT_TRUE(page->btnClose->IsActive() && !page->panelTool->IsActive());
    EXPECT_TRUE(Texture::Decode(ReadFile(file).ValueOr("")));
}

}  // namespace
