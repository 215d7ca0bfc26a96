// What a hero does when its player presses the buttons: weapons, things to use, skills.
#include <algorithm>

#include "game/bullets/prefab_pool.h"
#include "game/characters/controller.h"
#include "game/characters/phoenix.h"
#include "game/characters/role_attribute_player.h"
#include "game/characters/skin_data.h"
#include "game/companions/mount_controller.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/language/name_util.h"
#include "game/foundation/language/script_localization.h"
#include "game/foundation/lists/mode_traits.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/hud/hud_canvas.h"
#include "game/multiplayer/net_player_controller.h"
#include "game/objects/focus.h"
#include "game/objects/item_interface.h"
#include "game/run/game_scene_manager.h"
#include "game/run/game_util.h"
#include "game/run/music_manager.h"
#include "game/sandbox/settable.h"
#include "game/weapons/hand.h"

// What a press of the attack key means.
//
// It uses the thing that the hero stands at, and only without one it attacks: with his mount, his bare hand or his weapon.
// Whoever keeps it down attacks again as soon as he can, after a reload, a stun or a switch. Things want a press of their own.
// Whoever has used a thing with it, or closed a window, attacks on only in a fight or a contest: that press is spent.
// Whoever mashes passes by what has just asked him something, and what he has laid down.

void RGController::BtnAtkClick(bool value) {
    attack_key = !value ? AttackKey::Up : UsesThing() ? AttackKey::Spent : AttackKey::Attacks;
    until_press = press_again;
    hand->press_taken = false;
    Attack(value);
}

void RGController::SpendPress(float rest) {
    attack_key = AttackKey::Spent;
    until_press = rest;
}

bool RGController::PassesBy() const {
    if (!UsesThing()) return false;
    const Ref<RGWeapon> weapon = item_tf->Get<RGWeapon>();
    return asked || (weapon && weapon->has_picked);
}

void RGController::PressOn() {
    const ModeTraits mode = ModeTraits::Of(BattleData::data().gameMode);
    const bool fights = mode.contest || (target_obj && (RGGameSceneManager::FightIsOn() || mode.restless));
    if (attack_key == AttackKey::Up || (attack_key == AttackKey::Spent && !fights)) return;
    if ((until_press -= Time::Delta()) > 0 || !AwaitsPress()) return;
    until_press = press_again;
    const Ref<Object> thing = std::exchange(item_tf, {});
    if (attack_key == AttackKey::Attacks)
        Attack(true);
    else
        NetPlayerController::PressAttack(Ref<RGController>(this));  // the other devices have never heard of a spent one
    if (!item_tf) item_tf = thing;
}

bool RGController::MountFights() { return mount && !mount->useControllerWeapon; }

bool RGController::AwaitsPress() {
    if (MountFights()) return mount->AwaitsPress();
    return hand->AwaitsPress() || (!hand->press_taken && FoeAtArm());
}

void RGController::Attack(bool value) {
    if (!MountFights()) return RoleAtk(value);
    if (value && mount->canTriggerItem && in_item()) return TriggerItem();
    mount->SetAttack(value);
    MountAttackEvent(value);
}

void RGController::RoleAtk(bool value) {
    if (!awake) return;
    RoleAttackEvent(value);
    if (value && in_item()) return TriggerItem();
    if (!value || !CutInstead(1)) HandAtk(value);
}

bool RGController::CutInstead(float rest) {
    const bool bare = !hand->front_weapon && can_cut;
    if (!bare && !FoeAtArm()) return false;
    Cut(hand);
    if (bare) {
        can_cut = false;
        CallLater("TurnCanCut", rest);
    }
    return true;
}

void RGController::HandAtk(bool val) { hand->SetAttack(val); }

bool RGController::FoeAtArm() { return target_obj && !hand->IsMelee() && Distance(target_obj->Position(), Position()) < 2; }
void RGController::Cut(const Ref<RGHand>& with) { with->AtkCut(facing(), role_attribute->atk, role_attribute->critical); }

void RGController::BtnSwitchWeaponClick() {
    if (dead) return;
    if (MountFights())
        mount->SwitchWeapon();
    else
        SwitchWeapon();
}

