/*
 * Makes turrets from saved records and runs them until they fall. WhenStarted enters a turret in
 * the map's list, notes its speeds at level 0 and applies the levels bought so far; SetInfoDelay
 * then puts in the saved health and, for a hologram, the lent weapon. GetInfo makes the record for
 * the next save. Each step aims before it fires. A hologram's agentWeapon is set only while it
 * holds a loan, which tells a hero's weapon from its own.
 */
#include "game/modes/defence/turrets.h"

#include "game/bullets/hits.h"
#include "game/characters/controller.h"
#include "game/companions/pet_hand.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/language/script_localization.h"
#include "game/hud/bars.h"
#include "game/modes/defence/defence_map.h"
#include "game/multiplayer/game_info.h"
#include "game/multiplayer/get_path.h"
#include "game/run/game_scene_manager.h"
#include "game/run/game_util.h"

Ref<DFBattery> DFBattery::CreateBattery(const DFBatteryInfo& info) {
    const Template kind = info.batteryName.empty() ? Template() : ResourcesUtil::Load(info.batteryName);
    if (!kind || !kind->Get<DFBattery>()) return {};
    const Ref<DFBattery> battery = Clone(kind, info.position, {}, Hits::TempObjects())->Get<DFBattery>();
    battery->SetInfo(info);
    return battery;
}

// The wait lets WhenStarted go first, since its level bonus is added to hp too and would otherwise
// come on top of the saved value. The info is a copy, as the routine outlives the call.
Routine DFBattery::SetInfoDelay(DFBatteryInfo info) {
    co_await Seconds{.5f};
    role_attribute->hp = info.hp;
    UpdateHpBar(float(info.hp), float(role_attribute->max_hp));
}

// The level isn't part of it: all turrets share the one in the run's record.
std::optional<DFBatteryInfo> DFBattery::GetInfo() {
    if (dead) return std::nullopt;
    return DFBatteryInfo{batteryName, "", 0, Position(), role_attribute->hp};
}

void DFBattery::WhenStarted() {
    if (const Ref<MapManagerDefence> map = MapManagerDefence::Instance()) {
        map->AddBattery(this);
        object()->name = batteryName + std::to_string(map->batteries.size());
    }
    NpcMercenaryController::WhenStarted();
    // Noted before OnAdditionLevelChanged alters the two intervals, as each level adds a share of
    // these first speeds.
    standardScoutSpeed = 1 / scout_rate;
    standardAtkSpeed = 1 / atk_cd;
    rigibody->SetKinematic(true);

    const Ref<Object> bar = Clone(ResourcesUtil::Load("ui_battery_hp_bar"), object());
    bar->Get<UIFollowWorldObject>()->offset = {0, 1.5f};
    hpBar = bar->Get<UIHpBar>();
    hpBar->SetWidth(50);
    OnAdditionLevelChanged();
}

void DFBattery::AddDelegate() {
    NpcMercenaryController::AddDelegate();
    role_attribute->OnHpChanged.Add(this, &DFBattery::UpdateHpBar);
}
void DFBattery::RemoveDelegate() {
    NpcMercenaryController::RemoveDelegate();
    role_attribute->OnHpChanged.Remove(this, &DFBattery::UpdateHpBar);
}
void DFBattery::UpdateHpBar(float value, float maxValue) {
    if (hpBar) hpBar->UpdateHpBar(value, maxValue, false);
}

// Applies just the levels gained since the last call, so a repeat at the same level changes
// nothing. Intervals are turned into speeds, raised by 5% of the first speed per level, and turned
// back: a scout_rate of 2 seconds becomes 1 / (.5 + .5 * 4 * .05) = 1.67 after 4 levels. The bonus
// is a whole-number division: a standardHp of 12 gives 2 for one level.
void DFBattery::OnAdditionLevelChanged() {
    const int now = MapManagerDefence::Record().batteryLevel;
    const int gained = now - std::exchange(effectedLevel, now), bonus = standardHp * gained / 5;
    role_attribute->max_hp += bonus;
    role_attribute->hp += bonus;
    scout_rate = 1 / (1 / scout_rate + standardScoutSpeed * float(gained) * .05f);
    atk_cd = 1 / (1 / atk_cd + standardAtkSpeed * float(gained) * .05f);
    UpdateHpBar(float(role_attribute->hp), float(role_attribute->max_hp));
}

