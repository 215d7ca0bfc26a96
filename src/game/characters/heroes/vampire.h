// The Vampire. His bats bite and bring the blood home; or he opens a hole that draws it out of whoever stands near.
#pragma once

#include "game/characters/controller.h"
#include "game/foundation/lists/heroes_and_pets.h"

struct SkinData;

class C07Controller : public RGController {
public:
    Ref<Object> bat_particle_root;
    Ref<Object> bat_particle_effect;  // around him while the bats are out; not every skin has one
    int bat_count = 0;                // still on their way
    int bat_hit_count = 0;            // bites towards the next point of health
    float reduce_skill_cd = 0;        // seconds that bats without a bite have given back
    Template theBatBulletProto, theBlackHoleProto;
    std::vector<Ref<Object>> the_bat_bullets;

    void WhenCreated() override;
    void SetUpChar() override;
    void RoleSkillEnd() override;
    void ForceDesotrySkillObj() override;
    emHero GetHeroType() override { return emHero::Vampire; }

    int batTotal();  // to either side of him
    bool is_master2() { return GetSkinIndex() == 8; }
    std::shared_ptr<SkinData> GetSkinData(int skinIdx);
    void RoleSkill0() override;
    void RoleSkill1() override;
    void RoleSkillEnd0() override;
    void BatBack(bool has_hit, bool createBySkill);  // a bat or a drop of blood has reached him
};
