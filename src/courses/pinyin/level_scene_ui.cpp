/*
 * Shows one level and opens its games and lessons. SetBinding fills the screen and sets
 * curLevelId, completeGame and preLessonComplete, on which the taps rely. A tap passes Refuse, for
 * games also CheckPermissions, and then Prepare or OnClickWrite stores the choice in
 * LevelManager's VisitScene. Once SpellPreparation is done, OnQueueComplete reads that choice back
 * and enters the level. Spelling and reading skip the packs and open their games directly.
 */
#include "courses/pinyin/level_scene_ui.h"

#include "account/waiting.h"
#include "content/async_image.h"
#include "courses/pinyin/lesson_lists.h"
#include "courses/pinyin/level_list.h"
#include "courses/pinyin/spell_preparation.h"
#include "engine/io/preferences.h"
#include "engine/scene/resources.h"
#include "progress/lesson_service.h"
#include "progress/limits/study_limiter.h"
#include "progress/stores/progress_service.h"
#include "shell/game_manager_spell.h"
#include "shell/spell_scenes.h"

SC_CLASS(LevelSceneUI, Component, audioSourceEffect, textTitle, textScene1, textScene2, textScene3, btnThumb1, btnThumb2, btnThumb3, imgLesson, btnBegin,
         btnSpell, btnWrite, btnRead, SetBinding, setActive, onClickBegin, onClickScene1, onClickScene2, onClickScene3, OnClickSpell, OnClickWrite,
         OnClickRead, onClickClose, BeginStudy, EnterScene)

using PackKind = LevelResTypeSpell;

// ---------- What the screen shows

void LevelSceneUI::SetBinding(int levelId) {
    if (levelId == 0) return Close("关卡ID为空，无法获取关卡信息");
    auto info = LevelListService::getInstance().GetInfo(levelId);
    // The flag means that the list has been requested before, so a level still missing closes the
    // screen instead of asking again without end.
    if (!info && isRequestLevelInfo) return Close("关卡信息为空");
    if (!info) {
        Start(RequestLevels(levelId));
        return;
    }

    auto& progress = ProgressService::getInstance();
    curLevelId = levelId;
    completeGame = progress.CompleteGame(levelId);
    // Level 1 is open from the start; level 5, for example, needs the games of level 4. This
    // governs the games, while the lessons below depend on completeGame, the games of this level
    // itself.
    preLessonComplete = levelId == 1 || progress.CompleteGame(levelId - 1);
    textTitle->text = "第" + ApplicationUtilSpell::GetChineseNum(levelId) + "节 " + info->LevelName;
    textScene1->text = info->PreviewTitle1;
    textScene2->text = info->PreviewTitle2;
    textScene3->text = info->PreviewTitle3;
    // Pictures are requested just while the screen is active in the tree; texts, buttons and locks
    // are set in either case.
    if (object->IsActiveInTree()) {
        auto* pictures = AsyncImageBehaviourSpell::GetInstance();
        pictures->SetImage(info->PreviewImage1, btnThumb1, ApplicationUtilSpell::GetLevelPlaceholder());
        pictures->SetImage(info->PreviewImage2, btnThumb2, ApplicationUtilSpell::GetLevelPlaceholder());
        pictures->SetImage(info->PreviewImage3, btnThumb3, ApplicationUtilSpell::GetLevelPlaceholder());
        pictures->SetImage(info->PinyinImage, imgLesson, "Sprites/Main/main_scene_lessonph");
    }
    auto& lessons = LessonService::getInstance();
    btnWrite->SetActive(lessons.CheckHaveWrite(levelId));
    btnRead->SetActive(lessons.CheckHaveRead(levelId));
    btnSpell->SetActive(lessons.CheckHaveSpell(levelId));
    btnBegin->Need("Lock")->SetActive(!preLessonComplete);
    for (auto* button : {&btnWrite, &btnRead, &btnSpell}) (*button)->Need("Lock")->SetActive(!completeGame);
}

