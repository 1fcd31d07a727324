#pragma once
#include "engine/core/calm.h"
#include "engine/core/component.h"
#include "engine/motion/keyframe_controller.h"

namespace engine {

// Plays the states of a keyframe controller on its object and those below it. It starts in the controller's first
// state, and does so again each time its object is shown, unless `Play` was called meanwhile.
//
// Fields are written only while it is enabled and its object active, and not after the clip has ended. States and times
// can be read at any time, even on hidden objects.
class KeyframePlayer : public Component {
public:
    using Call = KeyframeController::Call;

    Shared<KeyframeController> controller;
    float speed = 1;

    // `from` is a part of the clip, 0 to 1. An unknown state is logged and changes nothing.
    void Play(const std::string& state, float from = 0);

    std::string CurrentState() const;
    bool IsInState(const std::string& name) const { return CurrentState() == name; }
    std::string CurrentClip() const;
    float StateLength() const;     // seconds of the current state
    float NormalizedTime() const;  // in rounds of the current state: 1.5 is the middle of the second

    void SetBool(const std::string& parameter, bool);
    void SetInt(const std::string& parameter, int value) { SetFloat(parameter, float(value)); }
    void SetFloat(const std::string& parameter, float);
    void SetTrigger(const std::string& parameter) { SetBool(parameter, true); }
    bool GetBool(const std::string& parameter) const { return GetFloat(parameter) != 0; }
    int GetInt(const std::string& parameter) const { return int(GetFloat(parameter)); }
    float GetFloat(const std::string& parameter) const;

    std::vector<std::string> Clips() const;
    float ClipLength(const std::string& clip) const;  // 0 when there is none
    // Calls a method by name on this object when the clip passes that time. Other players aren't affected.
    void AddCall(const std::string& clip, float time, const std::string& method, const Value& argument = {});
    void RemoveCalls(const std::string& clip) { calls.erase(clip); }  // those from `AddCall`
    // Looks up the objects below it again and restarts in the first state.
    void Rebind();

    void OnEnable() override;
    void OnDisable() override;
    void Advance(float seconds);  // each frame, by the engine

private:
    SC_PRIVATE;
    const KeyframeController::State* State() const;
    void Enter(const KeyframeController::State&, float time);
    void Write();
    bool IsBetweenRounds(float seconds) const;  // of a looping clip
    void RunPassedCalls();
    const KeyframeController::State* NextState();
    bool Holds(const KeyframeController::Transition&) const;
    void SetParameter(const std::string& name, double value);

    Shared<KeyframeController> begun;                  // the one that `state` belongs to
    const KeyframeController::State* state = nullptr;
    float time = 0;                                    // seconds in this state, in the clip's own time
    float called = 0;                                  // the clip's calls were made up to here
    bool restarts = false;                             // when it is shown again
    CalmPause pause;
    std::vector<Ref<Object>> targets;                  // of the clip's tracks
    std::map<std::string, double> parameters;          // those that were set
    std::map<std::string, std::vector<Call>> calls;
};

}  // namespace engine
