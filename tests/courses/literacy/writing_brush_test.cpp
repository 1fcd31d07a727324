/*
 * Paints on a small canvas and reads single pixels back to see where the brush left colour. A
 * stroke begins with the first Drawing call, which only sets its start, goes on with every further
 * call and ends with EndDraw. The tests go through lines drawn as shapes or as stamps, wiping, and
 * a layer that is copied onto the canvas. The last test leaves the pixels aside and follows the
 * checker, which counts the points a pen has passed.
 */
#include <gtest/gtest.h>

#include "courses/literacy/writing/painter_progress_checker.h"
#include "engine/input/input.h"
#include "engine/run/window.h"

namespace {

// A canvas of one unit, whose pen is 8 pixels wide. Places count from its middle.
class Brush : public testing::Test {
protected:
    // Textures need a graphics context, so a hidden window is opened once and then shared by the
    // tests that follow.
    void SetUp() override {
        if (!Window::IsOpen()) Window::Open({.visible = false});
        painter = NewObject("Canvas")->Add<BrushPainter>();
        painter->m_renderTexWidth = painter->m_renderTexHeight = 100;
        auto tip = Make<Texture>(8, 8);
        // A plain white tip lets the pen's colour through unchanged, so pixels can be compared
        // exactly.
        tip->Fill(kWhite);
        painter->penMat = Make<Material>("Paint/Brush");
        painter->penMat->SetTexture("_MainTex", tip);
        painter->canvasMat = Make<Material>("Paint/Brush");
    }
    void TearDown() override { Destroy(painter->object); }

