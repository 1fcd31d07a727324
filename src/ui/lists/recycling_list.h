#pragma once
#include "engine/prelude.h"
#include "engine/ui/scroll_view.h"

namespace engine {
class Button;
}

// A scroll view that shows thousands of rows with the few objects that fit into it: what scrolls out of view comes back
// as another row. `UIVertical` scrolls up and down and fills rows, `UIHorizontal` scrolls sideways and fills columns.
//
// The screen sets sizes and counts in the scene or by `Init`, calls `InitData` once, and then one of the lists' fill
// operations whenever its data changes. It passes a function that fills one item with the data of one index; since
// items are used again, it must overwrite all that they showed before. An item is named by the index that it shows.
class RecyclingList : public Component {
public:
    using UpdateListItemEvent = std::function<void(SceneObject* item, int index)>;

    void Init(int width, int heigh, int column, int row);
    // Adds two columns or rows, whichever there are more of, for items that are half in view.
    void InitData();
    // Changes the count, and keeps the scroll position.
    void Refresh(int count, UpdateListItemEvent updateItem);

    int itemWidth = 100, itemHeight = 100;
    int columnCount = 1, rowCount = 1;  // visible at a time
    int offsetX = 0, offsetY = 0;       // gaps
    Ref<SceneObject> itemParent;        // the scrolling content; items that are already there are reused
    Ref<SceneObject> itemObj;           // the original that items are copied from
    Ref<SceneObject> whenEmpty;         // shows while there are no rows; may be missing

    SceneObject* ItemOf(int index) const;  // null when it isn't in view

    void OnLateFrame() override { OnValueChange(); }

protected:
    SC_PRIVATE;
    explicit RecyclingList(bool isVertical = true) : isVertical(isVertical) {}

    using Clicked = std::function<void(SceneObject* item, int index)>;

    // Shows `count` items from the first on; all of them at once if asked. `clicked` gets the index that the tapped item
    // shows at that moment.
    void Fill(int count, Clicked clicked, UpdateListItemEvent updateItem, bool isShowAll = false);
    void ScrollToStart();
    std::vector<SceneObject*> Items() const;  // without selection marker and original

    virtual Vec2 ContentSize(int count) const = 0;
    virtual Vec2 GetPos(int index) const = 0;
    virtual Button* ButtonOf(SceneObject* item) const = 0;
    virtual SceneObject* Marker() const { return nullptr; }
    virtual void ItemChanged(SceneObject* /*item*/, int /*index*/) {}

    const bool isVertical;
    int m_createCount = 0;  // most items that can exist
    int m_listCount = 0;
    int m_showCount = 0;
    UpdateListItemEvent m_updateItem;
    std::map<int, Ref<SceneObject>> dic_itemIndex;

private:
    void SetCount(int count);
    struct Span {
        int start, end;
    };
    Span Window() const;          // the indexes that the items show at this scroll position
    int GetStartIndex(float scrolled) const;
    float Scrolled() const;
    void OnValueChange();
    void Bind(int start, int end);
    void ListenToClicks(SceneObject* item);
    void SetItem(SceneObject* item, int index);

    Clicked whenClicked;
    int lastStartIndex = 0;
    std::vector<int> newIndexList, changeIndexList;  // kept, so that scrolling allocates nothing
};
