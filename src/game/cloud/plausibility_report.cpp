/*
 * Condenses a save into figures and writes them as JSON. Count fills the report step by step and
 * breaks off at a missing part or a sum that is too large; what was filled by then stays, and the
 * rest keeps its defaults. The spread of the items is measured without their extremes:
 * RemoveMaxMin sorts and trims the counts, then GetVariance works on what is left.
 */
#include "game/cloud/plausibility_report.h"

#include <algorithm>
#include <numeric>

#include "game/cloud/cloud_save_util.h"
#include "game/cloud/save_record.h"
#include "game/data/saves/ulvo_game_data.h"
#include "game/foundation/io/json_util.h"
#include "game/foundation/util/log_util.h"

RECORD(CloudSaveSundry) {
    FIELDS(Gem, BossRushTicket, RoomLevel, FishChip, GameVersion, LastPlayTime, TotalIndex, TotalGameTime, PassAllCount, DeadCount);
    FIELDS(UnKnownMaterial, ItemTotal, BlueMapTotal, TokenTicketCount, ItemVariance, Seeds, SeedItemVariance, Materials);
    FIELDS(MaterialsItemVariance, TokenTickets, TokenTicketsVariance, HeroTotal, SkinTotal, SkillTotal, PetTotal, EnemyTotal, BossTotal);
    FIELDS(WeaponCount, WeaponGetCountMoreThan8Count);
}

namespace {

template <class T> const T& Present(const std::shared_ptr<T>& part) {
    if (!part) throw std::runtime_error("a part of the save is missing");
    return *part;
}

int Sum(std::span<const int> values) {
    const std::int64_t sum = std::accumulate(values.begin(), values.end(), std::int64_t());
    // Added up in 64 bits, so the excess is seen before the result is narrowed. This error and the
    // one in Present are both runtime_errors, which CreateCloudSaveSundry catches.
    if (!std::in_range<int>(sum)) throw std::overflow_error("too many to count");
    return int(sum);
}

std::vector<int> ValuesOf(std::initializer_list<const CloudSaveSundry::Counts*> stores) {
    std::vector<int> values;
    for (const CloudSaveSundry::Counts* store : stores)
        for (const auto& [name, count] : *store) values.push_back(count);
    return values;
}

}  // namespace

CloudSaveSundry CloudSaveSundry::CreateCloudSaveSundry(const CloudSaveGameData& record) {
    CloudSaveSundry report;
    try {
        report.Count(record);
    } catch (const std::runtime_error&) {}  // half a report tells the server something, too
    return report;
}

void CloudSaveSundry::Count(const CloudSaveGameData& record) {
    const UlvoGameData& game = Present(record.gameData);
    Gem = game.gems, RoomLevel = game.roomLevel, FishChip = game.fishChip;
    GameVersion = CloudSaveUtil::version();
    LastPlayTime = game.lastPlayTime, TotalIndex = game.totalIndex, TotalGameTime = game.totalGameTime;

    const StatisticData& statistics = Present(record.statisticData);
    PassAllCount = Sum(std::array{RunsWon(statistics), statistics.GetEventCount("pass_bossrush_normal"),
                                  statistics.GetEventCount("pass_bossrush_badass")});
    DeadCount = statistics.GetEventCount("dead");

    CheckIllegalMaterial(record);
    // Must follow CheckIllegalMaterial, which raises the error if itemData is missing; here the
    // pointer is used unchecked.
    CountItems(*record.itemData);

    const Unlocks owned = Unlocks::Of(game);
    HeroTotal = int(owned.heroes.size()), SkinTotal = int(owned.skins.size());
    SkillTotal = int(owned.skills.size()), PetTotal = int(owned.pets.size());
    WeaponCount = GetWeaponCount(statistics);
    WeaponGetCountMoreThan8Count = GetCanForgeWeaponCount(statistics);
}

void CloudSaveSundry::CountItems(const ItemData& items) {
    ItemTotal = GetMaterialTotalCount(items);
    // Copied before the variances, which are taken from these copies and not from the save.
    Seeds = items.seeds, Materials = items.materials, TokenTickets = items.tokenTickets;
    ItemVariance = GetVarianceRemoveMaxMin(ValuesOf({&Seeds, &Materials, &TokenTickets}));
    SeedItemVariance = GetVarianceRemoveMaxMin(ValuesOf({&Seeds}));
    MaterialsItemVariance = GetVarianceRemoveMaxMin(ValuesOf({&Materials}));
    TokenTicketsVariance = GetVarianceRemoveMaxMin(ValuesOf({&TokenTickets}));
    BlueMapTotal = BlueprintsOwned(items);
    TokenTicketCount = Sum(ValuesOf({&TokenTickets}));
}

void CloudSaveSundry::CheckIllegalMaterial(const CloudSaveGameData& record) {
    static constexpr std::string_view kept_elsewhere[] = {ItemData::GemName,    ItemData::RebornCard, ItemData::Plantpot_1,
                                                          ItemData::Plantpot_2, ItemData::Plantpot_3, ItemData::Plantpot_4};
    // Lets the check run again on the same report without listing names twice.
    UnKnownMaterial.clear();
    for (const auto& [name, count] : Present(record.itemData).materials)
        if (std::ranges::count(kept_elsewhere, name)) UnKnownMaterial.push_back(name);
}

std::int64_t CloudSaveSundry::GetMaterialTotalCount(const ItemData& items) {
    std::int64_t total = 0;
    for (const Counts* store : {&items.seeds, &items.materials, &items.tokenTickets}) total += Sum(ValuesOf({store}));
    return total;
}

std::vector<int> CloudSaveSundry::RemoveMaxMin(std::vector<int> values) {
    std::ranges::sort(values);
    // The division is a whole one: 12 values give 12 / 5 = 2, so two go at each end and eight
    // stay. Fewer than five values all stay.
    const int dropped = int(values.size()) / removeMaxMinThresholds * removeCount;
    return {values.begin() + dropped, values.end() - dropped};
}

double CloudSaveSundry::GetVariance(std::span<const int> values) {
    if (values.size() < 2) return std::numeric_limits<double>::quiet_NaN();
    // Rounded towards zero: 1, 2 and 2 have the mean 5 / 3 = 1, their squares add up to 0 + 1 + 1
    // = 2, and the variance is 2 / 2 = 1. The signed size matters, as an unsigned one would turn a
    // negative sum into a huge number.
    const std::int64_t mean = Sum(values) / std::ssize(values);
    double squares = 0;
    std::string listed;
    for (const int value : values) {
        const float off = float(value - mean);
        squares += std::trunc(off * off);
        listed += (listed.empty() ? "" : ",") + std::to_string(value);
    }
    const double variance = squares / double(values.size() - 1);
    LogUtil::Log(listed + "， result is " + std::to_string(variance));
    return variance;
}

// Save files have a text in quotes for what is no number; the server wants the bare word.
std::string CloudSaveSundry::ToJson() const {
    std::string json = JsonUtil::ToJson(*this);
    const std::string quoted = R"(Variance":"nan")";
    // The ending "Variance" fits all four such fields. Each replacement drops the quotes, so that
    // spot no longer matches and the loop comes to an end.
    for (std::size_t at; (at = json.find(quoted)) != json.npos;) json.replace(at, quoted.size(), R"(Variance":NaN)");
    return json;
}
