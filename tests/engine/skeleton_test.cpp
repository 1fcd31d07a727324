/*
 * Plays small armatures built from inline JSON and checks what their events, bounds and slots
 * report once game time has been stepped. The fixture feeds a skeleton and an atlas to a factory,
 * builds one crane from them and writes its events into a string, so that the exact sequence of
 * rounds and ends can be compared. The tests after the fixture's own do without the crane: they
 * look at the parser's error messages, at the size of a clipped drawing and at the figures in the
 * resource folders.
 */
#include <gtest/gtest.h>

#include <thread>

#include "engine/core/calm.h"
#include "engine/gfx/material.h"
#include "engine/prelude.h"
#include "engine/scene/resources.h"
#include "engine/skeleton/armature_view.h"
#include "engine/skeleton/skeleton_factory.h"
#include "engine/ui/canvas.h"
#include "play.h"

namespace {

// An arm that turns a quarter to the left in a second, with a flag at its end that changes half-way.
constexpr auto kCrane = R"({"name": "crane", "armature": [{"name": "crane", "origin": [0, 0],
  "bone": [{"name": "arm", "at": [0, 0]}],
  "slot": [{"name": "beam", "bone": "arm"}, {"name": "flag", "bone": "arm", "display": ["red", "blue"]}],
  "animation": [
    {"name": "1", "playTimes": 2, "ease": "Linear", "bone": {"arm": {"turn": [[0, 0], [1, -90]]}}, "slot": {"flag": {"show": [[0, 0], [0.5, 1]]}}},
    {"name": "招手", "length": 0.5}, {"name": "2", "same": "招手"}]}]})";
// "at" is a picture's corner as seen from its bone. Red and blue span 90 to 110 across and -10 to
// 10 down, so the flag's centre lies 100 from the joint and the whole crane reaches 110. Many
// numbers below rest on this.
constexpr auto kPictures = R"({"name": "crane", "SubTexture": [
  {"name": "beam", "x": 0, "y": 0, "width": 100, "height": 10, "at": [0, -5]},
  {"name": "red", "x": 0, "y": 10, "width": 20, "height": 20, "at": [90, -10]},
  {"name": "blue", "x": 20, "y": 10, "width": 20, "height": 20, "at": [90, -10]}]})";

class Armatures : public testing::Test {
protected:
    void SetUp() override {
        factory.AddSkeleton(kCrane);
        factory.AddAtlas(kPictures, Make<Texture>(100, 40));
        crane = factory.Build("crane");
        ASSERT_TRUE(crane);
        // A round is written as (name) and the end of playing as name!, so two rounds of 1 give
        // (1)(1)1!.
        crane->onLoopComplete.Add([this](const std::string& name) { heard += "(" + name + ")"; });
        crane->onComplete.Add([this](const std::string& name) { heard += name + "!"; });
    }
    // Runs before the fixture's members are destroyed, so heard still exists while the world and
    // the listeners that write to it go.
    void TearDown() override { World::Shutdown(); }

    SkeletonFactory factory;
    ArmatureView* crane = nullptr;
    std::string heard;
};

TEST_F(Armatures, PlayAsOftenAsAskedAndReportEachRound) {
    // Without a count the data's playTimes holds: 2 rounds of 1 s make the total of 2.
    crane->Play("1");
    EXPECT_EQ(crane->TotalDuration(), 2) << "the data's own count";
    EXPECT_EQ(crane->Duration("2"), 0.5f) << "another name of an animation";
    StepFor(0.9f);
    EXPECT_EQ(heard, "");
    StepFor(0.1f);
    EXPECT_EQ(heard, "(1)");
    StepFor(1);
    EXPECT_EQ(heard, "(1)(1)1!");
    EXPECT_FALSE(crane->IsPlaying());
    EXPECT_EQ(crane->LastAnimation(), "1");
    // A count of 0 plays on without end, so two rounds of 0.5 s are heard but no end.
    crane->Play("招手", 0);
    StepFor(1);
    EXPECT_EQ(heard, "(1)(1)1!(招手)(招手)");
    // names swaps the animation that is played, not the one that is reported: the length is that
    // of 招手, while the events still say 1.
    crane->names = {{"1", "招手"}};
    crane->Play("1", 1);
    EXPECT_EQ(crane->TotalDuration(), 0.5f) << "here its part is played by another one";
    StepFor(0.5f);
    EXPECT_EQ(heard, "(1)(1)1!(招手)(招手)(1)1!");
    crane->Play("招手", 0);
    // An unknown name leaves the last animation as it was.
    crane->Play("none");
    EXPECT_EQ(crane->LastAnimation(), "招手");
    // At half speed the 0.5 s take a whole second, so it still plays after 0.75.
    crane->timeScale = 0.5f;
    crane->Play("招手", 1);
    StepFor(0.75f);
    EXPECT_TRUE(crane->IsPlaying());
}

