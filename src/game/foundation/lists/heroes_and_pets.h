// Who can be played, and who comes along.
#pragma once

// Numbers the heroes and the pets from 0 without gaps, so that a value can serve as an index below
// its count.
enum class emHero {
    Knight,
    Ranger,
    Mage,
    Assassin,
    Alchemist,
    Engineer,
    Vampire,
    Paladin,
    Elves,
    Werewolf,
    Priest,
    Druid,
    Robot,
    Viking,
    Necromancer,
    Count,
};
// Written by hand: it has to stay equal to int(emHero::Count).
inline constexpr int hero_count = 15;

enum class emPet { Cat, Dog, Pig, Slime, Robot, Panda, Rabbit, CanPig, Tap, Bean, Pigeon, Owl, Seal, Bug, Bat };
// emPet has no Count to compare with. Bat is 14, so a pet added after it makes this 16.
inline constexpr int pet_count = 15;
