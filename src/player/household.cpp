/*
 * Runs the scripted player's errands at home, from collecting gifts to spending materials and
 * gems, largely by pressing the things and windows that the game offers for it. ComeHome begins a
 * new round, and RunErrand then walks through a table of methods. A method that answers true is
 * called again next time, and one that answers false is over until the next ComeHome. What was
 * found or made goes through News, whose memory also decides what is new enough to forge, plant or
 * report.
 */
#include "player/household.h"

#include <algorithm>
#include <span>

#include "game/characters/controller.h"
#include "game/cloud/mail_box.h"
#include "game/data/saves/data_util.h"
#include "game/data/saves/item_data.h"
#include "game/data/saves/player_save_data.h"
#include "game/data/saves/save_manager.h"
#include "game/data/saves/statistic_data.h"
#include "game/data/tables/item_info.h"
#include "game/data/tables/skin_fragment_infos.h"
#include "game/data/tables/weapon_info.h"
#include "game/enemies/enemy_infos.h"
#include "game/foundation/language/name_util.h"
#include "game/foundation/language/script_localization.h"
#include "game/foundation/lists/heroes_and_pets.h"
#include "game/foundation/lists/item_kinds.h"
#include "game/lobby/forge.h"
#include "game/lobby/furniture/decoration_slot.h"
#include "game/lobby/furniture/decoration_windows.h"
#include "game/lobby/furniture/furniture.h"
#include "game/lobby/furniture/furniture_window.h"
#include "game/lobby/garden/garden_windows.h"
#include "game/lobby/garden/plant_pot.h"
#include "game/lobby/machines/tickets.h"
#include "game/lobby/machines/token_machine.h"
#include "game/lobby/officer.h"
#include "game/objects/item_pickable.h"
#include "game/screens/home/hero_buttons.h"
#include "game/sdk/purchases.h"
#include "game/weapons/weapon.h"
#include "game/workshop/blueprint_name.h"
#include "game/workshop/forge_window.h"
#include "game/workshop/open_window.h"
#include "game/workshop/station_window.h"

static ItemData& Own() { return ItemData::data(); }

static bool ArcadeOpen() { return PlayerSaveData::room_level >= 2; }  // and the garden
static bool WorkshopOpen() { return PlayerSaveData::room_level >= 3; }

// "Ballista" for "Blueprint [Ballista]".
static std::string BlueprintTarget(const std::string& blueprint) {
    const std::string name = NameUtil::GetBlueprintName(blueprint);
    const std::size_t from = name.find('['), to = name.rfind(']');
    // For "Blueprint [Ballista]" from is 10 and to is 19, which leaves 19 - 10 - 1 = 8 letters.
    // Without an opening bracket from is npos, which is below nothing, and the second test catches
    // a missing closing one; the whole name is then returned.
    return from < to && to != name.npos ? name.substr(from + 1, to - from - 1) : name;
}
// The last one may still be on its way out.
template <class T> static Ref<T> Opened() {
    for (const Ref<T>& window : FindAllOfType<T>())
        if (window->awake) return window;
    return {};
}
// A hero goes by the name of his skin 0.
static std::string HeroName(int hero) { return NameUtil::GetSkinName(emHero(hero), 0); }

void Household::News(const std::string& kind, const std::string& name) {
    // Inserting tells whether the name is new, so a name becomes news once for its kind, however
    // often it is found again.
    if (known[kind].insert(name).second) news[kind].push_back(name);
}

