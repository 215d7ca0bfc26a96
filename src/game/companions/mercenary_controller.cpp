/*
 * Runs hired fighters from their hiring to their death, and the armed pets that share their way of
 * fighting. Hiring wakes one, and writes its name, weapon and level into the battle data, which
 * has room for one. From then on each step walks, follows, aims and attacks, while Scout looks for
 * enemies and decides on shots. Taking a weapon off the floor is a routine that waits first,
 * guarded by target_weapon and just_pick. A death passes the entry in the battle data to another
 * who lives, or clears it.
 */
#include "game/companions/mercenary_controller.h"

#include <algorithm>

#include "game/bullets/hits.h"
#include "game/companions/joining.h"
#include "game/companions/pet_hand.h"
#include "game/foundation/language/script_localization.h"
#include "game/foundation/lists/game_constants.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/foundation/lists/weapon_kinds.h"
#include "game/foundation/util/sight.h"
#include "game/multiplayer/game_info.h"
#include "game/multiplayer/get_path.h"
#include "game/multiplayer/net_controller_manager.h"
#include "game/run/game_scene_manager.h"
#include "game/run/game_util.h"
#include "game/run/music_manager.h"

static bool ExpertPet() { return BattleData::data().HasBuff(emBuff::ExpertPet); }

// Its service.

void NpcMercenaryController::WhenStarted() {
    hand->UpdateWeapon();
    const Ref<RGWeapon> weapon = hand->front_weapon;
    if (escape_from_cage && weapon) weapon->object()->SetActive(false);
    // Without a weapon it counts as a melee fighter, and gets the larger bonus of 35 below.
    is_melee = !weapon || weapon->IsMelleIndeed();
    if (ExpertPet() && !is_phantom) {
        role_attribute->max_hp += is_melee ? 35 : 25;
        role_attribute->hp = role_attribute->max_hp;
    }
    Begin();
    ResetLevel();
    RGGetPath::RegisterTransform(object());
    onPetUpdate();
}

void NpcMercenaryController::ResetLevel() {
    if (is_char) return;
    // Starting and hiring both come here, so only the trainings not yet counted are applied; a
    // second call at the same level gains 0. From 0 to 2 with perLevelHp 15, health and its
    // maximum both rise by 30.
    const int trained = BattleData::data().mercenary.level, gained = trained - level;
    if (gained > 0) {
        role_attribute->max_hp += perLevelHp * gained;
        role_attribute->hp += perLevelHp * gained;
        // The power would lengthen a wait of less than a second.
        for (float* wait : {&atk_cd, &scout_rate})
            if (*wait > 1) *wait = std::pow(*wait, perLevelAtkCd);
    }
    level = trained;
    // The scale is set outright from the level, 1.15 at level 2, while the arms are moved on from
    // where they are, and so by the gain alone.
    body_render->object()->SetLocalScale(1 + .075f * float(level));
    for (const Ref<Object>& arm : {hand_tf, Find("img/h2")})
        if (arm) arm->SetLocalPosition(arm->LocalPosition() + Vec2{0, .0375f * float(gained)});
}

void NpcMercenaryController::GetMercenary() {
    if (!Joining::Allowed()) return;
    awake = true;
    Scout();
    rigibody->SetKinematic(false);
    object()->SetParent(Hits::TempObjects());
    // The method is asked for by name, so a rename has to change this string as well as the
    // METHODS list below.
    CallLater("TalkGetMercenary", 1);
    const Ref<RGWeapon> weapon = hand->Carried();
    if (weapon) {
        ResetIsCharge(weapon);
        weapon->has_picked = true;
        weapon->StatisticCount();
    }
    UpdateInfo();
    ResetLevel();
    if (escape_from_cage && weapon) {
        hand->DropWeapon(weapon);
        Destroy(weapon->object());
    }
}

void NpcMercenaryController::TalkGetMercenary() {
    if (!talk_get_mercenary.empty()) SayAbove(object(), ScriptLocalization::Get(talk_get_mercenary), 2);
}

