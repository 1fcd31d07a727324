/*
 * Adapts the shared letter-writing game to the English talks. GameController delays the start
 * until the opening voice is over and, at the end, plays the finale and lets GoalMark open the
 * next scene or complete the talk. PlayerController shows the character through a separate camera
 * and animates it as it is led. Guide listens to the character's events to demonstrate the
 * movement, and a stored preference keeps it from coming back. ColorSetting and SpriteReplace
 * adjust the looks once at the start.
 */
#include "courses/letters/english_writing.h"

#include "anim/idle_life.h"
#include "courses/english/talk/nature_talk.h"
#include "engine/gfx/camera.h"
#include "engine/gfx/sprite_view.h"
#include "engine/io/preferences.h"
#include "engine/motion/tween.h"
#include "engine/scene/resources.h"

SC_CLASS(WriteGame::AudioList, Component, list)
SC_CLASS(WriteGame::GameController, ::GameController, Current, GetMaxWriteTimes, GetCurrentWriteTimes)
SC_CLASS(WriteGame::GoalMark, Component, scene_Name, player_pos, SetOver, ChangeScene)
SC_CLASS(WriteGame::AnimationManager, Component, idle, over, move, PlayIdle, PlayOver, PlayMove)
SC_CLASS(WriteGame::PlayerController, ::PlayerController, origin_scale)
SC_CLASS(WriteGame::Guide, Component, clip, speed, isHeard, ShowFinger, Dispose)
SC_CLASS(WriteGame::ColorSetting, Component, color, parent)
SC_CLASS(WriteGame::SpriteReplace, Component, source_sprite, parent)
SC_ALIAS("WriteGame.DrawTipsLine", DrawTipsLine)
SC_ALIAS("WriteGame.DrawReadyLine", DrawReadyLine)
SC_ALIAS("WriteGame.DrawTouchLine", DrawTouchLine)
SC_ALIAS("WriteGame.AudioController", AudioController)
SC_ALIAS("WriteGame.PickupThing", PickupThing)
SC_ALIAS("WriteGame.ListOfPickupThing", ListOfPickupThing)
SC_ALIAS("WriteGame.PickupThingsController", PickupThingsController)

namespace WriteGame {

constexpr const char* kHasLed = "write_course";  // 1: the child knows how to lead the character

// ---------- The game

int GameController::GetMaxWriteTimes() const { return m_Paths.at(size_t(CurrentStroke()))->nodeCount; }

void GameController::Begin() {
    m_WriteOverClip = AudioList::At(3);
    auto* voices = EnterClipManager::ProxyFace.Get();
    // Without a voice there is nothing to wait for, and the game begins at once.
    if (!voices || voices->clips.empty()) return ::GameController::Begin();
    // Replaces the scene's own first clip in the list itself, so later users of that list get the
    // common one too.
    auto& first = voices->clips[0] = Load<AudioClip>("Audios/EnglishWrite/write_common");
    PlayOnce(first);
    // The base game starts only when the voice has ended; a clip of 3 seconds delays it by 3
    // seconds.
    After(LengthOf(first.Get()), [this] { ::GameController::Begin(); });
}

Task<> GameController::GameOver() {
    Log("GameOver!!!");
    // Puts the character back in its first place and size before it is hidden.
    GoalMark::_instance->SetOver();
    m_Player->object->SetActive(false);
    co_await Seconds(1.2);
    PlayOnce(AudioList::At(1));
    ShowFireworks();
    if (auto* word = FindByTag("word")) word->Need<AnimationManager>()->PlayOver(1);
    // Leaves time for the fireworks and the word's animation, since Leave changes the scene.
    co_await Seconds(4);
    Leave();
}

void GameController::Leave() { GoalMark::_instance->ChangeScene(); }

void GoalMark::OnWake() {
    _instance = this;
    // Remembered on waking, whereas PlayerController moves its object 3 units down in OnStart.
    if (auto* player = FindByTag("Player")) player_pos = player->Position();
}
void GoalMark::SetOver() {
    if (auto* player = FindByTag("Player")) {
        player->SetPosition(player_pos);
        player->SetLocalScale(1);
    }
}
void GoalMark::ChangeScene() {
    Log(scene_Name);
    if (scene_Name.empty()) EnglishNatureTalkSceneHelper::Complete();
    else EnglishNatureTalkSceneHelper::LoadScene(scene_Name, true);
}

// ---------- The character

void PlayerController::OnStart() {
    ::PlayerController::OnStart();
    object->SetPosition(object->Position() - Vec3(0, 3));
}
// Only the camera is switched; the character's object stays active. Without a "Camera" beside the
// character nothing is shown or hidden, and just the scale is restored.
void PlayerController::SetShown(bool isShown) {
    auto* place = object->Parent();
    auto *camera = place ? place->Find("Camera") : nullptr, *wholeScene = FindByTag("MainCamera");
    if (camera && wholeScene) {  // tablets show more of the scene
        camera->Need<Camera>()->halfHeight = wholeScene->Need<Camera>()->halfHeight;
        camera->SetPosition(wholeScene->Position());
    }
    if (camera) camera->SetActive(isShown);
    object->SetLocalScale(origin_scale);
}
void PlayerController::Grabbed() { Need<AnimationManager>()->PlayMove(0); }
void PlayerController::ReleasedAtTheEnd() {
    Log("game over");
    Need<AnimationManager>()->PlayIdle(0);
}

// ---------- The finger

void Guide::OnStart() {
    // Dispose also removes the finger when it isn't needed at all.
    if (Preferences::GetInt(kHasLed) != 0) return Dispose();
    Ref character = FindComponent<::PlayerController>();
    // Landing brings the finger and the first grab removes it for good.
    character->onLanded.Add(this, &Guide::ShowFinger);
    character->onGrabbed.Add(this, &Guide::Dispose);
}

void Guide::ShowFinger() {
    // The character can land more than once; without this, two demonstrations would run at the
    // same time.
    demonstration.Stop();
    demonstration = Start(Demonstrate());
}

Task<> Guide::Demonstrate() {
    Ref character = FindComponent<::PlayerController>();
    // With isHeard set, the character can't be led until the voice has ended; otherwise it stays
    // usable while the voice plays.
    character->SetEnabled(!isHeard);
    co_await Seconds(0.2);
    PlayOnce(clip);
    co_await Seconds(LengthOf(clip.Get()));
    character->SetEnabled(true);
    object->Need("2")->SetActive(true);
    auto way = TweenPath::GetPath("guide");
    // Without the path the finger is visible but stays where it is.
    if (way.empty()) co_return;
    object->SetPosition(way.front());
    // Runs on after this task has ended, starting again from the first point each time.
    Tween::MoveAlong(object, way, BySpeed(speed)).Loop(Loop::Restart);
}

void Guide::Dispose() {
    // Stored beyond this scene, so the next Guide disposes of itself in OnStart.
    Preferences::SetInt(kHasLed, 1);
    Destroy(object);
}

// ---------- Looks

void ColorSetting::OnStart() {
    // Runs once, so lines added later keep their own colour.
    for (auto* line : parent->GetAllBelow<LineView>(false)) {
        line->SetMaterialColor(kWhite);
        line->color = color;
    }
}
void SpriteReplace::OnStart() {
    for (auto* view : parent->GetAllBelow<SpriteView>(false)) view->sprite = source_sprite;
    // Removes only this component, whose work is done; the object stays.
    Destroy(this);
}

}  // namespace WriteGame
