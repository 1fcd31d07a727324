/*
 * Runs a small state machine on top of an armature's animations. `Play` enters a state, looks up
 * its follower, calls the begin listener and starts the clip with a timer for its end. Depending
 * on `runMode`, parameter changes and the end of a clip trigger transitions, or a clock in
 * `OnFrame` does so after each clip length. `CheckNextState` makes the follower current at once
 * but queues its `Play`, so `current` can be ahead of the armature until the queue is served in
 * `OnFrame`.
 */
#include "anim/animator_lite.h"

#include "engine/skeleton/armature_view.h"

SC_RECORD(AnimatorLiteParameter, m_Name, m_Type, m_DefaultFloat, m_DefaultInt, m_DefaultBool)
SC_RECORD(AnimatorLiteConditions, parameter, mode, threshold)
SC_RECORD(AnimatorLiteTransitionsSetting, hasExitTime, exitTime, hasFixedDuration, duration, offset, interruptionSource,
    orderedInterruption, canTransitionToSelf)
SC_RECORD(AnimatorLiteTransitions, transition_name, conditions, setting)
SC_RECORD(AnimatorLiteState, state, motion, isLooping, transitions)
SC_CLASS(AnimatorLite, Component, anim, runMode, parameters, defaultState, animatorLiteStates, Play, SetAsDefaultState,
    GetCurrentState, GetMotion, GetAnimationSortingOrder, SetAnimationSortingOrder, AddListener, RemoveListener,
    (SetBool, const std::string&, bool), (SetBool, int, bool), (SetInteger, const std::string&, int), (SetInteger, int, int),
    (SetFloat, const std::string&, float), (SetFloat, int, float), (GetBool, const std::string&), (GetBool, int),
    (GetInteger, const std::string&), (GetInteger, int), (GetFloat, const std::string&), (GetFloat, int))
SC_CLASS(AnimatorLiteEventHandle, Component, begin, end, Test)
SC_CLASS(AnimatorLiteEvent, Component)

namespace {

// As the target of a transition this means "stay". It still ends the search, so while it holds it
// blocks the transitions listed after it.
constexpr std::string_view kNoTransition = "empty";

// Uses `find`, not `[]`, so asking adds no entry. A missing listener comes back as an empty
// `Action`, which the callers test before calling.
template <class K, class E> E Lookup(const std::map<K, E>& table, const K& key) {
    auto found = table.find(key);
    return found == table.end() ? E() : found->second;
}

}  // namespace

// Has three results: true, false, or nothing when the parameter's type can't be judged in this
// mode, such as a float with `Equals`.
std::optional<bool> AnimatorLiteConditions::Holds(const AnimatorLiteParameter& p) const {
    using enum AnimatorConditionMode;
    // Any mode but `If` asks for false here: a parameter that is false gives false == false, so
    // the condition holds.
    if (p.m_Type == AnimatorLiteParameterType::Bool) return p.m_DefaultBool == (mode == If);
    bool isInteger = p.m_Type == AnimatorLiteParameterType::Integer;
    if (!isInteger && p.m_Type != AnimatorLiteParameterType::Float) return {};
    float value = isInteger ? float(p.m_DefaultInt) : p.m_DefaultFloat;
    if (mode == Greater) return threshold > value;
    if (mode == Less) return threshold < value;
    if (isInteger && mode == Equals) return threshold == value;
    if (isInteger && mode == NotEqual) return threshold != value;
    return {};
}

// ---------- From state to state

void AnimatorLite::OnWake() {
    // An armature assigned beforehand is kept. The other methods use `anim` without a test, so one
    // of the two must be there.
    if (!anim) anim = Get<ArmatureView>();
}
void AnimatorLite::OnStart() { Start(LateInit()); }

Task<> AnimatorLite::LateInit() {
    // The first state waits a frame, so listeners and parameters set by other components in the
    // meantime already count when it begins.
    co_await NextFrame();
    current.state = defaultState;
    Play(defaultState);
}

void AnimatorLite::Play(const std::string& name) {
    auto* state = GetLiteState(name);
    // An unknown name is ignored and the present state goes on, whereas an unknown target of a
    // transition throws in `CreateNextInfo`.
    if (!state) return;
    current = Describe(*state);
    CreateNextInfo();
    // Calls a copy, since the listener may itself call `Play` or `RemoveListener` and so replace
    // the function in `current` while it runs.
    if (auto begin = current.beginAnimationEvents) begin();
    PlayAnimation();
}

void AnimatorLite::PlayAnimation() {
    // Lets `EndState` find out whether a listener has started something.
    ++plays;
    anim->Play(current.motion, current.isLooping ? 0 : 1);
    self.state = current.state;
    self.normalizedTime = 0;
    // The old timer must go first, or the end of an interrupted clip would still be reported
    // during the new one.
    endTimer.Stop();
    // The timer runs once per `Play`, so a looping state reports its end after the first round and
    // not again. `EndAfter` gets its own copy of the name, as `current` may have changed by then.
    endTimer = Start(EndAfter(current.length, current.state));
    if (runMode == PlayeMode::HaveExitTime) updates = true;
}

