/*
 * Leads a child through a painting one step at a time, from the first picture to the finished
 * figure. `Instance` starts it, `DrawerManager` reports through its events when a canvas is
 * coloured enough, and the buttons then call `GoOn`, `GoBack` or `Finish`. `_step` counts from 1;
 * it gives the key of the canvas and, less one, the place in the lists. The waits are tasks on
 * timers, so going back or finishing first stops an arrival that is still under way. `Finish`
 * dresses the figure in the canvases and saves a small picture of the screen.
 */
#include "courses/english/painting/main_activity.h"

#include "content/load_texture.h"
#include "content/module_catalogues.h"
#include "courses/cards/coins.h"
#include "courses/english/cards/english_paint_list_ui.h"
#include "courses/english/painting/course_script.h"
#include "courses/english/painting/panel_manager.h"
#include "courses/english/painting/scene_parts.h"
#include "engine/gfx/screen.h"
#include "engine/io/files.h"
#include "engine/motion/tween.h"
#include "engine/run/window.h"
#include "shell/game_manager.h"

SC_RECORD(MainActivity::SceneObjectProperty, sceneObject, positon, scale, fade_alpha, marks, delay, context)
SC_RECORD(MainActivity::SpriteProperty, renderer, layer)
SC_RECORD(MainActivity::StepEvent, happens)
SC_CLASS(MainActivity, Component, player, drawerManager, next, finish, pre, skeleton, animation_clip, BeforeStartEvent, StartEvent, EndEvent,
         Event, picture_list, draw_picture_list, fade_obj, move_obj, sprites, skeleton_replace_obj, pre_clip, clips, FadePicture,
         (PictureEvent, int), (PictureEvent, MainActivity::Marks), (SetSceneObjectActive, SceneObject*, bool),
         (SetSceneObjectActive, const std::vector<Ref<SceneObject>>&, bool), MovePicture, FindContextToMoveObject,
         SetSkeletonPositionFromMoveObj, SetLayerForSpriteProperty, SetLayerForSpritePropertyAll, SetActiveTrue, SetActiveFalse, TestDialog,
         ReplaceSkeleton, ChangeSkeletonStatus, PlayDB)

namespace {

constexpr int kShown = 0, kToCome = 4;  // layers of canvases; the camera doesn't see the second one
// Place in `clips` of the sound for a new step; `Say` stays silent if the list is too short or the
// place is empty.
constexpr size_t kStepSound = 1;
constexpr char kLoop[] = "2";           // the figure's last animation, which never stops

// Makes the white paper transparent in the picture that is kept.
Shared<Texture> WithoutWhite(const Texture& picture) {
    auto kept = Make<Texture>(picture.Width(), picture.Height());
    for (int y = 0; y < picture.Height(); ++y)
        for (int x = 0; x < picture.Width(); ++x) {
            Color color = picture.Pixel(x, y);
            // The comparison is exact: a pixel that is nearly white stays as it is.
            kept->SetPixel(x, y, color == kWhite ? Color(1, 1, 1, 0) : color);
        }
    return kept;
}

}  // namespace

// ---------- Beginning

void MainActivity::OnWake() {
    if (!player) {
        auto* speaker = Find("_Player", true);
        player = (speaker ? speaker : NewObject("_Player"))->GetOrAdd<AudioSource>();
    }
    if (!CourseScript::IsFirstCourse()) Instance();  // otherwise the tutorial begins it
}

void MainActivity::Instance() {
    // The flag is set before the task starts, so a second call during the opening can't start it
    // again.
    if (!std::exchange(hasBegun, true)) Start(Begin());
}

