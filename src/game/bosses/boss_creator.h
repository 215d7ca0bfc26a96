// Puts the boss into its room, now and then one of another kind.
#pragma once

#include "game/objects/object_distribution.h"
#include "game/run/random_behaviour.h"

class BossCreator : public SerializedRandomBahaviour {
public:
    Template boss;
    int subspecies_boss_rate = 10;  // percent
    std::vector<ObjectDistribution> subspecies_boss_list;
    std::vector<ObjectDistribution> distributions;  // of the second one
    std::vector<Handler> onAfterBossCreates1;       // told the name of the first one

    void WhenStarted() override { SetUpRGRandom(); }
    void OnSetRGRandomSeed(int seed) override;
    Ref<Object> CreateBoss(const Template& bossProto, bool increaseCount);
    void SetIndex(const Ref<Object>& made, int index);
    void AfterCreateBoss(const std::string& boss_name1, const std::string& boss_name2);
};

// Marks weapons that only bosses leave.
class BossWeapon : public Behaviour {};
