/*
 * Sets up the hero room from the saved data when it opens, and keeps what lies about in it
 * recorded while the visit lasts. WhenStarted seeds the luck, renews the clock and runs
 * InitObjects, whose steps share two things: FindFurniture fills plantPots and InitNewDay decides
 * newDay, and InitPlants needs both. KeepingGoods then calls KeepGoods about once a second, and
 * pausing or quitting calls it too. SavePlants and SaveForgeWeapons hand over the garden and the
 * rack when somebody leads out of the room.
 */
#include "game/lobby/room_object_manager.h"

#include "game/account/net_time.h"
#include "game/data/saves/battle_data.h"
#include "game/data/saves/data_util.h"
#include "game/data/saves/player_save_data.h"
#include "game/data/saves/save_manager.h"
#include "game/data/saves/statistic_data.h"
#include "game/data/saves/task_data.h"
#include "game/foundation/language/name_util.h"
#include "game/foundation/lists/heroes_and_pets.h"
#include "game/foundation/lists/item_kinds.h"
#include "game/foundation/util/guarded.h"
#include "game/hud/hud_canvas.h"
#include "game/hud/shown_by.h"
#include "game/lobby/forge.h"
#include "game/lobby/garden/harvests.h"
#include "game/lobby/income.h"
#include "game/lobby/lobby_exit.h"
#include "game/lobby/paid_ahead.h"
#include "game/lobby/post.h"
#include "game/lobby/unopened.h"
#include "game/multiplayer/discovery.h"
#include "game/multiplayer/game_info.h"
#include "game/multiplayer/net_controller_manager.h"
#include "game/run/game_util.h"
#include "game/sdk/analytics.h"
#include "game/workshop/gain_windows.h"

// Comes before WhenStarted, so that what was paid ahead is back when KeepingGoods first asks
// PaidAhead::Any.
void RoomObjectManager::WhenCreated() { PaidAhead::BringBack(); }

// A stream that nobody has seeded begins with the last run's sample seed, after a start with 0, and leaves its state to the process's own
// generator. So the first blow would decide what the slot machine gives.
static void DrawLuck() {
    // A seed of 0 or more was given at the start and stays in force; with a negative one the clock
    // provides the seed.
    if (Application::Given().seed < 0) RGGameInfo::Inst()->SetSampleRandomSeed(Application::ClockSeed());
}

void RoomObjectManager::WhenStarted() {
    DrawLuck();
    NetTime::Renew(this);
    InitObjects();
    Unopened::LayOut("room_egg", Find("objects/static/machines/egg_sign")->Position() - Vec2{5, 3});
    Unopened::LayOut("postmans_parcel", Find("objects/static/mail_box")->Position() + Vec2{1.8f, 1.8f});  // behind both of its places
    StartRoutine(KeepingGoods());
    const Ref<NetControllerManager> players = NetControllerManager::Inst();
    // Only a host with up to three players in the game announces it; with a fourth it keeps quiet.
    // The first test also keeps `players` from being used outside a multiplayer game.
    if (GameUtil::InMultiGame() && players->playerCount <= 3 && players->isServer)
        MyDiscovery::Inst()->BroadcastRoomInfo(BattleData::data().isBadass());
}

void RoomObjectManager::InitObjects() {
    // The order matters: the garden needs the pots found here and the newDay that the next step
    // decides.
    Guarded("The hero room, furniture", [&] { FindFurniture(); });
    Guarded("The hero room, new day", [&] { InitNewDay(); });
    Guarded("The hero room, unlocks", [&] { InitUnlockObjects(); });
    Guarded("The hero room, garden", [&] { InitPlants(); });
    Guarded("The hero room, forge", [&] { InitForgeWeapons(); });
    Guarded("The hero room, pets", [&] { CheckAchiement(); });
    ShowBattleIcon();
}

void RoomObjectManager::FindFurniture() {
    // InitObjects can run again on replaced furniture, so the old pots have to go first. A pot's
    // place in this list, not among the children, is its index into ItemData's plants: children
    // without an ItemPlantPot are skipped, so pot, fence, pot gives 0 and 1.
    plantPots.clear();
    forgeContainer = Find("objects/static/research/forge/right");
    const Ref<Object> land = Find("objects/static/garden/land_root");
    for (int i = 0; i < land->ChildCount(); ++i)
        if (const Ref<ItemPlantPot> pot = land->Child(i)->Get<ItemPlantPot>()) plantPots.push_back(pot);
}

