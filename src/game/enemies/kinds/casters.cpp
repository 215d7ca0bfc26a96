// Enemies whose attacks unfold over time. They stand still for them, and attack whether they see somebody or not.
#include "game/bullets/bullet_factory.h"
#include "game/enemies/basic_enemies.h"
#include "game/enemies/volley.h"

class EnemyCaster : public EnemyWithRemains {
public:
    int damage = 3;
    Sound atk1_cilp;
    Template bullet01;

    void RunReflection() override {
        Chase({.path = ChaseRule::straight, .attack_tenths = 5, .attacks_blindly = true, .before_attack = ChaseRule::at_once});
    }
    void FixedRotation() override { TurnAndAim(AimAt()); }

protected:
    void BeginCast() {
        StartCooldown();
        SetMoveDirection({});
        SetTapAtk();
        anim->SetTrigger("atk_1");
    }
};

// Five pairs of shots that close in on its aim like a pair of compasses, then a fast one along it that passes through.
class EnemyAI11 : public EnemyCaster {
public:
    Template bullet02;  // the last shot
    int atk_count = 0;  // pairs still to come

    void ShootReflection() override;
    void OnAtk();  // by its clip for the first pair, then by itself
};

void EnemyAI11::ShootReflection() {
    if (!CanAct()) return EndCycle();
    atk_count = 5;
    BeginCast();
    weapon_lock_target = false;
}

void EnemyAI11::OnAtk() {
    const float aim = Mirrored(hand_tf->Angle(), facing);
    if (atk_count > 0) {
        FirePair(object(), bullet01, hand_tf->Position(), {.angle = aim, .step = float(atk_count * 30), .damage = damage - 1, .speed = 6});
        --atk_count;
        if (!dead) CallLater("OnAtk", .15f);
    } else {
        FireOne(object(), bullet02, hand_tf->Position(), {.angle = aim, .damage = damage, .speed = 12, .through = true});
        weapon_lock_target = true;
        EndCycle();
    }
    PlaySound(atk1_cilp);
}

// Calls a fireball down somewhere near its target. What happens there is the fireball's own business.
class EnemyAI12 : public EnemyCaster {
public:
    Ref<Particles> particle;  // rise from it as it casts

    void WhenCreated() override;
    void ShootReflection() override {
        if (CanAct())
            AttackCommand(0);
        else
            EndCycle();
    }
    void StartAttack(int) override { BeginCast(); }
    void OnAtk();
    void CreateFireBall();
};

void EnemyAI12::WhenCreated() {
    EnemyCaster::WhenCreated();
    particle = Find("img/effect")->Get<Particles>();
}

void EnemyAI12::OnAtk() {
    particle->Play();
    CallLater("CreateFireBall", .5f);
    PlaySound(atk1_cilp);
    EndCycle();
}

void EnemyAI12::CreateFireBall() {
    constexpr float scatter = 4;
    const Ref<Object> fireball = BulletFactory::TakeBullet(BulletInfo().SetUp(bullet01, object(), 0, Position(), 0, camp()),
                                                           DamageInfo().SetBullet(bullet01).SetDamage(10).SetRepel(2).SetCamp(camp()));
    const float x = rg_random.Range(-scatter, scatter), y = rg_random.Range(-scatter, scatter);
    fireball->SetPosition((target_obj ? target_obj->Position() : Position()) + Vec2{x, y});
}

CLASS(EnemyCaster, EnemyWithRemains) {
    FIELDS(damage, atk1_cilp, bullet01);
    PATHS("img/body");
}
CLASS(EnemyAI11, EnemyCaster) {
    FIELDS(bullet02);
    METHODS(OnAtk);
    PATHS("img/h1");
    CLIP_EVENTS("OnAtk");
}
CLASS(EnemyAI12, EnemyCaster) {
    METHODS(OnAtk, CreateFireBall);
    PATHS("img/effect");
    CLIP_EVENTS("OnAtk");
}
