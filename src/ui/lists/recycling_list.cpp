/*
 * Shows a long list with a limited set of item objects. A fill or refresh sets the size of the
 * content and binds a range of indexes to items; after that, each late frame works out the range
 * for the scroll position and hands items that left it to indexes that came in. Both ways share
 * dic_itemIndex, which maps an index to the item that shows it. InitData must have run before,
 * since fills return at once while m_createCount is 0.
 */
#include "ui/lists/recycling_list.h"

#include "ui/buttons/widgets.h"

void RecyclingList::Init(int width, int heigh, int column, int row) {
    itemWidth = width;
    itemHeight = heigh;
    columnCount = column;
    rowCount = row;
    InitData();
}

void RecyclingList::InitData() {
    bool growsRows = columnCount < rowCount;
    (growsRows ? rowCount : columnCount) += 2;
    m_createCount = columnCount > 0 && rowCount > 0 ? columnCount * rowCount : 0;
    if (m_createCount < 1) return LogError("横纵不能为0！");
    if (itemParent) itemParent->SetPivot({0, 1});
    if (itemObj) itemObj->SetActive(false);
}

std::vector<SceneObject*> RecyclingList::Items() const {
    auto items = itemParent->Children();
    std::erase_if(items, [this](auto* child) { return child == Marker() || child == itemObj; });
    return items;
}

SceneObject* RecyclingList::ItemOf(int index) const {
    auto found = dic_itemIndex.find(index);
    return found == dic_itemIndex.end() ? nullptr : found->second.Get();
}

// ---------- Filling

void RecyclingList::SetCount(int count) {
    m_listCount = count;
    itemParent->SetSize(ContentSize(count));
    if (whenEmpty) whenEmpty->SetActive(count == 0);
}

void RecyclingList::Fill(int count, Clicked clicked, UpdateListItemEvent updateItem, bool isShowAll) {
    if (m_createCount < 1 || !itemParent || !itemObj) return;
    whenClicked = std::move(clicked);
    m_updateItem = std::move(updateItem);
    SetCount(std::max(count, 0));
    // With isShowAll the limit is left aside, and Bind clones until there is an item for each
    // index.
    m_showCount = isShowAll ? m_listCount : std::min(m_listCount, m_createCount);
    lastStartIndex = 0;
    Bind(0, m_showCount);
}

void RecyclingList::Refresh(int count, UpdateListItemEvent updateItem) {
    if (m_createCount < 1 || !itemParent || !itemObj) return;
    if (count < 0) return LogError("列表有问题！");
    m_updateItem = std::move(updateItem);
    SetCount(count);
    m_showCount = std::min(count, m_createCount);
    // The window depends on the new count and content size, so SetCount has to come before it.
    auto [start, end] = Window();
    lastStartIndex = start;
    Bind(start, end);
}

void RecyclingList::Bind(int start, int end) {
    dic_itemIndex.clear();
    auto items = Items();
    for (int index = start; index < end; ++index) {
        size_t place = size_t(index - start);
        // The place grows by one each time and a clone extends the list at once, so it can reach
        // the end of the items but never pass it.
        if (place == items.size()) items.push_back(Clone(itemObj, itemParent));
        auto* item = items[place];
        item->SetAnchors({0, 1}, {0, 1});
        item->SetPivot({0, 1});
        item->SetLocalScale(1);
        item->SetActive(true);
        ListenToClicks(item);
        SetItem(item, index);
    }
    for (size_t i = size_t(end - start); i < items.size(); ++i) items[i]->SetActive(false);
}

void RecyclingList::SetItem(SceneObject* item, int index) {
    dic_itemIndex[index] = item;
    item->SetLocalPosition(GetPos(index));
    std::string name = std::to_string(index);
    // The name still holds the index of the last binding here. It must be replaced after this
    // test, but before the two calls below, because taps and the selection read the index from it.
    auto* tapped = item->name != name ? dynamic_cast<MButton*>(ButtonOf(item)) : nullptr;
    if (tapped) tapped->Unlock();  // the lock belongs to the row that the item showed before
    item->name = name;
    if (m_updateItem) m_updateItem(item, index);
    ItemChanged(item, index);
}

