#pragma once
#include "engine/prelude.h"

// Letters as children write them, from assets/letters/letters.tsv. The same table serves the writing game, its model and
// all pictures.
//
// y is 0 at the base line and 1 at the height of an x.
using LetterStroke = std::vector<Vec2>;

// The strokes, in writing order, of a letter, of several side by side ("ang", "b p"), or of a syllable with its tone mark
// ("bā"). Points are about `spacing` apart, and corners are always among them. Throws if the text contains anything else.
std::vector<LetterStroke> StrokesOfLetters(std::string_view text, float spacing);
bool HasLetterStrokes(std::string_view text);

Rect BoundsOf(const std::vector<LetterStroke>&);
