/*
 * Holds the tree of scene objects with their components and takes it through each frame. Objects
 * are linked in asleep and then woken; a queued component gets its OnStart in RunStarts and joins
 * the lists of the frame hooks it has. Destroying only marks an object or component as gone;
 * FinishDestructions later runs the last hooks, takes the trees apart and frees the memory. A
 * frame is StepBeforeDrawing followed by StepAfterDrawing, and both work on the one WorldState
 * that W() returns.
 */
#include "engine/core/world.h"

#include <unordered_map>

#include "engine/base/text.h"
#include "engine/core/messages.h"
#include "engine/core/workers.h"

namespace engine {

struct WorldState {
    // The owning lists of the trees' tops: unloading a scene destroys `sceneRoots`, while
    // `keptRoots` stay until Shutdown.
    std::vector<Shared<SceneObject>> sceneRoots, keptRoots;
    // Weak references to detached trees, for FindComponentsInTemplates; they keep nothing in
    // memory.
    std::vector<Ref<SceneObject>> templates;
    std::string sceneName;
    std::vector<Component*> frames, lates, ticks;  // those that have started; purged before memory is freed
    std::vector<Ref<Component>> starts;
    std::vector<Shared<Object>> destroyed;  // marked as gone in this frame, hooks still to run
    std::vector<Shared<Object>> finished;   // hooks have run, memory to be freed at the end of the frame
    int sceneNumber = 0;
    // Goes up with changes to the tree, so two equal readings mean that nothing was added, moved
    // or destroyed in between.
    uint64_t treeVersion = 1;
    bool countDirty = true;  // objects have come or changed places
    bool listsDirty = true;  // components have started, or objects changed places
    bool unloading = false, hasFocus = true;

