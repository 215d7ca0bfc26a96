// What a hit costs a hero, and how heroes die and come back.
#include "game/characters/controller.h"
#include "game/characters/phoenix.h"
#include "game/characters/role_attribute_player.h"
#include "game/companions/mount_controller.h"
#include "game/data/saves/data_util.h"
#include "game/data/saves/player_save_data.h"
#include "game/data/saves/statistic_data.h"
#include "game/effects/buffs/buff_shield.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/hud/hud_canvas.h"
#include "game/modes/defence/defence_window.h"
#include "game/modes/factors/static_custom_factor_manager.h"
#include "game/multiplayer/game_info.h"
#include "game/multiplayer/net_controller_manager.h"
#include "game/run/game_process.h"
#include "game/run/game_scene_manager.h"
#include "game/run/game_util.h"
#include "game/run/hit_stop.h"
#include "game/run/music_manager.h"
#include "game/screens/run/statement_owed.h"
#include "game/weapons/hand.h"

// Works out what a blow costs the local hero and lets one payer bear it, asked in this order: a
// one-hit shield, a mount with health of its own, the hero's armour, and last his health, which
// also pays what the armour can't. For another player's hero the blow only opens the half second
// in which he can't be hurt.
void RGController::GetHurt(int damage, Ref<Object> source_object) {
    // Every device decides what happens to its own hero, and tells the others.
    if (!IsLocalPlayer()) return StartHitTrigger(.5f);
    if (!awake || !can_hurt) return;
    // Shields that are gone must leave the list first, or a vanished one would still bring the
    // damage to 0 and be the one told to end.
    std::erase_if(oneshot_shields, [](const Ref<BuffShield>& shield) { return !shield; });

    const BattleData& run = BattleData::data();
    const bool mount_pays = mount && mount->hasHp;
    // A blow of 4 in a badass run against a defence of 2 costs 4 + 1 - 2 = 3. Below, a mount's
    // defence comes off as well, even if the mount has no health of its own.
    int d = std::max(0, damage + (run.isBadass() ? 1 : 0) - role_attribute->defence);
    if (mount) d = std::max(0, d - mount->defence);
    // This replaces what the defences left: a blow of 6 costs one armour, and so does one they had
    // brought to 0. Only a one-hit shield, asked next, still makes it 0.
    if (run.CompareFactor(emBattleFactor::HardShield) && role_attribute->armor >= 1 && !mount_pays) d = 1;
    if (!oneshot_shields.empty()) d = 0;
    Flinch(d);

    if (!oneshot_shields.empty()) {
        oneshot_shields.front()->EndBuff();
        StartHitTrigger(.5f);
    } else if (mount_pays) {
        mount->GetHurt(d, source_object);
        StartHitTrigger(.5f);
    } else if (role_attribute->armor < 1)
        HurtHp(d, source_object);
    else
        HurtArmor(d, source_object);
    if (const Ref<UICanvas> screen = UICanvas::GetInstance()) screen->ShowTextHurt(object(), d, 2, Name());
}

// Takes health directly, past armour, defence, shields and mount, and without asking for can_hurt.
// HurtHp may end in Dead, which turns the collider off; a hit window opened after that would turn
// it on again under a fallen hero, hence the check for dead.
void RGController::GetHurtHp(int damage, Ref<Object> source_object) {
    Flinch(damage);
    HurtHp(damage, source_object);
    if (!dead) StartHitTrigger(.5f);
    if (const Ref<UICanvas> screen = UICanvas::GetInstance()) screen->ShowTextHurt(object(), damage, 2, Name());
}

void RGController::Flinch(int damage) {
    if (clip_hit) RGMusicManager::Inst()->PlayEffect(clip_hit);
    // Even a blow that costs nothing makes the armour wait its full time again.
    role_attribute->ReSetArmorReload();
    bodyRenderer->material.Switch("HIT_ON", true);
    anim->SetTrigger("hit");
    // A blow of 0 still shakes by 1, and one of 10 by no more than 3.
    GameUtil::CameraShake(std::clamp(damage, 1, 3));
    if (IsLocalPlayer()) HitStop(.05f);
}
void RGController::HitBack() { bodyRenderer->material.Switch("HIT_ON", false); }

void RGController::HurtArmor(int damage, Ref<Object> source_object) {
    // RestoreArmor stops at 0, so the rest has to be reckoned from the armour before the blow: 2
    // armour against 5 leaves 3 for the health. ShieldBlue swallows that rest.
    const int before = role_attribute->armor;
    role_attribute->RestoreArmor(-damage, false);
    if (before >= damage || BattleData::data().HasBuff(emBuff::ShieldBlue)) return StartHitTrigger(.5f);
    HurtHp(damage - before, source_object);
}

