#pragma once
#include <deque>

#include "courses/literacy/writing/tracing.h"
#include "engine/skeleton/armature_view.h"

// For scenes in which a figure shows each stroke, whose parts then turn into items to collect.
namespace CCWrite {

class LineStep;

// One set of items: what the figure's parts turn into, stroke by stroke.
class ItemReplace : public Component {
public:
    struct NameContent {
        std::string name;  // the part of the figure
        Shared<Sprite> sprite;
    };
    struct NameData {
        std::vector<NameContent> contents;
    };
    Shared<Sprite> cookie;  // takes the place of each part
    bool threeTimes = false;
    std::vector<NameData> names;  // one entry per stroke
    Ref<LineStep> lineStep;
    std::function<void(bool)> writeContrllerDelgate;  // called with false when all items of a stroke have been collected
    int Step = 1;  // the animation that the reward plays for each item

    void Replace(Action callback);  // creates the items of the next stroke; `callback` runs when the last one has arrived
    SceneObject* GetItemFromPool();  // the oldest item; null if there are none left
    void ReturnToPool(SceneObject* item) { pool.push_back(item); }
    void ReturnToLostPool(SceneObject* item);
    void DisposeLostPool();  // launches the oldest skipped item
    void NextItem();         // launches all items that are left
    bool ReleaseAll();       // launches these and the skipped ones; returns false if the stroke had no items
    void PutInPool();        // remembers the figure's parts that belong to the next stroke
    void ReturnToPool(int index);  // restores the look of a remembered part
    void Disposed() { replaced.clear(); }
    void PlayStarEffect(Vec3 /*pos*/) {}

private:
    SC_PRIVATE;
    ArmatureView& Figure() const;
    SceneObject* NewItem(int number, const NameContent& content, SlotView& part);
    void SetScale();
    void Sparkle(Vec3 place);
    void DoneCurrent();
    void PlayReward(int step);

    int m_step = 0, m_scaleStep = 0;
    bool hasItems = false;  // the current stroke has items
    std::deque<Ref<SceneObject>> pool, lost_pool;
    std::vector<std::string> replaced;
};

class ItemReplaceManager : public Component {
public:
    std::vector<Ref<ItemReplace>> itemReplaces;
    int CurrentIndex = 0;
    Ref<SceneObject> node;  // parent of all items

    Ref<ItemReplace> GetItemReplace(int value) const { return itemReplaces.at(size_t(value)); }
    Ref<ItemReplace> GetCurrent() const { return GetItemReplace(CurrentIndex); }
    void Next();
    int GetCurrentMaxCount() const;

    void OnWake() override;
};

// Leads through the strokes of such a scene.
class LineStep : public Component {
public:
    Ref<ArmatureView> skeletonObject;
    Ref<ItemReplaceManager> itemReplace;
    int max_step = 5;  // number of strokes

    void SetCallBack(Action value) { m_callback = std::move(value); }
    void ResetStep() { m_step = 1; }
    void PlayStepAnimation(Action callback);                             // only waits a moment
    void PlayStepAnimation(const std::string& animName, Action callback);  // shows the stroke, then replaces its parts
    void PlayStepAnimation2(const std::string& animName);                // does both at once

    void OnStart() override;

private:
    SC_PRIVATE;
    bool IsOver();
    Task<> Show(std::string animName, Action callback);

    int m_step = 1;
    Action m_callback;
};

}  // namespace CCWrite
