/*
 * Gives things to the player and then shows them. Things go through Keep, which exchanges what he
 * must not get twice and stores the result before any window is made, so a failure to show them
 * doesn't take them away. The first two Give methods do just that for one thing and for a list.
 * The third also notes what counts as bought, lets heroes, skins, pets and the like grant
 * themselves, and gathers all of it in one window, which takes over the callback.
 */
#include "game/workshop/gifts.h"

#include "game/data/saves/item_data.h"
#include "game/data/tables/hero_skill_info.h"
#include "game/data/tables/pickable_distribution.h"
#include "game/data/tables/rewards.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/language/text_util.h"
#include "game/foundation/lists/heroes_and_pets.h"
#include "game/objects/item_pickable.h"
#include "game/run/music_manager.h"
#include "game/sdk/restore_role.h"
#include "game/workshop/gain_windows.h"

namespace {

// The hero's number and the index, such as "2-5" for hero 2 and index 5. The tables of sold skins
// and skills are compared with this text, so their entries must have the same form.
std::string HeroAndIndex(emHero hero, int index) { return std::to_string(int(hero)) + "-" + std::to_string(index); }

// Null if the reward is of another class, so a chain of these tests finds out what it is. The
// pointer is only borrowed from the shared one.
template <class T> const T* As(const std::shared_ptr<IRewardable>& reward) { return dynamic_cast<const T*>(reward.get()); }

void ErrorOfUnknown() { LogError("存在为解析的IRewardable的继承类"); }

// What is for sale somewhere counts as bought.
void RememberProducts(const std::vector<std::shared_ptr<IRewardable>>& rewards) {
    // Notes the first product whose value fits, then leaves this lambda, not the whole function.
    // If none fits, nothing is noted.
    const auto record = [&](const auto& products, const auto& value) {
        for (const auto& [key, given] : products)
            if (given == value) return ItemData::data().AddRestoreInfos(key);
    };
    for (const std::shared_ptr<IRewardable>& reward : rewards) {
        if (const auto* skin = As<SkinRewardInfo>(reward))
            record(RestoreRole::key2Skin(), HeroAndIndex(skin->hero, skin->skinIndex));
        else if (const auto* skill = As<HeroSkillRewardInfo>(reward)) {
            const std::vector<std::string> sold = HeroSkillInfo::RMB_Skill();
            // A skill that isn't in the list of sold ones leaves no record; the loop goes on with
            // the next reward.
            if (std::find(sold.begin(), sold.end(), HeroAndIndex(skill->hero, skill->skillIndex)) == sold.end()) continue;
            std::string hero = NameOf(skill->hero);
            // The key wants a small first letter: the name "Knight" with skill 2 gives
            // "skill_knight_2".
            hero[0] = LowerCase(hero.substr(0, 1))[0];
            ItemData::data().AddRestoreInfos("skill_" + hero + "_" + std::to_string(skill->skillIndex));
        } else if (const auto* hero = As<HeroRewarInfo>(reward))
            record(RestoreRole::key2Hero(), int(hero->hero));
        else if (const auto* item = As<PickableInfo>(reward)) {
            static const OrderedMap<std::string, std::string> keys = {{ItemData::RebornCard, "reborn_card"},
                                                                      {ItemData::Plantpot_1, "plantpot_1"},
                                                                      {ItemData::Plantpot_2, "plantpot_2"},
                                                                      {ItemData::Plantpot_4, "plantpot_3"}};
            // Things without a key here are given like the others but leave no record.
            if (keys.contains(item->name)) ItemData::data().AddRestoreInfos(keys.at(item->name));
        } else if (!As<PetRewardInfo>(reward) && !As<HeroLevelRewardInfo>(reward) && !As<WeaponRewardInfo>(reward))
            ErrorOfUnknown();
    }
}

// Answers what it has become, as it is to be shown.
std::vector<PickableInfo> Keep(std::vector<PickableInfo> gifts) {
    for (PickableInfo& gift : gifts) {
        // Written back into the list, so that the window shows what was really stored and not what
        // was asked for. The list is a copy; the caller's stays as it was.
        gift = PickableDistribution::NothingTwice(gift);
        ItemData::data().AddPickable(gift);
    }
    return gifts;
}

}  // namespace

