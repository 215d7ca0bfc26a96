/*
 * Plays run after run and turns the game's running totals into figures for a level and for a whole
 * run. Play samples the game into the open level's record; Screen notices that the level has been
 * left, prints it and adds it to the run; Enter prints that run and takes the starting values of
 * the next. A level has to be closed before its run, because CloseRun prints what CloseLevel has
 * summed up. Most figures are differences between one sample and the next, so the last seen values
 * are kept in the class.
 */
#include <malloc.h>

#include <cstdio>

#include "game/bosses/boss_controller.h"
#include "game/characters/role_attribute_player.h"
#include "game/data/saves/battle_data.h"
#include "game/data/saves/item_data.h"
#include "game/data/saves/save_manager.h"
#include "game/dungeon/map_manager_level.h"
#include "game/dungeon/room.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/lobby/room_door.h"
#include "game/objects/shops/containers.h"
#include "game/objects/shops/stands.h"
#include "game/run/game_process.h"
#include "game/screens/run/statement_owed.h"
#include "game/weapons/hand.h"
#include "game/weapons/weapon.h"
#include "player/boss_watch.h"
#include "player/player.h"

namespace {

double MegabytesHeld() {
    // Large blocks are mapped outside the heap and counted only in hblkhd, so both numbers are
    // needed. The fields of mallinfo2 are size_t and do not wrap at 2 GB, as the int fields of
    // mallinfo do.
    const struct mallinfo2 heap = mallinfo2();
    return double(heap.uordblks + heap.hblkhd) / (1 << 20);
}

std::set<std::string> TalentsLearnt() {
    std::set<std::string> names;
    // Value 0 is skipped. The set sorts the names, so the same talents print alike in whatever
    // order they were learnt.
    for (int talent = 1; talent < int(emBuff::Count); ++talent)
        if (BattleData::data().HasBuff(emBuff(talent))) names.insert(NameOf(emBuff(talent)));
    return names;
}

// "a,b,c", or "-" where there is nothing.
std::string Listed(const std::set<std::string>& names) {
    std::string list;
    for (const std::string& name : names) list += (list.empty() ? "" : ",") + name;
    return list.empty() ? "-" : list;
}

int MaterialsOwned() {
    int sum = 0;
    for (const auto& [name, count] : ItemData::data().materials) sum += count;
    return sum;
}

// What all wares of a shop cost together, in coins; 0 for any other room.
int PriceOfAll(RGRoomX& room) {
    int sum = 0, wares = 0;
    for (const Ref<ItemSellPlace>& stand : room.object()->GetAllInChildren<ItemSellPlace>()) sum += stand->GetItemValue(), ++wares;
    for (const Ref<RGContainer>& showcase : room.object()->GetAllInChildren<RGContainer>()) sum += showcase->GetItemValue(), ++wares;
    // One or two wares do not make a shop: 20 and 30 give 0, and a third at 25 gives 75.
    return wares >= 3 ? sum : 0;
}

// Whole runs, one after the other, each to its win or its fall; --until counts them. It writes a line of figures for every level
// and every run, of which ./soak makes its tables.
class Runs : public PlayedMode {
public:
    std::string Counts() const override { return "Run"; }
    int Reached() const override { return runs; }

    void Enter(CodePlayer& player, const Ref<RGController>& hero) override {
        // A level above 0 means that CloseLevel has added something to this run, so the first
        // visit prints nothing. CloseRun also raises runs, which is why the limit is checked after
        // it.
        if (run.level > 0) CloseRun();
        if (runs >= player.until) return Home(player);
        // These have to be taken after CloseRun, which empties the record.
        run.gems = RGSaveManager::Inst()->GetGem(), run.materials = MaterialsOwned();
        if (const Ref<RoomDoorEnter> portal = FindOfType<RoomDoorEnter>()) player.GoTo(hero, portal->Position(), 2.3f);
    }
    void Play(CodePlayer& player, const Ref<RGController>& hero) override {
        Watch(*hero);
        player.Dungeon(hero);
    }
    bool Screen(CodePlayer& player) override {
        // Looked up once, while a level is still open, and before CloseLevel, which prints from
        // ended_by whether the hero fell.
        if (level.number > 0 && player.last_level < 0 && run.ended_by.empty()) {
            const std::optional<EndedRun> end = EndedRun::Last();
            if (end) run.ended_by = end->ended_by.empty() ? end->ended_by_thing : end->ended_by;
            // An empty name would count as a win, so a fall without a known cause needs some text
            // too.
            if (run.ended_by.empty()) run.ended_by = "nobody";
        }
        // CloseLevel sets the number back to 0, so a level is printed once however often Screen is
        // called.
        if (level.number > 0 && Scene::Name() != "Scene_Game") CloseLevel();
        return false;
    }

private:
    struct Level {
        int number = 0;                                // 0 between levels
        std::string branch, boss = "-", weapon = "-";  // weapon: the last one that it fought with
        // fighting is the part of seconds in which a fight was on.
        double seconds = 0, fighting = 0;
        BossWatch last_room{};
        int hurt = 0, hurt_there = 0, purse = 0, found = 0, spent = 0;  // hurt: health and armour together
        // The price of the first shop seen, and the coins held on entering it.
        int shop = 0, purse_there = 0;
        int fights = 0, felled = 0;                          // before its last room
        std::set<std::string> weapons{}, talents{}, foes{};  // that it fought with, has learnt, and has met
    };
    struct Run {
        // kills is the game's own count as last seen; Watch takes its differences from it.
        int level = 0, kills = 0;
        double seconds = 0;
        std::string ended_by;         // empty if it was won
        int gems = 0, materials = 0;  // owned at its beginning
    };

