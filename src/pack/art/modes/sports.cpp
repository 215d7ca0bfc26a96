// The race track and the pitch.
#include "pack/art/companions/limbs.h"

namespace art {
namespace {

using companion::Gait;
using companion::limb;

// The three marks land at offsets worked out from seed alone, so the same arguments always give
// the same tile. The offsets stay below 13 and 14, so a mark of three columns and three rows still
// fits in the 16 pixels. Seed 0 puts them at (0, 0), (5, 4) and (10, 0).
Art tile(char tone, char speck, int seed, const char* mark) {
    Art a(16, 16);
    a.fill(box(0, 0, 16, 16), tone);
    for (int k = 0; k < 3; ++k) {
        std::string letters = mark;
        // Only '#' takes the speck tone. Other letters keep their own, so "#/k" sets a speck above
        // a 'k' pixel.
        std::ranges::replace(letters, '#', speck);
        a.put((seed * 7 + k * 5) % 13, (seed * 3 + k * k * 3 + k) % 14, letters);
    }
    return a;
}

void wheel(Art& a, int x, int y, int size, int beat) {
    a.part(oval(x, y, size, size, 2), dark, 1, 1).part(oval(x + 2, y + 2, size - 4, size - 4, 2), gold, 1, 1);
    // The two hub patterns are each other's negative, so a change in the parity of beat reads as a
    // turn.
    a.put(x + size / 2 - 1, y + size / 2 - 1, beat % 2 ? "W1/1W" : "1W/W1");
}

// A lantern on wheels. The driver sits behind its side.
Art car(int beat) {
    Art a(40, 22);
    a.part(poly({{3, 2}, {9, 2}, {12, 9}, {5, 10}}), red, 1, 1).part(box(2, 1, 8, 2), gold, 1, 0);
    a.part(box(2, 12, 5, 3), steel, 1, 1).put(0, 12, beat % 2 ? "ei/fW/e" : " f/ei/ f");
    a.part(poly({{5, 8}, {12, 8}, {15, 11}, {23, 11}, {26, 7}, {33, 9}, {38, 13}, {37, 18}, {6, 18}}), red, 2, 2);
    a.fill(box(6, 14, 31, 1), 'W').part(oval(17, 12, 6, 6, 2), bone, 0, 0, false).put(19, 13, " 0/00/ 0/ 0");
    a.part(poly({{24, 9}, {25, 3}, {27, 3}, {29, 8}}), cyan, 1, 0).put(35, 11, "hi/iWi/hi");
    // The wheels come last because they overlap the lower edge of the body.
    wheel(a, 6, 11, 10, beat), wheel(a, 27, 13, 8, beat);
    return a.rim().outline();
}

Art drill_nose() {
    Art a(16, 11);
    a.part(box(1, 3, 5, 5), gold, 1, 1).part(poly({{6, 1}, {15, 5.5}, {6, 10}}), steel, 1, 1);
    return a.put(8, 3, "A/ A  A/ A  A/  A/  A").outline().mark("pivot", 1, 5).mark("muzzle", 12, 5);
}

// A clockwork mouse that somebody has wound up too far.
Art rival(const Gait& g) {
    Art a(34, 24);
    // A fallen mouse sinks three pixels and ignores bob. Body, key and face all hang on this one
    // offset, so they move together.
    const int y = g.down ? 3 : g.bob;
    a.fill(limb({{7., 16. + y}, {2., 13. + g.sway}, {3, 7}}, 1.2), 'w').part(box(13, 5 + y, 2, 5), gold, 0, 0);
    // The key shows two round lobes on even beats and one narrow oval on odd ones, as if it turned
    // on its shaft.
    a.part(g.beat % 2 ? oval(12, 1 + y, 4, 5) : oval(9, 1 + y, 5, 5, 2) | oval(14, 1 + y, 5, 5, 2), gold, 1, 1);
    a.ball(oval(5, 8 + y, 21, 22, 2) & box(0, 0, 34, 19 + y), green).part(poly({{21, 10 + y}, {32, 17 + y}, {21, 19 + y}}), green, 1, 1);
    a.ball(oval(18, 5 + y, 7, 8, 2), pink).put(25, 13 + y, companion::eye(g)).put(31, 16 + y, "bb/bb").put(9, 14 + y, "i  i  i");
    // Wheels stay on row 16 whatever y is, so the body bobs above them. The second runs one beat
    // ahead, which keeps the two hubs in opposite phase.
    if (!g.down) wheel(a, 7, 16, 7, g.beat), wheel(a, 20, 16, 7, g.beat + 1);
    return a.rim().outline();
}

Art pad(int frame) {
    Art a(44, 34);
    a.part(box(1, 1, 42, 32), "1pm", 1, 1);
    // Only the arrow whose number equals frame is bright, so frames 0, 1 and 2 send the light to
    // the right in steps of 11 pixels.
    for (int k = 0; k < 3; ++k)
        a.fill(slide(poly({{4, 5}, {10, 5}, {19, 17}, {10, 29}, {4, 29}, {13, 17}}), k * 11, 0), k == frame ? 'W' : 'n');
    return a.outline().centre();
}

Art chequers() {
    Art a(32, 144);
    a.fill(box(0, 0, 32, 144), '8').fill({[](int x, int y) { return (x / 8 + y / 8) % 2; }}, '1');
    return a.centre();
}
Art kerb() {
    Art a(32, 18);
    a.fill(box(0, 0, 32, 18), '0').part(box(0, 1, 16, 16), red, 2, 2, false).part(box(16, 1, 16, 16), "78W", 2, 2, false);
    return a.centre();
}
Art pennant(int frame, Ramp r) {
    Art a(18, 32);
    a.part(box(2, 3, 2, 28), wood, 1, 0).part(poly({{4, 3}, {16, 7 + frame * 2}, {4, 13}}), r, 1, 1).ball(oval(1, 1, 4, 4, 2), gold);
    return a.outline().mark("pivot", 3, 31);
}

// Onlookers who hop, each to its own beat.
Art crowd(int frame) {
    Art a(64, 34);
    const Ramp coats[] = {ember, blue, gold, pink, green, pale, violet};
    for (int row = 0; row < 2; ++row) {
        for (int k = 0; k < 5; ++k) {
            // The second row stands 3 pixels to the right and 11 lower. An onlooker rises 2 pixels
            // when k + row + frame divides by three, so each hops in exactly one of the three
            // frames.
            const int x = 2 + k * 12 + row * 3, y = 4 + row * 11 - ((k + row + frame) % 3 == 0) * 2;
            a.ball(oval(x, y, 10, 13), coats[(k * 3 + row * 2) % 7]).put(x + 2, y + 4, "W0  W0/00  00");
            a.put(x + 3, y - 3, k % 2 ? "  i/ fW/  0" : "7  7/ 77").put(x + 4, y + 7, (k + frame) % 2 ? "00" : "00/bb");
        }
        // The rail is drawn after its own row and before the next, so it hides the lower bodies
        // behind it.
        a.part(box(0, 14 + row * 11, 64, 4 + row * 5), wood, 1, 1);
    }
    return a.put(4, 28, "bbbbb   WWWWW   qqqqq   WWWWW   bbbbb   WWWWW   qqqqq/ bbb     WWW     qqq     WWW     bbb     WWW     qqq");
}

Art ball(int frame) {
    Art a(20, 20);
    const Shape round = oval(1, 1, 18, 18, 2);
    a.ball(round, "78W", 1, 2);
    for (int k = -2; k < 4; ++k) {
        // Spots move 3 pixels a frame, and the pattern repeats every 12, two columns of 6. Four
        // frames therefore close the loop without a jump. Columns start left of the ball so that
        // spots can roll in.
        const double x = k * 6 + frame * 3 + 1;
        for (const double y : {k % 2 ? 1. : 7.5, k % 2 ? 14. : 20.}) a.fill(round & oval(x, y, 6, 5, 1.6), '2');
    }
    return a.outline();
}

// Seen from above, open to the right: three units deep, eight wide.
Art net() {
    Art a(52, 132);
    a.fill(box(2, 2, 48, 128) & Shape{[](int x, int y) { return (x + y) % 10 == 0 || (x - y + 600) % 10 == 0; }}, '7');
    // The box cut away reaches past the right edge, which leaves a 3 pixel frame on the other
    // three sides only.
    return a.part(box(0, 0, 52, 132) - box(3, 3, 52, 126), "78W", 1, 1).centre();
}
Art goal_post() {
    Art a(9, 30);
    a.part(box(2, 5, 5, 24), "78W", 1, 1).fill(box(2, 11, 5, 4) | box(2, 20, 5, 4), 'b');
    return a.ball(oval(1, 1, 7, 7, 2), fire).outline();
}
Art lawn() {
    Art a(64, 64);
    a.fill(box(0, 0, 64, 64), 'k');
    // Both remainders stay below 61 and a tuft is three pixels wide, so none is cut by the edge of
    // the 64 pixel tile.
    for (int k = 0; k < 22; ++k) a.put(k * 23 % 61, k * k * 7 % 61, k % 3 ? "j j/ j" : "l/l l");
    return a.centre();
}
Art half_filled(int w, int h, char tone) { return Art(w, h).fill(box(0, 0, w / 2, h), tone).centre(); }
Art chalk_lines() {
    constexpr int w = 640, h = 384;
    const auto frame = [](int x, int y, int wide, int high) { return box(x, y, wide, high) - box(x + 2, y + 2, wide - 4, high - 4); };
    const auto circle = [](int x, int r) {
        return oval(x - r, h / 2 - r, 2 * r, 2 * r, 2) - oval(x - r + 2, h / 2 - r + 2, 2 * r - 4, 2 * r - 4, 2);
    };
    // Everything here is centred on row 192, half of h. The arc is a full circle kept only beyond
    // x 104, where the large box ends. Only the left end is described, and mirror supplies the
    // right one, so a change here alters both.
    const Shape end = frame(4, 72, 100, 240) | frame(4, 124, 40, 136) | circle(76, 3) | (circle(76, 52) & box(104, 0, 60, h));
    return Art(w, h)
        .fill(frame(4, 8, w - 8, h - 16) | box(w / 2 - 1, 8, 2, h - 16) | circle(w / 2, 60) | circle(w / 2, 4) | end | mirror(end, w), '8')
        .centre();
}

SPRITES {
    add("race_car", car(0), car(1));
    add("weapon_race_drill", drill_nose());
    companion::add_gaits("rival", rival);
    add("rival_hurt", rival({.bob = 1, .sway = -2}));
    add("track_road", tile('3', '4', 0, "##"), tile('3', '2', 1, "#"), tile('3', '2', 2, "##"), tile('3', '4', 5, "#"));
    add("track_meadow", tile('j', 'k', 0, "# #/ #"), tile('j', 'm', 3, "#/#"), tile('j', 'j', 1, "#"), tile('j', '2', 4, "# #/ #"));
    add("track_flowers", tile('.', 'x', 1, " #/#i#/ #"), tile('.', 'o', 2, "#/k"), tile('.', 'f', 4, "##/k"));
    add("track_kerb", kerb());
    add("track_start", chequers());
    add("track_pad", pad(0), pad(1), pad(2));
    add("pennant_red", pennant(0, red), pennant(1, red));
    add("pennant_gold", pennant(1, gold), pennant(0, gold));
    add("crowd", crowd(0), crowd(1), crowd(2));
    add("football", ball(0), ball(1), ball(2), ball(3));
    add("pitch_net", net());
    add("pitch_post", goal_post());
    add("pitch_stripes", half_filled(128, 16, '0'));
    add("track_dashes", half_filled(64, 4, '7'));
    add("pitch_lawn", lawn());
    add("pitch_lines", chalk_lines());
}

}  // namespace
}  // namespace art