Task<> MainActivity::Begin() {
    BeforeStartEvent();
    for (size_t i = 0; i < picture_list.size(); ++i)
        if (i == 0) Tween::ScaleTo(picture_list[i], 1, 1).Ease(Ease::Linear);
        else Tween::FadeTo(picture_list[i], 0, 1).Ease(Ease::Linear);
    // Runs beside this task, which doesn't wait for it, so the canvases are registered while the
    // pictures are still moving.
    Start(InitDrawable());
    // A little longer than the one-second tweens, so `StartEvent` finds the pictures settled.
    co_await Seconds(kMoveSeconds);
    StartEvent();
    // Notes where things stand in step 1; `Arrive` does the same for steps reached through `GoOn`.
    // Without canvases the list is empty and the loop is skipped.
    origin_pos.assign(draw_picture_list.size(), {});
    for (size_t i = 0; i < std::min<size_t>(move_obj.size(), 2) && !origin_pos.empty(); ++i) origin_pos[0][i] = move_obj[i].sceneObject->Position();
}

Task<> MainActivity::InitDrawable() {
    co_await NextFrame();
    // The keys "1", "2" and so on are what `GoOn` and `GoBack` later make from `_step`.
    for (size_t i = 0; i < draw_picture_list.size(); ++i) drawerManager->AddDraws(std::to_string(i + 1), draw_picture_list[i]);
    co_await Seconds(kMoveSeconds);
    if (!CourseScript::IsFirstCourse()) drawerManager->EnableCurrentDrawable();
    Say(kStepSound);
}

void MainActivity::OnStart() {
    // With three canvases, steps 1 and 2 arrive here and step 1 also moves the talk on. A picture
    // with a single canvas raises `lastStepDone` instead, so its talk goes straight to the finish.
    drawerManager->stepDone.Add(this, [this] {
        next->SetActive(true);
        if (drawerManager->current_id == 1) CourseScript::Instance()->TalkNextStep();
    });
    drawerManager->lastStepDone.Add(this, [this] {
        finish->SetActive(true);
        CourseScript::Instance()->TalkFinishStep();
    });
    InitButton();
}

void MainActivity::InitButton() {
    auto link = [this](const char* name, SceneObject* object, void (MainActivity::*answer)()) {
        auto* button = NSButton::Create(name, NSButton::Status::None);
        button->LinkToSceneObject(object);
        button->AddClickDownEvent(WhileHere([this, answer] { (this->*answer)(); }));
    };
    link("next", next, &MainActivity::GoOn);
    if (pre) link("pre", pre, &MainActivity::GoBack);
    link("finish", finish, &MainActivity::Finish);
}

// ---------- From step to step

void MainActivity::GoOn() {
    CourseScript::Instance()->ResetPanel();
    // Takes the eraser out of the child's hand: the last paint colour becomes current again, and
    // `ChangeDrawable` passes it to the next canvas.
    Ref(FindComponent<PanelManager>())->ResetPanel();
    // `left` is the step being left. Going from 1 to 2, it is 1 and `_step` becomes 2, so the
    // canvas with key "2" is enabled while `picture_list[0]` fades and `Event[0]` is raised.
    int left = _step++;
    drawerManager->ChangeDrawable(std::to_string(_step));
    Say(kStepSound);
    Tween::FadeTo(picture_list.at(size_t(left - 1)), 0, 0.2).Ease(Ease::Linear);
    // There may be fewer events than steps; the later steps then raise none. Handlers find `_step`
    // already at the new step.
    if (size_t(left) <= Event.size()) Event[size_t(left - 1)].happens();
    arriving = Start(Arrive());
}

// Settles a step once its moves are over. The event in `GoOn` may start one-second moves, and a
// position read before they end would be a place on the way, to which `GoBack` would later return
// things.
Task<> MainActivity::Arrive() {
    co_await Seconds(kMoveSeconds);
    for (size_t i = 0; i < std::min<size_t>(move_obj.size(), 2); ++i) origin_pos.at(size_t(_step - 1))[i] = move_obj[i].sceneObject->Position();
    if (pre) pre->SetActive(true);
    // `GoBack` puts the canvas it leaves on the hidden layer, so it has to be shown again on the
    // way forward.
    draw_picture_list.at(size_t(_step - 1))->SetLayer(kShown);
    drawerManager->ShowPreStep();  // it may have been coloured before
}

