// What another device says about its player is looked at before anything is made from it.
#pragma once

#include "game/data/saves/battle_data.h"

// None if it can't be read, or names a hero, skin or skill that doesn't exist. Things that don't exist are left out of it.
std::shared_ptr<BattleData> ReadPeersRecord(const std::string& json);

bool IsMount(const std::string& name);
int KnownStone(int index);  // the colour of a magic stone; the first for one that no boss guards
bool IsStatue(int index);   // or 0, for none
inline bool IsPlausible(int amount) { return amount > -1000000 && amount < 1000000; }  // health, energy: they can be added up safely
