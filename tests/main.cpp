#include <gtest/gtest.h>

#include <filesystem>

#include "engine/prelude.h"
#include "engine/run/folders.h"

int main(int argc, char** argv) {
    testing::InitGoogleTest(&argc, argv);
    BuildTypes();
    Folders::SetPersistent(std::filesystem::temp_directory_path() / "mokala-tests");  // never the user's own data
    return RUN_ALL_TESTS();
}
