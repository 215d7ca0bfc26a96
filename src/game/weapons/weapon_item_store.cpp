/*
 * Draws a weapon item at random among those that fit a weapon, and sells it. HasWeaponItem draws
 * and stores the result, InstantiateWeaponItem builds the item from it, and until ClearState the
 * stored result stays, so the order of these calls matters. The seller's first use shows the
 * price; the next checks money and fit, sets the money aside and goes on to SyncItemTrigger, which
 * draws, takes the payment and makes the item. Weights come from the item's level unless a process
 * in WeaponItemProcessor gives another.
 */
#include "game/weapons/weapon_item_store.h"

#include "game/bullets/hits.h"
#include "game/bullets/prefab_pool.h"
#include "game/characters/controller.h"
#include "game/foundation/content/resources_util.h"
#include "game/objects/focus.h"
#include "game/objects/given.h"
#include "game/objects/talk.h"
#include "game/objects/trade/paid_talk.h"
#include "game/objects/trade/price.h"
#include "game/objects/trade/ware.h"
#include "game/run/music_manager.h"
#include "game/weapons/hand.h"

// --- What is drawn ---

// As rare as the weapon is that it improves.
class UpgradeKitProcess : public AbstractWeaponItemProcess {
public:
    std::string Name() const override { return "UpgradeKit"; }
    int GetWeight(const Ref<RGWeapon>& weapon, const std::vector<int>& levelWeight, const WeaponItemInfo&) const override {
        // The weapon's level is the index, not the item's: with weights 50, 30 and 10 a weapon of
        // level 2 gives 10. The call to at throws if the level lies outside the list.
        return levelWeight.at(weapon->item_level);
    }
    void ProcessItem(const Ref<RGWeapon>& weapon, const Ref<Object>& item, const WeaponItemInfo&) const override {
        item->Get<WeaponItemBase>()->item_level = weapon->item_level;
    }
};

WeaponItemProcessor::WeaponItemProcessor() {
    const auto kit = std::make_shared<UpgradeKitProcess>();
    // The key has to equal processName in the item's data; an item with no such entry keeps its
    // own weight and isn't changed after it is made.
    configDic[kit->Name()] = kit;
}

int WeaponItemProcessor::GetWeight(const WeaponItemInfo& info, int originWeight, const std::vector<int>& levelWeight,
                                   const Ref<RGWeapon>& weapon) const {
    const auto process = configDic.find(info.processName);
    return process == configDic.end() ? originWeight : process->second->GetWeight(weapon, levelWeight, info);
}

void WeaponItemProcessor::ProcessItem(const Ref<RGWeapon>& weapon, const Ref<Object>& item, const WeaponItemInfo& info) const {
    if (const auto process = configDic.find(info.processName); process != configDic.end()) process->second->ProcessItem(weapon, item, info);
}

std::vector<std::string> WeaponItemProcessor::ProcessNames() const {
    std::vector<std::string> names;
    for (const auto& [name, process] : configDic) names.push_back(name);
    return names;
}

// Nobody knows what he pays for: it isn't what his weapon has already.
static std::vector<WeaponItemInfo> Fitting(const Ref<RGWeapon>& weapon) {
    std::vector<WeaponItemInfo> fitting = WeaponItem::info().GetSupportItem(weapon);
    if (weapon && weapon->weapon_item)
        std::erase_if(fitting, [has = weapon->weapon_item->Name()](const WeaponItemInfo& item) { return item.name == has; });
    return fitting;
}

// Draws nothing, so it can be asked before payment without using up a random number or fixing the
// item.
bool WeaponItemFactory::Suits(const Ref<RGWeapon>& targetWeapon) const { return weaponItemPrefab || !Fitting(targetWeapon).empty(); }

bool WeaponItemFactory::HasWeaponItem(const Ref<RGWeapon>& targetWeapon,
                                      const std::function<bool(const WeaponItemInfo&)>& weaponItemFilter) {
    // An item already drawn stands, whatever weapon is asked about now; only ClearState makes room
    // for another draw.
    if (weaponItemPrefab) return true;
    frontWeapon = targetWeapon;
    LotteryMachine<WeaponItemInfo> lottery(random);
    bool any = false;
    for (const WeaponItemInfo& item : Fitting(targetWeapon)) {
        if (weaponItemFilter && !weaponItemFilter(item)) continue;
        lottery.AddItem(item, weaponItemProcessor.GetWeight(item, levelWeight.at(item.item_level), levelWeight, frontWeapon));
        any = true;
    }
    // Leaves before GetResult, so an empty lottery is never drawn from.
    if (!any) return false;
    weaponItemInfo = lottery.GetResult();
    weaponItemPrefab = ResourcesUtil::Load(weaponItemInfo.name);
    return true;
}

