#pragma once
#include "engine/core/component.h"

namespace engine {

enum class Edge { Left, Right, Bottom, Top };
}  // namespace engine
SC_ENUM(engine::Edge, Left, Right, Bottom, Top)
namespace engine {

// How an object's rectangle is attached to its parent's. The anchors are points in the parent (0 to 1); `position` is
// the offset from the anchor point to the pivot; `size` is added to the distance between the anchors.
struct UiRect {
    Vec2 anchorMin{0.5f, 0.5f}, anchorMax{0.5f, 0.5f};
    Vec2 pivot{0.5f, 0.5f};
    Vec2 position;
    Vec2 size{100, 100};
    bool operator==(const UiRect&) const = default;
};

// A named node of the scene: a place, children, and components that give it looks and behaviour.
//
// Positions are in world units, or in UI units below a canvas; a local position leads from the parent's pivot to the
// object's own. Angles are Euler angles in degrees; turns about x and y are flattened (180 about y mirrors).
class SceneObject : public Object {
public:
    explicit SceneObject(std::string name = {});
    ~SceneObject() override;

    // ---------- Identity
    std::string name;
    std::string tag;
    int GetLayer() const { return layer; }
    void SetLayer(int layer) { this->layer = uint8_t(layer & 31); }
    std::string Path() const;  // for messages: "Canvas/Panel/btnStart"

    // ---------- Active: an inactive object gets no calls, drawing or hits, but its tasks run on
    bool IsActive() const { return activeSelf; }
    bool IsActiveInTree() const { return activeInTree; }
    void SetActive(bool active);
    bool IsAwake() const { return awake; }  // false while a loader still fills it in, and for templates

    // ---------- Tree
    SceneObject* Parent() const { return parent; }
    // With `keepPlace` it stays where it is on screen. A null parent makes it a root of the active scene.
    void SetParent(SceneObject* parent, bool keepPlace = true);
    std::vector<SceneObject*> Children() const;  // a snapshot: destroying them in a loop is safe
    int ChildCount() const { return int(children.size()); }
    SceneObject* Child(int index) const;
    int SiblingIndex() const;
    void SetSiblingIndex(int index);  // too large a number means last
    void SetAsFirstSibling() { SetSiblingIndex(0); }
    void SetAsLastSibling() { SetSiblingIndex(1 << 30); }
    SceneObject* Root();
    SceneObject* Ancestor(int steps) const;  // 1 is the parent
    bool IsBelow(const SceneObject& other) const;  // also true for itself

    // A child by name or by path ("Panel/Title"); sees inactive ones too.
    SceneObject* Find(std::string_view path) const;
    // The first descendant with this name, depth first.
    SceneObject* FindBelow(std::string_view name) const;
    // Like `Find` and `Get`, for parts that the scene file must supply: a missing one throws, and the log names the object.
    SceneObject* Need(std::string_view path) const;
    template <class T> T* Need() const { return static_cast<T*>(Need(TypeOf<T>())); }
    template <class T> T* Need(std::string_view path) const { return Need(path)->template Need<T>(); }
    Component* Need(const TypeInfo&) const;
    SceneObject* NewChild(std::string name);  // with a rectangle if this object has one

    // ---------- Components
    template <class T> T* Get() const { return static_cast<T*>(Get(TypeOf<T>())); }
    template <class T> T* GetOrAdd() {
        T* found = Get<T>();
        return found ? found : Add<T>();
    }
    template <class T> T* Add() { return static_cast<T*>(Add(TypeOf<T>())); }
    template <class T> T* GetInParents() const;  // on this object first
    template <class T> T* GetBelow(bool includeInactive = true) const;  // on this object first
    template <class T> std::vector<T*> GetAll() const;
    template <class T> std::vector<T*> GetAllBelow(bool includeInactive = true) const;  // own ones first
    Component* Get(const TypeInfo&) const;
    Component* Add(const TypeInfo&);
    std::vector<Component*> Components() const;
    void CollectBelow(const TypeInfo&, bool includeInactive, std::vector<Component*>&) const;

    // The same for scripts and other callers that know the class only by name.
    Component* GetComponent(const TypeInfo& type) const { return Get(type); }
    Component* AddComponent(const TypeInfo& type) { return Add(type); }
    Component* GetComponentInParents(const TypeInfo&) const;
    Component* GetComponentBelow(const TypeInfo&) const;
    std::vector<Component*> GetComponents(const TypeInfo&) const;
    std::vector<Component*> GetComponentsBelow(const TypeInfo&) const;

