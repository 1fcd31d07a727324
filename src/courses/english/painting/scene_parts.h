#pragma once
#include "engine/audio/audio_source.h"
#include "engine/prelude.h"

// Small parts that scenes of paintings may contain.
namespace Draw {

// Names the animations with which a finished figure comes to life, one after the other:
// {"access_code": "1", "state": [{"n": "3"}, {"n": "4"}]}
class JsonStateHolder : public Component {
public:
    static JsonStateHolder* Current() { return FindComponent<JsonStateHolder>(); }
    std::string jsondata = R"({"access_code": "0", "state": [{"n": "0"}]})";
    int index = 0;  // of the next animation

    const std::vector<std::string>& GetState() const { return names; }
    void OnWake() override;

private:
    std::vector<std::string> names{""};  // an empty name: the painting's own animation
};

// Slides aside when it isn't used, and back when it is tapped.
class AutoHide : public Component {
public:
    float hide_time = 2, hide_cost_time = 1.5f, show_cost_time = 0.4f;  // seconds until it hides, and for the ways out and back

    // Whether it begins by itself: `auto` in scenes.
    bool GetAuto() const { return isAuto; }
    void SetAuto(bool value) { isAuto = value; }
    void AlwaysShow();

    void OnStart() override;
    void OnFrame() override;

private:
    SC_PRIVATE;
    void Show();
    Vec3 origin_pos;
    float current_time = 0;
    bool isAuto = true, hided = false, isOn = false;
};

// Music behind a painting, one of several pieces.
class RandomMusic : public Component {
public:
    Ref<AudioSource> player;
    std::vector<Shared<AudioClip>> clips;

    void PlayRandomMusic();
};

}  // namespace Draw
