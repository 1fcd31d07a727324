/*
 * Holds the courses' learning settings in one table and builds the settings page from it. OnWake
 * makes a row for each visible setting and link of the current course; Init then fills them with
 * the stored choices, so it needs those rows first. A tap goes through Decide, which stores the
 * choice at once or asks a parent beforehand. Rows deal in positions within a setting's choices
 * while Preferences holds values, and Chosen and Choose translate between the two.
 */
#include "settings/learning_settings.h"

#include "account/membership.h"
#include "base/app_const.h"
#include "base/application_util.h"
#include "base/message_keys.h"
#include "courses/pinyin/main_ui.h"
#include "engine/io/preferences.h"
#include "progress/characters/chinese_skip_service.h"
#include "settings/course_reset.h"
#include "settings/panels.h"
#include "settings/pinyin/setting_ui.h"
#include "settings/setting_row.h"
#include "shell/package_scene_helper.h"
#include "ui/messenger.h"

SC_CLASS(LearningSettings, Component, rows, Init, OnClickSkip, ShowBindMobile, OnCacheSetting, OnProtocolCenter, OnXinxiOrSdkUrl, OnResetBtn)
SC_ALIAS("LearningSettingCtrl", LearningSettings)
SC_ALIAS("MathLearningSettingCtrl", LearningSettings)
SC_ALIAS("KnowLearningSetting", LearningSettings)
SC_ALIAS("SettingSystemUI", LearningSettings)

// ---------- The settings

namespace {

using Choices = std::vector<LearningSetting::Choice>;

// A row works with the position, and the number is what gets stored: with kOffIsOne, switching on
// is position 1 and stores 0.
const Choices kOff{{0}, {1}}, kOffIsOne{{1}, {0}};
const Choices kMinutes{{0, "不限"}, {30, "30分钟"}, {60, "60分钟"}, {90, "90分钟"}, {120, "120分钟"}};
// The unlimited choice comes last but stores 0, so positions and values differ: "10个" is position
// 1 and stores 2.
const Choices kNewCharacters{{1, "5个"}, {2, "10个"}, {0, "不限"}};
const Choices kNewLessons{{1, "1课"}, {2, "2课"}, {0, "不限"}};
const Choices kSkipping{{0, "仅首次不能跳过"}, {1, "不能跳过"}, {2, "能跳过"}};
const Choices kLanguages{{0, "中文"}, {1, "English"}};

constexpr char kTime[] = "玩多久休息一次", kNoMobile[] = "移动网络下不下载", kAskMobile[] = "移动网络下载前，先问家长",
               kMusic[] = "背景音乐", kSounds[] = "音效", kFree[] = "自由选课";

}  // namespace