void MainActivity::GoBack() {
    constexpr double kDoubleTap = 0.5;  // seconds in which a second tap is ignored
    if (_step == 1 || goingBack.IsRunning()) return;
    // An empty task serves as a clock: while it runs, further taps are turned away.
    goingBack = After(kDoubleTap, [] {});
    // `Arrive` reads `_step` after its wait. Left running, it could store positions from the
    // middle of the move back as the origin of the earlier step.
    arriving.Stop();  // the arrival at the step that is being left
    CourseScript::Instance()->ResetPanel();
    next->SetActive(false);
    finish->SetActive(false);
    Tween::FadeTo(picture_list.at(size_t(_step - 1)), 0, 1).Ease(Ease::Linear);
    draw_picture_list.at(size_t(_step - 1))->SetLayer(kToCome);
    // From here on `_step` is the earlier step. Going from 3 to 2, the lines above fade
    // `picture_list[2]` and hide its canvas; those below show `picture_list[1]` at once and move
    // things to `origin_pos[1]`.
    drawerManager->ChangeDrawable(std::to_string(--_step));
    Tween::FadeTo(picture_list.at(size_t(_step - 1)), 1, 0.0);
    for (size_t i = 0; i < std::min<size_t>(move_obj.size(), 2); ++i)
        Tween::MoveTo(move_obj[i].sceneObject, origin_pos.at(size_t(_step - 1))[i], 1).Ease(Ease::Linear);
}

// ---------- The end

void MainActivity::Finish() {
    arriving.Stop();  // otherwise the buttons could come back over the finished painting
    CourseScript::Instance()->coins = EarnCoins(AddGoldType::Exam, EnglishPaintSceneHelper::LevelId);
    CourseScript::Instance()->EndTalk();
    for (auto* list : {&draw_picture_list, &picture_list})
        for (auto& thing : *list) thing->SetActive(false);
    next->SetActive(false);
    finish->SetActive(false);
    if (pre) pre->SetActive(false);
    // The canvases are inactive by now, but `DrawerManager` still holds them and their textures.
    ReplaceSkeleton();
    EndEvent();
    Start(Save());
    // Comes before the screenshot, for which `TakePicture` waits 1.3 seconds.
    After(1, [] { Draw::Manager::GameManager::Instance()->GameSet(); });
}

void MainActivity::ReplaceSkeleton() {
    // Slots and canvases are paired by place: the slot at 0 gets canvas 1, since canvases are
    // numbered from 1. Where either is missing, the pair is skipped and the figure keeps what it
    // had.
    for (size_t i = 0; i < skeleton_replace_obj.size(); ++i) {
        auto* canvas = drawerManager->Canvas(int(i) + 1);
        auto* slot = skeleton->Slot(skeleton_replace_obj[i]);
        if (canvas && slot) slot->Replace(Make<Sprite>(canvas->Picture()));
    }
}

// Keeps the window open and the back button hidden until the picture is taken.
Task<Shared<Texture>> MainActivity::TakePicture() {
    Window::HeldOpen untilTaken;
    auto* host = GameManager::Instance();
    host->HideBtnBackNoStatus();
    co_await Seconds(1.3);
    co_await EndOfFrame();
    auto picture = LoadTexture::CaptureScreenshot2(Draw::Manager::GameManager::SnapshotArea());
    if (host->GetIsShowStatus()) host->ShowBtnBack();
    co_return picture;
}

Task<> MainActivity::Save() {
    auto picture = co_await TakePicture();
    skeleton->Play(kLoop, 0);
    if (pre_clip) player->Play(pre_clip);
    auto folder = EnglishPaintResService::getInstance().GetModulePath() + "CategoryPic/" + std::to_string(EnglishPaintSceneHelper::LevelId);
    // Picture and folder are captured by value, so the worker needs nothing from this object,
    // which may be gone before the file is written.
    OnWorker([picture, folder] {
        // White is removed at full size, because the test for it is exact and any blending while
        // shrinking would leave tinted edges.
        auto small = LoadTexture::ScaleTexture(*WithoutWhite(*picture), 148, 174);
        if (MakeFolders(folder)) LoadTexture::SaveTextureToLocal(folder + "/paint.png", *small);
    });
    if (auto* tools = FindComponent<PanelManager>()) tools->object->SetActive(false);
    CourseScript::Instance()->TalkClickAnim();
}

