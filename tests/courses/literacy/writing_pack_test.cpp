/*
 * Builds a pack with two writing scenes, runs the pack tool on it and checks which files come out.
 */
#include <gtest/gtest.h>

#include <filesystem>

#include "courses/literacy/writing/write_pack.h"
#include "engine/prelude.h"
#include "engine/run/folders.h"

// What the builder writes passes the same checks as every other pack.
TEST(WritePack, IsAPackAsItStands) {
    auto folder = std::filesystem::path(Folders::Persistent()) / "write_pack";
    MakeWritePack("人", folder / "pack");
    MakeWritePack("口", folder / "pack", "writescene_2");
    // The tool is found from the running test: a test at build/tests/run leads to build/pack.
    auto tool = std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path() / "pack";
    auto call = "'" + tool.string() + "' --unpacked '" + (folder / "pack").string() + "' '" + (folder / "out").string() + "'";
    ASSERT_EQ(std::system(call.c_str()), 0);
    for (auto* file : {"writescene_1", "writescene_2", "writeresources"}) EXPECT_TRUE(std::filesystem::exists(folder / "out/resource_android" / file));
    EXPECT_TRUE(std::filesystem::exists(folder / "out/ARPHICPL.TXT"));
    EXPECT_THROW(MakeWritePack("A", folder / "none"), std::exception);
}