void Household::ComeHome() {
    // The hero in training, the next aim of Buy and its count of refusals aren't touched here and
    // carry over from the last time.
    errand = 0, tickets_used = 0, forged_today = false;
    tended.clear();
    for (const auto& [name, count] : StatisticData::data().object2ObtainTime) {
        if (count < 1) continue;
        if (name.starts_with("weapon_") && WeaponInfo::info().Find(name)) News("weapons", name);
        // A name that isn't in the table of enemies is passed over, and a rank above 1 makes a
        // boss.
        if (const EnemyInfo* foe = EnemyInfos::info().GetEnemyById(name)) News(foe->rank > 1 ? "bosses" : "foes", name);
    }
    for (const auto& [seed, count] : Own().seeds) News("seeds", ScriptLocalization::Get(ItemPlant::NameOfSeed(seed)));
    // Research files its results under the same shortened name, so what it has already reported as
    // researched isn't reported here as a find.
    for (const auto& [blueprint, status] : Own().blueprints)
        if (const std::string name = BlueprintTarget(blueprint); status != emBluePrintStatus::None && !known["researched"].contains(name))
            News("blueprints", name);
    for (const auto& [id, record] : StatisticData::data().achieve_record)
        if (record.unlock) News("deeds", NameUtil::GetAchievementName(id));
}

// For those that only their scene knows.
void Household::Press(const char* class_name, int times) {
    for (const Ref<Behaviour>& thing : FindAllOfType<Behaviour>())
        if (thing->Class().name == class_name)
            while (times-- > 0) thing->Get<ItemInterface>()->ItemTrigger(player);
}

bool Household::RunErrand(const Ref<RGController>& at_home) {
    using Errand = bool (Household::*)();
    static constexpr Errand free[] = {&Household::TakeLetters, &Household::TakePost, &Household::TakeBounty};
    // The order is the priority: mending and research have the first claim on materials, building
    // and forging come later, and gems are spent last of all. Garden stands before Sow, so what is
    // sown now isn't tended in the same round.
    static constexpr Errand all[] = {&Household::TakeLetters, &Household::TakePost,  &Household::TakeBounty, &Household::Mend,
                                     &Household::Research,    &Household::UseTicket, &Household::BuildPiece, &Household::Garden,
                                     &Household::Sow,         &Household::Forge,     &Household::Buy};
    player = at_home;
    const std::span<const Errand> errands = spends ? std::span<const Errand>(all) : free;
    // The index is a member and isn't advanced on success, so the next call goes on with the same
    // errand. Past the end this answers false until ComeHome sets it back.
    for (; errand < errands.size(); ++errand) {
        const int gems = Progress().GetGem();
        if (!(this->*errands[errand])()) continue;
        // Only a loss counts: from 500 gems to 380 adds 120, while an errand that brought gems in
        // adds 0.
        spent += std::max(0, gems - Progress().GetGem());
        return true;
    }
    return false;
}

// --- What is his ---

bool Household::TakeLetters() {
    Mails gifts;
    for (const Mail& mail : MailBoxManager::AlreadyGetEmails())
        if (mail->HasAward() && !mail->isAwarded) gifts.push_back(mail);
    // One call takes all the open gifts together, so the next one finds the list empty and the
    // errand ends.
    if (gifts.empty()) return false;
    MailBoxManager::Instance().GetAward(gifts);
    MailBoxManager::Instance().SetRead(gifts);
    return true;
}

bool Household::TakePost() {
    if (PlayerSaveData::show_post_man != 1) return false;
    Press("ObjectPostman", 2);
    // The state after the presses is the answer. If he is still waiting, the errand ends instead
    // of pressing him again in each call.
    return PlayerSaveData::show_post_man != 1;
}

bool Household::TakeBounty() {
    const Ref<ItemOfficer> officer = FindOfType<ItemOfficer>();
    if (!officer || !officer->completedTask) return false;
    // Both presses count from state 0, whatever an earlier touch has left there.
    officer->triggerState = 0;
    Press("ItemOfficer", 2);
    return true;
}

// --- Materials ---

