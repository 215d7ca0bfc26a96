/*
 * Builds terms from the numbers and keys of game things and looks up their texts through Say.
 * Names made of several parts call the simpler getters: a blueprint first finds what it makes, and
 * a ticket picks the getter by its kind. EnumLocalization stands apart from the terms and uses two
 * fixed arrays, indexed by the values of the enums.
 */
#include "game/foundation/language/name_util.h"

#include "game/foundation/language/script_localization.h"
#include "game/foundation/language/text_util.h"
#include "game/foundation/lists/heroes_and_pets.h"
#include "game/foundation/lists/item_kinds.h"
#include "game/game.h"

namespace {

// The two ways differ when a text is missing: Get tries English next, while GetCN asks for Chinese
// alone. Get also turns a written \n into a line break.
std::string Say(const std::string& term, bool forceCN) { return forceCN ? ScriptLocalization::GetCN(term) : ScriptLocalization::Get(term); }
// Keys may come with or without their folder; it is never added twice.
std::string Under(const std::string& folder, const std::string& key) { return key.starts_with(folder) ? key : folder + key; }
std::string Number(int n) { return std::to_string(n); }
// Gives 0 for text that doesn't begin with a number, so callers can't tell that from a real 0.
int ToNumber(const std::string& text) { return std::atoi(text.c_str()); }

// "skin_Ranger_3": the hero and the index; false if there are too few parts.
bool ReadHeroAndIndex(const std::string& key, emHero& hero, int& index) {
    const std::vector<std::string> parts = Split(key, '_');
    if (parts.size() < 3) return false;
    // A number is taken first, then a matching name overrides it. In "skin_Ranger_3" the number
    // reads as 0 until the loop finds Ranger. If neither fits, the hero stays 0 and the result is
    // still true.
    hero = emHero(ToNumber(parts[1]));
    // The patterns of costumes spell their hero in small letters.
    for (int i = 0; i < int(emHero::Count); ++i)
        if (SameIgnoringCase(NameOf(emHero(i)), parts[1])) hero = emHero(i);
    index = ToNumber(parts[2]);
    return true;
}

// The order must follow the values of emHero, because the position is used as the value in both
// directions. A new hero needs an entry here before hero_count grows, or the lookups run past the
// end.
const char* const Hero2Name[] = {"骑士", "游侠", "法师", "刺客",   "炼金",   "工程师", "吸血鬼",  "圣骑士",
                                 "精灵", "狼人", "牧师", "德鲁伊", "机器人", "狂战士", "死灵法师"};
// Bound to emPet and pet_count in the same way.
const char* const Pet2Name[] = {"猫",   "柴犬", "小猪", "史莱姆", "机器人",   "熊猫",    "兔子", "罐头猪",
                                "嗒普", "豆娃", "鸽子", "猫头鹰", "海豹宝宝", "祖传bug", "蝙蝠"};

}  // namespace

// Hero 1 with skin 2 gives "Character1_name_skin2".
std::string NameUtil::SkinTerm(int hero, int skin) { return "Character" + Number(hero) + "_name_skin" + Number(skin); }
std::string NameUtil::SkillTerm(int hero, int skill, const std::string& what) {
    return "Character" + Number(hero) + "_skill_" + Number(skill) + "_" + what;
}

std::string NameUtil::GetSkinName(emHero hero, int skinIndex, bool forceCN) {
    const std::string name = Say(SkinTerm(int(hero), skinIndex), forceCN);
    // A text wholly in braces isn't a name but points to another term, whose text is then put into
    // the "boss_skin" pattern. The size is tested first because front and back need a character,
    // and a lone "{" would satisfy neither pair.
    if (name.size() < 2 || name.front() != '{' || name.back() != '}') return name;
    return Format(Say("boss_skin", forceCN), {Say(name.substr(1, name.size() - 2), forceCN)});
}
std::string NameUtil::GetSkillName(emHero hero, int skillIndex, bool forceCN) {
    return Say(SkillTerm(int(hero), skillIndex, "name"), forceCN);
}
std::string NameUtil::GetPetName(emPet pet, bool forceCN) { return Say("Pet_name_" + Number(int(pet)), forceCN); }
std::string NameUtil::GetWeaponName(const std::string& key, bool forceCN) { return Say(Under("weapon/", key), forceCN); }
std::string NameUtil::GetPlantName(const std::string& key, bool forceCN) { return Say(key, forceCN); }
std::string NameUtil::GetMaterialName(const std::string& key, bool forceCN) { return Say(key, forceCN); }
std::string NameUtil::GetFurnitureName(const std::string& key, bool forceCN) { return Say(Under("object/", key), forceCN); }

std::string NameUtil::GetMechName(const std::string& key, bool forceCN) {
    if (!key.ends_with("_update")) return Say(key, forceCN);
    // Cuts the 7 characters of "_update": the improved mech shares the plain one's term and is
    // told apart by the star.
    return Say(key.substr(0, key.size() - 7), forceCN) + "★";
}

