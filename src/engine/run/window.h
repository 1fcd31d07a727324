#pragma once
#include <string>

#include "engine/base/math.h"

namespace engine {

struct WindowOptions {
    int width = 1280, height = 720;
    std::string title;
    bool visible = true;  // false: draws into memory and needs no display
};

// The program's one window. The scene is drawn into a picture of ours and copied to the window, so that what a test
// reads is what a person sees.
class Window {
public:
    static void Open(const WindowOptions&);
    static bool IsOpen();
    static bool IsVisible();    // people see it
    static bool DrawsInSoftware();  // no graphics card helps
    static void SetSize(int width, int height);  // of the picture; only without a visible window
    static void Draw();         // draws the scene, and brings it into the window when it has changed
    static void Show();         // brings the picture that was drawn last into the window
    static bool WantsToClose();
    static void Quit();

    // Lets people type, with an input method if they use one; its list of words appears beside `field` (in pixels).
    static void StartTyping(Rect field);
    static void StopTyping();
};

// Plays one step on a given clock: waits for the replies and the work that are on their way, moves time on, runs the
// scene, draws. Without drawing, whoever reads the screen still gets it as it is then.
void PlayStep(double seconds, bool draw = true);

// Runs by the real clock until the window is closed: 60 steps a second, drawing when there is time.
void RunLoop();

// One picture for so many steps: fewer pictures without a graphics card, and where nothing happens (see calm_screen.h).
int StepsPerPicture();

}  // namespace engine
