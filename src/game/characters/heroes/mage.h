// The Mage. She calls lightning down on the nearest foe, or raises rows of ice along her aim.
#pragma once

#include "game/characters/controller.h"
#include "game/foundation/lists/heroes_and_pets.h"
#include "game/foundation/util/sight.h"

class C03Controller : public RGController {
public:
    std::vector<Template> thunder_objs;  // by skin
    std::vector<bool> magicArrays;       // by skin: a circle shines under her while she calls the lightning
    std::vector<Sprite> staff_sprites;   // by skin
    Sound master_clip_hit_male;          // the voice of skin 6
    Ref<Animator> thuner_anim;           // sparks over her hat
    Ref<SpriteRenderer> staff_sr;

    void WhenCreated() override;
    void GetHurt(int damage, Ref<Object> source_object) override;
    void DeadChild() override;
    void RoleSkillEnd() override;
    emHero GetHeroType() override { return emHero::Mage; }

    int Skill0Damage() { return 2 * additionLevel() + 8; }
    int Skill0ExtraJumpCount() { return (additionLevel() + 1) / 2; }
    Template ThunderPrefab();
    bool is_master2() { return GetSkinIndex() == 9; }
    static std::string GetSkillEffectBySkinIndex(int skinIdx);

    void RoleSkill0() override;
    void RoleSkill1() override;
    void CreateTunder();
    void Skill0Attack(Ref<Object> target);
    Routine CreatingIceWall(int count, int length);

private:
    void RaiseStaff();

    CircleRayCaster _circleRayCaster{32, MaskOf(layer_body_e), hides_all};
};
