/*
 * Runs the child's side of the fight: the throwing figure, its missile, the strength bar and the
 * hearts. A shot carries a callback, which FireManager keeps during the flight; on arrival
 * MonsterManager::Dead runs first and the callback second, and both are skipped once the game is
 * decided. A strike comes in through LifeManager, which shows the figure hurt and then either
 * releases the monster or ends the game. The components find each other through static references
 * set in OnWake, so these can be used from OnStart on.
 */
#include "courses/english/talk/monster_hero.h"

#include "courses/english/talk/monster_walkers.h"
#include "engine/input/input.h"
#include "engine/scene/resources.h"
#include "engine/skeleton/armature_view.h"
#include "engine/system/random.h"

SC_CLASS(NatureTalk::RoleManager, Component, _instance, _animation, boom_anim, shot_animation, last_animation, can_shot, ResetRole)
SC_CLASS(NatureTalk::FireManager, Component, _instance, _animation, loop_anim, speed, original_pos, chase_pos, isActived)
SC_RECORD(NatureTalk::EnergyManager::SkeletonLists, name, folder)
SC_CLASS(NatureTalk::EnergyManager, Component, ProxyFace, anim, current, datas, boss_datas, warning_datas, warning, Charge)
SC_CLASS(NatureTalk::LifeManager, Component, ProxyFace, life, check, current, FullLife)

