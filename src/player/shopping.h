// What the scripted player picks up, and what it spends its coins on.
#pragma once

#include "game/game.h"

class RGController;

bool Needs(RGController& hero, const Ref<Object>& thing);          // a potion, a weapon, a book or a drink
bool WorthTheVisit(RGController& hero, const Ref<Object>& thing);  // a seller, a mercenary, a statue, a cage, a rift
