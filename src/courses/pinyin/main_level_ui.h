#pragma once
#include "anim/main_anim.h"
#include "engine/audio/audio_source.h"
#include "ui/pages/page_view.h"

class LevelSceneUI;

// The levels of the Pinyin course, five on a page. Those that the child has reached are lit and show their stars, a marker stands on
// the next one. Behind them plays the tune of the page.
class MainLevelUI : public Component {
public:
    Ref<SceneObject> PanelCategory1, PanelCategory2, PanelCategory3, PanelCategory4;  // the pages, with "Level1" … on them
    Ref<SceneObject> categoryOn1, categoryOn2, categoryOn3, categoryOn4;              // marks on the buttons of the menu
    Ref<MainAnim> mainAnim1, mainAnim2, mainAnim3, mainAnim4;
    Ref<AudioSource> audioSourceBg, audioSourceEffect;
    Ref<SceneObject> levelTags;  // the marker
    Ref<VomCommom::PageViewSpell> pageView;

    void PlayBgAudio();  // silence while the parents have switched music off
    void StopBgAudio() { audioSourceBg->Stop(); }
    void refreshUI();    // after the child's progress has changed

    void onClickCategory(int category);
    void OnClickLevel(int levelId);
    LevelSceneUI* ShowLevelUI(int levelId);  // its screen, over this one
    // Of the next level, so that its screen looks right tomorrow without a network too.
    void FetchPictures();

    void OnStart() override;

private:
    SC_PRIVATE;
    static constexpr int kCategories = 4, kLevels = 20;

    void pageChanged(int index);
    void SetCategory(int category);
    void LevelTagsInit();
    void CategoryMenuInit();
    void LevelTitleInit();
    void ShowLevelStar(SceneObject& title, int levelId);
    SceneObject* LevelObject(int levelId) const;
    SceneObject* Title(int levelId) const;

    int studyLevel = 1;
    int categoryId = 1;
    bool isInit = false;  // the page turns by itself: nobody names it
};
