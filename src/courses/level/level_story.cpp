/*
 * Adds a story step that jumps straight into a level, test or module. The step first clears away
 * the course that was open and waits for the download, then checks that the level's packs are
 * ready, and only then sets LevelId and calls the same LevelSceneHelper methods that start a level
 * in play. Failures are thrown as StoryFailure with the level's number or the wrong word.
 */
#include "account/membership.h"
#include "content/background_download.h"
#include "content/level_catalogues.h"
#include "content/module_catalogues.h"
#include "courses/level/level_scene_helper.h"
#include "engine/run/story_step.h"
#include "progress/characters/chinese_dictionary_service.h"
#include "progress/level_lists.h"
#include "progress/stores/study_progress_service.h"
#include "shell/game_manager.h"

namespace {

// Downloads a level like the map, which does so while the child plays the previous one.
Task<> FetchLevel(int level, std::shared_ptr<bool> isDone) {
    (void)co_await CacheTimeService::Of(AppType::Chinese).RequestCacheTime();
    (void)co_await LevelResService::getInstance().RequestResList();
    (void)co_await GenericResService::getInstance().RequestResList();
    (void)co_await ExamResService::getInstance().RequestResList();
    // The results of the requests above are dropped, so a failed list shows up only later, when
    // Prepare looks at the packs.
    auto& fetching = LevelBGDownload::getInstance();
    fetching.AddItem(level);
    while (fetching.IsDownloading) co_await NextFrame();
    *isDone = true;
}

// Leaves whatever course and level the story was in.
void ComeFromTheMap() {
    // The manager is dropped only when another course was open, and before currentAppType changes.
    if (currentAppType != AppType::Chinese) GameManager::DestoryInstance();
    currentAppType = AppType::Chinese;
    LevelSceneHelper::CloseToolbar();
    LevelSceneHelper::CloseLevelTool();
    LoadingCtrl::getInstance().RemoveScene();
    // LoadExam and the dictionary methods return silently while this is true, so a leftover value
    // would turn the step into nothing.
    LoadingCtrl::getInstance().IsLoading = false;
}

void Prepare(int level) {
    ComeFromTheMap();
    // Starts as false and is shared with the task, so it stays alive even if the wait ends before
    // the download does.
    auto isDone = std::make_shared<bool>();
    StartTask(*GameManager::Instance(), FetchLevel(level, isDone));
    StoryStep::PassUntil([&] { return *isDone; }, "level " + std::to_string(level) + " isn't downloaded");
    for (auto& pack : LevelBGDownload::getInstance().PacksOf(level))
        if (pack && !pack->IsReady()) throw StoryFailure("level " + std::to_string(level) + " has no " + pack->GetItemName());
}

struct Part {
    std::string_view name;
    void (*open)(int level);
};
constexpr Part kParts[] = {{"recognize", &LevelSceneHelper::LoadRecognizeForDictionary},
                           {"study", &LevelSceneHelper::LoadStudyForDictionary},
                           {"practise", &LevelSceneHelper::LoadPractiseForDictionary},
                           {"write", &LevelSceneHelper::LoadWriteForDictionary}};

// Marks all levels before this one as done.
void DoLevelsBefore(int level) {
    auto& progress = StudyProgressService::getInstance();
    std::vector<ChineseDictionaryUserInfo> known;
    // For level 8 this covers 1 to 7. Tests get progress but no dictionary entry, since they teach
    // no word; the words are sent in one update after the loop.
    for (int done = 1; done < level; ++done) {
        if (!progress.CompleteGame(done)) progress.UpdateProgressForLevel(done, StudyType::Game, 1);
        if (LevelListInfoService::IsExam(done)) continue;
        known.push_back(ChineseDictionaryUserInfo::AllDone(StudyProgressService::GetWordIdForLevleId(done), Membership::Instance().UserId()));
    }
    ChineseDictionaryService::getInstance().UpdateStatus(known);
}

//   level 8             fetches level 8 and starts with its title, as on the map; level 12 is a test
//   level 8 practise    starts one of its modules
StoryStep openLevel("level", [](std::string_view line) {
    auto words = Split(line, " ");
    int64_t number = 0;
    if (!ParseNumber(words[0], number)) throw StoryFailure("'" + words[0] + "' is not a level's number");
    int level = int(number);
    Prepare(level);
    LevelSceneHelper::LevelId = level;
    // Decided before the second word is read, so "level 12 write" opens the test as well.
    if (LevelListInfoService::IsExam(level)) return LevelSceneHelper::LoadExam();
    // Only a start from the title marks the earlier levels as done; opening a single module leaves
    // progress alone.
    if (words.size() < 2) {
        DoLevelsBefore(level);
        return LevelSceneHelper::LoadLevel();
    }
    for (auto& part : kParts)
        if (part.name == words[1]) return part.open(level);
    throw StoryFailure("a level has no module '" + words[1] + "'");
});

}  // namespace
