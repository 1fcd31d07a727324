#pragma once
#include "courses/letters/game_controller.h"

// Writing letters in the talks of the English course: the Pinyin game without numbers and model. The character is shown
// by a camera of its own, a finger teaches the child to lead it, and each scene names the next one.
namespace WriteGame {

// The sounds of a scene: 1 the end, 2 a thing is picked up, 3 a stroke is done.
class AudioList : public Component {
public:
    std::vector<Shared<AudioClip>> list{nullptr};
    static inline Ref<AudioList> _instance;
    static Shared<AudioClip> At(size_t slot) { return _instance && slot < _instance->list.size() ? _instance->list[slot] : nullptr; }

    void OnWake() override { _instance = this; }
};

class GameController : public ::GameController {
public:
    int Current = 0;
    int GetMaxWriteTimes() const;                                     // number of nodes in the current stroke
    int GetCurrentWriteTimes() const { return hiddenThings; }

    bool HasNewLayout() const override { return false; }
    bool SaysLetterAtEachStroke() const override { return true; }
    Shared<AudioClip> PickupSound() const override { return AudioList::At(2); }
    void PickupThingHidden() override { ++hiddenThings; }

protected:
    SC_PRIVATE;
    void Begin() override;  // after the scene's first voice, if it has one
    Task<> GameOver() override;
    void Leave() override;

private:
    int hiddenThings = 0;
};

// Where the scene leads once the letter is written.
class GoalMark : public Component {
public:
    std::string scene_Name;  // of the same pack; none: the talk ends
    Vec3 player_pos;         // where the character stood at first
    static inline Ref<GoalMark> _instance;

    void SetOver();
    void ChangeScene();

    void OnWake() override;
};

// Plays the figure's animations, which have these numbers as their names.
class AnimationManager : public Component {
public:
    int idle = 1, over = 2, move = 2;

    void PlayIdle(int time) { Play(idle, time); }  // `time`: how often; 0: for ever
    void PlayOver(int time) { Play(over, time); }
    void PlayMove(int time) { Play(move, time); }

    void OnStart() override { PlayIdle(0); }

private:
    void Play(int animation, int time) { Need<ArmatureView>()->Play(std::to_string(animation), time); }
};

class PlayerController : public ::PlayerController {
public:
    Vec3 origin_scale{1, 1, 1};

    void OnStart() override;

protected:
    void SetShown(bool isShown) override;  // by switching its camera
    void Landed() override {}  // without a sound
    void Grabbed() override;
    void ReleasedAtTheEnd() override;
};

// A finger that runs along the path "guide", until the child has led a character for the first time. Pinyin uses it too.
class Guide : public Component {
public:
    Shared<AudioClip> clip;
    float speed = 1;
    bool isHeard = true;  // the character waits until the voice has explained what to do
    static inline Ref<Guide> ProxyFace;

    void ShowFinger();
    void Dispose();

    void OnWake() override { ProxyFace = this; }
    void OnStart() override;

private:
    SC_PRIVATE;
    Task<> Demonstrate();
    TaskHandle demonstration;
};

// Gives all lines that are visible when the scene starts the same colour.
class ColorSetting : public Component {
public:
    Color color;
    Ref<SceneObject> parent;

    void OnStart() override;
};

// Gives many sprites the same picture.
class SpriteReplace : public Component {
public:
    Shared<Sprite> source_sprite;
    Ref<SceneObject> parent;

    void OnStart() override;
};

}  // namespace WriteGame
