/*
 * Builds the lists of lessons from one table of settings and opens the lesson that is tapped.
 * `LessonList` finds its row by `kind`, spawns an item for each lesson and places it on its page.
 * `LessonItem::SetItemValue` then asks `LessonService` for the level and `ProgressService` for the
 * results, which decide whether the item is locked and how it looks. A tap explains the lock or
 * goes to `Open`, which starts a game directly or, for writing, prepares the resources first.
 */
#include "courses/pinyin/lesson_lists.h"

#include "courses/pinyin/lesson_texts.h"
#include "courses/pinyin/level_manager.h"
#include "courses/pinyin/reading/read_main.h"
#include "courses/pinyin/spell_preparation.h"
#include "courses/pinyin/spelling/spell_main.h"
#include "engine/scene/resources.h"
#include "engine/scene/template.h"
#include "progress/lesson_service.h"
#include "progress/stores/progress_service.h"
#include "shell/game_manager_spell.h"
#include "shell/spell_scenes.h"

SC_CLASS(LessonList, Component, kind, isPad, scrollContent, pageView, pageControl, OnClickBack, OnClickVideo)
SC_CLASS(LessonItem, Component, imgLock, imgComplete, textTitle, imgLetter, button, imgCompleteState, completeSprite, onClickItem)

namespace {

using PackKind = LevelResTypeSpell;
using Progress = StudyProgressInfoPinYin;

// The positions of the three items on a page.
struct Places {
    float left[3], width, top, height, scale;
};

// Holds all that differs between the lists. The member pointers let the same code ask for the
// level of a lesson and read its result, whatever the kind.
struct ListRow {
    const char* kind;
    int lessons;
    int (LessonService::*levelOf)(int) const;
    bool (LessonService::*isSecond)(int) const;
    float Progress::*first, Progress::*second;
    Places phone, tablet;
    const char* item = "Prefabs/List/LessonItem";
};
constexpr float kTabletTop = 60, kTabletHeight = 440;
constexpr ListRow kRows[] = {
    {"write", 14, &LessonService::GetLevelIdForWriteIndex, &LessonService::CheckIsSecondWrite, &Progress::Write, &Progress::Write2,
     {{23, 343, 663}, 300, 45, 330, 1}, {{102, 552, 1002}, 335, kTabletTop, kTabletHeight, 1}},
    {"read", 18, &LessonService::GetLevelIdForReadIndex, &LessonService::CheckIsSecondRead, &Progress::Read, &Progress::Read2,
     {{23, 343, 663}, 280, 45, 330, 1}, {{102, 552, 1002}, 337, kTabletTop, kTabletHeight, 1}},
    {"spell", 11, &LessonService::GetLevelIdForSpellIndex, &LessonService::CheckIsSecondSpell, &Progress::Spell, &Progress::Spell2,
     {{35, 374, 713}, 304, 0, 457, 0.9f}, {{109, 553, 997}, 335, 0, 503, 1}},
    {"exam", 15, &LessonService::GetLevelIdForExamIndex, &LessonService::CheckIsSecondExam, &Progress::Exam, &Progress::Exam2,
     {{23, 343, 663}, 280, 45, 380, 1}, {{87.5f, 537.5f, 987.5f}, 365, kTabletTop, kTabletHeight, 1}, "Prefabs/List/ExamItem"},
};
constexpr int kItemsOnPage = 3;

// Returns the "bà" of "爸bà".
std::string SyllableOf(const std::string& word) { return word.substr(Encode(Decode(word)[0]).size()); }

// An unknown kind is a mistake in the scene or in a call, so it throws instead of leaving an empty
// list.
const ListRow& RowOf(const std::string& kind) {
    auto row = std::ranges::find(kRows, kind, &ListRow::kind);
    if (row == std::end(kRows)) throw std::runtime_error("no list of lessons: " + kind);
    return *row;
}

}  // namespace

// ---------- The list

void LessonList::OnStart() {
    pageView->OnPageChanged = [this](int page) {
        if (pageControl) pageControl->pageChanged(page);
    };
    pageView->BindingData();
    buildUI();
}

void LessonList::buildUI() {
    auto& row = RowOf(kind);
    auto& places = isPad ? row.tablet : row.phone;
    for (int index = 1; index <= row.lessons; ++index) {
        // Lessons count from 1, places from 0: lesson 4 gives (4 - 1) / 3 + 1 = page 2 and (4 - 1)
        // % 3 = 0, the leftmost place. The scene must contain a page for the last lesson too.
        auto* page = scrollContent->Need("page" + std::to_string((index - 1) / kItemsOnPage + 1));
        auto* item = Spawn(row.item, page);
        item->name = kind + "Item" + std::to_string(index);
        item->SetInset(Edge::Left, places.left[(index - 1) % kItemsOnPage], places.width);
        item->SetInset(Edge::Top, places.top, places.height);
        item->SetLocalScale(places.scale);
        item->Need<LessonItem>()->SetItemValue(kind, index);
    }
    // Rounds up, so that a partly filled page counts: 14 lessons give 13 / 3 + 1 = 5 pages.
    pageControl->BindingPage((row.lessons - 1) / kItemsOnPage + 1);
}

