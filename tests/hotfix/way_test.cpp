/*
 * Takes small level packs through the whole loading path: code module, resource bundle and scene
 * bundle are written to disk, a way is handed to the loading controller, and after some played
 * time the tests look at the active scene. They cover the way there and back, damaged files, going
 * back midway, the differences between courses and late unloading. Loaded resources and figures
 * are shared by the whole program, so the fixture removes them after each test.
 */
#include "content/level_catalogues.h"
#include "content/module_catalogues.h"
#include "engine/video/video_player.h"
#include "hotfix/app_domain_bll.h"
#include "hotfix/hot_patch_ctrl.h"
#include "loading_fixture.h"

namespace {

// The three parts of a pack prove each other: the scene holds an object with this component, which
// renames it to the text in names/star.txt. Finding an object called Shining therefore shows that
// module, resources and scene all work.
constexpr char kModule[] = R"(
local Star = class("Lesson.Star", Component)
function Star:OnStart() self.object.name = ResourcesUtil.Load("names/star.txt", TextAsset).text end)";
constexpr char kScene[] = R"(<Scene><Object name="Star"><Lesson.Star/></Object></Scene>)";

class WayToAPack : public LoadsPacks {
protected:
    // A later test replaces both hooks with functions that refer to its local variables, so those
    // must not stay in place after it.
    Kept<std::function<void(int)>> toolbar{LevelSession::SetToolbarStatus};
    Kept<std::function<void(const std::string&)>> mathTool{LevelSession::showMathTool};

    void TearDown() override {
        LevelResources::removeAll();
        LevelResources::ClearFigures("test");
        LoadsPacks::TearDown();
    }

    // Writes a complete pack for level 7 and returns a way that is not started yet, so a test can
    // still change its fields or delete a file. The scene name serves as the bundle's file name
    // and, with .xml added, as the entry inside it.
    template <class T = LoadHotPatchCtrl> Shared<T> NewWay(const std::string& scene = "scene_1") {
        auto way = Make<T>();
        way->ModuleName = "Levels";
        way->LevelId = 7;
        way->AssemblyPath = Write("7/dll/VomProject.dll", kModule);
        way->AssetPath = WriteBundle("7/levelresources", "names/star.txt", "Shining");
        way->ScenePath = WriteBundle("7/" + scene, scene + ".xml", kScene);
        way->SceneName = scene;
        way->LoadSceneType = LoadingType::Loading2;
        return way;
    }
    static void Go(Shared<BaseLoadCtrl> way, double seconds = 1.5) {
        LoadingCtrl::getInstance().AddScene(std::move(way));
        LoadingCtrl::getInstance().GoLoading();
        PlayFor(seconds);
    }
};

TEST_F(WayToAPack, BringsItsCodeResourcesAndScenes) {
    auto way = NewWay();
    way->ScenePathList = {WriteBundle("7/scene_2", "scene_2.xml", "<Scene/>")};
    // Set beforehand so that the check below can see the loading clear it.
    LevelSession::ForbidPauseScene = true;
    Go(way);
    EXPECT_EQ(ActiveSceneName(), "scene_1");
    EXPECT_TRUE(Find("Shining"));
    EXPECT_TRUE(SceneExists("scene_2"));
    EXPECT_TRUE(GameManager::Instance()->GetIsShowStatus());
    EXPECT_FALSE(LoadingCtrl::getInstance().IsLoading);
    EXPECT_FALSE(LevelSession::ForbidPauseScene);

    auto back = Make<LoadBackSceneCtrl>();
    back->BackSceneName = "Start";
    back->ClearResources = true;
    Go(back);
    EXPECT_FALSE(AppDomainBll::getInstance().IsReady);
    EXPECT_FALSE(SceneExists("scene_1") || SceneExists("scene_2"));
}

TEST_F(WayToAPack, ASceneOfThePackDoesntReplaceTheProgramsOwn) {
    // The pack's scene bears the name of the loading scene itself. Its star must still appear, and
    // the way back must still work afterwards.
    Go(NewWay("LoadingScene"));
    EXPECT_TRUE(Find("Shining"));
    auto back = Make<LoadBackSceneCtrl>();
    back->BackSceneName = "ComingSoonScene";
    Go(back);
    EXPECT_EQ(ActiveSceneName(), "ComingSoonScene");
}

TEST_F(WayToAPack, SaysWhatIsDamagedAndLeadsBack) {
    struct { std::string file, told;
    } cases[] = {{"7/dll/VomProject.dll", "场景加载不成功，请返回重试"},
                 {"7/levelresources", "网络加载出现异常，请返回重试"},
                 {"7/scene_1", "场景加载不成功，请返回重试"}};
    for (auto& c : cases) {
        SCOPED_TRACE(c.file);
        // Keeps resources loaded in the case before from standing in for the file deleted below.
        LevelResources::removeAll();
        bool hasLeft = false;
        auto way = NewWay();
        way->ActionBack = [&] { hasLeft = true; };
        EXPECT_TRUE(DeleteTree(folder + c.file));
        Go(way);
        EXPECT_EQ(ActiveSceneName(), "LoadingScene");
        std::string shown = Join(ShownTexts(), "|");
        EXPECT_NE(shown.find(c.told), shown.npos) << shown;
        // The loading scene stays until the message is answered; cancelling it is what runs
        // ActionBack.
        FindComponent<MessageBoxBehaviour>()->OnClickCancel();
        PlayFor(0.5);
        EXPECT_TRUE(hasLeft);
    }
}

