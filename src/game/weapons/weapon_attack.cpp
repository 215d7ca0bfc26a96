// How a press becomes bullets.
#include "game/bullets/muzzle.h"
#include "game/characters/controller.h"
#include "game/data/saves/player_save_data.h"
#include "game/foundation/language/script_localization.h"
#include "game/run/music_manager.h"
#include "game/weapons/hand.h"

void RGWeapon::SetAtkB(bool value) {
    if (anim) anim->SetBool("atk_b", value);
}
bool RGWeapon::atk_b() { return anim && anim->GetBool("atk_b"); }

void RGWeapon::SetAttack(bool down, bool manual) {
    if (!controller) return;
    const bool affordable = Affordable(), active = activate, meant = down || attackPressed;
    // Whatever blocks the weapon, a key that was let go is no longer held.
    if (!down)
        AttackKeyUp(manual);
    else if (active && affordable)
        AttackKeyDown(manual);
    if (!meant) return;  // that press was at a thing, which has answered it
    if (!affordable)
        EnergyWarn();
    else if (!active)
        Refuse();
}

void RGWeapon::AttackKeyDown(bool manual) {
    if (!atk_b()) AttackStart();
    if (manual) attackPressed = true;
}

void RGWeapon::AttackKeyUp(bool manual) {
    if (manual) attackPressed = false;
    if (!atk_b() || (manual && _autoAttack())) return;
    AttackStop();
    ResetAttackCount();
}

void RGWeapon::AttackStart() {
    if (!hasAddSpeed && controller) {
        controller->attribute()->speed_rate += atk_move_speed;
        hasAddSpeed = true;
    }
    SetAtkB(true);
}

void RGWeapon::AttackStop() {
    if (hasAddSpeed && controller) controller->attribute()->speed_rate -= atk_move_speed;
    hasAddSpeed = false;
    SetAtkB(false);
    // What ends by itself takes a key that is still down once more: in the hand that holds it, or through the one that a mount lent it to.
    const Ref<RGController> hero = Hero();
    const Ref<RGHand> holds = hero && hero->mount ? hero->hand : GetInParents<RGHand>(true);
    if (holds) holds->press_taken = false;
}

void RGWeapon::TurnActivate() {
    activate = true;
    if (_autoAttack())
        SetAttack(true, false);
    else if (attackPressed)
        SetAttack(true, true);
}

// Attacks that nobody presses for: a skill, a drone.

void RGWeapon::SetAutoAttack(float speedFactor, float duration, std::string tag) {
    if (controller) controller->StartRoutine(AttackingByItself(speedFactor, duration, tag));
}

Routine RGWeapon::AttackingByItself(float speedFactor, float duration, std::string tag) {
    if (std::find(_autoAttackTags.begin(), _autoAttackTags.end(), tag) == _autoAttackTags.end()) _autoAttackTags.push_back(tag);
    if (speedFactor != 1) {
        _speedFactor *= speedFactor;
        ResetWeaponSpeed();
    }
    SetAttack(true, false);
    while (duration > 0 && _autoAttack() && controller && !controller->dead) {
        duration -= Time::Delta();
        co_await EndOfFrame();
    }
    if (speedFactor != 1) {
        _speedFactor /= speedFactor;
        ResetWeaponSpeed();
    }
    StopAutoAttack(tag);
    if (_autoAttack()) co_return;
    // Not every kind remembers its key; the hand does, and presses again what has ended by itself.
    const Ref<RGController> hero = Hero();
    const bool held = hero && hero->hand->front_weapon == this && hero->hand->press_taken;
    if (held && !atk_b())
        hero->hand->press_taken = false;
    else if (!held && !attackPressed)
        SetAttack(false, false);
}

void RGWeapon::StopAutoAttack(std::string tag) { std::erase(_autoAttackTags, tag); }
void RGWeapon::CheckAutoAttackDelay() { CallLater("CheckAutoAttack", .1f); }
void RGWeapon::CheckAutoAttack() {
    if (_autoAttack()) SetAttack(true, false);
}

// Energy.

void RGWeapon::EnergyWarn() {
    if (!controller) return;
    RGMusicManager::Inst()->PlayEffect(Sound::Named("empty"));
    Say(energyWarn ? ScriptLocalization::Get("energy_warn") : "...");
    if (!energyWarn || energyWarnTrigger) return;
    // After three weapons everybody knows.
    PlayerSaveData::SetInt("energy_warn", PlayerSaveData::GetInt("energy_warn") + 1);
    energyWarnTrigger = true;
}

void RGWeapon::MakeConsume() {
    if (!controller) return;
    const Ref<RoleAttribute> attribute = controller->attribute();
    if (attribute->energy() >= consume) {
        attribute->RestoreEnergy(-consume, false, false);
        if (attribute->energy() >= consume) return;
        EnergyWarn();
        if (atk_b()) AttackStop();
        if (const Ref<RGBaseHand> hand = GetInParents<RGBaseHand>(true)) hand->OnEnergyRunout();
    } else if (atk_b())
        AttackStop();
}

// What a shot is.

BulletInfo RGWeapon::GetBulletInfo(int index) {
    BulletInfo info = bulletsInfo.at(std::min(index, int(bulletsInfo.size()) - 1)).GetBulletInfo();
    info.sourceWeapon = this;
    info.reflectCount = -1;
    if (controller) {
        info.sourceObject = controller->object();
        last_camp = controller->camp();
        const float most = (1 + controller->attribute()->deviation) * float(deviation);
        info.directionAngle = fixedAngle() + rg_random.Range(-most, most);
    } else
        info.directionAngle = float(rg_random.Range(-deviation, deviation));
    info.camp = last_camp;
    if (BattleData::data().IsDefenceMode()) info = DecorateAdditionLevel(info);
    // The rest of a burst leaves from the hand: on the back, the barrel points at the floor.
    const Ref<RGController> hero = Hero();
    const bool on_back = hero && hero->hand && hero->hand->ContainsBackWeapon(this);
    const Vec2 from = on_back ? hero->hand->Position() : gun_point ? gun_point->Position() : controller ? controller->Position() : Vec2();
    // Which aims it once more: strikes go with their holder.
    return LeaveMuzzle(info.SetBullet(info.bulletProto), from);
}

DamageInfo RGWeapon::GetDamageInfo(int index) {
    DamageInfo info = bulletsInfo.at(index).GetDamageInfo();
    info.camp = controller ? controller->camp() : last_camp;
    info = DecorateAdditionLevel(info);
    if (controller) info.critic += controller->attribute()->critical;
    return info;
}

DamageInfo RGWeapon::DecorateAdditionLevel(DamageInfo info) {
    if (!BattleData::data().IsDefenceMode()) return info;
    return info.SetLevels(additionLevel).SetOwnDamage(info.damage);
}

// In a pet's paws.

void RGWeapon::SetPetAttack(bool down) { SetAttack(down, true); }
void RGWeapon::SetPetAttackTrigger(bool playAudio) {
    if (!activate) return;
    if (anim) anim->SetTrigger("atk_t");
    if (playAudio) RGMusicManager::GetInstance()->PlayEffect(audio_clip);
}
