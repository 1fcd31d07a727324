#pragma once
#include "engine/core/workers.h"
#include "engine/gfx/sprite.h"

namespace engine {

// The picture of a character, for screens that show a hundred at once: what isn't in memory is drawn on a worker. None
// when there is no such character.
//
//   auto picture = co_await LoadCharacter("Sprites/ChineseNew/1200/学");
Async<Shared<Sprite>> LoadCharacter(std::string path);

}  // namespace engine
