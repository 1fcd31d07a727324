/*
 * Draws small scenes with a camera or paints into render targets, and compares pixels read back
 * with expected colours. The first tests place sprites, clip areas, canvases, lights, lines and
 * meshes and look at single points of the world. Several check that a redraw touches only what has
 * changed and still gives the same picture as drawing everything anew. The painting tests leave
 * the scene mostly aside and blend textures straight into a target, and the last one decodes
 * picture files. The window and its picture outlive a single test, so settings made on them have
 * to be put back.
 */
#include <gtest/gtest.h>

#include "engine/gfx/camera.h"
#include "engine/gfx/line_view.h"
#include "engine/gfx/mesh_view.h"
#include "engine/gfx/particles.h"
#include "engine/gfx/screen.h"
#include "engine/gfx/spot_light.h"
#include "engine/gfx/sprite_view.h"
#include "engine/io/files.h"
#include "engine/prelude.h"
#include "engine/run/window.h"
#include "engine/ui/canvas.h"
#include "play.h"

namespace {

constexpr Color kRed{1, 0, 0, 1}, kGreen{0, 1, 0, 1}, kBlue{0, 0, 1, 1};

// At 100 pixels a side, a sprite of this texture is one unit wide in the world.
Shared<Texture> Plain(Color color, int size = 100) {
    auto texture = Make<Texture>(size, size);
    texture->Fill(color);
    return texture;
}

std::string Describe(Color c) {
    char text[60];
    std::snprintf(text, sizeof text, "(%.2f %.2f %.2f %.2f)", c.r, c.g, c.b, c.a);
    return text;
}
// Allows 0.02 per channel, about 5 steps of 255, for rounding in the graphics card and in 8 bit
// pixels. Exact equality would fail on blended colours.
testing::AssertionResult IsLike(Color is, Color wanted) {
    Color off = is - wanted;
    for (float f : {off.r, off.g, off.b, off.a})
        if (std::abs(f) > 0.02f) return testing::AssertionFailure() << Describe(is) << " instead of " << Describe(wanted);
    return testing::AssertionSuccess();
}

// A fixed alpha of one half, so that nesting shows as a product.
class GroupForTest : public AlphaGroup {
public:
    float GroupAlpha() const override { return 0.5f; }
};

}  // namespace
SC_CLASS(GroupForTest, AlphaGroup)

// A screen with a camera that sees 7.2 units in height, so that a unit is a hundredth of the reference screen.
class Drawing : public testing::Test {
protected:
    void SetUp() override {
        // The window is opened by the first test that needs it and then stays, while each test
        // gets a camera and a scene of its own.
        if (!Window::IsOpen()) Window::Open({.visible = false});
        camera = NewObject("Camera")->Add<Camera>();
    }
    void TearDown() override { World::UnloadScene(); }

    // Gives the sprite a texture nobody else uses, so painting on one square leaves the others as
    // they are. The scene owns the view, and the pointer is good until the scene is unloaded.
    SpriteView* Square(Color color, Vec3 at, SceneObject* parent = nullptr) {
        auto* view = NewObject("Square", parent)->Add<SpriteView>();
        view->object->SetLocalPosition(at);
        view->sprite = Make<Sprite>(Plain(color));
        return view;
    }
    // Draws first, so changes made just before the call are in the result. The position is rounded
    // down to a whole pixel, and a single pixel is read.
    Color At(Vec2 world) {
        DrawScene();
        Vec2 pixel = camera->WorldToScreen(world);
        return Screen::Capture({std::floor(pixel.x), std::floor(pixel.y), 1, 1})->Pixel(0, 0);
    }
    Camera* camera = nullptr;
};

TEST_F(Drawing, OrderIsLayerThenOrderThenDepthThenScene) {
    struct Case {
        const char* what;
        // Holds layer, order and z, where a smaller z is nearer to the camera.
        SortKey red, blue;  // red comes first in the scene
        Color top;
    } cases[] = {
        {"later in the scene", {0, 0, 0}, {0, 0, 0}, kBlue},
        {"nearer", {0, 0, -1}, {0, 0, 0}, kRed},
        {"order before depth", {0, 1, 5}, {0, 0, 0}, kRed},
        {"layer before order", {0, 9, 0}, {1, 0, 0}, kBlue},
    };
    auto *red = Square(kRed, {}), *blue = Square(kBlue, {});
    for (auto& c : cases) {
        auto place = [](SpriteView* view, SortKey key) {
            view->sortingLayer = key.layer;
            view->sortingOrder = key.order;
            view->object->SetLocalPosition({0, 0, key.z});
        };
        place(red, c.red);
        place(blue, c.blue);
        EXPECT_TRUE(IsLike(At({0, 0}), c.top)) << c.what;
    }
}

