/*
 * Shows a message box with a sound, remembers under a settings key whether to remind again, and
 * runs an action when confirmed. ShowAlert must come first, because the two click handlers work
 * with the key and the action it stores.
 */
#include "shell/network_alert.h"

#include "engine/io/preferences.h"
#include "shell/audio_helper.h"

SC_CLASS(NetworkAlertBehaviour, Component, btnNoAlertSetting, noAlertSelected, sign, audioSource, textTitle, textMsg,
         textConfirm, isShowMsgBox, confirmAciton, settingKey, audioPath, ShowAlert, ClickNoAlert, OnClickConfirm,
         IsShowMsgBox)

void NetworkAlertBehaviour::ShowAlert(const std::string& msg, const std::string& alertSettingKey, Action actionConfirm,
                                      const std::string& audio, TextAlign textAlign, const std::string& confirmTitle,
                                      const std::string& title) {
    textMsg->text = msg;
    textMsg->align = textAlign;
    textTitle->text = title.empty() ? "提示" : title;
    // An empty title leaves the button's present text.
    if (!confirmTitle.empty()) textConfirm->text = confirmTitle;
    confirmAciton = std::move(actionConfirm);
    isShowMsgBox = true;

    settingKey = alertSettingKey;
    btnNoAlertSetting->SetActive(!settingKey.empty());
    if (sign) sign->SetActive(settingKey.empty());
    noAlertSelected->SetActive(true);
    // Stored at once, so confirming without touching the box already counts as ticked.
    if (!settingKey.empty()) Preferences::SetInt(settingKey, 1);

    audioPath = audio.empty() ? "Common/network" : audio;
    AudioHelper::PlayAudio(audioSource, audioPath);
}

void NetworkAlertBehaviour::ClickNoAlert() {
    int value = Preferences::GetInt(settingKey);
    Log("ClickNoAlert settingVaue=" + std::to_string(value));
    // Flips the stored choice: 1 becomes 0 and hides the tick, any other value becomes 1 and shows
    // it.
    Preferences::SetInt(settingKey, value == 1 ? 0 : 1);
    noAlertSelected->SetActive(value != 1);
}

void NetworkAlertBehaviour::OnClickConfirm() {
    object->SetActive(false);
    // Cleared before the action runs, so an action that asks IsShowMsgBox finds the box closed.
    isShowMsgBox = false;
    if (confirmAciton) confirmAciton();
    Destroy(object);
}
