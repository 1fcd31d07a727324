#pragma once
#include "courses/pinyin/lesson_lists.h"

// A paper test in the list, with the best score so far and its date.
class ListExamItem : public LessonItem {
public:
    Ref<Text> textLesson1, textIntrol1, textIntrol2;  // what the test is about; phones only
    Ref<SceneObject> goScore, goDate;
    Ref<Text> textScore, textDate;

protected:
    std::string Title() const override;
    void ShowResult(float score, const StudyProgressInfoPinYin* progress) override;
    void Open() override;
};