Task<> LevelSceneUI::RequestLevels(int levelId) {
    auto* host = GameManagerSpell::Instance();
    // Set before the request, so that the SetBinding call at the end cannot start another one.
    isRequestLevelInfo = true;
    host->ShowLoading("正在获取关卡信息", WhileHere([this] { onClickClose(); }));
    (void)co_await LevelListService::getInstance().Request(true);  // `SetBinding` reports what is still missing
    host->HideLoading();
    SetBinding(levelId);
}

void LevelSceneUI::Close(const std::string& message) {
    GameManagerSpell::Instance()->ShowMsg(message);
    onClickClose();
}

// ---------- Sounds

float LevelSceneUI::Play(const std::string& path) {
    auto clip = Load<AudioClip>("Audios/" + path);
    audioSourceEffect->Play(clip);
    // A missing clip counts as length 0, so whatever waits for its end goes ahead without delay.
    return clip ? clip->Length() : 0;
}

bool LevelSceneUI::Refuse(bool isAllowed, const char* sound) {
    // Returns true if the tap is turned down. An allowed tap cancels a game still waiting for its
    // title to be read out; a refused one leaves it waiting.
    if (isAllowed) opening.Stop();  // only the latest tap counts
    // The refusal is not started again while it still plays: a clip of 3 seconds begun at 10 keeps
    // further refused taps silent until 13.
    if (!isAllowed && Time::Now() >= refusedUntil) refusedUntil = Time::Now() + Play(sound);
    return !isAllowed;
}

// ---------- The level

void LevelSceneUI::onClickBegin() {
    if (!Refuse(preLessonComplete, "main/main_nogetcup")) BeginStudy();
}

void LevelSceneUI::PlayScene(int number) {
    if (Refuse(preLessonComplete, "main/main_nogetcup")) return;
    auto name = std::to_string(number);
    float length = Play("levelscene/level" + std::to_string(curLevelId) + "_" + name);
    // Opens once the title has been read out. Until the games of the level are complete, any of
    // the three pictures starts the whole level from its beginning, not the game shown.
    opening = After(length, [this, name] {
        if (completeGame) EnterScene("scene_" + name);
        else BeginStudy();
    });
}

bool LevelSceneUI::CheckPermissions() {
    // Level 1, completed levels and a setting of 1 are exempt from the daily limit, so it affects
    // new levels alone.
    bool isFree = curLevelId == 1 || completeGame || Preferences::GetInt(AppConstSpell::UserDefault_SettingLevelLimit, 0) == 1;
    if (isFree || !StudyTimeServiceSpell::getInstance().IsCompleteOnce()) return true;
    GameManagerSpell::Instance()->ShowMsg("一天只能游戏一个关卡，明天再来玩吧");
    Play("main/main_daycomplete");
    return false;
}

void LevelSceneUI::BeginStudy() {
    if (CheckPermissions()) Prepare(Visit::BeginScene, {});
}
void LevelSceneUI::EnterScene(const std::string& sceneName) {
    if (CheckPermissions()) Prepare(Visit::ChoseScene, sceneName);
}

void LevelSceneUI::Prepare(Visit visit, const std::string& sceneName) {
    auto& packs = LevelResListServiceSpell::getInstance();
    auto& level = LevelManager::getInstance();
    auto game = packs.GetResInfo(curLevelId, PackKind::Game);
    // The packs have been requested once already, so this ends the cycle of Prepare, RequestPacks
    // and Prepare.
    if (!game && isRequestResInfo) return GameManagerSpell::Instance()->ShowMsg("未获取到场景资源信息");
    if (!game) {
        Start(RequestPacks(sceneName));
        return;
    }
    // Set after the pack is found, because RequestPacks comes back through BeginStudy or
    // EnterScene and arrives here again with the same choice.
    level.VisitScene = visit;
    if (visit == Visit::ChoseScene) level.NextSceneName = sceneName;
    bool isBuiltIn = packs.NoCheckFileExist(curLevelId);
    // Writing belongs to the whole level, so for a single scene this entry stays null.
    auto write = visit == Visit::BeginScene ? packs.GetResInfo(curLevelId, PackKind::Write) : nullptr;
    SpellPreparation::Begin({{packs.GetResInfo(curLevelId, PackKind::Video), true}, {write, true},
                             {game, false, isBuiltIn ? "" : LevelManager::SceneFile(curLevelId, "scene_1")}},
                            WhileHere([this] { OnQueueComplete(); }));
}

