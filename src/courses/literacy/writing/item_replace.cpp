/*
 * Turns the parts of a figure into items to collect, stroke by stroke. LineStep plays a stroke's
 * animation and then has the current ItemReplace create that stroke's items, which wait in a queue
 * until they are taken or launched. Hooks on each item lead back here to grow the brush, play
 * effects and, for the last item, mark the stroke as finished. ItemReplaceManager chooses the
 * current set and holds the common parent of the items. LineStep and ItemReplace each count
 * strokes on their own, from 1 and from 0.
 */
#include "courses/literacy/writing/item_replace.h"

#include "courses/literacy/writing/finger_gesture.h"
#include "courses/literacy/writing/other_setting.h"
#include "courses/literacy/writing/stroke_items.h"
#include "courses/literacy/writing/write_controller.h"

SC_RECORD(CCWrite::ItemReplace::NameContent, name, sprite)
SC_RECORD(CCWrite::ItemReplace::NameData, contents)
SC_CLASS(CCWrite::ItemReplace, Component, cookie, threeTimes, names, lineStep, writeContrllerDelgate, Step, Replace, GetItemFromPool,
         (ReturnToPool, SceneObject*), (ReturnToPool, int), ReturnToLostPool, DisposeLostPool, NextItem, PutInPool, Disposed, PlayStarEffect)
SC_CLASS(CCWrite::ItemReplaceManager, Component, itemReplaces, CurrentIndex, node, GetItemReplace, GetCurrent, Next, GetCurrentMaxCount)
SC_CLASS(CCWrite::LineStep, Component, skeletonObject, itemReplace, max_step, SetCallBack, ResetStep, (PlayStepAnimation, Action),
         (PlayStepAnimation, const std::string&, Action), PlayStepAnimation2)