TEST_F(Drawing, ATurnedAreaClipsWhatIsBelowItAndAnInnerOneClipsFurther) {
    auto* area = NewObject("Area");
    area->SetRect({.size = {2, 1}});
    area->SetLocalAngles({0, 0, 30});
    area->Add<ClipArea>();
    // Five units wide, more than the area in every direction, so that the clipping alone decides
    // where red ends.
    Square(kRed, {}, area)->object->SetLocalScale(5);
    auto* inner = NewObject("Inner", area);
    // Spans 0 to 1 across and 1.5 up and down in the area's own coordinates. The point (0.95,
    // 0.45) is in both areas, while (0.95, 0.55) is above the outer one's edge at 0.5.
    inner->SetRect({.position = {0.5f, 0}, .size = {1, 3}});
    inner->Add<ClipArea>();
    Square(kGreen, {}, inner)->object->SetLocalScale(5);
    auto inArea = [&](Vec2 local) { return At(area->ToWorld(local)); };
    EXPECT_TRUE(IsLike(inArea({-0.95f, 0.45f}), kRed));
    EXPECT_TRUE(IsLike(inArea({0.95f, 0.45f}), kGreen));
    EXPECT_TRUE(IsLike(inArea({0.95f, 0.55f}), kBlack)) << "the inner area is taller, but lies in the outer one";
    EXPECT_TRUE(IsLike(inArea({-1.05f, 0}), kBlack));
}

TEST_F(Drawing, GroupsFadeWhatIsOnAndBelowThem) {
    auto* group = NewObject("Group");
    group->Add<GroupForTest>();
    Square(kRed, {}, NewObject("Inner group", group)->Add<GroupForTest>()->object);
    // Two nested groups of one half leave 0.5 * 0.5 = 0.25 of the red over black.
    EXPECT_TRUE(IsLike(At({0, 0}), {0.25f, 0, 0, 1}));
}

TEST_F(Drawing, CamerasDrawInOrderOfDepthWhatTheirLayersShow) {
    Square(kRed, {-1, 0})->object->SetLayer(1);
    Square(kGreen, {1, 0})->object->SetLayer(2);
    camera->background = kBlue;
    // Layers are a set of bits: this camera shows layer 1 and nothing else, the second one layer
    // 2.
    camera->layers = 1 << 1;
    auto* second = NewObject("Second")->Add<Camera>();
    second->layers = 1 << 2;
    second->depth = 1;
    // Otherwise the second camera, which draws later, would wipe out the red and the blue of the
    // first.
    second->clearsColor = false;
    EXPECT_TRUE(IsLike(At({-1, 0}), kRed));
    EXPECT_TRUE(IsLike(At({1, 0}), kGreen));
    EXPECT_TRUE(IsLike(At({0, 2}), kBlue));
    camera->SetEnabled(false);
    EXPECT_TRUE(IsLike(At({-1, 0}), kBlack)) << "a frame begins cleared, though the only camera doesn't clear";
    second->clearsColor = true;
    second->background = kRed;
    // Covers the left half of the screen, so its red background must not reach the point at x = 3.
    second->viewport = {0, 0, 0.5f, 1};
    EXPECT_TRUE(IsLike(At({-3, 0}), kRed));
    EXPECT_TRUE(IsLike(At({3, 0}), kBlack));
}

