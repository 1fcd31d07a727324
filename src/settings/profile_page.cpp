/*
 * Builds the profile rows that a course uses from one table, and opens the pickers behind them.
 * The pickers and text fields write into the screen's `temp` through Take, which then has the
 * screen show the child again. Show goes the other way and copies `temp` into the rows. Save hands
 * over to the screen, while a photo is uploaded at once and passed to it by KeepPhoto. Answers
 * from the servers can arrive after a picker has closed, so the code that waits for them holds a
 * Ref and tests it first.
 */
#include "settings/profile_page.h"

#include "account/screens/gates/real_name.h"
#include "account/user_api.h"
#include "account/user_service.h"
#include "account/waiting.h"
#include "base/application_util.h"
#include "base/native_host.h"
#include "content/tools_cache.h"
#include "engine/audio/audio_source.h"
#include "engine/scene/resources.h"
#include "engine/scene/template.h"
#include "settings/course_settings.h"
#include "settings/customer_service.h"
#include "settings/panels.h"
#include "settings/profile_pickers.h"
#include "settings/setting_row.h"

SC_CLASS(ProfilePage, Component, rows, OnBabyAvatarBtn, OnBabySexBtn, OnbabyAgeBtn, OnBabyName, OnRealNameBtn, CustomerAvatarCallback)
SC_ALIAS("UserInfoCtrl", ProfilePage)
SC_ALIAS("MathUserInfoCtrl", ProfilePage)

namespace {

constexpr char kUnknown[] = "未知";
constexpr const char* kSexes[] = {kUnknown, "男", "女"};
constexpr int kGirl = 2;

// Describes one row. A row reacts to a tap through `open`, or to typing through `typed`, which
// names the member of UserInfo that receives the text.
struct Line {
    std::string_view screens;  // letters of `CourseSettings::Kind`
    const char *kind, *name, *title;
    void (*open)(ProfilePage&) = nullptr;
    std::string UserInfo::*typed = nullptr;
    // If true, the row can't be used until the screen has a profile.
    bool needsProfile = true;
};
// Rows appear in this order. A name may occur twice only if no screen letter is in both entries,
// as with "channelId", because `lines` keeps one row for each name.
constexpr Line kLines[] = {
    {"LEM", "Link", "avatar", "头像", [](auto& page) { page.OnBabyAvatarBtn(); }},
    {"L", "Field", "name", "宝宝的名字", nullptr, &UserInfo::NickName},
    {"E", "Link", "englishName", "宝宝的英文名", [](auto& page) { page.OnBabyName(); }},
    {"LE", "Link", "sex", "性别", [](auto& page) { page.OnBabySexBtn(); }},
    {"LEM", "Link", "age", "年龄", [](auto& page) { page.OnbabyAgeBtn(); }},
    {"LE", "Field", "postName", "收货人", nullptr, &UserInfo::PostName},
    {"LE", "Field", "postAddress", "收货地址", nullptr, &UserInfo::PostAddress},
    {"LEM", "Save", "btnSave", "保存", [](auto& page) { page.Save(); }},
    {"LEMKH", "Link", "realName", "实名认证", [](auto& page) { page.OnRealNameBtn(); }},
    {"H", "Link", "protocol", "隐私中心", [](auto&) { OpenPanel(&SettingsPanels::privacy); }, nullptr, false},
    {"H", "Link", "xinxi", "已收集个人信息清单", [](auto&) { OpenInformationList(1); }, nullptr, false},
    {"H", "Link", "sdk", "SDK 共享清单", [](auto&) { OpenInformationList(2); }, nullptr, false},
    {"LEMKH", "Link", "userId", "用户ID"},
    {"LMKH", "Link", "channelId", "QD"},
    {"E", "Link", "channelId", "QDID"},
    {"LEM", "Link", "cancellation", "注销账号", [](auto&) { OpenCustomerService(); }, nullptr, false},
};

// Available without a network; the servers' lists begin with the same names.
struct DataList {
    // Both lists must have the same length, nine names now: they share one declaration, and
    // OnBabyName picks between them with a conditional expression, which needs a common array
    // type.
    static constexpr std::array boyEngName{"Aaron", "Abel", "Adam", "Adrian", "Alan", "Albert", "Alex", "Alfred", "Alva"},
        girlEngName{"Abby", "Ada", "Adelaide", "Adeline", "Ailsa", "Aimee", "Alexandra", "Alice", "Alina"};
};

}  // namespace

// ---------- The page

