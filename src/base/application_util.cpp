/*
 * Answers what screens ask about device, channel, clock, session and texts. A channel question
 * asks the host anew, stores the answer in UmConfigTag, finds that tag's row in the channel table
 * and reads the column of the wanted course. Answers that depend on the open course follow
 * currentAppType, so that must be set first. ApplicationUtilSpell hides some of these methods with
 * its own; being static, they are picked by the class named in the call.
 */
#include "base/application_util.h"

#include <filesystem>

#include "base/app_const.h"
#include "base/channels.h"
#include "base/data_converter.h"
#include "base/deployment.h"
#include "base/device_rules.h"
#include "base/native_host.h"
#include "engine/gfx/camera.h"
#include "engine/gfx/screen.h"
#include "engine/io/preferences.h"
#include "engine/run/folders.h"
#include "engine/scene/scenes.h"
#include "engine/system/device.h"

SC_STATIC(ApplicationUtil, GetFromAppForPackage, GetFromAppForApptype, IsDeviceForPad, GetDevice, IsIpad, GetScaleFactor, GetScaleFactorIPad,
          GetScaleFactorIPadNoAdjust, GetDesignSize, IsLargeScreen, GetPlatform, GetPlaceholder, GetLevelPlaceholder, AddFileProtocol,
          EnablePlayBgAudio, GetChannelId, GetCenterChannelId, ServerTimespan, GetChineseNum, GetCategory, SetTextColor, JumpBrowser,
          mainSceneType, isFishScene, tempLevelId, numCueTone, quitForLevelId)
SC_DEFAULTS(ApplicationUtil, GetChannelId, "")

// ---------- Device and screen

bool ApplicationUtil::IsDeviceForPad() {
    // There may be no main camera, and then the whole screen's aspect decides. IsIpad applies a
    // different rule, so the two aren't interchangeable.
    auto* camera = Camera::Main();
    return IsTabletByCutAspect(camera ? camera->Aspect() : Screen::Aspect());
}
bool ApplicationUtil::IsIpad() { return IsTabletByRatio(Screen::Width(), Screen::Height()); }
// The cast keeps the fraction: a height of 1080 gives 1.5, where whole-number division would give
// 1. With the tablet factor of 0.8 that becomes 1.2.
float ApplicationUtil::GetScaleFactor() { return float(Screen::Height()) / 720; }
float ApplicationUtil::GetScaleFactorIPad() { return GetScaleFactor() * (IsIpad() ? 0.8f : 1); }
bool ApplicationUtil::IsLargeScreen() { return Screen::Height() > 1079; }
std::string ApplicationUtil::GetDeviceUniqueIdentifier() { return Device::Get().id; }
std::string ApplicationUtil::AddFileProtocol(const std::string& path) {
    return path.starts_with(Folders::Packaged()) ? path : AppConst::FileProtocolAndroid + path;
}
// English and knowledge have no such switch.
bool ApplicationUtil::EnablePlayBgAudio() {
    // The stored numbers differ in meaning by course, though a missing value means "on" in all
    // three. A stored 2 would count as on for Chinese and Spell but off for Math.
    switch (currentAppType) {
        case AppType::Chinese: return Preferences::GetInt(UserDefaultKey::BgAudioIndex, 0) != 1;
        case AppType::Math: return Preferences::GetInt(MathUserDefaultKey::BgAudioIndex, 1) == 1;
        case AppType::Spell: return Preferences::GetInt(AppConstSpell::UserDefault_SettingPlayBgAudio, 1) != 0;
        default: return true;
    }
}
bool ApplicationUtil::EnablePlayEffectAudio() {
    return Preferences::GetInt(CurrentCourse().Key(UserDefaultKey::EffectAudioIndex), 1) != 0;
}

// ---------- Channel

namespace {

// Storing the tag is part of the job: JumpBrowser reads UmConfigTag right after this call. A null
// logName skips the log line.
const Channel& AskChannel(const char* logName) {
    ApplicationUtil::UmConfigTag = ToText(CallHost("GetUmConfigTag"));
    if (logName) Log(std::string(logName) + " =====" + ApplicationUtil::UmConfigTag);
    return ChannelByTag(ApplicationUtil::UmConfigTag);
}

AppType TypeOfName(const std::string& apptype) {
    // Spell is left out of the list, so its number and key are reached only while currentAppType
    // is Spell. Names are compared with Course::name, so "math" matches but the request code
    // "shuxue" doesn't.
    for (auto type : {AppType::English, AppType::Math, AppType::Chinese, AppType::Knowledge})
        if (apptype == CourseOf(type).name) return type;
    return currentAppType;
}

}  // namespace