void RGController::HurtHp(int damage, Ref<Object> source_object) {
    // RestoreHealth may leave him his last point where heroes can't die, so the outcome is read
    // from hp and not from the damage.
    role_attribute->RestoreHealth(-damage, false);
    if (role_attribute->hp < 1)
        Dead(source_object);
    else
        StartHitTrigger(.5f);
}

void RGController::SetTouchable(bool on) {
    if (const Ref<BoxCollider> body = Get<BoxCollider>()) body->SetEnabled(on);
}

// Opens a time in which GetHurt does nothing. The pending end is cancelled first, so the newest
// call alone decides when it closes. The collider goes off only during a fight, but EndHitTrigger
// turns it on in any case.
void RGController::StartHitTrigger(float time) {
    CancelCalls("EndHitTrigger");
    if (RGGameSceneManager::FightIsOn()) SetTouchable(false);
    can_hurt = false;
    CallLater("EndHitTrigger", time);
}
void RGController::EndHitTrigger() {
    can_hurt = true;
    SetTouchable(true);
}

// Takes the new total and hands RestoreHealth the difference: from 5 to 3 is -2. The true marks it
// as news from outside, which is not sent on again.
void RGController::SyncHp(int value) {
    role_attribute->RestoreHealth(value - role_attribute->hp, true);
    if (role_attribute->hp < 1)
        Dead({});
    else
        StartHitTrigger(.5f);
}
void RGController::SyncEnergy(int value) { role_attribute->SetEnergy(value); }

void RGController::Dizzy(float the_time) {
    if (IsLocalPlayer()) {
        PausePlayer();
        hand->StopWeapon();
        CallLater("EndDizzy", the_time);
    }
    if (!mount) return;
    mount->SetAttack(false);
    if (mount->runAnim && mount->anim->GetBool("run")) mount->anim->SetBool("run", false);
}
void RGController::EndDizzy() {
    if (dead || IsCallPending("EndDizzy")) return;  // another stun lasts longer
    awake = true;
    hand->StartWeapon();
}

// Lays the hero down and settles how it goes on: he rises by himself, the other players are
// checked, or Resurrection follows. A second call while he lies there does nothing, so one fall
// counts once.
void RGController::Dead(Ref<Object> source_object) {
    if (dead) return;
    const bool local = IsLocalPlayer();
    // No run is lost at home: whom the slot machine or a practice fells gets up again.
    const bool at_home = DataUtil::IsHeroRoom() || Scene::Name() == "Scene_Practice";
    if (local && !at_home) BattleData::data().player_dead = true;
    // Settled before DeadWeapon acts on the hand, so the answer doesn't depend on what that does
    // to the weapons.
    const bool rises = at_home || hand->HasWeapon(phoenix);

    // These methods take back what was lent for a time. They have to be picked while their calls
    // are still pending, for CancelCalls drops those; further down they are run at once instead.
    std::set<std::string> lent = std::exchange(to_take_back, {});
    std::erase_if(lent, [this](const std::string& method) { return !IsCallPending(method); });
    // Has to come before the calls planned below, or ForceReborn and Resurrection would be dropped
    // too.
    CancelCalls();
    awake = false;
    dead = true;
    rigibody->SetVelocity({});
    rigibody->SetKinematic(true);
    hand->DeadWeapon();
    SetTouchable(false);
    anim->SetTrigger("dead");
    if (IsLocalPlayer()) {
        StatisticData::data().AddEventCount("dead", 1, true);
        if (const Template night = ResourcesUtil::Load("hero_falls")) Clone(night, object());
        HitStop(.1f);
    }

    if (rises)
        CallLater("ForceReborn", 2);
    else if (!GameUtil::IsSingleGameOrHeroRoomMultiGame())
        NetControllerManager::Inst()->CheckAllDead();
    else {
        PlayerSaveData::has_save_date = BattleData::data().IsSandbox();
        EndedRun::Remember(source_object);
        CallLater("Resurrection", 2);
    }
    BuffDestroy();
    // The hero is already marked dead here, so a method that asks for that, as EndDizzy does,
    // won't wake him.
    for (const std::string& method : lent) {
        void* self = this;
        Class().FindMethod(method, self)->call(self, nullptr);
    }
    DeadChild();
}

