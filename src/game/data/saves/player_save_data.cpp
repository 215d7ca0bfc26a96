/*
 * Holds the stored values that need more than a plain read or write: switches kept as text, random
 * seeds and defaults that depend on channel or language. All of them go through Preferences, and
 * nothing is cached here, so each call sees the store as it is.
 */
#include "game/data/saves/player_save_data.h"

#include <climits>

#include "game/foundation/content/channels.h"
#include "game/foundation/language/language_util.h"
#include "game/foundation/language/text_util.h"
#include "game/foundation/random/rg_random.h"
#include "game/run/game_util.h"
#include "game/sdk/channel_manager.h"

// Defined here because the header declares StoredBool before PlayerSaveData, whose GetBool it
// needs.
StoredBool::operator bool() const { return PlayerSaveData::GetBool(key, otherwise); }

bool PlayerSaveData::GetBool(const std::string& key, bool otherwise) { return ReadBool(Preferences::GetText(key), otherwise); }
void PlayerSaveData::SetBool(const std::string& key, bool value) { Preferences::SetText(key, BoolText(value)); }

int PlayerSaveData::statue_random_seed() {
    int seed = GetInt("statue_random_seed");
    if (seed == 0) {
        seed = GameUtil::GenerateRandomSeedNumber();
        // 0 is what a missing key reads as, so a drawn 0 would be drawn anew next time; 1 takes
        // its place.
        if (seed == 0) seed = 1;
        SetInt("statue_random_seed", seed);
    }
    return seed;
}

int PlayerSaveData::general_random_seed() {
    // HasKey decides here, not a comparison with 0, because 0 is a valid seed in this chain.
    if (!HasKey("general_random_seed")) SetInt("general_random_seed", GameUtil::GenerateRandomSeedNumber());
    const int seed = GetInt("general_random_seed");
    RGRandom next;
    next.SetRandomSeed(seed);
    // The stored seed is handed out and its successor, drawn from it, is stored for the next call.
    // The same starting seed therefore gives the same sequence.
    SetInt("general_random_seed", next.Range(INT_MIN, INT_MAX));
    return seed;
}

bool PlayerSaveData::has_oppo_reward() { return ChannelManager::Instance().Channel == emChannel::OPPO && GetInt("has_oppo_reward") == 1; }
void PlayerSaveData::SetHasOppoReward(bool value) { SetInt("has_oppo_reward", value); }

std::string PlayerSaveData::host_room_name() {
    // The default is worked out at each call until a name is stored, so it follows a change of
    // language.
    const bool chinese = ChannelManager::Instance().Channel != emChannel::Bazaar && LanguageUtil::IsChineseSensitive();
    return GetString("host_room_name", chinese ? "暮途" : "Duskward");
}
void PlayerSaveData::SetHostRoomName(const std::string& name) { SetString("host_room_name", name); }

CLASS(PlayerSaveData, Behaviour) {}
