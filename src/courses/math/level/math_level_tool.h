#pragma once
#include "courses/level/level_tool.h"
#include "engine/ui/text.h"

// The bar over all scenes of a maths level: its title, which step this is (know, lesson or game), back and forth between the
// scenes, and a pause with the way out. It outlives the scenes; next on the last one ends the level.
class MathLevelTool : public LevelTool {
public:
    Ref<SceneObject> imgKnow, imgLesson, imgGame;  // one of them shows
    Ref<SceneObject> btnPre, btnNext;
    Ref<Text> textTitle;
    Ref<SceneObject> backPanel;  // the pause

    int passTeaching = 2;       // parents: 0 the lesson can't be skipped the first time, 1 never, 2 always
    bool isFirstStudy = true;
    int sceneNums = 0;

    void Show(const std::string& title) override { textTitle->text = title; }
    void SetStatus(LevelToolStatus status, int sceneNum) override;
    bool IsShowToolPanel() const override { return backPanel->IsActive(); }

    void ClickPause();
    void ClickContinue();
    void ClickPre();
    void ClickNext();
    void ClickReturn();

    void OnWake() override;
    void OnDestroy() override;

private:
    void EndPause(bool goesOn = true);
};
