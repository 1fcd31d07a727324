#pragma once
#include "engine/gfx/sprite.h"
#include "engine/prelude.h"

// Pictures of letters and syllables as children write them, wherever a scene or a pack wants one:
//
//   <Image sprite="letters/letter_bā"/>
//
// All have the same height, so that letters in a row share one base line. A letter that stands alone, "letters/alone_bā",
// gets only the room that its own tails and marks need, so it appears larger. Null for texts whose strokes aren't known.
Shared<Sprite> PictureOfLetters(std::string_view text, Color color, bool isAlone = false);
