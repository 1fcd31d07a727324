#pragma once
#include "courses/pinyin/tests/test_information.h"

namespace PaperTest {

// The height of a card on the four lines, from the top: between the first two, on the second, in the middle …
enum class PointLayer { None, Top, TopLine, Center, BottomLine, Bottom };

// A card in its place: the right one, or the one where the child has put it.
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

// The answer sheet of the test: filled when the paper is handed in, and graded afterwards.
class ReadAnswer {
public:
    static ReadAnswer& getInstance();

    AnswerList TrueAnswer, PlayerAnswer;
    double StartTime = 0;
    std::string UsedTime = "0";

    int PlayerGrade() const { return grade; }
    void SetPlayerGrade(int value);  // ignores values above 100

    std::shared_ptr<Answer> GetAnswer(bool isPlayerAnswer, int questionIndex, int smallIndex) const;
    std::string GetUsedTime();  // "1分15秒": the time since the start
    void ResetAttribute();

private:
    int grade = 0;
};

}  // namespace PaperTest
