#include "../courses/with_packs.h"
#include "base/application_util.h"
#include "courses/fish/fish_module.h"

namespace {

using FishTank = Family;
using FullFishTank = WithPacks;

TEST_F(FishTank, IsAskedForOnceMoreWhenTheServerDoesNotKnowIt) {
    constexpr char kMessage[] = "未获取到模块资源信息";
    Standin::Misbehave("v1/module/package", "delay 2");
    bool hasBegun = false;
    auto fish = Make<FishModule>();
    fish->ActionPlay = [&] { hasBegun = true; };
    fish->EnterLevel();
    fish = nullptr;  // it stays as long as it is needed
    for (int times = 0; times < 2; ++times) {
        PlayStoryStep(std::string("expect text ") + kMessage);
        PlayStoryStep("tap btnCancel");
        PlayFor(0.5);
        EXPECT_FALSE(Shows(kMessage));
        PlayFor(2);
    }
    EXPECT_FALSE(Shows(kMessage));
    EXPECT_FALSE(hasBegun);
}

// The hub starts a new count whenever it opens, which must not drop the time of the first visit.
TEST_F(FullFishTank, TwoVisitsAreAsMuchPlayAsOneLongOne) {
    Kept isThere(ApplicationUtil::isFishScene);
    Time::SetWall(1748880000 - Time::ZoneOffset());  // an afternoon: at midnight, the count begins anew
    Preferences::SetInt(UserDefaultKey::TimeLimit, 30);
    Preferences::SetInt(UserDefaultKey::MainNewSceneMask, 1);
    Open("MainNewScene");
    for (bool isSecond : {false, true}) {
        Play("pass 1 s\ntap btnFish\nwait scene FishBowlScene");
        Time::SetWall(Time::Wall() + 20 * 60);
        Play(isSecond ? "wait scene RestScene" : "tap btnGameBack\ntap btnConfirm\nwait scene MainNewScene");
    }
}

}  // namespace
