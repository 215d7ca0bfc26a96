// The field on which the stone is defended: it counts down, opens the gates, waits for the last foe, saves the run, and begins again.
#pragma once

#include "game/dungeon/map_manager.h"
#include "game/modes/defence/wave.h"
#include "game/modes/defence_mode_data.h"

class ChestClosableSeller;
class DFBattery;
class DFDoor;
class EnemyCreator;
class ItemSellPlaceGroup;
class RGEController;

class MapManagerDefence : public MapManager {
public:
    enum class emDirection { North, South, West, East, North2, South2, West2, East2 };  // the western ones never open

    struct EnemyCreateInfo {
        Template enemyProto;
        int startIndex = 0;  // the first place in the cycle at which it comes; 15: only with the bosses
    };

    OrderedMap<emDirection, Ref<EnemyCreator>> enemyCreators;
    float createInterval = 1;  // seconds between two foes of a gate
    int waveInterval = 15;     // seconds before a wave
    int waveExInterval = 25;   // ... and before a special one
    Event<void()> OnWaveClear, OnWaveStart;
    std::vector<Ref<DFDoor>> doors;
    std::vector<Ref<DFBattery>> batteries;
    std::vector<Ref<Object>> destroyOnNextWave;
    std::vector<emDirection> nextDirections;  // the gates of the coming wave
    int enemyCount = 0;

    static Ref<MapManagerDefence> Instance();  // none on other maps
    static DefenceModeData& Record();          // of this device's run
    static void Vanish(const Ref<Object>& thing);

    int waveIndex() const { return Record().waveIndex; }
    Wave wave() const { return {waveIndex()}; }
    bool isBuffWave() const;
    int chestLevel() override { return wave().chestLevel(); }
    int CurrentWave() override { return waveIndex(); }
    bool WaveGivesTalents() override { return isBuffWave(); }
    int GetAdditionDamage(int camp) override { return camp == 0 ? 2 * wave().loopIndex() : 0; }
    std::vector<Ref<ChestClosableSeller>> chestGroups() const;
    std::vector<Ref<ItemSellPlaceGroup>> sellGroups() const;

    // The cycle.
    void SetRGRandomSeed(int seed) override;
    void CreateMap() override;
    void InitComponent();
    void StartNextWaveCountDown();
    void HandleLevelScene();
    void HandleGatesDirection();
    void StartWave();
    void OpenDoor(bool isOpen);
    bool IsGateOpen(emDirection gate) const;

    // The foes. Whoever adds one to a wave calls OnEnemyCreate, and lets OnEnemyDead hear of its death.
    Ref<Object> enemyRoot();
    std::vector<Template> GetEnemiesList();
    void OnEnemyCreate(Ref<RGEController>) { ++enemyCount; }
    void OnEnemyDead(Ref<RGEController> enemy);
    void CheckEnemyClear();
    void OnEnemyClear();

    // The turrets.
    void AddBattery(const Ref<DFBattery>& battery);
    void RemoveBattery(const Ref<DFBattery>& battery);
    void RestoreAllBatteries();
    std::vector<DFBatteryInfo> GetBatteryInfos();
    void LoadBattery();

private:
    Ref<Object> enemy_root;
};
