/*
 * Drives a figure that reacts while the child writes a character and rewards finished strokes,
 * through two rounds and a third that uses another animator. `SetUp` picks the table row for the
 * scene's `animType`, prepares the start state and registers listeners, so it has to run before
 * `Play`. `Play` then handles one stroke per call: it reads the integer "count" kept in the
 * animator, decides whether the stroke is the last, and plays a step or ends the round. The
 * listeners carry on from there: when an animation reaches a given state, they reset the writing
 * for another round or complete it.
 */
#include "courses/literacy/writing/other_setting.h"
#include "courses/literacy/writing/stroke_items.h"
#include "courses/literacy/writing/write_controller.h"
#include "engine/io/preferences.h"
#include "engine/skeleton/armature_view.h"
#include "engine/system/random.h"

namespace CCWrite {
namespace {

constexpr const char* kNewWriteStatus = "DEFAULT_KEY_NEW_WRITE_STATUS";  // set once a figure has changed colour in both rounds
// Stored in "count" to tell the colour listener that the second round is over. The listener tests
// just for a value other than zero.
constexpr int kSecondRoundDone = 99;
constexpr int kBehind = -3, kInFront = 5;

// The figure, in one of its variants: "y_idle" is the state "idle" of the variant "y".
struct Figure {
    OtherSetting& scene;
    // Dereferenced as soon as a `Figure` is created, so the scene must have an `animatorLite` by
    // then.
    AnimatorLite& lite = *scene.animatorLite;

    // Without an underscore, `find` returns `npos` and the whole state name is the variant.
    // "kiwi_idle" gives "kiwi", while `Letter` gives 'k'.
    std::string Variant() const { return lite.GetCurrentState().substr(0, lite.GetCurrentState().find('_')); }
    char Letter() const { return lite.GetCurrentState().empty() ? ' ' : lite.GetCurrentState()[0]; }
    void Play(std::string state) const {
        // The variant comes from the state still playing, so this has to happen before the new
        // state starts: during "p_idle", "*_write" becomes "p_write".
        if (state.starts_with("*")) state = Variant() + state.substr(1);
        lite.Play(state);
    }
    WriteController* Writing() const { return FindComponent<WriteController>(); }