int ApplicationUtil::GetChannelId(const std::string& apptype) {
    auto type = TypeOfName(apptype);
    // The host is asked even when the Spell branch then ignores the row, so UmConfigTag is
    // refreshed either way. For "math" and the tag "Lustri" the result is ids[3], which is 23.
    auto& channel = AskChannel("UmConfigTag1");
    return type == AppType::Spell ? ApplicationUtilSpell::GetChannelId() : channel.ids[int(ColumnOf(type))];
}
std::string ApplicationUtil::GetChannelTags(const std::string& apptype) {
    auto type = TypeOfName(apptype);
    auto& channel = AskChannel("UmConfigTag2");
    return type == AppType::Spell ? ApplicationUtilSpell::GetChannelTags() : SigningKey(channel, ColumnOf(type));
}
int ApplicationUtil::GetCenterChannelId() { return AskChannel("UmConfigTag1").ids[int(ChannelColumn::Centre)]; }
std::string ApplicationUtil::GetCenterChannelTags() { return SigningKey(AskChannel("UmConfigTag1"), ChannelColumn::Centre); }

int ApplicationUtil::ServerTimespan() { return Preferences::GetInt(UserDefaultKey::TimeSpan, 0); }
// TimeToTimeStamp has already added the daylight shift, so it is taken off again here. With a wall
// time of 10000, a shift of 3600 and a difference of 30, this is 13600 - 30 - 3600 = 9970.
int64_t ApplicationUtil::ServerTime() { return DataConverter::TimeToTimeStamp() - ServerTimespan() - Time::DaylightDelta(); }

// ---------- Session

void ApplicationUtil::LoginOutAll() {
    // A course without a session of its own answers with the shared empty one, whose Loginout does
    // nothing. The preferences are written before the scene is loaded, so the login scene finds
    // them in place.
    for (auto type : {AppType::English, AppType::Math, AppType::Chinese, AppType::Knowledge, AppType::Spell}) CourseOf(type).Session().Loginout();
    Preferences::SetInt(UserDefaultKey::v3AdEnable, 0);
    Preferences::SetInt(UserDefaultKey::ProtocolIndex, 1);
    Preferences::SetInt(UserDefaultKey::IsSignOut, 1);
    loginAgainType = 0;  // the title offers the last number again
    LoadScene(IsDeviceForPad() ? "LoginScenePad" : "LoginScene");
}
std::string ApplicationUtil::GetUserAccount() {
    // The literacy session is asked whichever course is open. Without a mobile number there, the
    // device's identifier serves as the account.
    auto mobile = CourseOf(AppType::Chinese).Session().Mobile();
    return mobile.empty() ? GetDeviceUniqueIdentifier() : mobile;
}

// ---------- Texts

namespace {
// Compares plain ranges because std::isdigit is undefined for negative values, which bytes of
// UTF-8 text can have.
bool IsDigit(char c) { return c >= '0' && c <= '9'; }
// True for an empty text, so callers must check the length themselves.
bool AllDigits(std::string_view text) { return std::all_of(text.begin(), text.end(), IsDigit); }
}  // namespace

bool ApplicationUtil::IsValidPhoneNumber(const std::string& text) { return text.size() == 11 && text[0] == '1' && AllDigits(text); }
bool ApplicationUtil::IsValidCodeNumber(const std::string& text) { return text.size() == 4 && AllDigits(text); }

std::string ApplicationUtil::ReturnPhoneNO(const std::string& phone) {
    std::string masked = phone;
    // Slides a window of 11 characters over the text and masks the fourth to seventh digit of each
    // match: "12345678901" becomes "123****8901". Four characters replace four, so the length and
    // later positions stay valid. Adding 11 on the left avoids wrap-around for texts shorter than
    // that.
    for (size_t at = 0; at + 11 <= masked.size();) {
        if (!AllDigits(std::string_view(masked).substr(at, 11))) {
            ++at;
            continue;
        }
        masked.replace(at + 3, 4, "****");
        at += 11;
    }
    return masked;
}

