#include "../account/family.h"

#include "app/family/app_list.h"
#include "app/family/more_app_dialog.h"
#include "engine/run/story_step.h"
#include "engine/run/window.h"
#include "engine/system/device.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"

namespace {

struct FamilyApps : Family {
    void TearDown() override {
        // The screenshot test resizes the window, which outlives the scene; later tests count on
        // 1280 by 720.
        Window::SetSize(1280, 720);
        Family::TearDown();
    }
    // The half second gives the server's answer time to arrive and the cards time to be built.
    static AppListUi* OpenList() {
        Open("AppListScene");
        PlayFor(0.5);
        return FindComponent<AppListUi>();
    }
};

TEST_F(FamilyApps, HaveOnlyButtonsThatLeadSomewhere) {
    auto* list = OpenList();
    ASSERT_EQ(list->appListInfos.size(), 4u);
    // Four cards of 464 and a margin of 74 make a width of 1930. Card 2 accordingly stands at 2 *
    // 464 + 74 = 1002.
    EXPECT_EQ(list->AppContent->Size(), Vec2(464 * 4 + 74, 720));
    // Card 0 shows its download button but can't use it, which goes with the text 已下载,
    // "downloaded". Card 3 shows no button at all, so its canDownload is never compared.
    struct {
        const char *card, *shown;
        bool canDownload;
    } const cards[] = {{"0", "ImageBt VideoBt DownBt", false},
                       {"1", "ImageBt VideoBt DownBt", true},
                       {"2", "ImageBt DownBt", true},
                       {"3", "", false}};
    for (auto& card : cards) {
        SCOPED_TRACE(card.card);
        auto* object = list->AppContent->Find(card.card);
        std::vector<std::string> shown;
        for (auto* name : {"ImageBt", "VideoBt", "DownBt"})
            if (object->Find(name)->IsActive()) shown.push_back(name);
        EXPECT_EQ(Join(shown, " "), card.shown);
        if (!shown.empty()) EXPECT_EQ(object->Find("DownBt")->Get<Button>()->CanBeUsed(), card.canDownload);
    }
    EXPECT_EQ(list->AppContent->Find("2")->LocalPosition().x, 1002);
    EXPECT_TRUE(Shows("已下载"));
}

TEST_F(FamilyApps, ShowTheScreenshotsOfThisScreensShape) {
    struct {
        int width, height;
        const char* shape;
        float page;
    } const screens[] = {{1280, 720, "phone", 1280}, {1600, 720, "long", 1559}, {1024, 768, "tablet", 1024}};
    for (auto& screen : screens) {
        SCOPED_TRACE(screen.shape);
        Window::SetSize(screen.width, screen.height);
        // Opened anew after each change of size, so that the list chooses its screenshots for the
        // window as it is now.
        auto* list = OpenList();
        PlayStoryStep("tap 1/ImageBt");
        ASSERT_GE(list->Img_Length, 2);
        EXPECT_NE(list->ImgUrl_List[0].find(screen.shape), std::string::npos);
        auto* pages = list->ImgPage->Child(0)->Child(0);
        EXPECT_EQ(pages->ChildCount(), list->Img_Length);
        // The second page stands exactly one page width from the first, which is how the width is
        // measured here.
        EXPECT_EQ(pages->Child(1)->LocalPosition().x, screen.page);
        EXPECT_FALSE(list->MainPage->IsActive());
        // The pages exist at once, but their pictures are still being loaded.
        PlayFor(0.5);
        EXPECT_TRUE(pages->Child(1)->Get<Image>()->sprite);
        // Dragging 400 to the left is enough to turn one page.
        PlayStoryStep("drag 900,400 500,400");
        EXPECT_EQ(list->pageView->GetCurrentPageIndex(), 1);

        PlayStoryStep("tap btnBack");
        PlayFor(0.05);
        EXPECT_TRUE(list->MainPage->IsActive());
        // Going back empties the strip; pages left there would be added to those of the next app.
        EXPECT_EQ(pages->ChildCount(), 0);
    }
}

TEST_F(FamilyApps, AreDownloadedFromTheStoreAndCounted) {
    OpenList();
    // Forgets the calls made while the list opened, so that what is found below comes from the
    // tap.
    calls.clear();
    Standin::BehaveWell();
    PlayStoryStep("tap 1/DownBt");
    PlayFor(0.5);
    EXPECT_NE(Join(calls, "; ").find("GoToScore(com.dru.pinying, https://www.mokala.example/app/pinyin"),
              std::string::npos);
    // One tap has two effects: the host opens the store, and the server is told of the click.
    EXPECT_NE(Join(Standin::AskedPaths(), "; ").find("v1/stats/app-click"), std::string::npos);
}

TEST_F(FamilyApps, ShowAHintAndAWayBackWithoutANetwork) {
    // Must come before the list is opened, since that is when it asks for the apps.
    Standin::Misbehave("v1/app-family/list", "error");
    auto* list = OpenList();
    EXPECT_TRUE(list->hint->IsActive());
    PlayStoryStep("tap btnBack");
    PlayStoryStep("wait scene MainScene");
}

TEST_F(FamilyApps, OtherCoursesAreOfferedAndOpenAfterTheirVoice) {
    struct {
        AppType open;
        const char* offered;
    } const rows[] = {{AppType::Chinese, "Spell English Math"},
                      {AppType::Knowledge, "Spell English Math"},
                      {AppType::Spell, "Chinese English Math"},
                      {AppType::English, "Chinese Spell Math"},
                      {AppType::Math, "Chinese Spell English"}};
    for (auto& row : rows) {
        // The dialog leaves out the course that is open, so this has to be set before it is
        // spawned. Knowledge gets the same offer as Chinese.
        currentAppType = row.open;
        auto* dialog = Spawn("Prefabs/Common/MoreAppDialog");
        std::vector<std::string> offered;
        for (auto* entry : dialog->Find("Sheet/Courses")->Children())
            if (entry->IsActive()) offered.push_back(entry->name.substr(6));
        EXPECT_EQ(Join(offered, " "), row.offered);
        DestroyNow(dialog);
    }
    currentAppType = AppType::English;
    Spawn("Prefabs/Common/MoreAppDialog");
    PlayFor(0.1);
    PlayStoryStep("tap ObjAppMath");
    PlayStoryStep("tap ObjAppChinese");  // too late: the first choice counts
    // Nothing is stored while the voice speaks. Once it is done, the page is 4 and the course is
    // Math, as the first tap wanted.
    EXPECT_EQ(Preferences::GetInt(UserDefaultKey::MainNewScenePageIndex), 0);
    PlayFor(6);
    EXPECT_EQ(Preferences::GetInt(UserDefaultKey::MainNewScenePageIndex), 4);
    EXPECT_EQ(currentAppType, AppType::Math);
}

}  // namespace
