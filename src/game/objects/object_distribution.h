// Weighted lists of what the dungeon may make, with conditions that switch entries on and off.
#pragma once

#include "game/foundation/random/rg_random.h"
#include "game/game.h"

// A test of lasting progress, the run or the players. The kinds are in conditions.h.
class ConditionBase {
public:
    bool inverse = false;
    virtual ~ConditionBase() = default;
    virtual bool IsValid() const { return !inverse; }
};

struct ObjectDistribution {
    Template gameObject;
    int weight = 0;
    // Without a list the entry is always valid; with one, even an empty one, it needs its template and every condition.
    std::optional<std::vector<std::shared_ptr<ConditionBase>>> conditions;

    bool IsValid() const;
};
using ObjectDistributionConditional = ObjectDistribution;
using ObjectDistributionSerializable = ObjectDistribution;

// Each entry has its own chance.
struct ObjectProbability {
    Template gameObject;
    float probability = 0;  // 0 to 1
    std::optional<std::vector<std::shared_ptr<ConditionBase>>> conditions;

    bool IsValid() const;
};
using ObjectProbabilityConditional = ObjectProbability;

struct ObjectDistributionUtil {
    // None if nothing can be picked. Without a stream, players don't agree on the result.
    static const ObjectDistribution* GetRandomObject(const std::vector<ObjectDistribution>& distribution, RGRandom* stream);
    static std::vector<const ObjectProbability*> GetRandomObjects(const std::vector<ObjectProbability>& probabilities, RGRandom& stream);
};
