#pragma once
#include "progress/stats/daily_counts.h"
#include "ui/lists/ui_vertical.h"

using AssessmentUIVertical = UIVertical;

// What the test of the lesson asks, in columns. As soon as they are full, the test itself begins on the same object.
class AssessmentConfig : public Component {
public:
    int Checkpoint = 0;  // the lesson

    // What is heard: the numbers of the pictures, the place of the right one among them (from 1), the text and its meaning.
    std::vector<std::vector<int>> Firstpass_List;
    std::vector<int> Answerlist;
    std::vector<std::string> FirstpassEnglish1, FirstpassChinese1;
    // What is said, and the number of its picture.
    std::vector<int> SecondQuestions;
    std::vector<std::string> SecondQuestionsEnglish;

    Ref<AssessmentUIVertical> VerticalList;   // of the board at the end
    Ref<AssessmentUIVertical> VerticalList2;  // as scenes of packs may name it

    void OnStart() override;

private:
    SC_PRIVATE;
    void ReadItems();
    Shared<DailyCounts> counts;  // how often the host's scorer was used today
};
