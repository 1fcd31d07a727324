#pragma once
#include "engine/core/asset.h"
#include "engine/core/scene_object.h"

namespace engine {

// A tree of objects to be copied: a box, a button, an effect. It comes from a file below assets/ or from a builder; it
// sleeps and never changes.
class Template : public Asset {
public:
    Template() = default;
    explicit Template(SceneObject& root);  // takes the sleeping tree out of the scene

    const SceneObject& Root() const { return *root; }
    int ObjectCount() const { return objectCount; }

    // A copy, awake when this returns. Without a parent it becomes a root of the active scene.
    SceneObject* Spawn(SceneObject* parent = nullptr) const;

protected:
    void OnUnload() override { root = nullptr; }

private:
    Shared<SceneObject> root;
    int objectCount = 0;
};

// The same by path: Spawn("ui/Card", canvas). Throws when there is no such template.
SceneObject* Spawn(std::string_view path, SceneObject* parent = nullptr);

// Paths of all built-in templates, from files and builders.
std::vector<std::string> TemplatePaths();

// Builds the template of a path in code, if there is no file for it:
//   static TemplateBuilder ring("effects/Ring", [](SceneObject& root) { root.Add<RingView>()->width = 4; });
struct TemplateBuilder {
    using Build = void (*)(SceneObject& root);
    TemplateBuilder(std::string path, Build build);
};

}  // namespace engine