const std::vector<LearningSetting>& LearningSetting::All() {
    using L = UserDefaultKey;
    using E = EnglishUserDefaultKey;
    using M = MathUserDefaultKey;
    using K = KnowledgeUserDefaultKey;
    using P = AppConstSpell;
    // Static, because rows and their callbacks keep pointers and references to these entries. Rows
    // appear in this order. The number after the choices is the value used when nothing is stored,
    // not a position: 30 minutes is position 1.
    static const std::vector<LearningSetting> all{
        {AppType::Chinese, L::TimeLimit, "Slider", kTime, kMinutes, 30, {.message = MsgConst::LearningTimeChanged}},
        {AppType::Chinese, L::LevelLimit, "Buttons", "每天学几个新字", kNewCharacters, 2},
        {AppType::Chinese, L::PassTeaching, "Buttons", "课程环节", kSkipping, 2},
        {AppType::Chinese, L::LearnInOrder, "Switch", "按顺序学习", kOff, 0},
        {AppType::Chinese, L::ExamNeedVerify, "Switch", "不做测试，要先问家长", kOff, 1},
        {AppType::Chinese, L::Allow4GDownload, "Switch", kNoMobile, kOff, 0},
        {AppType::Chinese, L::DownloadCheckByParent, "Switch", kAskMobile, kOff, 0, {.offWhile = L::Allow4GDownload}},
        {AppType::Chinese, L::BgAudioIndex, "Switch", kMusic, kOffIsOne, 0},
        {AppType::Chinese, L::EffectAudioIndex, "Switch", kSounds, kOff, 1},
        {AppType::Chinese, L::FreeModeIndex, "Switch", kFree, kOff, 0, {.isHidden = true}},

        {AppType::Math, M::TimeLimit, "Slider", kTime, kMinutes, 30, {.message = MsgConst::MathLearningTimeChanged}},
        {AppType::Math, M::LevelLimit, "Buttons", "每天学几课新课", kNewLessons, 2},
        {AppType::Math, M::PassTeaching, "Buttons", "教学视频", kSkipping, 0},
        {AppType::Math, M::FreeModeIndex, "Switch", kFree, kOff, 1},
        {AppType::Math, M::Allow4GDownload, "Switch", kNoMobile, kOff, 0},
        {AppType::Math, M::DownloadCheckByParent, "Switch", kAskMobile, kOff, 0, {.offWhile = M::Allow4GDownload}},
        {AppType::Math, M::BgAudioIndex, "Switch", kMusic, kOff, 1},
        {AppType::Math, M::EffectAudioIndex, "Switch", kSounds, kOff, 1},

        {AppType::English, E::TimeLimit, "Slider", kTime, kMinutes, 60, {.message = MsgConst::EnglishLearningTimeChanged}},
        {AppType::English, E::LevelLimit, "Switch", "一天只学一课新课", kOff, 0},
        {AppType::English, E::PassTeaching, "Buttons", "教学视频和跟读", kSkipping, 0},
        {AppType::English, E::Allow4GDownload, "Switch", kNoMobile, kOff, 0},
        {AppType::English, E::DownloadCheckByParent, "Switch", kAskMobile, kOff, 0, {.offWhile = E::Allow4GDownload}},
        {AppType::English, E::LanguageType, "Buttons", "语言", kLanguages, 0, {.isHidden = true}},

        {AppType::Knowledge, K::TimeLimit, "Slider", kTime, kMinutes, 0, {.message = MsgConst::KnowLearningTimeChanged}},
        {AppType::Knowledge, K::LevelLimit, "Switch", "一天只学一课新课", kOff, 0, {.isHidden = true}},

        {AppType::Spell, UserDefaultKeySpell::TimeLimit, "Slider", kTime, kMinutes, 60, {.message = MsgConstSpell::RestTimeLimitChange}},
        {AppType::Spell, P::UserDefault_SettingLevelLimit, "Switch", "一天可以玩多个新关卡", kOff, 0,
         {.question = "为了保护宝宝视力、防止孩子沉迷游戏， 建议不开启关卡无限制。"}},
        {AppType::Spell, P::UserDefault_Setting4GAlert, "Switch", kAskMobile, kOff, 1,
         {.question = "为保护流量，4G网络环境中下载关卡资源会弹出家长验证。"}},
        {AppType::Spell, P::UserDefault_Setting4GBgDownload, "Switch", "移动网络下也提前下载关卡", kOff, 0,
         {.question = "开启该功能后，在4G网络环境下，系统会自动下载游戏关卡资源。建议流量无限制的用户开启。"}},
        {AppType::Spell, P::UserDefault_SettingPlayBgAudio, "Switch", kMusic, kOff, 1, {.message = MsgConstSpell::PlayBgAudioChange}},
    };
    return all;
}

// The key in `offWhile` overrules this setting while it stores 1: asking before mobile downloads
// is pointless if there are none.
bool LearningSetting::IsForcedOff() const { return special.offWhile && Preferences::GetInt(special.offWhile) == 1; }

int LearningSetting::Chosen() const {
    if (IsForcedOff()) return 0;
    auto place = [this](int value) { return int(std::ranges::find(choices, value, &Choice::value) - choices.begin()); };
    int chosen = place(Preferences::GetInt(key, whenUnset));
    // A value that isn't among the choices gets the position past the end. A stored 45 minutes
    // gives 5, which is not below the size of 5, so the default of 30 decides: position 1.
    return chosen < int(choices.size()) ? chosen : place(whenUnset);
}

void LearningSetting::Choose(int choice) const {
    // at() throws for a position out of range, negative ones included, since they turn into huge
    // sizes. Storing comes before the broadcast, so that listeners can read the new value.
    Preferences::SetInt(key, choices.at(size_t(choice)).value);
    if (special.message) Messenger::Broadcast(special.message, MessengerMode::DONT_REQUIRE_LISTENER);
}

// ---------- The page

struct LearningSettings::Link {
    std::vector<AppType> courses;
    const char *name, *title;
    void (*open)(LearningSettings&);
    // With these defaults, a link without functions of its own shows no value and stays open.
    std::string (*value)() = [] { return std::string(); };
    bool (*isOpen)() = [] { return true; };
};

