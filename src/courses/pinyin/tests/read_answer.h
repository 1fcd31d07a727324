#pragma once
#include "courses/pinyin/tests/test_information.h"

namespace PaperTest {

// Where a card lies on the four lines. From the top: between the first two, on the second, in the middle …
enum class PointLayer { None, Top, TopLine, Center, BottomLine, Bottom };

// A card in its place, as it should be or as the child has put it.
struct Answer {
    int QuestionIndex = 0, SubQuestionIndex = 0;
    PaperTest::QuestionType QuestionType = PaperTest::QuestionType::Sort;
    int SortIndex = -1;
    std::string AnswerString;
    PaperTest::PointLayer PointLayer = PaperTest::PointLayer::Center;
    bool IsPlayerAnswerTrue = false;
};
using AnswerList = std::vector<std::shared_ptr<Answer>>;
std::shared_ptr<Answer> NewAnswer(const QuestionInformation& question, int subQuestion, const std::string& text, int sortIndex = -1);

// The answer sheet of the test: what the paper hands in, and what grading makes of it.
class ReadAnswer {
public:
    static ReadAnswer& getInstance();

    AnswerList TrueAnswer, PlayerAnswer;
    double StartTime = 0;
    std::string UsedTime = "0";

    int PlayerGrade() const { return grade; }
    void SetPlayerGrade(int value);  // more than 100 changes nothing

    std::shared_ptr<Answer> GetAnswer(bool isPlayerAnswer, int questionIndex, int smallIndex) const;
    std::string GetUsedTime();  // "1分15秒", since the start
    void ResetAttribute();

private:
    int grade = 0;
};

}  // namespace PaperTest
