#include <gtest/gtest.h>
#include <malloc.h>

#include <filesystem>

#include "../engine/play.h"
#include "account/accounts.h"
#include "app/start/splash.h"
#include "base/app_const.h"
#include "base/course.h"
#include "base/deployment.h"
#include "base/path_helper.h"
#include "base/preference_keys.h"
#include "content/async_image.h"
#include "courses/pinyin/level_list.h"
#include "engine/io/files.h"
#include "engine/io/preferences.h"
#include "engine/run/folders.h"
#include "engine/run/story_step.h"
#include "engine/run/window.h"
#include "engine/scene/scenes.h"
#include "host/desktop_host.h"
#include "shell/services.h"
#include "standin/standin.h"

namespace {

// The whole program, with a family that has agreed to everything.
struct WholeProgram : testing::Test {
    DesktopHost host;

    void SetUp() override {
        if (!Window::IsOpen()) Window::Open({.visible = false});
        Preferences::DeleteAll();
        // The packs lie next to the folder of the test program: /a/bin/tests leads to /a/packs.
        auto packs = std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path() / "packs";
        ASSERT_TRUE(WriteFile(ServerSettings(), "packs = " + packs.string() + "\n"));
        ReloadDeployment();
        std::filesystem::remove(Folders::Persistent() + "/standin.db");  // what earlier runs left in it would count as memory
        Preferences::SetInt(UserDefaultKey::ProtocolIndex, 1);
        currentAppType = AppType::Chinese;
        LoadAppConstants();
        OpenAccounts();
        Standin::Start();
        LoadScene(FirstScene());
        PlayFor(0.1);
    }
    void TearDown() override {
        LevelResources::removeAll();  // the child may have opened a pack
        World::Shutdown();
        Standin::Stop();
        Preferences::DeleteAll();  // nobody stays logged in
        currentAppType = AppType::Chinese;
        // Removed before the reload, so that the deployment no longer reads the packs folder of
        // this test.
        std::filesystem::remove(ServerSettings());
        ReloadDeployment();
    }
    static std::string ServerSettings() { return Folders::Persistent() + "/deployment.conf"; }
    // Gathers the messages of kind Assert and above, one to a line, and clears the log. An empty
    // text means there were none.
    static std::string Errors() {
        std::string errors;
        for (auto& entry : RecentLog())
            if (entry.kind >= LogKind::Assert) errors += entry.text + " " + entry.cause + "\n";
        ForgetRecentLog();
        return errors;
    }
};

TEST_F(WholeProgram, AChildMayTapAnywhere) {
    EXPECT_NO_THROW(PlayStoryStep("romp 7 10 min"));
    // Errors that were only logged don't throw, so the log is checked as well.
    EXPECT_EQ(Errors(), "");
}

// With these pictures, the screen looks right the next day, even without a network.
TEST_F(WholeProgram, TheFirstVisitToPinyinBringsThePicturesOfItsFirstLevel) {
    // Pictures from an earlier run would let the test pass without any download.
    ASSERT_TRUE(DeleteTree(PathHelperSpell::GetSaveDirectory()));
    Preferences::SetInt(UserDefaultKey::MainNewScenePageIndex, 2);
    PlayStoryStep("open MainNewScene");
    PlayStoryStep("tap Page2/btnCourse");
    PlayFor(6);
    auto& levels = LevelListService::getInstance();
    ASSERT_TRUE(levels.GetInfo(2)) << "the list has come after them";
    auto* pictures = AsyncImageBehaviourSpell::GetInstance();
    EXPECT_TRUE(FileExists(pictures->GetPath() + pictures->GetFileName(levels.GetInfo(1)->PinyinImage)));
}

TEST_F(WholeProgram, GoingToAndFroTakesNoMoreMemory) {
    // Visits all five courses in each round and returns the bytes that malloc has handed out and
    // not got back.
    auto usedAfter = [](int rounds) {
        for (int i = 0; i < rounds; ++i)
            for (auto* page : {"1", "2", "3", "4", "5"}) {
                Preferences::SetInt(UserDefaultKey::MainNewScenePageIndex, page[0] - '0');
                PlayStoryStep("open MainNewScene");
                PlayStoryStep(std::string("tap Page") + page + "/btnCourse");
                PlayFor(6);
                // A tap that opened nothing would make the measurement worthless.
                EXPECT_NE(ActiveSceneName(), "MainNewScene") << page;
            }
        // Stored messages take memory too and would look like a leak.
        ForgetRecentLog();
        return double(mallinfo2().uordblks);
    };
    // Caches may still fill up in the first rounds. A leak shows in every one.
    int tries = 4;
    double least = 1e9;
    // After five rounds to warm up, it measures the growth over five more, up to four times, and
    // keeps the smallest. It stops as soon as one stays within 100,000 bytes, about 4,000 for each
    // visit to a course. Growth that happens just once is thus forgiven.
    for (double before = usedAfter(5), now; least > 100e3 && tries-- > 0; before = now) least = std::min(least, (now = usedAfter(5)) - before);
    EXPECT_LT(least, 100e3);
}

}  // namespace
