#pragma once
#include "anim/main_anim.h"
#include "engine/audio/audio_source.h"
#include "ui/pages/page_view.h"

class LevelSceneUI;

// The levels of the Pinyin course, five to a page. Levels that the child has reached are lit and show their stars, and a marker
// stands on the next one. Each page has its own background music.
class MainLevelUI : public Component {
public:
    Ref<SceneObject> PanelCategory1, PanelCategory2, PanelCategory3, PanelCategory4;  // the pages, which contain "Level1" …
    Ref<SceneObject> categoryOn1, categoryOn2, categoryOn3, categoryOn4;              // the marks on the menu's buttons
    Ref<MainAnim> mainAnim1, mainAnim2, mainAnim3, mainAnim4;
    Ref<AudioSource> audioSourceBg, audioSourceEffect;
    Ref<SceneObject> levelTags;  // the marker
    Ref<VomCommom::PageViewSpell> pageView;

    void PlayBgAudio();  // silent if the parents have switched music off
    void StopBgAudio() { audioSourceBg->Stop(); }
    void refreshUI();    // call it after the child's progress has changed

    void onClickCategory(int category);
    void OnClickLevel(int levelId);
    LevelSceneUI* ShowLevelUI(int levelId);  // opens the level's screen over this one
    // Downloads the pictures of the next level, so that its screen is complete later, even without a network.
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
    bool isInit = false;  // the page is turning by itself, so its name isn't spoken
};
