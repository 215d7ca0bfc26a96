// Creatures to ride, and what lies about in den and stable. A back is some 19 pixels high: it hides the rider's legs.
#include "pack/art/companions/limbs.h"

namespace art::companion {
namespace {

// All are drawn on one sheet, with the saddle in its middle and the floor at 38.
Art sheet() { return Art(56, 40); }
// Moves the shades down one place, so that a limb on the far side looks darker than its twin.
Ramp far(Ramp r) { return {r.lo, r.lo, r.mid}; }

// Top is the row of the creature's back. It has to carry the same shift as the body, or the saddle
// floats when the body bobs or sinks. The box cuts off what would rise above that row, which
// leaves the cloth with a flat upper edge.
void saddle(Art& a, double top, Ramp cloth) {
    a.part(oval(21, top - 1, 13, 10, 3.4) & box(0, top, 56, 12), cloth, 1, 1).fill(box(22, top + 7, 11, 1), 'h');
    a.part(limb({{21, top - 2}, {23, top + 1}, {32, top + 1}, {34, top - 1}}, 2.6), wood, 1, 1).put(27, int(top) + 4, "ih/hg");
}

// One leg from hip to floor, with pair choosing which half of the step it takes. A creature that
// is down gets no legs from here and lies on its belly.
void hoof(Art& a, const Gait& g, double hip, int pair, Ramp r) {
    if (g.down) return;
    const Joint f = g.foot(pair);
    // The toe colour is kept to pixels that are already drawn. The leg is painted before drawn()
    // is asked, and this order in the chain matters.
    a.part(limb({{hip, 31}, {hip + f.x, 36.5 + f.y}}, 5.5, 3.6), r, 0, 1).fill(box(hip + f.x - 2, 37 + f.y, 4, 2) & a.drawn(), '2');
}

Art boar(Gait g) {
    Art a = sheet();
    const double y = g.down ? 5 : g.bob;
    // Far legs go behind the body and near legs over it, further down. A far leg shares its pair
    // with the near leg at the other end, so the boar trots on diagonals.
    hoof(a, g, 21, 1, umber), hoof(a, g, 37, 0, umber);
    a.part(limb({{13, 25 + y}, {9, 22 + y + g.sway}, {10, 19 + y}}, 1.6), wood, 0, 0);
    // The bristles come before the body, which then hides their lower ends.
    for (auto [x, top] : {Joint{13, 17}, {17, 14}, {36, 13}, {40, 15}})
        a.part(poly({{x - 2, top + y}, {x + 5, top + 8 + y}, {x - 1, top + 10 + y}}), green, 1, 1);
    a.ball(oval(12, 19 + y, 29, 15, 2.6), wood, 1, 2).put(15, int(25 + y), "D/ D  D//  D");
    hoof(a, g, 17, 0, wood), hoof(a, g, 33, 1, wood);
    a.part(oval(34, 19 + y, 15, 14, 2.4), wood, 1, 2).part(poly({{37, 16 + y}, {42, 20 + y}, {37, 24 + y}}), "DGH", 1, 1);
    a.part(oval(46, 24 + y, 7, 7, 3), "GHx", 1, 1)
        .put(49, int(26 + y), "a a/a a")
        .part(limb({{44, 31 + y}, {47, 30 + y}, {47, 22 + y}}, 3, 1.4), "IWW", 0, 1);
    saddle(a, 19 + y, red);
    return a.put(41, int(23 + y), eye(g)).rim().outline();
}

// It lives in furnaces.
Art ember_spider(Gait g) {
    Art a = sheet();
    const double y = g.down ? 6 : g.bob;
    // Side 1 is the far row and goes behind the body, side 0 the near row in front. Adding side to
    // i puts neighbours, and legs facing each other, on opposite halves of the step.
    const auto legs = [&](int side, Ramp r) {
        for (int i = 0; i < 4; ++i) {
            // The legs fan out from the middle: out is -9.75, -3.25, 3.25 and 9.75, so two reach
            // back and two forward. When it is down, the legs lie between 34 and the floor.
            const double hip = 24 + i * 4 + side * 2, out = (i - 1.5) * 6.5;
            const Joint f = g.foot((i + side) % 2, 2.5);
            a.part(g.down ? limb({{hip, 34}, {hip + out, 36}, {hip + out * 1.5, 37}}, 2.4)
                          : limb({{hip, 29 + y}, {hip + out, 27 + y + f.y - side * 2}, {hip + out * 1.4 + f.x, 38 + f.y}}, 3, 1.6),
                   r, 1, 1);
        }
    };
    legs(1, "1aa");
    a.ball(oval(3, 12 + y, 20, 19, 2.1), ember, 1.4, 2)
        .put(8, int(16 + y), g.down ? "" : "    i/   ii/ i iWi/ iiWWi i/ iWWWWii/ iWWWWi/  iiii");
    a.part(oval(20, 20 + y, 18, 12, 2.6), "1av", 1, 2).ball(oval(35, 19 + y, 13, 12, 2.3), "ade", 1, 1.4);
    a.put(40, int(22 + y), g.down ? "0 0 0 0/ 0   0/0 0 0 0" : " i  i/Wi0 Wi0/ii0 ii0").put(42, int(29 + y), "WW WW/ W  W");
    legs(0, "adc");
    saddle(a, 20 + y, gold);
    return a.rim().outline();
}

// A grub that has grown its own winter.
Art crystal_grub(Gait g) {
    Art a = sheet();
    // A negative beat means standing, and then the head segment alone bobs. Walking lifts by 2 the
    // segments where beat + i divides by 4: 0 and 4 on beat 0, then 3, 2 and 1, so the hump runs
    // from the head to the tail. Down gives 3 throughout.
    const auto wave = [&](int i) { return g.down ? 3. : g.beat < 0 ? (i == 4 ? g.bob : 0.) : (g.beat + i) % 4 == 0 ? -2. : 0.; };
    const struct { double x, size; } rings[] = {{3, 10}, {9, 14}, {16, 18}, {24, 19}, {32, 17}};
    for (auto [x, tall, tilt] : {std::tuple{7., 9., -3.}, {14., 14., -3.}, {19., 10., 0.}}) {
        // The crystals' feet climb with the back, at 27.5, 24 and 21.5, and the rings painted next
        // cover them.
        const double foot = 31 - x / 2 + wave(0);
        a.part(
            poly({{x - 3, foot}, {x - 3 + tilt, foot - tall + 3}, {x + tilt, foot - tall}, {x + 3 + tilt, foot - tall + 3}, {x + 3, foot}}),
            g.down ? stone : ghostly, 2, 2);
    }
    for (int i = 0; i < 5; ++i) {
        const auto [x, size] = rings[i];
        // Down, a ring sinks by 3 but loses 2 in height, so it is squashed onto the floor instead
        // of going through it: size 10 starts at 30, is 8 tall and ends at 38.
        a.ball(oval(x, 37 - size + wave(i), 12, size - std::max(0., wave(i) - 1), 2.4), ice, 1, 1.6)
            .fill(box(x + 4, 36 + std::min(0., wave(i)), 3, 3), 'p');
    }
    const double y = g.down ? 9 : wave(4);
    a.part(poly({{43, 19 + y}, {47, 8 + y}, {49, 19 + y}}), ghostly, 1, 1).ball(oval(37, 16 + y, 16, 14, 2.3), "rCW", 1, 1.4);
    a.put(42, int(21 + y), eye(g, "W0/00/00")).put(48, int(21 + y), eye(g, "W0/00/00")).put(40, int(25 + y), "xx    00   x");
    // The saddle follows segment 3 downwards but not upwards, so the rider isn't jolted each time
    // the hump passes.
    saddle(a, 19 + std::max(0., wave(3)), violet);
    return a.rim().outline();
}

// A toad of the marsh, who breathes what others choke on.
Art marsh_toad(Gait g) {
    Art a = sheet();
    // The leap lasts for beats 1 and 2. It throws the hind legs back and the front foot forward
    // and up by 2.
    const double y = g.down ? 5 : g.bob, leap = g.beat == 1 || g.beat == 2 ? 4 : 0;
    // Sway is added to the size and taken from the top, so the lumps swell upwards and their lower
    // edges stay where they are.
    for (auto [x, top, size] : {std::tuple{11., 20., 7.}, {15., 16., 6.}})
        a.ball(oval(x, top + y - g.sway, size + g.sway, size + g.sway, 2), violet, 1, 1);
    // The back sinks by y while the height loses half of it, so the belly goes down just half as
    // far as the back.
    a.ball(oval(11, 19 + y, 34, 18 - y / 2, 2.4), green, 1, 2).part(oval(33, 27 + y, 14 + g.sway, 9 - y / 2, 2.2), "hiI", 1, 1);
    a.ball(oval(34, 16 + y, 17, 13, 2.6), green, 1, 1).fill(limb({{39, 25 + y}, {42, 26 + y}, {50, 25 + y}}, 1.1), '0');
    for (int x : {36, 44})
        a.part(oval(x, 12 + y, 7, 8, 2.2), green, 1, 1).put(x + 2, int(14 + y), g.down ? "0 0/ 0/0 0" : "iiii/0000/hhhh");
    a.ball(oval(11 - leap, 26 + y / 2, 13, 11, 2.2), green, 1, 1.5).put(15 - int(leap), 29, "t/  tt/ t");
    a.part(limb({{14 - 2 * leap, 37}, {22 - 3 * leap, 37.5}}, 3) |
               limb({{36, 31}, {37 + leap, 37 - leap / 2}, {41 + leap, 37.5 - leap / 2}}, 3.4),
           green, 1, 1);
    saddle(a, 19 + y, pink);
    return a.rim().outline();
}

// Too large to get into any lamp, it has made its peace with them.
Art great_moth(Gait g) {
    Art a = sheet();
    // The beat is an index here once it isn't negative, so it must stay within 0 to 3. A larger
    // value lowers the wings: walking takes them from 0 to 12 and back, and down drops them to 14.
    const double y = g.down ? 5 : g.bob - 1, beat = g.down ? 14 : g.beat < 0 ? 2. * g.sway : std::array{0., 6., 12., 6.}[g.beat];
    // The root of the wing stays on the body, and the points further out take more of the beat.
    // The far wing, shifted by 6, goes behind the belly and the near one over it.
    const auto wing = [&](double back, Ramp r) {
        a.part(poly({{25, 24 + y},
                     {18 + back, 9 + y + beat},
                     {6 + back, 4 + y + beat * 1.2},
                     {3 + back, 10 + y + beat},
                     {9 + back, 21 + y + beat / 2}}),
               r, 1, 2);
    };
    wing(6, "st6");
    // Without the limit the feet of a fallen moth would be at 40, below the floor. They stop at
    // 37.
    for (int x : {26, 32, 38}) a.part(limb({{double(x), 30 + y}, {x - 2., std::min(37., 35 + y)}}, 1.5), umber, 0, 0);
    const Shape belly = oval(8, 24 + y, 20, 9, 2);
    a.part(belly, violet, 1, 1).fill(belly & Shape{[](int x, int) { return x % 4 == 0; }}, 'h');
    wing(0, "twx");
    // The eye spot takes the same beat as the near wing, so it stays painted on it.
    a.put(9, int(10 + y + beat), " ii/iWWi/i00i/ ii").ball(oval(21, 20 + y, 20, 12, 2.4), straw, 1, 1.5);
    a.part(limb({{42, 20 + y}, {43, 14 + y}, {40. - g.sway, 9 + y}}, 1.4, 4) |
               limb({{45, 20 + y}, {49, 15 + y}, {51. - g.sway, 11 + y}}, 1.4, 4),
           gold, 1, 1);
    a.part(oval(34, 18 + y, 8, 14, 1.8), white, 1, 1)
        .ball(oval(38, 19 + y, 12, 11, 2.3), bone, 1, 1)
        .put(43, int(22 + y), eye(g, " 000/0Wn00/0nm00/ 000"));
    saddle(a, 20 + y, cyan);
    return a.rim().outline();
}

// It guards the lamp that it carries better than any dog would.
Art goose(Gait g) {
    Art a = sheet();
    const double y = g.down ? 7 : g.bob;
    // Leg 1 comes first in darker shades, since it is the far one.
    for (int pair : {1, 0})
        if (const Joint f = g.foot(pair, 5); !g.down)
            a.part(limb({{25. + 4 * pair, 30}, {25 + 4 * pair + f.x, 37.5 + f.y}, {30 + 4 * pair + f.x, 37.5 + f.y}}, 2.2),
                   pair ? far(ember) : ember, 0, 1);
    // Beak and eye are placed from this one point, so they follow the head wherever it goes. The
    // neck bends halfway between head and body, at 18 when standing without bob and at 34.5 when
    // down, which lays it flat.
    const Joint head = g.down ? Joint{46, 34} : Joint{43. + (g.beat < 0 ? 0 : 2 + g.sway), 8 + y};
    a.part(poly({{6, 16 + y + g.sway}, {20, 21 + y}, {18, 30 + y}, {10, 25 + y}}) | oval(14, 19 + y, 28, 13, 2.3), white, 1, 2);
    a.part(limb({{38, 25 + y}, {41, (head.y + 28 + y) / 2}, {head.x - 1, head.y}}, 7, 4.5) | oval(head.x - 5, head.y - 4, 10, 8, 2.2),
           white, 1, 1, false);
    a.part(poly({{head.x + 3, head.y - 2}, {head.x + 9, head.y + 1}, {head.x + 3, head.y + 3}}), "efh", 1, 1)
        .put(int(head.x), int(head.y) - 2, eye(g));
    a.part(poly({{11, 22 + y}, {27, 22 + y}, {26, 29 + y}, {18, 29 + y}}), pale, 1, 1).put(15, int(24 + y), "666/  6666");
    // The lamp swings against the sway, and is gone once the goose is down.
    if (!g.down) a.part(box(38, 17 + y, 6, 2), red, 0, 1).put(43 - g.sway, int(19 + y), " g/ghh/iWi/iWi/ggg");
    saddle(a, 19 + y, blue);
    return a.rim().outline();
}

Art hay(int w, int h) {
    // Two extra pixels each way leave a margin of one around the bale.
    Art a(w + 2, h + 2);
    a.part(oval(1, 1, w, h, 5), "ghi", 2, 2);
    for (int x = 3; x < w - 1; x += 3) a.fill(box(x, 4 + x * 7 % (h - 6), 2, 1), 'g');
    return a.fill(box(w / 4 + 1, 1, 1, h) | box(w * 3 / 4, 1, 1, h), 'E').rim().outline();
}
Art litter(Ramp r) {
    Art a(54, 26);
    const Shape strewn = oval(1, 1, 52, 24, 2.2);
    a.fill(oval(7, 4, 40, 18, 2.2), r.lo);
    // The straws are scattered by remainders and not by chance, so the picture comes out the same
    // each time. A pair of starting coordinates would not repeat before 1325 straws, and there are
    // 90. Strewn cuts off the ends that stick out.
    for (int i = 0; i < 90; ++i)
        a.fill(strewn & limb({{i * 37 % 53 + 0., i * 11 % 25 + 0.}, {i * 37 % 53 + 4., i * 11 % 25 + i % 3 - 1.}}, 1),
               i % 3 ? r.mid : r.hi);
    return a.centre();
}
Art trough() {
    Art a(30, 16);
    a.part(box(4, 11, 3, 4) | box(23, 11, 3, 4), umber, 0, 1).part(poly({{1, 2}, {29, 2}, {27, 12}, {3, 12}}), wood, 1, 2);
    return a.fill(box(3, 3, 24, 3), 'n').put(6, 4, "ooo   o").fill(box(7, 7, 1, 5) | box(22, 7, 1, 5), 'A').rim().outline();
}
Art rail() {
    Art a(50, 20);
    a.part(box(2, 6, 46, 3) | box(2, 12, 46, 2), wood, 1, 1);
    // Posts come after the bars, so the bars seem to run behind them.
    for (int x : {1, 23, 45}) a.part(box(x, 2, 4, 17), wood, 1, 1).put(x + 1, 7, "B");
    return a.put(10, 8, "B  B/B  B/B  B/ BB").part(box(31, 5, 9, 9), red, 1, 1).put(31, 12, "h h h h h").rim().outline();
}
Art burrow() {
    Art a(48, 28);
    // Mound and mouth are both cut at row 27, which gives the burrow a flat foot.
    a.ball(oval(1, 3, 46, 46, 2) & box(0, 0, 48, 27), stone, 2, 3)
        .put(8, 14, "44/  444")
        .put(34, 11, " 44/44")
        .fill(oval(15, 11, 19, 32, 2.1) & box(0, 0, 48, 27), '0');
    a.part(
        rows(
            9, 2,
            "      ###########/   ###################/ ########################/####### ######## ##########/ ## #    ##  ##    ### ###/ #           #      #   #"),
        green, 1, 1);
    return a.put(20, 19, "i  i").put(27, 23, "h h").put(38, 20, " bbb/bWbbb/  I/  I").rim().outline();
}
// What is left of its last meal.
Art gnawed_sword() {
    Art a(20, 10);
    // The bites are taken out of the blade before it is painted, so shading and outline follow the
    // ragged edge.
    a.part(poly({{7, 3}, {18, 3}, {18, 7}, {7, 7}}) - oval(14, 0, 5, 5, 2) - oval(16, 4, 5, 5, 2), steel, 1, 1)
        .part(box(1, 4, 5, 2), wood, 0, 1);
    return a.part(box(5, 1, 2, 8), gold, 1, 0).outline().centre();
}

// The creatures are handed over as functions, to be drawn gait by gait. With the two pivots laid
// on each other, the health strip sits one pixel right and one down in the bar, which is exactly
// its slot of 24 by 2. A change to one of them has to be matched in the other.
SPRITES {
    add_gaits("thorn_boar", boar);
    add_gaits("ember_spider", ember_spider);
    add_gaits("crystal_grub", crystal_grub);
    add_gaits("marsh_toad", marsh_toad);
    add_gaits("great_moth", great_moth);
    add_gaits("lamp_goose", goose);
    add("stable_hay", hay(20, 13));
    add("stable_litter", litter("DEF"));
    add("stable_trough", trough());
    add("stable_rail", rail());
    add("den_moss", litter("1jk"));
    add("den_burrow", burrow());
    add("den_leftovers", gnawed_sword());
    add("mount_bar", Art(26, 4).fill(box(0, 0, 26, 4), '0').fill(box(1, 1, 24, 2), '2').mark("pivot", 1, 2));
    add("mount_bar_health", Art(24, 2).fill(box(0, 0, 24, 1), 'i').fill(box(0, 1, 24, 1), 'h').mark("pivot", 0, 1));
    add("mount_ring", Art(40, 14).fill(oval(0, 0, 40, 14, 2) - oval(2, 1, 36, 11, 2), 'W').centre());
}

}  // namespace
}  // namespace art::companion
