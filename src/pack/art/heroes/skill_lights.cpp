// The light of the heroes' skills: circles, bursts, streaks and cuts. Skins give them their own sign and ramp.
#include "pack/art/shots/shot_parts.h"

namespace art {
namespace {

// A sign is a few pixels in the letters a, b, c for the ramp's three tones.
struct Theme {
    // It ends the sprite names and is also what the lists in SPRITES are compared with, so a new
    // name has to be changed there too.
    const char* name;
    Ramp ramp;
    // Slashes part the rows. The picture is meant for 5 x 5 pixels, as stamp takes column 2, row 2
    // for its middle.
    const char* sign;
};
constexpr Ramp sunlight = "hiW", frost = "noW", rose = "wxW";
const Theme themes[] = {
    {"bolt", violet, "  cW/ cW/cWWc/ Wc/Wc"},
    {"snow", frost, "b c b/ cWc/cWWWc/ cWc/b c b"},
    {"star", sunlight, "  c/ bWb/cWWWc/ bWb/b   b"},
    {"petal", rose, " cc/cWcb/ccbb/ bb"},
    {"leaf", green, "  cc/ ccb/ccbb/bbb/a"},
    {"flame", "efi", "  b/ bb/bcb b/bcWcb/ cWc"},
    {"feather", "8CW", "   cc/  ccb/ ccb/ cb/a"},
    {"cross", "klW", " c/ c/cWc/ c/ c"},
    {"blood", red, " b/ b/bcb/bWb/ b"},
    {"skull", "klW", " ccc/c0c0c/ccccc/ c c"},
    {"paw", cyan, "c c c// ccc/ccWcc/ ccc"},
    {"spark", "ehi", " c/cWc/ c"},
};

Art& stamp(Art& a, const Theme& theme, double x, double y) {
    std::string text = theme.sign;
    // Each letter is looked at once, so a ramp tone that is itself an a, b or c is not translated
    // again. Other letters, such as W and 0, stay as they are.
    for (char& c : text) c = c == 'a' ? theme.ramp.lo : c == 'b' ? theme.ramp.mid : c == 'c' ? theme.ramp.hi : c;
    // The fraction is cut off before the 2 is taken away: a sign at 33.9 starts at 31.
    return a.put(int(x) - 2, int(y) - 2, text);
}
// x and y are the middle, w and h the outer size. thick has to stay below half of both, or nothing
// is left to cut out: the first ring of a burst is 10.2 wide and 4 thick, with a hole of 2.2.
Shape hoop(double x, double y, double w, double h, double thick) {
    return oval(x - w / 2, y - h / 2, w, h, 2) - oval(x - w / 2 + thick, y - h / 2 + thick, w - 2 * thick, h - 2 * thick, 2);
}
template <class Frame> std::vector<Art> frames(int count, Frame frame) {
    std::vector<Art> all;
    // t runs from 0 in the first frame to exactly 1 in the last. count has to be 2 or more for
    // that, since a single frame would get 0 / 0., which is not a number.
    for (int f = 0; f < count; ++f) all.push_back(frame(f, f / (count - 1.)));
    return all;
}

// On the floor; it turns for ever.
std::vector<Art> circle_of(const Theme& theme) {
    return frames(6, [&](int f, double) {
        Art a(56, 32);
        a.fill(hoop(28, 16, 50, 25, 1), theme.ramp.mid).fill(hoop(28, 16, 36, 16, 1), theme.ramp.hi);
        for (int k = 0; k < 6; ++k) {
            // Each frame moves the signs a sixth of the way to the next one's place. After frame 5
            // each takes over its neighbour's spot, so the loop closes without a jump. t would not
            // do here: it reaches 1 in the last frame and would show the first picture twice.
            const double turn = (k + f / 6.) * circle / 6;
            stamp(a, theme, 28 + std::cos(turn) * 22, 16 + std::sin(turn) * 11);
        }
        return a.centre();
    });
}

// A ring that widens and throws its signs outwards.
std::vector<Art> burst_of(const Theme& theme) {
    return frames(8, [&](int f, double t) {
        Art a(64, 64);
        // The root makes the burst start fast and slow down: 6 at first, about 14 one frame later,
        // 28 at the end. With the half sign beyond it, that still fits the canvas of 64.
        const double far = 6 + 22 * std::sqrt(t);
        // The ring thins by .7 a frame, from 4 to 1.2 in frame 4. It has to stop soon after, as
        // the thickness would fall below 0 in frame 6.
        if (f < 5) a.fill(hoop(32, 32, far * 1.7, far * 1.7, 4 - f * .7), f < 2 ? 'W' : theme.ramp.hi);
        // In the last two frames half of the signs are left out, the even ones in frame 6 and the
        // odd ones in frame 7, so they flicker as they go.
        for (int k = 0; k < 10; ++k)
            if (f < 6 || (k + f) % 2) {
                const double turn = k * circle / 10 + t * .5, own = far * (k % 2 ? 1 : .75);
                stamp(a, theme, 32 + std::cos(turn) * own, 32 + std::sin(turn) * own);
            }
        return a.centre();
    });
}

// A column that stands up out of the floor, with signs winding round it.
std::vector<Art> column_of(const Theme& theme) {
    return frames(10, [&](int f, double t) {
        Art a(40, 64);
        // The width swells and shrinks over half a turn of the sine, while the height starts at a
        // fifth of 54 and is full from t = .4 on. The added .1 gives the first frame some width.
        const double wide = 20 * std::sin(std::min(1., t + .1) * circle / 2), high = 54 * std::min(1., t * 2 + .2);
        a.fill(hoop(20, 57, 18 + 18 * t, 7 + 6 * t, 1), theme.ramp.hi);
        for (int k = -3; k <= 3; ++k) {
            const double own = high * (1 - std::abs(k) * .15 - chance(k + 4) * .2);
            // The top of a bar stays at 57 - own while its length shrinks to 30 percent, so the
            // light lifts off the floor. Once the column is 3 wide or less, the bars would fall on
            // one another and are left out.
            if (wide > 3) a.fill(box(20 + k * wide / 6, 57 - own, 1, own * (1 - t * .7)), k % 2 ? theme.ramp.mid : theme.ramp.hi);
        }
        for (int k = 0; k < 6; ++k)
            if (f < 8 || k % 2) stamp(a, theme, 20 + std::cos(k * 2.1 + t * 6) * 14, 55 - (8 + k * 8) * std::sqrt(t));
        // The pivot is the middle of the ring on the floor, so the column stands on the point
        // where it is placed.
        return a.mark("pivot", 20, 57);
    });
}

// What the Ranger leaves on his way: nine units long.
std::vector<Art> streak_of(const Theme& theme) {
    return frames(6, [&](int f, double t) {
        Art a(148, 24);
        // The tail follows with the square of t, slowly at first, and ends at 100, while the tip
        // stays at 146. The streak thus shortens towards its far end.
        const double thick = 8 * (1 - t * .85), from = 100 * t * t;
        shine(a, poly({{from, 12}, {128, 12 - thick}, {146, 12}, {128, 12 + thick}}), theme.ramp);
        // Starting at k = f drops one more sign from the near end in each frame; the last frame
        // keeps 5 to 8.
        for (int k = f; k < 9; ++k) stamp(a, theme, 10 + k * 15, 12 + (k % 2 ? 1 : -1) * (5 + 4 * t));
        return a.mark("pivot", 0, 12);
    });
}

// A crescent around the hand, with signs that fly off its edge.
std::vector<Art> cut_of(const Theme& theme) {
    return frames(4, [&](int f, double t) {
        Art a(53, 53);
        // The second oval cuts the crescent out of the first. At the right the edges are 46 and 39
        // at first, so the blade is 7 thick; the cutting oval then moves 7 to the right and leaves
        // nothing in the last frame.
        const Shape blade = oval(6, 6, 40, 40, 2) - oval(-3 + 7 * t, 3, 42, 44 + 2 * t, 2);
        shine(a, blade & box(20, 0, 40, f == 0 ? 28 : 53), theme.ramp).outline(theme.ramp.lo);
        for (int k = -1; k <= 1 && f > 0; ++k) stamp(a, theme, 26 + std::cos(k * .8) * (19 + 5 * t), 26 + std::sin(k * .8) * (19 + 5 * t));
        return (f == 3 ? fading(a, theme.ramp) : a).centre();
    });
}

// Three gashes side by side.
std::vector<Art> gashes(Ramp r) {
    return frames(4, [&](int f, double t) {
        Art a(44, 44);
        for (int k = -1; k <= 1; ++k) {
            const Shape gash = oval(4 + k * 8, 3, 28, 38, 2) - oval(-2 + k * 8 + 4 * t, 1, 29, 42, 2);
            // The box makes the blow run downwards: the first frame shows only the upper 22 rows,
            // the last only what lies below row 18.
            shine(a, gash & box(18 + k * 8, f == 3 ? 18 : 0, 30, f == 0 ? 22 : 44), r);
        }
        return a.outline(r.lo).centre();
    });
}

std::vector<Art> spur(Ramp r) {
    return frames(4, [&](int, double t) {
        Art a(56, 13);
        // The tail runs from 0 to 40 and the point only from 40 to 55, so the spur shrinks from 40
        // long to 15 as it moves on.
        return shine(a, poly({{40 * t * t, 6.5}, {30 + 10 * t, 2 + 3 * t}, {40 + 15 * t, 6.5}, {30 + 10 * t, 11 - 3 * t}}), r)
            .mark("pivot", 0, 6);
    });
}

// Jaws that close.
std::vector<Art> jaws(Ramp r) {
    return frames(6, [&](int f, double) {
        Art a(56, 64);
        // The gap goes 15, 13, 7 and is shut from frame 3 on, where max holds it at 0 and the jaws
        // stay closed for three frames.
        const double open = std::max(0, 15 - f * f * 2);
        for (const double side : {-1., 1.}) {
            std::vector<std::pair<double, double>> corners{
                {3, 32 + side * (open + 6)}, {16, 32 + side * (open + 15)}, {40, 32 + side * (open + 15)}, {53, 32 + side * (open + 6)}};
            // The back of the jaw ran from left to right, so the teeth go back from right to left,
            // or the outline would cross itself. The test on side swaps tips and notches between
            // the jaws: the upper one has tips at even k, the lower at odd, so they mesh.
            for (int k = 0; k < 9; ++k) corners.push_back({49 - k * 5.2, 32 + side * (open + (k % 2 == (side > 0) ? -3 : 7))});
            shine(a, poly(corners), r);
        }
        return a.outline(r.lo).centre();
    });
}

// The light that falls on whom the Priest's staff chooses, and the blow of the Paladin's blade.
std::vector<Art> falling_light(Ramp r) {
    return frames(5, [&](int, double t) {
        Art a(30, 60);
        // The beam narrows from 5 to 1 on each side while its top falls from row 0 to 30; the
        // lower point stays at 55 and the ring around it widens.
        const double half = 5 * (1 - t * .8);
        shine(a, poly({{15, 30 * t}, {15 + half, 48}, {15, 55}, {15 - half, 48}}), r).fill(hoop(15, 53, 14 + 14 * t, 6 + 6 * t, 1), r.hi);
        return a.mark("pivot", 15, 53);
    });
}
std::vector<Art> sunburst(Ramp r) { return {star(9, 8, r), star(14, 8, r, .2), star(16, 8, r, .4, 7), fading(star(17, 8, r, .6, 11), r)}; }

// The Paladin's shield of light: a ring with so many bosses. White, to be tinted.
Art shield_ring(int bosses, double square) {
    Art a(61, 61);
    const auto ring = [&](double in) { return oval(4 + in, 4 + in, 53 - 2 * in, 53 - 2 * in, square); };
    // Each ring is the outer one drawn in by the same amount on all sides. The white line between
    // 1 and 2 therefore keeps a darker pixel on either side of it.
    a.fill(ring(0) - ring(3), '8').fill(ring(1) - ring(2), 'W');
    for (int k = 0; k < bosses; ++k) {
        const Way to{k * circle / bosses, 30};
        a.fill(to.shape({{20, 0}, {25, -4}, {30.5, 0}, {25, 4}}), 'W').fill(to.disc(25, 0, 3), '7');
    }
    return a.centre();
}

// length has to be above 14, or the lines beside the shaft have no width. At 24 the shaft covers x
// 3 to 18 and the head starts at 13, over its end.
Art arrow_of(const Theme& theme, int length) {
    Art a(length + 2, 11);
    a.fill(box(3, 5, length - 8, 1), 'W').fill(box(6, 4, length - 14, 1) | box(6, 6, length - 14, 1), theme.ramp.mid);
    shine(a, poly({{length - 11., 1}, {length + 1., 5.5}, {length - 11., 10}, {length - 8., 5.5}}), theme.ramp);
    return stamp(a, theme, 3, 5).outline(theme.ramp.lo).mark("pivot", length - 8, 5);
}

// Lightning that is laid end to end.
Art arc_of(Ramp r) {
    Art a(24, 11);
    // Seven heights make six gaps of four columns, which fills the 24. The first and the last are
    // both 5, so the end of one piece meets the start of the next.
    const int heights[] = {5, 1, 7, 4, 9, 2, 5};
    for (int x = 0; x < 24; ++x) {
        // Whole numbers only: from 5 to 1 the steps are 5, 4, 3, 2. The last column asks for
        // at(24), where i / 4 is already 6, and min keeps the next index inside the table.
        const auto at = [&](int i) { return heights[i / 4] + (heights[std::min(i / 4 + 1, 6)] - heights[i / 4]) * (i % 4) / 4; };
        // The strip spans the step to the next column, so steep parts have no gaps. Where both
        // heights are equal, max still leaves one pixel.
        const int top = std::min(at(x), at(x + 1)), tall = std::max(1, std::abs(at(x) - at(x + 1)));
        a.fill(box(x, top - 1, 1, tall + 2), r.mid).fill(box(x, top, 1, tall), 'W');
    }
    return a.mark("pivot", 0, 5);
}

SPRITES {
    add("arc_of_frost", arc_of(frost));
    add("arc_of_sunlight", arc_of(sunlight));
    add("arc_of_dusk", arc_of(violet));
    for (const Theme& theme : themes) {
        const std::string name = theme.name;
        // name is a std::string, so this compares the text and not the pointers.
        const auto is = [&](std::initializer_list<const char*> names) {
            return std::find(names.begin(), names.end(), name) != names.end();
        };
        Art sign(5, 5);
        if (name != "cross") add("sign_" + name, stamp(sign, theme, 2, 2).centre());
        // This list and the next name the themes to leave out, while the later ones name those to
        // include. A new theme therefore gets a burst and a circle by itself, but a column,
        // streak, cut or arrow only once it is listed.
        if (!is({"blood", "bolt", "flame", "paw", "skull"})) add("burst_of_" + name, burst_of(theme));
        if (!is({"blood", "spark", "skull", "flame", "leaf"})) add("circle_of_" + name, circle_of(theme));
        if (is({"leaf", "snow", "petal", "skull", "bolt", "flame"})) add("column_of_" + name, column_of(theme));
        if (is({"paw", "star", "feather"})) add("streak_of_" + name, streak_of(theme));
        if (is({"petal", "bolt", "snow"})) add("cut_of_" + name, cut_of(theme));
        // The comma keeps both arrows under the one condition; a semicolon would make the great
        // arrow for each theme.
        if (is({"leaf", "petal", "star"})) add("arrow_of_" + name, arrow_of(theme, 24)), add("great_arrow_of_" + name, arrow_of(theme, 36));
    }
    add("wolf_gashes", gashes(frost));
    add("wolf_spur", spur(frost));
    add("wolf_jaws", jaws("qrW"));
    add("falling_light", falling_light(sunlight));
    add("sunburst", sunburst(sunlight));
    add("shield_of_the_sun", shield_ring(8, 2));
    add("shield_of_bells", shield_ring(4, 2.6));
    add("shield_of_wings", shield_ring(6, 1.6));
    add("shield_of_embers", shield_ring(14, 2));
    add("shield_light", Art(52, 52).fill(oval(0, 0, 52, 52, 2), 'W').centre());

    Art aim(100, 5);
    for (int x = 12; x < 92; x += 8) aim.put(x, 2, "oWWo");
    add("elf_aim", aim.put(94, 0, "o/ Wo/  WWo/ Wo/o").mark("pivot", 0, 2));
}

}  // namespace
}  // namespace art
