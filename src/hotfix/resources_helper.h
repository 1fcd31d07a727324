#pragma once
#include "content/pack_records.h"
#include "engine/core/task.h"

// Releases everything that a Pinyin level has loaded, and knows the names of its packs.
class ResourcesHelper {
public:
    // Start it before the next scene is requested. The figures are cleared at once and the rest a frame later, when the old
    // scene has gone, so that nothing loaded by the next scene is touched.
    static Task<> RemoveResources();

    // The name of this kind of pack in the panels, such as "动画资源".
    static std::string GetResName(LevelResTypeSpell kind);
};
