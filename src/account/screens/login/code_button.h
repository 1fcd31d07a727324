#pragma once
#include "engine/prelude.h"
#include "engine/ui/text.h"
#include "net/api_reply.h"

namespace engine {
class InputField;
class Sprite;
}

// What a parent has typed into a form for a phone number. People are told what is wrong.
bool CheckPhoneNumber(const std::string& mobile);
bool CheckCode(const std::string& captcha);

// The button that has a code sent to a phone, and leads to the field where it is typed. From then on it counts the seconds
// until another one may be asked for, and can't be tapped meanwhile.
class CodeButton : public Component {
public:
    // `request` asks the server. People are told when it fails, and may try again at once.
    void Send(Task<ApiBoolValueInfo> request);

private:
    SC_PRIVATE;
    Task<> SendAndWait(Task<ApiBoolValueInfo> request);
    void SetUsable(bool);
    void ShowState(const std::string& text, float fontSize);

    Ref<InputField> field;
    Ref<SceneObject> caption;
    Ref<Text> textCountdown;  // in its place
    Shared<Sprite> spOn, spOff;
    float askingSize = 20, countingSize = 24;
    std::string unit = "s";
    int countdownNum = 0;
};
