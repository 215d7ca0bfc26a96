// Places and colours as the sandbox's files hold them: by the names of their parts, with seven digits at most.
#pragma once

#include "game/game.h"

float SevenDigits(float value);

struct StoredVec2 {
    float x = 0, y = 0;

    StoredVec2() = default;
    StoredVec2(float x, float y) : x(SevenDigits(x)), y(SevenDigits(y)) {}
    StoredVec2(Vec2 place) : StoredVec2(place.x, place.y) {}
    operator Vec2() const { return {x, y}; }
};

struct StoredVec3 {
    float x = 0, y = 0, z = 0;

    StoredVec3() = default;
    StoredVec3(float x, float y, float z) : x(SevenDigits(x)), y(SevenDigits(y)), z(SevenDigits(z)) {}
};

struct StoredColour {
    float r = 0, g = 0, b = 0, a = 0;

    StoredColour() = default;
    StoredColour(Colour colour) : r(SevenDigits(colour.r)), g(SevenDigits(colour.g)), b(SevenDigits(colour.b)), a(SevenDigits(colour.a)) {}
    operator Colour() const { return {r, g, b, a}; }
};

bool SameColour(Colour one, Colour other);  // also after one of them has been in a file
