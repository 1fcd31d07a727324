/*
 * Turns the scene tree into a sorted list of drawables and plays it to the painter for each camera
 * and for the overlays. The list is collected anew when the tree's version changes, while clips,
 * alphas and sort keys are worked out in every Update, since they can change without the tree.
 * Entries hold indices into the clip areas and alpha groups, whose values build on those of the
 * nodes outside them. DrawAll reads the one shared list as it stands, so Update has to come first,
 * as in DrawScene and Camera::Render.
 */
#include <unordered_map>

#include "engine/core/messages.h"
#include "engine/core/world.h"
#include "engine/gfx/drawable.h"
#include "engine/gfx/screen.h"
#include "engine/gfx/spot_light.h"
#include "engine/ui/canvas.h"

namespace engine {
namespace {

// `now` and the outer link in `clip` point into the vector of nodes, so Refresh sets them only
// after collecting, when the vector no longer grows.
struct AreaNode {
    ClipArea* area;
    int outer;  // index; -1 for none
    Clip clip;
    const Clip* now = nullptr;  // the clip for things below it
};
struct GroupNode {
    const Component* source;
    const AlphaGroup* group;  // null: a canvas, which hides all that is below it while it is switched off
    int outer;
    // product of the alphas from the outermost group to this one
    float now = 1;
};

struct Entry {
    Drawable* drawable;
    // indices into the list's areas and groups; -1 for none
    int area, group;
    const Canvas* root;     // outermost canvas above it; a camera canvas is seen only through its camera
    const Canvas* sorting;  // the canvas that gives it its place in the order
    SortKey key;
};

// All drawables of the scene, in scene order. They are collected again only when the tree has changed.
class DrawList {
public:
    void Update() {
        if (version != World::TreeVersion()) Collect();
        // Collect adds outer nodes before inner ones, so one pass forwards finds each outer value
        // already renewed.
        for (auto& node : areas) Refresh(node);
        for (auto& node : groups) {
            node.now = node.outer < 0 ? 1 : groups[size_t(node.outer)].now;
            // A canvas multiplies by 1 or 0, a group by its alpha: 0.5 inside 0.5 gives 0.25. A
            // group that is switched off passes the outer value on.
            if (!node.group) node.now *= float(node.source->IsEnabled());
            else if (node.source->IsEnabled()) node.now *= node.group->GroupAlpha();
        }
        Sort();
    }
    const std::vector<Entry*>& Sorted() const { return sorted; }
    const Clip* ClipOf(const Entry& e) const { return e.area < 0 ? nullptr : areas[size_t(e.area)].now; }
    float AlphaOf(const Entry& e) const { return e.group < 0 ? 1 : groups[size_t(e.group)].now; }

private:
    enum class Role { Other, Drawable, ClipArea, AlphaGroup, Canvas };

    // Remembers the answer for each type, so the type checks run once per type and not for every
    // component. The first match wins: a type that is both Drawable and Canvas counts as Drawable
    // only.
    static Role RoleOf(const Component& component) {
        static auto* roles = new std::unordered_map<const TypeInfo*, Role>;
        auto& type = component.Type();
        auto [known, isNew] = roles->try_emplace(&type, Role::Other);
        if (!isNew) return known->second;
        if (type.Is(typeid(Drawable))) known->second = Role::Drawable;
        else if (type.Is(typeid(ClipArea))) known->second = Role::ClipArea;
        else if (type.Is(typeid(AlphaGroup))) known->second = Role::AlphaGroup;
        else if (type.Is(typeid(Canvas))) known->second = Role::Canvas;
        return known->second;
    }

    void Collect() {
        version = World::TreeVersion();
        entries.clear();
        areas.clear();
        groups.clear();
        for (auto& root : World::Roots()) Collect(*root.Peek(), {nullptr, -1, -1, nullptr, nullptr, {}});
        // Pointers are taken only when all entries are in, since a growing vector moves its
        // elements.
        sorted.clear();
        for (auto& entry : entries) sorted.push_back(&entry);
    }

    // `above` holds what entries inherit from the objects above them.
    void Collect(const SceneObject& object, Entry above) {
        // An inactive object is left out with everything below it.
        if (!object.IsActiveInTree()) return;
        auto components = object.Components();
        // A clip area cuts the objects below its own, not the drawables beside it, so it is kept
        // apart until those are entered.
        int ownArea = -1;
        // Groups and canvases are gathered before any drawable is entered, so they also hold for
        // drawables that come earlier among the components.
        for (auto* component : components) {
            auto role = RoleOf(*component);
            if (role == Role::AlphaGroup) {
                groups.push_back({component, static_cast<AlphaGroup*>(component), above.group});
                above.group = int(groups.size()) - 1;
            } else if (role == Role::ClipArea) {
                areas.push_back({static_cast<ClipArea*>(component), above.area, {}});
                ownArea = int(areas.size()) - 1;
            } else if (role == Role::Canvas) {
                auto* canvas = static_cast<Canvas*>(component);
                groups.push_back({component, nullptr, above.group});
                above.group = int(groups.size()) - 1;
                if (!above.root) above.root = canvas;
                // A nested canvas that doesn't sort itself leaves its things in the place of the
                // canvas above.
                if (above.root == canvas || canvas->sortsItself) above.sorting = canvas;
            }
        }
        for (auto* component : components) {
            if (RoleOf(*component) != Role::Drawable) continue;
            entries.push_back(above);
            entries.back().drawable = static_cast<Drawable*>(component);
        }
        if (ownArea >= 0) above.area = ownArea;
        // `above` is handed on as a copy, so what one child adds doesn't reach its siblings.
        for (int i = 0, count = object.ChildCount(); i < count; ++i) Collect(*object.Child(i), above);
    }

