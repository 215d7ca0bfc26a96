// What would leave a wave of the defence without an end: the packer asks.
#include "engine/content/checks.h"
#include "game/enemies/way_points.h"
#include "game/modes/defence/base_stone.h"
#include "game/modes/defence/spawning.h"

namespace {

constexpr const char* field = "map_zombie";

void CheckTable(const std::string& scene, const DFEnemyDistribute::Table& table, ContentReport& report) {
    const auto wrong = [&](const std::string& sentence) {
        report.Wrong("defence_foes", "The defence's table of " + scene + " " + sentence);
    };
    for (const auto& entry : table)
        if (!DFEnemyDistribute::IsFoe(entry.enemyProto))
            wrong("holds \"" + (entry.enemyProto ? entry.enemyProto->name : "") + "\", which is no foe.");
    // Whoever comes with the first wave comes with all but the last.
    for (const Wave wave : {Wave{1}, Wave{Wave::cycle}})
        if (std::ranges::none_of(table, [&](const auto& entry) { return DFEnemyDistribute::Comes(entry, wave); }))
            wrong("has nobody for wave " + std::to_string(wave.number) + ".");
}

// Follows nextPoint until it meets the stone, a point without a successor, or a point it has
// passed before. The list of passed points is what ends a ring: with A to B to A the walk stops at
// A, which is no stone, so the answer is false. An empty start gives false as well.
bool LeadsToStone(Ref<Object> point) {
    std::vector<Ref<Object>> passed;
    while (point && !point->Get<DFMagicStone>() && !std::ranges::count(passed, point)) {
        passed.push_back(point);
        const Ref<WayPointer> way = point->Get<WayPointer>();
        point = way ? way->nextPoint : Ref<Object>();
    }
    return point && point->Get<DFMagicStone>();
}

// Initialising this constant registers the check; nothing here has to call it.
const bool checked = AddContentCheck("defence", [](ContentReport& report) {
    // The template is looked for only after the bundle has been loaded. If one of the three is
    // missing, the check ends without a report.
    if (!Content::HasBundle("defence") || !Content::LoadNow("defence") || !Content::HasTemplate(field)) return;
    const Template map = Content::FindTemplate(field);
    if (const Ref<DFEnemyDistribute> foes = map->Get<DFEnemyDistribute>())
        for (const auto& [scene, table] : foes->scene2Enemies()) CheckTable(NameOf(scene), *table, report);
    else
        report.Wrong(field, "The defence has no tables of foes.");
    // Each gate is followed from its own defaultTarget, so two gates that share a broken path are
    // both reported.
    for (const Ref<EnemyCreator>& gate : map->GetAllInChildren<EnemyCreator>(true))
        if (!LeadsToStone(gate->defaultTarget))
            report.Wrong(field, "The way points of the gate \"" + gate->Name() + "\" don't reach the stone.");
});

}  // namespace
