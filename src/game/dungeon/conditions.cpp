/*
 * Answers yes-or-no questions about the saved progress, the current run and the number of players.
 * Each answer is read afresh from those sources when IsValid is called, and nothing is kept
 * between calls. In most of them the plain test is compared with `inverse` by !=, so a set flag
 * flips the result. Where several players matter, that test stands outside the comparison and
 * isn't flipped.
 */
#include "game/dungeon/conditions.h"

#include "game/account/real_name.h"
#include "game/data/saves/battle_data.h"
#include "game/data/saves/data_util.h"
#include "game/data/saves/item_data.h"
#include "game/data/saves/player_save_data.h"
#include "game/data/saves/statistic_data.h"
#include "game/foundation/lists/heroes_and_pets.h"
#include "game/foundation/lists/item_kinds.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/multiplayer/players_in_level.h"

bool OnePassGameCondition::IsValid() const { return (StatisticData::data().GetEventCount("pass") >= 1) != inverse; }
bool RoomLevelCondition::IsValid() const { return (PlayerSaveData::room_level >= roomLevel) != inverse; }
// An empty list asks for nothing: all_of and none_of both hold on it, so a condition with two
// empty lists is valid in every run. A factor named in both lists makes it fail always.
bool ChallengeCondition::IsValid() const {
    const BattleData& run = BattleData::data();
    const auto has = [&](emBattleFactor factor) { return run.CompareFactor(factor); };
    return std::all_of(includeChallenges.begin(), includeChallenges.end(), has) &&
           std::none_of(excludeChallenges.begin(), excludeChallenges.end(), has);
}
// If the count can't be read, `known` stays 0 and the error is just logged, so the boss rush
// counts as unknown. A count of 2 still passes, 3 doesn't.
bool UnlockBossRushCondition::IsValid() const {
    int known = 0;
    try {
        known = StatisticData::data().GetEventCount("evt_bossrush");
    } catch (const std::exception& error) { LogError(error.what()); }
    return known < 3 && PlayersInLevel() == 0;
}
// The Knight is settled before the save is asked, so he counts as unlocked whatever it holds.
bool UnlockHeroCondition::IsValid() const { return (hero == emHero::Knight || DataUtil::GetHeroUnlock(int(hero))) != inverse; }
// Both halves must hold: no income at all, and coins that can't be picked up. With `inverse`, it's
// enough that one of them fails.
bool AntiNoCoinCondition::IsValid() const {
    return (RealNameUtil::IncomeFactor() == 0 && !RealNameUtil::config()->coinPickable) != inverse;
}
// The limit itself is excluded: with maxCount 3, counts of 0 to 2 pass. Left at 0, even a count of
// 0 fails.
bool MarkCondition::IsValid() const { return (BattleData::data().GetMark(mark) < maxCount) != inverse; }
bool MaterialCountCondition::IsValid() const { return (ItemData::data().GetMaterialCount(itemName) < maxCount) != inverse; }
bool ModeCondition::IsValid() const { return (BattleData::data().gameMode == gameMode) != inverse; }
bool FestivalCondition::IsValid() const { return (FestivalUtil::Festival() == festival) != inverse; }
bool MultiCondition::IsValid() const { return (PlayersInLevel() >= leastPlayer) != inverse; }
bool SingleCondition::IsValid() const { return (PlayersInLevel() < 2) != inverse; }
bool IndexCondition::IsValid() const { return (BattleData::data().levelIndex >= minIndex) != inverse; }
// `inverse` binds to the comparison alone, so with other players present the answer is true even
// when it is set.
bool IndexTotalCondition::IsValid() const { return PlayersInLevel() > 0 || (PlayerSaveData::total_indexes >= minIndexTotal) != inverse; }
bool BlueprintCondition::IsValid() const {
    // An empty key counts as researched without a look at the save, so an entry that names no
    // blueprint passes unless it is inverted.
    const auto researched = [&] { return key.empty() || ItemData::data().GetBluePrintStatus(key) == emBluePrintStatus::Researched; };
    return PlayersInLevel() > 0 || researched() != inverse;
}

ENUM(emFestival) { VALUES(None, SpringFestival, Easter, SummerHoliday, Halloween, NationalDay, Christmas); }
RECORD(ConditionBase) { FIELDS(inverse); }
CLASS(OnePassGameCondition, ConditionBase) {}
CLASS(RoomLevelCondition, ConditionBase) { FIELDS(roomLevel); }
CLASS(ChallengeCondition, ConditionBase) { FIELDS(includeChallenges, excludeChallenges); }
CLASS(UnlockBossRushCondition, ConditionBase) {}
CLASS(UnlockHeroCondition, ConditionBase) { FIELDS(hero); }
CLASS(AntiNoCoinCondition, ConditionBase) {}
CLASS(MarkCondition, ConditionBase) { FIELDS(mark, maxCount); }
CLASS(MaterialCountCondition, ConditionBase) { FIELDS(itemName, maxCount); }
CLASS(ModeCondition, ConditionBase) { FIELDS(gameMode); }
CLASS(FestivalCondition, ConditionBase) { FIELDS(festival); }
CLASS(MultiCondition, ConditionBase) { FIELDS(leastPlayer); }
CLASS(SingleCondition, ConditionBase) {}
CLASS(IndexCondition, ConditionBase) { FIELDS(minIndex); }
CLASS(IndexTotalCondition, ConditionBase) { FIELDS(minIndexTotal); }
CLASS(BlueprintCondition, ConditionBase) { FIELDS(key); }
