/*
 * Turns a general PackCard into a picture book's card. Show fills the card and routes its tap to
 * OnClick; BeginLevel hands the download to PackCard::Prepare with the rules in kPicBooks, and on
 * success the manager above opens the book. Whether a book is ready is read from the disk, not
 * from a stored flag.
 */
#include "courses/books/shelf/pic_book_item_element.h"

#include "content/background_download.h"
#include "content/module_catalogues.h"
#include "courses/books/shelf/pic_book_item_manager.h"
#include "engine/audio/audio_source.h"

SC_CLASS(PicBookItemElement, Component, id, categoryId, playEffect, OnClick, BeginLevel)

namespace {

BookResService& Packs() { return BookResService::getInstance(); }
bool IsHere(int book) { return FolderExists(Packs().GetItemPath(book)); }

Result<PackNeeds> NeedsOf(int book) {
    auto record = Packs().GetResInfo(book);
    // Without a record the list is requested again and this attempt fails with the message.
    if (!record) return FailAndAskAgain(Packs().RequestResList(true), "未获取到场景资源信息");
    // The record may still say that the book was unpacked although its folder is gone, so it is
    // set back to waiting.
    if (!IsHere(book)) {
        record->DownloadStatus = DownloadStatus::WaitDownload;
        record->IsUnZiped = false;
    }
    return PackNeeds{{Packs().GetPack(record)}};
}

const PreparationRow kPicBooks{NeedsOf, [] { LevelBGDownload::getInstance().StopDownload(); }, [](int change) { return Packs().SetDownloadCount(change); }};

}  // namespace

void PicBookItemElement::Show(int book, int category, std::string title) {
    constexpr size_t kLetters = 8;
    id = book;
    categoryId = category;
    // Counts letters instead of bytes, so no character is cut in half: 8 letters stay whole, while
    // 9 become the first 8 and "..".
    if (auto letters = Decode(title); letters.size() > kLetters) title = Encode(letters.substr(0, kLetters)) + "..";
    auto* card = Need<PackCard>();
    card->Show(book, 0, title, "");
    card->actionClick = [this](PackCard&) { OnClick(); };
    ShowState();
}

void PicBookItemElement::ShowState() { Need<PackCard>()->SetState(IsHere(id) ? PackCard::State::Ready : PackCard::State::Waiting); }

void PicBookItemElement::OnClick() {
    if (playEffect) PlayOnce(playEffect);
    BeginLevel();
}

void PicBookItemElement::BeginLevel() {
    Need<PackCard>()->Prepare(kPicBooks, WhileHere([this] {
        ShowState();
        object->GetInParents<PicBookItemManager>()->OpenBook(*this);
    }), WhileHere([this] { ShowState(); }));
}