    void Watch(RGController& hero);
    void CloseLevel();
    void CloseRun();

    Level level;
    Run run;
    // The room of the last sample, and the room whose fight was counted last.
    Ref<RGRoomX> room, fought_in;
    int runs = 0, health = 0, coins = 0;
};

void Runs::Watch(RGController& hero) {
    const Ref<RGGameProcess> process = RGGameProcess::Inst();
    const int health_now = hero.role_attribute->hp + hero.role_attribute->armor, coins_now = process->coin_value;
    // The first sample of a level sets health and coins to the present values, so that changes
    // since the level before count neither as hurt nor as coins found or spent.
    if (level.number == 0) {
        level = {.number = process->this_index, .branch = BattleData::data().branchIndex, .purse = coins_now};
        health = health_now, coins = coins_now;
    }
    // Only drops are summed, so healing does not hide them: from 7 to 4 to 6 makes 3 lost, not 1.
    const int lost = std::max(0, std::exchange(health, health_now) - health_now);
    level.hurt += lost;
    // 10 coins, then 25, then 5 make 15 found and 20 spent.
    const int gained = coins_now - std::exchange(coins, coins_now);
    (gained > 0 ? level.found : level.spent) += std::abs(gained);
    level.seconds += Time::Delta();
    // Exchanged before the returns below, so that run.kills stays up to date even while there is
    // no map or room.
    const int felled = process->kill_count - std::exchange(run.kills, process->kill_count);

    const Ref<MapManagerLevel> map = MapManagerLevel::Instance();
    if (!map || !map->the_room) return;
    // Priced on entering, before anything is bought. Once a price above 0 is found, later rooms
    // change neither value; until then each new room sets purse_there again.
    if (std::exchange(room, map->the_room) != map->the_room && level.shop == 0) level.shop = PriceOfAll(*room), level.purse_there = coins;
    if (room->room_type != RoomKind::end) level.felled += felled;
    if (!room->FightIsOn()) return;
    const double fought = std::exchange(level.fighting, level.fighting + Time::Delta());
    if (hero.hand->front_weapon) level.weapons.insert(level.weapon = hero.GetHoldingWeaponName());
    // Compares whole seconds before and after this frame: 2.99 to 3.01 passes, 3.01 to 3.03 does
    // not. Talents are replaced by the newest set, while foes pile up.
    if (int(fought) != int(level.fighting)) {  // once a second will do
        level.talents = TalentsLearnt();
        for (const Ref<RGEController>& foe : room->object()->GetAllInChildren<RGEController>()) level.foes.insert(foe->enemy_id);
    }
    // Only the first sample of a fight in a room gets here with another room in fought_in, so the
    // later ones do not count it again.
    if (!(std::exchange(fought_in, room) == room) && room->room_type != RoomKind::end) ++level.fights;
    if (map->the_room->room_type != RoomKind::end) return;
    level.last_room.Frame(*room, hero.Position());
    level.hurt_there += lost;
    // Searched for until one is found; the first boss keeps its place for the rest of the level.
    if (level.boss == "-")
        if (const Ref<RGEBossController> boss = map->the_room->GetInChildren<RGEBossController>()) level.boss = boss->enemy_id;
}

void Runs::CloseLevel() {
    const bool fell = !run.ended_by.empty();
    // runs counts closed runs, so the one still being played is runs + 1.
    std::printf("figures of=level run=%d level=%d branch=%s fell=%d seconds=%.0f fighting=%.0f hurt=%d weapon=%s", runs + 1, level.number,
                level.branch.c_str(), fell, level.seconds, level.fighting, level.hurt, level.weapon.c_str());
    const BossWatch& there = level.last_room;
    std::printf(" boss=%s boss_seconds=%.0f boss_hurt=%d boss_idle=%.1f boss_pause=%.1f boss_rock=%.1f", level.boss.c_str(), there.seconds,
                level.hurt_there, there.idle, there.pause, there.rock);
    std::printf(" shop=%d purse_there=%d", level.shop, level.purse_there);
    std::printf(" purse=%d found=%d spent=%d fights=%d felled=%d", level.purse, level.found, level.spent, level.fights, level.felled);
    std::printf(" weapons=%s talents=%s foes=%s\n", Listed(level.weapons).c_str(), Listed(level.talents).c_str(),
                Listed(level.foes).c_str());
    run.level = level.number;
    run.seconds += level.seconds;
    // Back to number 0, which tells Watch to begin a new level and Screen that none is open.
    level = {};
}

void Runs::CloseRun() {
    // No other argument reads runs, so raising it inside the call does not depend on the order of
    // evaluation. Gems and materials are changes since Enter: 120 then and 150 now print 30, and a
    // loss prints a negative number.
    std::printf("figures of=run run=%d level=%d won=%d seconds=%.0f kills=%d gems=%d materials=%d megabytes=%.1f ended_by=%s\n", ++runs,
                run.level, run.ended_by.empty(), run.seconds, run.kills, RGSaveManager::Inst()->GetGem() - run.gems,
                MaterialsOwned() - run.materials, MegabytesHeld(), run.ended_by.empty() ? "-" : run.ended_by.c_str());
    run = {};
}

const bool known = PlayedMode::Add<Runs>("runs");

}  // namespace
