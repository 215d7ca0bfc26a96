// Physics steps come fifty times a second, pictures as often as the screen takes them. Bodies are shown on their way from where the last
// step found them, together with all that hangs on them. The game doesn't notice: everything is where it is.
#pragma once

#include "engine/core/object.h"

namespace engine {

// As long as one stands, world matrices are those that a picture shows. Nobody may move anything meanwhile.
class OnTheWay {
public:
    OnTheWay();
    ~OnTheWay();  // back to the same bits

    // Where the next picture shows it, for whatever keeps to something without hanging on it: cameras, names, ropes.
    static Vec2 Seen(const Ref<Object>& object);
};

}  // namespace engine
