/*
 * Decides what follows what in a level. The Enter methods reset the state through Begin, then
 * queue films in videoList and name the scene after them in NextSceneName; from there the way
 * leads to the film scene, or to the loading scene if no film is found. VisitScene steers all this
 * and has to be set before entering, as does NextSceneName for EnterScene, because Begin touches
 * neither. ScenesController handles the steps between letters and hands back to LevelManager after
 * the last one.
 */
#include "courses/pinyin/level_manager.h"

#include "base/message_keys.h"
#include "courses/pinyin/cup_behaviour.h"
#include "engine/io/files.h"
#include "engine/scene/scenes.h"
#include "progress/lesson_service.h"
#include "progress/stores/progress_service.h"
#include "shell/game_manager_spell.h"
#include "shell/spell_scenes.h"
#include "ui/messenger.h"

SC_CLASS(LevelManager, Object, getInstance, LevelName, LevelId, VisitScene, NextSceneName, Star, GetVideoList, GetScenetype, GetNextSceneType,
         GetIsNewWriteVersion, EnterLevel, EnterScene, EnterWriteScene, (LoadNextScene, const std::string&), (LoadNextScene, const std::string&, bool),
         LoadVideoScene, LoadVideoSceneForList, RecordLevel, CompleteLevel)
SC_DEFAULTS(LevelManager, LoadVideoScene, true)
SC_DEFAULTS(LevelManager, LoadVideoSceneForList, true)
SC_CLASS(ScenesController, Object, GetInstance, ChangeScene, GetSceneLevel)

namespace {

using PackKind = LevelResTypeSpell;
using enum LevelManager::VisitSceneType;

constexpr char kReceiver[] = "LevelManager";
// A level's second writing lesson begins at its fourth letter, so the first one covers
// writescene_1 to writescene_3.
constexpr char kFirstWriting[] = "writescene_1", kSecondLesson[] = "writescene_4", kFirstGame[] = "scene_1";
constexpr int kWritingScenesOfFirstLevel = 3;

LevelResListServiceSpell& Packs() { return LevelResListServiceSpell::getInstance(); }
void GoHome() { SpellNavigation::GoMainScene(true); }
int CloudsOf(int levelId) { return ApplicationUtil::GetCategory(levelId) - 1; }

}  // namespace

// The clouds report their end by message, and FinishShowTransition then opens the film scene.
LevelManager::LevelManager() { Messenger::AddListener(MsgConstSpell::FinishShowTransition, this, &LevelManager::FinishShowTransition); }

// ---------- The level

LevelResTypeSpell LevelManager::GetScenetype(const std::string& sceneName) const {
    // Matches the beginning of the name, so "writescene_2" gives Write, while "scene_2" fits no
    // entry and falls through to Game.
    constexpr std::pair<const char*, PackKind> kKinds[] = {{"write", PackKind::Write}, {"read", PackKind::Read}, {"spell", PackKind::Spell}, {"exam", PackKind::Exam}};
    for (auto& [beginning, kind] : kKinds)
        if (sceneName.starts_with(beginning)) return kind;
    return PackKind::Game;
}

bool LevelManager::GetIsNewWriteVersion() const {
    if (LevelId == 1) return true;
    // Stays 0 without a writing pack, which makes the answer no. The comparisons below are strict:
    // for level 2, version 1.1 is still the old layout and 1.2 the new one, while level 5 needs
    // more than 1.2.
    double version = 0;
    if (auto pack = Packs().GetResInfo(LevelId, PackKind::Write)) ParseNumber(pack->LocalVersion, version);
    switch (LevelId) {
        case 2: case 3: case 10: return version > 1.1;
        case 5: case 7: case 13: case 14: case 15: case 16: case 17: case 18: return version > 1.2;
        default: return false;
    }
}

std::string LevelManager::SceneFile(int levelId, const std::string& sceneName) { return levelId == 1 ? sceneName : sceneName + SceneFileExtension; }

