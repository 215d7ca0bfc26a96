// The piece `weapon_numbers` of a window: damage, energy, critical chance and spread, each beside its sign.
#pragma once

#include "game/game.h"

class RGWeapon;

void ShowWeaponNumbers(const Ref<Object>& panel, const Ref<RGWeapon>& weapon);
// Other numbers in their places, such as a mech's; the places that are left over go.
void ShowNumbers(const Ref<Object>& panel, const std::vector<Sprite>& signs, const std::vector<std::string>& texts);
std::string Percent(float share);  // 1.2 reads "120", without the sign