bool Household::Research() {
    if (!WorkshopOpen()) return false;
    // The two research methods take no argument and work on the row that is chosen in the window.
    // So the window has to be shown and the toggle set before the call.
    const auto at_the_station = [](const std::string& row, void (UIWeaponStation::*research)()) {
        const Ref<UIWeaponStation> station = OpenWindow<UIWeaponStation>("window_weapon_station");
        station->ShowWindow();
        station->GetInChildren<ScrollView>(true)->content->Find(row)->Get<Toggle>()->Set(true);
        (*station.*research)();
    };
    for (const ItemInfoRow& row : ItemInfo::info().blueprints) {
        const BlueprintName name(row.name);
        const emBluePrintStatus status = Own().GetBluePrintStatus(row.name);
        // Furniture is left to BuildPiece, which pays for it at its place in the room.
        if (name.kind == BlueprintName::furniture || status == emBluePrintStatus::Researched) continue;
        const Ref<ItemBluePrint> blueprint = ResourcesUtil::Load<ItemBluePrint>(row.name);
        // A blueprint that hasn't been found rules the row out, unless the thing needs none. The
        // materials have to be there in either case.
        if ((status == emBluePrintStatus::None && !blueprint->noBlueprint) || !Own().HasEnough(blueprint->researchMaterial())) continue;
        // The station's rows are named after what is made, except for skins, whose rows bear the
        // name of the whole blueprint.
        at_the_station(name.kind == BlueprintName::skin ? row.name : name.target, &UIWeaponStation::OnClick_Research);
        News("researched", BlueprintTarget(row.name));
        return true;
    }
    // Skins made from materials have their turn only when no blueprint is left that can be
    // researched now.
    for (const auto& [hero, skins] : SkinFragmentInfos::info().skin_material_dic)
        for (const SkinMaterialRelation& skin : skins) {
            ItemData::Cost cost;
            // The table names its materials, but HasEnough wants a map from the loaded objects to
            // their counts.
            for (const SkinMaterialInfo& need : skin.material_list) cost[ResourcesUtil::Load(need.material)] = need.count;
            if (DataUtil::GetSkinUnlock(int(hero), skin.skin_idx) || !Own().HasEnough(cost)) continue;
            // The row for hero 3 and skin 2 is called "c3_s2".
            at_the_station(Format("c{0}_s{1}", {std::to_string(int(hero)), std::to_string(skin.skin_idx)}),
                           &UIWeaponStation::OnClick_Research_Skin);
            News("researched", NameUtil::GetSkinName(hero, skin.skin_idx));
            return true;
        }
    return false;
}

bool Household::BuildPiece() {
    for (const Ref<ItemRoomDecorateSlot>& slot : FindAllOfType<ItemRoomDecorateSlot>()) {
        // A slot can show several skins. The first gives the piece its name, and with it the name
        // of its blueprint and of its title.
        const std::string& piece = ItemRoomDecorateSlot::Skins(slot->decorate_item)[0];
        const bool in_grotto =
            slot->decorate_item == emRoomDecorateItem::ObjectMagicWell || slot->decorate_item == emRoomDecorateItem::ObjectMysteriouStatue;
        // The well and the statue stand in the grotto and wait until its fence has been bought.
        if (Own().IsRoomDecorateItemUnlock(slot->decorate_item) || (in_grotto && !Own().IsItemUnlock("fence_grotto")) || !ArcadeOpen())
            continue;
        const Ref<ItemBluePrint> blueprint = ResourcesUtil::Load<ItemBluePrint>("blueprint_" + piece);
        if (!blueprint || (!blueprint->noBlueprint && !ItemInfo::IsBlueprintGot(blueprint->Name())) ||
            !Own().HasEnough(blueprint->researchMaterial()))
            continue;
        // The slot's trigger brings up the window that the next line looks for, so these two can't
        // change places.
        slot->ItemTrigger(player);
        Opened<UIRoomDecorateUnlock>()->OnClick_Unlock();
        News("built", ScriptLocalization::Get(ItemRoomDecorateSlot::TitleTerm(piece)));
        return true;
    }
    return false;
}

