/*
 * Gives the shell tests a running host without a real phone: the fixture installs itself as the
 * NativeHost and writes down the calls it gets as text. SetUp clears the preferences, chooses a
 * course and opens a first scene; TearDown shuts the world down before it takes the host away and
 * puts the shared course and time scale back. The static helpers open scenes, change the course
 * and look for words on the screen.
 */
#pragma once
#include <gtest/gtest.h>

#include "../engine/play.h"
#include "base/native_host.h"
#include "engine/gfx/camera.h"
#include "engine/io/preferences.h"
#include "engine/scene/scenes.h"
#include "engine/scene/template.h"
#include "engine/ui/text.h"
#include "shell/game_manager.h"
#include "shell/loading_ctrl.h"

// A phone whose host application only records its calls, and a course to begin in.
class WithHost : public testing::Test, public NativeHost {
protected:
    void SetUp() override {
        NativeHost::Install(this);
        Preferences::DeleteAll();
        currentAppType = AppType::Chinese;
        Open("ComingSoonScene");
    }
    void TearDown() override {
        World::Shutdown();
        NativeHost::Install(nullptr);
        currentAppType = AppType::Chinese;
        Time::SetScale(1);
    }
    // Recorded as name(argument, argument), the form tests compare with, and answered with an
    // empty string.
    Value Call(HostTarget, std::string_view method, const std::vector<std::string>& arguments) override {
        calls.push_back(std::string(method) + "(" + Join(arguments, ", ") + ")");
        return std::string();
    }

    static void Open(const std::string& scene) {
        LoadScene(scene);
        // A scene becomes active only while time is played, so a short moment has to pass before a
        // test looks at it.
        PlayFor(0.05);
    }
    static GameManager* Enter(AppType course) {
        currentAppType = course;
        // The course is set first, because the next Instance() call builds the host anew for the
        // course it finds.
        GameManager::DestoryInstance();
        return GameManager::Instance();
    }
    static std::vector<std::string> ShownTexts() {
        std::vector<std::string> texts;
        for (auto* text : FindAll<Text>()) texts.push_back(text->text);
        return texts;
    }
    static bool Shows(const std::string& words) {
        auto texts = ShownTexts();
        return std::find(texts.begin(), texts.end(), words) != texts.end();
    }

    std::vector<std::string> calls;
};