TEST_F(WayToAPack, WhateverIsDamagedIsFetchedAnew) {
    auto& levels = LevelResService::getInstance();
    auto& songs = SongResService::getInstance();
    LevelResInfo study;
    study.ResId = "1";
    study.LevelId = 7;
    study.ResType = LevelResType::Study;
    levels.UpdateList({study});
    EnglishModuleResInfo song;
    song.ResId = "1";
    song.LevelId = 3;
    songs.UpdateList({song});
    auto module = levels.GetDllFilePath(7, LevelResType::Study), bundle = songs.GetAssetBundleFilePath(3, "scene_1");
    for (auto& file : {module, bundle}) {  // as after a power cut before they were written to the disk
        ASSERT_TRUE(MakeFolders(file.substr(0, file.rfind('/'))));
        ASSERT_TRUE(WriteFile(file, ""));
    }
    struct { Shared<QueueStep> step; PackRecord pack;
    } cases[] = {{Make<LoadAssemblyItem>(false, module), levels.GetResInfo(7, LevelResType::Study)},
                 {Make<LoadAssetBundleItem>(false, bundle), songs.GetResInfo(3)},
                 {Make<LoadSceneBundleItem>(false, bundle), songs.GetResInfo(3)},
                 {Make<EnglishLoadAssetBundleItem>(false, bundle), songs.GetResInfo(3)}};
    for (auto& c : cases) {
        // Set again for each step, because three cases share the record of song 3 and the case
        // before has left it as not downloaded.
        c.pack->SetBuiltIn();
        auto queue = Make<LoadQueue>();
        queue->AddItem(c.step);
        queue->Start();
        PlayFor(0.1);
        // The result is read directly instead of being awaited, so the queue must have ended
        // within the 0.1 seconds above.
        EXPECT_FALSE(queue->Finished().await_resume());
        EXPECT_FALSE(c.pack->IsDownloaded() || c.pack->IsUnZiped);
    }
    songs.GetResInfo(3)->SetBuiltIn();
    NewObject("Film")->Add<MediaPlayer>()->Open(bundle);
    PlayFor(0.2);
    EXPECT_FALSE(songs.GetResInfo(3)->IsDownloaded());
    EXPECT_TRUE(DeleteTree(levels.GetModulePath()) && DeleteTree(songs.GetModulePath()));
    LevelResService::DestoryInstance();
    SongResService::DestoryInstance();
}

TEST_F(WayToAPack, StopsWhenTheChildGoesBack) {
    // After 1.02 seconds the loading is still under way. The 3 seconds played later exceed the 1.5
    // a whole way gets elsewhere, so a scene that still arrived would be noticed.
    Go(NewWay(), 1.02);
    ASSERT_EQ(ActiveSceneName(), "LoadingScene");
    LoadingCtrl::getInstance().GoBack();
    PlayFor(3);
    EXPECT_NE(ActiveSceneName(), "scene_1");
    EXPECT_FALSE(GameManager::Instance()->HavePopupCanvas());
}

TEST_F(WayToAPack, ALevelGetsTheToolsOfItsCourse) {
    std::string told;
    // Both hooks write into one string, so "4" means the toolbar got status 4 and "scene_1" means
    // the math tool got that scene. An empty string means neither was called.
    LevelSession::SetToolbarStatus = [&](int status) { told += std::to_string(status); };
    LevelSession::showMathTool = [&](const std::string& scene) { told += scene; };
    int ready = 0;
    auto listener = Messenger::AddListener(MsgConst::LoadSceneComplete, [&] { ++ready; });
    struct { AppType course; std::string scene, told; bool isReady, isLoading;
    } cases[] = {{AppType::Chinese, "recognizescene", "0", true, false},
                 {AppType::Chinese, "practisescene_writescene", "2", true, false},
                 {AppType::Knowledge, "scene_1", "4", true, false},
                 {AppType::Math, "scene_1", "scene_1", true, true},
                 {AppType::English, "scene_1", "", false, true},
                 {AppType::Spell, "scene_1", "", false, true}};
    for (auto& c : cases) {
        SCOPED_TRACE(CourseOf(c.course).name + c.scene);
        currentAppType = c.course;
        told.clear();
        ready = 0;
        Go(NewWay<LevelHotPatchCtrl>(c.scene));
        EXPECT_EQ(ActiveSceneName(), c.scene);
        EXPECT_EQ(told, c.told);
        // Compares a count with a bool, so a ready level must send the message exactly once, not
        // just at least once.
        EXPECT_EQ(ready, c.isReady);
        EXPECT_EQ(LoadingCtrl::getInstance().IsLoading, c.isLoading);
        EXPECT_FALSE(GameManager::Instance()->GetIsShowStatus());
    }
    Messenger::RemoveListener(MsgConst::LoadSceneComplete, listener);
}

TEST_F(WayToAPack, LeavingAPinyinLevelTouchesNothingOfTheNextScene) {
    auto& resources = AssetBundleManagerSpell::getInstance();
    auto old = WriteBundle("3/old", "a.txt", "old"), next = WriteBundle("4/next", "a.txt", "next");
    Play(resources.loadResourcesBundle(old));
    LevelResources::figuresOf = "Levels_3";
    StartTask(LoadingCtrl::getInstance(), LevelResources::removeSpell());
    // No frame has been played yet, so this must happen as soon as the task starts.
    EXPECT_EQ(LevelResources::figuresOf, "");
    EXPECT_TRUE(resources.CheckComplete(old));  // the old scene still shows it
    PlayFor(0.02);
    EXPECT_FALSE(resources.CheckComplete(old));
    Play(resources.loadResourcesBundle(next));
    // The removal may take only the old bundle. One that cleared everything later on would also
    // take the bundle just loaded for the next scene.
    PlayFor(1);
    EXPECT_TRUE(resources.CheckComplete(next));
}

}  // namespace
