/*
 * Gives an object the same random seed on every player's device. Alone or in a hero room the seed
 * is drawn on the spot; in a shared dungeon the host draws and sends it, while a client reports
 * that it is ready and waits for the answer. Whichever way a seed comes, it passes through
 * SetRGRandomSeed.
 */
#include "game/run/random_behaviour.h"

#include <climits>

#include "game/multiplayer/game_info.h"
#include "game/multiplayer/get_path.h"
#include "game/multiplayer/net_controller_manager.h"
#include "game/run/game_util.h"

static int DrawSeed() {
    RGRandom fresh;
    fresh.SetRandomSeed(GameUtil::GenerateRandomSeedNumber());
    return fresh.Range(INT_MIN, INT_MAX);
}

void RandomBehaviour::SetUpRGRandom() {
    RGGetPath::RegisterTransform(object());
    const Ref<NetControllerManager> players = NetControllerManager::Inst();
    if (GameUtil::IsSingleGameOrHeroRoomMultiGame())  // every player has a hero room of their own
        SetRGRandomSeed(DrawSeed());
    else if (rg_random.Seeded())
        return;
    else if (players->isServer) {
        const int seed = DrawSeed();
        SetRGRandomSeed(seed);
        RGGameInfo::Inst()->SendRandomSeedMessage(RGGetPath::GetNetId(object()), seed, -1);
    } else
        RGGameInfo::Inst()->SendRandomReadyMessage(RGGetPath::GetNetId(object()), players->localNetId);
}

void RandomBehaviour::SetRGRandomSeed(int seed) {
    // A seed can arrive twice, by the host's sending and by its answer; the contents are made only
    // for the first.
    if (rg_random.Seeded()) return;
    rg_random.SetRandomSeed(seed);
    OnSetRGRandomSeed(seed);
}

void RandomBehaviour::ClientReady(int clientNetId) {
    // A host without a seed keeps silent, for SetUpRGRandom sends it once it is drawn.
    if (NetControllerManager::Inst()->isServer && rg_random.Seeded())
        RGGameInfo::Inst()->SendRandomSeedMessage(RGGetPath::GetNetId(object()), rg_random.seed, clientNetId);
}

CLASS(RandomBehaviour, Behaviour) {}
