/*
 * Lets the child pick five characters and a kind of questions, and hands both to the game through
 * the preferences. A tab gathers characters from the dictionary, sorts them by progress and fills
 * a list of ExamItem cells, whose taps come back to SelectItem. The choice is held twice, in
 * `slots` for the display and in `selectWords` for the order of choosing, and the two must change
 * together. StartGame writes the word ids, which ExamChoice reads back.
 */
#include "courses/literacy/test/exam_select.h"

#include "base/app_const.h"
#include "base/application_util.h"
#include "courses/literacy/characters/character_pictures.h"
#include "engine/gfx/glyph_picture.h"
#include "engine/io/preferences.h"
#include "engine/scene/resources.h"
#include "engine/scene/template.h"
#include "progress/characters/chinese_dictionary_service.h"
#include "progress/stores/study_progress_service.h"
#include "shell/audio_helper.h"
#include "shell/package_scene_helper.h"

SC_CLASS(ExamItem, Component, select, icon, wordImg, OnClickItem)
SC_CLASS(ExamSelectMain, Component)
SC_CLASS(ExamSelect, Component, vertical, selectItems, selectCount, note, startBtn, allBtn, unCompBtn, leftBtn, rightBtn, dialog, audio, ClickAllBtn,
         ClickUncompBtn, OnClickSelectItem, OnClickLeftBtn, OnClickRightBtn, StartGame, OnclickBack)

// ---------- What was chosen

bool ExamChoice::IsByEar() { return Preferences::GetInt(AppConst::ExamSlelectModel) == 0; }
bool ExamChoice::WasMade() { return Preferences::Has(kWords); }
// The ids are stored with a space after each, so the text is trimmed before it is split. Pieces
// that are not numbers are skipped.
std::vector<int> ExamChoice::WordIds() {
    std::vector<int> ids;
    for (auto& text : Split(Trim(Preferences::GetText(kWords)), " "))
        if (int64_t id; ParseNumber(text, id)) ids.push_back(int(id));
    return ids;
}
void ExamChoice::Forget() { Preferences::Delete(kWords); }

// ---------- A cell

void ExamItem::InitData(const ChineseDictionaryData& data) {
    dictData = data;
    OnSelect(false);
    icon->SetActive(data.status == ChineseDictionaryUserInfo::Met);
    wordImg->object->SetActive(false);
    Start(ShowWord());
}
Task<> ExamItem::ShowWord() {
    std::string word = dictData.word;
    auto picture = co_await LoadCharacter(PictureOf(word));
    // The cell may have been given another character during the loading. The late picture is
    // dropped then, as the newer call brings its own.
    if (word != dictData.word) co_return;
    wordImg->sprite = picture;
    wordImg->object->SetActive(picture);
}
void ExamItem::OnSelect(bool isS) {
    isSelect = isS;
    select->SetActive(isS);
}
void ExamItem::OnClickItem() {
    if (ItemAction) ItemAction(*this);
}

// ---------- The screen

void ExamSelectMain::OnWake() { Spawn(ApplicationUtil::IsDeviceForPad() ? "Prefabs/Exam/Canvas2" : "Prefabs/Exam/Canvas1"); }

// ChooseMode goes through the same handlers as a tap, so the stored mode also sets the highlight
// and the note.
void ExamSelect::OnStart() {
    AudioHelper::PlayAudio(audio, "Exam/select5");
    ShowSelected();
    ClickAllBtn();
    ChooseMode(ExamChoice::IsByEar());
}

void ExamSelect::ClickAllBtn() {
    using Knows = ChineseDictionaryUserInfo;
    auto& dictionary = ChineseDictionaryService::getInstance();
    auto all = dictionary.GetChineseDataListByStatus(Knows::Learned);
    // The order of joining hardly matters, since OpenTab sorts by level.
    for (auto& met : dictionary.GetChineseDataListByStatus(Knows::Met)) all.push_back(std::move(met));
    OpenTab(all, true);
}
void ExamSelect::ClickUncompBtn() {
    OpenTab(ChineseDictionaryService::getInstance().GetChineseDataListByType(ChineseDictionaryService::ToRepeat), false);
}

