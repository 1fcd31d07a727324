#pragma once
#include <deque>

#include "courses/literacy/writing/tracing.h"
#include "engine/skeleton/armature_view.h"

// Scenes in which a figure shows each stroke, and then the parts of that stroke become things to collect.
namespace CCWrite {

class LineStep;

// One set of things: what the parts of each stroke turn into.
class ItemReplace : public Component {
public:
    struct NameContent {
        std::string name;  // of a part of the figure
        Shared<Sprite> sprite;
    };
    struct NameData {
        std::vector<NameContent> contents;
    };
    Shared<Sprite> cookie;  // what is left in the place of each part
    bool threeTimes = false;
    std::vector<NameData> names;  // by stroke
    Ref<LineStep> lineStep;
    std::function<void(bool)> writeContrllerDelgate;  // false: all things of a stroke are collected
    int Step = 1;  // what the figure of the reward plays for each thing

    void Replace(Action callback);  // makes the things of the next stroke; the callback runs when the last one has arrived
    SceneObject* GetItemFromPool();  // the oldest; none when it is empty
    void ReturnToPool(SceneObject* item) { pool.push_back(item); }
    void ReturnToLostPool(SceneObject* item);
    void DisposeLostPool();  // lets one that was skipped fly
    void NextItem();         // lets all fly that are still there
    bool ReleaseAll();       // and those that were skipped; false when nothing lay on this stroke
    void PutInPool();        // remembers the parts of the next stroke
    void ReturnToPool(int index);  // a remembered part looks as before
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
    bool hasItems = false;  // on the stroke that is written
    std::deque<Ref<SceneObject>> pool, lost_pool;
    std::vector<std::string> replaced;
};

class ItemReplaceManager : public Component {
public:
    std::vector<Ref<ItemReplace>> itemReplaces;
    int CurrentIndex = 0;
    Ref<SceneObject> node;  // all things hang below it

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
    int max_step = 5;  // strokes

    void SetCallBack(Action value) { m_callback = std::move(value); }
    void ResetStep() { m_step = 1; }
    void PlayStepAnimation(Action callback);                             // only waits a moment
    void PlayStepAnimation(const std::string& animName, Action callback);  // shows the stroke, then replaces it
    void PlayStepAnimation2(const std::string& animName);                // both at once

    void OnStart() override;

private:
    SC_PRIVATE;
    bool IsOver();
    Task<> Show(std::string animName, Action callback);

    int m_step = 1;
    Action m_callback;
};

}  // namespace CCWrite
