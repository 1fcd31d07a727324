/*
 * Ends modules and levels, and keeps count of coins and mistakes on the way. A scene calls the
 * Complete function of its lesson; EndModule lets one call per scene through, records the module
 * and gives the end display a callback, GoOnAfter, which chooses the next step by the kind of
 * play. In normal play the steps follow the table of modules until writing leads to CompleteLevel,
 * which hands over to the current way. The functions for coins and mistakes fill state that all of
 * LevelSceneHelper shares.
 */
#include "base/application_util.h"
#include "courses/level/level_module_over.h"
#include "courses/level/level_over_behaviour.h"
#include "courses/level/level_tool.h"
#include "courses/level/level_way.h"
#include "engine/scene/scenes.h"
#include "engine/scene/template.h"
#include "progress/characters/chinese_dictionary_service.h"
#include "progress/rewards/gold_collect_animation.h"
#include "progress/rewards/gold_service.h"
#include "shell/game_manager.h"
#include "shell/scene_pause.h"

namespace {

using Helper = LevelSceneHelper;
using Knows = ChineseDictionaryUserInfo;

constexpr int kCoinsOfModule = 2, kCoinsOfStroke = 3;

// ---------- A module

struct ModuleEnd {
    LessonType lesson;
    // Set to 1 when the module is done.
    int Knows::*done;
    // Used in normal play only; the other kinds of play choose their own way in GoOnAfter.
    void (*next)();
};
constexpr auto kEnds = std::to_array<ModuleEnd>({
    {LessonType::Recognize, &Knows::recognize, &Helper::LoadStudyScene},
    {LessonType::Study, &Knows::lesson, &Helper::LoadPractiseScene},
    {LessonType::Practise, &Knows::practise, &Helper::LoadWriteScene},
    {LessonType::Write, &Knows::write, &Helper::CompleteLevel},
});
// The row is the lesson's value less one, so the rows must stand in the order of the enum,
// starting at 1. Any other value makes at() throw.
const ModuleEnd& EndOf(LessonType lesson) { return kEnds.at(size_t(lesson) - 1); }

void AddProgress(LessonType lesson) {
    auto known = ChineseDictionaryService::getInstance().GetChineseUserInfo(Helper::LevelId);
    if (!known) return;
    (*known).*EndOf(lesson).done = 1;
    // Checked after the new mark is set, so the module that fills the last gap also makes the
    // character learned. The order in which the four were done doesn't matter.
    bool isWhole = std::all_of(std::begin(kEnds), std::end(kEnds), [&](auto& module) { return (*known).*module.done == 1; });
    if (isWhole) known->status = Knows::Learned;
    ChineseDictionaryService::getInstance().UpdateStatus({*known});
}

void GoOnAfter(const ModuleEnd& module) {
    bool isWrite = module.lesson == LessonType::Write;
    // Holding a reference is fine although this runs later, because the modules live in the
    // constant table.
    auto goOn = [&module] {
        StatsService::Instance().ModuleProgress(Helper::LevelId, module.lesson);
        module.next();
    };
    switch (Helper::playType) {
        case LevelPlayType::Normal:
            // Writing has no coins of its own here: it goes straight to CompleteLevel, which sets
            // the coins of the level.
            if (isWrite) return goOn();
            return Helper::ShowGoldCollector(kCoinsOfModule, 0, goOn);
        case LevelPlayType::Dictionary: return Helper::ActionBack();
        case LevelPlayType::ChosseScene:
            // After writing, the child gets to the practice scene; the other lessons load nothing
            // from here.
            if (isWrite) Helper::LoadPractiseScene();
            return;
        case LevelPlayType::Stroke:
            if (isWrite) Helper::ActionBack();
    }
}

// Ends a module once, however often its scene reports the end.
void EndModule(LessonType lesson) {
    // Shared by all four lessons, so a scene can end only one module, whichever is reported first.
    static int endedScene = -1;
    if (endedScene == World::SceneNumber()) return;
    endedScene = World::SceneNumber();
    Helper::ForbidPauseScene = true;
    // Lets a paused scene run again before the end display is spawned.
    ScenePause::GoOn();
    // Comes before the display, so the record doesn't depend on the child waiting for its end.
    Helper::RecordModule(lesson);
    Helper::CompleteModule([lesson] { GoOnAfter(EndOf(lesson)); });
}

}  // namespace

