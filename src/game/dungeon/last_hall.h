// The hall of a run's last boss: bare, and dark until he wakes. Then its lamps catch fire one after another, and the seal in its floor.
#pragma once

#include "game/game.h"

class LastHall : public Behaviour {  // beside the room
public:
    float seconds = 1.6f;  // until all burn

    void EveryFrame() override;

private:
    struct Light {
        Ref<Lamp> lamp;
        Ref<SpriteRenderer> picture;  // none for a light without one
        float strength, glow;
        Colour colour;
        float due;  // seconds after he wakes
    };
    std::vector<Light> lights;
    float since = 0;

    void PutOut();
};
