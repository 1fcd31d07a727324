/*
 * Points the persistent folder, the preferences and the course paths at an empty directory for
 * each test, and restores the former folder afterwards.
 */
#pragma once
#include <gtest/gtest.h>

#include <unistd.h>

#include <filesystem>

#include "../engine/play.h"
#include "base/file_util.h"
#include "base/path_helper.h"
#include "engine/io/files.h"
#include "engine/io/preferences.h"
#include "engine/run/folders.h"

// A device on which nothing has been stored yet.
class FreshDevice : public testing::Test {
protected:
    // The process id keeps test programs that run side by side apart.
    std::string folder = testing::TempDir() + "device-" + std::to_string(getpid());

    void SetUp() override {
        std::filesystem::remove_all(folder);
        std::filesystem::create_directories(folder);
        Folders::SetPersistent(folder);
        Preferences::Reload();
        for (auto course : {AppType::Chinese, AppType::English, AppType::Math, AppType::Spell})
            PathHelper::InitPath(CourseOf(course));
    }
    void TearDown() override {
        // Shutdown and saving come before the folder is removed and switched back, so late writes
        // don't end up in the former one.
        World::Shutdown();
        Preferences::Save();
        std::filesystem::remove_all(folder);
        Folders::SetPersistent(before);
        Preferences::Reload();
    }
    // The program ends and starts again.
    void Restart() { World::Shutdown(); }

private:
    std::string before = Folders::Persistent();
};
