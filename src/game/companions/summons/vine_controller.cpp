/*
 * Runs a rooted plant that shoots with a weapon of its own and withers after eight seconds.
 * WhenCreated finds the hand and weapon, which SetMaster and SetAdditionLevel need, so both must
 * come after it. Then Scout aims and RunReflection starts the attack animation, whose clip event
 * calls Atk to fire. Wounds and the timer both end in Dead, which cleans up and may leave gas
 * behind.
 */
#include "game/companions/summons/vine_controller.h"

#include "game/bullets/hits.h"
#include "game/characters/heroes/druid.h"
#include "game/companions/pet_hand.h"
#include "game/effects/blasts/clouds.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/foundation/lists/weapon_kinds.h"
#include "game/run/music_manager.h"

void VineController::WhenCreated() {
    RGPetController::WhenCreated();
    hand = Find("img/h1")->Get<PetHand>();
    hand->front_weapon = hand->Carried();  // the druid arms it before it starts
}

void VineController::SetMaster(Ref<Object> master) {
    master_tf = master;
    hand->SetWeaponController(PartOf<RGController>(master));
    c12_ctrl = PartOf<C12Controller>(master);
}

void VineController::SetAdditionLevel(int level) {
    // The maximum grows first and the health is then filled to it: level 3 adds 6.
    role_attribute->hp = role_attribute->max_hp += 2 * level;
    // The halving is in whole numbers, so levels 2 and 3 both add 1 to the attack and level 1 adds
    // nothing.
    hand->front_weapon->ChangeAtk(float(level / 2), emChangeValueType::Add);
}

void VineController::WhenStarted() {
    if (!hand->front_weapon->controller) hand->UpdateWeapon();  // no hero grew it
    if (BattleData::data().HasBuff(emBuff::ExpertPet)) role_attribute->max_hp += 5;
    // Filled again here, after the last change to the maximum.
    role_attribute->hp = role_attribute->max_hp;
    AddDelegate();
    if (awake) Scout();
    CallLater("Passaway", 8);
    if (c12_ctrl && c12_ctrl->is_master()) WearMasterLook();
}

void VineController::WearMasterLook() {
    master_skin_idx = Random::Range(0, 10) >= 5 ? 1 : 0;
    for (int look : {0, 1})
        if (const Ref<Object> bloom = body_render->object()->Child(look)) bloom->SetActive(look == master_skin_idx);
    // With a list too short for the look, the weapon keeps its own bullet.
    if (master_skin_idx < int(master_skin_bullets.size()))
        hand->front_weapon->bulletsInfo.at(0).bulletProto = master_skin_bullets[master_skin_idx];
}

void VineController::Scout() {
    // The master stands in as the target until TakeNearestEnemy puts an enemy there, so that there
    // is somebody to turn to.
    target_obj = master_tf;
    TakeNearestEnemy();
    FixedRotation();
    RunReflection();
}

void VineController::RunReflection() {
    if (has_target() && can_atk) StartAttack("atk_nowarning");
    CallLater("EndCycle", scout_rate);
}

void VineController::FixedRotation() {
    RGPetController::FixedRotation();
    // Giving the picture the object's own scale cancels the mirroring: -1 on both makes 1.
    if (c12_ctrl && lock_facing) body_render->object()->SetLocalScale(object()->LocalScale());
}

void VineController::Atk() {
    if (!dead) hand->SetAttackTrigger();
}

void VineController::GetHurt(int hurt) {
    if (!awake || dead) return;
    role_attribute->hp -= hurt;
    body_render->material = hit_material();
    ShowHurt(hurt);
    if (role_attribute->hp < 1) {
        role_attribute->hp = 0;
        friction = .95f;
        Dead({}, false);
    }
    // This comes after Dead, whose CancelCalls would drop it.
    CallLater("HitBack", .05f);
}
void VineController::HitBack() { body_render->material = sample_material(); }

void VineController::ShowDeadAnimation() {
    if (anim) anim->SetTrigger("dead");
}

void VineController::Dead(Ref<Object> source, bool) {
    if (dead) return;
    // Set before the clean-up, so a second call, such as the timer's after a fatal wound, does
    // nothing.
    dead = true;
    SetTouchable(false);
    ShowDeadAnimation();
    ReSetAtk();
    RemoveDelegate();
    // Drops the waiting EndCycle and Passaway. It must stay ahead of ChildDead, whose own delayed
    // call would be lost otherwise.
    CancelCalls();
    if (destory_on_dead) Destroy(object(), 4);
    BuffDestroy();
    // Called directly, since a waiting HitBack has just been cancelled and the body would keep the
    // hit material.
    HitBack();
    body_render->SetSortingLayer(dead_sorting_layer_name);
    if (const Ref<RGController> hero = PartOf<RGController>(source)) hero->KillSomeOne();
    RGMusicManager::Inst()->PlayEffect(clip_dead);
    ChildDead();
}

void VineController::ChildDead() {
    // One second is well within the four that Dead leaves before the object goes.
    if (dead_object && strength) CallLater("CreateDeadObject", 1);
}

void VineController::CreateDeadObject() { Hits::Leave(dead_object, Position(), master_tf)->Get<BulletGas>()->hit_player = false; }

CLASS(VineController, RGPetController) {
    PATHS("img/h1");
    FIELDS(clip_dead, dead_object, destory_on_dead, dead_sorting_layer_name, strength, lock_facing, master_skin_bullets);
    METHODS(Atk, Passaway, CreateDeadObject, HitBack, OnSkinChanged);
    CLIP_EVENTS("Atk");
}
