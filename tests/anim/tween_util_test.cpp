/*
 * Checks the helpers that start tweens and report their end, and the paths that are looked up by
 * name. TweenUtil reports to methods of a listening object, TweenPlugin to a callback that runs by
 * its own clock. Enabling or disabling a TweenPath decides whether its name can be found.
 */
#include <gtest/gtest.h>

#include "../engine/play.h"
#include "anim/tween_path.h"
#include "anim/tween_util.h"

namespace {

// TweenUtil is given just the object that carries this component, so the two methods are reached
// by their names, as SC_CLASS lists them at the end. Renaming one means changing it there as well.
class TweenedScreen : public Component {
public:
    std::string heard;
    float value = 0;
    void TweenOncomplete(const std::string& param) { heard += param + " "; }
    void TweenOnUpdate(float now) { value = now; }
};

class TweenWrappers : public testing::Test {
protected:
    void TearDown() override { World::Shutdown(); }
    SceneObject* card = NewObject("card");
    TweenedScreen* listener = NewObject("screen")->Add<TweenedScreen>();
};

TEST_F(TweenWrappers, TellTheTargetWhenTheyAreDone) {
    auto* screen = listener->object;
    TweenUtil::MoveTo(card, screen, {4, 0, 0}, 9, 8, "moved");  // by speed: half a second
    TweenUtil::FadeTo(card, screen, 0, 0.2f, 0, "faded");
    // Linear from 10 to 20 in 0.3 s, so halfway, at 0.15 s, the listener has been told about 15.
    TweenUtil::ValueTo(card, screen, 10, 20, 0.3f, "counted", Ease::Linear);
    PlayFor(0.15);
    EXPECT_NEAR(listener->value, 15, 1);
    PlayFor(0.5);
    // The order is that of the durations, 0.2, 0.3 and 0.5 s, and not that of the calls.
    EXPECT_EQ(listener->heard, "faded counted moved ");
    EXPECT_EQ(card->Position(), (Vec3{4, 0, 0}));
}

TEST_F(TweenWrappers, CallBackAfterTheirTimeWhateverHappensToTheTween) {
    std::string heard;
    TweenPlugin::TweenMoveTo(card, {{"position", Vec3{1, 0, 0}}, {"time", 0.3}, {"easetype", "Linear"}}, [&] { heard += "slow "; });
    // Replaces the first move, whose callback still comes after its 0.3 s. This one's callback has
    // come by 0.25 s, although 2 units at speed 1 take two seconds.
    TweenPlugin::TweenMoveTo(card, {{"position", Vec3{2, 0, 0}}, {"speed", 1}}, [&] { heard += "quick "; });
    auto handle = TweenPlugin::TweenScaleTo(card, {2, 2, 2}, 0.1f, [&] { heard += "never "; });
    // Stopping by handle is what does silence a callback, unlike being replaced.
    TweenPlugin::TweenStop(card, handle);
    PlayFor(0.25);
    EXPECT_EQ(heard, "quick ");
    PlayFor(0.15);
    EXPECT_EQ(heard, "quick slow ");
    // The first move would have brought the card to 1 by now; a small x shows that the slow start
    // of the second one is in force.
    EXPECT_LT(card->Position().x, 0.1f);
}

TEST_F(TweenWrappers, FindPathsByNameWhileTheyAreOn) {
    auto* object = NewObject("way");
    auto* path = object->Add<TweenPath>();
    path->SetEnabled(false);
    path->InitPath({"To Flower", {1, 0, 0}, {{1, 1, 0}, {2, 1, 0}, {3, 1, 0}}});
    // A disabled path isn't found and gives an empty list. Once it is enabled, upper and lower
    // case make no difference.
    EXPECT_TRUE(TweenPath::GetPath("to flower").empty());
    path->SetEnabled(true);
    ASSERT_EQ(TweenPath::GetPathReversed("TO FLOWER").size(), 3u);
    EXPECT_EQ(TweenPath::GetPathReversed("TO FLOWER")[0], (Vec3{3, 1, 0}));
    EXPECT_EQ(path->nodeCount, 3);

    // The first node stays at 1 while the points are fixed; once m_IsMotionNodes is off,
    // RefreshPoint takes it along to 11.
    object->SetPosition({11, 0, 0});
    path->RefreshPoint();
    EXPECT_EQ(path->SaveNodes().nodes[0].x, 1) << "its points are fixed";
    path->m_IsMotionNodes = false;
    path->RefreshPoint();
    EXPECT_EQ(path->SaveNodes().nodes[0].x, 11);
    // The next path may take the name, whatever became of this one.
    auto comesNext = [] {
        auto* next = NewObject("next")->Add<TweenPath>();
        next->SetEnabled(false);
        next->InitPath({"To Flower", {}, {{7, 7, 0}}});
        next->SetEnabled(true);
        return TweenPath::GetPath("to flower")[0].x == 7;
    };
    // Renaming a path that is enabled must free its old name.
    path->InitPath({"To Bee", {}, {}});
    EXPECT_TRUE(comesNext());
    // Destroyed at once, because the next line looks the name up before another frame passes.
    DestroyNow(Find("next"));
    EXPECT_TRUE(comesNext());
}

}  // namespace
SC_CLASS(TweenedScreen, Component, TweenOncomplete, TweenOnUpdate)
