/*
 * Each skill passes BeginSkill, pushes or moves the body, and books its own end by name through
 * TakeBackLater. The roll changes friction and critical for a while, and each change is undone by
 * a different call: RoleSkillEnd0 for friction, EndSkillShoot for critical. The dash first settles
 * its angle, then measures the free way, and uses that one length both for the movement and for
 * the size of the streak.
 */
#include "game/characters/heroes/ranger.h"

#include <limits>

#include "game/bullets/bullet_factory.h"
#include "game/bullets/hits.h"
#include "game/bullets/prefab_pool.h"
#include "game/characters/heroes/skills.h"
#include "game/characters/role_attribute_player.h"
#include "game/data/saves/statistic_data.h"
#include "game/data/tables/achieve_infos.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/lists/heroes_and_pets.h"
#include "game/run/game_process.h"

static constexpr float roll_slides = .15f;  // added to his friction
static constexpr int roll_critical = 50;

void C02Controller::SetUpChar() {
    RGController::SetUpChar();
    if (anim) anim->SetInteger("skill_idx", skillIndex);
    if (skillIndex == 1 && role_attribute->skill_strengthen()) AddCharges(*this, 2);
}

void C02Controller::OnAdditionLevelChanged() {
    // This compares the new level with effectedAdditionLevel, so it goes ahead of the base
    // handler, while the old value is still there to compare with.
    AddChargesOfLevels(*this);
    RGController::OnAdditionLevelChanged();
}

void C02Controller::RoleSkill() {
    if (!dead) RGController::RoleSkill();
}

// The roll.

void C02Controller::RoleSkill0() {
    if (!BeginSkill()) return;
    CountRoll();
    const float side = float(facing());
    if (is_master2()) {
        // The width carries the side: a body of size 1.2 that faces left gives -1.2 by 1.2, which
        // mirrors the effect.
        const float size = bodyRenderer->object()->LocalScale().x;
        Clone(ResourcesUtil::Load("effect_c2_skill1_s7"), Position(), {}, Hits::TempObjects())->SetLocalScale({size * side, size});
    }
    PrefabPool::Inst()->Take(PrefabManager::GetPrefab(PrefabName::smoke), Position())->SetLocalScale({side, 1});
    // The flag lets the bonus in once. A second roll before EndSkillShoot finds it already set and
    // adds nothing, so the 50 that is taken off later matches the 50 that was added.
    if (!std::exchange(skill_shoot, true) && role_attribute->skill_strengthen()) role_attribute->critical += roll_critical;

    skillCasting = true;
    friction += roll_slides;
    StartHitTrigger(.5f);
    GetForce(move_dir, 20);
    TakeBackLater("RoleSkillEnd", .4f);
    // Later than the end of the roll at .4, so shots fired just after he is up still have the
    // bonus.
    TakeBackLater("EndSkillShoot", .9f);
    PlaySkillSound(is_master2() ? skillInfo().audioClips.at(1) : clip_skill);
}

void C02Controller::CountRoll() {
    int& rolls = StatisticData::data().c02_skill_times;
    // Rolls of other players and those at a this_index below 1 aren't counted. The last test keeps
    // the increment below from overflowing.
    if (!IsLocalPlayer() || RGGameProcess::Inst()->this_index < 1 || rolls == std::numeric_limits<int>::max()) return;
    AchieveInfos::info().CheckUnlock(emAchievementType::SkillUseCount, ++rolls, "", emHero::Ranger);
}

void C02Controller::RoleSkillEnd0() {
    // A push of strength 0 replaces the 20 of the roll, and the friction gives back exactly what
    // RoleSkill0 added.
    GetForce(move_dir, 0);
    friction -= roll_slides;
    EndSkill();
}

void C02Controller::EndSkillShoot() {
    if (std::exchange(skill_shoot, false) && role_attribute->skill_strengthen()) role_attribute->critical -= roll_critical;
}

// The dash.

void C02Controller::RoleSkill1() {
    if (!BeginSkill()) return;
    if (GetSkinIndex() == 6 || is_master2()) anim->SetTrigger("skill");
    if (is_master2()) ShowDashFlames(AimAngle(*this));
    const float angle = target_obj ? fixed_angle : TurnToFoeBehindBoxes();
    PlaySkillSound(skillInfo().audioClips.at(is_master2() ? 2 : 0));
    skillCasting = true;
    StartHitTrigger(.4f);

    // Read after TurnToFoeBehindBoxes, since Face may have turned him round.
    const float side = float(facing());
    // The angle is measured from the side he faces. At 30 degrees facing left this gives (-.87,
    // .5); the streak gets -30 and a mirrored x, which points the same way.
    const Vec2 direction{Cos(angle) * side, Sin(angle)};
    const float length = DashLength(*this, direction, 10, .2f);
    Dash(*this, direction * length, .15f);

    constexpr float drawn_length = 9;  // of the streak at size 1
    const Template streak = SkillObjectOfSkin(*this);
    BulletInfo shot = SkillShot(*this, streak, Position() + Vec2{0, .5f}, angle * side);
    const DamageInfo harm = SkillDamage(*this, streak, {.damage = additionLevel() + 8, .critical = role_attribute->critical, .repel = 2});
    // A way of 4.5 makes a streak of size .5. The lower bound keeps the size above zero when he
    // stands right against a wall.
    BulletFactory::CreateBullet(shot.SetBulletSize(std::max(.01f, length / drawn_length)), harm, false)->SetLocalScale({side, 1});
    // A little longer than the .15 of the dash, so that the movement is over before the skill
    // ends.
    TakeBackLater("RoleSkillEnd", .2f);
}

void C02Controller::ShowDashFlames(float angle) {
    const std::string name = "effect_c2_skill2_skin7";
    Ref<Object> flames = Find(name);
    if (!flames) {
        flames = ShowEffect(name, object());
        // The name is what Find looks for at the next dash, so the flames are made once and then
        // replayed.
        flames->name = name;
        flames->SetLocalPosition({});
    }
    flames->Find("b")->SetAngle(angle);
    flames->Get<Animator>()->Play("effect");
}

float C02Controller::TurnToFoeBehindBoxes() {
    const Ref<Object> foe = FindTargetThroughBox();
    if (!foe) return fixed_angle;
    return Face((foe->Position() - Position()).Normalized());
}

void C02Controller::RoleSkillEnd1() {
    GetForce(move_dir, 0);
    EndSkill();
}

CLASS(C02Controller, RGController) {
    METHODS(EndSkillShoot);
    AT_LEAST(skills[1].skillObjects, 1);
    AT_LEAST(skills[0].audioClips, 2);
    AT_LEAST(skills[1].audioClips, 3);
}
