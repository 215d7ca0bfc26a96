// A body with hands, weapons and whatever else hangs on it. In the sorting layer "Character" it is drawn as one thing, where it
// stands; only among themselves its parts go by their orders. Bodies move fifty times a second: it is shown on its way from one
// step to the next, so that it walks as smoothly as the screen allows.
#pragma once

#include "engine/core/behaviour.h"

namespace engine {

class Figure : public Behaviour {
public:
    float lift = 0;  // units above the floor on which it stands: a rider's
    int order = 0;   // below 0 it lies behind all others, wherever they stand: so large that it would hide them

    // The nearest one above that is enabled: a disabled figure is a part of the one that carries it.
    static Ref<Figure> Of(Ref<Object> part);

    void WhenEnabled() override;
    void WhenDisabled() override;
    void EveryStep() override;

private:
    friend class Painter;
    static void ShowOnTheirWay();  // while a frame is painted ...
    static void Return();          // ... and back to where they are

    Vec2 from;  // where it was before the last step
    double stepped = 0;
    Vec2 at;
    bool moved = false;
};

}  // namespace engine