TEST_F(Armatures, RestBetweenRoundsWhileNobodyIsThere) {
    // Comparing progress before and after works because the steps are shorter than the 1 s round;
    // a step of exactly one round could come back to the same value.
    auto movesIn = [&](float seconds) {
        float before = crane->Progress();
        StepFor(seconds);
        return crane->Progress() != before;
    };
    crane->Play("1", 0);
    StepFor(20.5f);
    Calm::forPeople = 30;
    heard.clear();
    StepFor(3);
    EXPECT_EQ(heard, "(1)(1)(1)") << "somebody counts the rounds";
    crane->onLoopComplete.RemoveAll();
    int moving = 0;
    // 60 steps of 0.1 s are 6 s. With 1 s of movement and 2 s of rest that is two cycles, so about
    // 20 steps move.
    for (int i = 0; i < 60; ++i) moving += movesIn(0.1f);
    EXPECT_NEAR(moving, 20, 3) << "each round is followed by a pause of two";
    Calm::forPeople = 70;
    // One step longer than the whole round must still end in the pause instead of jumping over it.
    World::StepBeforeDrawing(1.1);
    World::StepBeforeDrawing(0.1);
    EXPECT_FALSE(movesIn(0.25f)) << "however long steps are";
    crane->Play("1", 0);
    StepFor(1.5f);
    EXPECT_TRUE(movesIn(0.25f)) << "what begins now is part of something";
    StepFor(70);
    // Movement has to be back within a quarter of a second, even if the 70 s ended in the middle
    // of a pause.
    Calm::forPeople = 0;
    EXPECT_TRUE(movesIn(0.25f)) << "somebody has come";
}

TEST_F(Armatures, AListenerMayStartTheNextOrEndItAll) {
    // Runs after the fixture's listener, so (1) is already written when the next animation starts.
    // The check of the name keeps 招手 from starting itself again.
    crane->onLoopComplete.Add([this](const std::string& name) {
        if (name == "1") crane->Play("招手", 1);
    });
    Ref<ArmatureView> alive = crane;
    // Destroys the view from inside its own event. The Ref above turns false then, whereas crane
    // would be left pointing at nothing.
    crane->onComplete.Add([this](const std::string&) { DestroyNow(crane->object); });
    crane->Play("1", 1);
    StepFor(1);
    EXPECT_EQ(heard, "(1)") << "the last round's end isn't told of an animation that was replaced";
    StepFor(0.5f);
    EXPECT_EQ(heard, "(1)(招手)招手!");
    EXPECT_FALSE(alive);
}

TEST_F(Armatures, SlotsFollowTheirBones) {
    // 110 drawing units are 1.1 world units: the beam covers 0 to 100 and the flag adds 10 beyond
    // it.
    EXPECT_NEAR(crane->WorldBounds().width, 1.1f, 1e-4f) << "valid right after building";
    EXPECT_NEAR(crane->object->Find("flag")->Position().x, 1, 1e-4f);
    // Sets the pose at a moment directly, without a step. A quarter turn takes the flag from (1,
    // 0) to (0, 1).
    crane->ShowAt("1", 1);
    Vec2 flag = crane->object->Find("flag")->Position();
    EXPECT_NEAR(flag.x, 0, 1e-4f);
    EXPECT_NEAR(flag.y, 1, 1e-4f) << "up: minus is to the left, as in the drawing";
    EXPECT_NEAR(crane->WorldBounds().height, 1.1f, 1e-4f);

    auto* canvas = NewObject("Canvas")->Add<Canvas>();
    auto* onCanvas = factory.Build("crane", "crane", canvas->object->NewChild("Crane"));
    // Position counts from the world's origin, so the crane's own place is taken off. What was 1
    // in the world is 100 on a canvas.
    EXPECT_NEAR(onCanvas->Slot("flag")->object->Position().x - onCanvas->object->Position().x, 100, 1e-2f) << "a unit is a UI unit there";
}

