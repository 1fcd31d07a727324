/*
 * Runs the dictionary screen: filters, search, a character's card and the start of its games.
 * Filters and search fetch records from the dictionary service and hand them to the grid of
 * CharacterScreen. A tapped cell comes back through ShowDialog, which keeps a copy of the record
 * for the card's buttons. OnClickDialogBtn stores the word under kPlayed, checks which packs the
 * game needs and lets a LevelPreparation open it. When the screen starts again, CheckComplete
 * reads that word to see whether the character is now complete.
 */
#include "courses/literacy/characters/chinese_dictionary_behaviour.h"

#include "base/application_util.h"
#include "content/background_download.h"
#include "content/level_catalogues.h"
#include "content/module_catalogues.h"
#include "courses/literacy/characters/character_pictures.h"
#include "courses/level/learned_level.h"
#include "courses/level/level_scene_helper.h"
#include "engine/io/preferences.h"
#include "engine/scene/resources.h"
#include "engine/scene/template.h"
#include "progress/characters/chinese_dictionary_service.h"
#include "shell/audio_helper.h"
#include "shell/game_manager.h"
#include "shell/package_scene_helper.h"

SC_CLASS(ChineseDictionaryBehaviour, CharacterScreen, btns, btnBG, inputField, searchIndex, searchIndexTxt, dialog, dialogItem, dialogNull,
         dialogTitle, dialogWord, dialogImg, ren, xie, lian, xue, OnClickBtns, SearchChineseTxt, OnClickDialogBtn, CloseDialog,
         OnClickSkipWord, OnClickX)

namespace {

// Written when a game button is tapped; deleted when the card closes or CheckComplete has read it.
constexpr const char* kPlayed = "enterToPlay";  // the character whose game was opened from its card

ChineseDictionaryService& Dictionary() { return ChineseDictionaryService::getInstance(); }

// ---------- The four games of a character

struct Game {
    // `missing` is the message for a pack that can't be found, and `open` loads the game once its
    // packs are ready.
    LevelResType pack;
    const char* missing;
    void (*open)(int levelId);
};
// The position is the `type` of OnClickDialogBtn and also the template argument of NeedsOf, so a
// new order here has to be followed by the card's buttons.
constexpr Game kGames[] = {
    {LevelResType::Recognize, "未找到该汉字认一认资源", &LevelSceneHelper::LoadRecognizeForDictionary},
    {LevelResType::Study, "未找到该汉字学一学资源", &LevelSceneHelper::LoadStudyForDictionary},
    {LevelResType::Practise, "未找到该汉字练一练资源", &LevelSceneHelper::LoadPractiseForDictionary},
    {LevelResType::Write, "未找到该汉字写一写资源", &LevelSceneHelper::LoadWriteForDictionary},
};

// Lists the packs that a game needs. A built-in level needs none. If the level's record or the
// library it refers to is unknown, the result is an error with the game's message, and the
// resource list concerned is requested again. A record with a positive GenericId puts that shared
// pack in front of the level's own.
template <int game> Result<PackNeeds> NeedsOf(int levelId) {
    if (levelId > 0 && LevelSceneHelper::IsBuiltIn(levelId)) return PackNeeds();
    auto& levels = LevelResService::getInstance();
    auto record = levels.GetResInfo(levelId, kGames[game].pack);
    if (!record) return FailAndAskAgain(levels.RequestResList(true), kGames[game].missing);
    if (!HasLibrary(record->GenericId)) return FailAndAskAgain(GenericResService::getInstance().RequestResList(true), kGames[game].missing);
    PackNeeds needs;
    if (record->GenericId > 0) needs.packs.push_back(GenericResService::getInstance().GetPack(record->GenericId));
    needs.packs.push_back(levels.GetPack(levelId, kGames[game].pack));
    return needs;
}
// The game is a template argument, so each row has its own needsOf that takes nothing but the
// level id.
template <int game> constexpr PreparationRow kRow{NeedsOf<game>, [] { LevelBGDownload::getInstance().StopDownload(); }, LatestTapOpens, false};
constexpr const PreparationRow* kPreparations[] = {&kRow<0>, &kRow<1>, &kRow<2>, &kRow<3>};

}  // namespace

// ---------- Opening

void ChineseDictionaryBehaviour::OnStart() {
    // Must run before CloseDialog, which deletes kPlayed and with it the word to check.
    CheckComplete();
    // The flag is static and outlives the screen, so coming back from a game doesn't repeat the
    // title. OnClickX resets it.
    if (!std::exchange(IS_READER, true)) AudioHelper::PlayAudio(audioDub, "Chinese/Title");
    CloseDialog();
    MarkFilter(0);
    OpenAtStudied(Dictionary().GetChineseDataListByType(ChineseDictionaryService::All));
    StatsService::Instance().ModuleClick(StatsService::ModuleType::Dictionary);
}

