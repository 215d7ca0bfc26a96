// Beams, and other light that is held. A piece of a beam begins at its pivot and goes on where it ends.
#include "pack/art/shots/shot_parts.h"

namespace art {

// A pattern has to fit the length of a piece to join the next one, and to come back after the last
// beat to loop without a jump.
constexpr int piece = 32, beats = 4;

// Compares the middle of a pixel's row with the centre line, moved by off if there is one. Where
// half is zero or less nothing is drawn.
static Shape band(int high, std::function<double(int x)> half, std::function<double(int x)> off = {}) {
    return {[=](int x, int y) { return std::abs(y + .5 - high / 2. - (off ? off(x) : 0)) < half(x); }};
}
// A whole number of waves makes both ends of a piece meet. One beat moves a quarter wave on: with
// one wave, its start goes from column 0 to column 8.
static double wave(int x, int beat, int waves) { return std::sin((double(x * waves) / piece - double(beat) / beats) * circle); }

// Its skin, its ring and its white heart each keep their distance from its edge.
static Art glowing(int high, Ramp r, std::function<double(int x)> half) {
    Art a(piece, high);
    // From the skin inwards, as a later band covers the one before. Where half is 3 or less there
    // is no white heart.
    for (auto [in, c] : {std::pair{0., r.lo}, {1., r.mid}, {2., r.hi}, {3., 'W'}})
        a.fill(band(high, [=, in = in](int x) { return half(x) - in; }), c);
    return a.mark("pivot", 0, high / 2);
}

static Art plain(int beat, Ramp r) {
    return glowing(15, r, [=](int x) { return 5.2 + .6 * wave(x, beat, 1); });
}
static Art thin(int beat, Ramp r) {
    Art a(piece, 9);
    a.fill(box(0, 2, piece, 5), r.lo).fill(box(0, 3, piece, 3), r.mid).fill(box(0, 4, piece, 1), 'W');
    // One bright dash per piece, 8 further each beat. The last ends at 31, so it never crosses the
    // joint.
    return a.fill(box(beat * 8, 3, 7, 3), r.hi).fill(box(beat * 8, 4, 7, 1), 'W').mark("pivot", 0, 4);
}
static Art heavy(int beat, Ramp r) {
    Art a = glowing(23, r, [=](int) { return 7.5 + beat % 2; });
    for (int side : {-1, 1})
        a.fill(band(
                   23, [](int) { return .9; }, [=](int x) { return side * 10 * wave(x, beat, 1); }),
               side > 0 ? r.hi : r.mid);
    return a;
}
static Art flaming(int beat, Ramp r) {
    // Two saw teeth of 16 to a piece, moving 4 a beat, so four beats make one tooth. Adding piece
    // keeps the number positive; fmod would otherwise return negative parts.
    return glowing(19, r, [=](int x) { return 4.2 + 4.2 * std::fmod((x + piece - beat * 4) / 16., 1) * (.8 + .2 * wave(x, beat, 1)); });
}
static Art frosty(int beat, Ramp r) {
    Art a = glowing(19, r, [=](int x) { return 3.8 + 3 * std::abs((x + piece - beat * 2) % 8 / 4. - 1); });
    // Steps of 7 within 28 bring the crystals back after four beats, and leave them room before
    // the end of the piece.
    return a.put((5 + beat * 7) % 28, 0, " C/CWC/ C").put((20 + beat * 7) % 28, 16, " r/rCr/ r");
}
static Art oozing(int beat, Ramp r) {
    Art a = glowing(19, r, [=](int x) { return 4.8 + 1.6 * wave(x, beat, 2); });
    for (int k : {0, 1}) a.put((k * 15 + beat * 7) % 28, k ? 15 : 0, {' ', r.hi, '/', r.hi, ' ', r.mid, '/', ' ', r.mid});
    return a;
}

// The value of thick sizes only the root and the splash, so it has to suit the width that draw
// paints.
static void beam(const std::string& name, Ramp r, Art (*draw)(int beat, Ramp r), int thick) {
    std::vector<Art> pieces;
    for (int beat = 0; beat < beats; ++beat) pieces.push_back(draw(beat, r));
    add(name, pieces);
    add(name + "_root", orb(thick + 2, r), orb(thick, r));
    add(name + "_splash", star(thick * .8, 7, r), star(thick * .65, 7, r, .45));
}

// A screw of light, whose thread runs towards its tip.
static Art drill(int beat) {
    Art a(36, 23);
    const Shape cone = poly({{2, 2}, {34, 11.5}, {2, 21}}) & box(2, 0, 34, 23);
    // Slanting stripes, 3 pixels out of 8, move 2 a beat and so repeat after four. The 64 keeps
    // the remainder from going negative.
    const Shape thread{[=](int x, int y) { return (x + 64 + y / 2 - beat * 2) % 8 < 3; }};
    shine(a, cone, cyan).fill(cone & thread, 'n').fill(cone & thread & box(0, 13, 36, 10), 'm');
    return a.outline('m').mark("pivot", 2, 11);
}
// Teeth of light that run around a blade.
static Art saw_teeth(int beat) {
    Art a(38, 19);
    shine(a, box(2, 6, 28, 7) | oval(25, 6, 9, 7, 2), cyan);
    for (int x = 2; x < 30; x += 6) {
        // Upper teeth go forward and lower ones back by 1.5 a beat, which makes one spacing of 6
        // in four beats.
        const double top = x + beat * 1.5, low = x + 5 - beat * 1.5;
        a.fill(poly({{top, 6}, {top + 4, 1}, {top + 4, 6}}) | poly({{low + 1, 13}, {low + 1, 18}, {low + 5, 13}}), 'W');
    }
    return a.fill(poly({{33, 7. + beat}, {37, 9. + beat}, {33, 11. + beat}}), 'W').outline('m').mark("pivot", 2, 9);
}

static Art lightning_ball(int beat) {
    Art a(31, 31);
    for (int k = 0; k < 5; ++k) {
        const Way to{(k + .8 * chance(k + beat * 5)) * circle / 5, 15};
        const double bend = k % 2 ? 3 : -3;
        a.fill(to.line(5, 0, 9, bend) | to.line(9, bend, 10, -bend / 2) | to.line(10, -bend / 2, 14, 0), 'W');
    }
    // The bolts get their outline before the ball covers their inner ends, so the ball itself has
    // none.
    a.outline('t');
    return shine(a, Way{0, 15}.disc(0, 0, 14 + beat % 2 * 2), "qrC").centre();
}

SPRITES {
    beam("beam_plain", cyan, plain, 11);
    beam("beam_thin", green, thin, 7);
    beam("beam_heavy", blue, heavy, 17);
    beam("beam_fire", violet, flaming, 13);
    beam("beam_ice", "qrC", frosty, 11);
    beam("beam_poison", green, oozing, 11);
    beam("foe_beam_plain", red, plain, 11);
    beam("foe_beam_thin", pink, thin, 7);
    add("effect_drill", drill(0), drill(1), drill(2), drill(3));
    add("effect_saw", saw_teeth(0), saw_teeth(1), saw_teeth(2), saw_teeth(3));
    add("effect_lightning_ball", lightning_ball(0), lightning_ball(1), lightning_ball(2), lightning_ball(3));
}

}  // namespace art