namespace NatureTalk {
namespace {

using Noise = ClipManager::Noise;

constexpr Vec3 kOutOfSight{-10, 0, 0};
constexpr float kFireAgainstBoss = 20;
constexpr char kBars[] = "Animations/life/", kFigures[] = "Animations/";
constexpr char kBarMark[] = "血";  // the folder of a strength bar is named like that of its figure, with this at the end

void Play(Noise noise) { GlobeManager::_instance->PlayAudio(ClipManager::Interface->Get(noise)); }

void Build(ArmatureView* view, const std::string& folder, const std::string& armature) {
    auto data = Load<SkeletonData>(folder + "/skeleton");
    if (data) view->Build(data, Load<Atlas>(folder + "/texture"), armature);
    else LogError("no figure " + folder);
}

}  // namespace

// ---------- The figure

void RoleManager::ResetRole() {
    _animation->Play("1", 0);
    boom_anim->object->SetPosition(kOutOfSight);
    can_shot = true;
}

void RoleManager::OnFrame() {
    if (Input::KeyWentDown(Key::Space) && MonsterManager::_instance->isBossLevel) MonsterManager::_instance->boss->Need<BossMove>()->Touch();
}

// The figure's movements and the missile's flight run side by side and may end in either order, so
// callers check both can_shot and FireManager::isActived before the next shot.
Task<> RoleManager::Throw(Action result) {
    auto play = [this](int movement) {
        _animation->Play(std::to_string(movement), 1);
        return Seconds(_animation->Duration());
    };
    // Cleared before the first wait, so a second tap during the aiming movement finds it false.
    can_shot = false;
    co_await play(2);
    Play(Noise::Shot);
    auto& fire = *FireManager::_instance;
    boom_anim->object->SetPosition(fire.original_pos);
    boom_anim->Play("1", 1);
    fire.Actived(std::move(result));
    co_await play(shot_animation);
    co_await play(last_animation);
    ResetRole();
}

// With standsAgain false, the figure stays in its last movement, as after a won or lost game. The
// sender may be empty.
Task<> RoleManager::PlayThen(std::string movement, bool standsAgain, Action sender) {
    _animation->Play(movement, 1);
    co_await Seconds(_animation->Duration());
    if (standsAgain) _animation->Play("1", 0);
    if (sender) sender();
}

// ---------- What it throws

void FireManager::OnWake() {
    _instance = this;
    original_pos = object->Position();
    Park();
}
void FireManager::Park() { object->SetPosition(kOutOfSight); }

// Without a target nothing flies and the result is dropped; Throw still finishes and lets the
// child shoot again.
void FireManager::Actived(Action result) {
    auto* target = MonsterManager::_instance->Accept();
    if (!target) return;
    object->SetPosition(original_pos);
    chase_pos = target->Position();
    results = std::move(result);
    isActived = true;
    _animation->Play(std::to_string(loop_anim), 0);
}

void FireManager::OnTick() {
    if (!isActived) return;
    constexpr float kBeforeTarget = 0.4f;
    // The missile stops 0.4 units to the left of the target's stored position. At a speed of 10 it
    // covers 0.1 units a tick, and 0.2 at the boss's 20.
    Vec2 place = object->Position(), way = Vec2(chase_pos) - Vec2(kBeforeTarget, 0) - place;
    float step = speed / 100, left = way.Length();
    if (left > step) return object->SetPosition(Vec3(place + way * (step / left), object->Position().z));
    isActived = false;
    Park();
    // Emptied before anything is called, so the missile holds no old callback if one of the calls
    // starts another shot.
    auto tell = std::exchange(results, {});
    if (GlobeManager::_instance->IsDecided()) return;
    MonsterManager::_instance->Dead();
    if (tell) tell();
}

// ---------- The bar

void EnergyManager::OnStart() {
    object->SetPosition(object->Position() + Vec3(GlobeManager::_instance->GetOffset(), 0));
    // At least one bar must be set in the scene, since at() throws on an empty list.
    auto& chosen = datas.at(size_t(Random::Int(0, int(datas.size()))));
    Build(anim, kBars + chosen.folder, chosen.name);
    anim->Play(std::to_string(current), 1);
}

// Counts first and then plays: the bar starts at 1, so the first hit plays "2" and the tenth "11".
void EnergyManager::Charge() { anim->Play(std::to_string(++current), 1); }

Task<> EnergyManager::Warn() {
    Play(Noise::Warning);
    auto* sign = warning->GetOrAdd<ArmatureView>();
    Build(sign, kFigures + warning_datas.folder, warning_datas.name);
    sign->sortingOrder = 10;
    anim->object->SetActive(false);
    for (auto* movement : {"1", "2", "3"}) {
        sign->Play(movement, 1);
        co_await Seconds(sign->Duration());
    }
    Destroy(warning);
}

// The boss starts to walk only at the end, in InitBoss, when the warning is over and both bar and
// figure are built. The bar goes back to step 1 to count the hits.
Task<> EnergyManager::BringBoss() {
    FireManager::_instance->speed = kFireAgainstBoss;
    co_await Warn();
    anim->object->SetActive(true);
    Build(anim, kBars + boss_datas.folder, boss_datas.name);
    current = 1;
    anim->Play("1", 1);
    auto* boss = MonsterManager::_instance->boss->Need<BossMove>();
    // Cuts the folder name at the mark. Without the mark, find gives npos and the whole name is
    // used.
    Build(boss->anim, kFigures + boss_datas.folder.substr(0, boss_datas.folder.find(kBarMark)), boss_datas.name);
    boss->anim->Play("1", 0);
    boss->InitBoss();
}

// ---------- Hearts

void LifeManager::OnStart() {
    object->SetPosition(object->Position() + Vec3(1 - GlobeManager::_instance->GetOffset(), 0));
    for (auto& heart : life) heart->object->SetActive(false);
    FullLife();
}

// Hearts appear a tenth of a second apart. Those still marked in check don't play their entrance
// again, so a refill animates just the lost ones.
void LifeManager::FullLife() {
    current = int(life.size()) - 1;
    check.resize(life.size());
    for (size_t i = 0; i < life.size(); ++i)
        After(0.1 * double(i), [this, i] {
            life[i]->object->SetActive(true);
            if (check[i]) return;
            check[i] = true;
            life[i]->Play("2", 1);
        });
}

void LifeManager::LoseLifeForAnimVersion(Action sender) {
    if (current < 0) return;
    check[size_t(current)] = false;
    // Hearts go from the last to the first: of three, index 2 breaks first, and current is -1
    // after the third.
    auto heart = life[size_t(current--)];
    Start(Break(heart));
    if (current >= 0) return RoleManager::_instance->Injured(MonsterManager::_instance->current_attack_monster);
    if (!GlobeManager::_instance->Decide()) return;
    // The last strike doesn't release the monster; the figure is hurt, then loses, and only then
    // the sender runs.
    RoleManager::_instance->Injured([sender = std::move(sender)] { RoleManager::_instance->Lose(sender); });
}
Task<> LifeManager::Break(Ref<ArmatureView> heart) {
    heart->Play("1", 1);
    co_await Seconds(heart->Duration());
    heart->object->SetActive(false);
}

}  // namespace NatureTalk
