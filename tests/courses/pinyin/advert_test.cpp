/*
 * Checks the three places that show an advert: the splash scene, the popup of the main screen and
 * the gift. Addresses of pictures and links come from Preferences, so a test writes them there
 * first and then opens the scene or adds the component. The fixture puts a small picture where
 * AdService looks for kPicture and replaces the browser with a function that notes the addresses
 * it is given.
 */
#include "../../shell/host_fixture.h"

#include "base/app_const.h"
#include "base/path_helper.h"
#include "courses/pinyin/adverts.h"
#include "engine/io/files.h"
#include "engine/run/folders.h"
#include "engine/system/device.h"
#include "engine/ui/button.h"

namespace {

class Advert : public WithHost {
protected:
    void SetUp() override {
        WithHost::SetUp();
        ASSERT_TRUE(MakeFolders(AdService::GetSavePath()));
        ASSERT_TRUE(WriteFile(AdService::GetSavePath() + AdService::GetFileName(kPicture), Make<Texture>(8, 5)->EncodePng()));
        // The function holds on to this fixture, so TearDown has to take it out before the fixture
        // is gone.
        SetBrowser([this](const std::string& url) { opened += url; });
    }
    void TearDown() override {
        SetBrowser({});
        EXPECT_TRUE(DeleteTree(AdService::GetSavePath()));
        WithHost::TearDown();
    }
    static constexpr char kPicture[] = "https://example.org/ad.png";
    std::string opened;
};

TEST_F(Advert, ASplashStaysForFiveSecondsWhenItsPictureIsHere) {
    Open("SplashAdScene");
    PlayFor(0.1);
    EXPECT_NE(ActiveSceneName(), "SplashAdScene");  // there is none
    Preferences::SetText(AppConstSpell::UserDefault_SplashAdImage, kPicture);
    // This isn't the address of a web page, so the click below must leave the browser uncalled.
    Preferences::SetText(AppConstSpell::UserDefault_SplashAdLink, "file:///etc/passwd");
    Open("SplashAdScene");
    PlayFor(2);
    // Two of the five seconds are over. The scene must still be there after 4.5 s and gone after
    // 5.5 s.
    EXPECT_TRUE(Shows("3秒"));
    Find("Picture")->Need<Button>()->Click();
    EXPECT_EQ(opened, "");
    PlayFor(2.5);
    EXPECT_EQ(ActiveSceneName(), "SplashAdScene");
    PlayFor(1);
    EXPECT_NE(ActiveSceneName(), "SplashAdScene");
}

TEST_F(Advert, ThatOfTheMainScreenLeadsToItsPageAndCloses) {
    auto* canvas = NewObject("CanvasPopup");
    Preferences::SetText(AppConstSpell::UserDefault_MainSceneAdImage, kPicture);
    Preferences::SetText(AppConstSpell::UserDefault_MainSceneAdLink, "https://example.org/page");
    canvas->Add<CanvasPopupUI>();
    PlayFor(0.2);
    EXPECT_FALSE(FindComponent<AdvertPicture>());  // it isn't switched on
    Preferences::SetInt(AppConstSpell::UserDefault_MainSceneAdEnable, 1);
    // The setting is read when the component starts, so a second one is added to the same canvas
    // after the switch.
    canvas->Add<CanvasPopupUI>();
    PlayFor(0.2);
    ASSERT_TRUE(FindComponent<AdvertPicture>());
    FindComponent<AdvertPicture>()->OnClickAd();
    PlayFor(0.1);
    EXPECT_EQ(opened, "https://example.org/page");
    EXPECT_FALSE(FindComponent<AdvertPicture>());
}

TEST_F(Advert, AGiftTurnsAStarUntilItsPictureIsHere) {
    auto picture = Texture(8, 5).EncodePng(), cache = PathHelperSpell::GetSaveDirectory() + "ImageCache/";
    ASSERT_TRUE(WriteFile(Folders::Persistent() + "/gift.png", picture));
    // First a picture that doesn't exist, then one that has to be fetched, then the same one
    // again, which the pass before may have left in the cache.
    for (auto* url : {"/gone.png", "/gift.png", "/gift.png"}) {
        Preferences::SetText(AppConstSpell::UserDefault_GiftImage, "file://" + Folders::Persistent() + url);
        auto* gift = Spawn("Prefabs/Main/MainGift")->Need<MainGift>();
        // Looked up before the first frame, because the picture can arrive in the cache while
        // frames run. The star has to turn just when it wasn't there yet.
        bool isHere = FileExists(cache + MainGift::GetFileName(Preferences::GetText(AppConstSpell::UserDefault_GiftImage)));
        Step();
        EXPECT_EQ(gift->loading->IsActive(), !isHere);
        PlayFor(0.2);
        bool comes = std::string_view(url) == "/gift.png";
        EXPECT_EQ(gift->gift->IsActive(), comes);
        EXPECT_EQ(gift->loading->IsActive(), !comes);
        gift->OnClickClose();
    }
    EXPECT_TRUE(DeleteTree(cache));
}

}  // namespace
