/*
 * Draws random seeds for the next level and hands them to RGGameInfo. An update method draws one
 * seed and calls EveryFrame, which compares both with the values handed over last and passes them
 * on. The single instance is cloned on first use and outlives scene changes, so a seed drawn in
 * one scene is still there in the next.
 */
#include "game/multiplayer/net_sync_var.h"

#include <climits>

#include "game/debug/log_console.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/random/fresh_stream.h"
#include "game/foundation/random/rg_random.h"
#include "game/multiplayer/game_info.h"

Ref<NetSyncVar> NetSyncVar::GetInstance() {
    static Ref<NetSyncVar> instance;
    if (instance) return instance;
    instance = Clone(ResourcesUtil::Load<NetSyncVar>("net_sync_var"));
    instance->object()->name = "net_sync_var";
    KeepAcrossScenes(instance->object());
    return instance;
}

static int DrawSeed() { return FreshStream().Range(INT_MIN, INT_MAX); }

// At once: the loading screen may send the seeds in the frame in which they were drawn.
void NetSyncVar::UpdateSampleRandomSeed() { sample_random_seed = DrawSeed(), EveryFrame(); }
void NetSyncVar::UpdateMapRandomSeed() { map_random_seed = DrawSeed(), EveryFrame(); }

void NetSyncVar::OnSampleRandomSeedChange(int value) {
    RGGameInfo::Inst()->SetSampleRandomSeed(value);
    DebugConsole::Log("UpdateSampleRandomSeed " + std::to_string(value));
}
void NetSyncVar::OnMapRandomSeedChange(int value) {
    RGGameInfo::Inst()->SetMapRandomSeed(value);
    DebugConsole::Log("map_random_seed " + std::to_string(value));
}

void NetSyncVar::EveryFrame() {
    // If only one seed is new, both are handed over again, which keeps the pair together. Both
    // start at 0, so nothing is handed over before the first draw.
    if (sample_random_seed == last_sample_random_seed && map_random_seed == last_map_random_seed) return;
    RGGameInfo::Inst()->SetSampleRandomSeed(last_sample_random_seed = sample_random_seed);
    RGGameInfo::Inst()->SetMapRandomSeed(last_map_random_seed = map_random_seed);
}

CLASS(NetSyncVar, Behaviour) {}
