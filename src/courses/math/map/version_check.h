#pragma once
#include "base/course.h"
#include "engine/core/task.h"

// Tells parents of a newer version of the program, if a course's servers know one, and leads them there.
Task<> CheckVersion(const Course& course);
