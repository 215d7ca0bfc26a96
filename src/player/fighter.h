// How the scripted player fights: it keeps its distance, steps out of the way of shots, and holds the trigger.
#pragma once

#include "game/characters/controller.h"
#include "player/hands.h"
#include "player/ways.h"

class RGWeapon;

class Fighter {
public:
    Fighter(Hands& hands, Ways& ways) : hands(hands), ways(ways) {}
    void Fight(const Ref<RGController>& hero);
    float boldness = 0;                                                     // grows while nothing happens
    bool Step(const Ref<RGController>& hero, Vec2 wish);                    // walks that way unless a shot comes; answers whether one does
    bool Draw(const Ref<RGController>& hero, const Ref<RGWeapon>& weapon);  // true once it is in the hand, and for none

private:
    struct Danger {
        Vec2 at, velocity;
        float radius;
    };
    struct Foe {
        Vec2 at;
        float size;
    };
    void LookForShots(const Ref<RGController>& hero);
    void LookAround(const Ref<RGController>& hero);
    Vec2 Choose(const Ref<RGController>& hero, Vec2 wish, float wanted_distance);
    bool Hunts(const Ref<RGController>& hero);
    void Shoot(const Ref<RGController>& hero);

    Hands& hands;
    Ways& ways;
    std::vector<Danger> shots;
    std::vector<Foe> foes;
    bool threatened = false;
    int turn = 1;  // which way round it circles
    Vec2 last, quarry;
    double pressed = 0, thought = 0, turned = 0, hunts_since = -100;
};
