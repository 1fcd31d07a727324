#pragma once
#include "engine/prelude.h"
#include "engine/ui/text.h"
#include "net/api_reply.h"

namespace engine {
class InputField;
class Sprite;
}

// Check what a parent has typed into a form for a phone number, and show what is wrong.
bool CheckPhoneNumber(const std::string& mobile);
bool CheckCode(const std::string& captcha);

// The button that sends a code to a phone and leads on to the field for it. It then counts the seconds until another
// code can be asked for, and can't be tapped meanwhile.
class CodeButton : public Component {
public:
    // `request` asks the server. If it fails, people are told and may try again at once.
    void Send(Task<ApiBoolValueInfo> request);

private:
    SC_PRIVATE;
    Task<> SendAndWait(Task<ApiBoolValueInfo> request);
    void SetUsable(bool);
    void ShowState(const std::string& text, float fontSize);

    Ref<InputField> field;
    Ref<SceneObject> caption;
    Ref<Text> textCountdown;  // in the caption's place while it counts
    Shared<Sprite> spOn, spOff;
    float askingSize = 20, countingSize = 24;
    std::string unit = "s";
    int countdownNum = 0;
};
