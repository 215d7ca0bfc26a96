/*
 * Runs the defence as a ring of calls. StartNextWaveCountDown raises the wave's number, picks the
 * gates and opens the hall; the window's countdown then calls StartWave, which shuts the hall and
 * hands the chosen gates their foes. Deaths lower enemyCount until CheckEnemyClear finds neither
 * foes nor busy gates, and OnEnemyClear closes the ring with the next countdown. The wave's
 * number, the stone's health and the turrets' data live in the record, from which a continued run
 * is rebuilt.
 */
#include "game/modes/defence/defence_map.h"

#include "game/bullets/hits.h"
#include "game/bullets/prefab_pool.h"
#include "game/characters/controller.h"
#include "game/data/saves/battle_data.h"
#include "game/data/saves/statistic_data.h"
#include "game/data/tables/achieve_infos.h"
#include "game/enemies/enemy_controller.h"
#include "game/foundation/lists/game_modes.h"
#include "game/hud/hud_canvas.h"
#include "game/modes/defence/defence_window.h"
#include "game/modes/defence/hall.h"
#include "game/modes/defence/spawning.h"
#include "game/modes/defence/turrets.h"
#include "game/objects/coin.h"
#include "game/objects/shops/closable_chests.h"
#include "game/objects/shops/stands.h"
#include "game/run/game_process.h"
#include "game/run/game_scene_manager.h"

using Gate = MapManagerDefence::emDirection;

Ref<MapManagerDefence> MapManagerDefence::Instance() { return dynamic_cast<MapManagerDefence*>(MapManager::Instance().Get()); }

// Makes the record on first use, so callers get a valid reference even in a run that has none yet.
DefenceModeData& MapManagerDefence::Record() {
    std::shared_ptr<DefenceModeData>& record = BattleData::data().defenceMode;
    if (!record) record = std::make_shared<DefenceModeData>();
    return *record;
}

void MapManagerDefence::Vanish(const Ref<Object>& thing) {
    if (const Template effect = PrefabManager::GetPrefab(PrefabName::effect_show_out))
        PrefabPool::Inst()->Take(effect, thing->Position())->SetParent(Hits::TempObjects());
    Destroy(thing);
}

// One buff is due for every 5 waves, up to buffCount. At wave 10, with a buffCount of 3 and one
// buff taken, 1 < 2 holds. A buff that was missed stays due in the waves after.
bool MapManagerDefence::isBuffWave() const {
    const BattleData& run = BattleData::data();
    return int(run.buffs.size()) < std::min(waveIndex() / 5, run.buffCount);
}

std::vector<Ref<ChestClosableSeller>> MapManagerDefence::chestGroups() const { return object()->GetAllInChildren<ChestClosableSeller>(); }
std::vector<Ref<ItemSellPlaceGroup>> MapManagerDefence::sellGroups() const { return object()->GetAllInChildren<ItemSellPlaceGroup>(); }

// The cycle.

void MapManagerDefence::SetRGRandomSeed(int seed) {
    MapManager::SetRGRandomSeed(seed);
    CreateMap();
    if (const Ref<Camera> camera = Camera::Main()) camera->SetPosition(centerPoint);
}

void MapManagerDefence::CreateMap() {
    InitComponent();
    LoadBattery();
    CallLater("StartNextWaveCountDown", 1);
}

void MapManagerDefence::InitComponent() { doors = Find("items/hall/doors")->GetAllInChildren<DFDoor>(); }

void MapManagerDefence::StartNextWaveCountDown() {
    // This runs before the number goes up, so it sees the wave just finished, or 0 in a new run.
    HandleLevelScene();
    ++Record().waveIndex;
    HandleGatesDirection();
    OpenDoor(true);

    const Ref<UIWindowDefence> window = UICanvas::GetInstance()->windowDefence;
    window->RefreshMapText();
    window->StartCountDown(wave().isSpecial() ? waveExInterval : waveInterval, [this] { StartWave(); });
    window->ShineGates(nextDirections);
    window->ShowWarnTextDelay();

    for (const Ref<ChestClosableSeller>& seller : chestGroups()) seller->RefreshChestsItem();
    for (const Ref<ItemSellPlaceGroup>& group : sellGroups()) group->RefreshAllWithSellman();
}

void MapManagerDefence::HandleLevelScene() {
    emLevelScene& scene = Record().levelScene;
    if (wave().place() != 0 && scene != emLevelScene::None) return;
    // Range leaves out its upper end, so index 0 gives 10 or 11, the next cycle 20 or 21, the
    // third 30 or 31, and the fourth starts over at 10 or 11.
    scene = emLevelScene(10 + 10 * (waveIndex() / Wave::cycle % 3) + rg_random.Range(0, 2));
}

void MapManagerDefence::HandleGatesDirection() {
    using enum emDirection;
    if (waveIndex() <= 5) {
        nextDirections = {East, East2};
        if (wave().isDenseWave()) nextDirections.push_back(std::array{North, South, North2, South2}[rg_random.Range(0, 4)]);
        return;
    }
    // Gates are struck out at random until gates() of them are left: if it gives 4, two of the six
    // go. A value of 6 or more keeps them all.
    nextDirections = {East, South, North, East2, South2, North2};
    while (int(nextDirections.size()) > wave().gates())
        nextDirections.erase(nextDirections.begin() + rg_random.Range(0, int(nextDirections.size())));
}

