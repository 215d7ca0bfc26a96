/*
 * Draws the small furniture of the dungeon: coins, pots, crates, lights, a portal and puffs. Each
 * function returns one frame, and those that move take a number which shifts, narrows or turns the
 * drawing. The SPRITES block at the end calls them with the numbers in playing order and files the
 * frames by name. Copper and silver coins are not drawn anew but recoloured from the gold one.
 */
#include <array>
#include <cmath>
#include <numbers>

#include "pack/art/kit/parts.h"

namespace art {

// Things show a lit top and a darker front.

static Art coin(int w) {
    // Taking half the width off column 5 keeps the coin centred as it turns: widths 8, 6 and 2
    // start at columns 1, 2 and 4.
    Art a(10, 10);
    a.part(oval(5 - w / 2, 1, w, 8, 2), gold, 1, 1);
    return a.put(4, 3, w > 4 ? "ig/ig/ig/ig" : "").outline();
}

static Art energy() { return Art(10, 10).ball(oval(1, 1, 8, 8, 2), cyan, 1.5, 1.2).put(3, 3, "W").outline(); }

static Art pot() {
    Art a(14, 17);
    a.ball(oval(1, 4, 12, 12), skin, 1, 1.4).part(box(4, 2, 6, 3), skin, 0, 1).part(box(3, 1, 8, 2), skin, 1, 0);
    return a.put(2, 9, "q  q  q  q/ qq qq qq").rim().outline();
}

static Art crate() {
    Art a(20, 22);
    a.part(box(1, 8, 18, 13), wood, 0, 0).part(box(1, 1, 18, 8), "EFi", 0, 1).fill(box(2, 3, 16, 1) | box(2, 5, 16, 1), 'E');
    a.fill(box(1, 9, 18, 1) | box(4, 12, 12, 7), 'D')
        .part(poly({{4, 17}, {13, 11}, {16, 11}, {16, 13}, {7, 19}, {4, 19}}), wood, 0, 0, false);
    a.fill(box(1, 10, 1, 10), 'F');
    for (int x : {2, 17}) a.put(x, 10, "g////////g");
    return a.rim().outline();
}

// Cover: a column cut short.
static Art column() {
    Art a(24, 38);
    a.part(box(1, 30, 22, 7), stone, 0, 2).fill(box(1, 30, 22, 1), '7').fill(box(1, 31, 22, 1), '6').part(oval(2, 25, 20, 7), stone, 1, 2);
    // One letter shades one pixel column, 16 letters for columns 4 to 19. The std::string matters:
    // looping over the bare literal would also yield its closing null character.
    for (int x = 4; char c : std::string("5665445443343222")) a.fill(box(x++, 9, 1, 18), c);
    a.part(oval(2, 5, 20, 10), "345", 1, 2).part(oval(2, 1, 20, 10), "567", 1, 1).fill(oval(5, 3, 14, 6, 2) - oval(6, 4, 13, 5, 2), '5');
    return a.put(8, 16, "3/ 3/ 23/  2").put(15, 33, "3/ 3").outline();
}

static Art lamp(int flame) {
    Art a(16, 32);
    const Ramp iron = "46B";
    a.part(box(7, 16, 2, 13), iron, 0, 0).fill(box(8, 16, 1, 13), '4');
    a.part(oval(4, 26, 8, 5, 2.2), iron, 1, 1).part(box(6, 20, 4, 2), gold, 0, 1);
    // The glow loses a row at the top while the white core below gains one, and both keep their
    // lower edges, at 16 and 15. So the flame flickers without leaving its place.
    a.flat(poly({{3, 6}, {13, 6}, {12, 16}, {4, 16}}), gold).fill(oval(4, 7 + flame, 8, 9 - flame, 2), 'i');
    a.fill(oval(6, 9 - flame, 4, 6 + flame, 2), 'W').fill(box(3, 6, 1, 9) | box(12, 6, 1, 9), 'g');
    return a.part(poly({{8, 1}, {15, 7}, {1, 7}}) | box(7, 1, 2, 2), iron).part(box(3, 15, 10, 2), iron, 0, 1).outline();
}

static Art candles(int flame) {
    Art a(16, 18);
    const std::array<int, 3> sticks[] = {{7, 7, 8}, {2, 10, 6}, {11, 11, 5}};
    for (auto [x, y, h] : sticks) a.part(box(x, y, 3, h), bone, 1, 1);
    a.part(oval(1, 14, 14, 3, 2.4), bone, 0, 1).outline();
    // The parity of x + flame picks the flame's lean, so the candle at 2 leans against those at 7
    // and 11, and all swap in the next frame. Flames come after outline and stay without one.
    for (auto [x, y, h] : sticks) a.put(x, y - 5, (x + flame) % 2 ? " e/ ei/eii/eWi/ W" : "e/ie/iie/iWe/ W");
    return a;
}

static Art portal(int turn) {
    Art a(32, 38);
    a.part(oval(2, 1, 28, 35, 2), stone);
    // Gives the part of the plane covered by the spiral's arms, where wide is their share of each
    // winding. The inner function copies wide and turn, since the Shape is used after this call
    // has returned.
    auto arms = [=](double wide) {
        return Shape{[=](int px, int py) {
            double x = (px - 15.5) / 11, y = (py - 18) / 14.5;
            // The angle in half turns grows by 2 in one round, which makes two arms and hides the
            // jump where atan2 wraps. The logarithm bends them into a spiral. Each turn adds 2/3,
            // so a fourth frame would add 2 and look like the first.
            double along = std::atan2(y, x) / std::numbers::pi + 1.54 * std::log(std::hypot(x, y) + .15) + turn * 2 / 3.;
            return along - std::floor(along) < wide;
        }};
    };
    Shape gate = oval(5, 4, 22, 29, 2);
    // Every arm starts at the same fraction, so the narrower lie inside the wider and must be
    // painted after them.
    a.fill(gate, 's')
        .fill(gate & arms(.62), 't')
        .fill(gate & arms(.36), 'n')
        .fill(gate & arms(.14), 'o')
        .fill(oval(14, 15.5, 4, 6, 2), 'W');
    return a.part(box(4, 32, 24, 5), stone).outline();
}

static Art puff(const std::vector<std::array<int, 3>>& clouds) {
    Art a(14, 10);
    for (auto [x, y, size] : clouds) a.part(oval(x, y, size, size, 2), pale, 1, 1);
    return a;
}

SPRITES {
    add("coin", coin(8), coin(6), coin(2), coin(6));
    for (auto [name, r] : {std::pair{"coin_copper", wood}, {"coin_silver", steel}}) {
        std::vector<Art> turning;
        // The same widths as the gold coin, with 6 again on the way back, so the three metals turn
        // alike.
        for (int wide : {8, 6, 2, 6}) turning.push_back(coin(wide).recolour(gold, r));
        add(name, turning);
    }
    add("energy", energy());
    add("pot", pot());
    add("crate", crate());
    add("column", column());
    add("lamp", lamp(0), lamp(1));
    add("candles", candles(0), candles(1));
    add("portal", portal(0), portal(1), portal(2));
    add("shade", Art(16, 6).fill(oval(0, 0, 16, 6, 2), '0'));  // underfoot
    add("puff", puff({{2, 3, 6}, {6, 5, 4}}), puff({{1, 2, 5}, {7, 1, 4}, {7, 6, 3}}), puff({{1, 1, 3}, {9, 0, 3}, {9, 6, 2}}));
}

}  // namespace art
