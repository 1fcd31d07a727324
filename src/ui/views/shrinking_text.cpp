/*
 * Fits a text again only when its words change, starting from its first size, so that shorter
 * words grow back.
 */
#include "ui/views/shrinking_text.h"

#include "engine/ui/text.h"

void ShrinkingText::OnLateFrame() {
    auto* words = Get<Text>();
    if (!words || words->text == fitted) return;
    if (ownSize == 0) ownSize = words->fontSize;
    fitted = words->text;
    words->fontSize = ownSize;
    auto isTooLarge = [&] {
        Vec2 needed = words->Layout().Size(), place = object->Size();
        // Lines that wrap show their excess as height, so width counts only without wrapping.
        return needed.y > place.y || (!words->wraps && needed.x > place.x);
    };
    while (words->fontSize > leastSize && isTooLarge()) words->fontSize -= 2;
}

SC_CLASS(ShrinkingText, Component, leastSize)
