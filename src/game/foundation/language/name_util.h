// The names of things, for players; with forceCN, for the makers.
#pragma once

#include <array>
#include <string>
#include "game/foundation/lists/heroes_and_pets.h"

enum class emBuff;
enum class emSBRoom;

struct NameUtil {
    static std::string GetSkinName(emHero hero, int skinIndex, bool forceCN = false);
    static std::string GetSkillName(emHero hero, int skillIndex, bool forceCN = false);
    static std::string SkinTerm(int hero, int skin);                             // a hero is called like his first skin
    static std::string SkillTerm(int hero, int skill, const std::string& what);  // "name", "info" or "x", what training adds
    static std::string GetPetName(emPet pet, bool forceCN = false);
    static std::string GetWeaponName(const std::string& key, bool forceCN = false);
    static std::string GetPlantName(const std::string& key, bool forceCN = false);
    static std::string GetMaterialName(const std::string& key, bool forceCN = false);
    static std::string GetFurnitureName(const std::string& key, bool forceCN = false);
    static std::string GetMechName(const std::string& key, bool forceCN = false);
    static std::string GetSeedName(const std::string& key, bool forceCN = false);
    static std::string GetAchievementName(int achieveId, bool forceCN = false);
    static std::string GetLevelSceneName(int levelScene, bool forceCN = false);
    static std::string GetRoomName(emSBRoom room, bool forceCN = false);
    static std::string GetBlueprintTarget(const std::string& key, bool forceCN = false);  // what it makes
    static std::string GetBlueprintName(const std::string& key, bool forceCN = false);
    static std::string GetTokenTicketName(const std::string& ticketName, bool withColor, bool forceCN = false);
    static std::string GetTalentName(emBuff talent);
    static std::string GetTalentInfo(emBuff talent);                           // what it does
    static std::string TalentTerm(const char* beginning, emBuff talent);       // "talents/name_" or "Buff_info_"
    static std::string GetStringWithColor(const std::string& row, int level);  // rich text in the colour of an item's level, 0 to 7
    static constexpr std::array<const char*, 8> colour_of_level = {
        "<color=#FFFFFFFF>{0}</color>", "<color=#3DE25AFF>{0}</color>", "<color=#0EA5FFFF>{0}</color>", "<color=#BE07C9FF>{0}</color>",
        "<color=#FF8F01FF>{0}</color>", "<color=#E11A1AFF>{0}</color>", "<color=#ffff00ff>{0}</color>", "<color=#4FC2FBFF>{0}</color>"};
};

// The makers' own words.
struct EnumLocalization {
    static std::string TryGetHeroName(emHero hero);
    static emHero TryGetemHero(const std::string& name);
    static emPet TryGetemPet(const std::string& name);
};
