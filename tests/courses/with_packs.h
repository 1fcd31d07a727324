#pragma once
#include <fmt/format.h>

#include "../account/family.h"
#include "base/deployment.h"
#include "engine/io/files.h"
#include "engine/run/story_step.h"
#include "engine/run/window.h"

// A family whose servers have the packs that the build has made.
class WithPacks : public Family {
protected:
    void SetUp() override {
        if (!Window::IsOpen()) Window::Open({.visible = false});
        Family::SetUp();
        auto packs = std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path() / "packs";
        ASSERT_TRUE(WriteFile(folder + "/deployment.conf", "packs = " + packs.string() + "\n"));
        ReloadDeployment();
    }
    void TearDown() override {
        Family::TearDown();
        ReloadDeployment();
    }

    // The lines of a story.
    static void Play(const std::string& lines) {
        for (auto& line : Split(lines, "\n")) PlayStoryStep(line);
    }
    // Drags from a place on one thing to a place on another, both measured from the middles.
    static void Drag(const SceneObject& thing, Vec2 from, const SceneObject& goal, Vec2 to) {
        Vec2 start = thing.ToWorld(from), end = goal.ToWorld(to);
        Play(fmt::format("drag {:.0f},{:.0f} {:.0f},{:.0f}", start.x, start.y, end.x, end.y));
    }
};