void RGController::SwitchWeapon() {
    hand->SwitchWeapon();
    if (hand->front_weapon) {
        hand->front_weapon->afterAttack.Remove(this, &RGController::WeaponAttackEvent);
        hand->front_weapon->afterAttack.Add(this, &RGController::WeaponAttackEvent);
    }
    OfferFusion();
    SetTouchable(true);
}

void RGController::OfferFusion() {
    if (const Ref<RGWeapon> found = IsLocalPlayer() && in_item() ? item_tf->Get<RGWeapon>() : Ref<RGWeapon>())
        found->ResetFusionButton(this, true);
}

void RGController::BtnSpecialClick(bool isDown, emSpecialBtnType btnType) {
    if (isDown && dead) return;
    if (btnType == emSpecialBtnType::Fusion) FusionClick(isDown);
    if (btnType == emSpecialBtnType::Special) SpecialClick(isDown);
}
void RGController::SpecialClick(bool isDown) {
    if (mount)
        mount->SpecialClick(isDown);
    else if (CanTriggerSpecialWeapon())
        TriggerSpecialWeapon(isDown);
}
bool RGController::CanTriggerSpecialWeapon() { return hand->front_weapon && hand->front_weapon->isSpecialWeapon(); }
void RGController::TriggerSpecialWeapon(bool isDown) {
    if (IWeaponSpecial* special = hand->front_weapon->weaponSpecial()) special->WeaponSpecial(isDown);
    RoleSpecialEvent(isDown);
}
void RGController::FusionClick(bool isDown) {
    if (!isDown || !IsLocalPlayer() || !in_item()) return;
    if (const Ref<RGWeapon> weapon = item_tf->Get<RGWeapon>()) weapon->FusionTrigger(Ref<RGController>(this));
}

// Things to use.

void RGController::SetItemtf(Ref<Object> value) {
    if (const Ref<UICanvas> screen = UICanvas::GetInstance(); screen && IsLocalPlayer()) screen->SwitchAtkBtn(!value);
    const Ref<Object> before = std::exchange(item_tf, value);
    if (!(before == value)) asked = false;
    at_thing = bool(value);
    if (value) {
        done_with = {};
        std::erase(turned_from, value);
    }
    if (before && !(before == value)) {
        if (value)
            turned_from.push_back(before);
        else
            done_with = before;
        if (const Ref<RGWeapon> weapon = before->Get<RGWeapon>(); weapon && IsLocalPlayer()) weapon->ResetFusionButton(this, false);
    }
    if (hand->front_weapon) hand->front_weapon->FlushIcon();
}
// What is taken or destroyed can't say that the hero has left it.
void RGController::ForgetVanishedThing() {
    if (!at_thing || item_tf) return;
    SetItemtf({});
    if (IsLocalPlayer()) Focus::HideLabels();
}
// Things lie closer than they reach. Whoever leaves one still stands at the other, and comes to it anew, with its label. What he has
// used he leaves by walking away, or a second press would buy what lies beside it.
void RGController::TurnBackToThing() {
    if (turned_from.empty() || item_tf) return;
    // What can be set up is found by the builder's staff, everything else by his body.
    const Ref<Collider> body = Get<Collider>(), staff = PartOf<Collider>(hand->front_weapon);
    const auto touched = [&](const Ref<Object>& thing) -> Ref<Collider> {
        if (!thing || thing->Destroyed()) return {};
        const Ref<Collider>& finder = thing->Get<ISBSettable>() ? staff : body;
        if (!finder || (finder == staff && !staff->Enabled())) return {};
        for (const Ref<Collider>& reach : thing->GetAll<Collider>())
            if (reach->ActiveAndEnabled() && reach->Touches(finder)) return reach;
        return {};
    };
    if (touched(done_with)) return;
    while (!turned_from.empty() && !item_tf) {
        const Ref<Object> thing = turned_from.back();
        turned_from.pop_back();
        const Ref<Collider> reach = touched(thing);
        if (!reach) continue;
        if (thing->Get<ISBSettable>())
            hand->front_weapon->TriggerEnter(reach);
        else
            for (const Ref<Behaviour>& each : thing->GetAll<Behaviour>()) each->TriggerEnter(body);
    }
}
void RGController::TriggerItem() {
    if (!item_tf) return;
    asked = true;
    if (const Ref<ItemInterface> item = item_tf->Get<ItemInterface>()) item->ItemTrigger(Ref<RGController>(this));
}
void RGController::PickUpItem(Ref<Object> temp_tf, bool fusion) {
    hand->PickUpItem(temp_tf, fusion);
    SetItemtf({});
    // Between his press and the host's answer he may have fallen, and others hear of both in another order.
    if (dead && HasWeapon(phoenix) && !IsCallPending("ForceReborn")) CallLater("ForceReborn", 2);
}

