#pragma once
#include <optional>

#include "engine/scene/scenes.h"
#include "engine/scene/value_reader.h"

namespace engine {

// A scene that can be loaded, and how its text and the assets that it names are found.
struct SceneSource {
    std::string name;
    std::string file;  // for messages
    std::function<std::string()> read;
    AssetFinder find;
    const void* owner = nullptr;  // the bundle that brought it
};

// All scenes that can be loaded. Those of bundles come and go; if several have the same name, the latest one counts.
class SceneList {
public:
    static std::optional<SceneSource> Find(std::string_view nameOrPath, ScenesOf first = ScenesOf::Program);
    static std::string NameOf(int number);
    static int NumberOf(std::string_view name);  // -1 when there is none

    static void Add(SceneSource scene);
    static void RemoveAllOf(const void* owner);
};

}  // namespace engine
