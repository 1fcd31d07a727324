#pragma once
#include "account/screens/sliding_dialog.h"

// Asks a parent to agree to something. The opener sets an action for each answer, which may open the next dialog; this
// one is removed afterwards.
class ProtocolOne : public Component {
public:
    Action actionConfirm, actionCancel;
    bool isDestroyWhenCancel = true;  // false: stays open after a refusal

    void OnBtnConfirm();
    void OnBtnCancel();
};
using ProtocolTwo = ProtocolOne;
using ProtocolAgain = ProtocolOne;
using ProtocolOnePinYin = ProtocolOne;

// The same question in a dialog that slides in over a login screen. It stores the answer itself.
class LoginPrivacyDialog : public SlidingDialog {
public:
    void OnBtnConfirm();
    void OnBtnCancel();
};

// The Pinyin course's own question. A refusal closes the program.
class PrivacyBehaviour : public Component {
public:
    void ClickAgree();
    void ClickReject();
};
