// What the scripted player thinks of weapons. It carries a strong one, and one that needs no energy for when that runs out.
#pragma once

#include "game/game.h"

class RGController;
class RGWeapon;

bool Hurts(RGWeapon& weapon);               // food, cards and signs are no use in a fight
Ref<RGWeapon> BestNow(RGController& hero);  // of those that it carries, for the energy that it has
bool WorthTaking(RGController& hero, RGWeapon& offered);
Ref<RGWeapon> ToGiveUp(RGController& hero, RGWeapon& offered);  // none while there is room on its back
