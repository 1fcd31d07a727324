/*
 * Checks how paintings are read, coloured, kept and led through their scenes, from the bare mask
 * parser up to whole scenes. The canvas tests pack a mask into a bundle in memory, hang a picture
 * into a drawer manager and stroke it by direct calls or by fed pointer events; a callback on the
 * manager counts how often it reports a finished step. The scene tests open a scene, mostly drive
 * it with story steps, and then look at positions, coins, files or animations. Preferences and
 * level numbers that a scene depends on are set before it is opened.
 */
#include <gtest/gtest.h>

#include "../../shell/host_fixture.h"
#include "account/membership.h"
#include "content/module_catalogues.h"
#include "courses/english/cards/english_paint_list_ui.h"
#include "courses/english/painting/course_script.h"
#include "courses/english/painting/json_deserialize.h"
#include "courses/english/painting/main_activity.h"
#include "courses/english/painting/painting_canvas.h"
#include "courses/english/painting/scene_parts.h"
#include "engine/gfx/camera.h"
#include "engine/gfx/sprite_view.h"
#include "engine/input/input.h"
#include "engine/io/files.h"
#include "engine/physics/collider.h"
#include "engine/run/story_step.h"
#include "engine/run/window.h"
#include "engine/scene/scene_list.h"
#include "engine/skeleton/armature_view.h"
#include "engine/ui/button.h"
#include "hotfix/bundle_cache.h"
#include "progress/rewards/gold_behaviour.h"

namespace {

// Needs no fields, as the tests ask for columns by name and not through this type.
struct Points {};
using Mask = JsonDeserialize<Points>;
constexpr auto kList = JsonDeserializeType::Type::List, kWhole = JsonDeserializeType::Type::Integer;

TEST(PaintingMask, IsTakenApartByColumns) {
    // Each key goes with the type at the same place: matrix is a list, size a whole number.
    // GetListToInt gathers one field from every entry, so x gives 3 and 5 although the second
    // entry names y first and writes its x as text.
    Mask mask(R"({"matrix": [{"x": 3, "y": 4}, {"y": -6, "x": "5"}], "size": 7})", {"matrix", "size"}, {kList, kWhole});
    EXPECT_EQ(mask.Count("matrix"), 2);
    EXPECT_EQ(mask.GetListToInt("x"), (std::vector{3, 5}));
    EXPECT_EQ(mask.GetListToInt("y"), (std::vector{4, -6}));
    EXPECT_EQ(mask.Integer["size"], 7);
    EXPECT_TRUE(mask.GetListToInt("z").empty());

    // Refused are text that holds no object, a missing key, a value that is no list and a list
    // whose entries are no objects. The constructor itself has to throw, as nothing is asked of
    // the mask afterwards.
    for (auto* bad : {"", "[]", "{}", R"({"matrix": 3})", R"({"matrix": [3]})"}) EXPECT_ANY_THROW(Mask(bad, {"matrix"}, {kList})) << bad;
    EXPECT_ANY_THROW(Mask(R"({"matrix": []})", {"matrix", "matrix"}, {kList, kList}));
    // Columns are asked for without naming their list, so two lists may not both have an x.
    EXPECT_ANY_THROW(Mask(R"({"a": [{"x": 1}], "b": [{"x": 1}]})", {"a", "b"}, {kList, kList}));
    // A fraction must not be cut down to 1. The throw may come from the constructor or from the
    // call after it; the check accepts either.
    EXPECT_ANY_THROW(Mask(R"({"matrix": [{"x": 1.5}]})", {"matrix"}, {kList}).GetListToInt("x"));
    EXPECT_ANY_THROW(Mask(R"({"matrix": []})", {"matrix"}, {kList}).Count("matrix"));
}

// A canvas of 100 × 100 pixels whose left half can be painted. Its mask has ten points there, one in the empty half, and one
// far away.
class Colouring : public WithHost {
protected:
    // The pack holds a single mask, named canvas, so a canvas of that name gets it and one of
    // another name has none. Ten of its points stand at x 20 and y 5, 15 and so on up to 95; the
    // one at 500, 500 lies outside the picture.
    PaintingCanvas* NewCanvas(const std::string& name) {
        std::string points = R"({"x": 500, "y": 500})";
        for (int i = 0; i < 10; ++i) points += R"(, {"x": 20, "y": )" + std::to_string(5 + 10 * i) + "}";
        bundle = Bundle::FromBytes(PackedFiles::Pack({{"cat/Json/canvas.json", R"({"matrix": [)" + points + "]}"}}), "cat");
        AssetBundleManager::getInstance().assetBundle = bundle;
        manager = NewObject("manage")->Add<DrawerManager>();
        manager->folder = "cat";
        manager->lastStepDone.Add([this] { ++done; });

        auto picture = Make<Texture>(100, 100);
        for (int i = 0; i < 100 * 100; ++i) picture->SetPixel(i % 100, i / 100, i % 100 < 50 ? kWhite : kClear);
        // The object sleeps until its sprite and canvas are both in place, so that the canvas
        // finds its picture when it wakes.
        auto* object = World::NewSleeping(name, nullptr);
        object->Add<SpriteView>()->sprite = Make<Sprite>(picture);
        auto* canvas = object->Add<PaintingCanvas>();
        World::Wake(*object);
        manager->AddDraws("1", object);
        Step(5);
        return canvas;
    }
    void TearDown() override {
        // The manager of bundles is shared by the whole program. Without this the next test would
        // still find the pack of this one.
        AssetBundleManager::getInstance().assetBundle = nullptr;
        WithHost::TearDown();
    }
    // Turns pixels into world places: 100 pixels are one unit and pixel 50 is the middle, so (20,
    // 5) becomes (-0.3, -0.45).
    static Vec2 World(float x, float y) { return {(x - 50) / 100, (y - 50) / 100}; }
    static void Stroke(PaintingCanvas& canvas, float low, float high) {
        canvas.PenBrush(World(20, low));
        canvas.PenBrush(World(20, high));
        canvas.LiftBrush();
    }

