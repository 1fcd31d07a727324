#pragma once
#include "content/level_preparation.h"
#include "content/list_service.h"
#include "courses/cards/card_packs.h"

// A picture book of the English course. It has the number of its lesson and of its pack.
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

// Whoever opens a book needs its pack: the list, a lesson, the child's recordings of it.
extern const PreparationRow kEnglishBookPreparation;
extern const CardPacks kPacksOfEnglishBooks;