TEST_F(Drawing, AnOverlayLiesOnTopInPixelsAndACameraCanvasShowsOnlyThroughItsCamera) {
    auto* world = Square(kRed, {});
    // A high order in the world doesn't help against an overlay.
    world->sortingOrder = 100;
    world->object->SetLayer(1);
    auto* overlay = NewObject("Overlay")->Add<Canvas>();
    auto* onOverlay = Square(kGreen, {}, overlay->object);
    // Positions on an overlay are in pixels, so this is the middle of a 1280 by 720 screen. At 20
    // pixels wide, the green ends 0.1 units from the middle, and the point at 0.3 is still red.
    onOverlay->object->SetPosition({640, 360});
    onOverlay->object->SetLocalScale(20);
    EXPECT_TRUE(IsLike(At({0, 0}), kGreen));
    EXPECT_TRUE(IsLike(At({0.3f, 0}), kRed));
    overlay->SetEnabled(false);
    EXPECT_TRUE(IsLike(At({0, 0}), kRed)) << "a canvas that is switched off hides what is on it";

    auto* posterCamera = NewObject("Poster camera")->Add<Camera>();
    posterCamera->target = Make<RenderTarget>(200, 100);
    posterCamera->background = kBlue;
    // Shows layer 0 alone, which keeps the red square on layer 1 out of the poster.
    posterCamera->layers = 1;
    // Not part of the drawing of a frame any more, it draws just when Render is called.
    posterCamera->SetEnabled(false);
    auto* poster = NewObject("Poster")->Add<Canvas>();
    poster->kind = CanvasKind::Camera;
    poster->camera = posterCamera;
    Square(kWhite, {}, poster->object)->object->SetLocalScale(50);
    EXPECT_TRUE(IsLike(At({0, 0}), kRed));
    posterCamera->Render();
    auto picture = posterCamera->target->Read();
    EXPECT_TRUE(IsLike(picture->Pixel(100, 50), kWhite));
    EXPECT_TRUE(IsLike(picture->Pixel(5, 5), kBlue));
}

TEST_F(Drawing, NothingIsDrawnAgainUntilSomethingLooksDifferent) {
    auto* square = Square(kRed, {});
    DrawScene();
    // DrawScene returns whether it had to draw anything, so a second call without a change in
    // between must say no.
    EXPECT_FALSE(DrawScene());
    square->sprite->texture->SetPixel(50, 50, kGreen);
    EXPECT_TRUE(DrawScene());
    EXPECT_FALSE(DrawScene());
    Square(kRed, {100, 0});
    EXPECT_FALSE(DrawScene()) << "outside of the picture";
    square->color = kBlue;
    EXPECT_TRUE(DrawScene());
    square->object->SetLocalPosition({0.2f, 0});
    EXPECT_TRUE(DrawScene());
    // The square moved by 0.2 units, about 20 pixels. A frame in which nothing is drawn sets the
    // shift back to 0.
    EXPECT_GT(Screen::Picture().LastShift(), 10);
    EXPECT_FALSE(DrawScene());
    EXPECT_EQ(Screen::Picture().LastShift(), 0);
}

