// The Druid. He calls two wolves that stay for the whole level, or lets fighting vines grow around him.
#pragma once

#include "game/characters/controller.h"
#include "game/foundation/lists/heroes_and_pets.h"

// Once his wolves are called, skillCasting stays set: that is how his better staff knows of them.
class C12Controller : public RGController {
public:
    Template skill_obj1;                           // a wolf, whose bite his better staff borrows
    std::vector<Sound> skill_clips, skill2_clips;  // by skin: of the wolves, of the vines
    Ref<Object> the_wolf_obj1, the_wolf_obj2;

    void RoleSkill() override;
    void RoleSkillEnd() override;
    bool SkillRuns() override { return false; }  // each is over at once
    void ForceDesotrySkillObj() override;
    emHero GetHeroType() override { return emHero::Druid; }

    bool is_master() { return GetSkinIndex() == 5; }
    void RoleSkill0() override;
    void RoleSkill1() override;
    Vec2 GetValidPosition();  // for a vine

private:
    Routine CallingWolves();
    Ref<Object> CallWolf(std::size_t which, Vec2 place);
    Routine GrowingVines();
};
