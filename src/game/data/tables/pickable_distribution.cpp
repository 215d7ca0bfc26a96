/*
 * Hands out random seeds, materials and blueprints from three pools, which datas() builds from the
 * item table at first use. Draws are weighted, and the amount drawn is written onto the item's
 * shared template, where the caller must read it before the frame ends and it goes back to 1.
 * Blueprints are drawn only from those the player lacks, with a seed or a material in their place
 * when none is left.
 */
#include "game/data/tables/pickable_distribution.h"

#include <algorithm>
#include <climits>

#include "engine/content/checks.h"
#include "game/data/saves/item_data.h"
#include "game/data/tables/item_info.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/lists/game_constants.h"
#include "game/foundation/lists/item_kinds.h"
#include "game/objects/item_pickable.h"

static std::optional<std::array<PickableDistribution, 3>>& Tables() {
    static std::optional<std::array<PickableDistribution, 3>> tables;
    return tables;
}
// The next call of datas() builds the pools anew. References into the old ones are no longer valid
// after this.
void PickableDistribution::Reload() { Tables().reset(); }

std::array<PickableDistribution, 3>& PickableDistribution::datas() {
    auto& tables = Tables();
    if (tables) return *tables;
    tables.emplace();
    for (const ItemRow& row : ItemRow::All()) {
        // The pool is used as an index into three tables; -1 marks items that are not handed out.
        if (row.pool < 0 || row.pool > 2) continue;
        const Template item = ResourcesUtil::Load(row.name);
        if (!item) continue;
        PickableDistribution& pool = (*tables)[row.pool];
        const ComodityInfo one{item, row.minCount, row.maxCount, row.weight};
        if (row.kind == emItemType::Seed) pool.seedDistribute.push_back(one);
        if (row.kind == emItemType::Material) pool.materialDistribute.push_back(one);
        // Kept by template, so a second line for the same blueprint replaces its weight, whereas
        // seeds and materials would be listed twice.
        if (row.kind == emItemType::BluePrint) pool.blueprintDistribute[item] = row.weight;
        if (row.kind == emItemType::TokenTicket) pool.tokenMachineDistribute.push_back(one);
    }
    (*tables)[0].brTicket = ResourcesUtil::Load(RGGameConst::MAT_TICKET_BOSSRUSH);
    return *tables;
}

// Nobody else's gear is three gears. What is drawn as a scene ends, the tasks of a day, would outlive a timer.
static std::vector<Ref<ItemPickable>> drawn;  // in this frame
// Empties the list before going through it and passes over items that are gone by then.
static void TakeBackCounts(float) {
    for (const Ref<ItemPickable>& kind : std::exchange(drawn, {}))
        if (kind) kind->count = 1;
}
// Exists for its side effect: initializing it hangs TakeBackCounts on the end of each frame.
[[maybe_unused]] static const bool hung = (World::At(World::frame_end, TakeBackCounts), true);

// Takes the weights off r until it falls below 0, and answers an empty template for an empty list.
Template PickableDistribution::GetRandomComodity(const std::vector<ComodityInfo>& comodities, RandomSource rg_random) {
    int sum = 0;
    for (const ComodityInfo& one : comodities) sum += one.weight;
    int r = rg_random.Range(0, sum);
    for (const ComodityInfo& one : comodities) {
        if ((r -= one.weight) >= 0) continue;
        if (const Ref<ItemPickable> pickable = one.gameObject->Get<ItemPickable>()) {
            // The lower of two draws makes small amounts likelier: of the nine pairs from 1 to 3,
            // five give 1, three give 2 and one gives 3.
            const int a = rg_random.Range(one.minCount, one.maxCount + 1), b = rg_random.Range(one.minCount, one.maxCount + 1);
            pickable->count = std::min(a, b);
            drawn.push_back(pickable);
        }
        return one.gameObject;
    }
    return {};
}

// A level outside 0 to 2 makes at() throw.
Template PickableDistribution::GetRandomSeed(RandomSource rg_random, int level) {
    return GetRandomComodity(datas().at(level).seedDistribute, rg_random);
}
Template PickableDistribution::GetRandomMaterial(RandomSource rg_random, int level) {
    return GetRandomComodity(datas().at(level).materialDistribute, rg_random);
}

