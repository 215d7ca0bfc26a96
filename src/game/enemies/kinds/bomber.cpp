#include "game/bullets/bomb.h"
#include "game/enemies/enemy_controller.h"

// Carries a bomb, two if it is an elite. It lights them when a hero comes near or when it falls, and runs at its target with them.
class EnemyAI13 : public RGEController {
public:
    bool boom_light = false;
    Ref<BulletBoom> boom, secondBoom;

    void WhenCreated() override;
    void Scout() override;
    void RunReflection() override;
    void FixedRotation() override { TurnAndAim(AimAt()); }
    void ChildDead() override { LightBombs(); }
    void TriggerEnter(Ref<Collider> other) override;

private:
    void LightBombs();
};

void EnemyAI13::WhenCreated() {
    RGEController::WhenCreated();
    boom = Find("img/bullet_boom/b")->Get<BulletBoom>();
    if (const Ref<Object> second = intensive ? Find("img/bullet_boom_2/b") : Ref<Object>()) secondBoom = second->Get<BulletBoom>();
}

// It smells heroes through walls, and no stun holds it for longer than a cycle.
void EnemyAI13::Scout() {
    FindNearestHero(6, LayerMask());
    if (target_obj)
        LightBombs();
    else
        target_obj = defaultTarget();
    RunReflection();
}

void EnemyAI13::RunReflection() {
    if (can_hit) SetOff(target_obj ? ChooseWay({.path = ChaseRule::straight}) : RandomWay());
    CallLater("EndCycle", scout_rate);
}

void EnemyAI13::LightBombs() {
    if (boom_light) return;
    boom_light = true;
    enemyTag = enemyTag | emEnemyTag::CannotCopy;
    for (const Ref<BulletBoom>& bomb : {boom, secondBoom})
        if (bomb) bomb->StartBoom();
    object()->Send("Cry");
}

// It stops at its victim; anything else that touches it only puts it off for a while.
void EnemyAI13::TriggerEnter(Ref<Collider> other) {
    if (!can_hit) return;
    if (other->Tag() == "Body_P" || other->Tag() == "Pet") {
        anim->SetBool("run", false);
        SetMoveDirection({});
    }
    can_hit = false;
    CallLater("TurnCanHit", 1.5f);
}

CLASS(EnemyAI13, RGEController) { PATHS("img/body", "img/bullet_boom/b"); }
