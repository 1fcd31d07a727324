/*
 * Lets small things grow along a stroke, be collected in order, and shrink away again. The
 * controller picks a list by index and gives it a scale; the list shows its things one after
 * another, links each to the one before, then unlocks them all and tells the game. From then on
 * each thing answers contacts by itself and reports to the game when it begins to hide. Growing
 * and shrinking are one animation, whose direction comes from m_IsShowing.
 */
#include "courses/letters/pickups.h"

#include "courses/letters/game_controller.h"
#include "engine/gfx/sprite_view.h"

SC_CLASS(PickupThing, Component, ShowActionTarget, IsTriggerEnabledForShow, Show, Hide, IsTrigger)
SC_CLASS(ListOfPickupThing, Component, Scale, Count, ShowThings, HideThings)
SC_CLASS(PickupThingsController, Component, m_Scale, shadowPosition, ShowByIndex, Hide, Count)

namespace {

constexpr float kGrowth = 2.5f, kNearlyThere = 0.05f;  // full growths a second
constexpr double kBetweenThings = 0.1;

// Replaces the sprite of a part from the old layout with a smaller copy, which has the sorting order `order`.
void ReplaceBySmall(SceneObject& part, int order, const Vec3* place) {
    // Has to come before the copy becomes the first sibling, or Child(0) would be the copy.
    if (auto* first = part.Child(0)) first->SetLocalScale(kSmallScale);
    auto* sprite = part.Get<SpriteView>();
    if (!sprite) return;
    sprite->SetEnabled(false);
    auto* copy = NewObject("bg");
    copy->SetParent(&part);
    copy->SetAsFirstSibling();
    auto* picture = copy->Add<SpriteView>();
    picture->sprite = sprite->sprite;
    picture->sortingOrder = order;
    copy->SetLocalScale(kSmallScale);
    if (place) copy->SetLocalPosition(*place);
}

}  // namespace

// ---------- One

void PickupThing::OnStart() { object->SetLocalScale(0); }

void PickupThing::Show(PickupThing* lastThing) {
    if (m_IsShowing) return;
    m_IsStartAction = true;
    m_LastThing = lastThing;
}

void PickupThing::Hide() {
    // Does nothing before the thing has fully appeared or after it has shrunk away.
    if (!m_IsShowing) return;
    m_IsStartAction = true;
    PlayOnce(GameController::_instance->PickupSound());
    GameController::_instance->PickupThingHidden();
}

void PickupThing::OnFrame() {
    if (m_IsStartAction) {
        m_ActionTime += kGrowth * Time::Delta();
        Vec3 from = m_IsShowing ? ShowActionTarget : Vec3(), to = m_IsShowing ? Vec3() : ShowActionTarget;
        Vec3 scale = Lerp(from, to, Clamp01(m_ActionTime));
        // With a target of (1, 1, 1) the distance left is about 1.73 * (1 - m_ActionTime), so the
        // scale snaps to its end at about 0.97, after some 0.39 seconds.
        bool isThere = Distance(scale, to) <= kNearlyThere;
        object->SetLocalScale(isThere ? to : scale);
        if (isThere) {
            m_ActionTime = 0;
            m_IsStartAction = false;
            // Flips only at the end, since it gives the direction until then.
            m_IsShowing = !m_IsShowing;
        }
    }
    Need<Collider>()->SetEnabled(GameController::_instance->IsTouchEnabled);
}

void PickupThing::OnContactEnter(const Contact& contact) {
    if (m_IsTrigger || !IsTriggerEnabledForShow || contact.otherObject->tag != "Player") return;
    // The first thing has none before it.
    if (m_LastThing && !m_LastThing->IsTrigger()) return;
    m_IsTrigger = true;
    Hide();
}

// ---------- All

std::vector<Ref<PickupThing>> ListOfPickupThing::Things() const {
    auto things = object->GetAllBelow<PickupThing>(false);
    return {things.begin(), things.end()};
}

Task<> ListOfPickupThing::ShowThings() {
    Ref<PickupThing> last;
    for (auto& thing : Things()) {
        thing->ShowActionTarget = Scale;
        thing->Show(last.Get());
        last = thing;
        co_await Seconds(kBetweenThings);
    }
    // Unlocked together, so that nothing is collected while later things have yet to start
    // growing.
    for (auto& thing : Things()) thing->IsTriggerEnabledForShow = true;
    GameController::_instance->PickupThingsShowOverEvent();
}

Task<> ListOfPickupThing::HideThings() {
    for (auto& thing : Things()) {
        thing->Hide();
        co_await NextFrame();
    }
}

void PickupThingsController::ShowByIndex(int index) {
    m_CurrentIndex = index;
    // Set before the start, because ShowThings copies it to its things.
    Current().Scale = m_Scale;
    Current().Start(Current().ShowThings());
}
void PickupThingsController::Hide() { Current().Start(Current().HideThings()); }

void PickupThingsController::OnStart() {
    if (!GameController::_instance->HasNewLayout()) return;
    for (auto& root : World::Roots()) {
        auto has = [&](std::string_view part) { return root->name.find(part) != root->name.npos; };
        // "WriteBackground" has no underscore after it, so it falls through to the shadow's
        // branch.
        if (root->name == "Background" || has("Background_")) ReplaceBySmall(*root, 1, nullptr);
        else if (root->name == "WriteBackground" || has("Shadow")) ReplaceBySmall(*root, -1, &shadowPosition);
        else if (has("OtherThing")) root->SetLocalScale(kSmallScale);
    }
}
