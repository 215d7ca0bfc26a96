/*
 * Sets down turrets and puts him into a mech, and keeps an animated clock in step with the
 * cool-down for the master skin. A turret ends its skill at once and lives on in battery_list,
 * while the mech keeps skillCasting set until RoleSkillEnd1, which the mech's own death calls
 * through onDead. The in_skill flag of the animator is shared by the mech and the clock, so
 * mounting, landing, dying and getting up all have to bring the flag, the clock and the waiting
 * EndShowInSkill call into line.
 */
#include "game/characters/heroes/engineer.h"

#include <nlohmann/json.hpp>

#include "game/characters/heroes/skills.h"
#include "game/characters/role_attribute_player.h"
#include "game/companions/mount_controller.h"
#include "game/companions/mounts/mech_infos.h"
#include "game/companions/summons/battery_controller.h"
#include "game/data/saves/item_data.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/foundation/lists/weapon_kinds.h"
#include "game/run/game_util.h"
#include "game/weapons/hand.h"

void C06Controller::SetUpChar() {
    RGController::SetUpChar();
    MasterSkinHandCheck();
}
void C06Controller::SwitchWeapon() {
    RGController::SwitchWeapon();
    MasterSkinHandCheck();
}
void C06Controller::PickUpItem(Ref<Object> temp_tf, bool fusion) {
    RGController::PickUpItem(temp_tf, fusion);
    MasterSkinHandCheck();
}
// Depends on the weapon in hand, so it runs after the base calls that may change it. Without the
// master skin or that gun the hand goes back to its usual place.
void C06Controller::MasterSkinHandCheck() {
    hand->object()->SetLocalPosition(is_master() && HoldingWeapon("weapon_init_engineerx") ? master_hand_position : init_hand_position);
}

void C06Controller::GetHurt(int damage, Ref<Object> source_object) {
    if (is_master() && master_clip_hit) clip_hit = master_clip_hit;
    RGController::GetHurt(damage, source_object);
}

// The turret.

void C06Controller::RoleSkill0() {
    if (!BeginSkill()) return;
    the_battery = Clone(battery, Position())->Get<RGBatteryController>();
    the_battery->Find("img/h1/smg")->Get<RGWeapon>()->bulletsInfo.at(0).bulletProto = ForSkin(battery_bullets, GetSkinIndex());
    the_battery->master_tf = object();
    the_battery->intensify = role_attribute->skill_strengthen();
    the_battery->additionLevel = additionLevel();
    the_battery->object()->SetActive(true);
    PlaySkillSound(clip_skill);
    RoleSkillEnd();
    EndShowWithCoolDown();
    if (is_master()) StartClock();

    // Gone and dead turrets leave the list first, so they don't count against the limit. With 3
    // standing and a limit of 3, the fourth makes the oldest die.
    UpdateBatteryList();
    battery_list.push_back(the_battery);
    if (int(battery_list.size()) > battery_max_num) battery_list.front()->Dead();
    if (is_fire_god()) ShowFireGod();
}

void C06Controller::UpdateBatteryList() {
    std::erase_if(battery_list, [](const Ref<RGBatteryController>& turret) { return !turret || turret->dead; });
}

void C06Controller::ShowFireGod() { ShowEffect("effect_c6_skin9", transform_img); }

// The mech.

void C06Controller::RoleSkill1() {
    if (!BeginSkill()) return;
    skillCasting = true;
    ChooseMech();
    const bool known = !mechName.empty() && Content::HasTemplate(mechName);
    skill_mech = Clone(known ? ResourcesUtil::Load(mechName) : skillInfo().skillObject(), Position())->Get<RGMountController>();
    FitOut(*skill_mech);
    skill_mech->canTakeoff = false;
    skill_mech->onDead = [self = Ref<C06Controller>(this)] {
        if (self) self->RoleSkillEnd1();
    };
    skill_mech->Mount(this);
    skill_mech->StartConsumingHp();
    skill_mech->ShowUp();
    Destroy(Ref<Component>(skill_mech->Get<MechUpdate>()));
    if (is_master()) {
        anim->SetBool("in_skill", true);
        CancelCalls("EndShowInSkill");
    }
    PlaySkillSound(skillInfo().audioClip());
}

// In a single game the mech parked in his room comes first; otherwise the name is the default or
// the one from SetExtraData. Once m_mech_0 has its suffix it no longer matches, so a later use
// doesn't add a second one.
void C06Controller::ChooseMech() {
    if (const std::string& parked = ItemData::data().mechInRoom; GameUtil::IsSingleGame() && !parked.empty()) mechName = parked;
    if (mechName == "m_mech_0") mechName += is_master() ? "_s6" : is_master2() ? "_s8" : "";
}

// At level 4 the attack is multiplied by 1.6, and then GunMechBoom is set to a flat 70, which has
// to come last to hold. max_hp, 8 to 14, is set before RestoreHealth so that the mech starts full.
void C06Controller::FitOut(RGMountController& mech) {
    const float level = float(additionLevel());
    mech.ChangeAtk(1 + .15f * level, emChangeValueType::Multiply);
    for (const Ref<RGWeapon>& weapon : mech.object()->GetAllInChildren<RGWeapon>(true))
        if (weapon->Class().name == "GunMechBoom") weapon->ChangeAtk(50 + 5 * level, emChangeValueType::Set);
    mech.attribute->max_hp = (role_attribute->skill_strengthen() ? 12 : 8) + (HasTalent(emBuff::ExpertPet) ? 2 : 0);
    mech.speedRate = 0;
    mech.RestoreHealth(mech.attribute->max_hp);
}

