/*
 * Fires the weapons that hang below a mount's hand. A continuous hand passes the button on to its
 * weapons; another one sets a flag on its animator, and Attack fires the weapons together or in
 * turn. Energy is compared with the cost before firing, but not taken here. Weapons are collected
 * at creation, in the order of the children, and those with a listener are counted, so that the
 * hand reports a start or a finish once for all of them.
 */
#include "game/companions/mounts/multi_hand.h"

#include <algorithm>

#include "game/characters/controller.h"
#include "game/companions/companion_ways.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/run/game_util.h"
#include "game/weapon_catalogue/drones/drone_gun.h"
#include "game/weapons/weapon_state_listener.h"

void MultiHand::WhenCreated() {
    RGBaseHand::WhenCreated();
    if (!continuous) {
        // The factors multiply, so both together leave the speed as it was. Continuous hands
        // aren't affected.
        if (GameUtil::HasFactor(emBattleFactor::FastShooter)) weaponSpeed *= 2;
        if (GameUtil::HasFactor(emBattleFactor::SlowShooter)) weaponSpeed *= .5f;
        ani = Get<Animator>();
        if (ani) ani->speed = weaponSpeed;
    }
    for (int i = 0; i < object()->ChildCount(); ++i) {
        // Each direct child must hold a weapon, and the first one becomes `front_weapon`.
        const Ref<RGWeapon> weapon = object()->Child(i)->GetInChildren<RGWeapon>(true);
        weapons.push_back(weapon);
        const Ref<WeaponStateListener> listener = weapon->Get<WeaponStateListener>();
        if (!listener) continue;
        ++stateListenerCount;
        listener->onWeaponAttackStart.Add(this, &MultiHand::OnWeaponAttackStart);
        listener->onWeaponAttackFinished.Add(this, &MultiHand::OnWeaponAttackFinished);
    }
    if (!weapons.empty()) front_weapon = weapons[0];
}

void MultiHand::SetController(Ref<RGController> holder) {
    controller = holder;
    for (const Ref<RGWeapon>& weapon : weapons) weapon->SetController(holder);
}

// Weapons that take turns are priced by the first one. For a volley the costs are added up once,
// -1 meaning not yet: 2 and 3 make 5. A cost that changes later isn't noticed.
int MultiHand::GetConsume() {
    if (!allShoot) return weapons.at(0)->consume;
    if (_consume == -1) {
        _consume = 0;
        for (const Ref<RGWeapon>& weapon : weapons) _consume += weapon->consume;
    }
    return _consume;
}

bool MultiHand::CheckEnergyEnough() {
    const int energy = controller->attribute()->energy();
    // The second test matters when weapons take turns: with costs of 2 and 4 and an energy of 3
    // the first test passes, but the second weapon couldn't be paid.
    return energy >= GetConsume() && std::ranges::all_of(weapons, [&](const Ref<RGWeapon>& weapon) { return energy >= weapon->consume; });
}

bool MultiHand::PaysOrSaysNo() {
    if (CheckEnergyEnough()) return true;
    SayAbove(controller->object(), "...", 1);
    return false;
}

void MultiHand::SetAttack(bool isAttack) {
    if (continuous) {
        // Only a start is refused, and `IsAttacking` then stays as it was; a release always
        // reaches the weapons. Hands that aren't continuous are tested in Attack instead, at each
        // shot.
        if (isAttack && !PaysOrSaysNo()) return;
        for (const Ref<RGWeapon>& weapon : weapons) weapon->SetAttack(isAttack, true);
    } else if (ani)
        ani->SetBool("atk_b", isAttack);
    IsAttacking = isAttack;
}

bool MultiHand::AwaitsPress() {
    if (!front_weapon) return false;
    const bool pays = CheckEnergyEnough();
    // A continuous weapon that has stopped for lack of energy leaves the flag set. Clearing it
    // lets the held key count as a new press once there is energy again.
    if (continuous && !pays && !front_weapon->atk_b()) IsAttacking = false;
    return !IsAttacking && pays && front_weapon->TakesHeldKey();
}

void MultiHand::Attack() {
    if (!PaysOrSaysNo()) return;
    if (allShoot) {
        for (const Ref<RGWeapon>& weapon : weapons) Fire(*weapon);
        return;
    }
    // The index is wrapped before use, so two weapons fire as 0, 1, 0.
    if (shootIndex >= int(weapons.size())) shootIndex = 0;
    Fire(*weapons[shootIndex++]);
}

void MultiHand::Fire(RGWeapon& weapon) {
    if (playAni)
        weapon.SetPetAttackTrigger(false);
    else
        weapon.object()->Send("Attack");
}

void MultiHand::OnEnergyRunout() {
    for (const Ref<RGWeapon>& weapon : weapons) weapon->SetAttack(false, true);
}

void MultiHand::StopWeapons() {
    for (const Ref<RGWeapon>& weapon : weapons) weapon->StopWeapon();
    // A stopped attack may never report its end. A count left halfway would make the next report
    // come too early.
    attackStartCount = attackFinishedCount = 0;
}

void MultiHand::SetAngle(float angle) {
    if (!needLock) return;
    // Each child turns by itself within the limit: with a `max_angle` of 30, an angle of 45
    // becomes 30.
    for (int i = 0; i < object()->ChildCount(); ++i)
        object()->Child(i)->SetLocalRotation({Clamp(angle, float(-max_angle), float(max_angle))});
}

void MultiHand::SetSpriteRenderer(bool shown) {
    // Collected at the first call and kept, so pictures added later aren't switched. Some may be
    // gone by now, hence the test below.
    if (spriteRenderers.empty()) {
        spriteRenderers = object()->GetAllInChildren<SpriteRenderer>(true);
        // A muzzle's flash is its clip's to show.
        std::erase_if(spriteRenderers, [](const Ref<SpriteRenderer>& part) { return part->Name() == "gun_point"; });
    }
    for (const Ref<SpriteRenderer>& part : spriteRenderers)
        if (part) part->SetEnabled(shown);
}

void MultiHand::OnWeaponAttackStart() {
    // With two listeners the first call only counts; the second resets the count and reports.
    if (++attackStartCount < stateListenerCount) return;
    attackStartCount = 0;
    onWeaponAttackStart();
}
void MultiHand::OnWeaponAttackFinished() {
    if (++attackFinishedCount < stateListenerCount) return;
    attackFinishedCount = 0;
    onWeaponAttackFinished();
}

// Passive weapons start here, when the mount is taken over, and not by the attack button. Drones
// have their own pair of calls for this, which InActivate reverses.
void MultiHandPassive::Activate() {
    for (const Ref<RGWeapon>& weapon : weapons) {
        const Ref<Gun017> drone = weapon->Get<Gun017>();
        if (drone)
            drone->HideSelfManually();
        else
            weapon->StartUseWeapon();
    }
}
void MultiHandPassive::InActivate() {
    for (const Ref<RGWeapon>& weapon : weapons) {
        const Ref<Gun017> drone = weapon->Get<Gun017>();
        if (drone)
            drone->ShowSelfManually();
        else
            weapon->StopWeapon();
    }
}

CLASS(MultiHand, RGBaseHand) {
    FIELDS(max_angle, allShoot, playAni, needLock, continuous, autoUse, autoSwitch, weaponSpeed);
    METHODS(Attack);
}
CLASS(MultiHandPassive, MultiHand) {}
