// The Ranger. He rolls out of harm's way, or darts along his aim and leaves a streak that hurts.
#pragma once

#include "game/characters/controller.h"

class C02Controller : public RGController {
public:
    bool skill_shoot = false;  // a roll has just sharpened his eye

    void SetUpChar() override;
    void RoleSkill() override;
    void RoleSkillEnd() override;
    emHero GetHeroType() override { return emHero::Ranger; }
    void OnAdditionLevelChanged() override;

    bool is_master2() { return GetSkinIndex() == 7; }
    void RoleSkill0();
    void RoleSkill1();
    void RoleSkillEnd0();
    void RoleSkillEnd1();
    void EndSkillShoot();

private:
    void CountRoll();
    void ShowDashFlames(float angle);
    float TurnToFoeBehindBoxes();  // answers the angle of the aim
};
