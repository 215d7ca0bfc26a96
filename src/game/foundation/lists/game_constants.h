// Names and numbers that many rooms share.
#pragma once

#include "game/foundation/lists/heroes_and_pets.h"
#include "game/foundation/lists/item_kinds.h"
#include "game/game.h"

// Gathers fixed strings, factors and counts under one name, so that code which writes a key and
// code which reads it use the same text. Nothing here has state, and no object of the struct is
// needed. The plain values are constexpr and usable at compile time; the map and the lists are
// only declared here and get their contents in the source file.
struct RGGameConst {
    // The strings are bare pointers to characters. Between two of them == compares addresses, so
    // one side has to be a std::string for the text to count.
    static constexpr const char* SCENE_HERO_ROOM = "HeroRoom";
    static constexpr const char* SCENE_GAME = "Scene_Game";
    static constexpr const char* SCENE_MULTI_ROOM = "Multi_Room";
    static constexpr const char* SCENE_WEAPON_TEST = "WeaponEventTest";
    static constexpr const char* WILD_PET_BATTLE = "wild_pet_battle";  // among a run's extra pets
    // This begins with the fish bowl's own entry in ROOM_DECORATE_ITEM_DIC,
    // "room_decorate_fishbowl", so a search by prefix would find both.
    static constexpr const char* ROOM_DECORATE_FISHBOWL_LEVEL = "room_decorate_fishbowl_level";
    static constexpr const char* ELEC_SHEEP_BGM_INDEX = "elec_sheep_bgm_idx";
    static constexpr const char* WEAPON_NULL = "weapon_null";  // an empty place for a weapon
    static constexpr const char* stake_name = "stake";
    // Fits an int with room for sums: 21 times this value still fits, 22 times overflows.
    static constexpr int MAX_HURT_VALUE = 99999999;
    static constexpr int MULIT_GAME_MAX_PLAYER = 4;
    static constexpr float SHOP_DISCOUNT_DEFENCE = .75f;

    // Gems that a defence run pays for each coin, kill and wave.
    static constexpr float statement_defence_coin_gem_factor = .1f;
    static constexpr float statement_defence_kill_gem_factor = .2f;
    // At these rates 50 coins, 30 kills and 4 waves come to 5 + 6 + 40 = 51 gems. All three are
    // floats, so a total can have a fraction.
    static constexpr float statement_defence_wave_gem_num = 10;

    static constexpr int TRAINER_BATTLE_TALK = 1, TRAINER_TOTURIAL_TALK = 2, TRAINER_OTHER_TALK = 3;
    static constexpr const char* ADV_TOTURIAL = "adv_toturial";
    static constexpr const char* ADV_TOTURIAL_EMAIL = "adv_toturial_email";

    static constexpr const char* CAGE_OBJ = "cage_obj";
    // A weight means something only beside the others in its draw: against others of 94 together,
    // 6 is 6 in 100, and 14 is 14 in 108.
    static constexpr int CREATE_CAGE_OBJ_RATE = 6, BRANCH_CREATE_CAGE_OBJ_RATE = 14;  // weights

    // The two undo each other, since 1.25 * .8 is 1; change one and the other has to follow to
    // keep that.
    static constexpr float CHALLENGE_HUGE_SCALE = 1.25f, CHALLENGE_TINY_SCALE = .8f;
    static constexpr float CHALLENGE_WEAPON_SPEED_RATE = 2;
    static constexpr float BUFF_CD_FACTOR = .75f;
    static constexpr float BUFF_LARGE_SWORD_SCALE = 1.2f;
    static constexpr float BUFF_ATK_SPEED = 1.1f;
    static constexpr int CHALLENGE_CHANGE_COUNT = 15;
    static constexpr float REMAINS_TIME = 5;  // seconds

    static constexpr const char* STATIC_DATA_BOSSRUSH = "evt_bossrush";
    static constexpr const char* MAT_TICKET_BOSSRUSH = "material_ticket_bossrush";
    static constexpr int BOSSRUSH_FREE_MAX_COUNT = 0, BOSSRUSH_MAX_COUNT = 3;
    static constexpr const char* PASS_BOSSRUSH_NORMAL = "pass_bossrush_normal";
    // The value says "badass" where the constant says DZT, so look for both when tracing its use.
    static constexpr const char* PASS_BOSSRUSH_DZT = "pass_bossrush_badass";
    static constexpr const char* WEAPON_RECYCLE = "weapon_recycle";

    // The normal and the boss rush keys share endings such as "cost_time" and "skin"; only the
    // prefix keeps them apart.
    static constexpr const char* PASS_NORMAL_COST_TIME = "pass_normal_cost_time";
    static constexpr const char* PASS_NORMAL_SKIN = "pass_normal_skin";
    static constexpr const char* PASS_NORMAL_CHAR = "pass_normal_char";
    static constexpr const char* PASS_NORMAL_CUR_LEVEL = "pass_normal_cur_level";
    static constexpr const char* PASS_BOSSRUSH_COST_TIME = "pass_bossrush_cost_time";
    static constexpr const char* PASS_BOSSRUSH_PASS_TIME = "pass_bossrush_pass_time";
    static constexpr const char* PASS_BOSSRUSH_FAST_TIME = "pass_bossrush_fast_time";
    static constexpr const char* PASS_BOSSRUSH_SKIN = "pass_bossrush_skin";
    static constexpr const char* PASS_BOSSRUSH_CHAR = "pass_bossrush_char";
    static constexpr const char* PASS_BOSSRUSH_W1 = "pass_bossrush_w1";
    static constexpr const char* PASS_BOSSRUSH_W2 = "pass_bossrush_w2";
    static constexpr const char* PASS_BOSSRUSH_W3 = "pass_bossrush_w3";
    static constexpr const char* PASS_BOSSRUSH_LEVEL = "pass_bossrush_level";
    static constexpr const char* PASS_BOSSRUSH_CUR_LEVEL = "pass_bossrush_cur_level";
    static constexpr const char* LOCAL = "local";

    static const OrderedMap<emRoomDecorateItem, std::vector<std::string>> ROOM_DECORATE_ITEM_DIC;
    static const std::vector<std::string> noraml_chest_arr, sb_chest_arr;

    static std::string GetFeedPetStr(emPet pet);  // "FeedPetCat"
};
