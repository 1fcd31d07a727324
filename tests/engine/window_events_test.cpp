#include <SDL.h>
#include <gtest/gtest.h>

#include "engine/gfx/screen.h"
#include "engine/input/input.h"
#include "engine/prelude.h"
#include "engine/run/window_events.h"

namespace {

void Push(uint32_t type, auto fill) {
    SDL_Event event{};
    event.type = type;
    fill(event);
    SDL_PushEvent(&event);
}
void Touch(uint32_t type, SDL_FingerID finger, float x, float y) {
    Push(type, [=](SDL_Event& e) { e.tfinger.fingerId = finger, e.tfinger.x = x, e.tfinger.y = y; });
}
void Step() {
    TakeWindowEvents();
    World::StepBeforeDrawing(kStepSeconds);
    World::StepAfterDrawing();
}

TEST(WindowEvents, MouseAndFirstFingerAreOnePointerCountedFromTheLowerLeft) {
    SDL_InitSubSystem(SDL_INIT_EVENTS);
    float width = float(Screen::Width()), height = float(Screen::Height());
    Push(SDL_MOUSEBUTTONDOWN, [](SDL_Event& e) { e.button.button = SDL_BUTTON_LEFT, e.button.x = 30, e.button.y = 40; });
    Step();
    EXPECT_TRUE(Input::PointerWentDown());
    EXPECT_EQ(Input::PointerPosition(), Vec2(30, height - 40));
    Push(SDL_MOUSEBUTTONUP, [](SDL_Event& e) { e.button.button = SDL_BUTTON_LEFT; });
    Step();
    EXPECT_FALSE(Input::PointerIsHeld());

    Touch(SDL_FINGERDOWN, 7, 0.5f, 0.25f);
    Touch(SDL_FINGERDOWN, 8, 0, 0);
    Touch(SDL_FINGERUP, 8, 0, 0);
    Step();
    EXPECT_TRUE(Input::PointerIsHeld()) << "a second finger changes nothing";
    EXPECT_EQ(Input::PointerPosition(), Vec2(width / 2, height * 0.75f));
    Touch(SDL_FINGERUP, 7, 0.5f, 0.25f);
    Step();
    EXPECT_TRUE(Input::PointerWentUp());

    Touch(SDL_FINGERDOWN, 9, 0.5f, 0.5f);
    Step();
    Push(SDL_WINDOWEVENT, [](SDL_Event& e) { e.window.event = SDL_WINDOWEVENT_FOCUS_LOST; });
    Step();
    EXPECT_TRUE(Input::PointerWentUp()) << "its end goes to another window";
    Touch(SDL_FINGERDOWN, 10, 0.5f, 0.5f);
    Step();
    EXPECT_TRUE(Input::PointerWentDown());
    Touch(SDL_FINGERUP, 10, 0.5f, 0.5f);
    Push(SDL_WINDOWEVENT, [](SDL_Event& e) { e.window.event = SDL_WINDOWEVENT_FOCUS_GAINED; });
    Step();
}

}  // namespace
