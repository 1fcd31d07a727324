/*
 * Runs both kinds of animators on small figures and compares the beginnings and ends they report,
 * in order, with what is expected. The fixtures write "x( " when state x begins and ")x " when it
 * ends. Figures come from NewFigure, whose animations are named after their length in tenths of a
 * second, so "5" lasts half a second and the times given to PlayFor can be checked by adding up.
 * The lite kind keeps its states in a list, while the mini kind finds states and transitions as
 * objects below its own.
 */
#include <fmt/format.h>
#include <gtest/gtest.h>

#include "anim/animator_lite.h"
#include "anim/animator_lite_plugin.h"
#include "anim/animator_mini.h"
#include "figure.h"

namespace {

using Mode = AnimatorConditionMode;
using Type = AnimatorLiteParameterType;

// Without conditions the transition is taken as soon as the motion has been played.
AnimatorLiteTransitions To(const std::string& state, std::vector<AnimatorLiteConditions> conditions = {}) {
    return {state, std::move(conditions), {}};
}

class LiteAnimators : public testing::Test {
protected:
    // Clears the objects of a test, so that the next one doesn't meet its figures.
    void TearDown() override { World::Shutdown(); }

    // States are named after their motions. Every begin and end is recorded.
    AnimatorLite* Begin(std::vector<AnimatorLiteState> states, PlayeMode mode = PlayeMode::NotHaveExitTime) {
        auto* object = NewObject("figure");
        NewFigure(object, {2, 5, 10});
        animator = object->Add<AnimatorLite>();
        animator->runMode = mode;
        animator->parameters = {{"count", Type::Integer}, {"size", Type::Float}, {"open", Type::Bool}};
        animator->defaultState = states.front().state;
        for (auto& s : states) {
            animator->AddListener(s.state, false, {});  // not yet a state: ignored
            s.motion = s.state;
        }
        animator->animatorLiteStates = states;
        // Only now are the states known to the animator, so these listeners are kept. They hold
        // copies of s, as the loop's variable refers to a local list.
        for (auto& s : states) {
            animator->AddListener(s.state, false, [this, s] { heard += s.state + "( "; });
            animator->AddListener(s.state, true, [this, s] { heard += ")" + s.state + " "; });
        }
        // Lets the animator wake and begin its default state. These 0.05 seconds count in the
        // times of the tests.
        PlayFor(0.05);
        return animator;
    }

