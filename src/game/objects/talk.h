// What people and wonders do again and again: say a line, make a sound, hand something out.
#pragma once

#include "game/game.h"

class RGController;

struct Talk {
    static std::string Words(const std::string& term);  // in the player's language; the term itself if nobody has translated it
    static void Say(const Ref<Object>& speaker, const std::string& term, float height = 2.5f, float seconds = 1);
    static void Chime();  // somebody is spoken to
    static void Play(Sound sound);
    static std::string Gems(const std::string& amount);  // rich text in their colour
};

struct Gift {
    // A clone that is called like its template, among the level's loose things unless a parent is given. None without a template.
    static Ref<Object> Put(const Template& kind, Vec2 at, const Ref<Object>& parent = {});
    static void Heal(const Ref<RGController>& hero, int health);   // and the creature that it rides
    static bool Heals(const RGController& hero);                   // that would do something
    static void Bless(const Ref<RGController>& hero, int statue);  // its sign floats beside the hero; the run's record is the caller's
};
