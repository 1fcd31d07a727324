/*
 * Hangs each window below a canvas object of its own, so that sorting order, survival across
 * scenes and closing apply to the whole window.
 */
#include "host/host_window.h"

#include "engine/scene/template.h"
#include "engine/ui/canvas.h"

namespace {
constexpr int kInFront = 29000;  // of the app's own canvases
}

SceneObject* OpenHostWindow(std::string_view templatePath, int order) {
    auto* screen = NewObject("HostWindow");
    screen->Add<Canvas>()->sortingOrder = kInFront + order;
    KeepAcrossScenes(screen);
    auto* window = Spawn(templatePath, screen);
    // "native/Notice" gives "Notice"; a path without a slash stays whole, since npos + 1 is 0.
    window->name = templatePath.substr(templatePath.rfind('/') + 1);
    return window;
}

void CloseHostWindow(SceneObject* window, double secondsFromNow) {
    if (!window) return;
    if (secondsFromNow > 0) Destroy(window->Root(), secondsFromNow);
    else Destroy(window->Root());
}
