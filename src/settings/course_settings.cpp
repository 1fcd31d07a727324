/*
 * Runs a course's settings screen around two copies of the child's profile: `info` as the servers
 * have it, and `temp` with the parents' edits. InitInfo fills `temp` from the session at once and
 * then has the full profile fetched, which Keep puts into both. Leaving compares the copies and
 * offers to save if they differ; a successful save ends in Keep again, and then the chosen way out
 * runs. Until a profile has arrived, nothing counts as changed.
 */
#include "settings/course_settings.h"

#include "account/course_entry.h"
#include "account/panels.h"
#include "account/screens/login/tourist_choice.h"
#include "account/user_api.h"
#include "account/user_service.h"
#include "account/waiting.h"
#include "base/application_util.h"
#include "base/preference_keys.h"
#include "engine/io/preferences.h"
#include "engine/net/http.h"
#include "engine/system/device.h"
#include "progress/stats/stats_service.h"
#include "settings/panels.h"
#include "settings/profile_page.h"
#include "shell/open_scene.h"
#include "shell/package_scene_helper.h"

SC_CLASS(CourseSettings, SettingsFrame, course, isOfEdition, home, isHomeNear, report, reportQuestion, InitInfo, CheckInfoChanged,
         TestUserInfoCallback, CustomerAvatarCallback, OnGotoMainScene, OnGotoStudyProgressScene, OnExitBtn, ShowTouristChoice, ShowBindPhone)
SC_ALIAS("UserSettingManager", CourseSettings)
SC_ALIAS("UIsettingManager", CourseSettings)
SC_ALIAS("UserSettingManagerCommon", CourseSettings)
SC_ALIAS("KnowUserSetting", CourseSettings)
SC_ALIAS("MathUIsettingManager", CourseSettings)
SC_ALIAS("EnglishUIsettingManager", CourseSettings)

namespace {

// The profile fields that parents can change and servers store.
constexpr auto kProfile = std::tuple{&UserInfo::NickName, &UserInfo::EnNickname, &UserInfo::Avatar,   &UserInfo::IsSystemAvatar, &UserInfo::NewAvatar,
                                     &UserInfo::PostName, &UserInfo::PostAddress, &UserInfo::Gender, &UserInfo::Age};

// Compares just the fields in kProfile. An editable field that is absent there would never lead to
// a save by itself.
bool IsSameProfile(const UserInfo& one, const UserInfo& other) {
    return std::apply([&](auto... value) { return ((one.*value == other.*value) && ...); }, kProfile);
}

}  // namespace

// ---------- The child

void CourseSettings::OnWake() {
    // The Pinyin course's own account has no profile of this kind.
    if (isOfEdition) course = AccountCourse().type == AppType::Spell ? AppType::Chinese : AccountCourse().type;
    // LearningSettings picks its rows by this value when it wakes, and ResetCourse picks what to
    // reset, so it has to be set before either runs.
    currentAppType = course;
}

void CourseSettings::OnStart() {
    SettingsFrame::OnStart();
    verText->text = "当前版本：v" + Device::Get().appVersion;
    InitInfo();
    StatsService::Instance().ModuleClick(StatsService::ModuleType::Setting);
}

void CourseSettings::InitInfo() {
    auto& child = Session();
    // Without `info`, CheckInfoChanged is false while the new profile is on its way.
    info.reset();
    ShowAccount(Mobile());
    temp.NickName = child.Nickname();
    temp.EnNickname = child.EnNickName();
    temp.Avatar = child.Avatar();
    temp.NewAvatar = child.NewAvatar();
    temp.Gender = child.Gender();
    temp.Age = child.UserAge();
    ShowChild();
    if (course == AppType::Knowledge) {  // its account may not have been logged in before
        KonwledgeManager::getInstance().OnChineseLogin(WhileHere([this](bool ok, auto& profile) {
            if (ok) TakeProfile(profile);
            else isMissing = true;
        }), true);
    } else if (child.IsLogin() && !fetching.IsRunning()) {
        // The check on `fetching` keeps a second InitInfo from sending the same request while one
        // is under way.
        fetching = Start(FetchProfile());
    }
}

void CourseSettings::AskAgain() {
    // The network is tested first, so that the flag survives being offline. The exchange clears it
    // before the retry, which sets it again on failure.
    if (Network::Reachability() != Reach::None && std::exchange(isMissing, false)) InitInfo();
}

Task<> CourseSettings::FetchProfile() {
    auto reply = co_await Make<UserApi>(CourseOf(course))->GetUserInfo(Session().UserId());
    if (reply.Code == 0) co_return TakeProfile(reply.Data);
    isMissing = true;
    if (babyNameLeft->text.empty()) babyNameLeft->text = "Mike";
    SettingsHost().ShowMsg(reply.ErrMsg);
}

void CourseSettings::TakeProfile(const UserInfo& profile) {
    // Stored before Keep, because that redraws a profile page if there is one, and IsRegistered
    // reads this key.
    Preferences::SetInt(RealNameKey(), profile.NeedRealName);
    Keep(profile);
    ShowAccount(Mobile());
}