void ProfilePage::OnWake() {
    screen = object->GetInParents<CourseSettings>();
    for (auto& line : kLines) {
        // Leaves out rows whose letters don't include this screen's, so "postName" with "LE" is
        // not built for "M".
        if (line.screens.find(screen->Kind()) == line.screens.npos) continue;
        auto& row = SettingRow::Add(rows, line.kind, line.name, line.title);
        // The table's functions capture nothing, so they get the page as an argument here.
        if (line.open) row.LeadTo([this, open = line.open] { open(*this); });
        if (line.typed)
            row.typed = [this, text = line.typed](const std::string& typed) {
                // `text` is a pointer to a member, so this one lambda serves all fields: for the
                // row "name" it writes NickName, for "postName" PostName.
                Take([&](UserInfo& child) { child.*text = typed; });
            };
        lines[line.name] = &row;
    }
}

void ProfilePage::OnEnable() {
    screen->AskAgain();
    Show();
}

void ProfilePage::Show() {
    auto& child = screen->temp;
    bool isRegistered = screen->IsRegistered();
    const std::pair<const char*, std::string> values[] = {
        {"name", child.NickName},
        {"englishName", child.EnNickname},
        {"sex", kSexes[std::clamp(child.Gender, 0, kGirl)]},
        {"age", child.Age > 0 ? std::to_string(child.Age) + "岁" : kUnknown},
        {"postName", child.PostName},
        {"postAddress", child.PostAddress},
        {"realName", isRegistered ? "已认证" : screen->Course() == AppType::English ? "未认证" : "点击认证"},
        {"userId", CourseOf(screen->Course()).Session().UserId()},
        {"channelId", std::to_string(ApplicationUtil::GetChannelId())},
    };
    for (auto& [name, value] : values)
        if (auto& line = lines[name]) line->SetValue(value);
    for (auto& line : kLines)
        if (auto& row = lines[line.name]) row->SetUsable(screen->HasProfile() || !line.needsProfile);
    // Needs no test for the row, since "realName" is in the table for all the letters used there.
    // The empty action replaces the one that opens the registration.
    if (isRegistered) lines["realName"]->LeadTo({});
}

// The page's own edits of `temp` all pass through here, so that none can forget to refresh the
// child on the screen.
template <class Change> void ProfilePage::Take(Change change) {
    change(screen->temp);
    screen->ShowChild();
}

void ProfilePage::Save() { screen->TestUserInfoCallback(); }

// ---------- Portraits

// A portrait is a photo, a picture from the servers, or a built-in one: the fields for it always change together.
void ProfilePage::TakePortrait(const std::string& address, int builtIn) {
    // A picture from the servers comes with its address and number 0, a built-in one with an empty
    // address and its index. As 0 is also the first built-in picture, the address has to be looked
    // at before the number.
    Take([&](UserInfo& child) {
        child.Avatar = address;
        child.NewAvatar = builtIn;
        child.IsSystemAvatar = true;
    });
}

// The literacy course offers two portraits of its own, the other courses those of their servers.
void ProfilePage::OnBabyAvatarBtn() {
    auto* panel = Spawn("Prefabs/Setting/avatarSelectCtrl", SettingsFront())->Need<ChoicePanel>();
    // Remembered so that UploadPhoto can close the picker when the photo has arrived.
    portraits = panel;
    panel->photo = [english = screen->Course() == AppType::English] {
        // Tells the host which object and method to answer; the path of the photo then arrives in
        // CustomerAvatarCallback.
        CallHost("ShowPhotoWindow", {english ? "UIconctrollerCanvas" : "userInfoCtrl", "CustomerAvatarCallback"});
    };
    if (screen->Course() != AppType::Chinese) {
        Start(OfferPortraits(panel));
        return;
    }
    // The number counts only while there is no address; otherwise -1 marks neither of the two
    // pictures.
    panel->Fill({{"", "Sprites/Setting/avatar1"}, {"", "Sprites/Setting/avatar2"}}, screen->temp.Avatar.empty() ? screen->temp.NewAvatar : -1);
    panel->tapped = WhileHere([this](int builtIn) { TakePortrait("", builtIn); });
}

Task<> ProfilePage::OfferPortraits(Ref<ChoicePanel> panel) {
    auto reply = co_await WithLoading(&SettingsHost(), "正在加载...", Make<UserApi>(CourseOf(screen->Course()))->GetAvatarList());
    // The parent may have closed the picker during the request.
    if (!panel) co_return;
    std::vector<ChoicePanel::Choice> choices;
    for (auto& portrait : reply.Data)
        if (!portrait.AvatarUrl.empty()) choices.push_back({"", portrait.AvatarUrl});
    // Searches the filtered list, not the reply, so that the index fits the picker: if the first
    // of three portraits has no address, the second one is choice 0.
    auto own = std::ranges::find(choices, screen->temp.Avatar, &ChoicePanel::Choice::picture);
    panel->Fill(choices, own == choices.end() ? -1 : int(own - choices.begin()));
    // The lambda takes a copy of the list, because the local one ends with this coroutine while
    // the picker goes on using it.
    panel->tapped = WhileHere([this, choices](int choice) { TakePortrait(choices.at(size_t(choice)).picture, 0); });
}