bool Household::UseTicket() {
    constexpr int patience = 6;  // tickets in an evening
    const Ref<ItemTokenMachine> machine = FindOfType<ItemTokenMachine>();
    if (!ArcadeOpen() || !machine) return false;
    if (machine->isWorking()) {
        const Ref<Object> reward = machine->itemContainer->Child(0);
        if (reward && reward->Get<Collider>() && reward->Get<Collider>()->Enabled()) reward->Get<ItemInterface>()->ItemTrigger(player);
        // True even while the reward can't be picked up yet: this keeps the errand in its place
        // until the machine has finished.
        return true;
    }
    // This stands behind the question whether the machine works, so the reward of the sixth ticket
    // is still fetched.
    if (tickets_used == patience) return false;
    for (const auto& [name, count] : Own().tokenTickets) {
        // A weapon would take the place of the one that he has chosen.
        if (count < 1 || !(name.starts_with("token_material") || name.starts_with("token_seed") || name.starts_with("token_blueprint")))
            continue;
        ++tickets_used;
        const Ref<GunTokenTicket> ticket = ItemTokenTicket::CreateWeapon(name);
        machine->ReceiveTicket(ticket, name, ticket->tokenType);
        return true;
    }
    return false;
}

bool Household::Forge() {
    const Ref<ItemForge> forge = FindOfType<ItemForge>();
    if (forged_today || !WorkshopOpen() || !forge) return false;
    // Set before anything is tried, so the forge is visited once after each ComeHome, whether or
    // not something can be paid for.
    forged_today = true;
    const Ref<UIForge> window = OpenWindow<UIForge>("window_forge");
    window->ShowWindow(forge);
    window->MoveToolbar(-int(window->toolbarItems.size()));
    for (std::size_t tab = 0; tab < window->toolbarItems.size(); ++tab, window->MoveToolbar(1)) {
        // The list belongs to the tab that is open and is fetched again after each move.
        const Ref<Object> rows = window->GetInChildren<ScrollView>(true)->content->object();
        for (int i = 1; i < rows->ChildCount(); ++i) {
            // A row bears the name of the weapon's resource, from which the weapon and its costs
            // are loaded.
            const Ref<RGWeapon> weapon = ResourcesUtil::Load<RGWeapon>(rows->Child(i)->name);
            const std::string name = NameUtil::GetWeaponName(weapon->Name());
            ItemData::Cost cost;
            for (const auto& [material, count] : weapon->GetMaterials()) cost[ResourcesUtil::Load(material)] = count;
            // A weapon that has been forged before is passed over, so materials go into one that
            // he hasn't made yet.
            if (known["forged"].contains(name) || !Own().HasEnough(cost)) continue;
            window->OnClickButton(weapon);
            window->OnClick_DetailConfirm();
            News("forged", name);
            // It goes along.
            if (const Ref<Object> made = forge->trRight->Child(0)->Child(0)) made->Get<RGWeapon>()->ItemTrigger(player);
            return true;
        }
    }
    window->CloseBtnClick();
    // The answer is true although nothing was made. The next call stops at forged_today and ends
    // the errand.
    return true;
}

bool Household::Mend() {
    // Only the engineer can mend, so with another hero at home this errand is over at once.
    if (player->GetHeroType() != emHero::Engineer) return false;
    const auto has = [](std::initializer_list<std::pair<const char*, int>> parts) {
        return std::ranges::all_of(parts, [](const auto& part) { return Own().GetMaterialCount(part.first) >= part.second; });
    };
    const int robot = int(emHero::Robot);
    // Both wrecks need gears, and the robot is asked about first. Nothing is saved up for it,
    // though: with 15 to 19 gears the motorcycle can still be mended.
    if (!DataUtil::GetHeroUnlock(robot) && has({{ItemData::GearName, 20}, {ItemData::BatteryName, 20}})) {
        Press("ItemBrokenRobot", 2);
        for (const char* kind : {"built", "heroes"}) News(kind, HeroName(robot));
        // From now on Trainings spends its gems on the robot.
        hero = emHero::Robot;
        return true;
    }
    const bool garage = Own().IsItemUnlock("fence_garage") && !Own().IsItemUnlock("Motorcycle");
    if (!garage || !has({{ItemData::IronName, 15}, {ItemData::GearName, 15}, {ItemData::CellName, 10}})) return false;
    Press("ItemBrokenMotorcycles", 2);
    News("built", NameUtil::GetMechName("m_motorcycle"));
    return true;
}

