/*
 * Moves what the child sees in the speaking game: the friend, the page, the signs for the pages
 * and canvas parts that follow objects in the world. The game reaches the first three through
 * instances set on wake. A mood of the friend begins with one call and repeats until a matching
 * call ends it, and that call's callback takes the game on. The signs also hold the index of the
 * current page, which tells whether it is the last.
 */
#include "courses/english/talk/follow_stage.h"

#include "courses/english/talk/follow_talk.h"
#include "engine/gfx/screen.h"
#include "engine/motion/tween.h"
#include "engine/skeleton/armature_view.h"
#include "engine/system/random.h"

SC_CLASS(FollowTalk::HintClips, Component, _instance, right_clip, wrong_clip, anim, panel, current_right_clip, GetRandomRightClip, PlayAnimForRightWait,
         PlayAnimForRightContinue, PlayAnimForWrongWait, PlayAnimForWrongContinue, PlayAnimForNextWait, PlayAnimForNextContinue)
SC_CLASS(FollowTalk::PanelManager, Component, _instance, obj, left, right, top, bottom, center, speed, MoveLeft, MoveRight, MoveTop, MoveBottom, MoveCenter,
         SetLeft, SetRight, SetTop, SetBottom)
SC_CLASS(FollowTalk::ToolBarProcessManager, Component, _instance, item, distance, obj, current_item_id, Next, Find)
SC_CLASS(FollowTalk::UIFixed, Component)
SC_CLASS(FollowTalk::UIFollowed, Component, UI_Camera, canvas, target, UI, offset, pixel, RenderMode)

namespace FollowTalk {

// ---------- The friend

void HintClips::OnWake() {
    _instance = this;
    Show(false);
}
void HintClips::Show(bool shown) {
    panel->SetActive(shown);
    anim->object->SetActive(shown);
}

Shared<AudioClip> HintClips::GetRandomRightClip() {
    // The list must not be empty, as at() would throw; by default it holds one null clip.
    return current_right_clip = right_clip.at(size_t(Random::Int(0, int(right_clip.size()))));
}

void HintClips::Begin(int movement) {
    Show(true);
    anim->Play(std::to_string(movement), 1);
    // Begin(4) plays "4" once and then repeats "5"; End(6) closes that mood.
    going = After(anim->Duration(), [this, movement] { anim->Play(std::to_string(movement + 1), 0); });
}
Task<> HintClips::End(int movement, Action sender) {
    // If the mood ends during its first movement, the timer would otherwise start the repeating
    // one over the last.
    going.Stop();
    anim->Play(std::to_string(movement), 1);
    co_await Seconds(anim->Duration());
    Show(false);
    if (sender) sender();
}

// ---------- The page

void PanelManager::OnWake() {
    _instance = this;
    if (!obj) obj = object;
}
void PanelManager::Move(Vec3 to, Arrived callback) {
    Tween::MoveTo(obj, to, BySpeed(speed)).Ease(Ease::Linear).Then([page = obj, callback = std::move(callback)] {
        if (callback) callback(page);
    });
}

// ---------- The signs

void ToolBarProcessManager::OnStart() {
    int pages = GlobalManager::_instance->Pages();
    for (int i = 0; i < pages; ++i) {
        auto* sign = Clone(item, object);
        sign->name = std::to_string(i + 1);
        // Centres the signs: three pages at a distance of 70 stand at -70, 0 and 70.
        sign->SetAnchoredPosition({(float(i) - float(pages - 1) / 2) * distance, 0});
        sign->SetActive(true);
        sign->Need("Now")->SetActive(i == 0);
        sign->Need("Done")->SetActive(false);
        obj.push_back(sign);
    }
}
void ToolBarProcessManager::Next() {
    // Keeps the index below the number of signs, since Find throws beyond it.
    if (IsLast()) return;
    Find(current_item_id)->Need("Now")->SetActive(false);
    Find(current_item_id)->Need("Done")->SetActive(true);
    auto* now = Find(++current_item_id)->Need("Now");
    now->SetActive(true);
    Tween::FadeFrom(now, 0, 0.8f);
}

// ---------- Shapes of screens

void UIFixed::OnWake() {
    if (Screen::Width() == 1024 && Screen::Height() == 768) object->SetLocalScale(_1024X768);
}

void UIFollowed::OnStart() {
    if (!UI_Camera) UI_Camera = Camera::Main();
    if (!canvas) canvas = object->GetBelow<Canvas>();
    if (RenderMode == CanvasType::ScrrenSpace_Camera && canvas) canvas->camera = UI_Camera;
    Follow();
}
void UIFollowed::Follow() {
    if (!target || !UI) return;
    Vec3 place = target->Position();
    if (RenderMode == CanvasType::ScrrenSpace_Overlay) {
        Vec2 pixels = Camera::Main()->WorldToScreen(place - offset);
        return UI->SetPosition({pixels.x, pixels.y, place.z});
    }
    // offset is in world units: with pixel at 100, an offset of 0.5 moves the part by 50 canvas
    // units.
    UI->SetAnchoredPosition(Vec2(canvas->object->ToLocal(place)) - Vec2(offset) * pixel);
}

}  // namespace FollowTalk
