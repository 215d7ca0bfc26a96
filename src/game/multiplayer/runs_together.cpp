#include "game/multiplayer/runs_together.h"

#include <climits>

#include "game/data/saves/battle_data.h"
#include "game/data/saves/player_save_data.h"
#include "game/foundation/random/fresh_stream.h"

static constexpr StoredText runs_together{"runs_together"};   // " 31415 92653 ", the newest last
static constexpr StoredInt ended_together{"ended_together"};  // all that older versions remember

static std::string Between(int game_id) { return ' ' + std::to_string(game_id) + ' '; }

static std::string All() {
    const std::string all = runs_together;
    return !all.empty() ? all : ended_together != 0 ? Between(ended_together) : " ";
}

// Not from the process's generator: a stream that is alike on many devices, as the day's challenge, leaves its own state there.
int RunsTogether::NewId() { return FreshStream().Range(1, INT_MAX); }

void RunsTogether::Remember(int game_id) {
    constexpr std::size_t longest = 11'000;  // a thousand runs: a year of long evenings
    std::string all = All();
    if (game_id == 0 || Lists(all, game_id)) return;
    all += std::to_string(game_id) + ' ';
    while (all.size() > longest) all.erase(0, all.find(' ', 1));
    runs_together = all;
}

std::string RunsTogether::Over() {
    std::string all = All();
    const std::string own = Between(BattleData::data().gameId);
    if (const std::size_t at = all.find(own); at != all.npos) all.erase(at, own.size() - 1);
    return all;
}

bool RunsTogether::Lists(const std::string& over, int game_id) { return over.find(Between(game_id)) != over.npos; }
