// What drills, dashes and other things that hurt by touch have in common. Their camp is their holder's, counted the other way round
// than that of shots: 0 hurts enemies, 1 heroes and pets, any other all of them.
#pragma once

#include "game/bullets/hits.h"

struct Graze {
    int damage = 0;
    float repel = 0;  // push for each point of damage
    int camp = 0;
    std::optional<int> critical = {};  // percent; none never is
    Vec2 direction;
    Ref<Object> source;
    bool spares_players = false;  // heroes and pets, whatever its camp
};

Landed StrikeByTouch(const Graze& touch, const Ref<Collider>& other);
