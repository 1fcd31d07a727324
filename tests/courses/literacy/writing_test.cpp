/*
 * Writes characters with a simulated finger and checks strokes, rewards, coins and messages.
 * OpenCharacter builds a bundle for one character, loads its scene and forgets the earlier log, so
 * that Logged counts only what this character caused. Point feeds one event and lets one step
 * pass; Trace joins such events into a whole stroke, while PlayStoryStep writes everything at
 * once. In the guided way a pen is led along a line and the controller's canTouch tells when the
 * next stroke may begin. In the free way the drawn stroke is judged when the finger lifts.
 */
#include <gtest/gtest.h>

#include "../../engine/play.h"
#include "account/membership.h"
#include "courses/level/level_scene_helper.h"
#include "courses/literacy/writing/baking_material.h"
#include "courses/literacy/writing/other_setting.h"
#include "courses/literacy/writing/paint_controller.h"
#include "courses/literacy/writing/samples/write_sample.h"
#include "courses/literacy/writing/write_controller.h"
#include "engine/input/input.h"
#include "engine/run/story_step.h"
#include "engine/run/window.h"
#include "engine/scene/scenes.h"
#include "progress/stores/study_progress_service.h"

using namespace CCWrite;

namespace {

// Counts the entries of at least the given kind that contain the text. An empty text is found in
// every entry, so Logged("", LogKind::Error) counts all errors.
int Logged(std::string_view text, LogKind least = LogKind::Log) {
    int count = 0;
    for (auto& entry : RecentLog()) count += entry.kind >= least && entry.text.find(text) != entry.text.npos;
    return count;
}

class Writing : public testing::Test {
protected:
    void SetUp() override {
        if (!Window::IsOpen()) Window::Open({.visible = false});
    }
    void TearDown() override { World::UnloadScene(); }

    // Opens the writing scene of a character. Each change is a pattern and its replacement,
    // applied to what the bundle is made from, which is how a test swaps a reward or breaks
    // something.
    void OpenCharacter(const std::string& character, WriteManner manner, const std::vector<std::pair<std::string, std::string>>& changes = {}) {
        if (bundle) bundle->Unload();
        bundle = CharacterBundle(character, manner, changes);
        // Must come before the scene is loaded, as some messages are written while it starts.
        ForgetRecentLog();
        LoadScene("writescene_1");
        PlayFor(0.1);
    }

