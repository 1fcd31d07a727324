#pragma once
#include "engine/prelude.h"

// Whether the tick box of this row lets a login go on. If not, it asks for the tick.
bool HasAgreed(const SceneObject* row);
