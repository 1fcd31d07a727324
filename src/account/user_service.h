#pragma once
#include "account/user_records.h"
#include "engine/ui/image.h"

// Remembers how the account on this device last logged in, and shows portraits. The Pinyin course uses `LoginTypePinYin`,
// with a preference and a picture cache of its own.
template <class Type> class UserServiceOf {
public:
    static UserServiceOf& Instance();
    static UserServiceOf& GetInstance() { return Instance(); }
    static void DestoryInstance() { Instance().loginType = Type::None; }
    bool Init() { return true; }

    void SetLoginType(Type type);      // kept in the preferences
    std::string GetLoginTypeImage();  // the path of its icon; empty when it has none

    // `avatar`: the number of a built-in portrait, or an address. An image without a portrait stays as it is.
    void DisplayPortrait(bool isSystemAvatar, const std::string& avatar, Image* imgPortrait);
    static void SetRecommendPortrait(int index, Image* imgPortrait);
    // Shows the family's choice: a photo or picture by its address, else a built-in portrait.
    static void ShowPortrait(const std::string& avatar, int newAvatar, Image* imgPortrait);

private:
    Type loginType = Type::None;
};
// The face of the child who plays, on the main screen of each course.
class ChildPortrait : public Component {
public:
    void Show();
    void OnEnable() override { Show(); }
};

using UserService = UserServiceOf<LoginType>;
using UserServicePinYin = UserServiceOf<LoginTypePinYin>;

// English names that a parent can choose for a child.
struct UserSet {
    // `text` is the raw reply, from which `JsonDataHelper::GetModelList` can make the list again.
    using Callback = std::function<void(bool ok, const std::string& message, const std::string& text, const std::vector<UserNameList>& names)>;
    static Task<> GetNameList(std::string gender, Callback callback);  // "1": boys' names, "2": girls' names
};
