#pragma once

#include <random>

#include "game/dungeon/chests.h"
#include "game/objects/pots.h"
#include "in_a_level.h"

// Presses at whatever weapon, potion or chest the hero touches, and changes weapons, at any moment. For a part of each minute he rests:
// else friends run after each other's weapons, and never meet at the way out.
inline void Fidget(int seed) {
    World::At(World::frame_end, [dice = std::mt19937(seed), frames = 0](float) mutable {
        const Ref<RGController> hero = RGGameInfo::Inst()->isSetUp() ? OwnHero() : Ref<RGController>();
        frames = hero && hero->awake ? frames + 1 : 0;
        // A player has his buttons a second after his hero stands.
        if (frames < 60 || std::fmod(Time::Now(), 60) > 35) return;
        const auto one_in = [&](int count) { return int(dice() % count) == 0; };
        const Ref<Object> thing = hero->item_tf;
        if (thing && one_in(5) && (thing->Get<RGWeapon>() || thing->Get<Pot>() || thing->Get<Chest>()))
            for (const bool pressed : {true, false}) OwnPlayer()->RoleAtk(pressed);
        if (one_in(thing ? 5 : 60)) OwnPlayer()->SwitchWeapon();
    });
}
