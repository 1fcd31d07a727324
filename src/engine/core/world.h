#pragma once
#include "engine/core/scene_object.h"

namespace engine {

// ---------- For everyday use in screens

// A new object, awake at once. Without a parent it becomes a root of the active scene and ends with it.
SceneObject* NewObject(std::string name, SceneObject* parent = nullptr);

// A deep copy, awake when this returns. Where the original refers to a part of itself, the copy refers to its own part.
// The copy's name gets the copy suffix.
SceneObject* Clone(const SceneObject* original, SceneObject* parent = nullptr);
inline constexpr std::string_view kCopySuffix = "(Clone)";

// From now on the object and everything below it is no longer found, counted, drawn or hit, and references to it read
// as null. Its last hooks run at the end of the frame; until then running code may still use it.
void Destroy(Object* objectOrComponent);
void Destroy(Object* objectOrComponent, double secondsFromNow);
// The same, but the last hooks run inside this call; the memory stays until the end of the frame.
void DestroyNow(Object* objectOrComponent);

// Lets an object, which must be a root, outlive its scene.
void KeepAcrossScenes(SceneObject*);

// By name or path ("CanvasPublic/btn_top"). The first part matches only active objects, unless `includeInactive`, which
// still prefers active ones; the rest of the path matches inactive ones too.
SceneObject* Find(std::string_view path, bool includeInactive = false);
SceneObject* FindByTag(std::string_view tag);
std::vector<SceneObject*> FindAllByTag(std::string_view tag);
std::vector<Component*> FindComponents(const TypeInfo&, bool includeInactive = false);
template <class T> T* FindComponent(bool includeInactive = false) {
    auto all = FindComponents(TypeOf<T>(), includeInactive);
    return all.empty() ? nullptr : static_cast<T*>(all.front());
}
template <class T> std::vector<T*> FindAll(bool includeInactive = false) {
    std::vector<T*> result;
    for (auto* c : FindComponents(TypeOf<T>(), includeInactive)) result.push_back(static_cast<T*>(c));
    return result;
}

// Components inside loaded templates, for changes that future copies must show too.
std::vector<Component*> FindComponentsInTemplates(const TypeInfo&);

// ---------- The frame

// Work of the engine's own modules, in this order within a step. Modules register theirs with a static `StepHook`.
enum class Phase {
    Input,        // events of the window become pointer and key state
    Pointer,      // pointer events reach widgets; selection
    Contacts,     // before OnTick, while game time runs
    Animate,      // tweens, keyframe controllers, armatures
    Layout,       // dirty layout groups, before drawing
    EndOfFrame,   // after the destructions: scene loads
    BeforeRemoval,  // contact exits caused by a destruction: the destroyed object reads as alive
    Shutdown       // not in a step: everything has ended, and modules drop what is pending
};
struct StepHook {
    StepHook(Phase phase, void (*action)(), int order = 0);
};

// All living objects, and the order of a step. There is one world.
class World {
public:
    // Input, queue, pointer, starts, ticks, frames, tasks, animation, late frames, starts, layout.
    static void StepBeforeDrawing(double seconds);
    // End-of-frame waits, destructions, scene loads.
    static void StepAfterDrawing();

    // For loaders: objects made this way stay asleep until `Wake` wakes the whole batch.
    static SceneObject* NewSleeping(std::string name, SceneObject* parent);
    static Component* AddSleeping(SceneObject&, const TypeInfo&);
    static void Wake(SceneObject& top) { Wake(std::vector{&top}); }
    static void Wake(const std::vector<SceneObject*>& tops);
    // Takes a sleeping tree out of the scene, for templates.
    static Shared<SceneObject> Detach(SceneObject&);
    static Shared<SceneObject> CopySleeping(const SceneObject& original, SceneObject* parent);

    static std::vector<Shared<SceneObject>> Roots();         // in order: scene, then kept ones
    static std::string& SceneName();                         // of the active scene
    static int SceneNumber();                                // counts the scenes that were unloaded
    static void UnloadScene();  // destroys all that isn't kept; the hooks have run when this returns
    static void Shutdown();     // the same for everything, with OnAppQuit first

    static void Keep(SceneObject& root);

    // Focus lost, then paused; resumed, then focus regained. Always in pairs, whatever the window reports.
    static void TellFocus(bool hasFocus);
    static bool HasFocus();
    static void OrderChanged();            // objects have changed places: the scene order is out of date
    static void TreeChanged();             // any other change of the tree: the scene order stays as it is
    static void RefreshOrder();
    static uint64_t TreeVersion();         // changes whenever objects or components come, go, move or wake
    static void LayOutNow();               // for callers that can't wait until the frame is drawn

private:
    friend class Component;
    friend class SceneObject;
    friend struct WorldState;
    friend void Destroy(Object*);
    friend void DestroyNow(Object*);
    static void MarkGone(SceneObject&);
    static void RunLastHooks(SceneObject&);
    static void RunStarts();
    static void SortLists();
    static void QueueStart(Component&);
    static void FinishDestructions();
};

}  // namespace engine
