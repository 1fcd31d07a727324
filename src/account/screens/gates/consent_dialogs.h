#pragma once
#include "account/screens/sliding_dialog.h"

// Asks a parent to agree to something. Whoever opens it says what follows from each answer, and may open the next dialog
// there: this one goes afterwards.
class ProtocolOne : public Component {
public:
    Action actionConfirm, actionCancel;
    bool isDestroyWhenCancel = true;  // false: it stays when they refuse

    void OnBtnConfirm();
    void OnBtnCancel();
};
using ProtocolTwo = ProtocolOne;
using ProtocolAgain = ProtocolOne;
using ProtocolOnePinYin = ProtocolOne;

// The same question in a dialog that slides in over a login screen. It notes the answer itself.
class LoginPrivacyDialog : public SlidingDialog {
public:
    void OnBtnConfirm();
    void OnBtnCancel();
};

// The Pinyin course's own question, without whose consent the program ends.
class PrivacyBehaviour : public Component {
public:
    void ClickAgree();
    void ClickReject();
};