TEST_F(Armatures, AReplacedPictureStaysAndGoesOnMoving) {
    auto* flag = crane->Slot("flag");
    auto own = flag->Texture();
    auto star = Make<Sprite>(Make<Texture>(50, 30));
    // Replaced before playing, so the animation's change to blue at 0.5 s falls into the time of
    // the star and mustn't show.
    flag->Replace(star);
    crane->Play("1", 1);
    StepFor(0.75f);
    EXPECT_EQ(flag->Texture(), star->texture);
    EXPECT_NEAR(flag->mesh->Bounds().width, 0.5f, 1e-4f);
    // At 0.75 s the arm has turned 67.5 degrees, which puts the flag at a height of about 0.92.
    EXPECT_GT(flag->object->Position().y, 0.8f);

    // Cloned in mid-round: the copy must take over the star, the running animation and its
    // progress, as both have to arrive at the top 0.25 s later.
    auto* copy = Clone(crane->object)->Get<ArmatureView>();
    EXPECT_EQ(copy->Slot("flag")->Texture(), star->texture);
    EXPECT_TRUE(copy->IsPlaying());
    StepFor(0.25f);
    EXPECT_NEAR(copy->Slot("flag")->object->Position().y, 1, 1e-4f) << "a copy plays on";
    EXPECT_NEAR(flag->object->Position().y, 1, 1e-4f);

    flag->Restore();
    flag->SetMaterialColor({1, 1, 1, 0.5f});
    EXPECT_FALSE(flag->IsReplaced()) << "it only fades";
    EXPECT_EQ(flag->Texture(), own);
    // Blue starts at pixel 20 of a texture 100 wide, hence 0.2; red would give 0.
    EXPECT_NEAR(flag->mesh->uv[0].x, 0.2f, 1e-4f) << "shows what the animation has come to meanwhile";
    EXPECT_EQ(copy->Slot("flag")->Texture(), star->texture);
}

TEST_F(Armatures, CanBeUsedWhileHidden) {
    // Made asleep so that data, atlas and animation are set before the view wakes, and switched
    // off before waking so that it wakes without being active.
    auto* hidden = static_cast<ArmatureView*>(World::AddSleeping(*World::NewSleeping("Hidden", nullptr), TypeOf<ArmatureView>()));
    hidden->data = crane->data;
    hidden->atlas = crane->atlas;
    hidden->animation = "2";
    hidden->object->SetActive(false);
    World::Wake(*hidden->object);
    EXPECT_EQ(hidden->Duration("1"), crane->Duration("1"));
    hidden->Play("1");
    // Becoming active mustn't start the view's own animation "2" over the one that was asked for
    // while it was hidden.
    hidden->object->SetActive(true);
    EXPECT_EQ(hidden->LastAnimation(), "1");
    StepFor(0.1f);
    EXPECT_GT(hidden->Progress(), 0);
}

TEST_F(Armatures, DataMayComeAndGoOnOtherThreadsWhileTheyPlay) {
    crane->Play("1", 0);
    // Adds, replaces and clears entries under seven names while this thread looks one up and steps
    // the crane. Every tenth round clears everything, the crane's data included.
    std::jthread worker([this] {
        for (int i = 0; i < 300; ++i) {
            factory.AddSkeleton(kCrane, "other" + std::to_string(i % 7));
            factory.AddAtlas(kPictures, Make<Texture>(100, 40), "other" + std::to_string(i % 7));
            if (i % 10 == 0) factory.Clear();
        }
        factory.Clear();
    });
    for (int i = 0; i < 50; ++i) {
        // The result is ignored, since the entry may or may not be there at that moment; the call
        // just has to get along with the worker.
        factory.GetSkeleton("other3");
        StepFor(0.05f);
    }
    // Joined by hand, as the jthread's own join would come at the end of the scope, after the
    // checks that need an empty factory.
    worker.join();
    EXPECT_FALSE(factory.GetSkeleton("crane"));
    EXPECT_EQ(factory.Build("crane"), nullptr);
    // The view has to keep hold of its data itself: it still takes a pose after the factory has
    // let go of it.
    crane->ShowAt("1", 1);
    EXPECT_NEAR(crane->Slot("flag")->object->Position().y, 1, 1e-4f);
}