Ref<Object> WeaponItemFactory::InstantiateWeaponItem(Vec2 position, const Ref<Object>& parent) const {
    const Ref<Object> item = Clone(weaponItemPrefab, position, {}, parent);
    // Uses the weapon of the draw, so weight and finished item go by the same one.
    if (frontWeapon) weaponItemProcessor.ProcessItem(frontWeapon, item, weaponItemInfo);
    item->name = weaponItemPrefab->name;
    return item;
}

void WeaponItemFactory::ClearState() {
    weaponItemPrefab = {};
    frontWeapon = {};
    weaponItemInfo = {};
}

Template WeaponItemFactory::GetWeaponItem(const Ref<RGWeapon>& targetWeapon, RGRandom& random, bool isPrefab) {
    WeaponItemFactory factory(WeaponItemStore::level_weight, random);
    // The factory lives only for this call, so each call draws anew. The prefab is returned either
    // way; without isPrefab a copy is also put down at the weapon.
    if (!factory.HasWeaponItem(targetWeapon)) return {};
    if (!isPrefab) factory.InstantiateWeaponItem(targetWeapon->Position(), Hits::TempObjects());
    return factory.weaponItemPrefab;
}

// --- Who sells it ---

void WeaponItemSeller::ItemTrigger(Ref<RGController> controller) {
    if (!controller->IsLocalPlayer()) return controller->SetItemtf({});
    if (triggerState++ == 0) return ShowTap(Coins::Offer(Talk::Words("object/smith_dialog"), GetItemValue()), false);
    HideTap(controller);
    // Money is set aside last, after both tests, so a refusal leaves it untouched.
    if (!Coins::Cover(GetItemValue()))
        TurnAway(controller);
    else if (!weaponItemFactory.Suits(controller->hand->front_weapon))
        SayThatNothingFits();
    else if (Coins::SetAside(object(), GetItemValue()))
        Focus::Press(object(), controller, [&] { SyncItemTrigger(controller, ""); });
}

void WeaponItemSeller::SyncItemTrigger(Ref<RGController> controller, std::string) {
    if (!weaponItemFactory.HasWeaponItem(controller->hand->front_weapon)) {
        // Another weapon came to hand before the host had answered.
        can_use = true;
        return SayThatNothingFits();
    }
    // Paid only now that an item is drawn.
    Coins::Pay(controller, GetItemValue());
    made = weaponItemFactory.InstantiateWeaponItem(Position() + instantiate_position, Hits::TempObjects());
    Introduce(made);
    Ware::Prepare(made, controller);
    // A seller that doesn't repeat loses its collider, so nobody can walk up to it again.
    if (!repeat) Get<BoxCollider>()->SetEnabled(false);
    OnItemTriggerSuccess(controller);
}

void WeaponItemSeller::SayThatNothingFits() {
    Talk::Say(object(), no_suitable_weapon_text.empty() ? "no suitable weapon" : no_suitable_weapon_text);
}

void WeaponItemSeller::Appear(Sound sound, const std::string& words) {
    // With nothing made, the spark, sounds and words still come, at the same spot.
    if (made) made->SetActive(true);
    Hits::Spark(PrefabManager::GetPrefab(PrefabName::effect_show_up), Position() + instantiate_position - Vec2{0, .2f});
    RGMusicManager::Inst()->PlayEffect(RGMusicManager::emEffect::ShowUp);
    Talk::Play(sound);
    Talk::Say(object(), words);
}

void WeaponItemStore::WhenStarted() {
    RGItem::WhenStarted();
    // The way down here makes the smith dearer than others.
    item_value = Price::Here(item_value, Price::of_surprises);
    collider = Get<BoxCollider>();
    anim = Get<Animator>();
}

void WeaponItemStore::TurnAway(const Ref<RGController>&) { Talk::Say(object(), no_money_text); }

void WeaponItemStore::OnItemTriggerSuccess(Ref<RGController>) {
    RGMusicManager::Inst()->PlayEffect(audio_clip);
    if (anim) anim->SetTrigger("work");
    RGMusicManager::Inst()->PlayEffect(forging_clip);
}

CLASS(WeaponItemStore, RGItem) {
    FIELDS(audio_clip, forging_clip, success_clip, success_text, no_money_text, no_suitable_weapon_text, instantiate_position);
    // The clip event names the method as text, so a new name has to go into both lines.
    METHODS(CreateWeaponItem);
    CLIP_EVENTS("CreateWeaponItem");
}
