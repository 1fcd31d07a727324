/*
 * Leads a child into a painting and out of it again, and switches between this script and the
 * activity. The start runs `Teach` in the very first painting and otherwise `Course`, whose finger
 * waits for a touch that hands over to the activity. When the painting is finished, `GameSet`
 * enables the script again and `ClickFinger` prepares the last tap, which starts `End`.
 * `overCourse` and `gameSet` tell `OnFrame` which of the two touches it is waiting for.
 */
#include "courses/english/painting/course_script.h"

#include "anim/course_finger.h"
#include "anim/spotlight_guide.h"
#include "anim/tween_path.h"
#include "courses/cards/coins.h"
#include "courses/english/cards/english_paint_list_ui.h"
#include "courses/english/painting/panel_manager.h"
#include "courses/english/painting/scene_parts.h"
#include "engine/gfx/screen.h"
#include "engine/input/input.h"
#include "engine/io/preferences.h"
#include "engine/motion/tween.h"
#include "engine/physics/collider.h"
#include "engine/scene/resources.h"
#include "engine/scene/template.h"
#include "ui/tools/touch_util.h"

SC_CLASS(CourseScript, Component, speed, path_name, finger, fingerClick, word, isFirstLevelCourse, EnableEraser, TalkNextStep, TalkFinishStep,
         TalkClickAnim, ResetPanel, ClickFinger)
SC_CLASS(Draw::Manager::GameManager, Component, activity, course, name_MainActivity, name_CourseScript, needCourse, ChangeStatus, GameSet)

namespace {

constexpr char kKnowsPainting[] = "paint_course";
constexpr uint32_t kLastTap = 1 << 9, kFirstTouch = 1 << 10;
// The word waits aside at x 10.88 until `End` brings it to x 0 and y -2.68.
constexpr float kWordY = -2.68f, kWordAway = 10.88f;

PanelManager& Panel() {
    if (auto* panel = FindComponent<PanelManager>(true)) return *panel;
    throw EmptyReference("there are no colours to choose from");
}
void LightAll() {
    if (ShadowBake::_instance) ShadowBake::_instance->ReBake();
}

}  // namespace

Ref<CourseScript> CourseScript::Instance() {
    return FindComponent<CourseScript>(true);
}
// `End` sets the preference to 1. From then on this is false, and the methods that explain buttons
// return at once.
bool CourseScript::IsFirstCourse() { return Preferences::GetInt(kKnowsPainting) != 1 && Instance() && Instance()->isFirstLevelCourse; }
MainActivity& CourseScript::Activity() const { return *Draw::Manager::GameManager::Instance()->activity; }

// ---------- The way in

void CourseScript::OnWake() {
    finger->SetActive(false);
    fingerClick->SetActive(false);
}

void CourseScript::OnStart() {
    if (!word) word = Find("word", true);
    word->SetPosition({kWordAway, word->Position().y, word->Position().z});
    if (auto* music = FindComponent<Draw::RandomMusic>()) music->PlayRandomMusic();
    Start(IsFirstCourse() ? Teach() : Course());
}

Task<> CourseScript::Course() {
    co_await Seconds(1.04);
    // Touches count from here on. Before that, during the delay or while `Teach` is speaking,
    // `OnFrame` passes them over.
    overCourse = false;
    finger->SetActive(true);
    Tween::MoveAlong(finger, TweenPath::GetPath(path_name), BySpeed(speed)).Loop(Loop::Restart);
}

void CourseScript::OnFrame() {
    if (!overCourse && Input::PointerIsHeld() && TouchUtil::ObjectUnderPointer(kFirstTouch)) {
        // The pointer is polled while held, so without this the handover would repeat on later
        // frames.
        overCourse = true;
        Tween::StopAll(finger);
        finger->SetActive(false);
        // Disables this script too, until `GameSet` changes the status back to "course".
        Draw::Manager::GameManager::Instance()->ChangeStatus("activity");
    }
    if (gameSet && Input::PointerWentDown() && TouchUtil::ObjectUnderPointer(kLastTap)) {
        // Cleared at once, so that another tap can't start `End` again and show the coins twice.
        gameSet = false;
        Start(End());
    }
}

// ---------- The first painting

Task<> CourseScript::Say(int step) {
    auto clip = Load<AudioClip>("Pig/Audios/step" + std::to_string(step));
    Activity().player->Play(clip);
    // Lasts as long as the clip, so a caller that awaits `Say` goes on after the words.
    // `TalkOfButton` starts it without awaiting, and its locks take hold while the voice speaks.
    co_await Seconds(LengthOf(clip.Get()));
}

void CourseScript::Hint(const char* name, bool isShown) {
    // Hints may be hidden when they are looked up, hence the `true`. A scene without the named
    // hint is passed over.
    if (auto* hint = Find(name, true)) hint->SetActive(isShown);
}
// The pointer is the first child of the place it points at.
void CourseScript::PointAt(const char* place, bool isShown) {
    auto* found = Find(place, true);
    if (auto* pointer = found ? found->Child(0) : nullptr) pointer->SetActive(isShown);
}

