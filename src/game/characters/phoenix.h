// The weapon that gives its life for its holder's.
#pragma once

inline constexpr const char* phoenix = "weapon_244";
