#pragma once
#include "ui/pages/page_snap.h"

// The pages of the open picture book in a strip, for a child who reads them aloud or hears itself. Who leads through them sends messages:
//
//   "pageViewStartInit", mode            the strip is there; views of another mode don't listen
//   "wordCurrentPageChange", page        go there
//   "autoWordCurrentPageChange", page    go there, and tell nobody
//
// and hears "currentPageIndex" with every other change, that by a finger too.
class EnglishPageView : public PageSnap {
public:
    enum Mode { ReadAloud, Recordings };

    // The strip comes from the book's pack. How many pages it has; 0 when there is none.
    int Fill(const std::string& strip);
    void StartInit(int mode);

    void OnWake() override;

protected:
    int PageAfterDrag(float start, float end) const override;
    void TurnTo(int page, float) override { SetPage(page, true); }

private:
    SC_PRIVATE;
    void GoTo(int page, bool isTold);
    void SetPage(int page, bool isTold);

    int isWord = ReadAloud;  // the mode of this scene
};
