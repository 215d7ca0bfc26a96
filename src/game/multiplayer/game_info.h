// The run's two seeds, and the messages by which devices play one run. Clients ask, the host decides, and every device then takes the
// same step. What arrives is handled in game_hub.h.
#pragma once

#include "game/foundation/util/singleton.h"
#include "game/game.h"

class GameHub;

class RGGameInfo : public Singleton<RGGameInfo> {
public:
    int map_random_seed = 0;     // the level's layout
    int sample_random_seed = 0;  // of every stream that nobody seeded
    bool bundleLoaded = false;   // the loading screen has all that the level needs

    void SetMapRandomSeed(int seed) { map_random_seed = seed; }
    void SetSampleRandomSeed(int seed) { sample_random_seed = seed; }
    // Game time stands still while anybody holds it (held_time.cpp). Whoever is hidden or destroyed has let go.
    void PauseGame(const Ref<Object>& holder);
    void ContinueGame(const Ref<Object>& holder);

    void SetClient();  // a networked game begins
    bool isSetUp();    // this device's hero stands in the scene
    GameHub& hub();
    void AfterFrames() override;

    // From the host: a record as it travels (ToWire), under any id.
    void SyncMessageToOthers(int id, const std::string& record, int connection);
    void SyncMessageToAll(int id, const std::string& record);
    void SyncMessageToOtherClients(int id, const std::string& record, int connection);

    // Seeds and scenes (scene_changes.cpp).
    void SendSampleSeedMessage();
    void SendMapSeedMessage(int value);
    void SendRandomSeedMessage(int transformNetId, int seed, int netId);  // netId -1: to all
    void SendRandomReadyMessage(int transformNetId, int netId);
    void SendCliendReadyToNextScence(std::string target_scene, bool server_included);
    void AwaitClients(const std::string& target_scene);  // the host is ready for it

    // The run.
    void SendTalentsMessage(const std::vector<int>& offered);
    void SendSelectBuffMessage(int buff);
    void SendNextLevel();  // the level is done. Alone one goes on; the host leads all others, also who waits for the next level
    void SendGameFailMessage();
    void GameFail();
    void SendSecondLife();  // from the host: all who lie get up
    void SendForceDisConnect();

    // Rooms and things.
    void SendRoomStartMessage(int transformNetId, float position_x, float position_y);
    void SendRoomClearMessage(int transformNetId);
    void SendItemTriggerMessage(int transformNetId, int p_index, std::string ext_info);
    void SendItemTriggerResult(int transformNetId, int p_index, std::string ext_info);
    void SendItemFusionMessage(int transformNetId, int p_index);
    void SendMercenaryPickWeapon(int mercenaryId, int weaponId);
    void SendRebornMessage(int transformNetId, bool success);
    void SendPositionMessage(int transformNetId, float x, float y, float z);
    void SendDestroyMessage(int transformNetId, float delay);
    void SendCustomMessage(int transformNetId, std::string methodName);

    // Foes.
    void SendEnemyPositionMessage(int id, Vec2 position, Vec2 direction, Vec2 force_direction, float inertia);
    void SendEnemyForceMessage(int id, float inertia, Vec2 force_direction);
    void SendEnemyAttack(int id, int index);
    void SendHurtEnemyMessage(int id, int damage);
    void SendDeadMessage(int id, int killerId);

private:
    std::shared_ptr<GameHub> listening;
};
