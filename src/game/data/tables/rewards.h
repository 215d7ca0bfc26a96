// Everything that mails, tasks and bundles can give besides items.
#pragma once

#include "game/data/tables/rewardable.h"
#include "game/foundation/lists/heroes_and_pets.h"

// The name is enough here, since GetRewardables takes it by reference; whoever builds or reads one
// needs the full type.
struct GiftPackage;

struct PetRewardInfo : IRewardable {
    emPet pet{};
    explicit PetRewardInfo(emPet pet) : pet(pet) {}
    void GetReward(bool showUi) override;
    std::string GetName() const override;
    Sprite GetSprite() const override;
};
// Most of what a hero can be given is shown by his portrait.
struct HeroReward : IRewardable {
    emHero hero{};
    explicit HeroReward(emHero hero) : hero(hero) {}
    Sprite GetSprite() const override;
};
// Overrides the portrait of its base, which shows skin 0, with that of the skin itself.
struct SkinRewardInfo : HeroReward {
    int skinIndex = 0;
    SkinRewardInfo(emHero hero, int skinIndex) : HeroReward(hero), skinIndex(skinIndex) {}
    void GetReward(bool showUi) override;
    std::string GetName() const override;
    Sprite GetSprite() const override;
};
struct HeroRewarInfo : HeroReward {
    using HeroReward::HeroReward;
    void GetReward(bool showUi) override;
    std::string GetName() const override;
};
struct HeroLevelRewardInfo : HeroReward {
    // The level to reach, not a number of levels to add; a hero who has it already gets nothing.
    int level = 0;
    HeroLevelRewardInfo(emHero hero, int level) : HeroReward(hero), level(level) {}
    void GetReward(bool showUi) override;
    std::string GetName() const override;
};
struct HeroSkillRewardInfo : HeroReward {
    int skillIndex = 0;
    HeroSkillRewardInfo(emHero hero, int skillIndex) : HeroReward(hero), skillIndex(skillIndex) {}
    void GetReward(bool showUi) override;
    std::string GetName() const override;
};
struct WeaponRewardInfo : IRewardable {
    // Serves as template path, as key in the weapon table and, after "weapon/", as key of the
    // translated name.
    std::string weaponName;
    explicit WeaponRewardInfo(std::string weaponName) : weaponName(std::move(weaponName)) {}
    void GetReward(bool showUi) override;
    std::string GetName() const override;
    Sprite GetSprite() const override;
};

struct AwardManager {
    // Gives nothing yet: the caller runs GetReward on an entry to hand it out.
    static std::vector<std::shared_ptr<IRewardable>> GetRewardables(const GiftPackage& gift);
};
