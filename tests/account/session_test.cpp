/*
 * Feeds profiles to the sessions of the courses and checks what a later profile replaces, what it
 * leaves alone and what must not pass to another user. Read turns JSON into a UserInfo and
 * SetUserInfo merges it into the session, so the order of the calls is what is tested. Fields that
 * a profile leaves out matter as much as those it has.
 */
#include "account/user_api.h"
#include "engine/script/script_domain.h"
#include "family.h"

namespace {

using Sessions = Family;

UserInfo Read(const std::string& json) {
    // Text that can't be parsed counts as an empty object, so a typing error in a test shows as
    // missing fields and not as a failure here.
    UserInfo user;
    user.JsonMap(Json::Parse(json).ValueOr({}));
    return user;
}

TEST_F(Sessions, AProfileWithoutATokenKeepsTheOneOfTheSameUser) {
    auto& session = MathMembership::Instance();
    session.SetUserInfo(Read(R"({"user_id": "12", "user_token": "first", "mobile": "13800000000", "guest": 2})"));
    // The user number is text in the first profile and a number in this one. Both must be read as
    // 12, or the token would be dropped.
    session.SetUserInfo(Read(R"({"user_id": 12, "nickname": "小明"})"));
    EXPECT_EQ(session.UserToken(), "first");
    EXPECT_EQ(session.Nickname(), "小明");
    EXPECT_FALSE(session.Guest());

    // Another number without a token: the token of user 12 must not be carried over, which leaves
    // nobody logged in.
    session.SetUserInfo(Read(R"({"user_id": 13})"));
    EXPECT_FALSE(session.IsLogin()) << "somebody else's token";
}

TEST_F(Sessions, EveryCourseHasItsOwnAccount) {
    for (auto type : {AppType::Chinese, AppType::English, AppType::Math, AppType::Knowledge}) {
        auto& session = CourseMembership::Of(type);
        EXPECT_FALSE(session.IsLogin());
        // The comparison yields 1 for Knowledge and 0 for the others: that is the user number of
        // each course while nobody is logged in.
        EXPECT_EQ(session.UserId(), type == AppType::Knowledge);
        auto login = Get(Make<UserApi>(CourseOf(type))->MobileLoginByOther("13800000001"));
        ASSERT_EQ(login.Code, 0) << login.ErrMsg;
        // The request alone doesn't log in, the session changes here. The next line reaches the
        // same session by another way.
        session.SetUserInfo(login.Data);
        EXPECT_TRUE(CourseOf(type).Session().IsLogin());
        EXPECT_EQ(session.Mobile(), "13800000001");
    }
    EnglishMembership::Instance().Loginout();
    EXPECT_FALSE(EnglishMembership::Instance().IsLogin());
    EXPECT_TRUE(MathMembership::Instance().IsLogin());
}

TEST_F(Sessions, CountsOfCharactersStayWithTheirAccount) {
    auto& session = Membership::Instance();
    // The rows build on each other. For user 7 the higher count stays, so 3 after 5 gives 5. User
    // 8 starts with its own 1 and not with that 5.
    for (auto [account, learned] : {std::pair(R"({"user_id": 7, "word_progress": 5})", 5),
                                    {R"({"user_id": 7, "word_progress": 3})", 5},  // this device knows better
                                    {R"({"user_id": 8, "word_progress": 1})", 1}}) {
        session.SetUserInfo(Read(account));
        EXPECT_EQ(Preferences::GetInt(UserDefaultKey::LearnTotalTemp), learned) << account;
    }
}

TEST_F(Sessions, ModulesOfPacksKnowWhoPlaysAndGiveCoins) {
    Membership::Instance().SetUserInfo(Read(R"({"user_id": 7, "user_token": "t", "nickname": "小明", "credit": 5})"));
    auto domain = Make<ScriptDomain>();
    // A failed assert in the script ends the load with an error, so done speaks for those checks
    // too. The coins go from 5 to 7 and must reach the session outside the script.
    auto done = domain->Load(R"(
        local me = Membership.Instance
        assert(me.UserId == 7 and me.IsLogin and not me.Guest and not me.IsTooManyDevice and me.Nickname == "小明")
        me.Gold = me.Gold + 2
        me.Nickname = "小红"
        me:RefreshUserInfo())", "level.lua");
    EXPECT_TRUE(done) << done.Error().details;
    EXPECT_EQ(Membership::Instance().Gold(), 7);
    EXPECT_EQ(Membership::Instance().Nickname(), "小红");
}

TEST_F(Sessions, TheEnglishNicknameFallsBackToTheOther) {
    // Stored without any profile, and found by the session all the same.
    Preferences::SetText(EnglishUserDefaultKey::Nickname, "Amy");
    EXPECT_EQ(EnglishMembership::Instance().EnNickName(), "Amy");
    // This profile has no English name, and "Amy" doesn't outlive it: the ordinary nickname takes
    // its place.
    EnglishMembership::Instance().SetUserInfo(Read(R"({"nickname": "小明"})"));
    EXPECT_EQ(EnglishMembership::Instance().EnNickName(), "小明");
    EnglishMembership::Instance().SetUserInfo(Read(R"({"nickname": "小明", "en_nickname": "Tom"})"));
    EXPECT_EQ(EnglishMembership::Instance().Nickname(), "小明");
    EXPECT_EQ(EnglishMembership::Instance().EnNickName(), "Tom");
}

}  // namespace
