#include "engine/scene/template.h"

#include "engine/base/log.h"
#include "engine/base/text.h"
#include "engine/core/world.h"
#include "engine/scene/resources.h"
#include "engine/scene/scene_builder.h"

SC_CLASS(engine::Template, engine::Asset, Root, (Spawn, SceneObject*))

namespace engine {
namespace {

std::map<std::string, TemplateBuilder::Build>& Builders() {
    static auto* builders = new std::map<std::string, TemplateBuilder::Build>;
    return *builders;
}

int CountObjects(const SceneObject& object) {
    int count = 1;
    for (auto* child : object.Children()) count += CountObjects(*child);
    return count;
}

AssetKind files(typeid(Template), {"xml"}, [](const AssetFile& file) -> Shared<Asset> {
    Problems problems;
    SceneObject* root = nullptr;
    if (auto document = SceneDocument::Parse(file.path, file.bytes, problems))
        root = SceneBuilder(*document, LoadAsset, problems).BuildTemplate();
    for (auto& problem : problems) LogWarning(problem);
    return root ? Make<Template>(*root) : nullptr;
});

AssetProvider builders(typeid(Template), [](std::string_view path) -> Shared<Asset> {
    auto builder = Builders().find(ToLower(path));
    if (builder == Builders().end()) return nullptr;
    auto* root = World::NewSleeping(std::string(path.substr(path.rfind('/') + 1)), nullptr);
    builder->second(*root);
    return Make<Template>(*root);
});

}  // namespace

Template::Template(SceneObject& root) : root(World::Detach(root)), objectCount(CountObjects(root)) {}

SceneObject* Template::Spawn(SceneObject* parent) const { return Clone(root, parent); }

SceneObject* Spawn(std::string_view path, SceneObject* parent) {
    auto original = Load<Template>(path);
    if (!original) throw EmptyReference("no template " + std::string(path));
    return original->Spawn(parent);
}

TemplateBuilder::TemplateBuilder(std::string path, Build build) { Builders()[ToLower(path)] = build; }

}  // namespace engine
