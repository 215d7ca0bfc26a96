/*
 * Bends a boss's own drawing into the pose that announces an attack, and draws the omen that goes
 * with each pose. Posed samples the drawing row by row into a new, wider picture and then mends
 * its ink. The omen functions take a time t, lay strokes on an Omen canvas whose coordinates start
 * at its pivot, and end with standing or pointing, which add the outline. The sprite list at the
 * end pairs every pose with its omen and stores it at t = 0, .5 and 1.
 */
#include "pack/art/bosses/boss_poses.h"

namespace art::boss_pose {

// Whole rows are moved, repeated or left out, so that pixels stay pixels.
Art Posed(Art (*body)(Stance), const Pose& pose, bool raging) {
    const Art from = body({.elite = raging, .mood = pose.mood, .feet = pose.feet});
    // Pose lengths are meant for a body 60 high. One of 30 bends half as far, so a lean of 14
    // becomes 7, but taller bodies bend no further than 60.
    const double size = std::min(1., from.h / 60.);
    const int high = from.h + int(pose.taller * size);
    // Left unscaled, so it is never narrower than the bend: for fans it is 2 + int(6 + 4.5) = 12
    // on each side.
    const int margin = 2 + int(std::max({std::abs(pose.lean) + pose.crown / 2, pose.belly / 2, pose.twist}));
    Art a(from.w + 2 * margin, high + pose.hop + 1);
    // The leading slash keeps row 0 empty for the ink added below. The hop is the empty rows left
    // under the feet.
    std::string letters = "/";
    for (int y = 0; y < high; ++y, letters += '/') {
        // Runs from nearly 1 in the top row to nearly 0 at the feet, which therefore stay put.
        // With a lean of -6 on 60 rows, the top moves 6 to the left and row 30 moves 1.
        const double up = 1 - (y + .5) / high;
        const double aside = size * (pose.lean * up * up + pose.twist * std::sin(2 * pi * up));
        const double wide = from.w + size * (pose.belly * std::sin(pi * up) + pose.crown * up * up);
        // Each target pixel looks up its source, so widening leaves no holes. Without floor,
        // places just left of the drawing would round to column 0 and repeat it.
        for (int x = 0; x < a.w; ++x)
            letters +=
                from.at(int(std::floor((x + .5 - a.w / 2. - std::round(aside)) * from.w / wide + from.w / 2.)), int((1 - up) * from.h));
    }
    // Ink again wherever the bending has torn the outline.
    a.put(0, 0, letters);
    // The shape below looks its pixels up while a is being filled, so it reads from this copy.
    const Art bent = a;
    return a.fill(grow({[&](int x, int y) { return bent.at(x, y) != '.' && bent.at(x, y) != '0'; }}) - bent.drawn(), '0');
}

// The omens that go with the poses: thin strokes, so that nobody takes them for shots. `t` runs from 0 to 1 while the boss gathers itself.
namespace {

// Places are counted from the point one unit above the boss's feet, upwards.
struct Omen {
    // Lies at row 68 + 16 = 84 of the canvas.
    static constexpr int floor = -16;
    Art a{120, 104};

    Omen() { a.mark("pivot", 60, 68); }
    // The points come by value, since they are turned into canvas places here, with y flipped to
    // count downwards.
    Omen& stroke(Points points, int thick = 1) {
        for (auto& [x, y] : points) x += 60, y = 68 - y;
        a.fill(line(points, thick), 'i');
        return *this;
    }
    // A piece of a ray from x, y; `flat` lays it on the floor.
    Omen& dash(double x, double y, double way, double from, double to, double flat = 1, int thick = 1) {
        const double c = std::cos(way), s = std::sin(way) * flat;
        return stroke({{x + c * from, y + s * from}, {x + c * to, y + s * to}}, thick);
    }
    // Joins eleven points, with place called for 0, .1 and so on up to 1.
    template <class Place> Omen& curve(Place place, int thick = 1) {
        Points points;
        for (int k = 0; k <= 10; ++k) points.push_back(place(k / 10.));
        return stroke(points, thick);
    }
    Omen& chevron(double x, double y, double size) { return stroke({{x - size, y + size}, {x, y}, {x - size, y - size}}, 2); }
    Omen& glint(double x, double y, double size) { return stroke({{x - size, y}, {x + size, y}}).stroke({{x, y - size}, {x, y + size}}); }

