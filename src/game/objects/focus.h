// What all things that a hero uses by walking up to them do alike.
#pragma once

#include "game/game.h"

class RGController;

struct Focus {
    static Ref<RGController> HeroOf(const Ref<Collider>& other);  // whose body that is; none for anything else
    // The hero's button now means this thing. Its name shows on the hero's own device.
    static void Take(const Ref<RGController>& hero, const Ref<Object>& thing, const std::string& name, float height);
    static void Leave(const Ref<RGController>& hero, const Ref<Object>& thing);  // unless it has turned to another
    static void HideName();
    static void HideLabels();                       // the name, and the panel with its numbers
    static void AskHost(const Ref<Object>& thing);  // for a use that every player must see
};
