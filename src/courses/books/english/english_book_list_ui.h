#pragma once
#include "courses/cards/card_list.h"

class BouncedCtl;

// The English picture books, eight to a page. A tap on one whose pack is here asks whether the child wants to hear it or read it aloud.
class EnglishBookListUI : public CardList {
public:
    EnglishBookListUI();
    void OnClickGoWord();  // to what the child has read aloud

private:
    SC_PRIVATE;
    Task<> Show() override;
    void Open(int itemId) override;
    Task<> TellOfRecordings();

    Ref<BouncedCtl> bctl;
    Ref<SceneObject> goWordTip;  // shows where to hear them
};
