/*
 * Drives an armature from state to state, one round of motion at a time. State labels put an
 * action into the animator's `tree` as they wake, which must happen before `ApplyBuiltInMotion`
 * enters the default state. From then on `AnimatorSystem::OnFrame` calls `RunIn`, which counts
 * time and runs the state's action again after each round. That action checks the condition
 * labels, which either change the state at once through `ChangeState` or leave a target in
 * `toNextState` for `RunIn` to follow.
 */
#include "anim/animator_mini.h"

#include "engine/skeleton/armature_view.h"

SC_RECORD(AnimatorMiniModelClass::ParametersField, condition, selection, bool_value, float_value, int_value)
SC_RECORD(AnimatorMiniModelClass::ConditionField, condition, selection, bool_value, float_value, int_value)
SC_CLASS(AnimatorMini, Component, anim, enable_on_awake, Progress, duration, current_state, parameters, defaultState, isApply,
    onAnimationStart, onAnimationOver, ApplyBuiltInMotion, ChangeState, GetIdle, ResetState, AfterInit, AddListener,
    RemoveListenerAll, RemoveListenerAllAndAddNew, (SetInteger, const std::string&, int), (SetInteger, int, int),
    (SetFloat, const std::string&, float), (SetFloat, int, float), (SetBool, const std::string&, bool), (SetBool, int, bool),
    (GetInteger, const std::string&), (GetInteger, int), (GetFloat, const std::string&), (GetFloat, int),
    (GetBool, const std::string&), (GetBool, int))
SC_CLASS(ConditionLabel, Component, HasExitTime, next_tag, _fields)
SC_CLASS(StateLabel, Component, motion, loop, time_scale, SetEvent, PlusEvent)
SC_CLASS(AnimatorSystem, Component, Count, GetAnimatorMinis, GetName)

namespace {

constexpr std::string_view kOff = "None";
constexpr int kMostSwitches = 30;   // nested; more means that labels without exit time form a circle

std::string NotA(AnimatorMiniModelClass::ParameterKind kind) {
    static constexpr const char* kNames[] = {"Float", "Integer", "Bool"};
    return std::string(" is not an ") + kNames[int(kind)] + " parameter";
}

}  // namespace

// The parameter stands on the left: `Greater` with a wanted 3 holds for 4, not for 3. Bools ignore
// the comparison and must be equal; `Equal` on floats has no tolerance.
bool AnimatorMiniModelClass::ConditionField::Holds(const ParametersField& p) const {
    auto compare = [this](auto value, auto wanted) {
        switch (selection) {
            case Comparison::Equal: return value == wanted;
            case Comparison::Greater: return value > wanted;
            case Comparison::Less: return value < wanted;
        }
        return true;
    };
    switch (p.selection) {
        case ParameterKind::Bool: return p.bool_value == bool_value;
        case ParameterKind::Integer: return compare(p.int_value, int_value);
        case ParameterKind::Float: return compare(p.float_value, float_value);
    }
    return true;
}

// ---------- The animator

void AnimatorMini::OnWake() {
    if (!anim) anim = Get<ArmatureView>();
    auto* system = FindComponent<AnimatorSystem>();
    if (!system) system = NewObject("AnimatorSystem")->Add<AnimatorSystem>();
    system->AddAnimator(this);
}

void AnimatorMini::OnStart() {
    if (enable_on_awake) ApplyBuiltInMotion();
}

// `isApply` comes first because a label without exit time on the default state calls `ChangeState`
// during `RunState`, and that does nothing until the flag is set. Without a default state
// `RunState` throws, and the `AfterInit` callbacks stay queued.
void AnimatorMini::ApplyBuiltInMotion() {
    isApply = true;
    toNextState.clear();
    onAnimationStart(GetIdle(), [] {});
    RunState(GetIdle());
    DoCallback();
}

void AnimatorMini::DoCallback() {
    // Empties the list before running it, so each callback runs once, and one added meanwhile
    // waits for the next call instead of changing the vector being walked.
    for (auto& callback : std::exchange(afterInit, {})) callback();
}

std::string AnimatorMini::GetIdle() const {
    auto* child = object->Child(defaultState);
    return child && tree.contains(child->name) ? child->name : "";
}

void AnimatorMini::ResetState() {
    Progress = 0;
    is_current = false;
}

void AnimatorMini::AddState(const std::string& key, Action sender) {
    if (!object->Find(key)) return;
    if (!tree.emplace(key, std::move(sender)).second)
        throw std::runtime_error("'" + object->Path() + "' has two states '" + key + "'");
}

void AnimatorMini::RunState(const std::string& name) {
    auto state = tree.find(name);
    if (state == tree.end()) throw std::runtime_error("'" + object->Path() + "' has no state '" + name + "'");
    Action run = state->second;
    run();
}

