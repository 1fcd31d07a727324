/*
 * Fills a row of the board and keeps its data; the caller's `loadImage` comes last and picks the
 * mark, so the row needn't know the pictures.
 */
#include "courses/english/tests/assessment_widgets.h"

SC_CLASS(SelectionLabel, Component, number, context, Iron, refresh, InitDataWithRightOrWrong)
SC_CLASS(ImageConfig, Component, getInstance, images)
SC_CLASS(mp3Config, Component, getInstance, mp3)

void SelectionLabel::InitDataWithRightOrWrong(int place, const std::string& text, bool isRight, const std::function<void(bool, SelectionLabel*)>& loadImage) {
    data = {place, text, isRight};
    number->text = std::to_string(place);
    context->text = text;
    loadImage(isRight, this);
}
