/*
 * Remembers when input last came, counting the moment of enabling as a touch. The static query
 * asks the instance enabled last, through `shown`, and gives 0 unless that one is active.
 */
#include "engine/run/calm_screen.h"

#include "engine/core/registry.h"
#include "engine/core/time.h"
#include "engine/input/input.h"

SC_CLASS(engine::CalmScreen, engine::Component)

namespace engine {
namespace {

Ref<CalmScreen> shown;

}  // namespace

void CalmScreen::OnEnable() {
    lastTouch = Time::SinceStart();
    shown = this;
}

void CalmScreen::OnFrame() {
    if (!Input::Events().empty()) lastTouch = Time::SinceStart();
}

double CalmScreen::SecondsUntouched() {
    return shown && shown->IsActiveAndEnabled() ? Time::SinceStart() - shown->lastTouch : 0;
}

}  // namespace engine
