/*
 * Exercises the small helpers of the interface one by one: state machine, scene-end callbacks,
 * shuffling, sound, canvas sizes, scrolling and drawn shapes. Callbacks and states append to the
 * fixture's string `told`, and the tests compare the whole text, which checks order and number of
 * calls at once. Told() also empties that string, so each comparison covers just what happened
 * since the last one.
 */
#include <gtest/gtest.h>

#include "../engine/ui_fixture.h"
#include "engine/audio/audio_source.h"
#include "engine/gfx/camera.h"
#include "engine/gfx/screen.h"
#include "engine/run/window.h"
#include "engine/ui/text.h"
#include "ui/boxes/closing.h"
#include "ui/fitting/canvas_fixed.h"
#include "ui/tools/fsm_machine.h"
#include "ui/tools/music_manager.h"
#include "ui/tools/scene_end.h"
#include "ui/tools/small_tools.h"
#include "ui/views/view_helpers.h"

namespace {

class Tools : public OnCanvas {};

TEST_F(Tools, StatesChangeInOrder) {
    struct Named : FSMState {
        std::string name, *told;
        Named(FSMMachine& m, std::string name, std::string* told) : FSMState(m), name(std::move(name)), told(told) {}
        void Enter() override { *told += "+" + name; }
        void Exit() override { *told += "-" + name; }
        void Update() override { *told += "." + name; }
    };
    // Adds nothing to Named but a type of its own, so that a request for Other fails while a Named
    // is current.
    struct Other : Named {
        using Named::Named;
    };
    FSMMachine machine;
    machine.AddState("a", std::make_shared<Named>(machine, "a", &told));
    // A name that is taken keeps its first state: the expected text has "+a" and not "+second".
    machine.AddState("a", std::make_shared<Named>(machine, "second", &told));
    machine.AddState("b", std::make_shared<Named>(machine, "b", &told));
    // Before SetIdle the machine hasn't started, so this change and the update after it leave no
    // trace.
    machine.ChangeState("b");
    machine.Update();
    EXPECT_EQ(Told(), "");
    machine.SetIdle("a");
    machine.Update();
    machine.ChangeState("b");
    machine.ChangeState("b");
    machine.ChangeState("c");
    // In pieces: "+a" from the idle state, ".a" from the update, "-a+b" from the first change,
    // "-b+b" because changing to the current state leaves and enters it again. The unknown "c"
    // adds nothing, and b stays current.
    EXPECT_EQ(Told(), "+a.a-a+b-b+b");
    EXPECT_EQ(machine.UnSafeReference<Named>()->name, "b");
    EXPECT_THROW(machine.UnSafeReference<Other>(), std::bad_cast);
}

TEST_F(Tools, TheEndOfASceneIsAnnounced) {
    DestroyDelegate::CreateDelegate([this] { told += "1"; });
    DestroyDelegate::CreateDelegate([this] { told += "2"; });
    World::UnloadScene();
    EXPECT_EQ(Told(), "12");
    DestroyDelegate::CreateDelegate([this] { told += "3"; });
    DestroyDelegate::CleanDelegate();
    World::UnloadScene();
    EXPECT_EQ(Told(), "");
}

TEST_F(Tools, ShufflingMovesEveryNumber) {
    EXPECT_EQ(DataHelper::GetRandomArray(0), std::vector<int>());
    // A single number has nowhere to move, so it is the exception to the rule checked below.
    EXPECT_EQ(DataHelper::GetRandomArray(1), std::vector{1});
    // Only 265 of the 720 orders of six numbers move them all, about 37%. A plain shuffle would
    // hardly get through 50 rounds.
    for (int round = 0; round < 50; ++round) {
        auto numbers = DataHelper::GetRandomArray(6);
        for (int i = 0; i < 6; ++i) EXPECT_NE(numbers[size_t(i)], i + 1);
        // Sorting destroys the order, so it comes after the check of positions. It shows that no
        // number is lost or doubled.
        std::ranges::sort(numbers);
        EXPECT_EQ(numbers, (std::vector{1, 2, 3, 4, 5, 6}));
    }
}

TEST_F(Tools, AMissingClipLeavesTheSoundAsItIs) {
    auto* source = NewObject("Speaker")->Add<AudioSource>();
    auto clip = Make<AudioClip>();
    MusicManager::Play3(clip, source, true, false, [this] { told += "begun;"; });
    // This call passes false for looping and a callback of its own; neither may have an effect
    // when the clip can't be loaded.
    MusicManager::Play2("Audios/none_1", source, false, false, [this] { told += "?"; });
    EXPECT_EQ(Told(), "begun;");
    EXPECT_EQ(source->clip, clip);
    EXPECT_TRUE(source->loop);
    EXPECT_FALSE(MusicManager::current);
}

TEST_F(Tools, AHintDisappearsByItself) {
    auto* tip = Element("Tip", {0, 0}, {10, 10})->Add<DialogSkipTip>();
    tip->actionClose = [this] { told += "closed;"; };
    // The hint must last 115 steps and be gone after 125, so it lives for about two seconds at 60
    // steps a second.
    Step(115);
    EXPECT_EQ(Told(), "");
    Step(10);
    EXPECT_EQ(Told(), "closed;");
    EXPECT_EQ(Find("Canvas/Tip"), nullptr);
}

TEST_F(Tools, CanvasesGetTheSizeOfTheirDisplay) {
    struct {
        double aspect;
        // The sizes aren't simply 768 times the aspect: 2.16 would give 1658.88, not 1660. An
        // aspect without a size, like 2.22, leaves the area at 50 by 50, yet the component still
        // removes itself.
        Vec2 size;
    } cases[] = {{2.16, {1660, 768}}, {1.66, {1280, 768}}, {2, {1536, 768}}, {2.22, {50, 50}}};
    for (auto& c : cases) {
        auto* area = Element("Area", {0, 0}, {50, 50});
        area->Add<CanvasFixed>()->SetResolution(c.aspect);
        EXPECT_EQ(area->Size(), c.size);
        EXPECT_FALSE(area->Get<CanvasFixed>());
    }
    CanvasFixedUtil::SetResolution(canvas->object);
    EXPECT_NEAR(canvas->object->Size().x, 1366, 1);

    auto* fitted = canvas->object->Add<UICanvasFixed>();
    // Neither outcome below sets 0.5, so this value reveals whether a refused resolution left the
    // canvas alone.
    canvas->match = 0.5f;
    EXPECT_FALSE(fitted->Fixed(1024, 768));
    EXPECT_EQ(canvas->match, 0.5f);
    // 2048x1536 has the same 4:3 shape as the refused 1024x768, so the shape alone doesn't decide
    // whether Fixed accepts a resolution.
    for (auto [width, height, match] : {std::tuple{2048, 1536, 0.f}, {1920, 1080, 1.f}, {2400, 1080, 1.f}}) {
        EXPECT_TRUE(fitted->Fixed(width, height));
        EXPECT_EQ(canvas->match, match);
    }
}

TEST_F(Tools, ThingsAtTheEdgeMoveToTheEdgeOfAWiderScreen) {
    NewObject("Camera")->Add<Camera>();
    // How much further the edge is than on a 4:3 screen, where this is 0. At 16:9 it is 6.4 - 4.8
    // = 1.6, so 4 becomes 5.6 and -4 becomes -5.6. An x of 0 counts as left and becomes -1.6.
    float wider = 3.6f * Screen::Aspect() - 4.8f;
    for (float x : {4.f, 0.f, -4.f}) {
        auto* thing = NewObject("Thing");
        thing->SetPosition({x, 1, 5});
        ScreenFixedUtil::Fixed(thing);
        EXPECT_NEAR(thing->Position().x, x + (x > 0 ? wider : -wider), 1e-4f);
        EXPECT_NEAR(thing->Position().y, 1, 1e-4f);
        EXPECT_EQ(thing->Position().z, 0);
    }
}

TEST_F(Tools, AScrollViewGoesToAnItem) {
    auto* view = Element("View", {400, 300}, {300, 300});
    auto* content = view->NewChild("Content");
    content->SetRect({{0, 1}, {0, 1}, {0, 1}, {}, {300, 3000}});
    auto* scroll = view->Add<ScrollView>();
    scroll->content = content;
    auto* item = content->NewChild("Item");
    auto* guide = view->Add<ScrollViewNevigation>();
    guide->viewport = view;
    guide->content = content;
    Step();
    struct {
        float place, position;
    } cases[] = {{-1500, 0.5f}, {-2990, 0}, {-10, 1}};
    // The item's middle is at `place`, and the view centres on it. For -1500 the content moves
    // 1500 - 150 = 1350 of its 2700 units of play, hence 0.5. Near the ends it would move 2840 or
    // -140, which is limited to 0 and 1 as positions.
    for (auto& c : cases) {
        item->SetRect({{0, 1}, {0, 1}, {0, 0}, {100, c.place - 50}, {100, 100}});
        guide->Nevigate(item, 0.2f);
        // 14 steps are about 0.23 s, just longer than the movement of 0.2 s.
        Step(14);
        EXPECT_NEAR(scroll->VerticalPosition(), c.position, 1e-4f);
    }
}

TEST_F(Tools, ASectorEndsWithItsLastWholeSegment) {
    // The test reads drawn pixels, which takes a window, even a hidden one.
    if (!Window::IsOpen()) Window::Open({.visible = false});
    auto* disc = canvas->object->NewChild("Disc");
    disc->SetRect({.size = {200, 200}});
    disc->SetPosition({400, 300});
    auto* sector = disc->Add<CircleImageWidget>();
    auto isFilled = [](float degrees) {
        DrawScene();
        // A radius of 70 stays well inside the disc, whose radius is 100, so its edge can't affect
        // the result.
        Vec2 pixel = Vec2(400, 300) + Vec2(std::cos(Radians(degrees)), std::sin(Radians(degrees))) * 70;
        return Screen::Capture({std::floor(pixel.x), std::floor(pixel.y), 1, 1})->Pixel(0, 0) == kWhite;
    };
    EXPECT_TRUE(isFilled(350));
    sector->FillPercent = 0.5f;  // ten points on the rim, from 0° to 162°
    // The points are 18° apart, so 153° is the middle of the last segment, from 144° to 162°. 171°
    // is in the next one, which stays empty although half a circle would reach 180°.
    EXPECT_TRUE(isFilled(153));
    EXPECT_FALSE(isFilled(171));
}

TEST_F(Tools, PicturesAreSmallerAwayFromTheMiddle) {
    auto* area = Element("Area", {400, 300}, {484, 200});
    auto* item = Element("Item", {400, 300}, {100, 100}, area)->Add<ImageItem>();
    item->scrollRect = area;
    // The scale is 1.15 - distance / 50, so 50 units from the middle give 0.15. It stops falling
    // at a distance of 100, half the area's height.
    for (auto [y, scale] : {std::pair{300.f, 1.15f}, {350.f, 0.15f}, {400.f, -0.85f}, {900.f, -0.85f}}) {
        item->object->SetPosition({400, y});
        Step();
        EXPECT_NEAR(item->object->LocalScale().x, scale, 1e-4f) << y;
    }
}

TEST_F(Tools, SomethingOnTheCanvasFollowsTheWorld) {
    auto* camera = NewObject("Camera")->Add<Camera>();
    auto* follower = Element("Bubble", {0, 0}, {10, 10})->Add<follow>();
    follower->UI = follower->object;
    follower->UI_canvas = canvas;
    follower->target = NewObject("Fish");
    follower->target->SetPosition({2, -1});
    // The y of the offset counts downwards: -30 puts the follower 30 above the projected target.
    follower->offset = {0, -30};
    Step();
    EXPECT_NEAR(Distance(Vec2(follower->object->Position()), camera->WorldToScreen({2, -1}) + Vec2(0, 30)), 0, 0.01f);
}

}  // namespace
