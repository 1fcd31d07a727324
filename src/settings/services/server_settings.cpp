/*
 * Copies the servers' replies into the preferences, guided by tables that pair a member of the
 * reply with a preference key. Fetch serves the courses and passes the Pinyin course on to
 * FetchPinyin, which has its own requests and table; FetchCommon reads the app centre's settings.
 * Each of them also stops short of storing settings when the reply holds no object, so the values
 * from the last good reply remain. The functions are private to this code and are reached through
 * the pointers that `installation` sets in ServerSettings.
 */
#include "account/login_supplies.h"
#include "base/app_const.h"
#include "base/application_util.h"
#include "base/data_converter.h"
#include "engine/io/preferences.h"
#include "engine/system/device.h"
#include "net/api.h"

// Fetches the servers' settings for the app into the preferences, where each screen looks up what it needs.
namespace {

// A member of the reply, and literacy's name for its preference; other courses have their own form of that name.
struct CourseSetting {
    // Fetch looks for the current course's letter in this text and skips the row if it isn't
    // there.
    std::string_view courses;  // L: literacy, M: maths, E: English
    const char *member, *key;
    // Also decides the type: a row with a value here is stored as a number, a row without one as a
    // text.
    std::optional<int> number = {};  // for numbers: the value if it is missing
};
using L = UserDefaultKey;
// A member may have several rows if their courses differ. "auditing" has two, so that a missing
// value counts as 1 in literacy and maths but as 0 in English.
constexpr CourseSetting kCourses[] = {
    {"LME", "share_url", L::ShareAppUrl},
    {"LME", "share_title", L::ShareAppTitle},
    {"LME", "share_image", L::ShareAppImage},
    {"LME", "share_description", L::ShareAppDescription},
    {"LM", "auditing", L::Auditing, 1},
    {"E", "auditing", L::Auditing, 0},
    {"LME", "service_email", L::ServiceEmail},
    {"LME", "service_wechat", L::ServiceWechat},
    {"LME", "publicity_video", L::OpenVideo},
    {"LME", "enable_invite", L::EnableInvite, 0},
    {"LME", "allow_guest", L::AllowGuest, 0},
    {"LME", "invite_share_image", L::InviteShareImage},
    {"LME", "credit_game", L::Credit_Game, 0},
    {"LME", "credit_achievement", L::Credit_Achievement, 0},
    {"LME", "activity_bg_image", L::ActivityBgImage},
    {"LME", "invite_url", L::InviteUrl},
    {"LME", "vip_banner_link", L::VipBannerLink},
    {"L", "guide_url", L::GuideUrl},
    {"E", "credit_book_read", "kUserDefault_Credit_Book_Read", 0},
    {"E", "credit_book_follow_read", "kUserDefault_Credit_Book_Follow_Read", 0},
    {"E", "credit_children_song", "kUserDefault_Credit_Children_Song", 0},
    {"E", "credit_spell", "kUserDefault_Credit_Spell", 0},
    {"E", "credit_word_card", "kUserDefault_Credit_Word_Card", 0},
    {"E", "activity_url", "kUserDefault_Activity_Url"},
    {"E", "kestrin_auditing", "kUserDefault_kestrin_auditing"},
    {"E", "kestrin_auditing_ver", "kUserDefault_kestrin_auditing_ver"},

    // Seconds of use after which the shop that brought the app gets a report
    {"L", "lustri_success_sec", L::LustriSuccessSec},
    {"L", "lustri_register_sec", L::LustriRegisterSec},
    {"LM", "pexa_success_sec", L::PexaSuccessSec},
    {"LM", "pexa_register_sec", L::PexaRegisterSec},
    {"LM", "yulo_success_sec", L::YuloSuccessSec},
    {"LM", "yulo_register_sec", L::YuloRegisterSec},
    {"L", "yulo_flow_success_sec", L::YuloOcpcSuccessSec},
    {"L", "yulo_flow_register_sec", L::YuloOcpcRegisterSec},
    {"LM", "kestrin_success_sec", L::KestrinSuccessSec},
    {"LM", "kestrin_register_sec", L::KestrinRegisterSec},
    {"M", "ferrow_success_sec", L::FerrowSuccessSec},
    {"M", "ferrow_register_sec", L::FerrowRegisterSec},
    {"LM", "tamsel_success_sec", L::TamselSuccessSec},
    {"LM", "tamsel_register_sec", L::TamselRegisterSec},
    {"L", "lustri_flow_success_sec", L::LustriOcpcSuccessSec},
    {"L", "lustri_flow_register_sec", L::LustriOcpcRegisterSec},
    {"L", "vesk_success_sec", L::TirnPopSuccessSec},
    {"L", "vesk_register_sec", L::TirnPopRegisterSec},
};

// A text, or a number that is 0 if it is missing.
struct Setting {
    const char *member, *key;
    bool isNumber = false;
};
using P = AppConstSpell;
// StoreAll uses these keys just as they are written, whereas Fetch turns those of kCourses into
// the course's own form with Key.
constexpr Setting kPinyin[] = {
    {"share_title", UserDefaultKeySpell::ShareAppTitle},
    {"share_image", UserDefaultKeySpell::ShareAppImage},
    {"share_url", UserDefaultKeySpell::ShareAppUrl},
    {"share_description", UserDefaultKeySpell::ShareAppDescription},
    {"auditing", UserDefaultKeySpell::Auditing, true},
    {"ad_enable", P::UserDefault_MainSceneAdEnable, true},
    {"ad_image", P::UserDefault_MainSceneAdImage},
    {"ad_link", P::UserDefault_MainSceneAdLink},
    {"service_email", UserDefaultKeySpell::ServiceEmail},
    {"service_wechat", UserDefaultKeySpell::ServiceWechat},
    {"gift_image", P::UserDefault_GiftImage},
    {"enable_gift", P::UserDefault_EnableGift, true},
    {"mina_id", P::UserDefault_MiniProgramId},
    {"mina_url", P::UserDefault_MiniProgramPath},
    {"home_ad_url", P::UserDefault_HomeWebUrl},
    {"home_ad_image", P::UserDefault_HomeWebPic},
    {"enable_invite", UserDefaultKeySpell::EnableInvite, true},
    {"allow_guest", UserDefaultKeySpell::AllowGuest, true},
    {"invite_share_image", UserDefaultKeySpell::InviteShareImage},
    {"activity_bg_image", UserDefaultKeySpell::ActivityBgImage},
    {"invite_url", UserDefaultKeySpell::InviteUrl},
    {"guide_url", UserDefaultKeySpell::ParentGuideUrl},
};

// From the app centre.
constexpr Setting kCommon[] = {
    {"new_ad_enable2", L::newAdEnable, true},
    {"new_ad_mobile_image2", L::newAdMobileImage},
    {"new_ad_pad_image2", L::newAdPadImage},
    {"new_ad_link2", L::newAdLink},
    {"service_url", L::serviceUrl},
    {"v3_ad_enable", L::v3AdEnable, true},
    {"v3_ad_link", L::v3AdLink},
    {"v3_ad_mobile_image", L::v3AdMobileImage},
    {"v3_ad_pad_image", L::v3AdPadImage},
    {"mobile_position", L::mobilePosition},
    {"pad_position", L::padPosition},
    {"ad_align", L::adAlign},
    {"ad_mobile_btn_image", L::adMobileBtnImage},
    {"ad_mobile_btn_size", L::adMobileBtnSize},
    {"ad_pad_btn_image", L::adPadBtnImage},
    {"ad_pad_btn_size", L::adPadBtnSize},
    {"enable_activity_entry", L::enableActivityEntry, true},
    {"activity_mobile_image", L::activityMobileImage},
    {"activity_pad_image", L::activityPadImage},
    {"activity_h5_url", L::activityUrl},
    {"activity_appid", L::activityAppid},
    {"activity_page", L::activityPage},
    {"tvl_h5_url", L::tvlHtmlUrl},
    {"tvl_btn_status", L::tvlBtnStatus, true},
    {"tvl_ver", L::tvlVer, true},
    {"tvl_update_message", L::tvlUpdateMessage},
    {"tvl_update_status", L::tvlUpdateStatus, true},
    {"enable_new_activity_entry", L::EnableNewActivityEntry, true},
    {"enable_stats_trace", L::EnableStatsTrace, true},
    {"guide_video_mobile", L::guideVideoMobile},
    {"guide_video_pad", L::guideVideoPad},
    {"show_popup_image", L::ShowPopupImage, true},
    {"popup_image", L::PopupImag},
    {"popup_params", L::PopupParams},
    {"activity_h5_url_v2025", L::ActivityH5UrlV2025},
    {"show_link_user", L::ShowLinkUser, true},
};
constexpr Setting kFirstVideos[] = {  // inside "bootstrap_video"
    {"shizi", L::BootstrapVideoShizi},
    {"pinyin", L::BootstrapVideoPinyin},
    {"shuxue", L::BootstrapVideoSiwei},
    {"english", L::BootstrapVideoAbc},
    {"zhishi", L::BootstrapVideoZhishi},
};

// Missing members are stored too, so that an old text disappears.
void Store(const Json& data, const char* member, const std::string& key, std::optional<int> number) {
    // Tests whether there is a default, not whether it is zero: a default of 0 still stores a
    // number.
    if (number) Preferences::SetInt(key, JsonDataConverter::GetInt(data, member, *number));
    else Preferences::SetText(key, JsonDataConverter::GetString(data, member));
}
void StoreAll(const Json& data, std::span<const Setting> settings) {
    // A number gets 0 as its default; an empty optional makes Store treat the member as a text.
    for (auto& [member, key, isNumber] : settings) Store(data, member, key, isNumber ? std::optional(0) : std::nullopt);
}

// None unless the reply contains an object.
std::optional<Json> Read(const ApiReply& reply) {
    std::optional<Json> found;
    JsonDataHelper::GetSingleValue<int>(reply.ok, reply.text, [&](auto&, const Json& data) {
        // A reply whose data is a list, a text or null counts as no answer, because the callers
        // look up members in it.
        if (data.IsObject()) found = data;
    });
    return found;
}

// Stores how far this device's clock is ahead of the servers'. All requests carry the servers' time.
void StoreTime(const std::string& key, int64_t serverTime) {
    // A time below 1 means that no usable answer came; the difference stored earlier stays in
    // force.
    if (serverTime < 1) return;
    // If the device says 1000, the server 940 and the daylight delta is 0, 60 is stored. The cast
    // comes after the subtraction, so only the difference has to fit into an int, not the times
    // themselves.
    Preferences::SetInt(key, int(DataConverter::TimeToTimeStamp() - serverTime - Time::DaylightDelta()));
}

Task<> FetchPinyin() {
    Api server(CourseOf(AppType::Spell));
    // The clock is settled before the settings are requested, as requests carry the servers' time.
    auto time = co_await server.Get("v1/service/timestamp");
    StoreTime(AppConstSpell::UserDefault_TimeSpan, JsonDataHelper::GetInt64Value(time.ok, time.text).Data);
    // Hands the time difference to the Pinyin course's own utility as well, and must therefore
    // follow StoreTime.
    ApplicationUtilSpell::SetServerTimespan(ApplicationUtil::ServerTimespan());
    auto reply = co_await server.Get("v1/service/setting", {{"version", Device::Get().appVersion}, {"platform", "android"}});
    // Without an object in the reply nothing is written. With one, the whole table is, including
    // blanks and zeros for members that are missing.
    if (auto data = Read(reply)) StoreAll(*data, kPinyin);
}

Task<> Fetch(const Course& course) {
    // The Pinyin course has other addresses, gets its time from a separate request, and uses its
    // own table.
    if (course.type == AppType::Spell) co_return co_await FetchPinyin();
    auto data = Read(co_await Api(course).Get("v1/server/setting"));
    if (!data) co_return;
    StoreTime(course.Key(UserDefaultKey::TimeSpan), JsonDataConverter::GetInt64(*data, "server_time"));
    // The type is the position of the course's letter in "LPEMK", so the order of these letters
    // must match AppType. Position 3 is M, which takes the rows "LM" and "LME" and skips "L" and
    // "E". No row contains P or K, so a course with such a letter would store only the time.
    for (auto& [courses, member, key, number] : kCourses)
        if (courses.find("LPEMK"[int(course.type)]) != courses.npos) Store(*data, member, course.Key(key), number);
}

Task<> FetchCommon() {
    auto data = Read(co_await Api::Centre().Get("/v1/server/setting"));
    // StoreAll blanks whatever is missing, so an object of another kind would wipe all the common
    // settings. The presence of this member is the sign that the reply is the right one.
    if (!data || (*data)["bootstrap_video"].IsMissing()) co_return;  // not the expected reply
    StoreAll(*data, kCommon);
    // The videos sit one level deeper, so their names are looked up in the nested object.
    StoreAll((*data)["bootstrap_video"], kFirstVideos);
}

Task<> FetchIsChinaClient(const Course& course) {
    auto reply = co_await Api(course).Get(course.type == AppType::Spell ? "v1/service/china-client" : "v1/server/china-client");
    auto answer = JsonDataHelper::GetIntValue(reply.ok, reply.text);
    // Any code but 0 leaves the earlier answer in the preferences.
    if (answer.Code == 0) Preferences::SetInt(course.Key(UserDefaultKey::IsChinaClient), answer.Data);
}

// The constructor of this one static object runs when the program's static objects are set up, and
// connects the functions above to ServerSettings. Nothing else refers to them, so without it
// Assist::GetSetting would not reach Fetch.
struct Installation {
    Installation() {
        ServerSettings::get = &Fetch;
        ServerSettings::getIsChinaClient = &FetchIsChinaClient;
        ServerSettings::getCommon = &FetchCommon;
    }
} installation;

}  // namespace
