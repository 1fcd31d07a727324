#pragma once
#include "account/membership.h"
#include "settings/settings_frame.h"

// The settings of a course that has an account: its learning settings, the child's profile, help, and the way out. What parents
// choose for a course holds at once; a profile is saved when they leave, if they want that.
class CourseSettings : public SettingsFrame {
public:
    void InitInfo();
    void AskAgain();  // for a profile that couldn't be had before
    bool HasProfile() const { return info.has_value(); }  // without it nothing can be changed
    UserInfo temp;                                        // the profile as it would be saved
    void ShowChild();                                     // after a change of it
    void KeepPhoto(const std::string& address);           // which the servers have already
    bool IsRegistered() const;                            // by a parent's real name
    void Register();

    bool CheckInfoChanged() const;
    void OnSaveUserInfoBtn(Action saved);
    void TestUserInfoCallback();

    void CustomerAvatarCallback(const std::string& photo);  // from the host, for the page

    void OnGotoMainScene();
    void OnGotoStudyProgressScene();
    void OnExitBtn();
    void ShowTouristChoice();
    void ShowBindPhone();

    AppType Course() const { return course; }
    char Kind() const { return isOfEdition ? 'H' : "LPEMK"[int(course)]; }  // of screen: the hub's, or that of a course
    void OnWake() override;
    void OnStart() override;

private:
    SC_PRIVATE;
    CourseMembership& Session() const { return CourseMembership::Of(course); }
    std::string Mobile() const;
    std::string RealNameKey() const;
    Task<> FetchProfile();
    void TakeProfile(const UserInfo& profile);  // from the servers
    void Keep(const UserInfo& profile);
    Task<> Save(Action saved);
    void Leave(Action go);  // asks first whether to save

    AppType course = AppType::Chinese;
    bool isOfEdition = false;  // the course is the one by whose account the edition goes
    std::string home;         // the scene behind the back button; none: the literacy map
    bool isHomeNear = false;  // it opens without a loading screen
    std::string report, reportQuestion;
    std::optional<UserInfo> info;  // as the servers have it
    bool isMissing = false;        // they didn't answer
    TaskHandle fetching, saving;
};
