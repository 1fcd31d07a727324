/*
 * Moves the child between pages and stages. The bar serves one page only: a page button slides the
 * marker and then asks MainUi for the new page, a stage button asks at once, and both destroy the
 * bar, since MainUi spawns another with the page. Taps are dropped while the marker or the menu is
 * moving, and while the map changes its page.
 */
#include "courses/literacy/map/level_switch.h"

#include "base/device_rules.h"
#include "courses/literacy/map/main_ui.h"
#include "engine/gfx/camera.h"
#include "engine/motion/tween.h"
#include "engine/scene/resources.h"
#include "shell/audio_helper.h"

SC_CLASS(LevelSwitchForMain, Component, btnSwitch, btnSwitchMove, levelHint, textLevelNum, progress1, stageOther, stageOtherBg1, stageOthers,
         ClickPageEvent, ClickStageOther, ClickStageSwitch)

namespace {

constexpr float kMoveSeconds = 0.32f;

void Click() {
    auto* speaker = Find("Audio Source");
    AudioHelper::PlayAudio(speaker ? speaker->Get<AudioSource>() : nullptr, "Main/click_effect");
}
// Counts the current page as done: in a stage of three pages the first fills a third and the last
// fills the bar.
float Fill(int page) {
    int stage = MapPages::Stage(page);
    return float(page - MapPages::kStages[stage - 1].first + 1) / float(MapPages::kStages[stage - 1].pages);
}
size_t ButtonOf(int page) { return size_t(page - MapPages::kStages[MapPages::Stage(page) - 1].first); }

}  // namespace

// With 100 items a page, page 2 gives "201-300", while page 1 keeps its round start and gives
// "100-200". Numbers outside the map read like page 0.
std::string LevelSwitchForMain::GetPageLeveleNum(int page) {
    if (page < 1 || page >= MapPages::kPages) return "1-100";
    int from = page * MapPages::kItems;
    return std::to_string(page == 1 ? from : from + 1) + "-" + std::to_string(from + MapPages::kItems);
}

void LevelSwitchForMain::DestroyAll() {
    for (auto* one : FindAll<LevelSwitchForMain>(true)) Destroy(one->object);
}
bool LevelSwitchForMain::AllowsLeftArrow() {
    auto* shown = FindComponent<LevelSwitchForMain>();
    // Without a bar, as during a page change, the answer is no.
    return shown && !shown->hideQuickReturnLeft;
}

void LevelSwitchForMain::OnWake() {
    if (Ref<MainUi> map = FindComponent<MainUi>()) Show(map->pages);
}

void LevelSwitchForMain::Show(int page) {
    textLevelNum->text = GetPageLeveleNum(page);
    progress1->fillAmount = Fill(page);
    btnSwitchMove->SetLocalPosition(btnSwitch.at(ButtonOf(page))->LocalPosition());
}

void LevelSwitchForMain::ClickPageEvent(int page) {
    Ref<MainUi> map = FindComponent<MainUi>();
    if (isSwitchMoving || map->isLoadLevelAndScene || page < 0 || page >= MapPages::kPages) return;
    Click();
    Start(GoToPage(page));
}

Task<> LevelSwitchForMain::GoToPage(int page) {
    // Not lowered again, because the bar is destroyed at the end of the move.
    isSwitchMoving = true;
    textLevelNum->text = GetPageLeveleNum(page);
    Tween::Value(this, progress1->fillAmount, Fill(page), kMoveSeconds, [bar = progress1](float fill) { bar->fillAmount = fill; });
    Tween::ScaleFrom(levelHint, Vec3{}, 0.2f).Ease(Ease::Linear);
    co_await Tween::MoveLocalTo(btnSwitchMove, btnSwitch.at(ButtonOf(page))->LocalPosition(), kMoveSeconds);
    Ref<MainUi> map = FindComponent<MainUi>();
    map->StartSelectLevelAndScene(page);
    Destroy(object);
}

// ---------- The other stages

void LevelSwitchForMain::ClickStageOther(int stage) {
    // Despite its name, canClickStageOther is true while the menu slides and blocks the tap.
    if (canClickStageOther || isSwitchMoving) return;
    Click();
    int next = 0;
    for (int other = 1; other <= int(std::size(MapPages::kStages)) && next < int(std::size(stages)); ++other) {
        if (other == stage) continue;
        // The other stages fill the menu in ascending order: on stage 2 it offers 1 and 3.
        stages[next] = other;
        stageOthers.at(size_t(next++))->sprite = Load<Sprite>("Sprites/Main1/stage" + std::to_string(other));
    }
    bool isOpening = !stageOther->IsActive();
    Start(SlideMenu(isOpening));
    // MainUi::OnFrame asks for this flag through AllowsLeftArrow; without it the arrow hidden
    // below would be back in the next frame.
    hideQuickReturnLeft = isOpening;
    if (Ref<MainUi> map = FindComponent<MainUi>()) {
        if (isOpening) map->imgQuickReturnLeft->SetActive(false);
        else map->UpdateBtnStatus();
    }
}

Task<> LevelSwitchForMain::SlideMenu(bool isOpening) {
    canClickStageOther = true;
    // The menu must be active to be seen sliding, so it is switched on first even for closing and
    // switched off only after the move.
    stageOther->SetActive(true);
    float height = !isOpening ? 0 : CutAspect(Ref(Camera::Main())->Aspect()) >= 1.77 ? 1 : 0.82f;
    co_await Tween::MoveTo(stageOther, stageOtherBg1->Position() + Vec3{0, height, 0}, isOpening ? 0.2f : 0.22f).Ease(Ease::Linear);
    stageOther->SetActive(isOpening);
    canClickStageOther = false;
}

void LevelSwitchForMain::ClickStageSwitch(int button) {
    Ref<MainUi> map = FindComponent<MainUi>();
    int stage = stages[button == 1 ? 0 : 1];
    // Both entries of `stages` are 0 until the menu has been opened once.
    if (map->isLoadLevelAndScene || stage == 0) return;
    Click();
    map->StartSelectLevelAndScene(MapPages::kStages[stage - 1].first);
    Destroy(object);
}
