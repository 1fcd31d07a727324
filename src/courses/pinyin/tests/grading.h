#pragma once
#include "courses/pinyin/tests/read_answer.h"

namespace PaperTest {

// Grades the questions of a paper test, independently of how they are displayed.

// The result of a question.
struct Grading {
    int points = 0;
    std::vector<int> wrongParts;  // numbers of its sub-questions
    bool isRight = true;          // everything in it is right
};

// Also marks each of the child's answers as right or wrong.
Grading Grade(const QuestionInformation& question, const AnswerList& trueAnswers, const AnswerList& playerAnswers);

// Returns the right places of these cards, in the order in which answers are compared.
AnswerList TrueAnswersOf(const QuestionInformation& question, const std::vector<QuestionWordInformation>& words);

// Removes what no child could answer: unknown kinds, duplicate numbers, questions without a right answer. Returns a description of each.
std::vector<std::string> TakeOutWhatCantBeAsked(TestInformation& test);
int FullMarks(const TestInformation& test);

}  // namespace PaperTest
