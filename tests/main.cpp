#include <gtest/gtest.h>

#include <ctime>
#include <filesystem>

#include "engine/net/http.h"
#include "engine/prelude.h"
#include "engine/run/folders.h"
#include "engine/run/window.h"
#include "host/desktop_host.h"
#include "shell/services.h"

// Resets what tests share. The one before may have ended in any course, in the middle of a level, while a game was paused,
// without a network, on another day or after filming, and may have left things in the scene.
struct FreshStart : testing::EmptyTestEventListener {
    void OnTestStart(const testing::TestInfo&) override {
        World::Shutdown();
        Time::SetScale(1);
        Time::SetWall(double(std::time(nullptr)));
        currentAppType = AppType::Chinese;
        LevelSession::LevelId = 0;
        Network::SetReachability(Reach::Local);
        if (Window::IsOpen()) Window::SetSize(1280, 720);
    }
};

int main(int argc, char** argv) {
    testing::InitGoogleTest(&argc, argv);
    BuildTypes();
    auto folder = std::filesystem::temp_directory_path() / "mokala-tests";  // never the user's own data
    std::filesystem::remove_all(folder);  // an earlier run may have left packs that have changed since
    Folders::SetPersistent(folder);
    DesktopHost host;
    testing::UnitTest::GetInstance()->listeners().Append(new FreshStart);
    return RUN_ALL_TESTS();
}
