#include "courses/literacy/level/level_scene_helper.h"

// Characters can be written before modules have an end of their own: until then the child returns to where it came from.
__attribute__((weak)) void LevelSceneHelper::CompleteWrite() { ActionBack(); }
__attribute__((weak)) void LevelSceneHelper::ShowGoldCollector(int, int, Action sender) { sender(); }
