/*
 * Draws a given answer on the final pages of a scene. Each record class reads the entries of the
 * answer in its own way, as a choice, a target or a side, and switches on the images that stand
 * for them. Several classes never switch an image off, so the scene has to start with those images
 * hidden.
 */
#include "courses/math/tests/scene_records.h"

SC_CLASS(MathTest::StaticImageList, Component, images)
SC_CLASS(MathTest::TitleContentSerialized, Component, userName, userScore)
SC_CLASS(MathTest::AnswerRecord, Component)
SC_CLASS(MathTest::_3squareContentSerialized, MathTest::AnswerRecord, number, describe, mark1, mark2, mark3, mark4, icon1, icon2, icon3)
SC_CLASS(MathTest::_2or3setPicture, MathTest::AnswerRecord, wrong)
SC_CLASS(MathTest::_multiselectSerialized, MathTest::AnswerRecord, select1, select2, select3, select4, select5, select6, select7, select8, mark)
SC_CLASS(MathTest::_lineContentSerialized, MathTest::AnswerRecord, mark1, mark2, mark3, mark4, mark5)
SC_CLASS(MathTest::_dragContentSerialized, MathTest::AnswerRecord, item1, item2, item3, item4, item5, item6, mark1, mark2)
SC_CLASS(MathTest::_2rectContentSerialized, Component)
SC_ALIAS("StaticImageList", MathTest::StaticImageList)
SC_ALIAS("TitleContentSerialized", MathTest::TitleContentSerialized)
SC_ALIAS("_3squareContentSerialized", MathTest::_3squareContentSerialized)
SC_ALIAS("_2or3setPicture", MathTest::_2or3setPicture)
SC_ALIAS("_multiselectSerialized", MathTest::_multiselectSerialized)
SC_ALIAS("_lineContentSerialized", MathTest::_lineContentSerialized)
SC_ALIAS("_dragContentSerialized", MathTest::_dragContentSerialized)
SC_ALIAS("_2rectContentSerialized", MathTest::_2rectContentSerialized)

namespace MathTest {
namespace {

// Gives the length of the answer if nothing was chosen, so callers have to test or limit the
// index.
size_t ChosenOf(const Answer& answer) {
    return size_t(std::ranges::find_if(answer, [](int given) { return given != kNothing; }) - answer.begin());
}

// The place of a target among those of its question, in the order of the scene.
size_t PlaceOfTarget(SceneObject* layout, int target) {
    // Counts targets, not children. For "object-2", "object-3", "object-1" in this order, target 0
    // is at place 2. A target that isn't found gives 0.
    size_t place = 0;
    for (auto* child : layout->Children()) {
        int number = NumberOf(*child, "object-");
        if (number == target + 1) return place;
        if (number > 0) ++place;
    }
    return 0;
}

}  // namespace

void AnswerRecord::Put(const Ref<Image>& image, Sign sign) {
    if (!image) return;
    image->object->SetActive(true);
    image->sprite = InScene<StaticImageList>().images.at(sign);
}

void _3squareContentSerialized::Show(const Answered& answered) {
    Ref<Image>* marks[] = {&mark1, &mark2, &mark3, &mark4};
    for (auto* mark : marks)
        if (*mark) (*mark)->object->SetActive(false);
    // Any index above 3 ends at the fourth mark, so that the array isn't overrun.
    Put(*marks[std::min<size_t>(ChosenOf(answered.answer), 3)], SignOf(answered.isRight));
}

void _2or3setPicture::Show(const Answered& answered) {
    size_t chosen = ChosenOf(answered.answer);
    if (answered.isRight || chosen >= answered.answer.size()) return;
    // A simple question shows the picture that was wrongly chosen; from kSpecialChoice on, the
    // child with the chosen option's index is its mark.
    if (answered.question.Kind() < kSpecialChoice) wrong->sprite = answered.question.sprites[chosen].sprite;
    else if (auto* mark = wrong->object->Child(int(chosen))) mark->SetActive(true);
}

void _multiselectSerialized::Show(const Answered& answered) {
    Ref<Image>* options[] = {&select1, &select2, &select3, &select4, &select5, &select6, &select7, &select8};
    for (size_t i = 0; i < answered.answer.size() && i < std::size(options); ++i)
        if (answered.answer[i] != kNothing) Put(*options[i], kChosen);
    if (!answered.isReview) Put(mark, SignOf(answered.isRight));
}

void _lineContentSerialized::Show(const Answered& answered) {
    constexpr int kLines = 3;  // index of the child that holds the lines, by start and target
    Ref<Image>* marks[] = {&mark1, &mark2, &mark3, &mark4, &mark5};
    auto* lines = object->Child(kLines);
    for (size_t start = 0; start < answered.answer.size(); ++start) {
        int target = answered.answer[start];
        if (target == kNothing) continue;
        // Marks follow the order of the targets in the layout, so the sign belongs to the target's
        // place and not to the start. Places after the fifth share the last mark.
        size_t place = std::min(PlaceOfTarget(answered.layout, target), std::size(marks) - 1);
        if (!answered.isReview) Put(*marks[place], SignOf(target == int(start)));
        // For a line from start 0 to target 2, this leads to "line_3" below the first child.
        auto* from = lines ? lines->Child(int(start)) : nullptr;
        if (auto* line = from ? from->Find("line_" + std::to_string(target + 1)) : nullptr) line->SetActive(true);
    }
}

void _dragContentSerialized::Show(const Answered& answered) {
    const std::vector<Ref<Image>>* items[] = {&item1, &item2, &item3, &item4, &item5, &item6};
    // A 1 shows the first image of the place and hides the second, a 2 does the reverse, and an
    // empty place hides both.
    for (size_t place = 0; place < answered.answer.size() && place < std::size(items); ++place)
        for (size_t side = 0; side < items[place]->size(); ++side)
            if (auto& image = (*items[place])[side]) image->object->SetActive(answered.answer[place] == int(side) + 1);
    if (answered.isReview) return;
    for (auto* mark : {&mark1, &mark2}) Put(*mark, SignOf(answered.isRight));
}

}  // namespace MathTest