void LevelSceneHelper::CompleteRecognize() { EndModule(LessonType::Recognize); }
void LevelSceneHelper::CompleteStudy() { EndModule(LessonType::Study); }
void LevelSceneHelper::CompletePractise() { EndModule(LessonType::Practise); }
void LevelSceneHelper::CompleteWrite() { EndModule(LessonType::Write); }
void LevelSceneHelper::CompleteModule(Action actionCompleteModule) {
    Spawn("Prefabs/Level/LevelModuleOver")->Need<LevelModuleOver>()->ActionComplete = std::move(actionCompleteModule);
}

void LevelSceneHelper::RecordModule(LessonType lesson) {
    static int writtenScene = -1;
    // From the dictionary every lesson counts. In the other kinds of play besides the normal one
    // only writing does: for a stroke it earns 3 coins, otherwise it marks progress.
    bool isAlone = playType == LevelPlayType::Dictionary || (playType != LevelPlayType::Normal && lesson == LessonType::Write);
    if (currentAppType != AppType::Chinese || !isAlone) return;  // `playType` stays the same when the child goes to another course
    // Compares the scene of the last record with the present one and replaces it in one go, so a
    // second call in the same scene pays nothing. It stands after the check above, so calls that
    // record nothing don't use up the scene.
    if (std::exchange(writtenScene, World::SceneNumber()) == World::SceneNumber()) return;
    if (playType == LevelPlayType::Stroke) GoldService::getInstance().Earn(AddGoldType::Stroke, kCoinsOfStroke, LevelId);
    else AddProgress(lesson);
}

void LevelSceneHelper::AddRecognizeProgress() { AddProgress(LessonType::Recognize); }
void LevelSceneHelper::AddLessonProgress() { AddProgress(LessonType::Study); }
void LevelSceneHelper::AddPractiseProgress() { AddProgress(LessonType::Practise); }
void LevelSceneHelper::AddWriteProgress() { AddProgress(LessonType::Write); }

// ---------- A level

void LevelSceneHelper::CompleteLevel() {
    auto& way = Way::Current();
    // The order matters: a way without showOver returns before isComplete is set. Later calls stop
    // here for as long as isComplete stays true.
    if (!way.showOver || std::exchange(isComplete, true)) return;
    ForbidPauseScene = true;
    // Replaces what the modules have added up, rather than adding to it.
    Gold = LevelOverBehaviour::kCoins;
    CloseToolbar();
    way.showOver();
}

void LevelSceneHelper::Complete() {
    if (auto& way = Way::Current(); way.complete) way.complete();
}

// ---------- While it is played

void LevelSceneHelper::ShowGoldCollector(int gold_count, int /*anim*/, Action sender) {
    // Adds up on every call, unlike the overload below, which keeps the best result of each scene
    // and leaves Gold alone.
    Gold += gold_count;
    GoldCollectAnimation::Show(gold_count, std::move(sender));
}
void LevelSceneHelper::ShowGoldCollector(int gold_count, int /*anim*/, Action sender, bool lastScene, bool showCanvas) {
    // Once such a level is complete, `sender` isn't called either.
    if (Way::Current().countsScenes && isComplete) return;
    ForbidPauseScene = true;
    // An existing entry is kept by try_emplace and then raised if needed: 3 coins followed by 2
    // stay 3, followed by 5 become 5.
    auto& best = dicGold.try_emplace(ActiveSceneName(), gold_count).first->second;
    best = std::max(best, gold_count);
    // The last scene shows 0 coins, but its real count is already in dicGold.
    GoldCollectAnimation::Show(lastScene ? 0 : gold_count, std::move(sender), showCanvas);
}

