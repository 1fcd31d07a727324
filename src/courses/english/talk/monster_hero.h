#pragma once
#include "courses/english/talk/monster_game.h"

// The child's side of the monster game.
namespace NatureTalk {

class RoleManager : public Component {
public:
    static inline Ref<RoleManager> _instance;
    Ref<ArmatureView> _animation;  // "1" stands, "2" aims, "5" is hurt, "6" has lost, "7" has won
    Ref<ArmatureView> boom_anim;   // where a shot leaves
    int shot_animation = 1, last_animation = 1;
    bool can_shot = true;  // no shot is under way

    void Shot(Action result) { Start(Throw(std::move(result))); }  // `result` runs when the shot hits
    void ResetRole();
    void Injured(Action sender) { Start(PlayThen("5", true, std::move(sender))); }
    void Lose(Action sender) { Start(PlayThen("6", false, std::move(sender))); }
    void win(Action sender) { Start(PlayThen("7", false, std::move(sender))); }

    void OnWake() override { _instance = this; }
    void OnStart() override { ResetRole(); }
    void OnFrame() override;

private:
    Task<> Throw(Action result);
    Task<> PlayThen(std::string movement, bool standsAgain, Action sender);
};

// Flies to the place where the target was when the shot left.
class FireManager : public Component {
public:
    static inline Ref<FireManager> _instance;
    Ref<ArmatureView> _animation;
    int loop_anim = 1;
    float speed = 10;  // hundredths of a unit a tick
    Vec3 original_pos, chase_pos;
    bool isActived = false;  // in flight

    void Actived(Action result);

    void OnWake() override;
    void OnTick() override;

private:
    void Park();
    Action results;
};

// The bar fills up with each monster, and then shows the strength of the boss.
class EnergyManager : public Component {
public:
    struct SkeletonLists {
        std::string name, folder;  // of an armature, below Animations/life/ or Animations/
    };
    static inline Ref<EnergyManager> ProxyFace;
    Ref<ArmatureView> anim;
    int current = 1;  // step of the bar, from 1 to 11
    std::vector<SkeletonLists> datas;  // one of them is picked at random
    SkeletonLists boss_datas, warning_datas;  // the boss's own figure lies in the folder named like that of its bar, without the ending
    Ref<SceneObject> warning;

    void Charge();
    void ShowBoss() { Start(BringBoss()); }

    void OnWake() override { ProxyFace = this; }
    void OnStart() override;

private:
    SC_PRIVATE;
    Task<> Warn();
    Task<> BringBoss();
};

class LifeManager : public Component {
public:
    static inline Ref<LifeManager> ProxyFace;
    std::vector<Ref<ArmatureView>> life;
    std::vector<bool> check;  // which hearts are shown
    int current = 0;  // the heart that the next strike takes

    void FullLife();
    void LoseLifeForAnimVersion(Action sender);  // `sender` runs after the last heart

    void OnWake() override { ProxyFace = this; }
    void OnStart() override;

private:
    Task<> Break(Ref<ArmatureView> heart);
};

}  // namespace NatureTalk
