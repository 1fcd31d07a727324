#pragma once
#include "courses/literacy/map/main_ui.h"

// Smaller parts that other layouts of the map use.

// Bobs up and down, each a little differently.
class MLevelFloating : public Component {
public:
    float radian = 0, perRadian = 0.1f;  // each frame
    float radius = 2;
    void OnStart() override;
    void OnFrame() override;

private:
    Vec3 oldPos;
};

// A switch with up to four pages, and a bubble above the one that shows.
class LevelSwitch : public Component {
public:
    Ref<SceneObject> btnSwitch;                     // stands on the page that shows
    std::vector<Ref<SceneObject>> buttons, texts;   // of the pages, and their bubbles

    void ClickEvent(int page);
    void HideText();
    void ResetTextObj();
    void DestroyImmediateObj() { Destroy(object); }
    void OnWake() override;
    void OnStart() override;
    void OnFrame() override;

private:
    Task<> GoTo(int page);
    float countDownTime = 0;  // since the last change
    bool isSwitchMoving = false;
    int shown = 0;            // button
};

// Two arrows that lead to the pages beside this one.
class LevelSwitchAnimator : public Component {
public:
    Ref<SceneObject> levelSwitchLeft, levelSwitchRight;  // hidden until they are needed
    void ClickSwitchAnimator(int direction);  // 0 back, else on
    void OnStart() override;

private:
    bool canClick = true;
};

// Buttons of developers: a level without any checks, and how long a large template takes.
class TestScript : public Component {
public:
    void ClickTest(int levelId);
    void ClickAnimTest();
};
