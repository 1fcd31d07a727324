#include "base/application_util.h"
#include "content/spell_catalogue.h"
#include "courses/pinyin/guide_ui.h"
#include "courses/pinyin/level_list.h"
#include "courses/pinyin/level_scene_ui.h"
#include "courses/pinyin/main_level_ui.h"
#include "engine/io/preferences.h"
#include "engine/run/story_step.h"
#include "engine/scene/scenes.h"
#include "progress/stores/progress_service.h"
#include "shell/game_manager.h"
#include "shell/game_manager_spell.h"
#include "shell/loading_ctrl.h"
#include "shell/spell_scenes.h"

namespace {

Task<> FetchLists(std::shared_ptr<bool> isDone) {
    co_await CacheTimeService::Of(AppType::Spell).RequestCacheTime();
    (void)co_await LevelListService::getInstance().Request(true);
    (void)co_await LevelResListServiceSpell::getInstance().RequestResList(true);
    *isDone = true;
}

// A lesson that the story has left may still be loading its next scene, which would cover this course.
void EndOtherLesson() {
    if (auto way = LoadingCtrl::getInstance().GetCurrent()) way->Cancel();
    GameManager::Instance()->HideTransition();
    GameManager::DestoryInstance();
}

// Opens the Pinyin course for a child that has finished all previous levels:
//   pinyin 4             its main screen
//   pinyin 4 scene_2     a game of a level that the child has finished
StoryStep openPinyin("pinyin", [](std::string_view line) {
    auto words = Split(line, " ");
    int64_t level = 0;
    if (!ParseNumber(words[0], level)) throw StoryFailure("'" + words[0] + "' is not a level's number");
    bool opensGame = words.size() > 1;
    EndOtherLesson();
    currentAppType = AppType::Spell;
    for (int done = 1; done < level + opensGame; ++done) ProgressService::getInstance().UpdateProgressForLevel(done, LevelResTypeSpell::Game, 100, 3);
    Preferences::SetInt(AppConstSpell::UserDefault_GuideStatus, int(GuideStatus::Finish_Spell));
    int before = World::SceneNumber();  // this screen may already be open
    SpellNavigation::GoMainScene(true);
    StoryStep::PassUntil([&] { return World::SceneNumber() != before && FindComponent<MainLevelUI>(); }, "the main screen doesn't open");
    auto isDone = std::make_shared<bool>();
    GameManagerSpell::Instance()->Start(FetchLists(isDone));
    StoryStep::PassUntil([&] { return *isDone; }, "the lists of the course don't arrive");
    if (!opensGame) return;
    FindComponent<MainLevelUI>()->ShowLevelUI(int(level))->EnterScene(words[1]);
    StoryStep::PassUntil([&] { return ActiveSceneName() == words[1]; }, "the game " + words[1] + " doesn't open");
});

}  // namespace
