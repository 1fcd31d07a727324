/*
 * Follows a pinyin level from the choice on its screen through films, games and writing to the
 * cup, without a network. LevelManager is the shared state: entering a level or finishing a part
 * of it sets the films and the scene that come next, and the tests read both through Way. Whether
 * a pack or film is present depends on files that Put writes to the save folder. Other tests look
 * at progress, at the messages for what can't be loaded, at the daily limit and at the lists of
 * lessons.
 */
#include "../../shell/host_fixture.h"

#include "base/path_helper.h"
#include "courses/pinyin/level_behaviour.h"
#include "courses/pinyin/level_list.h"
#include "courses/pinyin/level_manager.h"
#include "courses/pinyin/level_scene_ui.h"
#include "courses/pinyin/main_ui.h"
#include "engine/io/files.h"
#include "engine/net/http.h"
#include "engine/ui/button.h"
#include "progress/limits/study_limiter.h"
#include "progress/stores/progress_service.h"
#include "shell/game_manager_spell.h"
#include "shell/loading_behaviour.h"
#include "shell/spell_scenes.h"

namespace {

using PackKind = LevelResTypeSpell;
using Visit = LevelManager::VisitSceneType;

class PinyinLevel : public WithHost {
protected:
    void SetUp() override {
        // Nothing may come from a server, so what a level has is decided by the files a test puts
        // in place.
        Network::SetReachability(Reach::None);
        ASSERT_TRUE(DeleteTree(PathHelperSpell::GetSaveDirectory()));
        // Thrown away after its folder is emptied, so that the next use builds a new list that
        // knows nothing of old packs.
        LevelResListServiceSpell::DestoryInstance();
        WithHost::SetUp();
        currentAppType = AppType::Spell;
        ProgressService::getInstance().SetList({});
        // LevelManager lives on from test to test, and the way it takes depends on this value.
        level.VisitScene = Visit::BeginScene;
    }
    void TearDown() override {
        WithHost::TearDown();
        // The list goes before its folder does, as in SetUp, so that no old entries outlast the
        // files.
        LevelResListServiceSpell::DestoryInstance();
        EXPECT_TRUE(DeleteTree(PathHelperSpell::GetSaveDirectory()));
        Network::SetReachability(Reach::Local);
    }
    static LocalLevelResInfo PackOf(int id, PackKind kind = PackKind::Game, const std::string& version = "1.0") {
        LocalLevelResInfo pack;
        pack.LevelId = id;
        pack.ResType = kind;
        // Level times ten plus kind keeps the ids of different levels and kinds apart as long as a
        // kind is below ten.
        pack.ResId = std::to_string(id * 10 + int(kind));
        pack.Version = version;
        return pack;
    }
    static void Put(const std::string& path) {
        ASSERT_TRUE(MakeFolders(path.substr(0, path.rfind('/'))));
        // The content is no real film or scene; these tests need the file to exist.
        ASSERT_TRUE(WriteFile(path, "x"));
    }
    // Films in their order, then the scene after them. Without films the text begins with " > ".
    std::string Way() const { return Join(level.GetVideoList(), " ") + " > " + level.NextSceneName; }

