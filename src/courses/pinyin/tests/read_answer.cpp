/*
 * Keeps the one answer sheet that the whole program shares, holding the right answers, the child's
 * answers, the grade and the start time. ResetAttribute begins a new sitting, and GetUsedTime
 * measures from that moment.
 */
#include "courses/pinyin/tests/read_answer.h"

namespace PaperTest {

std::shared_ptr<Answer> NewAnswer(const QuestionInformation& question, int subQuestion, const std::string& text, int sortIndex) {
    return std::make_shared<Answer>(Answer{question.questionIndex, subQuestion, question.questionType, sortIndex, text});
}

ReadAnswer& ReadAnswer::getInstance() {
    static ReadAnswer sheet;
    return sheet;
}

void ReadAnswer::SetPlayerGrade(int value) {
    constexpr int kMost = 100;
    if (value <= kMost) grade = value;
}

std::shared_ptr<Answer> ReadAnswer::GetAnswer(bool isPlayerAnswer, int questionIndex, int smallIndex) const {
    // If several answers share both numbers, the first in the list wins.
    for (auto& answer : isPlayerAnswer ? PlayerAnswer : TrueAnswer)
        if (answer->QuestionIndex == questionIndex && answer->SubQuestionIndex == smallIndex) return answer;
    return nullptr;
}

// Rounds up to whole seconds, and from an hour on to whole minutes.
std::string ReadAnswer::GetUsedTime() {
    constexpr int kSixty = 60;
    // Adding 59 before dividing rounds up: 3601 seconds give 61 minutes, shown as "1小时1分", while
    // exactly 3600 give "1小时", since a rest of zero is left out.
    int seconds = int(std::ceil(Time::SinceStart() - StartTime)), minutes = (seconds + kSixty - 1) / kSixty;
    auto text = [](int whole, const char* unit, const char* smallUnit) {
        int rest = whole % kSixty;
        return std::to_string(whole / kSixty) + unit + (rest ? std::to_string(rest) + smallUnit : "");
    };
    if (seconds < kSixty) UsedTime = std::to_string(seconds) + "秒";
    else UsedTime = seconds < kSixty * kSixty ? text(seconds, "分", "秒") : text(minutes, "小时", "分");
    return UsedTime;
}

void ReadAnswer::ResetAttribute() {
    *this = {};
    // Has to follow the assignment, which sets StartTime back to 0.
    StartTime = Time::SinceStart();
}

}  // namespace PaperTest
