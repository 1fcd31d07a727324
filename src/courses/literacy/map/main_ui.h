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

// The map of the literacy course: a road through a village, of which one page shows. It opens where the child is, and is
// made anew after each level. Phones and tablets have a scene each, with the same objects.
class MainUi : public Component {
public:
    int pages = 0;                     // which one shows, from 0
    bool isLoadLevelAndScene = false;  // another one is coming: taps do nothing
    Ref<SceneObject> imgQuickReturnLeft, imgQuickReturnRight;  // where the guide has got to

    static int GetLevelPages(int levelId) { return MapPages::Of(levelId); }
    void StartSelectLevelAndScene(int page);
    void UpdateBtnStatus();
    void MainClickEvent(const std::string& type);  // all buttons of the screen; `kButtons` lists them
    void ClickQuickReturn();
    void ShowLevelMaskFinger();  // points at the first level, once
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
    float vomActionTime = 0;  // since the guide last did something
    int random = 0;           // what it does next
    TaskHandle vomPlays;
};

}  // namespace newMainUi
using newMainUi::MainUi;