TEST_F(Drawing, APictureInWhichSomethingChangesIsTheSameAsOneDrawnAnew) {
    auto area = [](float angle, Vec3 at) {
        auto* object = NewObject("Area");
        object->SetRect({.size = {1.5f, 1}});
        object->SetLocalPosition(at);
        object->SetLocalAngles({0, 0, angle});
        object->Add<ClipArea>();
        return object;
    };
    // Covers the 12.8 units of the screen's width, so that a wrongly redrawn spot shows against
    // it.
    Square(kBlue, {})->object->SetLocalScale(13);
    Square(kGreen.WithAlpha(0.5f), {4, 0})->object->SetLocalScale(13);
    auto *upright = area(0, {-3, 1}), *turned = area(20, {3, 1});
    auto *inUpright = Square(kGreen, {}, upright), *inTurned = Square(kGreen, {}, turned);
    auto* glass = Square(kRed.WithAlpha(0.5f), {0, 0});
    auto* over = Square(kWhite.WithAlpha(0.5f), {0.3f, 0.3f});
    // The changes build on one another: each starts from the scene the previous one has left, so
    // their order matters.
    const std::pair<const char*, std::function<void()>> changes[] = {
        {"moved", [&] { glass->object->SetLocalPosition({1, 0.5f}); }},
        {"far from each other", [&] { inUpright->object->SetLocalPosition({0.5f, 0.2f}); inTurned->object->SetLocalPosition({0.5f, 0.2f}); }},
        {"beside a turned area", [&] { inTurned->object->SetLocalScale(4); over->object->SetLocalPosition({3, 2}); }},
        {"an area moved", [&] { turned->SetLocalPosition({2, 1}); upright->SetLocalPosition({-2, 1.503f}); }},
        {"one went", [&] { glass->object->SetActive(false); }},
        {"one came below the others", [&] { Square(kRed, {0.5f, 0.5f, 1})->sortingOrder = -1; }},
        {"another order", [&] { glass->object->SetActive(true); glass->sortingOrder = 5; }},
        {"another picture", [&] { over->sprite->texture->Fill(kGreen); }},
    };
    // Moves in every frame and lies on top, so there is always something to draw while the things
    // below it stand still long enough to be merged.
    auto* restless = Square(kRed.WithAlpha(0.3f), {});
    restless->sortingOrder = 9;
    auto window = Make<RenderTarget>(Screen::Width(), Screen::Height());  // gets only what has changed
    auto show = [&] {
        // Takes the list and leaves an empty one, so an area is copied to the window once and
        // later changes are gathered afresh.
        for (auto& area : std::exchange(Screen::Picture().unseen, {})) {
            window->Bind();
            Screen::Picture().CopyTo(*window, area);
        }
    };
    for (auto& [what, change] : changes) {
        for (int i = 0; i < 50; ++i) {  // meanwhile, everything that stands still behind it is merged into one picture
            restless->object->SetLocalPosition({float(i % 7), 1});
            DrawScene();
            // Shows just every third frame, so the unseen areas of several frames pile up. The
            // last one shown is i = 48, and what i = 49 drew is still waiting when the change
            // comes.
            if (i % 3 == 0) show();
        }
        // Makes sure that something really was merged, as the comparisons would otherwise prove
        // little.
        EXPECT_GT(Screen::Picture().ground.PartCount(), 0u);
        change();
        EXPECT_TRUE(DrawScene()) << what;
        // Read before the picture is thrown away below. It is compared twice, with the window that
        // got just the changed areas and with a picture drawn from nothing.
        auto changed = Screen::Picture().Read();
        show();
        EXPECT_TRUE(std::ranges::equal(changed->Pixels(), window->Read()->Pixels())) << what << ", in the window";
        Window::SetSize(Screen::Width(), Screen::Height());  // a new, empty picture
        DrawScene();
        EXPECT_TRUE(std::ranges::equal(changed->Pixels(), Screen::Picture().Read()->Pixels())) << what;
    }
}

TEST_F(Drawing, WhatMovesByLessThanHalfAPixelStaysOnACalmScreen) {
    // The size of a screen pixel in world units: 7.2 / 720 = 0.01 on a screen 720 pixels high.
    float pixel = 2 * Camera::Main()->halfHeight / float(Screen::Height());
    auto* square = Square(kRed, {});
    auto* other = Square(kBlue, {2, 0});
    auto moves = [&](float pixels) {
        square->object->SetLocalPosition({pixels * pixel, 0});
        return DrawScene();
    };
    auto& tolerance = Screen::Picture().stillParts.tolerance;
    DrawScene();
    EXPECT_TRUE(moves(0.2f));
    tolerance = 0.5f;
    moves(0);
    EXPECT_FALSE(moves(0.4f));
    // Just 0.4 pixels past the last position, but at least 0.6 from where it can have been drawn,
    // 0 or 0.2. Small steps must not add up unseen. The next place, 1.1, is 0.3 from this one and
    // stays.
    EXPECT_TRUE(moves(0.8f)) << "from where it was drawn";
    EXPECT_FALSE(moves(1.1f));
    // Another change makes the screen redraw anyway, so this time the small move doesn't keep it
    // from drawing.
    other->color = kGreen;
    EXPECT_TRUE(moves(1.2f));
    // The tolerance belongs to the screen's picture, which lasts beyond this test.
    tolerance = 0;
}

