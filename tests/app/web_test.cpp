/*
 * Covers the web pages shown inside the program and the news line that runs across the screen.
 * Pages are checked for the address they build, for who may close them, and for their return when
 * the program regains focus. The news line is checked by letting it run and watching the counter
 * it shares with the rest of the program. Each test hangs what it spawns on a canvas of its own.
 */
#include "../account/family.h"
#include "app/web/text_scroll.h"
#include "app/web/web_screens.h"
#include "base/application_util.h"
#include "engine/run/story_step.h"
#include "engine/ui/canvas.h"

namespace {

struct AppPages : Family {
    static SceneObject* Sheet() {
        auto* sheet = NewObject("Sheet");
        sheet->Add<Canvas>();
        return sheet;
    }
};

TEST_F(AppPages, AreOpenedWithTheirParameters) {
    auto* pages = Spawn("Prefabs/Common/ShowH5", Sheet())->Get<ShowH5Controller>();
    using Map = std::map<std::string, std::string>;
    // Parameters with an empty name or an empty value are left out, and spaces are removed from
    // both the address and the values. The map sorts by name, so p comes before q. With no
    // parameters the question mark still stays.
    struct {
        const char* address;
        Map parameters;
        const char* opened;
    } const rows[] = {{"a.html", {{"p", "1"}, {"q", ""}, {"", "2"}}, "a.html?p=1"},
                      {"a.html", {}, "a.html?"},
                      {"a b.html", {{"p", "1 2"}, {"q", "3"}}, "ab.html?p=12&q=3"}};
    for (auto& row : rows) {
        pages->ShowH5(row.address, row.parameters);
        EXPECT_EQ(pages->h5WebView->Address(), row.opened);
    }
    pages->CloseH5();
    int missing = 0;
    pages->errorCallBack = [&] { ++missing; };
    // An empty address is reported once in each form of the call, with parameters and without, and
    // no page opens.
    pages->ShowH5("", Map{{"p", "1"}});
    pages->ShowH5("");
    EXPECT_EQ(missing, 2);
    EXPECT_FALSE(pages->isShowH5);
}

TEST_F(AppPages, ComeBackWithTheProgramUnlessTheyWereClosed) {
    auto* pages = Spawn("Prefabs/Common/ShowH5", Sheet())->Get<ShowH5Controller>();
    int asked = 0;
    // Refuses the first time it is asked and agrees from the second on.
    pages->ShowH5(MathAppConst::ChinesXinxiUrl, {}, [&](WebView*) { return ++asked > 1; });
    EXPECT_TRUE(pages->loadingGo->IsActive());
    PlayFor(1);
    EXPECT_FALSE(pages->loadingGo->IsActive());

    World::TellFocus(false);
    PlayFor(0.1);
    // Losing focus drops the page, and getting it back opens the same address again.
    EXPECT_FALSE(pages->h5WebView);
    World::TellFocus(true);
    PlayFor(1);
    ASSERT_TRUE(pages->h5WebView);
    EXPECT_EQ(pages->h5WebView->Address(), MathAppConst::ChinesXinxiUrl);

    PlayStoryStep("tap Bar/btnClose");  // whoever opened the page refuses at first
    PlayFor(0.1);
    EXPECT_TRUE(pages->h5WebView);
    PlayStoryStep("tap Bar/btnClose");
    // After a real close, the same change of focus must bring nothing back.
    World::TellFocus(false);
    World::TellFocus(true);
    PlayFor(0.1);
    EXPECT_FALSE(pages->h5WebView);
}

TEST_F(AppPages, NewsRunThroughTwiceAndAreCounted) {
    // Sets how often the news have been seen and starts the line. The counters are static, so each
    // run has to set them anew.
    auto run = [](const std::string& news, int seen) {
        ApplicationUtil::hornData = news;
        ApplicationUtil::hornServiceCount = seen;
        ApplicationUtil::hornCount = 0;
        return Spawn("Prefabs/Common/Announcement", Sheet());
    };
    EXPECT_FALSE(run("", 0)->IsActive());
    std::string longNews;
    for (int i = 0; i < 20; ++i) longNews += "新的故事来啦！";
    // A long and a short text keep to the same times: the first pass is counted within 24 seconds
    // and the second within 47, after which the line hides.
    for (auto& news : {longNews, std::string("你好")}) {
        Standin::BehaveWell();
        auto* bar = run(news, 3);
        PlayFor(24);
        EXPECT_EQ(ApplicationUtil::hornServiceCount, 4);
        EXPECT_TRUE(bar->IsActive());
        PlayFor(23);
        EXPECT_EQ(ApplicationUtil::hornServiceCount, 5);
        EXPECT_FALSE(bar->IsActive());
        EXPECT_NE(Join(Standin::AskedPaths(), "; ").find("v1/announcement/read"), std::string::npos);
    }
    auto* bar = run(longNews, 10);  // already shown often enough
    // Longer than the two passes above took. With a count of 10 the line keeps running and counts
    // no further.
    PlayFor(48);
    EXPECT_TRUE(bar->IsActive());
    EXPECT_EQ(ApplicationUtil::hornServiceCount, 10);
}

}  // namespace
