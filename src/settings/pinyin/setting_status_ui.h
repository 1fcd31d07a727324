#pragma once
#include "account/user_records.h"
#include "engine/ui/text.h"

// The child's progress in the twenty Pinyin lessons: all lessons with their percentage, and one of them with a bar for each part.
class SettingStatusUI : public Component {
public:
    void GetData() { Start(Fetch()); }
    void OnClickLesson(int lesson);

    void OnWake() override;
    void OnEnable() override { GetData(); }

private:
    SC_PRIVATE;
    Task<> Fetch();
    void DataBinding();
    void ShowLesson();
    const StudyProgressInfoPinYin* Progress(int lesson) const;

    Ref<SceneObject> content;  // holds the buttons
    Ref<SceneObject> parts;    // holds the bars
    Ref<Text> lessonNumText, textLessonTitle;
    std::vector<StudyProgressInfoPinYin> progressList;
    int openLesson = 1;
};
