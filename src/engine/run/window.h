#pragma once
#include <string>

#include "engine/base/math.h"

namespace engine {

struct WindowOptions {
    int width = 1280, height = 720;
    std::string title;
    bool visible = true;       // false: draws into memory and needs no display
    bool fitsDesktop = false;  // as large as the desktop allows, in this shape
};

// The program's one window. The scene is drawn into a picture of ours and copied to the window, so that what a test
// reads is what a person sees. Screens are laid out for the size that the window is opened with (`Screen::Width`); the picture
// keeps that shape and takes as many pixels as the window has room for.
class Window {
public:
    static void Open(const WindowOptions&);
    static bool IsOpen();
    static bool IsVisible();    // people see it
    static bool IsMinimised();
    static bool DrawsInSoftware();  // no graphics card helps
    static void SetSize(int width, int height);  // of the picture; only without a visible window
    static void Draw();         // draws the scene, and brings it into the window when it has changed
    static void Show();         // brings the picture that was drawn last into the window
    static void ShowChanges();  // only what has changed since then
    static void TakeSize();     // people have made the window larger or smaller
    static void SwitchFullScreen();
    static Vec2 Size();         // in the units of its events

    // Where a picture of some shape lies in a window: in the middle, as large as it can be.
    static Rect PlaceOf(Vec2 shape, Vec2 window);
    // The point of the screen that shows at this point of the window, which is counted from its upper left.
    static Vec2 ToScreen(Vec2 point, Vec2 window, Vec2 shape);

    static void Tell(const std::string& sentence);  // in a box of the desktop, which knows Latin letters only
    static bool IsClosed();      // by somebody; it may still be held open
    static bool WantsToClose();  // as soon as nobody holds it open
    static void Quit();

    // Somebody's work is being kept: while one of these exists, a closed window stays for up to some seconds.
    class HeldOpen {
    public:
        HeldOpen() { ++count; }
        HeldOpen(const HeldOpen&) = delete;
        ~HeldOpen() { --count; }

    private:
        friend Window;
        static inline int count = 0;
    };

    // Lets people type, with an input method if they use one; its list of words appears beside `field` (in pixels).
    static void StartTyping(Rect field);
    static void StopTyping();
};

// Plays one step on a given clock: waits for the replies and the work that are on their way, moves time on, runs the
// scene, draws. Without drawing, whoever reads the screen still gets it as it is then.
void PlayStep(double seconds, bool draw = true);

// Follows the system's clock, which goes on while the computer sleeps and moves when people set it. A jump of more than a minute
// is told like a window that lost the focus and got it back: a night with the lid closed isn't played.
void FollowClock(double wall);

// Runs by the real clock until the window is closed: 60 steps a second, drawing when there is time. While nobody is there, it
// takes its time.
void RunLoop();

// How it goes on: fewer pictures without a graphics card, and the longer nothing happens (see calm.h); fewer steps on a
// screen that rests.
struct LoopPace {
    double step = 1.0 / 60;  // seconds
    int stepsPerPicture = 1;
};
LoopPace PaceNow();

}  // namespace engine