void NpcMercenaryController::UpdateInfo() {
    // Heroes who came along stay out of the entry, which would otherwise lose the hired one.
    if (is_char) return;
    const Ref<RGWeapon> weapon = hand->Carried();
    BattleData::data().SetMercenary(Name(), weapon ? weapon->Name() : "", weapon ? weapon->GetWeaponItems() : std::vector<std::string>(), 0,
                                    level);
}
void NpcMercenaryController::GetFree() { BattleData::data().SetMercenary({}); }

// The run knows one hired hand. If that one has fallen, it is another who still lives.
void NpcMercenaryController::HandOver() {
    const std::string known = BattleData::data().mercenary.mercenaryName;
    Ref<NpcMercenaryController> next;
    // The first one fit for it is taken, and one with the known name then takes its place. Whoever
    // is dead is passed over, so Dead calls this after LieDown; armed pets recover and are left
    // out too.
    for (const Ref<NpcMercenaryController>& other : FindAllOfType<NpcMercenaryController>())
        if (other->master_tf && other->awake && !other->dead && !other->is_char && !other->Recovers() && (!next || other->Name() == known))
            next = other;
    if (next)
        next->UpdateInfo();
    else
        GetFree();
}

// Its fight.

void NpcMercenaryController::EveryStep() {
    if (awake) {
        WalkOrLieStill();
        FollowMaster();
        FixedRotation();
    }
    AttackIfInReach();
}

void NpcMercenaryController::Scout() {
    // Scan's other fields keep their defaults, a radius of 12 and at most the nearest eight.
    LookForEnemies({.blocking = ends_room});
    RunReflection();
}

void NpcMercenaryController::FixedRotation() {
    const Ref<Object> aim = AimPoint();
    // Without a target the way is zero. fixed_angle comes in whenever AimHand says that it didn't
    // turn the hand.
    if (!AimHand(aim ? aim->Position() - Position() : Vec2())) hand->LockedWeaponProcess(fixed_angle);
}

float NpcMercenaryController::MeleeHoldTime(RGWeapon& weapon) {
    const emChargeKind kind = weapon.ChargeKind();
    if (kind != emChargeKind::Charge && kind != emChargeKind::Hold) return focus_time;
    float full = weapon.ChargeTime();
    // Both halvings can come together: a full charge of 2 seconds then counts as .5.
    if (BattleData::data().HasBuff(emBuff::MasterHold)) full *= .5f;
    if (GameUtil::HasFactor(emBattleFactor::FastShooter)) full *= .5f;
    return HoldTime(full);
}

void NpcMercenaryController::OnGameStateChange(int game_state) {
    const bool begins = game_state == RGGameSceneManager::fight;
    if (!awake || (!begins && game_state != RGGameSceneManager::idle)) return;
    if (begins && !master_tf) return RGPetController::OnGameStateChange(game_state);
    HurryBetweenFights(game_state);
    const std::vector<std::string>& lines = begins ? talk_fire : talk_finish;
    // Draws from 0 to 29 pass, about three in ten. The test for an empty list keeps
    // GetRandomObject from being asked for a line where there is none.
    if (Random::Range(0, 100) <= 29 && !lines.empty()) SayAbove(object(), ScriptLocalization::Get(RandomUtil::GetRandomObject(lines)), 2);
}

void NpcMercenaryController::Dead() {
    // A repeated death, say through SyncDead, ends here and neither hands over nor sends its
    // message twice.
    if (dead) return;
    LieDown();
    hand->StopWeapon();
    // A summon goes at once: no last words, no body, and no change to the run's entry.
    if (isSummon) {
        RemoveDelegate();
        return Destroy(object());
    }
    anim->SetTrigger("dead");
    if (!is_char) {
        HandOver();
        if (GameUtil::IsMultiGame()) RGGameInfo::Inst()->SendDeadMessage(RGGetPath::GetNetId(object()), 0);
    }
    SayAbove(object(), talk_dead, 1);
    if (BattleData::data().remainsDestroy()) Destroy(object(), RGGameConst::REMAINS_TIME);
}

// Its weapon.

void NpcMercenaryController::SetUpWeapon() {
    hand->SetUpWeapon();
    // It hasn't started yet, so the weapon of its template isn't in front.
    if (!hand->front_weapon) hand->UpdateWeapon();
    ResetIsCharge(hand->front_weapon);
}