void CourseSettings::Keep(const UserInfo& profile) {
    Session().SetUserInfo(profile);
    // With equal copies nothing is left to save. Edits made before the answer came are
    // overwritten.
    info = temp = profile;
    ShowChild();
}

void CourseSettings::ShowChild() {
    constexpr char kInMaths[] = "莫卡拉";  // the same name for every child
    auto& name = course == AppType::English && !temp.EnNickname.empty() ? temp.EnNickname : temp.NickName;
    // In maths the fixed name replaces the nickname once a profile is there.
    babyNameLeft->text = course == AppType::Math && info ? kInMaths : name;
    UserService::ShowPortrait(temp.Avatar, temp.NewAvatar, avatarImage);
    if (auto* page = pages->GetBelow<ProfilePage>(false)) page->Show();
}

void CourseSettings::KeepPhoto(const std::string& address) {
    // Changed in both copies, since the servers have the photo already and it mustn't count as
    // unsaved. An edited nickname stays in `temp` alone and still counts. Without a profile,
    // value() throws.
    for (auto* profile : {&info.value(), &temp}) {
        profile->Avatar = address;
        profile->IsSystemAvatar = false;
        profile->NewAvatar = 0;
    }
    // Takes `info` rather than `temp`, which keeps unsaved edits out of the session.
    Session().SetUserInfo(*info);
    ShowChild();
}

void CourseSettings::CustomerAvatarCallback(const std::string& photo) { Ref(pages->GetBelow<ProfilePage>())->CustomerAvatarCallback(photo); }

std::string CourseSettings::Mobile() const {
    return course == AppType::Knowledge ? CommonMembership::Instance().Mobile() : Session().Mobile();
}
std::string CourseSettings::RealNameKey() const { return CourseOf(course).Key(UserDefaultKey::NeedRealNameIndex); }
bool CourseSettings::IsRegistered() const { return Preferences::GetInt(RealNameKey()) == 1; }
void CourseSettings::Register() {
    Preferences::SetInt(RealNameKey(), 1);
    ShowChild();
}

// ---------- Saving

bool CourseSettings::CheckInfoChanged() const { return info && !IsSameProfile(*info, temp); }

void CourseSettings::OnSaveUserInfoBtn(Action saved) {
    if (!CheckInfoChanged()) return saved();
    // A second tap during a save is dropped along with its action.
    if (!saving.IsRunning()) saving = Start(Save(std::move(saved)));
}

Task<> CourseSettings::Save(Action saved) {
    auto reply = co_await WithLoading(&SettingsHost(), "正在保存", Make<UserApi>(CourseOf(course))->UpdateUserInfo(temp));
    // On failure `temp` keeps the edits and `saved` isn't run, so parents stay here and can try
    // again.
    if (reply.Code != 0) co_return SettingsHost().ShowMsg(reply.ErrMsg);
    Keep(reply.Data);
    saved();
}

void CourseSettings::TestUserInfoCallback() {
    OnSaveUserInfoBtn([] { SettingsHost().ShowMsg("保存成功"); });
}

// ---------- Ways out

void CourseSettings::Leave(Action go) {
    if (!CheckInfoChanged()) return go();
    // The first action leaves only after a successful save; the second leaves at once, without the
    // edits.
    AskToSave(WhileHere([this, go] { OnSaveUserInfoBtn(go); }), go);
}

void CourseSettings::OnGotoMainScene() {
    // Holds copies instead of `this`, so it doesn't need the screen to exist when it runs.
    Leave([home = home, isNear = isHomeNear] {
        if (home.empty()) PackageSceneHelper::LoadMainScene();
        else if (isNear) OpenScene(home);
        else PackageSceneHelper::LoadScene(home, true);
    });
}

void CourseSettings::OnGotoStudyProgressScene() {
    SettingsHost().ShowConfirmBox(reportQuestion, WhileHere([this] { Leave([report = report] { OpenScene(report); }); }), {}, TextAlign::MiddleCenter,
                                  "确定", "取消");
}

void CourseSettings::OnExitBtn() {
    // No phone number means a guest, who gets the choice from ShowTouristChoice instead of a
    // logout.
    if (Mobile().empty()) return Leave(WhileHere([this] { ShowTouristChoice(); }));
    SettingsHost().ShowConfirmBox("是否退出账号", WhileHere([this] { Leave(&ApplicationUtil::LoginOutAll); }), {}, TextAlign::MiddleCenter, "确定", "取消");
}

// ---------- A guest's parent binds a phone number

void CourseSettings::ShowTouristChoice() { TouristChoice::Ask(SettingsFront(), WhileHere([this] { ShowBindPhone(); })); }

void CourseSettings::ShowBindPhone() {
    if (course == AppType::Chinese) ApplicationUtil::mainSceneType = 2;  // if the binding needs a login, that leads back here
    OpenPanel(&SettingsPanels::phone)->Need<PhoneBindingPanel>()->bindingSuccess = WhileHere([this] { InitInfo(); });
}
