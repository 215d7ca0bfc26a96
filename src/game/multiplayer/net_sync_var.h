// Where the host of a networked game draws the next level's seeds. Every device has one of its own: the seeds travel in a message.
#pragma once

#include "game/game.h"

class NetSyncVar : public Behaviour {
public:
    int sample_random_seed = 0, map_random_seed = 0;
    int last_sample_random_seed = 0, last_map_random_seed = 0;  // as they were handed to RGGameInfo

    static Ref<NetSyncVar> GetInstance();  // made from "net_sync_var" if there is none
    void UpdateSampleRandomSeed();
    void UpdateMapRandomSeed();
    void OnSampleRandomSeedChange(int value);
    void OnMapRandomSeedChange(int value);
    void EveryFrame() override;  // hands on what has changed
};
