/*
 * Chooses the foes of a gate and lets them in one after another. GetEnemiesList draws from the
 * table of the run's scene until the wave's budget is spent. StartCreateEnemy takes such a list,
 * and its routine clones one foe per interval and hands it to OnEnemyCreate, which gives it its
 * way, its health for the wave and its ties to the map.
 */
#include "game/modes/defence/spawning.h"

#include "game/bosses/kinds/flue_and_damper.h"
#include "game/data/saves/battle_data.h"
#include "game/enemies/turning.h"
#include "game/enemies/way_points.h"
#include "game/foundation/lists/game_modes.h"
#include "game/foundation/lists/talents_and_factors.h"

static constexpr float ranged_share = .25f, elite_cost = 3.5f;

OrderedMap<emLevelScene, const DFEnemyDistribute::Table*> DFEnemyDistribute::scene2Enemies() const {
    using enum emLevelScene;
    return {{Forest, &forestEnemys}, {Ice, &iceEnemys},         {Ruins, &ruinsEnemys},
            {Castle, &castleEnemys}, {Graveyard, &graveEnemys}, {Halloween, &halloweenEnemys},
            {Alien, &alienEnemys},   {Volcano, &volcanoEnemys}};
}

// Wave 22 is the seventh of its cycle, so entries with a startIndex up to 7 come. Those marked 15
// come in boss waves alone, as the place of other waves is at most 14.
bool DFEnemyDistribute::Comes(const MapManagerDefence::EnemyCreateInfo& entry, Wave wave) {
    return wave.isBossWave() ? entry.startIndex == Wave::cycle : entry.startIndex <= wave.place();
}
bool DFEnemyDistribute::IsFoe(const Template& kind) { return kind && (kind->Get<RGEController>() || kind->Get<BossAI12Parent>()); }

std::vector<Template> DFEnemyDistribute::GetEnemiesList(RGRandom& random) const {
    const DefenceModeData& record = MapManagerDefence::Record();
    const Wave wave{record.waveIndex};
    auto tables = scene2Enemies();
    if (!tables.contains(record.levelScene)) return LogError("Level Not Fount: " + NameOf(record.levelScene)), std::vector<Template>();

    std::vector<Template> ranged, melee;
    for (const auto& entry : *tables[record.levelScene]) {
        if (!Comes(entry, wave) || !IsFoe(entry.enemyProto)) continue;
        const Ref<RGEController> foe = entry.enemyProto->Get<RGEController>();
        (wave.isBossWave() || (foe && foe->HasTag(emEnemyTag::Remote)) ? ranged : melee).push_back(entry.enemyProto);
    }
    // A boss wave puts all its foes into the ranged pool, and a scene may have just one sort.
    // Filling one pool from the other keeps the draw below from indexing an empty list.
    if (ranged.empty()) ranged = melee;
    if (melee.empty()) melee = ranged;
    if (melee.empty()) return LogError(NameOf(record.levelScene) + " has no foe for wave " + std::to_string(wave.number)), melee;

    const BattleData& run = BattleData::data();
    const float elite_percent = float(5 + 10 * run.isBadass() + 10 * run.CompareFactor(emBattleFactor::ExEnemy));
    const float discount = wave.isBossWave() && run.CompareFactor(emBattleFactor::DoubleBoss) ? .5f : 1;
    std::vector<Template> enemies;
    float budget = wave.budget();
    // Each foe takes at least 1 point, or a consume of 0 could keep the loop going for ever.
    const auto send = [&](const Template& kind, float cost) {
        enemies.push_back(kind);
        budget -= std::max(1.f, cost * discount);
    };
    // The last foe may overdraw: wave 1 has 16 points, and foes of 5 leave 11, 6, 1 and -4, so
    // four come.
    while (budget > 0) {
        const std::vector<Template>& pool = random.Range(0.f, 1.f) < ranged_share ? ranged : melee;
        const Template& kind = pool[random.Range(0, int(pool.size()))];
        const bool elite = wave.isExWave() || random.Range(0.f, 100.f) < elite_percent;
        if (const Ref<RGEController> foe = kind->Get<RGEController>()) {
            // An elite with a consume of 2 costs 7 points. A foe that has no elite form comes as
            // itself, at its plain cost.
            if (elite && foe->exEnemy)
                send(foe->exEnemy, float(foe->consume) * elite_cost);
            else
                send(kind, float(foe->consume));
            continue;
        }
        // The twins are listed singly, because OnEnemyCreate needs an RGEController on whatever is
        // cloned.
        const Ref<BossAI12Parent> twins = kind->Get<BossAI12Parent>();
        for (const Template& twin : {twins->boss1_obj, twins->boss2_obj}) send(twin, float(twin->Get<RGEController>()->consume));
    }
    return enemies;
}