Task<> CourseScript::Teach() {
    co_await Say(1);
    Activity().Instance();
    co_await Seconds(2);
    Spawn("LeadCommon/lead_obj")->name = "lead_obj";
    Hint("mask_color", true);
    auto* shown = Find("finger");  // a place beside the colours, if the scene has one: `Find` skips the hidden finger of the introduction
    Vec3 place = Ref(shown ? shown : Find("tool/red"))->Position();
    CourseFinger::ProxyFace->ShowFinger(place.x, place.y, place.z);
    co_await Say(2);
    Panel().initButton();
    // The colours are ready now, but the eraser waits, as `TeachEraser` has yet to explain it.
    Panel().buttonManager.Find("eraser")->Interactable = false;
}

void CourseScript::EnableEraser() { Start(TeachEraser()); }

Task<> CourseScript::TeachEraser() {
    Panel().SetTouchable(false);
    if (CourseFinger::ProxyFace) CourseFinger::ProxyFace->Dispose();
    Hint("mask_color", false);
    Hint("mask_eraser", true);
    co_await Say(3);
    co_await Say(4);
    co_await Seconds(0.2);
    // Started but not awaited: the moving finger comes after its own delay, while the panel and
    // the canvas are released right here.
    Start(Course());
    Panel().SetTouchable(true);
    Activity().drawerManager->EnableCurrentDrawable();
    Hint("mask_eraser", false);
    LightAll();
}

void CourseScript::TalkOfButton(int step) {
    // Locks the colours and the current canvas while a button is explained. `ResetPanel` unlocks
    // the panel and, through `EndTalk`, hides the pointer.
    if (!IsFirstCourse()) return;
    Start(Say(step));
    Panel().SetTouchable(false);
    Activity().drawerManager->DisEnableCurrentDrawable();
    PointAt("pos3", true);
}
void CourseScript::TalkNextStep() { TalkOfButton(5); }
void CourseScript::TalkFinishStep() { TalkOfButton(6); }
void CourseScript::TalkClickAnim() {
    if (!IsFirstCourse()) return;
    Start(Say(7));
    PointAt("pos4", true);
}

void CourseScript::ResetPanel() {
    if (!IsFirstCourse()) return;
    Panel().SetTouchable(true);
    EndTalk();
}
void CourseScript::EndTalk() {
    if (!IsFirstCourse()) return;
    PointAt("pos3", false);
    LightAll();
}

// ---------- The end

void CourseScript::ClickFinger() {
    After(1.4, [this] {
        fingerClick->SetActive(true);
        Tween::ScaleTo(fingerClick, 0.7f, BySpeed(0.4f)).Ease(Ease::Linear).Loop(Loop::PingPong);
        // Set together with the appearance of the finger, so taps in the 1.4 seconds before it are
        // not taken for the last one.
        gameSet = true;
    });
}

Task<> CourseScript::End() {
    LightAll();
    PointAt("pos4", false);
    // Stored before the closing animation, so that leaving during it doesn't bring the
    // explanations back.
    Preferences::SetInt(kKnowsPainting, 1);
    Tween::StopAll(fingerClick);
    fingerClick->SetActive(false);
    word->SetPosition({0, kWordY, word->Position().z});
    Activity().ChangeSkeletonStatus(true);
    Hint("PaperRain", true);
    // The coins below wait for the end of the picture's animation.
    co_await Activity().PlayClip();

    ShowCoins(coins, &EnglishPaintSceneHelper::Complete);
}

// ---------- The switch

namespace Draw {

void Manager::GameManager::OnWake() {
    if (!activity) activity = Ref(Find(name_MainActivity, true))->Need<MainActivity>();
    if (!course) course = Ref(Find(name_CourseScript, true))->Need<CourseScript>();
    activity->SetEnabled(false);
    course->SetEnabled(false);
    ChangeStatus(needCourse ? "course" : "activity");
}
// Any other key disables both, since neither comparison matches.
void Manager::GameManager::ChangeStatus(const std::string& key) {
    activity->SetEnabled(key == "activity");
    course->SetEnabled(key == "course");
}

void Manager::GameManager::GameSet() {
    // The script has to be enabled again before `ClickFinger`, because its `OnFrame` looks for the
    // last tap.
    ChangeStatus("course");
    Ref(Find("TouchArea"))->Need<BoxCollider>()->SetEnabled(false);  // the canvases take no more strokes,
    if (auto* buttons = Get<RoutineAdaptor>()) Destroy(buttons);  // and nothing else answers
    course->ClickFinger();
}

Rect Manager::GameManager::SnapshotArea() {
    constexpr Vec2 kCorner{89.7f, 158.3f}, kSize{566.7f, 578.1f};
    Vec2 wider(float(Screen::Width()) - 1024, float(Screen::Height()) - 768);
    // The corner is given for a screen of 1024 by 768 and moves by half of the extra size, less 30
    // in x. At 1280 by 768 the extra width is 256, so x becomes 89.7 + 128 - 30 = 187.7 and y
    // stays 158.3. At a width of 1024 the corner stays as given, whatever the height, and the size
    // is the same on every screen.
    Vec2 corner = wider.x == 0 ? kCorner : kCorner + wider * 0.5f - Vec2(30, 0);
    return {corner.x, corner.y, kSize.x, kSize.y};
}

}  // namespace Draw
