#pragma once
#include "courses/literacy/writing/tracing.h"
#include "engine/ui/image.h"

// Things that lie along the strokes and are collected by writing.
namespace CCWrite {

class PaintController;

// One thing of free tracing: it shrinks away when the start marker, which follows the pen, comes over it.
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

// Knows which things belong to which stroke and shows those of the current one. Their objects lie two levels below it.
class ItemManager : public Component {
public:
    struct ItemData {
        Ref<Item> item;
        int mark = 0;  // the stroke, from 1
    };
    Shared<Sprite> source;
    std::vector<ItemData> items;
    int Count = 0;  // collected on this stroke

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

// One thing of guided tracing. Touched by the pen, it flies to the goods bar along the path `launchId`.
class ItemPhysicalMove : public Component {
public:
    std::string launchId;
    Action effect;                 // when it is collected
    Action callback, anim_effect;  // when it has arrived

    void Disposed();  // lets it fly whoever is next in turn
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

// Pictures that fill up with what is collected, one after the other.
class GoodsSelection : public Component {
public:
    bool threeTimes = false;
    bool LaunchItem = false;  // a full picture flies away
    std::vector<Ref<SceneObject>> objects;
    std::vector<Vec3> position;  // two points on that way
    int max_count = 0;           // things for one picture
    int step = 1;                // the picture that things fly to, from 1
    Action FillCallback;         // a picture was finished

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
