/*
 * Rounds numbers to what a file will hold, and compares colours loosely enough to overlook that
 * rounding.
 */
#include "game/sandbox/stored_values.h"

#include <charconv>

float SevenDigits(float value) {
    char digits[32];
    // Goes through text and back: 0.123456789 becomes 0.1234568.
    std::from_chars(digits, std::to_chars(digits, digits + sizeof digits, value, std::chars_format::general, 7).ptr, value);
    return value;
}

bool SameColour(Colour one, Colour other) {
    return std::hypot(std::hypot(one.r - other.r, one.g - other.g), one.b - other.b, one.a - other.a) < .00001f;
}

RECORD(StoredVec2) { FIELDS(x, y); }
RECORD(StoredVec3) { FIELDS(x, y, z); }
RECORD(StoredColour) { FIELDS(r, g, b, a); }
