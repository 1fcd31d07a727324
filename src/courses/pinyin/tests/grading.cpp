/*
 * Computes the points for a question, derives its right answers from its cards, and cleans a test
 * before it is used. Grade compares two answer lists: Sort and Select as a whole, the other kinds
 * part by part, with IsPlayerAnswerTrue as the mark on each given answer. TrueAnswersOf produces
 * the list to compare with, and its order matters wherever rows or lines are compared. The checks
 * and the full marks of a test are built on these two, so they follow the same rules as the
 * grading.
 */
#include "courses/pinyin/tests/grading.h"

#include <set>

namespace PaperTest {
namespace {

constexpr size_t kMostQuestions = 13, kMostCardsToClassify = 10;

bool IsOnLines(QuestionType type) { return type == QuestionType::Sort || type == QuestionType::Select; }
bool IsChoice(QuestionType type) { return type == QuestionType::Choice || type == QuestionType::DoubleChoice; }

AnswerList PartOf(const AnswerList& answers, int subQuestion) {
    AnswerList part;
    std::ranges::copy_if(answers, std::back_inserter(part), [&](auto& answer) { return answer->SubQuestionIndex == subQuestion; });
    return part;
}

// Compares the answers in any order and marks the right ones, each card only once. Returns how many are right.
int MarkEach(const AnswerList& truths, const AnswerList& given) {
    // The mark also means "already used", so the caller must clear it first. With truths a, a, b
    // and given a, b, b the result is 2: the second a finds no partner and the last b stays
    // unmarked.
    int right = 0;
    for (auto& truth : truths) {
        auto isNew = [&](auto& answer) { return !answer->IsPlayerAnswerTrue && answer->AnswerString == truth->AnswerString; };
        if (auto same = std::ranges::find_if(given, isNew); same != given.end()) {
            (*same)->IsPlayerAnswerTrue = true;
            ++right;
        }
    }
    return right;
}

// Compares the whole row from left to right: all or nothing.
int MarkRow(const AnswerList& truths, const AnswerList& given) {
    // An empty row earns nothing, even where nothing was expected. The result counts as 1 or 0, so
    // a right row earns gradeNum once, however many cards it has.
    bool isRight = !given.empty() && std::ranges::equal(truths, given, {}, &Answer::AnswerString, &Answer::AnswerString);
    for (auto& answer : given) answer->IsPlayerAnswerTrue = isRight;
    return isRight;
}

Grading GradeLines(const QuestionInformation& question, const AnswerList& truths, const AnswerList& given) {
    bool mayChangePlaces = question.questionType == QuestionType::Select;
    // Pairs the answers by their position in the lists; lists of different length are wrong.
    // Select skips the comparison of SubQuestionIndex, but the heights must still agree pair by
    // pair.
    bool isRight = std::ranges::equal(truths, given, [&](auto& truth, auto& answer) {
        return truth->PointLayer == answer->PointLayer && (mayChangePlaces || truth->SubQuestionIndex == answer->SubQuestionIndex);
    });
    // The marks on the answers and wrongParts are left alone for these kinds, so callers have to
    // go by isRight.
    return {.points = isRight ? question.gradeNum : 0, .isRight = isRight};
}

}  // namespace

Grading Grade(const QuestionInformation& question, const AnswerList& trueAnswers, const AnswerList& playerAnswers) {
    if (IsOnLines(question.questionType)) return GradeLines(question, trueAnswers, playerAnswers);
    // The same answers are graded again whenever they are shown. Without this reset, MarkEach
    // would take old marks for used cards and count too few.
    for (auto& answer : playerAnswers) answer->IsPlayerAnswerTrue = false;
    Grading grading;
    for (auto& part : question.subQuestionList) {
        auto truths = PartOf(trueAnswers, part.subQuestionIndex), given = PartOf(playerAnswers, part.subQuestionIndex);
        bool isRow = question.questionType == QuestionType::Supplement;
        int right = isRow ? MarkRow(truths, given) : MarkEach(truths, given);
        // Right cards earn points even in a wrong part. With gradeNum 2, truths a, b and given a,
        // b, c, the part earns 4 but is listed as wrong because of the extra card.
        grading.points += right * question.gradeNum;
        bool isRight = truths.size() == given.size() && std::ranges::all_of(given, [](auto& answer) { return answer->IsPlayerAnswerTrue; });
        if (!isRight) grading.wrongParts.push_back(part.subQuestionIndex);
    }
    grading.isRight = grading.wrongParts.empty();
    // Replaces the sum, since both choices count as one: with gradeNum 4 and two right parts, the
    // sum of 8 becomes 4.
    if (question.questionType == QuestionType::DoubleChoice) grading.points = grading.isRight ? question.gradeNum : 0;
    return grading;
}

AnswerList TrueAnswersOf(const QuestionInformation& question, const std::vector<QuestionWordInformation>& words) {
    auto type = question.questionType;
    AnswerList answers;
    auto add = [&](auto& word, int sortIndex) {
        answers.push_back(NewAnswer(question, word.subQuestionIndex, word.answerString, sortIndex));
        answers.back()->IsPlayerAnswerTrue = true;
    };
    if (IsOnLines(type)) {
        for (auto& word : words) add(word, -1);
        return answers;
    }
    // In a choice, the card with sortIndex 0 is the right one and the others are left out.
    // Supplement needs sortIndex for the order of its row; other kinds get -1, which keeps the
    // order of the cards.
    bool hasOrder = IsChoice(type) || type == QuestionType::Supplement;
    for (auto& part : question.subQuestionList) {
        // An offset, because adding answers can move the vector's storage and invalidate an
        // iterator. It limits the sorting to the answers of this part.
        auto first = std::ptrdiff_t(answers.size());
        for (auto& word : words)
            if (word.subQuestionIndex == part.subQuestionIndex && (!IsChoice(type) || word.sortIndex == 0)) add(word, hasOrder ? word.sortIndex : -1);
        std::ranges::stable_sort(answers.begin() + first, answers.end(), {}, [](auto& answer) { return answer->SortIndex; });
    }
    return answers;
}

// ---------- Whole tests

std::vector<std::string> TakeOutWhatCantBeAsked(TestInformation& test) {
    std::vector<std::string> problems;
    std::set<int> numbers;
    std::erase_if(test.questionList, [&](auto& question) {
        auto name = "question " + std::to_string(question.questionIndex);
        auto refuse = [&](bool isWrong, const char* why) {
            if (isWrong) problems.push_back(name + why);
            return isWrong;
        };
        std::set<int> parts;
        // The first part with a number stays and later ones go. The question itself can still be
        // asked.
        std::erase_if(question.subQuestionList, [&](auto& part) { return refuse(!parts.insert(part.subQuestionIndex).second, " has two parts with the same number"); });
        auto& cards = question.questionWordList;
        if (refuse(question.questionType == QuestionType::Classify && cards.size() > kMostCardsToClassify, " has too many cards"))
            cards.resize(kMostCardsToClassify);
        // The order counts: the first reason found ends the chain, and the number is entered last.
        // A refused question therefore neither takes up one of the 13 places nor blocks its number
        // for a later question.
        return refuse(question.questionType < QuestionType::Sort || question.questionType > QuestionType::DoubleChoice, " has an unknown type") ||
               refuse(TrueAnswersOf(question, cards).empty(), " has no right answer") ||
               refuse(numbers.size() == kMostQuestions, " is more than a test can have") ||
               refuse(!numbers.insert(question.questionIndex).second, " has the number of an earlier one");
    });
    return problems;
}

int FullMarks(const TestInformation& test) {
    // Grades the right answers against themselves, so what a card, row or question is worth is
    // decided in Grade alone.
    int marks = 0;
    for (auto& question : test.questionList) {
        auto truths = TrueAnswersOf(question, question.questionWordList);
        marks += Grade(question, truths, TrueAnswersOf(question, question.questionWordList)).points;
    }
    return marks;
}

}  // namespace PaperTest
