/*
 * Paints in sample scenes with simulated drags and reads single pixels back from the render
 * textures to see where paint lies, stays or is missing. The painting tests open a window if there
 * is none, open their scene with a story step and find its component. Coordinates of drags are
 * those of the screen, while pixels are read in those of the texture, so the same spot has
 * different numbers in each. Every test ends with World::Shutdown, so that the next one's
 * FindComponent doesn't meet objects of an earlier scene. The last test needs no window: it builds
 * a figure from data given in the code.
 */
#include <gtest/gtest.h>

#include "courses/literacy/writing/generate_skeleton.h"
#include "courses/literacy/writing/painting_boards.h"
#include "engine/gfx/screen.h"
#include "engine/run/story_step.h"
#include "engine/run/window.h"

namespace {

TEST(PaintingForFun, AFingerScratchesTheCoverAway) {
    if (!Window::IsOpen()) Window::Open({.visible = false});
    PlayStoryStep("open samples/ScratchCard");
    auto* card = FindComponent<ScratchCard>();
    // Reads the texture anew on each call, so the same lambda serves before the drag, after it and
    // after the reset.
    auto alpha = [&] { return card->painter->renderTexture->Read({170, 110, 1, 1})->Pixel(0, 0).a; };
    EXPECT_EQ(alpha(), 1);
    PlayStoryStep("drag 500,360 780,360");
    EXPECT_EQ(alpha(), 0);
    EXPECT_GT(card->proBar->object->Size().x, 90);
    PlayStoryStep("tap btnReset");
    EXPECT_EQ(alpha(), 1);
    EXPECT_EQ(card->proTex->text, "Progress:0%");
    World::Shutdown();
}

TEST(PaintingForFun, PaintLiesUnderTheFingerAndStays) {
    if (!Window::IsOpen()) Window::Open({.visible = false});
    for (std::string scene : {"PaintingScreen", "PaintingQuad", "ScribbleImage", "ScribbleImage2"}) {
        SCOPED_TRACE(scene);
        PlayStoryStep("open samples/" + scene);
        auto canvas = FindComponent<BrushPainter>()->renderTexture;
        // Not every scene has to show its canvas in a RawImage, but where there is one it must
        // show the very texture that is painted on.
        if (auto* shown = FindComponent<RawImage>()) EXPECT_EQ(shown->texture.Get(), canvas.Get());
        auto alphaAt = [&](float height) {
            // Rounded down to whole pixels, as a rectangle must not start between two rows: a
            // canvas 725 high gives 72 for 0.1, not 72.5.
            return canvas->Read({float(canvas->Width() / 2), std::floor(float(canvas->Height()) * height), 1, 1})->Pixel(0, 0).a;
        };
        EXPECT_EQ(alphaAt(0.5f), 0);
        PlayStoryStep("drag 540,360 740,360");
        EXPECT_EQ(alphaAt(0.5f), 1);
        // A row far from the stroke stays empty, which tells a stroke from a canvas filled all
        // over.
        EXPECT_EQ(alphaAt(0.1f), 0);
        // The second stroke runs 30 pixels beside the first, and the first must survive it.
        PlayStoryStep("drag 540,390 740,390");
        EXPECT_EQ(alphaAt(0.5f), 1);
    }
    World::Shutdown();
}

// With the names and arguments that code modules use.
TEST(PaintingForFun, ModulesLeadTheBrush) {
    if (!Window::IsOpen()) Window::Open({.visible = false});
    PlayStoryStep("open samples/PaintingBoard");
    auto* painter = FindComponent<BrushPainter>();
    // Goes through the type's table by name, so a renamed method or a changed list of arguments
    // fails here even though the C++ code would still compile.
    auto call = [&](const char* name, auto... values) { EXPECT_TRUE(painter->Type().Call(painter, name, ValuesOf(values...))); };
    auto alpha = [&] { return painter->renderTexture->Read({480, 350, 1, 1})->Pixel(0, 0).a; };
    Value canvas;
    painter->Type().FindField("renderTexture")->Read(painter, canvas);
    auto draw = [&] {
        for (float x : {560.f, 720.f}) call("Drawing", Vec2(x, 360), Camera::Main(), canvas);
        // Ends the stroke. Without it the next draw would be joined to the last point of this one.
        painter->EndDraw();
    };
    draw();
    EXPECT_EQ(alpha(), 1);
    painter->Type().FindField("isErase")->Write(painter, true);
    draw();
    EXPECT_EQ(alpha(), 0);
    painter->Type().FindField("isErase")->Write(painter, false);
    // Paints again before clearing, because the canvas was just erased and an alpha of 0 would
    // otherwise prove nothing.
    draw();
    call("ClearCanvas", canvas);
    EXPECT_EQ(alpha(), 0);
    call("ClickDraw", Vec2(640, 360), Camera::Main(), painter->penMat->GetTexture().Get(), 1.f, painter->penMat.Get(), canvas);
    EXPECT_GT(alpha(), 0);
    auto set = [&](const char* name, auto value) { painter->Type().FindField(name)->Write(painter, ValuesOf(value)[0]); };
    // This stroke is left open on purpose: the pen has a last position when the canvas changes its
    // size underneath it.
    call("Drawing", Vec2(560, 360), Camera::Main(), canvas);
    // The width of 200 is taken and the 1 after it is not, so the texture is still 200 wide.
    for (int width : {200, 1}) set("canvasWidth", width);
    EXPECT_EQ(painter->renderTexture->Width(), 200);
    for (float x : {640.f, 650.f}) call("Drawing", Vec2(x, 360), Camera::Main(), canvas);
    auto painted = painter->renderTexture->Read();
    // Column 100 is the middle of the new canvas, where the finger now draws. Column 180 would be
    // covered if the position remembered from the old canvas were joined to the new one.
    EXPECT_EQ(std::pair(painted->Pixel(100, 350).a, painted->Pixel(180, 350).a), std::pair(1.f, 0.f)) << "no line from where the pen was before";
    set("canvasAlpha", 0.5f);
    PlayStoryStep("pass 0.1 s");
    // At a canvasAlpha of 0.5 the screen shows the mean of pen and background: a green of 0.2 over
    // 0.8 would give 0.5.
    Color shown = Screen::Capture({640, 360, 1, 1})->Pixel(0, 0), paper = Camera::Main()->background;
    EXPECT_NEAR(shown.g, (painter->GetPenColor().g + paper.g) / 2, 0.01f);
    set("penTex", Make<Texture>(8, 4));
    EXPECT_EQ(painter->PenSize(), Vec2(8, 4) * painter->brushScale);
    World::Shutdown();
}

TEST(PaintingForFun, PaintStaysWithinThePicture) {
    if (!Window::IsOpen()) Window::Open({.visible = false});
    PlayStoryStep("open samples/PaintingOnPicture");
    auto* board = FindComponent<PaintingOnPicture>();
    // Returns a copy of the whole picture, so "before" stays as it was while the board is painted
    // on. The cast holds only because the board shows a render target.
    auto picture = [&] { return static_cast<RenderTarget*>(board->rawImg->texture.Get())->Read(); };
    auto before = picture();
    PlayStoryStep("drag 370,90 910,630");  // from corner to corner
    auto after = picture();
    EXPECT_NE(before->Pixel(280, 280), after->Pixel(280, 280));
    EXPECT_EQ(after->Pixel(280, 280).a, 1);
    // Gives the pixels (12, 547) and (547, 12), two opposite corners, which must stay transparent.
    for (int corner : {12, 547}) EXPECT_EQ(after->Pixel(corner, 559 - corner).a, 0);
    EXPECT_EQ(board->painterCanvas->renderTexture->Read()->Pixel(280, 280).a, 0);  // empty again: nothing is painted twice
    World::Shutdown();
}

TEST(PaintingForFun, MarksGoRoundWithWhatTurns) {
    if (!Window::IsOpen()) Window::Open({.visible = false});
    PlayStoryStep("open samples/PaintingTurning");
    auto* card = FindComponent<MeshView>();
    // Asks the card for its texture on every call, so the test still reads the right one if
    // painting replaces it.
    auto pixel = [&](int x, int y) { return static_cast<RenderTarget*>(card->Texture().Get())->Read({float(x), float(y), 1, 1})->Pixel(0, 0); };
    int x = card->Texture()->Width() / 2, y = card->Texture()->Height() / 2;
    auto before = pixel(x, y);
    // A drag of one pixel is enough for a mark. The middle of the screen lies over the middle of
    // the texture.
    PlayStoryStep("drag 640,360 641,360");
    EXPECT_NE(pixel(x, y), before);
    auto corner = pixel(4, 4);
    PlayStoryStep("drag 100,100 101,100");  // beside the card
    EXPECT_EQ(pixel(4, 4), corner);
    World::Shutdown();
}

TEST(PaintingForFun, AFigureIsBuiltFromThreeFiles) {
    auto text = [](const char* json) {
        auto asset = Make<TextAsset>();
        asset->text = json;
        return asset;
    };
    auto* builder = NewObject("Figure")->Add<CCWrite::GenerateSkeleton>();
    builder->skeleton = text(R"({"name": "arm", "armature": [{"name": "arm", "bone": [{"name": "b"}], "slot": [{"name": "s", "bone": "b"}],
        "animation": [{"name": "idle", "length": 2}, {"name": "wave", "length": 1}]}]})");
    builder->textureData = text(R"({"name": "arm", "SubTexture": [{"name": "s", "x": 0, "y": 0, "width": 4, "height": 4}]})");
    builder->texture = Make<Sprite>(Make<Texture>(4, 4));
    builder->isPlayOnAwake = false;
    // With playing on awake off, the figure stands still at this point, and Progress must report
    // the same 0.5 after the build.
    builder->stopTime = 0.5f;
    std::string heard;
    builder->SetCallBack([&] { heard += "a"; }, false);
    builder->SetCallBack([&] { heard += "b"; }, true);
    // Building twice shows that state is filled anew, as it still holds two names and not four.
    // Both callbacks remain registered and run in order in each build, hence "abab".
    for (int build = 0; build < 2; ++build) builder->Generate();
    EXPECT_EQ(builder->state, (std::vector<std::string>{"idle", "wave"}));
    EXPECT_EQ(builder->armatureName, "arm");
    EXPECT_FLOAT_EQ(builder->GetArmatureComponent()->Progress(), 0.5f);
    EXPECT_EQ(heard, "abab");
    World::Shutdown();
}

}  // namespace
