// Shots that a foe or a boss fires at one moment: one, a pair, a fan or a ring.
//
//     FireRing(object(), bullet03, Position(), {.count = 18, .angle = -180, .damage = 4, .speed = 12});
#pragma once

#include "game/game.h"

class RGBullet;

struct Volley {
    int count = 1;
    float angle = 0;  // degrees in the world: of a single shot, the middle of a pair or a fan, the first of a ring
    float step = 0;   // degrees between neighbours; a ring without one is spread evenly
    int damage = 0;
    float speed = 0;       // units a second
    int repel = 3;         // push for each point of damage
    bool through = false;  // the shots pass whom they hit
    bool pooled = false;   // taken from the pool instead of cloned
    // Sees each shot when it is set up and placed, before it sets off: to give it a target, say.
    std::function<void(Ref<RGBullet>)> prepare = {};
};

// Damage and kills are those of `source`. All answer what they fired.
Ref<Object> FireOne(const Ref<Object>& source, const Template& kind, Vec2 from, const Volley& volley);
// Two shots, `step` to either side of `angle`.
std::vector<Ref<Object>> FirePair(const Ref<Object>& source, const Template& kind, Vec2 from, const Volley& volley);
std::vector<Ref<Object>> FireFan(const Ref<Object>& source, const Template& kind, Vec2 from, const Volley& volley);
std::vector<Ref<Object>> FireRing(const Ref<Object>& source, const Template& kind, Vec2 from, const Volley& volley);

// An angle that was worked out for somebody who faces right, as it lies in the world.
constexpr float Mirrored(float angle, int facing) { return facing < 0 ? 180 - angle : angle; }