TEST_F(Drawing, OnlyThePlaceOfWhatAppearsOrDisappearsIsRedrawn) {
    std::vector<SpriteView*> squares;
    for (float x : {-4.f, -2.f, 2.f, 4.f}) squares.push_back(Square(kRed, {x, 0}));
    // Compares the parts on the screen before and after a change and adds up the areas that
    // differ. The whole-number division drops the narrow edges, so the result is in squares of 100
    // by 100 pixels.
    auto changed = [&](auto change) {
        DrawScene();
        auto before = Screen::Picture().Parts();
        change();
        DrawScene();
        int64_t pixels = 0;
        for (auto& area : ChangedAreas(before, Screen::Picture().Parts())) pixels += area.Size();
        return pixels / (100 * 100);  // whole squares
    };
    EXPECT_EQ(changed([&] { squares[0]->object->SetActive(false); }), 1);
    EXPECT_EQ(changed([&] { squares[0]->object->SetActive(true); squares[3]->object->SetActive(false); }), 2) << "and nothing between them";
    std::vector<SpriteView*> crowd;
    // One more than kMostPartsAtOnce, all at the same place. They move by one pixel, so the old
    // and new place together measure about 101 by 100 pixels, which counts as 1.
    for (size_t i = 0; i <= kMostPartsAtOnce; ++i) crowd.push_back(Square(kBlue, {}));
    Square(kRed, {0, 2});
    EXPECT_EQ(changed([&] { for (auto* one : crowd) one->object->SetLocalPosition({0.01f, 0}); }), 1) << "nor what follows a crowd that moves";
    Kept calm(Screen::Picture().stillParts.tolerance);
    calm.shared = 0.5f;
    // 0.003 units are 0.3 pixels, below the tolerance of one half, so that just the hidden square
    // counts.
    auto breathe = [&] { for (auto* square : squares) square->object->SetLocalPosition(square->object->LocalPosition() + Vec3{0.003f, 0, 0}); };
    EXPECT_EQ(changed([&] { squares[1]->object->SetActive(false); breathe(); }), 1) << "nor what has hardly moved";
}

TEST_F(Drawing, PicturesThatAreOnlyShownLeaveTheMemory) {
    auto large = Plain(kRed, 1200);
    large->SetOnlyShown();
    auto* view = Square(kRed, {});
    view->sprite = Make<Sprite>(large);
    // The pixels leave the main memory once they have been drawn. From then on, reading or
    // changing them throws instead of working on nothing.
    EXPECT_TRUE(IsLike(At({}), kRed));
    EXPECT_TRUE(large->Pixels().empty());
    EXPECT_THROW(large->SetPixel(1, 1, kRed), std::logic_error);
    EXPECT_THROW(large->Fill(kRed), std::logic_error);
    EXPECT_THROW(large->Pixel(1, 1), std::logic_error);
    view->object->SetLocalPosition({1, 0});
    EXPECT_TRUE(IsLike(At({1, 0}), kRed)) << "the graphics card still has it";
}

TEST_F(Drawing, ChangingOnesOwnMaterialChangesNobodyElse) {
    auto shared = Make<Material>();
    auto *a = Square(kWhite, {-2, 0}), *b = Square(kWhite, {2, 0});
    a->SetMaterial(shared);
    b->SetMaterial(shared);
    // Gives this view a material of its own first, so the shared one stays white. The clone then
    // keeps its red when the original turns blue, and b goes on following the shared material.
    a->SetMaterialColor(kRed);
    auto* copy = Clone(a->object)->Get<SpriteView>();
    copy->object->SetLocalPosition({0, 0});
    a->SetMaterialColor(kBlue);
    EXPECT_TRUE(IsLike(At({-2, 0}), kBlue));
    EXPECT_TRUE(IsLike(At({0, 0}), kRed));
    EXPECT_TRUE(IsLike(At({2, 0}), kWhite));
    shared->color = kGreen;
    EXPECT_TRUE(IsLike(At({2, 0}), kGreen));
}

TEST_F(Drawing, LitSpritesShowOnlyInTheSpotUntilAllAreBackToTheDefaultShader) {
    auto* wall = Square(kWhite, {});
    wall->object->SetLocalScale(6);
    wall->SetShader("Sprites/Diffuse");
    auto* light = NewObject("Light")->Add<SpotLight>();
    light->object->SetPosition({1, 0, -5});
    // The light is 5 in front of the wall, and 5 * 0.2 = 1, so the spot reaches from x = 0 to x =
    // 2. The point (1.8, 0.8) is about 1.13 from its middle and stays dark.
    light->angle = 2 * Degrees(std::atan(0.2f));  // a radius of 1
    light->rest = 0;
    EXPECT_TRUE(IsLike(At({1.8f, 0}), kWhite));
    EXPECT_TRUE(IsLike(At({2.1f, 0}), kBlack));
    EXPECT_TRUE(IsLike(At({1.8f, 0.8f}), kBlack));
    UseDefaultShaderEverywhere();
    EXPECT_TRUE(IsLike(At({2.1f, 0}), kWhite));
}

