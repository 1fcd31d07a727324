#include "account/common_merge_manager.h"
#include "account/user_api_spell.h"
#include "base/application_util.h"
#include "base/data_converter.h"
#include "engine/system/device.h"
#include "family.h"

namespace {

// What ties the courses of one family together.
using Courses = Family;

TEST_F(Courses, AllLogInByTheNumberOfTheHomeCourse) {
    Membership::Instance().SetUserInfo(Get(Make<UserDal>()->MobileLoginByOther("13800000004")).Data);
    int ends = 0;
    // The second call starts while the first is still under way. Both callbacks have to come, as a
    // hub that waits for its own would otherwise hang.
    for (int i = 0; i < 2; ++i) CommonMergeManager::StartAllUserLogin([&] { ++ends; });  // a hub that is opened twice
    PlayFor(0.5);
    EXPECT_EQ(ends, 2);
    for (auto course : {AppType::Chinese, AppType::English, AppType::Math, AppType::Knowledge})
        EXPECT_EQ(CourseMembership::Of(course).Mobile(), "13800000004");

    // With every server failing the callback must still come, and the maths session from the first
    // round must stay.
    Standin::Misbehave("*", "error");
    CommonMergeManager::StartAllUserLogin([&] { ++ends; });
    PlayFor(0.5);
    EXPECT_EQ(ends, 3);
    EXPECT_TRUE(MathMembership::Instance().IsLogin());
}

TEST_F(Courses, OfEveryEditionLogInByTheNumberThatAParentTyped) {
    auto before = Device::Get().packageName;
    for (auto edition : {AppType::Spell, AppType::English, AppType::Math, AppType::Knowledge}) {
        SCOPED_TRACE(CourseOf(edition).name);
        // All editions use the same number, so what an earlier round has stored could pass for a
        // result of this one.
        BuyPhone();
        MembershipPinYin::Instance().Leave();
        Device::Get().packageName = CourseOf(edition).packageName;
        EXPECT_EQ(CommonMembership::Instance().Mobile(), "");
        Membership::Instance().SetUserInfo(Get(Make<UserDal>()->MobileLoginByOther("13800000005")).Data);
        CommonMergeManager::StartAllUserLogin();
        PlayFor(0.5);
        for (auto course : {AppType::English, AppType::Math, AppType::Knowledge})
            EXPECT_EQ(CourseMembership::Of(course).Mobile(), "13800000005");
    }
    Device::Get().packageName = before;
}

TEST_F(Courses, AChatAccountGoesOnWithWhatTheGuestHasLearnedInAllOfThem) {
    auto guest = Get(Make<MathUserDal>()->GuestLogin()).Data.UserId;
    auto& session = Membership::Instance();
    session.SetUserInfo(Get(Make<UserDal>()->QQLogin("openid=1")).Data);
    // The second round shows that opening the hub again keeps the courses on the guest's id.
    for (int hubs = 0; hubs < 2; ++hubs) {
        CommonMergeManager::StartAllUserLogin();
        PlayFor(0.5);
        for (auto course : {AppType::Chinese, AppType::English, AppType::Math, AppType::Knowledge})
            EXPECT_EQ(CourseMembership::Of(course).UserId(), guest) << CourseOf(course).name;
    }
    EXPECT_FALSE(session.Guest());
    // A friend's child has an account of its own.
    EXPECT_NE(Get(Make<UserDal>()->QQLogin("openid=2")).Data.UserId, guest);
}

TEST_F(Courses, NeverOpenWithTheAccountOfAnotherNumber) {
    auto logIn = [](const char* mobile) { Membership::Instance().SetUserInfo(Get(Make<UserDal>()->MobileLoginByOther(mobile)).Data); };
    logIn("13800000004");
    EXPECT_TRUE(Get(CommonMergeManager::LogIn(AppType::Math)).ValueOr(false));
    // Maths still holds the account of the number ending in 4. As the new one can't be logged in,
    // it has to end up with no account rather than with the old one.
    logIn("13800000006");
    Standin::Misbehave("*", "refuse");
    EXPECT_FALSE(Get(CommonMergeManager::LogIn(AppType::Math)));
    EXPECT_FALSE(MathMembership::Instance().IsLogin());
}

TEST_F(Courses, OfThePinyinEditionForgetTheNumberWithItsAccount) {
    auto before = std::exchange(Device::Get().packageName, CourseOf(AppType::Spell).packageName);
    MembershipPinYin::Instance().SetUser(Get(Make<UserDalSpell>()->MobileLogin("13800000007")).Data);
    EXPECT_EQ(CommonMembership::Instance().Mobile(), "13800000007");
    ApplicationUtil::LoginOutAll();
    EXPECT_EQ(CommonMembership::Instance().Mobile(), "");
    Device::Get().packageName = before;
}

TEST_F(Courses, CustomerServiceLearnsWhoAsks) {
    UserInfo user;
    user.UserId = 7;
    user.NickName = "小 明&";
    MathMembership::Instance().SetUserInfo(user);
    currentAppType = AppType::Math;
    CommonMergeManager::ShowWebService();
    // The name is sent as percent-encoded UTF-8: the space becomes %20 and the & becomes %26,
    // since a bare & would begin another parameter.
    EXPECT_EQ(calls.back(), "ShowWebService(https://centre.mokala.example/h5/service?user_id=7&app_name=shuxue&nickname="
                            "%E5%B0%8F%20%E6%98%8E%26)");
}

TEST_F(Courses, AdvertsAreOverAfterSevenDays) {
    EXPECT_FALSE(CommonMergeManager::RegisterSevenDay());
    auto now = DataConverter::TimeToTimeStamp();
    // Seven days are 7 * 86,400 = 604,800 seconds, and exactly that many are not over yet. The
    // negative value puts the stored time into the future, as after a clock was set back, and that
    // counts as over too.
    for (auto [seconds, isOver] : {std::pair(604'800, false), {604'810, true}, {-604'810, true}}) {
        Preferences::SetText(UserDefaultKey::PopularizeTime, std::to_string(now - seconds));
        EXPECT_EQ(CommonMergeManager::RegisterSevenDay(), isOver) << seconds;
    }
}

}  // namespace