void Gifts::Give(const PickableInfo& gift) {
    // Keep answers as many entries as it gets, so the first one exists.
    const PickableInfo given = Keep({gift})[0];
    // Nothing is left to show, so there is neither window nor sound.
    if (given.itemType == emItemType::None) return;
    // The gift is already stored. Whatever goes wrong from here on costs only the window and its
    // sound.
    try {
        const Template item = ResourcesUtil::Load(given.name);
        const Ref<ItemPickable> pickable = PartOf<ItemPickable>(item);
        if (!pickable) throw std::runtime_error("there is no item " + given.name);
        const std::string title = pickable->NameOfOne() + (given.count > 1 ? " × " + std::to_string(given.count) : "");
        const Sprite picture = given.GetSprite();
        if (given.itemType == emItemType::Seed)
            UIWinodwShowObject::ShowUIWinowObjectWithFlag(picture, given.GetFlag(), 0, 0, item->Child(1)->LocalAngle(), title);
        else if (given.itemType == emItemType::BluePrint)
            UIWinodwShowObject::ShowUIWinowObjectBlueprint(picture, given.GetFlag(), title);
        else
            UIWinodwShowObject::ShowUIWinowObject(picture, title);
        RGMusicManager::Inst()->PlayEffect(1);
    } catch (const std::exception& error) { LogError("The new " + given.name + " can't be shown: " + error.what()); }
}
void Gifts::Give(const std::vector<PickableInfo>& gifts) {
    // The exchanged list must be shown, not the one that came in.
    const std::vector<PickableInfo> given = Keep(gifts);
    try {
        UIWinodwShowObjects::ShowUIWinowObject(given);
        RGMusicManager::Inst()->PlayEffect(1);
    } catch (const std::exception& error) { LogError(std::string("The new things can't be shown: ") + error.what()); }
}

void Gifts::Give(const std::vector<std::shared_ptr<IRewardable>>& gifts, std::function<void()> callback) {
    RememberProducts(gifts);
    Ref<UIWinodwShowObjects> window;
    // The window is made first, because the loop below adds cells to it, but it opens only in
    // SetUpWindow at the end. Without it the rewards are still given.
    if (const Ref<Object> canvas = FindObject("Canvas"))
        if (const Template prefab = ResourcesUtil::Load("window_show_objects")) window = Clone(prefab, canvas)->Get<UIWinodwShowObjects>();
    if (!window) LogError("There is no window for the rewards");

    std::vector<PickableInfo> items;
    for (const std::shared_ptr<IRewardable>& reward : gifts) {
        const auto grant = [&](const char* group) {
            try {
                // Given first, shown second: a reward that throws here gets no cell.
                reward->GetReward(false);
                if (window) window->AddItem(reward->GetSprite(), reward->GetName(), group);
            } catch (const std::exception& error) {  // a hero or a skin that this version doesn't know; the others still come
                LogError(std::string("A reward can't be given: ") + error.what());
            }
        };
        // Things are only collected here. They go through Keep together after the loop, while the
        // other kinds are granted at once.
        if (const auto* item = As<PickableInfo>(reward))
            items.push_back(*item);
        else if (As<PetRewardInfo>(reward))
            grant("pet_root");
        else if (As<WeaponRewardInfo>(reward)) {
            if (Scene::Name() != "Title") grant("pet_root");  // nobody is there to take it
        } else if (As<SkinRewardInfo>(reward) || As<HeroSkillRewardInfo>(reward) || As<HeroLevelRewardInfo>(reward) ||
                   As<HeroRewarInfo>(reward))
            grant("hero_root");
        else
            ErrorOfUnknown();
    }
    items = Keep(items);
    // With a skin alone, for example, the window opens and closes without calling anybody.
    if (items.empty()) callback = {};  // it waits for things only
    // Called even without items: it opens the window for the cells added above, or destroys it if
    // there are none. With no window at all, the callback runs at once, so that nobody waits in
    // vain.
    if (window)
        window->SetUpWindow(items, std::move(callback));
    else if (callback)
        callback();
}