Task<> AnimatorLite::EndAfter(float seconds, std::string state) {
    co_await Seconds(seconds);
    EndState(state);
}

void AnimatorLite::EndState(const std::string& state) {
    int before = plays;
    // Looks the listener up now instead of using the one in `current`, so one added while the clip
    // was running is called as well.
    if (auto end = GetEndEvents(state)) end();
    // A listener may have played a state directly, which changes `plays`, or caused a transition,
    // which fills the queue. Either way its choice stands, and the prepared follower must not
    // replace it.
    bool hasNewState = plays != before || !methodList.empty();
    if (runMode == PlayeMode::NotHaveExitTime && !hasNewState) CheckNextState();
}

void AnimatorLite::OnFrame() {
    // Comes before the queue, so a transition found in this frame is also played in it.
    if (updates) UpdateAnimator();
    if (methodList.empty()) return;
    // Taken out of the queue before the call, because the method can add new entries. One is
    // served per frame.
    auto method = std::move(methodList.front());
    methodList.pop_front();
    method();
}

void AnimatorLite::UpdateAnimator() {
    // The clock restarts after each clip length, whether or not a transition holds, so a state
    // without a follower is examined again one length later. With a length of 2 seconds,
    // conditions are looked at about every 2 seconds.
    if (schedule > current.length) {
        schedule = 0;
        CreateNextInfo();
        CheckNextState();
    }
    schedule += Time::Delta();
}

void AnimatorLite::CreateNextInfo() {
    // An empty name means "no follower". Clearing it first keeps an earlier choice from surviving
    // when no transition holds any more.
    next.state.clear();
    std::string name = MatchNextState();
    if (name.empty() || name == kNoTransition) return;
    auto* state = GetLiteState(name);
    if (!state) throw std::runtime_error("'" + object->Path() + "' has a transition to '" + name + "', which isn't a state");
    next = Describe(*state);
}

void AnimatorLite::CheckNextState() {
    if (next.state.empty()) return;
    // Stops the clock until `PlayAnimation` starts it again for the new state.
    updates = false;
    current = next;
    CreateNextInfo();
    // The name is read when the entry runs, not when it is queued. If `current` moves on again
    // before that, the later state is played.
    methodList.push_back([this] { Play(current.state); });
}

RuntimeAnimatorLiteInfo AnimatorLite::Describe(const AnimatorLiteState& s) const {
    // Checked when a state is described, so a missing animation already shows when the state is
    // chosen as follower, before it is due to play.
    if (!anim->HasAnimation(s.motion))
        throw std::runtime_error("the armature of '" + object->Path() + "' has no animation '" + s.motion + "'");
    return {s.state, s.motion, s.isLooping, anim->Duration(s.motion), GetBeginEvents(s.state), GetEndEvents(s.state)};
}

std::string AnimatorLite::MatchNextState() const {
    // The first transition that holds wins, so the order in the list is the priority. An
    // unconditional one hides all that come after it.
    if (auto* state = GetLiteState(current.state))
        for (auto& transition : state->transitions)
            if (Holds(transition)) return transition.transition_name;
    return {};
}

// Every condition that can be judged must hold, and at least one must be judged. With one true and
// one on a missing parameter the transition holds; with just the missing one it doesn't.
bool AnimatorLite::Holds(const AnimatorLiteTransitions& transition) const {
    if (transition.conditions.empty()) return true;
    bool any = false;
    for (auto& condition : transition.conditions) {
        auto* parameter = GetParameter(condition.parameter);
        auto holds = parameter ? condition.Holds(*parameter) : std::nullopt;
        // Compares with `false` on purpose: a condition without a result is not equal to it and is
        // passed over, while `!holds` would mean the opposite.
        if (holds == false) return false;
        any |= holds.has_value();
    }
    return any;
}

AnimatorLiteTransitionsSetting AnimatorLite::GetCurrentSetting() const {
    auto* state = GetLiteState(current.state);
    // Looks at the last transition alone; if that doesn't hold, the default settings are returned.
    if (!state || state->transitions.empty() || !Holds(state->transitions.back())) return {};
    return state->transitions.back().setting;
}

const AnimatorLiteState* AnimatorLite::GetLiteState(const std::string& name) const {
    auto found = std::find_if(animatorLiteStates.begin(), animatorLiteStates.end(), [&](auto& s) { return s.state == name; });
    return found == animatorLiteStates.end() ? nullptr : &*found;
}

ArmatureView* AnimatorLite::GetMotion() const { return anim; }
int AnimatorLite::GetAnimationSortingOrder() const { return anim->sortingOrder; }
void AnimatorLite::SetAnimationSortingOrder(int order) { anim->sortingOrder = order; }

