/*
 * Pushes SDL events into the queue and steps the world to see how mouse, fingers, focus and the
 * computer's clock reach the game. Mouse and touch share one pointer, and much here is about who
 * holds it: when another input takes it over, the old press is released in one step and the new
 * one begins in a later one. The last two tests check where the picture lies in a window and when
 * the game follows a jump of the clock.
 */
#include <SDL.h>
#include <gtest/gtest.h>

#include "engine/gfx/screen.h"
#include "engine/input/input.h"
#include "engine/prelude.h"
#include "engine/run/window.h"
#include "engine/run/window_events.h"

class FocusWatcher : public Component {
public:
    // Adds a word for each change, so a loss and a return in one go read "away back ".
    void OnAppFocus(bool hasFocus) override { told += hasFocus ? "back " : "away "; }
    std::string told;
};
SC_CLASS(FocusWatcher, Component)

namespace {

// The event starts out zeroed, so fields that fill leaves alone are 0. SDL copies it into its
// queue, so the local variable may go.
void Push(uint32_t type, auto fill) {
    SDL_Event event{};
    event.type = type;
    fill(event);
    SDL_PushEvent(&event);
}
// SDL gives the place of a finger as a part of the window from 0 to 1, counted from the upper
// left.
void Touch(uint32_t type, SDL_FingerID finger, float x, float y) {
    Push(type, [=](SDL_Event& e) {
        e.tfinger.fingerId = finger;
        e.tfinger.x = x;
        e.tfinger.y = y;
    });
}
void Step() {
    // Events are taken first, so the step that follows already sees them.
    TakeWindowEvents();
    World::StepBeforeDrawing(kStepSeconds);
    World::StepAfterDrawing();
}

TEST(WindowEvents, MouseAndFirstFingerAreOnePointerCountedFromTheLowerLeft) {
    SDL_InitSubSystem(SDL_INIT_EVENTS);
    float width = float(Screen::Width()), height = float(Screen::Height());
    Push(SDL_MOUSEBUTTONDOWN, [](SDL_Event& e) {
        e.button.button = SDL_BUTTON_LEFT;
        e.button.x = 30;
        e.button.y = 40;
    });
    Step();
    EXPECT_TRUE(Input::PointerWentDown());
    EXPECT_EQ(Input::PointerPosition(), Vec2(30, height - 40));
    Push(SDL_MOUSEBUTTONUP, [](SDL_Event& e) { e.button.button = SDL_BUTTON_LEFT; });
    Step();
    EXPECT_FALSE(Input::PointerIsHeld());

    Touch(SDL_FINGERDOWN, 7, 0.5f, 0.25f);
    // Goes down and up in the corner within one step, so both the press and the place of the first
    // finger are at stake.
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
    // Finger 9 is never lifted here: the loss of focus has to end its press, and the next finger
    // must still be heard.
    Push(SDL_WINDOWEVENT, [](SDL_Event& e) { e.window.event = SDL_WINDOWEVENT_FOCUS_LOST; });
    Step();
    EXPECT_TRUE(Input::PointerWentUp()) << "its end goes to another window";
    EXPECT_FALSE(World::HasFocus());
    // No event says that the focus is back; the touch alone has to bring it.
    Touch(SDL_FINGERDOWN, 10, 0.5f, 0.5f);
    Step();
    EXPECT_TRUE(Input::PointerWentDown());
    EXPECT_TRUE(World::HasFocus()) << "somebody plays";
    Touch(SDL_FINGERUP, 10, 0.5f, 0.5f);
    Push(SDL_WINDOWEVENT, [](SDL_Event& e) { e.window.event = SDL_WINDOWEVENT_FOCUS_GAINED; });
    Step();
}

TEST(WindowEvents, AHandThatHoldsATabletLeavesThePointerToTheNextFinger) {
    struct {
        const char* what;
        Vec2 from, to;
        bool rests;
    } cases[] = {{"a thumb holds the tablet", {0.02f, 0.5f}, {0.02f, 0.5f}, true},
                 {"an arm lies on its lower edge", {0.3f, 0.98f}, {0.3f, 0.98f}, true},
                 {"and slides along it", {0.3f, 0.98f}, {0.4f, 0.98f}, true},
                 {"a finger drags, and the palm comes down", {0, 0.5f}, {0.2f, 0.5f}, false},
                 {"a finger holds a button", {0.3f, 0.5f}, {0.3f, 0.5f}, false}};
    for (auto& c : cases) {
        SCOPED_TRACE(c.what);
        Touch(SDL_FINGERDOWN, 1, c.from.x, c.from.y);
        Step();
        if (c.to != c.from) Touch(SDL_FINGERMOTION, 1, c.to.x, c.to.y);
        // Holds on for seventy steps, so the first finger has had time to be taken for a resting
        // one.
        for (int i = 0; i < 70; ++i) Step();
        Touch(SDL_FINGERDOWN, 2, 0.5f, 0.5f);
        // Taking over the pointer needs more than one step, as the old press is released before
        // the new one begins.
        for (int i = 0; i < 3; ++i) Step();
        EXPECT_TRUE(Input::PointerIsHeld());
        EXPECT_FLOAT_EQ(Input::PointerPosition().x, float(Screen::Width()) * (c.rests ? 0.5f : c.to.x));
        // Lifts the finger that doesn't own the pointer first, which must change nothing; then its
        // owner ends the press.
        Touch(SDL_FINGERUP, c.rests ? 1 : 2, c.to.x, c.to.y);
        Step();
        EXPECT_TRUE(Input::PointerIsHeld());
        Touch(SDL_FINGERUP, c.rests ? 2 : 1, 0.5f, 0.5f);
        Step();
        EXPECT_FALSE(Input::PointerIsHeld());
    }
}

TEST(WindowEvents, AHeldPointerIsReleasedBeforeAnotherPresses) {
    auto mouse = [](uint32_t type, int x, uint8_t button = SDL_BUTTON_LEFT) {
        Push(type, [=](SDL_Event& e) {
            e.button.button = button;
            e.button.x = x;
        });
    };
    float middle = float(Screen::Width()) / 2;
    mouse(SDL_MOUSEBUTTONDOWN, 30);
    Step();
    Touch(SDL_FINGERDOWN, 20, 0.5f, 0.5f);
    Step();
    EXPECT_TRUE(Input::PointerWentUp()) << "a finger comes while a mouse button is down";
    // The pointer belongs to the finger by now, so the mouse may neither move it nor delay the
    // press.
    Push(SDL_MOUSEMOTION, [](SDL_Event& e) { e.motion.x = 40; });
    Step();
    EXPECT_TRUE(Input::PointerWentDown());
    EXPECT_FLOAT_EQ(Input::PointerPosition().x, middle) << "it doesn't jump to the mouse";
    // Finger 20 gets no event of its own, so the mouse button going up has to end the press.
    mouse(SDL_MOUSEBUTTONUP, 40);
    Step();
    EXPECT_TRUE(Input::PointerWentUp()) << "nobody may tell when that finger is lifted";

    Touch(SDL_FINGERDOWN, 21, 0.5f, 0.5f);
    Step();
    EXPECT_TRUE(Input::PointerWentDown());
    mouse(SDL_MOUSEBUTTONDOWN, 50);
    Step();
    EXPECT_TRUE(Input::PointerWentUp()) << "the other way round";
    // The mouse has taken over, so lifting the finger must not end the press that now belongs to
    // the button.
    Touch(SDL_FINGERUP, 21, 0.5f, 0.5f);
    Step();
    EXPECT_TRUE(Input::PointerIsHeld());
    EXPECT_FLOAT_EQ(Input::PointerPosition().x, 50);
    mouse(SDL_MOUSEBUTTONUP, 50);
    Step();
    EXPECT_FALSE(Input::PointerIsHeld());

    // A right click while the finger is down ends its press too. Finger 22 is never reported as
    // lifted, yet it must not keep finger 23 from being heard.
    Touch(SDL_FINGERDOWN, 22, 0.5f, 0.5f);
    mouse(SDL_MOUSEBUTTONDOWN, 60, SDL_BUTTON_RIGHT);
    mouse(SDL_MOUSEBUTTONUP, 60, SDL_BUTTON_RIGHT);
    Step();
    EXPECT_FALSE(Input::PointerIsHeld());
    Touch(SDL_FINGERDOWN, 23, 0.5f, 0.5f);
    Step();
    EXPECT_TRUE(Input::PointerWentDown()) << "the next finger is heard";
    Touch(SDL_FINGERUP, 23, 0.5f, 0.5f);
    Step();

    Touch(SDL_FINGERDOWN, 24, 0.5f, 0.5f);
    // Loss and return arrive in the same step as the touch, so neither a press that waits for its
    // turn nor one under way may be left after three steps.
    Push(SDL_WINDOWEVENT, [](SDL_Event& e) { e.window.event = SDL_WINDOWEVENT_FOCUS_LOST; });
    Push(SDL_WINDOWEVENT, [](SDL_Event& e) { e.window.event = SDL_WINDOWEVENT_FOCUS_GAINED; });
    for (int i = 0; i < 3; ++i) Step();
    EXPECT_FALSE(Input::PointerIsHeld()) << "the window is left in the same moment";
}

// The picture keeps its own shape in every window, and a tap lands on what shows below the finger.
TEST(Windows, ShowThePictureInItsOwnShape) {
    Vec2 shape{1280, 720};
    // The smaller of the two scales decides, and the rest is shared between both sides. For 1024
    // by 768 that is 0.8, so the picture is 576 high with 96 below it. Fractions are cut off: 1366
    // by 768 gives a width of 1365.33, which becomes 1365.
    struct { const char* what; Vec2 window; Rect place; } cases[] = {
        {"the same shape", {2560, 1440}, {0, 0, 2560, 1440}},
        {"higher", {1024, 768}, {0, 96, 1024, 576}},
        {"wider", {3440, 1440}, {440, 0, 2560, 1440}},
        {"a small laptop", {1366, 768}, {0, 0, 1365, 768}},
        {"turned", {720, 1280}, {0, 437, 720, 405}},
    };
    for (auto& c : cases) {
        SCOPED_TRACE(c.what);
        auto place = Window::PlaceOf(shape, c.window);
        EXPECT_EQ(place, c.place);
        for (Vec2 point : {Vec2(0, 0), Vec2(320, 180), Vec2(1280, 720)}) {
            Vec2 inWindow = place.Min() + point * (place.width / shape.x);
            // ToScreen takes y from the top of the window, while PlaceOf counts from the bottom.
            // The point 320, 180 lies at 256, 240 in the window of 1024 by 768 and is passed as
            // 256, 528. Half a pixel is allowed for the fractions cut off above.
            Vec2 back = Window::ToScreen({inWindow.x, c.window.y - inWindow.y}, c.window, shape);
            EXPECT_LT(Distance(back, point), 0.5f);
        }
    }
}

TEST(Clock, FollowsThatOfTheComputer) {
    auto* watcher = NewObject("Watcher")->Add<FocusWatcher>();
    double now = Time::Wall();
    // A small difference is ignored and 5 seconds are taken over in silence. Eight hours ahead or
    // a day back also look to the components like leaving the game and returning.
    struct { const char* what; double ahead; bool isTaken; const char* told; } cases[] = {
        {"the usual difference", 0.3, false, ""},
        {"steps that weren't made up", 5, true, ""},
        {"a night with the lid closed", 8 * 3600, true, "away back "},
        {"set back by a person", -86400, true, "away back "},
    };
    for (auto& c : cases) {
        SCOPED_TRACE(c.what);
        watcher->told.clear();
        // Starts each case from the same time, as the one before may have moved the clock.
        Time::SetWall(now);
        FollowClock(now + c.ahead);
        EXPECT_NEAR(Time::Wall(), c.isTaken ? now + c.ahead : now, 0.01);
        EXPECT_EQ(watcher->told, c.told);
    }
    // Puts the clock back after the last case, which has set it a day behind.
    Time::SetWall(now);
    Destroy(watcher->object);
}

}  // namespace
