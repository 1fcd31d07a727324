/*
 * Shows one level's picture, stars and state, and takes a tap through to the opened scene.
 * `InitInfo` has to come first, since it stores the catalogue entry that the permission check
 * reads; `UpdateBtnStatus` then derives the look from progress and packs and can be repeated. A
 * tap runs from `ClickItem` over `CheckPermissions` to a `LevelPreparation`, whose callbacks
 * update the progress display and finally load the scene or restore the state. `isClicking` blocks
 * further taps in the meantime.
 */
#include "courses/math/map/math_level_item.h"

#include "base/preference_keys.h"
#include "content/async_image.h"
#include "content/level_catalogues.h"
#include "content/progress_ui.h"
#include "courses/level/level_scene_helper.h"
#include "courses/math/map/math_level_packs.h"
#include "engine/io/preferences.h"
#include "engine/scene/resources.h"
#include "progress/limits/study_limiter.h"
#include "progress/stores/math_study_progress_service.h"
#include "shell/audio_helper.h"
#include "shell/game_manager.h"
#include "ui/messenger.h"

SC_CLASS(MathLevelItem, Component, textTitle, textIndex, imgThumb, bottomFrame, imgBottomFrame, imgStatus, levelProgress, imgProgress, textProgress,
         levelLoading, textLoading, curStudying, Star1, Star2, Star3, sStudingBg, sStudingStatus, spriteDownload, spriteLock, audioDub, LevelId,
         IsClassify, StudyLevel, FreeStudy, isClicking, ClickItem, UpdateBtnStatus)

namespace {

constexpr int kFirstLevel = 1, kPicturesOfOurOwn = 30;
constexpr float kTurnsPerSecond = 200;  // in degrees

bool IsHere(LevelResType kind, int levelId) {
    auto pack = MathLevelResService::getInstance().GetResInfo(levelId, kind);
    // A pack that the catalogue doesn't list counts as present, so a level without a video isn't
    // held to be incomplete for that.
    return !pack || pack->IsDownloaded();
}

Shared<Sprite> PictureOf(int level) {
    // Levels above 30 have no picture in the app; callers must expect null.
    return level <= kPicturesOfOurOwn ? Load<Sprite>("MathSprites/math_level/" + std::to_string(level)) : nullptr;
}

}  // namespace

// ---------- Looks

Shared<Sprite> MathLevelItem::PictureOfTheme(int categoryId) {
    auto levels = MathLevelListInfoService::getInstance().GetListInfo(categoryId);
    return levels.empty() ? nullptr : PictureOf(levels.front()->LevelId);
}

void MathLevelItem::InitInfo(int itemIndex, std::shared_ptr<MathLevelListInfo> info) {
    levelInfo = std::move(info);
    textIndex->text = std::to_string(itemIndex + 1);
    // Any status but "prod" gets the placeholder, and the level's own name and picture are never
    // set.
    if (levelInfo->scene_status != "prod") {
        textTitle->text = "开发中...";
        imgThumb->sprite = Load<Sprite>("MathSprites/Level/level_developing");
        return;
    }
    textTitle->text = levelInfo->name;
    // The position of a tile in the dialog says nothing about its level, so its picture is chosen by the level's id.
    int picture = IsClassify ? LevelId : itemIndex + 1;
    // The app's own picture is there at once, before the catalogue's image is requested. Without
    // one, the template's picture stays in the meantime.
    if (auto own = PictureOf(picture)) imgThumb->sprite = own;
    AsyncImageBehaviour::Instance()->SetImage(levelInfo->image, imgThumb);
}

void MathLevelItem::ShowState(bool shown, Shared<Sprite> icon) {
    bottomFrame->SetActive(shown);
    imgStatus->object->SetActive(shown);
    // Without an icon the previous one stays, which doesn't matter when the state is being hidden.
    if (icon) imgStatus->sprite = std::move(icon);
}

void MathLevelItem::UpdateBtnStatus() {
    if (StudyLevel == LevelId) {
        if (sStudingBg) Need<Image>()->sprite = sStudingBg;
        if (sStudingStatus) imgBottomFrame->sprite = sStudingStatus;
        curStudying->SetActive(true);
    }
    if (auto progress = MathStudyProgressService::getInstance().GetProgress(LevelId)) {
        int stars = 0;
        // Counts up before comparing: with `Star` = 2, the first two pass and the third doesn't.
        // Stars are only switched on here, never off.
        for (auto& star : {Star1, Star2, Star3})
            if (++stars <= progress->Star) star->SetActive(true);
    }
    // The first level is open to everyone and shows neither lock nor download sign, even if its
    // packs are still missing.
    if (LevelId == kFirstLevel) return ShowState(false);
    // With `StudyLevel` 5, levels 1 to 5 are open and 6 is locked, unless `FreeStudy` is set.
    bool isOpen = FreeStudy || StudyLevel >= LevelId;
    bool hasGame = bool(MathLevelResService::getInstance().GetResInfo(LevelId, LevelResType::Game));
    // The lock takes precedence over the download sign, but only for a level whose game is listed;
    // one without an entry goes on to the download sign.
    if (hasGame && !isOpen) return ShowState(true, spriteLock);
    ShowState(!hasGame || !IsHere(LevelResType::Game, LevelId) || !IsHere(LevelResType::Video, LevelId), spriteDownload);
}

void MathLevelItem::OnStart() {
    // Tiles send this message and planets receive it, so a tile has nothing to listen for.
    if (IsClassify) return;
    Messenger::AddListener(Msg_UpdateStatus, this, [this](int levelId) {
        if (levelId == LevelId) UpdateBtnStatus();
    });
}