TEST_F(Drawing, ATrailFollowsItsObjectAndSparksFlyOnAfterTheStop) {
    auto* pen = NewObject("Pen");
    auto* trail = pen->Add<TrailView>();
    trail->color = kRed;
    trail->width = 1;
    trail->time = 0.5f;
    for (int i = 0; i <= 10; ++i) {
        // Eleven steps take less than 0.2 seconds, so the whole way from 0 to 2 is younger than
        // the trail's half second and still visible.
        pen->SetPosition({float(i) * 0.2f, 0});
        PlayStep(kStepSeconds);
    }
    EXPECT_TRUE(IsLike(At({1, 0.2f}), kRed));
    PlayStep(0.6);
    EXPECT_TRUE(IsLike(At({1, 0.2f}), kBlack));

    auto* sparks = NewObject("Sparks")->Add<Particles>();
    sparks->burst = 10;
    sparks->rate = 0;
    sparks->lifetime = 1;
    PlayStep(kStepSeconds);
    sparks->Play();
    // Lets the burst happen before the stop. The sparks live for one second: all ten are there
    // after 0.4 and gone after 1.1.
    PlayStep(kStepSeconds);
    sparks->Stop();
    PlayStep(0.4);
    EXPECT_EQ(sparks->Count(), 10);
    PlayStep(0.7);
    EXPECT_EQ(sparks->Count(), 0);
}

TEST_F(Drawing, ALineGoesThroughItsPointsAndAMeshShowsItsTexture) {
    auto* line = NewObject("Line")->Add<LineView>();
    // Half the width is 0.2, so 0.18 beside the line is red and 0.25 is not. A point 0.15 beyond
    // the last one is covered by the round end.
    line->width = 0.4f;
    line->color = kRed;
    for (Vec3 p : {Vec3(-2, 0), Vec3(0, 0), Vec3(0, 2)}) line->AddPoint(p);
    EXPECT_TRUE(IsLike(At({-1, 0.18f}), kRed));
    EXPECT_TRUE(IsLike(At({0.15f, 1}), kRed));
    EXPECT_TRUE(IsLike(At({-1, 0.25f}), kBlack));
    EXPECT_TRUE(IsLike(At({0, 2.15f}), kRed)) << "round ends";

    auto texture = Plain(kGreen);
    for (int y = 0; y < 100; ++y)
        for (int x = 50; x < 100; ++x) texture->SetPixel(x, y, kBlue);
    auto* quad = NewObject("Mesh")->Add<MeshView>();
    quad->SetTexture(texture);
    quad->object->SetLocalPosition({2, 0});
    // The left half of the texture is green. World x 1.5 is -0.5 in the mesh, a quarter of the way
    // across, and half a turn brings the blue side there.
    quad->OwnMesh().vertices = {{-1, -1}, {-1, 1}, {1, 1}, {1, -1}};
    quad->OwnMesh().uv = {{0, 0}, {0, 1}, {1, 1}, {1, 0}};
    quad->OwnMesh().triangles = {0, 1, 2, 0, 2, 3};
    EXPECT_TRUE(IsLike(At({1.5f, 0}), kGreen));
    quad->object->SetLocalAngles({0, 180, 0});
    EXPECT_TRUE(IsLike(At({1.5f, 0}), kBlue)) << "mirrored";
    Clone(quad->object)->Get<MeshView>()->OwnMesh().vertices.clear();
    EXPECT_EQ(quad->mesh->vertices.size(), 4u) << "a copy has its own";
}

TEST_F(Drawing, ALineMayHaveThousandsOfSharpBends) {
    auto* line = NewObject("Line")->Add<LineView>();
    line->width = 0.1f;
    line->color = kRed;
    // The points are 0.0015 units apart, far less than the line's width, so the zigzag fills a
    // band from 1 to 1.3. The check near its right end shows that late points aren't lost.
    for (int i = 0; i < 4000; ++i) line->AddPoint({-3 + 6 * float(i) / 4000, i % 2 ? 1.f : 1.3f});
    EXPECT_TRUE(IsLike(At({2.9f, 1.15f}), kRed));
    EXPECT_TRUE(IsLike(At({0, 0.5f}), kBlack));
}