// --- The garden ---

bool Household::Garden() {
    for (int i = 0; ArcadeOpen() && i < 8; ++i) {
        const Ref<ItemPlantPot> pot = ItemPlantPot::GetPotById(i);
        const Ref<ItemPlant> plant = pot ? pot->plant : Ref<ItemPlant>();
        // Inserting fails for a pot that has had its turn. That is how the next call gets past the
        // plants already dealt with.
        if (!plant || !tended.insert(i).second) continue;
        if (plant->Ripe()) {
            // This is worked out before the harvest, so seeds that come out of this plant don't
            // count. It asks for a seed in store whose name was never filed as planted.
            const bool fresh = std::ranges::any_of(Own().seeds, [&](const auto& seed) {
                return seed.second > 0 && !known["planted"].contains(ScriptLocalization::Get(ItemPlant::NameOfSeed(seed.first)));
            });
            plant->ItemTrigger(player);
            if (plant->permanent && fresh) plant->Shovel();  // it has borne; now for something that he hasn't seen grow
            return true;
        }
        // Watering and feeding don't end the call. It goes on to the next pot and returns only for
        // a harvest, or with false when all are done.
        if (!plant->info()->watered) plant->Water();
        if (plant->info()->fertilized || Own().GetMaterialCount(ItemData::FertilizeName) < 1) continue;
        // The fertilizer is paid for here, one for each plant, and the line before has made sure
        // that there is one.
        Own().ConsumeMaterial(ItemData::FertilizeName, 1);
        plant->Fertilize();
    }
    return false;
}

bool Household::Sow() {
    for (int i = 0; ArcadeOpen() && i < 8; ++i) {
        const Ref<ItemPlantPot> pot = ItemPlantPot::GetPotById(i);
        if (!pot || !pot->isUnlock() || pot->plant) continue;
        std::string chosen;
        // The first seed in store is the fallback, and each later one that was never planted
        // replaces it. With a and c planted before and b and d new, the choice goes from a to b to
        // d.
        for (const auto& [seed, count] : Own().seeds)
            if (count > 0 && (chosen.empty() || !known["planted"].contains(ScriptLocalization::Get(ItemPlant::NameOfSeed(seed)))))
                chosen = seed;
        // Without a seed the other pots needn't be looked at.
        if (chosen.empty()) return false;
        const Ref<UIPlant> window = OpenWindow<UIPlant>("window_plant");
        window->ShowWindow(pot);
        // OnClick_Plant is given no seed, so the toggle has to choose it beforehand.
        window->seedList->Find(chosen)->Get<Toggle>()->Set(true);
        window->OnClick_Plant();
        News("planted", ScriptLocalization::Get(ItemPlant::NameOfSeed(chosen)));
        return true;
    }
    return false;
}

// --- Gems ---

// What a store would sell for money.
static void BuyProduct(const std::string& key) {
    // The answer to the purchase isn't used here. Buy compares the gems before and after instead.
    SDKManager::Inst()->BuyRole(key, [](bool) {});
}

Household::Wishes Household::Heroes() {
    Wishes wishes;
    for (int i = 0; i < hero_count; ++i) {
        const RGCharacterInfo& info = Progress().char_list.at(std::size_t(i));
        if (info.unlock || i == int(emHero::Robot)) continue;  // a wreck, which is mended
        // A hero with a price in gems needs no product. For the others the store's product is
        // looked up and its price converted into gems, and whoever ends up below 1 isn't for sale.
        const std::string product = info.unlock_gem > 0 ? "" : UIBtnMaskDown::TransValueToId(i);
        const int price = product.empty() ? info.unlock_gem : SDKManager::PriceInGems(product);
        if (price < 1) continue;
        wishes.push_back({HeroName(i), price, [this, i, product] {
                              if (product.empty())
                                  Progress().HeroUnLock(i);
                              else
                                  BuyProduct(product);
                              // The new hero is also the next to be trained.
                              hero = emHero(i);
                              News("heroes", HeroName(i));
                          }});
    }
    return wishes;
}

