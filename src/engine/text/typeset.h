// Sets letters: wraps, turns right-to-left text the right way, and answers where each piece of it lies. Needs no screen.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/core/math.h"
#include "engine/graphics/assets.h"

namespace engine {

// How a text is to be set. Rich text knows <color=#ffcc00>, <size=32>, <b>, <sprite=icon_gem> and what closes them.
struct TextForm {
    float size = 24;  // from line to line at spacing 1
    float width = 0;  // where lines break; 0: only at line ends
    float spacing = 1;
    int align = 0;      // of lines among themselves: 0 left, 1 centre, 2 right
    float outline = 0;  // ink around the letters
    Colour colour, outline_colour = Colour::Hex(0x0e0b1f);
    bool rich = true;
    float scale = 1;  // screen pixels of one unit of all these measures: letters are drawn for it, and sharp where it allows
    bool operator==(const TextForm&) const = default;
};

// A letter's picture on one of the sheets. It stays where it is.
struct LetterPicture {
    int sheet = 0;
    int x = 0, y = 0, w = 0, h = 0;  // pixels from the sheet's upper left corner
    int left = 0, top = 0;           // from the pen on the baseline, in pixels; top upwards
};

struct Typeset {
    struct Piece {
        const LetterPicture* letter = nullptr;  // or a picture in the text:
        Sprite sprite;
        Rect place;  // from the upper left corner of the whole text, y upwards: places lie below zero
        Colour colour;
    };
    std::vector<Piece> pieces;  // in the order in which they are drawn
    Vec2 size;                  // of the whole; as wide as its widest line
    int lines = 0;
    Vec2 end;  // of the last line, on its middle: where a cursor stands
};

Typeset SetLetters(const std::string& text, const TextForm& form);
// The size at or below form.size, not below `least`, at which the text fits into the box.
float BestFit(const std::string& text, TextForm form, Vec2 box, float least);
std::string WithoutMarks(const std::string& rich);

// The sheets on which letters lie: how much ink, 0 to 255. Whoever draws copies what changed into a texture.
struct LetterSheet {
    static constexpr int side = 1024;
    std::vector<std::uint8_t> ink;         // side x side, the first row is the upper one
    int changed_from = 0, changed_to = 0;  // rows; the drawer sets both to 0 when it has copied them
    static std::vector<LetterSheet>& All();
};

}  // namespace engine
