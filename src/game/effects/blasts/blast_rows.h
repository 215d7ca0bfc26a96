// What a blast does to an enemy, a hero, a pet and a box. Unlike a shot it knows no sides: it says itself whom it hurts.
#pragma once

#include "game/bullets/hits.h"

// What protects from it. Heroes take half of fire and energy but all of ice, pets half of each; protection halves that again.
enum class BlastElement { fire, energy, ice };

struct Blast {
    BlastElement element = BlastElement::fire;
    Vec2 centre;
    int damage = 0;
    float repel = 3;  // push for each point of damage
    bool hit_player = true, hit_enemy = true;
    Ref<Object> source;
    int camp = 0;  // that boxes are told
    bool pushes_enemies = true;

    bool HitsEnemy(const Ref<Collider>& other) const;
};

struct Caught {
    Struck whom = Struck::nothing;
    bool immune = false;  // a hero who is protected: he catches no buff either
    explicit operator bool() const { return whom != Struck::nothing; }
};

Caught StrikeWithBlast(const Blast& blast, const Ref<Collider>& other);