// ---------- Listeners

void AnimatorLite::AddListener(const std::string& state, bool animOver, Action action) {
    // There is one listener per state and side, so a second call replaces the first. Unknown
    // states are ignored. A begin listener for the state now playing is first called at its next
    // `Play`.
    if (GetLiteState(state)) (animOver ? endAnimationEvents : beginAnimationEvents)[state] = std::move(action);
}

void AnimatorLite::RemoveListener(const std::string& state, bool animOver) {
    auto& events = animOver ? endAnimationEvents : beginAnimationEvents;
    if (!GetLiteState(state) || !events.contains(state)) return;
    events[state] = [] {};
    if (state != current.state) return;
    // `current` holds copies of the listeners, which would otherwise outlast the removal.
    current.beginAnimationEvents = GetBeginEvents(state);
    current.endAnimationEvents = GetEndEvents(state);
}

Action AnimatorLite::GetBeginEvents(const std::string& state) const { return Lookup(beginAnimationEvents, state); }
Action AnimatorLite::GetEndEvents(const std::string& state) const { return Lookup(endAnimationEvents, state); }

// ---------- Parameters

int AnimatorLite::IdOf(const std::string& name) const {
    auto found = std::find_if(parameters.begin(), parameters.end(), [&](auto& p) { return p.m_Name == name; });
    // -1 passes through `Typed` as "no parameter": setting it does nothing, and reading it gives
    // false or 0.
    return found == parameters.end() ? -1 : int(found - parameters.begin());
}

const AnimatorLiteParameter* AnimatorLite::GetParameter(const std::string& name) const {
    int id = IdOf(name);
    return id < 0 ? nullptr : &parameters[id];
}

// Separates two cases: an id out of range gives null, but an existing parameter of another type
// throws, for reading as well as for setting.
const AnimatorLiteParameter* AnimatorLite::Typed(int id, Type type) const {
    if (id < 0 || id >= int(parameters.size())) return nullptr;
    if (parameters[id].m_Type == type) return &parameters[id];
    const char* wanted = type == Type::Bool ? "bool" : type == Type::Integer ? "int" : "float";
    throw std::runtime_error(std::string("this parameter value isn't ") + wanted);
}

// The member pointer selects the field that belongs to `type`; the two must match, as `Typed`
// checks just the type.
template <class T> void AnimatorLite::Set(int id, Type type, T AnimatorLiteParameter::*field, T value) {
    if (!Typed(id, type)) return;
    parameters[id].*field = value;
    self.parameters[parameters[id].m_Name] = float(value);
    // In this mode a new value waits for the clock in `UpdateAnimator`. In the other one it is
    // applied at once, even in the middle of a clip.
    if (runMode == PlayeMode::HaveExitTime) {
        self.state = current.motion;
        // The test avoids a division by zero before a clip is known. At 0.5 of 2 seconds with an
        // exit time of 0.8 the result is 0.2.
        self.normalizedTime = current.length > 0 ? schedule / current.length * GetCurrentSetting().exitTime : 0;
        return;
    }
    CreateNextInfo();
    CheckNextState();
}

void AnimatorLite::SetBool(const std::string& name, bool value) { SetBool(IdOf(name), value); }
void AnimatorLite::SetBool(int id, bool value) { Set(id, Type::Bool, &AnimatorLiteParameter::m_DefaultBool, value); }
void AnimatorLite::SetInteger(const std::string& name, int value) { SetInteger(IdOf(name), value); }
void AnimatorLite::SetInteger(int id, int value) { Set(id, Type::Integer, &AnimatorLiteParameter::m_DefaultInt, value); }
void AnimatorLite::SetFloat(const std::string& name, float value) { SetFloat(IdOf(name), value); }
void AnimatorLite::SetFloat(int id, float value) { Set(id, Type::Float, &AnimatorLiteParameter::m_DefaultFloat, value); }

bool AnimatorLite::GetBool(const std::string& name) const { return GetBool(IdOf(name)); }
bool AnimatorLite::GetBool(int id) const {
    auto* parameter = Typed(id, Type::Bool);
    return parameter && parameter->m_DefaultBool;
}
int AnimatorLite::GetInteger(const std::string& name) const { return GetInteger(IdOf(name)); }
int AnimatorLite::GetInteger(int id) const {
    auto* parameter = Typed(id, Type::Integer);
    return parameter ? parameter->m_DefaultInt : 0;
}
float AnimatorLite::GetFloat(const std::string& name) const { return GetFloat(IdOf(name)); }
float AnimatorLite::GetFloat(int id) const {
    auto* parameter = Typed(id, Type::Float);
    return parameter ? parameter->m_DefaultFloat : 0;
}

void AnimatorLiteEventHandle::OnStart() {
    // Every start adds another listener, which writes a line to the log.
    begin.Add([] { Log(".................................Test"); });
}
