// The receiving side of RGGameInfo: what each message does where it arrives, and what a networked game remembers between messages.
#pragma once

#include <deque>
#include <functional>

#include "game/multiplayer/game_messages.h"

class RGGameInfo;

class GameHub {
public:
    static constexpr int own_client = 0;  // the host's connection to itself

    explicit GameHub(RGGameInfo& info) : info(info) {}
    void RegisterHandlers();

    static void SendToClients(int id, const std::string& record);                 // all but the host's own
    static void SendToOthers(int id, const std::string& record, int connection);  // all but that one
    static void SendToAll(int id, const std::string& record);
    static void SendToOtherClients(int id, const std::string& record, int connection);  // by number, from 1
    static void SendOn(int id, const std::string& record);                              // a client's to the host, the host's to its clients

    // What the host does of its own accord is what clients do when they hear of it.
    static void HandleDead(int id, int killerId);
    static void StartRoom(const RoomStartMessage& message);
    static void Fuse(const ItemTriggerMessage& message);
    static void CallByName(const CustomMessage& message);
    static void BeginSecondLife();
    bool FailOnce();             // false if this run's failure is known already
    static void TellRunEnded();  // on the host: it is owed to those who wait for the next level, too

    // Changes of scene (scene_changes.cpp).
    void AwaitClients(const std::string& scene);
    void ForgetReport(int connection);
    void OnHostChangesScene(const std::string& scene);
    void OnSceneLoaded(const std::string& scene);
    bool ChangingScene() const { return !opened.empty() || loading; }
    void CheckScenes();  // every frame
    // Devices come into a level one after the other. What the first ones do there reaches the others when their heroes stand, too.
    void KeepForHeroes(std::function<void()> said);
    // What the host may choose from, if this device's loading screen comes later than his offer.
    const std::optional<TalentsMessage>& talents() const { return offered; }

private:
    static void CatchUp();
    void EndRunOfWaiting();
    void GetSampleSeedMessage(const SampleRandomSeedMessage&, int from);
    void GetMapSeedMessage(const IntegerMessage&, int from);
    void GetRandomSeedMessage(const RandomSeedMessage&, int from);
    void GetRandomReadyMessage(const SeedRequireMessage&, int from);
    void GetCliendReadyToNextScence(const StringMessage&, int from);
    void CheckSampleSeedMessage();
    void CheckingNextScenePlayer();
    void ChangeScene(std::string scene);

    void GetTalentsMessage(const TalentsMessage&, int from);
    void GetSelectBuffMessage(const IntegerMessage&, int from);
    void GetNextLevel(const EmptyMessage&, int from);
    void GetGameFailMessage(const EmptyMessage&, int from);
    void GetRunEnded(const EmptyMessage&, int from);
    void GetSecondLife(const EmptyMessage&, int from);
    void ForceDisConnect(const EmptyMessage&, int from);
    void GetRoomStartMessage(const RoomStartMessage&, int from);
    void GetRoomClearMessage(const IntegerMessage&, int from);
    void GetItemTriggerMessage(const ItemTriggerMessage&, int from);
    void GetItemTriggerResult(const ItemTriggerMessage&, int from);
    void GetItemFusionMessage(const ItemTriggerMessage&, int from);
    void GetMercenaryPickWeapon(const MercenaryPickMessage&, int from);
    void GetRebornMessage(const RebornMessage&, int from);
    void GetPositionMessage(const PositionMessage&, int from);
    void GetDestroyMessage(const DestroyMessage&, int from);
    void GetCustomMessage(const CustomMessage&, int from);
    void GetEnemyPositionMessage(const EnemyMotionMessage&, int from);
    void GetEnemyForceMessage(const EnemyForceMessage&, int from);
    void GetEnemyAttack(const GetHurtMessage&, int from);
    void GetHurtEnemyMessage(const GetHurtMessage&, int from);
    void GetDeadMessage(const DeadMessage&, int from);

    RGGameInfo& info;
    bool failed = false;

    // On the host.
    std::string opened;      // the scene to which it leads all who have reported for it; none while nobody is to leave
    std::string changed_to;  // reports that name it come too late
    bool loading = false;    // all have reported; the scene isn't there yet

    bool heroes_come = false;                // into the level that the host has begun
    std::deque<std::function<void()>> kept;  // until they stand

    // On a client.
    bool takes_seeds = false;  // while the host shows the loading screen
    std::optional<SampleRandomSeedMessage> seeds;
    std::optional<TalentsMessage> offered;
};
