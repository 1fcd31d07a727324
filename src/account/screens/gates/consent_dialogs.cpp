/*
 * Handles the two buttons of each consent dialog. One kind leaves the answer to its opener's
 * actions, the others write it to the preferences or quit.
 */
#include "account/screens/gates/consent_dialogs.h"

#include "base/preference_keys.h"
#include "engine/io/preferences.h"
#include "engine/system/device.h"

SC_CLASS(ProtocolOne, Component, actionConfirm, actionCancel, isDestroyWhenCancel, OnBtnConfirm, OnBtnCancel)
SC_ALIAS("ProtocolTwo", ProtocolOne)
SC_ALIAS("ProtocolAgain", ProtocolOne)
SC_ALIAS("ProtocolOnePinYin", ProtocolOne)
SC_CLASS(LoginPrivacyDialog, SlidingDialog, OnBtnConfirm, OnBtnCancel)
SC_CLASS(PrivacyBehaviour, Component, ClickAgree, ClickReject)

void ProtocolOne::OnBtnConfirm() {
    if (actionConfirm) actionConfirm();
    Destroy(object);
}
void ProtocolOne::OnBtnCancel() {
    // Runs while the dialog still exists; the flag is read afterwards, so the action can still
    // change it.
    if (actionCancel) actionCancel();
    if (isDestroyWhenCancel) Destroy(object);
}

void LoginPrivacyDialog::OnBtnConfirm() {
    // Stored before Leave() gets the action, which can therefore rely on the new value.
    Preferences::SetInt(UserDefaultKey::ProtocolIndex, 1);
    Leave(actionConfirm);
}
void LoginPrivacyDialog::OnBtnCancel() {
    Preferences::SetInt(UserDefaultKey::ProtocolIndex, 0);
    Leave(actionCancel);
}

void PrivacyBehaviour::ClickAgree() {
    Preferences::SetInt(SpellPreferenceNames::UserDefault_Private, 1);
    Destroy(object);
}
void PrivacyBehaviour::ClickReject() { Device::Quit(); }
