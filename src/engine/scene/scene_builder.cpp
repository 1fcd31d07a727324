/*
 * Turns a parsed scene or template into sleeping objects in two passes. The first walks the XML
 * recursively: BuildObject makes or copies an object, and Fill gives it components, attributes and
 * children, matching them against what a template brought. Components are queued in `pending` on
 * the way, and SetFields writes their fields once the whole tree exists, so a field can refer to
 * an object further down in the file. A faulty element adds a problem and is skipped while its
 * siblings go on. Roots, queue and copy count add up over the builder's life, so use one builder
 * for one file.
 */
#include "engine/scene/scene_builder.h"

#include "engine/core/world.h"
#include "engine/io/outside_limits.h"
#include "engine/scene/template.h"

namespace engine {
namespace {

constexpr int kDeepest = 100;        // objects inside objects

}  // namespace

static bool IsCopy(pugi::xml_node element) { return std::string_view(element.name()) == "Use"; }
bool SceneBuilder::IsObject(pugi::xml_node element) {
    return IsCopy(element) || std::string_view(element.name()) == "Object";
}

std::vector<SceneObject*> SceneBuilder::BuildScene() {
    auto top = document.Top();
    if (std::string_view(top.name()) != "Scene") {
        problems.push_back(document.At(top) + "a scene begins with <Scene>, not <" + top.name() + ">");
        return {};
    }
    for (auto element : top.children()) {
        if (IsObject(element)) BuildObject(element, nullptr, 0);
        else problems.push_back(document.At(element) + "only objects stand in a scene, not <" + element.name() + ">");
    }
    SetFields();
    return roots;
}

SceneObject* SceneBuilder::BuildTemplate() {
    auto top = document.Top();
    if (!IsObject(top)) {
        problems.push_back(document.At(top) + "a template begins with <Object>, not <" + top.name() + ">");
        return nullptr;
    }
    auto* root = BuildObject(top, nullptr, 0);
    SetFields();
    return root;
}

// ---------- The tree

SceneObject* SceneBuilder::BuildObject(pugi::xml_node element, SceneObject* parent, int depth) {
    // The outermost object has depth 0, so 101 levels are built and the next one is refused. This
    // bounds the recursion, which a deeply nested file could otherwise drive until the stack is
    // full.
    if (depth > kDeepest) {
        problems.push_back(document.At(element) + "too many objects inside each other");
        return nullptr;
    }
    auto* object = IsCopy(element) ? CopyTemplate(element, parent) : World::NewSleeping("", parent);
    if (!object) return nullptr;
    // A root is listed before it is filled, so that the roots handed to the value readers already
    // include it. CheckSceneText also relies on this list to detach what was built.
    if (!parent) roots.push_back(object);
    Fill(*object, element, depth);
    return object;
}

SceneObject* SceneBuilder::CopyTemplate(pugi::xml_node element, SceneObject* parent) {
    std::string path = element.attribute("template").value();
    auto original = find(path, TypeOf<Template>());
    if (!original) {
        problems.push_back(document.At(element, "template") + "no template '" + path + "'");
        return nullptr;
    }
    auto& content = static_cast<Template&>(*original);
    // The template's full object count is added before anything is copied, so a file that repeats
    // a big template is stopped before the memory is spent. The sum isn't taken back on refusal,
    // so later copies in this file are refused too.
    copied += content.ObjectCount();
    if (copied > OutsideLimits::kCopiedObjects) {
        problems.push_back(document.At(element) + "too many objects");
        return nullptr;
    }
    return World::CopySleeping(content.Root(), parent);
}

// An element with the class or name of something from the template changes that; everything else is added.
void SceneBuilder::Fill(SceneObject& object, pugi::xml_node element, int depth) {
    // The components from before this element, taken before any are added. AddComponent strikes
    // out those it has matched: if the template has one Text and the file has two, the first
    // changes the template's and the second becomes a new one.
    auto components = object.Components();
    for (auto child : element.children())
        if (child.type() == pugi::node_element && !IsObject(child)) AddComponent(object, child, components);
    SetAttributes(object, element);
    // Children made in the loop below don't enter this list, so two new children of the same name
    // both come into being. Without the copy, the second would change the first.
    auto children = object.Children();
    for (auto child : element.children()) {
        if (!IsObject(child)) continue;
        std::string_view name = child.attribute("name").value();
        auto known = std::find_if(children.begin(), children.end(), [&](auto* o) { return o->name == name; });
        // A <Use> always adds a copy, even if a child of that name is there. An <Object> without a
        // name counts as "" and so matches a child whose name is empty.
        if (IsCopy(child) || known == children.end()) {
            BuildObject(child, &object, depth + 1);
        } else {
            Fill(**known, child, depth + 1);
            // Each child from the template is matched once; the next element of the same name
            // takes another one or adds its own.
            children.erase(known);
        }
    }
}

void SceneBuilder::AddComponent(SceneObject& object, pugi::xml_node element, std::vector<Component*>& brought) {
    auto* type = FindType(element.name());
    if (!type || !type->create || !type->Is(typeid(Component))) {
        problems.push_back(document.At(element) + "no such component: " + element.name());
        return;
    }
    // The class must be exactly the same. A component of a derived class doesn't match its base,
    // so naming the base adds a second component.
    auto known = std::find_if(brought.begin(), brought.end(), [&](auto* c) { return &c->Type() == type; });
    if (known == brought.end()) {
        pending.push_back({World::AddSleeping(object, *type), element});
    } else {
        pending.push_back({*known, element});
        brought.erase(known);
    }
}

// ---------- Attributes of objects

void SceneBuilder::SetAttributes(SceneObject& object, pugi::xml_node element) {
    // These are accepted here but left to Place, which needs them together because their effects
    // depend on order.
    static constexpr std::string_view kPlace[] = {"at", "anchor", "pivot", "size", "offsets"};
    ValueReader reader(find, &object, roots);
    for (auto attribute : element.attributes()) {
        std::string_view name = attribute.name(), text = attribute.value();
        writer.Try(element, attribute.name(), attribute.name(), [&] {
            if (name == "name") object.name = text;
            else if (name == "tag") object.tag = text;
            else if (name == "active") object.SetActive(ToBool(reader.Read(ValueTypeOf<bool>(), text)));
            else if (name == "layer") object.SetLayer(int(ToInt(reader.Read(ValueTypeOf<int>(), text))));
            else if (name == "turn") {
                // One number turns about z, as 2D objects need: "90" gives (0, 0, 90), while "10
                // 20" gives (10, 20, 0).
                auto n = ReadNumbers(text, 1, 3);
                object.SetLocalAngles(n.size() == 1 ? Vec3(0, 0, n[0]) : Vec3(n[0], n[1], n.size() > 2 ? n[2] : 0));
            } else if (name == "scale") {
                // One number scales all three axes: "2" gives (2, 2, 2). With two, z stays at 1:
                // "2 3" gives (2, 3, 1).
                auto n = ReadNumbers(text, 1, 3);
                object.SetLocalScale(n.size() == 1 ? Vec3(n[0], n[0], n[0])
                                                   : Vec3(n[0], n[1], n.size() > 2 ? n[2] : 1));
            } else if (name != "template" &&
                       std::find(std::begin(kPlace), std::end(kPlace), name) == std::end(kPlace)) {
                throw BadValue("no such attribute; has name active tag layer at turn scale anchor pivot size offsets");
            }
        });
    }
    Place(object, element);
}

void SceneBuilder::Place(SceneObject& object, pugi::xml_node element) {
    auto numbers = [&](const char* name, size_t least, size_t most) {
        // Stays empty if the attribute is missing or can't be read; both then leave the object's
        // present value alone.
        std::vector<float> read;
        if (auto a = element.attribute(name))
            writer.Try(element, name, name, [&] { read = ReadNumbers(a.value(), least, most); });
        return read;
    };
    auto at = numbers("at", 2, 3), anchor = numbers("anchor", 2, 4), pivot = numbers("pivot", 2, 2),
         size = numbers("size", 2, 2), offsets = numbers("offsets", 4, 4);
    // `at` alone doesn't give an object a rect; any of the other four does.
    if (object.HasRect() || !anchor.empty() || !pivot.empty() || !size.empty() || !offsets.empty()) {
        UiRect rect = object.GetRect();
        if (!anchor.empty()) {
            rect.anchorMin = {anchor[0], anchor[1]};
            rect.anchorMax = anchor.size() == 4 ? Vec2(anchor[2], anchor[3]) : rect.anchorMin;
            // Where the anchors lie apart on an axis, the old size is dropped. "0 0 1 0" sets the
            // width to 0 and keeps the height. An explicit `size` is applied afterwards and so
            // wins.
            if (rect.anchorMin.x != rect.anchorMax.x) rect.size.x = 0;
            if (rect.anchorMin.y != rect.anchorMax.y) rect.size.y = 0;
        }
        if (!pivot.empty()) rect.pivot = {pivot[0], pivot[1]};
        if (!size.empty()) rect.size = {size[0], size[1]};
        if (!at.empty()) rect.position = {at[0], at[1]};
        object.SetRect(rect);
        // Comes after SetRect, which would otherwise overwrite it. The last two numbers change
        // sign: "10 20 30 40" passes (10, 20) and (-30, -40).
        if (!offsets.empty()) object.SetOffsets({offsets[0], offsets[1]}, {-offsets[2], -offsets[3]});
        // The rect holds just x and y, so a third number is set separately, with x and y read back
        // from the placed object.
        if (at.size() == 3) object.SetLocalPosition({Vec2(object.LocalPosition()), at[2]});
    } else if (!at.empty()) {
        // Two numbers keep the present z: on a copy whose z is 5, "3 4" gives (3, 4, 5).
        object.SetLocalPosition({at[0], at[1], at.size() == 3 ? at[2] : object.LocalPosition().z});
    }
}

// Must run after the last BuildObject. The queue isn't cleared, so a second call would write all
// fields again.
void SceneBuilder::SetFields() {
    for (auto& [component, element] : pending)
        writer.SetAll(*component, element, ValueReader(find, component->object, roots));
}

}  // namespace engine
