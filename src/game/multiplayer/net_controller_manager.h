// The players of a networked game. Alone, playerCount is 0, and that one number decides everywhere.
#pragma once

#include <set>

#include "game/foundation/util/singleton.h"
#include "game/game.h"

class NetPlayerController;
class RGController;

class NetControllerManager : public Singleton<NetControllerManager> {
public:
    const int& playerCount = registered;  // these two follow from the registry
    const int& localNetId = own_id;
    bool isServer = false;  // this device hosts
    Ref<NetPlayerController> localController, serverController;
    OrderedMap<int, Ref<NetPlayerController>> id2Controllers;
    std::vector<Ref<NetPlayerController>> controllers;  // by net id: a player's place here is its place everywhere
    int localControllerIndex = 0;
    std::set<std::pair<int, std::string>> readyClient;  // connections, and the scenes that they are ready for
    std::vector<std::string> gone;                      // heroes who have left, and of whom nobody has read that yet
    bool runStarted = false;                            // from the waiting room's button to the statement
    inline static bool netContinue = false;             // joining a game that goes on

    bool isClient() const { return playerCount >= 1 && !isServer; }
    Ref<NetPlayerController> GetNetController(const Ref<RGController>& hero);
    Ref<NetPlayerController> GetNetControllerByIndex(int i);
    int GetControllerIndex(const Ref<NetPlayerController>& player);  // -1: not there
    std::vector<Ref<NetPlayerController>> GetOtherControllers();
    Ref<RGController> GetNextController(const Ref<RGController>& hero);  // of the next player, round the list
    Ref<RGController> HeroOf(int netId);
    bool HasHero(int heroIndex);
    bool IsAllPlayerReady();
    bool HostIsSilent();

    void RegisterController(const Ref<NetPlayerController>& player);
    void RemoveController(int netId);
    void GenControllerList();
    void SetupServerController();
    void Clear();

    void RpcStartGame();  // the host starts the run for all
    void StartGame();
    void UpdateBattleData();
    bool AllFallen();            // nobody is left who could help up the others
    void CheckAllDead();         // whenever somebody falls or leaves: then the run is lost, or all get up once more
    void ResetNetControllers();  // for the next run

    // By the number of players.
    float GetHpFactor();
    float GetBossHpFactor();
    float GetShootSpeedFactor();
    float GetBuffImmune();

private:
    int registered = 0, own_id = 0;
};
