/*
 * Offers the talk levels on two screens, the main screen and a scrolling list, and prepares the
 * chosen one before it opens. Both screens hand the level to a LevelPreparation, which differs
 * only in the packs it asks for, and both end in Open. The list creates its items in OnWake,
 * because OnStart looks them up by name, and it takes no taps until the resource request has come
 * back.
 */
#include "courses/english/talk/nature_talk_list.h"

#include "account/login_step.h"
#include "content/background_download.h"
#include "content/downloader.h"
#include "content/level_catalogues.h"
#include "content/module_catalogues.h"
#include "courses/english/talk/nature_talk.h"
#include "engine/audio/audio_source.h"
#include "engine/io/preferences.h"
#include "engine/skeleton/armature_view.h"
#include "engine/ui/text.h"
#include "progress/rewards/gold_service.h"
#include "progress/stats/stats_service.h"
#include "shell/game_manager.h"
#include "shell/package_scene_helper.h"

SC_CLASS(EnglishNatureTalkController, Component, EnterLevel)
SC_CLASS(EnglishNatureTalkList, Component, level, count, distance, scrollRectBg1, scrollRectBg2, scrollRectLevel, levels, finger, audioPlayer,
         canTouch, EnterLevel, OnClickBack)
SC_CLASS(EnglishNatureTalkItem, Component, textName, imgStatus, figure, letter, levelId, ClickItem)

namespace {

EnglishNatureTalkResService& Talks() { return EnglishNatureTalkResService::getInstance(); }

// An unknown pack fails the preparation with a message and requests the resource list again, so a
// later tap can succeed.
Result<PackNeeds> NeedsOf(int levelId) {
    auto pack = Talks().GetPack(levelId);
    if (!pack) return FailAndAskAgain(Talks().RequestResList(true), "未获取到场景资源信息");
    return PackNeeds{.packs = {pack}, .files = {{pack, Talks().GetAssetBundleFilePath(levelId, "scene_1"), "关卡资源"}}};
}

// From the main screen, the films of the lesson are downloaded too.
Result<PackNeeds> NeedsWithFilms(int levelId) {
    auto needs = NeedsOf(levelId);
    // Level 1 asks for no films. They are listed as extras, apart from the pack that the scene
    // itself needs.
    if (needs && levelId > 1) needs->extras = {EnglishLevelResService::getInstance().GetPack(levelId, EnglishLevelResType::Video)};
    return needs;
}

void StopBackground() { EnglishLevelBGDownload::getInstance().StopDownload(); }

const PreparationRow kFromList{NeedsOf, StopBackground, LatestTapOpens, false}, kFromMainScreen{NeedsWithFilms, StopBackground, LatestTapOpens, false};

void Open(int levelId, bool isFromMainScreen) {
    // Set before Begin, so that it is in place when ActionBack picks the screen to return to.
    EnglishNatureTalkSceneHelper::IsNewMainScene = isFromMainScreen;
    EnglishNatureTalkSceneHelper::Begin(levelId);
    StatsService::Instance().ModuleClick(StatsService::ModuleType::Spell, levelId);
}

}  // namespace

// ---------- From the main screen

void EnglishNatureTalkController::OnStart() { RunInBackground(Ignore(Talks().RequestResList(true))); }

void EnglishNatureTalkController::EnterLevel(int levelId) {
    // Created at the first tap and kept, so later taps go to the same preparation.
    if (!levelQueue) levelQueue = Make<LevelPreparation>(kFromMainScreen);
    levelQueue->Begin(levelId, WhileHere([levelId] { Open(levelId, true); }));
}

// ---------- The list

void EnglishNatureTalkList::OnWake() {
    for (int i = 1; i <= count; ++i) {
        auto* one = Clone(level, levels);
        constexpr float kHigher = 60;  // for every other level
        // Items stand in the middle of their columns: the first at half a distance, the second at
        // one and a half and 60 higher.
        one->SetAnchoredPosition({(float(i) - 0.5f) * distance, one->AnchoredPosition().y + (i % 2 ? 0 : kHigher)});
        // The name, look and letter are set before the copy is shown.
        one->Need<EnglishNatureTalkItem>()->SetLevel(i);
        one->SetActive(true);
    }
}

void EnglishNatureTalkList::OnStart() {
    scrollRectLevel->onChange.Add(this, &EnglishNatureTalkList::MoveBackgrounds);
    // Read before ShowPlayedLevel, which sets LevelId back to 0. A child who has just come from a
    // level doesn't count as a first visitor.
    isFirstVisit = Preferences::GetInt(kVisited) == 0 && EnglishNatureTalkSceneHelper::LevelId == 0;
    scrollRectLevel->horizontal = !isFirstVisit;  // on the first visit, only the first monster responds
    finger->SetActive(false);
    ShowPlayedLevel();
    Start(Begin());
}

