// A stand with a hero's first weapon on it; the better one, once the hero is good enough.
#pragma once

#include "game/game.h"

class InitWeaponInitialization : public Behaviour {
public:
    int hero = 0;          // emHero
    int update_level = 0;  // of the hero
    Template update_weapon;
    std::vector<Sprite> updateSprites;  // the better weapon's icon

    bool should_update() const;
    void WhenCreated() override;
};