    Shared<Bundle> bundle;
    Ref<DrawerManager> manager;
    int done = 0;
};

// The first stroke covers the points at 5, 15, 25 and 35, four of the ten, which is too few. The
// second adds 45, and five are enough, so the point outside the picture can't count: five of
// eleven would be less than half. Rubbing out the point at 5 leaves four again, and no second
// report may follow.
TEST_F(Colouring, IsDoneWhenHalfOfItIsColouredAndNotWhenThatIsRubbedOut) {
    auto* canvas = NewCanvas("canvas");
    canvas->Pen_Width = 3;
    Stroke(*canvas, 5, 35);
    canvas->ExecuteAsync();
    EXPECT_EQ(done, 0);
    Stroke(*canvas, 35, 45);
    canvas->ExecuteAsync();
    EXPECT_EQ(done, 1);
    manager->SetColorForCurrentDrawable(kNoPaint);
    Stroke(*canvas, 5, 5);
    canvas->ExecuteAsync();
    EXPECT_EQ(done, 1);
}

TEST_F(Colouring, AStrokeEndsWhereverTheFingerLifts) {
    auto* canvas = NewCanvas("canvas");
    canvas->Pen_Width = 3;
    auto* paper = NewObject("TouchArea");
    paper->SetLayer(8);
    // One unit is as wide as the 100 pixels of the picture, so the paper covers it exactly and y
    // 300 lies beside it.
    paper->Add<BoxCollider>()->size = {1, 1};
    auto point = [](InputEvent::What what, float x, float y) {
        Input::Feed({what, Camera::Main()->WorldToScreen(World(x, y))});
        Step(2);
    };
    using What = InputEvent::What;
    point(What::PointerDown, 20, 5);
    point(What::PointerMove, 20, 95);
    point(What::PointerMove, 20, 300);
    EXPECT_EQ(done, 0);
    point(What::PointerUp, 20, 300);
    EXPECT_EQ(done, 1) << "beside the paper";
    point(What::PointerDown, 45, 5);
    point(What::PointerUp, 45, 5);
    // A line from the last painted place (20, 95) to the new one (45, 5) would pass its middle at
    // about (32, 50). The first stroke is only a few pixels wide around x 20 and can't have
    // coloured that pixel itself.
    EXPECT_LT(canvas->Picture()->Pixel(32, 50).a, 1) << "no line leads from the last stroke to the next";
}

TEST_F(Colouring, SticksOnlyToThePictureAndLeavesThePackAsItIs) {
    auto* canvas = NewCanvas("canvas");
    canvas->PenBrush(World(45, 50));
    int coloured = 0;
    // Counting opaque pixels works because the canvas shows its picture as not opaque until it is
    // painted, though the sprite it was given is white.
    for (int i = 0; i < 100 * 100; ++i) coloured += canvas->Picture()->Pixel(i % 100, i / 100).a == 1;
    EXPECT_EQ(coloured, 15 * 21);  // the brush reaches from 35 to 55, the picture to 49
}

// The pack has no mask of this name, so there are no points to count. An untouched canvas must
// still not pass as done.
TEST_F(Colouring, WithoutAMaskIsDoneWithItsFirstStroke) {
    auto* canvas = NewCanvas("another");
    canvas->ExecuteAsync();
    EXPECT_EQ(done, 0);
    Stroke(*canvas, 5, 10);
    canvas->ExecuteAsync();
    EXPECT_EQ(done, 1);
}

TEST(PaintingNames, AreReadableAgain) {
    auto hidden = EncryptKey::Encrypt("canvas 1");
    EXPECT_NE(hidden, "canvas 1");
    EXPECT_EQ(EncryptKey::DeEncrypt(hidden), "canvas 1");
}

// Events written as in scenes made elsewhere.
class PaintingScenes : public WithHost {};

TEST_F(PaintingScenes, MoveThingsByTheirMarks) {
    const char* scene = R"xml(<Scene>
      <Object name="activity" active="false"><MainActivity><move_obj><item sceneObject="@/one" positon="3 1" marks="one"/>
        <item sceneObject="@/two" positon="4 2" scale="2 2 1" marks="two"/></move_obj></MainActivity></Object>
      <Object name="one"/><Object name="two"/>
      <Object name="tool" at="1 0"><Draw.AutoHide auto="false" hide_time="0.1" hide_cost_time="0.1"/></Object>
      <Object name="go"><Button onClick="@/activity:MainActivity.PictureEvent(two)"/></Object></Scene>)xml";
    // The fixture's address marks the scene as its own, which lets RemoveAllOf take it out again
    // at the end, before other tests look at the list.
    SceneList::Add({"others", "others.xml", [=] { return scene; }, LoadAsset, this});
    EXPECT_EQ(CheckSceneText("others.xml", scene, LoadAsset), std::vector<std::string>());
    Open("others");
    Find("go")->Get<Button>()->onClick();
    // Long enough for the move to end. The tool would have hidden after 0.1 s if auto were not
    // false, so its place shows that it really waits.
    StepFor(1.2);
    EXPECT_EQ(Vec2(Find("two")->Position()), Vec2(4, 2));
    EXPECT_EQ(Vec2(Find("one")->Position()), Vec2());
    EXPECT_EQ(Find("tool")->Position().x, 1) << "it waits to be told";
    SceneList::RemoveAllOf(this);
}