    void Move(Vec2 place, RenderTarget* target = nullptr) {
        painter->Drawing(place, nullptr, target ? target : painter->renderTexture.Get(), false, true);
    }
    Color At(Vec2 place) {
        // The middle of the canvas is pixel 50, 50: a place of -0.3, 0 is read at 20, 50.
        return painter->renderTexture->Read({place.x * 100 + 50, place.y * 100 + 50, 1, 1})->Pixel(0, 0);
    }
    BrushPainter* painter = nullptr;
};

TEST_F(Brush, PaintsAndWipesMoves) {
    painter->paintType = PaintType::DrawLine;
    painter->m_penColor = {0, 0, 1, 1};
    painter->Init();
    for (bool isShape : {true, false}) {
        painter->useVectorGraphic = isShape;
        // Both ways of drawing start on an empty canvas, or the second would find the ink of the
        // first.
        painter->ResetCanvas();
        Move({-0.3f, 0});
        EXPECT_EQ(At({-0.3f, 0}).a, 0);  // says where the stroke begins
        Move({0.3f, 0});
        EXPECT_EQ(At({0, 0}), Color(0, 0, 1, 1)) << isShape;
        // That is 10 pixels off the line, while half the pen's width is 4.
        EXPECT_EQ(At({0, 0.1f}).a, 0) << isShape;
        painter->EndDraw();
        Move({0, 0.3f});  // a new stroke: nothing between the two
        // The middle of the straight way from 0.3, 0 to 0, 0.3, where ink would lie if EndDraw
        // hadn't ended the stroke.
        EXPECT_EQ(At({0.15f, 0.15f}).a, 0) << isShape;
        painter->EndDraw();

        painter->SetErase(true);
        Move({-0.1f, 0});
        Move({0.1f, 0});
        EXPECT_EQ(At({0, 0}).a, 0) << isShape;
        // 15 pixels past the end of the wiped piece, so the line must be whole there.
        EXPECT_EQ(At({0.25f, 0}).a, 1) << isShape;
        painter->SetErase(false);
        painter->EndDraw();
    }
}

TEST_F(Brush, EndsWithoutStepsAndWithoutColours) {
    painter->paintType = PaintType::DrawColorfulLine;
    painter->m_penColor = {0, 1, 0, 1};
    painter->paintColorful = {kWhite};
    painter->useVectorGraphic = false;
    // No distance between stamps would mean endless stamps on the way, so the move must leave a
    // single one at its start.
    painter->drawLerpDamp = 0;
    painter->Init();
    Move({-0.3f, 0});
    Move({0.3f, 0});
    EXPECT_EQ(At({-0.3f, 0}), Color(0, 1, 0, 1));  // one stamp
    EXPECT_EQ(At({0.2f, 0}).a, 0);
    painter->brushScale = 0;
    // Nothing is compared here: with a brush of no size the call just has to return.
    Move({0, 0});
}

TEST_F(Brush, ANewMoveOfALayerLeavesEarlierOnes) {
    painter->paintType = PaintType::ScribbleOverlay;
    painter->canvasMat2 = Make<Material>("Paint/Reveal");
    painter->canvasMat2->SetFloat("_Cutoff", 0.02f);
    auto red = Make<Texture>(100, 100), green = Make<Texture>(100, 100);
    red->Fill({1, 0, 0, 1});
    green->Fill({0, 1, 0, 1});
    painter->Init();
    auto* layer = painter->renderTexture2.Get();
    for (auto& [picture, height] : {std::pair(red, 0.2f), std::pair(green, -0.2f)}) {
        painter->SetSourceTex(picture);
        Move({-0.3f, height}, layer);
        Move({0.3f, height}, layer);
        // Copy first, then clear. If the layer kept the first stroke, the second copy would lay it
        // down again with the green picture.
        painter->DrawRT2OtherRT(layer, painter->renderTexture.Get(), painter->canvasMat2.Get());
        painter->ClearCanvas(layer);
        painter->EndDraw();
    }
    EXPECT_EQ(At({0, 0.2f}), Color(1, 0, 0, 1));
    EXPECT_EQ(At({0, -0.2f}), Color(0, 1, 0, 1));
    EXPECT_EQ(At({0, 0}).a, 0);
}

TEST_F(Brush, TheCheckerCountsWhatThePenHasPassed) {
    painter->Init();
    auto* checker = painter->object->Add<PainterProgressChecker>();
    checker->checkData = Make<PainterCheckData>();
    // Ten points from 0 to 0.9, so each one passed is worth 0.1.
    for (int i = 0; i < 10; ++i) checker->checkData->checkPoints.push_back({float(i) * 0.1f, 0});
    // Lets the new components start before the checker is used.
    World::StepBeforeDrawing(kStepSeconds);
    auto* camera = NewObject("Camera")->Add<Camera>();
    auto draw = [&](Vec2 place) { checker->Drawing(camera->WorldToScreen(place), camera); };

    draw({0, 0});
    EXPECT_EQ(checker->GetProgress(), 0);  // a touch that doesn't move
    draw({0.45f, 0});
    // The way to 0.45 passes the points at 0, 0.1, 0.2, 0.3 and 0.4: 5 of 10.
    EXPECT_FLOAT_EQ(checker->GetProgress(), 0.5f);
    // A click counts only the point under it. The ones from 0.5 to 0.8 stay open, so it adds one,
    // not five.
    checker->ClickDraw(camera->WorldToScreen({0.9f, 0}), camera);
    EXPECT_FLOAT_EQ(checker->GetProgress(), 0.6f);
    checker->ClickDraw(camera->WorldToScreen({0.9f, 0}), camera, true);
    // The stamp at 0.9 goes, which leads from 0.6 back to 0.5. The point at 0 was passed by a
    // stroke and stays.
    checker->ClickDraw(camera->WorldToScreen({0, 0}), camera, true);  // only stamps can be taken back
    EXPECT_FLOAT_EQ(checker->GetProgress(), 0.5f);
    checker->Reset();
    EXPECT_EQ(checker->GetProgress(), 0);
    auto pen = Make<Texture>(8, 8);
    EXPECT_THROW(checker->SetDataByTexture(painter->renderTexture.Get(), pen.Get(), 1, 0), std::invalid_argument);  // only the graphics card has it
    Destroy(camera->object);
}

}  // namespace
