/*
 * Gives the Paladin a turning shield as his first skill and a giant to ride as his second. The
 * shield has its own store of points, which GetHurt draws on while aiming() holds, and it ends by
 * a timer or when the store falls below zero. The giant is a mount he can't leave by himself;
 * ending the skill shrinks it and then lets it die. With skill_strengthen the shield restores
 * energy and the giant gains defence.
 */
#include "game/characters/heroes/paladin.h"

#include <nlohmann/json.hpp>

#include "game/bullets/bullet.h"
#include "game/characters/hero_template.h"
#include "game/characters/heroes/skills.h"
#include "game/characters/role_attribute_player.h"
#include "game/companions/mount_controller.h"
#include "game/data/saves/battle_data.h"
#include "game/data/tables/achieve_infos.h"
#include "game/foundation/lists/heroes_and_pets.h"
#include "game/foundation/lists/weapon_kinds.h"
#include "game/weapons/hand.h"

// Shared by the blows that GetHurt takes on the shield and the enemy bullets that touch it.
static constexpr int energy_of_a_hit = 2;

void C08Controller::WhenCreated() {
    RGController::WhenCreated();
    shield_tf = Find("shield");
    shield_anim = shield_tf->Get<Animator>();
    shield_sp = Find("shield/img")->Get<SpriteRenderer>();
    if (const Ref<Object> light = Find("shield/light")) light_sp = light->Get<SpriteRenderer>();
}

void C08Controller::WhenStarted() {
    OnSkillChanged();
    Find("img/shield")->Send("OnSkinChanged", Data(GetSkinIndex()));
    RGController::WhenStarted();
}

void C08Controller::EveryFrame() {
    RGController::EveryFrame();
    // Multiplied by the frame's time, so shield_rot_speed is a speed per second whatever the frame
    // rate.
    if (awake && skillCasting) shield_tf->SetLocalAngle(shield_tf->LocalAngle() + Time::Delta() * float(shield_rot_speed));
}

// The shield on his arm belongs to the first skill only. With it his hand sits .4 to the side and
// on layer 4, without it in the middle and on layer 6.
void C08Controller::OnSkillChanged() {
    const bool with_shield = skillIndex == 0;
    hand->object()->SetLocalPosition({with_shield ? .4f : 0, .6f});
    hand->target_layer = with_shield ? 4 : 6;
    Find("img/shield")->SetActive(with_shield);
}

void C08Controller::OnMount(bool isMount) {
    RGController::OnMount(isMount);
    // Hidden while he rides. Getting off brings it back only if the first skill is the chosen one.
    Find("img/shield")->SetActive(!isMount && skillIndex == 0);
}

void C08Controller::DeadChild() {
    if (skillCasting) RoleSkillEnd();
}

// The shield.

void C08Controller::RoleSkill0() {
    if (!BeginSkill()) return;
    // Divides as float to keep the thirds: an additionLevel of 4 adds 1.33 seconds, where whole
    // numbers would add 1.
    role_attribute->this_skill_time = skillInfo().maxTime + float(additionLevel()) / 3;
    skillCasting = true;
    shield_value = 99999;
    shield_anim->SetBool("show", true);
    shield_tf->Get<C08Shield>()->UpdateInfo(BulletInfo().SetCamp(camp()).SetSourceObject(object()), DamageInfo().SetCamp(camp()));
    DressShield(std::size_t(GetSkinIndex()));
    CallLater("RoleSkillEnd", role_attribute->in_skill_time);
    PlaySkillSound(clip_skill);
    shield_tf->SetLocalRotation({});
}

void C08Controller::DressShield(std::size_t skin) {
    // A skin without a sprite in the list keeps both sprite and colour as they are. The light is
    // coloured in any case, so light_color needs an entry for each skin.
    if (skin < shiled_texs.size()) {
        shield_sp->sprite = shiled_texs[skin];
        shield_sp->colour = shield_color.at(skin);
    }
    if (light_sp) light_sp->colour = light_color.at(skin);
    if (skin >= shield_particle_infos.size() || !shield_particle_infos[skin].show_particle) return;
    // Remembered so that RoleSkillEnd0 can switch off the same particles.
    shield_ps_obj = shield_particle_infos[skin].particle;
    if (shield_ps_obj) shield_ps_obj->SetActive(true);
}

