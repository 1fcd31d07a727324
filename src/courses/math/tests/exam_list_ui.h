#pragma once
#include "courses/cards/card_list.h"
#include "progress/math_lists.h"

// A maths test. `LevelId` is the level that unlocks it.
struct MathExamListInfo : ListItemInfo {
    std::string Name, Thumb;
    std::string SceneId;  // the level whose progress record keeps the score
    std::string Test;
    void JsonMap(const Json& reply) override;
};
class MathExamListService : public ListService<MathExamListInfo>, public Service<MathExamListService> {
public:
    MathExamListService();
};

// The tests of the maths course, eight to a page, with the child's scores.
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
