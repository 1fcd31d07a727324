/*
 * Moves the monsters and the boss from the right towards the child's figure, and handles taps,
 * hits and strikes on the way. A tap goes to RoleManager::Shot with HasBeenHit as its callback,
 * while reaching the strike line starts a timed strike. The button's Interactable flag doubles as
 * state: while it is false, the walker can neither be tapped nor strike. A monster's strike costs
 * a heart, but the boss's ends the game at once. MonsterManager::isBan holds back taps on monsters
 * while a word is spoken or a strike is under way.
 */
#include "courses/english/talk/monster_walkers.h"

#include "courses/english/talk/monster_hero.h"
#include "engine/motion/tween.h"
#include "engine/physics/collider.h"
#include "engine/scene/resources.h"
#include "engine/skeleton/armature_view.h"

SC_CLASS(NatureTalk::MonsterMove, Component, speed, delay_time, awake_start_move, start_move, wait_start_move, move_anim, anim, word, button, id, clipId,
         original_y, Touched, StopMove, ReMove, Attack, Passthrough, IsAlive)
SC_CLASS(NatureTalk::BossMove, Component, start_move, speed, delay_time, button, anim, Touch, InitBoss, StopMove, ReMove, Attack)
SC_CLASS(NatureTalk::AttackEffectManager, Component, ProxyFace, anim)

