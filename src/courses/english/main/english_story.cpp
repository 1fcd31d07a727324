#include "content/background_download.h"
#include "content/level_catalogues.h"
#include "courses/level/level_scene_helper.h"
#include "engine/run/story_step.h"
#include "shell/game_manager.h"

// A step for stories about English lessons:
//
//   english 2               fetches lesson 2 and starts the film before its game
//   english 2 cards         starts the film before its cards instead

namespace {

Task<> Fetch(int lesson, std::shared_ptr<bool> isDone) {
    co_await CacheTimeService::Of(AppType::English).RequestCacheTime();
    (void)co_await EnglishLevelResService::getInstance().RequestResList();
    auto& fetching = EnglishLevelBGDownload::getInstance();
    fetching.AddItem(lesson);
    while (fetching.IsDownloading) co_await NextFrame();
    *isDone = true;
}

StoryStep step("english", [](std::string_view line) {
    int64_t lesson = 0;
    if (!ParseNumber(line.substr(0, line.find(' ')), lesson)) throw StoryFailure("'english' needs the number of a lesson");
    currentAppType = AppType::English;
    GameManager::DestoryInstance();
    auto isDone = std::make_shared<bool>();
    StartTask(*GameManager::Instance(), Fetch(int(lesson), isDone));
    StoryStep::PassUntil([&] { return *isDone; }, "the lesson isn't downloaded");
    LoadingCtrl::getInstance().RemoveScene();  // left over from an abandoned lesson
    LevelSceneHelper::LevelId = int(lesson);
    if (line.ends_with("cards")) LevelSceneHelper::LoadCardScene();
    else LevelSceneHelper::LoadGameScene();
});

}  // namespace
