#pragma once
#include "courses/literacy/map/main_ui.h"

// Smaller components for other layouts of the map.

// Bobs up and down, each object a little differently.
class MLevelFloating : public Component {
public:
    float radian = 0, perRadian = 0.1f;  // the current angle, and its change per frame
    float radius = 2;
    void OnStart() override;
    void OnFrame() override;

private:
    Vec3 oldPos;
};

// A switch with up to four pages and a label above the current one.
class LevelSwitch : public Component {
public:
    Ref<SceneObject> btnSwitch;                     // the marker on the current page
    std::vector<Ref<SceneObject>> buttons, texts;   // the pages' buttons, and their labels

    void ClickEvent(int page);
    void HideText();
    void ResetTextObj();
    void DestroyImmediateObj() { Destroy(object); }
    void OnWake() override;
    void OnStart() override;
    void OnFrame() override;

private:
    Task<> GoTo(int page);
    float countDownTime = 0;  // time since the last change
    bool isSwitchMoving = false;
    int shown = 0;            // index of the current button
};

// Two arrows that lead to the neighbouring pages.
class LevelSwitchAnimator : public Component {
public:
    Ref<SceneObject> levelSwitchLeft, levelSwitchRight;  // hidden until they are needed
    void ClickSwitchAnimator(int direction);  // 0: back, otherwise forward
    void OnStart() override;

private:
    bool canClick = true;
};

// Buttons for developers: open a level without any checks, and measure how long a large template takes to load.
class TestScript : public Component {
public:
    void ClickTest(int levelId);
    void ClickAnimTest();
};
