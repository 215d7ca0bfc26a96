// The players of a networked game. Alone, playerCount is 0, and that one number decides everywhere.
#pragma once

#include "game/foundation/util/singleton.h"
#include "game/game.h"

class NetPlayerController;
class RGController;

class NetControllerManager : public Singleton<NetControllerManager> {
public:
    int playerCount = 0;
    bool isServer = false;  // this device hosts
    int localNetId = 0;
    Ref<NetPlayerController> localController, serverController;
    std::vector<Ref<NetPlayerController>> controllers;
    OrderedMap<int, Ref<NetPlayerController>> id2Controllers;
    inline static bool netContinue = false;  // joining a game that goes on

    bool isClient() const { return playerCount >= 1 && !isServer; }
    Ref<NetPlayerController> GetNetControllerByIndex(int i);
    std::vector<Ref<NetPlayerController>> GetOtherControllers();
    Ref<RGController> GetNextController(const Ref<RGController>& hero);  // of the next player, round the list
    bool HasHero(int heroIndex);
    void UpdateBattleData();

    // By the number of players.
    float GetHpFactor();
    float GetBossHpFactor();
    float GetShootSpeedFactor();
    float GetBuffImmune();
};
