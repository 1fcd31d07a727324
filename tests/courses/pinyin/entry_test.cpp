/*
 * Checks the way into the course by the order of the calls it makes to the phone. Call answers for
 * the phone, Enter runs LoginSwitch and boils the recorded calls down to their names, and the test
 * compares those and the user that ends up in Preferences.
 */
#include "../../shell/host_fixture.h"
#include "base/preference_keys.h"
#include "courses/pinyin/spell_merge_manager.h"

namespace {

// A phone that has the course, and perhaps a test user for it.
class PinyinDoor : public WithHost {
protected:
    Value Call(HostTarget target, std::string_view method, const std::vector<std::string>& arguments) override {
        // The fixture below is asked first in any case, so that calls with an answer of their own
        // are recorded too.
        auto nothing = WithHost::Call(target, method, arguments);
        return method == "isOpenUse" ? Value(hasPart) : method == "getTestUserInfo" ? Value(tester) : nothing;
    }
    // The names of the phone's functions that are called on the way in.
    std::string Enter(const std::string& phone) {
        calls.clear();
        SpellMergeManager::LoginSwitch(NewObject("hub")->Add<Component>(), phone);
        std::string names;
        // Arguments are cut off at the bracket, so just the names and their order are compared.
        for (auto& call : calls) names += call.substr(0, call.find('(')) + " ";
        return Replace(names, "setPlaySpell ", "");
    }

    bool hasPart = true;
    // User id and token, parted by a dollar sign; they are stored under two keys.
    std::string tester = "17$secret";
};

TEST_F(PinyinDoor, LogsInTheTestUserOfThePhoneUnlessParentsHaveANumber) {
    constexpr auto kId = SpellPreferenceNames::UserDefault_UserId, kToken = SpellPreferenceNames::UserDefault_UserToken;
    // With a parent's number the test user isn't asked for, and no id is stored.
    EXPECT_EQ(Enter("13800000000"), "isOpenUse checkIsPad GetUmConfigTag setCommonPath CopyOpeningVideo ");
    EXPECT_EQ(Preferences::GetText(kId), "");
    EXPECT_EQ(Enter(""), "isOpenUse checkIsPad GetUmConfigTag getTestUserInfo setCommonPath CopyOpeningVideo ");
    EXPECT_EQ(Preferences::GetText(kId) + Preferences::GetText(kToken), "17secret");
    // Without the course, the way in ends after the first three calls.
    hasPart = false;
    EXPECT_EQ(Enter(""), "isOpenUse checkIsPad GetUmConfigTag ");
}

}  // namespace
