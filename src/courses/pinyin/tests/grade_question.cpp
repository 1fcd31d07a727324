/*
 * Draws the answers to one question, the child's or the right ones, with marks for right and
 * wrong. ShowAnswers picks the question's answers out of the sheet that holds the whole paper,
 * grades them and then spawns templates for them. Grading comes first because it sets the flags
 * and the wrong parts that decide the marks. Sort and Select become one row of cards, DoubleChoice
 * one joined picture, and other kinds a box for each part.
 */
#include "courses/pinyin/tests/grade_question.h"

#include "courses/pinyin/tests/word.h"
#include "engine/scene/resources.h"
#include "engine/scene/template.h"
#include "engine/ui/image.h"

namespace PaperTest {
namespace {

AnswerList AnswersOf(const AnswerList& all, const QuestionInformation& question) {
    AnswerList answers;
    std::ranges::copy_if(all, std::back_inserter(answers), [&](auto& answer) { return answer->QuestionIndex == question.questionIndex; });
    return answers;
}

// A template without a TrueOrFalse object gets no mark, and an empty picture leaves the template's
// own image in place.
SceneObject* NewPart(const char* name, SceneObject* place, bool isRight, const std::string& picture = {}) {
    auto* part = Spawn(std::string("Prefabs/Test/Grade/") + name, place);
    auto mark = isRight ? "Sprites/Test/Other/Grade_True" : "Sprites/Test/Other/Grade_False";
    if (auto* shown = part->Find("TrueOrFalse")) shown->Need<Image>()->sprite = Load<Sprite>(mark);
    if (!picture.empty()) part->Need<Image>("Image")->sprite = Load<Sprite>(picture);
    return part;
}

// In the form that children learn to write.
void ShowLetters(SceneObject* place, const std::string& letters) {
    // An empty text hides the place, so a missing answer shows no letters. The text is part of the
    // resource name: "ba" loads letters/letter_ba.
    place->SetActive(!letters.empty());
    if (!letters.empty()) place->Need<Image>()->sprite = Load<Sprite>("letters/letter_" + letters);
}

// Puts each card at the height where it was written.
void ShowOnLines(SceneObject* place, const AnswerList& answers, bool isRight) {
    // PointLayer is the index, so it must lie within 0 to 5: 1 puts a card at 45, 4 at -25, and
    // both 0 and 3 at 0.
    constexpr float kHeights[] = {0, 45, 25, 0, -25, -45}, kRoom = 240;
    auto* lines = NewPart("Lines", place, isRight)->Need("AnswerWords");
    std::vector<SceneObject*> cards;
    for (auto& answer : answers) {
        cards.push_back(Spawn("Prefabs/Test/Grade/SortText", lines));
        ShowLetters(cards.back(), answer->AnswerString);
    }
    MyLayout::OpenLayout(*lines->Need("Middle"), cards, kRoom);
    // Keeps the x that the layout has just given and replaces y, so it has to come after
    // OpenLayout.
    for (size_t i = 0; i < cards.size(); ++i) cards[i]->SetLocalPosition({cards[i]->LocalPosition().x, kHeights[size_t(answers[i]->PointLayer)]});
}

std::string Joined(const AnswerList& answers, const char* between) {
    std::vector<std::string> texts;
    for (auto& answer : answers) texts.push_back(answer->AnswerString);
    return Join(texts, between);
}

}  // namespace

Grading ShowAnswers(SceneObject* place, const QuestionInformation& question, bool isTrueAnswer, std::optional<int> onlyPart) {
    auto& sheet = ReadAnswer::getInstance();
    auto truths = AnswersOf(sheet.TrueAnswer, question), given = AnswersOf(sheet.PlayerAnswer, question);
    auto answers = isTrueAnswer ? truths : given;
    if (isTrueAnswer && question.questionType == QuestionType::Select) {  // keep the child's order, since any is right
        // Right cards that the child didn't place get the end position and go last. With truths 1,
        // 2, 3 and given 3, 1, the row becomes 3, 1, 2.
        auto placeInRow = [&](auto& truth) { return std::ranges::find(given, truth->SubQuestionIndex, &Answer::SubQuestionIndex) - given.begin(); };
        std::ranges::stable_sort(answers, {}, placeInRow);
    }
    // Covers the whole question even if one part is wanted, so the returned points are never those
    // of a single part.
    auto grading = Grade(question, truths, answers);
    if (question.questionType == QuestionType::Sort || question.questionType == QuestionType::Select) {
        ShowOnLines(place, answers, grading.isRight);
        return grading;
    }
    if (question.questionType == QuestionType::DoubleChoice) {
        auto* all = NewPart("SubQuestion", place, grading.isRight, question.subQuestionList.at(0).gradeImagePath);
        ShowLetters(all->Need("Answer"), Joined(answers, "  "));
        return grading;
    }
    auto parts = question.subQuestionList;  // in the order that the child saw
    std::ranges::stable_sort(parts, {}, &SubQuestionInformation::randomIndex);
    for (auto& part : parts) {
        if (onlyPart && part.subQuestionIndex != *onlyPart) continue;
        AnswerList own;
        std::ranges::copy_if(answers, std::back_inserter(own), [&](auto& answer) { return answer->SubQuestionIndex == part.subQuestionIndex; });
        // Grade accepts a part that has neither right nor given answers, since both counts are 0.
        // Such a part still gets the mark for wrong here.
        bool isRight = !own.empty() && !std::ranges::count(grading.wrongParts, part.subQuestionIndex);
        if (question.questionType != QuestionType::Classify) {
            ShowLetters(NewPart("SubQuestion", place, isRight, part.gradeImagePath)->Need("Answer"), Joined(own, ""));
            continue;
        }
        auto* cards = NewPart(onlyPart ? "MistakeBox" : "ClassifyBox", place, isRight, part.gradeImagePath)->Need("AnswerItems");
        // Each card carries its own mark, so a box marked wrong can hold cards marked right.
        for (auto& answer : own) ShowLetters(NewPart("AnswerItem", cards, answer->IsPlayerAnswerTrue)->Need("Answer"), answer->AnswerString);
    }
    return grading;
}

}  // namespace PaperTest