// Also ends the skill while he still sits in the mech. onDead is emptied before Dead(), which
// would otherwise call back into this method. The clock starts again only if he is on foot by
// then.
void C06Controller::RoleSkillEnd1() {
    if (const Ref<RGMountController> mech = mount; mech && !mech->canTakeoff) {
        mech->onDead = {};
        mech->Dead();
    }
    EndSkill();
    if (!mount) LandShowMasterCDAni();
}

// What the other players have to know of him: the mech that stands in his hero room.

std::string C06Controller::GetExtraData() {
    Data extra = Data::object();
    if (const std::string& parked = ItemData::data().mechInRoom; !parked.empty()) extra["mech_name"] = parked;
    return extra.dump();
}

// Parses without exceptions: broken text gives a value that is no object and is logged. The check
// that each value is a string keeps extra.value() from throwing on another type. In both cases
// mechName stays as it was.
void C06Controller::SetExtraData(std::string str) {
    if (str.empty()) return;
    const Data extra = Data::parse(str, nullptr, false);
    if (!extra.is_object() || !std::all_of(extra.begin(), extra.end(), [](const Data& value) { return value.is_string(); }))
        return LogError("The engineer's extra data is no table of texts: " + str);
    if (const std::string name = extra.value("mech_name", ""); !name.empty()) mechName = name;
}

// The clock.

void C06Controller::StartClock() {
    anim->SetBool("in_skill", true);
    if (!cd_anim) {
        const Ref<Object> clock = ShowEffect("cd_clock", Find("img/head_effect"));
        // A body scaled to 1.5 lifts the clock by 1.6 * .5 = .8.
        clock->SetLocalPosition({0, 1.6f * (bodyRenderer->object()->LocalScale().y - 1)});
        cd_anim = clock->Get<Animator>();
    }
    ResetCdAnimSpeed();
    ShowClock(true);
    // Enters the animation part-way: 3 seconds into a cool-down of 12 it starts at .25.
    cd_anim->Play("loading", role_attribute->role_skill_time() / role_attribute->skillCd());
}

void C06Controller::ShowClock(bool shown) {
    if (cd_anim) cd_anim->object()->SetActive(shown);
}

void C06Controller::ResetCdAnimSpeed() {
    if (cd_anim) cd_anim->speed = std::max(.01f, 1 / role_attribute->skillCd());
}

// Plans the end for when the cool-down is over: 3 seconds into 12, that is 9 seconds from now. The
// earlier call is cancelled first, or it would clear the flag too soon.
void C06Controller::EndShowWithCoolDown() {
    CancelCalls("EndShowInSkill");
    CallLater("EndShowInSkill", role_attribute->skillCd() - role_attribute->role_skill_time());
}

// The mech needs in_skill too, so the flag stays while skillCasting is set.
void C06Controller::EndShowInSkill() {
    if (is_master() && !skillCasting) anim->SetBool("in_skill", false);
}

void C06Controller::LandShowMasterCDAni() {
    if (!is_master()) return;
    StartClock();
    EndShowWithCoolDown();
}

void C06Controller::DeadChild() {
    if (cd_anim) cd_anim->speed = 0;
}

void C06Controller::GetUp(bool uiReborn) {
    RGController::GetUp(uiReborn);
    if (!is_master()) return;
    ResetCdAnimSpeed();
    EndShowWithCoolDown();
}

// On foot this is false, so the callers go on to deal with the clock.
bool C06Controller::RidesWithoutClock() {
    return mount && (!mount->Name().starts_with("m_mech") || mount->Name().find("m_mech_4") != std::string::npos);
}

void C06Controller::OnMount(bool isMount) {
    RGController::OnMount(isMount);
    if (RidesWithoutClock()) return;
    ShowClock(false);
    // RoleSkill1 stores skill_mech before it mounts, so his own mech is recognised here and the
    // flag is left to that method.
    if (mount && mount == skill_mech) return;
    CancelCalls("EndShowInSkill");
    if (CanCast()) anim->SetBool("in_skill", true);
}

// If he can cast again, the flag and the clock go. Otherwise the clock picks up where the
// cool-down stands, provided StartClock has made one before.
void C06Controller::Land() {
    RGController::Land();
    if (RidesWithoutClock()) return;
    if (CanCast()) {
        CancelCalls("EndShowInSkill");
        anim->SetBool("in_skill", false);
        ShowClock(false);
    } else if (cd_anim) {
        StartClock();
        EndShowWithCoolDown();
    }
}

CLASS(C06Controller, RGController) {
    FIELDS(battery, battery_bullets, battery_max_num, master_skin_index, master_hand_position, init_hand_position, master_clip_hit);
    // CallLater and CancelCalls use this method by name, so a rename has to reach those strings as
    // well.
    METHODS(EndShowInSkill);
    PATHS("img/head_effect");
    AT_LEAST(skills[1].skillObjects, 1);
    TEMPLATES("m_mech_0_s6", "m_mech_0_s8");
}
