/*
 * Drags, wheels and steps paged views, page dots and carousels, and checks that each comes to rest
 * on a page or cell. MakeView builds a scroll view with a snapping component, and page changes are
 * written into the inherited told. A typical case moves the view, reads the page at once and then
 * steps long enough for the easing to end before it compares the position with the stop. The
 * tables run on one view from case to case, so a case starts on the page where the last one ended.
 */
#include <gtest/gtest.h>

#include "../engine/ui_fixture.h"
#include "ui/carousel/auto_center_by_tween.h"
#include "engine/input/pointer_event.h"
#include "engine/ui/layout.h"
#include "ui/pages/page_control.h"
#include "ui/pages/page_view.h"
#include "ui/pages/pick_view.h"

namespace {

class Pages : public OnCanvas {
protected:
    // Scrolls sideways only if the content is wider than the view, otherwise up and down. The
    // picker below has content as wide as its view and so becomes vertical. The content is set
    // before the snapping component is added.
    template <class View> View* MakeView(int pages, Vec2 size, Vec2 contentSize) {
        auto* view = Element("View", {400, 300}, size);
        auto* scroll = view->Add<ScrollView>();
        scroll->horizontal = contentSize.x > size.x;
        scroll->vertical = !scroll->horizontal;
        auto* content = view->NewChild("Content");
        content->SetRect({{0, 1}, {0, 1}, {0, 1}, {}, contentSize});
        for (int i = 0; i < pages; ++i) content->NewChild("Page" + std::to_string(i));
        scroll->content = content;
        scroll->OnWake();
        auto* snap = view->Add<View>();
        snap->OnPageChanged = [this](int page) { told += std::to_string(page); };
        return snap;
    }
    // Like a finger that lifts when the view has reached `to`.
    static void DragTo(PageSnap* view, float to) {
        // Calls the drag handlers directly and puts the view in place between them, so no pointer
        // or screen distance is involved.
        view->OnBeginDrag({});
        auto* scroll = view->Get<ScrollView>();
        scroll->horizontal ? scroll->SetHorizontalPosition(to) : scroll->SetVerticalPosition(to);
        view->OnEndDrag({});
    }
    // Runs from 0 to 1 along the axis that the view scrolls, the same scale as Stops().
    static float Position(PageSnap* view) {
        auto* scroll = view->Get<ScrollView>();
        return scroll->horizontal ? scroll->HorizontalPosition() : scroll->VerticalPosition();
    }
};

TEST_F(Pages, HaveTheirStopsSideBySide) {
    // Five pages of 800 in a view of 800 leave 3200 to scroll, so the stops lie 800 / 3200 = 0.25
    // apart. No page still gives one stop. Three pages without room to scroll must give finite
    // stops too.
    struct {
        int pages;
        float width;
        std::vector<float> stops;
    } cases[] = {
        {5, 4000, {0, 0.25f, 0.5f, 0.75f, 1}}, {2, 1600, {0, 1}}, {1, 800, {0}}, {0, 800, {0}}, {3, 800, {0, 0, 1}}};
    for (auto& c : cases) {
        auto* view = MakeView<VomCommom::PageView>(c.pages, {800, 600}, {c.width, 600});
        view->BindingData();
        EXPECT_EQ(view->Stops(), c.stops) << c.pages;
    }
}

TEST_F(Pages, TurnOneAtATime) {
    auto* view = MakeView<VomCommom::PageView>(5, {800, 600}, {4000, 600});
    view->BindingData();
    // The stops are 0.25 apart. 0.9 is near the last page, yet the view turns just one. From page
    // 1 at 0.25 the halfway point is 0.375: exactly there it stays, and at 0.38 it turns. In the
    // last case 0.1 is more than halfway from 0.25 back to 0.
    struct {
        float to;
        int page;
        const char* told;
    } cases[] = {{0.9f, 1, "1"}, {0.375f, 1, ""}, {0.38f, 2, "2"}, {0, 1, "1"}, {0.1f, 0, "0"}};
    for (auto& c : cases) {
        DragTo(view, c.to);
        EXPECT_EQ(Told(), c.told);
        Step(20);
        EXPECT_FLOAT_EQ(Position(view), view->Stops()[size_t(c.page)]);
    }
    // There is no page before the first, so the view stays.
    view->SwitchPageTo(true);
    EXPECT_EQ(view->GetCurrentPageIndex(), 0);
    view->pageTo(3);
    // The second call asks for the page that is already chosen and must not be told again.
    view->pageTo(3);
    EXPECT_EQ(Told(), "3");
    DragTo(view, 0.8f);
    Step(2);
    view->pageTo(2);
    Step(20);
    EXPECT_FLOAT_EQ(Position(view), view->Stops()[2]) << "a button wins over a swipe that still eases";
}

TEST_F(Pages, FollowAFinger) {
    auto* view = MakeView<VomCommom::PageView>(3, {800, 600}, {2400, 600});
    view->BindingData();
    Step();
    // The scroll range is 1600 pixels and the stops are 800 apart. A way of 500 passes the middle
    // and turns the page, while 200 falls short and the view goes back to page 1.
    for (auto [way, page] : {std::pair{-500.f, 1}, {-200.f, 1}, {500.f, 0}}) {
        Vec2 end{400 + way / 2, 300};
        Drag({400 - way / 2, 300}, end);
        Do(What::PointerUp, end);
        Step(20);
        EXPECT_EQ(view->GetCurrentPageIndex(), page);
        EXPECT_FLOAT_EQ(Position(view), view->Stops()[size_t(page)]);
    }
}

// It rests on a page, not between two.
TEST_F(Pages, FollowTheWheel) {
    auto* view = MakeView<VomCommom::PageView>(3, {800, 600}, {2400, 600});
    view->BindingData();
    view->sensitivity = 15;
    // The wheel goes to what is under the pointer, so the pointer has to be over the view first.
    Do(What::PointerMove, {400, 300});
    // Three events of 0.1 are too little to turn a page, and twelve are enough for one. Five full
    // notches without a rest between them still turn just one page, from 2 to 1.
    struct {
        const char* what;
        Vec2 turned;
        int events, page;
    } cases[] = {{"a notch down", {0, -1}, 1, 1}, {"a breath on a touchpad", {0, -0.1f}, 3, 1}, {"sideways on a touchpad", {0.1f, 0}, 12, 2},
                 {"a notch too many", {0, -1}, 1, 2}, {"up, without a stop", {0, 1}, 5, 1}};
    for (auto& c : cases) {
        for (int i = 0; i < c.events; ++i) Do(What::Wheel, c.turned);
        Step(40);
        EXPECT_EQ(view->GetCurrentPageIndex(), c.page) << c.what;
        EXPECT_FLOAT_EQ(Position(view), view->Stops()[size_t(c.page)]) << c.what;
    }
    auto* scroll = view->Get<ScrollView>();
    scroll->horizontal = false;  // held in place
    // An upward notch would lead from page 1 back to page 0. Neither a view that is held nor one
    // that is switched off may leave 0.5, the stop of page 1.
    Do(What::Wheel, {0, 1});
    scroll->horizontal = true;
    scroll->SetEnabled(false);
    Do(What::Wheel, {0, 1});
    EXPECT_FLOAT_EQ(scroll->HorizontalPosition(), 0.5f);
}

// Each time it comes to rest, the hub has turned one page, even at a low frame rate.
TEST_F(Pages, OfTheHubTurnWithTheWheel) {
    auto* view = MakeView<MainPageScrollView>(4, {800, 600}, {3200, 600});
    view->Init();
    Do(What::PointerMove, {400, 300});
    struct {
        int notches;
        double seconds;  // from one frame to the next
        int page;
    } cases[] = {{1, kStepSeconds, 1}, {3, 0.25, 2}, {1, kStepSeconds, 3}, {1, kStepSeconds, 3}};
    for (auto& c : cases) {
        for (int i = 0; i < c.notches; ++i) {
            // Fed and stepped by hand because the length of a frame differs from case to case.
            // Each notch gets a frame of its own: three notches with 0.25 seconds between them
            // still turn only from page 1 to page 2.
            Input::Feed({What::Wheel, {0, -1}});
            World::StepBeforeDrawing(c.seconds);
            World::StepAfterDrawing();
        }
        Step(240);
        EXPECT_EQ(view->GetCurrentPageIndex(), c.page);
        EXPECT_FLOAT_EQ(Position(view), view->Stops()[size_t(c.page)]);
    }
}

TEST_F(Pages, OfTheHubTurnAtAShortDrag) {
    auto* view = MakeView<MainPageScrollView>(4, {800, 600}, {3200, 600});
    view->SetPagechangeListener([this](int page) { told += std::to_string(page); });
    view->Init();
    // The stops are a third apart, but a drag of 0.04 already turns the page, far less than the
    // half way that the other view asks for; 0.02 doesn't. A long drag of 0.6 still turns one page
    // only, and the last case pulls back from the first page, where nothing changes.
    struct {
        float by;
        const char* told;
    } cases[] = {{0.05f, "1"}, {0.02f, ""}, {0.6f, "2"}, {-0.04f, "1"}, {-0.1f, "0"}, {-0.1f, ""}};
    for (auto& c : cases) {
        DragTo(view, Position(view) + c.by);
        EXPECT_EQ(Told(), c.told);
        Step(201);
        EXPECT_FLOAT_EQ(Position(view), view->Stops()[size_t(view->GetCurrentPageIndex())]);
    }
    view->scrollToPage(3);
    Step(20);  // still far from there
    // A tiny drag on the way must keep the page that was asked for, not settle on the one that
    // happens to be nearest.
    DragTo(view, Position(view) + 0.01f);
    EXPECT_EQ(view->GetCurrentPageIndex(), 3);
    Step(201);
    EXPECT_FLOAT_EQ(Position(view), 1);
    EXPECT_EQ(MakeView<MainPageScrollView>(1, {800, 600}, {800, 600})->Stops().size(), 0);
}

TEST_F(Pages, ChooseTheAge) {
    auto* view = MakeView<pickView>(10, {100, 90}, {100, 360});
    Step();
    // It starts on item 5 without being told. Content of 360 in a view of 90 leaves 270 to scroll,
    // which is nine steps of 30 for ten items.
    EXPECT_FLOAT_EQ(Position(view), 5 * 30 / 270.f);
    // A position times nine gives the item: 0.34 is 3.06 and so 3, and 0.95 is 8.55 and so 9.
    for (auto [to, page] : {std::pair{0.34f, 3}, {0.f, 0}, {0.95f, 9}}) {
        DragTo(view, to);
        EXPECT_EQ(view->GetCurrentPageIndex(), page);
    }
}

TEST_F(Pages, HaveDots) {
    auto dot = Make<Sprite>(Make<Texture>(20, 20)), lit = Make<Sprite>(Make<Texture>(30, 20));
    // Three dots of 20 with gaps of 8 make 76, and with gaps of 20 they make 100. The first kind
    // keeps a lit dot at 20, while the second gives it the 30 of the lit sprite.
    struct {
        PageControl* dots;
        float width;
        std::vector<float> places;
        float litWidth;
    } cases[] = {{Element("Dots", {400, 100}, {1, 1})->Add<PageControl>(), 76, {0, 28, 56}, 20},
                 {Element("Spell", {400, 100}, {1, 1})->Add<PageControlSpell>(), 100, {0, 40, 80}, 30}};
    for (auto& c : cases) {
        c.dots->spritePageOn = lit;
        c.dots->spritePageOff = dot;
        c.dots->BindingPage(5);
        // A second binding replaces the first. The five old dots must be gone at once, since the
        // children are counted right after it.
        c.dots->BindingPage(3);
        EXPECT_EQ(c.dots->object->Size(), Vec2(c.width, 20));
        ASSERT_EQ(c.dots->object->ChildCount(), 3);
        c.dots->pageChanged(2);
        for (int i = 0; i < 3; ++i) {
            auto* image = c.dots->object->Child(i)->Get<Image>();
            EXPECT_EQ(image->sprite == lit, i == 2);
            EXPECT_EQ(image->object->Size().x, i == 2 ? c.litWidth : 20);
            // The lit dot is checked for its width only; the places are compared for the two
            // before it.
            if (i < 2)
                EXPECT_FLOAT_EQ(image->object->WorldCorners()[0].x - c.dots->object->WorldCorners()[0].x,
                                c.places[size_t(i)]);
        }
        // A page beyond the last dot leaves the light where it was.
        c.dots->pageChanged(9);
        EXPECT_EQ(c.dots->object->Child(2)->Get<Image>()->sprite, lit);
    }
}

// ---------- Carousels

TEST_F(Pages, ACarouselBringsTheNearestCellToTheMiddle) {
    auto* view = Element("View", {400, 300}, {800, 300});
    auto* content = view->NewChild("Content");
    content->SetRect({{0, 1}, {0, 1}, {0, 1}, {}, {800, 300}});
    content->Add<RowLayout>()->spacing = 50;
    for (int i = 0; i < 3; ++i) content->NewChild("Cell")->SetSize({200, 200});
    view->Add<ScrollView>()->content = content;
    auto* carousel = view->Add<Layout::AutoCenterByTween>();
    Step();
    // No cell is chosen until a drag has ended.
    EXPECT_EQ(carousel->CurCenterChildItem(), nullptr);
    // The resting places 300, 50 and -200 are 250 apart, a cell of 200 and the spacing of 50. The
    // middle between the first two is 175: dropped exactly there, the first cell wins, and at 170
    // the second does.
    struct {
        float dropped, rests;
        int cell;
    } cases[] = {{-100, -200, 2}, {300, 300, 0}, {175, 300, 0}, {170, 50, 1}};
    for (auto& c : cases) {
        carousel->OnBeginDrag({});
        Vec3 place = content->LocalPosition();
        float corner = place.x - content->AnchoredPosition().x;
        // Moved by hand between the start and the end of the drag, so the drop is at an exact
        // place.
        content->SetLocalPosition({c.dropped, place.y});
        carousel->OnDrag({});
        carousel->OnEndDrag({});
        EXPECT_EQ(carousel->CurCenterChildItem(), content->Child(c.cell)) << c.dropped << " " << corner;
        Step(32);
        EXPECT_FLOAT_EQ(content->LocalPosition().x, c.rests);
        // The chosen cell has its full size and the others are shrunk to 0.9.
        for (int i = 0; i < 3; ++i) EXPECT_FLOAT_EQ(content->Child(i)->LocalScale().x, i == c.cell ? 1 : 0.9f);
    }
}

TEST_F(Pages, ACarouselJumpsAndGlidesToACell) {
    auto* view = Element("View", {400, 300}, {800, 300});
    auto* content = view->NewChild("Content");
    content->SetRect({{0, 1}, {0, 1}, {0, 1}, {}, {800, 300}});
    for (int i = 0; i < 8; ++i) {
        auto* cell = content->NewChild("Cell");
        cell->SetRect({{0, 1}, {0, 1}, {0.5f, 0.5f}, {100 + 300.f * float(i), -100}, {200, 200}});
        cell->Add<Image>();
    }
    auto* scroll = view->Add<ScrollView>();
    scroll->content = content;
    scroll->edge = ScrollEdge::Free;
    auto* carousel = view->Add<Layout::AutoCenterLayout>();
    carousel->offset = 70;
    Step(2);
    carousel->SetIndex(2);
    Step(4);
    EXPECT_FLOAT_EQ(content->AnchoredPosition().x, 70 - 400);
    EXPECT_EQ(carousel->CurrentIndex(), 2);
    // Counts the cells whose picture is switched on: five of the eight, as the far ones are
    // switched off.
    int drawn = 0;
    for (auto* cell : content->Children()) drawn += cell->Get<Image>()->IsEnabled();
    EXPECT_EQ(drawn, 5);

    carousel->SetIndexLerp(5, [this] { told += "never;"; });
    // Replaces the glide to cell 5 before it has moved, and the callback of that first glide must
    // not come any more.
    carousel->SetIndexLerp(0, [this] { told += "there;"; });
    // After nine steps the content is in place, but the callback comes one step later.
    Step(2 + 7);
    EXPECT_EQ(Told(), "");
    EXPECT_FLOAT_EQ(content->AnchoredPosition().x, 0);
    Step();
    EXPECT_EQ(Told(), "there;");
    // There is no cell 99, so the carousel stays on cell 0.
    carousel->SetIndex(99);
    Step(5);
    EXPECT_EQ(carousel->CurrentIndex(), 0);
}

TEST_F(Pages, ACarouselGoesWhereTheFingerWent) {
    auto* view = Element("View", {400, 300}, {800, 300});
    auto* content = view->NewChild("Content");
    content->SetRect({{0, 1}, {0, 1}, {0, 1}, {}, {800, 300}});
    for (int i = 0; i < 3; ++i)
        content->NewChild("Cell")->SetRect({{0, 1}, {0, 1}, {0.5f, 0.5f}, {100 + 300.f * float(i), -100}, {200, 200}});
    auto* scroll = view->Add<ScrollView>();
    scroll->content = content;
    scroll->horizontal = true;
    scroll->vertical = false;
    scroll->edge = ScrollEdge::Free;
    auto* carousel = view->Add<Layout::AutoCenterLayout>();
    carousel->offset = -200;
    // The limits are given around the place where the first cell stands at the start, not around
    // zero.
    carousel->bounds_x = Vec2(-280, 280) + Vec2(1, 1) * content->Child(0)->Position().x;
    // The way of the finger decides, not its last twitch. Moving 150 to the left and 3 back still
    // goes on to cell 1, and sinking by 3 doesn't spoil a move to the right. Going 140 of the 150
    // back counts as a change of mind, and the carousel stays on cell 0.
    struct {
        const char* what;
        Vec2 from, to, lifted;
        int cell;
    } cases[] = {{"it trembles", {400, 300}, {250, 300}, {253, 300}, 1},
                 {"it sinks", {250, 300}, {400, 300}, {400, 297}, 0},
                 {"it changes its mind", {400, 300}, {250, 300}, {390, 300}, 0}};
    for (auto& c : cases) {
        Drag(c.from, c.to);
        Do(What::PointerMove, c.lifted);
        Do(What::PointerUp, c.lifted);
        Step(60);
        EXPECT_EQ(carousel->CurrentIndex(), c.cell) << c.what;
        // Cells are 300 apart, and with the offset of -200 cell 0 rests at 0, so cell 1 rests at
        // -300.
        EXPECT_FLOAT_EQ(content->AnchoredPosition().x, -300.f * float(c.cell)) << c.what;
    }
    // The pointer was last lifted over the view, so the notch reaches it and leads from cell 0 to
    // cell 1.
    Do(What::Wheel, {0, -1});
    Step(60);
    EXPECT_EQ(carousel->CurrentIndex(), 1);
}

}  // namespace