void ProfilePage::CustomerAvatarCallback(const std::string& photo) {
    // A photo that arrives during an upload is ignored, so two uploads never run side by side.
    if (!uploading.IsRunning()) uploading = Start(UploadPhoto(photo));
}

// Takes the path by value, since the caller's text may be gone when the coroutine continues after
// its wait.
Task<> ProfilePage::UploadPhoto(std::string photo) {
    auto reply = co_await WithLoading(&SettingsHost(), "正在上传...", Make<UserApi>(CourseOf(screen->Course()))->UploadPhoto(photo));
    // On an error the picker stays open, so the parent can try again or choose a portrait.
    if (reply.Code != 0) co_return SettingsHost().ShowMsg(reply.ErrMsg);
    screen->KeepPhoto(reply.Data);
    if (portraits) Destroy(portraits->object);
}

// ---------- Sex, age and name

void ProfilePage::OnBabySexBtn() {
    auto* panel = Spawn("Prefabs/Setting/sexSelectCtrl", SettingsFront())->Need<ChoicePanel>();
    // Choices count from 0 and genders from 1, so a boy is choice 0 and a girl choice 1. An
    // unknown gender gives -1, which marks nothing.
    panel->Fill({{"男", "pictures/boy"}, {"女", "pictures/girl"}}, screen->temp.Gender - 1);
    // A tap only plays the word. The gender changes when the card is confirmed, where `sex + 1`
    // turns the choice back into a gender.
    panel->tapped = [panel](int sex) { panel->Need<AudioSource>()->Play(Load<AudioClip>(sex == 0 ? "Audios/main/boy_cn" : "Audios/main/girl_cn")); };
    panel->confirmed = WhileHere([this](int sex) { Take([&](UserInfo& child) { child.Gender = sex + 1; }); });
}

void ProfilePage::OnbabyAgeBtn() {
    auto* panel = Spawn("Prefabs/Setting/ageSelectCtrl", SettingsFront())->Need<AgeSelectCtrl>();
    panel->SetAge(screen->temp.Age);
    panel->OnConfirm = WhileHere([this](int age) { Take([&](UserInfo& child) { child.Age = age; }); });
}

// The built-in names show at once. The servers' list adds more names, and a recording for each.
void ProfilePage::OnBabyName() {
    bool isGirl = screen->temp.Gender == kGirl;
    std::vector<UserNameList> names;
    for (auto* name : isGirl ? DataList::girlEngName : DataList::boyEngName) names.push_back({.Name = name});
    Ref panel = Spawn("EnglishPrefabs/Setting/nameSelectCtrl", SettingsFront())->Need<ChoicePanel>();
    OfferNames(panel, names);
    // The lambda is mutable because it completes its own copy of `names`, which outlives this
    // method.
    Start(UserSet::GetNameList(isGirl ? "2" : "1", [this, panel, names](bool ok, auto& message, auto&, auto& more) mutable {
        if (!panel) return;
        if (!ok && !message.empty()) SettingsHost().ShowMsg(message);
        // Fixed before the loop, as `names` grows inside it. With 9 built-in names and 12 in the
        // reply, entries 0 to 8 only add their recordings and entries 9 to 11 are appended if they
        // have a name.
        size_t builtIn = names.size();  // these are also the first in the servers' list
        for (size_t i = 0; i < more.size(); ++i) {
            if (i < builtIn) names[i].Audio = more[i].Audio;
            else if (!more[i].Name.empty()) names.push_back(more[i]);
        }
        // Also runs after a failure with an empty reply, and then offers the built-in names again.
        OfferNames(panel, names);
    }));
}

void ProfilePage::OfferNames(ChoicePanel* panel, std::vector<UserNameList> names) {
    std::vector<ChoicePanel::Choice> choices;
    for (auto& name : names) choices.push_back({name.Name});
    auto own = std::ranges::find(names, screen->temp.EnNickname, &UserNameList::Name);
    panel->Fill(choices, own == names.end() ? -1 : int(own - names.begin()));
    // The lambda holds the same list that filled the picker, so a choice's number always fits its
    // name. A second call of OfferNames replaces both together.
    panel->tapped = WhileHere([this, speaker = Ref(panel->Need<AudioSource>()), names](int choice) {
        auto& name = names.at(size_t(choice));
        Take([&](UserInfo& child) { child.EnNickname = name.Name; });
        // The name is stored before its recording is fetched. By the time that arrives the picker
        // and its speaker may be gone, hence the test.
        ToolsCache::LoadFileUtile::DownLoad(name.Audio, name.Name, [speaker](Shared<AudioClip> voice) {
            if (voice && speaker) speaker->Play(voice);
        });
    });
}

// ---------- A parent's real name

void ProfilePage::OnRealNameBtn() {
    // The registration form only reports back; the screen does the registering.
    OpenPanel(&SettingsPanels::realName)->Need<RealNameManager>()->postCallback = WhileHere([this] { screen->Register(); });
}
