// How long a code module of 2,000 lines takes to load in a new domain, and what 1,000 of its scripts cost in each frame.
#include <chrono>
#include <cstdio>

#include "engine/prelude.h"
#include "engine/script/script_domain.h"

namespace {

template <class F> double Measure(F action) {
    auto start = std::chrono::steady_clock::now();
    action();
    return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
}

// 100 classes of 20 lines.
std::string Module() {
    // Each class adds 20 newlines, blank lines included, so the text has 100 × 20 = 2,000 lines.
    std::string text;
    for (int i = 0; i < 100; ++i) {
        // C0 to C99. Each class is registered as "Lesson." plus this name, and main uses the same
        // pattern to find the types again.
        auto name = "C" + std::to_string(i);
        text += "local " + name + " = class('Lesson." + name + "', Component)\n" + name + ".speed = 2\n" + name +
                ".place = Vec2(3, 4)\n" + name + ".friend = SceneObject\n\nfunction " + name +
                ":OnStart()\n    self.home = self.object.localPosition\n    self.time = 0\nend\n\nfunction " + name +
                ":OnFrame()\n    self.time = self.time + Delta()\n"
                "    self.object.localPosition = self.home + Vec3(math.sin(self.time * self.speed), 0, 0)\nend\n\nfunction " +
                name + ":Tap(text)\n    if text == 'x' then return self.time end\n    return { text, self.speed }\nend\n\n";
    }
    return text;
}

}  // namespace

int main() {
    BuildTypes();
    auto text = Module();
    Measure([] { Make<ScriptDomain>(); });  // reads its base from the disk
    // The first round replaces both start values, as it takes less than 1e9 ms and more than 0.
    double best = 1e9, worst = 0;
    for (int i = 0; i < 20; ++i) {
        double time = Measure([&] {
            // Each round gets a new domain, so no round finds the classes of an earlier one. The
            // last domain stays current after the loop, for the scripts below.
            auto domain = Make<ScriptDomain>();
            ScriptDomain::SetCurrent(domain);
            if (auto loaded = domain->Load(text, "module"); !loaded) std::printf("%s\n", loaded.Error().details.c_str());
        });
        best = std::min(best, time);
        worst = std::max(worst, time);
    }
    std::printf("module of %td lines             %6.1f ms, at most %.1f\n", std::count(text.begin(), text.end(), '\n'), best, worst);

    // With i % 100, each of the 100 classes serves ten objects.
    for (int i = 0; i < 1000; ++i) NewObject("x")->AddComponent(*FindType("Lesson.C" + std::to_string(i % 100)));
    // One step goes untimed, so that work which only a first step does stays out of the average.
    World::StepBeforeDrawing(kStepSeconds);
    double frames = Measure([] {
        for (int i = 0; i < 100; ++i) World::StepBeforeDrawing(kStepSeconds);
    });
    std::printf("1,000 scripts that move         %6.2f ms a frame\n", frames / 100);
    // The world goes while the domain of its scripts is still current; only then is the domain let
    // go.
    World::Shutdown();
    ScriptDomain::SetCurrent(nullptr);
    StopWorkers();
}
