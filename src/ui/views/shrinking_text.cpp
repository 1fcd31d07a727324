#include "ui/views/shrinking_text.h"

#include "engine/ui/text.h"

void ShrinkingText::OnLateFrame() {
    auto* words = Get<Text>();
    if (!words || words->text == fitted) return;
    if (ownSize == 0) ownSize = words->fontSize;
    fitted = words->text;
    words->fontSize = ownSize;
    while (words->fontSize > leastSize && words->Layout().Size().y > object->Size().y) words->fontSize -= 2;
}

SC_CLASS(ShrinkingText, Component, leastSize)
