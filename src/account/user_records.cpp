/*
 * Converts account data between the servers' JSON and the program's records. Each `JsonMap` names
 * a member of the reply and streams it into a field, whose type decides how the value is read. The
 * two `GetPostForm` methods go the other way and write the editable part of a profile as form
 * fields. `UserInfo` also remembers whether it was read from a reply, because that changes which
 * empty texts it sends back.
 */
#include "account/user_records.h"

#include "base/json_data_converter.h"

SC_RECORD(UserInfo, UserId, NickName, Avatar, NewAvatar, IsSystemAvatar, UserToken, Guest, IsTooManyDevice, Gender, Mobile, Birthday,
          Credit, PostName, PostMobile, PostAddress, Age, FirstLogin, EnNickname, NicknameAudio, NeedRealName, LoginMedal,
          WordProgress, WordProgressTemp, newUser)

namespace {

// Reads members one after another: `in("user_id") >> UserId`.
struct Member {
    // Refers to the JSON and the key without copying them, so a `Member` must not outlive the
    // `data` that was given to `JsonMap`.
    const Json& data;
    const char* key;

    // The field's type picks the overload and with it the conversion. A field of another type,
    // such as an enum, doesn't compile until an overload is added, as these references bind to
    // exact types.
    void operator>>(std::string& text) const { text = JsonDataConverter::GetString(data, key); }
    void operator>>(int& number) const { number = JsonDataConverter::GetInt(data, key); }
    void operator>>(float& number) const { number = JsonDataConverter::GetFloat(data, key); }
    void operator>>(double& number) const { number = JsonDataConverter::GetDouble(data, key); }
    void operator>>(bool& flag) const { flag = JsonDataConverter::GetBool(data, key); }
    bool Is(const char* text) const { return JsonDataConverter::GetString(data, key) == text; }
};
// The returned function keeps a reference to `data`; use it within the `JsonMap` that made it.
auto MembersOf(const Json& data) {
    return [&data](const char* key) { return Member{data, key}; };
}

}  // namespace

std::string SnsType(LoginType type) {
    // Indexed by the number of the `LoginType`, so the order must follow the enum: `WeiXin` is 4
    // and gives "wechat". A new type inserted in the middle needs an entry at the same place here.
    static constexpr const char* kTypes[] = {"", "", "", "qq", "wechat", "", "kestrin", "yulo", "tamsel", "corvent", "tavelis", "pennaro"};
    // The cast makes a negative number huge, so one comparison rejects values on both sides of the
    // table.
    return size_t(type) < std::size(kTypes) ? kTypes[size_t(type)] : "";
}

std::string TooManyDevices(const std::string& userId) {
    return "此账号（" + userId + "）登录设备数超过了最大值，请更换账号后再进行登录。如有问题，请联系客服。";
}

// Overwrites every field it names, also with the default for a missing member. Reading a partial
// reply into a filled record therefore blanks what the reply leaves out.
void UserInfo::JsonMap(const Json& data) {
    auto in = MembersOf(data);
    in("user_id") >> UserId;
    in("nickname") >> NickName;
    in("avatar") >> Avatar;
    in("new_avatar") >> NewAvatar;
    in("user_token") >> UserToken;
    in("too_many_device") >> IsTooManyDevice;
    in("gender") >> Gender;
    in("mobile") >> Mobile;
    in("birthday") >> Birthday;
    in("guest") >> Guest;
    in("age") >> Age;
    in("first_login") >> FirstLogin;
    in("en_nickname") >> EnNickname;
    in("nickname_audio") >> NicknameAudio;
    in("login_medal") >> LoginMedal;
    // A missing `avatar_type` reads as 0 and so counts as a built-in portrait. The Pinyin records
    // compare with "system" instead, where a missing member gives false.
    IsSystemAvatar = JsonDataConverter::GetInt(data, "avatar_type") == 0;
    in("credit") >> Credit;
    in("post_name") >> PostName;
    in("post_mobile") >> PostMobile;
    in("post_address") >> PostAddress;
    in("real_verify") >> NeedRealName;
    in("word_progress") >> WordProgress;
    in("word_progress_temp") >> WordProgressTemp;
    in("new_user") >> newUser;
    // From here on `GetPostForm` sends empty texts too. Nothing resets the flag, and copies of the
    // record carry it along.
    isFromServer = true;
}

