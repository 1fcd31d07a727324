#pragma once
#include "engine/audio/audio_source.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "ui/pages/page_control.h"
#include "ui/pages/page_view.h"

struct StudyProgressInfoPinYin;

// The lists of lessons in the Pinyin course: writing, reading, spelling, paper tests. Each has a row of settings in
// `lesson_lists.cpp`. A page shows three lessons.
class LessonList : public Component {
public:
    std::string kind;                 // "write", "read", "spell" or "exam"
    bool isPad = false;               // the scene has the layout for tablets
    Ref<SceneObject> scrollContent;   // contains page1, page2 …
    Ref<VomCommom::PageViewSpell> pageView;
    Ref<PageControlSpell> pageControl;

    void OnClickBack();
    void OnClickVideo();  // plays the film that shows how to write letters
    void OnStart() override;

private:
    SC_PRIVATE;
    void buildUI();
};

// A lesson in the list, locked until the games of its level are done.
class LessonItem : public Component {
public:
    Ref<SceneObject> imgLock, imgComplete;
    Ref<Text> textTitle;
    Ref<Image> imgLetter;
    Ref<Image> button, imgCompleteState;             // tests have no `imgCompleteState`
    Shared<Sprite> completeSprite;

    void SetItemValue(const std::string& kind, int index);
    void onClickItem();

protected:
    SC_PRIVATE;
    virtual std::string Title() const;
    virtual void ShowResult(float result, const StudyProgressInfoPinYin* progress);  // `result` is 0 to 100
    virtual void Open();

    std::string kind;
    int itemIndex = 0, levelId = 0;
    bool isLock = true;

private:
    void PrepareWriting();
};

// Opens the game with one lesson of a list or, if `levelId` isn't 0, with all lessons of that kind in the level.
void OpenReadGame(int lesson, int levelId);
void OpenSpellGame(int lesson, int levelId);
std::string LettersOfLesson(const std::string& kind, int lesson);  // "a o e"
