/*
 * Draws from weighted lists and from lists of separate chances, leaving out entries whose
 * conditions fail. The results point into the caller's list, which must stay alive and unchanged
 * while they are used.
 */
#include "game/objects/object_distribution.h"

using Conditions = std::optional<std::vector<std::shared_ptr<ConditionBase>>>;

static bool AllHold(const Conditions& conditions) {
    return !conditions || std::all_of(conditions->begin(), conditions->end(), [](const auto& condition) { return condition->IsValid(); });
}

// Without conditions the template isn't looked at, so an entry that has none can still be drawn.
bool ObjectDistribution::IsValid() const { return !conditions || (gameObject && AllHold(conditions)); }
bool ObjectProbability::IsValid() const { return AllHold(conditions); }

const ObjectDistribution* ObjectDistributionUtil::GetRandomObject(const std::vector<ObjectDistribution>& distribution, RGRandom* stream) {
    if (distribution.empty()) return nullptr;
    int total = 0;
    for (const ObjectDistribution& entry : distribution)
        if (entry.IsValid()) total += entry.weight;
    // The draw is made also when nothing can come of it: whoever follows on this stream counts on it.
    int r = RandomSource(stream).Range(0, std::max(total, 1));
    // Weights 3 and 2 give r from 0 to 4: 0 to 2 drop below 0 at the first entry, 3 and 4 at the
    // second. With a total of 0 nothing is picked.
    for (const ObjectDistribution& entry : distribution) {
        if (entry.IsValid()) r -= entry.weight;
        if (r < 0) return &entry;
    }
    return nullptr;
}

std::vector<const ObjectProbability*> ObjectDistributionUtil::GetRandomObjects(const std::vector<ObjectProbability>& probabilities,
                                                                               RGRandom& stream) {
    std::vector<const ObjectProbability*> came_up;
    // Only valid entries take a draw from the stream.
    for (const ObjectProbability& entry : probabilities)
        if (entry.IsValid() && entry.probability > stream.Range(0.f, 1.f)) came_up.push_back(&entry);
    return came_up;
}

RECORD(ObjectDistribution) { FIELDS(gameObject, weight, conditions); }
RECORD(ObjectProbability) { FIELDS(gameObject, probability, conditions); }
