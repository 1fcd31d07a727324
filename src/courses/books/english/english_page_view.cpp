/*
 * Puts the strip of pages into the scroll view and moves it to a page, by message or by finger.
 * `Fill` must come before "pageViewStartInit", because the stops are computed from the strip's
 * size. Both ways of turning meet in `SetPage`, which reports the new page to other components,
 * except after "autoWordCurrentPageChange".
 */
#include "courses/books/english/english_page_view.h"

#include "courses/books/english/book_recordings.h"
#include "courses/books/english/book_scene_helper.h"
#include "engine/io/preferences.h"
#include "engine/scene/template.h"
#include "hotfix/bundle_cache.h"
#include "ui/messenger.h"

SC_CLASS(EnglishPageView, PageSnap, isWord, StartInit)

void EnglishPageView::OnWake() {
    PageSnap::OnWake();
    Messenger::AddListener("pageViewStartInit", this, &EnglishPageView::StartInit);
}

int EnglishPageView::Fill(const std::string& strip) {
    auto pages = ResourcesUtil::Load<Template>("book" + std::to_string(BookSceneHelper::LevelId) + "/Prefabs/" + strip + ".prefab");
    if (!pages) return 0;
    rect->content = pages->Spawn(rect->viewport);
    rect->content->SetAnchoredPosition({0, -rect->viewport->Size().y / 2});
    Preferences::SetInt("bookTotalPage", rect->content->ChildCount());
    return rect->content->ChildCount();
}

void EnglishPageView::StartInit(int mode) {
    if (mode != isWord || !Content()) return;
    float width = object->Size().x;
    posList = PageStops(Content()->ChildCount(), width, Content()->Size().x - width);
    // Added only after the check of the mode, so a view that ignored the start ignores these
    // requests too.
    Messenger::AddListener("wordCurrentPageChange", this, [this](int page) { GoTo(page, true); });
    Messenger::AddListener("autoWordCurrentPageChange", this, [this](int page) { GoTo(page, false); });
}

void EnglishPageView::GoTo(int page, bool isTold) {
    if (page < 0 || page >= int(posList.size())) return LogWarning("页码不存在");
    SetPage(page, isTold);
    MoveTo(page);
}

void EnglishPageView::SetPage(int page, bool isTold) {
    SetPageIndex(page);
    if (isTold) Messenger::Broadcast("currentPageIndex", std::to_string(page));
}

// Turns one page at most, however long the drag was. A child who reads aloud can't skip a page.
int EnglishPageView::PageAfterDrag(float start, float end) const {
    int pages = int(posList.size());
    int turned = std::abs(end - start) < kStill ? 0 : end > start ? 1 : -1;
    int page = std::clamp(currentPageIndex + turned, 0, pages - 1);
    if (isWord != ReadAloud) return page;
    // When the pages are recorded from the first on, their number is also the index of the next
    // one to read. With 3 recorded, a drag from page 3 towards 4 sends the hint and stays on 3.
    int read = BookRecordings(BookSceneHelper::LevelId).CountNew(pages);
    if (page <= read) return page;
    Messenger::Broadcast("showTipsBg", page, MessengerMode::DONT_REQUIRE_LISTENER);
    return read;
}
