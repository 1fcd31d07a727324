#include "courses/letters/letter_scene.h"

#include "engine/gfx/line_view.h"

SC_CLASS(LetterScene, Component, letter, next)

namespace {
constexpr float kHeightOfX = 1.7f;    // in world units
constexpr float kNodeSpacing = 0.4f;
}  // namespace

void LetterScene::OnWake() {
    auto strokes = StrokesOfLetters(letter, kNodeSpacing / kHeightOfX);
    Vec2 middle = BoundsOf(strokes).Center();
    for (auto& stroke : strokes) {
        auto* line = object->NewChild("Pattern")->Add<LineView>();
        line->width = 0.4f, line->color = Color::Hex(0xEADFD2);
        for (auto& point : stroke) line->AddPoint((point - middle) * kHeightOfX);
    }
}
