/*
 * Builds a scene as text, registers it under a name and times loading it, copying its canvas and
 * stepping many small components. Each figure is the best of ten runs of the same action. The
 * parts share one world, so main unloads the scene before it makes the 5,000 objects.
 */
#include <chrono>
#include <cstdio>

#include "engine/prelude.h"
#include "engine/scene/scene_list.h"
#include "engine/scene/scenes.h"

// How long it takes to load a scene of 300 objects, to copy it, and to step 5,000 components.

class Busybody : public Component {
public:
    int frames = 0;
    void OnFrame() override { ++frames; }
};
SC_CLASS(Busybody, Component, frames)

namespace {

// Prints the best of several runs, like the other benchmarks.
template <class F> void Measure(const char* what, F action) {
    // The best run counts, since other work on the machine can only make a run slower.
    double best = 1e9;
    for (int i = 0; i < 10; ++i) {
        auto start = std::chrono::steady_clock::now();
        action();
        best = std::min(best, std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count());
    }
    std::printf("%-30s %6.2f ms\n", what, best);
}

// Each of the 100 rounds adds a button, its text and its badge, which makes 300 objects besides
// the canvas.
std::string SceneOf300Objects() {
    std::string text = "<Scene><Object name='Canvas'><Canvas/>";
    for (int i = 0; i < 100; ++i)
        text += R"x(
    <Object name="btnStart" anchor="0.5 0" at="0 120" size="320 120">
      <Image sprite="ui/star" color="#FF7A59"/>
      <Button onClick="@^Canvas:SetActive(false); @Text:SetActive(false)"/>
      <Object name="Text" anchor="0 0 1 1" offsets="8 8 8 8"><Text text="开始" fontSize="40" color="#34315A"/></Object>
      <Object name="Badge" at="3 4"><Image sprite="ui/star"/></Object>
    </Object>)x";
    return text + "</Object></Scene>";
}

void Step() {
    World::StepBeforeDrawing(kStepSeconds);
    World::StepAfterDrawing();
}

}  // namespace

int main() {
    BuildTypes();
    auto text = SceneOf300Objects();
    // The loader refers to text in main and returns a copy of it each time, so text must outlive
    // the loads.
    SceneList::Add({"Big", "big.xml", [&] { return text; }, LoadAsset});
    Measure("load 300 objects", [] {
        LoadScene("Big");
        World::StepAfterDrawing();
    });
    Measure("copy 300 objects", [] { Clone(Find("Canvas")); });
    World::UnloadScene();
    for (int i = 0; i < 5000; ++i) NewObject("One")->Add<Busybody>();
    // One step goes by unmeasured, so that the first step of the new objects doesn't count.
    Step();
    Measure("step 5,000 components", Step);
    World::Shutdown();
}
