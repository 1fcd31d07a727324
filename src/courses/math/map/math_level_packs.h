#pragma once
#include "content/level_preparation.h"

// What a level of the maths course needs before it can open.
extern const PreparationRow kMathLevels;
