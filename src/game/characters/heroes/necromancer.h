// The Necromancer. His curse calls ghost hands out of a foe's wounds; his bomb leaves a plague and a spider.
#pragma once

#include "game/characters/controller.h"
#include "game/foundation/lists/heroes_and_pets.h"

class RGEController;

class C15Controller : public RGController {
public:
    static constexpr float skillEndTime = .4f;  // seconds of a cast
    static constexpr float bulletRange = 5;     // units around him where a bomb without a target falls
    static constexpr int ghostHandMaxCount = 15;

    std::vector<Sprite> staffSprites;  // the second one when he is fully trained
    // All by skin.
    std::vector<Template> nec_fireball, nec_spider, nec_firegas, nec_skeleton1s, nec_skeleton2s, effect_show_up;
    Ref<SpriteRenderer> staffSpriteRenderer;
    RGRandom random;
    double skillStartTime = 0;
    int ghostHandCount = 0;

    void WhenCreated() override;
    void EveryFrame() override;
    void DeadChild() override;
    void RoleSkill() override;
    void RoleSkillEnd() override;
    emHero GetHeroType() override { return emHero::Necromancer; }

    int skill0Damage() { return additionLevel() / 2 + 6; }
    int skill1Damage() { return additionLevel() + 8; }
    int spiderDamage() { return additionLevel() / 2 + 2; }
    bool isUpdateWeapon();
    bool canSummonGhostHand() const { return ghostHandCount < ghostHandMaxCount; }
    void OnGhostHandSummon() { ++ghostHandCount; }
    void OnGhostHandDead() { --ghostHandCount; }
    void Skill1OnBuffEnemyDead(Ref<RGEController> enemy);  // it had his plague

private:
    Template GetSkinObj(const std::vector<Template>& list);
    void RoleSkill0() override;
    void RoleSkill1() override;
    bool canAddSkill0ToTarget(const Ref<Object>& target);
    void AddSkill0Buff(const Ref<Object>& target);
    void Skill1Drop(Vec2 position);
    void CreatePoisonCircle(Vec2 position);
    void SummonSpider(Vec2 position);
    Routine RaisingSkeleton(Template kind, Vec2 position);
};
