#include <gtest/gtest.h>

#include <filesystem>

#include "engine/prelude.h"
#include "engine/run/folders.h"
#include "host/desktop_host.h"

// One test may end while a game pauses.
struct TimeRuns : testing::EmptyTestEventListener {
    void OnTestStart(const testing::TestInfo&) override { Time::SetScale(1); }
};

int main(int argc, char** argv) {
    testing::InitGoogleTest(&argc, argv);
    BuildTypes();
    auto folder = std::filesystem::temp_directory_path() / "mokala-tests";  // never the user's own data
    std::filesystem::remove_all(folder);  // an earlier run may have left packs that have changed since
    Folders::SetPersistent(folder);
    DesktopHost host;
    testing::UnitTest::GetInstance()->listeners().Append(new TimeRuns);
    return RUN_ALL_TESTS();
}