TEST_F(Drawing, WhatACameraHasDrawnIsReadWithStraightColours) {
    camera->target = Make<RenderTarget>(20, 20);
    camera->background = kClear;
    Square({1, 0, 0, 0.5f}, {})->object->SetLocalScale(5);
    camera->Render();
    // Half transparent red drawn over nothing reads as full red with alpha 0.5, not as red already
    // multiplied down to 0.5.
    EXPECT_TRUE(IsLike(camera->target->Read()->Pixel(10, 10), {1, 0, 0, 0.5f}));
}

// ---------- Brushes

class Painting : public Drawing {
protected:
    Shared<RenderTarget> target;
    void SetUp() override {
        // Has to come first, as it opens the window that drawing into a target depends on.
        Drawing::SetUp();
        target = Make<RenderTarget>(64, 32);
    }
    // The two factors say how much of the pen and how much of the ground go into the result. They
    // are set on the material as plain numbers.
    static Shared<Material> Brush(float source, float destination, Color color, const char* shader = "Paint/Brush") {
        auto material = Make<Material>(shader);
        material->SetFloat("_BlendSrc", source);
        material->SetFloat("_BlendDst", destination);
        material->color = color;
        return material;
    }
};

TEST_F(Painting, EveryPairOfFactorsBlendsAllFourChannels) {
    constexpr Color kPen{0.8f, 0.4f, 0, 0.5f}, kGround{0.2f, 0.6f, 1, 0.6f};
    struct Case {
        const char* name;
        // The weights the two factors should come to for a pen of alpha 0.5. For "paint", red is
        // 0.8 * 0.5 + 0.2 * 0.5 = 0.5 and alpha 0.5 * 0.5 + 0.6 * 0.5 = 0.55.
        float source, destination, bySource, byGround;
    } cases[] = {{"paint", 5, 10, 0.5f, 0.5f}, {"scratch", 5, 1, 0.5f, 1},  {"plain", 5, 5, 0.5f, 0.5f},
                 {"eraser", 0, 10, 0, 0.5f},   {"composite", 1, 0, 1, 0},   {"line canvas", 1, 10, 1, 0.5f}};
    for (auto& c : cases) {
        target->Clear(kGround);
        target->DrawTexture(Plain(kWhite), {10, 0, 20, 10}, *Brush(c.source, c.destination, kPen));
        Color sum = kPen * c.bySource + kGround * c.byGround;
        auto result = target->Read();
        // The rectangle and Pixel count rows from opposite ends: row 30 of 32 is row 1 from the
        // other side and was painted, row 5 is row 26 and was not.
        EXPECT_TRUE(IsLike(result->Pixel(12, 30), {Clamp01(sum.r), Clamp01(sum.g), Clamp01(sum.b), Clamp01(sum.a)})) << c.name;
        EXPECT_TRUE(IsLike(result->Pixel(12, 5), kGround)) << "pixels are counted from the top";
    }
}

TEST_F(Painting, LinesKeepTheirAlphaWhereTheSoftEdgeOfThePenGoesOverThem) {
    auto pen = Brush(5, 10, kRed);
    // Gives alpha a weight of its own. With the weight of the colours, the second, half
    // transparent stroke would leave 0.5 * 0.5 + 1 * 0.5 = 0.75 instead of 1.
    pen->SetFloat("_FactorA", 1);
    target->DrawTexture(Plain(kWhite), {0, 0, 64, 32}, *pen);
    target->DrawTexture(Plain({1, 1, 1, 0.5f}), {0, 0, 64, 32}, *pen);
    EXPECT_TRUE(IsLike(target->Read()->Pixel(5, 5), kRed));
    pen->SetFloat("_BlendSrc", 0);
    pen->SetFloat("_FactorA", 0);
    target->DrawTexture(Plain(kWhite), {0, 0, 64, 32}, *pen);
    EXPECT_TRUE(IsLike(target->Read()->Pixel(5, 5), kClear)) << "erased";
}

