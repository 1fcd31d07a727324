#pragma once
#include "engine/prelude.h"

// Shows a template as a screen of the phone itself: over everything, whatever scene comes and goes. Whoever opens it
// closes it.
SceneObject* OpenHostWindow(std::string_view templatePath, int order = 0);
void CloseHostWindow(SceneObject* window, double secondsFromNow = 0);
