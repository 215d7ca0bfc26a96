#pragma once

#include "game/characters/controller.h"
#include "game/companions/pet_controller.h"

class RGEController;

// Whom something of a foe's touches: a hero, a pet, or neither.
struct Victim {
    Ref<RGController> hero = {};
    Ref<RGPetController> pet = {};
};
Victim VictimOf(const Ref<Collider>& touched);

// Hurts a hero or a pet who touches the enemy itself, and answers whom. Then it hurts nobody for `rest` seconds.
Ref<RGBaseController> Sting(RGEController& enemy, const Ref<Collider>& touched, int damage, float rest);
