#pragma once
#include "engine/prelude.h"

// Letters as children write them, from assets/letters/letters.tsv. One table serves what is written, shown and pictured.
//
// 0 is the line they stand on, 1 the height of an x.
using LetterStroke = std::vector<Vec2>;

// In writing order: of a letter, of several side by side ("ang", "b p"), or of a syllable with its tone mark ("bā"). The points of a
// stroke are about so far apart, and none of its corners is left out. Throws for texts with anything else in them.
std::vector<LetterStroke> StrokesOfLetters(std::string_view text, float spacing);
bool HasLetterStrokes(std::string_view text);

Rect BoundsOf(const std::vector<LetterStroke>&);
