// The evening in a room: long shadows of the low sun, lamps that warm the stone, and whatever glows.
#pragma once

#include <memory>
#include <vector>

#include "engine/graphics/brush.h"

namespace engine {

class GraphicsState;
class Lamp;
class SunWindow;
class Renderer;

class RoomLight {
public:
    // Draws light and shadow of what the camera sees, and tells the card how the evening falls on it.
    void Draw(GraphicsState& graphics, Rect view, Rect screen, const std::vector<Renderer*>& near);

    static std::vector<Lamp*> lamps;
    static std::vector<SunWindow*> windows;

    // So far to the right and down falls the shadow of one unit of height.
    static constexpr Vec2 fall = {.76f, -.58f};
    static constexpr float reach = 4;  // units beyond the view from where light and shadow still come in

private:
    static void DrawLamps(Brush& brush);
    static void DrawWindows(Brush& brush);
    static void DrawGlow(Brush& brush, const Renderer& shining);
    static void Pool(Brush& brush, Vec2 at, Vec2 radius, Colour colour, const Sprite& picture = {});  // of light, round

    std::shared_ptr<Texture> shadows, lights;
};

}  // namespace engine
