/*
 * Times work in milliseconds on a steady clock and prints the results. The list is measured in a
 * loaded scene by stepping the world without a draw call between the two halves of a step. The
 * messages follow in the same process, and the world is shut down last.
 */
#include <chrono>
#include <cstdio>

#include "engine/scene/scenes.h"
#include "engine/ui/text.h"
#include "ui/lists/ui_vertical.h"
#include "ui/messenger.h"

// What a frame costs while a list of 10,000 rows scrolls past, and how fast messages are.

namespace {

template <class F> double Milliseconds(F action) {
    auto start = std::chrono::steady_clock::now();
    action();
    return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
}

void Step() {
    World::StepBeforeDrawing(kStepSeconds);
    World::StepAfterDrawing();
}

void MeasureList() {
    LoadScene("samples/Lists");
    World::StepAfterDrawing();
    Step();
    auto* list = Find("Canvas/Rows")->Get<UIVertical>();
    list->Refresh(10000, [](SceneObject* item, int index) { item->GetBelow<Text>()->text = std::to_string(index); });
    constexpr int kFrames = 600;
    double all = 0, worst = 0;
    for (int i = 0; i < kFrames; ++i) {
        // Set outside the timed call, so only the step that reacts to the move counts. The last
        // frame reaches 599 * 1700 = 1,018,300.
        list->itemParent->SetAnchoredPosition({0, float(i) * 1700});  // each frame shows other rows
        double frame = Milliseconds(Step);
        all += frame;
        worst = std::max(worst, frame);
    }
    std::printf("frame of a scrolling list      %6.3f ms, %.3f at worst; %d objects for 10,000 rows\n", all / kFrames,
                worst, list->itemParent->ChildCount());
}

void MeasureMessages() {
    // Needs 64 bits: the numbers 0 to 99,999 add up to 4,999,950,000 for a single listener.
    int64_t heard = 0;
    for (int i = 0; i < 10; ++i)
        Messenger::AddListener("bench", [&](const std::string& text, int n) { heard += n + int(text.size()); });
    double time = Milliseconds([] {
        for (int i = 0; i < 100000; ++i) Messenger::Broadcast("bench", "Levels/12/scene", i);
    });
    std::printf("100,000 messages, 10 listeners %6.1f ms\n", time);
}

}  // namespace

int main() {
    BuildTypes();
    MeasureList();
    MeasureMessages();
    World::Shutdown();
}
