// Shots with a shape of their own: arrowheads, thrown things, creatures, signs.
#include "pack/art/shots/shot_parts.h"

namespace art {
namespace {

using Pointing = std::function<void(Art& a, const Way& to, Ramp r)>;

// Hands `both` a function of the ramp, so that one drawing serves the cool and the warm version
// with the same size and number of directions.
void ways_of_both(const std::string& name, Ramp cool, Ramp warm, const Pointing& draw, int size, int count = 16) {
    both(name, cool, warm, [&](Ramp r) { return ways(draw, r, size, count); });
}
// Calls through a plain function pointer, so whatever is drawn in beats has to take a beat and a
// ramp, even if it ignores one of them. The frames come in the order of the beats, starting at 0.
std::vector<Art> beats(Art (*draw)(int beat, Ramp r), Ramp r, int count = 2) {
    std::vector<Art> frames;
    for (int beat = 0; beat < count; ++beat) frames.push_back(draw(beat, r));
    return frames;
}

// Arrows differ in their heads.
void shaft(Art& a, const Way& to, Ramp r, int tail = -9) {
    // The shaft ends at 5 and is drawn before the head, which then hides its blunt end.
    a.fill(to.line(tail + 1, 0, 5, 0), r.hi);
    // Two pairs of feathers, each running forward from the side to the shaft. They move along with
    // `tail`, so a longer arrow needs no feathers of its own.
    for (int x : {tail, tail + 2})
        for (int side : {-2, 2}) a.fill(to.line(x, side, x + 3, 0), r.mid);
}
void flaming_arrow(Art& a, const Way& to, Ramp r) {
    shaft(a, to, r);
    // Two licks of flame trail back on either side of the fireball and are joined with it before
    // shading, so no seams show.
    shine(a, to.disc(6, 0, 8) | to.shape({{-2, -4.5}, {6, -4}, {6, 0}}) | to.shape({{0, 4.5}, {6, 4}, {6, 0}}), r);
}
void crystal_arrow(Art& a, const Way& to, Ramp r) {
    shaft(a, to, r);
    // The barbs go under the shaded point, which covers their inner ends.
    a.fill(to.shape({{0, -5.5}, {5, -1}, {2, 0}}) | to.shape({{0, 5.5}, {5, 1}, {2, 0}}), r.hi);
    shine(a, to.shape({{1, 0}, {5, -3.5}, {11.5, 0}, {5, 3.5}}), r);
}
void bomb_arrow(Art& a, const Way& to, Ramp r) {
    shaft(a, to, r);
    a.fill(to.disc(6, 0, 9), r.mid).fill(to.disc(5, -1, 4), r.hi).fill(to.bar(9, 3, 2) | to.disc(5, -1.5, 2), 'W');
}
void long_arrow(Art& a, const Way& to, Ramp r) {
    // The tail is moved back to -13 and the tip lies at 14, so this one needs a wider canvas than
    // the other arrows.
    shaft(a, to, r, -13);
    a.fill(to.bar(-8, 14, 2), r.hi).fill(to.shape({{3, -2.5}, {14, 0}, {3, 2.5}}), 'W');
}
void leaf_arrow(Art& a, const Way& to, Ramp r) {
    shaft(a, to, r);
    a.fill(to.shape({{0, 0}, {3, -3.8}, {7, -3}, {11, 0}, {7, 3}, {3, 3.8}}), r.hi).fill(to.line(1, 0, 10, 0), 'W');
}
void fang_arrow(Art& a, const Way& to, Ramp r) {
    shaft(a, to, r);
    // One fang, mirrored by the sign of its y; the gap between the two stays open in front of the
    // shaft.
    for (double side : {-1, 1}) a.fill(to.shape({{2, 0}, {3, side * 4.5}, {11, side * 2}, {6, side * 1.2}}), 'W');
}
void star_arrow(Art& a, const Way& to, Ramp r) {
    shaft(a, to, r);
    shine(a, to.shape({{0, 0}, {4, -2}, {6, -6.5}, {8, -2}, {12, 0}, {8, 2}, {6, 6.5}, {4, 2}}), r);
}

// What is launched.
void exhaust(Art& a, const Way& to, Ramp r, double from, double wide) {
    // `from` is where the hull ends. The flame reaches 7 behind it and its white core 4. Exhaust
    // is drawn before the hull, which covers the flat front of the flame.
    a.fill(to.shape({{from - 7, 0}, {from, -wide}, {from, wide}}), r.hi)
        .fill(to.shape({{from - 4, 0}, {from, -wide / 2}, {from, wide / 2}}), 'W');
}
void missile(Art& a, const Way& to, Ramp r) {
    exhaust(a, to, r, -4, 2);
    a.fill(to.shape({{-5.5, -4.5}, {0, 0}, {-5.5, 4.5}}), r.mid).fill(to.bar(-4, 9, 3.5), 'C');
    a.fill(to.shape({{4, -2}, {10, 0}, {4, 2}}), r.hi);
}
void cluster_rocket(Art& a, const Way& to, Ramp r) {
    exhaust(a, to, r, -5, 3);
    // The stick runs along one side at y = 4, and the hull of 7 across covers the inner part of
    // it, so it shows mostly behind the rocket.
    a.fill(to.line(-13, 4, 0, 4), 'B').fill(to.bar(-5, 10, 7), r.mid).fill(to.bar(-3, 2, 7) | to.bar(1, 2, 7), 'W');
    a.fill(to.shape({{4, -6}, {12.5, 0}, {4, 6}}), r.hi);
}
void fat_rocket(Art& a, const Way& to, Ramp r) {
    exhaust(a, to, r, -8, 3);
    // Two discs four apart make the long round hull, and the three discs in the next fills sit on
    // its front one.
    a.fill(to.shape({{-10, -6.5}, {-3, -2}, {-3, 2}, {-10, 6.5}}), r.mid).fill(to.disc(1, 0, 13) | to.disc(5, 0, 13), 'B');
    a.fill(to.disc(4, 0, 9), r.mid).fill(to.disc(4, 0, 6), r.hi).fill(to.disc(4, 0, 3), 'W');
}
void burrowing_shell(Art& a, const Way& to, Ramp r) {
    a.fill(to.shape({{-8, -4.5}, {0, -4.5}, {11, 0}, {0, 4.5}, {-8, 4.5}}), r.mid);
    // Slanted bands over the hull look like the thread of a drill. They must come after the body
    // and before the bright tip.
    for (int x : {-7, -3, 1}) a.fill(to.shape({{x, -4}, {x + 2, -4}, {x + 4, 3}, {x + 2, 4}}), r.hi);
    a.fill(to.shape({{6, -2}, {11, 0}, {6, 2}}), 'W');
}
void thorn(Art& a, const Way& to, Ramp r) {
    // Two hooks, one on each side and at different places along the stem, so the thorn looks grown
    // and not made.
    for (auto [x, side] : {std::pair{-5., 1.}, {-1., -1.}}) a.fill(to.shape({{x, 0}, {x - 2, side * 6}, {x + 4, 0}}), r.mid);
    shine(a, to.shape({{-9, 0}, {-4, -3}, {11, 0}, {-4, 3}}), r);
}
void seed_pod(Art& a, const Way& to, Ramp r) {
    a.fill(to.shape({{-11, 0}, {-6, -4.5}, {5, -4.5}, {11, 0}, {5, 4.5}, {-6, 4.5}}), r.mid);
    for (int x : {-5, 0, 5}) a.fill(to.disc(x, 0, 5), r.hi).fill(to.disc(x, 0, 3), 'W');
}
void dart(Art& a, const Way& to, Ramp r) {
    // The point at -4 draws the back edge inwards and gives the dart its swept wings.
    shine(a, to.shape({{-8, -6}, {10, 0}, {-8, 6}, {-4, 0}}), r);
    a.fill(to.disc(0, 0, 3), r.lo);
}
void chevrons(Art& a, const Way& to, Ramp r) {
    // The tones go from dim at the back to white at the front, so the row of three reads as a
    // direction. They are 5 apart and each is 3 thick, which leaves gaps.
    for (auto [x, tone] : {std::pair{-8., r.mid}, {-3., r.hi}, {2., 'W'}})
        a.fill(to.shape({{x, -4.5}, {x + 3, -4.5}, {x + 7, 0}, {x + 3, 4.5}, {x, 4.5}, {x + 4, 0}}), tone);
}
void beetle(Art& a, const Way& to, Ramp r) {
    for (int side : {-1, 1}) {
        // Legs start on the axis and fan out: the feet of -4, -1 and 2 stand at -5.4, -.6 and 4.2.
        // The body is filled afterwards and hides where they start.
        for (int x : {-4, -1, 2}) a.fill(to.line(x, 0, x * 1.6 + 1, side * 7), r.hi);
        a.fill(to.line(5, side, 9, side * 3), 'W');
    }
    a.fill(to.disc(4, 0, 5), r.hi).fill(to.disc(-2, 0, 10), r.mid).fill(to.disc(-2.5, 0, 7), r.hi).fill(to.disc(-4, 0, 4), 'W');
    a.fill(to.line(-2, 0, 2, 0), r.lo);
}

// What tumbles.
void grenade(Art& a, const Way& to, Ramp r) {
    // The cap and the spark at its end come first, so that the round body overlaps the cap.
    a.fill(to.bar(3, 4, 4), 'B').fill(to.disc(8, 0, 3.5), 'W').fill(to.disc(-1, 0, 11), r.mid).fill(to.disc(-1, 0, 7), r.hi);
    a.fill(to.line(-1, -5, -1, 5), r.mid).fill(to.disc(-3, -1, 3), 'W');
}
void stick_charge(Art& a, const Way& to, Ramp r) {
    a.fill(to.bar(-6, 11, 6), r.mid).fill(to.bar(-6, 11, 2), r.hi).fill(to.bar(-2, 2, 6), 'W');
    // The burning front and the spark at the rear are outside the bars, so their order among the
    // fills hardly matters.
    a.fill(to.shape({{5, -2}, {11, 0}, {5, 2}}), 'C').fill(to.disc(-8, 0, 3.5), 'i');
}
void oil_flask(Art& a, const Way& to, Ramp r) {
    a.fill(to.bar(-8, 9, 7) | to.bar(0, 5, 3), r.mid).fill(to.bar(-7, 7, 3), r.hi);
    // The flame leans to one side, so the flask shows which way up it is as it turns.
    shine(a, to.disc(7, 0, 6) | to.shape({{5, -2}, {9, -6}, {10, 0}}), r);
}
void frost_flask(Art& a, const Way& to, Ramp r) {
    a.fill(to.bar(2, 5, 3), r.hi).fill(to.bar(7, 2.5, 5), 'C');
    shine(a, to.shape({{-7, -6.5}, {4, -1}, {4, 1}, {-7, 6.5}}), r);
}
void twin_flask(Art& a, const Way& to, Ramp r) {
    // One half is green whatever the ramp is; the ramp colours the other half alone.
    a.fill(to.disc(-4, 0, 10), green.mid).fill(to.disc(-5, -1, 5), green.hi).fill(to.disc(4, 0, 8), r.mid).fill(to.disc(3.5, -.5, 4), r.hi);
    a.fill(to.bar(8, 2.5, 3) | to.disc(-5, -2, 2), 'W');
}
void pumpkin(Art& a, const Way& to, Ramp r) {
    // Two discs set apart across the axis give the ribs their bulge, and two closer ones along it
    // the lit part.
    a.fill(to.bar(6, 4, 3), 'W').fill(to.disc(0, -3, 12) | to.disc(0, 3, 12), r.mid).fill(to.disc(-1.5, 0, 9) | to.disc(1.5, 0, 9), r.hi);
    a.fill(to.disc(2, -3, 3) | to.disc(2, 3, 3) | to.bar(-4, 2, 8), r.lo);
}
// The corners lie 9 from the middle at a third of a turn from each other, since 7.8 is about 9
// times the sine of 120 degrees. So it spins about its centre without wobbling.
void prism(Art& a, const Way& to, Ramp r) { shine(a, to.shape({{9, 0}, {-4.5, -7.8}, {-4.5, 7.8}}), r); }
void pinwheel(Art& a, const Way& to, Ramp r) {
    for (int k = 0; k < 4; ++k) {
        // Four like blades look the same after a quarter turn. Dividing the turn by four spreads
        // the eight pictures over just that quarter, 11.25 degrees a step; undivided, many of them
        // would be equal.
        const Way blade{to.turn / 4 + k * circle / 4, to.middle};
        a.fill(blade.shape({{0, 0}, {10, 0}, {5, 6}}), r.mid).fill(blade.shape({{0, 0}, {9, 0}, {4, 3}}), r.hi);
    }
    a.fill(to.disc(0, 0, 6), 'W');
}
void blossom(Art& a, const Way& to, Ramp r) {
    for (int k = 0; k < 6; ++k) {
        // The same for six petals: a sixth of a turn is shared among eight pictures, 7.5 degrees a
        // step.
        const Way petal{to.turn / 6 + k * circle / 6, to.middle};
        a.fill(petal.disc(6.5, 0, 7), r.mid).fill(petal.disc(6, 0, 4), r.hi);
    }
    a.fill(to.disc(0, 0, 8), r.hi).fill(to.disc(0, 0, 5), 'W');
}

// What looks the same from everywhere.
Art heart(int size, Ramp r) {
    Art a(size + 4, size + 4);
    // A lobe is a little more than half of the width, so the two overlap in the middle. At size 13
    // each is 7.28 wide, the left one ends at 9.28 and the right one begins at 7.72.
    const double lobe = size * .56, s = size;
    shine(a,
          oval(2, 2, lobe, lobe, 2) | oval(2 + s - lobe, 2, lobe, lobe, 2) |
              poly({{2.3, 2 + s * .4}, {1.7 + s, 2 + s * .4}, {2 + s / 2, 2 + s}}),
          r);
    return a.outline(r.lo).centre();
}
Art egg(int beat, Ramp r) {
    Art a(15, 18);
    // The upper oval sinks by one pixel in the second beat while the round base stays, so the egg
    // seems to squash.
    a.ball(oval(2, 5, 11, 11, 2) | oval(3.5, 1 + beat, 8, 12, 2), {r.mid, r.hi, 'W'});
    a.put(4, 8, {r.mid, ' ', r.mid, ' ', ' ', r.mid}).put(5, 9, {r.mid, ' ', r.mid, r.mid, ' ', r.mid}).put(5, 13, {r.mid});
    // Two outlines, the middle tone inside and the dark one around it; the canvas has to leave
    // room for both.
    return a.outline(r.mid).outline(r.lo).centre();
}
Art cracked_orb(int beat, Ramp r) {
    Art a(19, 19);
    // Three balls a third of a turn apart, the first at the top. They move .7 outwards in the
    // second beat, which opens the cracks between them.
    for (int k = 0; k < 3; ++k) shine(a, Way{k * circle / 3 - circle / 4, 9}.disc(3.6 + beat * .7, 0, 8), r);
    return a.outline(r.lo).centre();
}
Art plasma(int beat, Ramp r) {
    Art a(27, 27);
    for (int k = 0; k < 5; ++k) {
        // Three beats add up to a fifth of a turn, and there are five sparks, so the frame after
        // the last would be the first again.
        const Way out{(k + beat / 3.) * circle / 5, 13};
        a.fill(out.line(5, 0, 9, 2.5) | out.line(9, 2.5, 12, -1), r.hi);
    }
    const Way middle{0, 13};
    return a.fill(middle.disc(0, 0, 14), r.mid)
        .fill(middle.disc(0, 0, 11), r.hi)
        .fill(middle.disc(0, 0, 7 + beat % 2), 'W')
        .outline(r.lo)
        .centre();
}
Art coil(int beat, Ramp r) {
    Art a(23, 23);
    // A sixth of a turn each beat. The ring looks the same after half a turn, which three beats
    // make up.
    const Way tilt{beat * circle / 6, 11};
    a.fill(tilt.shape({{-10, 0}, {-5, -4.5}, {5, -4.5}, {10, 0}, {5, 4.5}, {-5, 4.5}}) -
               tilt.shape({{-8, 0}, {-4, -3}, {4, -3}, {8, 0}, {4, 3}, {-4, 3}}),
           r.hi);
    return a.fill(tilt.disc(0, 0, 8), r.mid).fill(tilt.disc(0, 0, 5) | tilt.disc(9, 0, 3), 'W').outline(r.lo).centre();
}
Art black_hole(int beat, Ramp r) {
    Art a(33, 33);
    const Shape arms{[=](int x, int y) {
        const double far = std::hypot(x - 16, y - 16), turn = std::atan2(y - 16, x - 16);
        // The limit rises with the distance. Nearer than 6.5 it is below -1 and the disc is full,
        // at 11 the arms take half of the circle, and towards 15 they run out in points. Three
        // beats make one whole wave, so the loop closes.
        return far < 15 && std::sin(turn * 3 + far * .5 + beat * circle / 3) > (far - 11) / 4.5;
    }};
    const Way middle{0, 16};
    // The black disc over a white one leaves a bright rim of 1.5 around the hole.
    a.fill(arms, r.mid).fill(arms & middle.disc(0, 0, 21), r.hi).fill(middle.disc(0, 0, 15), 'W').fill(middle.disc(0, 0, 12), '0');
    return a.outline(r.lo).centre();
}
Art rune_stone(int beat, Ramp r) {
    Art a(17, 19);
    a.part(poly({{8.5, 1}, {15, 6}, {13, 17}, {4, 17}, {2, 6}}), r);
    // The same sign is written in both beats, white in the second, so the stone itself holds still
    // while its rune flashes.
    return a.put(6, 6, beat ? "  W/ W W/W   W/W W W/ W W/  W" : "  i/ i i/i   i/i i i/ i i/  i").outline('W').centre();
}
Art gem_bolt(int beat, Ramp r) {
    Art a(17, 17);
    // Moves in by one pixel on every side in the second beat, from 15 to 13 across, and so keeps
    // its middle.
    return shine(a, oval(1 + beat, 1 + beat, 15 - 2 * beat, 15 - 2 * beat, 1), r).outline(r.lo).centre();
}
Art blood_drop(int beat, Ramp r) {
    Art a(15, 19);
    // The tip sways by one pixel while the round part stays where it is.
    a.ball(oval(2, 7, 11, 10, 2) | poly({{3, 10}, {7.5 + beat, 1}, {12, 10}}), r);
    return a.put(4, 10, "W/W").outline('W').centre();
}
Art paint_drop(int beat, Ramp) {  // white, for it is tinted
    Art a(15, 15);
    // Turns the blot by half a radian, so the two small splashes move around the big one.
    const Way to{beat * .5, 7};
    return a.fill(to.disc(0, 0, 9) | to.disc(4, 2, 4) | to.disc(-3, -4, 3), 'W').outline('8').centre();
}
// Rim, skin and gleam are separate sprites on canvases of 11 by 11, so they cover each other
// exactly when laid at one place. The filled skin is white, the rim is not.
Art soap(bool filled) {
    Art a(11, 11);
    return filled ? a.fill(oval(1, 1, 9, 9, 2), 'W').centre() : a.fill(oval(1, 1, 9, 9, 2) - oval(2, 2, 7, 7, 2), 'C').centre();
}
Art soap_gleam() { return Art(11, 11).fill(oval(0, 0, 11, 11, 2) - oval(1, 1, 9, 9, 2), 'o').put(3, 3, "WW/W").centre(); }

Art bat(int beat, Ramp r) {
    Art a(23, 16);
    // Heights of the wing's tip and wrist in the four beats of a stroke; beat is an index and must
    // be 0 to 3. The tip is at 6 both on the way down and on the way up, and the wrist tells the
    // two apart.
    const double tip = std::array{1., 6., 12., 6.}[beat], wrist = std::array{2., 3., 6., 4.}[beat];
    // The lower edge follows the tip at a half and a quarter of its height, so the whole wing
    // bends and not the tip alone.
    const Shape wing = poly({{10, 6}, {5, wrist}, {.5, tip}, {3.5, tip / 2 + 6.5}, {6, tip / 4 + 7}, {8, 11}, {10, 10}});
    a.part(wing | mirror(wing, 23), r, 1, 1);
    a.ball(oval(8, 5, 7, 8, 2) | rows(8, 3, "#     #/##   ##/##   ##"), {r.lo, r.lo, r.mid});
    return a.put(9, 7, "oo oo").put(10, 10, "W W").outline(r.hi).centre();
}

void digits() {
    static const char* const faces[] = {"###/# #/# #/# #/###", " # /## / # / # /###", "###/  #/###/#  /###", "###/  #/ ##/  #/###",
                                        "# #/# #/###/  #/  #", "###/#  /###/  #/###", "###/#  /###/# #/###", "###/  #/ # / # / # ",
                                        "###/# #/###/# #/###", "###/# #/###/  #/###"};
    for (int digit = 0; digit < 10; ++digit) {
        const Shape small = rows(0, 0, faces[digit]);
        // Makes two by two pixels of each one. The test for 2 is needed because division rounds
        // towards zero: (1 - 2) / 2 is 0 and would repeat the first column. A face of 3 by 5
        // becomes 6 by 10, and the margin of 2 holds both outlines.
        const Shape doubled{[=](int x, int y) { return x >= 2 && y >= 2 && small.has((x - 2) / 2, (y - 2) / 2); }};
        add("shot_digit_" + std::to_string(digit), Art(10, 14).fill(doubled, 'W').outline(cyan.mid).outline(cyan.lo).centre());
    }
}

// Lies on the floor. Its fuse sparks; the third frame is its warning.
Art keg_bomb(int beat, Ramp r) {
    Art a(20, 24);
    const int swell = beat == 2;
    // The warning frame grows by one to the left, right and top. The bottom stays at 23 in both
    // cases, for the keg stands on the floor.
    a.ball(oval(2 - swell, 8 - swell, 15 + 2 * swell, 15 + swell, 2), swell ? Ramp{r.mid, r.hi, 'W'} : Ramp{'1', '2', '5'});
    // The bands are cut to what is drawn already, so they follow the keg's round sides, swollen or
    // not.
    a.fill(a.drawn() & box(0, 15, 20, 3), r.mid).fill(a.drawn() & box(0, 15, 11, 1), r.hi).put(5, 11, "88/8");
    a.part(box(7, 5, 5, 4), gold, 1, 1).put(10, 3, " FF/F").outline();
    // The spark is put on after the outline, as light should have no dark edge.
    return a.put(12, 0, beat == 1 ? "i i/ W /i i" : " i/iWi/ i");
}

// Four units from where it strikes to where it comes from.
Art bolt(int kind, Ramp r) {
    Art a(21, 64);
    Shape core = box(0, 0, 0, 0);
    const Way flat{0, 0};
    // Both ends are held at 9.5, so the bolt strikes in the middle and leaves in the middle.
    // Between them it swings to the right for odd k and to the left for even k, by 1.5 and a share
    // of 4.5 more. `kind` changes the swings.
    const auto bend = [=](int k) { return k == 0 || k == 8 ? 9.5 : 9.5 + (k % 2 ? 1 : -1) * (1.5 + 4.5 * chance(k * 3 + kind * 7)); };
    for (int k = 0; k < 8; ++k) {
        // A piece ends at k * 8 + 7.5, which is where the next begins, so the bolt has no gaps.
        const Shape piece = flat.line(bend(k), k * 8 - .5, bend(k + 1), k * 8 + 7.5);
        // Paints the core so far together with the new piece and takes the result back as a shape.
        // Sliding the piece by one makes the bolt two pixels wide.
        core = Art(21, 64).fill(core | piece | slide(piece, 1, 0), 'W').drawn();
        // Side branches leave at every third bend and go to the side the bolt is on. Kind 0 has
        // them at 0, 3 and 6, kind 2 at 2 and 5.
        if (k % 3 == kind % 3) a.fill(flat.line(bend(k), k * 8, bend(k) < 9.5 ? 1 : 18, k * 8 + 9), r.hi);
    }
    return a.fill(grow(core), r.hi).fill(core, 'W').outline(r.mid);
}

// A shaft of light from above, which narrows and lifts off.
Art pillar(double t, Ramp r) {
    Art a(41, 84);
    // The shaft is 6.4 to either side at first, 9 near t = .35, and about 2.8 at .9. Its foot
    // lifts slowly, then fast, from 74 to about 42, while the ring on the floor spreads.
    const double half = 9 * std::sin(std::numbers::pi * (.25 + .72 * t)), foot = 74 - t * t * 40, wide = 16 + 24 * std::sqrt(t);
    const Shape ring = oval(20.5 - wide / 2, 74 - wide * .2, wide, wide * .4, 2);
    a.fill(ring - inner(inner(ring)), t < .5 ? r.hi : r.mid);
    shine(a, poly({{20.5, 0}, {20.5 + half, 30}, {20.5 + half, foot}, {20.5, foot + 3}, {20.5 - half, foot}, {20.5 - half, 30}}), r);
    return a.mark("pivot", 20, 74);
}

Art link(Ramp r) {
    Art a(16, 9);
    const Shape ring = oval(1, 1, 10, 7, 3);
    // The bars at both sides reach the edges of the canvas, so links laid end to end join up. The
    // pivot is at the left end, from which a chain is laid out.
    return a.fill(ring - inner(inner(ring)), r.hi)
        .fill(box(9, 3, 7, 3) | box(0, 3, 3, 3), r.mid)
        .put(3, 1, "WWWW")
        .put(10, 4, "WWWWW")
        .mark("pivot", 0, 4);
}
Art current(Ramp r) {
    Art a(16, 9);
    for (int x = 0; x < 16; ++x) {
        // One full wave over the 16 pixels of the width, so a piece runs on into the next without
        // a step. The two strands mirror each other around y = 4 and cross at its start and
        // middle.
        const double rise = std::sin(x * circle / 16) * 3;
        a.fill(box(x, 4 - rise, 1, 1), r.hi).fill(box(x, 4 + rise, 1, 1), 'W');
    }
    return a.centre();
}

}  // namespace

// The last number is the canvas, or the number of directions if two are given. The canvas must
// hold the furthest point in any direction: the long arrow reaches 14 from its middle and has 31,
// which is 15 to each side. Raise it when a drawing grows.
SPRITES {
    add("shot_arrow_fire", ways(flaming_arrow, cyan, 25));
    add("shot_arrow_ice", ways(crystal_arrow, blue, 27));
    add("shot_arrow_blast", ways(bomb_arrow, cyan, 27));
    add("shot_arrow_long", ways(long_arrow, cyan, 31));
    add("shot_arrow_leaf", ways(leaf_arrow, green, 25));
    add("shot_arrow_fang", ways(fang_arrow, green, 27));
    add("shot_arrow_star", ways(star_arrow, violet, 27));

    add("shot_missile", ways(missile, cyan, 25));
    add("shot_cluster", ways(cluster_rocket, violet, 29));
    add("shot_fat_rocket", ways(fat_rocket, green, 33));
    add("shot_burrower", ways(burrowing_shell, blue, 25));
    add("shot_thorn", ways(thorn, green, 25));
    add("shot_pod", ways(seed_pod, green, 25));
    add("foe_shot_dart", ways(dart, red, 25));
    add("shot_chevrons", ways(chevrons, cyan, 23));
    add("shot_beetle", ways(beetle, cyan, 23));

    ways_of_both("shot_grenade", cyan, ember, grenade, 23, 8);
    add("shot_charge", ways(stick_charge, cyan, 25, 8));
    ways_of_both("shot_oil_flask", blue, ember, oil_flask, 25, 8);
    add("shot_frost_flask", ways(frost_flask, blue, 23, 8));
    add("shot_twin_flask", ways(twin_flask, blue, 25, 8));
    add("shot_pumpkin", ways(pumpkin, green, 23, 8));
    add("shot_prism", ways(prism, violet, 23, 8));
    add("shot_prism_blue", ways(prism, blue, 23, 8));
    add("shot_prism_green", ways(prism, green, 23, 8));
    add("foe_shot_pinwheel", ways(pinwheel, ember, 25, 8));
    add("foe_shot_blossom", ways(blossom, pink, 25, 8));

    add("shot_heart", heart(13, violet), heart(11, violet));
    add("shot_heart_small", heart(9, violet), heart(7, violet));
    add("foe_shot_egg", beats(egg, ember));
    add("foe_shot_cracked", beats(cracked_orb, red));
    add("shot_plasma", beats(plasma, blue, 3));
    add("shot_coil", beats(coil, cyan, 3));
    add("shot_black_hole", beats(black_hole, violet, 3));
    add("shot_rune_stone", beats(rune_stone, violet));
    both("shot_gem", violet, gold, [](Ramp r) { return beats(gem_bolt, r); });
    add("shot_blood", beats(blood_drop, violet));
    add("shot_paint", beats(paint_drop, pale));
    add("shot_soap", soap(false));
    add("shot_soap_skin", soap(true));
    add("shot_soap_gleam", soap_gleam());
    add("shot_bat", beats(bat, violet, 4));
    digits();

    both("floor_bomb", cyan, ember, [](Ramp r) { return beats(keg_bomb, r); });
    both("floor_bomb_warns", cyan, ember, [](Ramp r) { return std::vector{keg_bomb(2, r), keg_bomb(1, r)}; });
    add("sky_bolt", bolt(0, blue), bolt(1, blue), bolt(2, blue));
    add("sky_pillar", pillar(0, cyan), pillar(.2, cyan), pillar(.45, cyan), pillar(.7, cyan), pillar(.9, cyan));
    add("chain_link", link(cyan));
    add("chain_current", current(cyan));
}

}  // namespace art
