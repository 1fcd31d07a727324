#pragma once
#include "ui/pages/page_snap.h"

// The pages of the open picture book in a strip, for a child who reads them aloud or hears its own reading. Other
// components turn the pages by sending messages:
//
//   "pageViewStartInit", mode            the strip is ready; views with another mode ignore it
//   "wordCurrentPageChange", page        go there
//   "autoWordCurrentPageChange", page    go there without reporting it
//
// Every other change of page is reported as "currentPageIndex", including those by a finger.
class EnglishPageView : public PageSnap {
public:
    enum Mode { ReadAloud, Recordings };

    // Loads the strip from the book's pack. Returns its number of pages, or 0 if the pack has none.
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
