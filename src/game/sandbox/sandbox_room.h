// A room that the player has placed: size, doors, look, purpose and foes come from its settings.
#pragma once

#include "game/dungeon/room.h"
#include "game/enemies/enemy_maker.h"
#include "game/sandbox/room_info.h"
#include "game/sandbox/settable.h"

// Its cells lie around its place. While the map is edited it shows a sign, and its own collider is what the staff touches.
class SBRoomX : public RGRoomX, public ISBSettable {
public:
    SBRoomInfo roomInfo;
    std::vector<Sprite> signs;  // by the room's kind

    void WhenCreated() override;
    void SetRoomInfo(const SBRoomInfo& info);
    void OnRoomInfoChanged(bool resetRoom);
    void OnSetRGRandomSeed(int seed) override;
    Ref<MapManagerLevel> mapManagerLevel() override { return level; }
    void CreateAisle() override;

    void TriggerEnter(Ref<Collider> other) override;
    void StartRoom() override;
    using RGRoomX::StartRoom;
    bool isBattleRoom() override;
    std::vector<std::string> GetChestArr() override;

    void ShowSettingWindow() override;
    std::vector<SBSetting> GetDatas() override { return {}; }
    void SetDatas(const std::vector<SBSetting>&) override {}
    void ItemTrigger(Ref<RGController> controller) override;
    void SyncItemTrigger(Ref<RGController> controller, std::string) override;
    std::string GetItemName() override;

private:
    void TakeSize();
    void ResetMapManager();
    void SetupSBRoom();
    void ResetRoom();
    void RegenerateBPoint();
    void HandleCollider();
    bool StartsWithoutDoor() const;

    Ref<MapManagerLevel> level;  // of a template
};

class SBEnemyMaker : public EnemyMaker {
public:
    static constexpr int most_health = 1'000'000'000, most_attack = 1'000'000;  // with room for what is added later
    static constexpr int most_waiting = 1500;  // foes in all first waves; a stranger's map could ask for 300,000

    SBEnemyMaker() { keeps_enemies_in = false; }
    Ref<MapManagerLevel> mapManagerLevel() override { return the_room->mapManagerLevel(); }
    void StartEnemyMaker() override;
    void CreateEnemy() override;
    void OnCreateEnemy(Ref<Object> enemy) override;

private:
    const SBRoomInfo& roomInfo() const { return Get<SBRoomX>()->roomInfo; }
};
