#pragma once
#include "content/level_preparation.h"

// What a radical needs before its film can open, and a stroke before its characters can be shown.
extern const PreparationRow kRadicalFilms, kStrokeExamples;
