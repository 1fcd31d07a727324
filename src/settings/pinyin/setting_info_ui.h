#pragma once
#include "account/user_records.h"

class SettingRow;

// The child's profile in the Pinyin course: its name and one of the course's portraits.
class SettingInfoUI : public Component {
public:
    void BindingUserInfo();
    void OnClickRecommendPortrait();
    void SetRecommendPortrait(int index);
    void onClickBtnSave(Action callback = {});  // when people have read that it went well
    bool CheckChange() const;
    void onClickBtnVerify();

    void OnWake() override;
    void OnEnable() override { BindingUserInfo(); }

private:
    SC_PRIVATE;
    void Show();
    Task<> Fetch();
    Task<> Save(Action callback);

    Ref<SceneObject> rows;
    Ref<SettingRow> name, face, verify, userId, save;
    std::optional<UserDetailInfo> userInfo;  // as the servers have it
    UserDetailInfo changed;
};
