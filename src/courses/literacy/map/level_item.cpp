/*
 * Draws a level on the map and takes a tap on it through the permission checks and the preparation
 * to the level's scene. ClickItem serves the item's own level, while ClickItemWord lends the item
 * to any level by overwriting its fields; both meet in BeginLevel. isClicking locks the item from
 * the accepted tap until a check refuses or the preparation calls its second callback.
 */
#include "courses/literacy/map/level_item.h"

#include "anim/shake.h"
#include "base/application_util.h"
#include "base/data_converter.h"
#include "base/preference_keys.h"
#include "content/level_catalogues.h"
#include "courses/level/level_scene_helper.h"
#include "courses/literacy/map/level_packs.h"
#include "courses/literacy/map/main_ui.h"
#include "engine/io/preferences.h"
#include "engine/scene/template.h"
#include "progress/characters/chinese_skip_service.h"
#include "progress/limits/chinese_study_time_service.h"
#include "progress/stores/study_progress_service.h"
#include "shell/audio_helper.h"
#include "shell/game_manager.h"

SC_CLASS(MLevelItem, Component, textNum, textTitle, spTitle, stateBg, stateBottomBg, sLightBg, levelSkip, LevelId, SerialNumber, WordId,
         ClickItem)

namespace {

constexpr float kRoomForVom = 155, kTestIsHigher = 10;
constexpr int kNumberedStep = 5;

// Moves relative to the present position, so calls add up: an exam that also gets the vom has its
// stateBg raised by 10 and by 155, 165 in all.
void Raise(Graphic& part, float height) {
    part.object->SetAnchoredPosition(part.object->AnchoredPosition() + Vec2{0, height});
}

}  // namespace

// ---------- Looks

void MLevelItem::InitInfo(std::shared_ptr<LevelListInfo> info, const State& state, const Sprites& sprites) {
    levelInfo = std::move(info);
    bool isExam = levelInfo->LevelType == LevelType::Exam;
    // Skipped goes before learned, and learned before studied. The light and the animation depend
    // on isStudied alone, so they can appear with any of these backgrounds.
    stateBg->sprite = state.isSkipped ? sprites.SkippedTop : state.isLearned ? sprites.LearnedTop : sprites.NormalTop;
    stateBottomBg->sprite = state.isSkipped   ? sprites.SkippedBottom
                            : state.isLearned ? sprites.LearnedBottom
                            : state.isStudied ? sprites.CurrentBottom
                                              : sprites.NormalBottom;
    sLightBg->sprite = sprites.LightBg;
    sLightBg->object->SetActive(state.isStudied);
    if (state.isStudied) Spawn("Prefabs/Main1/levelAnimation", stateBottomBg->object);
    levelSkip->SetActive(state.isSkipped);
    if (isExam) Raise(*stateBg, kTestIsHigher);
    int number = SerialNumber + 1;
    textNum->text = std::to_string(number);
    // Only every fifth number is shown: a SerialNumber of 4 gives 5 and is visible, 5 gives 6 and
    // is hidden. The parent is switched, so whatever surrounds the text goes with it.
    textNum->object->Parent()->SetActive(!isExam && number % kNumberedStep == 0);
}

void MLevelItem::ShowCharacter(Shared<Sprite> picture) {
    spTitle->sprite = std::move(picture);
    spTitle->object->SetActive(spTitle->sprite);
}

void MLevelItem::SetVomPosition(Ref<SceneObject> vom) {
    vom->SetParent(stateBottomBg->object, false);
    vom->SetLocalPosition({2, 105, 0});
    vom->SetActive(true);
    // The background and its light rise by the same height and so stay aligned.
    Raise(*stateBg, kRoomForVom);
    Raise(*sLightBg, kRoomForVom);
}

// ---------- A tap

AudioSource* MLevelItem::Speaker() const {
    auto* speaker = Find("Audio Source");
    return speaker ? speaker->Get<AudioSource>() : nullptr;
}

void MLevelItem::ClickItem() {
    Preferences::SetInt(UserDefaultKey::IsFirstLoginFly, 1);
    ApplicationUtil::mainSceneType = 0;
    auto* map = FindComponent<MainUi>();
    // Taps are ignored while this item is busy or the map is already loading a level. The two
    // settings above are written even then.
    if (isClicking || (map && map->isLoadLevelAndScene)) return;
    isClicking = true;
    Preferences::SetInt(UserDefaultKey::IsShowGuide, 1);
    BeginLevel();
}

