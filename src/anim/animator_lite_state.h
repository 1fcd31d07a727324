#pragma once
#include "engine/prelude.h"

// The graph of a lite animator, as scene files write it:
//
//   <animatorLiteStates>
//     <item state="1" motion="greet"><transitions><item transition_name="idle"/></transitions></item>
//     <item state="idle" motion="idle" isLooping="true"/>
//   </animatorLiteStates>

enum class AnimatorLiteParameterType : int32_t { Float = 1, Integer = 3, Bool = 4, Trigger = 9 };  // the last has no value
enum class AnimatorConditionMode : int32_t { If = 1, IfNot = 2, Greater = 3, Less = 4, Equals = 6, NotEqual = 7 };
enum class TransitionInterruptionSource : int32_t { None, Source, Destination, SourceThenDestination, DestinationThenSource };
SC_ENUM(AnimatorLiteParameterType, Float, Integer, Bool, Trigger)
SC_ENUM(AnimatorConditionMode, If, IfNot, Greater, Less, Equals, NotEqual)
SC_ENUM(TransitionInterruptionSource, None, Source, Destination, SourceThenDestination, DestinationThenSource)

// Only the value of the parameter's own type counts. It starts as written in the scene, and holds the current value.
struct AnimatorLiteParameter {
    std::string m_Name;
    AnimatorLiteParameterType m_Type = AnimatorLiteParameterType::Float;
    float m_DefaultFloat = 0;
    int m_DefaultInt = 0;
    bool m_DefaultBool = false;
    bool operator==(const AnimatorLiteParameter&) const = default;
};

// The threshold stands on the left: `Greater` holds while threshold > value.
struct AnimatorLiteConditions {
    std::string parameter;
    AnimatorConditionMode mode = AnimatorConditionMode::If;
    float threshold = 0;

    // Empty if the condition doesn't apply to this parameter.
    std::optional<bool> Holds(const AnimatorLiteParameter&) const;
};

// Only `exitTime` is used; the rest is kept because scene files have it.
struct AnimatorLiteTransitionsSetting {
    bool hasExitTime = false;
    float exitTime = 0;
    bool hasFixedDuration = false;
    float duration = 0, offset = 0;
    TransitionInterruptionSource interruptionSource = TransitionInterruptionSource::None;
    bool orderedInterruption = false, canTransitionToSelf = false;
};

struct AnimatorLiteTransitions {
    std::string transition_name;  // the next state; "empty": stays here, without looking at later transitions
    std::vector<AnimatorLiteConditions> conditions;
    AnimatorLiteTransitionsSetting setting;

    void InitConditions(int count) { conditions.assign(count, {}); }
    void PutCondition(int index, const std::string& parameter, AnimatorConditionMode mode, float threshold) {
        conditions.at(index) = {parameter, mode, threshold};
    }
};

struct AnimatorLiteState {
    std::string state;
    std::string motion;  // an animation of the armature
    bool isLooping = false;
    std::vector<AnimatorLiteTransitions> transitions;  // the first one that holds is taken

    void SetState(const std::string& value) { state = value; }
    void SetMotion(const std::string& value) { motion = value; }
    void SetLooping(bool value) { isLooping = value; }
    void InitTransitions(int count) { transitions.assign(count, {}); }
    void PutTransition(int index, const std::string& target) { transitions.at(index) = {target, {}, {}}; }
};