void EnemyCreator::StartCreateEnemy(std::vector<Template> enemies, float interval) {
    const bool lies_across = direction == emDirection::Up || direction == emDirection::Down;
    if (!isCreating) StartRoutine(Creating(std::move(enemies), interval, lies_across ? Vec2{3, 1} : Vec2{1, 3}));
}
void EnemyCreator::StartCreateEnemy(const Template& enemyProto, int totalCount, float interval) {
    // A negative count would turn into a huge vector size.
    if (!isCreating) StartRoutine(Creating(std::vector(std::max(totalCount, 0), enemyProto), interval, {1.5f, 1.5f}));
}

// The list is taken by value, since the routine goes on after its caller has returned. The wait
// precedes the first foe too: three at half a second are in after 1.5 seconds.
Routine EnemyCreator::Creating(std::vector<Template> enemies, float interval, Vec2 scatter) {
    isCreating = true;
    for (const Template& kind : enemies) {
        co_await Seconds{interval};
        const float x = rg_random.Range(-scatter.x, scatter.x), y = rg_random.Range(-scatter.y, scatter.y);
        const Ref<Object> root = MapManagerDefence::Instance()->enemyRoot();
        const Ref<Object> made = Clone(kind, Position() + Vec2{x, y}, {}, root);
        made->name = kind->name + std::to_string(root->ChildCount());
        OnEnemyCreate(made->Get<RGEController>());
    }
    isCreating = false;
}

void EnemyCreator::OnEnemyCreate(const Ref<RGEController>& enemy) {
    const Ref<MapManagerDefence> map = MapManagerDefence::Instance();
    const Wave wave = map->wave();
    RoleAttribute& body = *enemy->role_attribute;
    enemy->SetDefaultTarget(defaultTarget);
    // The extra health is added before the wave's factor and is multiplied with the rest: in wave
    // 15 a boss of 1000 gets 150 more, and 1150 becomes 2300. The extra stops growing at wave 45.
    if (enemy->isBoss()) {
        enemy->CreateHpBar();
        body.max_hp += std::min(450, 10 * wave.number);
        body.speed_rate = std::max(-.4f, body.speed_rate - .4f);
    }
    if (const Ref<WayPointer> first = PartOf<WayPointer>(defaultTarget)) first->Register(enemy);
    if (const Ref<CollisionNormal> turning = enemy->GetInChildren<CollisionNormal>()) Destroy(turning);
    enemy->onEnemyDead.Add(map, &MapManagerDefence::OnEnemyDead);
    enemy->start_awake = true;
    enemy->StartEnemyAI();
    body.hp = body.max_hp = int(wave.hpFactor() * (wave.isExWave() ? 2.f : 1.f) * float(body.max_hp));
    map->OnEnemyCreate(enemy);
    body.ChangeSpeed("create", 1, 1.5f);
}

CLASS(DFEnemyDistribute, Behaviour) {
    FIELDS(forestEnemys, iceEnemys, ruinsEnemys, castleEnemys, graveEnemys, halloweenEnemys, alienEnemys, volcanoEnemys);
}
using GateSide = EnemyCreator::emDirection;
ENUM(GateSide) { VALUES(None, Up, Down, Right, Left); }
CLASS(EnemyCreator, RandomBehaviour) { FIELDS(defaultTarget, direction); }
