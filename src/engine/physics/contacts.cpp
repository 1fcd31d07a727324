/*
 * A tick moves the bodies, looks for touching outlines and compares the pairs with those begun
 * earlier, which tells ended, entered and staying ones apart. `Begun` is the memory between ticks:
 * a pair goes in just before its enter is told and comes out before its exit is. Two further hooks
 * end pairs with a collider that is being removed, or that is off at the end of the frame. Pairs
 * are stored with the lower handle first, so that each has one entry, but told in scene order.
 */
#include <set>

#include "engine/core/messages.h"
#include "engine/core/world.h"
#include "engine/physics/body.h"
#include "engine/physics/polygon.h"

// Finds the colliders that touch, once a step, and reports it to their components.

namespace engine {

namespace {

constexpr float kMargin = 0.01f;  // an object that was pushed out of a box still touches it

using Pair = std::pair<Ref<Collider>, Ref<Collider>>;
struct ByHandle {
    bool operator()(const Pair& a, const Pair& b) const {
        return std::pair(a.first.GetHandle(), a.second.GetHandle()) < std::pair(b.first.GetHandle(), b.second.GetHandle());
    }
};
using Pairs = std::set<Pair, ByHandle>;

Pairs& Begun() {
    static auto* pairs = new Pairs;
    return *pairs;
}

Pair MakePair(Collider* a, Collider* b) {
    return a->GetHandle() < b->GetHandle() ? Pair(a, b) : Pair(b, a);
}

enum class Moment { Enter, Stay, Exit };

bool Hears(const Component& c, Moment moment) {
    if (!(c.Hooks() & kContactHook)) return false;
    // A hidden or disabled component still hears that a contact is over, unless it was destroyed.
    return c.IsActiveAndEnabled() || (moment == Moment::Exit && !c.IsLeaving());
}

void Tell(Moment moment, const Ref<Collider>& own, const Ref<Collider>& other) {
    if (!own || !other) return;
    Contact contact{own, other, other->object, own->isTrigger || other->isTrigger};
    // Gathered before anyone is told, since a handler may add or destroy components. The check in
    // the loop below skips those that are gone by then.
    std::vector<Ref<Component>> listeners;
    for (auto* c : own->object->Components())
        if (Hears(*c, moment)) listeners.push_back(c);
    for (auto& c : listeners) {
        if (!c) continue;
        GuardHook(*c, "contact", [&] {
            if (moment == Moment::Enter) c->OnContactEnter(contact);
            else if (moment == Moment::Stay) c->OnContactStay(contact);
            else c->OnContactExit(contact);
        });
    }
}
void TellBoth(Moment moment, const Pair& pair) {
    Tell(moment, pair.first, pair.second);
    Tell(moment, pair.second, pair.first);
}

// Objects that come first in the scene are told first.
void SortBySceneOrder(std::vector<Pair>& pairs) {
    auto place = [](const Ref<Collider>& c) { return c ? c->object->SceneOrder() : 0; };
    for (auto& pair : pairs)
        if (place(pair.first) > place(pair.second)) std::swap(pair.first, pair.second);
    std::stable_sort(pairs.begin(), pairs.end(), [&](auto& a, auto& b) {
        return std::pair(place(a.first), place(a.second)) < std::pair(place(b.first), place(b.second));
    });
}

// Takes the pairs out first, since a handler may call this again.
template <class F> void End(F hasEnded) {
    std::vector<Pair> ended;
    for (auto& pair : Begun())
        if (hasEnded(pair)) ended.push_back(pair);
    // Must come before the sort, which may swap the sides of a pair so that the set no longer
    // finds it.
    for (auto& pair : ended) Begun().erase(pair);
    SortBySceneOrder(ended);
    for (auto& pair : ended) TellBoth(Moment::Exit, pair);
}

Body* EnabledBody(const SceneObject& object) {
    auto* body = object.Get<Body>();
    return body && body->IsEnabled() ? body : nullptr;
}

struct Shape {
    Collider* collider;
    Body* body;
    std::vector<Vec2> outline;
    bool hasChanged;
    Rect reach;

