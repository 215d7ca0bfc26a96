// The Paladin. A shield of light takes every hit for him, or he becomes a giant for a while.
#pragma once

#include "game/bullets/damage_carrier.h"
#include "game/characters/controller.h"
#include "game/foundation/lists/heroes_and_pets.h"

struct ShieldParticleInfo {
    Ref<Object> particle;
    bool show_particle = false;
};

class C08Controller : public RGController {
public:
    int shield_value = 100;     // damage that the shield can still take
    int shield_rot_speed = 40;  // degrees a second
    // The shield's looks, by skin.
    std::vector<Sprite> shiled_texs;
    std::vector<Colour> shield_color, light_color;
    std::vector<ShieldParticleInfo> shield_particle_infos;
    Ref<Object> shield_tf, shield_ps_obj;
    Ref<Animator> shield_anim;
    Ref<SpriteRenderer> shield_sp, light_sp;

    void WhenCreated() override;
    void WhenStarted() override;
    void EveryFrame() override;
    void GetHurt(int damage, Ref<Object> source_object) override;
    void DeadChild() override;
    emHero GetHeroType() override { return emHero::Paladin; }
    void OnSkillChanged() override;
    void OnMount(bool isMount) override;

    void RoleSkill0() override;
    void RoleSkill1() override;
    void RoleSkillEnd0() override;
    void RoleSkillEnd1() override;

private:
    void DressShield(std::size_t skin);

    bool shrinking = false;  // the giant
};

// The shield of light. Shots end on it because it is on the heroes' side; a trained Paladin draws energy from them.
class C08Shield : public DamageCarrier {
public:
    void TriggerEnter(Ref<Collider> other) override;
    void OnParry() override;
    bool IsLocalPlayer();
};