    // ---------- Place
    Vec3 LocalPosition() const;
    void SetLocalPosition(Vec3);
    Vec3 Position() const;
    void SetPosition(Vec3);
    Vec3 LocalAngles() const { return angles; }
    void SetLocalAngles(Vec3 degrees);
    Vec3 Angles() const;
    void SetAngles(Vec3 degrees);
    Vec3 LocalScale() const { return scale; }
    void SetLocalScale(Vec3);
    void SetLocalScale(float s) { SetLocalScale({s, s, s}); }
    Vec2 WorldScale() const;
    const Affine& WorldMatrix() const;
    Vec2 ToWorld(Vec2 local) const { return WorldMatrix().Apply(local); }
    Vec2 ToLocal(Vec2 world) const { return WorldMatrix().Inverse().Apply(world); }

    // ---------- Rectangle
    bool HasRect() const { return rect != nullptr; }
    const UiRect& GetRect() const;  // the default one if the object has none
    void SetRect(const UiRect&);    // gives the object a rectangle if it had none
    Vec2 AnchoredPosition() const { return GetRect().position; }
    void SetAnchoredPosition(Vec2);
    Vec2 SizeOffset() const { return GetRect().size; }
    void SetSizeOffset(Vec2);
    void SetPivot(Vec2);
    void SetAnchors(Vec2 min, Vec2 max);
    Vec2 Size() const;        // the actual size, whatever the anchors
    void SetSize(Vec2 size);  // keeps the anchors
    Rect LocalRect() const;   // around the pivot at (0, 0)
    Quad WorldCorners() const { return Apply(WorldMatrix(), Corners(LocalRect())); }
    void SetOffsets(Vec2 min, Vec2 max);  // distances of the lower left and upper right corner from the anchors
    void Stretch();                       // over the whole parent
    void SetInset(Edge edge, float inset, float size);

    bool BelongsToScene() const override { return true; }

    // Position in the whole scene's order, as of the last frame; what comes later is drawn on top.
    int SceneOrder() const { return sceneOrder; }

private:
    SC_PRIVATE;
    friend class Component;
    friend class World;
    friend struct WorldState;

    // Updates these objects, everything below them and all their components after a change to them or above them.
    static void RefreshActive(std::span<SceneObject* const> tops);
    void MarkActive(bool parentActive, std::vector<Ref<Component>>& touched);
    void MoveTo(SceneObject* newParent);
    void CheckRoomFor(const SceneObject& tree) const;
    void KeepMirrored(const Affine& before);
    // A destroyed component no longer counts as its object's, unless the object was destroyed with it.
    bool Has(const Component& component) const { return !component.IsGone() || IsGone(); }
    void Moved(bool resized);
    Vec2 AnchorPoint() const;  // from the parent's pivot
    std::vector<Shared<SceneObject>>& Siblings() const;

    SceneObject* parent = nullptr;
    std::vector<Shared<SceneObject>> children;
    std::vector<Shared<Component>> components;
    std::unique_ptr<UiRect> rect;
    Vec3 position, angles, scale{1, 1, 1};
    bool activeSelf = true, activeInTree = false;
    bool awake = false;
    bool kept = false;  // a root that outlives its scene
    uint8_t layer = 0;
    int sceneOrder = 0;
    mutable bool matrixValid = false;
    mutable Affine matrix;
    mutable float depth = 0;
};

template <class T> T* Component::Get() const { return object->Get<T>(); }
template <class T> T* Component::Need() const { return object->Need<T>(); }
template <class T> T* Component::GetOrAdd() const { return object->GetOrAdd<T>(); }
template <class T> T* SceneObject::GetInParents() const {
    for (auto* o = this; o; o = o->parent)
        if (T* found = o->Get<T>()) return found;
    return nullptr;
}
template <class T> std::vector<T*> SceneObject::GetAll() const {
    std::vector<T*> found;
    for (auto& c : components)
        if (Has(*c.Peek()) && c.Peek()->Is(typeid(T))) found.push_back(static_cast<T*>(c.Peek()));
    return found;
}
template <class T> std::vector<T*> SceneObject::GetAllBelow(bool includeInactive) const {
    std::vector<Component*> found;
    CollectBelow(TypeOf<T>(), includeInactive, found);
    return std::vector<T*>(reinterpret_cast<T**>(found.data()), reinterpret_cast<T**>(found.data()) + found.size());
}
template <class T> T* SceneObject::GetBelow(bool includeInactive) const {
    auto all = GetAllBelow<T>(includeInactive);
    return all.empty() ? nullptr : all.front();
}

}  // namespace engine
