// The Alchemist. She flings flasks of poison, or lobs bottles of three kinds in turn.
#pragma once

#include "game/characters/controller.h"
#include "game/foundation/lists/heroes_and_pets.h"

class C05Controller : public RGController {
public:
    static constexpr int bottle_kinds = 3;
    int bottleIndex = 0;  // which kind comes next

    void SetUpChar() override;
    void RoleSkillEnd() override { EndSkill(); }
    emHero GetHeroType() override { return emHero::Alchemist; }
    void OnAdditionLevelChanged() override;

    bool is_master() { return GetSkinIndex() == 4; }
    bool is_master2() { return GetSkinIndex() == 6; }
    void RoleSkill0() override;
    void RoleSkill1() override;

private:
    void Throw(const Template& kind, float off_aim, float speed, int damage, const Ref<Object>& at = {});
};
