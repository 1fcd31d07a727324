/*
 * Keeps a tree of named objects, each with children, components, a transform and perhaps a UI
 * rectangle. Place is stored in local values; a setter changes those and marks the cached matrices
 * of its object and everything below as stale, and the next read rebuilds them from the nearest
 * valid ancestor. World-space setters first convert their argument through the parent. With a
 * rectangle, local x and y are derived from the parent's size instead, and rectangle setters end
 * in SetRect. A change of activity or parent ends in RefreshActive, which settles the flags of the
 * whole subtree before any component is told.
 */
#include "engine/core/scene_object.h"

#include "engine/base/log.h"
#include "engine/core/world.h"

SC_RECORD(engine::UiRect, anchorMin, anchorMax, pivot, position, size)
SC_CLASS(engine::SceneObject, engine::Object, name, tag, GetLayer, SetLayer, IsActive, SetActive, IsActiveInTree, Parent, SetParent,
         Children, ChildCount, Child, SiblingIndex, SetSiblingIndex, SetAsFirstSibling, SetAsLastSibling, Root, Find, FindBelow,
         NewChild, LocalPosition, SetLocalPosition, Position, SetPosition, LocalAngles, SetLocalAngles, Angles, SetAngles, LocalScale,
         (SetLocalScale, Vec3), AnchoredPosition, SetAnchoredPosition, SizeOffset, SetSizeOffset, Size, SetSize, SetPivot, SetAnchors,
         SetOffsets, Stretch, SetInset, GetRect, SetRect, Components, GetComponent, AddComponent,
         GetComponentInParents, GetComponentBelow, GetComponents, GetComponentsBelow, Ancestor, Path, ToWorld, ToLocal)
SC_DEFAULTS(engine::SceneObject, SetParent, true)

