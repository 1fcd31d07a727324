/*
 * Remembers the kind of the last login and puts portraits into images. One template serves both
 * enums of login types, and `Row` supplies what differs: preference key, icon names and picture
 * cache. A portrait is either an address, which goes to the cache, or a number, which is loaded
 * from the built-in sprites. `ChildPortrait` picks the account of the current course and passes it
 * to the matching service, and `UserSet` fetches names separately.
 */
#include "account/user_service.h"

#include "account/membership.h"
#include "base/app_const.h"
#include "base/data_converter.h"
#include "content/async_image.h"
#include "engine/io/preferences.h"
#include "engine/scene/resources.h"
#include "net/api.h"

namespace {

// Has no general definition, so `UserServiceOf` works just for enums with a row here. The icons
// are indexed by the enum's number, which differs between the two: `QQ` is 3 in `LoginType` and 2
// in `LoginTypePinYin`.
template <class Type> struct Row;
template <> struct Row<LoginType> {
    using Cache = AsyncImageBehaviour;
    static constexpr const char* key = UserDefaultKey::LoginType;
    static constexpr const char* icons[] = {"", "guest", "mobile", "qq", "weixin", "", "kestrin", "", "tamsel"};
};
template <> struct Row<LoginTypePinYin> {
    using Cache = AsyncImageBehaviourSpell;
    static constexpr const char* key = AppConstSpell::UserDefault_LoginType;
    static constexpr const char* icons[] = {"", "guest", "qq", "weixin", "kestrin", "mobile", "yulo", "corvent", "", "mobile"};
};

bool IsAddress(const std::string& avatar) { return avatar.find("://") != avatar.npos; }

// Some screens count the portraits from 1: "Sprites/Setting/avatar1" is the first.
AssetProvider countedFromOne(typeid(Sprite), [](std::string_view path) -> Shared<Asset> {
    // Written in lower case because the path is lowered before the comparison. The prefix is
    // checked first, which makes the `substr` valid for short paths. For "Sprites/Setting/avatar3"
    // the number is 3 and avatar_2 is loaded.
    constexpr std::string_view kName = "sprites/setting/avatar";
    int64_t number = 0;
    if (!ToLower(std::string(path)).starts_with(kName) || !ParseNumber(path.substr(kName.size()), number)) return nullptr;
    return Load<Sprite>("Sprites/Avatar/avatar_" + std::to_string(number - 1));
});

}  // namespace

template <class Type> UserServiceOf<Type>& UserServiceOf<Type>::Instance() {
    static UserServiceOf service;
    return service;
}

template <class Type> void UserServiceOf<Type>::SetLoginType(Type type) {
    loginType = type;
    // Stored as a plain number, so reordering the enum would change the meaning of preferences
    // already saved on devices.
    Preferences::SetInt(Row<Type>::key, int(type));
}

template <class Type> std::string UserServiceOf<Type>::GetLoginTypeImage() {
    // `None` stands for "not read yet": the preference is read on demand, also after
    // `DestoryInstance` has cleared the field.
    if (loginType == Type::None) loginType = Type(Preferences::GetInt(Row<Type>::key));
    auto index = size_t(loginType);
    // The table may be shorter than the enum, and a stored number may fit neither; both end as an
    // empty icon and an empty path.
    std::string icon = index < std::size(Row<Type>::icons) ? Row<Type>::icons[index] : "";
    return icon.empty() ? "" : "Sprites/Main/logintype_" + icon;
}

template <class Type>
void UserServiceOf<Type>::DisplayPortrait(bool isSystemAvatar, const std::string& avatar, Image* imgPortrait) {
    // An address wins over the flag: a system avatar given as an address is loaded through the
    // cache, not read as a number.
    if (isSystemAvatar && !IsAddress(avatar)) SetRecommendPortrait(DataConverter::ToInt(avatar, 0), imgPortrait);
    else if (!avatar.empty()) Row<Type>::Cache::GetInstance()->SetImage(avatar, imgPortrait);
}

template <class Type> void UserServiceOf<Type>::SetRecommendPortrait(int index, Image* imgPortrait) {
    auto portrait = Load<Sprite>("Sprites/Avatar/avatar_" + std::to_string(index));
    if (portrait && imgPortrait) imgPortrait->sprite = portrait;
}

template <class Type> void UserServiceOf<Type>::ShowPortrait(const std::string& avatar, int newAvatar, Image* imgPortrait) {
    if (IsAddress(avatar)) Row<Type>::Cache::GetInstance()->SetImage(avatar, imgPortrait, "Sprites/Setting/avatar1");
    else SetRecommendPortrait(newAvatar, imgPortrait);
}

SC_CLASS(ChildPortrait, Component, Show)

void ChildPortrait::Show() {
    auto* picture = Need<Image>();
    auto& pinyin = MembershipPinYin::Instance().CurLoginUser;
    if (currentAppType != AppType::Spell) {
        auto& child = CourseMembership::Of(currentAppType);
        UserService::ShowPortrait(child.Avatar(), child.NewAvatar(), picture);
    } else if (pinyin) {
        UserServicePinYin::Instance().DisplayPortrait(pinyin->IsSystemAvatar, pinyin->Avatar, picture);
    }
}

// The methods are defined in this source file, so both services must be instantiated here for
// other files to link.
template class UserServiceOf<LoginType>;
template class UserServiceOf<LoginTypePinYin>;

Task<> UserSet::GetNameList(std::string gender, Callback callback) {
    auto reply = co_await Api(CourseOf(AppType::English)).Get("v1/name/list", {{"gender", gender}});
    auto names = reply.List<UserNameList>();
    // Called for failed replies too, with `ok` false, so the caller can end its waiting in one
    // place.
    callback(names.Code == 0, names.ErrMsg, reply.text, names.Data);
}