std::string ApplicationUtil::GetChineseNum(int n) {
    static constexpr const char* kDigits[] = {"零", "一", "二", "三", "四", "五", "六", "七", "八", "九", "十"};
    if (n < 0 || n > 30) return {};
    if (n <= 10) return kDigits[n];
    // From 11 to 19 the ten stands without a digit before it, so 12 is "十二" while 25 is "二十五".
    // Round tens such as 20 get no last digit.
    std::string tens = n < 20 ? "十" : std::string(kDigits[n / 10]) + "十";
    return n % 10 ? tens + kDigits[n % 10] : tens;
}

// Groups of five levels: 1 to 5 give 1, 6 to 10 give 2, 11 to 15 give 3, and 16 onwards 4. Numbers
// below 1 also give 1.
int ApplicationUtil::GetCategory(int levelId) { return levelId < 6 ? 1 : levelId < 11 ? 2 : levelId < 16 ? 3 : 4; }

std::string ApplicationUtil::SetTextColor(const std::string& color, const std::string& text) {
    return "<color=#" + color + ">" + text + "</color>";
}

// ---------- Outside

void ApplicationUtil::GoAppStore(const std::string& packageName, const std::string& url) {
    CallHost("GoToScore", {packageName, url, Preferences::GetText(UserDefaultKey::TamDeeplink, "")});
}

bool ApplicationUtil::JumpBrowser(const std::string& url) {
    // Called only to refresh UmConfigTag. The returned row wouldn't do for the test, since unknown
    // tags share the first row.
    AskChannel(nullptr);
    if (UmConfigTag != "Corvent") return false;
    CallHost("JumpBrowser", {url});
    return true;
}

bool ApplicationUtil::DeleteAllFile(const std::string& folder) {
    std::error_code error;
    // The folder itself stays. Creating it first lets a missing folder count as already emptied.
    std::filesystem::create_directories(folder, error);
    for (auto& entry : std::filesystem::directory_iterator(folder, error)) {
        std::filesystem::remove_all(entry.path(), error);
        // Checked after each entry, because the next successful call would clear the error.
        // Entries removed before a failure stay removed.
        if (error) return false;
    }
    return !error;
}

std::string ApplicationUtil::SetDomainApi(const std::string& url) {
    auto own = Deployment("domain");
    // With nothing stored, `other` equals `own` and the replacement changes nothing. A stored
    // empty text must return early, or the host would be cut out of the address.
    auto other = Preferences::GetText(UserDefaultKey::DoMainApi, own);
    return other.empty() ? url : Replace(url, own, other);
}

// ---------- The Pinyin course

int ApplicationUtilSpell::GetChannelId() { return AppConstSpell::channel_id_Android; }
std::string ApplicationUtilSpell::GetChannelTags() { return AppConstSpell::ChannelTag_Android; }
int ApplicationUtilSpell::ServerTimespan() {
    // Zero also stands for "not read yet", so a true difference of zero is looked up at each call,
    // while any other value is kept for the run.
    if (timespan == 0) timespan = Preferences::GetInt(AppConstSpell::UserDefault_TimeSpan, 0);
    return timespan;
}
bool ApplicationUtilSpell::IsPad() { return IsSpellTablet(Screen::Width(), Screen::Height()); }
// A height of 720 gets 0.8 instead of the 0.67 that the division would give; 1080 gives 1.
float ApplicationUtilSpell::GetScaleFactorPad() { return Screen::Height() == 720 ? 0.8f : float(Screen::Height()) / 1080; }
float ApplicationUtilSpell::GetScaleFactor(bool has) {
    return IsPad() && has ? GetScaleFactorPad() : ApplicationUtil::GetScaleFactor();
}
float ApplicationUtilSpell::GetScaleFactorIPad(bool isSpecial) {
    // `isSpecial` opts out of the tablet factor, whereas `has` in GetScaleFactor opts in. At a
    // height of 1080 a tablet gets 1 here, or with `isSpecial` 1.5, times 0.8 if IsIpad agrees.
    return IsPad() && !isSpecial ? GetScaleFactorPad() : ApplicationUtil::GetScaleFactorIPad();
}
float ApplicationUtilSpell::GetScaleFactorIPadNoAdjust(bool isSpecial) {
    return IsPad() && !isSpecial ? GetScaleFactorPad() : ApplicationUtil::GetScaleFactor();
}