Household::Wishes Household::Trainings() {
    const int id = int(hero);
    const int level = Progress().char_list.at(std::size_t(id)).level;
    // The level is the index of its own price: going from level 2 to 3 costs entry 2 and is
    // reported as "3". Training ends at 7 or at the end of the price list, whichever comes first.
    if (level < 0 || level >= std::min(7, int(Progress().c_levelup_gems.size()))) return {};
    return {{HeroName(id) + " " + std::to_string(level + 1), Progress().c_levelup_gems[std::size_t(level)],
             [id] { Progress().HeroLevelUp(id); }}};
}

Household::Wishes Household::ForTheHouse() {
    Wishes wishes;
    const Ref<RGController> who = player;
    for (const Ref<Furniture>& piece : FindAllOfType<Furniture>()) {
        // gem_list has a price for each step up, so the present level may serve as index only
        // while it is below the highest.
        if (piece->this_level >= piece->max_level()) continue;
        const std::size_t level = std::size_t(piece->this_level);
        wishes.push_back({ScriptLocalization::Get(ItemRoomDecorateSlot::TitleTerm(piece->Name())) + " " + std::to_string(level + 1),
                          piece->gem_list[level], [piece, who] {
                              piece->ItemTrigger(who);
                              const Ref<UIWindowFurniture> window = piece->the_window;
                              if (!window) return;  // a fish, or what lay among the books
                              window->BtnYesClick();
                              window->CloseBtnClick();
                          }});
    }
    for (const Ref<Behaviour>& fence : FindAllOfType<Behaviour>()) {
        if (fence->Class().name != "ItemFence") continue;
        // The garage's fence waits for the workshop, the others for the arcade.
        if (fence->Name() == "fence_garage" ? !WorkshopOpen() : !ArcadeOpen()) continue;
        const Ref<RGItem> item = fence->Get<RGItem>();
        wishes.push_back({item->GetItemName(), item->item_value, [item, who] {
                              item->triggerState = 0;
                              for (int press = 0; press < 2; ++press) item->ItemTrigger(who);
                          }});
    }
    // Pot numbers count from 0 and are shown from 1. An empty product means that the pot itself
    // knows its price in gems.
    static constexpr std::pair<int, const char*> pots[] = {{3, ""}, {4, "plantpot_1"}, {5, "plantpot_2"}, {6, ""}, {7, "plantpot_3"}};
    for (const auto& [index, product] : pots) {
        const Ref<ItemPlantPot> pot = ItemPlantPot::GetPotById(index);
        // A missing pot gets the price 0, and the next line tests the price before it asks the pot
        // anything.
        const int price = !pot ? 0 : *product ? SDKManager::PriceInGems(product) : pot->unlockPrice;
        if (!ArcadeOpen() || price < 1 || pot->isUnlock()) continue;
        wishes.push_back({ScriptLocalization::Get("home/plant_pot") + " " + std::to_string(index + 1), price, [pot] {
                              const Ref<UIWindowPlantPot> window = OpenWindow<UIWindowPlantPot>("window_plant_pot");
                              window->ShowWindow(pot);
                              window->OnClick_Unlock();
                          }});
    }
    if (PlayerSaveData::furniture_chest != 1)
        wishes.push_back({ScriptLocalization::Get("Object_chest"), 1000, [this] {
                              // The press has to come first, since the window is then looked up
                              // among the open ones.
                              Press("ObjectRoomChest", 1);
                              const Ref<UIWindowFurniture> window = Opened<UIWindowFurniture>();
                              window->BtnYesClick();
                          }});
    return wishes;
}

