#pragma once
#include "engine/audio/audio_source.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "ui/pages/page_control.h"
#include "ui/pages/page_view.h"

struct StudyProgressInfoPinYin;

// The lists of the Pinyin course's lessons: writing, reading, spelling, paper tests. They differ by a row each (`lesson_lists.cpp`).
// Three lessons stand on a page.
class LessonList : public Component {
public:
    std::string kind;                 // "write", "read", "spell" or "exam"
    bool isPad = false;               // the scene's form for tablets
    Ref<SceneObject> scrollContent;   // with page1, page2 …
    Ref<VomCommom::PageViewSpell> pageView;
    Ref<PageControlSpell> pageControl;

    void OnClickBack();
    void OnClickVideo();  // the film that shows how letters are written
    void OnStart() override;

private:
    SC_PRIVATE;
    void buildUI();
};

// One of them: locked until its level's games are done.
class LessonItem : public Component {
public:
    Ref<SceneObject> imgLock, imgComplete;
    Ref<Text> textTitle;
    Ref<Image> imgLetter;
    Ref<Image> button, imgCompleteState;             // of some lists
    Shared<Sprite> completeSprite;

    void SetItemValue(const std::string& kind, int index);
    void onClickItem();

protected:
    SC_PRIVATE;
    virtual std::string Title() const;
    virtual void ShowResult(float result, const StudyProgressInfoPinYin* progress);  // 0 to 100
    virtual void Open();

    std::string kind;
    int itemIndex = 0, levelId = 0;
    bool isLock = true;

private:
    void PrepareWriting();
};

// Opens the game, for one lesson of a list or for all that a level has of the kind.
void OpenReadGame(int lesson, int levelId);
void OpenSpellGame(int lesson, int levelId);
std::string LettersOfLesson(const std::string& kind, int lesson);  // "a o e"
