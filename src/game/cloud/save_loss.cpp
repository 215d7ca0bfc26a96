/*
 * Compares two saves kind by kind and puts what the first would lose into one line of localized
 * text. Each helper yields a number: Less measures shrunken amounts, and Missing counts the
 * entries for which the other save has no match. WhatGoes gathers these numbers with the unlocks
 * from the save summary, and ListCounts and Joined turn them into text, dropping what is 0.
 * WhatGoesHere puts in front what only the device knows. Nothing here changes either save.
 */
#include "game/cloud/save_loss.h"

#include <algorithm>

#include "game/cloud/mail_box.h"
#include "game/cloud/save_counts.h"
#include "game/cloud/save_record.h"
#include "game/cloud/save_summary.h"
#include "game/data/saves/player_save_data.h"
#include "game/data/saves/ulvo_game_data.h"
#include "game/foundation/io/json_util.h"
#include "game/foundation/language/script_localization.h"
#include "game/foundation/language/text_util.h"
#include "game/lobby/paid_ahead.h"
#include "game/lobby/unopened.h"
#include "game/sandbox/sandbox_maps.h"

namespace {

// A gain counts as 0, so the result is never negative and fits the unsigned type.
std::size_t Less(std::int64_t before, std::int64_t after) { return std::size_t(std::max<std::int64_t>(0, before - after)); }

// The sum of what each kind has less of.
template <class K, class V> std::size_t Less(const OrderedMap<K, V>& before, const OrderedMap<K, V>& after) {
    std::size_t sum = 0;
    // A gain in one kind doesn't make up for a loss in another: 5 and 2 before against 3 and 9
    // after give 2 + 0 = 2. A kind that the other save lacks counts as 0 there.
    for (const auto& [kind, count] : before) sum += Less(std::int64_t(count), after.contains(kind) ? std::int64_t(after.at(kind)) : 0);
    return sum;
}

// `known` says whether an entry survives. The helpers below return true from it also for entries
// that aren't worth counting, such as blank or taken ones.
template <class List, class Known> std::size_t Missing(const List& list, const Known& known) {
    return std::size_t(std::ranges::count_if(list, [&](const auto& one) { return !known(one); }));
}

// Adds up lost levels of rooms and their objects, lost item unlocks, and lost looks of
// decorations. Each level is one unit, so an object that falls from 3 to 1 adds 2.
std::size_t Furnishings(const UlvoGameData& game, const ItemData& items, const UlvoGameData& other, const ItemData& others) {
    std::size_t gone = Less(game.roomLevel, other.roomLevel) + Less(game.roomObjectLevel, other.roomObjectLevel);
    gone += Missing(items.itemUnlock, [&](const std::string& key) { return others.IsItemUnlock(key); });
    for (const auto& [piece, looks] : items.roomDecorateDic) {
        // Null where the other save has no looks for this piece; then each of its looks counts as
        // gone.
        const std::set<int>* const known = others.GetUnlockRoomDecorate(piece);
        gone += Missing(looks, [&](int look) { return known && known->contains(look); });
    }
    return gone;
}

std::size_t Plants(const ItemData& items, const ItemData& others) {
    std::size_t gone = 0;
    for (std::size_t pot = 0; pot < items.plants.size(); ++pot) {
        const std::shared_ptr<PlantInfo>& plant = items.plants[pot];
        // Pots are compared by their place, and a pot beyond the end of the other list is taken as
        // empty. The same plant in another pot therefore counts as gone, while a difference in
        // anything but its name doesn't.
        const std::shared_ptr<PlantInfo> other = pot < others.plants.size() ? others.plants[pot] : nullptr;
        gone += plant && (!other || other->plantName != plant->plantName);
    }
    return gone;
}

// The weapons on the rack, and the parked mech.
OrderedMap<std::string, int> KeptInTheHall(const ItemData& items) {
    OrderedMap<std::string, int> kept;
    // One place may hold several names with blanks between them, and each is counted by itself. An
    // empty place gives an empty text and adds nothing.
    for (const std::optional<std::string>& weapon : items.forgeWeapons)
        for (const std::string& name : Split(weapon.value_or(""), ' '))  // and its attachment
            if (!name.empty()) ++kept[name];
    if (!items.mechInRoom.empty()) ++kept[items.mechInRoom];
    return kept;
}

// The museum shows one for each of the stones, with how it was won.
std::size_t Certificates(const UlvoGameData& game, const UlvoGameData& other) {
    return Missing(game.certificates, [&](const PassCertificateData& won) {
        const auto as_good = [&](const PassCertificateData& one) {
            return one.magicStone == won.magicStone && one.passLevel >= won.passLevel;
        };
        // A level of 0 or less is no win and can't be lost. Otherwise the other save needs a
        // certificate for the same stone with at least this level; a lower one counts as a loss.
        return int(won.passLevel) <= 0 || std::ranges::any_of(other.certificates, as_good);
    });
}

std::size_t Blueprints(const ItemData& items, const ItemData& others) {
    // A blueprint also counts when the other save has it with a lower status, not just when it is
    // absent there.
    return Missing(items.blueprints, [&](const auto& blueprint) { return blueprint.second <= others.GetBluePrintStatus(blueprint.first); });
}

// The forge and the museum know them.
std::size_t WeaponsKnown(const StatisticData& statistics, const StatisticData& others) {
    return Missing(statistics.object2ObtainTime, [&](const auto& found) {
        const std::string& name = found.first;
        // The table counts finds by object name, and the prefix picks out the weapons.
        if (!name.starts_with("weapon_") || found.second <= 0) return true;
        // Two things can be lost: that the weapon was found at all, and that the forge knows it.
        // With 3 finds needed for the forge, 5 here against 2 there is a loss, but 2 against 1 is
        // none.
        return others.GetObtainTime(name) > 0 && (IsForgeable(others, name) || !IsForgeable(statistics, name));
    });
}

// Only an achievement unlocked here and not there counts. Progress towards a locked one is left
// out.
std::size_t Achievements(const StatisticData& statistics, const StatisticData& others) {
    return Missing(statistics.achieve_record, [&](const auto& entry) {
        const auto other = others.achieve_record.find(entry.first);
        return !entry.second.unlock || (other != others.achieve_record.end() && other->second.unlock);
    });
}

// Those with a gift that nobody has taken.
std::size_t Letters(const StatisticData& statistics, const StatisticData& others) {
    return Missing(statistics.alreadyGetEmails, [&](const Mail& mail) {
        const auto same = [&](const Mail& other) { return other && other->emailType == mail->emailType && other->uid == mail->uid; };
        // A letter survives if the other save has one of the same type and uid in either of its
        // lists, even if its gift has been taken there. Null entries are passed over on both
        // sides.
        return !mail || !mail->HasAward() || mail->isAwarded || std::ranges::any_of(others.alreadyGetEmails, same) ||
               std::ranges::any_of(others.alreadyGetRemoteEmails, same);
    });
}

// A map that was changed since is another one.
std::size_t Maps(const SandboxMaps& maps, const SandboxMaps& others) {
    const auto text = [](const SandboxMapData& map) { return JsonUtil::ToJson(map); };
    return Missing(maps.maps, [&](const SandboxMapData& map) {
        // Maps are matched by their whole JSON text and not by their place in the list, so a
        // reordered list loses nothing. A map without objects isn't counted.
        return map.objectDatas.empty() || std::ranges::any_of(others.maps, [&](const auto& other) { return text(other) == text(map); });
    });
}

// Empty groups are skipped before the comma is added, so none stands at the start, at the end or
// twice in a row.
std::string Joined(std::initializer_list<std::string> groups) {
    std::string all;
    for (const std::string& group : groups)
        if (!group.empty()) all += (all.empty() ? "" : ScriptLocalization::Get("cloudsave/comma")) + group;
    return all;
}

}  // namespace