// --- Days ---

void RoomObjectManager::InitNewDay() {
    newDay = false;
    int last = PlayerSaveData::last_play_time;
    const bool first = last == 0, later = NetTime::DaysSince(last) > 0;
    // `first` was taken from the value as it was stored. If DaysSince has changed `last`, the new
    // value is stored here.
    if (last != PlayerSaveData::last_play_time) PlayerSaveData::last_play_time = last;
    // Assigning to `seen` writes last_day_index itself, through the reference.
    const StoredInt& seen = PlayerSaveData::last_day_index;
    const auto begin = [&] {
        PlayerSaveData::show_post_man = 1;
        newDay = true;
    };
    if (NetTime::networkTime) {
        // With the time from the network, one later day is enough.
        if (later) seen = 0, begin();
    } else {
        // Whoever only turns the device's clock has to play before another day counts.
        if (seen < -2) seen = 0, begin();
        // A stored time of 0 begins the day whatever the counter says.
        if (first)
            begin();
        else if (later) {
            // Offline, a later day also needs a counter above 2: at 3 the day begins and the
            // counter returns to 0, at 2 it becomes -1 and newDay stays as it is. Without a new
            // day last_play_time is left alone, so the day can still be claimed at a later visit.
            if (seen > 2)
                seen = 0, begin();
            else
                seen = -1;
        }
    }
    if (newDay) {
        ItemData& items = ItemData::data();
        // With today stored, a second InitObjects in the same visit doesn't begin the day again.
        PlayerSaveData::last_play_time = NetTime::Today();
        PlayerSaveData::show_ad_time = 0;
        if (TaskDatas::BoardHangs()) TaskDatas::data().AddDailyTask();
        items.sellerRefreshTime = items.bossrush_time = 0;
        items.got_bossrush_ticket = false;
        PlayerSaveData::egg_machine_times = PlayerSaveData::eggs_a_day;
        items.commodities.assign(3, nullptr);
        items.TodayStatueTimes = 0;
    } else {
        TaskDatas::data().RefreshChallenge();
        // A debug start refills these even when no new day has begun.
        if (Application::Given().debug) {
            PlayerSaveData::egg_machine_times = PlayerSaveData::eggs_a_day;
            ItemData::data().TodayStatueTimes = 0;
            TaskDatas::data().AddDailyTask();
        }
    }

    // show_post_man may still be 1 from an earlier day, so he can come without newDay.
    // IncomeAllowed can hold him back in either case.
    if ((PlayerSaveData::show_post_man == 1 || PostManUtil::GetValidReward()) && IncomeAllowed()) Find("objects/postman")->SetActive(true);
    if (newDay) FirebaseUtil::LogEvent("MaxLevel", "Level", StatisticData::data().maxLevelIndex());
}

// --- What comes with the room's level ---

void RoomObjectManager::InitUnlockObjects() {
    const int level = PlayerSaveData::room_level;
    const auto own = [](emRoomDecorateItem item) { ItemData::data().UnlockRoomDecorateItem(item, 0, false); };
    own(emRoomDecorateItem::ItemTrashCan);
    own(emRoomDecorateItem::ItemEggMachine);
    if (level > 3) own(emRoomDecorateItem::ObjectSafe);
    if (level > 4) own(emRoomDecorateItem::ObjectBooks);
    if (level > 6) own(emRoomDecorateItem::PetFood);
    if (level > 7) own(emRoomDecorateItem::ObjectPlant);

    FindObject("/room_tilemap")->Find("floor_cellar")->SetActive(level > 0);
    // The paths are looked up under "objects" and used without a check, so an object and its row
    // must be renamed together. At level 3 the cellar is open and the three fences are gone, while
    // the safe's slot waits for level 4.
    const std::pair<const char*, bool> shown[] = {
        {"cellar", level > 0},
        {"cellar_lock_obstacle", level < 1},
        {"masks/fence_right", level < 2},
        {"masks/fence_down", level < 2},
        {"masks/fence_left", level < 3},
        {"roomdecorateslot_safe", level > 3},
        {"roomdecorateslot_books", level > 4},
        {"task", TaskDatas::BoardHangs()},
        {"roomdecorateslot_pet_food", level > 6},
        {"roomdecorateslot_plant", level > 7},
        {"roomdecorateslot_trash_can", level > 7},
        {"hostess", level > 8},
        {"npc_hostess", level > 8},
    };
    const Ref<Object> objects = Find("objects");
    for (const auto& [name, show] : shown) objects->Find(name)->SetActive(show);
    UnlockBossRush();
    ShowFirstEnterArrow();
}

