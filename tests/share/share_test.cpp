/*
 * Checks what the program hands to the phone's apps and to web pages when something is shared, and
 * what it draws for that. Calls to the platform are collected as text in calls, so a test compares
 * strings that hold the function's name and its arguments in order. The tests go from the share
 * panel and its posters to activities, invitations and the watermark.
 */
#include "share/share.h"

#include "../account/family.h"
#include "base/application_util.h"
#include "base/deployment.h"
#include "engine/io/files.h"
#include "engine/run/story_step.h"
#include "engine/run/window.h"
#include "engine/ui/button.h"
#include "scan.h"
#include "share/activities/activity_list.h"
#include "share/activities/gift_ctl.h"
#include "share/watermark.h"

namespace {

using Calls = std::vector<std::string>;

// Adds the reading of share calls and the tapping of panel buttons to Family.
class Shares : public Family {
protected:
    void SetUp() override {
        if (!Window::IsOpen()) Window::Open({.visible = false});
        Family::SetUp();
    }
    Calls SharesSoFar() {
        Calls shares;
        // Empties calls while reading it, so each request gets what was shared since the last one;
        // calls of other kinds are dropped.
        for (auto& call : std::exchange(calls, {}))
            if (call.starts_with("weChatShare") || call.starts_with("qqShare")) shares.push_back(call);
        return shares;
    }
    static void Tap(const Share& share, const char* button) { share.shareUI->FindBelow(button)->Need<Button>()->Click(); }
};

TEST_F(Shares, ThePanelSendsWhatItWasOpenedForLast) {
    auto* screen = NewObject("Screen");
    auto* share = screen->Add<Share>();
    share->ShowShareUrlUI(screen, "https://a.example/?b=1", "title", "words", "https://a.example/c.png");
    Ref<SceneObject> panel = share->shareUI;
    Tap(*share, "wxpy");
    Tap(*share, "qq");
    EXPECT_EQ(SharesSoFar(), (Calls{"weChatShare(1, https://a.example/?b=1, title, words, https://a.example/c.png, 0)",
                                    "qqShare(1, https://a.example/?b=1, title, words, https://a.example/c.png)"}));
    // Hides the panel without destroying it: the next share comes from another object and must
    // show the same panel with new contents.
    Tap(*share, "choose");
    EXPECT_FALSE(panel->IsActive());

    share->ShowShareImageUI(NewObject("Elsewhere"), "/tmp/poster.png");
    EXPECT_TRUE(panel->IsActive());
    EXPECT_EQ(share->shareUI, panel);
    Tap(*share, "wxpyq");
    EXPECT_EQ(SharesSoFar(), Calls{"weChatShare(2, /tmp/poster.png, , , , 1)"});
}

TEST_F(Shares, TheTitleHasAWholeLinkBeforeAnyServerIsHeard) {
    // Set before the scene opens, so the link has to come from what the program carries itself,
    // the page and the channel.
    Standin::Misbehave("*", "refuse");
    Open("LoginScene");
    for (auto* step : {"wait btnShare", "pass 1 s", "tap btnShare", "gate pass", "wait wxpy", "pass 1 s", "tap wxpy"}) PlayStoryStep(step);
    auto link = Deployment("page.share") + "?channel_id=" + std::to_string(ApplicationUtil::GetChannelId());
    EXPECT_EQ(SharesSoFar(), Calls{"weChatShare(1, " + link + ", , , , 0)"});
}

TEST_F(Shares, ThePanelOpensWithAWholePosterOrNotAtAll) {
    auto* screen = NewObject("Screen");
    auto* share = screen->Add<Share>();
    auto file = PosterFile(PosterKind::EnglishLevel, 3);
    // A file where the folder belongs keeps the poster from being written, so no panel may open
    // and a message must appear.
    ASSERT_TRUE(WriteFile(folder + "/GameShare", "in the way of the folder"));
    share->SharePoster(screen, {PosterKind::EnglishLevel, 3});
    share->SharePoster(screen, {PosterKind::EnglishLevel, 3});  // an impatient finger taps twice
    PlayFor(0.5);
    EXPECT_FALSE(share->shareUI);
    EXPECT_TRUE(Shows("文件读写失败。"));

    ASSERT_TRUE(DeleteTree(folder + "/GameShare"));
    // Neither the avatar nor the background can be had now, yet the poster must still be written
    // and decodable.
    Preferences::SetText(EnglishUserDefaultKey::Avatar, "http://127.0.0.1:1/gone.png");
    share->SharePoster(screen, {PosterKind::EnglishLevel, 3, "no/such/background.png"});
    PlayFor(0.5);
    ASSERT_TRUE(share->shareUI);
    EXPECT_EQ(share->shareUrl, file);
    EXPECT_TRUE(Texture::Decode(ReadFile(file).ValueOr("")));
}

// ---------- Activities

TEST_F(Shares, AnActivityThatLeadsNowhereDoesntHideTheOthers) {
    // a is complete, b has a rule that doesn't show it, c is a web link without an address. d has
    // no address either but is an invitation, which doesn't need one here.
    auto reply = R"({"err_code": 0, "data": [
        {"activity_id": "a", "show_rule": "always", "link_type": "web", "link_data": {"link_url": "https://a.example"}},
        {"activity_id": "b", "show_rule": "default", "link_type": "web", "link_data": {"link_url": "https://b.example"}},
        {"activity_id": "c", "show_rule": "always", "link_type": "web"},
        {"activity_id": "d", "show_rule": "vip", "link_type": "invite", "link_data": null}]})";
    auto list = JsonDataHelper::GetModelList<ActivityListInfo>(true, reply);
    ASSERT_EQ(list.Code, 0);
    std::string shown;
    for (auto& activity : list.Data)
        if (activity.Shows()) shown += activity.activityId;
    EXPECT_EQ(shown, "ad");
}

