/*
 * Builds one board of the shelf: Show creates a card for each book, ShowCovers adds the pictures
 * when they arrive, and Width tells the manager where the next board begins.
 */
#include "courses/books/shelf/pic_book_item_list_manager.h"

#include "base/application_util.h"
#include "engine/scene/template.h"

SC_CLASS(PicBookItemListManager, Component, head, layoutGroup, items)

void PicBookItemListManager::OnStart() {
    if (!ApplicationUtil::IsDeviceForPad()) return;
    layoutGroup->spacing = {25, 95};
    auto* frame = head->object->Parent();
    frame->SetSize({frame->Size().x, 2 * layoutGroup->cellSize.y + layoutGroup->spacing.y});  // as high as both rows
}

// `titles` needs an entry for every book, in the same order.
void PicBookItemListManager::Show(int category, const std::vector<int>& books, const std::vector<std::string>& titles, const Shared<AudioClip>& tapped) {
    for (size_t i = 0; i < books.size(); ++i) {
        auto* item = Spawn("books/Book", layoutGroup->object)->Need<PicBookItemElement>();
        item->object->name = "item" + std::to_string(i + 1);
        item->playEffect = tapped;
        item->Show(books[i], category, titles[i]);
        items.push_back(item);
    }
}

void PicBookItemListManager::SetHeadImg(const Shared<Sprite>& sprite) {
    if (sprite) head->sprite = sprite;
}

Task<> PicBookItemListManager::ShowCovers(Task<PicBookRequest::Sprites> covers) {
    // The pictures must match `items` in number and order. A null one leaves its card as it is.
    auto pictures = co_await std::move(covers);
    for (size_t i = 0; i < items.size(); ++i)
        if (pictures[i]) items[i]->Need<PackCard>()->SetPicture(pictures[i]);
}

float PicBookItemListManager::Width() const {
    constexpr float kHead = 174, kColumn = 235;
    // An odd last book takes a column of its own: 5 books make (5 + 1) / 2 = 3 columns, so the
    // width is 3 * 235 + 174 = 879.
    return float((items.size() + 1) / 2) * kColumn + kHead;
}
