// The three stones that give a run its twist, and their signs.
#include "pack/art/kit/parts.h"

namespace art {
namespace {

const char* const skull = "  #####/ #######/#########/##  #  ##/##  #  ##/#### ####/ #######/ # # # #";
const char* const candles = " #     #/###   ###/ #     #//###   ###/###   ###/###   ###/###   ###";
const char* const parcel = " ##   ##/  ## ##/#########/#########//#### ####/#### ####/#### ####";

Art standing_stone(const Shape& rock, const char* sign, Ramp light, int frame) {
    Art a(26, 36);
    a.part(rock, stone, 2, 3).part(oval(1, 29, 24, 6, 3), deep, 1, 1).put(3, 28, " l/kk l/jkkk").put(19, 29, "l k/kkj");
    // The dark groove goes first and the sign over it, without a cast shadow, which would darken
    // the groove at the lower right. Frame 1 moves the ramp one step up: pink becomes "wxW".
    a.fill(grow(rows(8, 14, sign)), '1').part(rows(8, 14, sign), frame ? Ramp(light.mid, light.hi, 'W') : light, 1, 1, false);
    a.rim().outline();
    // Set after outline, so the two sparks get no ink around them. Frame 1 moves them from 2, 9
    // and 23, 5 to 3, 6 and 23, 12.
    return a.fill(box(2 + frame, 9 - frame * 3, 1, 1) | box(23, 5 + frame * 7, 1, 1), light.hi);
}
Art badge(const char* sign, Ramp light) {
    return Art(16, 16).part(oval(1, 1, 14, 14, 3), deep, 1, 1).part(rows(3, 4, sign), light, 1, 1).outline();
}

void add_factor(const std::string& name, const Shape& rock, const char* sign, Ramp light) {
    add("stone_of_" + name, standing_stone(rock, sign, light, 0), standing_stone(rock, sign, light, 1));
    add("factor_" + name, badge(sign, light));
}

// All three rocks end at row 32, where standing_stone lays its ground over the foot. The oval of
// embers would reach row 48, so the box cuts it off.
SPRITES {
    add_factor("echoes", poly({{3, 32}, {4, 9}, {7, 2}, {12, 9}, {18, 4}, {22, 12}, {22, 32}}), skull, pink);
    add_factor("embers", oval(3, 4, 20, 44, 2.2) & box(0, 0, 26, 32), candles, gold);
    add_factor("gifts", box(4, 10, 18, 22) | box(2, 6, 22, 5), parcel, cyan);
}

}  // namespace
}  // namespace art
