// The Werewolf. He turns into a wolf for as long as he keeps striking, or spends all his charges on one run of claws. The less health
// he has, the harder either hits.
#pragma once

#include "game/characters/controller.h"
#include "game/foundation/lists/heroes_and_pets.h"

class C10Controller : public RGController {
public:
    static constexpr int longest_combo = 7;  // charges that the combo knows what to do with
    static constexpr int trained_charges = 2;

    Template skill_atk_obj;  // a strike of the wolf
    Sound paw_clip;
    Ref<Object> paw_l, paw_r, head_s8_obj;
    Ref<Object> pawLEffectTransform, pawREffectTransform;  // where the slashes of the combo begin
    float in_skill_time = 5;                               // seconds that he stays a wolf
    bool changing = false;                                 // about to become one
    bool skill_atk = false;                                // the last strike hasn't hit anybody yet
    int hurt_count = 0;                                    // strikes that hit, towards the next point of armour
    int skill1ComboLevel = 0;                              // charges spent on the combo
    int skill1ComboCount = 0;                              // its attacks still to come
    float currentSkillAmount = 0;                          // where the recharge waits meanwhile
    double skill1StartTime = 0;
    RGRandom random_;

    void WhenCreated() override;
    void EveryFrame() override;
    void SwitchWeapon() override;
    void SetUpChar() override;
    void GetHurt(int damage, Ref<Object> source_object) override;
    void DeadChild() override;
    void AutoLock() override;
    void RoleAtk(bool value) override;
    bool UsesThing() const override { return !inSkill0() && in_item(); }  // a wolf only strikes
    void RoleSkillEnd() override {
        if (skillIndex == 1)
            RoleSkill1End();
        else
            RoleSkill0End();
    }
    void HurtSomeOne() override;
    bool SkillRuns() override { return changing || skillCasting; }
    void StopSkill() override;
    emHero GetHeroType() override { return emHero::Werewolf; }

    bool inSkill0() const { return skillCasting && skillIndex == 0; }
    bool inSkill1() const { return skillCasting && skillIndex == 1; }
    bool isMasterSkin() { return GetSkinIndex() == 8; }
    bool isMasterSkin2() { return GetSkinIndex() == 10; }
    int GetSkillDamage(int baseDamage);
    int GetSkillCritic();
    static std::string GetSkillEffectBySkinIndex(int skinIdx) { return skinIdx == 8 ? "effect_c10_skill_skin8" : "effect_c10_skill"; }

    // The wolf.
    void RoleSkill0() override;
    void Transfiguration();
    void SkillAtk();
    void RoleSkill0End();

    // The combo: werewolf_combo.cpp.
    void RoleSkill1() override;
    void RoleSkill1Start();
    void RoleSkill1End();
    void Skill1Update();
    void Skill1AtkAnimEnter(int index);
    void Skill1AtkCheck();
    void Skill1FlushComboCount();
    int GetComboFactor(int comboIndex) const;
    void Skill1AtkNormalCombo(int comboIndex);
    void Skill1AtkFinalCombo();
    Tween Skill1Move(Vec2 forceDir, float distance);
    void Skill1CreateSpur(int spurCount, Vec2 spurPosition, Vec2 skillDirection);
    void Skill1CreateThorn(int directionCount);
    void CreatePoly();
    void CreateBite();

private:
    enum ComboObject { claw, spur, slash, thorn, poly, bite };  // among the objects of the combo

    float Fury();             // 1 at full health, 2 at none
    void ShowClaws(bool on);  // instead of his weapon
    void Howl();
    Vec2 ComboDirection();
    void ClawAt(Vec2 place, int damage, int critical, bool heals);
    Ref<Object> Show(ComboObject what, Vec2 place, float angle = 0, Vec2 mirror = {1, 1});
    void Later(float seconds, std::function<void()> call);

    float calm_speed = 1;  // of his animator, outside the wolf form
};

// Tells the Werewolf on the same object when his animator enters one of the combo's states.
class C10Skill1AnimBehaviour : public Behaviour {
public:
    std::string state;
    int comboIndex = 0;  // 2 is the final attack

    void WhenCreated() override;
};

// Gives a thorn the look of its maker's skin.
class C10ThornMaterial : public Behaviour {
public:
    Material nomalMaterial, master2Material;

    void Init(bool isMaster2);
};