void AnimatorMini::ChangeState(const std::string& tag) {
    if (!isApply) {
        if (!enable_on_awake) Log("the motion is not apply, use ApplyBuiltInMotion instead");
        return;
    }
    // Changes nest when a label without exit time or a callback changes the state during a change.
    // The 30th nested call sees a depth of 29 and passes; the 31st sees 30 and throws.
    if (switching >= kMostSwitches) throw std::runtime_error("the states of '" + object->Path() + "' lead in a circle");
    struct Depth {
        int& count;
        explicit Depth(int& count) : count(count) { ++count; }
        ~Depth() { --count; }
    } depth(switching);
    // Only a state that has finished a round reports its end; one left earlier goes silently. The
    // name is copied because a callback may change `current_state` before `onAnimationOver` gets
    // it.
    if (is_current) {
        std::string left = current_state;
        bleedtree[left]();
        onAnimationOver(left, [] {});
    }
    ++visits;
    // Must precede the start event: a callback that changes the state there would otherwise find
    // `is_current` still set and report the old state's end twice.
    ResetState();
    onAnimationStart(tag, [] {});
    Log("+[Animator info], play: " + tag);
    RunState(tag);
}

void AnimatorMini::RunIn() {
    if (current_state.empty()) return;
    Progress += Time::Delta();
    // A round ends in the first frame past `duration`, and the excess is dropped: with a duration
    // of 1 s and frames of 0.4 s it ends at 1.2 s, and the next starts from 0.
    if (Progress <= duration) return;
    Progress = 0;
    if (!is_current) {
        // Counts visits instead of comparing names, since a callback may change to the same state,
        // which also starts a new round.
        int visit = visits;
        bleedtree[current_state]();
        if (visits != visit) return;  // a callback has changed the state, and the new one has just begun
        is_current = true;
    }
    RunState(current_state);
    if (toNextState.empty()) return;
    // A copy, because `ChangeState` holds its tag by reference while the next state's `Run` clears
    // `toNextState`.
    std::string next = toNextState;
    Log("+[Animator info], nextTag: " + next);
    ChangeState(next);
}

// ---------- Listeners

StateLabel* AnimatorMini::LabelOf(const std::string& state) const {
    return tree.contains(state) ? object->Need<StateLabel>(state) : nullptr;
}

void AnimatorMini::AddListener(const std::string& state, bool anim_over, Action events) {
    if (anim_over) bleedtree[state].Add(std::move(events));
    else if (auto* label = LabelOf(state)) label->PlusEvent(std::move(events));
}

void AnimatorMini::RemoveListenerAll(const std::string& state, bool anim_over) {
    if (anim_over) bleedtree[state].RemoveAll();
    else if (auto* label = LabelOf(state)) label->SetEvent([] {});
}

void AnimatorMini::RemoveListenerAllAndAddNew(const std::string& state, bool anim_over, Action events) {
    if (!anim_over) {
        if (auto* label = LabelOf(state)) label->SetEvent(std::move(events));
    } else if (auto& over = bleedtree[state]; !over.IsEmpty()) {
        over.RemoveAll();
        over.Add(std::move(events));
    }
}

// ---------- Parameters

template <class T> void AnimatorMini::Set(const std::string& name, Kind kind, T Parameter::*field, T value) {
    // Names may occur twice, and conditions refer to positions, so the value goes to every match.
    bool found = false;
    for (auto& p : parameters) {
        if (p.condition != name || p.selection != kind) continue;
        p.*field = value;
        found = true;
    }
    if (!found) LogWarning("waring: \"" + name + "\"" + NotA(kind));
}

template <class T> void AnimatorMini::Set(int id, Kind kind, T Parameter::*field, T value) {
    if (id >= 0 && id < int(parameters.size()) && parameters[id].selection == kind) {
        parameters[id].*field = value;
        return;
    }
    std::string quote = kind == Kind::Bool ? "" : "\"";
    LogWarning("waring: " + quote + std::to_string(id) + quote + NotA(kind));
}

// Searches from the end, so the last of several parameters with the same name and type counts.
const AnimatorMini::Parameter& AnimatorMini::Typed(const std::string& name, Kind kind) const {
    for (size_t i = parameters.size(); i-- > 0;)
        if (parameters[i].condition == name && parameters[i].selection == kind) return parameters[i];
    std::string text = "waring: " + name + NotA(kind);
    LogWarning(text);
    throw std::runtime_error(text);
}

const AnimatorMini::Parameter& AnimatorMini::Typed(int id, Kind kind) const {
    if (id >= 0 && id < int(parameters.size()) && parameters[id].selection == kind) return parameters[id];
    std::string text = "waring: " + std::to_string(id) + NotA(kind);
    LogWarning(text);
    throw std::runtime_error(text);
}

