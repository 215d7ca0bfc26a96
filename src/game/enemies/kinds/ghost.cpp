#include "game/enemies/enemy_weapon.h"

// Appears, attacks once and fades; while it is faded nothing hits it. The clips that show it coming and going carry its cycle on.
class EnemyAIGhost : public RGEController {
public:
    bool need_tap = true;               // it winds up before it attacks
    Ref<Particles> intensive_particle;  // an elite's sparks, which would give it away
    bool attacked = false;              // since it last appeared

    void WhenCreated() override;
    void EveryStep() override { WalkOrLieStill(!dead && !kinematic); }
    void ProcessEnemyTag() override {}
    void RunReflection() override;
    void ShootReflection() override;
    void FollowDefault() override;
    void FixedRotation() override { TurnAndAim(AimAt(), !shooting); }
    void ChildDead() override;

    bool fade() const { return anim->GetBool("fade"); }
    void SetFade(bool faded);
    void Attack();
    void Fade() { SetFade(true); }
    void InAtkOut();  // it has vanished
    void IntAtkIn();  // it has appeared

private:
    void WindUp(float seconds);
};

void EnemyAIGhost::WhenCreated() {
    RGEController::WhenCreated();
    if (const Ref<Object> sparks = intensive ? Find("intensive") : Ref<Object>()) intensive_particle = sparks->Get<Particles>();
}

void EnemyAIGhost::SetFade(bool faded) {
    if (!dead) anim->SetBool("fade", faded);
}

void EnemyAIGhost::RunReflection() {
    if (dead) return;
    if (!target_obj && fade()) return SetFade(false);
    SetMoveDirection(target_obj ? ChooseWay({}) : RandomWay());
    anim->SetBool("run", true);
    if (target_obj && can_shoot)
        ShootReflection();
    else
        CallLater("EndCycle", target_obj ? scout_rate : PartOfCycle());
}

void EnemyAIGhost::ShootReflection() {
    if (!CanAct() || !can_shoot)
        EndCycle();
    else if (shooting)
        CallLater("EndCycle", scout_rate);  // at once, the next cycle would come straight back here
    else if (fade())
        SetFade(false);
    else if (attacked)
        SetFade(true);
    else
        WindUp(scout_rate * .5f);
}

// Where it goes it is seen: faded, nothing could hit it there, not even the place itself.
void EnemyAIGhost::FollowDefault() {
    if (fade()) return SetFade(false);
    RGEController::FollowDefault();
}

void EnemyAIGhost::WindUp(float seconds) {
    if (need_tap) SetTapAtk();
    CallLater("Attack", seconds);
}

void EnemyAIGhost::Attack() {
    attacked = true;
    hand->SetAttackTrigger();
    StartCooldown();
    CallLater("Fade", scout_rate);
}

void EnemyAIGhost::InAtkOut() {
    Get<Collider>()->SetEnabled(false);
    if (!awake) return;
    can_shoot = false;
    CallLater("TurnCanShoot", 2);
    EndCycle();
    if (intensive_particle) intensive_particle->object()->SetActive(false);
}

void EnemyAIGhost::IntAtkIn() {
    attacked = false;
    if (!dead) Get<Collider>()->SetEnabled(true);
    if (!awake) return;
    const bool passes = !target_obj && defaultTarget();  // on its way, with nobody to strike at
    if (!can_shoot || !CanAct() || passes) return EndCycle();
    if (intensive_particle) intensive_particle->object()->SetActive(true);
    WindUp(scout_rate * .75f);
}

// Body and hand stay; whatever else floated around it goes.
void EnemyAIGhost::ChildDead() {
    const Ref<Object> picture = Find("img");
    for (int i = picture->ChildCount() - 1; i >= 2; --i) Destroy(picture->Child(i));
}

CLASS(EnemyAIGhost, RGEController) {
    FIELDS(need_tap);
    METHODS(Attack, Fade, InAtkOut, IntAtkIn);
    PATHS("img/body", "img/h1");
    CLIP_EVENTS("InAtkOut", "IntAtkIn");
}
