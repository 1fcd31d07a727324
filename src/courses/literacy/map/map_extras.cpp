/*
 * Moves between map pages and adds small effects and test buttons. The switch picks its button
 * from the map's current page, slides the marker to a tapped one, and only then asks the map for
 * the new page and destroys itself. The arrows ask the map directly and work once. Both rely on
 * MainUi for the current page and for the actual loading.
 */
#include "courses/literacy/map/map_extras.h"

#include <chrono>
#include <cmath>

#include "courses/level/level_scene_helper.h"
#include "courses/literacy/map/level_switch.h"
#include "engine/motion/tween.h"
#include "engine/scene/template.h"
#include "engine/system/random.h"
#include "shell/audio_helper.h"

SC_CLASS(MLevelFloating, Component, radian, perRadian, radius)
SC_CLASS(LevelSwitch, Component, btnSwitch, buttons, texts, ClickEvent, HideText, ResetTextObj, DestroyImmediateObj)
SC_CLASS(LevelSwitchAnimator, Component, levelSwitchLeft, levelSwitchRight, ClickSwitchAnimator)
SC_CLASS(TestScript, Component, ClickTest, ClickAnimTest)

namespace {

void Click() {
    auto* speaker = Find("Audio Source");
    AudioHelper::PlayAudio(speaker ? speaker->Get<AudioSource>() : nullptr, "Main/click_effect");
}
// Maps page numbers to the four buttons: pages 0, 2 and 6 share button 0, while pages 4 and 5 have
// buttons 2 and 3.
constexpr int kButtonOfPage[] = {0, 1, 0, 1, 2, 3, 0, 1};

}  // namespace

void MLevelFloating::OnStart() {
    oldPos = object->LocalPosition();
    // The integer division gives 2 or 3, as the upper bound 20 is excluded. A radius of 2
    // therefore becomes 4 or 6.
    radius *= float(Random::Int(10, 20) / 5);
}
void MLevelFloating::OnFrame() {
    radian += perRadian;
    // Always starts from the stored position, so the movement can't drift. The angle grows per
    // frame, not per second.
    object->SetLocalPosition(oldPos + Vec3{0, std::cos(radian) * radius, 0});
}

void LevelSwitch::OnWake() {
    Ref<MainUi> map = FindComponent<MainUi>();
    // Without a map, or from page 8 on, the table has no entry; `shown` stays 0 and the marker
    // stays where it is.
    if (!map || map->pages >= int(std::size(kButtonOfPage))) return;
    shown = kButtonOfPage[map->pages];
    btnSwitch->SetLocalPosition(buttons.at(size_t(shown))->LocalPosition());
}
void LevelSwitch::OnStart() {
    texts.at(size_t(shown))->SetActive(true);
    Tween::ScaleFrom(texts.at(size_t(shown)), Vec3{}, 0.5f);
}
void LevelSwitch::OnFrame() {
    countDownTime += Time::Delta();
    // The label goes away after 4 seconds without a tap, but not while GoTo is about to show
    // another one.
    if (countDownTime > 4 && !isSwitchMoving) ResetTextObj();
}
void LevelSwitch::HideText() {
    for (auto& text : texts)
        if (text && text->IsActive()) Tween::ScaleTo(text, 0, 0.3f);
}
void LevelSwitch::ResetTextObj() {
    auto text = texts.at(size_t(shown));
    countDownTime = 0;
    // The label is captured by itself because `shown` may have changed when the 0.3 seconds are
    // over.
    if (text->IsActive()) Tween::ScaleTo(text, 0, 0.3f).Then([text] { text->SetActive(false); });
}
void LevelSwitch::ClickEvent(int page) {
    countDownTime = 0;
    Click();
    // The range is checked before the table is read. A page whose button is already marked is
    // ignored, and so are taps during a move.
    if (page < 0 || page >= int(std::size(kButtonOfPage)) || kButtonOfPage[page] == shown || isSwitchMoving) return;
    HideText();
    Start(GoTo(page));
}
// `isSwitchMoving` is never reset, since the switch destroys itself at the end. The page is
// requested last so that the marker and label can finish first.
Task<> LevelSwitch::GoTo(int page) {
    isSwitchMoving = true;
    shown = kButtonOfPage[page];
    co_await Tween::MoveLocalTo(btnSwitch, buttons.at(size_t(shown))->LocalPosition(), 0.4f);
    texts.at(size_t(shown))->SetActive(true);
    texts.at(size_t(shown))->SetLocalScale(1);
    co_await Tween::ScaleFrom(texts.at(size_t(shown)), Vec3{}, 0.3f);
    Ref(FindComponent<MainUi>())->StartSelectLevelAndScene(page);
    Destroy(object);
}

void LevelSwitchAnimator::OnStart() {
    for (auto& arrow : {levelSwitchLeft, levelSwitchRight})
        if (arrow) arrow->SetActive(false);
}
void LevelSwitchAnimator::ClickSwitchAnimator(int direction) {
    // Only the first tap counts: the flag isn't set again, so a quick second tap can't request
    // another page.
    if (!std::exchange(canClick, false)) return;
    Click();
    Ref<MainUi> map = FindComponent<MainUi>();
    map->StartSelectLevelAndScene(map->pages + (direction == 0 ? -1 : 1));
}

void TestScript::ClickTest(int levelId) {
    LevelSceneHelper::LevelId = levelId;
    LevelSceneHelper::LoadFirstScene();
}
void TestScript::ClickAnimTest() {
    // Measures the Spawn call alone, in whole milliseconds, with a clock that doesn't jump when
    // the system time is changed.
    auto start = std::chrono::steady_clock::now();
    Spawn("Prefabs/Test/themeTest");
    Log("ReadFileCallback totalTime=" + std::to_string((std::chrono::steady_clock::now() - start) / std::chrono::milliseconds(1)));
}
