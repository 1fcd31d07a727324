/*
 * Reads the pointer in each frame and turns a press into a glance and, if the figure's body is hit
 * and nothing covers it, a hop with a giggle. Laugh notes which animation it displaces, and GoOn
 * resumes that one when the skeleton reports the end of the hop. The pupils ease towards the
 * glance and return once its time is up.
 */
#include "anim/ticklish.h"

#include "base/application_util.h"
#include "engine/audio/audio_source.h"
#include "engine/gfx/camera.h"
#include "engine/input/input.h"
#include "engine/input/pointer.h"
#include "engine/scene/resources.h"
#include "engine/skeleton/armature_view.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"

SC_CLASS(Ticklish, Component)

namespace {

constexpr const char* kHop = "cheer";
constexpr float kVolume = 0.7f;
constexpr float kGlanceSeconds = 2.5f, kGlanceSpeed = 12;
constexpr Vec2 kGlance{8, 6};  // how far the pupils go, in units of the drawing

const SceneObject& Root(const SceneObject& object) { return object.Parent() ? Root(*object.Parent()) : object; }

bool IsOfButton(const SceneObject* object) {
    for (; object; object = object->Parent())
        if (object->Get<Pressable>()) return true;
    return false;
}

}  // namespace

void Ticklish::OnStart() {
    figure = Need<ArmatureView>();
    figure->onComplete.Add(this, &Ticklish::GoOn);
}

void Ticklish::OnFrame() {
    if (Input::PointerWentDown()) {
        LookAt(Input::PointerPosition());
        if (IsTapped(Input::PointerPosition())) Laugh();
    }
    secondsOfGlance -= Time::Delta();
    // The clamp keeps a slow frame from overshooting: at 0.1 s the factor would be 1.2, and
    // becomes 1.
    if (auto* pupils = figure->Slot("pupils"))
        pupils->aside = Lerp(pupils->aside, secondsOfGlance > 0 ? glance : Vec2(), Clamp01(kGlanceSpeed * Time::Delta()));
}

Vec2 Ticklish::ToFigure(Vec2 pixel) const {
    auto* canvas = Canvas::Of(*object);
    Camera* camera = canvas ? canvas->ShownBy() : Camera::Main();
    // Without a camera, pixels already count as the figure's coordinates.
    return camera ? camera->ScreenToWorld(pixel) : pixel;
}

bool Ticklish::IsTapped(Vec2 pixel) const {
    auto* body = figure->Slot("body");
    if (!body || !body->WorldBounds().Contains(ToFigure(pixel))) return false;
    auto hit = HitAt(pixel);
    return !hit || (!IsOfButton(hit.object) && IsInFrontOf(*hit.object));
}

// Objects later in the tree are in front.
bool Ticklish::IsInFrontOf(const SceneObject& other) const {
    // The climbs below need a common ancestor, so anything under another root counts as being in
    // front.
    if (&Root(other) != &Root(*object)) return false;
    const SceneObject* mine = object;
    while (!other.IsBelow(*mine->Parent())) mine = mine->Parent();
    const SceneObject* theirs = &other;
    if (theirs == mine->Parent()) return true;
    while (theirs->Parent() != mine->Parent()) theirs = theirs->Parent();
    // Both are now siblings, or the same object if the figure or a part of it was hit. Index 2
    // against our 3 means that we are in front.
    return theirs->SiblingIndex() <= mine->SiblingIndex();
}

void Ticklish::Laugh() {
    // A tap during the hop would otherwise store the hop itself as the animation to resume.
    if (figure->LastAnimation() == kHop && figure->IsPlaying()) return;
    interrupted = figure->LastAnimation();
    interruptedRounds = figure->WantedRounds();
    figure->Play(kHop, 1);
    if (ApplicationUtil::EnablePlayEffectAudio()) PlayOnce(Load<AudioClip>("sounds/giggle"), kVolume, "Giggle");
}

void Ticklish::GoOn(const std::string& ended) {
    if (ended == kHop && !interrupted.empty()) figure->Play(std::exchange(interrupted, {}), interruptedRounds);
}

void Ticklish::LookAt(Vec2 pixel) {
    auto* eyes = figure->Slot("eyes");
    if (!eyes) return;
    Vec2 direction = ToFigure(pixel) - Vec2(eyes->object->Position());
    float length = Distance(direction, {});
    // Each axis has its own reach: a direction of (3, 4) becomes (0.6, 0.8), and then (4.8, 4.8).
    // A tap exactly on the eyes has no direction, and would divide by 0.
    glance = length > 0 ? direction * (1 / length) * kGlance : Vec2();
    secondsOfGlance = kGlanceSeconds;
}
