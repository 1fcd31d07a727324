/*
 * Checks the timers that tell a shop that a family it sent has stayed. The test starts them, moves
 * the wall clock forward in jumps and looks at the servers' recorded paths and at the saved
 * success mark.
 */
#include "../account/family.h"
#include "shell/services.h"

namespace {

class ChannelTimers : public Family {
protected:
    Value Call(HostTarget target, std::string_view method, const std::vector<std::string>& arguments) override {
        // Gives the phone an advertising id and leaves all other calls to Family.
        return method == "getStrOaid" ? Value(std::string("advert-1")) : Family::Call(target, method, arguments);
    }
    static bool IsAsked() {
        auto paths = Standin::AskedPaths();
        return std::ranges::count(paths, "thirdParty/pexa-ad/event") > 0;
    }
    // The seconds count from `begun`, not from the last jump. The play afterwards gives the timers
    // frames in which to notice the new time.
    static void SkipTo(double seconds, double begun) {
        Time::SetWall(begun + seconds);
        PlayFor(1.1);
    }
};

TEST_F(ChannelTimers, AShopHearsOfAFamilyThatStaysAndOnlyOnce) {
    GameManager::Instance()->Start(ServerSettings::get(CourseOf(AppType::Math)));
    PlayFor(0.5);
    double begun = Time::Wall();
    StudyTime::beginChannelTimers("Pexa");
    SkipTo(28, begun);
    EXPECT_FALSE(IsAsked());
    SkipTo(31, begun);
    EXPECT_TRUE(IsAsked());
    // The first message, sent between the checks at 28 and 31 seconds, isn't the end: the mark is
    // still 0 and becomes 1 by the check at 121.
    EXPECT_EQ(Preferences::GetInt(MathUserDefaultKey::IsPexaSuccess), 0);
    SkipTo(121, begun);
    EXPECT_EQ(Preferences::GetInt(MathUserDefaultKey::IsPexaSuccess), 1);

    Standin::BehaveWell();  // forgets the recorded requests
    StudyTime::beginChannelTimers("Pexa");
    // With the mark set, starting the timers again sends nothing, however long the family stays.
    SkipTo(400, begun);
    EXPECT_FALSE(IsAsked());
}

}  // namespace
