#pragma once
#include "engine/ui/button.h"
#include "ui/lists/recycling_list.h"

// The list that scrolls up and down.
class UIVertical : public RecyclingList {
public:
    using ItemClicked = std::function<void(std::string caption, int index)>;

    void SetOffset(int x, int y) {
        offsetX = x;
        offsetY = y;
    }

    void InitList(int count, UpdateListItemEvent updateItem);
    // A tap on an item moves the selection marker there, and passes on the caption of its child "Text". Doesn't scroll.
    void InitList(int count, ItemClicked callback_method, UpdateListItemEvent updateItem);
    void InitListB(int count, ItemClicked callback_method,
                   UpdateListItemEvent updateItem);  // with a content of fixed size
    void InitListForVideo(int count, int columnCountNum, UpdateListItemEvent updateItem, bool isShowAll = false);
    void CleanButton();
    void clickType(SceneObject* eventargs, const std::string& name);

    Ref<SceneObject> Content;
    Ref<Button> ButtonSelect;  // the selection marker

protected:
    Vec2 ContentSize(int count) const override;
    Vec2 GetPos(int index) const override;
    Button* ButtonOf(SceneObject* item) const override { return item->GetBelow<Button>(); }
    SceneObject* Marker() const override { return ButtonSelect ? ButtonSelect->object : nullptr; }

private:
    SC_PRIVATE;
    void ResetContent();
    bool isForVideo = false;
};
