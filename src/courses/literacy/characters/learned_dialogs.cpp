/*
 * Lists learned or skipped characters in dialogs and lets a tap replay a level. Each derived
 * OnStart gathers its characters from the dictionary and the progress records and hands them to
 * the shared Fill, after OnWake has prepared the grid. A tap runs through ClickItem, which either
 * explains that the character is skipped or stores its levelId and asks; the yes button then
 * passes that level to an item of the map.
 */
#include "courses/literacy/characters/learned_dialogs.h"

#include <ranges>

#include "account/learned_today.h"
#include "courses/literacy/characters/character_pictures.h"
#include "courses/literacy/map/level_item.h"
#include "engine/scene/resources.h"
#include "engine/scene/template.h"
#include "progress/characters/chinese_dictionary_service.h"
#include "progress/characters/chinese_skip_service.h"
#include "progress/level_lists.h"
#include "progress/stores/study_progress_service.h"
#include "shell/audio_helper.h"

SC_CLASS(LearnedDialog, Component, vertical1, confirmDialog, confirmWord, nothing, ClickConfirmYes, ClickConfirmNo, ClickClose)
SC_CLASS(LearnTodayDialog, LearnedDialog, TodaySelect, TotalSelect, LearnToday1, LearnTotal1, ClickToday, ClickTotal)
SC_CLASS(TotalLiteracyDialog, LearnedDialog, textTotal)

namespace {

// The character that a level teaches. A progress record means that it was learned, even if not all its games were counted.
std::optional<ChineseDictionaryData> CharacterOf(const std::map<int, ChineseDictionaryData>& byLevel, int levelId) {
    auto found = byLevel.find(levelId);
    if (found == byLevel.end()) return {};
    // A copy, so the raised status shows in the dialog only. A status other than New is left as it
    // is.
    auto character = found->second;
    if (character.status == ChineseDictionaryUserInfo::New) character.status = ChineseDictionaryUserInfo::Learned;
    return character;
}

// Sorted by level id, which gives TotalLiteracyDialog its order. If two characters share a level,
// try_emplace keeps the first.
std::map<int, ChineseDictionaryData> ByLevel() {
    std::map<int, ChineseDictionaryData> byLevel;
    for (auto& character : ChineseDictionaryService::getInstance().GetChineseDataListByType(ChineseDictionaryService::All))
        byLevel.try_emplace(character.levelId, character);
    return byLevel;
}

}  // namespace

// ---------- Shared by the dialogs

void LearnedDialog::OnWake() {
    confirmDialog->SetActive(false);
    vertical1->InitData();
}

void LearnedDialog::Say(const char* voice) const {
    auto* speaker = Find("Audio Source");
    AudioHelper::PlayAudio(speaker ? speaker->Get<AudioSource>() : nullptr, voice);
}

void LearnedDialog::Fill(std::vector<ChineseDictionaryData> characters) {
    // Read before the vector is moved into the callback, which then owns the characters for as
    // long as the grid keeps it.
    int count = int(characters.size());
    nothing->SetActive(count == 0);
    vertical1->InitList(count, [this, characters = std::move(characters)](SceneObject* object, int index) {
        auto* item = object->Need<ChineseDictionaryItem>();
        item->ItemAction = [this](auto& tapped) { ClickItem(tapped.dictData); };
        item->SetItemData(characters[size_t(index)], {});
    });
}

void LearnedDialog::ClickItem(const ChineseDictionaryData& character) {
    // Skipped characters never reach the question. skipTip remembers the spawned tip, so that
    // further taps repeat the voice without stacking a second one.
    if (ChineseSkipService::getInstance().Has(character.wordId)) {
        if (!skipTip) skipTip = Spawn("Prefabs/ChineseSkip/DialogSkipTip", object->Parent());
        return Say("Main/has_been_skipped");
    }
    levelId = character.levelId;
    confirmWord->sprite = Load<Sprite>(PictureOf(character.word));
    confirmDialog->SetActive(true);
}

// Entering a level is the map items' job, and any of them can do it.
void LearnedDialog::ClickConfirmYes() {
    confirmDialog->SetActive(false);
    // If the scene has no map item, the question just closes and no level starts.
    if (auto* item = FindComponent<MLevelItem>()) item->ClickItemWord(LevelListInfoService::getInstance().GetInfo(levelId), levelId);
}

// ---------- Learned today, or in total

void LearnTodayDialog::OnStart() {
    auto byLevel = ByLevel();
    auto records = StudyProgressService::getInstance().GetListNoExam();
    // Walks the records backwards, so the last one comes first. Records whose level has no
    // character in the dictionary are left out here but still count in LearnTotal1.
    for (auto& record : records | std::views::reverse)
        if (auto character = CharacterOf(byLevel, record->LevelId)) learned.push_back(*character);
    int count = LearnedToday();
    // Bounds the count to the list, since Show cuts a prefix of this length: 3 learned today with
    // only 2 characters found gives 2, and a negative count gives 0. The label still shows the
    // count itself.
    today = std::min(size_t(std::max(count, 0)), learned.size());
    LearnToday1->text = std::to_string(count);
    LearnTotal1->text = std::to_string(records.size());
    // Called directly, because Choose would do nothing if the scene starts with today's highlight
    // active.
    Show(true);
}

void LearnTodayDialog::Choose(bool isToday) {
    // A tap on the button already chosen is ignored, so the voice and the list don't start over.
    if (TodaySelect->IsActive() != isToday) Show(isToday);
}

void LearnTodayDialog::Show(bool isToday) {
    size_t count = isToday ? today : learned.size();
    Say(count == 0 ? "Main/new/learn_nothing" : isToday ? "Main/new/learn_today" : "Main/new/learn_total");
    TodaySelect->SetActive(isToday);
    TotalSelect->SetActive(!isToday);
    // The latest come first, so today's characters are simply the front of learned.
    Fill({learned.begin(), learned.begin() + long(count)});
}

// ---------- Everything the child knows

void TotalLiteracyDialog::OnStart() {
    auto& progress = StudyProgressService::getInstance();
    auto& skipped = ChineseSkipService::getInstance();
    textTotal->text = std::to_string(size_t(progress.GetListNoExamOrNoSkip()) + skipped.GetListForInt().size());

    std::vector<ChineseDictionaryData> known;
    // The skip list is asked first: a character both ticked and played appears once, with its
    // status unchanged. For the others CharacterOf gets a map with just this level, so its result
    // is never empty.
    for (auto& [levelId, character] : ByLevel())
        if (skipped.Has(character.wordId)) known.push_back(character);
        else if (progress.GetProgress(levelId)) known.push_back(*CharacterOf({{levelId, character}}, levelId));
    if (known.empty()) Say("Main/new/learn_nothing");
    Fill(std::move(known));
}
