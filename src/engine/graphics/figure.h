// A body with hands, hats and whatever else hangs on it. In the sorting layer for figures it is drawn as one thing, where it
// stands; only among themselves its parts go by their orders.
#pragma once

#include "engine/core/object.h"

namespace engine {

class Figure : public Component {
public:
    float lift = 0;  // units above the floor on which it stands: a rider's
    int order = 0;   // below 0 it lies behind all others, wherever they stand: so large that it would hide them

    // The nearest one above that is enabled: a disabled figure is a part of the one that carries it.
    static Ref<Figure> Of(Ref<Object> part);
};

}  // namespace engine
