/*
 * Keeps one list of loadable scenes for the whole program: built-in files first, then what Add
 * appends. A scene's number is its index there, and searches by name run from the back so that the
 * latest one wins.
 */
#include "engine/scene/scene_list.h"

#include <filesystem>

#include "engine/base/text.h"
#include "engine/scene/resources.h"

namespace engine {
namespace {

std::vector<SceneSource>& All() {
    static auto* all = [] {
        auto* scenes = new std::vector<SceneSource>;
        // The map is sorted by path, which fixes the numbers of the built-in scenes.
        for (auto& [path, file] : ResourceFiles()) {
            if (!path.starts_with("scenes/") || !path.ends_with(".xml")) continue;
            scenes->push_back({std::filesystem::path(file.name).stem().string(), file.name,
                               [&file] { return file.Read(); }, LoadAsset});
        }
        return scenes;
    }();
    return *all;
}

}  // namespace

std::optional<SceneSource> SceneList::Find(std::string_view nameOrPath, ScenesOf first) {
    // Just the part after the last slash counts: "lessons/intro" looks for "intro". Without a
    // slash, rfind gives npos, and adding 1 makes it 0.
    auto name = nameOrPath.substr(nameOrPath.rfind('/') + 1);
    const SceneSource* found = nullptr;
    for (auto scene = All().rbegin(); scene != All().rend(); ++scene) {
        if (!EqualIgnoreCase(scene->name, name)) continue;
        bool isWanted = (scene->owner != nullptr) == (first == ScenesOf::Bundles);
        if (isWanted) return *scene;
        // The latest scene of the other kind, used if the wanted kind has none.
        if (!found) found = &*scene;
    }
    return found ? std::optional(*found) : std::nullopt;
}

std::string SceneList::NameOf(int number) {
    return number >= 0 && number < int(All().size()) ? All()[size_t(number)].name : std::string();
}
int SceneList::NumberOf(std::string_view name) {
    for (size_t i = All().size(); i-- > 0;)
        if (EqualIgnoreCase(All()[i].name, name)) return int(i);
    return -1;
}

void SceneList::Add(SceneSource scene) { All().push_back(std::move(scene)); }
void SceneList::RemoveAllOf(const void* owner) {
    // Scenes behind the removed ones move up, so their numbers change.
    std::erase_if(All(), [&](auto& scene) { return scene.owner == owner; });
}

}  // namespace engine
