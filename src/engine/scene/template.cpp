/*
 * Turns resource files and registered builder functions into sleeping object trees and copies them
 * on request. Two loaders serve the same asset type: one parses an .xml file through SceneDocument
 * and SceneBuilder, the other looks the path up in a table that TemplateBuilder objects fill. Both
 * hand the tree to a Template, which detaches it from the world and counts its objects once; Spawn
 * then clones it.
 */
#include "engine/scene/template.h"

#include "engine/base/log.h"
#include "engine/base/text.h"
#include "engine/core/world.h"
#include "engine/scene/resources.h"
#include "engine/scene/scene_builder.h"

SC_CLASS(engine::Template, engine::Asset, Root, (Spawn, SceneObject*))

namespace engine {
namespace {

// Made at first use, because a static TemplateBuilder of another source file may register before
// this file's statics exist.
std::map<std::string, TemplateBuilder::Build>& Builders() {
    static auto* builders = new std::map<std::string, TemplateBuilder::Build>;
    return *builders;
}

int CountObjects(const SceneObject& object) {
    int count = 1;
    for (auto* child : object.Children()) count += CountObjects(*child);
    return count;
}

// Detects a template that uses itself, directly or through others.
struct Reading {
    static inline std::vector<std::string> files;
    explicit Reading(const std::string& file) {
        // Throws before the push, so a refused file leaves the stack as it was: no destructor runs
        // for it.
        if (std::count(files.begin(), files.end(), file)) throw std::runtime_error("the template uses itself");
        files.push_back(file);
    }
    ~Reading() { files.pop_back(); }
};

AssetKind files(typeid(Template), {"xml"}, [](const AssetFile& file) -> Shared<Asset> {
    Reading reading(file.path);
    Problems problems;
    SceneObject* root = nullptr;
    if (auto document = SceneDocument::Parse(file.path, file.bytes, problems))
        root = SceneBuilder(*document, file.find, problems).BuildTemplate();
    for (auto& problem : problems) LogWarning(problem);
    return root ? Make<Template>(*root) : nullptr;
});

AssetProvider builders(typeid(Template), [](std::string_view path) -> Shared<Asset> {
    auto builder = Builders().find(ToLower(path));
    if (builder == Builders().end()) return nullptr;
    // The root is named after the last part: "effects/Ring" gives "Ring". Without a slash, npos +
    // 1 is 0 and the whole path is the name.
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

std::vector<std::string> TemplatePaths() {
    std::vector<std::string> paths;
    Problems ignored;
    for (auto& [path, file] : ResourceFiles()) {
        if (!path.ends_with(".xml") || path.starts_with("scenes/")) continue;
        auto document = SceneDocument::Parse(file.name, file.Read(), ignored);
        if (document && SceneBuilder::IsObject(document->Top())) paths.push_back(path.substr(0, path.size() - 4));
    }
    // These come out in lower case, as the constructor below stores them.
    for (auto& [path, build] : Builders()) paths.push_back(path);
    return paths;
}

TemplateBuilder::TemplateBuilder(std::string path, Build build) { Builders()[ToLower(path)] = build; }

}  // namespace engine
