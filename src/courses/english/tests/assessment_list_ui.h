#pragma once
#include "courses/cards/card_list.h"

// The tests of the English lessons, eight to a page. Each opens once its lesson has been played; the first is always open.
class AssessmentListUI : public CardList {
public:
    AssessmentListUI();

protected:
    SC_PRIVATE;
    Task<> Show() override;
    void Open(int itemId) override;
    bool IsLocked(int itemId) const override;
    bool CheckPermissions(int itemId) override;
    const char* Home() const override;
};
