#include "courses/english/songs/song_controller.h"

#include "anim/tween_path.h"
#include "content/module_catalogues.h"
#include "courses/cards/coins.h"
#include "courses/english/songs/song_list_ui.h"
#include "engine/gfx/camera.h"
#include "engine/gfx/sprite_view.h"
#include "engine/input/input.h"
#include "engine/io/preferences.h"
#include "engine/motion/tween.h"
#include "engine/physics/collider.h"
#include "engine/scene/template.h"
#include "engine/system/random.h"
#include "shell/game_manager.h"
#include "shell/open_scene.h"
#include "ui/messenger.h"
#include "ui/tools/touch_util.h"

SC_CLASS(SongCollider, Component)
SC_CLASS(SongController, Component, video, audio, leftButton, rightButton, leftEffect, rightEffect, leftBand, rightBand, canvas, things,
         OnClickBakc)

namespace {

constexpr char kOnTarget[] = "Song_OnTarget", kExitTarget[] = "Song_ExitTarget";
constexpr char kKnowsDrums[] = "UserDefaultKey_FirstSong";
constexpr float kSpeed = 1, kTop = 4.22f, kDrum = -2.28f;  // units a second; the heights at which things appear and meet their beat
constexpr double kWay = (kTop - kDrum) / kSpeed;           // seconds
constexpr float kPerfectFrom = -2.55f, kPerfectTo = -2.17f;
constexpr int kCombo = 3;
constexpr uint32_t kButtons = 1 << 8;  // layer of the buttons: falling things don't cover them

bool IsKind(const SceneObject& zone, const char* kind) { return zone.name.find(kind) != std::string::npos; }

}  // namespace

void SongCollider::OnContactEnter(const Contact& contact) {
    if (contact.otherObject) Messenger::Broadcast(kOnTarget, object, contact.otherObject.Get());
}
void SongCollider::OnContactExit(const Contact& contact) {
    if (contact.otherObject && IsKind(*object, "Coll")) Messenger::Broadcast(kExitTarget, object, contact.otherObject.Get());
}

// ---------- The song begins

void SongController::OnWake() {
    GameManager::Instance();  // created here, to show errors
    lanes[0] = {.x = -3.2f, .button = leftButton, .effect = leftEffect};
    lanes[1] = {.x = 3.2f, .button = rightButton, .effect = rightEffect};
    for (auto& lane : lanes) lane.canTouch = Preferences::GetInt(kKnowsDrums) == 1;
    for (size_t i = things.size(); i > 1; --i) std::swap(things[i - 1], things[size_t(Random::Int(0, int(i)))]);
    video->url = SongSceneHelper::VideoPath;
    video->reachedEnd.Add(this, &SongController::OnSongEnd);
    video->failed.Add(this, &SongController::OnSongBroken);
}

void SongController::OnStart() {
    Messenger::AddListener(kOnTarget, this, &SongController::OnTarget);
    Messenger::AddListener(kExitTarget, this, &SongController::ExitTarget);
    video->Play();
    ReadBeats();
    if (!lanes[0].beats.empty() && !lanes[1].beats.empty()) Start(StartArm());
}

void SongController::OnDestroy() {
    Messenger::RemoveListener(kOnTarget, this, &SongController::OnTarget);
    Messenger::RemoveListener(kExitTarget, this, &SongController::ExitTarget);
}

void SongController::ReadBeats() {
    auto config = ReadFile(SongResService::getInstance().GetItemPath(SongSceneHelper::SongId) + "config.txt");
    auto beats = config ? SongBeats::Read(*config) : Result<SongBeats>(config.Error());
    if (!beats) return LogWarning("读取配置文件错误" + beats.Error().details);  // the video plays without a game
    lanes[0].beats = beats->left;
    lanes[1].beats = beats->right;
}

// The bands on which things fall slide in from the sides.
Task<> SongController::StartArm() {
    constexpr float kSeconds = 1.5f;
    Tween::MoveAlong(leftBand, TweenPath::GetPath("New Path 1"), kSeconds);
    co_await Seconds(0.2);
    Tween::MoveAlong(rightBand, TweenPath::GetPath("New Path 2"), kSeconds);
}

// ---------- Things fall

// The video has moved on by now, so everything is placed by its clock, whatever was paused or late.
void SongController::OnLateFrame() {
    for (auto& lane : lanes) Fall(lane);
    auto& left = lanes[0];
    if (left.beats.empty()) {
        for (auto& lane : lanes) lane.canTouch |= !lane.reaction.IsRunning();
        return;
    }
    if (hasTipped || video->GetTime() < left.beats[0]) return;
    hasTipped = true;
    if (Preferences::GetInt(kKnowsDrums) == 1 || left.hittable.empty()) {
        for (auto& lane : lanes) lane.canTouch = true;
        return;
    }
    Preferences::SetInt(kKnowsDrums, 1);
    Start(Tip(left.hittable[0]));
}

