#include "game/dungeon/conditions.h"

#include "game/data/battle_data.h"
#include "game/data/player_save_data.h"
#include "game/multiplayer/net_controller_manager.h"

static int Players() { return NetControllerManager::Inst()->playerCount; }

// What the statistics, the bag and the shelves know; each answers as for a new player until they are there.
static int EventCount(const std::string&) { return UNBUILT("conditions that read statistics"), 0; }
static int MaterialCount(const std::string&) { return UNBUILT("conditions that count materials"), 0; }
static bool HeroUnlocked(emHero hero) { return UNBUILT("conditions that ask for heroes"), hero == emHero::Knight; }
static bool Researched(const std::string& key) { return key.empty() || (UNBUILT("conditions that ask for blueprints"), false); }

bool OnePassGameCondition::IsValid() const { return (EventCount("pass") >= 1) != inverse; }
bool RoomLevelCondition::IsValid() const { return (PlayerSaveData::room_level >= roomLevel) != inverse; }
bool ChallengeCondition::IsValid() const {
    const BattleData& run = BattleData::data();
    const auto has = [&](emBattleFactor factor) { return run.CompareFactor(factor); };
    return std::all_of(includeChallenges.begin(), includeChallenges.end(), has) &&
           std::none_of(excludeChallenges.begin(), excludeChallenges.end(), has);
}
bool UnlockBossRushCondition::IsValid() const { return EventCount("evt_bossrush") < 3 && Players() == 0; }
bool UnlockHeroCondition::IsValid() const { return HeroUnlocked(hero) != inverse; }
bool AntiNoCoinCondition::IsValid() const { return UNBUILT("coins under the real-name rules"), inverse; }
bool MarkCondition::IsValid() const { return (BattleData::data().GetMark(mark) < maxCount) != inverse; }
bool MaterialCountCondition::IsValid() const { return (MaterialCount(itemName) < maxCount) != inverse; }
bool ModeCondition::IsValid() const { return (BattleData::data().gameMode == gameMode) != inverse; }
bool FestivalCondition::IsValid() const { return (FestivalUtil::Festival() == festival) != inverse; }
bool MultiCondition::IsValid() const { return (Players() >= leastPlayer) != inverse; }
bool SingleCondition::IsValid() const { return (Players() < 2) != inverse; }
bool IndexCondition::IsValid() const { return (BattleData::data().levelIndex >= minIndex) != inverse; }
bool IndexTotalCondition::IsValid() const { return Players() > 0 || (PlayerSaveData::total_indexes >= minIndexTotal) != inverse; }
bool BlueprintCondition::IsValid() const { return Players() > 0 || Researched(key) != inverse; }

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
