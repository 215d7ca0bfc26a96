#include "game/enemies/enemy_infos.h"
#include "game/foundation/lists/game_modes.h"

namespace {

// What the museum needs of a row; the rest of it went into the enemy's template.
struct Row {
    std::string enemyId, look;
    bool summonEnemy = false;
    int rank = 1;
    emLevelScene levelScene = emLevelScene::None;
};

}  // namespace

RECORD(Row) { FIELDS(enemyId, look, summonEnemy, rank, levelScene); }

// Whoever is put together from several pictures has a portrait that shows them all.
static Sprite PictureOf(const std::string& look) {
    return Sprite::Named(look + (Sprite::Exists(look + "_portrait") ? "_portrait" : "_idle"));
}

const EnemyInfos& EnemyInfos::info() {
    static const EnemyInfos all = [] {
        EnemyInfos read;
        const auto add = [&](const char* table, bool bosses) {
            for (const Row& row : ReadTable<Row>(table))
                read.scene2Enemy[row.levelScene].push_back(
                    {row.enemyId, PictureOf(row.look), row.summonEnemy, bosses ? 3 : row.rank, row.levelScene});
        };
        add("enemy_info", false), add("summoned_enemies", false), add("bosses", true);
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
