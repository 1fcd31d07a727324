#pragma once
#include <string>

#include "engine/base/math.h"

namespace engine {

struct WindowOptions {
    int width = 1280, height = 720;
    std::string title, icon;   // the icon is a file in assets/
    bool visible = true;       // false: draws into memory and needs no display
    bool fitsDesktop = false;  // as large as the desktop allows, in this shape
};

// The program's only window. The scene is drawn into a picture and copied to the window, so that a test reads exactly
// what a person sees. Screens are laid out for the size that the window is opened with (`Screen::Width`); the picture
// keeps that shape and has as many pixels as the window has room for.
class Window {
public:
    static void Open(const WindowOptions&);
    static bool IsOpen();
    static bool IsVisible();    // people see it
    static bool IsMinimised();
    static bool DrawsInSoftware();  // without a graphics card
    static void SetSize(int width, int height);  // of the picture; only without a visible window
    static void Draw();         // draws the scene, and shows it in the window if it has changed
    static void Show();         // copies the last picture to the window
    static void ShowChanges();  // copies only what has changed since then
    static void TakeSize();     // adapts the picture to the window's new size
    static void SwitchFullScreen();
    static Vec2 Size();         // in the units of its events

    // The place of a picture of this shape in a window: in the middle, as large as possible.
    static Rect PlaceOf(Vec2 shape, Vec2 window);
    // Converts a point of the window, counted from its upper left, into a point of the screen.
    static Vec2 ToScreen(Vec2 point, Vec2 window, Vec2 shape);

    static void Tell(const std::string& sentence);  // in a message box of the desktop, which can only show Latin letters
    static bool IsClosed();      // somebody has closed it; it may still be held open
    static bool WantsToClose();  // it is closed, and nothing holds it open any more
    static void Quit();

    // Keeps a closed window open, for up to five seconds, while somebody's work is being saved.
    class HeldOpen {
    public:
        HeldOpen() { ++count; }
        HeldOpen(const HeldOpen&) = delete;
        ~HeldOpen() { --count; }

    private:
        friend Window;
        static inline int count = 0;
    };

    // Starts text input, with an input method if people use one; its list of words appears beside `field` (in pixels).
    static void StartTyping(Rect field);
    static void StopTyping();
};

// Plays one step by the program's own clock: waits for pending replies and background work, moves time on, runs the
// scene, draws. Without `draw`, the picture is still drawn as soon as something reads it.
void PlayStep(double seconds, bool draw = true);

// Follows the system's clock, which goes on while the computer sleeps and jumps when people set it. After a jump of more
// than a minute, components hear that the window lost the focus and got it back: a night with the lid closed isn't played.
void FollowClock(double wall);

// Runs in real time until the window is closed: 60 steps a second, drawing when there is time; fewer while nobody is there.
void RunLoop();

// The pace of the loop: fewer pictures without a graphics card, and the longer nothing happens (see calm.h); fewer
// steps on a resting screen.
struct LoopPace {
    double step = 1.0 / 60;  // seconds
    int stepsPerPicture = 1;
};
LoopPace PaceNow();

}  // namespace engine
