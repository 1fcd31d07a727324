/*
 * Fills a ranking with three children who play different numbers of levels, then reads it as the
 * one who logged in last. The country list is ordered by cups; the list of followed children
 * starts with the child itself and changes with `AddFollow` and `CancelFollow`.
 */
#include "progress/rewards/ranks.h"

#include "../account/family.h"
#include "account/user_api_spell.h"
#include "progress/stores/progress_service.h"

namespace {

using Type = RankListTypeSpell;

class Ranks : public Family {
protected:
    std::string Login(const std::string& phone, int levels) {
        auto login = Get(Make<UserDalSpell>()->MobileLogin(phone));
        EXPECT_EQ(login.Code, 0) << login.ErrMsg;
        MembershipPinYin::Instance().SetUser(login.Data);
        for (int level = 1; level <= levels; ++level) ProgressService::getInstance().UpdateProgressForLevel(level, LevelResTypeSpell::Game, 100, 2);
        // Lets the records reach the server before the next login replaces this child.
        PlayFor(1);
        return login.Data.UserId;
    }
    static std::vector<RankListInfo> List(Type type, const std::string& keyword = {}) { return Get(RankDal::GetRankList(type, keyword)).Data; }
};

TEST_F(Ranks, ListTheBestChildrenAndThoseThatAChildFollows) {
    // The order of logins, with 3, 1 and 2 levels, differs from the ranking, and `own` comes last
    // because the lists are read as that child.
    auto quick = Login("13800000031", 3), slow = Login("13800000032", 1), own = Login("13800000033", 2);
    auto country = List(Type::Country);
    ASSERT_EQ(country.size(), 3u);
    EXPECT_EQ(country[0].UserId, quick);
    EXPECT_EQ(country[0].CupNum, 3);
    EXPECT_EQ(country[0].lastSceneId, 3);
    EXPECT_EQ(country[2].UserId, slow);
    EXPECT_EQ(List(Type::Country, "a & b=c").size(), 0u) << "a keyword is no part of the address";

    EXPECT_EQ(List(Type::Follow).size(), 1u) << "the child itself";
    EXPECT_TRUE(Get(RankDal::AddFollow(slow)).Succeed);
    EXPECT_FALSE(Get(RankDal::AddFollow("7")).Succeed) << "nobody";
    auto followed = List(Type::Follow);
    ASSERT_EQ(followed.size(), 2u);
    EXPECT_EQ(followed[1].UserId, slow);
    EXPECT_TRUE(followed[1].IsFollow);
    EXPECT_TRUE(Get(RankDal::CancelFollow(slow)).Succeed);
    EXPECT_EQ(List(Type::Follow).size(), 1u);
}

}  // namespace
