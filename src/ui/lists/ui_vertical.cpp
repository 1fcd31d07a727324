/*
 * Places items row by row from the top, with one content size for plain lists and another for
 * videos. The list functions set isForVideo before they call Fill, because Fill asks for the
 * content size at once. In a list that can be tapped, the caption and index of the item go to the
 * screen first, and then the marker moves there.
 */
#include "ui/lists/ui_vertical.h"

#include "ui/views/caption.h"

namespace {

constexpr float kContentWidth = 500, kRowOffset = -6;
constexpr float kRoomBelow = 20, kRoomBelowVideos = 40;
constexpr Vec2 kOwnContentPlace{-245, 140}, kOwnContentSize{530, 520};

}  // namespace

Vec2 UIVertical::ContentSize(int count) const {
    int lines = (count + columnCount - 1) / columnCount;
    // Example with 5 items in 2 columns, 100 high with gaps of 10: 3 lines give 320, and with the
    // room below 340. The max keeps an empty list from getting a negative height.
    float height = float(std::max(0, lines * itemHeight + (lines - 1) * offsetY));
    if (!isForVideo) return {kContentWidth, height + kRoomBelow};
    return {Content ? std::max(0.f, Content->AnchoredPosition().x) : 0, height + kRoomBelowVideos};
}

Vec2 UIVertical::GetPos(int index) const {
    int column = index % columnCount, row = index / columnCount;
    // The offset moves the whole list down a little: row 2 of the same example lies at -220 - 6 =
    // -226.
    return {float(column * (itemWidth + offsetX)), float(-row * (itemHeight + offsetY)) + kRowOffset};
}

void UIVertical::InitList(int count, UpdateListItemEvent updateItem) {
    isForVideo = false;
    Fill(count, {}, std::move(updateItem));
    ScrollToStart();
}

void UIVertical::InitList(int count, ItemClicked callback_method, UpdateListItemEvent updateItem) {
    isForVideo = false;
    if (auto* marker = Marker()) marker->SetActive(false);
    auto clicked = [this, callback_method = std::move(callback_method)](SceneObject* item, int index) {
        auto* caption = CaptionOf(item);
        // A copy, taken before the callback, which may give the item another text.
        std::string name = caption ? caption->text : "";
        if (callback_method) callback_method(name, index);
        clickType(item, name);
    };
    Fill(count, clicked, std::move(updateItem));
}

void UIVertical::InitListB(int count, ItemClicked callback_method, UpdateListItemEvent updateItem) {
    ResetContent();
    InitList(count, std::move(callback_method), std::move(updateItem));
}

void UIVertical::InitListForVideo(int count, int columnCountNum, UpdateListItemEvent updateItem, bool isShowAll) {
    isForVideo = true;
    // ContentSize and GetPos divide by the column count, so it must not be 0.
    columnCount = std::max(columnCountNum, 1);
    Fill(count, {}, std::move(updateItem), isShowAll);
    ScrollToStart();
}

void UIVertical::CleanButton() {
    // This comes first because it moves the marker out to the list's own object. Among the
    // children of Content, it would be destroyed with them.
    ResetContent();
    if (!Content) return;
    for (auto* child : Content->Children()) {
        Log(child->name);
        Destroy(child);
    }
}

void UIVertical::ResetContent() {
    // With an empty map, scrolling has no items to hand on until the next fill binds some.
    dic_itemIndex.clear();
    m_showCount = 0;
    if (auto* marker = Marker()) marker->SetParent(object);
    if (!Content) return;
    Content->SetAnchoredPosition(kOwnContentPlace);
    Content->SetSize(kOwnContentSize);
}

void UIVertical::clickType(SceneObject* eventargs, const std::string& name) {
    auto* marker = Marker();
    if (!marker || !eventargs) return;
    if (auto* caption = CaptionOf(marker)) caption->text = name;
    marker->SetParent(itemParent);  // it scrolls along
    marker->SetAsLastSibling();
    // The pivot has to match before the position is copied, since a position is that of the pivot;
    // otherwise the marker would lie beside the item.
    marker->SetPivot({0, 1});  // as items have it
    marker->SetPosition(eventargs->Position());
    marker->SetActive(true);
}

SC_CLASS(UIVertical, RecyclingList, Content, ButtonSelect, SetOffset, (InitList, int, UIVertical::UpdateListItemEvent),
         (InitList, int, UIVertical::ItemClicked, UIVertical::UpdateListItemEvent), InitListB, InitListForVideo,
         CleanButton, clickType)
SC_DEFAULTS(UIVertical, InitListForVideo, false)
SC_ORDER(UIVertical, 10)  // after the scroll view has moved
