// The Viking. For a moment his weapon attacks by itself, three times as fast; or for a while each of its shots splits.
#pragma once

#include "game/characters/controller.h"
#include "game/foundation/lists/heroes_and_pets.h"

class BulletSpliter;
class C14Skill1Effect;
class PhantomCreator;
struct BulletSplitConfig;

// How a shot splits.
struct RoleSkill1Config {
    float bulletScaleFactor = 1;
    float extraBulletAngle = 0;  // degrees between two of them
    int extraBulletCount = 0;
    int extraBulletWithMasterShotGunBuff = 0;
    int extraBulletForLevelUp = 0;  // when he is trained
    float deviation = 0;
    float damageFactor = 1;
};

class C14Controller : public RGController {
public:
    int masterIndex = 0, leeIndex = 0, wuyongIndex = 0;  // skins whose frenzy has an effect of its own
    RoleSkill1Config skill1Config;
    int criticChange = 0;  // what the frenzy has added to his critical chance
    Ref<PhantomCreator> phantom_creator;
    Ref<RGWeapon> frontWeapon;  // whose shots split
    double skillStartTime = 0;
    std::shared_ptr<BulletSpliter> bulletSpliter;
    Ref<C14Skill1Effect> skill1Effect;

    void WhenCreated() override;
    void EveryFrame() override;
    std::vector<BattleData::WeaponInBattle> GetWeaponsData() override;
    void GetHurt(int damage, Ref<Object> source_object) override;
    void DeadChild() override;
    void TriggerItem() override;
    emHero GetHeroType() override { return emHero::Viking; }
    void OnMount(bool isMount) override;

    bool is_master2() { return GetSkinIndex() == 7; }
    void RoleSkill0() override;
    void RoleSkill1() override;
    void RoleSkillEnd0() override;
    void RoleSkillEnd1() override;
    void ShowPhatom();
    void HidePhatom();
    bool NeedEndSkill1();
    BulletSplitConfig GetBulletSplitConfig();
    void FrontWeaponAttackRetrigger();  // so that a weapon that is firing takes up the split, or drops it, at once

private:
    void ShowFrenzy();
};

// The Viking's double, a step behind him while his shots split.
class C14Skill1Effect : public Behaviour {
public:
    float smoothTime = .05f;     // seconds that it needs to catch up
    float positionOffset = .5f;  // units behind him
    float fadeOutTime = .1f;

    void Init(Ref<RGController> controller, Ref<Object> followTransform, Ref<SpriteRenderer> followSprite);
    void EveryFrame() override;
    void EveryStep() override;
    void FadeOut();
    bool isControllerExists() const { return controller && followTransform && followSprite; }

private:
    void Copy();

    Ref<RGController> controller;
    Ref<Object> followTransform;
    Ref<SpriteRenderer> followSprite;
    Vec2 currentVelocity;
    bool isAlive = true;
};
