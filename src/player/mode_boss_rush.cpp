/*
 * Plays the boss rush and tells at the end how much its bosses differed. Prepare fills the save
 * with what the run needs, Enter gets the hero in, and Play goes through the dungeon while it
 * keeps copies of the boss list and of the first ticket count. Home prints from these copies.
 */
#include <cstdio>

#include "game/data/saves/battle_data.h"
#include "game/data/saves/item_data.h"
#include "game/data/saves/statistic_data.h"
#include "game/foundation/lists/game_constants.h"
#include "game/modes/boss_rush/tickets.h"
#include "game/modes/boss_rush/tombstone.h"
#include "game/modes/mode_gate.h"
#include "game/run/game_process.h"
#include "player/player.h"

// From the herald through twelve bosses to the tombstone; level 14 is the end of a won run.
class BossRush : public PlayedMode {
public:
    void Prepare() override {
        StatisticData::data().SetEventCount(RGGameConst::STATIC_DATA_BOSSRUSH, ObjectBossRushEngineer::payments, false);
        StatisticData::data().SetEventCount("pass", 1, true);
        ItemData::data().AddMaterial(RGGameConst::MAT_TICKET_BOSSRUSH, 2);
    }
    void Enter(CodePlayer& player, const Ref<RGController>& hero) override {
        // The herald is used until the ticket flag is set; from then on the same call goes for the
        // door.
        if (RGGameProcess::Inst()->use_br_ticket_flag) {
            if (const Ref<BossrushDoorEnter> door = FindOfType<BossrushDoorEnter>()) player.Use(hero, door->object());
        } else if (const Ref<ObjectBossRushManager> herald = FindOfType<ObjectBossRushManager>())
            player.Use(hero, herald->object());
    }
    void Play(CodePlayer& player, const Ref<RGController>& hero) override {
        if (tickets < 0) tickets = ItemData::data().GetMaterialCount(RGGameConst::MAT_TICKET_BOSSRUSH);
        met = BattleData::data().killed_br_boss;
        // The search is made only at 13 and only while there is no way out yet. If nothing is
        // found, the next call searches again.
        if (const Ref<NpcTimer> tombstone = Reached() == 13 && !player.way_out ? FindOfType<NpcTimer>() : Ref<NpcTimer>())
            player.way_out = tombstone->object();
        player.Dungeon(hero);
    }
    bool Won() const override { return Reached() == 13 && !BattleData::data().player_dead; }
    void Home(CodePlayer& player) override {
        // Without this, the empty name would count as a boss in both numbers. "", "a", "b", "a"
        // gives 2 different of 3.
        std::erase(met, "");  // the hero room's
        const std::set<std::string> different(met.begin(), met.end());
        std::printf("%zu different bosses of %zu. Of 2 tickets, %d stayed at home.\n", different.size(), met.size(), tickets);
        PlayedMode::Home(player);
    }

private:
    std::vector<std::string> met;  // their rooms
    int tickets = -1;              // when the run began: bosses leave new ones
};

static const bool known = PlayedMode::Add<BossRush>("bossrush");
