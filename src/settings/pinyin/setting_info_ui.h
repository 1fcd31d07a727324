#pragma once
#include "account/user_records.h"

class SettingRow;

// The child's profile in the Pinyin course: a name and one of the course's portraits.
class SettingInfoUI : public Component {
public:
    void BindingUserInfo();
    void OnClickRecommendPortrait();
    void SetRecommendPortrait(int index);
    void onClickBtnSave(Action callback = {});  // `callback` runs once the parent has read that it succeeded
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
    std::optional<UserDetailInfo> userInfo;  // as stored on the servers
    UserDetailInfo changed;
};
