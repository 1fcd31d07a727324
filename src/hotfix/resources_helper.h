#pragma once
#include "content/pack_records.h"
#include "engine/core/task.h"

// Lets go of everything that a Pinyin level brought into memory, and knows the names of its packs.
class ResourcesHelper {
public:
    // To be started before the next scene is asked for. The figures go at once, and the rest as soon as the old scene
    // has gone: what the next one loads is never touched.
    static Task<> RemoveResources();

    // How panels call a pack of this kind: "动画资源".
    static std::string GetResName(LevelResTypeSpell kind);
};
