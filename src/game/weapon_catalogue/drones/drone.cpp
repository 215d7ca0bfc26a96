/*
 * Flies a drone out of its dock, from one heading to the next, and lets it shoot at the targets it
 * finds. Scout picks target and heading, EveryFrame flies there, and GetToTarget attacks and plans
 * the next Scout after scout_time. The round goes on until StopRunning clears awake. An attack
 * also raises onAttack, which GunFunnelAnim turns into an animation trigger.
 */
#include "game/weapon_catalogue/drones/drone.h"

#include "game/data/saves/battle_data.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/multiplayer/game_info.h"
#include "game/weapons/volleys.h"

void Gun017Child::WhenCreated() {
    gun_point = Find("gun_point");
    parent_point = object()->Parent();
    weapon = GetInParents<RGWeapon>(true);
    sprite_renderer = Get<SpriteRenderer>();
}

void Gun017Child::WhenStarted() {
    rg_random.SetRandomSeed(RGGameInfo::Inst()->sample_random_seed);
    if (BattleData::data().HasBuff(emBuff::MasterShotgun)) ++multiCount;
    // Degrees between two neighbours in the fan of Attack2. Attack1 fires a single bullet and uses
    // neither this nor multiCount.
    angle = BattleData::data().HasBuff(emBuff::MasterAccurate) ? 20 : 30;
}

void Gun017Child::StartRunning() {
    if (awake) return;
    LeaveDock(true);
    // On the back its weapon may have been mirrored.
    object()->SetLocalScale(1);
    sprite_renderer->SetEnabled(true);
    awake = true;
    Scout();
}

void Gun017Child::StopRunning() {
    if (!awake) return;
    EnterDock();
    sprite_renderer->SetEnabled(false);
    awake = false;
}

void Gun017Child::Scout() {
    // A Scout planned before the drone docked may still arrive, and ends here.
    if (!awake) return;
    FindTarget();
    ChooseHeading([&] { return Vec2{float(rg_random.Range(-2, 2)), float(rg_random.Range(-2, 2))}; });
    this_turn = true;
}

void Gun017Child::FixedRotation() { object()->SetLocalRotation(LookDirection().Angle()); }

void Gun017Child::EveryFrame() {
    if (!awake) return;
    FixedRotation();
    const float left = DistanceLeft();
    // A way back to the parent ends within .2. Otherwise, with no wall between, a drone with a
    // target stops at 2 and attacks, and one without flies no further orders until it is nearer
    // than .5.
    if (find_parent ? left >= .2f : left > 2 || WalledOff()) {
        FlyTo(target_point, speed);
        if (find_parent && SearchIsDue(Time::Delta(), .5f)) Scout();
    } else if (left < .5f || target) {
        Halt();
        // This branch is reached in every frame of the halt, and this_turn lets one through for
        // each Scout.
        if (std::exchange(this_turn, false)) GetToTarget();
    }
}

void Gun017Child::GetToTarget() {
    if (target) {
        if (laser)
            Attack1();
        else
            Attack2();
        onAttack();
    }
    // Planned without a target too, or the drone would stop searching.
    CallLater("Scout", scout_time);
}

void Gun017Child::Attack1() {
    BulletFactory::CreateBullet(GetBulletInfo(), GetDamageInfo());
    RGWeapon::PlaySound(atk_clip);
}

void Gun017Child::Attack2() {
    for (int i = 0; i < multiCount; ++i)
        BulletFactory::CreateBullet(GetBulletInfo().RotateAngle(FanAngle(i, multiCount, float(angle))), GetDamageInfo());
    RGWeapon::PlaySound(atk_clip);
}

BulletInfo Gun017Child::GetBulletInfo() {
    return BulletInfo().SetUp(bullet, sourceObject, bullet_speed, gun_point->Position(), object()->Angle(), camp);
}

DamageInfo Gun017Child::GetDamageInfo() {
    const DamageInfo hit = DamageInfo().SetUp(bullet, atk, critical, 3, camp).SetThrough(can_through);
    return weapon ? weapon->DecorateAdditionLevel(hit) : hit;
}

// Shows each attack of the drone beside it.
class GunFunnelAnim : public Behaviour {
public:
    std::string attackAnimTriggerName;
    Ref<Animator> animator;

    void WhenStarted() override {
        animator = Get<Animator>();
        Get<Gun017Child>()->onAttack.Add(this, &GunFunnelAnim::TriggerAtkAnim);
    }
    void TriggerAtkAnim() { animator->SetTrigger(attackAnimTriggerName); }
};

CLASS(Gun017Child, Behaviour) {
    FIELDS(laser, speed, effect, bullet, atk_clip, atk, bullet_speed, critical, scout_time, multiCount, can_through, camp);
    METHODS(Scout);
    PATHS("gun_point");
}
CLASS(GunFunnelAnim, Behaviour) { FIELDS(attackAnimTriggerName); }
