#pragma once
#include "engine/ui/image.h"
#include "ui/lists/recycling_list.h"

// The list that scrolls sideways. Its items may show pictures from the server, which are kept in a folder of the course.
class UIHorizontal : public RecyclingList {
public:
    using ItemClicked = std::function<void(int index)>;

    UIHorizontal() : RecyclingList(false) {}

    void SetOffset(int x, int y);

    void InitList(int count, ItemClicked callback_method, UpdateListItemEvent updateItem);
    // Without selection marker; the button is the first child of an item's first child.
    void InitActivityList(int count, ItemClicked callback_method, UpdateListItemEvent updateItem);
    void clickType(SceneObject* eventargs);  // an item: moves the selection marker onto it
    void SetSelectItem(int itemIndex);

    // A picture for each index. `wayToImage` leads from an item to the child that shows it:
    // {0} is the first child, {2, 0} the first child of the third one.
    void SetItemThumb(std::vector<std::string> urls, std::vector<int> wayToImage = {0});
    void SetImage(const std::string& url, Image* image);

    Ref<Image> ButtonSelect;  // the selection marker

protected:
    Vec2 ContentSize(int count) const override;
    Vec2 GetPos(int index) const override;
    Button* ButtonOf(SceneObject* item) const override;
    SceneObject* Marker() const override { return ButtonSelect ? ButtonSelect->object : nullptr; }
    void ItemChanged(SceneObject* item, int index) override;

private:
    SC_PRIVATE;
    Image* ThumbOf(SceneObject* item) const;
    void ShowThumb(SceneObject* item, int index);
    Task<> LoadThumb(std::string url, Ref<Image> image);

    bool isForActivities = false;
    std::optional<int> contentHeight;
    int selectedIndex = -1;
    std::vector<std::string> thumbs;
    std::vector<int> wayToThumb;
    std::map<Handle, std::string> wantedThumbs;  // by image: the address it is waiting for
};
