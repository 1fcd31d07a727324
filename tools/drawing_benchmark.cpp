// How long a full screen takes: 300 sprites of 64 × 64 pixels with 60 different pictures, 40 texts, and 6 figures of 10
// pieces, all moving, on a background. Prints the median of each part of a frame.
#include <malloc.h>

#include <chrono>
#include <cstdio>

#include "engine/gfx/camera.h"
#include "engine/gfx/painter.h"
#include "engine/gfx/screen.h"
#include "engine/gfx/sprite_view.h"
#include "engine/prelude.h"
#include "engine/run/window.h"
#include "engine/scene/resources.h"
#include "engine/skeleton/armature_view.h"
#include "engine/ui/text.h"

class Swing : public Component {
public:
    // Turns by the same angle in each frame whatever the time passed, so that every run draws the
    // same poses.
    void OnFrame() override { object->SetLocalAngles({0, 0, object->LocalAngles().z + 2}); }
};
SC_CLASS(Swing, Component)

namespace {

// Draws a disc whose colours depend on `number`, so that each picture needs its own texture. The
// sum fits an int: for number 59 it is at most 59 × 2654435 + 63 × 63 = 156,615,634.
Shared<Sprite> Picture(int size, int number) {
    auto texture = Make<Texture>(size, size);
    for (int y = 0; y < size; ++y)
        for (int x = 0; x < size; ++x)
            if (std::hypot(x - size / 2, y - size / 2) < size / 2) texture->SetPixel(x, y, Color::Hex(uint32_t(number * 2654435 + x * y)));
    return Make<Sprite>(texture);
}

// `at` is relative to the parent, if there is one. Every piece gets a `Swing`, so what has to stay
// still must switch it off through the returned view.
SpriteView* Place(Shared<Sprite> sprite, Vec2 at, SceneObject* parent = nullptr) {
    auto* view = NewObject("Piece", parent)->Add<SpriteView>();
    view->sprite = std::move(sprite);
    view->object->SetLocalPosition(at);
    view->object->Add<Swing>();
    return view;
}

void BuildScreen() {
    NewObject("Camera")->Add<Camera>();
    auto background = Make<Texture>(1280, 720, false);
    background->Fill(Color::Hex(0x8FD3F4));
    Place(Make<Sprite>(background), {})->Get<Swing>()->SetEnabled(false);
    std::vector<Shared<Sprite>> pictures;
    for (int i = 0; i < 60; ++i) pictures.push_back(Picture(64, i));
    // A grid of 20 columns and 15 rows around the middle: the last sprite, 299, is in column 19
    // and row 14, at (5.7, 3.1). Each picture serves five sprites, but neighbours in a row never
    // share one.
    for (int i = 0; i < 300; ++i) Place(pictures[size_t(i % 60)], {float(i % 20) * 0.6f - 5.7f, float(i / 20) * 0.45f - 3.2f});
    for (int i = 0; i < 40; ++i) {
        auto* text = NewObject("Text")->Add<WorldText>();
        text->text = "第" + std::to_string(i) + "个句子";
        text->object->SetLocalPosition({float(i % 8) * 1.5f - 5.2f, float(i / 8) * 1.3f - 2.6f});
    }
    for (int i = 0; i < 6; ++i) {
        auto* figure = NewObject("Figure")->Add<ArmatureView>();
        figure->Build(Load<SkeletonData>("figures/vom"));
        figure->Play("talk", 0);
        figure->object->SetLocalPosition({float(i) * 2 - 5, 0});
        figure->object->SetLocalScale(0.3f);
    }
}

using Clock = std::chrono::steady_clock;
double Milliseconds(Clock::time_point from) { return std::chrono::duration<double, std::milli>(Clock::now() - from).count(); }
// Works on a copy because nth_element reorders it. Of an even count it takes the upper middle, so
// of 300 times the 151st smallest. `all` must not be empty.
double Median(std::vector<double> all) {
    std::nth_element(all.begin(), all.begin() + int(all.size() / 2), all.end());
    return all[all.size() / 2];
}

}  // namespace

int main() {
    // Lets malloc keep up to 256 MB of freed memory at the top of the heap. Otherwise giving it
    // back and fetching it again could disturb the times.
    mallopt(M_TRIM_THRESHOLD, 256 << 20);
    BuildTypes();
    Window::Open({.visible = false});
    BuildScreen();
    auto all = FindAll<ArmatureView>();
    std::vector<double> steps, collecting, frames, figures;
    for (int i = 0; i < 300; ++i) {
        auto start = Clock::now();
        World::StepBeforeDrawing(kStepSeconds);
        steps.push_back(Milliseconds(start));
        DrawScene();
        Screen::Capture({0, 0, 1, 1});  // waits for the graphics card
        World::StepAfterDrawing();
        // `start` still dates from before the update, so this time covers the update, the drawing
        // and the wait for the graphics card.
        frames.push_back(Milliseconds(start));
        auto again = Clock::now();
        DrawScene();  // nothing has changed, so only our own part of the work is done
        collecting.push_back(Milliseconds(again));
        auto posing = Clock::now();
        // Times all six figures together, without drawing. This moves them on by another step in
        // each round, beyond the step of the world.
        for (auto* figure : all) figure->Advance(float(kStepSeconds));
        figures.push_back(Milliseconds(posing));
    }
    std::printf("6 figures     %6.3f ms\n", Median(figures));
    std::printf("scene update  %6.2f ms\ncollecting    %6.2f ms\nwhole frame   %6.2f ms, %d draw calls\n", Median(steps), Median(collecting),
                Median(frames), Painter::Get().DrawCalls());
}