void C08Controller::GetHurt(int damage, Ref<Object> source_object) {
    if (!aiming()) return RGController::GetHurt(damage, source_object);
    if (!awake) return;
    shield_value -= damage;
    if (role_attribute->skill_strengthen()) role_attribute->RestoreEnergy(energy_of_a_hit, false, false);
    // The store may reach exactly zero: after 99999 damage the shield still stands, and the next
    // point ends it.
    if (shield_value >= 0) return;
    // Otherwise the timer from RoleSkill0 would still fire, and could cut short a later cast.
    CancelCalls("RoleSkillEnd");
    RoleSkillEnd();
}

void C08Controller::RoleSkillEnd0() {
    shield_anim->SetBool("show", false);
    EndSkill();
    if (shield_ps_obj) shield_ps_obj->SetActive(false);
}

bool C08Shield::IsLocalPlayer() { return RGController::IsLocalPlayer(GetInParents<RGController>()); }

// The hero's level is asked for at each shot: in the hero room it isn't known before he is chosen.
void C08Shield::TriggerEnter(Ref<Collider> other) {
    const Ref<RoleAttributePlayer> attribute = GetInParents<RoleAttributePlayer>();
    if (!attribute || !attribute->skill_strengthen() || other->Tag() != "Bullet") return;
    const Ref<RGBullet> shot = other->GetInParents<RGBullet>(true);
    if (shot && shot->IsEnemyBullet()) attribute->RestoreEnergy(energy_of_a_hit, false, false);
}

// The paladin of this device earns a skin by what his shield stops.
void C08Shield::OnParry() {
    if (!IsLocalPlayer()) return;
    // Counts first and then checks, so the parry that reaches the goal already unlocks the skin.
    AchieveInfos::info().CheckUnlock(emAchievementType::UnlockC08MasterSkin, ++BattleData::data().c08_skill_def_times, {}, emHero::Paladin);
}

// The giant.

void C08Controller::RoleSkill1() {
    if (!BeginSkill()) return;
    role_attribute->this_skill_time = skillInfo().maxTime;
    skillCasting = true;
    const Ref<RGMountController> giant = Clone(SkillObjectOfSkin(*this), Position())->Get<RGMountController>();
    giant->ChangeAtk(float(additionLevel()), emChangeValueType::Add);
    // Besides keeping him in the saddle, it tells RoleSkillEnd1 that this mount came from the
    // skill.
    giant->canTakeoff = false;
    giant->Mount(this);
    giant->defence = role_attribute->skill_strengthen() ? 3 : 0;
    const Ref<Object> figure = giant->Find("img");
    // Starts at normal size and grows to 1.75 within .75 seconds.
    figure->SetLocalScale(1);
    ScaleTo(figure, {1.75f, 1.75f}, .75f);
    PlaySkillSound(skillInfo().audioClip());
}

void C08Controller::RoleSkillEnd1() {
    // Without a mount, or on one he may leave by himself, there is no giant to shrink and the
    // skill ends at once.
    if (!mount || mount->canTakeoff) return EndSkill();
    // A second call during the half second of shrinking returns here, so there is one timer and
    // one death.
    if (std::exchange(shrinking, true)) return;
    const Ref<Object> figure = mount->Find("img");
    // The giant may still be growing if the skill ends early, and two tweens would pull at the
    // same scale.
    KillTweens(figure);
    ScaleTo(figure, {1, 1}, .5f);
    // The hero's own timer: the skill also has to end if the giant is gone before it has shrunk.
    TweenTimer(.5f).SetTarget(object()).OnComplete([this, giant = mount] {
        shrinking = false;
        if (giant) {
            // Clears the listeners first, so that this death, which is only the end of the skill,
            // calls none of them.
            giant->onDead = {};
            giant->Dead();
        }
        EndSkill();
    });
}

RECORD(ShieldParticleInfo) { FIELDS(particle, show_particle); }
CLASS(C08Controller, RGController) {
    FIELDS(shield_rot_speed, shiled_texs, shield_color, light_color, shield_particle_infos);
    PATHS("shield", "shield/img", "img/shield");
    AT_LEAST(skills[1].skillObjects, 1);
    // DressShield reads both colour lists by skin number with at(), which throws if one is too
    // short.
    AT_LEAST(shield_color, one_for_each_skin);
    AT_LEAST(light_color, one_for_each_skin);
}
CLASS(C08Shield, DamageCarrier) {}
