#pragma once
#include "content/level_preparation.h"

// What a level or a test of the literacy course needs before it can open.
extern const PreparationRow kLiteracyLevels;