void MathLevelItem::OnFrame() {
    if (!levelLoading->IsActive()) return;
    auto* wheel = levelLoading->Need("Wheel");
    // Scaled by the frame's time to turn equally fast at any frame rate: a frame of 0.02 s turns
    // the wheel by 4 degrees.
    wheel->SetLocalAngles(wheel->LocalAngles() - Vec3{0, 0, kTurnsPerSecond * Time::Delta()});
}

// Happens when the dialog is closed or shows another theme.
void MathLevelItem::OnDestroy() {
    // The preparation's callbacks write to this item's widgets, which are about to disappear.
    if (levelQueue) levelQueue->Detach();
}

// ---------- A tap

void MathLevelItem::ClickItem() {
    Preferences::SetInt(MathUserDefaultKey::IsShowGuide, 1);
    // Set at once, so a second tap can't begin the level twice. `BeginLevel` clears it again if
    // the child may not enter.
    if (std::exchange(isClicking, true)) return;
    BeginLevel();
}

// Returns false in every case, so that a check can explain and refuse in one statement.
bool MathLevelItem::Refuse(const std::string& message, const std::string& voice) {
    GameManager::Instance()->ShowMsg(message);
    if (!voice.empty()) AudioHelper::PlayAudio(audioDub, voice);
    return false;
}

// The order of the checks matters: the first level passes before all of them, and a completed
// level passes before the daily limit, so it can be repeated on a day when no new one may be
// started.
bool MathLevelItem::CheckPermissions(int levelId) {
    if (levelId == kFirstLevel) return true;
    if (levelInfo && levelInfo->scene_status == "test") return Refuse("正在开发中，敬请期待！");
    auto& progress = MathStudyProgressService::getInstance();
    bool isInOrder = Preferences::GetInt(MathUserDefaultKey::FreeModeIndex, 1) == 0;
    // The stored setting decides here, while `FreeStudy` only affects the look. If the child is at
    // level 4, level 5 is refused in this mode.
    if (isInOrder && progress.StudyingLevel() < levelId) return Refuse("要先完成上一关，才能继续学习后面的内容", "level/level_previous");
    if (progress.CompleteGame(levelId)) return true;

    // Only 1 and 2 limit the day; with any other value the child may go on.
    int limit = Preferences::GetInt(MathUserDefaultKey::LevelLimit);
    auto& days = MathStudyTimeService::getInstance();
    if (limit == 2 && days.IsCompleteTwo()) return Refuse("一天只能学习两个关卡，明天再来玩吧", "level/level_daycomplete");
    if (limit == 1 && days.IsCompleteOnce()) return Refuse("一天只能学习一个关卡，明天再来玩吧", "level/level_daycomplete");
    return true;
}

void MathLevelItem::BeginLevel() {
    isClicking = CheckPermissions(LevelId);
    if (!isClicking) return;
    // Made at the first permitted tap and kept, so a new attempt after an error uses the same
    // preparation and callbacks.
    if (!levelQueue) {
        levelQueue = Make<LevelPreparation>(kMathLevels);
        levelQueue->onDownload = WhileHere([this](const std::string& pack, float part, int64_t done, int64_t all) { SetDownloading(pack, part, done, all); });
        levelQueue->onUnpack = WhileHere([this] { SetLoading(); });
    }
    // The level is captured by value, so the scene that opens belongs to the tap even if `LevelId`
    // is changed during the download. Success leaves `isClicking` set because the scene is
    // changing; an error clears it, so the child can tap again.
    levelQueue->Begin(LevelId, WhileHere([this, level = LevelId] {
                          SetDownloadComplete();
                          LoadScene(level);
                      }),
                      WhileHere([this] {
                          SetDownloadError();
                          isClicking = false;
                      }));
}

void MathLevelItem::LoadScene(int levelId) {
    auto level = MathLevelListInfoService::getInstance().GetInfo(levelId);
    LevelSceneHelper::LevelId = levelId;
    // A level missing from the list is still loaded, with an empty name.
    LevelSceneHelper::LoadFirstScene(level ? level->name : "");
    StatsService::Instance().ModuleClick(StatsService::ModuleType::Game, levelId);
}

// ---------- While its packs are downloaded

void MathLevelItem::SetDownloading(const std::string& pack, float part, int64_t done, int64_t all) {
    const char* label = pack == "Game" ? "练习下载：" : pack == "Video" ? "教学下载：" : "已下载：";
    // Packs can follow one another, so unpacking one may be followed by downloading the next; the
    // two displays replace each other both ways.
    levelLoading->SetActive(false);
    levelProgress->SetActive(true);
    imgProgress->fillAmount = part;
    textProgress->text = MegabytesText(done, all, label);
}
void MathLevelItem::SetLoading() {
    textLoading->text = "资源解压中...";
    levelProgress->SetActive(false);
    levelLoading->SetActive(true);
}
void MathLevelItem::SetDownloadComplete() {
    // The planet with the same level then runs `UpdateBtnStatus` and drops its download sign.
    if (IsClassify) Messenger::Broadcast(Msg_UpdateStatus, LevelId, MessengerMode::DONT_REQUIRE_LISTENER);
    levelProgress->SetActive(false);
    levelLoading->SetActive(false);
    ShowState(false);
}
void MathLevelItem::SetDownloadError() {
    levelProgress->SetActive(false);
    levelLoading->SetActive(false);
    // Brings back the sign that matches the packs now present, which is the download sign if one
    // is still missing.
    UpdateBtnStatus();
}
