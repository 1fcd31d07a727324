#pragma once
#include "account/membership.h"
#include "settings/settings_frame.h"

// The settings of a course that has an account: learning settings, the child's profile, help, and the way out. Learning
// settings take effect at once; the profile is saved when parents leave, if they want that.
class CourseSettings : public SettingsFrame {
public:
    void InitInfo();
    void AskAgain();  // if the profile couldn't be fetched before
    bool HasProfile() const { return info.has_value(); }  // without one nothing can be changed
    UserInfo temp;                                        // the profile as it would be saved
    void ShowChild();                                     // after a change to it
    void KeepPhoto(const std::string& address);           // a photo that the servers already have
    bool IsRegistered() const;                            // with a parent's real name
    void Register();

    bool CheckInfoChanged() const;
    void OnSaveUserInfoBtn(Action saved);
    void TestUserInfoCallback();

    void CustomerAvatarCallback(const std::string& photo);  // from the host, for the profile page

    void OnGotoMainScene();
    void OnGotoStudyProgressScene();
    void OnExitBtn();
    void ShowTouristChoice();
    void ShowBindPhone();

    AppType Course() const { return course; }
    char Kind() const { return isOfEdition ? 'H' : "LPEMK"[int(course)]; }  // of screen: 'H' for the hub's, else a letter for the course
    void OnWake() override;
    void OnStart() override;

private:
    SC_PRIVATE;
    CourseMembership& Session() const { return CourseMembership::Of(course); }
    std::string Mobile() const;
    std::string RealNameKey() const;
    Task<> FetchProfile();
    void TakeProfile(const UserInfo& profile);  // a profile from the servers
    void Keep(const UserInfo& profile);
    Task<> Save(Action saved);
    void Leave(Action go);  // asks first whether to save changes

    AppType course = AppType::Chinese;
    bool isOfEdition = false;  // the course is the one whose account the edition uses
    std::string home;         // the scene behind the back button; empty: the literacy map
    bool isHomeNear = false;  // `home` opens without a loading screen
    std::string report, reportQuestion;
    std::optional<UserInfo> info;  // as the servers have it
    bool isMissing = false;        // the servers didn't answer
    TaskHandle fetching, saving;
};