void MLevelItem::ClickItemWord(std::shared_ptr<LevelListInfo> info, int levelId) {
    levelInfo = std::move(info);
    LevelId = levelId;
    // Has to change along with the level, since CheckPermissions looks this word up in the skip
    // list.
    WordId = levelInfo ? levelInfo->wordId : "";
    if (std::exchange(isClicking, true)) return;
    BeginLevel();
}

void MLevelItem::BeginLevel() {
    // Both callers have already set the lock; a refusal releases it at once, so the item can be
    // tapped again.
    isClicking = CheckPermissions(LevelId);
    if (!isClicking) return;
    if (!levelQueue) levelQueue = Make<LevelPreparation>(kLiteracyLevels);
    // The level is captured by value, because ClickItemWord can change LevelId while the
    // preparation is still running.
    levelQueue->Begin(LevelId, WhileHere([this, level = LevelId] { LoadScene(level); }), WhileHere([this] { isClicking = false; }));
}

bool MLevelItem::CheckPermissions(int levelId) {
    constexpr const char* kInTheMaking = "正在开发中，敬请期待！";
    constexpr const char* kEnoughForToday = "今天的学习任务完成了，明天再继续学习哦";
    constexpr int kLimits[] = {0, 5, 10};  // levels a day, indexed by the parents' setting; 0: no limit

    // An item without a word can't be skipped, so the list isn't asked.
    if (!WordId.empty() && ChineseSkipService::getInstance().Has(DataConverter::ToInt(WordId, 0))) {
        TellSkipped();
        return false;
    }
    // Levels below 2 are exempt from all checks that follow, including the order and the daily
    // limit.
    if (levelId < 2) return true;
    if (levelInfo && levelInfo->scene_status == "test") {
        GameManager::Instance()->ShowMsg(kInTheMaking);
        return false;
    }

    auto& progress = StudyProgressService::getInstance();
    // With level 12 being studied, 13 is refused while 12 and anything before it may be played.
    if (Preferences::GetInt(UserDefaultKey::LearnInOrder) == 1 && progress.StudyingLevel() < levelId) {
        ItemClickTips();
        return false;
    }

    int limit = Preferences::GetInt(UserDefaultKey::LevelLimit);
    // Exams and levels completed before stay open whatever the limit. With setting 1, a new level
    // is allowed after 4 completed today and refused after 5. A setting outside the table means no
    // limit, and testing isLimited first keeps it from being used as an index.
    bool isLimited = limit >= 1 && limit < int(std::size(kLimits)) && !LevelListInfoService::IsExam(levelId) && !progress.CompleteGame(levelId);
    if (!isLimited || ChineseStudyTimeService::getInstance().GetDayCompleteNum() < kLimits[limit]) return true;
    GameManager::Instance()->ShowMsg(kEnoughForToday);
    AudioHelper::PlayAudio(Speaker(), "Level/level_daycomplete");
    return false;
}

void MLevelItem::TellSkipped() {
    auto* top = Find("CanvasTop");
    // Searched by the name of the spawned copy, so that repeated taps don't pile up tips.
    if (top && !top->Find("DialogSkipTip(Clone)")) Spawn("Prefabs/ChineseSkip/DialogSkipTip", top);
    AudioHelper::PlayAudio(Speaker(), "Main/has_been_skipped");
}

void MLevelItem::ItemClickTips() {
    AudioHelper::PlayAudio(Speaker(), "Level/hint_skip");
    // The exchange sets the flag as it reads it: the guide is spawned once, and while the flag
    // stays set later refusals shake the settings button instead.
    if (!std::exchange(ApplicationUtil::isShowSkipTips, true)) {
        Spawn("Prefabs/Main/MainGuideOneBack");
        return;
    }
    auto* settings = Find("CanvasPublic/btn_top/img_setting");
    if (auto* shake = settings ? settings->Get<ComponentShake>() : nullptr) shake->isEnable = true;
}

void MLevelItem::LoadScene(int levelId) {
    AppCrashCache::moudle = AppCrashCache::Moudle::None;
    ApplicationUtil::tempLevelId = levelId;
    // LoadExam and LoadLevel take no arguments, so the level and its type must be in these shared
    // fields before either is called.
    LevelSceneHelper::LevelId = levelId;
    LevelSceneHelper::LevelType = LevelListInfoService::IsExam(levelId) ? LevelType::Exam : LevelType::Study;
    if (LevelListInfoService::IsExam(levelId)) LevelSceneHelper::LoadExam();
    else LevelSceneHelper::LoadLevel();
}
