#include <algorithm>
#include <cstdio>

#include "game/characters/role_attribute_player.h"
#include "game/data/saves/player_save_data.h"
#include "game/data/saves/save_manager.h"
#include "game/foundation/language/script_localization.h"
#include "game/foundation/util/date_time.h"
#include "game/lobby/room_door.h"
#include "game/run/game_process.h"
#include "game/screens/run/statement.h"
#include "player/household.h"
#include "player/player.h"

namespace {

// Run after run with one saved game, and between them what there is to do at home; every second run is on another day. It writes a line
// for each, of which ./soak evenings makes its table.
class Evenings : public PlayedMode {
public:
    explicit Evenings(bool spends = true) : home(spends) {}
    std::string Counts() const override { return "Run"; }
    int Reached() const override { return runs; }
    void Prepare() override { BeginEvening(0); }

    void Enter(CodePlayer& player, const Ref<RGController>& hero) override {
        if (level > 0) ComeHome(), player.defeats = 0;
        if (player.AnswerWindows() || home.RunErrand(hero)) return;
        if (written < runs) Write();
        if (runs >= player.until) return Home(player);
        player.wish = {.hero = home.hero, .asked = true};
        if (const Ref<RoomDoorEnter> portal = FindOfType<RoomDoorEnter>()) player.GoTo(hero, portal->Position(), 2.3f);
    }
    void Play(CodePlayer& player, const Ref<RGController>& hero) override {
        level = RGGameProcess::Inst()->this_index;
        player.Dungeon(hero);
    }
    // The house grows at the statement, and the day may be over when it comes down.
    bool Screen(CodePlayer&) override {
        const Ref<UIStatement> statement = FindOfType<UIStatement>();
        if (statement) rooms = statement->object_name;
        if (statement && std::exchange(counted, runs + 1) == runs && runs % runs_a_day == 0) BeginEvening(runs / runs_a_day + 1);
        return false;
    }

private:
    static constexpr int runs_a_day = 2;

    static void BeginEvening(int day) {
        const std::int64_t first = DateTime{.year = 2026, .month = 10, .day = 1, .hour = 18}.Seconds();
        Time::FixClock((first + day * 86'400LL) * 1000);
    }

    void ComeHome() {
        ++runs;
        reached = std::exchange(level, 0);
        home.ComeHome();
    }
    void Write();

    Household home;
    int runs = 0, written = 0, counted = 0, level = 0, reached = 0;
    int gems = 0, house = 0;         // house: its level
    std::vector<std::string> rooms;  // terms of what the house gains, by its level
};

void Evenings::Write() {
    written = runs;
    std::map<std::string, std::vector<std::string>> news = home.TakeNews();
    for (; house < PlayerSaveData::room_level; ++house) news["built"].push_back(ScriptLocalization::Get(rooms.at(std::size_t(house))));
    const int earned = RGSaveManager::Inst()->GetGem() - gems + std::exchange(home.spent, 0);
    gems = RGSaveManager::Inst()->GetGem();
    std::printf("figures of=evening run=%d level=%d earned=%d gems=%d", runs, reached, earned, gems);
    for (const char* counted_only : {"heroes", "weapons", "foes", "bosses"})
        std::printf(" %s=%d", counted_only, int(news[counted_only].size()));
    for (const char* kind : {"bought", "built", "researched", "forged", "planted", "seeds", "blueprints", "deeds"}) {
        std::string names;
        for (const std::string& name : news[kind]) names += (names.empty() ? "" : ",") + name;
        std::ranges::replace(names, ' ', '_');
        std::printf(" %s=%s", kind, names.c_str());
    }
    std::printf("\n");
    std::fflush(stdout);
}

// The same without spending a gem or a plank.
class ThriftyEvenings : public Evenings {
public:
    ThriftyEvenings() : Evenings(false) {}
};

// Of somebody who hasn't learned to dodge yet: once he has come as far as he can, the next hit fells him.
class NewcomersEvenings : public Evenings {
public:
    void Play(CodePlayer& player, const Ref<RGController>& hero) override {
        constexpr int comes_to[] = {3, 5, 5, 6, 8, 5, 10, 4, 6, 13};  // levels
        RoleAttributePlayer& made_of = *hero->role_attribute;
        if (RGGameProcess::Inst()->this_index >= comes_to[std::size_t(Reached()) % std::size(comes_to)])
            made_of.hp = std::min(made_of.hp, 1), made_of.armor = 0;
        Evenings::Play(player, hero);
    }
};

const bool known = PlayedMode::Add<Evenings>("evenings") && PlayedMode::Add<ThriftyEvenings>("thrifty-evenings") &&
                   PlayedMode::Add<NewcomersEvenings>("newcomers-evenings");

}  // namespace
