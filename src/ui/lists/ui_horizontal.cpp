/*
 * Places items column by column from the left, keeps one selected index, and shows pictures that
 * load in the background. Whenever the base class binds an item to an index, it calls ItemChanged,
 * which renews the picture and then moves or hides the marker. Selection and addresses are kept by
 * index rather than by item, since an item changes its index while scrolling. What an image waits
 * for is kept by image, so that a picture that comes too late can be dropped.
 */
#include "ui/lists/ui_horizontal.h"

#include "base/kept_picture.h"
#include "base/path_helper.h"
#include "engine/io/files.h"
#include "engine/ui/button.h"

void UIHorizontal::SetOffset(int x, int y) {
    offsetX = x;
    offsetY = y;
    // Worked out from the counts and sizes as they are now; later changes to them need another
    // call. Until the first one, ContentSize uses the full height of the rows.
    contentHeight = (rowCount - 1) * (itemHeight + offsetY);
}

Vec2 UIHorizontal::ContentSize(int count) const {
    // Rounded up: 7 items in 3 rows need (7 + 2) / 3 = 3 columns. An empty list has 0 columns and
    // so -1 gaps, which the max below turns into a width of 0.
    int lines = (count + rowCount - 1) / rowCount;
    int gaps = isForActivities ? 0 : (lines - 1) * offsetX;
    return {float(std::max(0, lines * itemWidth + gaps)), float(contentHeight.value_or(rowCount * itemHeight))};
}

Vec2 UIHorizontal::GetPos(int index) const {
    // With 3 rows, index 7 lies in column 2, row 1.
    int column = index / rowCount, row = index % rowCount;
    return {float(column * (itemWidth + offsetX)), float(-row * (itemHeight + offsetY))};
}

Button* UIHorizontal::ButtonOf(SceneObject* item) const {
    if (!isForActivities) return item->Get<Button>();
    auto* frame = item->Child(0);
    auto* inner = frame ? frame->Child(0) : nullptr;
    return inner ? inner->Get<Button>() : nullptr;
}

void UIHorizontal::InitList(int count, ItemClicked callback_method, UpdateListItemEvent updateItem) {
    isForActivities = false;
    // This has to happen before Fill, which binds items and would let ItemChanged put the marker
    // on the old index again.
    selectedIndex = -1;
    if (auto* marker = Marker()) marker->SetActive(false);
    auto clicked = [this, callback_method = std::move(callback_method)](SceneObject* item, int index) {
        if (callback_method) callback_method(index);
        clickType(item);
    };
    Fill(count, clicked, std::move(updateItem));
    ScrollToStart();
}

void UIHorizontal::InitActivityList(int count, ItemClicked callback_method, UpdateListItemEvent updateItem) {
    isForActivities = true;
    auto clicked = [callback_method = std::move(callback_method)](SceneObject*, int index) {
        if (callback_method) callback_method(index);
    };
    Fill(count, clicked, std::move(updateItem));
    ScrollToStart();
}

// ---------- Selection

void UIHorizontal::clickType(SceneObject* eventargs) {
    auto* marker = Marker();
    auto* frame = eventargs ? eventargs->Child(0) : nullptr;
    if (!marker || !frame) return;
    // The item must be one that the list has bound, because its name has to be a number; std::stoi
    // throws on other names.
    selectedIndex = std::stoi(eventargs->name);
    marker->SetParent(frame, false);
    marker->SetAnchoredPosition({});
    marker->SetActive(true);
}

void UIHorizontal::SetSelectItem(int itemIndex) {
    selectedIndex = itemIndex;
    // An index out of view is only remembered. ItemChanged puts the marker on its item once
    // scrolling brings it in.
    if (auto* item = ItemOf(itemIndex)) clickType(item);
    else if (auto* marker = Marker()) marker->SetActive(false);
}

void UIHorizontal::ItemChanged(SceneObject* item, int index) {
    ShowThumb(item, index);
    auto* marker = Marker();
    if (!marker || selectedIndex < 0) return;
    if (index == selectedIndex) clickType(item);
    else if (marker->IsBelow(*item)) marker->SetActive(false);
}

// ---------- Pictures of the server

void UIHorizontal::SetItemThumb(std::vector<std::string> urls, std::vector<int> wayToImage) {
    thumbs = std::move(urls);
    wayToThumb = std::move(wayToImage);
    // Items that are already bound get no ItemChanged for the new addresses, so they are renewed
    // here.
    for (auto& [index, item] : dic_itemIndex) ShowThumb(item, index);
}

Image* UIHorizontal::ThumbOf(SceneObject* item) const {
    // A step that leads nowhere makes the item null, and it stays null for the rest of the way. An
    // empty way ends at the item itself.
    for (int child : wayToThumb) item = item ? item->Child(child) : nullptr;
    return item ? item->Get<Image>() : nullptr;
}

// Until its picture has arrived, an item shows the original's picture, never the one of the row it showed before.
void UIHorizontal::ShowThumb(SceneObject* item, int index) {
    auto* image = thumbs.empty() ? nullptr : ThumbOf(item);
    if (!image) return;
    std::string url = index < int(thumbs.size()) ? thumbs[size_t(index)] : "";
    auto* original = ThumbOf(itemObj);
    // Compared before SetImage notes the new address. If it is the same, the picture stays, so a
    // refresh doesn't make it flicker back to the original's.
    if (original && wantedThumbs[image->GetHandle()] != url) image->sprite = original->sprite;
    SetImage(url, image);
}

void UIHorizontal::SetImage(const std::string& url, Image* image) {
    if (!image) return;
    // An empty address is noted as well: a load that is still running for this image then finds
    // that its picture is no longer wanted.
    wantedThumbs[image->GetHandle()] = url;
    if (!url.empty()) Start(LoadThumb(url, image));
}

// The address is taken by value, since the caller's string may be gone when the task goes on after
// the wait.
Task<> UIHorizontal::LoadThumb(std::string url, Ref<Image> image) {
    std::string folder = PathHelper::GetSaveDirectory() + "ActivityThumb/";
    if (auto made = MakeFolders(folder); !made) LogWarning(made.Error().details);
    auto picture = co_await LoadPicture(url, folder + PictureFileName(url));
    bool isStillWanted = wantedThumbs[image.GetHandle()] == url;  // the item may show something else by now
    if (picture && image && isStillWanted) image->sprite = Make<Sprite>(picture, Vec2());
}

SC_CLASS(UIHorizontal, RecyclingList, ButtonSelect, SetOffset, InitList, InitActivityList, clickType, SetSelectItem,
         SetItemThumb, SetImage)
SC_DEFAULTS(UIHorizontal, SetItemThumb, std::vector<int>{0})
SC_ORDER(UIHorizontal, 10)  // after the scroll view has moved