Template PickableDistribution::GetRandomBlueprint(RandomSource caller, int level, bool isNullable) {
    // Each player lacks others. In company the caller's stream must go on alike for all.
    RGRandom rg_random;
    // Takes exactly one number from the caller, however many blueprints are left. The draws below,
    // those of the fallback included, use the local generator.
    rg_random.SetRandomSeed(caller.Range(0, INT_MAX));
    std::vector<std::pair<Template, int>> left;
    int sum = 0;
    // Blueprints that are owned but not yet researched are left out as well, and sum counts just
    // the weights that remain.
    for (const auto& [blueprint, weight] : datas().at(level).blueprintDistribute)
        if (ItemData::data().GetBluePrintStatus(blueprint->name) == emBluePrintStatus::None)
            left.push_back({blueprint, weight}), sum += weight;
    if (!left.empty()) {
        int r = rg_random.Range(0, sum);
        for (const auto& [blueprint, weight] : left)
            if ((r -= weight) < 0) return blueprint;
    }
    // Reached when the player has each blueprint of this pool, or the pool holds none.
    if (isNullable) return {};
    return rg_random.Range(0, 2) == 0 ? GetRandomSeed(rg_random, level) : GetRandomMaterial(rg_random, level);
}

// Swaps a blueprint that the player already has for another gift from the same pool; other gifts
// pass unchanged. A blueprint found in no pool is replaced from pool 0.
PickableInfo PickableDistribution::NothingTwice(const PickableInfo& gift) {
    if (gift.itemType != emItemType::BluePrint || ItemData::data().GetBluePrintStatus(gift.name) == emBluePrintStatus::None) return gift;
    const auto pool = std::ranges::find_if(datas(), [&](const PickableDistribution& one) {
        return std::ranges::any_of(one.blueprintDistribute, [&](const auto& blueprint) { return blueprint.first->name == gift.name; });
    });
    // With false for isNullable, a seed or a material comes when no blueprint is left. The lines
    // below need a template here, which is why the check at the end wants both kinds in each pool.
    const Template other = GetRandomBlueprint({}, pool == datas().end() ? 0 : int(pool - datas().begin()), false);
    const Ref<ItemPickable> kind = other->Get<ItemPickable>();
    // The count is copied now, while the template still carries the amount drawn.
    return {kind->itemType, other->name, kind->count};
}

// Other kinds, such as token tickets, give an empty template.
Template PickableDistribution::GetRandomObject(emItemType type, RandomSource rg_random, int level) {
    if (type == emItemType::Seed) return GetRandomSeed(rg_random, level);
    if (type == emItemType::BluePrint) return GetRandomBlueprint(rg_random, level, false);
    if (type == emItemType::Material) return GetRandomMaterial(rg_random, level);
    return {};
}
Template PickableDistribution::GetRandomObject(RandomSource rg_random, int level) {
    const int r = rg_random.Range(0, 100);
    // Of 100 numbers, 0 to 34 give a seed, 35 to 69 a material and the remaining 30 a blueprint.
    return GetRandomObject(r < 35 ? emItemType::Seed : r < 70 ? emItemType::Material : emItemType::BluePrint, rg_random, level);
}
// The weights choose the pool: with 5, 3 and 2, r from 0 to 4 means pool 0, 5 to 7 pool 1, and 8
// or 9 pool 2.
Template PickableDistribution::GetRandomObject(RandomSource rg_random, int weight0, int weight1, int weight2) {
    const int r = rg_random.Range(0, weight0 + weight1 + weight2);
    return GetRandomObject(rg_random, r < weight0 ? 0 : r < weight0 + weight1 ? 1 : 2);
}

// An egg must never turn out to be empty.
static const bool checked = AddContentCheck("items", [](ContentReport& report) {
    std::map<emItemType, std::array<int, 3>> weights = {{emItemType::Seed, {}}, {emItemType::Material, {}}};
    const std::vector<ItemRow> rows = ItemRow::All();
    int at = 0;
    for (const ItemRow& row : rows) {
        const Template item = ResourcesUtil::Load(row.name);
        if (!item || !item->Get<ItemPickable>()) report.Wrong("table/items", at, row.name + " has no template that can be picked up");
        // Lines with pool -1 are not held to this, since their weights and counts are not used for
        // draws.
        if (row.pool >= 0 && (row.pool > 2 || row.weight <= 0 || row.minCount < 1 || row.maxCount < row.minCount))
            report.Wrong("table/items", at, row.name + ": pools are 0 to 2, weights and counts above 0");
        else if (row.pool >= 0)
            weights[row.kind][row.pool] += row.weight;
        ++at;
    }
    // Blueprints may run out, as their draw falls back on seeds and materials; those two must be
    // there in each pool. An empty table is passed over.
    for (int pool = 0; pool < 3 && !rows.empty(); ++pool)
        for (emItemType kind : {emItemType::Seed, emItemType::Material})
            if (weights[kind][pool] <= 0)
                report.Wrong("table/items", "Pool " + std::to_string(pool) + " has no " + NameOf(kind) + " to hand out.");
});