bool LevelManager::HasFirstWritingScene() const {
    // Levels for which NoCheckFileExist holds count as complete, without a look at the disk.
    return Packs().NoCheckFileExist(LevelId) || FileExists(Packs().GetResourcePath(LevelId, PackKind::Write, SceneFile(LevelId, kFirstWriting)));
}
bool LevelManager::HasFilm(const std::string& videoName) const {
    return Packs().NoCheckFileExist(LevelId) || FileExists(Packs().GetVideoPath(LevelId, videoName));
}
// One film of the list is enough to open the film scene; an empty list gives false.
bool LevelManager::checkVideoExist() const { return std::ranges::any_of(videoList, [this](auto& name) { return HasFilm(name); }); }

// ---------- Entering a level

void LevelManager::Begin(const LocalLevelResInfo& level) {
    // Drops films left over from a level that was abandoned halfway.
    videoList.clear();
    LevelPlay::Begin();
    LevelName = level.LevelIdentify();
    LevelSession::LevelId = LevelId = level.LevelId;
}

void LevelManager::EnterLevel(const LocalLevelResInfo& level) {
    Begin(level);
    bool writes = LessonService::getInstance().CheckHaveWrite(LevelId) && HasFirstWritingScene();
    videoList = {"open.mp4", "lesson_1.mp4"};
    // With writing first, the film of the first game has to wait: CompleteWrite queues it after
    // the last letter.
    if (!writes) videoList.push_back("scene_1.mp4");
    LoadVideoSceneForList(writes ? kFirstWriting : kFirstGame, false);
}

void LevelManager::EnterScene(const LocalLevelResInfo& level) {
    Begin(level);
    // For "scene_2" this looks for "scene_2.mp4". The name is passed as a copy, because
    // LoadVideoScene assigns to the same field.
    LoadVideoScene(NextSceneName + ".mp4", std::string(NextSceneName), false);
}

void LevelManager::EnterWriteScene(const LocalLevelResInfo& level, int index) {
    Begin(level);
    // Kept for RecordWrite, which needs it to tell which lesson was written.
    writeIndex = index;
    LoadNextScene(LessonService::getInstance().CheckIsSecondWrite(index) ? kSecondLesson : kFirstWriting, false);
}

// ---------- Moving on

void LevelManager::LoadNextScene(const std::string& sceneName) {
    // Checked before NextSceneName changes. The overload with two parameters has no such check;
    // its bool is unused and merely selects the way through the loading scene.
    if (VisitScene == CompleteScene) return GoHome();
    auto* host = GameManagerSpell::Instance();
    if (!host) return LoadNextScene(sceneName, false);
    NextSceneName = sceneName;
    host->ShowTransitionNativeForGame("Game", CloudsOf(LevelId));
}
void LevelManager::LoadNextScene(const std::string& sceneName, bool) {
    NextSceneName = sceneName;
    LoadSpellScene("LoadingScene", false);
}

void LevelManager::LoadVideoScene(const std::string& videoName, const std::string& nextSceneName, bool showTransition) {
    videoList.clear();
    if (VisitScene == CompleteScene) return GoHome();
    NextSceneName = nextSceneName;
    // In level 1 the third game opens without a film, even if one exists.
    bool followsAtOnce = LevelId == 1 && nextSceneName == "scene_3";
    if (followsAtOnce || !HasFilm(videoName)) return LoadNextScene(nextSceneName, false);
    videoList = {videoName};
    GoVideoScene(showTransition);
}

void LevelManager::LoadVideoSceneForList(const std::string& nextSceneName, bool showTransition) {
    NextSceneName = nextSceneName;
    if (checkVideoExist()) GoVideoScene(showTransition);
    else LoadNextScene(nextSceneName, false);
}

void LevelManager::RecordLevel(int stars) {
    if (VisitScene != CompleteScene) CupBehaviour::WriteDown(stars);
}

