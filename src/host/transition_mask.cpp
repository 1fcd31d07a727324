/*
 * Fades one mask window in and out, and tells the host when a fade has reached its end. Showing
 * and removing share `mask` and `fading`: each stops the running fade before it starts its own, so
 * a fade that is cut short sends no message.
 */
#include "host/transition_mask.h"

#include "engine/ui/graphic.h"
#include "host/desktop_host.h"
#include "host/host_window.h"

namespace {

constexpr float kFadeSeconds = 0.3f;
constexpr int kOrder = 100;  // above a native video that ends below it

Ref<SceneObject> mask;
TaskHandle fading;

Task<> FadeTo(Ref<CanvasGroup> group, float to) {
    // Starting from the present value lets a fade that replaces another go on without a jump.
    float from = group->alpha;
    for (float passed = 0; passed < kFadeSeconds; passed += Time::RealDelta()) {
        group->alpha = Lerp(from, to, passed / kFadeSeconds);
        co_await NextFrame();
    }
    group->alpha = to;
}

Task<> Cover(DesktopHost* host, Ref<CanvasGroup> group) {
    co_await FadeTo(group, 1);
    host->Tell("GameManagerSpell.FinishShowTransitionCallback|FinishShowTransitionCallback");
}
Task<> Uncover(DesktopHost* host, Ref<CanvasGroup> group) {
    co_await FadeTo(group, 0);
    host->Tell("GameManagerSpell.FinishHideTransitionCallback|FinishHideTransitionCallback");
    CloseHostWindow(group->object);
}

}  // namespace

void ShowMask(DesktopHost& host, const Texts&) {
    // A removal that went on would close the window that is now wanted again.
    fading.Stop();
    if (!mask) mask = OpenHostWindow("native/TransitionMask", kOrder);
    auto* group = mask->Need<CanvasGroup>();
    fading = StartTask(*group, Cover(&host, group));
}

void RemoveMask(DesktopHost& host, const Texts&) {
    if (!mask) return;
    fading.Stop();
    auto* group = mask->Need<CanvasGroup>();
    fading = StartTask(*group, Uncover(&host, group));
}