    explicit Shape(Collider* c) : collider(c), body(EnabledBody(*c->object)), outline(c->WorldShape()) {
        bool sweeps = body && body->sweeps;
        // A sweeping body counts as changed even at rest, since its outline shrinks back in the
        // tick after a move.
        hasChanged = sweeps || outline != c->lastShape;
        if (hasChanged) {
            // This replaces the stored outline, so a `Shape` may be built only once per collider
            // in a tick; a second one would see no change.
            auto before = std::exchange(c->lastShape, outline);
            // A box that went from x 0..1 to 5..6 at the same height gets an outline from 0 to 6,
            // and so meets one at 3.
            if (sweeps) {
                outline.insert(outline.end(), before.begin(), before.end());
                outline = ConvexHull(std::move(outline));
            }
        }
        Rect b = BoundsOf(outline);
        // Both sides are grown, so this is only a first sieve: boxes 0.015 apart overlap here, but
        // `Touches` turns them down.
        reach = {b.x - kMargin, b.y - kMargin, b.width + 2 * kMargin, b.height + 2 * kMargin};
    }
    bool Touches(const Shape& o) const {
        return collider->dimension == o.collider->dimension && collider->object != o.collider->object &&
               AreCloserThan(outline, o.outline, kMargin);
    }
};

Pairs FindTouching() {
    std::vector<Shape> shapes;
    for (auto* c : Collider::Active())
        if (!c->IsGone()) shapes.emplace_back(c);
    std::sort(shapes.begin(), shapes.end(), [](auto& a, auto& b) { return a.reach.x < b.reach.x; });
    Pairs touching;
    for (size_t i = 0; i < shapes.size(); ++i) {
        auto& a = shapes[i];
        // The shapes are sorted by their left edges, so the first that starts past the right edge
        // of `a` ends the search: if `a` reaches from 0 to 2, one that starts at 3 and all after
        // it are skipped.
        for (size_t k = i + 1; k < shapes.size() && shapes[k].reach.x <= a.reach.Right(); ++k) {
            auto& b = shapes[k];
            if (!a.reach.Overlaps(b.reach)) continue;
            auto pair = MakePair(a.collider, b.collider);
            bool didTouch = Begun().contains(pair);
            // A pair in which nothing changed keeps its last answer. Otherwise a body is needed to
            // begin a contact, but not to keep it. `Body::OnEnable` clears the last outlines, so a
            // body that is turned on gets its pairs tested even at rest.
            bool touches = a.hasChanged || b.hasChanged ? (a.body || b.body || didTouch) && a.Touches(b) : didTouch;
            if (touches) touching.insert(pair);
        }
    }
    return touching;
}

void MoveBodies() {
    for (auto* body : Body::Active())
        if (body->velocity != Vec2() && !body->IsGone())
            body->object->SetPosition(body->object->Position() + Vec3(body->velocity * Time::Delta()));
}

// Reports all exits before the enters.
void Tick() {
    // Without a body no contact can begin, and with none begun none can end.
    if (Body::Active().empty() && Begun().empty()) return;
    MoveBodies();
    Pairs touching = FindTouching();
    std::vector<Pair> entered, staying;
    for (auto& pair : touching) (Begun().contains(pair) ? staying : entered).push_back(pair);
    SortBySceneOrder(entered);
    SortBySceneOrder(staying);
    // If a side was destroyed, the contact ends at the end of the frame, when both sides can be read.
    End([&](const Pair& pair) { return pair.first && pair.second && !touching.contains(pair); });
    for (auto& pair : entered) {
        if (!pair.first || !pair.second) continue;
        // The pair is made again because the sort may have swapped its sides. It is stored before
        // anyone is told, so that an `End` called by a handler finds it.
        Begun().insert(MakePair(pair.first, pair.second));
        TellBoth(Moment::Enter, pair);
    }
    for (auto& pair : staying) TellBoth(Moment::Stay, pair);
}

StepHook tick(Phase::Contacts, &Tick);
StepHook destroyed(Phase::BeforeRemoval, [] {
    auto isLeaving = [](const Ref<Collider>& c) { return !c || c->IsLeaving(); };
    End([&](const Pair& pair) { return isLeaving(pair.first) || isLeaving(pair.second); });
});
// Ends the contacts of colliders hidden or disabled in this frame, before another scene is loaded.
void EndHidden() {
    auto isOff = [](const Ref<Collider>& c) { return !c || !c->IsActiveAndEnabled(); };
    End([&](const Pair& pair) { return isOff(pair.first) || isOff(pair.second); });
}
StepHook hidden(Phase::EndOfFrame, &EndHidden, -100);

}  // namespace
}  // namespace engine