    template <class F> static void ForEachComponent(SceneObject& o, F f) {
        for (size_t i = 0; i < o.components.size(); ++i) f(*o.components[i].Peek());
        for (size_t i = 0; i < o.children.size(); ++i) ForEachComponent(*o.children[i].Peek(), f);
    }
    static void SetLife(SceneObject& o, Object::Life life);
    static void TakeApart(SceneObject& o, std::vector<Shared<Object>>& memory);
    static void RemoveFromObject(Component& component);
    void TellOfEndingContacts();
    static int CountOrder(SceneObject& o, int next);
    static bool Before(const Component* a, const Component* b);
};

namespace {

WorldState& W() {
    static auto* world = new WorldState;
    return *world;
}

struct HookRow {
    Phase phase;
    int order;
    void (*action)();
};
// Created on first use, because a StepHook may be a global in another file and be constructed
// before the globals here.
std::vector<HookRow>& StepHooks() {
    static auto* hooks = new std::vector<HookRow>;
    return *hooks;
}
void RunHooks(Phase phase) {
    for (auto& hook : StepHooks())
        if (hook.phase == phase) Guarded("step", hook.action);
}

// The count is taken once, so a component that joins the list meanwhile waits for the next pass.
// The checks are made just before each call, since an earlier hook may have disabled or destroyed
// the component. Its pointer is still valid then: `destroyed` or `finished` holds it until the
// lists are purged.
template <class F> void Each(std::vector<Component*>& list, const char* hook, F call) {
    for (size_t i = 0, count = list.size(); i < count; ++i) {
        auto* component = list[i];
        if (!component->IsActiveAndEnabled() || component->IsGone()) continue;
        GuardHook(*component, hook, [&] { call(*component); });
    }
}

}  // namespace

StepHook::StepHook(Phase phase, void (*action)(), int order) {
    auto& hooks = StepHooks();
    // Inserts before the first hook with a higher order, so hooks of equal order run in the order
    // of their registration: a new 0 among 0, 0, 5 becomes the third.
    auto after = std::find_if(hooks.begin(), hooks.end(), [&](auto& h) { return h.order > order; });
    hooks.insert(after, {phase, order, action});
}

// ---------- Order

int WorldState::CountOrder(SceneObject& o, int next) {
    // Numbers a parent before its children and returns the next free number. A root with two
    // children takes 0, 1 and 2, and the next root starts at 3.
    o.sceneOrder = next++;
    for (auto& child : o.children) next = CountOrder(*child.Peek(), next);
    return next;
}
bool WorldState::Before(const Component* a, const Component* b) {
    // The type's order decides first, then the object's place in the tree, then the component's
    // place on its object. So a type of order -1 runs before one of order 0 even if it sits deeper
    // in the tree.
    int x = a->Type().order, y = b->Type().order;
    if (x != y) return x < y;
    x = a->object->sceneOrder;
    y = b->object->sceneOrder;
    return x != y ? x < y : a->place < b->place;
}

void World::TreeChanged() { ++W().treeVersion; }
void World::OrderChanged() {
    W().countDirty = W().listsDirty = true;
    TreeChanged();
}
uint64_t World::TreeVersion() { return W().treeVersion; }
// Layout hooks may change the tree, so the numbers are brought up to date after them.
void World::LayOutNow() {
    RunHooks(Phase::Layout);
    RefreshOrder();
}
void World::RefreshOrder() {
    if (!std::exchange(W().countDirty, false)) return;
    int next = 0;
    for (auto* roots : {&W().sceneRoots, &W().keptRoots})
        for (auto& root : *roots) next = WorldState::CountOrder(*root.Peek(), next);
}
void World::SortLists() {
    // The comparison reads `sceneOrder`, so the numbers have to be current before the sort.
    RefreshOrder();
    if (!std::exchange(W().listsDirty, false)) return;
    for (auto* list : {&W().frames, &W().lates, &W().ticks}) std::stable_sort(list->begin(), list->end(), &WorldState::Before);
}

// ---------- A step

void World::QueueStart(Component& component) {
    component.queuedForStart = true;
    // A weak reference: a component that is destroyed before its start simply drops out.
    W().starts.push_back(&component);
}

void World::RunStarts() {
    // An OnStart may create components that need a start too; they form the next round. After 100
    // rounds the rest stays queued for the next call, so components that keep creating others
    // can't hang the frame.
    for (int round = 0; !W().starts.empty() && round < 100; ++round) {
        // Repeated in each round, as the previous one may have added or moved objects.
        RefreshOrder();
        auto batch = std::move(W().starts);
        W().starts.clear();
        // Must come before the sort, which dereferences each entry.
        std::erase_if(batch, [](auto& c) { return !c; });
        std::stable_sort(batch.begin(), batch.end(), [](auto& a, auto& b) { return WorldState::Before(a, b); });
        for (auto& ref : batch) {
            // Asked again here, since an OnStart earlier in this batch may have destroyed it.
            Component* c = ref;
            if (!c) continue;
            // Cleared even if the component turns out to be disabled: the flag says only that it
            // is in the queue, which it has now left.
            c->queuedForStart = false;
            if (!c->on || c->started) continue;
            c->started = true;
            GuardHook(*c, "OnStart", [&] { c->OnStart(); });
            // It may have destroyed itself in OnStart and must not enter the lists then.
            if (c->IsGone()) continue;
            auto hooks = c->Hooks();
            if (hooks & kFrameHook) W().frames.push_back(c);
            if (hooks & kLateFrameHook) W().lates.push_back(c);
            if (hooks & kTickHook) W().ticks.push_back(c);
            W().listsDirty = true;
        }
    }
}

void World::StepBeforeDrawing(double seconds) {
    // Comes first, because the hooks, timers and tasks below read the new time.
    Time::Advance(seconds);
    RunHooks(Phase::Input);
    RunMainQueue();
    RunHooks(Phase::Pointer);
    RunStarts();
    SortLists();
    if (Time::Scale() > 0) {
        RunHooks(Phase::Contacts);
        // One tick for each sixtieth of a second, rounded, and at least one: 0.05 seconds give 3
        // ticks, 0.004 give 1. A tick that sets the scale to 0 ends the loop.
        for (long left = std::max(1L, std::lround(seconds / kStepSeconds)); left > 0 && Time::Scale() > 0; --left)
            Each(W().ticks, "OnTick", [](Component& c) { c.OnTick(); });
    }
    Each(W().frames, "OnFrame", [](Component& c) { c.OnFrame(); });
    // Runs after OnFrame, so a task sees what the components did in this frame, and OnLateFrame
    // sees what both did.
    TaskRunner::Step(false);
    RunHooks(Phase::Animate);
    Each(W().lates, "OnLateFrame", [](Component& c) { c.OnLateFrame(); });
    // Components created since the first call get their OnStart before layout and drawing; their
    // first OnFrame comes in the next step.
    RunStarts();
    RunHooks(Phase::Layout);
    RefreshOrder();
}

void World::StepAfterDrawing() {
    // End-of-frame tasks go first, so that what they destroy is still finished in this frame.
    TaskRunner::Step(true);
    FinishDestructions();
    RunHooks(Phase::EndOfFrame);
}

// ---------- Making

SceneObject* World::NewSleeping(std::string name, SceneObject* parent) {
    // Owned from the start: if CheckRoomFor throws, the object is freed and the tree is unchanged.
    Shared<SceneObject> object = new SceneObject(std::move(name));
    if (parent) parent->CheckRoomFor(*object);
    object->parent = parent;
    if (parent && parent->HasRect()) object->rect = std::make_unique<UiRect>();
    (parent ? parent->children : W().sceneRoots).push_back(object);
    // The hook lists needn't be sorted again: the object goes behind its siblings, which shifts
    // numbers but leaves existing objects in the same order relative to each other.
    W().countDirty = true;
    TreeChanged();
    // Under a parent that is already marked as gone, the new object counts as gone too.
    if (parent) object->life = parent->life;
    return object.Peek();
}

Component* World::AddSleeping(SceneObject& object, const TypeInfo& type) {
    if (!type.create || !type.Is(typeid(Component))) throw std::logic_error(type.name + " isn't a component that can be created");
    Shared<Component> component = static_cast<Component*>(type.create(type));
    SetType(*component, type);
    component->object = &object;
    // One more than the last place, not the number of components: if 1 was removed from 0, 1, 2,
    // the next is 3, while the count would give 2 a second time.
    component->place = object.components.empty() ? 0 : object.components.back().Peek()->place + 1;
    object.components.push_back(component);
    if (component->NeedsRect() && !object.rect) object.rect = std::make_unique<UiRect>();
    component->life = object.life;
    TreeChanged();
    return component.Peek();
}

void World::Wake(const std::vector<SceneObject*>& tops) {
    auto setAwake = [](auto& self, SceneObject& o) -> void {
        o.awake = true;
        for (auto& child : o.children) self(self, *child.Peek());
    };
    // Marks the whole of all the trees before the refresh, which thus never meets a half-woken
    // one.
    for (auto* top : tops) setAwake(setAwake, *top);
    SceneObject::RefreshActive(tops);
}

SceneObject* NewObject(std::string name, SceneObject* parent) {
    auto* object = World::NewSleeping(std::move(name), parent);
    World::Wake(*object);
    return object;
}

Shared<SceneObject> World::Detach(SceneObject& object) {
    // Taken before the object leaves its siblings, whose list may hold the last reference.
    // Afterwards the caller's result is what keeps the tree in memory.
    Shared<SceneObject> keep = &object;
    std::erase_if(object.Siblings(), [&](auto& o) { return o.Peek() == &object; });
    object.parent = nullptr;
    std::erase_if(W().templates, [](auto& o) { return !o; });
    W().templates.push_back(&object);
    return keep;
}

// ---------- Copying

namespace {

using Twins = std::unordered_map<const Object*, Object*>;

// The value with every reference into the original tree replaced by its twin in the copy.
Value Translated(const Value& v, const Twins& twins) {
    // A reference to something outside the copied tree has no twin and stays as it is. Lists and
    // maps are rebuilt at every depth, so that the original and the copy don't share them.
    if (auto* handle = v.As<Handle>()) {
        auto twin = twins.find(FromHandle(*handle));
        return twin == twins.end() ? v : Value(twin->second);
    }
    if (auto* list = v.As<std::shared_ptr<ValueList>>()) {
        auto copy = std::make_shared<ValueList>();
        for (auto& e : **list) copy->push_back(Translated(e, twins));
        return copy;
    }
    if (auto* map = v.As<std::shared_ptr<ValueMap>>()) {
        auto copy = std::make_shared<ValueMap>();
        for (auto& [k, e] : **map) copy->emplace_back(k, Translated(e, twins));
        return copy;
    }
    return v;
}

}  // namespace

Shared<SceneObject> World::CopySleeping(const SceneObject& original, SceneObject* parent) {
    // Works in two passes: first it creates the objects and components and notes the twin of each,
    // then it copies the fields. A field may refer to something further down the tree, whose twin
    // must exist by then.
    Twins twins;
    std::vector<std::pair<const Component*, Component*>> pairs;
    if (parent) parent->CheckRoomFor(original);
    SceneObject* top = nullptr;
    auto copyTree = [&](auto& self, const SceneObject& from, SceneObject* above) -> SceneObject* {
        auto* to = NewSleeping(from.name, above);
        // Noted before any child is copied: the check below needs it to avoid copying the copy
        // into itself without end, and the error path needs it to remove an unfinished tree.
        if (!top) top = to;
        twins[&from] = to;
        to->tag = from.tag;
        to->layer = from.layer;
        to->activeSelf = from.activeSelf;
        to->position = from.position;
        to->angles = from.angles;
        to->scale = from.scale;
        // Replaces the rect that NewSleeping may have derived from the new parent, also with none
        // if the original has none.
        to->rect = from.rect ? std::make_unique<UiRect>(*from.rect) : nullptr;
        for (auto* c : from.Components()) {
            auto* twin = AddSleeping(*to, c->Type());
            twins[c] = twin;
            pairs.emplace_back(c, twin);
        }
        for (auto* child : from.Children())
            if (child != top) self(self, *child, to);  // the copy may be inside the original
        return to;
    };
    Shared<SceneObject> copy;
    try {
        copy = copyTree(copyTree, original, parent);
    } catch (...) {
        // If not even the first object was made, `top` is null and this does nothing.
        Destroy(top);
        throw;
    }
    for (auto& [from, to] : pairs) {
        for (auto* field : from->Type().AllFields()) {
            // A static field is shared by original and copy anyway.
            if (field->isStatic || field->type->kind == Kind::Function) continue;
            Guarded(field->name, [&] {
                Value value;
                field->Read(const_cast<Component*>(from), value);
                field->Write(to, Translated(value, twins));
            });
        }
        // The fields of this component are filled by now, but those of components later in `pairs`
        // are not yet.
        to->OnCloned(*from);
    }
    return copy;
}

SceneObject* Clone(const SceneObject* original, SceneObject* parent) {
    if (!original) throw EmptyReference("nothing to clone");
    auto copy = World::CopySleeping(*original, parent);
    // The copy is still asleep, so hooks that run on waking already see its final name and fields.
    copy->name += kCopySuffix;
    World::Wake(*copy);
    return copy;
}

// ---------- Ending

void WorldState::SetLife(SceneObject& o, Object::Life life) {
    o.life = life;
    for (auto& c : o.components) c.Peek()->life = life;
    for (auto& child : o.children) SetLife(*child.Peek(), life);
}

void World::MarkGone(SceneObject& object) {
    // The reference is stored before the object leaves its siblings, or the removal could free it.
    // `parent` stays set until FinishDestructions, so that the last hooks and the world matrix can
    // still use it.
    W().destroyed.push_back(Shared<Object>(&object));
    std::erase_if(object.Siblings(), [&](auto& o) { return o.Peek() == &object; });
    WorldState::SetLife(object, Object::Life::Gone);
    TreeChanged();
}

void Destroy(Object* target) {
    // Asks IsLeaving rather than IsGone, because an object reads as alive while its ending
    // contacts are reported; a hook that destroys it then must not queue it twice.
    if (!target || target->IsLeaving()) return;
    if (auto* object = dynamic_cast<SceneObject*>(target)) return World::MarkGone(*object);
    if (auto* component = dynamic_cast<Component*>(target)) {
        // Unlike a destroyed object, a component stays in its owner's list until RemoveFromObject.
        W().destroyed.push_back(Shared<Object>(component));
        component->life = Object::Life::Gone;
        World::TreeChanged();
        return;
    }
    throw std::logic_error(target->Type().name + " can't be destroyed: it ends with the last reference to it");
}

void Destroy(Object* target, double seconds) {
    if (!target || target->IsGone()) return;
    // Captures nothing, because the coroutine outlives the lambda; its arguments are kept in the
    // coroutine frame instead. The target also owns the task, so the delay ends with it if it is
    // destroyed sooner. The delay counts game time and stands still while the scale is 0.
    auto later = [](Ref<Object> object, double s) -> Task<> {
        co_await Seconds(s);
        Destroy(object.Get());
    };
    StartTask(*target, later(target, seconds));
}

void DestroyNow(Object* target) {
    if (!target || target->IsLeaving()) return;
    Destroy(target);
    // Destroy has just put the target at the back. It is taken out before the hooks run, since
    // they may destroy more and append to the list.
    Shared<Object> own = std::move(W().destroyed.back());
    W().destroyed.pop_back();
    if (auto* object = dynamic_cast<SceneObject*>(own.Peek())) World::RunLastHooks(*object);
    else static_cast<Component*>(own.Peek())->RunLastHooks();
    TaskRunner::StopOrphans();
    // Only the hooks run at once: the memory waits for FinishDestructions, so callers up the stack
    // can still touch the object.
    W().finished.push_back(std::move(own));
}

// May be called again, since a destroyed component's object may be destroyed too: each hook runs only once.
void Component::RunLastHooks() {
    if (on) {
        // Cleared before the call, so that a hook that leads back here doesn't run again. A
        // component that was never enabled or woken gets neither hook.
        on = false;
        GuardHook(*this, "OnDisable", [&] { OnDisable(); });
    }
    if (woken) {
        woken = false;
        GuardHook(*this, "OnDestroy", [&] { OnDestroy(); });
    }
}

void World::RunLastHooks(SceneObject& object) {
    // Collected first, as a hook may add or move objects and components while the tree is walked.
    std::vector<Component*> all;
    WorldState::ForEachComponent(object, [&](Component& c) { all.push_back(&c); });
    for (auto* c : all) c->RunLastHooks();
}

// Reports the contacts that end with a destroyed object, which reads as alive meanwhile.
void WorldState::TellOfEndingContacts() {
    // While a scene unloads, ending contacts aren't reported. `finished` counts as well, since
    // DestroyNow puts its target there directly.
    if ((destroyed.empty() && finished.empty()) || unloading) return;
    auto setLife = [this](Object::Life life) {
        for (auto* list : {&destroyed, &finished}) {
            for (auto& d : *list) {
                if (auto* object = dynamic_cast<SceneObject*>(d.Peek())) SetLife(*object, life);
                else static_cast<Component*>(d.Peek())->life = life;
            }
        }
    };
    setLife(Object::Life::Leaving);
    RunHooks(Phase::BeforeRemoval);
    // Also covers what the hooks have just destroyed, as the lists are read anew.
    setLife(Object::Life::Gone);
}

// Takes a destroyed tree apart: an object that something still holds stands alone, in its last place. `memory` takes over
// its children and components.
void WorldState::TakeApart(SceneObject& o, std::vector<Shared<Object>>& memory) {
    o.life = Object::Life::Removed;
    o.WorldMatrix();  // caches that place
    for (auto& c : o.components) {
        c.Peek()->life = Object::Life::Removed;
        // A component that something still holds keeps its object in memory. The object's own list
        // is cleared below, so the two don't hold each other in a cycle.
        c.Peek()->lastOwner = Shared<Object>(&o);
        memory.push_back(c);
    }
    o.components.clear();
    for (auto& child : std::exchange(o.children, {})) {
        // The child stores its place while its parent links still lead up to the root; only then
        // is the link cut.
        TakeApart(*child.Peek(), memory);
        child.Peek()->parent = nullptr;
        memory.push_back(child);
    }
}

void WorldState::RemoveFromObject(Component& component) {
    component.life = Object::Life::Removed;
    if (component.lastOwner.Peek()) return;  // its object is removed too
    component.lastOwner = Shared<Object>(component.object);
    std::erase_if(component.object->components, [&](auto& c) { return c.Peek() == &component; });
}

void World::FinishDestructions() {
    // Contacts are reported first, while the trees are whole and no last hook has run, except for
    // targets of DestroyNow.
    W().TellOfEndingContacts();
    while (!W().destroyed.empty()) {  // the hooks may destroy more
        // Takes the batch out of the list, so that anything a hook destroys starts a new batch
        // instead of growing the one being walked.
        for (auto& d : std::exchange(W().destroyed, {})) {
            if (auto* object = dynamic_cast<SceneObject*>(d.Peek())) RunLastHooks(*object);
            else static_cast<Component*>(d.Peek())->RunLastHooks();
            W().finished.push_back(std::move(d));
        }
    }
    if (W().finished.empty()) return;
    // After the hooks, which may have started tasks, and before the trees are taken apart, so that
    // locals of the ended tasks are destroyed while parents and components are still linked.
    TaskRunner::StopOrphans();
    std::vector<Shared<Object>> memory;  // freed at the end, when everything is consistent again
    for (auto& o : W().finished) {
        if (auto* object = dynamic_cast<SceneObject*>(o.Peek())) {
            WorldState::TakeApart(*object, memory);
            object->parent = nullptr;
        } else {
            WorldState::RemoveFromObject(static_cast<Component&>(*o.Peek()));
        }
    }
    memory.insert(memory.end(), std::make_move_iterator(W().finished.begin()), std::make_move_iterator(W().finished.end()));
    W().finished.clear();
    // Reads the components through plain pointers, so it has to happen while `memory` still holds
    // them; they are freed on return.
    for (auto* list : {&W().frames, &W().lates, &W().ticks}) std::erase_if(*list, [](auto* c) { return c->IsGone(); });
}

// ---------- Scenes

std::vector<Shared<SceneObject>> World::Roots() {
    // Returns a copy with owning references, so a caller can run hooks that add or remove roots
    // while it walks the result. Scene roots come before kept ones, as in the numbering.
    auto all = W().sceneRoots;
    all.insert(all.end(), W().keptRoots.begin(), W().keptRoots.end());
    return all;
}
std::string& World::SceneName() { return W().sceneName; }
int World::SceneNumber() { return W().sceneNumber; }

std::vector<Shared<SceneObject>>& SceneObject::Siblings() const {
    // The answer depends on `parent` and `kept`, so code that changes either must first remove the
    // object from the old list.
    return parent ? parent->children : kept ? W().keptRoots : W().sceneRoots;
}

void SceneObject::MoveTo(SceneObject* newParent) {
    // Keeps the object in memory between leaving one list and entering the other.
    Shared<SceneObject> keep = this;
    std::erase_if(Siblings(), [&](auto& o) { return o.Peek() == this; });
    // A kept root that is moved loses that status: without a new parent it ends up among the
    // scene's roots.
    kept = false;
    parent = newParent;
    Siblings().push_back(keep);
    World::OrderChanged();
    Moved(true);
}

void KeepAcrossScenes(SceneObject* object) {
    if (object->Parent()) throw std::logic_error("only a root can be kept across scenes: " + object->Path());
    World::Keep(*object);
}
void World::Keep(SceneObject& object) {
    if (object.kept) return;
    Shared<SceneObject> keep = &object;
    std::erase_if(W().sceneRoots, [&](auto& o) { return o.Peek() == &object; });
    object.kept = true;
    W().keptRoots.push_back(keep);
    OrderChanged();
}

void World::UnloadScene() {
    ++W().sceneNumber;
    W().unloading = true;
    // Bounds the repetition, in case last hooks create new roots each time.
    int rounds = 10;
    do {
        while (!W().sceneRoots.empty()) Destroy(W().sceneRoots.back().Peek());
        // Roots are destroyed from the back, which is cheap for a vector: A, B, C are queued as C,
        // B, A. Reversed, their last hooks run from A to C.
        std::reverse(W().destroyed.begin(), W().destroyed.end());
        FinishDestructions();
    } while (!W().sceneRoots.empty() && --rounds);  // last hooks may make new objects
    W().unloading = false;
}

namespace {

template <class F> void TellAll(const char* hook, F call) {
    // A hook may destroy or disable a component later in the list, so each is checked before its
    // call. Memory is freed only in FinishDestructions, which keeps the pointers valid.
    for (auto* c : FindComponents(TypeOf<Component>()))
        if (!c->IsGone() && c->IsActiveAndEnabled()) GuardHook(*c, hook, [&] { call(*c); });
}

}  // namespace

void World::Shutdown() {
    // Sent while the whole tree is still alive, so that components can reach each other.
    TellAll("OnAppQuit", [](Component& c) { c.OnAppQuit(); });
    W().unloading = true;
    while (!W().keptRoots.empty()) Destroy(W().keptRoots.back().Peek());
    // Reverses the queue, which already holds the kept roots: kept K, L and scene A, B are queued
    // as L, K, B, A, so the hooks run for A, B, K, L. Kept objects thus outlast the scene's.
    UnloadScene();
    // Comes after the last hooks, which may still start tasks.
    TaskRunner::StopEverything();
    W().hasFocus = true;
    W().sceneName.clear();
    RunHooks(Phase::Shutdown);
}

bool World::HasFocus() { return W().hasFocus; }

void World::TellFocus(bool hasFocus) {
    // A repeated report of the same state is ignored.
    if (std::exchange(W().hasFocus, hasFocus) == hasFocus) return;
    // The two messages nest: on return the pause ends before the focus is reported, and on leaving
    // the focus goes before the pause begins.
    if (hasFocus) TellAll("OnAppPause", [](Component& c) { c.OnAppPause(false); });
    TellAll("OnAppFocus", [=](Component& c) { c.OnAppFocus(hasFocus); });
    if (!hasFocus) TellAll("OnAppPause", [](Component& c) { c.OnAppPause(true); });
}

// ---------- Finding

namespace {

template <class F> SceneObject* FindObject(bool onlyActive, const F& matches) {
    // Searches depth first, a parent before its children, and skips an inactive object with
    // everything below it if `onlyActive` is set. `matches` returns an object instead of a bool,
    // so it can answer with a descendant of the one it was given.
    auto search = [&](auto& self, SceneObject& o) -> SceneObject* {
        if (onlyActive && !o.IsActiveInTree()) return nullptr;
        if (auto* found = matches(o)) return found;
        for (int i = 0; i < o.ChildCount(); ++i)
            if (auto* found = self(self, *o.Child(i))) return found;
        return nullptr;
    };
    for (auto& root : World::Roots())
        if (auto* found = search(search, *root.Peek())) return found;
    return nullptr;
}

}  // namespace

SceneObject* Find(std::string_view path, bool includeInactive) {
    while (path.starts_with('/')) path.remove_prefix(1);
    // For "Hall/Door/Lock", `first` is "Hall", which may be at any depth, and "Door/Lock" is
    // looked up below it. If that fails, the search goes on to the next "Hall".
    auto slash = path.find('/');
    auto first = path.substr(0, slash);
    auto matches = [&](SceneObject& o) -> SceneObject* {
        if (o.name != first) return nullptr;
        return slash == path.npos ? &o : o.Find(path.substr(slash + 1));
    };
    auto* found = FindObject(true, matches);
    // Inactive objects get a second search of their own, so an active match wins even if an
    // inactive one comes earlier in the tree.
    return found || !includeInactive ? found : FindObject(false, matches);
}

SceneObject* FindByTag(std::string_view tag) {
    return FindObject(true, [&](SceneObject& o) { return o.tag == tag ? &o : nullptr; });
}
std::vector<SceneObject*> FindAllByTag(std::string_view tag) {
    std::vector<SceneObject*> all;
    FindObject(true, [&](SceneObject& o) -> SceneObject* {
        if (o.tag == tag) all.push_back(&o);
        // Never reports a match, which makes the search visit the whole active tree.
        return nullptr;
    });
    return all;
}

std::vector<Component*> FindComponents(const TypeInfo& type, bool includeInactive) {
    std::vector<Component*> found;
    for (auto& root : World::Roots()) root->CollectBelow(type, includeInactive, found);
    // Puts components on active objects first and otherwise keeps the tree order.
    if (includeInactive) std::stable_partition(found.begin(), found.end(), [](auto* c) { return c->object->IsActiveInTree(); });
    return found;
}

std::vector<Component*> FindComponentsInTemplates(const TypeInfo& type) {
    std::vector<Component*> found;
    // Detached trees aren't among the roots, so FindComponents doesn't reach them. References to
    // freed ones are empty and are skipped.
    for (auto& root : W().templates)
        if (root) root->CollectBelow(type, true, found);
    return found;
}

}  // namespace engine
