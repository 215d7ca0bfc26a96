// The game's rules for connections: four players, nobody joins between levels, and a full room isn't announced.
#pragma once

#include "engine/net/network.h"
#include "game/game.h"
#include "game/multiplayer/why_here.h"

class RGNetWorkManager : public NetworkManager {
public:
    // A game without a screen neither calls out nor listens beyond its own device, unless this is set.
    inline static bool lanWithoutScreen = false;
    static bool StaysAtHome() { return Application::Headless() && !lanWithoutScreen; }

    inline static WhyHere why_here = WhyHere::meant_to;  // for the next screen

    static Ref<RGNetWorkManager> Inst();  // made from "network_manager"; it outlives scenes
    static void LeaveGame();              // whatever runs: game, announcement, search

    void WhenCreated() override;
    void OnStartHost() override;
    void OnServerConnect(int connection) override;
    void OnServerDisconnect(int connection) override;
    void OnServerAddPlayer(int connection) override;
    void OnClientDisconnect(NetworkError error) override;
    void GoOffline() override;
    void OnClientSceneChanged() override;
    void LoadScene(const std::string& scene) override;

private:
    void OnSceneLoaded(std::string scene);
    void GoBackToTheTitle(NetworkError error, WhyHere why);
    int changes = 0;  // of scene, that were asked for: only the last one counts
};
