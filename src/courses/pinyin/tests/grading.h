#pragma once
#include "courses/pinyin/tests/read_answer.h"

namespace PaperTest {

// How the questions of a paper test are judged, whatever their screens look like.

// What a question is worth as it was answered.
struct Grading {
    int points = 0;
    std::vector<int> wrongParts;  // numbers of its sub-questions
    bool isRight = true;          // all of it
};

// Marks each of the child's answers, too.
Grading Grade(const QuestionInformation& question, const AnswerList& trueAnswers, const AnswerList& playerAnswers);

// Where these cards of the question belong, in the order in which answers are compared.
AnswerList TrueAnswersOf(const QuestionInformation& question, const std::vector<QuestionWordInformation>& words);

// Takes out what no child could answer: unknown kinds, numbers that stand twice, questions without a right answer. Says what it was.
std::vector<std::string> TakeOutWhatCantBeAsked(TestInformation& test);
int FullMarks(const TestInformation& test);

}  // namespace PaperTest
