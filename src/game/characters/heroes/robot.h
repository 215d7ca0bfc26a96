// The Robot. Lightning leaps from its antenna from foe to foe, or a ring of armed drones fights for it.
#pragma once

#include "game/characters/controller.h"
#include "game/foundation/lists/heroes_and_pets.h"

class FunnelWeaponContainer;

class C13Controller : public RGController {
public:
    Sound clip_hold;                // of a third skill, one that is charged
    Template reload_obj;            // that one's bar
    std::vector<Sound> clip_bells;  // of the thunder god's drones
    Ref<RGWeapon> antenna;
    Ref<Object> funnelRoot;  // the drones' docks turn with it
    Ref<Animator> the_thunder_god_anim;
    Ref<Object> the_reload_obj;
    std::vector<Ref<FunnelWeaponContainer>> funnels;  // that are out

    void WhenCreated() override;
    void SetUpChar() override;
    void HurtHp(int damage, Ref<Object> source_object) override;
    void DeadChild() override;
    void RoleSkillStart() override;
    void RoleSkill() override;
    void RoleSkillEnd() override;
    emHero GetHeroType() override { return emHero::Robot; }
    void TurnTransparent() override;
    void TurnNormal() override;

    bool is_master() { return GetSkinIndex() == 3; }
    bool is_boss() { return GetSkinIndex() == 4; }
    bool is_master2() { return GetSkinIndex() == 6; }
    bool is_thunder_god() { return GetSkinIndex() == 7; }
    Sound clip_bell();
    void RoleSkill0() override;
    void RoleSkill1() override;
    void RoleSkillEnd0() override;
    void RoleSkillEnd1() override;
    void SkillStart();  // the clip of the first skill calls it
    void ShowThunderGod();
    void HideThunderGod();
    Routine CreatingFunnel();
    Routine FunnelRatating();

private:
    void FitAntenna(float height, float scale);
    void ShowAntenna(bool shown);
    void MakeDocks();
};
