// Weapon items that are drawn for a weapon, and the smith who forges them.
#pragma once

#include "game/foundation/random/lottery_machine.h"
#include "game/objects/item.h"
#include "game/weapons/weapon_items.h"

// A rule of its own for some items: how often they come, and what becomes of them.
class AbstractWeaponItemProcess {
public:
    virtual ~AbstractWeaponItemProcess() = default;
    virtual std::string Name() const = 0;
    virtual int GetWeight(const Ref<RGWeapon>& weapon, const std::vector<int>& levelWeight, const WeaponItemInfo& info) const = 0;
    virtual void ProcessItem(const Ref<RGWeapon>& weapon, const Ref<Object>& item, const WeaponItemInfo& info) const = 0;
};

// Applies the rule that an item's row names; most name none.
class WeaponItemProcessor {
public:
    WeaponItemProcessor();
    int GetWeight(const WeaponItemInfo& info, int originWeight, const std::vector<int>& levelWeight, const Ref<RGWeapon>& weapon) const;
    void ProcessItem(const Ref<RGWeapon>& weapon, const Ref<Object>& item, const WeaponItemInfo& info) const;
    std::vector<std::string> ProcessNames() const;

private:
    std::map<std::string, std::shared_ptr<const AbstractWeaponItemProcess>> configDic;
};

// Draws once, for one weapon; what it has drawn it makes as often as somebody wants.
class WeaponItemFactory {
public:
    WeaponItemFactory(std::vector<int> levelWeight, RGRandom& random) : levelWeight(std::move(levelWeight)), random(random) {}

    bool Suits(const Ref<RGWeapon>& targetWeapon) const;  // whether there will be something; it draws nothing
    bool HasWeaponItem(const Ref<RGWeapon>& targetWeapon, const std::function<bool(const WeaponItemInfo&)>& weaponItemFilter = {});
    Ref<Object> InstantiateWeaponItem(Vec2 position, const Ref<Object>& parent) const;
    void ClearState();
    // Unless only the template is wanted, the item also lies at the weapon.
    static Template GetWeaponItem(const Ref<RGWeapon>& targetWeapon, RGRandom& random, bool isPrefab);

private:
    std::vector<int> levelWeight;  // by the items' level
    RGRandom& random;
    WeaponItemProcessor weaponItemProcessor;
    Template weaponItemPrefab;
    Ref<RGWeapon> frontWeapon;
    WeaponItemInfo weaponItemInfo;
};

// Sells something that fits the weapon in the buyer's hand. The first press tells the price, the next one buys.
class WeaponItemSeller : public RGItem {
public:
    static inline const std::vector<int> level_weight{9, 9, 6, 4, 2, 1};

    std::string no_suitable_weapon_text;  // a term
    Vec2 instantiate_position;            // where the item appears, from here
    WeaponItemFactory weaponItemFactory{level_weight, rg_random};

    void ItemTrigger(Ref<RGController> controller) override;
    void SyncItemTrigger(Ref<RGController> controller, std::string ext_info) override;

protected:
    virtual void TurnAway(const Ref<RGController>& buyer) = 0;  // the coins are too few
    void Appear(Sound sound, const std::string& words);         // what was made, with its seller's words

private:
    Ref<Object> made;  // as soon as it is paid; hidden until it appears
    void SayThatNothingFits();
};

// The smith. The work takes a moment.
class WeaponItemStore : public WeaponItemSeller {
public:
    Sound audio_clip, forging_clip, success_clip;
    std::string success_text, no_money_text;  // terms
    Ref<BoxCollider> collider;
    Ref<Animator> anim;

    void WhenStarted() override;
    void CreateWeaponItem() { Appear(success_clip, success_text); }  // the work is done

protected:
    void TurnAway(const Ref<RGController>& buyer) override;
    void OnItemTriggerSuccess(Ref<RGController> controller) override;
};
