#pragma once
#include "courses/english/main/english_lesson_controller.h"
#include "courses/english/main/english_lesson_item_view.h"
#include "courses/english/main/english_main_new_bg_controller.h"
#include "engine/scene/template.h"
#include "ui/pages/page_view.h"

// The home of the English course: a strip of twenty lessons, one to a page, which opens at the child's next lesson, and
// the buttons for songs, cards, talk games and everything else.
class EnglishMainNewView : public Component {
public:
    void ClickPart(int part, int lesson);
    bool CheckPermissions(int levelId);  // if not, tells the child why

    void onClickBtnToScene(const std::string& type);
    void ClickBinding();
    void EnglishMainBack();
    void Turn(int pages);  // for the arrows

    void OnWake() override;
    void OnStart() override;

private:
    SC_PRIVATE;
    void MakeCards();
    void ShowPage(int page);
    void SetLessonProgress();
    void InitUserInfo();
    bool Refuse(const std::string& message, const char* voice);
    void OpenPart(int part, int lesson);
    void Go(const std::string& type);
    void OpenFishTank();

    void SetDragging(bool isOn);
    void ShowTap(int part);
    Task<> ShowGuideFirst();
    Task<> ShowGuideTwo();
    Task<> ShowHomeDrt();

    Ref<MainPageScrollView> scrollView;
    Ref<SceneObject> content;
    Shared<Template> itemPrefabs;
    Ref<EnglishMainNewBgController> bgController;
    Ref<EnglishLessonController> lessonController;
    Ref<AudioSource> audioDub;
    Ref<SceneObject> tap, drtHome;  // the guiding finger; the figure that greets the child once a day
    Ref<SceneObject> btnLeft, btnRight;
    Ref<Text> TextName, TextCoin;
    Ref<SceneObject> textLoginStatus, headBottom;

    std::vector<Ref<EnglishLessonItemView>> itemViews;
    int pageIndex = 0;
};