    AnimatorLite* animator = nullptr;
    std::string heard;
};

TEST_F(LiteAnimators, GoOnWhenAMotionHasBeenPlayedAndEndALoopOnce) {
    Begin({{"2", "", false, {To("5")}}, {"5", "", true, {}}});
    // Enough for "2" and three full rounds of "5", since 0.2 + 3 * 0.5 is 1.7. The end of the loop
    // is still told only once.
    PlayFor(2);
    EXPECT_EQ(heard, "2( )2 5( )5 ");
    EXPECT_TRUE(animator->GetMotion()->IsPlaying());
}

TEST_F(LiteAnimators, PlayWhatTheEndOfAnotherStateAsksFor) {
    Begin({{"2", "", false, {To("10")}}, {"5", "", false, {To("2")}}, {"10"}});
    // Takes the place of the listener that records this end, which is why no ")2 " is expected
    // below. What it plays wins over the state's own transition to "10".
    animator->AddListener("2", true, [this] { animator->Play("5"); });
    // "2" ends at 0.2 and "5" runs until 0.7. The next look, at 0.85, finds "2" begun again and
    // not yet over.
    PlayFor(0.5);
    EXPECT_EQ(animator->GetCurrentState(), "5");
    PlayFor(0.3);
    EXPECT_EQ(heard, "2( 5( )5 2( ");
}

TEST_F(LiteAnimators, LeaveAtOnceForAParameterWithoutExitTime) {
    Begin({{"10", "", false, {To("2", {{"open", Mode::If}})}}, {"2"}});
    // The motion would last a whole second, but the state is left within 0.05. An interrupted
    // motion has no end to tell, so ")10 " is missing.
    animator->SetBool("open", true);
    PlayFor(0.05);
    EXPECT_EQ(heard, "10( 2( ");
    PlayFor(2);
    EXPECT_EQ(heard, "10( 2( )2 ");
}

TEST_F(LiteAnimators, WithExitTimeLeaveOnlyWhenTheirClockHasPassedTheMotion) {
    Begin({{"5", "", true, {To("2", {{"count", Mode::Equals, 3}})}}, {"2"}}, PlayeMode::HaveExitTime);
    // The condition holds from the start, so only the clock keeps the state: it is still there at
    // 0.45 seconds and gone at 0.65.
    animator->SetInteger("count", 3);
    PlayFor(0.4);
    EXPECT_EQ(animator->GetCurrentState(), "5");
    PlayFor(0.2);
    EXPECT_EQ(animator->GetCurrentState(), "2");
}

TEST_F(LiteAnimators, FollowTheFirstTransitionThatHolds) {
    struct Case {
        std::vector<AnimatorLiteTransitions> transitions;
        const char* next;
    };
    // A condition on an unknown parameter isn't enough alone, but doesn't stop another one that
    // holds. All known conditions of a transition must hold. The last row shows that a transition
    // to a state that doesn't exist still counts as the first that holds: the next one isn't tried
    // and "5" stays.
    const Case cases[] = {
        {{To("2", {{"count", Mode::Greater, 2}})}, "5"},  // the count is 3, and the threshold stands on the left
        {{To("2", {{"count", Mode::Less, 2}})}, "2"},
        {{To("2", {{"count", Mode::NotEqual, 3}}), To("10")}, "10"},
        {{To("2", {{"size", Mode::Less, 2}})}, "2"},       // the size is 2.5
        {{To("2", {{"size", Mode::Equals, 2.5f}})}, "5"},  // sizes can't be compared for equality
        {{To("2", {{"open", Mode::Greater}})}, "2"},       // it is closed
        {{To("2", {{"nothing", Mode::If}})}, "5"},
        {{To("2", {{"nothing", Mode::If}, {"open", Mode::IfNot}})}, "2"},
        {{To("2", {{"open", Mode::IfNot}, {"count", Mode::Equals, 4}})}, "5"},
        {{To("empty"), To("2")}, "5"},
    };
    for (int i = 0; auto& c : cases) {
        // Each case gets a new figure and animator points to the newest. The older ones stay in
        // the world until TearDown.
        Begin({{"5", "", false, c.transitions}, {"2"}, {"10"}});
        // Sets the values directly, by position in the list from Begin: count is 0 and size is 1.
        // The parameter open keeps its default.
        animator->parameters[0].m_DefaultInt = 3;
        animator->parameters[1].m_DefaultFloat = 2.5f;
        animator->Play("5");
        // Long enough for "5" to end and for the next state to begin.
        PlayFor(0.6);
        EXPECT_EQ(animator->GetCurrentState(), c.next) << "case " << i++;
    }
}

TEST_F(LiteAnimators, BeginWithTheirDefaultWhateverWasPlayedBefore) {
    auto* object = NewObject("figure");
    NewFigure(object, {2, 5});
    auto* early = object->Add<AnimatorLite>();
    // Here the names of states differ from their motions: "greet" plays "2" and "idle" loops "5".
    early->animatorLiteStates = {{"greet", "2"}, {"idle", "5", true}};
    AnimatorLitePluginUtil::SetAsDefaultState(object, "idle");
    // Nothing has been played yet when this is asked for, so the default wins once the animator
    // begins. Asking twice changes nothing.
    early->Play("greet");
    early->Play("greet");
    PlayFor(0.1);
    EXPECT_EQ(early->GetCurrentState(), "idle");
}

TEST_F(LiteAnimators, TellWrongParametersAndMotions) {
    Begin({{"5"}, {"2"}});
    // A parameter of another type throws, by name as well as by index: count is an integer, and it
    // has index 0. An unknown name reads as 0 and an index beyond the list is ignored.
    EXPECT_THROW(animator->SetBool("count", true), std::runtime_error);
    EXPECT_THROW(animator->GetFloat(0), std::runtime_error);
    EXPECT_EQ(animator->GetInteger("nothing"), 0);
    animator->SetInteger(7, 1);
    // The state "2" is there, but the figure has no such motion.
    animator->animatorLiteStates[1].motion = "swim";
    EXPECT_THROW(animator->Play("2"), std::runtime_error);
    // The helper swallows the error that Play has just thrown, and also accepts an object without
    // an animator. "5" goes on in both cases.
    AnimatorLitePluginUtil::Play(animator->object, "2");
    AnimatorLitePluginUtil::Play(NewObject("stone"), "2");
    EXPECT_EQ(animator->GetCurrentState(), "5");
    // The listener is aimed at this object for the next call only. The first removal uses that up,
    // so the second throws.
    auto& listener = AnimatorLitePluginUtil::Listener(animator->object);
    listener.RemoveListener("5", true);
    EXPECT_THROW(listener.RemoveListener("5", true), std::runtime_error) << "it was aimed for one call";
    PlayFor(1);
    // The end of "5" has passed, but its listener was removed above.
    EXPECT_EQ(heard, "5( ");
}

// ---------- Mini animators

class MiniAnimators : public testing::Test {
protected:
    void SetUp() override {
        auto* object = NewObject("bath");
        object->SetActive(false);  // until all of it is there
        NewFigure(object, {2, 5, 10});
        animator = object->Add<AnimatorMini>();
        animator->parameters = {{"count", AnimatorMiniModelClass::ParameterKind::Integer},
                                {"clean", AnimatorMiniModelClass::ParameterKind::Bool}};
    }
    void TearDown() override { World::Shutdown(); }