void SongController::Fall(Lane& lane) {
    double now = video->GetTime();
    for (; lane.next < lane.beats.size() && lane.beats[lane.next] - kWay <= now; ++lane.next)
        lane.falling.push_back({NextThing(lane), lane.beats[lane.next]});
    for (auto& item : lane.falling)
        if (item.thing) item.thing->SetLocalPosition({lane.x, kDrum + float(item.beat - now) * kSpeed, 0});
}

SceneObject* SongController::NextThing(const Lane& lane) {
    auto* thing = Spawn("EnglishPrefabs/Song/item");
    thing->SetLocalPosition({lane.x, kTop, 0});
    if (!things.empty()) thing->Need<SpriteView>("Picture")->sprite = things[fallen++ % things.size()];
    return thing;
}

void SongController::Remove(Lane& lane, SceneObject* thing) {
    std::erase_if(lane.falling, [&](auto& item) { return !item.thing || item.thing.Get() == thing; });
    std::erase_if(lane.hittable, [&](auto& known) { return !known || known.Get() == thing; });
    Destroy(thing);
}

void SongController::OnTarget(SceneObject* zone, SceneObject* item) {
    if (IsKind(*zone, "Bottom"))
        for (auto& lane : lanes) Remove(lane, item);
    else LaneOf(*zone).hittable.push_back(item);
}

void SongController::ExitTarget(SceneObject* zone, SceneObject* item) {
    if (std::erase(LaneOf(*zone).hittable, Ref(item))) BreakCombo();  // things that were hit have already left the list
}

// ---------- Drums

void SongController::OnFrame() {
    if (!Input::PointerWentDown()) return;
    auto* tapped = TouchUtil::ObjectUnderPointer(kButtons);
    if (!tapped) return;
    auto& lane = lanes[IsKind(*tapped, "Button_R")];
    if (lane.canTouch) Tap(lane);
}

void SongController::Tap(Lane& lane) {
    std::erase(lane.hittable, nullptr);
    bool isHit = !lane.hittable.empty();
    if (!isHit && isPaused) return;
    if (isPaused) UnPause();
    Sound(isHit ? "Song/hit" : "Song/unhit");
    lane.reaction.Stop();
    lane.reaction = Start(isHit ? Hit(lane) : Miss(lane));
}

Task<> SongController::Hit(Lane& lane) {
    SceneObject* thing = lane.hittable[0];
    float height = thing->LocalPosition().y;
    lane.effect->Play(height > kPerfectFrom && height < kPerfectTo ? "8" : "10", 1);
    Remove(lane, thing);
    bool isCombo = ++hits >= kCombo;
    for (auto& each : lanes)
        if (&each == &lane) each.button->Play(isCombo ? "7" : "3", 1);
        else if (isCombo) each.button->Play("5", 0);
    co_await Seconds(lane.button->Duration());
    lane.button->Play(hits >= kCombo ? "5" : "1", 0);
}

Task<> SongController::Miss(Lane& lane) {
    BreakCombo();
    lane.canTouch = false;
    lane.button->Play("2", 1);
    lane.effect->Play("9", 1);
    co_await Seconds(lane.button->Duration());
    lane.canTouch = true;
    lane.button->Play("1", 0);
}

void SongController::BreakCombo() {
    hits = 0;
    for (auto& lane : lanes)
        if (!lane.reaction.IsRunning()) lane.button->Play("1", 0);
}

void SongController::Sound(const char* path) { audio->Play(Load<AudioClip>(std::string("Audios/") + path)); }

// ---------- The first song

Task<> SongController::Tip(Ref<SceneObject> target) {
    isPaused = true;
    video->Pause();
    guideMask = Spawn("EnglishPrefabs/Song/GuideMask", canvas);
    DrTip = Spawn("Prefabs/Common/Guidefinger", canvas);
    for (auto& shown : {guideMask, DrTip}) shown->SetPosition(Ref(Camera::Main())->WorldToScreen(target->Position()));
    DrTip->SetLocalAngles({0, 0, 50});  // its hand comes from the side: the drum stands at the lower edge
    auto clip = Load<AudioClip>("Audios/Song/Tip");
    audio->Play(clip);
    co_await Seconds(LengthOf(clip.Get()));
    for (auto& lane : lanes) lane.canTouch = true;
}

void SongController::UnPause() {
    isPaused = false;
    for (auto& shown : {guideMask, DrTip})
        if (shown) Destroy(shown.Get());
    video->Play();
}

// ---------- The song ends

void SongController::OnSongEnd(VideoPlayer*) {
    GiveCoins(AddGoldType::Song, SongSceneHelper::SongId, WhileHere([this] { OnClickBakc(); }));
}

void SongController::OnSongBroken(VideoPlayer*) {
    OpenScene("SongListScene");
    GameManager::Instance()->ShowMsg("未找到视频文件，点击后重新下载");
}

void SongController::OnClickBakc() { OpenScene("SongListScene"); }
