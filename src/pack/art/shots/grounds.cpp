// What lies on the floor for a while: gas, fire, frost and circles of light, and what rises from them. Their rim shows how far
// they reach; inside they stay thin, so that shots above them can be read.
#include "pack/art/shots/shot_parts.h"

namespace art {
namespace {

// Paints round patches on the floor and the small things that rise from them. A ground begins as a
// stain with a wavy rim, gets its bubbles, flames or eyes strewn over it, and comes in two beats
// that are shown in turn. Nothing is kept between calls: whatever moves is worked out from the
// beat and the number of the thing strewn. The patches share one canvas size and its middle pixel,
// and anything that measures from the middle relies on both.
constexpr int across = 97;  // three units to every side
constexpr Way middle{0, across / 2};

// The halving is done in whole numbers: 97 / 2 is 48, the exact middle of the pixels 0 to 96.
double from_middle(int x, int y) { return std::hypot(x - across / 2, y - across / 2); }

// A pool whose edge swells `lobes` times around; with `sharp` its lobes are points.
Shape pool(double radius, int lobes, double depth, double turn, bool sharp) {
    return {[=](int x, int y) {
        // The wave touches zero `lobes` times a turn. Thanks to abs it also closes where atan2
        // jumps from one end to the other, even with an odd number of lobes.
        const double way = std::atan2(y - across / 2, x - across / 2) + turn, wave = std::abs(std::sin(way * lobes / 2));
        // The dents are between half and the whole of `depth`, so the lobes aren't all alike: a
        // radius of 48 and a depth of 5 keep the edge between 43 and 48. The sharp corners of the
        // wave point outwards with `sharp` and inwards without it.
        return from_middle(x, y) < radius - depth * (sharp ? wave : 1 - wave) * (.75 + .25 * std::sin(way * 3));
    }};
}
Shape checked() {
    return {[](int x, int y) { return (x + y) % 2 == 0; }};
}
// Keeps one pixel in eight: every second row, and there every fourth pixel, shifted by two from
// one such row to the next.
Shape dotted() {
    return {[](int x, int y) { return y % 2 == 0 && (x + y) % 4 == 0; }};
}

// Dense at the rim, thin in the middle.
Art stain(int lobes, double depth, double turn, bool sharp, Ramp r) {
    Art a(across, across);
    const auto in = [&](double by) { return pool(48 - by, lobes, depth, turn, sharp); };
    // Works from the rim inwards, and the order matters because '.' empties what was filled
    // before. What remains is a bright line of 1.5, a solid band as far as 5, a checkered one to
    // about 13, and dots inside.
    a.fill(in(0), r.mid).fill(in(1.5), r.lo).fill(in(5), '.').fill(in(4) & checked(), r.lo).fill(in(13), '.').fill(in(12) & dotted(), r.lo);
    return a.centre();
}

// Evenly over the pool, as seeds lie in a sunflower.
template <class Draw> void strew(int count, const Draw& draw) {
    for (int k = 0; k < count; ++k) {
        // The root gives equal areas to equal counts, and 2.4 radians is close to the golden
        // angle. The half keeps the first one off the middle: of 15, the first lies 6.9 out and
        // the last 37.4, still inside the rim.
        const auto [x, y] = Way{k * 2.4, across / 2}.at(38 * std::sqrt((k + .5) / count), 0);
        draw(int(x), int(y), k);
    }
}

Art gas_ground(int beat, Ramp r) {
    Art a = stain(11, 5, beat * .04, false, r);
    strew(15, [&](int x, int y, int k) {
        // Sizes are 4, 6 and 8. From beat 0 to beat 1 two bubbles in three grow, and the third
        // drops from 8 back to 4.
        const double size = 4 + (k + beat) % 3 * 2;
        const Shape bubble = oval(x - size / 2, y - size / 2, size, size, 2);
        a.fill(bubble, r.mid).fill(inner(bubble), r.lo).put(x - 1, y - 1, {r.hi});
    });
    return a;
}
Art fire_ground(int beat, Ramp r) {
    Art a = stain(17, 5, beat * .06, true, r);
    strew(17, [&](int x, int y, int k) {
        // Height and lean both hang on k + beat, so neighbours differ, and each flame flips to its
        // other side with the beat.
        const double high = 5 + (k + beat) % 3 * 2, lean = (k + beat) % 2 ? 1 : -1;
        const Shape tongues = oval(x - 4, y - 2, 8, 6, 2) | poly({{x - 3, y}, {x + lean, y - high}, {x + 3, y}}) |
                              poly({{x - lean * 4, y + 1}, {x - lean * 4.5, y - high * .6}, {x, y}});
        // The grown shape goes first and survives as a dark border around the tongues.
        a.fill(grow(tongues), r.lo).fill(tongues, r.mid).fill(oval(x - 2, y - 1, 4, 4, 2), r.hi);
    });
    return a;
}
Art mixed_ground(int beat, Ramp fumes, Ramp flames) {
    Art a = gas_ground(beat, fumes);
    // Both grounds are drawn whole, then the fire is taken over in three curved sectors. The
    // distance bends their borders by almost half a turn from the middle to the rim.
    const Art burning = fire_ground(beat, flames);
    for (int y = 0; y < across; ++y)
        for (int x = 0; x < across; ++x)
            if (std::sin(std::atan2(y - across / 2, x - across / 2) * 3 + from_middle(x, y) * .06) > 0) a.put(x, y, {burning.at(x, y)});
    return a;
}
Art frost_ground(int beat, Ramp r) {
    // The turn is 0 for both beats, as the edge has to stay in line with the six arms; the glitter
    // alone changes.
    Art a = stain(12, 7, 0, true, r);
    for (int k = 0; k < 6; ++k) {
        const Way arm{k * circle / 6, across / 2};
        a.fill(arm.line(3, 0, 43, 0), r.mid);
        // Pairs of side twigs, the middle pair longer than the others, as in a snow crystal.
        for (int at : {13, 23, 33})
            for (int side : {-1, 1}) a.fill(arm.line(at, 0, at + 5, side * (at == 23 ? 8 : 5)), r.mid);
    }
    strew(12, [&](int x, int y, int k) {
        // Half of the twelve flakes show in beat 0 and the other half in beat 1. A third beat
        // would show none.
        if (k % 2 == beat) a.put(x - 1, y - 1, {' ', r.hi, '/', r.hi, 'W', r.hi, '/', ' ', r.hi});
    });
    return a;
}
Art curse_ground(int beat, Ramp r) {
    Art a = stain(7, 7, beat * .03, true, r);
    strew(9, [&](int x, int y, int k) {
        // An eye is shut when k + beat is a multiple of three: 0, 3 and 6 in the first beat, 2, 5
        // and 8 in the second.
        const bool open = (k + beat) % 3;
        a.fill(oval(x - 5, y - (open ? 3 : 1), 11, open ? 6 : 2, 1.5), r.mid);
        if (open) a.fill(box(x - 1, y - 2, 3, 4), r.hi).fill(box(x, y - 2, 1, 4), '0');
    });
    return a;
}

// Two rings with signs between them, around a star.
Art sigil(int size, int points, const std::string& sign, int beat, Ramp r) {
    Art a(size, size);
    const Way centre{0, size / 2};
    // `wide` is measured across and `thick` on one side, hence the doubling.
    const auto ring = [&](double wide, double thick) { return centre.disc(0, 0, wide) - centre.disc(0, 0, wide - 2 * thick); };
    a.fill(ring(size - 2, 11) & checked(), r.lo).fill(ring(size - 1, 2), r.hi).fill(ring(size - 23, 1), r.mid);
    // Lines go from each point to the next but one. Nine or seven points give a star in one
    // stroke, eight give two squares, and three give a plain triangle.
    const double reach = size / 2 - 12, skip = circle * 2 / points;
    for (int k = 0; k < points; ++k) {
        // The quarter turn back puts the first point at the top.
        const Way out{k * circle / points - circle / 4, size / 2};
        a.fill(out.line(reach, 0, reach * std::cos(skip), reach * std::sin(skip)), r.mid);
    }
    for (int k = 0; k < 2 * points; ++k) {
        // There are twice as many signs as points, always an even number, so bright and dim ones
        // alternate all the way round. They sit in the middle of the checkered band, and the 2
        // taken off centres a sign of five by five.
        const auto [x, y] = Way{k * circle / (2 * points) - circle / 4, size / 2}.at(size / 2 - 6.5, 0);
        a.fill(rows(int(x) - 2, int(y) - 2, sign), k % 2 == beat ? 'W' : r.mid);
    }
    return a.centre();
}

// Streaks that rush to the middle, or away from it, while t runs from 0 to 1.
Art whirl(double t, Ramp r) {
    Art a(across, across);
    // The distance falls from 50 to 3, slowly at first and then faster.
    const double far = 47 * (1 - t * t) + 3;
    for (int k = 0; k < 14; ++k) {
        const Way in{k * circle / 14 + t, across / 2};
        // The tail is held at 47 to stay on the canvas; every other streak is a fifth shorter, so
        // they don't form a plain ring.
        const double tail = std::min(47., far * (k % 2 ? 1 : .8)), head = tail * .55;
        a.fill(in.shape({{tail, 3}, {head + 2, -1.8}, {head, 0}, {head + 3, 1.2}}), r.mid).fill(in.disc(head + 1.5, 0, 3), r.hi);
    }
    const Shape rim = middle.disc(0, 0, std::min(96., far * 2));
    return a.fill((rim - inner(rim)) & checked(), r.mid).centre();
}
std::vector<Art> whirling(Ramp r) {
    std::vector<Art> frames;
    for (double t : {.1, .35, .55, .72, .86}) frames.push_back(whirl(t, r));
    return frames;
}

std::vector<Art> flame(Ramp r) {
    std::vector<Art> frames;
    for (auto [wide, high, lean] : {std::tuple{5., 7., 0.}, {8., 13., 2.}, {7., 14., -2.}, {5., 9., 1.5}, {3., 4., 0.}}) {
        Art a(12, 16);
        // The flame's base lies at half the height of the round foot, where that is widest, so the
        // sides run on without a step. For 8, 13 and 2 the base is at y = 11 and the tip at (8,
        // 2).
        const double left = 6 - wide / 2, foot = 15 - wide / 2;
        const Shape tongue = oval(left, 15 - wide, wide, wide, 2) | poly({{left, foot}, {6 + lean, 15 - high}, {left + wide, foot}});
        frames.push_back(a.fill(tongue, r.mid).fill(inner(tongue), r.hi).centre());
    }
    return frames;
}

Art mark(int beat, Ramp r) {
    Art a(27, 27);
    // Four arrowheads on the diagonals close in by one pixel in the second beat, while the disc
    // between them swells from 5 to 7.
    for (int k = 0; k < 4; ++k)
        a.fill(Way{k * circle / 4 + circle / 8, 13}.shape({{12 - beat, -3.5}, {6 - beat, 0}, {12 - beat, 3.5}}), r.hi);
    return shine(a, Way{0, 13}.disc(0, 0, 5 + beat * 2), r).outline(r.lo).centre();
}

template <class Draw> void two_beats(const std::string& name, const Draw& draw) { add(name, draw(0), draw(1)); }

}  // namespace

// The sizes 129, 97 and 65 are odd, so that each canvas has a true middle pixel. The list of ramps
// is copied into the lambdas by name, since each round of the loop has its own.
SPRITES {
    for (auto [name, ramp] : {std::pair{"ground_gas", green}, {"ground_sulphur", Ramp("Dgh")}, {"foe_ground_gas", pink}})
        two_beats(name, [ramp = ramp](int beat) { return gas_ground(beat, ramp); });
    both("ground_fire", "pnr", ember, [](Ramp r) { return std::vector{fire_ground(0, r), fire_ground(1, r)}; });
    both("ground_frost", "qrC", Ramp("vwx"), [](Ramp r) { return std::vector{frost_ground(0, r), frost_ground(1, r)}; });
    two_beats("ground_fire_gas", [](int beat) { return mixed_ground(beat, green, "pnr"); });
    two_beats("foe_ground_fire_gas", [](int beat) { return mixed_ground(beat, pink, ember); });
    two_beats("foe_ground_curse", [](int beat) { return curse_ground(beat, red); });

    two_beats("ground_healing", [](int beat) { return sigil(129, 8, "  #/  #/#####/  #/  #", beat, green); });
    two_beats("ground_holy", [](int beat) { return sigil(across, 9, "  #/ ###/## ##/ ###/  #", beat, "7BC"); });
    two_beats("ground_energy", [](int beat) { return sigil(across, 7, "   #/  #/ ###/  #/ #", beat, blue); });
    two_beats("ground_zone", [](int beat) { return sigil(65, 3, "  #/ ###/# # #/  #/  #", beat, cyan); });

    both("effect_pull", violet, red, whirling);
    add("effect_coin_pull", whirling(gold));
    both("effect_flame", "pnr", ember, flame);
    add("effect_flake", Art(5, 5).put(0, 0, "C C C/ CWC/CWWWC/ CWC/C C C").centre(), Art(3, 3).put(0, 0, " C/CWC/ C").centre());
    add("effect_glint", Art(5, 5).put(0, 0, "  W/  W/WWWWW/  W/  W").centre(), Art(3, 3).put(0, 0, " W/WWW/ W").centre());
    two_beats("foe_mark", [](int beat) { return mark(beat, red); });
}

}  // namespace art
