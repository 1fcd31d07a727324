#pragma once
#include "engine/prelude.h"

// Asks a parent, and then begins the open course anew, on the servers first. People see how it goes; `done` runs after it went
// well, unless its owner is gone.
void ResetCourse(Action done);
