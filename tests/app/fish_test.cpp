#include "../account/family.h"
#include "courses/fish/fish_module.h"
#include "engine/run/story_step.h"

namespace {

using FishTank = Family;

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

}  // namespace
