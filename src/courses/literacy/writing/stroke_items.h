#pragma once
#include "courses/literacy/writing/tracing.h"
#include "engine/ui/image.h"

// Items that lie along the strokes and are collected by writing.
namespace CCWrite {

class PaintController;

// An item of free tracing. It shrinks away when touched by the start marker, which follows the pen.
class Item : public Component {
public:
    Ref<PaintController> controller;

    void ResetStatus();
    void OnContactEnter(const Contact&) override { Collect(); }
    void OnContactStay(const Contact&) override { Collect(); }

private:
    SC_PRIVATE;
    void Collect();
    TaskHandle hiding;
};

// Knows which items belong to which stroke and shows those of the current one. The item objects are two levels below it.
class ItemManager : public Component {
public:
    struct ItemData {
        Ref<Item> item;
        int mark = 0;  // the stroke, from 1
    };
    Shared<Sprite> source;
    std::vector<ItemData> items;
    int Count = 0;  // number of items collected on this stroke

    bool isNext() const { return Count == m_MaxCount; }
    void Next();
    void ResetCurrentItem();
    void ResetStatus();
    const ItemData& GetCurrent() const { return items.at(size_t(index)); }

    void OnStart() override { HideItem(); }

private:
    SC_PRIVATE;
    void HideItem();
    int index = 0, m_MaxCount = 0;
};

// An item of guided tracing. Touched by the pen, it flies to the goods bar along the path `launchId`.
class ItemPhysicalMove : public Component {
public:
    std::string launchId;
    Action effect;                 // runs when the item is collected
    Action callback, anim_effect;  // run when it has arrived

    void Disposed();  // launches it without regard to its turn
    bool IsLaunched() const { return isLaunched; }

    void OnContactEnter(const Contact&) override { Touch(); }
    void OnContactStay(const Contact&) override { Touch(); }
    void OnContactExit(const Contact&) override { Touch(); }

private:
    SC_PRIVATE;
    void Touch();
    void LeaveTurn();
    Task<> DoMove(bool check);
    bool isLaunched = false;
};

// Pictures that fill up, one after another, as items are collected.
class GoodsSelection : public Component {
public:
    bool threeTimes = false;
    bool LaunchItem = false;  // full pictures fly away
    std::vector<Ref<SceneObject>> objects;
    std::vector<Vec3> position;  // two points on their flight path
    int max_count = 0;           // number of items that fill a picture
    int step = 1;                // the picture that items fly to, from 1
    Action FillCallback;         // runs when a picture is full

    void Fill();
    void SelectCurrent(int step);
    void SetState();
    void LaunchTween();

    void OnStart() override;
    void OnFrame() override;

private:
    SC_PRIVATE;
    Image* GetObjectsImage(int index) const;
    void Finish();

    Ref<Image> current;
    int m_index = 0;
    float targetAmount = 0, temp_amount = 0;
    bool startFill = false;
};

}  // namespace CCWrite