TEST_F(Painting, AnOverlayRevealsItsPictureAndKeepsEarlierStrokes) {
    auto layer = Make<RenderTarget>(64, 32);
    auto overlay = Brush(1, 0, kWhite, "Paint/Reveal");
    overlay->SetTexture("_SourceTex", Plain(kRed));
    overlay->SetTexture("_RenderTex", layer);
    auto pen = Brush(5, 10, kWhite);
    for (float x : {0.f, 40.f}) {
        // The layer holds the current stroke alone. The overlay is then drawn over the whole
        // target, and where the layer is empty it must leave the earlier stroke standing.
        layer->Clear(kClear);
        layer->DrawTexture(Plain(kWhite), {x, 0, 20, 32}, *pen);
        target->DrawTexture(layer, {0, 0, 64, 32}, *overlay);
    }
    auto result = target->Read();
    EXPECT_TRUE(IsLike(result->Pixel(10, 16), kRed)) << "the first stroke";
    EXPECT_TRUE(IsLike(result->Pixel(50, 16), kRed));
    EXPECT_TRUE(IsLike(result->Pixel(30, 16), kClear));
}

TEST_F(Painting, ATargetCanBeItsOwnPen) {
    target->Clear(kRed);
    target->DrawTexture(Plain(kGreen), {0, 0, 32, 32}, *Brush(1, 0, kWhite));
    // Reads and writes the same target. The whole picture is squeezed into the right half, so x =
    // 36 shows what was at 8, green, and x = 60 what was at 56, red.
    target->DrawTexture(target, {32, 0, 32, 32}, *Brush(1, 0, kWhite));
    auto result = target->Read();
    EXPECT_TRUE(IsLike(result->Pixel(36, 16), kGreen));
    EXPECT_TRUE(IsLike(result->Pixel(60, 16), kRed));
}

TEST_F(Painting, ShapesAreDrawnWhicheverWayTheyAreWound) {
    auto pen = Brush(5, 10, kRed);
    pen->SetFloat("_CullMode", 2);
    // The corners go round one way here and the other way in the next call, and both shapes have
    // to appear in spite of the cull mode.
    target->DrawQuad({Vec2{0, 0}, {0, 32}, {20, 32}, {20, 0}}, {0.5f, 0.5f}, *pen);
    target->DrawQuad({Vec2{40, 0}, {60, 0}, {60, 32}, {40, 32}}, {0.5f, 0.5f}, *pen);
    EXPECT_TRUE(IsLike(target->Read()->Pixel(10, 16), kRed));
    EXPECT_TRUE(IsLike(target->Read()->Pixel(50, 16), kRed));
}

TEST_F(Painting, WhatWasPaintedShowsOnASpriteWithItsAlpha) {
    target->Resize(100, 100);
    // White without alpha: if the sprite ignored the alpha, the right half would show white and
    // not the blue background.
    target->Clear({1, 1, 1, 0});
    target->DrawTexture(Plain(kRed), {0, 0, 50, 100}, *Brush(5, 10, kWhite));
    camera->background = kBlue;
    Square(kWhite, {})->sprite = Make<Sprite>(target);
    EXPECT_TRUE(IsLike(At({-0.3f, 0}), kRed));
    EXPECT_TRUE(IsLike(At({0.3f, 0}), kBlue));
}

// Each of these once ended the program, or took minutes and gigabytes.
TEST(PictureFiles, FromOutsideCantHoldUpOrEndTheProgram) {
    const std::string begin = "<svg xmlns='http://www.w3.org/2000/svg' width='9' height='9'>", end = "<rect width='9' height='9'/></svg>";
    // A sound picture is accepted first, so the refusals that follow can't come from a decoder
    // that refuses everything.
    EXPECT_TRUE(Texture::Decode(begin + end));
    auto names = ListFiles("tests/data/broken/pictures");
    // Without this, a missing or empty folder would let the loop pass with nothing tried.
    EXPECT_GE(names.size(), 6u);
    for (auto& name : names) EXPECT_FALSE(Texture::Decode(ReadFile("tests/data/broken/pictures/" + name).ValueOr(""))) << name;
    // The same picture as above is refused once three other bytes stand before it.
    EXPECT_FALSE(Texture::Decode(std::string("\x1F\x8B\x08", 3) + begin + end));
}
