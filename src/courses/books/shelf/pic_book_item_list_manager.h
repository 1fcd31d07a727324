#pragma once
#include "courses/books/shelf/pic_book_item_element.h"
#include "courses/books/shelf/pic_book_request.h"
#include "engine/ui/layout.h"

// A board of the shelf: a picture at its head, and its books in two rows.
class PicBookItemListManager : public Component {
public:
    Ref<Image> head;
    Ref<GridLayout> layoutGroup;
    std::vector<Ref<PicBookItemElement>> items;

    // A board of category 0 has the best books.
    void Show(int category, const std::vector<int>& books, const std::vector<std::string>& titles, const Shared<AudioClip>& tapped);
    void SetHeadImg(const Shared<Sprite>& sprite);  // none: the template's own stays
    Task<> ShowCovers(Task<PicBookRequest::Sprites> covers);
    float Width() const;

    void OnStart() override;
};
