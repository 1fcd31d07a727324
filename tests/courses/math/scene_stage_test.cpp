/*
 * Plays a six-question test the way a child would, with taps and drags written as story steps, and
 * reads the outcome from MathGameManager. The fixture builds the questions and the speaking figure
 * as a bundle in memory, opens the scene and lets three seconds pass, so a test begins at the
 * first question. One test answers the whole pack and checks score and review, another checks the
 * mode in which a wrong answer is asked again, and the last fills a ListView by hand.
 */
#include "../../account/family.h"
#include "courses/math/tests/exam_scene_helper.h"
#include "courses/math/tests/math_game_manager.h"
#include "courses/math/tests/scene_helpers.h"
#include "courses/math/tests/scene_stage.h"
#include "engine/run/story_step.h"
#include "engine/run/window.h"
#include "engine/scene/packed_files.h"
#include "engine/ui/canvas.h"
#include "engine/ui/drop_down.h"
#include "hotfix/bundle_cache.h"
#include "progress/stores/math_study_progress_service.h"
#include "ui/contacts/contact_events.h"

namespace {

// The test of a pack that brings its own stage, and a child that plays it with one finger.
class TestsMadeElsewhere : public Family {
protected:
    void SetUp() override {
        if (!Window::IsOpen()) Window::Open({.visible = false});
        Family::SetUp();
        Enter(AppType::Math);
        // Bundle and LevelId are set before Open, so that they are in place when the scene loads.
        // The six texts are what the counter 1/6 is checked against.
        AssetBundleManager::getInstance().assetBundle = Bundle::FromBytes(
            PackedFiles::Pack({{"Json/7/question.json", R"({"questions":[{"text":"duck"},{"text":"up"},{"text":"fruit"},{"text":"pairs"},
                                                        {"text":"sides"},{"text":"cat"}]})"},
                               {"MathTest/audio_object.xml", R"(<Object at="-4 -2.8"><Object name="figure" scale="0.4">
                                   <ArmatureView data="figures/die"><names><item name="1" shows="idle"/><item name="2" shows="talk"/></names></ArmatureView>
                                   <BoxCollider dimension="Solid" size="3 3"/></Object></Object>)"}}),
            "levelresources");
        ExamSceneHelper::LevelId = 3;
        Open("samples/MathTest");
        PlayFor(3);
    }
    void TearDown() override {
        // Bundle and level id are shared by the whole program; left as they are, they would reach
        // the tests that run afterwards.
        AssetBundleManager::getInstance().assetBundle = nullptr;
        ExamSceneHelper::LevelId = 0;
        Family::TearDown();
    }
    static void Do(const std::string& steps) {
        // Steps are parted by a semicolon and one space. Without the space, two steps would reach
        // PlayStoryStep as one.
        for (auto& step : Split(steps, "; ")) PlayStoryStep(step);
    }
    static void Submit() { Do("pass 0.7 s; tap submit; pass 3 s"); }
    static MathGameManager& Test() { return *MathGameManager::ProxyFace; }
};

TEST_F(TestsMadeElsewhere, ArePlayedToTheirEnd) {
    EXPECT_TRUE(Shows("duck") && Shows("1/6"));
    Do("tap submit; pass 3 s");
    EXPECT_EQ(Test().step, 0) << "nothing was chosen";
    // The later tap replaces the earlier choice: object_1 is the right answer, and this question
    // is counted as right at the end.
    Do("tap Two/object_2; pass 0.5 s; tap Two/object_1; tap figure");
    EXPECT_FALSE(Test().IsAsking()) << "it asks once more";
    // At most 20 taps 0.2 s apart, so the figure gets about 4 s to finish speaking while it is
    // being tapped.
    for (int i = 0; i < 20 && !Test().IsAsking(); ++i) Do("tap figure; pass 0.2 s");
    EXPECT_TRUE(Test().IsAsking()) << "who taps on while it speaks doesn't hold it up";
    Submit();
    Do("tap UpAndDown/object_1");
    Submit();
    Do("tap Several/object_1");  // and not the banana
    Submit();

    // Lines start at names with an underscore and end at names with a hyphen. The third is let go
    // at "back", so the answer is incomplete and submit leaves the step at 3.
    Do("drag Lines/object_1 Lines/object-1; drag Lines/object_2 Lines/object-3; drag Lines/object_3 back");
    Do("tap submit; pass 3 s");
    EXPECT_EQ(Test().step, 3) << "a line that ends nowhere is none";
    // object_2 was joined to object-3 before. Its new line has to take the place of the old one
    // for this answer to count.
    Do("drag Lines/object_3 Lines/object-3; drag Lines/object_2 Lines/object-2");
    Submit();

    Destroy(Find("object_a1")->Need<MathTest::TriggerListener>());
    Find("object_a1")->Add<UniversalTriggerListener>();  // scenes may use this one as well
    // The thing goes right first and then left, where it belongs, so the side it was moved to last
    // is the one that counts.
    Do("drag object_a1 right; pass 1 s; drag object_a1 left; pass 1 s");
    for (auto* thing : {"object_b2 right", "object_c1 left", "object_d2 right", "object_e1 left", "object_f2 right"})
        Do(std::string("drag ") + thing + "; pass 1 s");
    Submit();

    EXPECT_EQ(Find("Two/object_1")->LocalScale(), Find("Two/object_2")->LocalScale()) << "nothing is left of the first question";
    Do("tap Two/object_1");
    Submit();

    std::vector<bool> right;
    for (auto& data : Test().examDatas) right.push_back(data.value);
    // The one false is the third question, where one thing was chosen out of several. Five of six
    // is 83.3 percent, shown and stored as 83.
    EXPECT_EQ(right, (std::vector{true, true, false, true, true, true}));
    EXPECT_TRUE(Shows("83"));
    EXPECT_EQ(MathStudyProgressService::getInstance().GetProgress(3)->Exam, 83);
    Do("tap wrong; expect text 错误1/1; expect review/Canvas/Records/question_3; expect gone review/Canvas/Records/question_1");
    Do("tap to_over; pass 0.5 s; expect text 83; tap wrong");
}

TEST_F(TestsMadeElsewhere, AskAgainWhereSomebodyTriesThemOut) {
    auto* modes = NewObject("Canvas")->Add<engine::Canvas>()->object->NewChild("modes")->Add<DropDown>();
    modes->options = {"again", "on"};
    modes->object->Add<TestMode>();
    Step(2);
    // Index 1 is "on" and index 0 is "again". With "again", a wrong answer leaves the step where
    // it is.
    modes->SetValue(1);
    EXPECT_FALSE(Test().test_mode);
    modes->SetValue(0);
    Do("tap Two/object_2");
    Submit();
    EXPECT_EQ(Test().step, 0);
    Do("tap submit; pass 3 s");
    EXPECT_EQ(Test().step, 0) << "the same answer has to be given again";
    Do("tap Two/object_1");
    Submit();
    EXPECT_EQ(Test().step, 1);
    // The wrong try before doesn't spoil the result; the answer that led on is what is kept.
    EXPECT_TRUE(Test().examDatas[0].value);
}

TEST_F(TestsMadeElsewhere, FillTheirLists) {
    auto* canvas = NewObject("Canvas")->Add<engine::Canvas>()->object;
    // The object sleeps until its fields are set, so the list doesn't wake with half of them
    // missing.
    auto* object = World::NewSleeping("list", canvas);
    auto* list = object->Add<MathTest::ListView>();
    list->vertical = true;
    list->scrollbar = canvas->NewChild("bar")->Add<ScrollBar>();
    list->scrollbar->object->SetSize({20, 300});
    list->handle = canvas->NewChild("handle");
    list->content = canvas->NewChild("content");
    list->item = canvas->NewChild("row");
    World::Wake(*object);
    list->InitData(3, 10);
    list->scrollbar->SetValue(1);
    Step(2);
    // Three rows of 100 with a gap of 10 after each make 3 * 110 = 330.
    EXPECT_EQ(list->content->Size().y, 330);
    ASSERT_EQ(list->content->ChildCount(), 3);
    EXPECT_EQ(list->content->Child(2)->name, "row3");
    // Rows hang down from the upper edge at 330 / 2 = 165, so the third is at 165 - 220 = -55.
    // Their names count from 1.
    EXPECT_EQ(list->content->Child(2)->AnchoredPosition(), Vec2(0, 165 - 2 * 110));
    // The bar is 300 high and its value is 1, which puts the handle half of that above the middle.
    EXPECT_EQ(list->handle->AnchoredPosition(), Vec2(0, 150));
    list->Dispose();
    EXPECT_EQ(list->content->ChildCount(), 0);
}

}  // namespace