    // States are children of the animator's object, and the one added first is where it begins.
    // Only ends are recorded here, beginnings are recorded in Begin.
    StateLabel* State(const std::string& name, int motion) {
        auto* state = animator->object->NewChild(name)->Add<StateLabel>();
        state->motion = motion;
        animator->AddListener(name, true, [this, name] { heard += ")" + name + " "; });
        return state;
    }
    // A transition is a child of the state it leaves. With atEnd it waits for the end of a round,
    // otherwise it is taken at once.
    ConditionLabel* AddTransition(StateLabel* from, const std::string& to, bool atEnd = true) {
        auto* transition = from->object->NewChild("way")->Add<ConditionLabel>();
        transition->next_tag = to;
        transition->HasExitTime = atEnd;
        return transition;
    }
    void Begin(double seconds) {
        // Added before the object becomes active, or the beginning of the first state would be
        // missed.
        animator->onAnimationStart.Add([this](const std::string& state, const Action&) { heard += state + "( "; });
        animator->object->SetActive(true);
        PlayFor(seconds);
    }

    AnimatorMini* animator = nullptr;
    std::string heard;
};

TEST_F(MiniAnimators, TellTheEndOfAStateOnceAfterItsFirstRoundAndOnceOnLeaving) {
    AddTransition(State("wash", 2), "idle");
    State("idle", 5)->loop = true;
    Begin(2);
    // "wash" tells its end after its round and again when it is left. "idle" has had several
    // rounds but told only the first, and its second ")idle " comes when ChangeState leaves it.
    EXPECT_EQ(heard, "wash( )wash )wash idle( )idle ");
    animator->ChangeState("wash");
    EXPECT_EQ(heard, "wash( )wash )wash idle( )idle )idle wash( ");
    // The length of motion 2 in seconds.
    EXPECT_FLOAT_EQ(animator->duration, 0.2f);
}

TEST_F(MiniAnimators, PlayWhatTheEndOfAnotherStateAsksFor) {
    State("wash", 2);
    AddTransition(State("cheer", 5), "idle");
    State("idle", 10);
    // Listeners add up in this kind of animator: the recording one is still heard. As the state is
    // changed from within the end, "wash" tells it once and not twice.
    animator->AddListener("wash", true, [this] { animator->ChangeState("cheer"); });
    // "wash" ends at 0.2 and "cheer" at 0.7, so "cheer" is still running here and is followed by
    // "idle" in the next half second.
    Begin(0.5);
    EXPECT_EQ(heard, "wash( )wash cheer( ");
    PlayFor(0.5);
    EXPECT_EQ(heard, "wash( )wash cheer( )cheer )cheer idle( ");
}

TEST_F(MiniAnimators, LookAtParametersOnlyAfterARound) {
    auto* transition = AddTransition(State("idle", 5), "wash");
    // The first condition wants parameter 0, count, to be greater than 2, the second wants
    // parameter 1, clean, to be true. The parameter stands on the left here, unlike in the lite
    // animators.
    transition->_fields = {{0, AnimatorMiniModelClass::Comparison::Greater, false, 0, 2}, {1, {}, true}};
    State("wash", 10);
    Begin(0.1);
    animator->SetInteger(0, 3);
    // Now at 0.7 seconds: the round that ended at 0.5 saw only the count fulfilled, so a new one
    // has begun.
    PlayFor(0.6);
    EXPECT_EQ(animator->current_state, "idle") << "one of two conditions holds";
    animator->SetBool("clean", true);
    // Both hold since 0.7, but at 0.9 the round isn't over. It ends at 1.0, which the look at 1.3
    // has behind it.
    PlayFor(0.2);
    EXPECT_EQ(animator->current_state, "idle");
    PlayFor(0.4);
    EXPECT_EQ(animator->current_state, "wash");
}

TEST_F(MiniAnimators, PassThroughStatesThatLeadOnAtOnce) {
    // "door" is left before its motion counts, so the last animation is that of "room".
    AddTransition(State("door", 2), "room", false);
    // "None" leads nowhere: "room" stays, and the transition's object is renamed to show that it
    // is out of use.
    AddTransition(State("room", 5), "None");
    Begin(0.1);
    EXPECT_EQ(animator->current_state, "room");
    EXPECT_EQ(animator->anim->LastAnimation(), "5");
    EXPECT_TRUE(animator->object->Find("room/way(Not Active)"));
}

TEST_F(MiniAnimators, SayWhenStatesLeadInACircle) {
    // Both lead on at once, so following them would never end. The animator has to notice that and
    // say so in the log.
    AddTransition(State("a", 2), "b", false);
    AddTransition(State("b", 2), "a", false);
    ForgetRecentLog();
    Begin(0.1);
    auto log = RecentLog();
    EXPECT_TRUE(std::any_of(log.begin(), log.end(), [](auto& e) { return e.text.find("lead in a circle") != std::string::npos; }));
}

TEST_F(MiniAnimators, WaitToBeStartedWhenToldSo) {
    animator->enable_on_awake = false;
    State("idle", 2);
    State("wash", 5);
    Begin(0.1);
    // Ignored, as nothing has been started yet. It isn't remembered either: the first state to run
    // below is "idle".
    animator->ChangeState("wash");
    EXPECT_EQ(animator->current_state, "");
    int ready = 0;
    // Waits for ApplyBuiltInMotion, which runs it once and begins the first state.
    animator->AfterInit([&] { ++ready; });
    animator->ApplyBuiltInMotion();
    EXPECT_EQ(ready, 1);
    EXPECT_EQ(animator->current_state, "idle");
    EXPECT_THROW(animator->GetBool("count"), std::runtime_error);
}

TEST_F(MiniAnimators, GoOnWhenAnotherIsGone) {
    State("idle", 2);
    auto* other = NewObject("other");
    // Both animators are driven by one AnimatorSystem. It must outlast the one that is destroyed
    // and keep serving the other.
    other->Add<AnimatorMini>();
    Begin(0.1);
    Destroy(other);
    PlayFor(0.3);
    EXPECT_EQ(heard, "idle( )idle ");
    EXPECT_EQ(FindAll<AnimatorSystem>().size(), 1u);
}

}  // namespace