    void Refresh(AreaNode& node) {
        auto* outer = node.outer < 0 ? nullptr : areas[size_t(node.outer)].now;
        // An area that is switched off hands the outer clip on unchanged.
        node.now = outer;
        if (!node.area->IsEnabled()) return;
        node.clip = {outer, node.area->WorldArea()};
        node.now = &node.clip;
    }

    void Sort() {
        for (auto& e : entries) {
            // Elements of one canvas share its key and so keep their scene order among themselves;
            // other drawables bring their own key.
            bool inCanvas = e.sorting && e.drawable->IsCanvasElement();
            e.key = inCanvas ? SortKey{e.sorting->sortingLayer, e.sorting->sortingOrder, e.sorting->object->Position().z}
                             : e.drawable->Sorting();
        }
        auto isBehind = [](const Entry* a, const Entry* b) {
            // std::sort may swap equal items, so equal keys are decided by address, and things
            // with the same key don't change places between pictures.
            return a->key == b->key ? a < b : a->key.IsBehind(b->key);  // entries are in scene order
        };
        std::sort(sorted.begin(), sorted.end(), isBehind);
    }

    uint64_t version = 0;
    std::vector<Entry> entries;
    std::vector<AreaNode> areas;
    std::vector<GroupNode> groups;
    std::vector<Entry*> sorted;
};

DrawList& TheList() {
    static auto* list = new DrawList;
    return *list;
}

template <class F> void DrawAll(Painter& painter, F isSeen) {
    auto& list = TheList();
    for (auto* entry : list.Sorted()) {
        // The list also holds drawables that are switched off, so this is asked at every drawing.
        if (!entry->drawable->IsActiveAndEnabled() || list.AlphaOf(*entry) <= 0 || !isSeen(*entry)) continue;
        painter.SetClip(list.ClipOf(*entry));
        painter.SetAlpha(list.AlphaOf(*entry));
        painter.SetMaterial(entry->drawable->Material());
        GuardHook(*entry->drawable, "Draw", [&] { entry->drawable->Draw(painter); });
    }
}

void DrawThrough(Painter& painter, const Camera& camera, Vec2 size) {
    auto& v = camera.viewport;
    // The viewport is a fraction of the picture: x 0.5 and width 0.5 in a picture 800 wide give
    // the pixels from 400 to 800.
    painter.SetView(camera.View(), {v.x * size.x, v.y * size.y, v.width * size.x, v.height * size.y});
    if (camera.clearsColor) painter.Clear(camera.background);
    if (auto* light = SpotLight::Current()) painter.SetSpot(light->ToSpot());
    DrawAll(painter, [&](const Entry& e) {
        // The shift comes before the `&`: layer 3 is seen if bit 3 of the mask is set.
        if (!(camera.layers >> e.drawable->object->GetLayer() & 1)) return false;
        // Things outside canvases are seen by every camera with their layer. An overlay canvas has
        // no camera, so it fails here and is left to DrawOverlays.
        return !e.root || e.root->ShownBy() == &camera;
    });
}

void DrawOverlays(Painter& painter, const Rect& pixels) {
    // Maps logical pixels from the lower left to -1..1: at width 800, x 400 lands on 0.
    painter.SetView({2 / float(Screen::Width()), 0, 0, 2 / float(Screen::Height()), -1, -1}, pixels);
    DrawAll(painter, [](const Entry& e) { return e.root && !e.root->ShownBy(); });
}

std::vector<Camera*> CamerasInOrder() {
    std::vector<Camera*> cameras;
    for (auto* camera : Camera::All())
        if (camera->IsActiveAndEnabled() && !camera->IsGone()) cameras.push_back(camera);
    std::sort(cameras.begin(), cameras.end(), [](auto* a, auto* b) {
        // Greater depth is drawn later and so on top; equal depths follow the scene, which keeps
        // their order fixed.
        return a->depth != b->depth ? a->depth < b->depth : a->object->SceneOrder() < b->object->SceneOrder();
    });
    return cameras;
}

}  // namespace

bool DrawScene() {
    TheList().Update();
    auto& painter = Painter::Get();
    auto cameras = CamerasInOrder();
    // Cameras with a target come first, so that the screen can show their new pictures.
    for (auto* camera : cameras) {
        if (!camera->target) continue;
        painter.Begin(*camera->target);
        DrawThrough(painter, *camera, camera->target->GetSize());
        painter.End();
    }
    auto& screen = Screen::Picture();
    Rect whole{0, 0, float(screen.Width()), float(screen.Height())};
    painter.Begin(screen);
    painter.SetView({}, whole);
    // Cameras may cover only a part of the screen or not clear at all, so old pixels are removed
    // first.
    painter.Clear(kBlack);
    for (auto* camera : cameras)
        if (!camera->target) DrawThrough(painter, *camera, whole.Size());
    DrawOverlays(painter, whole);
    // What End returned for the targets is dropped; the screen's picture alone decides whether the
    // window is updated.
    return painter.End();
}

void Camera::Render() {
    // Layout comes before Update, which reads the clip areas and canvas positions that it may
    // move.
    World::LayOutNow();
    TheList().Update();
    auto& painter = Painter::Get();
    // Without a target this paints into the screen's picture, with neither the black clearing nor
    // the overlays of DrawScene.
    auto& picture = target ? *target : Screen::Picture();
    painter.Begin(picture);
    DrawThrough(painter, *this, picture.GetSize());
    painter.End();
}

}  // namespace engine
