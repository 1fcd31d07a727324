#pragma once
#include "content/level_preparation.h"
#include "content/list_service.h"
#include "courses/cards/card_packs.h"

// A picture book of the English course. `ItemId` is also the number of its lesson and of its pack.
struct EnglishBookInfo {
    std::string BookName, Thumb;
    int ItemId = 0;
    void JsonMap(const Json&);
    int Key() const { return ItemId; }
};

class EnglishBookListService : public ListService<EnglishBookInfo>, public Service<EnglishBookListService> {
public:
    EnglishBookListService() : ListService(AppType::English, "Book") {}
    Task<Result<>> Refresh() { return ListService::Refresh(Stamp::BookList, "v1/book/list"); }
};

// What a book needs on the device, wherever it is opened from: the list, a lesson, or the child's recordings.
extern const PreparationRow kEnglishBookPreparation;
extern const CardPacks kPacksOfEnglishBooks;
