#pragma once
#include "progress/stats/daily_counts.h"
#include "ui/lists/ui_vertical.h"

using AssessmentUIVertical = UIVertical;

// The questions of a lesson's test, in columns. Once they are filled, the test itself starts on the same object.
class AssessmentConfig : public Component {
public:
    int Checkpoint = 0;  // the lesson

    // Listening: the numbers of the pictures, the place of the right one among them (from 1), the text and its meaning.
    std::vector<std::vector<int>> Firstpass_List;
    std::vector<int> Answerlist;
    std::vector<std::string> FirstpassEnglish1, FirstpassChinese1;
    // Speaking: the number of the picture, and the text to say.
    std::vector<int> SecondQuestions;
    std::vector<std::string> SecondQuestionsEnglish;

    Ref<AssessmentUIVertical> VerticalList;   // the board at the end
    Ref<AssessmentUIVertical> VerticalList2;  // another name for it, which scenes of packs may use

    void OnStart() override;

private:
    SC_PRIVATE;
    void ReadItems();
    Shared<DailyCounts> counts;  // how often the host's scorer was used today
};
