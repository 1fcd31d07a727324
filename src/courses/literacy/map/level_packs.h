#pragma once
#include "content/level_preparation.h"

// What a level or test of the literacy course needs before it opens.
extern const PreparationRow kLiteracyLevels;
