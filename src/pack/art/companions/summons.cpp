// What skills, staffs and statues call up, and the small guns of those who have no hands.
#include "pack/art/companions/limbs.h"

namespace art::companion {
namespace {

// grown runs from 0 to 3 and only sets how high the head is and whether it is a bud or a mouth.
Art vine(Gait g, Ramp leaf, Ramp bud, int grown = 3) {
    Art a(26, 30);
    // The dead plant uses neither leaf nor bud, so every kind of vine leaves the same remains.
    if (g.down) {
        a.part(limb({{12, 28}, {10, 21}, {15, 19}, {19, 25}}, 3, 2), wood, 0, 1).part(oval(16, 23, 8, 6, 2), "DGE", 1, 1);
        return a.part(oval(3, 26, 9, 3, 2), wood, 1, 1).rim().outline();
    }
    // Each missing step of growth lowers the head by six rows: 26, 20 and 14 for 0, 1 and 2,
    // against 8 when full-grown, before the bob.
    const double x = 12 + g.sway + (g.strikes ? 3 : 0), y = 8 + g.bob + (3 - grown) * 6;
    // The root stays at column 12, row 28 whatever the gait, so sway and strike bend the stalk
    // instead of moving the plant.
    a.part(limb({{12, 28}, {15, 23}, {9, y + 9}, {x - 1, y + 2}}, 4, 2.5), leaf, 1, 1);
    a.part(poly({{12, 28}, {5, 21}, {1, 22}, {4, 27}}) | poly({{13, 28}, {20, 22}, {25, 24}, {20, 28}}), leaf, 1, 1);
    if (grown < 2) return a.ball(oval(x - 4, y - 3, 7, 7, 2), bud, 1, 1).rim().outline();
    a.part(poly({{x - 3, y}, {x - 9, y - 4}, {x - 7, y + 1}, {x - 9, y + 5}}), leaf, 1, 1)
        .ball(oval(x - 5, y - 6, 14, 12, 2.1), bud, 1.2, 1.4);
    // Half the height of the open mouth at its outer end. The wedge reaches past the head and is
    // cut to what is drawn, so the mouth opens right through the edge.
    const double gape = g.strikes ? 4 : 1.6;
    a.fill(poly({{x, y + 1}, {x + 10, y + 1 - gape}, {x + 10, y + 1 + gape}}) & a.drawn(), '0');
    a.put(int(x) + 4, int(y) - (g.strikes ? 1 : 0), "W W").put(int(x) - 2, int(y) - 4, "W   W/  /W");
    return a.rim().outline();
}
void add_vine(const std::string& name, Ramp leaf, Ramp bud) {
    add(name + "_idle", vine({}, leaf, bud), vine({.bob = 1, .sway = 1}, leaf, bud));
    add(name + "_grows", vine({}, leaf, bud, 0), vine({}, leaf, bud, 1), vine({}, leaf, bud, 2));
    // The head draws back to column 10 and then snaps to 15, which gives the bite its reach with
    // only two frames.
    add(name + "_attack", vine({.bob = 1, .sway = -2}, leaf, bud), vine({.strikes = true}, leaf, bud));
    add(name + "_dead", vine({.down = true}, leaf, bud));
}
Art bloom(Ramp petals) {
    Art a(11, 11);
    return a.part(oval(1, 3.5, 9, 4, 2) | oval(3.5, 1, 4, 9, 2), petals, 1, 1).put(4, 4, " i/iWi/ i").outline().centre();
}

// blink counts only while the turret is whole; the broken picture returns before it is looked at.
Art turret(int blink, bool broken) {
    Art a(26, 22);
    const double y = broken ? 5 : 0;
    a.part(limb({{13, 13 + y}, {13, 20}}, 2), slate, 0, 0);
    // The feet stand on row 20 either way. When broken, the hips sink by 5 and the knees by half
    // of that, so the legs fold under the body.
    a.part(limb({{10, 12 + y}, {4, 15 + y / 2}, {3, 20}}, 2.5) | limb({{16, 12 + y}, {22, 15 + y / 2}, {23, 20}}, 2.5), steel, 1, 1);
    a.ball(oval(6, 4 + y, 14, 11, 2.6), broken ? Ramp("DgE") : gold, 1, 1.4).part(box(7, 12 + y, 12, 2), slate, 1, 0);
    if (broken) return a.put(11, 9, " 0/00/ 0/ 00").put(14, 1, " 7/7/ 77/  7/ 7").rim().outline();
    return a.put(8, 2, blink ? "o/B" : "m/B").rim().outline();
}
Art turret_gun() {
    Art a(20, 11);
    a.part(box(8, 3, 9, 2) | box(8, 6, 9, 2), steel, 1, 0).part(box(16, 2, 3, 7), gold, 1, 1).part(oval(1, 1, 10, 9, 3), steel, 1, 1);
    // The marks are pixel positions in this drawing: the pivot lies in the round housing and the
    // muzzle one column past the barrel's end at 18. Move the parts and these must follow.
    return cell(a, 3, 3, 6, 4).outline().mark("pivot", 5, 5).mark("muzzle", 19, 5);
}
Art spark_gun() {
    Art a(13, 8);
    a.part(poly({{1, 3}, {7, 3}, {11, 1}, {11, 7}, {7, 5}, {1, 5}}), gold, 1, 1).put(10, 3, "oo/oo");
    return a.outline().mark("pivot", 1, 4).mark("muzzle", 12, 4);
}

// risen: pixels above the ground. clench: 0 open, 1 a fist.
Art ghost_hand(int risen, double clench, int lean) {
    Art a(30, 32);
    // y falls as the hand rises, from 26 at a risen of 4 to 2 at 28; palm, fingers and eye all
    // hang from it.
    const double x = 14 + lean, y = 30 - risen;
    a.part(limb({{14, 34}, {x, y + 15}}, 6), "mno", 1, 2);
    for (int i = 0; i < 4; ++i) {
        // An open hand fans its fingers by up to 2.25 columns to either side, with the inner two 8
        // high and the outer two 6. In a fist the fan closes to 0 and the heights shrink to 3.2
        // and 2.4.
        const double root = x - 4 + i * 2.8, spread = (i - 1.5) * 1.5 * (1 - clench), tall = (i == 0 || i == 3 ? 6 : 8) * (1 - .6 * clench);
        // Clenching also pushes the tips up to three columns sideways, so that the fingers curl as
        // well as shorten.
        const Joint tip{root + spread + 3 * clench, y + 9 - tall};
        a.part(limb({{root, y + 11}, {root + spread, y + 10 - tall * .7}, tip}, 3, 2), ghostly, 1, 1);
    }
    a.part(oval(x - 6, y + 8, 12, 9, 2.6) | limb({{x - 4, y + 14}, {x - 9 + 4 * clench, y + 9}}, 3.4, 2.2), ghostly, 1, 1, false);
    a.put(int(x) - 2, int(y) + 11, " 000/0tWt0/ 000").fill(box(0, 30, 30, 2), '.');
    // The pool ignores risen and lean and is laid last, so the arm seems to come up through it in
    // every frame.
    return a.part(oval(5, 27, 19, 4, 2.2), violet, 1, 1).put(9, 28, "1111111111").rim().outline();
}

Art snowman(Gait g) {
    Art a(28, 32);
    if (g.down) {
        a.part(oval(1, 25, 26, 6, 2), white, 1, 1)
            .part(oval(7, 21, 11, 7, 2), white, 1, 1)
            .part(poly({{17, 20}, {24, 22}, {22, 28}, {15, 26}}), steel, 1, 1);
        return a.put(10, 24, "0  0/ eee").put(3, 27, "bbbbb").rim().outline();
    }
    // Standing, the head keeps still and only the arms follow the sway; walking, the head rocks
    // with them.
    const int y = g.bob, x = g.beat < 0 ? 0 : g.sway, arm = g.strikes ? -7 : g.sway;
    a.part(limb({{7, 21. + y}, {2, 18. + y + arm}}, 1.5) | limb({{20, 21. + y}, {26, 18. + y + arm}}, 1.5), wood, 0, 0);
    // Top and height take y with opposite signs, so the snowball squashes from above and its foot
    // stays put. strikes counts as 0 or 1 here and widens it by one column on each side.
    a.ball(oval(5 - g.strikes, 17 + y, 18 + 2 * g.strikes, 14 - y, 2.3), white, 1, 1.6)
        .put(15, 23 + y, "n//n")
        .ball(oval(7 + x, 7 + y, 14, 12, 2.3), white, 1, 1.2);
    a.part(box(8 + x, 17 + y, 12, 2) | box(7, 18 + y, 3, 6 - g.sway), red, 1, 1)
        .part(poly({{10. + x, 1. + y}, {17. + x, 1. + y}, {19. + x, 9. + y}, {8. + x, 9. + y}}), steel, 1, 1);
    return a.put(12 + x, 11 + y, g.strikes ? "oo  oo/oo  oo" : "00  00/00  00").put(15 + x, 13 + y, "ffffeee/eeee").rim().outline();
}

Art wolf(Gait g, Ramp coat, Ramp ruff) {
    Art a(36, 26);
    const double y = g.down ? 5 : g.bob, x = g.strikes ? 2 : 0;
    const auto leg = [&](double hip, int pair, Ramp r) {
        const Joint f = g.foot(pair, 4);
        if (!g.down) a.part(limb({{hip, 17 + y}, {hip - 1 + f.x / 2, 21}, {hip + f.x, 23.5 + f.y}}, 4, 2.6), r, 0, 1);
    };
    // The far legs come before the body and in darker tones, the near ones after it. Pairs are
    // crossed: the far foreleg moves with the near hind leg, as in a trot.
    leg(12, 1, {coat.lo, coat.lo, coat.mid}), leg(22, 0, {coat.lo, coat.lo, coat.mid});
    a.part(limb({{9, 14 + y}, {5, 12 + y + g.sway}, {2.5, 7 + y * 2 + g.sway}}, 5, 2.5), coat, 1, 1)
        .part(oval(7, 11 + y, 17, 9, 2.5), coat, 1, 1);
    leg(10, 0, coat), leg(20, 1, coat);
    a.part(poly({{17, 9 + y}, {26, 11 + y}, {25, 18 + y}, {22, 21 + y}, {20, 17 + y}, {17, 18 + y}, {18, 14 + y}, {14, 13 + y}}), ruff, 1,
           1);
    // In death the head sinks by 9 while the body sinks by 5, so it comes to lie lower than the
    // back.
    const double h = g.down ? 9 : y;
    a.part(poly({{19 + x, 1 + h}, {24 + x, 6 + h}, {19 + x, 9 + h}}) | poly({{26 + x, 1 + h}, {29 + x, 8 + h}, {24 + x, 6 + h}}) |
               oval(18 + x, 5 + h, 12, 10, 2.3),
           coat, 1, 1);
    a.part(box(26 + x, 9 + h, 7, 3), ruff, 1, 1)
        .part(limb({{26 + x, 13 + h}, {31 + x, 13 + h + 3 * g.strikes}}, 2), ruff, 0, 1)
        .put(int(31 + x), int(9 + h), "00");
    // These teeth have fixed pixels, fitted to a strike without bob. If the strike gets a bob,
    // they have to move with h.
    if (g.strikes) a.put(29, 12, "bW W/bb");
    return a.put(int(23 + x), int(8 + h), eye(g, "00/0o0")).rim().outline();
}

Art spider(Gait g) {
    Art a(30, 20);
    const double y = g.down ? 4 : g.bob;
    for (int i = 0; i < 4; ++i) {
        // Legs spread from -6.6 to 6.6 columns around their hips, so standing feet reach from
        // about column 3 to 28 on a canvas of 30.
        const double hip = 11 + i * 3, out = (i - 1.5) * 4.4;
        const Joint f = g.foot(i % 2, 1.6);
        // A dead spider's legs fold upwards over its body, ending near row 4, with no use of the
        // foot positions.
        a.part(g.down ? limb({{hip, 14}, {hip + out * .7, 6}, {hip + out * .2, 4}}, 1.6)
                      : limb({{hip, 13 + y}, {hip + out, 9 + y + f.y}, {hip + out * 1.25 + f.x, 18 + f.y}}, 1.8),
               "suu", 0, 0);
    }
    a.ball(oval(4, 3 + y, 14, 12, 2.1), violet, 1, 1.6).put(8, int(6 + y), " WWW/WWWWW/W0W0W/ WWW/ W W");
    const int x = g.strikes ? 2 : 0;
    a.part(oval(16 + x, 8 + y - x, 9, 8, 2.3), soot, 1, 1)
        .put(19 + x, int(10 + y) - x, g.down ? "7 7/ 7" : "ll ll/lk lk")
        .put(20 + x, int(15 + y) - x, "W W");
    return a.rim().outline();
}

// It never quite got out of its egg.
Art egg_rabbit(Gait g) {
    Art a(20, 28);
    // It hops one row on odd beats. A standing beat is negative, and its remainder is then never
    // 1, so it stays down.
    const double y = 2 + g.bob - (g.beat % 2 == 1 ? 1 : 0);
    boots(a, 5, 24, g.beat < 0 ? Feet{} : step[g.beat], white, 5);
    a.part(limb({{8, 10 + y}, {6. - g.sway, 2 + y}}, 3.6) | limb({{13, 10 + y}, {14. - g.sway, 2 + y}}, 3.6), white, 1, 1)
        .put(13, int(3 + y), "x/x/x");
    a.part(oval(4, 7 + y, 13, 10, 2.4), white, 1, 1).put(8, int(10 + y), "W0  W0/00  00/  x");
    // The zigzag edge comes from the column: x % 4 gives 2, 1, 0, 1 rows of delay, so a tooth
    // peaks at row 14 + y on columns 2, 6, 10 and so on. Everything above it is cut from the egg.
    const Shape shell = oval(2, 8 + y, 16, 15, 2.2) & Shape{[=](int x, int row) { return row >= 14 + y + std::abs(x % 4 - 2); }};
    return a.part(shell, pink, 1, 1).fill(shell & box(0, 18 + y, 20, 1), 'i').put(5, int(20 + y), "o  o  o  o").rim().outline();
}

SPRITES {
    add_vine("vine", green, red);
    add_vine("vine_master", "mnl", violet);
    add("vine_bloom", bloom(white), bloom(pink));
    add("vine_seed", orb(7, green, 1.6).centre());
    add("turret_idle", turret(0, false), turret(1, false));
    add("turret_dead", turret(0, true));
    add("turret_gun", turret_gun());
    add("spark_gun", spark_gun());

    add("ghost_hand_rises", ghost_hand(6, .6, 0), ghost_hand(12, .4, 0), ghost_hand(20, .2, 0), ghost_hand(28, 0, 0));
    add("ghost_hand_idle", ghost_hand(26, 0, 0), ghost_hand(25, .2, 1), ghost_hand(24, .4, 1), ghost_hand(25, .2, 0));
    add("ghost_hand_attack", ghost_hand(28, 0, -3), ghost_hand(22, 1, 5), ghost_hand(21, 1, 6));
    add("ghost_hand_sinks", ghost_hand(24, 0, 0), ghost_hand(17, .3, -1), ghost_hand(11, .5, 1), ghost_hand(4, .8, 0));

    const auto add_beast = [](const std::string& name, auto draw) {
        // draw is left open in type because the snowman and spider are plain functions, while each
        // wolf is a lambda that brings its own ramps.
        add_gaits(name, draw);
        add(name + "_attack", draw(Gait{.bob = 1}), draw(Gait{.strikes = true}));
    };
    add_beast("snowman", snowman);
    add_beast("wolf_grey", [](Gait g) { return wolf(g, slate, white); });
    add_beast("wolf_moss", [](Gait g) { return wolf(g, "jjk", "klW"); });
    add_beast("bone_spider", spider);
    add_gaits("egg_rabbit", egg_rabbit);
}

}  // namespace
}  // namespace art::companion