// Sends what a parent can edit; token, mobile number, credit and progress are left out.
HttpForm UserInfo::GetPostForm() const {
    HttpForm form;
    auto add = [&](const char* name, const std::string& text) {
        // For a record from the server an empty text is a real value: a cleared `PostAddress` must
        // be sent or the old address would stay. In a record made by a screen it means that
        // nothing was entered, so it is skipped.
        if (isFromServer || !text.empty()) form.Add(name, text);
    };
    form.Add("nickname", "");  // sent twice; servers take the last one
    add("avatar", Avatar);
    // Numbers don't pass through `add`, so they are sent even when they are 0, also from a record
    // that a screen has made.
    form.Add("new_avatar", std::to_string(NewAvatar));
    form.Add("avatar_type", IsSystemAvatar ? "system" : "");
    form.Add("gender", std::to_string(Gender));
    form.Add("age", std::to_string(Age));
    add("birthday", Birthday);
    add("nickname", NickName);
    add("post_name", PostName);
    add("post_mobile", PostMobile);
    add("post_address", PostAddress);
    add("en_nickname", EnNickname);
    return form;
}

void UserInfoPinYin::JsonMap(const Json& data) {
    auto in = MembersOf(data);
    // The id is text here, but a number in `UserInfo`. The Pinyin login takes an empty one as a
    // sign that the reply holds no account.
    in("user_id") >> UserId;
    in("nickname") >> NickName;
    in("avatar") >> Avatar;
    IsSystemAvatar = in("avatar_type").Is("system");
    in("user_token") >> UserToken;
    in("guest") >> IsGuestUser;
    in("too_many_device") >> IsTooManyDevice;
    in("gender") >> Gender;
    in("mobile") >> Mobile;
    in("real_verify") >> real_verify;
    in("reset_count") >> ResetCount;
}

void UserDetailInfo::JsonMap(const Json& data) {
    auto in = MembersOf(data);
    in("user_id") >> UserId;
    in("nickname") >> Nickname;
    in("avatar") >> Avatar;
    IsSystemAvatar = in("avatar_type").Is("system");
    in("birthday") >> Birthday;
    in("gender") >> Gender;
    in("hobby") >> Hobby;
    in("province_id") >> ProvinceId;
    in("province") >> ProvinceName;
    in("city_id") >> CityId;
    in("city") >> CityName;
    // What the server calls a district is a county in the record; the form has to use the server's
    // word again.
    in("district_id") >> CountyId;
    in("district") >> CountyName;
    in("nursery_name") >> NurseryName;
    in("parent_mobile") >> ParentMobile;
    in("parent_address") >> ParentAddress;
}

// Sends every text, also empty ones, so start from a profile that was read in full or blanks go
// out for the rest. Places go by id alone: `ProvinceName`, `CityName` and `CountyName` are for
// display and changing them has no effect on the form.
HttpForm UserDetailInfo::GetPostForm() const {
    HttpForm form;
    form.Add("nickname", Nickname);
    form.Add("avatar", Avatar);
    form.Add("avatar_type", IsSystemAvatar ? "system" : "");
    form.Add("birthday", Birthday);
    form.Add("gender", std::to_string(Gender));
    form.Add("hobby", Hobby);
    form.Add("province_id", ProvinceId);
    form.Add("city_id", CityId);
    form.Add("district_id", CountyId);
    form.Add("nursery_name", NurseryName);
    form.Add("parent_mobile", ParentMobile);
    form.Add("parent_address", ParentAddress);
    return form;
}

// Read from two kinds of reply: a login is judged by `need_real_verify`, and the check of name and
// number returns this record as its result.
void RealNameInfo::JsonMap(const Json& data) {
    auto in = MembersOf(data);
    in("real_verify") >> real_verify;
    in("need_real_verify") >> need_real_verify;
}
void AvatarInfo::JsonMap(const Json& data) { MembersOf(data)("image") >> AvatarUrl; }
void UserNameList::JsonMap(const Json& data) {
    // `LevelId` is not read here and keeps the value it had.
    auto in = MembersOf(data);
    in("name") >> Name;
    in("audio") >> Audio;
}
void SchoolInfo::JsonMap(const Json& data) { MembersOf(data)("name") >> SchoolName; }

void StudyProgressInfoPinYin::JsonMap(const Json& data) {
    auto in = MembersOf(data);
    in("user_id") >> UserId;
    // The server's names differ from the fields: a scene is a level, "pin" is `Spell` and "test"
    // is `Exam`. The first lesson has no digit in the field name, so `pin1_progress` goes to
    // `Spell` and `pin2_progress` to `Spell2`.
    in("scene_id") >> LevelId;
    in("game_progress") >> Game;
    in("pin1_progress") >> Spell;
    in("write1_progress") >> Write;
    in("read1_progress") >> Read;
    in("test1_progress") >> Exam;
    in("pin2_progress") >> Spell2;
    in("write2_progress") >> Write2;
    in("read2_progress") >> Read2;
    in("test2_progress") >> Exam2;
    in("test1_date") >> ExamDate;
    in("test2_date") >> Exam2Date;
    in("star_progress") >> Star;
}
void UserCupInfo::JsonMap(const Json& data) {
    auto in = MembersOf(data);
    in("medal_id") >> CupId;
    // Read as a double; a float would hold whole numbers exactly only up to 16777216.
    in("created_at") >> CreateTime;
}
