// What a frame of the monster game costs with everybody on the screen: ten monsters, a shot and a puff of smoke.
#include <chrono>
#include <cstdio>

#include "courses/english/talk/monster_hero.h"
#include "courses/english/talk/monster_walkers.h"
#include "engine/gfx/screen.h"
#include "engine/run/window.h"
#include "engine/scene/scenes.h"
#include "engine/skeleton/armature_view.h"

using namespace NatureTalk;

namespace {

using Clock = std::chrono::steady_clock;

double Milliseconds(Clock::time_point from) { return std::chrono::duration<double, std::milli>(Clock::now() - from).count(); }

// Without what the graphics card does: what hasn't changed is only collected again.
double Frame() {
    auto start = Clock::now();
    World::StepBeforeDrawing(kStepSeconds);
    double step = Milliseconds(start);
    DrawScene();
    Screen::Capture({0, 0, 1, 1});
    auto again = Clock::now();
    DrawScene();
    double collecting = Milliseconds(again);
    auto end = Clock::now();
    World::StepAfterDrawing();
    return step + collecting + Milliseconds(end);
}

void GatherAll() {
    auto& game = *MonsterManager::_instance;
    for (size_t i = 0; i < game.monsters.size(); ++i) {
        game.monsters[i]->SetPosition({float(i) * 0.7f - 0.8f, game.monsters[i]->Position().y, 0});
        game.monsters[i]->Need<MonsterMove>()->ReMove();
        game.monsters[i]->Need<MonsterMove>()->speed = 0;
    }
    game.boom_effect->object->SetPosition({2, 0});
    game.boom_effect->Play("1", 0);
    game.recept_str = game.monsters.back()->name;
    FireManager::_instance->speed = 0.1f;
    FireManager::_instance->Actived({});
}

}  // namespace

int main() {
    BuildTypes();
    Window::Open({.visible = false});
    LoadScene("samples/Monsters");
    for (int i = 0; i < 30; ++i) Settle(), Frame();
    GatherAll();
    constexpr int kRuns = 20, kFrames = 30;
    double best = 1e9;  // other programs disturb the rest
    for (int run = 0; run < kRuns; ++run) {
        double sum = 0;
        for (int i = 0; i < kFrames; ++i) sum += Frame();
        best = std::min(best, sum / kFrames);
    }
    std::printf("monsters, a shot and a puff    %6.2f ms a frame\n", best);
    World::Shutdown();
    StopWorkers();
}
