#include "game/characters/heroes/alchemist.h"

#include "game/bullets/bullet_factory.h"
#include "game/characters/heroes/skills.h"
#include "game/characters/role_attribute_player.h"
#include "game/weapons/hand.h"

// Until what the skills make is there.
#pragma GCC diagnostic ignored "-Wunused-variable"
#pragma GCC diagnostic ignored "-Wunused-parameter"
#pragma GCC diagnostic ignored "-Wunused-but-set-variable"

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

Ref<Object> C05Controller::Throw(const Template& kind, float off_aim, float speed, int damage) {
    const BulletInfo flight = SkillShot(*this, kind, hand->Position(), AimAngle(*this) + off_aim, speed);
    const Ref<Object> thrown = BulletFactory::TakeBullet(flight, SkillDamage(*this, kind, {.damage = damage}));
    if (const Ref<TrailRenderer> trail = thrown->GetInChildren<TrailRenderer>()) trail->Clear();
    return thrown;
}

void C05Controller::RoleSkill0() {
    if (!BeginSkill()) return;
    const int beside = role_attribute->skill_strengthen() ? 1 : 0;
    for (int i = -beside; i <= beside; ++i) Throw(SkillObjectOfSkin(*this), 20 * float(i), 18, 2 + additionLevel() / 3);
    PlaySkillSound(skillInfo().audioClip());
    RoleSkillEnd();
}

void C05Controller::RoleSkill1() {
    if (!BeginSkill()) return;
    const int shelf = is_master() ? 1 : is_master2() ? 2 : 0;
    const Template kind = skillInfo().skillObjects.at(std::size_t(shelf * bottle_kinds + bottleIndex));
    bottleIndex = (bottleIndex + 1) % bottle_kinds;
    const Ref<Object> bottle = Throw(kind, 0, 15, 8 + additionLevel());
    UNBUILT("bottles that fly to their target");
    PlaySkillSound(clip_skill);
    RoleSkillEnd();
}

CLASS(C05Controller, RGController) { PATHS("img/particle"); }
