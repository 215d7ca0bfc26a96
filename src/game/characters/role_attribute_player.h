// What a hero is made of: health, armour that comes back, energy, and the time until the next skill.
#pragma once

#include "game/characters/role_attribute.h"

enum class emBuff;

struct BulletInfo;
struct SkillInfo;
class RGController;

enum class emRoleAttribute { MaxHp, MaxEnergy, MaxArmor, Critic, Defence, MoveSpeed, AttackSpeed, Deviation, ExtAddEnergy };

class RoleAttributePlayer : public RoleAttribute {
public:
    int max_armor = 10;
    int armor = 10;
    int max_energy = 200;
    int _energy = 200;
    int atk = 5;              // of skills that strike with the hero's own hand
    float in_skill_time = 5;  // seconds that some skills give their effect
    int c_index = 0;          // which hero: an emHero
    int c_level = 0;
    emBuff default_buff = emBuff(0);  // learnt at level 6
    float atk_speed = 1;
    int defence = 0;            // taken from every hit
    float this_skill_time = 8;  // seconds recharged; of a lasting skill that runs, seconds left
    float armor_load = 3;       // seconds without a hit until armour comes back ...
    float armor_rate = 1;       // ... and between two points of it
    float armor_time = 0;
    float energy_time = 0;
    Event<void()> OnSkillReady;
    bool lowEnergy = false;  // the last shot cost more than is left

    int energy() override { return _energy; }
    void SetEnergy(int value) override { _energy = value; }
    void RestoreHealth(int value, bool sync) override;
    void RestoreEnergy(int value, bool sync, bool playEffect) override;

    SkillInfo& skillInfo();
    bool skillCasting();
    float skillCd();
    bool skill_ready();
    bool skill_strengthen() const { return c_level > 4; }
    float role_skill_time() const { return this_skill_time; }
    bool is_local_player();

    void SetUpChar();
    void SetUpAddition();
    void ArmorReload();
    void SkillReload();
    void SkillReload(float deltaTime);
    void TenaciousRestoreHp();

    void ChangeAttribute(emRoleAttribute attribute, int value);
    void RestoreHealthAndEnergy(int hpValue, int mpValue, bool sync);
    void RestoreArmor(int value, bool showText);
    bool CanDie();
    void ReSetArmorReload();
    void ChangeDefenceTemp(int defence, float duration);
    void ChangeAtkSpeedTemp(int change_val, float duration);
    Routine RestoringEnergy();
    void EnergyReLoad();

    void ReSetSkillReload();
    void ReflashSkillCd();
    void SetReady(int charges);  // 1 for a skill without them; one that runs recharges later

private:
    Ref<RGController> controller();
    bool TimeRunsOut();  // of a lasting skill: this_skill_time is what is left of it
};
