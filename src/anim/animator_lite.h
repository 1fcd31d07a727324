#pragma once
#include <deque>

#include "anim/animator_lite_state.h"

namespace engine {
class ArmatureView;
}

enum class PlayeMode : int32_t { NotHaveExitTime, HaveExitTime };
SC_ENUM(PlayeMode, NotHaveExitTime, HaveExitTime)

// A state's data, as found when the state was entered.
struct RuntimeAnimatorLiteInfo {
    std::string state, motion;
    bool isLooping = false;
    float length = 0;  // of one round of the motion, in seconds
    Action beginAnimationEvents, endAnimationEvents;
};

// Parameters and state in the form of an animation controller beside the armature. Nothing displays them.
struct AnimatorLiteMirror {
    std::map<std::string, float> parameters;
    std::string state;
    float normalizedTime = 0;
};

// Plays the animations of an armature by state, and goes from state to state by itself:
//
//   animator->AddListener("greet", true, [=] { … });    when the greeting has been played once
//   animator->Play("greet");
//
// When a state changes depends on `runMode`:
// - NotHaveExitTime: when its motion has been played once, and also one frame after a parameter has fulfilled a transition;
// - HaveExitTime: only when `schedule`, a clock that `Play` doesn't reset, has passed the length of the motion.
//
// A state ends once, after the first round of its motion, even if the motion loops. It doesn't end if another state is
// played first.
class AnimatorLite : public Component {
public:
    Ref<ArmatureView> anim;  // null: the one on the same object
    PlayeMode runMode = PlayeMode::NotHaveExitTime;
    std::vector<AnimatorLiteParameter> parameters;  // their positions are their ids
    std::string defaultState;                       // entered one frame after the start, whatever was played before
    std::vector<AnimatorLiteState> animatorLiteStates;

    // Ignores an unknown state. Throws if the armature lacks the state's motion.
    void Play(const std::string& state);
    void SetAsDefaultState(const std::string& state) { defaultState = state; }
    std::string GetCurrentState() const { return current.state; }
    ArmatureView* GetMotion() const;
    int GetAnimationSortingOrder() const;
    void SetAnimationSortingOrder(int order);

    // One callback for the beginning and one for the end of each state: a new callback replaces the old one.
    void AddListener(const std::string& state, bool animOver, Action);
    void RemoveListener(const std::string& state, bool animOver);

    // Unknown parameters are ignored, and read as false or 0. Throws for a parameter of another type.
    void SetBool(const std::string& name, bool value);
    void SetBool(int id, bool value);
    void SetInteger(const std::string& name, int value);
    void SetInteger(int id, int value);
    void SetFloat(const std::string& name, float value);
    void SetFloat(int id, float value);
    bool GetBool(const std::string& name) const;
    bool GetBool(int id) const;
    int GetInteger(const std::string& name) const;
    int GetInteger(int id) const;
    float GetFloat(const std::string& name) const;
    float GetFloat(int id) const;

    const AnimatorLiteParameter* GetParameter(const std::string& name) const;
    bool GetParameterName(const std::string& name) const { return GetParameter(name); }
    const AnimatorLiteState* GetLiteState(const std::string& name) const;
    Action GetBeginEvents(const std::string& state) const;
    Action GetEndEvents(const std::string& state) const;
    const AnimatorLiteMirror& Mirror() const { return self; }

    void OnWake() override;
    void OnStart() override;
    void OnFrame() override;

private:
    SC_PRIVATE;
    using Type = AnimatorLiteParameterType;

    Task<> LateInit();
    Task<> EndAfter(float seconds, std::string state);
    void PlayAnimation();
    void EndState(const std::string& state);
    RuntimeAnimatorLiteInfo Describe(const AnimatorLiteState&) const;
    std::string MatchNextState() const;
    bool Holds(const AnimatorLiteTransitions&) const;
    AnimatorLiteTransitionsSetting GetCurrentSetting() const;
    void CreateNextInfo();
    void CheckNextState();
    void UpdateAnimator();

    int IdOf(const std::string& name) const;  // -1: none
    const AnimatorLiteParameter* Typed(int id, Type) const;
    template <class T> void Set(int id, Type, T AnimatorLiteParameter::*field, T value);

    RuntimeAnimatorLiteInfo current, next;  // next.state is empty when there is none
    std::map<std::string, Action> beginAnimationEvents, endAnimationEvents;
    std::deque<Action> methodList;  // one runs in each frame
    int plays = 0;                  // number of states played so far
    bool updates = false;           // in HaveExitTime, while no change of state is pending
    TaskHandle endTimer;
    float schedule = 0;
    AnimatorLiteMirror self;
};

// Holds two events that scene files and screens share.
class AnimatorLiteEventHandle : public Component {
public:
    enum class EventType : int32_t { BEGIN, END };
    Event<> begin, end;

    void Test(EventType type) { type == EventType::END ? end() : begin(); }
    void OnStart() override;
};
SC_ENUM(AnimatorLiteEventHandle::EventType, BEGIN, END)

// Marks objects whose animation others listen to.
class AnimatorLiteEvent : public Component {};
