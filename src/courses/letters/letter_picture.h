#pragma once
#include "engine/gfx/sprite.h"
#include "engine/prelude.h"

// Pictures of letters and syllables as children write them, wherever a scene or a pack wants one:
//
//   <Image sprite="letters/letter_bā"/>
//
// All have the same height, so that their letters stand on one line. One that stands alone, "letters/alone_bā", has no room for
// tails and marks that its letters lack, and is larger for it. None for texts that nobody can write.
Shared<Sprite> PictureOfLetters(std::string_view text, Color color, bool isAlone = false);