// Both saves must have their progress, items and statistics, for these are used without a check; a
// record that came from CloudSaveGameData::Read has them. Only the maps may be absent. With
// `purchases_stay` the fish and the unlocks sold for money are left out of the text.
std::string WhatGoes(const CloudSaveGameData& replaced, const CloudSaveGameData& by, bool purchases_stay) {
    const UlvoGameData &game = *replaced.gameData, &other = *by.gameData;
    const ItemData &items = *replaced.itemData, &others = *by.itemData;
    const StatisticData &statistics = *replaced.statisticData, &theirs = *by.statisticData;
    // The order matters: this leaves what `replaced` has unlocked and `by` lacks. Turned round, it
    // would list the gains.
    const CloudSaveExtraData unlocks = CloudSaveExtraData::CreateExtraData(replaced) - CloudSaveExtraData::CreateExtraData(by);
    return Joined({
        ListCounts(
            {{"cloudsave/lost_gems", Less(game.gems, other.gems)}, {"cloudsave/lost_wins", Less(RunsWon(statistics), RunsWon(theirs))}}),
        purchases_stay ? unlocks.GetExceptRMBPayDescribe() : unlocks.ToString(),
        ListCounts({{"cloudsave/lost_levels", Less(game.heroLevel, other.heroLevel)},
                    {"cloudsave/lost_fish", purchases_stay ? 0 : Less(game.fishChip, other.fishChip)},
                    {"cloudsave/reborn_card", Less(game.rebornCard, other.rebornCard)},
                    {"cloudsave/lost_materials", Less(items.materials, others.materials)},
                    {"cloudsave/lost_seeds", Less(items.seeds, others.seeds)},
                    {"cloudsave/lost_plants", Plants(items, others)},
                    {"cloudsave/lost_blueprints", Blueprints(items, others)},
                    {"cloudsave/lost_tickets", Less(items.tokenTickets, others.tokenTickets)},
                    {"cloudsave/lost_weapons", WeaponsKnown(statistics, theirs)},
                    {"cloudsave/lost_kept", Less(KeptInTheHall(items), KeptInTheHall(others))},
                    {"cloudsave/lost_furnishings", Furnishings(game, items, other, others)},
                    {"cloudsave/lost_certificates", Certificates(game, other)},
                    {"cloudsave/lost_achievements", Achievements(statistics, theirs)},
                    {"cloudsave/lost_letters", Letters(statistics, theirs)},
                    // A save without maps leaves those that are there.
                    {"cloudsave/lost_maps", replaced.maps && by.maps ? Maps(*replaced.maps, *by.maps) : 0}}),
    });
}

// The run, the advance payments and the unopened things are read from the device's present state
// and not from `replaced`, so that must be the device's own record. CoverPlayerPref drops the last
// two when it takes the other save over.
std::string WhatGoesHere(const CloudSaveGameData& replaced, const CloudSaveGameData& by, bool purchases_stay) {
    return Joined({ListCounts({{"cloudsave/lost_run", PlayerSaveData::has_save_date},
                               {"cloudsave/lost_paid", PaidAhead::Waits()},
                               {"cloudsave/lost_unopened", Unopened::CountAll()}}),
                   WhatGoes(replaced, by, purchases_stay)});
}
