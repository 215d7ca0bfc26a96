// What the device's store calls the heroes, skins and pets that the player owns, and the certificates of won runs.
#pragma once

#include <string>

inline std::string HeroKey(int hero, const std::string& what) { return "c" + std::to_string(hero) + "_" + what; }  // "c3_level"
inline std::string SkinKey(int hero, int skin) { return HeroKey(hero, "skin" + std::to_string(skin)); }
inline std::string PetKey(int pet) { return "p" + std::to_string(pet) + "_unlock"; }
// There is one for each magic stone, with its "level", "name", "time" and the weapons "w1" to "w3".
inline std::string CertificateKey(int stone, const std::string& what) { return "complete_game_" + what + "_" + std::to_string(stone); }
