/*
 * Builds the form fields that a login sends. `DeviceFields` reads a list of names separated by
 * spaces and looks each one up, in the order given; `AccountFields` picks the known names out of a
 * text of "name=value" items. The Pinyin course has its own preference keys and utilities, which
 * is why the helpers ask for the course.
 */
#include "account/device_fields.h"

#include <ctime>
#include <sstream>

#include "account/user_api.h"
#include "base/app_const.h"
#include "base/application_util.h"
#include "base/data_converter.h"
#include "engine/base/text.h"
#include "engine/io/preferences.h"
#include "engine/system/device.h"

namespace {

int ChannelOf(const Course& course) {
    return course.type == AppType::Spell ? ApplicationUtilSpell::GetChannelId() : ApplicationUtil::GetChannelId(course.name);
}

// Most courses report a stored launch time; Pinyin has the time of this call instead.
std::string LaunchTimeOf(const Course& course) {
    if (course.type != AppType::Spell) return Preferences::GetText("kUserDefault_LaunchTime");
    return DataConverter::TimeStampToString(double(std::time(nullptr)), "yyyy-MM-dd HH:mm:ss");
}

std::string DeviceText(const Course& course) {
    auto& device = Device::Get();
    return "框架版本:" + device.appVersion + " 系统:" + device.system + " 设备型号：" + device.model + " 内存：" +
           std::to_string(device.memoryMegabytes) + " 启动时间：" + LaunchTimeOf(course) + " 渠道ID：" + std::to_string(ChannelOf(course));
}

void AddPlace(HttpFields& fields, const Course& keys) {
    bool isSpell = keys.type == AppType::Spell;
    float latitude = Preferences::GetFloat(isSpell ? AppConstSpell::UserDefault_GPS_Latitude : keys.Key(UserDefaultKey::GPS_Latitude));
    float longitude = Preferences::GetFloat(isSpell ? AppConstSpell::UserDefault_GPS_Longitude : keys.Key(UserDefaultKey::GPS_Longitude));
    // One coordinate above 0 is enough to send both: 0 and 120.5 are sent, 0 and 0 are not.
    if (latitude <= 0 && longitude <= 0) return;
    fields.emplace_back("lat", NumberText(latitude));
    fields.emplace_back("lng", NumberText(longitude));
}

std::string ValueOf(const std::string& field, const Course& course) {
    if (field == "platform") return ApplicationUtil::GetPlatform();
    if (field == "channel_id") return std::to_string(ChannelOf(course));
    if (field == "device") return course.type == AppType::Spell ? ApplicationUtilSpell::GetDevice() : ApplicationUtil::GetDevice();
    if (field == "device_id") return ApplicationUtil::GetDeviceUniqueIdentifier();
    if (field == "login_device") return DeviceText(course);
    if (field == "umeng_push_token") return Preferences::GetText(UserDefaultKey::UmPushToken);
    if (field == "push_token")
        return Preferences::GetText(course.type == AppType::Spell ? AppConstSpell::UserDefault_PushToken : UserDefaultKey::PushToken);
    // The names come from calling code, so an unknown one is a programming error and not something
    // to skip.
    throw std::logic_error("unknown device field: " + field);
}

}  // namespace

HttpFields DeviceFields(const std::string& order, const Course& course, const Course& keys) {
    HttpFields fields;
    std::istringstream names(order);
    for (std::string name; names >> name;) {
        // Handled apart from the other names, because it adds two fields or none and has keys of
        // its own.
        if (name == "place") {
            AddPlace(fields, keys);
            continue;
        }
        // `name` can't be empty here, since the stream yields only words. "push_token?" is looked
        // up as "push_token" and left out if it has no value; without the mark, an empty value is
        // sent.
        bool mayMiss = name.back() == '?';
        if (mayMiss) name.pop_back();
        auto value = ValueOf(name, course);
        if (!mayMiss || !value.empty()) fields.emplace_back(name, value);
    }
    return fields;
}

HttpFields AccountFields(const std::string& data) {
    static const std::vector<std::string> known{"openid", "unionid", "uid", "access_token", "token", "expires_in", "nickname",
                                                "avatar", "gender", "mobile", "captcha"};
    HttpFields fields;
    for (auto& item : Split(data, ",")) {
        auto equals = item.find('=');
        if (equals == item.npos) continue;
        // Splits at the first equals sign only, so "token=ab==" keeps the value "ab==".
        auto name = item.substr(0, equals);
        // Names are compared exactly, and other items are dropped without an error.
        if (std::find(known.begin(), known.end(), name) != known.end()) fields.emplace_back(name, item.substr(equals + 1));
    }
    return fields;
}
