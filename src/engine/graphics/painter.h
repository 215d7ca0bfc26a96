// Puts the world on the screen: cameras one after another, then whatever lies on the glass.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/graphics/brush.h"

namespace engine {

class Camera;
class Renderer;

class Painter {
public:
    // The interface draws here, in screen pixels from the lower left corner, after all cameras.
    static void OnGlass(std::function<void(Brush& brush)> draw);
    // What lies in the world but is drawn sharply, as names and windows in the world are: brush.place leads from units to the screen.
    static void InWorld(std::function<void(Brush& brush, const Camera& camera)> draw);

    static std::vector<std::weak_ptr<Texture>>& Expected();  // atlases that will be needed: they are brought to the card in good time
    static int DrawCalls();                                  // of the last picture
    static void Frame();                                     // paints one now; the engine does so by itself when somebody wants to see it
    static void Step();                                      // what each frame of the game does
    static void Close();                                     // the window goes, and with it all that lies on the card

private:
    friend class Renderer;
    friend class Camera;
    friend struct Screen;
    static void Paint(const Texture* onto);
    static void Paint(const Camera& camera, const Texture* onto);
    struct Scene;
    static void Paint(const Scene& scene, const Camera& camera, Rect view, Rect frame, const Texture* onto, Vec2 size);
    static void List(Renderer* renderer, bool on);

    static std::vector<Camera*> cameras;
};

}  // namespace engine
