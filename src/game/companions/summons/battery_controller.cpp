/*
 * Runs a standing gun that aims at the nearest enemy and fires in bursts until its time or its
 * health is up. Scout and RunReflection keep the base's cycle, but ShootReflection starts a burst,
 * StopShooting ends it and only then starts the pause. With intensify, rockets go along with the
 * burst. Every end leads through Dead.
 */
#include "game/companions/summons/battery_controller.h"

#include "game/bullets/bullet_factory.h"
#include "game/characters/controller.h"
#include "game/characters/skin_data.h"
#include "game/companions/pet_hand.h"
#include "game/foundation/lists/game_constants.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/foundation/lists/weapon_kinds.h"
#include "game/run/music_manager.h"

void RGBatteryController::WhenCreated() {
    RGPetController::WhenCreated();
    hand_tf = Find("img/h1");
    hand = hand_tf->Get<PetHand>();
    shadow_lock = Find("shadow_lock")->Get<SpriteRenderer>();
}

void RGBatteryController::WhenStarted() {
    hand->UpdateWeapon();
    if (dead) return;  // one too many, before it stood
    if (BattleData::data().HasBuff(emBuff::ExpertPet)) {
        shoot_time += 1;
        role_attribute->max_hp += 10;
    }
    AddDelegate();
    hand->front_weapon->ChangeAtk(float(additionLevel / 3), emChangeValueType::Add);
    role_attribute->max_hp += additionLevel;
    role_attribute->hp += additionLevel;
    // Its life is limited: at level 5 it has 5 more health and falls by itself after 15 seconds.
    CallLater("Dead", float(additionLevel + 10));
    if (awake) Scout();
}

void RGBatteryController::EveryStep() {
    // The base's step is left out on purpose of standing: no walking, no following and no
    // recovery.
    if (awake && !dead) FixedRotation();
}

void RGBatteryController::Scout() {
    // Doesn't ask state as LookForEnemies does, so it shoots outside a told fight, too.
    TakeNearestEnemy({.radius = 20});
    RunReflection();
}

void RGBatteryController::RunReflection() {
    if (has_target() && can_atk) ShootReflection();
    CallLater("EndCycle", scout_rate);
}

// No pending decision is cancelled: with every burst it becomes more watchful.
void RGBatteryController::EndCycle() {
    move_direction = {};
    Scout();
}

void RGBatteryController::FixedRotation() {
    if (!has_target() || !target_obj) return;
    TurnTowards(target_obj->Position() - Position());
    hand_tf->SetLocalRotation({fixed_angle});
}

void RGBatteryController::ShootReflection() {
    if (can_atk && !shooting) {
        shooting = true;
        can_atk = false;
        rigibody->SetVelocity({});
        hand->SetAttack(true);
        CallLater("StopShooting", shoot_time);
        if (intensify) CreateRocket();
    }
    // Runs a cycle inside the present one; it goes no deeper, as can_atk is false by now. Both
    // book an EndCycle, so after the first burst two chains run, after the second three.
    EndCycle();
}

void RGBatteryController::StopShooting() {
    CancelCalls("StopShooting");
    shooting = false;
    hand->SetAttack(false);
    // Booked at the end of the burst, so two bursts begin at least shoot_time plus atk_cd apart.
    CallLater("TurnToCanAtk", atk_cd);
}

Template RGBatteryController::skin_missile() {
    const Ref<RGController> hero = PartOf<RGController>(master_tf);
    return ForSkin(missiles, hero ? hero->GetSkinIndex() : 0);
}

void RGBatteryController::CreateRocket() {
    if (has_target() && target_obj) {
        FixedRotation();
        const Template rocket = skin_missile();
        // Turns the mirrored angle into one of the world: 45 while facing left becomes 135.
        const float angle = facing() > 0 ? fixed_angle : 180 - fixed_angle;
        BulletFactory::TakeBullet(BulletInfo().SetUp(rocket, master_tf, 12, hand_tf->Position(), angle, camp()),
                                  DamageInfo().SetUp(rocket, additionLevel + 4, 0, 0, camp()));
        RGMusicManager::Inst()->PlayEffect(audio_clip);
    }
    // Repeats each second and ends by itself once the burst is over.
    if (shooting) CallLater("CreateRocket", 1);
}

void RGBatteryController::GetHurt(int hurt) {
    if (dead) return;
    anim->SetTrigger("hit");  // its clip ends the flash
    if (LosesLife(hurt)) Dead();
}

void RGBatteryController::Dead() {
    // Its timer and a last hit both lead here, but only the first counts.
    if (dead) return;
    anim->SetTrigger("dead");
    LieDown();
    // LieDown has cancelled the waiting StopShooting, so the burst has to be ended here.
    shooting = false;
    hand->StopWeapon();
    if (BattleData::data().remainsDestroy()) Destroy(object(), RGGameConst::REMAINS_TIME);
}

CLASS(RGBatteryController, RGPetController) {
    PATHS("img/h1", "shadow_lock");
    FIELDS(intensify, missiles, shoot_time, audio_clip);
    METHODS(StopShooting, CreateRocket, Dead);
    CLIP_EVENTS("HitBack");
}
