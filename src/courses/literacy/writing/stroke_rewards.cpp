#include "courses/literacy/writing/other_setting.h"
#include "engine/skeleton/armature_view.h"

namespace CCWrite {
namespace {

constexpr int kBehind = -3, kFigureInFront = 1, kBurstInFront = 2;
constexpr int kStrokeClip = -2;  // plays the clip with the number of the stroke

struct Sound {
    const char* state;
    int clip;
    bool atEnd = false;
};

struct Row {
    bool atRandom;            // choose among all figures at random
    const char* state;        // played for each stroke; none: a numbered state
    int firstState;           // number of the first stroke's state
    int clip, lastClip;       // -1: the state has a sound of its own
    const char* lastState;    // played for the last stroke; none: as for the others
    int parameter;            // index of a bool that lets the figure proceed to its end; -1: none
    bool opens;               // the value that does so
    const char* over;         // the state that ends the character; none: the type has its own way to end
    std::array<Sound, 4> sounds;
    int numberedSounds = 0;   // number of clips that the numbered states play in turn
};
constexpr Row kRows[] = {
    {true, nullptr, 2, 0, 0, nullptr, -1, false, nullptr, {}},                                             // EatFoodAndChangeColor
    {false, "eat", 0, 0, 0, "eat", 1, false, "touch (1)", {{{"touch", 1}}}},                               // EatChip
    {true, nullptr, 2, -1, -1, nullptr, 1, true, "jump", {{{"over", 5}}}, 5},  // BeatBalloon
    {false, nullptr, 1, -1, -1, nullptr, 1, true, nullptr, {{{"launch", 1}, {"a", 2}}}},                   // FlyMachine
    {true, nullptr, 2, kStrokeClip, 4, "last", 0, false, "end", {{{"last", 5, true}}}},                    // Drink
    {false, nullptr, 1, -1, -1, nullptr, 1, true, "end", {{{"a", 1}}}},                                    // Robot
    {false, "status", 0, -1, -1, nullptr, 1, true, "end_loop", {{{"status1", 0}, {"status2", 1}, {"end", 2}, {"end_loop", 3}}}},  // Bath
};
const Row& RowOf(const OtherSetting& scene) { return kRows[int(scene.animType)]; }

bool Flies(AnimType type) { return type == AnimType::FlyMachine || type == AnimType::Robot; }

// Scenes may define fewer states than there are strokes; the remaining strokes copy the last numbered state.
void AddNumberedStates(AnimatorMini& animator, int last) {
    const SceneObject* pattern = nullptr;
    for (int i = 1; i <= last; ++i) {
        auto name = std::to_string(i);
        if (auto* own = animator.object->Find(name)) {
            pattern = own;
            continue;
        }
        if (!pattern) continue;
        auto* state = NewObject(name, animator.object);
        auto *label = state->Add<StateLabel>(), *from = pattern->Need<StateLabel>();
        label->motion = from->motion;
        label->loop = from->loop;
        label->time_scale = from->time_scale;
        for (auto* way : pattern->GetAllBelow<ConditionLabel>(false)) {
            auto* copy = state->NewChild(way->object->name)->Add<ConditionLabel>();
            copy->HasExitTime = way->HasExitTime;
            copy->next_tag = way->next_tag;
            copy->_fields = way->_fields;
        }
    }
}

void Burst(OtherSetting& scene, bool comesForward) {
    auto* owner = scene.Beside("default2");
    auto* burst = owner ? owner->Need<AnimatorMini>()->anim.Get() : nullptr;
    if (comesForward) scene.animator->anim->sortingOrder = kFigureInFront;
    if (comesForward && burst) burst->sortingOrder = kBurstInFront;
    if (burst) burst->Play("1", 1);
}

void ListenForFlight(OtherSetting& scene, int strokes) {
    auto& animator = *scene.animator;
    for (int i = 1; i <= strokes; ++i)
        animator.AddListener(std::to_string(i), false, [&scene, i] {
            Burst(scene, i == 1);
            scene.PlayClip(0);
        });
    animator.AddListener("launch", false, [&scene] { Burst(scene, false); });
    animator.AddListener("a", false, [&scene] {
        if (scene.animType == AnimType::Robot) scene.FlyAway(0.81, [&scene] { scene.animator->ChangeState("end"); });
        else scene.FlyAway(0.8, [&scene] { scene.CompleteWrite(); });
    });
}

std::string StateFor(OtherSetting& scene, const Row& row, int step) {
    auto& animator = *scene.animator;
    switch (scene.animType) {
        case AnimType::EatFoodAndChangeColor: return std::to_string(step % 5 == 4 ? 2 : step % 5 + 2);
        case AnimType::Bath: {  // two states take turns
            int next = animator.GetInteger(2);
            if (next == 0 || next == 1) animator.SetInteger(2, 1 - next);
            return next == 0 ? "status1" : next == 1 ? "status2" : "";
        }
        default: return row.state ? row.state : std::to_string(step + row.firstState);
    }
}

}  // namespace

bool StrokeReward::PicksAtRandom(AnimType type) { return kRows[int(type)].atRandom; }

static int StrokesNow() {
    auto* access = FindComponent<DBAccess>();
    return access && access->GetCurrentDB() ? access->GetCount() : 0;
}

void StrokeReward::Listen(OtherSetting& scene) {
    auto& row = RowOf(scene);
    auto& animator = *scene.animator;
    int strokes = StrokesNow();
    if (!row.state) AddNumberedStates(animator, strokes + row.firstState - 1);
    if (Flies(scene.animType)) ListenForFlight(scene, strokes);
    for (auto& sound : row.sounds)
        if (sound.state) animator.AddListener(sound.state, sound.atEnd, [&scene, clip = sound.clip] { scene.PlayClip(clip); });
    for (int i = 0; i < strokes && row.numberedSounds; ++i)
        animator.AddListener(std::to_string(i + row.firstState), false, [&scene, clip = i % row.numberedSounds] { scene.PlayClip(clip); });
    if (row.over) animator.AddListener(row.over, true, [&scene] { scene.CompleteWrite(); });
}

void StrokeReward::Begin(OtherSetting& scene) {
    auto& row = RowOf(scene);
    if (Flies(scene.animType)) scene.animator->anim->sortingOrder = kBehind;
    if (row.parameter >= 0) scene.animator->SetBool(row.parameter, !row.opens);
    scene.animator->ApplyBuiltInMotion();
}

void StrokeReward::Play(OtherSetting& scene, int step) {
    auto& row = RowOf(scene);
    auto& animator = *scene.animator;
    bool isLast = step >= StrokesNow() - 1;
    if (isLast) scene.LastStroke();
    if (isLast && row.parameter >= 0) animator.SetBool(row.parameter, row.opens);
    scene.PlayClip(isLast ? row.lastClip : row.clip == kStrokeClip ? step : row.clip);
    auto state = isLast && row.lastState ? row.lastState : StateFor(scene, row, step);
    if (!state.empty()) animator.ChangeState(state);
    bool endsByTime = isLast && scene.animType == AnimType::EatFoodAndChangeColor;
    if (endsByTime) scene.After(animator.duration + 0.1, [&scene] { scene.CompleteWrite(); });
}

}  // namespace CCWrite
