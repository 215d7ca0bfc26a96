/*
 * Spends a cast on thrown flasks or on one lobbed bottle. Both skills pass BeginSkill, hand their
 * shots to Throw and close with RoleSkillEnd, which starts the recharge. bottleIndex carries the
 * turn of the bottle kinds from one cast to the next.
 */
#include "game/characters/heroes/alchemist.h"

#include "game/bullets/bullet_factory.h"
#include "game/bullets/flight/parabola.h"
#include "game/characters/heroes/skills.h"
#include "game/characters/role_attribute_player.h"
#include "game/weapons/hand.h"
#include "game/weapons/volleys.h"

void C05Controller::SetUpChar() {
    RGController::SetUpChar();
    if (skillIndex == 1 && role_attribute->skill_strengthen()) AddCharges(*this, 1);
    // Switched on, the particles begin anew.
    const Ref<Object> fumes = Find("img/particle");
    fumes->SetActive(false);
    fumes->SetActive(is_master2());
}

void C05Controller::OnAdditionLevelChanged() {
    AddChargesOfLevels(*this);
    RGController::OnAdditionLevelChanged();
}

// Without a target the arc is left alone, so the flasks of the first skill need no BulletParabola.
void C05Controller::Throw(const Template& kind, float off_aim, float speed, int damage, const Ref<Object>& at) {
    const BulletInfo flight = SkillShot(*this, kind, hand->Position(), AimAngle(*this) + off_aim, speed);
    const Ref<Object> thrown = BulletFactory::TakeBullet(flight, SkillDamage(*this, kind, {.damage = damage}), false);
    // The arc sets the speed, so it has to know its target before the bottle leaves.
    if (at) thrown->Get<BulletParabola>()->SetTargetPosition(at->Position());
    BulletFactory::OnBulletTaken(thrown);
    ClearTrail(thrown);
}

void C05Controller::RoleSkill0() {
    if (!BeginSkill()) return;
    // Strengthened, i runs from -1 to 1 and three flasks leave at -20, 0 and 20 off the aim;
    // otherwise one leaves at 0.
    const int beside = role_attribute->skill_strengthen() ? 1 : 0;
    for (int i = -beside; i <= beside; ++i) Throw(SkillObjectOfSkin(*this), 20 * float(i), 18, 2 + additionLevel() / 3);
    PlaySkillSound(skillInfo().audioClip());
    RoleSkillEnd();
}

void C05Controller::RoleSkill1() {
    if (!BeginSkill()) return;
    // Each shelf holds three bottles: skin 6 with bottleIndex 1 takes entry 2 * 3 + 1 = 7.
    const int shelf = is_master() ? 1 : is_master2() ? 2 : 0;
    const Template kind = skillInfo().skillObjects.at(std::size_t(shelf * bottle_kinds + bottleIndex));
    bottleIndex = (bottleIndex + 1) % bottle_kinds;
    Throw(kind, 0, 15, 8 + additionLevel(), target_obj);
    PlaySkillSound(clip_skill);
    RoleSkillEnd();
}

CLASS(C05Controller, RGController) {
    PATHS("img/particle");
    AT_LEAST(skills[0].skillObjects, 1);
    AT_LEAST(skills[1].skillObjects, 9);
}
