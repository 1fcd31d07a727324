#pragma once
#include "courses/cards/card_list.h"

class BouncedCtl;

// The English picture books, eight to a page. Once a book's pack is on the device, a tap asks whether the child wants to
// hear it or read it aloud.
class EnglishBookListUI : public CardList {
public:
    EnglishBookListUI();
    void OnClickGoWord();  // opens the child's recordings

private:
    SC_PRIVATE;
    Task<> Show() override;
    void Open(int itemId) override;
    Task<> ShowRecordingsHint();

    Ref<BouncedCtl> bctl;
    Ref<SceneObject> goWordTip;  // shows where to hear the recordings
};