void RoomObjectManager::UnlockBossRush() { Find("objects/npc_bossrush_mgr")->SetActive(DataUtil::IsBossRushUnlock()); }
void RoomObjectManager::ShowFirstEnterArrow() { Find("objects/first_arrow")->SetActive(PlayerSaveData::first_in_room < 3); }

void RoomObjectManager::ShowBattleIcon() {
    const Ref<Object> alone = Find("objects/static/hall/way_battle"), together = Find("objects/static/hall/multi_room_way");
    // Unless both ways are there, neither is changed.
    if (!alone || !together) return;
    alone->SetActive(!GameUtil::InMultiGame());
    together->SetActive(GameUtil::InMultiGame());
}

// --- The garden ---

void RoomObjectManager::InitPlants() {
    // Showing a plant may write the list.
    const std::vector<std::shared_ptr<PlantInfo>> plants = ItemData::data().plants;
    // The index ties a plant to its pot. Plants beyond the last pot still grow, they just aren't
    // shown.
    for (std::size_t i = 0; i < plants.size(); ++i) {
        const std::shared_ptr<PlantInfo>& plant = plants[i];
        if (!plant) continue;
        // Water counts on a new day, fertilizer whenever the room is set up. With both given,
        // state 2 becomes 4 on a new day; on the same day it becomes 3, and `watered` waits for
        // the next one. The exchange clears the flag, so nothing counts twice.
        if (newDay) plant->state += std::exchange(plant->watered, false);
        plant->state += std::exchange(plant->fertilized, false);
        if (i < plantPots.size()) Guarded("The hero room, garden", [&] { plantPots[i]->SetInfo(plant); });
    }
    // The new states and the cleared flags belong together in one save.
    ItemData::Save();
    if (plantPots.size() > 1) PlantGrowItem::LayOut(plantPots[1]->Position() - Vec2{0, 2.2f});  // between the rows
}

void RoomObjectManager::SavePlants() {
    std::vector<std::shared_ptr<PlantInfo>>& kept = ItemData::data().plants;
    for (std::size_t i = 0; i < plantPots.size(); ++i) {
        // A pot without a plant may be one whose plant couldn't be shown.
        const std::shared_ptr<PlantInfo> plant = plantPots[i] ? plantPots[i]->info() : nullptr;
        if (!plant) continue;
        // This can leave null entries in between: with 2 plants kept and one in pot 4, entries 2
        // and 3 are null, and InitPlants skips them.
        if (kept.size() <= i) kept.resize(i + 1);
        kept[i] = plant;
    }
}

// --- The forge ---

void RoomObjectManager::InitForgeWeapons() { KeptAtHome::LayOut(); }
void RoomObjectManager::SaveForgeWeapons() { KeptAtHome::Keep(); }

void RoomObjectManager::KeepGoods() {
    if (LobbyExit::Taken()) return;  // it is settled what comes along
    KeptAtHome::KeepAll();
    if (PaidAhead::Any()) PaidAhead::Keep();
}
// What is bought is written with its price. What is used up in the house, dropped there or thrown away shows a moment later.
Routine RoomObjectManager::KeepingGoods() {
    // The first call comes before the first wait, and the loop has no end of its own.
    for (;; co_await Seconds{1}) KeepGoods();
}

// --- Pets ---

// The owl moves in with whoever has earned it.
void RoomObjectManager::CheckAchiement() {
    constexpr int the_hunt = 38, owl = int(emPet::Owl);
    if (!StatisticData::data().GetAchievementRecordById(the_hunt).unlock || DataUtil::GetPetUnlock(owl)) return;
    const Ref<RGSaveManager> save = RGSaveManager::Inst();
    // PetUnLock may refuse, and then nothing is shown or logged. Without a canvas the window is
    // left out, but the events are still logged.
    if (!save->PetUnLock(owl)) return;
    if (const Ref<UICanvas> canvas = UICanvas::GetInstance())
        ShownBy::Unasked(canvas->ShowUIWinowObject(save->pet_list.at(owl).icon, NameUtil::GetPetName(emPet::Owl))->object());
    WebTracker::LogEvent("Game", "unlock_pet", "pet" + std::to_string(owl), 1);
    FirebaseUtil::LogEvent("unlock_pet", "pet_name", NameOf(emPet::Owl));
}

CLASS(RoomObjectManager, Behaviour) {}