TEST_F(Shares, ActivitiesOpenWebPagesOnly) {
    Preferences::SetInt(MathUserDefaultKey::UserId, 42);
    Preferences::SetText(MathUserDefaultKey::VipBannerLink, "https://a.example/invite?a=1");
    // An empty opened means that no page may open, as for the address with a space and the one
    // that isn't a web page. The invitation takes VipBannerLink, which already has a question
    // mark, and adds its parameters with &.
    struct {
        const char *type, *url, *opened;
    } cases[] = {{"web", "https://a.example/b?c=d e", ""},
                 {"web", "file:///etc/passwd", ""},
                 {"web", "https://a.example/b?c=d", "ShowX5Webview(https://a.example/b?c=d)"},
                 {"invite", "", "ShowX5Webview(https://a.example/invite?a=1&user_id=42&platform=android&framework_ver=1.0.0)"}};
    for (auto& [type, url, opened] : cases) {
        ApplicationUtil::linkType = type;
        ApplicationUtil::webviewUrl = url;
        calls.clear();
        Open("GiftScene");
        std::string page;
        for (auto& call : calls)
            if (call.starts_with("ShowX5Webview")) page = call;
        EXPECT_EQ(page, opened) << url;
    }
}

TEST_F(Shares, AnInvitationHasTheCodeOfTheFamilyAndThePageAlwaysHears) {
    Preferences::SetText(MathUserDefaultKey::InviteShareImage, Deployment("host.packs") + "activities/invitation.svg");
    auto invitation = PosterFile(PosterKind::Invitation);
    auto ask = [&](const char* target) {
        auto* page = NewObject("Page")->Add<GiftCtl>();
        PlayFor(0.1);
        calls.clear();
        // The id contains & and =, which must arrive in the code as %26 and %3D; otherwise part of
        // it would be read as another parameter.
        page->AndroidGetUid("7&b=1");
        page->AndroidGotoShare(target);
        PlayFor(0.5);
        std::erase_if(calls, [](auto& call) { return call.starts_with("GetUmConfigTag"); });
        return calls;
    };
    EXPECT_EQ(ask("1"), (Calls{"weChatShare(2, " + invitation + ", , , , 1)", "CloseShareLoading()"}));
    // An unknown target shares nothing, but the page still gets an answer and can end its waiting.
    EXPECT_EQ(ask("9"), Calls{"CloseShareLoading()"});
    EXPECT_EQ(Scan(**Texture::Decode(ReadFile(invitation).ValueOr(""))), Deployment("page.share") + "?invite=7%26b%3D1");

    Preferences::SetText(MathUserDefaultKey::InviteShareImage, "");
    EXPECT_EQ(ask("0"), Calls{"WebShowLoadError(图片打不开，请检查网络后再试。)"});
    Standin::Stop();
    auto without = ask("0");
    ASSERT_EQ(without.size(), 1u);
    EXPECT_TRUE(without[0].starts_with("WebShowLoadError("));
}

TEST_F(Shares, AWatermarkLiesInItsCornerAndIsTransparentWhereItIsPale) {
    constexpr Color kRed{1, 0, 0, 1}, kBlue{0, 0, 1, 1};
    // The margins below are 2.9 and 3, and 2.9 counts as 2. On a ground of 10 a stamp of 2
    // therefore starts at x = 2 on the left and 10 - 2 - 2 = 6 on the right, at y = 3 below and 10
    // - 2 - 3 = 5 above.
    struct {
        WaterMarkConrner corner;
        int x, y;  // of the stamp's lower left pixel
    } cases[] = {{WaterMarkConrner::uperLeft, 2, 5}, {WaterMarkConrner::uperRight, 6, 5}, {WaterMarkConrner::lowerLeft, 2, 3}, {WaterMarkConrner::lowerRight, 6, 3}};
    for (auto& [corner, x, y] : cases) {
        auto ground = Make<Texture>(10, 10), stamp = Make<Texture>(2, 2);
        ground->Fill(kRed);
        stamp->Fill(kBlue);
        stamp->SetPixel(1, 1, {0, 0, 1, 0});
        stamp->SetPixel(1, 0, {0, 0, 1, 0.4f});
        TextureOverlay(ground, stamp, corner, 2.9f, 3);
        EXPECT_EQ(ground->Pixel(x, y), kBlue);
        EXPECT_EQ(ground->Pixel(x + 1, y + 1), kRed);
        // A plain mix at 0.4 would give 0.6 red and 0.4 blue. The overlay is held to 0.5 and 0.3,
        // so a change to its formula shows here.
        EXPECT_NEAR(ground->Pixel(x + 1, y).r, 0.5, 0.01);
        EXPECT_NEAR(ground->Pixel(x + 1, y).b, 0.3, 0.01);
        EXPECT_EQ(ground->Pixel(x - 1, y), kRed);
        // This corner lies outside the stamp in all four cases, so it must stay red in the new
        // size.
        EXPECT_EQ(ReSetTextureSize(*ground, 20, 5)->Pixel(0, 0), kRed);
    }
}

}  // namespace
