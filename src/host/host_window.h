#pragma once
#include "engine/prelude.h"

// Shows a template as a screen of the phone itself: over everything, and across changes of scene. The caller must close it.
SceneObject* OpenHostWindow(std::string_view templatePath, int order = 0);
void CloseHostWindow(SceneObject* window, double secondsFromNow = 0);