void AnimatorMini::SetInteger(const std::string& name, int value) { Set(name, Kind::Integer, &Parameter::int_value, value); }
void AnimatorMini::SetInteger(int id, int value) { Set(id, Kind::Integer, &Parameter::int_value, value); }
void AnimatorMini::SetFloat(const std::string& name, float value) { Set(name, Kind::Float, &Parameter::float_value, value); }
void AnimatorMini::SetFloat(int id, float value) { Set(id, Kind::Float, &Parameter::float_value, value); }
void AnimatorMini::SetBool(const std::string& name, bool value) { Set(name, Kind::Bool, &Parameter::bool_value, value); }
void AnimatorMini::SetBool(int id, bool value) { Set(id, Kind::Bool, &Parameter::bool_value, value); }
int AnimatorMini::GetInteger(const std::string& name) const { return Typed(name, Kind::Integer).int_value; }
int AnimatorMini::GetInteger(int id) const { return Typed(id, Kind::Integer).int_value; }
float AnimatorMini::GetFloat(const std::string& name) const { return Typed(name, Kind::Float).float_value; }
float AnimatorMini::GetFloat(int id) const { return Typed(id, Kind::Float).float_value; }
bool AnimatorMini::GetBool(const std::string& name) const { return Typed(name, Kind::Bool).bool_value; }
bool AnimatorMini::GetBool(int id) const { return Typed(id, Kind::Bool).bool_value; }

// ---------- States and their ways out

void StateLabel::OnWake() {
    // Only the direct parent is asked; without an animator there, the label never becomes a state.
    // The object's present name becomes the key and `Run` later writes its name to
    // `current_state`, so the two must stay equal.
    auto* parent = object->Parent();
    animator = parent ? parent->Get<AnimatorMini>() : nullptr;
    if (animator) animator->AddState(object->name, WhileHere([this] { Run(); }));
}

void StateLabel::SetEvent(Action events) {
    entered.RemoveAll();
    entered.Add(std::move(events));
}

// Serves both entry and each finished round, told apart by comparing the name with `current_state`
// before that is overwritten. Changing to the state that is already current thus skips the entry
// callbacks and doesn't restart the motion.
void StateLabel::Run() {
    bool isNew = animator->current_state != object->name;
    if (isNew) entered();
    animator->toNextState.clear();
    animator->current_state = object->name;
    if (isNew) PlayMotion();
    FollowLabels();
}

// A `motion` of 2 plays the animation named "2". `RunIn` goes on measuring rounds by `duration`
// even if the motion plays only once, so the labels are still checked afterwards.
void StateLabel::PlayMotion() {
    std::string animation = std::to_string(motion);
    ArmatureView& armature = *animator->anim;
    armature.timeScale = time_scale;
    armature.Play(animation, loop ? 0 : 1);
    animator->duration = armature.Duration(animation);
}

// With exit time, the last label that holds wins: if "wash" and then "idle" hold, `toNextState`
// ends as "idle". Without it, the change happens inside this loop, before later labels are looked
// at.
void StateLabel::FollowLabels() {
    for (auto* label : object->GetAllBelow<ConditionLabel>(false)) {
        if (!label->Holds(*animator)) continue;
        transition = label;
        if (label->next_tag == kOff) continue;
        if (label->HasExitTime) animator->toNextState = label->next_tag;
        else animator->ChangeState(label->next_tag);
    }
}

void ConditionLabel::OnWake() {
    if (next_tag != kOff) return;
    object->name += "(Not Active)";
    object->SetActive(false);
}

bool ConditionLabel::Holds(const AnimatorMini& animator) const {
    // Without fields the label always holds. A position outside `parameters` makes `at` throw.
    return std::all_of(_fields.begin(), _fields.end(), [&](auto& f) { return f.Holds(animator.parameters.at(f.condition)); });
}

// ---------- All of them

void AnimatorSystem::AddAnimator(AnimatorMini* animator) {
    // Compares the animators, not their names: two whose objects share a name are both kept, and
    // `GetName` returns the first.
    if (std::find(pairs.begin(), pairs.end(), Ref(animator)) == pairs.end()) pairs.push_back(animator);
    else Log("+[AnimatorMini Info] has the same name (" + animator->object->name + ") exist");
}

std::vector<AnimatorMini*> AnimatorSystem::GetAnimatorMinis() const {
    // An animator that is gone leaves a null entry, so the numbers for `At` don't shift. Places in
    // this list can differ from them, and `Count` includes the gaps.
    std::vector<AnimatorMini*> living(pairs.begin(), pairs.end());
    std::erase(living, nullptr);
    return living;
}

AnimatorMini* AnimatorSystem::GetName(const std::string& value) const {
    for (AnimatorMini* animator : pairs)
        if (animator && animator->object->name == value) return animator;
    return nullptr;
}

void AnimatorSystem::OnFrame() {
    // Goes by index and reads the size anew, because `push_back` may move the vector's storage. An
    // animator added by a callback gets its first `RunIn` in the same frame.
    for (size_t i = 0; i < pairs.size(); ++i)  // callbacks may add some
        if (AnimatorMini* animator = pairs[i]) Guarded("mini animator", [&] { animator->RunIn(); });
}
