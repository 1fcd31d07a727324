#pragma once
#include "courses/cards/card_list.h"
#include "progress/math_lists.h"

// A maths test, by the number of the level that opens it.
struct MathExamListInfo : ListItemInfo {
    std::string Name, Thumb;
    std::string SceneId;  // the level whose record keeps its score
    std::string Test;
    void JsonMap(const Json& reply) override;
};
class MathExamListService : public ListService<MathExamListInfo>, public Service<MathExamListService> {
public:
    MathExamListService();
};

// The tests of the maths course, eight to a page, with the scores that the child has.
class ExamListUI : public CardList {
public:
    ExamListUI();

protected:
    SC_PRIVATE;
    Task<> Show() override;
    void Open(int itemId) override;
    bool IsLocked(int itemId) const override;
    bool CheckPermissions(int itemId) override;
};
