#pragma once
#include "courses/level/written_level.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"

// The result of a test on the map: the score, the five characters in both rounds, and the way on.
class ExamResult : public Component {
public:
    Ref<Image> imgResult, imgVom, imgPercent;
    Ref<Text> textPercent;

    // The maps hold the mistakes of the first and the second round by character, 1 to 5 in the order of their levels. Characters
    // without an entry were answered correctly.
    void SetResult(const std::map<int, int>& dicWrong, const std::map<int, int>& dicWrongSecond);
    // Saves that the test is done and what the child knows of its characters, once each time it is played. Called with the last
    // answer, since a child may leave during the cheers, and again when the result shows.
    static void Record(const std::map<int, int>& dicWrong, const std::map<int, int>& dicWrongSecond);

    void ClickReplay();
    void ClickBack();

    void OnStart() override;
    void TweenOncomplete(const std::string& param);

private:
    SC_PRIVATE;
    void ShowScore(int wrong);
    void ShowAnswer(int cell, const std::string& character, bool isRight);

    static inline WrittenLevel<bool> written;  // true: the test was new to the child
};
