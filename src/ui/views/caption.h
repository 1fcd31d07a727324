#pragma once
#include "engine/ui/text.h"

// The caption of a button, a row or a knob: the text of its child "Text". Null if it has none.
Text* CaptionOf(const SceneObject* object);