// Weapons.

Ref<RGWeapon> RGController::DropWeapon() { return hand->DropWeapon(); }
void RGController::SetWeapon(Ref<RGWeapon> weapon) {
    if (!weapon) return;
    if (const Ref<RGWeapon> old = hand->DropWeapon()) Destroy(old->object());
    hand->PickUpItem(weapon->object(), false);
}
bool RGController::HasWeapon(const std::string& weaponName) { return hand->HasWeapon(weaponName); }
bool RGController::HoldingWeapon(const std::string& weaponName) { return hand->front_weapon && hand->front_weapon->Name() == weaponName; }
std::string RGController::GetHoldingWeaponName() { return hand->front_weapon ? hand->front_weapon->Name() : ""; }
Ref<RGWeapon> RGController::GetPhatomWeapon(Ref<RGWeapon>) { return hand ? hand->GetBackWeapon(false) : Ref<RGWeapon>(); }

// Whoever goes on to the next level in the middle of a meal has it in his hand there.
static void CutMealShort(RGHand& hand) {
    if (!hand.front_weapon || hand.front_weapon->object()->Parent() == hand.object()) return;
    hand.StopWeapon();
    hand.StartWeapon();
}

std::vector<BattleData::WeaponInBattle> RGController::GetWeaponsData() {
    const Ref<RGController> own = Focus::OwnHero();
    const RGController& hero = own ? *own : *this;
    const Ref<RGHand> held_by = hero.hand;
    CutMealShort(*held_by);
    const Ref<Object> back = hero.Find("img/back");
    std::vector<BattleData::WeaponInBattle> weapons;
    const auto list = [&](const Ref<Object>& carried) {
        const Ref<RGWeapon> weapon = carried->Get<RGWeapon>();
        if (weapon && !weapon->IsInvisibleWeapon()) weapons.push_back({weapon->Name(), weapon->GetWeaponItems(), weapon->additionLevel});
    };
    if (held_by->front_weapon)
        list(held_by->front_weapon->object());
    else if (!back->GetInChildren<RGWeapon>(true))
        weapons.emplace_back();
    for (int i = 0; i < back->ChildCount(); ++i) list(back->Child(i));
    const std::vector<Ref<RGWeapon>> all = held_by->GetAllWeapons();
    for (auto weapon = all.rbegin(); weapon != all.rend(); ++weapon) (*weapon)->RememberUses();
    return weapons;
}

void RGController::ChangeWeaponSpeed(float factor, float duration, bool hasEffect) {
    if (!hand) return;
    if (hasEffect)
        if (const Template effect = ResourcesUtil::Load("effect_atk_up")) PrefabPool::Inst()->Take(effect, Position());
    if (hand->front_weapon) hand->front_weapon->SetWeaponSpeed(factor, duration);
    for (const Ref<RGWeapon>& weapon : hand->GetBackWeapons()) weapon->SetWeaponSpeed(factor, duration);
}
void RGController::BuffChangeWeaponSpeed(float factor, float duration) {
    for (const Ref<RGWeapon>& weapon : hand->GetAllWeapons()) weapon->BuffSetWeaponSpeed(factor, duration);
}
void RGController::AttackSpeedChange() {
    if (!hand) return;
    if (hand->front_weapon) hand->front_weapon->ResetWeaponSpeed();
    for (const Ref<RGWeapon>& weapon : hand->GetBackWeapons()) weapon->ResetWeaponSpeed();
}

// Skills.

static bool Held(const SkillInfo& skill) { return skill.skillType == emSkillType::Prepare || skill.skillType == emSkillType::Channel; }