    LevelResListServiceSpell& packs() { return LevelResListServiceSpell::getInstance(); }
    LevelManager& level = LevelManager::getInstance();
};

TEST_F(PinyinLevel, BeginsWithItsLettersWhenTheyAreThere) {
    struct Case {
        int id;
        bool hasLetters;
        const char* way;
    };
    // Levels 1 and 3 start with writing when its scene file exists. Level 2 has no such file, and
    // level 4 starts with the game although it has one.
    for (auto& c : {Case{1, true, "open.mp4 lesson_1.mp4 > writescene_1"}, Case{3, true, "open.mp4 lesson_1.mp4 > writescene_1"},
                    Case{2, false, "open.mp4 lesson_1.mp4 scene_1.mp4 > scene_1"}, Case{4, true, "open.mp4 lesson_1.mp4 scene_1.mp4 > scene_1"}}) {
        if (c.hasLetters) Put(packs().GetResourcePath(c.id, PackKind::Write, LevelManager::SceneFile(c.id, "writescene_1")));
        level.EnterLevel(PackOf(c.id));
        EXPECT_EQ(Way(), c.way) << c.id;
    }
    // The second argument is the number of a writing lesson. Level 7 holds lessons 5 and 6, which
    // begin at writescene_1 and writescene_4.
    level.EnterWriteScene(PackOf(7), 6);
    EXPECT_EQ(level.NextSceneName, "writescene_4");  // the second lesson of its level
    level.EnterWriteScene(PackOf(7), 5);
    EXPECT_EQ(level.NextSceneName, "writescene_1");
}

TEST_F(PinyinLevel, PlaysFilmsThatExistAndEndsWithACupOnlyWhenItWasPlayedWhole) {
    // Level 1 gets a film too, so its absence from the way below comes from the rule for that
    // level and not from a missing file.
    Put(packs().GetVideoPath(1, "scene_3.mp4"));
    Put(packs().GetVideoPath(2, "scene_2.mp4"));
    level.EnterLevel(PackOf(1));
    level.LoadVideoScene("scene_3.mp4", "scene_3");
    EXPECT_EQ(Way(), " > scene_3");  // the first level's last game follows at once
    level.EnterLevel(PackOf(2));
    level.LoadVideoScene("scene_2.mp4", "scene_2");
    EXPECT_EQ(Way(), "scene_2.mp4 > scene_2");
    level.LoadVideoScene("gone.mp4", "scene_3");
    // A film without a file is left out and the scene follows directly.
    EXPECT_EQ(Way(), " > scene_3");
    level.CompleteLevel("end.mp4");
    // Progress is written by CompleteLevel itself, before the films and the cup, so leaving early
    // loses nothing.
    EXPECT_TRUE(ProgressService::getInstance().CompleteGame(2)) << "the child may leave the films that come now";
    EXPECT_EQ(Way(), "end.mp4 trailer.mp4 > CupScene");
    EXPECT_EQ(level.VisitScene, Visit::GoMainScene);
    // Someone who came in at a later scene hasn't played the whole level: no cup, but back by way
    // of the loading scene.
    level.VisitScene = Visit::CompleteScene;
    level.CompleteLevel("end.mp4");
    PlayFor(0.02);
    EXPECT_EQ(ActiveSceneName(), "MainLoadingScene");
}

TEST_F(PinyinLevel, LettersOfALessonCountWhenTheLastOneIsWritten) {
    level.VisitScene = Visit::WriteScene;
    level.EnterWriteScene(PackOf(7), 6);
    level.CompleteWrite();
    auto progress = ProgressService::getInstance().GetProgress(7);
    ASSERT_TRUE(progress);
    // Lesson 6 is the second of level 7, so it fills Write2 and leaves Write at 0.
    EXPECT_EQ(progress->Write, 0);
    EXPECT_EQ(progress->Write2, 100);
    // Lesson 0 stands for the level as a whole and not for one lesson from the list.
    level.EnterWriteScene(PackOf(7), 0);
    level.CompleteWrite();
    EXPECT_EQ(ProgressService::getInstance().GetProgress(7)->Write, 100);
    level.EnterWriteScene(PackOf(10), 0);
    level.CompleteWrite();
    EXPECT_EQ(ProgressService::getInstance().GetProgress(10)->Write2, 100) << "whoever plays the level writes both";
}

TEST_F(PinyinLevel, TheFirstOfTwoLessonsCountsThoughItsLettersGoOn) {
    level.VisitScene = Visit::WriteScene;
    level.EnterWriteScene(PackOf(7), 5);
    // Both scene files exist, so the letters could go on past the end of the first lesson.
    for (auto* scene : {"writescene_3", "writescene_4"}) Put(packs().GetResourcePath(7, PackKind::Write, LevelManager::SceneFile(7, scene)));
    struct Case {
        const char* scene;
        float first, second;
    };
    // writescene_3 ends the first lesson, as the second begins at writescene_4. It counts there,
    // although the child entered with lesson 5 and more scenes follow.
    for (auto& [scene, first, second] : {Case{"writescene_2", 0, 0}, {"writescene_3", 100, 0}, {"writescene_4", 100, 100}}) {
        // The name is set by hand, because RecordScene goes by the name of the current scene and
        // no real one is needed.
        World::SceneName() = scene;
        ScenesController::GetInstance().RecordScene();
        auto progress = ProgressService::getInstance().GetProgress(7);
        EXPECT_EQ(progress ? progress->Write : 0, first) << scene;
        EXPECT_EQ(progress ? progress->Write2 : 0, second) << scene;
    }
}

TEST_F(PinyinLevel, TellsOnceWhatCantBeLoadedAndLeadsBack) {
    Spawn("GameManagerSpell")->name = "GameManagerSpell";
    struct Case {
        const char *scene, *told;
        bool hasScene;
    };
    // First no scene file, then a broken one, then a level without its writing folder. The broken
    // file stays in place for the last case, which asks for another scene.
    for (auto& c : {Case{"scene_1", "场景加载不成功，请返回重试", false}, Case{"scene_1", "场景加载不成功，请返回重试", true},
                    Case{"writescene_1", "未检测到此关卡的写一写文件夹", false}}) {
        if (c.hasScene) Put(packs().GetResourcePath(5, PackKind::Game, "scene_1.scene"));  // a file that isn't a scene
        level.EnterLevel(PackOf(5));
        level.LoadNextScene(c.scene, true);
        PlayFor(2.5);
        EXPECT_TRUE(Shows(c.told)) << c.scene << ": " << Join(ShownTexts(), ", ");
        MessageBoxBehaviour::Of(BoxStyle::Spell)->OnClickCancel();
        PlayFor(1);
        EXPECT_TRUE(ActiveSceneName().starts_with("SpellMainScene")) << ActiveSceneName();
        // Once the child is back on the main screen, the message must not appear a second time.
        EXPECT_FALSE(Shows(c.told));
    }
}

TEST_F(PinyinLevel, OneNewLevelADayUnlessTheParentsDontMind) {
    Spawn("GameManagerSpell")->name = "GameManagerSpell";
    packs().UpdateList({PackOf(1), PackOf(2), PackOf(3)});
    ASSERT_TRUE(LevelListService::getInstance().SetList({{.LevelId = 1}, {.LevelId = 2}, {.LevelId = 3}}));
    ProgressService::getInstance().UpdateProgressForLevel(2, PackKind::Game, 100);
    constexpr char kTold[] = "一天只能游戏一个关卡，明天再来玩吧";
    struct Case {
        int id;
        bool playedToday, noLimit, isRefused;
    };
    // Level 3 is new: free on a fresh day, refused after another level was finished today, free
    // again without the limit. Level 2 is finished already and level 1 is exempt, so both open
    // even then.
    for (auto& c : {Case{3, false, false, false}, Case{3, true, false, true}, Case{3, true, true, false}, Case{2, true, false, false}, Case{1, true, false, false}}) {
        // Clears the time of the last finished level and the limit of the case before, so it has
        // to come before both are set.
        Preferences::DeleteAll();
        if (c.playedToday) StudyTimeServiceSpell::getInstance().SetLastCompleteTime();
        Preferences::SetInt(AppConstSpell::UserDefault_SettingLevelLimit, c.noLimit);
        auto* screen = Spawn("Prefabs/Main/LevelSceneUI", NewObject("Canvas"))->Need<LevelSceneUI>();
        screen->SetBinding(c.id);
        screen->BeginStudy();
        EXPECT_EQ(Shows(kTold), c.isRefused) << c.id << c.playedToday << c.noLimit;
        MessageBoxBehaviour::Of(BoxStyle::Spell)->OnClickCancel();
        Destroy(screen->object);
        PlayFor(0.5);
    }
}

TEST_F(PinyinLevel, ShowsNoErrorToSomebodyWhoHasStoppedWaiting) {
    auto* host = Spawn("GameManagerSpell");
    host->name = "GameManagerSpell";
    // The same request runs twice, once waited for and once cancelled. The error may appear just
    // in the first run.
    for (bool givesUp : {false, true}) {
        auto* screen = Spawn("Prefabs/Main/LevelSceneUI", NewObject("Canvas"))->Need<LevelSceneUI>();
        screen->SetBinding(1);
        screen->BeginStudy();  // its packs aren't known yet
        ASSERT_TRUE(Shows("正在获取资源信息"));
        // Cancelled while the request is still under way; what comes back afterwards must stay
        // silent.
        if (givesUp) host->GetBelow<LoadingBehaviour>(false)->OnClickCancel();
        PlayFor(1);
        EXPECT_EQ(Shows("未获取到场景资源信息"), !givesUp);
        MessageBoxBehaviour::Of(BoxStyle::Spell)->OnClickCancel();
        Destroy(screen->object);
        PlayFor(0.5);
    }
}

TEST_F(PinyinLevel, ListsOpenTheLessonsOfFinishedLevels) {
    Spawn("GameManagerSpell")->name = "GameManagerSpell";
    ProgressService::getInstance().UpdateProgressForLevel(4, PackKind::Game, 100);
    ProgressService::getInstance().UpdateProgressForLevel(2, PackKind::Game, 100);
    struct Case {
        const char *list, *item, *scene, *told;
    };
    // Levels 2 and 4 are finished. Reading lesson 1 needs level 1 and stays shut, while reading
    // lesson 2 and spelling lesson 1 open. Writing lesson 2 fails for another reason: its packs
    // aren't known.
    for (auto& c : {Case{"ReadListScene", "readItem1", "ReadListScene", "您需要完成第一节关卡，才能解锁第一课"},
                    Case{"ReadListScene", "readItem2", "ReadScene", ""}, Case{"SpellListScene", "spellItem1", "SpellScene", ""},
                    Case{"WriteListScene", "writeItem2", "WriteListScene", "未获取到写一写资源信息"}}) {
        Open(c.list);
        Find(c.item)->Need<Button>()->Click();
        PlayFor(0.3);
        // Compared by its beginning, since the full scene name may carry an ending.
        EXPECT_TRUE(ActiveSceneName().starts_with(c.scene)) << c.item << ": " << ActiveSceneName();
        if (*c.told) EXPECT_TRUE(Shows(c.told)) << c.item;
        MessageBoxBehaviour::Of(BoxStyle::Spell)->OnClickCancel();
        PlayFor(0.5);
    }
}

TEST_F(PinyinLevel, TheMenuOfItsPagesComesBackToItsPlace) {
    Open("SpellMainScene");
    auto* home = FindComponent<MainUIPinYin>();
    auto place = home->categoryMenuObj->Position();
    // The second call comes 0.1 s after the first, while the menu may still be moving. If a move
    // began from wherever the menu happened to be, its place would drift.
    for (double pause : {0.1, 1.0, 1.0}) {  // a double tap, then another
        home->OnClickMap();
        PlayFor(pause);
    }
    EXPECT_NEAR(home->categoryMenuObj->Position().x, place.x, 1);
}

TEST_F(PinyinLevel, KnowsItsFirstLevelBeforeAnybodyHasAskedTheServers) {
    auto& levels = LevelListService::getInstance();
    ASSERT_TRUE(levels.SetList({{.LevelId = 3, .LevelName = "c"}}));
    // Level 1 has a built-in entry that steps in when the list lacks it. Level 2 has none, so it
    // is not found.
    EXPECT_EQ(levels.GetInfo(1)->LevelName, "拯救公主");
    EXPECT_FALSE(levels.GetInfo(2));
    ASSERT_TRUE(levels.SetList({{.LevelId = 1, .LevelName = "a"}}));
    // An entry from the list takes precedence over the built-in one.
    EXPECT_EQ(levels.GetInfo(1)->LevelName, "a");
}

}  // namespace
