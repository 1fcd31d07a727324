#include "engine/run/window_events.h"

#include <SDL.h>

#include <algorithm>
#include <cmath>
#include <optional>

#include "engine/audio/mixer.h"
#include "engine/core/time.h"
#include "engine/core/world.h"
#include "engine/gfx/screen.h"
#include "engine/input/input.h"
#include "engine/run/window.h"

namespace engine {
namespace {

using What = InputEvent::What;

bool IsAtEdge(Vec2 place) {
    constexpr float kEdge = 0.06f;
    float x = place.x / float(Screen::Width()), y = place.y / float(Screen::Height());
    return std::min({x, 1 - x, y, 1 - y}) < kEdge;
}

struct Finger {
    SDL_FingerID id;
    Vec2 place;  // where it rests, apart from a twitch
    double since = Time::SinceStart();
    bool isAtEdge = IsAtEdge(place);  // ever since it came down

    void Move(Vec2 to) {
        constexpr float kTwitch = 30;
        if (Distance(to, place) > kTwitch) *this = {id, to, Time::SinceStart(), isAtEdge && IsAtEdge(to)};
    }
    // True for a thumb that holds the tablet, or the arm of a child that writes, which slides at times. It may lie on
    // the black margin beside the picture.
    bool Rests() const { return isAtEdge && Time::SinceStart() - since > 1; }
};
std::optional<Finger> firstFinger;
bool isHeld = false;  // by finger or mouse, even if no step has seen it yet

Vec2 FromTopLeft(float x, float y) { return Window::ToScreen({x, y}, Window::Size(), {float(Screen::Width()), float(Screen::Height())}); }

std::optional<Key> ToKey(SDL_Keycode code) {
    if (code >= SDLK_0 && code <= SDLK_9) return Key(int(Key::Digit0) + code - SDLK_0);
    if (code >= SDLK_KP_1 && code <= SDLK_KP_9) return Key(int(Key::Digit1) + code - SDLK_KP_1);
    switch (code) {
        case SDLK_SPACE: return Key::Space;
        case SDLK_KP_0: return Key::Digit0;
        case SDLK_ESCAPE:
        case SDLK_AC_BACK: return Key::Back;
        case SDLK_RETURN:
        case SDLK_KP_ENTER: return Key::Enter;
        case SDLK_BACKSPACE: return Key::Backspace;
        case SDLK_DELETE: return Key::Delete;
        case SDLK_LEFT: return Key::Left;
        case SDLK_RIGHT: return Key::Right;
        case SDLK_HOME: return Key::Home;
        case SDLK_END: return Key::End;
        case SDLK_TAB: return Key::Tab;
        default: return {};
    }
}

void Point(What what, Vec2 place) {
    if (what != What::PointerMove) isHeld = what == What::PointerDown;
    if (what == What::PointerDown) World::TellFocus(true);  // without a window manager, nothing else reports the focus
    Input::Feed({what, place});
}

// Ends the press, for when the release can't be seen, such as over another window. It counts as released outside the
// screen, where it taps and drops nothing.
void LetGo() {
    firstFinger.reset();
    if (isHeld) Point(What::PointerUp, {-1, -1});
}

// The first finger is the pointer until it is lifted; others are ignored. But if it only rests at the edge, as when it
// holds the tablet, the next finger takes over. Any finger takes over from the mouse.
void TakeFinger(const SDL_TouchFingerEvent& finger, What what) {
    Vec2 size = Window::Size(), place = FromTopLeft(finger.x * size.x, finger.y * size.y);
    if (what == What::PointerDown && (!firstFinger || firstFinger->Rests())) {
        LetGo();
        firstFinger = Finger{finger.fingerId, place};
    }
    if (!firstFinger || firstFinger->id != finger.fingerId) return;
    firstFinger->Move(place);
    if (what == What::PointerUp) firstFinger.reset();
    Point(what, place);
}

// Any mouse button ends a finger's press: X may report nothing more about that finger then, not even its release.
void TakeButton(const SDL_MouseButtonEvent& event, What what) {
    bool isLeft = event.button == SDL_BUTTON_LEFT, isPress = what == What::PointerDown;
    if (firstFinger || (isLeft && isPress)) LetGo();
    if (isLeft && isPress != isHeld) Point(what, FromTopLeft(float(event.x), float(event.y)));
}

void Paste() {
    std::unique_ptr<char, decltype(&SDL_free)> text(SDL_GetClipboardText(), SDL_free);
    if (text && *text) Input::Feed({What::Text, {}, {}, text.get()});
}

void TakeKey(const SDL_KeyboardEvent& event, What what) {
    if (what == What::KeyDown && event.keysym.sym == SDLK_v && (event.keysym.mod & KMOD_CTRL)) return Paste();
    if (what == What::KeyDown && event.keysym.sym == SDLK_F11 && !event.repeat) return Window::SwitchFullScreen();
    auto key = ToKey(event.keysym.sym);
    bool worksOn = key == Key::Backspace || key == Key::Delete || key == Key::Left || key == Key::Right;  // repeats while held
    if (key && (!event.repeat || worksOn)) Input::Feed({what, {}, *key});
}

void TakeWindowChange(const SDL_WindowEvent& event) {
    switch (event.event) {
        case SDL_WINDOWEVENT_FOCUS_GAINED: return World::TellFocus(true);
        case SDL_WINDOWEVENT_FOCUS_LOST:
        case SDL_WINDOWEVENT_MINIMIZED:
            LetGo();
            return World::TellFocus(false);
        case SDL_WINDOWEVENT_SIZE_CHANGED: return Window::TakeSize();
        case SDL_WINDOWEVENT_EXPOSED: return Window::Show();  // an unchanged picture isn't shown again otherwise
        default: return;
    }
}

void Take(const SDL_Event& event) {
    switch (event.type) {
        case SDL_QUIT: return Window::Quit();
        case SDL_AUDIODEVICEREMOVED:
            if (!event.adevice.iscapture) Speakers::Lose(event.adevice.which);
            return;
        case SDL_WINDOWEVENT: return TakeWindowChange(event.window);
        case SDL_FINGERDOWN: return TakeFinger(event.tfinger, What::PointerDown);
        case SDL_FINGERMOTION: return TakeFinger(event.tfinger, What::PointerMove);
        case SDL_FINGERUP: return TakeFinger(event.tfinger, What::PointerUp);
        case SDL_KEYDOWN: return TakeKey(event.key, What::KeyDown);
        case SDL_KEYUP: return TakeKey(event.key, What::KeyUp);
        case SDL_TEXTINPUT: return Input::Feed({What::Text, {}, {}, event.text.text});
        case SDL_TEXTEDITING: return Input::Feed({What::Composing, {}, {}, event.edit.text});
        case SDL_TEXTEDITING_EXT:
            Input::Feed({What::Composing, {}, {}, event.editExt.text});
            return SDL_free(event.editExt.text);
        case SDL_MOUSEWHEEL: return Input::Feed({What::Wheel, {event.wheel.preciseX, event.wheel.preciseY}});
        case SDL_MOUSEMOTION:  // the mouse rests while a finger is down
            if (!firstFinger) Point(What::PointerMove, FromTopLeft(float(event.motion.x), float(event.motion.y)));
            return;
        case SDL_MOUSEBUTTONDOWN: return TakeButton(event.button, What::PointerDown);
        case SDL_MOUSEBUTTONUP: return TakeButton(event.button, What::PointerUp);
        default: return;
    }
}

}  // namespace

void TakeWindowEvents() {
    for (SDL_Event event; SDL_PollEvent(&event);) Take(event);
}

void WaitForWindowEvents(double seconds) { SDL_WaitEventTimeout(nullptr, int(std::ceil(seconds * 1000))); }

}  // namespace engine