Household::Wishes Household::Luxuries() {
    Wishes wishes;
    for (int i = 0; i < int(Progress().pet_list.size()); ++i) {
        const RGPetInfo& info = Progress().pet_list[std::size_t(i)];
        if (!info.unlock && info.unlock_gem > 0)
            wishes.push_back({NameUtil::GetPetName(emPet(i)), info.unlock_gem, [i] { Progress().PetUnLock(i); }});
    }
    for (int i = 0; i < hero_count; ++i) {
        const RGCharacterInfo& info = Progress().char_list.at(std::size_t(i));
        if (!info.unlock) continue;
        // A price above 0 is paid in gems through pay, a price of 0 sends the product to the
        // store, and a negative one offers nothing. The same goes for a product that converts to 0
        // gems.
        const auto offer = [&](const std::string& name, int price, const std::string& product, const std::function<void()>& pay) {
            if (price > 0)
                wishes.push_back({name, price, pay});
            else if (const int gems = price == 0 ? SDKManager::PriceInGems(product) : 0)
                wishes.push_back({name, gems, [product] { BuyProduct(product); }});
        };
        if (const int skill = 1; !Progress().GetSkillUnlock(i, skill)) {
            const int price = UIBtnMaskDown::SkillPrice(i, skill);
            offer(NameUtil::GetSkillName(emHero(i), skill), price, UIBtnMaskDown::SkillProduct(i, skill), [=] {
                // The skill is opened only if the gems could be taken.
                if (Progress().ConsumeGem(price)) Progress().SetSkillUnlock(i, skill, true);
            });
        }
        // Skin 0 isn't offered; the others find their price in the list under their own number.
        for (int skin = 1; skin < int(info.skin_list.size()); ++skin)
            if (!DataUtil::GetSkinUnlock(i, skin))
                offer(NameUtil::GetSkinName(emHero(i), skin), info.skin_list[std::size_t(skin)], UIBtnMaskDown::SkinProduct(i, skin),
                      [=] { Progress().HeroSkinUnlock(i, skin); });
    }
    return wishes;
}

bool Household::Buy() {
    using Aim = Wishes (Household::*)();
    constexpr Aim aims[] = {&Household::Heroes, &Household::Trainings, &Household::ForTheHouse, &Household::Luxuries};
    // An aim without wishes passes the turn to the next, and after four empty ones there is
    // nothing left to buy. The aim is a member, so the turn is kept between calls.
    for (std::size_t tried = 0; tried < std::size(aims); ++tried, aim = (aim + 1) % int(std::size(aims))) {
        const Aim look = aims[aim];  // within the call, GCC 12's sanitizer finds an index that nobody has set
        // The wishes are made anew for each purchase, because the last one may have changed levels
        // and prices.
        const Wishes wishes = (this->*look)();
        if (wishes.empty()) continue;
        const Wish& next = *std::ranges::min_element(wishes, {}, &Wish::price);
        const int gems = Progress().GetGem();
        // If even the cheapest wish is too dear, he saves up for it and doesn't ask the other
        // aims. With 1500 gems and the cheapest hero at 2000, a pet for 800 stays in the shop, and
        // the same aim is asked again next time.
        if (gems < next.price) return false;
        next.buy();
        // Unchanged gems mean that nothing was sold. Four such attempts in a row answer true and
        // are repeated, the fifth writes an error and ends the errand, and only a purchase that
        // goes through sets the count back.
        if (Progress().GetGem() == gems) {
            if (++refusals < 5) return true;
            LogError(next.name + " can't be bought for " + std::to_string(next.price) + " gems");
            return false;
        }
        refusals = 0;
        News("bought", next.name);
        // After a purchase the next aim has its turn, so heroes, training, house and luxuries
        // alternate. The return skips the loop's own step, which is why it is done here.
        aim = (aim + 1) % int(std::size(aims));
        return true;
    }
    return false;
}
