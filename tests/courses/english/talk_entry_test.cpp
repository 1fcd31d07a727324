/*
 * Checks how a nature talk is entered from the main screen or from its list, and where the way
 * back leads. The entry fetches the talk's pack, and the helper's static level number, 0 until
 * then, tells that the talk may open. Packs come from a small local server, or are left out to see
 * that the child is told.
 */
#include "../../account/family.h"
#include "../../content/pack_server.h"
#include "content/level_catalogues.h"
#include "content/module_catalogues.h"
#include "courses/english/talk/nature_talk.h"
#include "courses/english/talk/nature_talk_list.h"

using Helper = EnglishNatureTalkSceneHelper;

namespace {

class Talks : public Family {
protected:
    void SetUp() override {
        Family::SetUp();
        // These are static and outlive a test, so what an earlier talk left behind would otherwise
        // decide the outcome here.
        Helper::LevelId = 0;
        Helper::IsNewMainScene = false;
        Enter(AppType::English);
    }
    // Goes back and reads the target from the loading screen. The text is empty if the way leads
    // through another kind of loading.
    static std::string WayBack() {
        Helper::ActionBack();
        auto way = LoadingCtrl::getInstance().GetCurrent();
        auto* back = dynamic_cast<LoadBackSceneCtrl*>(way.Get());
        return back ? back->BackSceneName : "";
    }
};

TEST_F(Talks, OpenFromTheMainScreenEvenWithoutTheFilmsOfTheirLesson) {
    PackServer server;
    EnglishModuleResInfo talk;
    talk.ResId = "2";
    talk.LevelId = 2;
    talk.Version = "1.0";
    talk.LevelFile = server.Add({{"resource_android/scene_1", "x"}}).url;
    ASSERT_TRUE(EnglishNatureTalkResService::getInstance().UpdateList({talk}));
    EnglishLevelResInfo films;
    films.ResId = "21";
    films.LevelId = 2;
    films.ResType = EnglishLevelResType::Video;
    films.Version = "1.0";
    // Nothing can be fetched from here, yet the talk has to open without its films.
    films.LevelFile = "http://127.0.0.1:1/gone.zip";
    ASSERT_TRUE(EnglishLevelResService::getInstance().UpdateList({films}));

    NewObject("Main")->Add<EnglishNatureTalkController>()->EnterLevel(2);
    // Waits up to 60 s of game time for the download, and stops as soon as the level is set.
    for (int i = 0; i < 600 && Helper::LevelId == 0; ++i) PlayFor(0.1);
    EXPECT_EQ(Helper::LevelId, 2);
    EXPECT_TRUE(FileExists(EnglishNatureTalkResService::getInstance().GetAssetBundleFilePath(2, "scene_1")));
    EXPECT_EQ(WayBack(), "EnglishMainSceneNew");
    // Going back uses up the memory of the main screen, so the second call leads to the list.
    EXPECT_EQ(WayBack(), "EnglishNatureTalkListScene") << "only once";
}

TEST_F(Talks, TheListStillWorksAfterAGameFromTheMainScreen) {
    // Left over as if a talk had just been played, which must not keep the list from answering.
    Helper::LevelId = 3;
    Open("EnglishNatureTalkListScene");
    PlayFor(1);
    auto& list = *FindComponent<EnglishNatureTalkList>();
    EXPECT_FALSE(list.finger->IsActive());
    list.EnterLevel(3);
    PlayFor(0.2);
    EXPECT_TRUE(Shows("未获取到场景资源信息")) << "it was asked for, and the servers have none here";
}

TEST_F(Talks, WithoutAPackAreToldAndNothingOpens) {
    auto& entry = *NewObject("Main")->Add<EnglishNatureTalkController>();
    entry.EnterLevel(99);
    PlayFor(0.2);
    EXPECT_TRUE(Shows("未获取到场景资源信息"));
    // The level is only set for a talk that can open.
    EXPECT_EQ(Helper::LevelId, 0);
}

}  // namespace
