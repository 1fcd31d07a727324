/*
 * Lets the child collect items by writing, in two ways. In free tracing, an Item shrinks on
 * contact and raises the count of its ItemManager, which tells when the stroke's items are
 * complete so that the controller can go on. In guided tracing, an ItemPhysicalMove flies along a
 * path, runs its callbacks on arrival and is destroyed. GoodsSelection fills a picture a little
 * with each Fill, frame by frame, and reports a full one through Finish.
 */
#include "courses/literacy/writing/stroke_items.h"

#include "courses/literacy/writing/item_replace.h"
#include "courses/literacy/writing/other_setting.h"
#include "courses/literacy/writing/paint_controller.h"
#include "courses/literacy/writing/write_controller.h"
#include "engine/motion/tween.h"

SC_CLASS(CCWrite::Item, Component, controller, ResetStatus)
SC_RECORD(CCWrite::ItemManager::ItemData, item, mark)
SC_CLASS(CCWrite::ItemManager, Component, source, items, Count, GetCurrent, isNext, Next, ResetCurrentItem, ResetStatus)
SC_CLASS(CCWrite::ItemPhysicalMove, Component, launchId, callback, anim_effect, effect, Disposed, IsLaunched)
SC_CLASS(CCWrite::GoodsSelection, Component, threeTimes, LaunchItem, objects, position, max_count, step, FillCallback, Fill, SelectCurrent,
         SetState, LaunchTween)