    Art standing() { return a.outline('d'); }
    // The muzzle shares row 68 with the pivot, so the unturned omen points right.
    Art pointing() { return standing().mark("muzzle", 119, 68); }  // the game turns it towards the target
};

Art sights(double t) {
    Omen o;
    // Four diagonal dashes close in on the glint: they start 11 away from it at t = 0 and 4 away
    // at t = 1.
    for (int k = 0; k < 4; ++k) o.dash(42, 0, pi / 4 + k * pi / 2, 11 - 7 * t, 16 - 7 * t, 1, 2);
    return o.glint(42, 0, 1 + 2 * t).pointing();
}
Art fan(double t) {
    Omen o;
    for (int k = -2; k <= 2; ++k) o.dash(0, 0, k * (.16 + .14 * t), 32, 42 + 12 * t - 2 * std::abs(k), 1, k % 2 ? 1 : 2);
    return o.pointing();
}
Art rails(double t) {
    Omen o;
    for (const double side : {-1, 1}) o.stroke({{28, side * (12 - 8 * t)}, {57, side * (9 - 6 * t)}});
    return o.stroke({{30, 0}, {36 + 21 * t, 0}}, 2).pointing();
}
Art arrows(double t) {
    Omen o;
    // Gives one chevron at t = 0, two at .5 and three at 1.
    for (int k = 0; k <= 2 * t + .4; ++k) o.chevron(36 + 10 * k, 0, 8 - k);
    for (int k = -1; k <= 1; ++k) o.stroke({{-32, 8 * k}, {-38 - 12 * t + 5 * std::abs(k), 8 * k}});
    return o.pointing();
}
Art spokes(double t) {
    Omen o;
    // Odd spokes are longer and thicker. The one straight down is even, and at t = 1 it ends at
    // row 68 - (12 - 46) = 102 of 104.
    for (int k = 0; k < 16; ++k) o.dash(0, 12, k * pi / 8, 33 + 6 * t, 37 + 9 * t + k % 2 * 3, 1, 1 + k % 2);
    return o.standing();
}
Art swirl(double t) {
    Omen o;
    for (int k = 0; k < 4; ++k)
        o.curve(
            [=](double along) {
                const double way = k * pi / 2 + 1.1 * along + 1.2 * t, far = 30 + 18 * along;
                return std::pair{far * std::cos(way), 10 + far * .85 * std::sin(way)};
            },
            2);
    return o.standing();
}
Art indraught(double t) {
    Omen o;
    for (int k = 0; k < 9; ++k) {
        // Covers -30 to 210 degrees, which leaves the side towards the floor open.
        const double way = (k - 1) * pi / 6, far = 45 - 13 * t + k % 2 * 5;
        o.glint(far * std::cos(way), 12 + far * std::sin(way), 1 + k % 2 + t);
    }
    return o.standing();
}
Art updraught(double t) {
    Omen o;
    for (const double side : {-1, 1})
        for (int k = 0; k < 3; ++k) {
            const double x = side * (32 + 8 * k), top = Omen::floor + (22 + 36 * t) * (1 - .28 * k);
            o.stroke({{x, top - 14}, {x, top}}).stroke({{x - 3, top - 3}, {x, top}, {x + 3, top - 3}});
        }
    return o.standing();
}
Art arc(double t) {
    Omen o;
    const auto place = [](double along) { return std::pair{-34 + 84 * along, 30 + 132 * along * (1 - along)}; };
    const double end = .4 + .6 * t;
    // Stopping .08 early keeps the last dash clear of the glint: at t = 0 it ends at .34 and the
    // glint sits at .4.
    for (double along = 0; along < end - .08; along += .1) o.stroke({place(along), place(along + .04)}, 2);
    return o.glint(place(end).first, place(end).second, 4).standing();
}
Art cracks(double t) {
    Omen o;
    for (int k = 0; k < 10; ++k) {
        Points crack;
        // Three points at t = 0 and five at 1, swung to alternate sides so that the crack zigzags.
        for (int bend = 0; bend <= 2 + 2 * t; ++bend) {
            const double way = (k + .5) * pi / 5 + (bend % 2 ? .09 : -.07), far = 14 + 9 * bend + k % 3 * 2;
            crack.push_back({far * std::cos(way), Omen::floor + far * .33 * std::sin(way)});
        }
        o.stroke(crack);
    }
    return o.standing();
}
Art ripples(double t) {
    Omen o;
    for (const double far : {26 + 10 * t, 34 + 18 * t})
        for (int k = 0; k < 6; ++k)
            o.curve([=](double along) {
                // Each arc fills .7 of its sixth of the circle, 42 degrees out of 60, and .15
                // centres it there.
                const double way = (k + .7 * along + .15) * pi / 3;
                return std::pair{far * std::cos(way), Omen::floor + far * .33 * std::sin(way)};
            });
    return o.standing();
}
Art shell(double t) {
    Omen o;
    for (const double side : {-1, 1})
        for (const double far : {38., 43 + 3 * t})
            o.curve([=](double along) {
                return std::pair{side * far * std::cos(1.4 * along - .6), 10 + far * std::sin(1.4 * along - .6)};
            });
    return o.standing();
}

SPRITES {
    const std::pair<Pose, Art (*)(double)> omens[] = {{aims, sights},   {fans, fan},      {beams, rails},       {charges, arrows},
                                                      {swells, spokes}, {whirls, swirl},  {gathers, indraught}, {calls, updraught},
                                                      {hurls, arc},     {stamps, cracks}, {leaps, ripples},     {guards, shell}};
    for (const auto& [pose, omen] : omens) add(std::string("omen_") + pose.name, omen(0), omen(.5), omen(1));
}

}  // namespace
}  // namespace art::boss_pose
