// The run's two seeds, and the messages by which devices play one run.
#pragma once

#include "game/foundation/util/singleton.h"
#include "game/game.h"

class RGGameInfo : public Singleton<RGGameInfo> {
public:
    int map_random_seed = 0;     // the level's layout
    int sample_random_seed = 0;  // of every stream that nobody seeded
    bool bundleLoaded = false;

    void SetMapRandomSeed(int seed) { map_random_seed = seed; }
    void SetSampleRandomSeed(int seed) { sample_random_seed = seed; }
    void PauseGame();  // alone only
    void ContinueGame();

    void SendSampleSeedMessage();
    void SendRandomSeedMessage(int transformNetId, int seed, int netId);
    void SendRandomReadyMessage(int transformNetId, int netId);
    void SendCliendReadyToNextScence(std::string target_scene, bool server_included);
    void SendSelectBuffMessage(int buff);
    void SendNextLevel();
    void SendGameFailMessage();
    void SendItemTriggerMessage(int transformNetId, int p_index, std::string ext_info);
    void SendItemTriggerResult(int transformNetId, int p_index, std::string ext_info);
    void SendItemFusionMessage(int transformNetId, int p_index);
    void SendRoomStartMessage(int transformNetId, float position_x, float position_y);
    void SendRoomClearMessage(int transformNetId);
    void SendEnemyPositionMessage(int id, Vec2 position, Vec2 direction, Vec2 force_direction, float inertia);
    void SendEnemyForceMessage(int id, float inertia, Vec2 force_direction);
    void SendEnemyAttack(int id, int index);
    void SendHurtEnemyMessage(int id, int damage);
    void SendDeadMessage(int id, int killerId);
    void SendMercenaryPickWeapon(int mercenaryId, int weaponId);
};
