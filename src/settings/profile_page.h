#pragma once
#include "account/user_records.h"

class ChoicePanel;
class CourseSettings;
class SettingRow;

// The child's profile, as far as its course uses it. Changes stay in the screen's `temp` until parents save them; a
// photo and a registered name are stored at once.
class ProfilePage : public Component {
public:
    void Show();  // displays the screen's `temp`

    void OnBabyAvatarBtn();
    void OnBabySexBtn();
    void OnbabyAgeBtn();
    void OnBabyName();  // a list of English names
    void OnRealNameBtn();
    void Save();
    void CustomerAvatarCallback(const std::string& photo);  // from the host: path of the photo

    void OnWake() override;
    void OnEnable() override;

private:
    SC_PRIVATE;
    template <class Change> void Take(Change change);
    void TakePortrait(const std::string& address, int builtIn);
    Task<> OfferPortraits(Ref<ChoicePanel> panel);
    void OfferNames(ChoicePanel* panel, std::vector<UserNameList> names);
    Task<> UploadPhoto(std::string photo);

    Ref<SceneObject> rows;
    Ref<CourseSettings> screen;
    std::map<std::string, Ref<SettingRow>> lines;
    Ref<ChoicePanel> portraits;  // the picker, while it is open
    TaskHandle uploading;
};
