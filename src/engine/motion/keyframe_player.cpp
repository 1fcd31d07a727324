/*
 * Moves keyframe players on once per frame and applies their clips to the scene. `Advance` adds to
 * the time, writes the tracks, sends the calls that were passed, runs the behaviours and then
 * follows the first transition that holds. `Enter` starts a state and looks up the targets of its
 * tracks, so that `Write` needs no search. `begun` keeps the controller that `state` points into
 * alive, and a different `controller` leads to a `Rebind` before the old state is used again.
 * Calls and behaviours can start another state in the middle of a step, which is why `Advance`
 * compares the state again after them.
 */
#include "engine/motion/keyframe_player.h"

#include "engine/core/world.h"
#include "engine/core/messages.h"

SC_CLASS(engine::KeyframePlayer, engine::Component, controller, speed, Play, CurrentState, IsInState, CurrentClip, StateLength,
         NormalizedTime, SetBool, SetInt, SetFloat, SetTrigger, GetBool, GetInt, GetFloat, Clips, ClipLength, AddCall, RemoveCalls, Rebind)
SC_DEFAULTS(engine::KeyframePlayer, Play, 0.f)

namespace engine {
namespace {

constexpr float kAlmost = 1e-4f;  // seconds or parts; steps don't add up to round times exactly

std::vector<Ref<KeyframePlayer>> active;

StepHook advance(Phase::Animate, [] {
    if (Time::Delta() == 0) return;
    // Players can be enabled or disabled while others advance, which changes `active`, so the loop
    // goes over a copy and checks again whether each one still runs.
    auto snapshot = active;
    for (auto& player : snapshot)
        if (player && player->IsActiveAndEnabled()) Guarded("keyframe player", [&] { player->Advance(Time::Delta()); });
});

}  // namespace

void KeyframePlayer::OnEnable() {
    active.push_back(this);
    // `begun` is null at first, so a player that has a controller starts here the first time it is
    // enabled, unless `Play` came before.
    if (restarts || begun != controller) Rebind();
}
void KeyframePlayer::OnDisable() {
    std::erase(active, Ref<KeyframePlayer>(this));
    // Only hiding the object leads to a restart. If just the component is switched off, it later
    // goes on from where it was.
    restarts = !object->IsActiveInTree();
}
void KeyframePlayer::Rebind() {
    restarts = false;
    // Parameters fall back to the values in the controller, while calls from `AddCall` stay.
    parameters.clear();
    begun = controller;
    state = nullptr;
    if (controller && !controller->states.empty()) Enter(controller->states.front(), 0);
}

// ---------- States

const KeyframeController::State* KeyframePlayer::State() const {
    // After a change of controller `state` still belongs to the old one, so readers get the state
    // that `Rebind` is going to enter.
    if (begun == controller) return state;
    return controller && !controller->states.empty() ? &controller->states.front() : nullptr;
}

void KeyframePlayer::Play(const std::string& name, float from) {
    auto* wanted = controller ? controller->FindState(name) : nullptr;
    if (!wanted) return LogWarning(object->Path() + ": no state '" + name + "'");
    restarts = false;
    // Turns the part into seconds: 0.25 of a clip of 2 seconds starts at 0.5.
    Enter(*wanted, wanted->clip ? wanted->clip->length * from : 0);
}

void KeyframePlayer::Enter(const KeyframeController::State& next, float from) {
    begun = controller;
    state = &next;
    time = from;
    // Lies just before the start, so that a call at exactly that time, such as 0, is still made.
    called = from - kAlmost;
    targets.clear();
    if (next.clip) {
        for (auto& track : next.clip->tracks) {
            auto* at = track.path.empty() ? object : object->Find(track.path);
            Object* target = at && track.component ? static_cast<Object*>(at->Get(*track.component)) : at;
            if (!target) LogWarning(object->Path() + ": clip " + next.clip->name + " finds nothing to change at '" + track.path + "'");
            // Null is stored too, because `Write` uses the same index for targets and tracks.
            targets.push_back(target);
        }
    }
    if (IsActiveAndEnabled()) Write();
}

void KeyframePlayer::Write() {
    auto* clip = state->clip;
    if (!clip) return;
    // A looping clip of 2 seconds is at 1 when the time is 5; one that doesn't loop stays at its
    // end. The check of the length keeps `fmod` from dividing by zero.
    float at = clip->loop && clip->length > 0 ? std::fmod(time, clip->length) : std::min(time, clip->length);
    // A write can set off code that enters another state and so replaces `targets`; the loop ends
    // once the clip is a different one.
    for (size_t i = 0; i < targets.size() && state->clip == clip; ++i) {
        auto& track = clip->tracks[i];
        Object* target = targets[i];
        if (!target) continue;
        if (track.property) track.property->write(*static_cast<SceneObject*>(target), track.At(at));
        else track.field->Write(target, track.At(at));
    }
}

void KeyframePlayer::Advance(float seconds) {
    if (begun != controller) Rebind();
    if (!state || !controller) return;
    auto* now = state;
    float before = time;
    bool hasCalls = now->clip && (!now->clip->calls.empty() || calls.contains(now->clip->name));
    // Time stands still during a pause. A clip with calls, its own or added ones, isn't paused, so
    // that they come at their times.
    bool isPausing = now->clip && !hasCalls && pause.Lasts(seconds, IsBetweenRounds(seconds), time, now->clip->length);
    if (!isPausing) time += seconds * speed * now->speed;
    if (now->clip && time != before) {
        // The step that goes past the end still writes the last values. With a length of 0.5, a
        // step from 0.49 to 0.51 writes the values at 0.5, and the next one writes nothing, which
        // leaves the fields free for other code.
        bool hasEnded = !now->clip->loop && before > now->clip->length;
        if (!hasEnded) Write();
        RunPassedCalls();
    }
    for (auto& behaviour : now->behaviours)
        if (state == now) behaviour->OnStateUpdate(*this);
    if (state != now) return;  // a call has changed the state
    if (auto* next = NextState()) Enter(*next, 0);
}

bool KeyframePlayer::IsBetweenRounds(float seconds) const {
    auto* clip = state->clip;
    // True in the first step of a round: with a length of 2 and steps of 0.1, time 4.05 is 0.05
    // into its round.
    return clip && clip->loop && clip->length > 0 && std::fmod(time, clip->length) < seconds * speed * state->speed;
}

void KeyframePlayer::RunPassedCalls() {
    auto* clip = state->clip;
    // A copy, because a called method may add or remove calls while the loop runs.
    auto all = clip->calls;
    if (auto own = calls.find(clip->name); own != calls.end()) all.insert(all.end(), own->second.begin(), own->second.end());
    std::stable_sort(all.begin(), all.end(), [](auto& a, auto& b) { return a.time < b.time; });
    // Calls after `from` and up to `to` are due. The next step begins at this `to`, so a call on
    // the border isn't made twice.
    float from = called, to = time + kAlmost;
    called = to;
    for (auto& call : all) {
        float at = call.time;
        // Moves the call to its first time after `from`: with a length of 2, a call at 0.5 and
        // `from` at 3.9, two rounds are added and it is due at 4.5.
        if (clip->loop && clip->length > 0 && at <= from) at += (std::floor((from - at) / clip->length) + 1) * clip->length;
        if (at > from && at <= to) Send(object, call.method, call.argument);
        if (IsGone() || called != to || state->clip != clip) return;  // a call has started something else
    }
}

// ---------- Transitions

const KeyframeController::State* KeyframePlayer::NextState() {
    for (auto& transition : state->transitions) {
        if (!Holds(transition)) continue;
        auto* next = controller->FindState(transition.state);
        if (!next) continue;
        // Triggers are used up only when their transition is really followed. The 0 goes into the
        // player's own values, as the controller is shared.
        for (auto& condition : transition.when)
            if (controller->parameters.contains(condition.parameter) && controller->parameters.at(condition.parameter).isTrigger)
                parameters[condition.parameter] = 0;
        return next;
    }
    return nullptr;
}

bool KeyframePlayer::Holds(const KeyframeController::Transition& transition) const {
    if (NormalizedTime() < transition.after - kAlmost) return false;
    return std::all_of(transition.when.begin(), transition.when.end(), [&](auto& c) {
        double value = double(GetFloat(c.parameter));
        if (c.compare == '<') return value < c.value;
        if (c.compare == '>') return value > c.value;
        // Covers '=' and '!' together: 1 compared with 0 is unequal, which is true for '!' and
        // false for '='.
        return (value == c.value) == (c.compare == '=');
    });
}

void KeyframePlayer::SetParameter(const std::string& name, double value) {
    if (!controller || !controller->parameters.contains(name)) return LogWarning(object->Path() + ": no parameter '" + name + "'");
    parameters[name] = value;
}
void KeyframePlayer::SetBool(const std::string& name, bool value) { SetParameter(name, value); }
void KeyframePlayer::SetFloat(const std::string& name, float value) { SetParameter(name, double(value)); }
float KeyframePlayer::GetFloat(const std::string& name) const {
    // A value set on this player comes before the one in the controller. Unknown names give 0.
    if (auto set = parameters.find(name); set != parameters.end()) return float(set->second);
    if (!controller) return 0;
    auto known = controller->parameters.find(name);
    return known == controller->parameters.end() ? 0 : float(known->second.value);
}

// ---------- Reading

std::string KeyframePlayer::CurrentState() const { return State() ? State()->name : ""; }
std::string KeyframePlayer::CurrentClip() const { return State() && State()->clip ? State()->clip->name : ""; }
// Counts the speed of the state but not that of the player: 2 seconds at speed 0.5 last 4. The
// lower limit prevents a division by zero.
float KeyframePlayer::StateLength() const { return State() && State()->clip ? State()->clip->length / std::max(State()->speed, 1e-3f) : 0; }
float KeyframePlayer::NormalizedTime() const {
    float length = State() && State()->clip ? State()->clip->length : 0;
    // A state without a clip, or with an empty one, counts as finished, so a transition that waits
    // for the end can be followed at once.
    return length > 0 ? time / length : 1;
}
std::vector<std::string> KeyframePlayer::Clips() const {
    std::vector<std::string> names;
    if (controller)
        for (auto& clip : controller->clips) names.push_back(clip.name);
    return names;
}
float KeyframePlayer::ClipLength(const std::string& name) const {
    auto* clip = controller ? controller->FindClip(name) : nullptr;
    return clip ? clip->length : 0;
}
void KeyframePlayer::AddCall(const std::string& clip, float at, const std::string& method, const Value& argument) {
    calls[clip].push_back({at, method, argument});
}

}  // namespace engine
