#pragma once
#include "engine/ui/button.h"

// A button that can't be tapped again until the first tap has had time to take effect.
class MButton : public Button {
public:
    float dealTime = 4.2f;  // seconds

    void OnClick();  // locks the button; called by a tap
    void Unlock();   // before `dealTime` is over

    void OnWake() override;
    void OnFrame() override;

private:
    SC_PRIVATE;
    bool isClick = false;
    float gapTime = 0;
};

// A switch with a knob that slides and says whether it is on. Switching on may need a confirmation, asked in the Pinyin
// course's box.
class SwitchButton : public Component {
public:
    bool IsOn() const { return isOn; }
    void SetIsOn(bool value);  // the knob jumps there
    void OnClickButton();      // what a tap calls
    void clickButton();        // without asking
    void SetText();

    std::function<void(bool)> ValueChange;
    Ref<SceneObject> imageSelect;  // the knob; its child "Text" has the label
    Ref<SceneObject> onMark;       // shown while it is on; may be none
    std::string LeftText, RightText;  // for on and off
    std::string AlertMsg, AlertTitle, AlertLeftButtonText, AlertRightButtonText;  // no message: no confirmation

    void OnWake() override;
    void OnFrame() override;

private:
    SC_PRIVATE;
    void Turn(bool on);
    float Goal() const;

    bool isOn = true, runAnima = false;
    float speed = 200;  // UI units a second
};

// Tells which element was tapped.
class ButtonClickHandler : public Component {
public:
    Event<SceneObject*> DidClickEvent;
    void OnPointerClick(const PointerEvent&) override { DidClickEvent(object); }
};