void DFBattery::EveryStep() {
    if (!awake) return;
    if (dead) {
        inertial_vel = 0;  // nothing pushes a turret
        WalkOrLieStill();
    }
    FixedRotation();
    if (!dead && can_atk && ((target_obj && has_target()) || alwaysAttack)) ShootReflection();
}

void DFBattery::FixedRotation() {
    if (target_obj == master_tf) return;
    // Without a target AimHand gets a zero vector; whenever it returns false, the weapon is held
    // at fixed_angle.
    if (!AimHand(target_obj ? target_obj->Position() - Position() : Vec2())) hand->LockedWeaponProcess(fixed_angle);
}

void DFBattery::GetHurt(int hurt) {
    if (dead) return;
    ShowHurt(hurt);
    role_attribute->RestoreHealth(-hurt, false);
    body_render->material.Switch("HIT_ON", true);
    if (role_attribute->hp < 1) {
        role_attribute->hp = 0;
        Dead();
    }
    CallLater("HitBack", .05f);
}

void DFBattery::Dead() {
    if (dead) return;
    LieDown();
    hand->StopWeapon();
    // Changes of health must no longer reach the bar, which goes next.
    RemoveDelegate();
    if (hpBar) Destroy(hpBar->object());
    if (isSummon) return Destroy(object());

    anim->SetTrigger("dead");
    if (GameUtil::IsMultiGame()) RGGameInfo::Inst()->SendDeadMessage(RGGetPath::GetNetId(object()), 0);
    if (const Ref<MapManagerDefence> map = MapManagerDefence::Instance()) map->RemoveBattery(this);
    Destroy(object(), 30);
    SayAbove(object(), talk_dead, 2.5f);
}

void DFBattery::OnGameStateChange(int game_state) {
    if (awake) RGPetController::OnGameStateChange(game_state);
}
void DFBattery::SetSourceObject(Ref<Object> source) {
    NpcMercenaryController::SetSourceObject(source);
    state = 1;
}

// The bunker.

void DFBatteryBunker::WhenCreated() {
    DFBattery::WhenCreated();
    renderer = body_render;
    col = Find("collider")->Get<Collider>();
}
void DFBatteryBunker::WhenStarted() {
    DFBattery::WhenStarted();
    // A bunker that is put up during a fight has missed the change of state, so it asks once.
    SwitchState(RGGameSceneManager::FightIsOn());
}
void DFBatteryBunker::OnGameStateChange(int game_state) {
    DFBattery::OnGameStateChange(game_state);
    SwitchState(game_state == RGGameSceneManager::fight);
}
// Lying flat, its collider is a trigger and lets bodies through; risen, it blocks them. A dead one
// keeps the form it had.
void DFBatteryBunker::SwitchState(bool isRise) {
    if (dead) return;
    col->SetTrigger(!isRise);
    renderer->sprite = isRise ? spriteRise : spriteDown;
}

// The hologram.

static void Coat(const Ref<RGWeapon>& weapon, const Material& material) {
    for (const Ref<SpriteRenderer>& part : weapon->object()->GetAllInChildren<SpriteRenderer>(true))
        if (part->Name() != "light") part->material = material;
}

// Null is allowed and fails, so an empty hand may be passed in.
bool HoloWeaponBattery::IsWeaponValid(const Ref<RGWeapon>& weapon) {
    return weapon && weapon->Find("w") && !weapon->is_melee && !weapon->PaidByThePiece();
}

// The old weapon has to go before agentWeapon is overwritten, or it would keep its hologram look.
void HoloWeaponBattery::PickWeapon(Ref<RGWeapon> weapon) {
    DropWeapon();
    weapon->has_picked = true;
    DFBattery::PickWeapon(weapon);
    OnWeaponSet(weapon);
}

