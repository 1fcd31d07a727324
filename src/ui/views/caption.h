#pragma once
#include "engine/ui/text.h"

// What a button, a row or a knob says: the text of its child "Text". Null when it says nothing.
Text* CaptionOf(const SceneObject* object);
