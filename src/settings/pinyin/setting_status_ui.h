#pragma once
#include "account/user_records.h"
#include "engine/ui/text.h"

// How far the child is in the twenty Pinyin lessons: all of them with their percentage, and one with a bar for each of its parts.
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

    Ref<SceneObject> content;  // of the buttons
    Ref<SceneObject> parts;    // of the bars
    Ref<Text> lessonNumText, textLessonTitle;
    std::vector<StudyProgressInfoPinYin> progressList;
    int openLesson = 1;
};