void MapManagerDefence::StartWave() {
    OpenDoor(false);
    for (const Ref<ChestClosableSeller>& seller : chestGroups()) seller->CloseAllChests();
    // The list isn't emptied here, so the test passes over things that are already gone.
    for (const Ref<Object>& thing : destroyOnNextWave)
        if (thing) Vanish(thing);
    for (const Gate gate : nextDirections) {
        std::vector<Template> enemies = GetEnemiesList();
        if (enemyCreators.contains(gate) && enemyCreators[gate]) enemyCreators[gate]->StartCreateEnemy(std::move(enemies), createInterval);
    }
    UICanvas::GetInstance()->ShowSignpostZombie();
    RGGameSceneManager::GetInstance()->OnGameStateChange(RGGameSceneManager::fight);
    OnWaveStart();
}

void MapManagerDefence::OpenDoor(bool isOpen) {
    for (const Ref<DFDoor>& door : doors)
        if (isOpen)
            door->Open();
        else
            door->Close();
}

bool MapManagerDefence::IsGateOpen(emDirection gate) const {
    // Walks through the entries, so that asking about a gate without an entry or a creator simply
    // gives false.
    for (const auto& [direction, creator] : enemyCreators)
        if (direction == gate) return creator && creator->isCreating;
    return false;
}

// The foes.

Ref<Object> MapManagerDefence::enemyRoot() {
    if (!enemy_root) enemy_root = Object::Make("enemy_root");
    return enemy_root;
}

std::vector<Template> MapManagerDefence::GetEnemiesList() { return Get<DFEnemyDistribute>()->GetEnemiesList(rg_random); }

void MapManagerDefence::OnEnemyDead(Ref<RGEController> enemy) {
    // Unhooked at once, so that one foe can't lower the count twice.
    enemy->onEnemyDead.Remove(this, &MapManagerDefence::OnEnemyDead);
    Destroy(enemy->object(), 3);
    if (--enemyCount <= 0) CallLater("CheckEnemyClear", 0);  // it has yet to drop its coins
}

// The count is tested again because a foe may have joined since this call was put off. A gate that
// is still creating keeps the wave going even when no foe is alive.
void MapManagerDefence::CheckEnemyClear() {
    // A wave that has broken the stone is lost, whoever fells its last foe.
    if (enemyCount > 0 || Record().baseHp < 1) return;
    for (const auto& [gate, creator] : enemyCreators)
        if (IsGateOpen(gate)) return;
    OnEnemyClear();
}

// All of them fly to the hero now. Whoever closes the game before they arrive has them as well.
static void SaveWithCoinsOnTheWay() {
    const Ref<RGGameProcess> run = RGGameProcess::Inst();
    // The coins count only for the moment of the save: with 40 held and three coins of 2 on the
    // way, 46 is saved and 40 put back. Without that, they would be paid in a second time on
    // arrival.
    const int held = run->coin_value;
    for (const Ref<RGCoin>& coin : FindAllOfType<RGCoin>())
        if (coin->Class().name == "RGCoin" && !coin->object()->Destroyed())
            run->coin_value += coin->value;  // not gems, energy, or what has just arrived
    run->SetUpPlayerInfo();
    run->coin_value = held;
}

void MapManagerDefence::OnEnemyClear() {
    const Ref<RGGameSceneManager> scene = RGGameSceneManager::GetInstance();
    UICanvas::GetInstance()->ShowSignpost();
    scene->OnGameStateChange(RGGameSceneManager::idle);
    OnWaveClear();
    int& best = StatisticData::data().maxDefenceWave;
    best = std::max(best, waveIndex());
    AchieveInfos::info().CheckUnlock(emAchievementType::DefencePassLevel, waveIndex());
    // Turrets may end a wave over a fallen hero, whose run must not become one to go on with.
    if (!scene->controller || !scene->controller->dead) SaveWithCoinsOnTheWay();
    // This must follow the save, as it raises the number: a run saved after wave 7 holds 7, and
    // the countdown that CreateMap sets off makes it 8. Saved later, the run would skip wave 8
    // when it is continued.
    StartNextWaveCountDown();
}

// The turrets.

void MapManagerDefence::AddBattery(const Ref<DFBattery>& battery) {
    if (battery && !battery->dead && !std::ranges::count(batteries, battery)) batteries.push_back(battery);
}
void MapManagerDefence::RemoveBattery(const Ref<DFBattery>& battery) { std::erase(batteries, battery); }

void MapManagerDefence::RestoreAllBatteries() {
    for (const Ref<DFBattery>& battery : batteries)
        if (battery) battery->RestoreHp();
}

std::vector<DFBatteryInfo> MapManagerDefence::GetBatteryInfos() {
    // Asking for the infos also drops dead turrets from the live list. A turret whose GetInfo
    // gives nothing stays in that list and is only left out of the result.
    std::erase_if(batteries, [](const Ref<DFBattery>& battery) { return !battery || battery->dead; });
    std::vector<DFBatteryInfo> infos;
    for (const Ref<DFBattery>& battery : batteries)
        if (const std::optional<DFBatteryInfo> info = battery->GetInfo()) infos.push_back(*info);
    return infos;
}

void MapManagerDefence::LoadBattery() {
    for (const DFBatteryInfo& info : Record().batteriesInfo) DFBattery::CreateBattery(info);
}

ENUM(Gate) { VALUES(North, South, West, East, North2, South2, West2, East2); }
using EnemyCreateInfo = MapManagerDefence::EnemyCreateInfo;
RECORD(EnemyCreateInfo) { FIELDS(enemyProto, startIndex); }
CLASS(MapManagerDefence, MapManager) {
    FIELDS(enemyCreators, createInterval, waveInterval, waveExInterval, destroyOnNextWave);
    // CallLater names these two as strings, so a rename must reach both places.
    METHODS(StartNextWaveCountDown, CheckEnemyClear);
    PATHS("items/hall/doors", "items/position_provider");
}
