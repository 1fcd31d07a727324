// What a frame of the monster game costs when the screen is full: ten monsters, a shot and a puff of smoke.

#include "benchmarked_app.h"
#include "courses/english/talk/monster_hero.h"
#include "courses/english/talk/monster_walkers.h"
#include "engine/skeleton/armature_view.h"

using namespace NatureTalk;

namespace {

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
    for (int i = 0; i < 30; ++i) {
        Settle();
        MillisecondsOfFrame();
    }
    GatherAll();
    constexpr int kRuns = 20, kFrames = 30;
    double best = 1e9;  // other programs disturb the rest
    for (int run = 0; run < kRuns; ++run) {
        double sum = 0;
        for (int i = 0; i < kFrames; ++i) sum += MillisecondsOfFrame();
        best = std::min(best, sum / kFrames);
    }
    std::printf("monsters, a shot and a puff    %6.2f ms a frame\n", best);
    World::Shutdown();
    StopWorkers();
}
