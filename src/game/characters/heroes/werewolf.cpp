/*
 * Turns the Werewolf into a wolf and back, and holds the hooks that both of his skills share.
 * RoleSkill0 heals him and schedules Transfiguration, which swaps the weapon for claws, speeds him
 * up and starts a countdown; strikes prolong it, and RoleSkill0End undoes the changes. Between the
 * cast and the wolf only changing is set, afterwards skillCasting, and the code that stops or
 * blocks the skill depends on that difference. The claws, the damage and the howl also serve the
 * combo.
 */
#include "game/characters/heroes/werewolf.h"

#include "game/characters/heroes/skills.h"
#include "game/characters/role_attribute_player.h"
#include "game/foundation/lists/game_constants.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/hud/hud_canvas.h"
#include "game/weapons/hand.h"

static constexpr float wolf_lasts = 5;    // seconds, without a strike
static constexpr float wolf_speed = .3f;  // added to his speed rate

void C10Controller::WhenCreated() {
    RGController::WhenCreated();
    paw_l = Find("img/paw_l");
    paw_r = Find("img/paw_r");
    head_s8_obj = Find("img/body_head");
    head_s8_obj->SetActive(false);
    pawLEffectTransform = paw_l->Find("effect");
    pawREffectTransform = paw_r->Find("effect");
    if (!HasTalent(emBuff::MasterSwordRange)) return;
    for (const Ref<Object>& effect : {pawLEffectTransform, pawREffectTransform})
        effect->SetLocalScale(effect->LocalScale() * RGGameConst::BUFF_LARGE_SWORD_SCALE);
}

void C10Controller::SetUpChar() {
    RGController::SetUpChar();
    // The extra charges belong to the combo alone, and only once he is trained.
    if (skillIndex == 1 && role_attribute->skill_strengthen()) AddCharges(*this, trained_charges);
}

void C10Controller::EveryFrame() {
    RGController::EveryFrame();
    if (!awake) return;
    if (inSkill0()) {
        in_skill_time -= Time::Delta();
        if (const Ref<UICanvas> screen = UICanvas::GetInstance(); screen && IsLocalPlayer())
            screen->UpdateSkillMask(in_skill_time, wolf_lasts, -1, false);
        if (in_skill_time <= 0 && IsLocalPlayer()) RoleSkillEnd();  // each strike adds to it, and a copy may miss some: it is told
    }
    Skill1Update();
}

void C10Controller::SwitchWeapon() {
    // His weapon is hidden while the claws are out, and a switch would interfere with that.
    if (!skillCasting) RGController::SwitchWeapon();
}

void C10Controller::AutoLock() {
    RGController::AutoLock();
    // The claws turn with the hand, whose weapon they replace.
    for (const Ref<Object>& paw : {paw_l, paw_r}) paw->SetLocalRotation(hand->object()->LocalRotation());
}

void C10Controller::RoleAtk(bool value) {
    RoleAttackEvent(value);
    // The combo is driven by the animator, so the button does nothing meanwhile.
    if (!awake || inSkill1()) return;
    // For the wolf the button only sets a flag of the animator; the clip then calls SkillAtk at
    // the moment of each strike.
    if (inSkill0()) return anim->SetBool("skill_atk", value);
    if (value && in_item()) return TriggerItem();
    if (!value || !CutInstead(2)) hand->SetAttack(value);
}

void C10Controller::GetHurt(int damage, Ref<Object> source_object) {
    // The combo protects him in any case, the wolf only when trained. A hit of 10 becomes 3.
    const bool thick_fur = inSkill1() || (inSkill0() && role_attribute->skill_strengthen());
    RGController::GetHurt(thick_fur ? std::max(1, damage / 3) : damage, source_object);
}

void C10Controller::DeadChild() {
    changing = false;
    if (skillCasting) RoleSkillEnd();
}

// Converted before the division, which would otherwise give whole numbers: 2 of 8 health makes
// 1.75.
float C10Controller::Fury() { return 2 - float(role_attribute->hp) / float(role_attribute->max_hp); }
// Half the level is rounded down first, then the product: 6 with a level of 3 is 7, times 1.75 is
// 12.
int C10Controller::GetSkillDamage(int baseDamage) { return int(Fury() * float(baseDamage + additionLevel() / 2)); }
int C10Controller::GetSkillCritic() { return int(Fury() * 50); }