namespace CCWrite {
namespace {

constexpr float kItemScale = 0.5f, kFlightSpeed = 18, kGoodsHeight = -3;

}  // namespace

// ---------- Free tracing

void Item::ResetStatus() {
    // The delayed hiding has to be cancelled first, or it would switch off the sprite of an item
    // that has just been restored.
    hiding.Stop();
    Tween::StopAll(object);
    object->SetLocalScale({kItemScale, kItemScale, 1});
    Need<SpriteView>()->SetEnabled(true);
    Need<BoxCollider>()->SetEnabled(true);
}

void Item::Collect() {
    auto* box = Need<BoxCollider>();
    if (!controller || !controller->isScale || !box->IsEnabled()) return;
    // Contacts are reported again while the marker stays on the item. Switching off the box makes
    // it count only once.
    box->SetEnabled(false);
    Tween::ScaleTo(object, {0, 0, 1}, 1.4f);
    // Runs just after the shrinking ends. The sprite is hidden before the scale returns to normal,
    // so the item doesn't reappear.
    hiding = After(1.41, [this] {
        Need<SpriteView>()->SetEnabled(false);
        object->SetLocalScale({kItemScale, kItemScale, 1});
    });
    auto* manager = object->Ancestor(2)->Need<ItemManager>();
    ++manager->Count;
    // The count rises at the first contact, so the stroke may be complete while the item is still
    // shrinking.
    if (manager->isNext()) controller->IsNextAuto();
}

void ItemManager::HideItem() {
    Count = m_MaxCount = 0;
    // Marks start at 1 and index at 0: with index 0 and the marks 1, 1 and 2, two items are shown
    // and m_MaxCount is 2. A stroke without items has 0 of 0, so isNext is true at once.
    for (auto& [item, mark] : items) {
        bool isNow = mark == index + 1;
        m_MaxCount += isNow;
        if (item) item->object->SetActive(isNow);
    }
}
void ItemManager::Next() {
    ++index;
    HideItem();
}
void ItemManager::ResetCurrentItem() {
    // Only an incomplete set is laid out again; the count starts from 0 in both cases.
    if (Count < m_MaxCount)
        for (auto& [item, mark] : items)
            if (item && mark == index + 1) item->ResetStatus();
    Count = 0;
}
void ItemManager::ResetStatus() {
    index = 0;
    HideItem();
    for (auto& [item, mark] : items)
        if (item) item->ResetStatus();
}

// ---------- Guided tracing

void ItemPhysicalMove::Touch() {
    auto* controller = FindComponent<WriteController>();
    // An item that the pen already covers before the finger is down isn't lost, because later
    // contacts ask again.
    if (isLaunched || !controller || !controller->GetIsTouched()) return;
    Start(DoMove(true));
}
void ItemPhysicalMove::Disposed() {
    if (!isLaunched) Start(DoMove(false));
}

// Puts a skipped item aside until something launches it.
void ItemPhysicalMove::LeaveTurn() {
    auto* manager = FindComponent<ItemReplaceManager>();
    if (!manager) return;
    auto& set = *manager->GetCurrent();
    auto* first = set.GetItemFromPool();
    if (first && first->name != object->name) set.ReturnToLostPool(first);
}

Task<> ItemPhysicalMove::DoMove(bool check) {
    // Set before the flight begins, so that further contacts and Disposed don't launch the item a
    // second time.
    isLaunched = true;
    if (check) LeaveTurn();
    if (effect) effect();
    if (auto* circle = Get<CircleCollider>()) circle->SetEnabled(false);
    auto way = NodesOf(launchId);
    if (auto* goods = FindComponent<GoodsSelection>(); goods && !goods->objects.empty() && way.size() >= 3) {
        // The clamp needs at least one picture, which the condition above ensures. With three
        // pictures, step 1 gives index 0, and step 4 still gives index 2.
        int goal = std::clamp(goods->step, 1, int(goods->objects.size())) - 1;
        // The flight starts where the item lies and passes below the chosen picture, whatever the
        // scene's first three nodes are.
        way[0] = way[1] = {Vec2(object->Position()), 0};
        way[2] = {goods->objects.at(size_t(goal))->Position().x, kGoodsHeight, 0};
    }
    // Without a path the item doesn't move, but the callbacks still run. They come before the item
    // is destroyed.
    if (!way.empty()) co_await Tween::MoveAlong(object, way, BySpeed(kFlightSpeed));
    if (callback) callback();
    if (anim_effect) anim_effect();
    Destroy(object);
}

// ---------- The goods bar

Image* GoodsSelection::GetObjectsImage(int index) const { return objects.at(size_t(index))->GetBelow<Image>(); }

void GoodsSelection::OnStart() {
    SetState();
    if (!objects.empty()) SelectCurrent(0);
}
void GoodsSelection::SetState() {
    for (auto& goods : objects)
        for (auto* image : goods->GetAllBelow<Image>()) image->fillAmount = 0;
}
// The number counts from 0, whereas step counts from 1. Progress starts over with the chosen
// picture.
void GoodsSelection::SelectCurrent(int number) {
    current = GetObjectsImage(number);
    m_index = 0;
    temp_amount = 0;
}

void GoodsSelection::Fill() {
    ++m_index;
    // With max_count 4, the calls aim at 0.25, 0.5, 0.75 and 1. temp_amount is kept between calls,
    // so the picture goes on filling from its last level.
    targetAmount = max_count > 0 ? float(m_index) / float(max_count) : 1;
    startFill = true;
    auto *setting = FindComponent<OtherSetting>();
    auto* writing = FindComponent<WriteController>();
    auto* over = setting ? setting->GetAnimIntoEffect() : nullptr;
    if (!over || !writing || writing->threeTimesCount > int(objects.size())) return;
    over->SetPosition(objects[size_t(writing->threeTimesCount - 1)]->Position());
    over->Need<ArmatureView>()->Play(std::to_string(writing->threeTimesCount));
}

void GoodsSelection::OnFrame() {
    if (!startFill || !current) return;
    temp_amount += Time::Delta();
    current->fillAmount = Clamp01(temp_amount);
    if (temp_amount < targetAmount) return;
    startFill = false;
    // The exact comparison works because a number divided by itself is exactly 1.
    if (targetAmount == 1) LaunchTween();
}

void GoodsSelection::Finish() {
    ++step;
    if (FillCallback) FillCallback();
}

void GoodsSelection::LaunchTween() {
    // Each way out leads to Finish, so step and FillCallback go on even if nothing can fly.
    if (!LaunchItem || position.size() < 2 || !current) return Finish();
    auto* goods = current->object->Ancestor(2);
    if (!goods) return Finish();
    Vec3 place{Vec2(goods->Position()), 0};
    Tween::MoveAlong(goods, {place, position[0], position[1]}, 0.6f);
    Tween::ScaleTo(goods, {0.2f, 0.2f, 0}, 0.2f);
    // Waits a little longer than the flight of 0.6. The goods return to their place at scale 0 and
    // so stay out of sight; they may also be gone by then.
    After(0.61, [this, goods = Ref(goods), place] {
        if (goods) {
            goods->SetLocalScale({0, 0, 0});
            goods->SetPosition(place);
        }
        Finish();
    });
}

}  // namespace CCWrite
