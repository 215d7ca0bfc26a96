// Puts the world on the screen: cameras one after another, then whatever lies on the glass.
#pragma once

#include <functional>

#include "engine/graphics/brush.h"

namespace engine {

class Camera;

class Painter {
public:
    // The interface draws here, in screen pixels from the lower left corner, after all cameras.
    static void OnGlass(std::function<void(Brush& brush)> draw);
    // What lies in the world but is drawn sharply, as names and windows in the world are: brush.place leads from units to the screen.
    static void InWorld(std::function<void(Brush& brush, const Camera& camera)> draw);

    static int DrawCalls();  // of the last frame
    static void Frame();     // draws everything now; the engine does so by itself when somebody wants to see it
};

}  // namespace engine