void RGController::Resurrection() {
    // Two seconds have passed since the fall; he may be up again, or the run may be over.
    if (!dead || BattleData::data().isGameOver) return;
    CanRebornTwice = GameUtil::HasFactor(emBattleFactor::RebornTwice) && !PlayerSaveData::has_reborn_twice;
    // Sent after CanRebornTwice is set and before it is read, so a handler that changes it is
    // heeded.
    StaticCustomFactorManager::EventDispatch("ControllerRebornConfirm", Ref<Component>(this));
    if (!PlayerSaveData::has_reborn) PlayerSaveData::has_reborn_twice = false;
    const Ref<UICanvas> screen = UICanvas::GetInstance();
    if (screen && (!PlayerSaveData::has_reborn || CanRebornTwice)) return screen->ShowUIWinodReBorn();
    if (screen && screen->windowDefence) return void(screen->windowDefence->TryShowPlotEnd());
    RGGameProcess::Inst()->GameFail();
}

void RGController::Reborn() {
    DoReborn(true);
    move_invers = false;
}
void RGController::ForceReborn() {
    DoReborn(false);
    hand->RemoveWeapon(phoenix);
}
void RGController::RebornTwiceInNet() { RGGameInfo::Inst()->SendSecondLife(); }

void RGController::GetUp(bool uiReborn) {
    try {
        // Asked while he still counts as fallen, because clearing dead below may change the
        // answer.
        const bool local = IsLocalPlayer(), seemed_lost = NetControllerManager::Inst()->AllFallen();
        rigibody->SetKinematic(false);
        if (const Template effect = ResourcesUtil::Load("effect_reborn")) Clone(effect, object());
        inertial_vel = 0;
        awake = true;
        // Must come before RestoreHealth, which does nothing for the dead.
        dead = false;
        can_cut = true;
        move_dir = {};
        if (IsSinglePlayer()) {
            role_attribute->RestoreHealth(role_attribute->max_hp, false);
            role_attribute->RestoreEnergy(role_attribute->max_energy, false, false);
        } else {
            if (local) role_attribute->RestoreHealth(1, false);
            Destroy(Find("reborn_talk"));
            // The word that a friend got up may come after one's own fall, which then seemed to be the last.
            if (seemed_lost && EndedRun::Last()) EndedRun::GoesOn();
        }
        role_attribute->armor = role_attribute->max_armor;
        SetTouchable(true);
        anim->SetBool("run", false);
        anim->ResetTrigger("hit");  // the blow that felled him set it
        anim->SetTrigger("reborn");
        // Gives him two seconds without harm. It follows SetTouchable, since in a fight it turns
        // the collider off again until EndHitTrigger.
        StartHitTrigger(2);
        if (local) {
            UpdateStateBar();
            if (uiReborn) RGGameProcess::Inst()->SetUpPlayerInfoReBorn();
        }
        if (hand->front_weapon) hand->front_weapon->OnReborn();
        for (const Ref<RGWeapon>& weapon : hand->GetBackWeapons()) weapon->OnRebornBack();
    } catch (const std::exception& error) { LogError(error.what()); }
}

void RGController::KillSomeOne() {
    const BattleData& run = BattleData::data();
    // The chance is drawn only for a wounded hero with the talent, and a creature he rides gains
    // on the same draw.
    if (run.HasBuff(emBuff::VampireHp) && role_attribute->hp < role_attribute->max_hp && Random::Range(0, 100) <= 7) {
        role_attribute->RestoreHealth(1, false);
        if (mount && mount->isCreature) mount->RestoreHealth(1);
    }
    if (run.HasBuff(emBuff::VampireEnergy)) role_attribute->RestoreEnergy(2, false, false);
    ++RGGameProcess::Inst()->kill_count;
}

static bool Safe(const Ref<RGMountController>& mount, emBuff buff, const char* beast) {
    return BattleData::data().HasBuff(buff) || (mount && mount->Name() == beast);
}
bool RGController::ImmunIce() { return Safe(mount, emBuff::ShieldIce, "mcristal"); }
bool RGController::ImmunFire() { return Safe(mount, emBuff::ShieldFire, "mspider"); }
bool RGController::ImmunSting() { return Safe(mount, emBuff::ShieldSting, "mboar2"); }
bool RGController::ImmunGas() { return Safe(mount, emBuff::ShieldGas, "mvaken"); }

Vec2 RGController::GetHitPosition() { return mount ? mount->Position() + Vec2{0, 1} : Position(); }
