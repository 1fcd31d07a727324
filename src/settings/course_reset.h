#pragma once
#include "engine/prelude.h"

// Asks a parent, then resets the open course, on the servers first. People see the result; `done` runs after a success,
// unless its owner has gone.
void ResetCourse(Action done);