TEST_F(PaintingScenes, AreColouredToTheirEnd) {
    if (!Window::IsOpen()) Window::Open({.visible = false});
    Enter(AppType::English);
    Preferences::SetInt("paint_course", 1);
    Open("samples/PaintingByHand");
    // Taken before anything is painted, so it is the sum that one finished painting must lead to.
    // It is compared twice: right after the finish, and at the very end, where a second payment
    // would show.
    int coins = Membership::Instance().Gold() + GoldBehaviour::CoinsFor(AddGoldType::Exam);
    for (auto* step : {"pass 2 s", "drag 600,360 620,360", "pass 1.3 s", "colour", "tap next", "pass 2 s", "colour", "tap finish"}) PlayStoryStep(step);
    EXPECT_EQ(Membership::Instance().Gold(), coins) << "the child may leave now";
    for (auto* step : {"pass 3 s", "tap last_tap", "pass 0.2 s"}) PlayStoryStep(step);
    EXPECT_EQ(Find("word")->Position().x, 0) << "what it is called";
    EXPECT_EQ(Find("figure")->Position().x, 0);
    PlayStoryStep("wait Pig");
    EXPECT_EQ(Membership::Instance().Gold(), coins);
}

TEST_F(PaintingScenes, AreKeptThoughSomebodyClosesTheWindowAtTheirEnd) {
    if (!Window::IsOpen()) Window::Open({.visible = false});
    Enter(AppType::English);
    Preferences::SetInt("paint_course", 1);
    EnglishPaintSceneHelper::LevelId = 3;
    Open("samples/PaintingByHand");
    for (auto* step : {"pass 2 s", "drag 600,360 620,360", "pass 1.3 s", "colour", "tap next", "pass 2 s", "colour", "tap finish"}) PlayStoryStep(step);
    // Quit only asks for the end. The steps that follow give the scene time to write its picture,
    // and the loop ends once the window is willing to close.
    for (Window::Quit(); !Window::WantsToClose();) Step();
    Settle();
    auto file = ReadFile(EnglishPaintResService::getInstance().GetModulePath() + "CategoryPic/3/paint.png");
    // A file that is missing or can't be read ends as a null picture, which the assertion below
    // catches before any pixel is asked for.
    auto picture = Texture::Decode(file.ValueOr("")).ValueOr(nullptr);
    ASSERT_TRUE(picture);
    int painted = 0;
    for (int i = 0; i < picture->Width() * picture->Height(); ++i) painted += picture->Pixel(i % picture->Width(), i / picture->Width()).a > 0.5f;
    EXPECT_GT(painted, 500);
}

TEST_F(PaintingScenes, MayStopTheirFigureWhichGoesOnStanding) {
    Enter(AppType::English);
    Open("samples/PaintingByHand");
    EXPECT_EQ(NewObject("states")->Add<Draw::JsonStateHolder>()->GetState(), std::vector<std::string>{""}) << "none are named";
    auto* figure = Find("figure")->Need<ArmatureView>();
    // Stopping must not freeze the figure: three seconds later it still plays, now the animation
    // "2".
    FindComponent<MainActivity>(true)->ChangeSkeletonStatus(false);
    StepFor(3);
    EXPECT_EQ(figure->LastAnimation(), "2");
    EXPECT_TRUE(figure->IsPlaying());
}

TEST_F(PaintingScenes, PointAtTheButtonsInTheFirstPaintingOnly) {
    for (bool isFirst : {true, false}) {
        // The preference is 0 in the first round and 1 in the second. It has to be set before the
        // scene opens, and each round opens the scene anew.
        Preferences::SetInt("paint_course", !isFirst);
        Enter(AppType::English);
        Open("samples/PaintingByHand");
        CourseScript::Instance()->TalkNextStep();
        EXPECT_EQ(Find("pos3/hint")->IsActive(), isFirst);
        CourseScript::Instance()->EndTalk();
        EXPECT_FALSE(Find("pos3/hint")->IsActive());
    }
}

}  // namespace