void RecyclingList::ListenToClicks(SceneObject* item) {
    auto* button = ButtonOf(item);
    if (!button) return;
    button->onClick.RemoveAllOf(this);  // of an earlier fill
    if (!whenClicked) return;
    // The index isn't captured, since the listener stays on the item while scrolling gives it
    // other rows.
    button->onClick.Add(this, [this, item = Ref(item)] {
        Log("click >>>" + item->name);
        auto clicked = whenClicked;  // a copy, since the call may fill the list again
        clicked(item, std::stoi(item->name));
    });
}

// ---------- Scrolling

void RecyclingList::ScrollToStart() {
    auto* scroll = Get<ScrollView>();
    if (!scroll) return;
    if (isVertical) scroll->SetVerticalPosition(1);
    else scroll->SetHorizontalPosition(0);
}

// How far the start of the content has left the view.
float RecyclingList::Scrolled() const {
    auto* view = itemParent->Parent();
    if (!view) return 0;
    Vec2 corner = view->ToLocal(itemParent->Position());
    Rect area = view->LocalRect();
    // Both differences grow as the content moves on, upwards or to the left. They measure from the
    // content's upper left corner, which is its position because InitData put the pivot there.
    return isVertical ? corner.y - area.Top() : area.x - corner.x;
}

int RecyclingList::GetStartIndex(float scrolled) const {
    float size = float(isVertical ? itemHeight : itemWidth);
    float step = size + float(isVertical ? offsetY : offsetX);
    // Nothing changes until more than one item's size has gone. The test of the step keeps gaps of
    // a large negative size from leading to a division by zero or a negative start.
    if (scrolled <= size || step <= 0) return 0;
    Vec2 hidden = itemParent->Size() - object->Size();
    if (scrolled >= (isVertical ? hidden.y : hidden.x)) return std::max(m_listCount - m_createCount, 0);
    // Example with items 100 high, no gaps and 3 columns: at 250, ceil(2.5) - 1 = 2 rows are
    // wholly hidden, so the start is index 6. At exactly 200 it is still row 1.
    return (int(std::ceil(scrolled / step)) - 1) * (isVertical ? columnCount : rowCount);
}

RecyclingList::Span RecyclingList::Window() const {
    if (m_createCount >= m_listCount) return {0, m_listCount};
    // The start is held back so that the window stays full: with 20 rows and 7 items it is 13 at
    // most.
    int start = std::min(GetStartIndex(Scrolled()), m_listCount - m_createCount);
    return {start, start + m_createCount};
}

void RecyclingList::OnValueChange() {
    if (m_createCount >= m_listCount || !itemParent) return;
    auto [start, end] = Window();
    if (start == lastStartIndex) return;
    lastStartIndex = start;

    newIndexList.clear();
    changeIndexList.clear();
    for (int index = start; index < end; ++index)
        if (!dic_itemIndex.contains(index)) newIndexList.push_back(index);
    for (auto& [index, item] : dic_itemIndex)
        if (index < start || index >= end) changeIndexList.push_back(index);
    // When the window moves from 0..6 to 2..8, the items of 0 and 1 become 7 and 8. After a fill
    // that showed all, no index is new, and so no item moves.
    for (size_t i = 0; i < std::min(newIndexList.size(), changeIndexList.size()); ++i) {
        auto shown = dic_itemIndex.extract(changeIndexList[i]);
        if (!shown) return;  // the screen has filled the list again in the meantime
        Ref<SceneObject> item = shown.mapped();
        // Giving the extracted map node another key reuses its memory. It goes back in before
        // SetItem, so that ItemOf already finds the item when the screen's function runs.
        shown.key() = newIndexList[i];
        dic_itemIndex.insert(std::move(shown));
        if (item) SetItem(item, newIndexList[i]);
    }
}

SC_CLASS(RecyclingList, Component, itemWidth, itemHeight, columnCount, rowCount, offsetX, offsetY, itemParent, itemObj, whenEmpty,
         Init, InitData, Refresh, ItemOf)
