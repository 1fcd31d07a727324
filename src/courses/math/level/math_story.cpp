/*
 * Registers the story step "math", which either opens a level or plays the open game. Both run as
 * plain functions that let the app's time pass through `StoryStep` until a condition holds, and
 * report trouble by throwing `StoryFailure`. Opening first brings the catalogues and the level's
 * packs up to date, then resets the level's shared state and loads a scene.
 */
#include "content/background_download.h"
#include "content/level_catalogues.h"
#include "courses/level/level_scene_helper.h"
#include "courses/level/written_level.h"
#include "engine/run/story_step.h"
#include "engine/scene/scenes.h"
#include "progress/math_lists.h"
#include "shell/game_manager.h"
#include "shell/loading_ctrl.h"

// Steps for stories about maths levels:
//
//   math 8                  downloads level 8 and starts it
//   math 8 scene_3          opens one of its scenes
//   math solve              plays the open scene to the end, following the hints that the friend gives

namespace {

constexpr double kPatience = 60, kPause = 0.4;

// The flag is shared because a wait that fails leaves `Open` by an exception, while this task may
// still be running.
Task<> Fetch(int level, std::shared_ptr<bool> isDone) {
    // The results of the list refreshes are dropped: `Open` looks the level up afterwards and
    // fails there if it isn't listed.
    co_await CacheTimeService::Of(AppType::Math).RequestCacheTime();
    (void)co_await MathLevelListInfoService::getInstance().Refresh(Stamp::Scene, "v1/scene/list");
    (void)co_await MathLevelResService::getInstance().RequestResList();
    auto& fetching = MathLevelBGDownload::getInstance();
    fetching.AddItem(level);
    while (fetching.IsDownloading) co_await NextFrame();
    *isDone = true;
}

void Open(int level, const std::string& scene) {
    currentAppType = AppType::Math;
    GameManager::DestoryInstance();
    auto isDone = std::make_shared<bool>();
    StartTask(*GameManager::Instance(), Fetch(level, isDone));
    StoryStep::PassUntil([&] { return *isDone; }, "level " + std::to_string(level) + " isn't downloaded");
    auto info = MathLevelListInfoService::getInstance().GetInfo(level);
    if (!info) throw StoryFailure("there is no level " + std::to_string(level));
    // These values are static and outlast a level, so what an earlier one left behind has to be
    // cleared before the new one begins.
    LevelSceneHelper::CloseLevelTool();
    LoadingCtrl::getInstance().RemoveScene();
    LevelSceneHelper::LevelId = level;
    LevelSceneHelper::levelName = info->name;
    LevelSceneHelper::isComplete = LevelSceneHelper::haveSkin = false;
    LevelSceneHelper::dicWrong.clear();
    LevelSceneHelper::dicGold.clear();
    LevelPlay::Begin();
    if (scene.empty()) return LevelSceneHelper::LoadFirstScene(info->name);
    // Taken before loading, because a scene of the same name may already be open; only a changed
    // number proves that the new one has come.
    int before = World::SceneNumber();
    LevelSceneHelper::LoadScene(scene);
    StoryStep::PassUntil([&] { return World::SceneNumber() != before && World::SceneName() == scene && Find("Canvas/Game(Clone)"); },
                         "the game " + scene + " doesn't open");
}

void Solve() {
    auto scene = World::SceneNumber();
    auto* canvas = Find("Canvas/Game(Clone)");
    if (!canvas) throw StoryFailure("no game is open");
    Ref<SceneObject> game = canvas;
    // Ends when the scene changes, the coins are collected or the level is over. The limit is 4 *
    // 60 = 240 s, about 600 rounds of 0.4 s.
    for (double waited = 0; scene == World::SceneNumber() && !Find("GoldCollecter") && !Find("MathLevelOver(Clone)"); waited += kPause) {
        if (waited > 4 * kPatience) throw StoryFailure("the game is still going on after " + std::to_string(int(waited)) + " s");
        // The game can be destroyed while its scene stays, so the reference is tested again in
        // each round.
        for (auto* part : game ? game->Components() : std::vector<Component*>())
            if (part->Type().HasMethod("ShowHow")) part->CallByName("ShowHow", {});
        StoryStep::Pass(kPause);
    }
}

StoryStep step("math", [](std::string_view line) {
    if (line == "solve") return Solve();
    auto words = Split(line, " ");
    int64_t level = 0;
    if (!ParseNumber(words[0], level)) throw StoryFailure("'" + words[0] + "' is not a level's number");
    // "8 scene_3" opens that scene; "8" alone passes an empty name, which means the level's first
    // scene.
    Open(int(level), words.size() > 1 ? words[1] : "");
});

}  // namespace
