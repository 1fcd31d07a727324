#pragma once
#include "account/user_records.h"
#include "settings/settings_frame.h"

// The Pinyin course's settings, a panel over its main screen. The cups are one of its pages; a child who taps its cups
// sees only that page.
class SettingUI : public SettingsFrame {
public:
    void ShowOnlyCups();
    void ShowUser();                         // the account that is logged in
    void ShowChild(const UserDetailInfo&);  // with a parent's unsaved changes

    void Exit();
    void onClickClose();

    void OnStart() override;

private:
    SC_PRIVATE;
    void Leave(Action go);
    Ref<SceneObject> column;
};
