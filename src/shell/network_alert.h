#pragma once
#include "engine/audio/audio_source.h"
#include "engine/ui/text.h"

// Says that something about the network needs a parent's eye. With a setting key it offers not to remind again: a tick
// that is set from the start, and kept as 1 under the key.
class NetworkAlertBehaviour : public Component {
public:
    void ShowAlert(const std::string& msg, const std::string& alertSettingKey, Action actionConfirm,
                   const std::string& audio, TextAlign textAlign, const std::string& confirmTitle,
                   const std::string& title);
    void ClickNoAlert();
    void OnClickConfirm();
    bool IsShowMsgBox() const { return isShowMsgBox; }

private:
    SC_PRIVATE;
    Ref<SceneObject> btnNoAlertSetting, noAlertSelected;
    Ref<SceneObject> sign;  // shows children what is wrong, where else that tick would be
    Ref<AudioSource> audioSource;
    Ref<Text> textTitle, textMsg, textConfirm;
    bool isShowMsgBox = false;
    Action confirmAciton;
    std::string settingKey, audioPath;
};