    // Runs `action` only once, since the same state returns in the next round with another meaning.
    void Once(const std::string& state, bool atEnd, Action action) const {
        lite.AddListener(state, atEnd, [lite = Ref(&lite), state, atEnd, action] {
            lite->RemoveListener(state, atEnd);
            action();
        });
    }
    // Returns an action to run later, often from a listener. With an empty `state`, the writing is
    // reset and the figure keeps its current animation.
    Action NextRound(const std::string& state = {}) const {
        return [scene = Ref(&scene), state] {
            if (auto* writing = FindComponent<WriteController>()) writing->ResetGame();
            if (!state.empty()) scene->animatorLite->Play(state);
        };
    }
    Action Done() const {
        return [scene = Ref(&scene)] { scene->CompleteWrite(); };
    }
    Action Sound(int clip, double delay = 0) const {
        return [scene = Ref(&scene), clip, delay] {
            if (delay <= 0) return scene->PlayClip(clip);
            scene->After(delay, [scene, clip] { scene->PlayClip(clip); });
        };
    }
};

// ---------- Figures that change colour

struct Change {
    char from;
    const char* state;
    int caddyType;  // 2 yellow, 3 blue, 4 pink
};
// No change leads back to the same letter or to 'g'. `ListenForColors` depends on this: the second
// change must end in a colour whose listener is still registered.
constexpr Change kChanges[] = {{'g', "g_y", 2}, {'g', "g_b", 3}, {'g', "g_p", 4}, {'y', "y_b", 3}, {'y', "y_p", 4},
                               {'b', "b_y", 2}, {'b', "b_p", 4}, {'p', "p_y", 2}, {'p', "p_b", 3}};

void ChangeColor(const Figure& f) {
    std::vector<Change> possible;
    for (auto& change : kChanges)
        if (change.from == f.Letter()) possible.push_back(change);
    if (possible.empty()) return;
    // The result is an index, so the upper bound must be exclusive: 'g' has three changes and
    // needs 0 to 2.
    auto chosen = possible[size_t(Random::Int(0, int(possible.size())))];
    f.lite.SetInteger("caddyType", chosen.caddyType);
    f.Play(chosen.state);
    if (f.scene.clipCache && f.scene.clipCache->GetCount()) PlayOnce(f.scene.clipCache->GetAudioClip(0));
}

// The end of the new colour's idle state ends the round. There is no listener for "g_idle", so a
// green figure can idle between its first strokes without consequence.
void ListenForColors(const Figure& f) {
    for (std::string state : {"y_idle", "p_idle", "b_idle"})
        f.lite.AddListener(state, true, [f = &f.scene, state] {
            auto& lite = *f->animatorLite;
            lite.SetInteger("caddyType", 0);
            if (lite.GetInteger("count") != 0) {
                Preferences::SetInt(kNewWriteStatus, 1);
                return f->CompleteWrite();
            }
            // In the next round the figure returns to this idle state after its strokes, which
            // must not end the round. After "g_y", "y_idle" is freed; the second change then leads
            // to "p_idle" or "b_idle", which still have their listeners.
            lite.RemoveListener(state, true);
            if (auto* writing = FindComponent<WriteController>()) writing->ResetGame();
        });
    for (auto* state : {"g_prepare", "p_prepare", "y_prepare", "b_prepare"}) f.lite.AddListener(state, false, f.Sound(2, 0.1));
}

// ---------- Figures that fly away

void Explode(const Figure& f, int child) {
    auto* targets = f.scene.Beside("boom_anim");
    if (!targets || child < 0 || child >= targets->ChildCount()) return;
    auto* target = targets->Child(child);
    target->SetActive(true);
    auto bursts = target->GetAllBelow<ArmatureView>();
    for (auto* burst : bursts) burst->Play("1", 1);
    // The first burst's length decides when the target is hidden, along with any burst still
    // running. A target without bursts stays visible.
    if (!bursts.empty())
        f.scene.After(bursts.front()->Duration("1"), [target = Ref(target)] {
            if (target) target->SetActive(false);
        });
}

void ListenForFlight(const Figure& f, bool isMachine) {
    // Listeners run after `SetUp` has returned and its local `Figure` is gone, so they capture the
    // scene and not `f`.
    auto* scene = &f.scene;
    // Registers the action once per letter: "bpg" with "_1" gives "b_1", "p_1" and "g_1". The
    // `std::string` is needed because adding a `char` to a `const char*` would move the pointer.
    auto listen = [&](const char* variants, const char* state, const Action& action) {
        for (; *variants; ++variants) f.lite.AddListener(*variants + std::string(state), false, action);
    };
    listen("bpg", "_1", [scene] { scene->animator->anim->sortingOrder = kInFront; });
    listen("bpg", "_fire", f.Sound(isMachine ? 1 : 0));
    if (!isMachine) listen("bpg", "_fade", f.Sound(1));
    auto fly = [scene, isMachine](bool isLast) {
        if (isMachine) scene->PlayClip(2);
        auto* figure = scene->animator->anim->object;
        // Remembered before the flight moves the figure, so that it can be put back afterwards.
        Vec3 home = figure->Position();
        if (isMachine) home.z = 0;
        scene->FlyAway(isLast ? 0.8 : 1.5, [scene, figure, home, isLast] {
            figure->SetPosition(home);
            if (isLast) return scene->CompleteWrite();
            scene->animator->anim->sortingOrder = kBehind;
            scene->animatorLite->Play("g_idle");
            if (auto* writing = FindComponent<WriteController>()) writing->ResetGame();
        });
    };
    // The first round is flown as 'b' or 'p', the start states of both flying types. Its end
    // switches to "g_idle", so the second round is flown as 'g' and its "_over" completes the
    // writing.
    listen("bp", "_over", [fly] { fly(false); });
    listen("g", "_over", [fly] { fly(true); });
}

void PlayFlightStep(const Figure& f, int number) {
    f.Play(std::string(1, f.Letter()) + "_" + std::to_string(number));
    if (f.scene.animType == AnimType::new_FlyMachine) f.Sound(0, 0.2)();
    else f.Sound(5)();
}

// ---------- One row per type

struct Row {
    std::array<const char*, 2> start;   // initial state, chosen at random; none: as in the scene
    // "type" is a special value too: `ReactToWriting` replaces it with the animator's integer of
    // that name.
    const char *writing, *resting;      // while the child writes, and after a stroke; "*" stands for the variant; none: the figure flies
    void (*listen)(const Figure&);
    // This and `bonus` may be null for flying figures, because `RoundReward::Play` hands those to
    // `PlayFlight` first.
    void (*end)(const Figure&, int round);  // called after the last stroke of a round
    void (*bonus)(const Figure&, bool isLast);  // called for the strokes of a third round, which use the other animator
};

void PlayMini(const Figure& f, const char* state) { f.scene.animator->ChangeState(state); }

// The order must match `AnimType` from `new_EatFoodAndChangeColor` on, since `RowOf` uses the
// distance from that value as the index. A type two places after it gets the third row,
// `new_Bath`.
constexpr Row kRows[] = {
    // new_EatFoodAndChangeColor
    {{}, "*_write", "*_idle", &ListenForColors, [](const Figure& f, int) { ChangeColor(f); },
     [](const Figure& f, bool isLast) {
         if (!isLast) return;
         f.scene.animator->SetInteger("caddyType", 3);
         PlayMini(f, "3");
         f.scene.PlayArmature(f.scene.GetAnim_Effect(), "3");
     }},
    // new_BeatBalloon
    {{"y_appear", "p_appear"}, "*_write", "*_idle",
     [](const Figure& f) {
         for (auto* state : {"1", "2"}) f.Once(state, true, f.NextRound());
         f.Once("over", true, f.Done());
     },
     [](const Figure& f, int round) {
         auto variant = f.Letter();
         f.lite.SetBool("isWrite", false);
         f.scene.PlayClip(1);
         if (round == 0) return f.Play(variant == 'y' ? "1" : "2");
         f.Play("3");
         f.scene.PlayClip(2);
         bool hasClip = f.scene.clipCache && f.scene.clipCache->GetCount() > 2;
         // Clip 3 waits for the length of clip 2, so that they follow one another. Without a clip
         // at index 2 there is no wait.
         f.Sound(3, hasClip ? LengthOf(f.scene.clipCache->GetAudioClip(2).Get()) : 0)();
     },
     [](const Figure& f, bool isLast) {
         if (isLast) {
             f.scene.animator->SetBool("complete", true);
             f.scene.PlayClip(1);
         }
         PlayMini(f, "3");
     }},
    // new_Bath
    {{}, "type", "idle",
     [](const Figure& f) {
         f.lite.SetInteger("type", Random::Int(1, 3));
         f.lite.AddListener("wash", false, f.Sound(1));
     },
     [](const Figure& f, int round) {
         if (round == 0) {
             // Swaps 1 and 2, so the second round shows the type that the first did not.
             f.lite.SetInteger("type", f.lite.GetInteger("type") == 1 ? 2 : 1);
             // Both rounds pass through "over" but continue differently, so the listener is
             // registered at the end of each round, before "wash" starts.
             f.Once("over", true, [scene = &f.scene, next = f.NextRound("idle")] { scene->After(1, next); });
         } else {
             f.Once("over", true, f.Done());
         }
         f.Play("wash");
     },
     [](const Figure& f, bool isLast) {
         if (isLast) f.scene.animator->SetInteger("type", Random::Int(0, 2));
         PlayMini(f, "3");
     }},
    // new_Robot
    {{"b_idle", "p_idle"}, nullptr, nullptr, [](const Figure& f) { ListenForFlight(f, false); }, nullptr, nullptr},
    // new_FlyMachine
    {{"b_idle", "p_idle"}, nullptr, nullptr, [](const Figure& f) { ListenForFlight(f, true); }, nullptr, nullptr},
    // new_Drink
    {{"w_idle", "kiwi_idle"}, "*_write", "*_idle", [](const Figure& f) { f.Once("o_eat", true, f.Done()); },
     [](const Figure& f, int round) {
         // "o_idle" is also the resting state of the second round, once the variant has become
         // "o". The listener must therefore go after its first use, or later strokes would reset
         // the writing.
         if (round == 0) f.Once("o_idle", false, [scene = &f.scene, next = f.NextRound()] { scene->After(1, next); });
         f.Play(round == 1 ? "o_eat" : f.Letter() == 'w' ? "w_eat" : "kiwi_eat");
         f.scene.PlayClip(1);
     },
     [](const Figure& f, bool isLast) {
         if (!isLast) return PlayMini(f, "3");
         // The last stroke alone does not finish the bonus: the final state waits until the goods
         // selection reports that it is filled, and the sound follows two seconds later.
         if (auto* goods = FindComponent<GoodsSelection>()) goods->FillCallback = [scene = Ref(&f.scene)] {
             scene->animator->ChangeState("o-finish");
             Figure{*scene}.Sound(4, 2)();
         };
     }},
    // new_EatChip
    {{}, "wantEat", "hungry",
     [](const Figure& f) {
         // The two listeners on "over" differ in their moment: its start plays the sound, its end
         // completes the writing.
         f.Once("over", true, f.Done());
         f.Once("over", false, f.Sound(1));
     },
     [](const Figure& f, int round) {
         f.scene.PlayClip(0);
         if (round == 0) f.Once("eat", true, f.NextRound());
         else f.lite.SetBool("isEnd", true);
         f.Play(std::to_string(Random::Int(1, 4)));
     },
     [](const Figure& f, bool isLast) {
         if (isLast) {
             f.scene.PlayClip(0);
             PlayMini(f, "preper-3");
         }
     }},
};
const Row& RowOf(const OtherSetting& scene) { return kRows[int(scene.animType) - int(AnimType::new_EatFoodAndChangeColor)]; }

void ReactToWriting(OtherSetting& scene, const Row& row) {
    auto* writing = FindComponent<WriteController>();
    if (!writing || !row.writing) return;
    // `row` can be captured by reference because `kRows` has static storage and outlives the
    // scene.
    writing->writeEvent = [scene = Ref(&scene), writing = Ref(writing), &row](bool isWriting) {
        if (!scene || !writing->canTouch) return;
        Figure f{*scene};
        std::string state = isWriting ? row.writing : row.resting;
        f.Play(state == "type" ? std::to_string(f.lite.GetInteger("type")) : state);
    };
}

// Figures define only the state of their first stroke; the other strokes copy it.
void AddStrokeStates(AnimatorLite& lite, int strokes) {
    for (std::string variant : {"b_", "p_", "g_"}) {
        auto* first = lite.GetLiteState(variant + "1");
        if (!first) continue;
        // A copy, since `push_back` may move the stored states and leave `first` dangling.
        auto pattern = *first;
        // Starts at 0 because the third round numbers its strokes from 0, the first two from 1.
        // With three strokes and an existing "b_1", this adds "b_0", "b_2" and "b_3".
        for (int i = 0; i <= strokes; ++i) {
            pattern.state = variant + std::to_string(i);
            if (!lite.GetLiteState(pattern.state)) lite.animatorLiteStates.push_back(pattern);
        }
    }
}

// Adds a burst for each stroke, at its end unless the scene places it elsewhere.
void AddTargets(const Figure& f, int strokes) {
    auto* targets = f.scene.Beside("boom_anim");
    if (!targets || !targets->ChildCount()) return;
    // Counts the leading targets that the scene has moved from the origin. This comes before
    // cloning, because clones of a placed target would look placed too. With five strokes and two
    // placed targets, three clones are added and moved to the ends of strokes 3 to 5.
    int placed = 0;
    while (placed < targets->ChildCount() && targets->Child(placed)->LocalPosition() != Vec3()) ++placed;
    while (targets->ChildCount() < strokes) Clone(targets->Child(0), targets);
    for (int i = placed; i < strokes; ++i)
        if (auto nodes = NodesOf(std::to_string(i + 1)); !nodes.empty()) targets->Child(i)->SetPosition(nodes.back());
}

void PlayFlight(const Figure& f, int round, bool isLast) {
    if (round < 2) {
        // States count from 1 and targets from 0: with "count" at 0, a 'b' figure plays "b_1" and
        // the burst of child 0 follows 0.4 seconds later.
        int number = f.lite.GetInteger("count") + 1;
        f.scene.After(0.4, [scene = &f.scene, number] { Explode({*scene}, number - 1); });
        f.lite.SetInteger("count", isLast ? 0 : number);
        PlayFlightStep(f, number);
        if (isLast) f.Writing()->ResetTrail();
        return;
    }
    // The number comes from the other animator and is used without adding one, but the step itself
    // still plays on the lite animator.
    int number = f.scene.animator->GetInteger("count");
    f.scene.After(isLast ? 0 : 0.2, [scene = &f.scene] { scene->PlayArmature(scene->Beside("default2"), "1"); });
    PlayFlightStep(f, number);
    f.scene.animator->SetInteger("count", isLast ? 0 : number + 1);
}

}  // namespace

void RoundReward::SetUp(OtherSetting& scene) {
    auto& row = RowOf(scene);
    Figure f{scene};
    int lot = Random::Int(0, 2);
    if (row.start[0]) f.lite.SetAsDefaultState(row.start[size_t(lot)]);
    f.lite.SetEnabled(true);
    if (!row.writing) {
        AddStrokeStates(f.lite, scene.StrokeCount());
        AddTargets(f, scene.StrokeCount());
    }
    row.listen(f);
    ReactToWriting(scene, row);
}

void RoundReward::Play(OtherSetting& scene, int round) {
    // The animator is checked before `Figure` is created, which would dereference it.
    if (round < 0 || round > 2 || !scene.animatorLite) return;
    auto& row = RowOf(scene);
    Figure f{scene};
    int count = round < 2 ? f.lite.GetInteger("count") : scene.animator->GetInteger("count");
    // "count" holds the strokes finished before this one: with three strokes, 0 and 1 are not
    // last, and 2 is.
    bool isLast = count >= scene.StrokeCount() - 1;
    if (isLast && round == 1) scene.LastStroke();
    if (!row.writing) return PlayFlight(f, round, isLast);
    if (round == 2) {
        scene.animator->SetInteger("count", isLast ? 0 : count + 1);
        return row.bonus(f, isLast);
    }
    if (!isLast) {
        f.lite.SetInteger("count", count + 1);
        return f.Play(row.resting);
    }
    bool isDone = round == 1 && scene.animType == AnimType::new_EatFoodAndChangeColor;
    // Set before `row.end` starts the closing animation, whose listener reads it. Zero also lets
    // the next round count from its first stroke.
    f.lite.SetInteger("count", isDone ? kSecondRoundDone : 0);
    bool keepsTrail = round == 0 && scene.animType == AnimType::new_EatChip;
    if (!keepsTrail) f.Writing()->ResetTrail();
    row.end(f, round);
}

}  // namespace CCWrite