    static void Point(InputEvent::What what, Vec2 world) {
        Input::Feed({.what = what, .position = OnScreen(world)});
        Step();
    }
    // Reads how opaque the canvas is at a place in the world: 0 is blank paper, 1 full ink.
    static float InkAt(Vec2 world) {
        auto& painter = *FindComponent<BrushPainter>();
        Vec2 pixel = painter.SpriteHitPoint2UV(world, false) * painter.renderTexture->GetSize();
        return painter.renderTexture->Read({pixel.x, pixel.y, 1, 1})->Pixel(0, 0).a;
    }
    // The first place is sent both as the touch and as a move, so a way of one place is a touch
    // that stays where it is. The time at the end lets the scene react to the lifted finger.
    static void Trace(const std::vector<Vec2>& way) {
        Point(InputEvent::What::PointerDown, way.front());
        for (auto place : way) Point(InputEvent::What::PointerMove, place);
        Point(InputEvent::What::PointerUp, way.back());
        StepFor(0.1);
    }

private:
    Shared<Bundle> bundle;
    Kept<bool> ended{LevelSceneHelper::isComplete};
};

// ---------- The free way: what counts as the first stroke of 大, a line from left to right

struct Hand {
    const char* what;
    std::function<Vec2(const std::vector<Vec3>& stroke, float part)> place;  // part: 0 to 1
    int steps;
    bool isTaken;
};

// Finds the place after the given part of the line's length, whatever the spacing of its nodes.
// With nodes at 0,0 and 1,0 and 1,3 the length is 4. Half of it is 2: the first piece uses up 1,
// the remaining 1 is a third of the second piece, so the result is 1,1. The nodes must not be
// empty.
Vec2 Along(const std::vector<Vec3>& nodes, float part) {
    float length = 0;
    for (size_t i = 1; i < nodes.size(); ++i) length += Distance(nodes[i - 1], nodes[i]);
    float rest = length * part;
    for (size_t i = 1; i < nodes.size(); ++i) {
        float piece = Distance(nodes[i - 1], nodes[i]);
        if (rest <= piece) return Lerp(nodes[i - 1], nodes[i], rest / piece);
        rest -= piece;
    }
    // Reached when rounding leaves a tiny rest behind the last piece.
    return nodes.back();
}

TEST_F(Writing, FreelyAcceptsClumsyStrokesButNoWrongOnes) {
    const Hand hands[] = {
        {"clean", [](auto& s, float t) { return Along(s, t); }, 30, true},
        {"clumsy", [](auto& s, float t) { return Along(s, t) + Vec2(0.1f * std::sin(t * 11), 0.25f * std::sin(t * 17)); }, 40, true},
        {"slow", [](auto& s, float t) { return Along(s, t) + Vec2(0, 0.05f * std::sin(t * 90)); }, 400, true},
        {"too short", [](auto& s, float t) { return Along(s, t * 0.25f); }, 20, false},
        {"backwards", [](auto& s, float t) { return Along(s, 1 - t); }, 30, false},
        {"beside the line", [](auto& s, float t) { return Along(s, t) + Vec2(0, std::min(t * 6, 0.9f)); }, 30, false},
        {"another stroke", [](auto&, float t) { return Along(NodesOf("3"), t); }, 30, false},
    };
    for (auto& hand : hands) {
        OpenCharacter("大", WriteManner::Free);
        auto stroke = NodesOf("1");
        std::vector<Vec2> way;
        for (int i = 0; i <= hand.steps; ++i) way.push_back(hand.place(stroke, float(i) / float(hand.steps)));
        Trace(way);
        // True stands for 1 here, so an accepted stroke must be reported once and not twice.
        EXPECT_EQ(Logged("update next"), hand.isTaken) << hand.what;
        // Whether the stroke was taken or refused, the child must be able to go on.
        EXPECT_EQ(FindComponent<PaintController>()->canTouch, true) << hand.what;
    }
}

// ---------- Rewards

// Figures have a state for the first strokes only; the character has more.
TEST_F(Writing, EveryRewardEndsTheCharacterOnce) {
    Kept level(LevelSceneHelper::LevelId);
    auto& progress = StudyProgressService::getInstance();
    // Starts without saved progress, or CompleteGame could be true before anything is written.
    progress.SetList({});
    LevelSceneHelper::playType = LevelPlayType::Normal;
    for (auto& reward : kEnumItems<AnimType>) {
        bool hasRounds = HasRounds(AnimType(reward.value));
        // The pattern puts the reward of this round in place of the one the scene would have.
        OpenCharacter("本", hasRounds ? WriteManner::Guided : WriteManner::Free, {{"Rewards/\\w+", "Rewards/" + std::string(reward.name)}});
        // Each reward gets a level of its own, since the progress of the earlier ones stays in the
        // list.
        LevelSceneHelper::LevelId = reward.value + 1;
        // With rounds the character is written twice, and the first time must not complete the
        // level yet.
        if (hasRounds) PlayStoryStep("write");
        EXPECT_FALSE(progress.CompleteGame(LevelSceneHelper::LevelId)) << reward.name;
        PlayStoryStep("write");
        // Progress is saved as soon as the last stroke is done. The message comes only after the
        // celebration, within the next 8 s and just once.
        EXPECT_TRUE(progress.CompleteGame(LevelSceneHelper::LevelId)) << reward.name << ": the child may leave now";
        EXPECT_EQ(Logged("the character is written"), 0) << reward.name;
        PlayFor(8);
        EXPECT_EQ(Logged("the character is written"), 1) << reward.name;
        EXPECT_EQ(Logged("", LogKind::Error), 0) << reward.name;
    }
}

TEST_F(Writing, WhatLiesOnTheStrokesIsCollected) {
    for (auto manner : {WriteManner::GuidedItems, WriteManner::FreeItems}) {
        OpenCharacter("大", manner);
        PlayStoryStep("write");
        PlayFor(8);
        EXPECT_EQ(Logged("the character is written"), 1) << int(manner);
        EXPECT_EQ(Logged("", LogKind::Error), 0) << int(manner);
    }
}

TEST_F(Writing, StrokesWithoutThingsAreRewardedAllTheSame) {
    LevelSceneHelper::playType = LevelPlayType::Normal;
    // Puts a controller and a manager with a single bare ItemReplace in front of the Pattern
    // object. The $& at the end puts the matched tag back, so the rest of the scene stays as it
    // was.
    OpenCharacter("人", WriteManner::Guided, {{"<Object name=\"Pattern\">", R"(<Object name="Controller"><CCWrite.LineStep itemReplace="@^Write/Things"/></Object>
        <Object name="Things"><CCWrite.ItemReplaceManager itemReplaces="@"/><CCWrite.ItemReplace/></Object>$&)"}});
    PlayStoryStep("write");
    PlayStoryStep("write");
    PlayFor(8);
    EXPECT_EQ(Logged("the character is written"), 1);
}

// The finger was beside the line, and the pen just at a corner.
TEST_F(Writing, ThePenKeepsToTheLineWhereverItWasLetGo) {
    // The second drag takes up where the first let go, so the pen has to be caught again from
    // where it stopped.
    for (auto* step : {"open samples/WritingSimple", "drag 420,320 640,320", "drag 640,320 680,320"}) PlayStoryStep(step);
    EXPECT_FLOAT_EQ(Find("PenStar")->Position().y, 0.4f);
    EXPECT_GT(Find("PenStar")->Position().x, 0.3f) << "it follows the finger again";
    Vec2 pen{0.1299999f, 0.31f};  // slanted pieces end a hair beside their corner
    // The pen stands 0.0000001 left of the corner, so the piece it is on has almost no length. A
    // direction taken from it would be worthless, so the pen has to stay exactly where it is.
    EXPECT_EQ(FollowPiece({pen, {0.13f, 0.31f}, {2.2f, 1.7f}}, {0.5f, 0.8f}, pen, PenRule::Plain), pen);
}

// A child copies how it moves.
TEST_F(Writing, TheHandShowsAStrokeAtAnEvenPace) {
    OpenCharacter("一", WriteManner::Free);
    auto* hand = FindComponent<FingerGesture>()->finger.Get();
    // Measures how far the hand gets in 0.4 s.
    auto way = [&] {
        Vec2 from = hand->Position();
        StepFor(0.4);
        return Distance(from, Vec2(hand->Position()));
    };
    // Waits until the hand has left the start of the stroke, 300 steps at most, so that a rest
    // there isn't measured as part of the way.
    for (int i = 0; i < 300 && Distance(Vec2(hand->Position()), Vec2(NodesOf("1").front())) < 0.1f; ++i) Step();
    float first = way();
    EXPECT_GT(first, 0.5f);
    // The second 0.4 s must bring it as far as the first, so it neither speeds up nor slows down
    // by more than 0.1.
    EXPECT_NEAR(way(), first, 0.1f);
}

TEST_F(Writing, AStrokeCanPaintItself) {
    OpenCharacter("人", WriteManner::Free);
    auto* baking = NewObject("Baking")->Add<BakingMaterial>();
    Step(2);
    baking->Baking();
    StepFor(0.5);
    EXPECT_TRUE(baking->end);
    // No finger touched the canvas, so ink well inside the first stroke can only come from the
    // baking.
    EXPECT_GT(InkAt(Along(NodesOf("1"), 0.6f)), 0.9f);
}

TEST_F(Writing, AnExampleIsWrittenThreeTimes) {
    Kept level(LevelSceneHelper::LevelId);
    LevelSceneHelper::LevelId = 7;  // the number of its radical
    StudyProgressService::getInstance().SetList({});
    OpenCharacter("人", WriteManner::Free);
    LevelSceneHelper::playType = LevelPlayType::Stroke;
    // Coins are compared with what the member had before, as the purse isn't emptied for a test.
    int coins = Membership::Instance().Gold();
    for (int round = 1; round <= 3; ++round) {
        PlayStoryStep("write");
        // The first two rounds pay nothing. The third pays 3 coins at once, before the 20 s in
        // which the coin waits and flies.
        EXPECT_EQ(Membership::Instance().Gold(), coins + (round < 3 ? 0 : 3)) << "the child may leave now";
        PlayFor(20);  // nobody taps the coin, so it flies off by itself
        EXPECT_EQ(Logged("the character is written"), 1);
        auto* controller = FindComponent<PaintController>();
        // After the third round the controller may be gone together with its scene, hence the
        // check for null.
        bool goesOn = controller && controller->IsEnabled();
        EXPECT_EQ(goesOn, round < 3);
    }
    // LevelId holds the number of a radical here. Saved as progress, it would complete level 7 of
    // the map by mistake.
    EXPECT_FALSE(StudyProgressService::getInstance().CompleteGame(7)) << "no level of the map";
    EXPECT_EQ(Membership::Instance().Gold(), coins + 3);
    LevelSceneHelper::playType = LevelPlayType::Normal;
    World::Shutdown();  // it was on its way back to the radicals
}

// ---------- Guided

TEST_F(Writing, AStrokeThatIsLetGoEarlyFinishesByItself) {
    OpenCharacter("人", WriteManner::Guided);
    auto* controller = FindComponent<WriteController>();
    while (!controller->canTouch) Step();
    auto stroke = NodesOf("1");

    Trace({Vec2(3, 3), Vec2(0, 0)});  // beside the pen nothing happens
    EXPECT_EQ(controller->CurrentStroke(), 1);
    Trace({Along(stroke, 0)});  // touched, but not moved
    EXPECT_EQ(controller->CurrentStroke(), 1);
    // A fifth of the way is enough: after the finger lifts, the stroke runs to its end within the
    // second that follows.
    Trace({Along(stroke, 0), Along(stroke, 0.1f), Along(stroke, 0.2f)});
    StepFor(1);
    EXPECT_EQ(controller->CurrentStroke(), 2);
    EXPECT_TRUE(controller->canTouch);
    // All of the first stroke has its colour.
    EXPECT_GT(InkAt(Along(stroke, 0.6f)), 0.9f);

    Trace({NodesOf("2").front()});  // the middle line of this one begins with short pieces
    StepFor(1);
    EXPECT_EQ(controller->CurrentStroke(), 2);
}

TEST_F(Writing, APausedStrokeWaits) {
    OpenCharacter("人", WriteManner::Guided);
    auto* controller = FindComponent<WriteController>();
    while (!controller->canTouch) Step();
    auto stroke = NodesOf("1");
    for (bool isPaused : {true, false}) {
        // The pause covers the whole trace with its lifting. Once time runs again, the stroke must
        // not finish by itself, and the same trace without a pause then has to write it.
        Time::SetScale(isPaused ? 0 : 1);
        Trace({Along(stroke, 0), Along(stroke, 0.2f), Along(stroke, 0.4f)});
        Time::SetScale(1);
        StepFor(1);
        EXPECT_EQ(controller->CurrentStroke(), isPaused ? 1 : 2);
    }
}

TEST_F(Writing, ATapWritesNoStroke) {
    for (auto [character, strokes] : {std::pair("床", 7), {"人", 2}}) {
        OpenCharacter(character, WriteManner::Guided);
        Ref controller = FindComponent<WriteController>();
        for (int stroke = 1; stroke <= strokes; ++stroke) {
            while (!controller->canTouch) Step();
            auto way = NodesOf(std::to_string(stroke));
            // Touches right on the start of the stroke, 0.3 to its right and 0.3 below, each
            // followed by a slip of about 0.11.
            for (Vec2 beside : {Vec2(0, 0), Vec2(0.3f, 0), Vec2(0, -0.3f)}) {
                Trace({way.front() + beside, way.front() + beside + Vec2(0.05f, -0.1f)});  // small fingers slip
                StepFor(1);
                ASSERT_EQ(controller->CurrentStroke(), stroke) << character;
            }
            // Now writes the stroke properly, so that the next one can be tried in the same way.
            Trace({Along(way, 0), Along(way, 0.2f), Along(way, 0.4f)});
            StepFor(1);
        }
    }
}

TEST_F(Writing, AQuickFingerWritesADotToo) {
    OpenCharacter("六", WriteManner::Guided);
    Ref controller = FindComponent<WriteController>();
    for (int stroke = 1; stroke < 4; ++stroke) {
        while (!controller->canTouch) Step();
        auto way = NodesOf(std::to_string(stroke));
        // Only two places, so the finger covers the whole stroke in a single step. The last stroke
        // of 六 is left out of the loop, as the character would be finished with it.
        Trace({way.front(), way.back()});
        StepFor(1);
        EXPECT_EQ(controller->CurrentStroke(), stroke + 1);
    }
}

// The lines of these begin with a short piece that leads elsewhere than the rest.
TEST_F(Writing, AFingerBesideTheLineWritesTheStroke) {
    // The number says how many strokes to write, up to the one in question. The offset shifts all
    // of them, so the finger runs beside the line from start to end.
    for (auto [character, strokes, beside] : {std::tuple("手", 1, Vec2(0, -0.2f)), {"年", 3, {0, 0.2f}}, {"小", 1, {-0.3f, 0}}, {"石", 3, {-0.3f, 0}}}) {
        OpenCharacter(character, WriteManner::Guided);
        Ref controller = FindComponent<WriteController>();
        for (int stroke = 1; stroke <= strokes; ++stroke) {
            while (!controller->canTouch) Step();
            std::vector<Vec2> way;
            for (int i = 0; i <= 40; ++i) way.push_back(Along(NodesOf(std::to_string(stroke)), float(i) / 40) + beside);
            Trace(way);
            StepFor(1);
            ASSERT_EQ(controller->CurrentStroke(), stroke + 1) << character;
        }
    }
}

TEST_F(Writing, AFingerThatStaysLeavesTheNextSheetEmpty) {
    OpenCharacter("大", WriteManner::Guided);
    auto* controller = FindComponent<WriteController>();
    for (int stroke = 1; stroke <= 3; ++stroke) {
        while (!controller->canTouch) Step();
        auto way = NodesOf(std::to_string(stroke));
        Point(InputEvent::What::PointerDown, way.front());
        for (int i = 1; i <= 40; ++i) Point(InputEvent::What::PointerMove, Along(way, float(i) / 40));
        // After the third and last stroke of 大 the finger stays down while the sheet changes.
        if (stroke < 3) Point(InputEvent::What::PointerUp, way.back());
    }
    // Waits for the second round, 20 s at most.
    for (int i = 0; i < 40 && controller->threeTimesCount == 1; ++i) StepFor(0.5);
    ASSERT_EQ(controller->threeTimesCount, 2);
    StepFor(0.5);
    // The first stroke is the one that waits on the new sheet. Had the resting finger taken hold
    // of it, there would be ink near its end.
    EXPECT_EQ(InkAt(Along(NodesOf("1"), 0.95f)), 0);
    // The input outlives the scene, so the finger is lifted for the tests that follow.
    Point(InputEvent::What::PointerUp, {});
}

// ---------- What can't be written

TEST_F(Writing, TellsOnceWhyACharacterCannotBeWritten) {
    struct Fault {
        // A pattern, what replaces it, and a piece of the message that has to name the cause.
        const char *from, *to, *told;
    };
    const Fault faults[] = {
        {"paths=\"[^\"]*\"", "", "no voices"},
        {"paths=\"[^\"]*\"", "paths=\"1,1\"", "only one node"},
        {"paths=\"[^\"]*\"", "paths=\"1,1 2,2 1,1\"", "ends where it begins"},
        {"paths=\"[^\"]*\"", "paths=\"x\"", "has no path"},
        {"<CCWrite.Hint[^>]*>", "<Object name=\"CheckPoints\"><CCWrite.DBAccess step=\"7\"/></Object>", "check points"},
        {"pictures=\"[^\"]*\"", "", "pictures"},
        {"pictures[^>]*/>", "/><CCWrite.AudioCache audioClips=\"Writing/stroke1\"/>", "areas"},
    };
    for (auto manner : {WriteManner::Guided, WriteManner::Free}) {
        for (auto& fault : faults) {
            OpenCharacter("人", manner, {{fault.from, fault.to}});
            // Touches the broken scene as well, since a finger must not bring up further errors.
            Trace({Vec2(0, 0), Vec2(1, 1)});
            StepFor(3);
            EXPECT_EQ(Logged(fault.told, LogKind::Error), 1) << fault.told;
            // The total is 1 as well, so the cause is told once and not again with every step, and
            // no other error follows from it.
            EXPECT_EQ(Logged("", LogKind::Error), 1) << fault.told;
        }
    }
}

}  // namespace
