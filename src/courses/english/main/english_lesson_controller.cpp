/*
 * Takes a tapped lesson through its downloads and into its first scene. `EnterLevel` hands the
 * number to a `LevelPreparation`, which uses `NeedsOf` to learn what the lesson requires, and
 * `LoadScene` follows when that is ready.
 */
#include "courses/english/main/english_lesson_controller.h"

#include "base/preference_keys.h"
#include "content/background_download.h"
#include "content/level_catalogues.h"
#include "courses/level/level_scene_helper.h"
#include "engine/io/preferences.h"
#include "progress/stats/stats_service.h"

SC_CLASS(EnglishLessonController, Component, EnterLevel, LoadScene)

namespace {

Result<PackNeeds> NeedsOf(int levelId) {
    auto& levels = EnglishLevelResService::getInstance();
    auto game = levels.GetPack(levelId, EnglishLevelResType::Game);
    // Without a catalogue entry no file path can be checked, so the lesson fails with a message
    // and a forced catalogue request goes along.
    if (!game) return FailAndAskAgain(levels.RequestResList(true), "未获取到场景资源信息");
    PackNeeds needs{.packs = EnglishLevelBGDownload::getInstance().PacksOf(levelId)};
    needs.files = {{game, levels.GetAssetBundleFilePath(levelId, "scene_1"), "关卡资源"}, {game, levels.GetDllFilePath(levelId), "程序集"}};
    return needs;
}

const PreparationRow kLessons{NeedsOf, [] { EnglishLevelBGDownload::getInstance().StopDownload(); }, LatestTapOpens, false};

}  // namespace

void EnglishLessonController::EnterLevel(int levelId) {
    if (levelId == 2) Preferences::SetInt(EnglishUserDefaultKey::LevelSecondGuide, 1);
    // One preparation serves all lessons, so successive taps meet in the same object.
    if (!levelQueue) levelQueue = Make<LevelPreparation>(kLessons);
    levelQueue->Begin(levelId, WhileHere([this, levelId] { LoadScene(levelId); }));
}

void EnglishLessonController::LoadScene(int levelId) {
    // `LoadCardScene` takes no arguments; the lesson is passed through these statics, which must
    // be set first.
    LevelSceneHelper::LevelId = levelId;
    LevelSceneHelper::isMainSceneNew = true;
    LevelSceneHelper::LoadCardScene();
    // Counted here rather than in `EnterLevel`, so a tap whose packs never arrive adds nothing.
    EnglishStatsService::GetInstance().ModuleClick(EnglishStatsService::ModuleType::Game, levelId);
}
