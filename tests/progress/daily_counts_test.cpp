/*
 * Plays a child's counts through a local file and a test server, opening a new `DailyCounts`
 * wherever the program would start again. `Raise` adds one on the device, `Merge` compares with
 * the server, and deleting the local folder in between makes the same machine another device. The
 * day comes from the wall clock, which the later tests move.
 */
#include "progress/stats/daily_counts.h"

#include "../account/family.h"
#include "../net/server.h"
#include "account/user_api.h"

namespace {

constexpr DailyCountsRow kSentences{AppType::English, "FollowTalk/", "v1/game/api-count", "v1/game/sync-api-count"};

class ScoredToday : public Family {
protected:
    void SetUp() override {
        Family::SetUp();
        LogIn();
    }
    static void LogIn() {
        auto login = Get(Make<UserApi>(CourseOf(AppType::English))->MobileLoginByOther("13800000001"));
        ASSERT_EQ(login.Code, 0) << login.ErrMsg;
        CourseMembership::Of(AppType::English).SetUserInfo(login.Data);
    }
    static Shared<DailyCounts> Open() { return Make<DailyCounts>(kSentences); }
    // Opens a store just for its path; the server keeps what was merged.
    static void DeleteLocalCounts() { std::filesystem::remove_all(std::filesystem::path(Open()->Path()).parent_path()); }
};

TEST_F(ScoredToday, TheHigherCountWinsAndIsSentAtTheNextStart) {
    auto counts = Open();
    counts->Raise(1, 0, 3);
    counts->Raise(1, 2, 3);
    EXPECT_EQ(Open()->Of(1, 2), 1) << "kept at once";
    ASSERT_TRUE(Get(Open()->Merge()));  // it was never sent: the program ended before

    DeleteLocalCounts();  // another device, on which the first page was read more often
    auto other = Open();
    EXPECT_EQ(other->Of(1, 0), 0);
    other->Raise(1, 0, 3);
    other->Raise(1, 0, 3);
    ASSERT_TRUE(Get(other->Merge()));
    EXPECT_EQ(std::vector({other->Of(1, 0), other->Of(1, 1), other->Of(1, 2)}), (std::vector{2, 0, 1}));

    // Nothing is raised here, so 2, 0, 1 can come from the server alone: the second device also
    // sent its higher count.
    DeleteLocalCounts();
    auto third = Open();
    ASSERT_TRUE(Get(third->Merge()));
    EXPECT_EQ(std::vector({third->Of(1, 0), third->Of(1, 1), third->Of(1, 2)}), (std::vector{2, 0, 1}));
}

TEST_F(ScoredToday, PagesAreInTheServersOrderWhateverTheirNumbers) {
    auto counts = Open();
    PlayedServers servers;
    // The two entries of scene 1, 31 and 35, become pages 0 and 1; 40 is page 0 of scene 2.
    servers.answer = R"({"err_code": 0, "data": [{"scene_id": 1, "sn": 31, "number": 2}, {"scene_id": 2, "sn": 40, "number": 1}, {"scene_id": 1, "sn": 35, "number": 1}]})";
    ASSERT_TRUE(Get(counts->Merge()));
    EXPECT_EQ(std::vector({counts->Of(1, 0), counts->Of(1, 1), counts->Of(2, 0)}), (std::vector{2, 1, 1}));
}

TEST_F(ScoredToday, EachDayStartsAtZeroAndABrokenFileCountsAsEmpty) {
    auto today = Open();
    today->Raise(4, 1, 3);
    auto path = today->Path();
    ASSERT_TRUE(WriteFile(path, "[{\"scene_id\": 4,"));
    EXPECT_EQ(Open()->Of(4, 1), 0);
    ASSERT_TRUE(WriteFile(path, "[]"));

    Time::SetWall(Time::Wall() + 24 * 60 * 60);
    auto tomorrow = Open();
    EXPECT_EQ(tomorrow->Of(4, 1), 0);
    EXPECT_FALSE(FileExists(path));
    EXPECT_NE(tomorrow->Path(), path);
}

TEST_F(ScoredToday, ADayEndsAtMidnightInSummerToo) {
    setenv("TZ", "EST5EDT,M3.2.0,M11.1.0", 1);
    tzset();
    // Midnight is four hours after UTC's in summer. With the winter offset of five, ten past
    // twelve would still be 23:10 of the old day and the last count would be 1.
    const double midnight = 20'650 * 86'400.0 + 4 * 3600;  // in July
    Time::SetWall(midnight - 2 * 3600);
    Open()->Raise(4, 1, 3);
    Time::SetWall(midnight - 600);
    EXPECT_EQ(Open()->Of(4, 1), 1);
    Time::SetWall(midnight + 600);
    EXPECT_EQ(Open()->Of(4, 1), 0);
    unsetenv("TZ");
    tzset();
}

}  // namespace
