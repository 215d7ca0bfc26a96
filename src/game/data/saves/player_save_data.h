// Small things that the device remembers: unlocks, gems, settings, the run that can go on.
#pragma once

#include "game/foundation/util/singleton.h"

// One stored value: reads and writes go straight to the store. `PlayerSaveData::gems = PlayerSaveData::gems + 5`.
class StoredInt {
public:
    constexpr StoredInt(const char* key, int otherwise = 0) : key(key), otherwise(otherwise) {}
    operator int() const { return Preferences::GetInt(key, otherwise); }
    const StoredInt& operator=(int value) const { return Preferences::SetInt(key, value), *this; }
    const StoredInt& operator=(const StoredInt& other) const { return *this = int(other); }
    const StoredInt& operator+=(int by) const { return *this = *this + by; }
    const StoredInt& operator-=(int by) const { return *this = *this - by; }
    const char* const key;

private:
    int otherwise;
};
class StoredFloat {
public:
    constexpr StoredFloat(const char* key, float otherwise = 0) : key(key), otherwise(otherwise) {}
    operator float() const { return Preferences::GetFloat(key, otherwise); }
    const StoredFloat& operator=(float value) const { return Preferences::SetFloat(key, value), *this; }
    const char* const key;

private:
    float otherwise;
};
// Kept as "True" or "False".
class StoredBool {
public:
    constexpr StoredBool(const char* key, bool otherwise = false) : key(key), otherwise(otherwise) {}
    operator bool() const;
    const StoredBool& operator=(bool value) const { return Preferences::SetText(key, value ? "True" : "False"), *this; }
    const char* const key;

private:
    bool otherwise;
};
// Kept as a number; only 1 is yes.
class StoredFlag {
public:
    constexpr StoredFlag(const char* key) : key(key) {}
    operator bool() const { return Preferences::GetInt(key) == 1; }
    const StoredFlag& operator=(bool value) const { return Preferences::SetInt(key, value), *this; }
    const char* const key;
};
class StoredText {
public:
    constexpr StoredText(const char* key) : key(key) {}
    operator std::string() const { return Preferences::GetText(key); }
    const StoredText& operator=(const std::string& value) const { return Preferences::SetText(key, value), *this; }
    const char* const key;
};

class PlayerSaveData : public Singleton<PlayerSaveData> {
public:
    // First times.
    static constexpr StoredInt first_play{"first_play"}, first_in_room{"first_in_room"}, first_tv{"first_tv"}, has_tutorial{"has_tutorial"},
        has_setLanguage{"has_setLanguage"};
    static constexpr StoredBool set_up_skin{"set_up_skin"};
    static constexpr StoredInt last_play_version{"last_play_version"};  // the data has been brought up to it

    // Hidden difficulty.
    static constexpr StoredInt total_indexes{"game_times"}, last_index{"last_index"}, fail_time{"fail_time"}, difficulty{"difficulty", 5};
    static int index_difficalty() { return std::min(total_indexes / 50, 10); }

    // The run that can go on.
    static constexpr StoredInt kill_count{"kill_count"}, coin_value{"coin_value"}, sample_random_seed{"sample_random_seed"};
    static constexpr StoredFloat game_time{"game_time"};
    static constexpr StoredBool has_reborn{"has_reborn"}, has_reborn_twice{"has_reborn_twice"}, has_save_date{"has_save_date"};
    static constexpr StoredInt magic_stone_index{"magic_stone_index"};

    static int statue_random_seed();   // drawn once, never 0
    static int general_random_seed();  // another one each time

    static constexpr StoredInt pet_index{"pet_index"};
    static constexpr StoredInt gems{"gems"}, last_gems{"last_gems"}, var_gems{"var_gems"};  // gems is always the sum of the other two
    static constexpr StoredInt reborn_card{"reborn_card"}, show_ad_time{"show_ad_time"};
    static constexpr StoredBool need_ad{"need_ad"};
    static bool has_oppo_reward();
    static void SetHasOppoReward(bool value);

    // The hero room.
    static constexpr int eggs_a_day = 30;
    static constexpr StoredInt room_level{"room_level"}, furniture_plant_level{"furniture_plant_level"},
        furniture_book_level{"furniture_book_level"}, furniture_pet_food_level{"furniture_pet_food_level"},
        furniture_chest{"furniture_chest"}, furniture_safe_level{"furniture_safe_level"}, fish_chips_count{"furniture_fish_chips"},
        egg_machine_times{"egg_machine_times", eggs_a_day}, slot_rate_level{"slot_rate_level", 1}, show_post_man{"show_post_man"},
        last_play_time{"last_play_time"};
    // How far the last run of this day came. Below 0 the device's date has changed, and the new day waits for a run to level 3.
    static constexpr StoredInt last_day_index{"last_day_index"};

    static constexpr StoredInt achievement_lv1{"achievement_lv1"}, achievement_lv2{"achievement_lv2"}, achievement_lv3{"achievement_lv3"},
        achievement_weapon{"achievement_weapon"}, achievement_character{"achievement_character", 1};

    // Settings.
    static constexpr StoredInt control_mode{"control_mode"}, chosen_control_mode{"control_mode_chosen"}, axis_mode{"axis_mode"},
        bgm_Volume{"bgm_Volume", 10}, effect_Volume{"effect_Volume", 10};
    static constexpr StoredBool open_bgm{"open_bgm", true}, open_effect{"open_effect", true};

    // Playing together, accounts, time.
    static std::string host_room_name();
    static void SetHostRoomName(const std::string& name);
    static constexpr StoredInt last_ring_index{"last_ring_index"}, unlock_ring_index{"unlock_ring_index", -1};
    static constexpr StoredText last_account_id{"last_account_id"};
    static constexpr StoredFlag has_item_data{"has_item_data"}, has_statistic_data{"has_statistic_data"},
        unlock_debug_tool{"unlock_debug_tool"};
    static constexpr StoredInt total_game_time{"total_game_time"}, last_game_time{"last_game_time"};
    static constexpr StoredText last_played{"last_played"};  // "2026-12-27 18:05", by the clock of the device

    // Families of keys: "c3_skin2" and the like.
    static int GetInt(const std::string& key, int otherwise = 0) { return Preferences::GetInt(key, otherwise); }
    static void SetInt(const std::string& key, int value) { Preferences::SetInt(key, value); }
    static float GetFloat(const std::string& key, float otherwise = 0) { return Preferences::GetFloat(key, otherwise); }
    static void SetFloat(const std::string& key, float value) { Preferences::SetFloat(key, value); }
    static std::string GetString(const std::string& key, const std::string& otherwise = {}) { return Preferences::GetText(key, otherwise); }
    static void SetString(const std::string& key, const std::string& value) { Preferences::SetText(key, value); }
    static bool GetBool(const std::string& key, bool otherwise = false);  // kept as "True" or "False"
    static void SetBool(const std::string& key, bool value);
    static bool HasKey(const std::string& key) { return Preferences::Has(key); }
    static void Save() { Preferences::Save(); }
    static void ResetSaveData() { Preferences::RemoveAll(); }
};