void NpcMercenaryController::DropWeapon() { hand->DropWeapon(); }

bool NpcMercenaryController::CanPickWeapon(Ref<RGWeapon> weapon) {
    if (NetControllerManager::Inst()->isClient() || just_pick) return false;
    // At level 2 it takes items up to level 4. The talent lifts this limit, but not the one on
    // kinds.
    return std::ranges::count(validWeaponType, weapon->weapon_type) && (weapon->item_level < level + 3 || ExpertPet());
}

void NpcMercenaryController::StartPickWeapon(Ref<RGWeapon> weapon) {
    if (!CanPickWeapon(weapon)) return;
    SayAbove(object(), ScriptLocalization::Get(talk_pick_weapon), 1);
    // Set before the routine starts, which compares it after its wait: leaving or turning to
    // another weapon in between makes the earlier routine give up.
    target_weapon = weapon;
    StartRoutine(PeakingWeapon(weapon));
}

void NpcMercenaryController::StopPickWeapon(Ref<RGWeapon> weapon) {
    // Half a second without a collider after a hit counts as leaving, and so does its death.
    if (CanPickWeapon(weapon) && target_weapon == weapon) target_weapon = {};
}

Routine NpcMercenaryController::PeakingWeapon(Ref<RGWeapon> weapon) {
    co_await Seconds{2.56f};
    const Ref<BoxCollider> on_the_floor = PartOf<BoxCollider>(weapon);
    if (dead || !on_the_floor || !on_the_floor->Enabled() || weapon != target_weapon)
        just_pick = false;
    else if (GameUtil::IsMultiGame())
        RGGameInfo::Inst()->SendMercenaryPickWeapon(RGGetPath::GetNetId(object()), RGGetPath::GetNetId(weapon->object()));
    else
        PickWeapon(weapon);
}

void NpcMercenaryController::PickWeapon(Ref<RGWeapon> weapon) {
    // SyncPickWeapon comes straight here, without CanPickWeapon's tests.
    weapon->StatisticPickCount();
    hand->PickWeapon(weapon);
    RGMusicManager::Inst()->PlayEffect(RGMusicManager::emEffect::Switch);
    just_pick = true;
    is_melee = weapon->IsMelleIndeed();
    ResetIsCharge(weapon);
    StartRoutine(EndJustPick());
}

// It stands on the weapon that it dropped, and must not take that back. On a fast screen two frames can pass without a physics step
// that would tell of it.
Routine NpcMercenaryController::EndJustPick() {
    co_await NextStep();
    co_await NextFrame();
    co_await NextFrame();
    just_pick = false;
}

// The armed pet.

void PetWeaponController::WhenStarted() {
    hand->UpdateWeapon();
    if (ExpertPet()) {
        // The assignment runs from the right: the maximum rises by 10 first, and the health is
        // then filled to it.
        role_attribute->hp = role_attribute->max_hp += 10;
        hand->front_weapon->ChangeAtk(2, emChangeValueType::Add);
    }
    is_melee = hand->front_weapon->IsMelleIndeed();
    Begin();
}

void PetWeaponController::EveryStep() {
    if (!awake) return;
    Walk();
    FollowMaster();
    // This is how it recovers; a mercenary's step has no such call.
    ReplyingHP();
    FixedRotation();
    AttackIfInReach();
}

void PetWeaponController::Escape() {
    RGPetController::Escape();
    // The shot that it had decided on stays in the barrel.
    CancelCalls("ShootReflection");
    hand->StopWeapon();
    EndCycle();
}

CLASS(NpcMercenaryController, ArmedCompanion) {
    FIELDS(is_char, is_phantom, isSummon, talk_get_mercenary, talk_fire, talk_finish, talk_dead, talk_pick_weapon, level, escape_from_cage,
           validWeaponType, perLevelHp, perLevelAtkCd);
    METHODS(GetMercenary, TalkGetMercenary, SyncDead, SyncDeadNoSource);
}
CLASS(PetWeaponController, NpcMercenaryController) {}