// After a game: was it the last of the character's four? If the app was restarted in between, `Gold` is from another level, which
// has already paid it.
void ChineseDictionaryBehaviour::CheckComplete() {
    auto played = Preferences::GetText(kPlayed);
    if (played.empty()) return;
    // Deleted before the checks, so that each game is looked at once, also when the character
    // isn't complete yet.
    Preferences::Delete(kPlayed);
    auto character = Dictionary().SearchForChineseData(played);
    if (!character || character->status != ChineseDictionaryUserInfo::Learned) return;
    bool isFromGame = LevelSceneHelper::playType == LevelPlayType::Dictionary;
    bool isNew = RecordLearnedLevel(character->levelId, isFromGame ? LevelSceneHelper::Gold : 0);
    if (isNew) LevelSceneHelper::TempLevelSpeed = LevelSceneHelper::LevelId = 0;
}

void ChineseDictionaryBehaviour::OnClickX() {
    IS_READER = false;
    PackageSceneHelper::LoadMainScene();
}
void ChineseDictionaryBehaviour::OnClickSkipWord() {
    ApplicationUtil::skipSceneType = 1;
    PackageSceneHelper::LoadChineseSkipScene();
}

// ---------- Filters and search

void ChineseDictionaryBehaviour::MarkFilter(int index) {
    // A filter replaces the result of a search, so the number of the found character goes too.
    searchIndex->SetActive(false);
    btnBG->SetLocalPosition({btns->Child(index)->LocalPosition().x, 0, 0});
}

void ChineseDictionaryBehaviour::OnClickBtns(int index) {
    using Service = ChineseDictionaryService;
    // In the order of the filter buttons, because the same index also picks the child of `btns` in
    // MarkFilter.
    constexpr int kTypes[] = {Service::All, Service::Learned, Service::ToRepeat, Service::NotLearned, Service::Skipped};
    inputField->SetText("");
    if (index < 0 || index >= int(std::size(kTypes))) return;
    MarkFilter(index);
    auto list = Dictionary().GetChineseDataListByType(kTypes[index]);
    // Only the full list has tabs. tabIndex isn't touched by the other filters, so "all" opens the
    // tab that was open last.
    if (index == 0) ShowTabs(std::move(list));
    else ShowList(std::move(list));
}

void ChineseDictionaryBehaviour::SearchChineseTxt() {
    std::string wanted(Trim(inputField->GetText()));
    // Blank input does nothing and leaves the list and the field as they are.
    if (wanted.empty()) return;
    inputField->Deactivate();
    inputField->SetText("");  // cleared for the next search
    auto found = Dictionary().SearchForChineseData(wanted);
    // Only the dialog changes here; the grid keeps the list that it had.
    if (!found) {
        dialog->SetActive(true);
        dialogItem->SetActive(false);
        dialogNull->SetActive(true);
        dialogTitle->text = "温馨提示";
        return;
    }
    searchIndex->SetActive(true);
    searchIndexTxt->text = std::to_string(found->wordId);
    ShowList({*found});
}

// ---------- A character's card

void ChineseDictionaryBehaviour::ShowDialog(const ChineseDictionaryData& data) {
    auto icon = IconOf(data, true);
    if (icon == CharacterIcon::Skipped) {
        // One tip at a time: further taps do nothing while it is there.
        if (skipTip) return;
        skipTip = Spawn("Prefabs/ChineseSkip/DialogSkipTip", Find("Canvas"));
        return AudioHelper::PlayAudio(audioDub, "Main/has_been_skipped");
    }
    if (icon == CharacterIcon::New) return AudioHelper::PlayAudio(audioDub, "Chinese/unstady");
    // Copied, because the cell may get another character while the card is open, and the game
    // buttons still need this one.
    onClickSelectData = data;
    dialog->SetActive(true);
    dialogItem->SetActive(true);
    dialogNull->SetActive(false);
    dialogTitle->text = "第" + std::to_string(data.wordId) + "字";
    dialogWord->sprite = Load<Sprite>(PictureOf(data.word));
    dialogImg->sprite = Load<Sprite>(PathOf(icon));
    ren->SetActive(data.recognize != 0);
    xue->SetActive(data.lesson != 0);
    lian->SetActive(data.practise != 0);
    xie->SetActive(data.write != 0);
}

void ChineseDictionaryBehaviour::CloseDialog() {
    dialog->SetActive(false);
    Preferences::Delete(kPlayed);
}

void ChineseDictionaryBehaviour::OnClickDialogBtn(int type) {
    if (type < 0 || type >= int(std::size(kGames))) return;
    // Stored in the preferences rather than in a member, since the screen is gone while the game
    // runs and starts anew afterwards.
    Preferences::SetText(kPlayed, onClickSelectData.word);
    int levelId = onClickSelectData.levelId;
    // Asked before a preparation is made, so that a missing pack only shows its message and the
    // card stays open.
    if (auto needs = kPreparations[type]->needsOf(levelId); !needs)
        return GameManager::Instance()->ShowMsg(needs.Error().message, {}, TextAlign::MiddleLeft);
    // Held by a member, so that it lives on after this call. A further tap replaces it.
    preparation = Make<LevelPreparation>(*kPreparations[type]);
    // `type` and `levelId` are captured by value: the game that opens is the one tapped, whatever
    // card is shown by then.
    preparation->Begin(levelId, WhileHere([type, levelId] { kGames[type].open(levelId); }));
}