void LevelManager::CompleteLevel(const std::string& videoName) {
    videoList.clear();
    if (VisitScene == CompleteScene) return GoHome();
    RecordLevel(Star);
    // Marks the level as done before the closing films start, so the choice of a single scene no
    // longer applies to what follows.
    VisitScene = GoMainScene;
    videoList = {videoName, AppConstSpell::TrailerMp4};
    LoadVideoSceneForList(AppConstSpell::CupScene, true);
}

void LevelManager::RecordWrite() {
    auto& progress = ProgressService::getInstance();
    // Starting at the second lesson covers its letters alone, so one lesson is saved. Any other
    // way in begins at writescene_1 and has passed through all letters by now, so the whole level
    // is saved.
    bool isSecondLesson = VisitScene == WriteScene && LessonService::getInstance().CheckIsSecondWrite(writeIndex);
    if (isSecondLesson) progress.UpdateProgressForIndex(writeIndex, PackKind::Write, 100);
    else progress.UpdateProgressForLevel(LevelId, PackKind::Write, 100);
}

void LevelManager::CompleteWrite() {
    // Repeats what RecordScene saved with the last stroke, with the same value of 100.
    RecordWrite();
    if (VisitScene == WriteScene) return GoHome();
    videoList = {"lesson_2.mp4", "scene_1.mp4"};
    LoadVideoSceneForList(kFirstGame);
}

void LevelManager::GoVideoScene(bool showTransition) {
    auto* host = GameManagerSpell::Instance();
    // With clouds, the film scene opens later, in FinishShowTransition. Without a host there are
    // no clouds to wait for, so it opens at once.
    if (showTransition && host) host->ShowTransitionNative(false, kReceiver, CloudsOf(LevelId));
    else SpellNavigation::GoVideoScene();
}
void LevelManager::FinishShowTransition(const std::string& receiver) {
    // Other transitions may send the same message, so the name of the receiver tells whether this
    // one was meant.
    if (receiver == kReceiver) SpellNavigation::GoVideoScene();
}

// ---------- From letter to letter

int ScenesController::GetSceneLevel() {
    // Joins all digits of the name, so "writescene_12" gives 12. A scene name with two separate
    // numbers would run them together.
    std::string digits;
    for (char c : ActiveSceneName())
        if (c >= '0' && c <= '9') digits += c;
    int64_t number = 0;
    ParseNumber(digits, number);
    return int(number);
}

std::string ScenesController::NextScene() {
    int level = LevelManager::getInstance().LevelId, current = GetSceneLevel();
    auto next = "writescene_" + std::to_string(current + 1);
    // Level 1 goes by a fixed count: scenes 1 and 2 have a successor, scene 3 has none. Elsewhere
    // the file decides, so a gap in the numbering ends the writing.
    bool exists = level == 1 ? current < kWritingScenesOfFirstLevel
                             : FileExists(Packs().GetResourcePath(level, PackKind::Write, LevelManager::SceneFile(level, next)));
    return exists ? next : "";
}

void ScenesController::RecordScene() {
    auto& level = LevelManager::getInstance();
    auto& lessons = LessonService::getInstance();
    auto next = NextScene();
    if (next.empty()) return level.RecordWrite();
    // The letters of the level's second lesson follow at once, but a child may leave before them.
    bool endsFirstLesson = next == kSecondLesson && lessons.CheckHaveSecondWrite(level.LevelId);
    // Saves the first lesson alone, on the step from letter 3 to letter 4. Without a second
    // lesson, letter 4 belongs to the same lesson and nothing is saved until the last letter.
    if (endsFirstLesson) ProgressService::getInstance().UpdateProgressForIndex(lessons.GetWriteIdForLevelId(level.LevelId), PackKind::Write, 100);
}
void ScenesController::ChangeScene() {
    auto next = NextScene();
    // NextScene gives the same answer as in RecordScene as long as the open scene is the same.
    // NextSceneName is not updated between letters and keeps the scene the writing began with.
    if (next.empty()) LevelManager::getInstance().CompleteWrite();
    else LoadScene(next);
}
