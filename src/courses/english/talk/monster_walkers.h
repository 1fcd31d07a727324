#pragma once
#include "courses/english/talk/monster_game.h"
#include "engine/gfx/sprite_view.h"
#include "ui/buttons/rayer_button.h"

namespace NatureTalk {

// Walks from the right to the child's figure, strikes it, walks on and comes back from the right.
class MonsterMove : public Component {
public:
    float speed = 1;           // in fiftieths of a unit a tick
    int move_anim = 2;         // movement in which it walks in
    float delay_time = 0.4f;   // seconds from the strike until it hurts
    bool awake_start_move = true;
    bool start_move = false;
    float wait_start_move = 0;  // seconds that it stands before it walks
    Ref<ArmatureView> anim;
    Ref<SpriteView> word;
    Ref<RayerButton> button;
    int id = 0;  // place in the row at the start
    int clipId = 0;
    float original_y = 0;

    void Touched();
    void StopMove();
    void ReMove();
    void Attack() { Start(Strike()); }
    void Passthrough();
    void IsAlive();  // comes in again from the right
    void Show(int word);

    void OnStart() override;
    void OnTick() override;

private:
    SC_PRIVATE;
    void TakePlace();
    void HasBeenHit();
    Task<> SayWord();
    Task<> Strike();
    float time = 0;  // seconds that it has stood
    int word_sortLayer = 0;
};

// The large monster at the end. Its figure is built when it appears.
class BossMove : public Component {
public:
    bool start_move = false;
    float speed = 1;  // fixed: what the scene sets is ignored
    float delay_time = 0.4f;
    Ref<RayerButton> button;
    Ref<ArmatureView> anim;

    void Touch();
    void InitBoss();
    void StopMove() { start_move = false; }
    void ReMove() { start_move = true; }
    void Attack() { Start(Strike()); }

    void OnStart() override;
    void OnTick() override;

private:
    SC_PRIVATE;
    void HasBeenHit();
    Task<> Strike();
};

class AttackEffectManager : public Component {
public:
    static inline Ref<AttackEffectManager> ProxyFace;
    Ref<ArmatureView> anim;

    void SetAnimPosition(SceneObject* attacker, float delay) { SetAnimPosition(attacker, 1, delay); }
    void SetAnimPosition(SceneObject* attacker, float offset, float delay);  // `offset` units to the left of the attacker

    void OnWake() override { ProxyFace = this; }
};

}  // namespace NatureTalk
