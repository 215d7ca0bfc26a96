// Which seeds, materials and blueprints eggs, wells, sellers and tasks hand out: 0 common ones to 2 rare ones.
#pragma once

#include "game/data/tables/pickable_info.h"
#include "game/foundation/lists/item_kinds.h"
#include "game/foundation/random/rg_random.h"

struct ComodityInfo {
    Template gameObject;
    int minCount = 1, maxCount = 1;
    int weight = 0;
};

struct PickableDistribution {
    std::vector<ComodityInfo> seedDistribute, materialDistribute;
    OrderedMap<Template, int> blueprintDistribute;  // weights
    std::vector<ComodityInfo> tokenMachineDistribute;
    Template brTicket;  // into the boss rush

    static std::array<PickableDistribution, 3>& datas();
    static void Reload();

    static Template GetRandomSeed(RandomSource rg_random, int level);
    static Template GetRandomMaterial(RandomSource rg_random, int level);
    static Template GetRandomBlueprint(RandomSource rg_random, int level, bool isNullable);  // one that the player hasn't got
    static PickableInfo NothingTwice(const PickableInfo& gift);  // a blueprint that the player has got becomes another thing of its pool
    static Template GetRandomObject(emItemType type, RandomSource rg_random, int level);
    static Template GetRandomObject(RandomSource rg_random, int level);
    static Template GetRandomObject(RandomSource rg_random, int weight0, int weight1, int weight2);
    static Template GetBossRushTicket() { return datas()[0].brTicket; }

    // Its count stands in the template until the frame ends, for the clone that follows.
    static Template GetRandomComodity(const std::vector<ComodityInfo>& comodities, RandomSource rg_random);
};
