#pragma once
#include "engine/scene/field_writer.h"

namespace engine {

// Makes the sleeping objects that a file describes: first the whole tree with its components, then all fields, so that
// any of them can refer to any object. Anything wrong is added to the problems and left out.
class SceneBuilder {
public:
    SceneBuilder(const SceneDocument& document, AssetFinder finder, Problems& problems)
        : document(document), find(std::move(finder)), problems(problems), writer(document, problems) {}

    // A scene has many roots, a template one.
    std::vector<SceneObject*> BuildScene();
    SceneObject* BuildTemplate();
    const std::vector<SceneObject*>& Roots() const { return roots; }
    static bool IsObject(pugi::xml_node element);

private:
    struct Pending {
        Component* component;
        pugi::xml_node element;
    };

    SceneObject* BuildObject(pugi::xml_node element, SceneObject* parent, int depth);
    SceneObject* CopyTemplate(pugi::xml_node element, SceneObject* parent);
    void Fill(SceneObject& object, pugi::xml_node element, int depth);
    void AddComponent(SceneObject& object, pugi::xml_node element, std::vector<Component*>& brought);
    void SetAttributes(SceneObject& object, pugi::xml_node element);
    void Place(SceneObject& object, pugi::xml_node element);
    void SetFields();

    const SceneDocument& document;
    AssetFinder find;
    Problems& problems;
    FieldWriter writer;
    std::vector<SceneObject*> roots;
    std::vector<Pending> pending;
    int copied = 0;
};

}  // namespace engine
