#include <gtest/gtest.h>

#include "../../engine/play.h"
#include "courses/letters/game_controller.h"
#include "courses/letters/samples/letter_sample.h"
#include "courses/letters/small_line_controller.h"
#include "courses/literacy/writing/tracing.h"
#include "courses/pinyin/level_manager.h"
#include "engine/input/input.h"
#include "engine/run/story_step.h"
#include "engine/run/window.h"
#include "engine/scene/scenes.h"

namespace {

class LetterWriting : public testing::Test {
protected:
    void SetUp() override {
        if (!Window::IsOpen()) Window::Open({.visible = false});
        LevelManager::getInstance().LevelId = 1;
    }
    void TearDown() override { World::UnloadScene(); }

    void Open(const std::string& letter) {
        if (bundle) bundle->Unload();
        bundle = LetterBundle(letter, LetterCourse::Pinyin);
        LoadScene("writescene_1");
        Step(3);
    }
    static void Point(InputEvent::What what, Vec2 world) {
        Input::Feed({.what = what, .position = CCWrite::OnScreen(world)});
        Step();
    }
    static PlayerController& Friend() { return *FindComponent<PlayerController>(); }
    static void WaitForFriend() {
        for (int i = 0; i < 600 && !Friend().Waits(); ++i) Step();
        ASSERT_TRUE(Friend().Waits());
    }

private:
    Shared<Bundle> bundle;
};

// Every letter and final that the course teaches to write, by a straight finger and by one that strays.
TEST_F(LetterWriting, AScriptedFingerWritesThemAll) {
    for (auto& letter : Split("b p m f d t n l g k h j q x zh ch sh r z c s y w a o e i u ü ai ei ui ao ou iu ie üe er an en in un ün ang eng ing ong", " "))
        for (auto* finger : {"trace", "trace 0.5"}) {
            Open(letter);
            PlayStoryStep(finger);
            EXPECT_TRUE(GameController::_instance->IsGameOver()) << letter << ", " << finger;
        }
}

}  // namespace
