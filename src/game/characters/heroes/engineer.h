// The Engineer. He sets down turrets, or climbs into a mech that runs down by the second. His master skin wears a clock over its head
// that shows the cool-down.
#pragma once

#include "game/characters/controller.h"
#include "game/foundation/lists/heroes_and_pets.h"

class RGBatteryController;

class C06Controller : public RGController {
public:
    Template battery;                       // the turret
    std::vector<Template> battery_bullets;  // by skin
    int battery_max_num = 3;
    int master_skin_index = 0;
    Vec2 master_hand_position;  // of the master skin with his better gun
    Vec2 init_hand_position{0, .5f};
    Sound master_clip_hit;
    Ref<RGBatteryController> the_battery;                // the last one
    std::vector<Ref<RGBatteryController>> battery_list;  // the oldest first
    Ref<RGMountController> skill_mech;
    std::string mechName = "m_mech_0";
    Ref<Animator> cd_anim;  // the clock

    void SwitchWeapon() override;
    void SetUpChar() override;
    void GetHurt(int damage, Ref<Object> source_object) override;
    void DeadChild() override;
    void PickUpItem(Ref<Object> temp_tf, bool fusion) override;
    void GetUp(bool uiReborn) override;
    std::string GetExtraData() override;
    void SetExtraData(std::string str) override;
    emHero GetHeroType() override { return emHero::Engineer; }
    void Land() override;
    void OnMount(bool isMount) override;

    bool is_master() { return GetSkinIndex() == master_skin_index; }
    bool is_master2() { return GetSkinIndex() == 8; }
    bool is_fire_god() { return GetSkinIndex() == 9; }
    void MasterSkinHandCheck();
    void RoleSkill0() override;
    void RoleSkill1() override;
    void RoleSkillEnd0() override { EndSkill(); }
    void RoleSkillEnd1() override;
    void UpdateBatteryList();
    void ShowFireGod();
    void ResetCdAnimSpeed();
    void EndShowInSkill();
    void LandShowMasterCDAni();

private:
    void ChooseMech();
    void FitOut(RGMountController& mech);
    void StartClock();  // from where the cool-down stands
    void ShowClock(bool shown);
    void EndShowWithCoolDown();
    bool RidesWithoutClock();  // on something that the clock has nothing to do with
};
