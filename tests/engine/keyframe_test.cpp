/*
 * Plays a small motion graph, written as XML text, on a live two-object scene and checks what
 * reaches the objects. The player, the listener and the state behaviour work on one panel, and its
 * child carries the picture: a track that names Title moves the child, one without a target writes
 * into a component of the panel itself. Stepping the world advances the player, which sets values,
 * makes the calls and then follows transitions chosen by parameters. The last test parses faulty
 * text without any scene and reads the log instead.
 */
#include <gtest/gtest.h>

#include "engine/core/calm.h"
#include "engine/motion/alpha.h"
#include "engine/gfx/sprite_view.h"
#include "engine/motion/keyframe_player.h"
#include "engine/prelude.h"
#include "play.h"

class ClipListener : public Component {
public:
    std::string heard;
    float start = 0;
    void OnPart(const std::string& text) { heard += text; }
};
SC_CLASS(ClipListener, Component, heard, start, OnPart)

// Clears a parameter when the clip of its state has played.
class StopsPlaying : public StateBehaviour {
public:
    float normalizedTime = 1;
    void OnStateUpdate(KeyframePlayer& player) override {
        // Time is counted in clip lengths here, so 1 means one full round whatever the clip's
        // length in seconds.
        if (player.NormalizedTime() >= normalizedTime) player.SetBool("playing", false);
    }
};
SC_CLASS(StopsPlaying, StateBehaviour, normalizedTime)

namespace {

// A panel's title comes in, then swings until the bell rings.
constexpr auto kPanel = R"(<Motion start="1">
  <Parameter name="ring" value="trigger"/>
  <Parameter name="playing" value="false"/>
  <State name="1" clip="appear"><Then state="2"/></State>
  <State name="2" clip="swing"><Then state="3" when="ring"/></State>
  <State name="3" clip="ring"><StopsPlaying normalizedTime="1"/><Then state="2" when="!playing" after="1"/></State>
  <Clip name="appear" length="0.5">
    <Track of="Title" set="at"><Key time="0" value="0 2"/><Key time="0.5" value="0 0"/></Track>
    <Track of="Title" set="alpha"><Key time="0" value="0"/><Key time="0.5" value="1"/></Track>
    <Track set="ClipListener.start"><Key time="0" value="0"/><Key time="0.5" value="10"/></Track>
    <Call time="0" method="OnPart" argument="begin "/>
    <Call time="0.5" method="OnPart" argument="end "/>
  </Clip>
  <Clip name="swing" length="1" loop="true">
    <Track of="Title" set="turn" ease="CubicInOut"><Key time="0" value="-10"/><Key time="0.5" value="10"/><Key time="1" value="-10"/></Track>
  </Clip>
  <Clip name="ring" length="0.3">
    <Track of="Title" set="scale" ease="QuadOut"><Key time="0" value="1"/><Key time="0.1" value="1.3"/><Key time="0.3" value="1"/></Track>
  </Clip>
</Motion>)";

// The objects are built asleep and woken only after the controller is set, so the player already
// has its start state when it wakes. The tests therefore find state 1 before the first step.
class Keyframes : public testing::Test {
protected:
    void SetUp() override {
        panel = World::NewSleeping("Panel", nullptr);
        title = World::NewSleeping("Title", panel);
        sprite = static_cast<SpriteView*>(World::AddSleeping(*title, TypeOf<SpriteView>()));
        listener = static_cast<ClipListener*>(World::AddSleeping(*panel, TypeOf<ClipListener>()));
        player = static_cast<KeyframePlayer*>(World::AddSleeping(*panel, TypeOf<KeyframePlayer>()));
        player->controller = KeyframeController::Parse(kPanel, "panel.motion");
        World::Wake(*panel);
    }
    void TearDown() override { World::Shutdown(); }

    SceneObject *panel, *title;
    SpriteView* sprite;
    ClipListener* listener;
    KeyframePlayer* player;
};

TEST_F(Keyframes, TracksChangeObjectsAndFieldsAndTheStateGoesOn) {
    EXPECT_EQ(player->CurrentState(), "1");
    EXPECT_FLOAT_EQ(player->StateLength(), 0.5f);
    // Half of the clip's 0.5 seconds: y has gone from 2 to 1, alpha from 0 to 0.5 and the
    // listener's field from 0 to 5.
    StepFor(0.25f);
    EXPECT_NEAR(title->LocalPosition().y, 1, 0.01f);
    EXPECT_NEAR(AlphaOf(*sprite), 0.5f, 0.01f);
    EXPECT_NEAR(listener->start, 5, 0.1f);
    EXPECT_NEAR(player->NormalizedTime(), 0.5f, 0.01f);
    // This reaches the clip's very end. The last keys and the call at 0.5 must still be applied,
    // although the state is left at the same moment.
    StepFor(0.25f);
    EXPECT_EQ(title->LocalPosition().y, 0);
    EXPECT_EQ(listener->heard, "begin end ");
    EXPECT_EQ(player->CurrentState(), "2");
    // Two and a half rounds of a one-second loop end at its middle key, where the turn is 10.
    StepFor(2.5f);
    EXPECT_NEAR(player->NormalizedTime(), 2.5f, 0.02f) << "counts on past one";
    EXPECT_NEAR(title->LocalAngles().z, 10, 0.5f);
}

