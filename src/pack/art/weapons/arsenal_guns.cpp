/*
 * Turns a list of parts into the finished frames of a weapon, and draws the guns. weapon runs the
 * parts once on a fresh Bench, asks done for one frame or four, and cuts them all to a common box
 * before add. done lays down outline, halo, lights and stars in that order. Parts that lengthen
 * the gun move the cursor with go; those held by the hand or fixed to the part before leave it
 * alone, so the next part starts where it would have without them.
 */
#include <algorithm>

#include "pack/art/weapons/gun_parts.h"

namespace art {

Bench& Bench::sky(const Shape& s, int top, int high) {
    part(s, violet);
    // With high 6 each row has its own tone; with 4 the rows take 0, 1, 3 and 4, so s, v, c, f.
    // row stays below high, which keeps the index at 5 or less. Rows of s outside the bands stay
    // violet. The box is in canvas pixels already, while s counts from the cursor and has to be
    // slid.
    for (int row = 0; row < high; ++row) a.fill(slide(s, x, y) & box(0, y + top + row, a.w, 1), "svwcfi"[row * 6 / high]);
    return *this;
}

namespace {
// The smallest box around all that was taken so far, with right and bottom one past the last
// pixel. It starts inside out, so the first drawn pixel sets all four sides. If nothing is drawn
// it stays that way, so a weapon has to leave at least one pixel.
struct Bounds {
    int left = 999, top = 999, right = 0, bottom = 0;
    void take(const Art& a) {
        for (int y = 0; y < a.h; ++y)
            for (int x = 0; x < a.w; ++x) {
                if (a.at(x, y) == '.') continue;
                left = std::min(left, x), right = std::max(right, x + 1);
                top = std::min(top, y), bottom = std::max(bottom, y + 1);
            }
    }
};
}  // namespace

static Art cut(const Art& a, Bounds to) {
    std::string text;
    // The pixels travel as a text in which '/' ends a row, so '/' cannot be a tone.
    for (int y = to.top; y < to.bottom; ++y, text += '/')
        for (int x = to.left; x < to.right; ++x) text += a.at(x, y);
    Art out = Art(to.right - to.left, to.bottom - to.top).put(0, 0, text);
    // Marks move with the picture: a hand at 35 in a cut that starts at 29 ends at 6.
    for (auto& [name, place] : a.marks) out.mark(name, place.first - to.left, place.second - to.top);
    return out;
}

static void halo(Art& a) {
    const Shape inner = a.drawn();
    // The language runs outline before it works out the arguments of fill, so a.drawn() already
    // holds the new ring, and inner, taken earlier, does not. The ring is w; its lower right side,
    // where the shape moved by 1, 1 reaches, becomes t.
    a.outline('w').fill((a.drawn() - inner) & slide(inner, 1, 1), 't');
}
// On the upper edge, at every beat somewhere else.
static void sparkle(Art& a, int beat) {
    // Fixed before the first star, so that the second one looks for the weapon's edge and not for
    // the first star.
    const Shape drawn = a.drawn();
    Bounds all;
    all.take(a);
    for (const char* star : {" i/iWi/ i", " / W"}) {
        // Counts in eighths of the width, less 3 at each side. With width 46 and beat 1 the star
        // is 3 + 40 * 3 / 8 = 18 from the left, and the second, two beats on, is at 8. Over beats
        // 1 to 4 the first takes eighths 3, 6, 1, 4 and the second 1, 4, 7, 2, so they stay apart
        // in each frame.
        int x = all.left + 3 + (all.right - all.left - 6) * (beat * 3 % 8) / 8, y = all.top;
        while (y < all.bottom && !drawn.has(x, y)) ++y;
        a.put(x - 1, y - 1, star);
        beat += 2;
    }
}

// Works on a copy, so weapon can ask one Bench for beat after beat. Lights and stars come after
// the outline, or they would get a dark edge. Ranks compare in the order of the enum, so epic and
// legend both sparkle. The last place of the cursor is the muzzle; without a hold in the list,
// pivot and hand would stay at 0, 0.
Art Bench::done(Rank rank, int beat) const {
    Art out = a;
    out.outline();
    if (rank == legend) halo(out);
    for (auto& l : lights) out.put(l.x, l.y, l.text);
    if (rank >= epic) sparkle(out, beat + 1);
    return out.mark("pivot", hand.first, hand.second).mark("hand", hand.first, hand.second).mark("muzzle", x, y);
}

void weapon(const std::string& name, Rank rank, const std::vector<Part>& parts) {
    Bench b;
    for (auto& part : parts) part(b);
    std::vector<Art> frames;
    Bounds all;
    // The box is gathered over all frames before any is cut. Were each cut to its own, the moving
    // stars could change its size and the weapon would jump from beat to beat.
    for (int beat = 0; beat < (rank >= epic ? 4 : 1); ++beat) all.take(frames.emplace_back(b.done(rank, beat)));
    for (auto& frame : frames) frame = cut(frame, all);
    add("weapon_" + name, frames);
}

// What the hand holds.
Part grip(Ramp r) {
    // Without a go, the body that follows starts at the same x and covers the top of the grip.
    return [=](Bench& b) { b.part(poly({{1, 0}, {6, 0}, {5, 6}, {1, 6}}), r).hold(3, 4); };
}
Part stock(Ramp r) {
    return [=](Bench& b) { b.part(box(-4, -1, 5, 4), r).part(poly({{-2, 1}, {2, 1}, {1, 6}, {-2, 6}}), r).hold(-1, 4); };
}
void hook(Bench& b) { b.part(rows(-2, -1, "   ####/  #####/ #####/#####/####/###"), wood).put(-2, 4, "hh/gg").hold(0, 3); }
void wire(Bench& b) {
    b.part(box(-5, -1, 6, 1) | box(-5, -1, 1, 5) | box(-5, 3, 3, 1), steel, 0, 0).part(box(-1, 1, 3, 5), wood).hold(0, 4);
}

// Along the barrel.
Part body(int length, Ramp r, int thick) {
    // An odd thickness lies evenly about row 0, 5 giving rows -2 to 2. An even one has one row
    // more above, 4 giving -2 to 1.
    return [=](Bench& b) { b.part(box(0, -thick / 2, length, thick), r).go(length); };
}
Part barrel(int length, Ramp r, int thick) { return body(length, r, thick); }
Part ring(Ramp r, int thick, int wide) {
    return [=](Bench& b) { b.part(box(0, -thick / 2, wide, thick), r, 1, 0).put(0, (thick - 1) / 2, std::string(wide, r.lo)).go(wide); };
}
Part bell(int length, double from, double to, Ramp r) {
    return [=](Bench& b) { b.part(poly({{0, -from / 2}, {length, -to / 2}, {length, to / 2 + 1}, {0, from / 2 + 1}}), r).go(length); };
}
Part pipes(const std::vector<int>& lengths, Ramp r) {
    return [=](Bench& b) {
        // The cast matters: size() is unsigned, and times -3 it would wrap round to a huge number.
        // Two pipes start at -3 and four at -6, which centres the bundle at 3 rows a pipe.
        for (int y = int(lengths.size()) * -3 / 2; int length : lengths) {
            b.part(box(0, y, length, 3), r);
            y += 3;
        }
        // The first length decides where the next part starts, so the list must not be empty. In
        // organ_shotgun that is 9, and the pipes of 14 and 11 stick out past the muzzle.
        b.go(lengths[0]);
    };
}
Part coils(int count, Ramp r) {
    return [=](Bench& b) {
        // k / 2 is worked out first, so every second coil grows by a row above and a row below:
        // four coils are 6, 6, 8 and 8 high.
        for (int k = 0; k < count; ++k) b.part(oval(k * 3, -3 - k / 2, 3, 6 + k / 2 * 2, 3), r);
        b.go(count * 3);
    };
}
Part chambers(Ramp r) {
    return [=](Bench& b) {
        b.part(oval(0, -3, 7, 7, 3), r);
        for (int x : {2, 4}) b.put(x, -2, {r.lo, '/', r.lo, '/', r.lo, '/', r.lo, '/', r.lo});
        b.go(7);
    };
}
Part warhead(double length, double thick, Ramp r) {
    return [=](Bench& b) {
        const double top = -thick / 2, low = thick / 2 + 1, neck = length * .4;
        b.part(poly({{0, top}, {neck, top}, {length, 0}, {length, 1}, {neck, low}, {0, low}}), r).go(length);
    };
}
Part sky(int length, int from, int to) {
    return [=](Bench& b) {
        const int high = std::max(from, to);
        b.sky(poly({{0, -from / 2}, {length, -to / 2}, {length, to - to / 2}, {0, from - from / 2}}), -high / 2, high);
        // The second W lies at 9. With length 8, as in eclipse_beam, that is past the end, and the
        // ring after it, 2 wide, covers it.
        b.put(2, 1 - from / 2, "W      W").put(7, 2 - from / 2, "i").go(length);
    };
}
Part evening_star(int size) {
    return [=](Bench& b) {
        std::string star;
        for (int y = -size; y <= size; ++y, star += '/')
            for (int x = -size; x <= size; ++x) {
                const int far = std::abs(x) + std::abs(y);
                // Long arms and no corners. With size 5 the point 2, 2 is blank since 4 > 2, the
                // point 5, 0 is the i at the tip of an arm, and 1, 1 is W, being 2 steps from the
                // middle.
                star += std::abs(x * y) > size / 2 || far > size ? ' ' : far < size / 2 + 1 ? 'W' : 'i';
            }
        b.light(1 - size, -size, star).go(3);
    };
}

// On the part before.
Part glass(int wide, Ramp r) {
    return [=](Bench& b) {
        // middle is half of the last go, backwards. After body(10) it is -5, so a glass 7 wide
        // covers -8 to -2.
        const int x = b.middle() - wide / 2;
        b.part(oval(x, -3, wide, 4, 2.6), r, 0, 1).put(x + 1, -2, {'W', r.hi});
    };
}
Part drum(int size, Ramp r) {
    return [=](Bench& b) {
        b.part(oval(b.middle() - size / 2, 1, size, size, 2.2), r).put(b.middle() - 1, size / 2, {r.lo, r.lo, '/', r.lo, r.lo});
    };
}
Part clip(double high, Ramp r) {
    return [=](Bench& b) {
        const double x = b.middle();
        b.part(poly({{x - 1, 1}, {x + 3, 1}, {x + 4, 1 + high}, {x, 1 + high}}), r);
    };
}
Part scope(int length, Ramp r) {
    return [=](Bench& b) { b.part(box(b.middle() - length / 2, -5, length, 3), r).put(b.middle() + (length - 1) / 2, -5, "o/n/m"); };
}
Part pump(int length, Ramp r) {
    return [=](Bench& b) {
        const int x = b.middle() - length / 2;
        b.part(box(x, 1, length, 4), r);
        for (int k = 1; k < length; k += 2) b.put(x + k, 2, {r.lo, '/', r.lo});
    };
}
void rust_spots(Bench& b) { b.put(-5, -1, "g gg/  g"); }
void hammer(Bench& b) { b.put(-6, -4, "hh/ gh"); }
void sight(Bench& b) { b.put(-1, -2, "i"); }

// All that makes a revolver, larger than it need be: hammer, guard, a fluted cylinder and the rod below the barrel.
static void grand_revolver(Bench& b) {
    b.part(poly({{1, 3}, {7, 3}, {5, 8}, {4, 12}, {-1, 12}, {-1, 10}, {1, 7}}), bone, 1, 2).put(1, 8, "bb/bb").hold(2, 8);
    b.part(rows(6, 5, "#     #/#     #/##   ##/ #####"), gold, 0, 0).put(9, 6, "A/A");
    b.part(poly({{0, -1}, {2, -3}, {14, -3}, {14, 5}, {1, 5}, {0, 3}}), gold, 1, 1).part(rows(-3, -5, "##/###/ ##/  #"), gold, 1, 0);
    b.part(oval(5, -4, 9, 10, 4), steel, 2, 2);
    for (int y : {-2, 1, 4}) b.put(7, y, "AAAAA");
    b.go(14).part(box(0, -3, 10, 4), gold, 1, 1).part(box(0, 2, 7, 2), steel, 1, 0).part(box(8, -5, 2, 2), red, 0, 0);
    b.part(box(9, -4, 3, 6), gold, 1, 1).go(12);
}

// Guns that are something else as well.
void moth_wing(Bench& b, int side) {
    b.part(poly({{0, 0}, {-7, side * 2}, {-10, side * 6}, {-6, side * 8}, {2, side * 3}}), violet);
    b.part(poly({{2, 0}, {-5, side * 6}, {-6, side * 11}, {-1, side * 13}, {5, side * 10}, {6, 0}}), pink);
    b.put(-2, side * 8 - 1, "ih/hg");
}
static void moth(Bench& b) {
    // Goes 9 forward to place the wing, then 8 back for the body, which is painted over the wing's
    // root. With the last go of 15 the moth takes up 16.
    moth_wing(b.go(9), -1);
    b.go(-8).part(oval(0, -3, 13, 6, 2.4), violet).part(oval(1, -1, 5, 4, 2), cyan, 0, 1).put(2, 0, "Wo");
    b.part(oval(10, -4, 6, 6, 2.4), bone).put(13, -2, "00/b0").put(14, -8, "  I/ I/ G/G").go(15);
}
static void candle(Bench& b) {
    b.part(box(0, -4, 2, 9), gold).part(box(2, -2, 8, 4), bone).put(4, 1, " I  I/ G").go(11);
    b.light(-1, -2, " eee/eiiife/iWWWiife/eiiife/ eee");
}
static void wasp(Bench& b) {
    b.part(poly({{5, -3}, {0, -10}, {-5, -12}, {-7, -9}, {-3, -4}, {1, -2}}), feather);
    b.part(poly({{0, -4}, {7, -4}, {12, -1}, {12, 1}, {7, 4}, {0, 4}}), gold);
    for (int x : {2, 6}) b.put(x, -4, "11/11/11/11/11/11/11/11");
    b.part(box(12, -1, 4, 1), steel, 0, 0).go(16);
}
static void knuckle(Bench& b) { b.part(oval(0, -4, 4, 4, 2) | oval(0, 0, 4, 4, 2), bone).go(4); }
static void icicles(Bench& b) {
    for (auto [x, length] : {std::pair{1, 5}, {5, 8}, {9, 6}, {13, 4}})
        b.part(poly({{x - .5, 0}, {x + 3.5, 0}, {x + 1.5, length + 2}}), ice);
    b.part(box(0, -2, 17, 4) | box(17, -1, 3, 2), ice);
    b.part(rows(0, -4, "  ####    ###/################/### ##### ### #"), feather, 1, 0).go(20);
    b.light(-17, -6, "W     o      W/         W").light(-4, 4, "o/  W");
}
static void gear(Bench& b) {
    b.part(oval(0, -5, 10, 10, 2) | box(4, -6, 2, 12) | box(-1, -1, 12, 2), gold);
    b.part(oval(2, -3, 6, 6, 2), cyan, 0, 1).put(3, -2, "Wo/o").go(10);
}
static void crank(Bench& b) {
    b.part(box(2, -8, 1, 5), steel, 0, 0).part(box(1, -10, 3, 3), red, 1, 0).part(oval(0, -5, 8, 10, 3), gold);
    // The middle barrel comes last because it overlaps the upper one in row -2. All three run to
    // 22, two past the go, and the ring that follows closes over their ends.
    for (int y : {-4, 1, -2}) b.part(box(8, y, 14, 3), steel);
    b.part(box(13, -4, 2, 8), gold, 1, 0).go(20);
}
static void dragon(Bench& b) {
    b.part(rows(-2, -7, R"(
        ##
         ###
          ####  ##
           ########
          ###########
          #############
          #############
          ######
          #####
          ##########
            ########)"),
           red);
    b.put(6, -3, "W0").put(4, 0, "  W W W W/     W W").put(-2, -7, "hi/ hii/  ghi").go(13);
    b.light(-6, -1, "  ffe/ fiife/fiWWife/ fiife/  ffe");
}

static void keys(Bench& b) { b.part(box(0, -6, 7, 12), wood).part(box(1, -8, 6, 3), bone, 0, 0).put(2, -8, "0 0 /0 0").go(7); }
static void toad(Bench& b) {
    b.part(rows(0, -5, R"(
          ###
         #####
        ###########
        #############
        #############
        ####
        ####
        ############
         ##########)"),
           green);
    b.put(4, 0, "aaaaaaaa/abeifb").put(2, -4, "i0/00").put(5, 0, "W  W  W").go(13);
}
static void stove(Bench& b) {
    b.part(box(2, -9, 3, 5), iron).part(box(1, -10, 5, 2), iron).part(box(0, -5, 11, 11), iron);
    b.put(2, -2, "0000000/0eiWie0/0hiWWi0/0eiiie0/0000000").go(11);
}

static void cracked_lens(Bench& b) {
    b.part(oval(0, -7, 14, 14, 2), iron).part(oval(2, -5, 10, 10, 2), "mpr", 2, 1).put(5, -5, "W/ W/ WWW/   W/  W W/ W/W").go(14);
}
static void bullseye(Bench& b) {
    b.part(rows(0, -9, " ######/##    ##/#      #"), iron, 0, 0).part(box(0, -6, 9, 8), iron).put(2, -4, "hih/iWi/hih");
    b.part(poly({{8, -5}, {13, -8}, {13, 5}, {8, 2}}), gold).put(12, -6, "i/W/W/W/W/W/W/W/i/f").go(13);
}
static void fork(Bench& b) {
    b.part(rows(0, -4, "   ######/  #######/ ###/###/###/ ###/  #######/   ######"), gold).go(10).light(-5, -2, "  oW/nWWo/ oWn/  n");
}
static void bulb(Bench& b) {
    b.part(rows(-1, -10, " ###/######/ ######/  #####"), gold).ball(oval(0, -7, 12, 9, 2.1), red).part(box(11, -4, 8, 2), steel);
    // The second disc starts one row lower and is two rows shorter, so both are centred on the
    // rod.
    for (int k : {0, 1}) b.part(oval(12 + k * 3, k - 7, 2, 8 - k * 2, 4), gold, 1, 0);
    b.part(oval(18, -5, 4, 4, 2), cyan).go(22);
}
static void prism(Bench& b) {
    b.part(poly({{0, 5}, {5.5, -6}, {11, 5}}), "noW").put(5, -3, "W/W/W").go(11);
    b.light(-3, -3, "bbbb/fffffff/ iiiiiiii/ lllllllll/  nnnnnnn/  tttt");
}
static void eye(Bench& b) {
    b.part(oval(0, -6, 13, 13, 2.2), violet).ball(oval(3, -4, 10, 9, 2), feather);
    b.part(oval(8, -3, 5, 7, 2), red).put(10, -1, "00/00/00").put(9, -2, "W").go(13);
}
static void lighthouse(Bench& b) {
    const Shape tower = poly({{0, -5}, {16, -3}, {16, 4}, {0, 6}});
    b.part(tower, bone, 1, 2);
    for (int x : {3, 11}) b.part(tower & box(x, -9, 4, 18), red);
    b.part(box(16, -5, 2, 11), steel).part(box(18, -2, 4, 5), gold, 0, 0).put(18, -2, "iWWi/WWWW/WWWW/WWWW/iWWi");
    b.part(poly({{22, -4}, {26, 0}, {26, 1}, {22, 5}}), red).go(26);
    b.light(-9, -8, "i     i/ i   i").light(-9, 7, " i   i/i     i");
}
static void eclipse(Bench& b) {
    b.part(oval(0, -7, 14, 14, 2), dark, 0, 0).go(14);
    // Counted back from 14, the ring of light starts at -1, -8, one pixel outside the disc. As
    // light it covers the outline there instead of being framed by it.
    b.light(-15, -8, R"(
             iiiiii
           iiWWWWWWii
          iWWi    iWWi
         iWi        iWi
         iW          Wi
        iWi          iWi
        iW            Wi
        iW            Wi
        iW            Wi
        iW            Wi
        iWi          iWi
         iW          Wi
         iWi        iWi
          iWWi    iWWi
           iiWWWWWWii
             iiiiii)");
}

static void fireworks(Bench& b) {
    // The middle rocket comes last: its gold tip is 7 rows high and shares one row with the tip
    // above and one with the tip below.
    for (auto [y, r] : {std::pair{-8, red}, {4, blue}, {-2, green}}) {
        b.part(box(0, y, 12, 5), r).put(4, y, {r.hi, '/', r.hi, r.hi, '/', ' ', r.hi, r.hi, '/', ' ', ' ', r.hi});
        b.part(poly({{11, y - 1}, {18, y + 2}, {18, y + 3}, {11, y + 6}}), gold);
    }
    b.part(box(1, -8, 2, 17), bone, 1, 0).go(18).light(-21, -9, "i f/ f/i i").light(-20, 7, " f/i i/ f");
}
static void pumpkin(Bench& b) {
    b.part(box(4, -9, 3, 4), green).ball(oval(0, -6, 15, 13, 2.4), ember, 1, 1.4);
    for (int x : {3, 8}) b.put(x, -5, "d/d");
    b.put(5, -3, "i    i/Wi  Wi/ii  ii").put(4, 1, "i i i i/iWiWiWi/ iiiii").go(15);
}

// Traced for guard_rifle: the stock sets the hand at 29, 36 and leaves the cursor at 30, the body
// brings it to 40, the glass lies on 32 to 38, and barrel 7 and ring 2 end at 49, the muzzle. An
// addition such as glass or scope must directly follow the part it sits on, since the next go
// changes middle.
SPRITES {
    weapon("rusty_pistol", worn, {grip(wood), body(7, iron), rust_spots, barrel(4, rust)});
    weapon("flintlock_pistol", plain, {hook, body(8, wood), hammer, barrel(7), ring()});
    weapon("water_pistol", plain, {grip(ember), body(9, ember), glass(7), barrel(2, green), ring(green)});
    weapon("brass_revolver", fine, {grip(wood), body(3, gold), chambers(steel), barrel(7, gold), sight});
    weapon("twin_pistol", fine, {grip(red), body(6, red, 6), pipes({7, 7}), ring(gold, 7)});
    weapon("candle_pistol", rare, {grip(wood), body(5, gold), candle});
    weapon("moth_pistol", rare, {grip(violet), moth, barrel(4, gold)});
    weapon("golden_revolver", epic, {grand_revolver});
    weapon("evening_star_pistol", legend, {grip(gold), ring(gold, 8), sky(12, 6, 6), evening_star(5)});

    weapon("old_rifle", worn, {stock(wood), body(9, wood), ring(bone, 4), barrel(9, iron, 2)});
    weapon("guard_rifle", plain, {stock(wood), body(10), glass(7), barrel(7), ring()});
    weapon("hunting_rifle", plain, {stock(wood), body(12, wood), scope(8, steel), barrel(9, steel, 2)});
    weapon("pocket_gun", plain, {wire, body(9, steel, 5), clip(7, gold), barrel(4), ring()});
    weapon("drum_gun", fine, {stock(red), body(10), drum(8, gold), barrel(5), ring()});
    weapon("wasp_gun", fine, {grip(wood), body(3), wasp});
    weapon("bone_rifle", fine, {stock(bone), body(14, bone, 3), knuckle});
    weapon("crank_gun", fine, {stock(wood), crank, ring(gold, 9)});
    weapon("icicle_rifle", rare, {stock(blue), body(4, blue), icicles});
    weapon("clockwork_gun", rare, {stock(wood), gear, barrel(9), ring()});
    weapon("dragon_gun", epic, {stock(gold), body(6, red), dragon});
    weapon("sunset_rifle", legend, {stock(gold), ring(gold, 8), sky(12, 6, 6), ring(gold, 8), sky(10, 4, 4), ring(gold, 6)});

    weapon("sawn_shotgun", worn, {stock(wood), body(4, iron, 5), pipes({7, 7}, iron)});
    weapon("pump_shotgun", plain, {stock(wood), body(8), barrel(10), pump(7, wood)});
    weapon("blunderbuss", fine, {stock(wood), body(7, wood), glass(5), bell(9, 3, 9, gold)});
    weapon("organ_shotgun", fine, {stock(wood), keys, pipes({9, 14, 11, 7}, gold)});
    weapon("toad_shotgun", rare, {stock(wood), body(5, gold), toad});
    weapon("stove_shotgun", epic, {stock(wood), stove, bell(8, 5, 11, gold)});

    weapon("cracked_lens", worn, {grip(bone), body(5, wood), cracked_lens});
    weapon("bullseye_lamp", plain, {grip(wood), bullseye});
    weapon("spark_fork", plain, {stock(wood), body(7), glass(5), fork});
    weapon("ray_pistol", fine, {grip(gold), bulb});
    weapon("coil_rifle", fine, {stock(blue), body(7, blue), coils(4, gold), glass(4)});
    weapon("prism_beam", rare, {stock(gold), body(6, blue), prism});
    weapon("eye_beam", rare, {stock(violet), body(4, violet), eye});
    weapon("lighthouse_beam", epic, {stock(wood), lighthouse});
    weapon("eclipse_beam", legend, {stock(gold), sky(8, 6, 6), ring(gold, 8), eclipse});

    weapon("rocket_launcher", plain, {stock(wood), body(14, green, 7), ring(gold, 9), warhead(9, 5, red)});
    weapon("firework_launcher", fine, {stock(wood), fireworks});
    weapon("pumpkin_mortar", rare, {stock(wood), body(5, gold), pumpkin});
}

}  // namespace art
