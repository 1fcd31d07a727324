/*
 * Shows a card for each book in the list whose recordings are marked as finished. `Show` fetches
 * the book list, `BindingList` rebuilds the cards from it, and `Open` hands the chosen book to the
 * viewer scene through `BookSceneHelper`. While the list is edited, a tap on a card toggles its
 * mark instead, and deleting the marked readings builds the list anew.
 */
#include "courses/books/english/english_my_word_list_ui.h"

#include "courses/books/english/book_recordings.h"
#include "courses/books/english/book_scene_helper.h"
#include "courses/books/english/english_books.h"
#include "shell/open_scene.h"

SC_CLASS(EnglishMyWordListItem, Component, DeleteButton, Select)
SC_CLASS(EnglishMyWordListUI, CardList, viewer, backScene, emptyObj, editObj, doneObj, deleteObj, TestOnClickBack, DeleteClickAllItem)
SC_ALIAS("Oral_worksUI1", EnglishMyWordListUI)

static const CardListRow kReadAloud{kEnglishBookPreparation, kPacksOfEnglishBooks, "EnglishPrefabs/EnglishBookList/EnglishMyWordListItem", "EnglishPrefabs/EnglishBookList/EnglishBookListPage",
                                    [](int) {}};

EnglishMyWordListUI::EnglishMyWordListUI() : CardList(kReadAloud) {}

Task<> EnglishMyWordListUI::Show() {
    auto& books = EnglishBookListService::getInstance();
    if (co_await FetchList("正在获取绘本信息", "获取绘本信息失败", books.Refresh(), [&] { return !books.GetList().empty(); })) BindingList();
}

void EnglishMyWordListUI::BindingList() {
    ClearCards();
    for (auto& book : EnglishBookListService::getInstance().GetList())
        if (BookRecordings(book->ItemId).IsFinished()) AddCard(book->ItemId, book->BookName, book->Thumb);
    CardsAreThere();
    emptyObj->SetActive(cards.empty());
    // Comes after the cards are added: it hides the ring on the new cards, and shows the edit
    // button only if there are cards.
    SetEdit(false);
}

void EnglishMyWordListUI::Open(int itemId) {
    BookSceneHelper::LevelId = itemId;
    BookSceneHelper::IsStudy = false;
    BookSceneHelper::IsNewMainScene = backScene == "EnglishMainSceneNew";
    BookSceneHelper::LoadScene(viewer);
}
void EnglishMyWordListUI::OnClickBack() { OpenScene(backScene); }

// ---------- Editing

void EnglishMyWordListUI::SetEdit(bool isOn) {
    isEdit = isOn;
    // This one reference stands for the whole set: a scene with `editObj` must have `doneObj` and
    // `deleteObj` too.
    if (!editObj) return;
    editObj->SetActive(!isEdit && !cards.empty());
    doneObj->SetActive(isEdit);
    deleteObj->SetActive(isEdit);
    for (auto& card : cards) card->Need<EnglishMyWordListItem>()->ShowDeleteButton(isEdit);
}

bool EnglishMyWordListUI::CheckPermissions(int itemId) {
    if (!isEdit) return true;
    auto card = std::ranges::find(cards, itemId, [](auto& each) { return each->ItemId; });
    (*card)->Need<EnglishMyWordListItem>()->ClickDeleteButton();
    return false;
}

void EnglishMyWordListUI::DeleteClickAllItem() {
    bool isAnyMarked = false;
    for (auto& card : cards) {
        if (!card->Need<EnglishMyWordListItem>()->IsSelected()) continue;
        BookRecordings(card->ItemId).DeleteAll();
        isAnyMarked = true;
    }
    // After the loop, since `BindingList` clears the cards it walks over. With nothing marked, the
    // list stays in editing.
    if (isAnyMarked) BindingList();
}
