#pragma once
#include "engine/prelude.h"

namespace engine {
class ArmatureView;
}

// Parameters of an animator, and the conditions of its transitions.
namespace AnimatorMiniModelClass {

enum class ParameterKind : int32_t { Float, Integer, Bool };
enum class Comparison : int32_t { Equal, Greater, Less };

struct ParametersField {
    std::string condition;  // its name
    ParameterKind selection = ParameterKind::Float;
    bool bool_value = false;
    float float_value = 0;
    int int_value = 0;
};

struct ConditionField {
    int condition = 0;  // the position of the parameter
    Comparison selection = Comparison::Equal;
    bool bool_value = false;
    float float_value = 0;
    int int_value = 0;

    bool Holds(const ParametersField&) const;  // true if the two can't be compared
};

using AnimatorEvents = Event<const std::string&, Action>;

}  // namespace AnimatorMiniModelClass
SC_ENUM(AnimatorMiniModelClass::ParameterKind, Float, Integer, Bool)
SC_ENUM(AnimatorMiniModelClass::Comparison, Equal, Greater, Less)

// Plays an armature by states. Each state is a child object with a `StateLabel`; `ConditionLabel`s on or below it lead to
// other states.
//
//   <Object name="bath"><ArmatureView data="…"/><AnimatorMini/>
//     <Object name="idle"><StateLabel motion="1" loop="true"/></Object>
//     <Object name="wash"><StateLabel motion="2"/><ConditionLabel next_tag="idle"/></Object>
//   </Object>
//
// Condition labels are checked when their state is entered and after each round of its motion; setting a parameter alone
// changes nothing. A state's "over" callbacks run after its first round, and again when it is left later.
class AnimatorMini : public Component {
public:
    Ref<ArmatureView> anim;  // null: the one on the same object
    bool enable_on_awake = true;
    float Progress = 0;      // seconds in this round
    float duration = 0;      // seconds of one round of the motion
    std::string current_state;
    std::vector<AnimatorMiniModelClass::ParametersField> parameters;  // their positions are their ids
    int defaultState = 0;    // place of the child that it starts with
    bool isApply = false;    // it has started
    AnimatorMiniModelClass::AnimatorEvents onAnimationStart, onAnimationOver;

    void ApplyBuiltInMotion();
    // Throws for an unknown state. Does nothing before the animator has begun.
    void ChangeState(const std::string& tag);
    std::string GetIdle() const;
    void ResetState();

    // Adds to the callbacks that are already there. "Over" callbacks can be added before their state exists.
    void AddListener(const std::string& state, bool anim_over, Action events);
    void RemoveListenerAll(const std::string& state, bool anim_over);
    // "Over" callbacks are only replaced, not added where there are none.
    void RemoveListenerAllAndAddNew(const std::string& state, bool anim_over, Action events);
    void AfterInit(Action callback) { afterInit.push_back(std::move(callback)); }
    void DoCallback();

    // By name or id. Setting a parameter that doesn't exist or has another type is logged; getting it throws.
    void SetInteger(const std::string& condition, int value);
    void SetInteger(int id, int value);
    void SetFloat(const std::string& condition, float value);
    void SetFloat(int id, float value);
    void SetBool(const std::string& condition, bool value);
    void SetBool(int id, bool value);
    int GetInteger(const std::string& condition) const;
    int GetInteger(int id) const;
    float GetFloat(const std::string& condition) const;
    float GetFloat(int id) const;
    bool GetBool(const std::string& condition) const;
    bool GetBool(int id) const;

    void AddState(const std::string& key, Action sender);  // called by a state's label: `sender` runs on entry and after each round
    void RunIn();                                          // called in each frame by the scene's `AnimatorSystem`

    void OnWake() override;
    void OnStart() override;

private:
    SC_PRIVATE;
    friend class StateLabel;
    using Parameter = AnimatorMiniModelClass::ParametersField;
    using Kind = AnimatorMiniModelClass::ParameterKind;

    void RunState(const std::string& name);
    class StateLabel* LabelOf(const std::string& state) const;
    template <class T> void Set(const std::string& name, Kind, T Parameter::*field, T value);
    template <class T> void Set(int id, Kind, T Parameter::*field, T value);
    const Parameter& Typed(const std::string& name, Kind) const;
    const Parameter& Typed(int id, Kind) const;

    std::map<std::string, Action> tree;        // how each state is entered
    std::map<std::string, Event<>> bleedtree;  // the over callbacks
    std::string toNextState;                   // where to go at the end of this round; empty: nowhere
    bool is_current = false;                   // the state has been played through
    int switching = 0;                         // depth of nested changes of state
    int visits = 0;                            // number of states entered so far
    std::vector<Action> afterInit;
};

// A way out of a state, on the state's object or below it.
class ConditionLabel : public Component {
public:
    bool HasExitTime = true;        // goes at the end of the round; otherwise at once
    std::string next_tag = "idle";  // "None" switches the label off
    std::vector<AnimatorMiniModelClass::ConditionField> _fields;  // all must hold

    bool Holds(const AnimatorMini&) const;
    void OnWake() override;
};

// A state, named like its object. It plays the animation whose name is the number `motion`.
class StateLabel : public Component {
public:
    int motion = 0;
    bool loop = false;
    float time_scale = 1;

    void SetEvent(Action events);   // runs when the state is entered, in place of all earlier callbacks
    void PlusEvent(Action events) { entered.Add(std::move(events)); }
    ConditionLabel* Transition() const { return transition; }  // the latest one that held

    void OnWake() override;

private:
    SC_PRIVATE;
    void Run();
    void PlayMotion();
    void FollowLabels();

    Ref<AnimatorMini> animator;
    Event<> entered;
    Ref<ConditionLabel> transition;
};

// Updates all mini animators of a scene, in the order in which they woke. The first of them creates it.
class AnimatorSystem : public Component {
public:
    void AddAnimator(AnimatorMini*);
    int Count() const { return int(pairs.size()); }
    AnimatorMini* At(int number) const { return pairs.at(number); }
    std::vector<AnimatorMini*> GetAnimatorMinis() const;
    AnimatorMini* GetName(const std::string& value) const;

    void OnFrame() override;

private:
    std::vector<Ref<AnimatorMini>> pairs;  // by registration number
};