namespace NatureTalk {
namespace {

using Noise = ClipManager::Noise;

constexpr float kStep = 0.02f;                     // units a tick at a speed of 1
constexpr float kStrikesAt = -1.2f, kBossStrikesAt = -0.9f, kGone = -9.21f;
constexpr Vec2 kStrikePlace{-1.34f, -2};
constexpr float kBossSpeed = 0.3f;
constexpr Vec2 kBossSize{3, 3};  // the area that can be tapped
constexpr double kUntilStrike = 0.8, kJump = 1, kUntilWord = 0.3;
constexpr int kInFront = 3;  // order of a word while its monster strikes
constexpr int kFewLeft = -6;  // below this count, monsters come back at once, not behind the last one

// The throw and the flight end at different times, so both must be over before the next shot.
bool MayShoot() { return RoleManager::_instance->can_shot && !FireManager::_instance->isActived && !GlobeManager::_instance->IsDecided(); }
void Play(Noise noise) { GlobeManager::_instance->PlayAudio(ClipManager::Interface->Get(noise)); }

}  // namespace

// ---------- A monster

void MonsterMove::OnStart() {
    // Hung on the skeleton's slot, the word follows the sign as the figure moves. Without such a
    // slot it keeps its own parent.
    if (auto* sign = anim->Slot("word")) word->object->SetParent(sign->object, false);
    if (MonsterManager::_instance) After(kStep, [this] { TakePlace(); });
}

// Lines the monsters up by their index in the row. With a spacing of 3, the first stands at the
// starting point, the second 3.9 units behind it and the third 7.8.
void MonsterMove::TakePlace() {
    auto& game = *MonsterManager::_instance;
    id = int(std::find(game.monsters.begin(), game.monsters.end(), object) - game.monsters.begin());
    Vec3 place = object->Position();
    original_y = place.y;
    object->SetPosition({game.GetPostion().x + game.spacing * float(id) * (id > 0 ? 1.3f : 1), original_y, place.z});
    word_sortLayer = word->sortingOrder;
    if (awake_start_move) ReMove();
    else StopMove();
    // ReMove has just started movement "2", so the entrance movement must be played after it.
    if (awake_start_move) anim->Play(std::to_string(move_anim), 0);
}

// One number picks both picture and clip, so the two lists must be in the same order.
void MonsterMove::Show(int index) {
    clipId = index;
    word->sprite = TextureManager::_instance->sprites.at(size_t(index));
}

void MonsterMove::OnTick() {
    if (!start_move) return;
    if (time < wait_start_move) {
        time += float(kStepSeconds);
        return;
    }
    Vec3 place = object->Position();
    if (place.x <= kGone) return IsAlive();
    object->SetPosition(place - Vec3(speed * kStep, 0));
    // Interactable is cleared before the strike and stays false until IsAlive. The monster walks
    // on from -1.34, already past the strike line at -1.2, and would otherwise strike again.
    if (place.x <= kStrikesAt && button->Interactable && !GlobeManager::_instance->IsDecided()) {
        button->Interactable = false;
        Attack();
    }
}

// Puts the monster 4.3 units behind the last one at a spacing of 3. Once the count is at -7 or
// lower, it returns to the starting point instead, so the child needn't wait for a long row.
void MonsterMove::IsAlive() {
    auto& game = *MonsterManager::_instance;
    bool areFew = GlobeManager::enemies_count < kFewLeft;
    float x = areFew ? game.GetPostion().x : game.monsters.back()->Position().x + game.spacing + 1.3f;
    object->SetPosition({x, areFew ? object->Position().y : original_y, object->Position().z});
    // Sorted only after the last monster's position has been read, because this one then takes the
    // end of the row.
    game.Sort(object);
    wait_start_move = 1;
    time = 0;
    button->Interactable = true;
}

void MonsterMove::StopMove() {
    start_move = false;
    anim->Play("1", 0);
}
void MonsterMove::ReMove() {
    start_move = true;
    anim->Play("2", 0);
}

void MonsterMove::Touched() {
    auto& game = *MonsterManager::_instance;
    // Tested before anything changes, so a refused tap leaves the monster walking.
    if (!MayShoot() || game.isBan) return;
    if (Get<CourseAction>()) CourseAction::HideGuide();
    StopMove();
    button->Interactable = false;
    game.recept_str = object->name;
    Play(Noise::Click);
    RoleManager::_instance->Shot(WhileHere([this] { HasBeenHit(); }));
}

// Runs after MonsterManager::Dead for the same hit. Taps stay banned until the word has been
// spoken.
void MonsterMove::HasBeenHit() {
    Play(Noise::Boom);
    MonsterManager::_instance->isBan = true;
    EnergyManager::ProxyFace->Charge();
    Start(SayWord());
}
Task<> MonsterMove::SayWord() {
    auto& game = *MonsterManager::_instance;
    // Leaves the blast 0.3 seconds before the voice starts.
    co_await Seconds(kUntilWord);
    auto name = clipId < int(ClipManager::Interface->clips.size()) ? ClipManager::Interface->GetClip(clipId) : nullptr;
    GlobeManager::_instance->PlayAudio(name);
    co_await Seconds(LengthOf(name.Get()));
    game.isBan = false;
    // The exchange makes this clip play once, after the first monster's word.
    if (!std::exchange(game.isFirstMonster, true)) GlobeManager::_instance->PlayAudio(Load<AudioClip>("Audios/Write/common"));
}

// The striking movement starts at 0.8 seconds, while the jump still has 0.2 to go. With a delay of
// 0.4, the pain follows at 1.2 seconds.
Task<> MonsterMove::Strike() {
    auto& game = *MonsterManager::_instance;
    StopMove();
    game.isBan = true;
    anim->Play("2", 0);
    Tween::MoveTo(object, {kStrikePlace.x, kStrikePlace.y, object->Position().z}, kJump);
    word->sortingOrder = kInFront;
    co_await Seconds(kUntilStrike);
    anim->Play("3", 1);
    AttackEffectManager::ProxyFace->SetAnimPosition(object, delay_time);
    co_await Seconds(delay_time);
    // The game may have been decided during the waits, and then no heart is taken.
    if (GlobeManager::_instance->IsDecided()) co_return;
    Play(Noise::Error);
    // Must be set before the heart is taken, since LifeManager reads it there to let this monster
    // go on.
    game.current_attack_monster = WhileHere([this] { Passthrough(); });
    LifeManager::ProxyFace->LoseLifeForAnimVersion([] { GlobeManager::_instance->GameOver(); });
}

// Rises to its old height first; walking, taps and the word's order come back only when that
// movement has ended.
void MonsterMove::Passthrough() {
    Tween::MoveTo(object, {kStrikePlace.x, original_y, object->Position().z}, kJump);
    After(kJump, [this] {
        MonsterManager::_instance->LetAllWalk();
        MonsterManager::_instance->isBan = false;
        word->sortingOrder = word_sortLayer;
    });
}

// ---------- The large one

void BossMove::OnStart() {
    speed = kBossSpeed;
    Vec3 place = object->Position();
    object->SetPosition({MonsterManager::_instance->GetPostion().x, place.y, place.z});
}

// Called once the figure has been built. The boss doesn't move before this, as start_move is false
// until then.
void BossMove::InitBoss() {
    if (auto* area = object->Get<BoxCollider>()) area->Cover(Rect::Around(area->WorldBounds().Center(), kBossSize));
    start_move = true;
    anim->sortingOrder = 2;
    button->Interactable = true;
}

void BossMove::OnTick() {
    if (!start_move) return;
    Vec3 place = object->Position();
    if (place.x > kBossStrikesAt) return object->SetPosition(place - Vec3(speed * kStep, 0));
    // Interactable is tested before Decide, which can succeed only once. A boss with a shot on its
    // way, or still reeling from a hit, waits at the line and leaves the game undecided.
    if (!button->Interactable || !GlobeManager::_instance->Decide()) return;
    button->Interactable = false;
    Attack();
}

// The boss keeps walking while the shot flies, unlike a monster, which stops when tapped.
void BossMove::Touch() {
    if (!MayShoot() || !button->Interactable) return;
    button->Interactable = false;
    MonsterManager::_instance->recept_str = object->name;
    Play(Noise::Click);
    RoleManager::_instance->Shot(WhileHere([this] { HasBeenHit(); }));
}

void BossMove::HasBeenHit() {
    EnergyManager::ProxyFace->Charge();
    // Dead has already counted this hit. If the game is decided by now, the boss doesn't recover,
    // though the bar has still moved on.
    if (GlobeManager::_instance->IsDecided()) return;
    StopMove();
    Play(Noise::Boom);
    anim->Play("2", 1);
    After(0.3, [this] {
        anim->Play("1", 0);
        ReMove();
        button->Interactable = true;
    });
}

// OnTick has already decided the game, so no shot can count any more and the pain leads straight
// to GameOver, whatever hearts are left.
Task<> BossMove::Strike() {
    StopMove();
    MonsterManager::_instance->isBan = true;
    anim->Play("2", 1);
    co_await Seconds(kUntilStrike);
    anim->Play("4", 1);
    AttackEffectManager::ProxyFace->SetAnimPosition(object, 2, delay_time);
    co_await Seconds(delay_time);
    Play(Noise::BossStrike);
    RoleManager::_instance->Injured([] { GlobeManager::_instance->GameOver(); });
}

// ---------- Where it hurts

void AttackEffectManager::SetAnimPosition(SceneObject* attacker, float offset, float delay) {
    Vec3 place = attacker->Position();
    object->SetPosition({place.x - offset, place.y, object->Position().z});
    After(delay, [this] { anim->Play("1", 1); });
}

}  // namespace NatureTalk