void LevelSceneHelper::SetWrong(int wordIndex, int questionIndex) {
    // Questions up to 5 go to the first table, later ones to the second. Keys start at 1: word 0
    // in question 6 raises dicWrongSecond[1].
    ++(questionIndex > 5 ? dicWrongSecond : dicWrong)[wordIndex + 1];
}
void LevelSceneHelper::SetWrong(int num) {
    auto [entry, isFirst] = dicWrongMath.try_emplace(ActiveSceneName(), 1);
    if (!isFirst) entry->second = std::min(entry->second, num);
}
void LevelSceneHelper::SetSceneProgress(int totalNum, int finishNum) {
    // The callback is optional; without it, or in a way that doesn't count scenes, the progress is
    // dropped.
    if (Way::Current().countsScenes && LevelTool::updateSceneProgress)
        LevelTool::updateSceneProgress(LevelId, ActiveSceneName(), totalNum, finishNum);
}

// ---------- For code modules

SC_STATIC(LevelSceneHelper, LevelId, lessonType, ForbidPauseScene, LevelType, playType, levelName, ExamId, ChineseIndex, isComplete,
          ReturnFromStroke, Gold, Star, KpCount, haveSkin, dicWrong, dicWrongSecond, dicGold, dicWrongMath, TempLevelSpeed,
          isUpdateLevelStatus, isMainSceneNew, isShowingToolbar, isShowingLevelTool,
          LoadLevel, LoadFirstScene, LoadExam, LoadRecognizeScene, LoadStudyScene, LoadPractiseScene, LoadWriteScene,
          LoadRecognizeForDictionary, LoadStudyForDictionary, LoadPractiseForDictionary, LoadWriteForDictionary, LoadWriteForStroke,
          (LoadScene, const std::string&, bool), (LoadScene, const std::string&, LoadingType, bool),
          (LoadVideo, const std::string&, bool), (LoadVideo, const std::vector<std::string>&, bool), LoadVideoAndScene,
          LoadCardScene, LoadReadScene, LoadGameScene, GoLoading, GoMainScene, ActionBack, ActionReset,
          GetStudyPath, GetRecognizePath, GetPractisePath, GetGameCommonPath,
          CompleteRecognize, CompleteStudy, CompletePractise, CompleteWrite, CompleteModule, CompleteLevel, Complete, RecordModule,
          (ShowGoldCollector, int, int, Action), (ShowGoldCollector, int, int, Action, bool, bool),
          (SetWrong, int, int), (SetWrong, int), SetSceneProgress,
          AddRecognizeProgress, AddLessonProgress, AddPractiseProgress, AddWriteProgress,
          AddToolbar, SetToolbarStatus, CloseToolbar, ShowToolbar, HideToolbar, HideToolbarNoStatus, IsShowToolPanel, EnablePlayBgAudio,
          AddLevelTool, SetLevelToolStatus, ShowLevelTool, HideLevelTool, HideLevelToolNoStatus, CloseLevelTool,
          ShowBottomTips, ShowLeftTips, ShowRightTips, HideTips, PlayTipsAudio, PlayTipsAudioClip,
          ShowSpeaker, StopSpeaker, AnswerRightSpeaker, HideSpeaker, PlaySpeakerPath, PlaySpeakerClip, PlayClip, ChooseLessonScene)
SC_DEFAULTS(LevelSceneHelper, LoadFirstScene, std::string())
SC_DEFAULTS(LevelSceneHelper, LoadScene, true)
SC_DEFAULTS(LevelSceneHelper, ShowGoldCollector, true)
SC_DEFAULTS(LevelSceneHelper, PlayTipsAudio, Action())
SC_DEFAULTS(LevelSceneHelper, PlayTipsAudioClip, Action())
SC_DEFAULTS(LevelSceneHelper, PlaySpeakerPath, Action())
SC_DEFAULTS(LevelSceneHelper, PlaySpeakerClip, Action())
SC_DEFAULTS(LevelSceneHelper, PlayClip, Action())
