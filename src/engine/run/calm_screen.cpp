#include "engine/run/calm_screen.h"

#include "engine/core/registry.h"
#include "engine/core/time.h"
#include "engine/input/input.h"

SC_CLASS(engine::CalmScreen, engine::Component)

namespace engine {
namespace {

constexpr double kSecondsUntilRest = 20;
Ref<CalmScreen> resting;

}  // namespace

void CalmScreen::OnEnable() { lastTouch = Time::SinceStart(); }

void CalmScreen::OnFrame() {
    if (!Input::Events().empty()) lastTouch = Time::SinceStart();
    resting = Time::SinceStart() - lastTouch > kSecondsUntilRest ? this : nullptr;
}

bool CalmScreen::IsResting() { return resting && resting->IsActiveAndEnabled(); }

}  // namespace engine