namespace engine {
namespace {

// The three rows of a rotation matrix.
using Rotation = std::array<Vec3, 3>;

// Turns about z first, then x, then y. ToAngles reads single cells of this product, so the two
// must change together.
Rotation ToRotation(Vec3 degrees) {
    float sx = std::sin(Radians(degrees.x)), cx = std::cos(Radians(degrees.x));
    float sy = std::sin(Radians(degrees.y)), cy = std::cos(Radians(degrees.y));
    float sz = std::sin(Radians(degrees.z)), cz = std::cos(Radians(degrees.z));
    return {Vec3{cy * cz + sy * sx * sz, sy * sx * cz - cy * sz, sy * cx}, Vec3{cx * sz, cx * cz, -sx},
            Vec3{cy * sx * sz - sy * cz, sy * sz + cy * sx * cz, cy * cx}};
}
float At(const Rotation& r, int row, int column) { return column == 0 ? r[row].x : column == 1 ? r[row].y : r[row].z; }
Rotation operator*(const Rotation& a, const Rotation& b) {
    Rotation r;
    for (int i = 0; i < 3; ++i)
        r[i] = {a[i].x * b[0].x + a[i].y * b[1].x + a[i].z * b[2].x, a[i].x * b[0].y + a[i].y * b[1].y + a[i].z * b[2].y,
                a[i].x * b[0].z + a[i].y * b[1].z + a[i].z * b[2].z};
    return r;
}
Rotation Transposed(const Rotation& r) {
    Rotation t;
    for (int i = 0; i < 3; ++i) t[i] = {At(r, 0, i), At(r, 1, i), At(r, 2, i)};
    return t;
}
// Brings an angle into 0 to 360, with 360 itself given as 0: -90 becomes 270 and 450 becomes 90.
// Rounding comes before the sign test so that a tiny negative error ends as zero, not as almost a
// full turn.
float FullTurn(float degrees) {
    float d = std::fmod(degrees, 360.f);
    d = std::round(d * 1e4f) / 1e4f;
    return d < 0 ? d + 360 : d == 360 ? 0 : d;
}
Vec3 ToAngles(const Rotation& r) {
    // Rounding errors can push the sine slightly past 1, where asin would give NaN.
    float sx = std::clamp(-r[1].z, -1.f, 1.f);
    // With x near 90 or 270 degrees, y and z turn about the same axis and only their sum or
    // difference can be known. All of it goes to y, and z becomes 0.
    if (std::abs(sx) > 0.99999f) return {FullTurn(Degrees(std::asin(sx))), FullTurn(Degrees(std::atan2(-r[2].x, r[0].x))), 0};
    return {FullTurn(Degrees(std::asin(sx))), FullTurn(Degrees(std::atan2(r[0].z, r[2].z))), FullTurn(Degrees(std::atan2(r[1].x, r[1].y)))};
}
Rotation WorldRotation(const SceneObject* o) {
    Rotation r = ToRotation({});
    // Each ancestor multiplies from the left because its turn applies after those below it. Scale
    // is left out, so mirroring by a negative scale doesn't show here.
    for (; o; o = o->Parent()) r = ToRotation(o->LocalAngles()) * r;
    return r;
}

}  // namespace

static std::atomic<int> alive{0};

SceneObject::SceneObject(std::string name) : name(std::move(name)) {
    constexpr int kMost = 200'000;  // far more than any scene needs
    // Thrown before the count goes up: the destructor doesn't run for an object whose constructor
    // threw, so nothing would take it down again.
    if (alive >= kMost) throw std::length_error("too many objects");
    ++alive;
}

SceneObject::~SceneObject() {
    --alive;
    // The link to the parent is a plain pointer and would dangle in a child that outlives this
    // object.
    for (auto& child : children) child.Peek()->parent = nullptr;
}

std::string SceneObject::Path() const { return parent ? parent->Path() + "/" + name : name; }

// ---------- Active

void SceneObject::SetActive(bool active) {
    if (activeSelf == active) return;
    activeSelf = active;
    // An object that isn't awake only records the flag; MarkActive takes it into account later.
    if (awake && !IsGone()) RefreshActive(std::array{this});
}

void SceneObject::RefreshActive(std::span<SceneObject* const> tops) {
    std::vector<Ref<Component>> touched;
    // A root counts as having an active parent. All flags are settled before the first Refresh, so
    // that no component sees a half-updated tree.
    for (auto* top : tops) top->MarkActive(!top->parent || top->parent->activeInTree, touched);
    World::TreeChanged();
    for (auto& component : touched)  // each may destroy any of the others
        if (component) component->Refresh();
}
void SceneObject::MarkActive(bool parentActive, std::vector<Ref<Component>>& touched) {
    activeInTree = parentActive && activeSelf && awake;
    // Components are gathered even where the flag stays the same, parents' before children's.
    for (auto& c : components) touched.push_back(c.Peek());
    for (auto& child : children) child->MarkActive(activeInTree, touched);
}

// ---------- Tree

std::vector<SceneObject*> SceneObject::Children() const {
    std::vector<SceneObject*> all;
    all.reserve(children.size());
    for (auto& child : children) all.push_back(child.Peek());
    return all;
}
SceneObject* SceneObject::Child(int index) const {
    return index >= 0 && index < ChildCount() ? children[size_t(index)].Peek() : nullptr;
}
SceneObject* SceneObject::Root() {
    auto* o = this;
    while (o->parent) o = o->parent;
    return o;
}
// Zero or fewer steps give the object itself, and steps past the root give null.
SceneObject* SceneObject::Ancestor(int steps) const {
    auto* o = const_cast<SceneObject*>(this);
    while (o && steps-- > 0) o = o->parent;
    return o;
}
bool SceneObject::IsBelow(const SceneObject& other) const {
    for (auto* o = this; o; o = o->parent)
        if (o == &other) return true;
    return false;
}

int SceneObject::SiblingIndex() const {
    auto& siblings = Siblings();
    for (size_t i = 0; i < siblings.size(); ++i)
        if (siblings[i].Peek() == this) return int(i);
    // Zero also stands for "not in the list", so callers that change the list must check the entry
    // they get.
    return 0;
}
void SceneObject::SetSiblingIndex(int index) {
    auto& siblings = Siblings();
    // The inner max keeps the upper bound from dropping below the lower one when the list is
    // empty, which std::clamp doesn't allow.
    int from = SiblingIndex(), to = std::clamp(index, 0, std::max(0, int(siblings.size()) - 1));
    if (from == to || siblings.empty() || siblings[size_t(from)].Peek() != this) return;
    auto begin = siblings.begin();
    // Shifts the objects in between by one and keeps their order. In A B C D, moving A to 2 gives
    // B C A D, and moving D to 1 gives A D B C.
    if (from < to) std::rotate(begin + from, begin + from + 1, begin + to + 1);
    else std::rotate(begin + to, begin + from, begin + from + 1);
    World::OrderChanged();
}

void SceneObject::CheckRoomFor(const SceneObject& tree) const {
    constexpr int kDeepest = 1000;  // functions that walk through trees are recursive
    // A lambda can't call itself by name, so it gets itself as an argument. An object without
    // children has height 1.
    auto height = [](auto& self, const SceneObject& o) -> int {
        int highest = 0;
        for (auto& child : o.children) highest = std::max(highest, self(self, *child.Peek()));
        return highest + 1;
    };
    int levels = height(height, tree);
    // Adds this object and its ancestors: a tree of 3 levels put below a child of a root makes 5.
    for (auto* o = this; o; o = o->parent) ++levels;
    if (levels > kDeepest) throw std::logic_error("objects are nested too deeply below " + name);
}

void SceneObject::SetParent(SceneObject* newParent, bool keepPlace) {
    if (newParent == parent || IsGone()) return;
    // Both checks come before any change, so a refused move leaves the tree as it was. A loop of
    // parents would make the walks up the tree endless.
    if (newParent && newParent->IsBelow(*this)) throw std::logic_error("an object can't be put below itself: " + Path());
    if (newParent) newParent->CheckRoomFor(*this);
    Vec3 place = Position(), turn = Angles();
    Vec2 size = WorldScale();
    // Must be a copy, as WorldMatrix returns a reference to the cache that the move makes out of
    // date.
    Affine before = WorldMatrix();
    MoveTo(newParent);
    if (keepPlace) {
        Vec2 above = parent ? parent->WorldScale() : Vec2(1, 1);
        // A parent flattened to almost nothing can't be divided by, so the world size is then used
        // as it is. Otherwise a world width of 2 below a parent scaled by 4 gives a local 0.5.
        auto ratio = [](float now, float up) { return up > 1e-6f ? now / up : now; };
        // WorldScale gives lengths without a sign, so the sign comes from the object's own scale.
        SetLocalScale({std::copysign(ratio(size.x, above.x), scale.x), std::copysign(ratio(size.y, above.y), scale.y), scale.z});
        SetAngles(turn);
        // A negative product means that exactly one of the two matrices is mirrored, which the
        // angles and lengths set above can't make up for.
        if (before.Determinant() * WorldMatrix().Determinant() < 0) KeepMirrored(before);
        SetPosition(place);
    }
    RefreshActive(std::array{this});
}

// For a move between a mirrored and an unmirrored parent: takes angle and scale from the matrix before the move.
void SceneObject::KeepMirrored(const Affine& before) {
    // The local matrix that would give the old world matrix below the new parent.
    Affine local = parent ? parent->WorldMatrix().Inverse() * before : before;
    float width = std::hypot(local.a, local.b);
    SetLocalAngles({0, 0, Degrees(std::atan2(local.b, local.a))});
    // The determinant carries the mirroring into y. An unmirrored object moved below a parent with
    // x scale -1 gets an angle of 180 and scale (1, -1), which undoes the parent's flip. Width
    // isn't zero here, since SetParent calls this only when both determinants are nonzero.
    SetLocalScale({width, local.Determinant() / width, scale.z});
}

SceneObject* SceneObject::Find(std::string_view path) const {
    auto slash = path.find('/');
    auto first = path.substr(0, slash);
    for (auto& child : children) {
        if (child.Peek()->name != first) continue;
        if (slash == path.npos) return child.Peek();
        // A failed search goes on to the next child of the same name, so "Panel/Title" is found
        // even if only the second Panel has a Title.
        if (auto* found = child.Peek()->Find(path.substr(slash + 1))) return found;
    }
    return nullptr;
}
SceneObject* SceneObject::FindBelow(std::string_view wanted) const {
    for (auto& child : children) {
        if (child.Peek()->name == wanted) return child.Peek();
        // The whole subtree of one child comes before the next child, so a deep match can win over
        // a direct child.
        if (auto* found = child.Peek()->FindBelow(wanted)) return found;
    }
    return nullptr;
}
SceneObject* SceneObject::Need(std::string_view path) const {
    if (auto* found = Find(path)) return found;
    throw EmptyReference("nothing called " + std::string(path) + " below " + Path());
}
SceneObject* SceneObject::NewChild(std::string childName) { return NewObject(std::move(childName), this); }

// ---------- Components

Component* SceneObject::Get(const TypeInfo& type) const {
    for (auto& c : components)
        if (Has(*c.Peek()) && c.Peek()->Type().Is(type)) return c.Peek();
    return nullptr;
}
Component* SceneObject::Need(const TypeInfo& type) const {
    if (auto* found = Get(type)) return found;
    throw EmptyReference("no " + type.name + " on " + Path());
}
Component* SceneObject::Add(const TypeInfo& type) {
    auto* component = World::AddSleeping(*this, type);
    component->Refresh();
    return component;
}
Component* SceneObject::GetComponentInParents(const TypeInfo& type) const {
    for (auto* o = this; o; o = o->parent)
        if (auto* found = o->Get(type)) return found;
    return nullptr;
}
Component* SceneObject::GetComponentBelow(const TypeInfo& type) const {
    // Gathers every match in the subtree, inactive ones included, to return just the first.
    auto all = GetComponentsBelow(type);
    return all.empty() ? nullptr : all.front();
}
std::vector<Component*> SceneObject::GetComponents(const TypeInfo& type) const {
    auto all = Components();
    std::erase_if(all, [&](auto* c) { return !c->Type().Is(type); });
    return all;
}
std::vector<Component*> SceneObject::GetComponentsBelow(const TypeInfo& type) const {
    std::vector<Component*> found;
    CollectBelow(type, true, found);
    return found;
}
std::vector<Component*> SceneObject::Components() const {
    std::vector<Component*> all;
    for (auto& c : components)
        if (Has(*c.Peek())) all.push_back(c.Peek());
    return all;
}
void SceneObject::CollectBelow(const TypeInfo& type, bool includeInactive, std::vector<Component*>& found) const {
    // Can stop here because nothing below an inactive object is active in the tree.
    if (!includeInactive && !activeInTree) return;
    for (auto& c : components)
        if (Has(*c.Peek()) && c.Peek()->Type().Is(type)) found.push_back(c.Peek());
    for (auto& child : children) child.Peek()->CollectBelow(type, includeInactive, found);
}

// ---------- Place

void SceneObject::Moved(bool resized) {
    // World matrices contain those of the ancestors, so everything below goes stale too. Nothing
    // is computed until WorldMatrix is next called.
    matrixValid = false;
    for (auto& child : children) child.Peek()->Moved(resized);
}

Vec2 SceneObject::AnchorPoint() const {
    if (!rect || !parent || !parent->rect) return {};
    // The pivot picks the point between the two anchors. With both anchors at x 1, below a parent
    // 200 wide with its pivot at 0.5, the result is (1 - 0.5) * 200 = 100.
    Vec2 anchor{Lerp(rect->anchorMin.x, rect->anchorMax.x, rect->pivot.x), Lerp(rect->anchorMin.y, rect->anchorMax.y, rect->pivot.y)};
    return (anchor - parent->rect->pivot) * parent->Size();
}
// With a rectangle, only z of the stored position counts; x and y follow the parent's size and
// pivot.
Vec3 SceneObject::LocalPosition() const { return rect ? Vec3(AnchorPoint() + rect->position, position.z) : position; }
void SceneObject::SetLocalPosition(Vec3 p) {
    if (p == LocalPosition()) return;
    position = p;
    // The reverse of LocalPosition, so that reading back gives p.
    if (rect) rect->position = Vec2(p) - AnchorPoint();
    Moved(false);
}
const Affine& SceneObject::WorldMatrix() const {
    if (matrixValid) return matrix;
    auto r = ToRotation(angles);
    Vec3 p = LocalPosition();
    // Keeps only the x and y part of the turned axes: 60 degrees about y halves the width, and 180
    // makes it negative, which mirrors.
    Affine local{r[0].x * scale.x, r[1].x * scale.x, r[0].y * scale.y, r[1].y * scale.y, p.x, p.y};
    matrix = parent ? parent->WorldMatrix() * local : local;
    // Relies on the line above, where the parent's WorldMatrix call also brought the parent's
    // depth up to date.
    depth = p.z + (parent ? parent->depth : 0);
    matrixValid = true;
    return matrix;
}
Vec3 SceneObject::Position() const {
    // Has to come before depth is read, as this call refreshes both.
    auto& m = WorldMatrix();
    return {m.tx, m.ty, depth};
}
void SceneObject::SetPosition(Vec3 p) {
    if (!parent) return SetLocalPosition(p);
    Vec2 local = parent->ToLocal(p);
    // Depth simply adds up along the tree, unaffected by scale or rotation, so a subtraction is
    // enough.
    SetLocalPosition({local.x, local.y, p.z - parent->Position().z});
}
void SceneObject::SetLocalAngles(Vec3 degrees) {
    if (angles == degrees) return;
    angles = degrees;
    Moved(false);
}
Vec3 SceneObject::Angles() const { return ToAngles(WorldRotation(this)); }
void SceneObject::SetAngles(Vec3 degrees) {
    // A rotation's transpose is its inverse, which takes the parent's turn out: 90 about z below a
    // parent turned by 30 is stored as 60.
    SetLocalAngles(parent ? ToAngles(Transposed(WorldRotation(parent)) * ToRotation(degrees)) : degrees);
}
void SceneObject::SetLocalScale(Vec3 s) {
    if (scale == s) return;
    scale = s;
    Moved(false);
}
Vec2 SceneObject::WorldScale() const {
    auto& m = WorldMatrix();
    return {std::hypot(m.a, m.b), std::hypot(m.c, m.d)};
}

// ---------- Rectangle

const UiRect& SceneObject::GetRect() const {
    static const UiRect kDefault;
    return rect ? *rect : kDefault;
}
void SceneObject::SetRect(const UiRect& r) {
    // An object without a rectangle goes on even if r equals the default, because it must get one
    // of its own.
    if (rect && *rect == r) return;
    // The copy is made before the old rectangle is freed, so r may refer to it. References from
    // GetRect end here.
    rect = std::make_unique<UiRect>(r);
    Moved(true);
}
void SceneObject::SetAnchoredPosition(Vec2 p) {
    // Works on a copy so that SetRect can compare it with the old values; this goes for the
    // setters below too.
    auto r = GetRect();
    r.position = p;
    SetRect(r);
}
void SceneObject::SetSizeOffset(Vec2 size) {
    auto r = GetRect();
    r.size = size;
    SetRect(r);
}
void SceneObject::SetPivot(Vec2 pivot) {
    auto r = GetRect();
    r.pivot = pivot;
    SetRect(r);
}
void SceneObject::SetAnchors(Vec2 min, Vec2 max) {
    auto r = GetRect();
    r.anchorMin = min;
    r.anchorMax = max;
    SetRect(r);
}
Vec2 SceneObject::Size() const {
    if (!rect) return {};
    Vec2 share = rect->anchorMax - rect->anchorMin;
    // Anchors that coincide make the size independent of the parent. Otherwise anchors 0 and 1
    // with a size of -20 in a parent 200 wide give 180.
    if (share == Vec2() || !parent || !parent->rect) return rect->size;
    return rect->size + share * parent->Size();
}
// Shifts the offset by the missing amount: from offset -20 and actual size 180, asking for 150
// gives -50. Without a rectangle Size() is zero, so the default's size stands in and the offset
// becomes the wanted size.
void SceneObject::SetSize(Vec2 size) { SetSizeOffset(GetRect().size + size - (rect ? Size() : GetRect().size)); }
Rect SceneObject::LocalRect() const {
    Vec2 size = Size(), pivot = GetRect().pivot;
    return {-pivot.x * size.x, -pivot.y * size.y, size.x, size.y};
}
void SceneObject::SetOffsets(Vec2 min, Vec2 max) {
    auto r = GetRect();
    r.size = max - min;
    // The position leads to the pivot, not to the corner. Corners (10, 10) and (-10, -10) with a
    // centred pivot give size -20 and position 0, a margin of 10 when stretched.
    r.position = min + r.size * r.pivot;
    SetRect(r);
}
void SceneObject::Stretch() {
    auto r = GetRect();
    r.anchorMin = {0, 0};
    r.anchorMax = {1, 1};
    r.position = {};
    r.size = {};
    SetRect(r);
}
// Changes only the axis that the edge lies on; the other keeps its anchors, size and position.
void SceneObject::SetInset(Edge edge, float inset, float size) {
    auto r = GetRect();
    bool far = edge == Edge::Right || edge == Edge::Top;
    auto set = [&](float Vec2::*axis) {
        r.anchorMin.*axis = r.anchorMax.*axis = far ? 1.f : 0.f;
        r.size.*axis = size;
        // Measured from the edge to the pivot. Inset 10, size 50 and pivot 0.5 give 35 at the left
        // and -35 at the right, where the rectangle spans -60 to -10.
        r.position.*axis = far ? -inset - size * (1 - r.pivot.*axis) : inset + size * r.pivot.*axis;
    };
    set(edge == Edge::Left || edge == Edge::Right ? &Vec2::x : &Vec2::y);
    SetRect(r);
}

}  // namespace engine