TEST(SkeletonFiles, SayWhatIsWrongWithThem) {
    struct Case {
        const char *json, *reason;
    } cases[] = {
        {"", ""},
        {"[]", "armature"},
        {R"({"armature": [{"name": "a", "bone": [{"name": "b", "parent": "c"}]}]})", "armature a: bone b: no earlier bone 'c'"},
        {R"({"armature": [{"name": "a", "slot": [{"name": "s"}]}]})", "armature a: slot s: no bone 's'"},
        {R"({"armature": [{"bone": [{"name": "b"}], "animation": [{"name": "1", "bone": {"b": {"turn": [[0]]}}}]}]})", "animation 1: b.turn"},
        {R"({"armature": [{"bone": [{"name": "b"}], "animation": [{"name": "1", "bone": {"b": {"turn": [3]}}}]}]})", "animation 1: b.turn"},
        {R"({"armature": [{"bone": 7, "slot": "x", "animation": [{"name": "1", "length": "long"}]}]})", "animation 1"},
    };
    for (auto& c : cases) {
        try {
            SkeletonData::Parse(c.json);
            ADD_FAILURE() << "was taken: " << c.json;
        } catch (const std::exception& e) {
            // The reason may stand anywhere in the message, so wording around it can change, but
            // the armature, bone or animation it names must be there.
            EXPECT_NE(std::string(e.what()).find(c.reason), std::string::npos) << e.what();
        }
    }
}

TEST(Figures, ArePaintedOnlyWhereTheyShow) {
    auto atlas = Atlas::FromSvg(R"---(<svg xmlns="http://www.w3.org/2000/svg" width="200" height="200">
        <clipPath id="window"><rect width="100" height="50"/></clipPath>
        <g id="train" clip-path="url(#window)"><rect width="6000" height="50"/></g></svg>)---");
    // The rectangle is 6000 wide and its clip path 100. The piece must have the size of what
    // shows, give or take a few pixels at the edge.
    EXPECT_NEAR(atlas->Find("train")->size.x, 100, 3);
}

TEST(Figures, FindAllTheirPiecesInTheirDrawing) {
    const std::pair<const char*, std::vector<const char*>> folders[] = {
        {"figures", {"idle", "greet", "point", "cheer", "sad", "walk", "talk"}}, {"props", {}}};
    for (auto& [folder, animations] : folders) {
        for (auto& data : LoadAll<SkeletonData>(folder)) {
            // Skeleton and atlas are found under the same path. A missing atlas ends the whole
            // test, since all that follows reads from it.
            auto atlas = Load<Atlas>(data->path);
            ASSERT_TRUE(atlas) << data->path;
            auto& armature = data->armatures.front();
            for (auto& slot : armature.slots)
                for (auto& display : slot.displays) EXPECT_TRUE(atlas->Find(display)) << data->path << ": " << display;
            EXPECT_FALSE(armature.animations.empty()) << data->path;
            for (auto* name : animations) EXPECT_TRUE(armature.Find(name)) << data->path << ": " << name;
            // Writing an atlas as JSON and reading it back over the same texture must keep a
            // piece's centre and place, apart from rounding.
            auto again = Atlas::FromJson(atlas->ToJson(), atlas->GetTexture());
            auto& piece = atlas->Pieces().front();
            EXPECT_NEAR(again->Find(piece.name)->center->y, piece.center->y, 0.1f);
            EXPECT_NEAR(again->Find(piece.name)->uv.y, piece.uv.y, 1e-4f);
        }
    }
}

}  // namespace
