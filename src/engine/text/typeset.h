// Sets letters: wraps, turns right-to-left text the right way, and answers where each piece of it lies. Needs no screen.
#pragma once

#include <string>
#include <vector>

#include "engine/graphics/brush.h"

namespace engine {

// How a text is to be set. Rich text knows <color=#ffcc00>, <size=32>, <b>, <sprite=icon_gem> and what closes them.
struct TextForm {
    float size = 24;  // from line to line at spacing 1
    float width = 0;  // where lines break; 0: only where the text says so
    float spacing = 1;
    int align = 0;      // of the lines among themselves: 0 left, 1 centre, 2 right
    float outline = 0;  // ink around the letters
    Colour colour, outline_colour = Colour::Hex(0x0e0b1f);
    bool rich = true;
    float scale = 1;  // screen pixels in one unit of all these measures: letters are drawn for it, and sharp where it allows
    bool operator==(const TextForm&) const = default;
};

// A letter's picture among others on a texture. It stays where it is.
struct LetterPicture {
    const Texture* texture = nullptr;
    Rect part;              // in the texture's pixels, from its upper left corner
    int left = 0, top = 0;  // screen pixels from the pen on the line to the picture's upper left corner
};

struct Typeset {
    struct Piece {
        const LetterPicture* letter = nullptr;  // or a picture in the text:
        Sprite sprite;
        Rect place;  // from the upper left corner of the whole text, y upwards: it lies below zero
        Colour colour;
    };
    std::vector<Piece> pieces;  // in the order in which they are drawn
    Vec2 size;                  // of the whole: as wide as its widest line
    int lines = 0;
    bool torn = false;  // a word was too long for its line
    Vec2 end;           // of the last line, in its middle: where a cursor stands

    // at: the upper left corner, in the brush's space.
    void Paint(Brush& brush, Vec2 at, Colour tint = {}) const;
};

Typeset SetLetters(const std::string& text, const TextForm& form);
// The greatest size, from `least` to the form's, at which the text fits into the box.
float BestFit(const std::string& text, TextForm form, Vec2 box, float least);
std::string WithoutMarks(const std::string& rich);
std::string InstalledFont();  // the one that has the letters of every language; if there is none, where Debian would keep it

}  // namespace engine
