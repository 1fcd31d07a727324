#pragma once
#include "account/screens/sliding_dialog.h"

// Asks a guest's parent whether to go on with a phone number.
class TouristChoice : public SlidingDialog {
public:
    static void Ask(SceneObject* parent, Action showBinding);

    void OnBtnConfirm();
    void OnBtnCancel();
    void ClickAgreement();
    void ClickPolicy();
};
