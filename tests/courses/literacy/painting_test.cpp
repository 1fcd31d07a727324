#include <gtest/gtest.h>

#include "courses/literacy/writing/generate_skeleton.h"
#include "courses/literacy/writing/painting_boards.h"
#include "engine/run/story_step.h"
#include "engine/run/window.h"

namespace {

TEST(PaintingForFun, AFingerScratchesTheCoverAway) {
    if (!Window::IsOpen()) Window::Open({.visible = false});
    PlayStoryStep("open samples/ScratchCard");
    auto* card = FindComponent<ScratchCard>();
    auto alpha = [&] { return card->painter->renderTexture->Read({170, 110, 1, 1})->Pixel(0, 0).a; };
    EXPECT_EQ(alpha(), 1);
    PlayStoryStep("drag 500,360 780,360");
    EXPECT_EQ(alpha(), 0);
    EXPECT_GT(card->proBar->fillAmount, 0.3f);
    PlayStoryStep("tap btnReset");
    EXPECT_EQ(alpha(), 1);
    EXPECT_EQ(card->proTex->text, "Progress:0%");
    World::Shutdown();
}

TEST(PaintingForFun, AFigureIsBuiltFromThreeFiles) {
    auto text = [](const char* json) {
        auto asset = Make<TextAsset>();
        asset->text = json;
        return asset;
    };
    auto* builder = NewObject("Figure")->Add<CCWrite::GenerateSkeleton>();
    builder->skeleton = text(R"({"name": "arm", "armature": [{"name": "arm", "bone": [{"name": "b"}], "slot": [{"name": "s", "bone": "b"}],
        "animation": [{"name": "idle", "length": 2}, {"name": "wave", "length": 1}]}]})");
    builder->textureData = text(R"({"name": "arm", "SubTexture": [{"name": "s", "x": 0, "y": 0, "width": 4, "height": 4}]})");
    builder->texture = Make<Sprite>(Make<Texture>(4, 4));
    builder->isPlayOnAwake = false;
    builder->stopTime = 0.5f;
    std::string heard;
    builder->SetCallBack([&] { heard += "a"; }, false);
    builder->SetCallBack([&] { heard += "b"; }, true);
    for (int build = 0; build < 2; ++build) builder->Generate();
    EXPECT_EQ(builder->state, (std::vector<std::string>{"idle", "wave"}));
    EXPECT_FLOAT_EQ(builder->GetArmatureComponent()->Progress(), 0.5f);
    EXPECT_EQ(heard, "abab");
    World::Shutdown();
}

}  // namespace
