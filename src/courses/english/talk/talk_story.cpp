#include "courses/english/talk/monster_end.h"
#include "courses/english/talk/monster_hero.h"
#include "courses/english/talk/monster_walkers.h"
#include "engine/run/story_step.h"
#include "shell/game_manager.h"
#include "shell/open_scene.h"

using namespace NatureTalk;

namespace {

SceneObject* Nearest() {
    auto& game = *MonsterManager::_instance;
    float edge = game.GetPostion().x - 2;
    auto isThere = [&](SceneObject* one) { return one->IsActive() && one->Need<RayerButton>()->Interactable && one->Position().x < edge; };
    if (game.isBossLevel) return isThere(game.boss) ? game.boss.Get() : nullptr;
    SceneObject* nearest = nullptr;
    for (auto& monster : game.monsters)
        if (isThere(monster) && (!nearest || monster->Position().x < nearest->Position().x)) nearest = monster;
    return nearest;
}

// Plays the monster game to its end, like a child who takes a second for each tap:
//   monsters
//   monsters boss        stops when the boss is there
const StoryStep monsters("monsters", [](std::string_view until) {
    constexpr double kThinks = 1, kLongest = 300;
    for (double played = 0; !FindComponent<NewGameSetTexture>(); played += kThinks) {
        if (played > kLongest) throw StoryFailure("the monster game is still going on after " + std::to_string(int(kLongest)) + " s");
        auto* nearest = Nearest();
        if (until == "boss" && nearest && MonsterManager::_instance->isBossLevel) return;
        bool mayTap = nearest && RoleManager::_instance->can_shot && !MonsterManager::_instance->isBan;
        if (mayTap) PlayStoryStep("tap " + nearest->name);
        StoryStep::Pass(kThinks);
    }
});

// Opens the list of talk levels, in the English course:
//   talk
const StoryStep talk("talk", [](std::string_view) {
    currentAppType = AppType::English;
    GameManager::DestoryInstance();
    GameManager::Instance()->Init();
    OpenScene("EnglishNatureTalkListScene");
});

}  // namespace