// The backgrounds move by a fifth and two fifths of the list's scroll position, which gives an
// impression of depth.
void EnglishNatureTalkList::MoveBackgrounds(Vec2 position) {
    scrollRectBg1->SetHorizontalPosition(position.x * 0.2f);
    scrollRectBg2->SetHorizontalPosition(position.x * 0.4f);
}

// Scrolls the level just played to the middle of the screen. LevelId 0 finds no item, so the list
// stays where it is.
void EnglishNatureTalkList::ShowPlayedLevel() {
    int played = std::exchange(EnglishNatureTalkSceneHelper::LevelId, 0);
    auto* level = levels->Find("Level" + std::to_string(played));
    if (!level) return;
    float width = scrollRectLevel->object->Size().x, all = scrollRectLevel->content->Size().x;
    float middle = level->AnchoredPosition().x;
    // With a view of 1000, a content of 3000 and a level at 1500, this gives (1500 - 500) / 2000 =
    // 0.5. Levels near either end are clamped, and the max avoids dividing by zero when everything
    // fits.
    scrollRectLevel->SetHorizontalPosition(Clamp01((middle - width / 2) / std::max(1.f, all - width)));
    MoveBackgrounds(scrollRectLevel->Position());
}

// The outcome of the request is ignored: the items show whatever is known by then, and the list
// opens even after a failure.
Task<> EnglishNatureTalkList::Begin() {
    auto* host = GameManager::Instance();
    host->ShowLoading("正在获取资源信息");
    (void)co_await Talks().RequestResList();
    for (auto* level : levels->GetAllBelow<EnglishNatureTalkItem>()) level->UpdateStatus();
    host->HideLoading();
    GoldService::getInstance().UpdateToClound();
    StatsService::Instance().ModuleClick(StatsService::ModuleType::Spell);
    if (isFirstVisit) ShowFinger();
    // Set last, so no level can be entered while the loading message is up.
    canTouch = true;
}

// Until the child has entered a level, only the first monster responds.
void EnglishNatureTalkList::ShowFinger() {
    finger->SetParent(levels->Need("Level1"), false);
    finger->SetActive(true);
    audioPlayer->Play(Load<AudioClip>("Audios/EnglishNaturaTalk/Tip"));
}

// The first accepted tap ends the guided visit for good, even if the level's preparation fails
// afterwards.
void EnglishNatureTalkList::EnterLevel(int levelId) {
    if (!canTouch || (isFirstVisit && levelId != 1)) return;
    Preferences::SetInt(kVisited, 1);
    isFirstVisit = false;
    finger->SetActive(false);
    scrollRectLevel->horizontal = true;
    if (!levelQueue) levelQueue = Make<LevelPreparation>(kFromList);
    levelQueue->Begin(levelId, WhileHere([levelId] { Open(levelId, false); }));
}

void EnglishNatureTalkList::OnClickBack() {
    // Stopped before leaving, because a finished preparation would open its level.
    if (levelQueue) levelQueue->Stop();
    PackageSceneHelper::LoadScene("EnglishMainSceneNew", true);
}

// The name given here is what the list searches for, as in "Level1" for the finger.
void EnglishNatureTalkItem::SetLevel(int level) {
    constexpr const char* kLooks[] = {"round", "square", "tall", "ghost", "peak", "pear", "fluffy", "humps"};
    levelId = level;
    object->name = "Level" + std::to_string(level);
    // The eight looks repeat, so level 9 is "round" again like level 1.
    figure->armature = kLooks[size_t(level - 1) % std::size(kLooks)];
    // Level 3 gives C on the sign and "Cc" as its name. This holds for levels 1 to 26.
    char capital = char('A' + level - 1);
    letter->text = capital;
    textName->Need<Text>()->text = std::string{capital, char(std::tolower(capital))};
}
void EnglishNatureTalkItem::OnStart() {
    if (auto* sign = figure->Slot("word")) letter->object->SetParent(sign->object, false);
}

// A level without a known pack counts as not downloaded. Either the name or the status picture is
// shown, never both.
void EnglishNatureTalkItem::UpdateStatus() {
    auto pack = Talks().GetResInfo(levelId);
    bool isHere = pack && pack->IsDownloaded();
    textName->SetActive(isHere);
    imgStatus->SetActive(!isHere);
}
