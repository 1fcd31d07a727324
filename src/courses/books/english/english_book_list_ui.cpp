/*
 * Fills the card list with the picture books and passes a tap on a card to the panel that asks how
 * to read it. Show runs in order: fetch the list, fetch the state of the packs, add the cards, and
 * only then give a hint about recordings if one is due.
 */
#include "courses/books/english/english_book_list_ui.h"

#include "courses/books/english/book_scene_helper.h"
#include "courses/books/english/book_recordings.h"
#include "courses/books/english/bounced_ctl.h"
#include "courses/books/english/english_books.h"
#include "engine/io/preferences.h"
#include "progress/stats/stats_service.h"
#include "shell/audio_helper.h"
#include "shell/open_scene.h"

SC_CLASS(EnglishBookListUI, CardList, bctl, goWordTip, OnClickGoWord)

namespace {

constexpr char kToldOfRecordings[] = "isTalkBook3";

const CardListRow kBooks{kEnglishBookPreparation, kPacksOfEnglishBooks, "EnglishPrefabs/EnglishBookList/EnglishBookListItem", "EnglishPrefabs/EnglishBookList/EnglishBookListPage",
                         [](int book) {
                             // Number 0 stands for the list itself; BouncedCtl reports the
                             // individual books.
                             if (book == 0) EnglishStatsService::GetInstance().ModuleClick(EnglishStatsService::ModuleType::Book);  // books count when opened
                         },
                         "isTalkBook", "EnglishBook/3", "EnglishMainSceneNew", 2};

}  // namespace

EnglishBookListUI::EnglishBookListUI() : CardList(kBooks) {}

Task<> EnglishBookListUI::Show() {
    // Books opened from here must lead back to this list, and GoBack would otherwise choose the
    // study report.
    BookSceneHelper::IsStudy = false;
    auto& books = EnglishBookListService::getInstance();
    bool hasBooks = co_await FetchList("正在获取绘本信息", "获取绘本信息失败", books.Refresh(), [&] { return !books.GetList().empty(); });
    // An empty list or a failed fetch ends here, without cards or a hint.
    if (!hasBooks || !co_await FetchPacks()) co_return;
    for (auto& book : books.GetList()) AddCard(book->ItemId, book->BookName, book->Thumb);
    CardsAreThere();
    // On a first visit the hint is put off, not lost: its preference is written only when it is
    // shown, so a later visit gives it.
    bool isNews = HasReadAloud() && Preferences::GetInt(kToldOfRecordings) != 2;
    if (isNews && !IsFirstVisit()) co_await ShowRecordingsHint();  // one finger at a time
}

// Shown once, after the child has read its first book aloud.
Task<> EnglishBookListUI::ShowRecordingsHint() {
    // Written first, so that leaving during the voice doesn't bring the hint back.
    Preferences::SetInt(kToldOfRecordings, 2);
    goWordTip->SetActive(true);
    co_await AudioHelper::PlayAndWait(audioPlayer, "EnglishBook/1");
    goWordTip->SetActive(false);
}

void EnglishBookListUI::Open(int itemId) { bctl->ShowBouncedUI(itemId); }
void EnglishBookListUI::OnClickGoWord() { OpenScene("EnglishMyWordListScene"); }