void HoloWeaponBattery::OnWeaponSet(const Ref<RGWeapon>& weapon) {
    agentWeapon = weapon;
    Coat(weapon, holoMaterial);
    weapon->object()->SetLocalPosition({});
    if (const Ref<Object> picture = weapon->Find("w")) picture->SetLocalPosition({});
}

// A lent weapon is a hero's, so it gets its normal look back and is laid at the turret. Only when
// nothing is lent is the turret's own weapon destroyed.
void HoloWeaponBattery::DropWeapon() {
    if (const Ref<RGWeapon> lent = std::exchange(agentWeapon, {})) {
        Coat(lent, normalMaterial);
        lent->SetPosition(Position());
    } else if (const Ref<RGWeapon> own = std::exchange(hand->front_weapon, {}))
        Destroy(own->object());
}

Routine HoloWeaponBattery::SetInfoDelay(DFBatteryInfo info) {
    co_await DFBattery::SetInfoDelay(info);
    const Ref<RGWeapon> kind = info.weaponName.empty() ? Ref<RGWeapon>() : ResourcesUtil::Load<RGWeapon>(info.weaponName);
    if (!kind) co_return;
    const Ref<RGWeapon> weapon = Clone(kind, object());
    // GetInfo saves the weapon's name and this routine loads by it, so the clone must bear the
    // name it was loaded under.
    weapon->object()->name = info.weaponName;
    weapon->additionLevel = info.weaponLevel;
    PickWeapon(weapon);
}

std::optional<DFBatteryInfo> HoloWeaponBattery::GetInfo() {
    std::optional<DFBatteryInfo> info = DFBattery::GetInfo();
    // Only a loan is saved. With an empty weaponName, SetInfoDelay leaves the turret the weapon it
    // has.
    if (info && agentWeapon) info->weaponName = agentWeapon->Name(), info->weaponLevel = agentWeapon->additionLevel;
    return info;
}

void WeaponBatteryTrigger::TriggerEnter(Ref<Collider> other) {
    const Ref<HoloWeaponBattery> turret = GetInParents<HoloWeaponBattery>();
    // A loan is offered between fights, to a living turret that has none yet.
    if (RGGameSceneManager::FightIsOn() || turret->agentWeapon || turret->dead) return;
    if (const Ref<RGController> hero = other->Get<RGController>(); hero && hero->hand->Held()) RGItem::TriggerEnter(other);
}

std::string WeaponBatteryTrigger::GetItemName() { return ScriptLocalization::Get("df/battery_change"); }
bool WeaponBatteryTrigger::Triggerable(Ref<RGController> controller) { return HoloWeaponBattery::IsWeaponValid(controller->hand->Held()); }

void WeaponBatteryTrigger::OnItemTriggerSuccess(Ref<RGController> controller) {
    RGItem::OnItemTriggerSuccess(controller);
    const Ref<RGWeapon> given = controller->DropWeapon();
    if (!given) return;
    const Ref<HoloWeaponBattery> turret = GetInParents<HoloWeaponBattery>();
    // Read before PickWeapon overwrites it. By the time the hero takes it back, PickWeapon has
    // also restored its look.
    const Ref<RGWeapon> before = turret->agentWeapon;
    turret->PickWeapon(given);
    if (!before) return;
    before->StatisticPickCount();
    controller->PickUpItem(before->object(), false);
}

void WeaponBatteryTrigger::OnItemTriggerFail(Ref<RGController> controller) {
    if (!controller->IsLocalPlayer() || !controller->CompareItem(object())) return;
    HideTap(controller);
    ShowTalk(controller->object(), ScriptLocalization::Get("df/battery_unfit"));
}

CLASS(DFBattery, NpcMercenaryController) { FIELDS(batteryName, alwaysAttack, standardHp); }
CLASS(DFBatteryBunker, DFBattery) {
    FIELDS(spriteRise, spriteDown);
    PATHS("collider");
}
CLASS(HoloWeaponBattery, DFBattery) { FIELDS(holoMaterial, normalMaterial); }
CLASS(WeaponBatteryTrigger, RGItem) {}
