/*
 * Finds the child first and its text second, giving null if either is missing.
 */
#include "ui/views/caption.h"

Text* CaptionOf(const SceneObject* object) {
    auto* words = object ? object->Find("Text") : nullptr;
    return words ? words->Get<Text>() : nullptr;
}
