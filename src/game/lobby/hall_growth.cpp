#include "game/lobby/hall_growth.h"

#include "game/data/saves/player_save_data.h"
#include "game/foundation/language/script_localization.h"
#include "game/objects/talk_trigger.h"
#include "game/run/game_process.h"
#include "game/screens/run/statement_owed.h"

static std::string LevelName(int level) {
    constexpr int area = RGGameProcess::PER_LEVEL_COUNT;
    return std::to_string((level - 1) / area + 1) + "-" + std::to_string((level - 1) % area + 1);
}

std::string HallGrowth::Until(int room_level) {
    const auto& asks = Owed::room_asks;
    const int first = std::max(0, int(PlayerSaveData::room_level)), last = std::min(room_level, int(asks.size()));
    int steps = 0;  // what the same run asks for comes at once
    for (int level = first; level < last; ++level) steps += level == first || asks[std::size_t(level)] != asks[std::size_t(level - 1)];
    if (steps == 0) return {};
    const std::string next = LevelName(asks[std::size_t(first)] + 1);
    return Format(ScriptLocalization::Get(steps == 1 ? "home/grows_once" : "home/grows_more"), {next, std::to_string(steps)});
}

// Stands before a part of the house that comes when the hall has grown, and says what that takes.
class ClosedWay : public TalkPoint {
public:
    int room_level = 0;  // from which it is open

protected:
    void Speak() override { Say(HallGrowth::Until(room_level), 4); }
};

CLASS(ClosedWay, TalkPoint) { FIELDS(room_level); }