void C10Controller::ShowClaws(bool on) {
    // This is what makes inSkill0 or inSkill1 true, so both skills begin and end through here.
    skillCasting = on;
    anim->SetBool("in_skill", on);
    for (const Ref<Object>& paw : {paw_l, paw_r}) paw->SetActive(on);
    if (on)
        hand->HideWeapon();
    else
        hand->ShowWeapon();
    if (!isMasterSkin()) return;
    head_s8_obj->SetActive(on);
    for (const char* path : {"img/body_head/particle", "img/paw_l/paw/particle_l", "img/paw_r/paw/particle_r"})
        if (const Ref<Object> flames = Find(path)) {
            if (on)
                flames->Get<Particles>()->Play();
            else
                flames->Get<Particles>()->Stop();
        }
}

void C10Controller::Howl() { PlaySkillSound(isMasterSkin2() ? skillInfo().audioClips.at(2) : clip_skill); }

void C10Controller::RoleSkill0() {
    if (changing || !BeginSkill()) return;
    const int health = role_attribute->hp, full = role_attribute->max_hp, half = (full + 1) / 2;
    // From a quarter of his health up he is filled to half, below that the full amount is asked
    // for. With a maximum of 8, a health of 3 gets 1, a health of 1 asks for 8, and 4 or more gets
    // nothing.
    if (health < half) role_attribute->RestoreHealth(health >= full / 4 ? half - health : full, false);
    ShowEffect(GetSkillEffectBySkinIndex(GetSkinIndex()), object());
    CallLater("Transfiguration", .4f);
    StartHitTrigger(1);
    Howl();
    // Blocks a second cast, and tells StopSkill that there is no wolf to undo yet.
    changing = true;
}

void C10Controller::Transfiguration() {
    changing = false;
    if (mount) return EndSkill();  // he has got on meanwhile, and a wolf can't ride
    ShowClaws(true);
    anim->SetBool("skill_atk", false);
    // Saved before the talent multiplies it, so that the end can put back exactly this speed.
    calm_speed = anim->speed;
    if (HasTalent(emBuff::MasterSpeedAtk)) anim->speed *= RGGameConst::BUFF_ATK_SPEED;
    in_skill_time = wolf_lasts;
    role_attribute->speed_rate += wolf_speed;
}

void C10Controller::StopSkill() {
    // While he is still changing, neither claws nor speed have been applied, so cancelling the
    // call and ending the skill is enough; RoleSkill0End would take away speed that he never got.
    if (!std::exchange(changing, false)) return RGController::StopSkill();
    CancelCalls("Transfiguration");
    EndSkill();
}

void C10Controller::SkillAtk() {
    in_skill_time += .12f;
    SkillStrike(*this, skill_atk_obj, Position(), {.damage = GetSkillDamage(6), .critical = GetSkillCritic(), .repel = 3});
    PlaySkillSound(paw_clip);
    if (!skillCasting) return;
    GetForce(move_dir.Normalized(), 30);
    // Arms HurtSomeOne for one hit, so a strike that catches several enemies counts once.
    skill_atk = true;
}

void C10Controller::HurtSomeOne() {
    // The count rises only if the first two checks pass. The third strike that hits brings the
    // armour.
    if (!skillCasting || !std::exchange(skill_atk, false) || ++hurt_count <= 2) return;
    hurt_count = 0;
    role_attribute->RestoreArmor(1, false);
}

void C10Controller::RoleSkill0End() {
    ShowClaws(false);
    // A button still held would otherwise leave the flag set for the next time.
    anim->SetBool("skill_atk", false);
    anim->speed = calm_speed;
    role_attribute->speed_rate -= wolf_speed;
    EndSkill();
}

CLASS(C10Controller, RGController) {
    FIELDS(skill_atk_obj, paw_clip);
    METHODS(Transfiguration, SkillAtk, Skill1AtkCheck, Skill1FlushComboCount);
    PATHS("img/paw_l/effect", "img/paw_r/effect", "img/body_head");
    // The animation clips call these two by name.
    CLIP_EVENTS("SkillAtk", "Skill1AtkCheck");
    // One for each entry of ComboObject, which serves as the index.
    AT_LEAST(skills[1].skillObjects, 6);
    // Howl takes the third clip of whichever skill is running, so both need three.
    AT_LEAST(skills[0].audioClips, 3);
    AT_LEAST(skills[1].audioClips, 3);
    TEMPLATES("effect_c10_skill", "effect_c10_skill_skin8");
}
