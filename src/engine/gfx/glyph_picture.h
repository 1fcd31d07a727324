#pragma once
#include "engine/core/workers.h"
#include "engine/gfx/sprite.h"

namespace engine {

// Loads the picture of a character, for screens that show a hundred at once: if it isn't in memory, it is drawn on a
// worker. Null if there is no such character.
//
//   auto picture = co_await LoadCharacter("Sprites/ChineseNew/1200/学");
Async<Shared<Sprite>> LoadCharacter(std::string path);

}  // namespace engine