Task<> MainActivity::PlayClip() {
    // Waiting for the clip's own length keeps the next one from cutting in. Empty places are
    // passed over without a pause.
    for (auto& clip : clips) {
        if (!clip) continue;
        player->Play(clip);
        co_await Seconds(clip->Length());
    }
}

// There are two sources of animation. If the state holder's first state isn't empty, its list is
// played or the figure is stopped. Otherwise `animation_clip` gives the name, 1 becoming "1", and
// the figure goes to its loop after that clip's duration, whether the clip was played or stopped.
void MainActivity::ChangeSkeletonStatus(bool plays) {
    auto* states = Draw::JsonStateHolder::Current();
    bool hasStates = states && !states->GetState().empty() && !states->GetState()[0].empty();
    if (hasStates) return plays ? PlayDB() : skeleton->Stop();
    auto clip = std::to_string(animation_clip);
    if (plays) skeleton->Play(clip, 1);
    else skeleton->Stop(clip);
    After(skeleton->Duration(clip), [this] { skeleton->Play(kLoop, 0); });
}

void MainActivity::PlayDB() { Start(PlayStates()); }

Task<> MainActivity::PlayStates() {
    auto* states = Draw::JsonStateHolder::Current();
    // `index` is kept in the state holder, so a call goes on from where it stands. With two states
    // and index 0, both are played and index ends at 2; a call that finds it at 2 goes straight to
    // the loop.
    while (states && states->index < int(states->GetState().size())) {
        skeleton->Play(states->GetState()[size_t(states->index++)], 1);
        co_await Seconds(skeleton->Duration());
    }
    skeleton->Play(kLoop, 0);
}

// ---------- What scenes ask for

void MainActivity::Say(size_t clip) {
    if (clip < clips.size() && clips[clip]) player->Play(clips[clip]);
}

Task<> MainActivity::ShowPicture(int index, float delay) {
    // This reference is kept over the wait, so `fade_obj` mustn't be resized meanwhile. A call
    // made in step 3 gives up if `_step` is 2 after the delay, but still fades if it is 4.
    auto& entry = fade_obj.at(size_t(index));
    int step = _step;
    co_await Seconds(delay);
    if (_step < step) co_return;  // the child has gone back
    Tween::FadeTo(entry.sceneObject, entry.fade_alpha, 0.4).Ease(Ease::Linear);
}

void MainActivity::Move(const SceneObjectProperty& entry) {
    // Both tweens last one second, less than `kMoveSeconds`, which lets `Arrive` read final
    // positions.
    Tween::MoveTo(entry.sceneObject, entry.positon, 1).Ease(Ease::Linear);
    Tween::ScaleTo(entry.sceneObject, entry.scale, 1).Ease(Ease::Linear);
}
void MainActivity::PictureEvent(Marks marks) {
    for (auto& entry : move_obj)
        if (entry.marks == marks) Move(entry);
}
void MainActivity::SetSceneObjectActive(const std::vector<Ref<SceneObject>>& things, bool isActive) {
    for (auto& thing : things) thing->SetActive(isActive);
}
void MainActivity::FindContextToMoveObject(const std::string& context) {
    for (auto& entry : move_obj)
        if (entry.context == context) Move(entry);
}
// Uses the target written in the entry, not the place where its object stands now, and goes there
// without a tween.
void MainActivity::SetSkeletonPositionFromMoveObj(int index) { skeleton->object->SetPosition(move_obj.at(size_t(index)).positon); }
void MainActivity::SetLayerForSpriteProperty(int index) { sprites.at(size_t(index)).renderer->sortingOrder = sprites.at(size_t(index)).layer; }
void MainActivity::SetLayerForSpritePropertyAll() {
    for (int i = 0; i < int(sprites.size()); ++i) SetLayerForSpriteProperty(i);
}
