#pragma once
#include "content/level_preparation.h"

// What a radical needs before its film opens, and a stroke before its characters show.
extern const PreparationRow kRadicalFilms, kStrokeExamples;