namespace CCWrite {
namespace {

constexpr int kShownOrder = 3, kHiddenOrder = -3, kItemOrder = 4;
constexpr float kItemRadius = 0.06f, kItemScale = 0.5f;

}  // namespace

// ---------- One set

ArmatureView& ItemReplace::Figure() const { return *lineStep->skeletonObject; }

void ItemReplace::Replace(Action callback) {
    // The maximum covers the whole set, not just this stroke: strokes with 3 and 4 items give 7.
    if (auto* goods = FindComponent<GoodsSelection>()) goods->max_count = InScene<ItemReplaceManager>().GetCurrentMaxCount();
    // at() throws when the set has no strokes left, since `m_step` moves on with each call.
    auto& contents = names.at(size_t(m_step)).contents;
    for (size_t i = 0; i < contents.size(); ++i) {
        auto* part = Figure().Slot(contents[i].name);
        if (!part) throw std::runtime_error("the figure has no part " + contents[i].name);
        auto* item = NewItem(int(i) + 1, contents[i], *part);
        part->Replace(cookie);
        auto* move = item->Get<ItemPhysicalMove>();
        // "Last" means last in the list. Only that item carries the callback, and its effect
        // finishes the stroke instead of enlarging the brush.
        bool isLast = i + 1 == contents.size();
        if (isLast) move->callback = callback;
        move->effect = [this, isLast, item = Ref(item)] {
            if (isLast) return DoneCurrent();
            SetScale();
            Sparkle(item->Position());
        };
        // `Step` is copied now, so changing it later does not alter the reward of items that
        // already exist.
        move->anim_effect = [this, step = Step] {
            if (auto* goods = FindComponent<GoodsSelection>()) goods->Fill();
            PlayReward(step);
        };
        pool.push_back(item);
    }
    // A stroke without items never runs `callback`; ReleaseAll() tells its caller so by returning
    // false.
    hasItems = !contents.empty();
    ++m_step;
}

SceneObject* ItemReplace::NewItem(int number, const NameContent& content, SlotView& part) {
    auto* item = NewObject(std::to_string(number), InScene<ItemReplaceManager>().node.Get());
    item->SetPosition(part.object->Position());
    item->SetLocalScale(kItemScale);
    auto* view = item->Add<SpriteView>();
    view->sprite = content.sprite;
    view->sortingOrder = kItemOrder;
    auto* circle = item->Add<CircleCollider>();
    circle->radius = kItemRadius;
    circle->isTrigger = true;
    // Numbers start again at 1 for each stroke. ItemsOnStrokes names its ways by the same pattern,
    // "line_1", "line_2" and so on.
    item->Add<ItemPhysicalMove>()->launchId = "line_" + std::to_string(number);
    return item;
}

// The brush grows with each collected item. The last size of the table is never reached.
void ItemReplace::SetScale() {
    auto* scales = FindComponent<PainterScaleCache>();
    if (!scales || m_scaleStep + 1 >= int(scales->configs.size())) return;
    // With four sizes, the first three items use entries 0, 1 and 2, and later ones change
    // nothing. The count runs on from stroke to stroke.
    InScene<WriteController>().painter->brushScale = scales->At(m_scaleStep++).scale;
}

void ItemReplace::Sparkle(Vec3 place) {
    auto* gesture = FindComponent<FingerGesture>();
    if (!gesture || !gesture->GetE_Star()) return;
    // Each burst gets its own copy, so several can overlap, and the copy is destroyed once its
    // animation has had time to play.
    auto* star = Clone(gesture->GetE_Star());
    star->SetPosition(place);
    star->SetActive(true);
    auto* burst = star->Need<ArmatureView>();
    burst->Play("1", 1);
    Destroy(star, burst->Duration("1"));
}

void ItemReplace::DoneCurrent() {
    // Set before the delegate runs, so that code called from there already finds the stroke
    // finished.
    InScene<WriteController>().isFinish = true;
    if (writeContrllerDelgate) writeContrllerDelgate(false);
}

void ItemReplace::PlayReward(int step) {
    auto* setting = FindComponent<OtherSetting>();
    auto* effect = setting ? setting->GetAnim_Effect() : nullptr;
    if (!effect) return;
    // The first group has a separate animation for each step, named by its number; the second
    // repeats "1" for every item.
    switch (setting->animType) {
        case AnimType::EatFoodAndChangeColor:
        case AnimType::new_BeatBalloon:
        case AnimType::new_Drink: return effect->Need<ArmatureView>()->Play(std::to_string(step));
        case AnimType::new_Bath:
        case AnimType::new_EatChip: return effect->Need<ArmatureView>()->Play("1");
        default: return;
    }
}

SceneObject* ItemReplace::GetItemFromPool() {
    // Items leave at the front and ReturnToPool() adds them at the back, so a returned item waits
    // behind the others.
    if (pool.empty()) return nullptr;
    auto item = pool.front();
    pool.pop_front();
    return item.Get();
}

void ItemReplace::ReturnToLostPool(SceneObject* item) {
    if (!item) return;
    Log("把遗留物体添加进lost_pool里: " + item->name);
    lost_pool.push_back(item);
}

static void Launch(const Ref<SceneObject>& item) {
    // An item may have gone while it was waiting; an empty reference is skipped.
    if (item) item->Need<ItemPhysicalMove>()->Disposed();
}
void ItemReplace::DisposeLostPool() {
    if (lost_pool.empty()) return;
    auto item = lost_pool.front();
    lost_pool.pop_front();
    Launch(item);
}
void ItemReplace::NextItem() {
    // The pool is emptied before the first launch, so changes to it during a launch cannot disturb
    // this loop.
    for (auto& item : std::exchange(pool, {})) Launch(item);
}

bool ItemReplace::ReleaseAll() {
    NextItem();
    while (!lost_pool.empty()) DisposeLostPool();
    // Reading the flag also clears it: a second call returns false until Replace() creates more
    // items.
    return std::exchange(hasItems, false);
}

void ItemReplace::PutInPool() {
    // Only parts that have a texture at this moment are remembered. Names are added to those
    // already there until Disposed() clears the list.
    for (auto& content : names.at(size_t(m_step)).contents)
        if (auto* part = Figure().Slot(content.name); part && part->Texture()) replaced.push_back(content.name);
}
void ItemReplace::ReturnToPool(int index) {
    if (index < 0 || index >= int(replaced.size())) return;
    if (auto* part = Figure().Slot(replaced[size_t(index)])) part->Restore();
}

// ---------- All sets

void ItemReplaceManager::OnWake() { node = NewObject("Node"); }

void ItemReplaceManager::Next() {
    // The set being left forgets its remembered parts. On the last set this still happens, but the
    // index stays.
    GetCurrent()->Disposed();
    if (CurrentIndex + 1 < int(itemReplaces.size())) ++CurrentIndex;
}
int ItemReplaceManager::GetCurrentMaxCount() const {
    int count = 0;
    for (auto& stroke : GetCurrent()->names) count += int(stroke.contents.size());
    return count;
}

// ---------- The figure that shows the strokes

void LineStep::OnStart() {
    // CharacterStrokes adds one voice slot per stroke on waking, so the size of the list is the
    // number of strokes even before any voice is loaded.
    if (auto* voices = FindComponent<AudioCache>()) max_step = int(voices->audioClips.size());
}

void LineStep::PlayStepAnimation(Action callback) {
    if (callback) After(0.02, std::move(callback));
}

bool LineStep::IsOver() {
    // Steps count from 1: with three strokes, step 4 is over. Asking also moves the figure, behind
    // the scene when over and to the front otherwise.
    bool isOver = m_step > max_step;
    skeletonObject->sortingOrder = isOver ? kHiddenOrder : kShownOrder;
    return isOver;
}

void LineStep::PlayStepAnimation(const std::string& animName, Action callback) {
    // Once the strokes are over, neither the animation nor the callback runs.
    if (!IsOver()) Start(Show(animName, std::move(callback)));
}
// The name is taken by value because the task outlives the call and needs it again after waiting.
Task<> LineStep::Show(std::string animName, Action callback) {
    auto& set = *itemReplace->GetCurrent();
    if (m_step > 1) set.ReturnToPool(m_step - 2);
    skeletonObject->Play(animName);
    // Must come before Replace(), which covers the parts with the cookie and moves the set on to
    // its next stroke.
    if (m_step == 1) set.PutInPool();
    co_await Seconds(skeletonObject->Duration(animName));
    // The current set is looked up again, since the manager may have moved on during the
    // animation.
    itemReplace->GetCurrent()->Replace(m_callback);
    ++m_step;
    co_await Seconds(0.02);
    if (callback) callback();
}

void LineStep::PlayStepAnimation2(const std::string& animName) {
    if (IsOver()) return;
    itemReplace->GetCurrent()->Replace(m_callback);
    skeletonObject->Play(animName);
}

}  // namespace CCWrite