// The latest characters come first.
void ExamSelect::OpenTab(const std::vector<ChineseDictionaryData>& dataList, bool isAll) {
    allBtn->SetActive(isAll);
    unCompBtn->SetActive(!isAll);
    // Pointers are enough here because the entries are copied into `shown` before `dataList` can
    // go away. Characters whose level is not in the progress list are never copied, so they don't
    // appear.
    std::multimap<int, const ChineseDictionaryData*> byLevel;
    for (auto& data : dataList) byLevel.emplace(data.levelId, &data);
    std::vector<ChineseDictionaryData> shown;
    auto& levels = StudyProgressService::getInstance().GetList();
    for (auto level = levels.rbegin(); level != levels.rend(); ++level)
        for (auto [at, end] = byLevel.equal_range((*level)->LevelId); at != end; ++at) shown.push_back(*at->second);
    // Taken before the call below, which moves `shown` into the callback. Arguments have no fixed
    // order of evaluation, so asking for the size there could give 0.
    int count = int(shown.size());
    vertical->InitData();
    vertical->InitList(count, WhileHere([this, shown = std::move(shown)](SceneObject* cell, int index) {
        auto* item = cell->Need<ExamItem>();
        item->InitData(shown[size_t(index)]);
        item->ItemAction = WhileHere([this](ExamItem& tapped) { SelectItem(tapped); });
        // Has to follow InitData, which clears the mark. This is how a choice stays visible after
        // a change of tabs.
        item->OnSelect(IsSelected(item->dictData.word));
    }));
}

bool ExamSelect::IsSelected(const std::string& word) const {
    return std::ranges::any_of(slots, [&](auto& slot) { return slot && slot->word == word; });
}

void ExamSelect::SelectItem(ExamItem& item) {
    // Comes before the test for a repeated character, so with five chosen, any tap on a cell
    // brings up the hint. It also guarantees that the search below finds a free slot.
    if (selectWords.size() == kCharacters) {
        Start(ShowDialog());
        return;
    }
    if (IsSelected(item.dictData.word)) return;
    *std::ranges::find(slots, false, [](auto& slot) { return slot.has_value(); }) = item.dictData;
    // The new id goes to the end even if its slot is in the middle. After choosing A, B, C,
    // removing B and choosing D, the slots show A, D, C, while the ids are in the order A, C, D.
    selectWords.push_back(item.dictData.wordId);
    item.OnSelect(true);
    ShowSelected();
}
void ExamSelect::OnClickSelectItem(int index) {
    if (index < 0 || size_t(index) >= kCharacters || !slots[size_t(index)]) return;
    auto given = *std::exchange(slots[size_t(index)], {});
    std::erase(selectWords, given.wordId);
    // The character may have no cell in the open tab. Then nothing is unmarked here, and its cell
    // gets the right state when it is filled.
    for (auto* item : FindAll<ExamItem>())
        if (item->dictData.word == given.word) item->OnSelect(false);
    ShowSelected();
}

void ExamSelect::ShowSelected() {
    for (size_t i = 0; i < kCharacters; ++i) {
        auto* word = selectItems->Child(int(i))->Need("Word");
        word->SetActive(slots[i].has_value());
        if (slots[i]) word->Need<Image>("Picture")->sprite = Load<Sprite>(PictureOf(slots[i]->word));
    }
    selectCount->text = std::to_string(selectWords.size());
    // The button shows only with exactly five characters, the same condition that StartGame
    // checks.
    startBtn->SetActive(selectWords.size() == kCharacters);
}

Task<> ExamSelect::ShowDialog() {
    // Further taps while the hint is visible don't start a second timer.
    if (dialog->IsActive()) co_return;
    dialog->SetActive(true);
    co_await Seconds(2);
    dialog->SetActive(false);
}

void ExamSelect::ChooseMode(bool isByEar) {
    if (isByEar) OnClickRightBtn();
    else OnClickLeftBtn();
}
void ExamSelect::OnClickRightBtn() {
    rightBtn->SetActive(true);
    leftBtn->SetActive(false);
    note->text = "已选单测模式5次";
    // Saved at once, as 0 for the spoken questions and 1 for the other kind; ExamChoice::IsByEar
    // compares with 0.
    Preferences::SetInt(AppConst::ExamSlelectModel, 0);
}
void ExamSelect::OnClickLeftBtn() {
    leftBtn->SetActive(true);
    rightBtn->SetActive(false);
    note->text = "已选预/测模式10次";
    Preferences::SetInt(AppConst::ExamSlelectModel, 1);
}

void ExamSelect::StartGame() {
    if (selectWords.size() != kCharacters) return;
    AudioHelper::PlayAudio(audio, "Main/click_effect", WhileHere([this] {
        std::string ids;
        for (int id : selectWords) ids += std::to_string(id) + " ";
        // The invitation dialog sets 1 here, so the value tells the two ways into a test apart.
        ApplicationUtil::examEntrance = 0;
        Preferences::SetText(ExamChoice::kWords, ids);
        PackageSceneHelper::LoadScene(ApplicationUtil::IsDeviceForPad() ? "ExamGameScenePad" : "ExamGameScene", true);
    }));
}
void ExamSelect::OnclickBack() { PackageSceneHelper::LoadMainScene(); }
