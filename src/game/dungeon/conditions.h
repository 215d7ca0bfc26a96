// What an entry of a weighted list can ask for. Unless it says otherwise, `inverse` turns the answer round.
#pragma once

#include "game/foundation/lists/game_modes.h"
#include "game/foundation/lists/heroes_and_pets.h"
#include "game/objects/object_distribution.h"

enum class emBattleFactor;

enum class emFestival { None, SpringFestival, Easter, SummerHoliday, Halloween, NationalDay, Christmas };
struct FestivalUtil {
    static emFestival Festival() { return emFestival::None; }
};

// The game has been won before.
class OnePassGameCondition : public ConditionBase {
public:
    bool IsValid() const override;
};
class RoomLevelCondition : public ConditionBase {
public:
    int roomLevel = 0;  // of the hero room, at least
    bool IsValid() const override;
};
// Whether the run has these factors, and none of those. `inverse` means nothing here.
class ChallengeCondition : public ConditionBase {
public:
    std::vector<emBattleFactor> includeChallenges, excludeChallenges;
    bool IsValid() const override;
};
// The boss rush isn't known well yet; alone only. `inverse` means nothing here.
class UnlockBossRushCondition : public ConditionBase {
public:
    bool IsValid() const override;
};
class UnlockHeroCondition : public ConditionBase {
public:
    emHero hero{};
    bool IsValid() const override;
};
// The rules for young players keep coins away.
class AntiNoCoinCondition : public ConditionBase {
public:
    bool IsValid() const override;
};
class MarkCondition : public ConditionBase {
public:
    std::string mark;  // of the run
    int maxCount = 0;  // fewer than that
    bool IsValid() const override;
};
class MaterialCountCondition : public ConditionBase {
public:
    std::string itemName;
    int maxCount = 0;  // fewer than that
    bool IsValid() const override;
};
class ModeCondition : public ConditionBase {
public:
    emGameMode gameMode{};
    bool IsValid() const override;

    class FestivalCondition;
};
class ModeCondition::FestivalCondition : public ConditionBase {
public:
    emFestival festival{};
    bool IsValid() const override;
};
using FestivalCondition = ModeCondition::FestivalCondition;
class MultiCondition : public ConditionBase {
public:
    int leastPlayer = 0;
    bool IsValid() const override;
};
class SingleCondition : public ConditionBase {
public:
    bool IsValid() const override;
};
class IndexCondition : public ConditionBase {
public:
    int minIndex = 0;  // of the run's level
    bool IsValid() const override;
};
// Levels ever reached, at least. It always holds when several play.
class IndexTotalCondition : public ConditionBase {
public:
    int minIndexTotal = 0;
    bool IsValid() const override;
};
// A blueprint has been researched. It always holds when several play.
class BlueprintCondition : public ConditionBase {
public:
    std::string key;
    bool IsValid() const override;
};
