#pragma once
#include "engine/audio/audio_source.h"
#include "engine/ui/text.h"

// Tells parents about a problem with the network. With a setting key it offers not to remind them again: a box that is
// ticked from the start, and stored as 1 under the key.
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
    Ref<SceneObject> sign;  // a picture for children of what is wrong, in the place of that box
    Ref<AudioSource> audioSource;
    Ref<Text> textTitle, textMsg, textConfirm;
    bool isShowMsgBox = false;
    Action confirmAciton;
    std::string settingKey, audioPath;
};
