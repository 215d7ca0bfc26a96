/*
 * SetUpChar loads what the chosen skill needs from the skin's data, and the data's type must fit
 * the skill. The bats keep the skill open: RoleSkill0 sends them out and counts them, each one
 * reports through BatBack, and the last ends the skill and hands in the cooldown saved by those
 * that missed. The hole needs no such count, as RoleSkill1 launches it and closes the skill at
 * once.
 */
#include "game/characters/heroes/vampire.h"

#include "game/bullets/bullet_factory.h"
#include "game/bullets/flight/bat.h"
#include "game/bullets/hits.h"
#include "game/bullets/triggers/payload_triggers.h"
#include "game/characters/heroes/skills.h"
#include "game/characters/role_attribute_player.h"
#include "game/characters/skin_data.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/lists/talents_and_factors.h"

void C07Controller::WhenCreated() {
    RGController::WhenCreated();
    bat_particle_root = Find("bat_particle_root");
}

void C07Controller::SetUpChar() {
    RGController::SetUpChar();
    const std::shared_ptr<SkinData> skin = GetSkinData(GetSkinIndex());
    if (skillIndex == 1) {
        // A null skin fails the cast like a wrong type does, so both end in the log and
        // theBlackHoleProto stays unset.
        if (const auto hole = std::dynamic_pointer_cast<SimpleSkinData>(skin))
            theBlackHoleProto = ResourcesUtil::Load(hole->prefab);
        else
            Log("skill2Data is null 1");
    } else if (const auto swarm = std::dynamic_pointer_cast<VampireSkill_1_SkinData>(skin)) {
        theBatBulletProto = ResourcesUtil::Load(swarm->batPrefab);
        // Without a particle name bat_particle_effect stays null, and the later uses test for
        // that.
        if (swarm->batParticle.empty()) return;
        bat_particle_effect = ShowEffect(swarm->batParticle, bat_particle_root);
        bat_particle_effect->SetLocalPosition(swarm->localPos);
        bat_particle_effect->SetActive(false);
    }
}

// May answer null, either because the skill has no skin table or because the table has no entry
// for this skin.
std::shared_ptr<SkinData> C07Controller::GetSkinData(int skinIdx) {
    const std::shared_ptr<SkinSkillCfg> skins = SkinSkillCfg::Of(skillInfo());
    if (!skins) return Log("skillInfo.skinSkillCfg is null"), nullptr;
    const std::shared_ptr<SkinData> data = skins->data.GetSkinData(skinIdx);
    if (!data) Log("skinSkillCfg data is null");
    return data;
}

// The bats.

int C07Controller::batTotal() { return additionLevel() / 3 + (role_attribute->skill_strengthen() ? 5 : 3); }

void C07Controller::RoleSkill0() {
    if (!BeginSkill()) return;
    if (is_master2()) anim->SetTrigger("skill");
    if (bat_particle_effect) {
        bat_particle_effect->SetActive(true);
        if (const Ref<Particles> particles = bat_particle_effect->Get<Particles>())
            particles->Play();
        else if (const Ref<Animator> clips = bat_particle_effect->Get<Animator>())
            clips->Play("start");
    }
    // This is half the swarm: level 3 with strengthening gives 1 + 5 = 6, so twelve bats.
    const int half = batTotal();
    skillCasting = true;
    bat_hit_count = 0;
    // The whole number is set before the first bat exists, since BatBack counts down from it.
    bat_count = 2 * half;
    the_bat_bullets.clear();
    for (int i = -half; i < half; ++i) {
        const Ref<BulletBat> bat = Clone(theBatBulletProto, Position(), {}, Hits::TempObjects())->Get<BulletBat>();
        bat->source_object = object();
        // Spreads them evenly round the circle. With a half of 3 the angles are -180, -120, -60,
        // 0, 60 and 120, and the first three are mirrored.
        bat->move_angle = float(180 * i / half);
        bat->createdBySkill = true;
        if (i < 0) bat->object()->SetLocalScale({-1, 1});
        the_bat_bullets.push_back(bat->object());
    }
    PlaySkillSound(clip_skill);
}

void C07Controller::BatBack(bool has_hit, bool createBySkill) {
    --bat_count;
    // Misses are paid in cooldown and hits in health. Each third hit, or each second with the
    // talent, restores 1 health, or 5 energy if his health is full.
    if (!has_hit)
        reduce_skill_cd += role_attribute->skillCd() / float(2 * batTotal());
    else if (++bat_hit_count >= (HasTalent(emBuff::VampireHp) ? 2 : 3)) {
        bat_hit_count = 0;
        if (role_attribute->hp < role_attribute->max_hp)
            role_attribute->RestoreHealth(1, false);
        else
            role_attribute->RestoreEnergy(5, false, false);
    }
    // The flag keeps a bat that didn't come from the skill from ending it.
    if (createBySkill && bat_count < 1) RoleSkillEnd();
}

void C07Controller::RoleSkillEnd() {
    // The hole has no part here, because RoleSkill1 calls EndSkill itself.
    if (skillIndex == 0) RoleSkillEnd0();
}

void C07Controller::RoleSkillEnd0() {
    if (bat_particle_effect) bat_particle_effect->SetActive(false);
    EndSkill();
    // Hands over what the misses saved and sets it to zero in one step, so that nothing is left
    // for the next cast.
    role_attribute->SkillReload(std::exchange(reduce_skill_cd, 0));
}

void C07Controller::ForceDesotrySkillObj() {
    for (const Ref<Object>& bat : the_bat_bullets) Destroy(bat);
}

// The hole.

void C07Controller::RoleSkill1() {
    if (!awake || !role_attribute->skill_ready()) return;
    Cast();
    if (is_master2()) anim->SetTrigger("skill");
    if (!theBlackHoleProto) return LogError("theBlackHoleProto is null");
    const BulletInfo flight = SkillShot(*this, theBlackHoleProto, Position() + Vec2{0, .5f}, AimAngle(*this), 38);
    // Level 6 gives 2 + 2 = 4.
    const DamageInfo harm = SkillDamage(*this, theBlackHoleProto, {.damage = 2 + additionLevel() / 3});
    const Ref<Object> seed = BulletFactory::CreateBullet(flight, harm, false);
    // Set between the making of the shot and OnBulletTaken, so that whatever answers that call
    // already finds the right time.
    seed->GetInChildren<RGBTCreate>()->creationTime = role_attribute->skill_strengthen() ? 3.25f : 2.25f;
    BulletFactory::OnBulletTaken(seed);
    PlaySkillSound(skillInfo().audioClip());
    EndSkill();
}

CLASS(C07Controller, RGController) { PATHS("bat_particle_root"); }
