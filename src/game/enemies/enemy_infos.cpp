#include "game/enemies/enemy_infos.h"

#include "engine/content/checks.h"
#include "game/enemies/enemy_controller.h"
#include "game/foundation/startup/resources_util.h"

namespace {

// What the museum needs of a row; the rest of it went into the enemy's template.
struct Row {
    std::string enemyId, look;
    int rank = 1;
    emLevelScene levelScene = emLevelScene::None;
};

}  // namespace

RECORD(Row) { FIELDS(enemyId, look, rank, levelScene); }

const EnemyInfos& EnemyInfos::info() {
    static const EnemyInfos all = [] {
        EnemyInfos read;
        for (const char* table : {"enemy_info", "bosses"})
            for (const Row& row : ReadTable<Row>(table))
                read.scene2Enemy[row.levelScene].push_back(
                    {row.enemyId, Sprite::Named(row.look + "_idle"), false, row.rank, row.levelScene});
        return read;
    }();
    return all;
}

const EnemyInfo* EnemyInfos::GetEnemyById(const std::string& id) const {
    for (const auto& [scene, enemies] : scene2Enemy)
        for (const EnemyInfo& enemy : enemies)
            if (enemy.enemyId == id) return &enemy;
    return nullptr;
}

// A wave never ends if its enemies cost nothing, and a foe without health falls before it is hit.
static const bool checked = AddContentCheck("enemies", [](ContentReport& report) {
    for (const char* table : {"enemy_info", "bosses"}) {
        int at = 0;
        for (const Row& row : ReadTable<Row>(table)) {
            const Template made = ResourcesUtil::Load(row.enemyId);
            const Ref<RGEController> enemy = made ? made->Get<RGEController>() : Ref<RGEController>();
            const std::string where = std::string("table/") + table;
            if (!enemy)
                report.Wrong(where, at, row.enemyId + " is no enemy");
            else if (enemy->consume < 1 || enemy->e_size < 1 || made->Get<RoleAttribute>()->max_hp < 1)
                report.Wrong(where, at, row.enemyId + " needs health, and has to cost points and room");
            ++at;
        }
    }
});