std::string NameUtil::GetSeedName(const std::string& key, bool forceCN) {
    std::string plant = key;
    // Searches from the start after each cut until no "_seed" is left, wherever it stood in the
    // key.
    for (std::size_t at; (at = plant.find("_seed")) != plant.npos;) plant.erase(at, 5);
    return Format("{0} ]{1}[", {Say("items/seed", forceCN), Say(plant, false)});
}

std::string NameUtil::GetAchievementName(int achieveId, bool forceCN) { return Say("ac/name_" + Number(achieveId), forceCN); }

std::string NameUtil::TalentTerm(const char* beginning, emBuff talent) {
    // Terms count from 0 with at least two digits, one below the enum's value: 1 becomes "00" and
    // 12 becomes "11".
    const std::string number = Number(int(talent) - 1);
    return beginning + (number.size() < 2 ? "0" + number : number);
}
std::string NameUtil::GetTalentName(emBuff talent) { return Say(TalentTerm("talents/name_", talent), false); }
std::string NameUtil::GetTalentInfo(emBuff talent) { return Say(TalentTerm("Buff_info_", talent), false); }

std::string NameUtil::GetLevelSceneName(int levelScene, bool forceCN) {
    // The tens choose the number and the last digit the letter: 23 gives "level/2D".
    return Say("level/" + Number(levelScene / 10) + char('A' + levelScene % 10), forceCN);
}

std::string NameUtil::GetRoomName(emSBRoom room, bool forceCN) { return Say("room/" + LowerCase(NameOf(room)), forceCN); }

std::string NameUtil::GetBlueprintTarget(const std::string& key, bool forceCN) {
    const std::string item = key.starts_with("blueprint_") ? key.substr(10) : key;
    emHero hero{};
    int index = 0;
    // The tests go by how the item begins, and the first that fits decides. A skin or skill with
    // fewer than three parts gives an empty name.
    if (item.starts_with("skin")) return ReadHeroAndIndex(item, hero, index) ? GetSkinName(hero, index) : "";
    if (item.starts_with("skill")) return ReadHeroAndIndex(item, hero, index) ? GetSkillName(hero, index) : "";
    // One letter is enough here, so any item beginning with "m" is named as a mech.
    if (item.starts_with("m")) return GetMechName(item);
    if (item.starts_with("weapon")) return GetWeaponName(item);
    if (item.starts_with("room_decorate_")) return GetFurnitureName(item.substr(14));
    return Say(item, forceCN);
}
std::string NameUtil::GetBlueprintName(const std::string& key, bool forceCN) {
    return Format("{0} [{1}]", {Say("items/blueprint", false), GetBlueprintTarget(key, forceCN)});
}

std::string NameUtil::GetTokenTicketName(const std::string& ticketName, bool withColor, bool forceCN) {
    const std::vector<std::string> parts = Split(ticketName, '_');
    // Exactly four parts are needed: the second is the kind, the third the target and the last the
    // level for the colour. Anything else gives an empty name.
    if (parts.size() != 4) return {};
    emTokenTicket kind = emTokenTicket::None;
    for (const auto& [name, value] : EnumOf<emTokenTicket>().values)
        if (SameIgnoringCase(name, parts[1])) kind = emTokenTicket(value);
    const std::string& target = parts[2];
    // Kinds without a branch below, such as Equipment, show the target as it is written.
    std::string name = target;
    if (target == "none") {
        // Indexed by the kind's value, so this must keep the order of emTokenTicket and grow with
        // it.
        const char* const words[] = {
            "", "items/weapon", "items/material", "items/seed", "items/blueprint", "item/equipment", "item/skin_fragment"};
        name = kind == emTokenTicket::None ? "" : Say(words[int(kind)], false);
    } else if (kind == emTokenTicket::Weapon)
        name = GetWeaponName(target, forceCN);
    else if (kind == emTokenTicket::Blueprint)
        name = GetBlueprintName(target, forceCN);
    else if (kind == emTokenTicket::Seed)
        name = GetSeedName(target, forceCN);
    else if (kind == emTokenTicket::Material)
        name = Say(target, forceCN);
    const std::string text = Format(Say("token_ticket", forceCN), {name});
    return withColor ? GetStringWithColor(text, ToNumber(parts.back())) : text;
}

std::string NameUtil::GetStringWithColor(const std::string& row, int level) {
    // Levels outside the table take the nearest colour: -2 uses the first and 9 the last.
    return Format(colour_of_level[std::clamp(level, 0, 7)], {row});
}

std::string EnumLocalization::TryGetHeroName(emHero hero) {
    return int(hero) >= 0 && int(hero) < hero_count ? Hero2Name[int(hero)] : "未知英雄 需要增加枚举定义";
}
emHero EnumLocalization::TryGetemHero(const std::string& name) {
    for (int i = 0; i < hero_count; ++i)
        if (name == Hero2Name[i]) return emHero(i);
    // An unknown name also gives Knight, so the result alone doesn't show whether the name was
    // found.
    return emHero::Knight;
}
emPet EnumLocalization::TryGetemPet(const std::string& name) {
    for (int i = 0; i < pet_count; ++i)
        if (name == Pet2Name[i]) return emPet(i);
    return emPet::Cat;
}
