/*
 * Draws the shots, strikes, blasts, muzzle flashes, sparks and status signs of the arsenal and
 * registers them by name. Small functions paint one frame from a colour ramp and a moment, given
 * as a turn, a beat or a time t from 0 to 1; helpers such as shot, flicker, blast and leaving
 * string those frames into animations. The block at the end picks names, ramps and sizes. Pictures
 * are layered from dark and wide to bright and narrow, so swapping two fills can hide a part.
 */
#include <algorithm>
#include <cmath>
#include <numbers>

#include "pack/art/shots/shot_parts.h"

namespace art {

namespace {

// A cut goes from above to below, around the hand.
struct Sweep {
    double from, to, thick;  // in degrees, and in parts of the reach
};

}  // namespace

// Sixteen frames as streak has them, or fewer for what only spins.
using Shot = void (*)(Art& a, const Way& to, Ramp r);
// The value of round is the turn after which a drawing looks the same again. A five-pointed star
// repeats after a fifth of a circle, so its four frames need to cover only 72 degrees.
static void shot(const std::string& name, Ramp cool, std::optional<Ramp> warm, Shot draw, int size, int count = 16, double round = circle) {
    both("shot_" + name, cool, warm, [=](Ramp r) { return ways(draw, r, size, count, round); });
}

// Shots are drawn in their own frame, with x running forward and y across, and the Way turns them.
// The head ends at 9.5; the feathers start 2 to either side and meet the shaft 3 further on.
static void arrow(Art& a, const Way& to, Ramp r) {
    a.fill(to.line(-8, 0, 5, 0), r.hi).fill(to.shape({{3, -3.5}, {9.5, 0}, {3, 3.5}}), 'W');
    for (int x : {-9, -7})
        for (int side : {-2, 2}) a.fill(to.line(x, side, x + 3, 0), r.mid);
}
static void knife(Art& a, const Way& to, Ramp r) {
    a.fill(to.bar(-9, 7, 3), r.mid)
        .fill(to.bar(-1.5, 6.5, 5) | to.shape({{5, -2.5}, {10.5, 0}, {5, 2.5}}), 'W')
        .fill(to.bar(-3, 2, 7), r.hi);
}
// The second number of a bar is its length, not its end: -9 + 18 = 9, which is where the front
// disc sits. The discs are as wide as the bar and round off its ends.
static void laser(Art& a, const Way& to, Ramp r) { shine(a, to.bar(-9, 18, 5) | to.disc(-9, 0, 5) | to.disc(9, 0, 5), r); }
static void shard(Art& a, const Way& to, Ramp r) { shine(a, to.shape({{-8, 0}, {1, -4}, {10, 0}, {1, 4}}), r); }
// A crescent, made by cutting a larger disc out of a smaller one. The front edge lies at -3 +
// 11.25 = 8.25 and the cut ends at -9 + 12.25 = 3.25, which leaves 5 pixels in the middle and
// points at the sides.
static void wave(Art& a, const Way& to, Ramp r) { shine(a, to.disc(-3, 0, 22.5) - to.disc(-9, 0, 24.5), r); }
// The body comes last because it covers the inner ends of the fins and the base of the nose.
static void rocket(Art& a, const Way& to, Ramp r) {
    a.fill(to.shape({{-13, 0}, {-5, -3}, {-5, 3}}), r.hi).fill(to.shape({{-10, 0}, {-5, -2}, {-5, 2}}), 'W');
    a.fill(to.shape({{-6.5, -5.5}, {-1, -2}, {-1, 2}, {-6.5, 5.5}}), r.mid).fill(to.shape({{3, -3.5}, {9.5, 0}, {3, 3.5}}), r.mid);
    a.fill(to.bar(-5, 9, 7), 'B').fill(to.bar(-5, 9, 3), 'C');
}
static void comet(Art& a, const Way& to, Ramp r) {
    // The tails go from long to short, since a shorter one lies inside the longer: half widths are
    // 4.9, 3.7 and 2.5.
    for (auto [tail, c] : {std::pair{13, r.lo}, {9, r.mid}, {5, r.hi}}) {
        const double half = 1 + tail * .3;
        a.fill(to.shape({{-tail, 0}, {2, -half}, {2, half}}), c);
    }
    for (auto [size, c] : {std::pair{9.5, r.mid}, {7., r.hi}, {5., 'W'}}) a.fill(to.disc(3, 0, size), c);
}

static void boomerang(Art& a, const Way& to, Ramp r) {
    a.fill(to.shape({{5, 0}, {-4, -9}, {-7, -7}, {-1, 0}, {-7, 7}, {-4, 9}}), r.mid);
    a.fill(to.line(3, 0, -5, -7) | to.line(3, 0, -5, 7), r.hi).fill(to.disc(2, 0, 3), 'W');
}
static void bottle(Art& a, const Way& to, Ramp r) {
    a.fill(to.bar(2, 6, 3), r.hi).fill(to.bar(7, 2.5, 5), 'F');
    a.fill(to.disc(-2, 0, 11), r.mid).fill(to.disc(-3, -1, 5), r.hi).fill(to.disc(-3, -2, 2), 'W');
}
static void five_points(Art& a, const Way& to, Ramp r) {
    std::vector<std::pair<double, double>> corners;
    for (int k = 0; k < 10; ++k) {
        // Even corners are the tips and odd ones the notches, ten in all and 36 degrees apart.
        const double far = k % 2 ? 4 : 9;
        corners.push_back({std::cos(k * circle / 10) * far, std::sin(k * circle / 10) * far});
    }
    shine(a, to.shape(corners), r);
}
static void saw(Art& a, const Way& to, Ramp r) {
    // A tooth is one shape, drawn through a Way turned an eighth further about the same middle.
    // The widest disc, painted afterwards, reaches 6.5 and hides the roots, which begin at 4.
    for (int k = 0; k < 8; ++k) a.fill(Way{to.turn + k * circle / 8, to.middle}.shape({{4, -3}, {9, -1}, {5, 3}}), r.hi);
    for (auto [size, c] : {std::pair{13, r.mid}, {10, r.hi}, {5, r.mid}, {3, 'W'}}) a.fill(to.disc(0, 0, size), c);
}
static void swirl(Art& a, const Way& to, Ramp r) {
    a.fill(to.disc(0, 0, 17), r.mid);
    for (int k : {0, 1}) {
        const Way arm{to.turn + k * circle / 2, to.middle};
        // The second disc bites into the first and leaves a curl. The other arm is the same half a
        // turn on.
        a.fill(arm.disc(4, 2, 8), r.hi).fill(arm.disc(6, -1, 6), r.mid);
    }
    a.fill(to.disc(0, 0, 8), r.hi).fill(to.disc(0, 0, 5), 'W');
}

// Shots that look the same from everywhere have two frames and flicker.
static void flicker(const std::string& name, Ramp cool, std::optional<Ramp> warm, Art (*draw)(int beat, Ramp r)) {
    both(name, cool, warm, [=](Ramp r) { return std::vector{draw(0, r), draw(1, r)}; });
}

static Art pearl(int beat, Ramp r) { return orb(6 - beat, r); }
static Art ball(int beat, Ramp r) { return orb(11 - beat, r); }
static Art globe(int beat, Ramp r) {
    const double size = 17 - beat * 2;
    Art a = orb(size, r);
    return a.fill(oval(2, 2, size - 2, size - 2, 2), r.hi).fill(oval(size * .25, size * .25, size * .45, size * .45, 2), 'W');
}
static Art hoop(int beat, Ramp r) {
    // Growing in by one takes a pixel off either side, so the ring is three pixels thick with a
    // white line in its middle. The disc starts at 1 to leave room for the outline.
    auto disc = [=](int in) { return oval(1 + in, 1 + in, 13 - beat - in * 2, 13 - beat - in * 2, 2); };
    return Art(15, 15).fill(disc(0) - disc(3), r.hi).fill(disc(1) - disc(2), 'W').outline(r.mid).centre();
}
static Art bubble(int beat, Ramp r) {
    Art a(14, 14);
    a.fill(oval(1, 1 + beat, 12, 12 - beat * 2, 2) - oval(2, 2 + beat, 10, 10 - beat * 2, 2), r.hi);
    return a.put(4, 4, "WW/W").put(9, 9, {r.mid}).centre();
}
static Art bomb(int beat, Ramp r) {
    Art a(15, 17);
    a.ball(oval(1, 5, 11, 11, 2), {'1', r.lo, r.mid}).put(3, 7, "WW/W").part(box(7, 3, 3, 3), steel, 1, 0).outline(r.hi);
    // The spark is put on after the outline and therefore gets none.
    return a.put(9, 0, beat ? "i i/ W /i i" : " i/iWi/ i").centre();
}
static Art wisp(int beat, Ramp r) {
    Art a(17, 20);
    shine(a, oval(3, 8, 11, 10, 2) | poly({{3, 13}, {7. - beat * 2, 1}, {9, 7}, {12. - beat, 4}, {14, 13}}), r);
    return a.put(6, 11, "0  0/0  0").put(7, 14, " 0").outline(r.lo).centre();
}
static Art note(int beat, Ramp r) {
    Art a(15, 13);
    // Two pixels stay free around the note, because the second outline goes around the first.
    a.fill(rows(2, 2 + beat, "   #######/   #######/   #     #/   #     #/   #     #/ ###   ###/####  ####/ ##    ##"), 'W');
    return a.outline(r.hi).outline(r.lo).centre();
}

// Strikes.
static Art cut(double reach, Sweep s, Ramp r) {
    // The size is odd, so there is a true middle pixel, with two pixels to spare beyond the reach:
    // 14 gives 33 and a middle of 16.
    const int size = 2 * int(reach) + 5;
    const Shape edge{[=](int x, int y) {
        const double dx = x - size / 2, dy = y - size / 2, far = std::hypot(dx, dy);
        // Turns the pixel's angle into its place along the sweep, 0 at the start and 1 at the end.
        // Angles from atan2 jump at 180 degrees, so a sweep must not cross the point straight
        // behind the hand.
        const double along = (std::atan2(dy, dx) * 360 / circle - s.from) / (s.to - s.from);
        // The blade is thin at both ends and thickest about 61 hundredths of the way along, where
        // along to the power 1.4 is a half. Testing along first also keeps negative numbers away
        // from pow, which has no real result for them here.
        return along > .08 && along < 1 && far < reach && far > reach - reach * s.thick * std::sin(std::numbers::pi * std::pow(along, 1.4));
    }};
    Art a(size, size);
    return shine(a, edge, r).outline(r.lo).centre();
}
// A strike has four frames: it starts, stands in full, and then fades once and twice over while
// its shape shrinks.
static std::vector<Art> leaving(const Art& start, const Art& full, const Art& late, const Art& last, Ramp r) {
    return {start, full, fading(late, r), fading(fading(last, r), r)};
}
static std::vector<Art> swing(double reach, Ramp r) {
    // The tail of the cut follows its front: the sweep begins at -110 when full, then at -70, then
    // at 0, while the end barely moves.
    const Art late = cut(reach, {-70, 100, .3}, r), last = cut(reach, {0, 105, .2}, r);
    return leaving(cut(reach, {-115, 0, .2}, r), cut(reach, {-110, 90, .42}, r), late, last, r);
}
static void slash(const std::string& size, double reach) { add("strike_slash_" + size, swing(reach, cyan)); }
static Art lunge(double from, double to, double thick, Ramp r) {
    Art a(44, 15);
    // Widest 9 pixels behind the tip, so from has to stay below to - 9 for the shape to remain a
    // spear. The pivot at the left edge is the hand it leaves from.
    shine(a, poly({{from, 7.5}, {to - 9, 7.5 - thick}, {to, 7.5}, {to - 9, 7.5 + thick}}), r);
    return a.outline(r.lo).mark("pivot", 0, 7);
}
static std::vector<Art> thrust(Ramp r) {
    return leaving(lunge(8, 26, 3, r), lunge(4, 42, 6, r), lunge(18, 43, 4, r), lunge(30, 43, 2.5, r), r);
}
static Art claw_marks(double from, double to, Ramp r) {
    Art a(35, 32);
    for (int x : {14, 23, 32}) {
        const Shape mark{[=](int px, int py) {
            // The mark leans left by about a third of a pixel per row, with a slight bend from the
            // sine. In row 20 the mark that starts from 14 has its middle near 8.6.
            const double along = (py - from) / (to - from), middle = x - py * .35 + std::sin(py / 9.) * 2;
            // Up to 3 pixels to either side in the middle, tapering to .2 at the ends.
            return along >= 0 && along <= 1 && std::abs(px - middle) < 2.8 * std::sin(std::numbers::pi * along) + .2;
        }};
        shine(a, mark, r);
    }
    return a.outline(r.lo).centre();
}
static std::vector<Art> claws(Ramp r) {
    return leaving(claw_marks(2, 15, r), claw_marks(2, 29, r), claw_marks(9, 29, r), claw_marks(18, 29, r), r);
}

Art billow(int size, const std::vector<Lump>& lumps, const std::string& tones, bool burning) {
    Art a(size, size);
    // One tone is painted for the whole heap before the next begins, so lumps melt together and no
    // skin covers a neighbour's heart.
    for (int tone = 0; tone < int(tones.size()); ++tone)
        for (auto [x, y, wide] : lumps) {
            // The first tone has the full width and later ones shrink: with four tones and no
            // fire, a lump of 16 is drawn 16, 12, 8 and 4 wide.
            const double in = double(tone) / tones.size(), d = wide * (1 - in * (burning ? .8 : 1));
            // In fire the inner tones draw towards the middle of the canvas, so the heat sits in
            // the heart of the blast. Otherwise they move up and to the left within their own
            // lump, as if lit from there.
            const double dx = burning ? (size / 2. - x) * .55 : wide * -.18, dy = burning ? (size / 2. - y) * .55 : wide * -.18;
            a.fill(oval(x + dx * in - d / 2, y + dy * in - d / 2, d, d, 2), tones[tone]);
        }
    return a.centre();
}
std::vector<Lump> burst(int size, double t, double rise) {
    std::vector<Lump> lumps;
    const int count = 5 + size / 14;
    for (int k = 0; k < count; ++k) {
        // A step of 2.4 radians is close to the golden angle, and the square root spreads the
        // lumps evenly over the area. The direction does not depend on t, so a lump keeps its
        // course from frame to frame.
        const double way = k * 2.4 + 1, part = std::sqrt((k + .5) / count), far = size * part * (.12 + .2 * std::sqrt(t));
        // Inner lumps, whose part is small, shrink more as t grows, so the cloud thins from its
        // middle.
        const double wide = size * (.44 - .14 * t * t) * (.65 + .35 * chance(k)) * (1 - .6 * (1 - part) * t);
        lumps.push_back({size / 2. + std::cos(way) * far, size / 2. + std::sin(way) * far - t * t * size * rise, wide});
    }
    return lumps;
}

// A blast begins with a flash, and goes on while t runs from 0 to 1. It has to look as wide as it hurts:
// `fills` is the share of its size that the drawing covers.
using Blast = Art (*)(int size, double t);
static void blast(const std::string& element, Blast draw, Ramp r, double fills = 1) {
    for (auto [name, wide, count] : {std::tuple{"middle", 42, 6}, {"large", 64, 7}}) {
        // A drawing that covers only .7 of its canvas gets a larger one: 42 becomes 60, and 64
        // becomes 91.
        const int size = int(wide / fills);
        std::vector<Art> frames = {star(size / 3, 6, r, .2)};
        // The flash takes the place of t = 0, and the last frame lands on exactly 1: six frames
        // give .2, .4, .6, .8 and 1.
        for (int k = 1; k < count; ++k) frames.push_back(draw(size, k / (count - 1.)));
        add("blast_" + element + "_" + name, frames);
    }
    add("spark_" + element, draw(20, .3), draw(20, .5), draw(20, .75), draw(20, .95));
}

static Art fire_blast(int size, double t) {
    static const char* const heat[] = {"iWWWW", "efiWW", "defiW", "ddefi", "4dde", "4567", "4566"};
    // Rounds t to one of seven sets of tones, so t must not go beyond 1. The change to smoke fits
    // the list: from t = .75 on the index is 5 or 6, the two sets of stone greys, and burning ends
    // at the same moment.
    return billow(size, burst(size, t, .08), heat[int(t * 6 + .5)], t < .75);
}
static Art ice_blast(int size, double t) {
    Art a(size, size);
    const int count = 5 + size / 10;
    for (int k = 0; k < count; ++k) {
        const Way to{(k + .3 * chance(k)) * circle / count, size / 2};
        // The root hurries after the tip, from the middle at t = 0 to nine tenths of the way at t
        // = 1, so a long spike turns into a flying splinter.
        const double tip = size * .5 * (.45 + .55 * std::sqrt(t)) * (.7 + .3 * chance(k)), root = tip * t * t * .9;
        const double wide = size * .11 * (1.1 - t), middle = root + (tip - root) * .6;
        // Two halves share the line from root to tip, one light and one darker, which gives the
        // splinter an edge.
        a.fill(to.shape({{root, 0}, {middle, -wide}, {tip, 0}}), 'C').fill(to.shape({{root, 0}, {middle, wide}, {tip, 0}}), 'r');
    }
    return a.outline('q').centre();
}
static Art poison_blast(int size, double t) {
    Shape slime = Way{0, size / 2}.disc(0, 0, size * .6 * (1 - t));
    for (int k = 0; k < 9; ++k) {
        const Way to{(k + .6 * chance(k)) * circle / 9, size / 2};
        const double far = size * .43 * std::sqrt(t) * (.65 + .35 * chance(k + 1)), wide = size * (.11 - .1 * t);
        slime = slime | to.disc(far, 0, size * (.19 - .11 * t) * (.7 + .3 * chance(k + 2)));
        // Strands tie the drops to the middle until t reaches .6. They join the same shape as the
        // drops, so the outline runs around the whole mass and not between its parts.
        if (t < .6) slime = slime | to.shape({{0, -wide}, {far, -1}, {far, 1}, {0, wide}});
    }
    Art a(size, size);
    const Shape all = a.fill(slime, 'k').drawn(), lit = inner(inner(slide(all, -1, -1) & all)) - slide(inner(all), 2, 2);
    return a.fill(inner(all), t < .4 ? 'l' : 'k').fill(lit, t < .4 ? 'W' : 'l').outline('j').centre();
}
static Art shock_blast(int size, double t) {
    std::vector<std::pair<double, double>> corners;
    const int count = 12 + size / 4;
    for (int k = 0; k < count; ++k) {
        // The moment goes into chance as well, so the corners jump between frames instead of
        // growing smoothly.
        const double way = (k + .5 * chance(k + int(t * 20))) * circle / count;
        const double far = size * (k % 2 ? .16 + .2 * t : .3 + .2 * chance(k + int(t * 30)));
        corners.push_back({size / 2. + std::cos(way) * far, size / 2. + std::sin(way) * far});
    }
    Art a(size, size);
    // The hole opens after t = .25. At the end its radius is about .41 of the size, past the inner
    // corners at .36, so only the longer tips can still show.
    const double hole = size * std::max(0., t - .25) * 1.1;
    return shine(a, poly(corners) - oval((size - hole) / 2, (size - hole) / 2, hole, hole, 2), gold).outline('t').centre();
}

// Where shots leave.
static Art cone(double far, double wide, Ramp r) {
    Art a(30, 25);
    const double in = wide * .35, y = 12.5;
    // Three spikes with notches at .7 of far. The middle one goes 15 hundredths further: 24
    // reaches 27.6, still inside the canvas of 30.
    shine(a, poly({{2, y}, {far, y - wide}, {far * .7, y - in}, {far * 1.15, y}, {far * .7, y + in}, {far, y + wide}}), r);
    return a.outline(r.lo).mark("pivot", 2, 12);
}
static Art side_hoop(double x, double high, Ramp r) {
    Art a(18, 27);
    const double wide = high * .4, top = 13.5 - high / 2;
    // The inner oval is 3 narrower and 4 lower, so high has to stay above 7.5 or its width turns
    // negative.
    a.fill(oval(x, top, wide, high, 2) - oval(x + 1.5, top + 2, wide - 3, high - 4, 2), 'W');
    return a.outline(r.mid).mark("pivot", 2, 13);
}
static std::vector<Art> powder(Ramp r) {
    std::vector<Art> frames = {cone(20, 9, r)};
    for (double t : {1, 2, 3}) {
        // With each step the lumps move 5 pixels away from the muzzle and get smaller. The first
        // puff still has the colours of the ramp, the later ones are grey.
        const std::vector<Lump> lumps = {{4 + t * 5, 16, 15 - t * 3}, {10 + t * 5, 11 - t, 11 - t * 2}, {11 + t * 5, 20 + t, 10 - t * 2}};
        frames.push_back(billow(32, lumps, t < 2 ? std::string{r.lo, r.mid, r.hi, 'W'} : "4567").mark("pivot", 2, 16));
    }
    return frames;
}

// Where they land.
static Art glint(double down, double up, Ramp r) {
    Art a(27, 27);
    // Two slivers cross at the middle. A far of 0 leaves the second without length, so the glint
    // begins as a single stroke and the other follows.
    for (auto [turn, far] : {std::pair{.6, down}, {-.7, up}}) a.fill(Way{turn, 13}.shape({{-far, 0}, {0, -2}, {far, 0}, {0, 2}}), 'W');
    return a.outline(r.mid).centre();
}
static Art chips(double t) {
    Art a(22, 22);
    for (int k = 0; k < 6; ++k) {
        const Way to{(k + chance(k)) * circle / 6, 11};
        a.part(to.disc(9 * std::sqrt(t) * (.6 + .4 * chance(k + 2)), 0, 4.6 - 3 * t), pale);
    }
    return a.centre();
}

// What lies about for a while. Any piece may follow any other; lightning and beams are 16 long and joined in the middle.
static std::vector<Art> smoke() {
    std::vector<Art> frames;
    for (double t : {.2, .4, .6, .8, 1.}) frames.push_back(billow(26, burst(26, t, .2), t < 1 ? "4567" : "45"));
    return frames;
}
static std::vector<Art> gas(Ramp r) {
    // The middle tone stands twice to make its band broader, from three quarters of a lump's width
    // down to a quarter.
    const std::string tones{r.lo, r.mid, r.mid, r.hi};
    return {billow(28, {{9, 16, 14}, {18, 12, 17}, {20, 19, 11}}, tones), billow(28, {{10, 11, 16}, {19, 17, 15}}, tones),
            billow(28, {{8, 14, 11}, {15, 11, 13}, {20, 16, 14}, {12, 19, 10}}, tones), billow(20, {{8, 10, 12}, {13, 11, 10}}, tones)};
}
static Art beam_splash(int beat, Ramp r) { return star(13, 9, r, beat * .35); }

// What rises around somebody who is healed, or has learned something.
static std::vector<Art> uplift(const std::string& sign, Ramp r) {
    std::vector<Art> frames;
    // Seven frames, from 0 to 6/7. The limit is .9 and not 1, so that rounding in the sum cannot
    // add an eighth.
    for (double t = 0; t < .9; t += 1 / 7.) {
        Art a(37, 50);
        const double wide = 13 + 22 * std::sqrt(t), foot = 42 - std::max(0., t - .3) * 50;
        const Shape ring = oval(18.5 - wide / 2, 42 - wide * .2, wide, wide * .4, 2);
        // Only the rim of the ring keeps its colour. The rays come later, because filling the
        // inside would wipe them out.
        if (t < .8) a.fill(ring, t < .2 ? 'W' : t < .5 ? r.hi : r.mid).fill(inner(ring), '.');
        for (int k = 0; k < 5; ++k) {
            const double high = (10 + 20 * chance(k)) * std::sin(std::numbers::pi * std::min(1., t + .1)),
                         age = t * 1.5 - chance(k + 4) * .5;
            // Four pieces on top of each other make a ray, from the dark tone at the top to white
            // at the foot.
            for (int part = 0; char c : {r.lo, r.mid, r.hi, 'W'}) a.fill(box(2 + k * 8, foot - high + part++ * high / 4, 1, high / 4), c);
            if (k < 4 && age > 0 && age < 1) a.put(4 + k * 8, 40 - age * 38, sign);
        }
        frames.push_back(a.mark("pivot", 18, 45));
    }
    return frames;
}

// Of lightning from one to another: it goes on where it ends.
static Art zigzag() {
    Art a(32, 10);
    // First and last are equal, so the end of one piece meets the start of the next. Column 31
    // gives 4.84, so bend + 1 stays within the six values.
    constexpr double bends[] = {5, 2, 7, 3.5, 8, 5};
    for (const auto& [thick, ink] : {std::pair{3., gold.hi}, {1., 'W'}})
        for (int x = 0; x < 32; ++x) {
            const double at = x / 32. * 5;
            const int bend = int(at);
            a.fill(box(x, std::lerp(bends[bend], bends[bend + 1], at - bend) - thick / 2, 1, thick), ink);
        }
    return a;
}

SPRITES {
    shot("arrow", cyan, red, arrow, 23);
    shot("knife", cyan, no_foe, knife, 23);
    shot("laser", cyan, no_foe, laser, 27);
    shot("shard", blue, pink, shard, 23);
    shot("wave", cyan, pink, wave, 29);
    shot("rocket", cyan, ember, rocket, 29);
    shot("comet", blue, ember, comet, 31);
    both("shot_needle", green, pink, [](Ramp r) { return streak(13, 4, r); });
    both("shot_slug", cyan, no_foe, [](Ramp r) { return streak(5, 9, r); });
    shot("boomerang", cyan, ember, boomerang, 23, 8);
    shot("bottle", green, pink, bottle, 23, 8);
    shot("swirl", violet, pink, swirl, 21, 8);
    shot("star", blue, gold, five_points, 23, 4, circle / 5);
    shot("saw", cyan, no_foe, saw, 23, 4, circle / 8);
    flicker("shot_pearl", cyan, red, pearl);
    flicker("shot_ball", cyan, ember, ball);
    flicker("shot_globe", blue, red, globe);
    flicker("shot_hoop", cyan, pink, hoop);
    flicker("shot_bubble", cyan, pink, bubble);
    flicker("shot_bomb", cyan, no_foe, bomb);
    flicker("shot_wisp", cyan, ember, wisp);
    flicker("shot_note", cyan, pink, note);

    slash("small", 14);
    slash("middle", 21);
    slash("large", 30);
    for (auto [element, r] : {std::pair{"fire", violet}, {"ice", Ramp("qrC")}, {"poison", green}, {"lightning", Ramp("tiW")}})
        add(std::string("strike_slash_") + element, swing(23, r));
    both("strike_thrust", cyan, red, thrust);
    both("strike_claws", cyan, red, claws);

    blast("fire", fire_blast, ember, .7);
    blast("ice", ice_blast, blue);
    blast("poison", poison_blast, green);
    blast("shock", shock_blast, gold);
    add("spark_blade", glint(7, 0, blue), glint(13, 6, blue), glint(9, 13, blue), fading(glint(4, 8, blue), blue));
    add("thunder", zigzag());
    add("thunder_end", star(11, 6, gold).centre());
    add("spark_stone", chips(.1), chips(.4), chips(.7), chips(1));

    both("flash_star", cyan, red, [](Ramp r) { return std::vector{star(6, 5, r), star(9, 5, r, .3), star(8, 5, r, .6, 4)}; });
    both("flash_cone", cyan, no_foe, [](Ramp r) { return std::vector{cone(16, 8, r), cone(24, 11, r), fading(cone(22, 6, r), r)}; });
    both("flash_hoop", cyan, no_foe, [](Ramp r) { return std::vector{side_hoop(0, 9, r), side_hoop(3, 17, r), side_hoop(7, 24, r)}; });
    both("flash_powder", cyan, no_foe, powder);

    add("effect_smoke", smoke());
    both("effect_gas", green, pink, gas);
    flicker("effect_beam_splash", cyan, no_foe, beam_splash);
    add("effect_level_up", uplift("  i/ iWi/iW Wi/i   i", gold));
    add("effect_heal", uplift(" l /lWl/ l ", green));

    status("shock", "hiW", "    ####/   ####/  ####/ #######/   ####/  ####/  ##/ ##");
    status("curse", violet, "  ####/ ######/########/########/ ######/  ####", 3, 2, "WWWW/W00W/W00W/WWWW");
    status("slow", gold, "########/ ######/  ####/   ##/   ##/  ####/ ######/########", 2, 2, " rrrr/  rr///  rr/ rrrr");
    status("shield", steel, "########/########/########/########/########/ ######/  ####/   ##", 2, 2, "  qq/  qq/qqqqqq/  qq/  qq");
    status("haste", "noW", "##  ##/ ##  ##/  ##  ##/   ##  #/  ##  ##/ ##  ##/##  ##");
}

}  // namespace art
