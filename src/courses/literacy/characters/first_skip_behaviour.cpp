/*
 * Leads parents through four panels, stores the word ids they ticked and opens the main scene.
 * skipList carries the answer: the first step resets it, taps in the third toggle ids in it, the
 * fourth shows it for review and Save sends it. stage holds the size of the chosen book and cuts
 * the list offered in the third step. Both grids are filled by Fill with FirstSkipItem cells,
 * which load their pictures asynchronously and report taps through actionSkip.
 */
#include "courses/literacy/characters/first_skip_behaviour.h"

#include "account/membership.h"
#include "account/waiting.h"
#include "base/preference_keys.h"
#include "courses/literacy/characters/character_pictures.h"
#include "engine/gfx/glyph_picture.h"
#include "engine/io/preferences.h"
#include "engine/scene/resources.h"
#include "progress/characters/chinese_dictionary_service.h"
#include "progress/characters/chinese_skip_service.h"
#include "shell/audio_helper.h"
#include "shell/game_manager.h"
#include "shell/package_scene_helper.h"

SC_CLASS(FirstSkipItem, Component, imgBg, text, imgSkip, OnClickItem)
SC_CLASS(FirstSkipBehaviour, Component, audioDub, Dialog1, Dialog2, Dialog3, Dialog4, Dialog2ImgStage2, Dialog2ImgStage3, Dialog1BtnSelect,
         Dialog2BtnStarStudys, Dialog3BtnFinish, Dialog4BtnStarStudys, vertical1, vertical2, book1, book2, book3, textLoginStatus, headBottom,
         Dialog1ClickBook, Dialog1ClickSelect, Dialog2ClickPreviousStep, Dialog2ClickStarStudy, Dialog3ClickPreviousStep, Dialog3ClickFinish,
         Dialog4ClickPreviousSte, Dialog4ClickStarStudy, ClickClose)

namespace {

// Word ids that are ticked in advance whenever the first step opens.
constexpr int kUsuallyKnown[] = {1, 2, 3, 4, 5, 6, 15, 16, 23, 24};
// Doubles as the values of stage, so no entry may be 0, which means that no book is chosen. The
// beginner's 1 is only a marker: that choice leaves for step 2 before a list is cut to length.
constexpr int kCharactersOfBook[] = {1, 36, 90};  // 1: a beginner
constexpr int kColumns = 6, kRows = 7;

ChineseDictionaryService& Dictionary() { return ChineseDictionaryService::getInstance(); }

// Both the beginner's way and a finished review end here. ClickClose doesn't, so closing the
// dialog leaves these two preferences unwritten.
void OpenMap() {
    Preferences::SetInt(UserDefaultKey::IsMainFirstSkip, 1);
    Preferences::SetInt(UserDefaultKey::FirstShowLevel, 1);
    PackageSceneHelper::LoadMainScene();
}

}  // namespace

// ---------- A character

void FirstSkipItem::SetItemData(const ChineseDictionaryData& data, bool isPicked, bool showsMark) {
    // Has to be compared before dictData is overwritten. A tap that only flips the tick passes the
    // same word again, so the background changes without loading the picture anew.
    bool isOther = dictData.word != data.word;
    dictData = data;
    imgBg->sprite = Load<Sprite>(isPicked ? "Sprites/MainFirstSkip/word_bg_select" : "Sprites/MainFirstSkip/word_bg");
    imgSkip->SetActive(showsMark);
    if (isOther) Start(ShowWord());
}

Task<> FirstSkipItem::ShowWord() {
    // A copy that outlives the wait. If the cell has been given another character meanwhile, the
    // late picture is dropped and the newer call shows its own.
    std::string word = dictData.word;
    text->object->SetActive(false);
    auto picture = co_await LoadCharacter(PictureOf(word));
    if (word != dictData.word) co_return;
    text->sprite = picture;
    text->object->SetActive(picture);
}

void FirstSkipItem::OnClickItem() {
    if (actionSkip) actionSkip(*this);
}

// ---------- The steps

void FirstSkipBehaviour::OnStart() {
    InitUserInfo();
    ShowDialog1();
}

void FirstSkipBehaviour::InitUserInfo() {
    bool hasPhone = !Membership::Instance().Mobile().empty();
    textLoginStatus->SetActive(!hasPhone);
    headBottom->SetActive(hasPhone);
}

// Steps count from 1 to 4 and the arrays from 0, so step 3 activates panels[2] and takes hints[2].
// A value outside that range must not be passed, as hints is indexed unchecked.
void FirstSkipBehaviour::ShowStep(int step) {
    Ref<SceneObject> panels[] = {Dialog1, Dialog2, Dialog3, Dialog4};
    for (int i = 0; i < int(std::size(panels)); ++i) panels[i]->SetActive(i + 1 == step);
    AudioHelper::PlayAudio(audioDub, "MainFirstSkip/dialog" + std::to_string(step) + "_hint");
    Ref<ComponentShake> hints[] = {{}, Dialog2BtnStarStudys, Dialog3BtnFinish, Dialog4BtnStarStudys};  // step 1 waits for a choice
    if (auto hint = hints[step - 1]) hint->isEnable = true;
}

