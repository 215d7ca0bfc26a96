// What a hero can have at most, and what his talents add to that.
#pragma once

class BattleData;
enum class emBuff;

struct Maxima {
    int hp = 0, armor = 0, energy = 0;
};
Maxima AddedBy(emBuff talent);
Maxima AddedByTalents(const BattleData& run);
