// The solid things of the heroes' skills and skins: bottles, paws, wings, drones, spirits, followers.
#include "pack/art/heroes/look.h"
#include "pack/art/shots/shot_parts.h"

namespace art::hero {
namespace {

// What the Alchemist throws.

Art flask(Ramp drink, const Shape& glass, const char* sign) {
    // The three glasses passed in begin at row 4, 5 or 6, but the drink is kept to the inside of
    // the glass and to rows from 8 on. All therefore show the same level with an empty space above
    // it, and the sign at row 9 lies in the drink.
    Art a(15, 16);
    a.part(box(6, 1, 3, 2), wood, 1, 1).part(box(6, 3, 3, 4) | glass, clear, 1, 1);
    return a.part(inner(glass) & box(0, 8, 15, 9), drink, 1, 1, false).put(6, 9, sign).outline().centre();
}
// The soup goes first and the steel over it. The soup's oval fills rows 1 to 7, but the pot's
// belly starts at row 5, so only rows 1 to 4 stay visible as a heap above the rim. The other way
// round, the soup would hang over the front.
Art pot(Ramp soup) {
    Art a(18, 14);
    a.part(oval(4, 1, 10, 7, 2), soup, 1, 0).part(box(1, 6, 16, 2) | (oval(3, 0, 12, 13, 3) & box(0, 5, 18, 9)), steel);
    return a.put(6, 2, "W").outline().centre();
}
Art egg() { return Art(11, 13).ball(oval(1, 1, 9, 11, 2), "lIW").put(3, 7, "k  k/  k").outline().centre(); }
Art firework(Ramp paper) {
    Art a(11, 19);
    a.part(box(3, 6, 5, 8), paper, 1, 1).part(poly({{5.5, 0}, {10, 7}, {1, 7}}), gold, 1, 1).put(3, 9, "WWWWW").put(5, 14, "E/E/i");
    return a.outline().centre();
}

// Carried and worn.

Art kite_shield(Ramp rim, Ramp field) {
    const Shape all = box(1, 1, 10, 6) | poly({{1, 7}, {11, 7}, {9, 11}, {6, 14}, {3, 11}});
    return Art(12, 15).part(all, rim, 1, 1).part(inner(all), field, 1, 1).put(4, 4, " ii/iWWi/iWWi/ ii").outline().centre();
}

Art paw(Ramp fur, Ramp claw) {
    Art a(22, 15);
    for (double y : {3., 7., 11.}) a.part(poly({{10, y - 1}, {16, y - 2}, {21, y + 2}, {15, y + 1}, {10, y + 2}}), claw, 1, 0);
    return a.ball(oval(1, 2, 12, 11, 2.4), fur).put(9, 5, {fur.lo, fur.lo, '/', '/', '/', fur.lo, fur.lo}).outline().mark("pivot", 4, 7);
}

// One outline is drawn three times, its corners pulled in by 0, 2 and 4; the largest must come
// first or it would cover the others. On the beat the tips trade heights: the peaks at columns 21
// and 11 stand at rows 2 and 3, then at rows 4 and 1, while the feet stay at row 25.
Art flaming_mane(int beat) {
    Art a(30, 26);
    const double y = beat * 2;
    const auto mane = [&](double in) {
        return poly({{26 - in, 25},
                     {27 - in, 12 + in},
                     {21, 2 + y + in * 2},
                     {17, 11 + in},
                     {11 + in, 3 - y + in * 2},
                     {9 + in, 13 + in},
                     {1 + in * 2, 8 + y + in},
                     {5 + in, 25}});
    };
    return a.fill(mane(0), 'e').fill(mane(2), 'f').fill(mane(4), 'i');
}

// 0 is folded, 1 spread.
Art wings(double spread) {
    Art a(56, 36);
    // Counting down paints the longest quill, k = 0, last and so in front.
    for (int k = 4; k >= 0; --k) {
        // Rows grow downwards, so a negative turn points up. spread widens the fan and lengthens
        // the quills at once. For k = 0, spread 0 gives turn .255 and far 12, a tip near (12, 25),
        // low beside the body; spread 1 gives turn -.9 and far 26, a tip near (8, 2).
        const double turn = 1.2 + (k * .38 - 2.1) * (.45 + .55 * spread), far = 12 + 14 * spread - k * (1 + spread * .6);
        const double x = 24 - std::cos(turn) * far, y = 22 + std::sin(turn) * far;
        const Shape quill = poly({{26, 20}, {x + 1, y - 3}, {x - 2, y}, {x + 1, y + 3}, {26, 25}});
        a.part(quill | mirror(quill, 56), k < 2 ? "8CW" : white, 1, 1);
    }
    return a.outline().mark("pivot", 28, 23);
}

// The Elf's guard, and what grows at her feet while she aims.
Art vine_guard(int beat) {
    Art a(38, 36);
    for (int k = 0; k < 3; ++k) {
        // An oval minus one set a row higher leaves a ring that is thicker at the bottom, and the
        // box keeps its lower part, so a loop passes in front of her and not behind. For k = 0 the
        // ring spans rows 19 to 31 and is kept from 24 on.
        const Shape loop = oval(3 + k, 19 - k * 8, 32 - 2 * k, 13, 2) - oval(5 + k, 18 - k * 8, 28 - 2 * k, 12, 2);
        a.part(loop & box(0, 24 - k * 8, 38, 12), green, 1, 0).put(k % 2 ? 30 : 2, 21 - k * 8 + beat, " ll/llk/lk");
    }
    return a.put(17, 29, " w/wiw/ w").put(28, 11, " x/xix/ x").outline();
}
Art undergrowth(Ramp stalk, const char* bloom) {
    Art a(44, 18);
    for (int k = 0; k < 7; ++k) {
        const double x = 4 + k * 6, foot = 12 + 4 * std::sin(k * circle / 12), high = 5 + 4 * chance(k + 1);
        a.part(poly({{x - 2, foot}, {x + k % 3 - 1, foot - high}, {x + 2, foot}}), stalk, 1, 0);
        // The stalk's tip is at x + k % 3 - 1, so starting one column to its left puts the middle
        // of a three-wide bloom on it. For k = 2 the tip is at 17 and the bloom covers 16 to 18.
        if (k % 2 == 0) a.put(int(x) - 2 + k % 3, int(foot - high) - 1, bloom);
    }
    return a.outline().mark("pivot", 22, 12);
}

Art thorn(double grown) {
    Art a(24, 32);
    // The outer two lean away from the middle: the one at 5 ends at 2.9, the one at 19 at 21.1.
    // The middle one comes last to stand in front. Only the height follows grown, so all stay
    // rooted at row 31: the middle tip is at row 22.3 for .3 and at row 2 for 1.
    for (const auto& [x, high] : {std::pair{5., 15.}, {19., 18.}, {12., 29.}})
        a.part(poly({{x - 4, 31}, {x + (x - 12) * .3, 31 - high * grown}, {x + 4, 31}}), "qrW", 1, 2);
    return a.outline();
}

Art clock(int sixteenths) {
    Art a(17, 17);
    // With x first and y turned round, atan2 gives 0 at the top and grows clockwise; adding circle
    // before fmod lifts the negative left half above half a circle. With 4 sixteenths, (11, 5) at
    // an eighth is gone and (11, 8) at exactly a quarter is not. 0 leaves the dial whole and 16
    // clears it, hence the 17 frames filed below.
    const Shape gone{[=](int x, int y) { return std::fmod(std::atan2(x - 8., 8. - y) + circle, circle) < sixteenths * circle / 16; }};
    a.part(oval(1, 1, 15, 15, 2), gold, 1, 1).fill(oval(3, 3, 11, 11, 2), '1').fill(oval(3, 3, 11, 11, 2) & gone, 'o');
    return a.put(8, 8, "W").outline().centre();
}

// The Robot's antenna, and its drones: a hull for each family of skins, with a short or a forked barrel.
Art antenna(int beat) {
    Art a(11, 11);
    return a.ball(oval(2, 2, 7, 7, 2), "noW").outline('m').put(beat ? 0 : 9, beat ? 2 : 6, "oW").centre();
}
Art drone(const Shape& hull, Ramp paint, Ramp trim, bool forked) {
    Art a(22, 18);
    // The forks lie on rows 5 to 6 and 11 to 12, the single barrel on 8 to 10, so row 9 is close
    // to the middle of either and one muzzle mark serves both.
    a.part(forked ? box(12, 5, 8, 2) | box(12, 11, 8, 2) : box(12, 8, 9, 3), trim, 1, 1).ball(hull, paint);
    return a.fill(oval(8, 7, 6, 5, 2.4), '0').put(10, 8, "oW/oo").outline().centre().mark("muzzle", 21, 9);
}
void drones(const std::string& name, const Shape& hull, Ramp paint, Ramp trim) {
    add("drone_" + name, drone(hull, paint, trim, false));
    add("drone_" + name + "_forked", drone(hull, paint, trim, true));
}

// Spirits that stand behind a hero for a moment: light, without ink.

Art spirit(const Shape& figure, Ramp r, int x, int y, const char* features) {
    Art a(48, 48);
    // The order counts: the whole figure gets the middle tone, then the ring left by taking away
    // its inside gets the bright one. Swapped, the first fill would wipe the ring out.
    return a.fill(figure, r.mid).fill(figure - inner(figure), r.hi).put(x, y, features).outline(r.lo);
}
Shape pair_of(const Shape& left) { return left | mirror(left, 48); }
Art fire_god() {
    const Shape flames = poly({{10, 46}, {5, 22}, {11, 27}, {12, 8}, {18, 16}, {24, 1}, {24, 46}});
    return spirit(pair_of(flames | oval(1, 30, 12, 12, 2)), "def", 15, 19, "WW              WW/iWWW          WWWi/ iiWW        WWii");
}
Art thunder_god() {
    const Shape half = poly({{24, 9}, {17, 9}, {12, 1}, {13, 14}, {15, 22}, {7, 22}, {1, 8}, {1, 28}, {13, 33}, {15, 46}, {24, 46}});
    return spirit(pair_of(half), "pqo", 17, 13, "ii          ii/ iWW      WWi/  WW      WW///   WWWWWWWW/   W W  W W");
}
Art bear_spirit() {
    const Shape half = oval(8, 3, 10, 10, 2) | oval(9, 7, 30, 26, 2.4) | oval(1, 24, 14, 16, 2) | oval(8, 26, 32, 21, 2.4);
    return spirit(pair_of(half), "ghi", 16, 13,
                  "WW            WW/ WWW        WWW///      DDDD/       DD/   DDDDDDDDDD/   DWDDDDDDWD/   DDDDDDDDDD/    DWDDDDWD");
}
Art fist_spirit() {
    Shape fist = oval(12, 16, 26, 20, 3.5) | box(17, 34, 16, 12) | oval(7, 22, 10, 11, 2);
    for (int x : {13, 19, 25, 31}) fist = fist | oval(x, 10, 7, 14, 3);
    return spirit(fist, "efi", 19, 13, "d     d     d/d     d     d/d     d     d/d     d     d/d     d     d/d     d     d//dddddddddd");
}
Art fan_spirit() {
    const Shape fan = oval(1, 8, 46, 46, 2) & poly({{24, 42}, {-8, 16}, {24, -10}, {56, 16}});
    Art a = spirit(fan, "noW", 0, 0, "");
    // The ribs start at (23, 41) and stand straight up or .36 and .72 radians to either side. The
    // outermost would stick out past the rim without the cut to the fan.
    for (int k = -2; k <= 2; ++k) a.fill(slide(Way{-circle / 4 + k * .36, 0}.line(0, 0, 32, 0), 23, 41) & fan, 'm');
    return a;
}
Art full_moon(Ramp r) {
    return Art(34, 34)
        .ball(oval(1, 1, 32, 32, 2), r)
        .part(oval(8, 18, 7, 6, 2) | oval(18, 9, 5, 5, 2) | oval(21, 21, 4, 4, 2), {r.lo, r.lo, r.mid}, 0, 0, false)
        .centre();
}
Art lotus_flower() {
    Art a(52, 30);
    // The petals go from the outside in, so the middle one covers its neighbours. The tips sink
    // with their distance from the middle, from row 2 at 26 to row 18.8 at 2 and 50.
    for (double x : {2., 50., 10., 42., 18., 34., 26.})
        a.part(poly({{x, 2 + std::abs(x - 26) * .7}, {x / 2 + 20, 20}, {26, 28}, {x / 2 + 6, 20}}), "wxW", 1, 1);
    return a.outline('v').mark("pivot", 26, 24);
}
Art melted_snowman() {
    Art a(38, 14);
    a.part(oval(1, 7, 36, 6, 2), "qrC", 1, 1).ball(oval(12, 3, 13, 8, 2), white).part(poly({{22, 5}, {30, 3}, {23, 8}}), ember, 1, 0);
    return a.put(16, 5, "0  0").outline();
}

Art bat(int beat, Ramp wing, Ramp body) {
    Art a(21, 15);
    // Both poses begin and end at the shoulder, (9, 6) and (9, 10), so the wing turns on a fixed
    // hinge while its tip goes from row 1 to row 13.
    const Shape left = beat ? poly({{9, 6}, {3, 6}, {1, 13}, {4, 10}, {6, 12}, {9, 10}}) : poly({{9, 6}, {1, 1}, {2, 8}, {5, 7}, {9, 10}});
    a.part(left | mirror(left, 21), wing, 1, 1).ball(oval(7, 4, 7, 8, 2) | rows(8, 2, "#   #/## ##"), body);
    return a.put(9, 6, "i i//W W").outline().centre();
}

Art plague_skull(int beat) {
    Art a(22, 34);
    shine(a, oval(1, 13, 20, 20, 2) | poly({{1, 22}, {4. + beat * 2, 4}, {9, 12}, {13. - beat * 2, 0}, {21, 22}}), green);
    return a.part(oval(4, 16, 14, 11, 2.4) | box(7, 25, 8, 5), bone)
        .put(6, 20, "000   000/0l0   0l0/000 0 000///  0 0 0")
        .outline('j')
        .mark("pivot", 11, 24);
}

// A torn piece of a costume.
Art scrap(Ramp cloth, const char* sign) {
    Art a(16, 16);
    return a.part(poly({{2, 2}, {8, 1}, {14, 4}, {12, 8}, {15, 13}, {9, 12}, {6, 15}, {1, 11}, {4, 7}}), cloth).put(7, 5, sign).outline();
}

// Followers, and what is pinned on.

Art small_fish(int beat) {
    Art a(16, 11);
    a.part(poly({{6, 5.5}, {1, 1. + beat}, {1, 10. - beat}}), gold, 1, 0).ball(oval(4, 2, 11, 7, 2), ember);
    return a.put(11, 4, "W0").outline().centre();
}
Art bee(int beat) {
    Art a(13, 12);
    a.part(oval(3, 1 + beat * 2, 5, 5, 2), "BCW", 1, 0).ball(oval(1, 4, 11, 7, 2), gold).put(4, 5, "0 0/0 0  0/0 0/0 0/0 0");
    return a.outline().centre();
}
Art satellite(int beat) {
    Art a(19, 12);
    a.part(box(1, 4, 5, 5) | box(13, 4, 5, 5), blue, 1, 1).ball(oval(6, 3, 7, 7, 2), steel).put(9, 1, beat ? "c/B" : "a/B");
    return a.outline().centre();
}
Art rosette(Ramp r) {
    return Art(8, 10).part(rows(2, 5, "#  #/#  #/#  #"), red, 0, 0).ball(oval(1, 1, 6, 6, 2), r, 1, 1).outline().centre();
}
Art spare_hat() {
    Art a(15, 13);
    return a.part(oval(2, 1, 4, 10, 2) | oval(9, 1, 4, 10, 2), white)
        .put(3, 3, "x      x/xx     xx/xx     xx")
        .part(box(2, 10, 11, 2), pink, 1, 0)
        .outline();
}

// add files its pictures as the frames of one name, in the order given. The thorn runs through .3,
// .8, 1 and .95, so it shoots past its resting height and then settles.
SPRITES {
    const Shape round = oval(2, 5, 11, 10, 2), cone = poly({{6, 4}, {9, 4}, {14, 15}, {1, 15}}), square = box(3, 6, 9, 9);
    add("flask_of_poison", flask(green, cone, "WWW/W0W"));
    add("bottle_of_fire", flask(ember, round, " i/iWi/iWi"));
    add("bottle_of_frost", flask(cyan, square, " W/WWW/ W"));
    add("bottle_of_gas", flask(green, round, "W/  W/ W"));
    add("bad_egg", egg());
    for (const auto& [name, ramp] : {std::pair{"fire", ember}, {"frost", cyan}, {"gas", green}}) {
        // name is a plain C string here, and two of those cannot be joined with +, so one side is
        // made a std::string first.
        add(std::string("pot_of_") + name, pot(ramp));
        add(std::string("firework_of_") + name, firework(ramp));
    }
    add("paladin_shield", kite_shield(gold, blue));
    add("paladin_shield_silver", kite_shield(steel, violet));
    add("paladin_shield_red", kite_shield(gold, red));
    add("paladin_shield_green", kite_shield(wood, green));
    add("paladin_shield_dark", kite_shield(ember, night));
    add("plague_skull", plague_skull(0), plague_skull(1));
    add("grave_light", orb(8, green), orb(7, green, 1.3));
    add("acid_drop", streak(5, 6, green));
    add("skin_fragment_ember", scrap(ember, " i/iWi/iWi"));
    add("skin_fragment_briar", scrap(green, "bcb/bbb/ a"));
    add("skin_fragment_storm", scrap(blue, "  i/ iW/iW/i"));
    add("wolf_paw", paw(slate, bone));
    add("wolf_paw_white", paw(white, bone));
    add("wolf_paw_striped", paw("ehi", bone));
    add("wolf_paw_burning", paw(night, "efi"));
    add("wolf_paw_gilded", paw("1pA", gold));
    add("wolf_mane", flaming_mane(0), flaming_mane(1));
    add("wolf_thorn", thorn(.3), thorn(.8), thorn(1), thorn(.95));
    add("priest_wings", wings(0), wings(.4), wings(.8), wings(1));
    add("vine_guard", vine_guard(0), vine_guard(1));
    add("undergrowth", undergrowth(green, " i/iWi/ i"));
    add("undergrowth_of_lilies", undergrowth(green, "x x/xWx/ w"));
    add("undergrowth_of_briars", undergrowth(violet, "bcb/bbb/ a"));
    add("undergrowth_of_the_moon", undergrowth(blue, "WW/W/WW"));
    std::vector<Art> hours;
    for (int sixteenths = 0; sixteenths <= 16; ++sixteenths) hours.push_back(clock(sixteenths));
    add("cd_clock", hours);

    add("robot_antenna", antenna(0), antenna(1));
    drones("tin", oval(3, 4, 12, 11, 2.6) | box(8, 1, 2, 4) | box(4, 1, 10, 1), cyan, steel);
    drones("lamp", poly({{9, 1}, {16, 6}, {14, 16}, {4, 16}, {2, 6}}), white, red);
    drones("buoy", oval(3, 6, 12, 10, 2) | poly({{9, 0}, {12, 8}, {6, 8}}), red, white);
    drones("horn", poly({{2, 7}, {14, 1}, {16, 9}, {14, 17}, {2, 11}}), gold, wood);
    drones("bell", oval(4, 2, 10, 12, 2.2) | poly({{4, 8}, {14, 8}, {17, 16}, {1, 16}}), gold, blue);

    add("spirit_of_fire", fire_god());
    add("spirit_of_thunder", thunder_god());
    add("spirit_of_the_bear", bear_spirit());
    add("spirit_of_the_fist", fist_spirit());
    add("spirit_of_the_fan", fan_spirit());
    add("full_moon", full_moon("8CW"));
    add("burning_moon", full_moon(ember));
    add("lotus_flower", lotus_flower());
    add("melted_snowman", melted_snowman());
    add("rose_bat", bat(0, pink, red), bat(1, pink, red));
    add("moon_bat", bat(0, red, white), bat(1, red, white));

    add("follower_fish", small_fish(0), small_fish(1));
    add("follower_bee", bee(0), bee(1));
    add("follower_satellite", satellite(0), satellite(1));
    add("rosette", rosette(gold));
    add("rabbit_ear_hat", spare_hat());
}

}  // namespace
}  // namespace art::hero