// Also the way back from steps 2 and 3: ticks made so far are replaced by the preset ones and a
// book must be chosen again. Going back from step 4 only calls ShowStep(3), which keeps skipList.
void FirstSkipBehaviour::ShowDialog1() {
    skipList.assign(std::begin(kUsuallyKnown), std::end(kUsuallyKnown));
    stage = 0;
    for (auto book : {book1, book2, book3}) book->Play("1");
    ShowStep(1);
}

void FirstSkipBehaviour::Dialog1ClickBook(int index) {
    if (index < 1 || index > int(std::size(kCharactersOfBook))) return;
    stage = kCharactersOfBook[index - 1];
    Ref<KeyframePlayer> books[] = {book1, book2, book3};
    for (int i = 0; i < int(std::size(books)); ++i) books[i]->Play(i + 1 == index ? "2" : "1");
    AudioHelper::PlayAudio(audioDub, "MainFirstSkip/dialog1_stage" + std::to_string(index),
                           WhileHere([this] { Dialog1BtnSelect->isEnable = true; }));
}

// Without a book the hint is repeated and the step stays. A beginner goes to step 2, whose button
// opens the map directly, so the preset ticks are not sent on that path.
void FirstSkipBehaviour::Dialog1ClickSelect() {
    if (stage == 0) return AudioHelper::PlayAudio(audioDub, "MainFirstSkip/dialog1_hint");
    if (stage == kCharactersOfBook[0]) return ShowStep(2);
    Dialog2ImgStage2->SetActive(stage == kCharactersOfBook[1]);
    Dialog2ImgStage3->SetActive(stage == kCharactersOfBook[2]);
    auto offered = Dictionary().GetChineseDataListByType(ChineseDictionaryService::All);
    // The minimum keeps resize from growing the list: with 60 characters and a stage of 90 all 60
    // stay, and no empty records are appended.
    offered.resize(std::min(offered.size(), size_t(stage)));
    ShowStep(3);
    Fill(*vertical1, std::move(offered), false);
}
void FirstSkipBehaviour::Dialog2ClickStarStudy() { OpenMap(); }

void FirstSkipBehaviour::Dialog3ClickFinish() {
    auto picked = Dictionary().GetChineseDataListByType(ChineseDictionaryService::All);
    // Filters the whole dictionary, not just the chosen book, so a preset tick beyond the first 36
    // is reviewed too, as Save will send it. The order is the dictionary's, not that of the taps.
    std::erase_if(picked, [this](auto& character) { return std::ranges::find(skipList, character.wordId) == skipList.end(); });
    ShowStep(4);
    Fill(*vertical2, std::move(picked), true);
}

void FirstSkipBehaviour::Fill(UIVertical& grid, std::vector<ChineseDictionaryData> list, bool isReview) {
    grid.Init(grid.itemWidth, grid.itemHeight, kColumns, kRows);
    // Counted first, because the list is moved into the callback within the same call that needs
    // its size.
    int count = int(list.size());
    grid.InitList(count, [this, list = std::move(list), isReview](SceneObject* object, int index) {
        auto& character = list[size_t(index)];
        auto* item = object->Need<FirstSkipItem>();
        // The tick is read from skipList each time the grid asks for a cell, so it doesn't depend
        // on what the cell showed before.
        item->SetItemData(character, std::ranges::find(skipList, character.wordId) != skipList.end(), isReview);
        if (isReview) return;
        item->actionSkip = [this](auto& tapped) {
            int word = tapped.dictData.wordId;
            // erase returns how many ids it removed. The first tap on an unticked 7 removes none
            // and adds it; the second removes it again.
            bool wasPicked = std::erase(skipList, word) > 0;
            if (!wasPicked) skipList.push_back(word);
            tapped.SetItemData(tapped.dictData, !wasPicked, false);
        };
    });
}

void FirstSkipBehaviour::Dialog4ClickStarStudy() { Start(Save()); }

// Without a network the list stays on the device and is sent after the next login. Only a refusal by the server
// keeps the parents on this screen.
Task<> FirstSkipBehaviour::Save() {
    std::vector<std::string> words;
    for (int word : skipList) words.push_back(std::to_string(word));
    auto& skipped = ChineseSkipService::getInstance();
    // Kept before sending, so that the choice is already stored when the request fails.
    skipped.Keep(words);
    auto sent = co_await WithLoading(GameManager::Instance(), "正在加载中...", skipped.Send());
    // An error without a message counts as passable and opens the map. One with a message is
    // shown, and the review stays open for another try.
    if (!sent && !sent.Error().message.empty()) GameManager::Instance()->ShowMsg(sent.Error().message);
    else OpenMap();
}
