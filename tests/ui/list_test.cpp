/*
 * Scrolls recycling lists and checks which rows they show, how often rows are filled, and what
 * happens to taps, markers, locks and pictures when an object passes to another row. MakeList
 * builds the view, Write supplies a callback that captions each row and counts the fills, ScrollTo
 * moves the content, and Shown sums up the result as text. Items carry their row index as their
 * name, which is how Shown matches an object with its row.
 */
#include <gtest/gtest.h>

#include "../engine/ui_fixture.h"
#include "base/path_helper.h"
#include "base/url_hash.h"
#include "engine/io/files.h"
#include "engine/run/folders.h"
#include "engine/ui/text.h"
#include "ui/buttons/widgets.h"
#include "ui/lists/ui_horizontal.h"
#include "ui/lists/ui_vertical.h"

namespace {

class Lists : public OnCanvas {
protected:
    // A list of 300 × 300 with items of 100 × 100; each item is a button with a caption.
    template <class List> List* MakeList(int columns, int rows) {
        auto* view = Element("List", {400, 300}, {300, 300});
        auto* scroll = view->Add<ScrollView>();
        auto* content = view->NewChild("Content");
        content->SetRect({{0, 1}, {0, 1}, {0, 1}, {}, {300, 300}});
        scroll->content = content;
        // The list type decides the axis, and exactly one axis is on. ScrollTo relies on this when
        // it picks its direction.
        scroll->horizontal = std::is_same_v<List, UIHorizontal>;
        scroll->vertical = !scroll->horizontal;
        scroll->OnWake();
        // The pattern for the items hangs under the view and not under the content, so it doesn't
        // count among the children that the tests inspect.
        auto* item = view->NewChild("Item");
        item->SetSize({100, 100});
        item->Add<Image>();
        item->Add<Button>();
        item->NewChild("Text")->Add<Text>();
        auto* list = view->Add<List>();
        list->itemParent = content;
        list->itemObj = item;
        list->Init(100, 100, columns, rows);
        Step();
        return list;
    }
    RecyclingList::UpdateListItemEvent Write() {
        return [this](SceneObject* item, int index) {
            ++fills;
            item->Find("Text")->Get<Text>()->text = "row " + std::to_string(index);
        };
    }
    // Content moves up to show later rows and left to show later columns, hence the opposite
    // signs. The step lets the list react to the new place.
    static void ScrollTo(RecyclingList* list, float pixels) {
        auto* content = list->itemParent.Get();
        bool isVertical = list->Get<ScrollView>()->vertical;
        content->SetAnchoredPosition(isVertical ? Vec2(0, pixels) : Vec2(-pixels, 0));
        Step();
    }
    // The indexes that can be seen, each of which must show its own text at its own place.
    static std::string Shown(const RecyclingList* list) {
        // Sorted by index, so the ends give the range. A gap shows as a count that is too small:
        // rows 0, 1 and 4 would read "0-4 (3)".
        std::map<int, bool> shown;
        for (auto* item : list->itemParent->Children()) {
            // Inactive items are spares. The marker can be a sibling of the items, and std::stoi
            // would throw on its name.
            if (!item->IsActive() || item->name == "Marker") continue;
            EXPECT_EQ(item->Find("Text")->Get<Text>()->text, "row " + item->name);
            // Finds two objects that claim the same row, since ItemOf can return only one of them.
            EXPECT_EQ(list->ItemOf(std::stoi(item->name)), item);
            shown[std::stoi(item->name)] = true;
        }
        return shown.empty() ? "none"
                             : std::to_string(shown.begin()->first) + "-" + std::to_string(shown.rbegin()->first) +
                                   " (" + std::to_string(shown.size()) + ")";
    }
    int fills = 0;
};

TEST_F(Lists, ShowTheirRowsWithFewObjects) {
    auto* list = MakeList<UIVertical>(1, 3);
    list->InitList(10000, Write());
    EXPECT_EQ(Shown(list), "0-4 (5)");
    // Three rows fit into 300 pixels and two more are kept, so five objects serve 10000 rows. At
    // exactly 100 row 0 still belongs to them; at 101 it leaves and row 5 is filled, one fill.
    // From 199 to 350 the range goes from 1-5 to 3-7, which fills rows 6 and 7. The last case is
    // the very end: 10000 × 100 + 20 pixels of content less the 300 of the view. The cases depend
    // on their order.
    struct {
        float scrolled;
        const char* shown;
        int filled;
    } cases[] = {{100, "0-4 (5)", 0}, {101, "1-5 (5)", 1},          {199, "1-5 (5)", 0},
                 {350, "3-7 (5)", 2}, {500000, "4999-5003 (5)", 5}, {1000020 - 300, "9995-9999 (5)", 5}};
    for (auto& c : cases) {
        fills = 0;
        ScrollTo(list, c.scrolled);
        EXPECT_EQ(Shown(list), c.shown) << c.scrolled;
        EXPECT_EQ(fills, c.filled) << c.scrolled;
    }
    // The list still stands at its far end, so with 12 rows left it must fall back to the last
    // five.
    list->Refresh(12, Write());
    EXPECT_EQ(Shown(list), "7-11 (5)");
    list->Refresh(2, Write());
    EXPECT_EQ(Shown(list), "0-1 (2)");
    list->InitList(0, Write());
    EXPECT_EQ(Shown(list), "none");
    EXPECT_EQ(list->itemParent->Size(), Vec2(500, 20));
    list->Refresh(50, Write());
    EXPECT_EQ(Shown(list), "0-4 (5)");
}

TEST_F(Lists, PlaceItemsInLines) {
    auto* list = MakeList<UIVertical>(3, 5);
    list->SetOffset(10, 20);
    list->InitList(100, Write());
    // Five lines in view and two more, of three items each, make 21.
    EXPECT_EQ(Shown(list), "0-20 (21)");
    // Item 4 is the second in the second line: 110 is one width of 100 plus the offset 10, and 126
    // is one height of 100 plus the offset 20 and a margin of 6.
    EXPECT_EQ(Vec2(list->ItemOf(4)->LocalPosition()), Vec2(110, -126));
    // 100 items in threes need 34 lines with 33 gaps between them, and 20 pixels come on top.
    EXPECT_EQ(list->itemParent->Size(), Vec2(500, 34 * 100 + 33 * 20 + 20));

    auto* sideways = MakeList<UIHorizontal>(5, 2);
    sideways->InitList(100, {}, Write());
    EXPECT_EQ(Shown(sideways), "0-13 (14)");
    // Sideways lists count down first and then across: with two rows, item 3 is the lower one in
    // the second column.
    EXPECT_EQ(Vec2(sideways->ItemOf(3)->LocalPosition()), Vec2(100, -100));
    ScrollTo(sideways, 250);
    EXPECT_EQ(Shown(sideways), "4-17 (14)");

    auto* even = MakeList<UIVertical>(8, 8);
    // The eight asked for and two more.
    EXPECT_EQ(even->columnCount, 10);
    auto* none = MakeList<UIVertical>(0, -3);
    none->InitList(5, Write());
    EXPECT_EQ(Shown(none), "none");
}

TEST_F(Lists, TellWhichRowWasTappedOnceHoweverOftenTheyAreFilled) {
    auto* list = MakeList<UIVertical>(1, 3);
    auto* marker = Element("Marker", {0, 0}, {100, 100});
    marker->NewChild("Text")->Add<Text>();
    list->ButtonSelect = marker->Add<Button>();
    marker->Get<Image>()->catchesTaps = false;
    auto clicked = [this](const std::string& caption, int index) {
        told += caption + "/" + std::to_string(index) + ";";
    };
    // Three fills in a row with the same handler. If each one added a handler to the button, the
    // single click below would be told several times.
    list->InitList(2, clicked, Write());
    list->InitList(2, clicked, Write());
    list->Refresh(100, Write());
    ScrollTo(list, 2000);
    auto* item = list->ItemOf(20);
    item->Get<Button>()->Click();
    EXPECT_EQ(Told(), "row 20/20;");
    EXPECT_EQ(marker->Position(), item->Position());
    // The handler rebuilds the list with three rows while the click on row 4 is still being
    // handled. Caption and index must stay usable after that, although row 4 is gone.
    list->InitList(100, [=, this](const std::string& caption, int index) {
        list->InitList(3, clicked, Write());
        clicked(caption, index);
    }, Write());
    EXPECT_EQ(list->itemParent->ChildCount(), 6) << "five items and the marker";
    list->ItemOf(4)->Get<Button>()->Click();
    EXPECT_EQ(Told(), "row 4/4;");
    EXPECT_EQ(Shown(list), "0-2 (3)");
}

TEST_F(Lists, KeepTheMarkerOnTheChosenItem) {
    auto* list = MakeList<UIHorizontal>(3, 1);
    list->ButtonSelect = Element("Marker", {0, 0}, {20, 20})->Get<Image>();
    list->InitList(100, [this](int index) { told += std::to_string(index); }, Write());
    list->ItemOf(1)->Get<Button>()->Click();
    EXPECT_EQ(Told(), "1");
    auto* marker = list->ButtonSelect->object;
    // A sideways list hangs its marker under the chosen item, whereas the vertical list above
    // keeps it among the items.
    EXPECT_TRUE(marker->IsBelow(*list->ItemOf(1)));
    ScrollTo(list, 3000);
    EXPECT_FALSE(marker->IsActive());
    ScrollTo(list, 0);
    // The chosen row may have come back in another object, so the item is looked up anew.
    EXPECT_TRUE(marker->IsActiveInTree() && marker->IsBelow(*list->ItemOf(1)));
}

TEST_F(Lists, LockOnlyTheRowThatWasTapped) {
    auto* list = MakeList<UIHorizontal>(3, 1);
    // The pattern is changed before InitList so that the items made from it carry the MButton. The
    // plain button goes first, or Get<Button> could still find it.
    DestroyNow(list->itemObj->Get<Button>());
    list->itemObj->Add<MButton>();
    list->InitList(100, {}, Write());
    auto* tapped = list->ItemOf(1)->Get<Button>();
    tapped->Click();
    list->Refresh(100, Write());
    EXPECT_FALSE(tapped->interactable);
    // Until here the object stood for row 1 and a Refresh kept its lock. Now it is reused for a
    // far row, which nobody has tapped.
    ScrollTo(list, 3000);
    EXPECT_TRUE(tapped->interactable) << "it is another row now";
}

TEST_F(Lists, FetchABrokenPictureAgain) {
    std::string server = Folders::Persistent() + "/picture.png", url = "file://" + server;
    // Where SetImage looks for a kept copy: the name comes from the hash of the address. The file
    // written there below is no picture, so the first load has to go back to the address.
    std::string kept = PathHelper::GetSaveDirectory() + "ActivityThumb/" + std::to_string(UrlHash(url)) + ".png";
    Texture red(2, 2);
    red.Fill({1, 0, 0, 1});
    ASSERT_TRUE(WriteFile(server, red.EncodePng()));
    ASSERT_TRUE(MakeFolders(PathHelper::GetSaveDirectory() + "ActivityThumb"));
    ASSERT_TRUE(WriteFile(kept, "cut off"));

    auto* list = MakeList<UIHorizontal>(3, 1);
    auto* image = Element("Picture", {0, 0}, {10, 10})->Get<Image>();
    // Loading takes some rounds, so it waits for up to ten of them. The sprite is cleared first,
    // or the one from the last call would pass for a result.
    auto showsRed = [&] {
        image->sprite = nullptr;
        list->SetImage(url, image);
        for (int i = 0; i < 10 && !image->sprite; ++i) {
            Settle();
            Step();
        }
        return image->sprite && image->sprite->texture->Pixel(0, 0) == Color(1, 0, 0, 1);
    };
    EXPECT_TRUE(showsRed());
    // With the source gone, the second load succeeds only if the first one replaced the broken
    // copy.
    ASSERT_TRUE(DeleteTree(server));
    EXPECT_TRUE(showsRed()) << "from the folder";

    list->InitList(100, {}, Write());
    list->SetItemThumb({"", url}, {});
    auto* item = list->ItemOf(1);
    for (int i = 0; i < 10 && !item->Get<Image>()->sprite; ++i) {
        Settle();
        Step();
    }
    EXPECT_TRUE(item->Get<Image>()->sprite);
    ScrollTo(list, 3000);
    // Makes sure that the object really serves another row by now; otherwise the missing picture
    // would prove nothing.
    EXPECT_NE(item->name, "1");
    EXPECT_FALSE(item->Get<Image>()->sprite) << "the picture of another row";
}

}  // namespace