namespace {

constexpr auto kLiteracy = AppType::Chinese, kPinyin = AppType::Spell, kEnglish = AppType::English, kMath = AppType::Math,
               kKnowledge = AppType::Knowledge;

std::string SkippedCharacters() { return std::to_string(ChineseSkipService::getInstance().GetListForInt().size()) + "个"; }

// The Pinyin course's account.
const UserInfoPinYin& Child() {
    // Used when nobody is logged in, so that callers needn't check for null. It is static because
    // a reference to it is returned.
    static const UserInfoPinYin nobody;
    auto& child = MembershipPinYin::Instance().CurLoginUser;
    return child ? *child : nobody;
}
std::string Mobile() { return Child().Mobile.empty() ? "点击绑定" : ApplicationUtil::ReturnPhoneNO(Child().Mobile); }
bool CanBind() { return Child().Mobile.empty(); }
std::string ResetsLeft() {
    int left = Child().ResetCount;
    // With 2 left this reads "剩余2次", and with 0 it reads "剩余0次". A negative count gives no text.
    return currentAppType == kPinyin && left >= 0 ? "剩余" + std::to_string(left) + "次" : "";
}
// In the Pinyin course a count of 0 closes the row, while a negative one leaves it open. Other
// courses have no such limit here.
bool CanReset() { return currentAppType != kPinyin || Child().ResetCount != 0; }

const LearningSettings::Link kLinks[] = {
    {{kPinyin}, "mobile", "手机号", [](auto& page) { page.ShowBindMobile(); }, &Mobile, &CanBind},
    {{kLiteracy}, "skip", "宝宝已经认识的字", [](auto& page) { page.OnClickSkip(); }, &SkippedCharacters},
    {{kLiteracy, kPinyin, kEnglish, kMath}, "cache", "存储空间", [](auto& page) { page.OnCacheSetting(); }},
    {{kLiteracy, kPinyin, kEnglish, kMath, kKnowledge}, "protocol", "隐私中心", [](auto& page) { page.OnProtocolCenter(); }},
    {{kMath}, "xinxi", "已收集个人信息清单", [](auto& page) { page.OnXinxiOrSdkUrl(1); }},
    {{kMath}, "sdk", "SDK 共享清单", [](auto& page) { page.OnXinxiOrSdkUrl(2); }},
    {{kLiteracy, kPinyin, kMath, kKnowledge}, "reset", "重置课程", [](auto& page) { page.OnResetBtn(); }, &ResetsLeft, &CanReset},
};

}  // namespace

void LearningSettings::OnWake() {
    for (auto& setting : LearningSetting::All()) {
        if (setting.course != currentAppType || setting.special.isHidden) continue;
        auto& row = SettingRow::Add(rows, setting.control, setting.key, setting.title);
        std::vector<std::string> names;
        for (auto& choice : setting.choices) names.push_back(choice.name);
        row.SetChoices(names);
        // `setting` is an entry of the static table, so the reference outlives the row.
        row.chosen = [this, &setting](int choice) { Decide(setting, choice); };
        settings.emplace_back(&setting, &row);
    }
    for (auto& link : kLinks) {
        if (std::ranges::find(link.courses, currentAppType) == link.courses.end()) continue;
        links.emplace_back(&link, &SettingRow::Add(rows, "Link", link.name, link.title));
    }
}

// Also stores what it shows, so that the course does what parents have read. The Pinyin course has the same defaults,
// so nothing needs to be stored for it.
void LearningSettings::Init() {
    for (auto& [setting, row] : settings) {
        // In literacy, an unset time limit is stored as 30 here, and its message is broadcast on
        // each Init. A setting that is forced off gets stored as off, so its earlier choice
        // doesn't come back when the other switch is released.
        if (setting->course != kPinyin) setting->Choose(setting->Chosen());
        row->Show(setting->Chosen());
    }
    UpdateUsableRows();
    for (auto& [link, row] : links) {
        row->SetValue(link->value());
        // Decided anew on each Init, so the reset row closes once the last Pinyin reset has been
        // used.
        row->LeadTo(link->isOpen() ? [this, link] { link->open(*this); } : Action());
    }
}

// Some switches ask first, and stay off until a parent has confirmed.
void LearningSettings::Decide(const LearningSetting& setting, int choice) {
    // Only turning on needs consent. The settings that have a question use kOff, where position 1
    // is on and stores 1.
    bool asks = setting.special.question && choice == 1;
    if (!asks) {
        setting.Choose(choice);
        // The choice may be one that another setting's `offWhile` looks at, as with mobile
        // downloads.
        return UpdateUsableRows();
    }
    // Brings the row back to the stored choice after the tap, so the box needs no action for a
    // refusal.
    Init();
    SettingsHost().ShowConfirmBox(setting.special.question, WhileHere([this, &setting] {
        setting.Choose(1);
        Init();
    }), {}, TextAlign::MiddleCenter, "开启", "关闭", "提示");
}

void LearningSettings::UpdateUsableRows() {
    for (auto& [setting, row] : settings) row->SetUsable(!setting->IsForcedOff());
}

// ---------- Other screens

void LearningSettings::OnClickSkip() {
    ApplicationUtil::skipSceneType = 0;  // so that the back button leads here
    PackageSceneHelper::LoadChineseSkipScene();
}
void LearningSettings::ShowBindMobile() {
    // Init rereads the number for the row; the page around it shows the account too and is
    // refreshed separately.
    Ref(FindComponent<MainUIPinYin>())->bindMobile(WhileHere([this] {
        Init();
        Ref(object->GetInParents<SettingUI>())->ShowUser();
    }));
}
void LearningSettings::OnCacheSetting() { OpenPanel(&SettingsPanels::storage); }
void LearningSettings::OnProtocolCenter() { OpenPanel(&SettingsPanels::privacy); }
void LearningSettings::OnXinxiOrSdkUrl(int type) { OpenInformationList(type); }
// Init then picks up the new count of resets left and the number of skipped characters.
void LearningSettings::OnResetBtn() { ResetCourse(WhileHere([this] { Init(); })); }
