#pragma once
#include "courses/level/level_tool.h"
#include "engine/ui/text.h"

// The bar over all scenes of a maths level: title, current step (know, lesson or game), buttons to the previous and next scene,
// and a pause from which the child can leave. It survives scene changes; "next" on the last scene ends the level.
class MathLevelTool : public LevelTool {
public:
    Ref<SceneObject> imgKnow, imgLesson, imgGame;  // only the current step's is shown
    Ref<SceneObject> btnPre, btnNext;
    Ref<Text> textTitle;
    Ref<SceneObject> backPanel;  // the pause dialog

    int passTeaching = 2;       // parents' setting: 0 the lesson can't be skipped the first time, 1 never, 2 always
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
