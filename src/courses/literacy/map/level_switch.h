#pragma once
#include "engine/audio/audio_source.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"

// Leads to the other pages of the map: a button for each page of the stage, one that moves to the page that shows, and a
// menu with the other two stages. The map brings a new one with each page.
class LevelSwitchForMain : public Component {
public:
    void ClickPageEvent(int page);
    void ClickStageOther(int stage);    // opens and closes the menu; 1 to 3, the stage that shows
    void ClickStageSwitch(int button);  // 1 or 2: of the menu

    static std::string GetPageLeveleNum(int page);  // "201-300"
    static void DestroyAll();
    // May the map show the arrow to the left? Not while the menu lies there.
    static bool AllowsLeftArrow();

    void OnWake() override;

private:
    SC_PRIVATE;
    std::vector<Ref<SceneObject>> btnSwitch;       // of the pages, from the first of the stage
    Ref<SceneObject> btnSwitchMove, levelHint;     // on the page that shows, and its label
    Ref<Text> textLevelNum;
    Ref<Image> progress1;                          // how far in the stage that is
    Ref<SceneObject> stageOther, stageOtherBg1;    // the menu, and where it rests
    std::vector<Ref<Image>> stageOthers;

    void Show(int page);
    Task<> GoToPage(int page);
    Task<> SlideMenu(bool isOpening);

    bool isSwitchMoving = false, canClickStageOther = false, hideQuickReturnLeft = false;
    int stages[2] = {};  // that the menu offers
};
