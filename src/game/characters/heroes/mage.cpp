/*
 * Runs the Mage's two skills. For the lightning, RoleSkill0 raises the staff and a delayed
 * CreateTunder looks for a foe, strikes it and ends the skill. The wall of ice is a routine that
 * goes on by itself: RoleSkill1 ends the skill as soon as it has started it. The skin picks
 * sprites, effects and sounds by index, so the lists read with at() must cover each skin.
 */
#include "game/characters/heroes/mage.h"

#include "game/bullets/hits.h"
#include "game/bullets/lightning/chain_lightning.h"
#include "game/characters/hero_template.h"
#include "game/characters/heroes/skills.h"
#include "game/characters/role_attribute_player.h"
#include "game/effects/blasts/ice_blasts.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/run/game_util.h"
#include "game/weapons/hand.h"
#include "game/weapons/volleys.h"

void C03Controller::WhenCreated() {
    RGController::WhenCreated();
    // The sparks are optional, and RaiseStaff checks for them; the staff has to be there.
    if (const Ref<Object> sparks = Find("img/head2/root")) thuner_anim = sparks->Get<Animator>();
    staff_sr = Find("img/staff")->Get<SpriteRenderer>();
}

void C03Controller::GetHurt(int damage, Ref<Object> source_object) {
    if (GetSkinIndex() == 6 && master_clip_hit_male) clip_hit = master_clip_hit_male;
    RGController::GetHurt(damage, source_object);
}

void C03Controller::DeadChild() { skillCasting = false; }

void C03Controller::RoleSkillEnd() {
    hand->object()->SetActive(true);
    EndSkill();
}

void C03Controller::RaiseStaff() {
    // A skin beyond the end of the list leaves the staff's sprite as it is.
    if (const std::size_t skin = std::size_t(GetSkinIndex()); skin < staff_sprites.size()) staff_sr->sprite = staff_sprites[skin];
    if (thuner_anim) thuner_anim->SetTrigger("skill");
}

// The lightning.

Template C03Controller::ThunderPrefab() { return ForSkin(thunder_objs, GetSkinIndex()); }

// Only skins 4 and 6 have a circle of their own. The names are put together here, so TEMPLATES at
// the end must list each of them.
std::string C03Controller::GetSkillEffectBySkinIndex(int skinIdx) {
    return skinIdx == 4 || skinIdx == 6 ? "effect_c3_skill_skin" + std::to_string(skinIdx) : "effect_c3_skill";
}

void C03Controller::RoleSkill0() {
    if (!BeginSkill()) return;
    const int skin = GetSkinIndex();
    if (magicArrays.at(std::size_t(skin))) ShowEffect(GetSkillEffectBySkinIndex(skin), object());
    RaiseStaff();
    skillCasting = true;
    CallLater("CreateTunder", .4f);
    PlaySkillSound(clip_skill);
}

// The skill ends whether or not a foe was found within 14 units.
void C03Controller::CreateTunder() {
    if (const Ref<Object> target = _circleRayCaster.Cast(object(), 14)) Skill0Attack(target);
    RoleSkillEnd();
}

void C03Controller::Skill0Attack(Ref<Object> target) {
    GameUtil::CameraShake(3);
    const Ref<BulletThunder> lightning = Clone(ThunderPrefab(), target->Position())->Get<BulletThunder>();
    lightning->source_object = object();
    // Has to come before StartThunder, which sets the lightning off. With an additionLevel of 3
    // there are (3 + 1) / 2 = 2 more jumps, and the damage is 2 * 3 + 8 = 14.
    lightning->max_count += Skill0ExtraJumpCount();
    lightning->StartThunder(role_attribute->skill_strengthen(), target, Skill0Damage());
}

// The wall of ice.

void C03Controller::RoleSkill1() {
    if (!BeginSkill()) return;
    RaiseStaff();
    // One row, and two more each for skill_strengthen and the talent: 1, 3 or 5.
    const int rows = 1 + (role_attribute->skill_strengthen() ? 2 : 0) + (HasTalent(emBuff::MasterShotgun) ? 2 : 0);
    StartRoutine(CreatingIceWall(rows, additionLevel() / 5 + (HasTalent(emBuff::MasterContinuous) ? 7 : 6)));
    EndSkill();
}

Routine C03Controller::CreatingIceWall(int count, int length) {
    float aim = fixed_angle;
    co_await Seconds{.35f};
    // With a target the aim is taken again after the wait; without one the wall keeps the
    // direction she had when she cast. Her position is read once, so the rows don't follow her
    // when she walks.
    if (target_obj) aim = fixed_angle;
    const Vec2 from = Position(), mirror{float(facing()), 1};
    const Template ice = SkillObjectOfSkin(*this);
    for (int step = 1; step <= length; ++step) {
        for (int row = 0; row < count; ++row) {
            // Each step lies 1.5 units further out, so the fourth is 6 units away. The mirror
            // turns the x direction round when she faces left.
            const Vec2 place = from + Direction(aim + FanAngle(row, count, 30)) * mirror * (float(step) * 1.5f);
            const Ref<ExplodeIceBox> block = Clone(ice, place, {}, Hits::TempObjects())->Get<ExplodeIceBox>();
            block->damage = additionLevel() + 6;
            block->SetSourceObject(object());
        }
        PlaySkillSound(skillInfo().audioClip());
        co_await Seconds{.1f};
    }
}

CLASS(C03Controller, RGController) {
    FIELDS(thunder_objs, magicArrays, staff_sprites, master_clip_hit_male);
    METHODS(CreateTunder);
    PATHS("img/staff");
    AT_LEAST(skills[1].skillObjects, 1);
    AT_LEAST(magicArrays, one_for_each_skin);
    TEMPLATES("effect_c3_skill", "effect_c3_skill_skin4", "effect_c3_skill_skin6");
}
