/*
 * Steps game time and checks where tweens have taken a box and what they told when they ended. The
 * box carries a listener that collects the messages, called by method name through Then or by a
 * task that awaits a tween. Several tests check at half time with linear easing, where the
 * expected value is simply the middle, and again at the end, where it must be exact.
 */
#include <gtest/gtest.h>

#include "engine/motion/alpha.h"
#include "engine/gfx/sprite_view.h"
#include "engine/motion/curve.h"
#include "engine/motion/tween.h"
#include "engine/prelude.h"
#include "play.h"

class TweenListener : public Component {
public:
    std::string heard;
    void TweenOncomplete(const std::string& text) { heard += text; }
    Task<> MoveAndTell() {
        // True when the target was reached, false when another tween took over before.
        bool there = co_await Tween::MoveTo(object, {1, 0}, 0.1f);
        heard += there ? "there" : "stopped";
    }
};
// The tests pass "TweenOncomplete" as a string, so the method must be listed here to be found.
SC_CLASS(TweenListener, Component, heard, TweenOncomplete)

namespace {

class Tweens : public testing::Test {
protected:
    void TearDown() override { World::Shutdown(); }
    SceneObject* box = NewObject("Box");
    // Declared after box, because members are set up in this order and this one needs the box.
    TweenListener* listener = box->Add<TweenListener>();
};

TEST_F(Tweens, ReachTheExactValueOnTimeAndThenReportIt) {
    box->SetLocalPosition({1, 1});
    Tween::MoveTo(box, {4, 5}, 0.5f).Ease(Ease::Linear).Then(box, "TweenOncomplete", "moved");
    Tween::RotateTo(box, {0, 0, 350}, 0.5f).Ease(Ease::Linear);
    // A change of 2 at a speed of 100 takes a few hundredths of a second, long before the first
    // check.
    Tween::ScaleTo(box, 3, BySpeed(100));
    StepFor(0.25f);
    EXPECT_NEAR(box->Position().x, 2.5f, 0.01f);
    EXPECT_NEAR(box->LocalAngles().z, -5, 0.1f) << "the shorter way";
    EXPECT_EQ(box->LocalScale().x, 3) << "that speed needs less time";
    EXPECT_EQ(listener->heard, "");
    StepFor(0.25f);
    EXPECT_EQ(box->Position(), Vec3(4, 5));
    // On its way the angle went below zero, to -5 at half time, but it ends at the number asked
    // for and not at -10.
    EXPECT_EQ(box->LocalAngles().z, 350);
    EXPECT_EQ(listener->heard, "moved");
}

TEST_F(Tweens, ANewOneTakesThePlaceOfItsKindOnly) {
    Tween::MoveTo(box, {9, 9}, 0.2f).Then(box, "TweenOncomplete", "old");
    Tween::FadeTo(box, 0, 0.2f).Then(box, "TweenOncomplete", "faded ");
    // Takes the place of the whole move above, whose "old" is therefore not told. The y move runs
    // beside it and the fade is of another kind, so those three finish, in the order they were
    // started.
    Tween::MoveLocalX(box, 1, 0.2f).Then(box, "TweenOncomplete", "x ");
    Tween::MoveLocalY(box, 2, 0.2f).Then(box, "TweenOncomplete", "y");
    StepFor(0.2f);
    EXPECT_EQ(listener->heard, "faded x y");
    EXPECT_EQ(box->Position(), Vec3(1, 2));
}

TEST_F(Tweens, WithoutTimeTheValueIsThereAtOnceAndFromReturnsToIt) {
    Tween::MoveTo(box, {3, 0}, 0).Then(box, "TweenOncomplete", "now");
    EXPECT_EQ(box->Position().x, 3);
    // With a duration of 0 the value is set during the call, but the message waits for the next
    // step.
    EXPECT_EQ(listener->heard, "");
    // Jumps to 0 at once and returns to the scale the box had, 1.
    Tween::ScaleFrom(box, {0, 0, 0}, 0.1f);
    EXPECT_EQ(box->LocalScale().x, 0);
    StepFor(0.1f);
    EXPECT_EQ(listener->heard, "now");
    EXPECT_EQ(box->LocalScale().x, 1);
}

TEST_F(Tweens, FadesReachEverythingBelowFromItsOwnAlpha) {
    auto* top = box->Add<SpriteView>();
    auto* below = box->NewChild("Below")->Add<SpriteView>();
    SetAlpha(*below, 0.5f);
    Tween::FadeFrom(box, 0, 0.2f).Ease(Ease::Linear);
    EXPECT_EQ(AlphaOf(*below), 0);
    StepFor(0.1f);
    EXPECT_NEAR(AlphaOf(*top), 0.5f, 0.01f);
    // Each part heads for its own alpha: half-way the upper one is at 0.5 of 1 and the lower one
    // at 0.25 of 0.5.
    EXPECT_NEAR(AlphaOf(*below), 0.25f, 0.01f);
}

TEST_F(Tweens, LoopsRunUntilStoppedAndStandStillWithTheGame) {
    auto pulse = Tween::ScaleTo(box, 2, 0.1f).Ease(Ease::Linear).Loop(Loop::PingPong).Then(box, "TweenOncomplete", "NEVER");
    StepFor(0.1f);
    EXPECT_NEAR(box->LocalScale().x, 2, 0.01f);
    // 0.15 s in, the way back from 2 to 1 is half done.
    StepFor(0.05f);
    EXPECT_NEAR(box->LocalScale().x, 1.5f, 0.01f);
    Time::SetScale(0);
    StepFor(1);
    // The scale is shared by all tests, so it has to be 1 again.
    Time::SetScale(1);
    EXPECT_NEAR(box->LocalScale().x, 1.5f, 0.01f);
    // Seconds is the length of one pass, not the time the loop has been running.
    EXPECT_FLOAT_EQ(Tween::RunningOn(box).Seconds(), 0.1f);
    Tween::StopAll(box);
    EXPECT_FALSE(pulse.IsRunning());
    EXPECT_EQ(listener->heard, "");
}

TEST_F(Tweens, TasksWaitForThemAndLearnOfAnEarlyEnd) {
    listener->Start(listener->MoveAndTell());
    StepFor(0.2f);
    EXPECT_EQ(listener->heard, "there");
    listener->Start(listener->MoveAndTell());
    StepFor(0.05f);
    // Takes the place of the awaited move half-way, so the task goes on with false and adds
    // "stopped".
    Tween::MoveTo(box, {5, 5}, 1);
    StepFor(0.05f);
    EXPECT_EQ(listener->heard, "therestopped");
}

TEST_F(Tweens, APunchedObjectComesToRestAndADestroyedOneIsLeftAlone) {
    Tween::PunchRotation(box, {0, 0, 20}, 0.5f);
    StepFor(0.05f);
    EXPECT_GT(std::abs(box->LocalAngles().z), 5);
    StepFor(0.45f);
    // A punch swings out and must end exactly where it began.
    EXPECT_EQ(box->LocalAngles().z, 0);
    auto* other = NewObject("Other");
    bool told = false;
    Tween::MoveTo(other, {5, 5}, 0.1f).Then([&] { told = true; });
    Destroy(other);
    StepFor(0.2f);
    // The end isn't told for a destroyed object, although the time of its move has passed.
    EXPECT_FALSE(told);
}

TEST_F(Tweens, MovesAlongACurveAreEven) {
    Tween::MoveAlong(box, {{0, 0}, {4, 0}, {10, 0}}, BySpeed(10));
    StepFor(0.3f);
    // The path is 10 long, so a speed of 10 needs 1 s and 0.3 s lead to 3. With equal time for
    // each section, 4 and 6 long, it would be near 2.4.
    EXPECT_NEAR(box->Position().x, 3, 0.05f);
    StepFor(0.7f);
    EXPECT_EQ(box->Position(), Vec3(10, 0));
}

TEST(Curves, PassThroughTheirNodesOpenAndClosed) {
    auto open = Curve({{0, 0}, {2, 0}, {2, 2}}).Sample();
    // 30 points for each of the two sections, so indices 29 and 59 fall on the second and third
    // node, and 14 is the middle of the first section.
    ASSERT_EQ(open.size(), 60u);
    EXPECT_EQ(open[29], Vec3(2, 0));
    EXPECT_EQ(open[59], Vec3(2, 2));
    // This is the Catmull-Rom middle with the missing node before the first mirrored to (-2, 0): x
    // is (2 + 9 * 0 + 9 * 2 - 2) / 16 = 1.125, y is -2 / 16.
    EXPECT_NEAR(open[14].x, 1.125f, 1e-3f) << "half-way to the second node";
    EXPECT_NEAR(open[14].y, -0.125f, 1e-3f);
    // First and last node are the same, which closes the curve. Its direction there comes from the
    // neighbours (1, -1) and (1, 1), straight up, so x hardly changes.
    Curve closed({{0, 0}, {1, 1}, {2, 0}, {1, -1}, {0, 0}});
    EXPECT_NEAR((closed.At(0.001f) - closed.At(0)).x, 0, 1e-4f) << "passes its start without a corner";
    EXPECT_EQ(Curve({{3, 4}}).At(0.5f), Vec3(3, 4));
}

}  // namespace