void LessonList::OnClickBack() { SpellNavigation::GoMainScene(false); }
void LessonList::OnClickVideo() {
    ApplicationUtilSpell::singleVideoType = SingleVideoTypeSpell::Write;
    LoadSpellScene("SingleVideoScene", false);
}

// ---------- An item

void LessonItem::SetItemValue(const std::string& listKind, int index) {
    kind = listKind;
    itemIndex = index;
    auto& row = RowOf(kind);
    auto& lessons = LessonService::getInstance();
    levelId = (lessons.*row.levelOf)(index);
    auto progress = ProgressService::getInstance().GetProgress(levelId);
    // Only a full 100 for the games unlocks the lesson; a level without any progress is locked
    // too.
    isLock = !progress || progress->Game != 100;
    imgLock->SetActive(isLock);
    // Nothing here sets the colour back, so this expects a newly spawned item, as `buildUI`
    // provides.
    if (isLock) button->color = Color::Hex(0xE4E0EE);
    textTitle->text = Title();
    // A level can hold two lessons of a kind, with separate results. The second reads its own
    // field, such as `Write2`, so that finishing the first doesn't mark both.
    auto part = (lessons.*row.isSecond)(index) ? row.second : row.first;
    ShowResult(progress ? (*progress).*part : 0, progress.get());
    auto letters = LettersOfLesson(kind, index);
    // A lesson without letters hides the picture instead of looking for a sprite without a name.
    imgLetter->object->SetActive(!letters.empty());
    if (!letters.empty()) imgLetter->sprite = Load<Sprite>("letters/letter_" + letters);
}

std::string LessonItem::Title() const { return "第" + ApplicationUtilSpell::GetChineseNum(itemIndex) + "课"; }

// The progress is passed for the sake of overriding classes and may be null; this version needs
// only the result. An item without `imgCompleteState` has to override it, as the image is used
// here without a check.
void LessonItem::ShowResult(float result, const Progress*) {
    bool isWriting = kind == "write";
    // A writing lesson needs more than its result: it isn't shown as done while its level is
    // locked.
    bool isDone = result == 100 && !(isWriting && isLock);
    imgComplete->SetActive(isDone);
    imgCompleteState->object->SetActive(isWriting && !isLock);
    if (isDone) imgCompleteState->sprite = completeSprite;
}

void LessonItem::onClickItem() {
    if (!isLock) return Open();
    // The message names two different numbers: the level to be finished and, through the title,
    // the lesson that it unlocks.
    GameManagerSpell::Instance()->ShowMsg("您需要完成第" + ApplicationUtilSpell::GetChineseNum(levelId) + "节关卡，才能解锁" + textTitle->text);
    if (auto* voice = Find("AudioSource")) voice->Need<AudioSource>()->Play();
}

void LessonItem::Open() {
    if (kind == "read") {
        ApplicationUtilSpell::quitType = QuitTypeSpell::ReadList;
        // Level 0 limits the game to this one lesson.
        OpenReadGame(itemIndex, 0);
    } else if (kind == "spell") {
        ApplicationUtilSpell::quitType = QuitTypeSpell::SpellList;
        OpenSpellGame(itemIndex, 0);
    } else {
        PrepareWriting();
    }
}

void LessonItem::PrepareWriting() {
    auto pack = LevelResListServiceSpell::getInstance().GetResInfo(levelId, PackKind::Write);
    if (!pack) return GameManagerSpell::Instance()->ShowMsg("未获取到写一写资源信息");
    LevelManager::getInstance().VisitScene = LevelManager::VisitSceneType::WriteScene;
    // The callback holds `pack` by value, since this method returns long before it runs.
    // `quitType` is set only there, so a preparation that never finishes leaves it as it was.
    SpellPreparation::Begin({{pack}}, WhileHere([this, pack] {
        GameManagerSpell::Instance()->Start(LevelResources::removeSpell());
        ApplicationUtilSpell::quitType = QuitTypeSpell::WriteList;
        LevelManager::getInstance().EnterWriteScene(*pack, itemIndex);
    }));
}

// ---------- The content of the lessons

std::string LettersOfLesson(const std::string& kind, int lesson) {
    auto items = ItemsOfLesson(kind, lesson);
    // For the word "爸bà" the picture is that of "bà". This kind must have at least one word, as
    // `at` throws on an empty list; the other kinds return an empty string.
    if (kind == "spell") return SyllableOf(items.at(0));  // one word is enough
    for (auto& item : items) item = KeyToLetters(item);
    return Join(items, " ");
}

void OpenReadGame(int lesson, int levelId) {
    // The lesson is handed over in statics, so both are set before the scene is loaded. Setting
    // `levelId` even when it is 0 clears the level of an earlier game.
    Read_Main::readIndex = lesson;
    Read_Main::levelId = levelId;
    LoadSpellScene("ReadScene", true);
}
void OpenSpellGame(int lesson, int levelId) {
    Spell_Main::spellIndex = lesson;
    Spell_Main::levelId = levelId;
    LoadSpellScene("SpellScene", false);
}
