// What leads and places enemies where there are no rooms.
#pragma once

#include "game/run/random_behaviour.h"

class RGEController;

// A point of a path: enemies walk to it, and are handed on to the next one.
class WayPointer : public Behaviour {
public:
    float minDistance = 1;  // nearer than this, a walker has arrived
    Ref<Object> nextPoint;  // none at the end of the path
    std::vector<Ref<RGEController>> walkers;

    void Register(Ref<RGEController> walker);
    void EveryFrame() override;
};

// Picks places in some rectangles around it, the same ones for every player.
class PositionProvider : public SerializedRandomBahaviour {
public:
    struct Area {
        float x = 0, y = 0;  // the lower left corner, from the provider
        float width = 0, height = 0;
    };
    std::vector<Area> rects;

    void WhenCreated() override { SetUpRGRandom(); }
    Vec2 GetPosition();  // its own, if it has no rectangles
};
