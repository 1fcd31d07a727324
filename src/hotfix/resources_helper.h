#pragma once
#include "engine/core/task.h"

// Lets go of everything that a Pinyin level brought into memory.
class ResourcesHelper {
public:
    // To be started before the next scene is asked for. The figures go at once, and the rest as soon as the old scene
    // has gone: what the next one loads is never touched.
    static Task<> RemoveResources();
};