Task<> LevelSceneUI::RequestPacks(std::string sceneName) {
    (void)co_await WithLoading(GameManagerSpell::Instance(), "正在获取资源信息", LevelResListServiceSpell::getInstance().RequestResList(true));
    // Set whether or not the request succeeded; the next pass through Prepare reports a pack that
    // is still missing. An empty scene name stands for the whole level.
    isRequestResInfo = true;
    if (sceneName.empty()) BeginStudy();
    else EnterScene(sceneName);
}

void LevelSceneUI::OnQueueComplete() {
    Start(LevelResources::removeSpell());
    ApplicationUtilSpell::quitType = QuitTypeSpell::Main;
    ApplicationUtilSpell::quitForLevelId = curLevelId;
    auto& packs = LevelResListServiceSpell::getInstance();
    auto& level = LevelManager::getInstance();
    // VisitScene must still hold what Prepare or OnClickWrite stored. The pack mainly tells
    // LevelManager which level it is, so the writing pack serves for writing and the game pack for
    // the rest.
    auto pack = packs.GetResInfo(curLevelId, level.VisitScene == Visit::WriteScene ? PackKind::Write : PackKind::Game);
    if (level.VisitScene == Visit::ChoseScene) level.EnterScene(*pack);
    else if (level.VisitScene == Visit::WriteScene) level.EnterWriteScene(*pack, 0);
    else level.EnterLevel(*pack);
}

// ---------- Its lessons

void LevelSceneUI::OnClickWrite() {
    // CheckPermissions is not needed here: it lets completed levels through, and completeGame is
    // already required.
    if (Refuse(completeGame, "main/main_nostudy")) return;
    auto write = LevelResListServiceSpell::getInstance().GetResInfo(curLevelId, PackKind::Write);
    if (!write) return GameManagerSpell::Instance()->ShowMsg("未获取到写一写资源信息");
    // Makes OnQueueComplete choose the writing pack and EnterWriteScene, where 0 stands for all
    // writing lessons of the level.
    LevelManager::getInstance().VisitScene = Visit::WriteScene;
    SpellPreparation::Begin({{write, true}}, WhileHere([this] { OnQueueComplete(); }));
}

void LevelSceneUI::OnClickSpell() {
    if (Refuse(completeGame, "main/main_nostudy")) return;
    auto& lessons = LessonService::getInstance();
    bool hasTwo = lessons.CheckHaveSecondSpell(curLevelId);
    ApplicationUtilSpell::quitType = QuitTypeSpell::Main;
    ApplicationUtilSpell::quitForLevelId = curLevelId;
    // One of the two numbers is 0. Level 19 with two lessons opens as (0, 19), to practise both
    // together; a level whose single lesson has number 3 opens as (3, 0).
    OpenSpellGame(hasTwo ? 0 : lessons.GetSpellIdForLevelId(curLevelId), hasTwo ? curLevelId : 0);
}
void LevelSceneUI::OnClickRead() {
    if (Refuse(completeGame, "main/main_nostudy")) return;
    auto& lessons = LessonService::getInstance();
    bool hasTwo = lessons.CheckHaveSecondRead(curLevelId);
    ApplicationUtilSpell::quitType = QuitTypeSpell::Main;
    ApplicationUtilSpell::quitForLevelId = curLevelId;
    // Follows the same rule as spelling: the lesson's number if there is one lesson, the level's
    // number if there are two.
    OpenReadGame(hasTwo ? 0 : lessons.GetReadIdForLevelId(curLevelId), hasTwo ? curLevelId : 0);
}
