#pragma once
#include "courses/literacy/map/map_pages.h"
#include "engine/audio/audio_source.h"
#include "engine/skeleton/armature_view.h"
#include "engine/ui/image.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/text.h"

class MLevelListUI;
class MapScenery;

namespace newMainUi {

// The map of the literacy course: a road through a village, shown one page at a time. It opens at the child's level and is
// loaded again after each level. Phones and tablets have a scene each, with the same objects.
class MainUi : public Component {
public:
    int pages = 0;                     // the current page, from 0
    bool isLoadLevelAndScene = false;  // another page is loading: taps do nothing
    Ref<SceneObject> imgQuickReturnLeft, imgQuickReturnRight;  // arrows that lead back to the guide

    static int GetLevelPages(int levelId) { return MapPages::Of(levelId); }
    void StartSelectLevelAndScene(int page);
    void UpdateBtnStatus();
    void MainClickEvent(const std::string& type);  // handles all buttons of the screen; `Act` lists the types
    void ClickQuickReturn();
    void ShowLevelMaskFinger();  // points to the first level, once
    void ShowOneLockDialog();
    void AudioBgSwitch(bool isOn);

    void OnWake() override;
    void OnStart() override;
    void OnFrame() override;

private:
    SC_PRIVATE;
    Ref<AudioSource> audioDub, audioBg, audioDubVom;
    Ref<ScrollView> scrollMainList;
    Ref<Text> textGold;
    Ref<SceneObject> btnDraw, objFingerpost;
    Ref<MapScenery> scenery;

    void FitCanvases() const;
    void BuildPage();
    void ShowArrow(bool isRight);
    void HideArrows();
    Task<> ChangePage(int page);
    Task<> PlayVomTimingAnimator();
    Task<> ShowDrawGuide();
    Task<> ShowFirstLevelHint();
    void Act(const std::string& type);
    MLevelListUI* Levels() const;
    ArmatureView* Vom() const;

    int studyLevel = 0;
    float vomActionTime = 0;  // time since the guide last did something
    int random = 0;           // what the guide does next
    TaskHandle vomPlays;
};

}  // namespace newMainUi
using newMainUi::MainUi;