void RGController::BtnSkillClick(bool isDown) {
    if (isDown)
        BtnSkillDown();
    else
        BtnSkillUp();
}
void RGController::BtnSkillDown() {
    RoleSkillStartEvent();
    if (mount)
        mount->RoleSkill();
    else if (Held(skillInfo()))
        RoleSkillStart();
    else
        RoleSkill();
}
void RGController::BtnSkillUp() {
    if (!skillCasting || !Held(skillInfo())) return;
    if (skillInfo().skillType == emSkillType::Prepare)
        RoleSkill();
    else
        RoleSkillEnd();
}
void RGController::RoleSkillStart() {
    skillCasting = true;
    skillInfo().time = 0;
}
void RGController::RoleSkill() {
    if (skillIndex == 1)
        RoleSkill1();
    else
        RoleSkill0();
}
void RGController::RoleSkillEnd() {
    if (skillIndex == 1)
        RoleSkillEnd1();
    else
        RoleSkillEnd0();
}

void RGController::SetSkillIndex(int index) {
    skillIndex = index;
    skillInfo().count = skillInfo().maxCount;
}

bool RGController::CanCast() { return awake && !skillCasting && role_attribute->skill_ready(); }
bool RGController::BeginSkill() {
    if (!CanCast()) return false;
    Cast();
    return true;
}
void RGController::Cast() {
    anim->SetInteger("skill_idx", skillIndex);
    anim->SetTrigger("cast");
    CastStatue();
}
void RGController::EndSkill() {
    skillCasting = false;
    role_attribute->ReSetSkillReload();
    UpdateShadowLock();
}
void RGController::TakeBackLater(std::string_view method, float delay) {
    CallLater(method, delay);
    to_take_back.emplace(method);
}

SkillMoment RGController::FindSkill() {
    const SkillInfo& skill = skillInfo();
    return {SkillRuns(), skill.hasMultiCount() ? skill.count : int(role_attribute->skill_ready()), skill.time};
}
void RGController::RepeatSkill(bool isDown, const SkillMoment& found) {
    if (found.runs && !SkillRuns()) return;  // it is over here, and that press began none
    if (!found.runs) StopSkill();
    role_attribute->SetReady(found.ready);
    skillInfo().time = std::clamp(found.drawn, 0.f, skillInfo().maxTime);
    BtnSkillClick(isDown);
}
void RGController::StopSkill() {
    if (!skillCasting || !SkillRuns()) return;
    CancelCalls("RoleSkillEnd");
    RoleSkillEnd();
}

void RGController::CastStatue() {
    // Statues use their skill when they are told so; those of the run are children of the hero.
    const bool all = GameUtil::HasFactor(emBattleFactor::MultiStatue);
    for (int i = 0; i < object()->ChildCount(); ++i) {
        const Ref<Object> child = object()->Child(i);
        if (child->name != "buff_statue") continue;
        child->Send("UseSkill");
        if (!all) return;
    }
}

void RGController::UpdateShadowLock() {
    const bool ready = role_attribute && role_attribute->skill_ready();
    shadow_lock->colour = ready ? Colour::Hex(0x3ce94b) : Colour::Hex(0x1b6405);
}

void RGController::ShowSkillCDEffect() {
    if (!IsLocalPlayer()) return;
    if (skillInfo().count < 2) RGMusicManager::Inst()->PlayEffect(RGMusicManager::emEffect::CdReady);  // one charge is enough
    Ref<Object> effect = Find("skill_cd_effect");
    if (!effect) {
        const Template prefab = ResourcesUtil::Load("skill_cd_effect");
        if (!prefab) return;
        effect = Clone(prefab, object());
        effect->name = "skill_cd_effect";
        effect->SetLocalPosition({0, .5f});
    }
    effect->Get<Animator>()->Play("skill_cd_effect");
}

std::string RGController::GetSkillName(int index) { return NameUtil::GetSkillName(GetHeroType(), index); }
std::string RGController::GetSkillDesc(int index) {
    return ScriptLocalization::Get(NameUtil::SkillTerm(int(GetHeroType()), index, "info"));
}

// It counts skins from one.
Template RGController::GetSkillObject(int) { return ForSkin(skillInfo().skillObjects, GetSkinIndex() - 1); }
