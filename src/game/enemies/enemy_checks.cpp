// What foes and their lists can get wrong silently: the packer asks.
#include <algorithm>
#include <set>

#include "engine/content/checks.h"
#include "game/dungeon/map_manager_level.h"
#include "game/enemies/enemy_infos.h"
#include "game/enemies/enemy_laser.h"
#include "game/enemies/kinds/chest_battery.h"
#include "game/foundation/lists/game_modes.h"

namespace {

struct FoeRow {
    std::string enemyId;
    emLevelScene levelScene = emLevelScene::None;
};
struct LevelRow {
    std::string id;  // its branch's letter, and its number
};
RECORD(FoeRow) { FIELDS(enemyId, levelScene); }
RECORD(LevelRow) { FIELDS(id); }

// Asks HasTemplate first, so an unknown name gives an empty Ref and never reaches FindTemplate.
template <class T> Ref<T> PartOf(const std::string& name) {
    return Content::HasTemplate(name) ? Content::FindTemplate(name)->Get<T>() : Ref<T>();
}

// A wave never ends if its enemies cost nothing, and a foe without health falls before it is hit.
void CheckFoeRows(ContentReport& report) {
    for (const std::string table : {"enemy_info", "summoned_enemies", "bosses"}) {
        // The row's number for the report. It counts up after faulty rows too, or later reports
        // would point at the wrong row.
        int at = 0;
        for (const FoeRow& row : ReadTable<FoeRow>(table)) {
            const auto wrong = [&](const std::string& sentence) { report.Wrong("table/" + table, at, row.enemyId + sentence); };
            const Ref<RGEController> enemy = PartOf<RGEController>(row.enemyId);
            // The branches report at most one fault per row. This one has to come first, because
            // the others read the enemy's fields.
            if (!enemy)
                wrong(" is no enemy");
            else if (enemy->consume < 1 || enemy->e_size < 1 || enemy->Get<RoleAttribute>()->max_hp < 1)
                wrong(" needs health, and has to cost points and room");
            else if (table == "enemy_info" && enemy->enemyTag == emEnemyTag::None)
                wrong(" needs an enemyTag: the defence mode sorts by it");
            ++at;
        }
    }
}

// Five levels of one branch are a stretch: 1-1 to 1-5 of branch B is 11. The last level belongs to none.
emLevelScene StretchOf(const std::string& level) {
    // B11 gives branch 1 and number 11, so (10 / 5 + 1) * 10 + 1 = 31. Letters beyond C and
    // numbers outside 1 to 15 give None, as does text without digits, which atoi reads as 0.
    const int branch = level[0] - 'A', number = std::atoi(level.c_str() + 1);
    if (branch < 0 || branch > 2 || number < 1 || number > 15) return emLevelScene::None;
    return emLevelScene(((number - 1) / 5 + 1) * 10 + branch);
}

// Refuses certain kinds by their component, then whatever has no controller or is a temp_enemy,
// since JoinRoom gives such a one no maker.
bool TellsItsMaker(const Template& kind) {
    for (const char* silent : {"EnemyAI05", "EnemyAI08", "EnemyAIStake", "EnemyDummy", "EnemyAIChestBattery"})
        if (kind->Get(silent)) return false;
    const Ref<RGEController> enemy = kind->Get<RGEController>();
    return enemy && !enemy->temp_enemy;
}

void CheckLevelLists(ContentReport& report) {
    const std::vector<FoeRow> rows = ReadTable<FoeRow>("enemy_info");
    // Holds template names and enemy ids together, and outlives the loop over levels, so each of
    // them is reported only for the first level where it is found wrong.
    std::set<std::string> told;  // a list serves several levels
    for (const LevelRow& level : ReadTable<LevelRow>("maps")) {
        const std::string name = "map_" + level.id;
        const Ref<MapManagerLevel> map = PartOf<MapManagerLevel>(name);
        if (!map) continue;
        const emLevelScene stretch = StretchOf(level.id);
        for (const MapManagerLevel::EnemyInfo& info : map->enemy_infos)
            for (const Template& kind : {info.enemy, info.exEnemy}) {
                // Either of the two may be left out of an entry.
                if (!kind) continue;
                if (!TellsItsMaker(kind)) {
                    if (told.insert(kind->name).second)
                        report.Wrong(name, kind->name + " is among the foes of " + name +
                                               ", but no maker hears of its death: its room would stay shut.");
                    // The levelScene is not looked at for a foe that has already failed here.
                    continue;
                }
                const std::string& id = kind->Get<RGEController>()->enemy_id;
                // The place in `rows` is also the row number for the report. A foe without a row
                // is passed over.
                const auto row = std::ranges::find(rows, id, &FoeRow::enemyId);
                // The insert stands last in the condition, so an id is noted only once its row is
                // known to be wrong. A level without a stretch accepts foes of every levelScene.
                if (stretch != emLevelScene::None && row != rows.end() && row->levelScene != stretch && told.insert(id).second)
                    report.Wrong("table/enemy_info", int(row - rows.begin()),
                                 id + " is met in " + name + ", which isn't of its levelScene.");
            }
    }
}

void CheckParts(ContentReport& report) {
    for (const std::string& name : Content::Templates()) {
        const Template made = Content::FindTemplate(name);
        // Only templates with an EnemyPresence have to have the hurt picture; for others `body`
        // stays empty.
        const Ref<Animator> body = made->Get("EnemyPresence") ? made->Get<Animator>() : Ref<Animator>();
        if (body && !body->look.empty() && !Sprite::Exists(body->look + "_hurt"))
            report.Wrong(name, name + " needs the picture \"" + body->look + "_hurt\": it is struck down in it.");
        for (const Ref<EnemyAIChestBattery>& battery : made->GetAllInChildren<EnemyAIChestBattery>(true))
            if (battery->enemy_id.empty())
                report.Wrong(name, "A battery of " + name + " has no enemy_id: its death wouldn't open its room.");
        for (const Ref<EnemyBeam>& beam : made->GetAllInChildren<EnemyBeam>(true))
            if (beam->camp == 0) report.Wrong(name, "A beam of " + name + " has camp 0: it would hurt no hero.");
    }
}

// Initialising this constant is what registers the checks, so no other code has to call them by
// name.
const bool checked = AddContentCheck("enemies", [](ContentReport& report) {
    CheckFoeRows(report);
    CheckLevelLists(report);
    CheckParts(report);
});

}  // namespace
