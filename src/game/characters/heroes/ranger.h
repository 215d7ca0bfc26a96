// The Ranger. He rolls out of harm's way, or darts along his aim and leaves a streak that hurts.
#pragma once

#include "game/characters/controller.h"
#include "game/foundation/lists/heroes_and_pets.h"

class C02Controller : public RGController {
public:
    bool skill_shoot = false;  // a roll has just sharpened his eye

    void SetUpChar() override;
    void RoleSkill() override;
    emHero GetHeroType() override { return emHero::Ranger; }
    void OnAdditionLevelChanged() override;

    bool is_master2() { return GetSkinIndex() == 7; }
    void RoleSkill0() override;
    void RoleSkill1() override;
    void RoleSkillEnd0() override;
    void RoleSkillEnd1() override;
    void EndSkillShoot();

private:
    void CountRoll();
    void ShowDashFlames(float angle);
    float TurnToFoeBehindBoxes();  // answers the angle of the aim
};
