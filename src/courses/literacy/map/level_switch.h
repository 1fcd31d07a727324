#pragma once
#include "engine/audio/audio_source.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"

// Navigation between the pages of the map: a button for each page of the current stage, a marker on the current page, and a
// menu with the other two stages. The map creates a new one with each page.
class LevelSwitchForMain : public Component {
public:
    void ClickPageEvent(int page);
    void ClickStageOther(int stage);    // opens or closes the menu; `stage` is the current one, 1 to 3
    void ClickStageSwitch(int button);  // 1 or 2: the button in the menu

    static std::string GetPageLeveleNum(int page);  // "201-300"
    static void DestroyAll();
    // Whether the map may show its left arrow, whose place the open menu takes.
    static bool AllowsLeftArrow();

    void OnWake() override;

private:
    SC_PRIVATE;
    std::vector<Ref<SceneObject>> btnSwitch;       // one for each page of the stage
    Ref<SceneObject> btnSwitchMove, levelHint;     // the marker on the current page, and its label
    Ref<Text> textLevelNum;
    Ref<Image> progress1;                          // how far through the stage this page is
    Ref<SceneObject> stageOther, stageOtherBg1;    // the menu, and its resting place
    std::vector<Ref<Image>> stageOthers;

    void Show(int page);
    Task<> GoToPage(int page);
    Task<> SlideMenu(bool isOpening);

    bool isSwitchMoving = false, canClickStageOther = false, hideQuickReturnLeft = false;
    int stages[2] = {};  // the stages offered by the menu
};
