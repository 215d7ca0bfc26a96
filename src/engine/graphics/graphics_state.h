// The graphics card as the brush knows it: programs, buffers, and which textures lie where.
#pragma once

#include <epoxy/gl.h>

#include <map>
#include <string>

#include "engine/core/math.h"

namespace engine {

struct Texture;

class GraphicsState {
public:
    static constexpr int most_pictures = 8, shadows_unit = 8, lights_unit = 9, work_unit = 10;
    static constexpr int most_quads = 16384;

    enum Program { sprites, dusk, shadow, light };  // dusk: sprites in the room's light

    // None without a window. Every new context is a new card.
    static GraphicsState* Now();
    static GraphicsState* Open();
    static void Close();

    GLuint Use(Program program, int pictures);
    int number = 0;     // of this card, since the start
    int calls = 0;      // draw calls since somebody looked
    bool slow = false;  // no card at all: the processor does its work, and somebody waits for every picture

    // The evening's settings, for the dusk program.
    float view[3] = {}, frame[4] = {};

private:
    GraphicsState();
    GLuint Build(Program program, int pictures);
    std::map<std::pair<int, int>, GLuint> programs;
};

}  // namespace engine