TEST_F(Keyframes, ParametersLeadToOtherStatesOnce) {
    player->SetTrigger("ring");
    StepFor(0.05f);
    EXPECT_EQ(player->CurrentState(), "1") << "it asks for a state that isn't the current one";
    // The trigger is still waiting from before, as state 1 has no transition that asks for it.
    // State 2 uses it up at once and goes on to 3.
    player->Play("2");
    StepFor(0.05f);
    EXPECT_EQ(player->CurrentState(), "3");
    EXPECT_FALSE(player->GetBool("ring"));
    player->SetBool("playing", true);
    // In all 0.25 seconds of the 0.3 second clip have now passed; the next 0.2 go beyond its end,
    // where the behaviour clears the parameter and the transition opens.
    StepFor(0.2f);
    EXPECT_EQ(player->CurrentState(), "3");
    StepFor(0.2f);
    EXPECT_FALSE(player->GetBool("playing")) << "the state's own behaviour has cleared it";
    EXPECT_EQ(player->CurrentState(), "2");
}

TEST_F(Keyframes, HiddenObjectsCanBeAskedAndStartAnewWhenShown) {
    StepFor(0.6f);
    panel->SetActive(false);
    title->SetLocalPosition({7, 7});
    player->Play("1", 0.5f);
    EXPECT_EQ(player->CurrentClip(), "appear");
    EXPECT_FLOAT_EQ(player->StateLength(), 0.5f);
    StepFor(0.1f);
    // While the panel is hidden the player writes nothing, so the place set by hand stays.
    EXPECT_EQ(title->LocalPosition().y, 7);
    panel->SetActive(true);
    // From the middle, 0.1 seconds lead to 0.7 of the clip and y to 0.6. From the beginning y
    // would still be 1.6.
    StepFor(0.1f);
    EXPECT_LT(title->LocalPosition().y, 1) << "played from its middle";
    player->Play("2");
    // Hiding and showing drops the state that was asked for while visible and goes back to the
    // start state, unlike the request made while hidden above.
    panel->SetActive(false);
    panel->SetActive(true);
    EXPECT_EQ(player->CurrentState(), "1");
    player->Play("none");
    EXPECT_EQ(player->CurrentState(), "1");
    EXPECT_EQ(player->ClipLength("swing"), 1);
    EXPECT_EQ(player->ClipLength("none"), 0);
}

TEST_F(Keyframes, CallsCanBeAddedAndRemovedAndSpeedZeroHoldsStill) {
    player->AddCall("swing", 0.5f, "OnPart", "tick");
    player->Play("2");
    // The call lies at 0.5 of a one-second loop, so 1.6 seconds pass it twice, at 0.5 and at 1.5.
    StepFor(1.6f);
    EXPECT_EQ(listener->heard, "ticktick");
    player->speed = 0;
    float turn = title->LocalAngles().z;
    StepFor(1);
    EXPECT_EQ(title->LocalAngles().z, turn);
    player->speed = 1;
    player->RemoveCalls("swing");
    // This second would pass the call's place again at 2.5, but the call is gone.
    StepFor(1);
    EXPECT_EQ(listener->heard, "ticktick");
}

TEST_F(Keyframes, ClipsWithoutEndRestBetweenRoundsWhileNobodyIsThere) {
    player->Play("2");
    StepFor(70.5f);
    // The loop stands near its middle now, at a turn of about 10, so a turn of -10 two seconds
    // later shows that it went to its beginning and waits there.
    Calm::forPeople = 70;
    StepFor(2);
    EXPECT_NEAR(title->LocalAngles().z, -10, 0.5f) << "as at its beginning";
    player->SetTrigger("ring");
    StepFor(0.1f);
    EXPECT_EQ(player->CurrentState(), "3");
    // The value is shared by the whole program and would otherwise make later tests rest too.
    Calm::forPeople = 0;
}

TEST(KeyframeFiles, SayWhereAMistakeIsAndKeepTheRest) {
    ForgetRecentLog();
    auto controller = KeyframeController::Parse(R"(<Motion>
  <Clip name="a">
    <Track set="NoClass.field"><Key time="0" value="1"/></Track>
    <Track set="color"><Key time="0" value="red"/></Track>
    <Track set="turn"><Key time="2" value="30"/></Track>
  </Clip>
  <State name="1" clip="none"/>
  <State name="a"/>
</Motion>)", "bad.motion");
    // State 1 is dropped because its clip doesn't exist. State a names no clip and gets the one
    // that bears its own name.
    ASSERT_EQ(controller->states.size(), 1u);
    EXPECT_EQ(controller->states[0].clip->length, 2) << "up to its last key";
    std::string log;
    for (auto& entry : RecentLog()) log += entry.text + "\n";
    for (auto* place : {"bad.motion:3: no class NoClass", "bad.motion:4:", "bad.motion:7: no clip none"})
        EXPECT_NE(log.find(place), log.npos) << place << " in\n" << log;
    // Text that isn't well-formed XML leaves nothing to keep, so it throws instead of logging.
    EXPECT_THROW(KeyframeController::Parse("<Motion", "worse.motion"), std::runtime_error);
}

}  // namespace
