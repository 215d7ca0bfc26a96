/*
 * Paints four bosses of a night fair, with the things they throw or carry, as small pictures made
 * in code. A living boss is a function of its stance: mood, beat, bob and feet decide where the
 * parts go, and rage changes the colours. Parts are laid on a fresh picture from back to front,
 * because a later one covers an earlier one, and the outline follows them. A dead boss takes no
 * stance and is one fixed picture. The block at the end hands the living functions over uncalled,
 * so that they can be drawn in more than one stance, while the dead are drawn on the spot.
 */
#include "pack/art/bosses/boss_kit.h"

namespace art {

// He has never dropped one. He would like you to think about where the others went.
static Art juggler(Stance s) {
    Art a(58, 74);
    const Ramp left = raging(s) ? ember : red, right = raging(s) ? violet : cyan;
    // Bob goes into y, but the wheel and the feet leave it out, so the body rises and falls over a
    // wheel that keeps to the ground. The knees do take y, which is what makes the legs bend.
    const int y = 8 + s.bob, lean = s.mood == striking ? 2 : 0;
    a.part(ring(20, 55, 18, 18, 3), grate, 1, 1);
    for (int k : {0, 1}) {
        // Two spokes at right angles turn by 45 degrees a beat. Both are drawn right through the
        // hub and look alike, so the wheel shows the same picture again after two beats.
        const double way = (s.beat * .25 + k * .5) * pi, dx = 6 * std::cos(way), dy = 6 * std::sin(way);
        a.fill(line({{28.5 - dx, 63.5 - dy}, {28.5 + dx, 63.5 + dy}}), 'h');
    }
    a.part(line({{23, 44 + y}, {16, 49 + y}, {21, 62 + s.feet.near_y * 2}}, 4), left, 1, 1)
        .part(line({{31, 44 + y}, {38, 49 + y}, {33, 62 + s.feet.far_y * 2}}, 4), right, 1, 1);
    // The suit is painted whole in the right-hand colour, then its left half is painted over. It
    // runs from 17 to 41, so the box must end at 29 to put the seam in the middle.
    const Shape suit = oval(17, 28 + y, 24, 21, 2.2);
    a.part(suit, right, 1, 3).part(suit & box(0, 0, 29, 74), left, 1, 0, false);
    for (int low : {36, 42}) a.part(oval(27, low + y, 4, 4, 2), gold, 1, 1);
    // The order is outer pair, inner pair, middle, so that the middle ruffle lies on top. The
    // three inner ones hang two pixels lower than the ends, which curves the collar.
    for (int x : {13, 37, 19, 31, 25}) a.part(oval(x, 27 + y + (x > 13 && x < 37) * 2, 9, 7, 2), "8CW", 1, 1);
    // Lean moves the roots of the cap's two horns along with the head, but not their tips or the
    // gold bells on them. The horns bend in a strike instead of sliding sideways.
    a.part(taper({{24 + lean, 12 + y}, {14, 4 + y}, {7, 9 + y}, {6, 15 + y}}, 11, 2), left, 1, 2)
        .part(taper({{34 + lean, 12 + y}, {44, 4 + y}, {51, 9 + y}, {52, 15 + y}}, 11, 2), right, 1, 2);
    both(a, oval(3, 15 + y, 6, 6, 2), gold, 1, 1)
        .part(oval(17 + lean, 10 + y, 24, 21, 2.3), bone, 1, 2)
        .part(box(17 + lean, 10 + y, 24, 3), gold, 1, 1);
    embers(a, 28.5 + lean, 20 + y, .8, s.mood, '0', raging(s) ? 'b' : 'i');
    maw(a, 29 + lean, 24 + y, 16, attacking(s) ? 7 : 4).ball(oval(27 + lean, 19 + y, 5, 5, 2), red, 1.5, 1);
    for (int k = 0; k < 3; ++k) {
        // The balls sit 60 degrees apart on an arc over the head: at 15, 75 and 135 degrees on
        // even beats, and at 45, 105 and 165 on odd ones. The angles stay between 0 and 180, so no
        // ball drops below its starting height of 10. Casting widens the arc from 12 to 20, and
        // bob is left out, so the balls don't nod with him.
        const double way = (k + s.beat % 2 * .5 + .25) * pi / 3, far = s.mood == casting ? 20 : 12;
        a.ball(oval(26 + far * std::cos(way), 10 - 9 * std::sin(way), 6, 6, 2), k == 1 ? pink : k ? green : gold, 1.5, 1);
    }
    return a.rim().outline();
}
static Art juggler_dead() {
    Art a(74, 26);
    // He lies with his wheel to the left and his head to the right. Two of the three balls have
    // rolled away past him.
    a.part(ring(1, 7, 18, 18, 3), grate, 1, 1)
        .part(line({{12, 14}, {24, 18}}, 4), red, 1, 1)
        .part(oval(21, 10, 22, 15, 2.2), cyan, 1, 2)
        .part(oval(38, 7, 7, 18, 2), "8CW", 1, 1);
    a.part(taper({{56, 15}, {65, 13}, {69, 20}}, 10, 2), red, 1, 1)
        .part(oval(42, 9, 17, 16, 2.3), bone, 1, 2)
        .ball(oval(46, 6, 5, 5, 2), red, 1.5, 1);
    return dead_eye(a, 49, 14).ball(oval(60, 19, 6, 6, 2), green, 1.5, 1).ball(oval(67, 20, 5, 5, 2), gold, 1.5, 1).rim().outline();
}
static Art club(bool burning) {
    // Club and torch share one canvas size and one pivot, so either can stand in for the other.
    // The pivot lies in the round knob at the left end, well away from the middle of the picture,
    // and has to follow the knob if that moves.
    Art a(32, 14);
    a.part(taper({{5, 7}, {14, 7}, {22, 7}}, 2, burning ? 5 : 9), burning ? wood : bone, 1, 1).fill(box(17, 4, 2, 6), burning ? 'h' : 'b');
    if (burning) blaze(a, 25, 12, 9, 12, 1);
    return a.part(oval(4, 3, 8, 8, 2.2), "8CW", 1, 1).outline().mark("pivot", 7, 7);
}

// A tin hussar who went round for forty years, and never once caught up with the swan.
static Art rider(Stance s) {
    Art a(40, 54);
    const Ramp coat = raging(s) ? violet : red;
    const int y = 2 + s.bob, lean = s.mood == striking ? 2 : s.mood == casting ? -2 : 0;
    a.part(slide(poly({{15, 26}, {3, 30 + s.beat % 2 * 3}, {2, 42}, {14, 39}}), 0, y), raging(s) ? ember : blue, 1, 2);
    // The first entry spells out the pair, and the bare braces after it take their type from that.
    // The far leg comes first so that the near one covers it. Trousers bob and boots don't: with
    // no bob the trousers end at 49 and the boots start at 47, and this overlap of two keeps a
    // small rise from opening a gap.
    for (auto [x, low] : {std::pair{21 + s.feet.far_x, s.feet.far_y}, {14 + s.feet.near_x, s.feet.near_y}})
        a.part(box(x, 39 + y, 5, 8), bone, 1, 1).part(box(x, 47 + low, 5, 6) | box(x, 50 + low, 8, 3), coal, 1, 1);
    // Lean shifts the shoulders and leaves the hem where it is, so he bends at the waist. The
    // buttons stay put as well.
    a.part(poly({{11 + lean, 25 + y}, {29 + lean, 25 + y}, {27, 41 + y}, {13, 41 + y}}), coat, 1, 3).fill(box(13, 38 + y, 14, 2), 'W');
    for (int low : {29, 32, 35}) a.fill(box(17, low + y, 8, 1), 'i');
    a.part(oval(7 + lean, 24 + y, 8, 5, 2) | oval(26 + lean, 24 + y, 8, 5, 2), gold, 1, 1)
        .part(oval(11 + lean, 12 + y, 19, 15, 2.5), skin, 1, 2);
    embers(a, 20.5 + lean, 19 + y, .65, s.mood, '0', raging(s) ? 'b' : 'W');
    // Both mouths hang from the same corner and begin with the same row, so an attack opens the
    // mouth downwards and leaves the tips at the sides in place.
    a.put(14 + lean, 21 + y,
          attacking(s) ? "0            0/00000000000000/    0aaaa0/     0000" : "0            0/ 00000  00000/   00000000");
    a.part(poly({{11 + lean, 3 + y}, {29 + lean, 3 + y}, {28 + lean, 14 + y}, {12 + lean, 14 + y}}), coal, 1, 2)
        .part(box(12 + lean, 12 + y, 20, 2), gold, 0, 0);
    return a.put(19 + lean, 6 + y, " i/iWh/ h")
        .part(taper({{14 + lean, 5 + y}, {10 + lean, 2 + y}, {5 + lean, 4 + y}}, 5, 2), coat, 1, 1)
        .rim()
        .outline();
}
static Art rider_dead() {
    Art a(60, 22);
    a.part(box(1, 10, 4, 10) | box(1, 15, 8, 5), coal, 1, 1)
        .part(box(8, 14, 9, 6), bone, 1, 1)
        .part(box(16, 8, 16, 13), red, 1, 2)
        .put(20, 10, "i  i  i/i  i  i/i  i  i/i  i  i");
    // The eye helper takes the picture and gives it back, so the face has to be painted inside the
    // call, before the eye, and the hat can follow in the same chain.
    return dead_eye(a.part(oval(31, 7, 14, 14, 2.5), skin, 1, 2), 35, 11)
        .part(box(47, 8, 12, 13), coal, 1, 2)
        .part(box(45, 5, 2, 16), gold, 0, 0)
        .rim()
        .outline();
}
static Art lance() {
    Art a(46, 13);
    const Shape shaft = poly({{12, 2}, {45, 6.5}, {12, 11}});
    a.part(box(1, 5, 12, 3), wood, 1, 1).part(shaft, "8CW", 1, 1);
    // Four slanted stripes start at 14, 22, 30 and 38, each four wide with four of bare shaft
    // between them. Cutting them with the shaft makes them shorten towards the point by
    // themselves.
    for (int x = 14; x < 42; x += 8) a.fill(shaft & poly({{x, 0}, {x + 4, 0}, {x + 7, 13}, {x + 3, 13}}), 'b');
    return a.part(oval(10, 1, 4, 11, 2), gold, 1, 1).part(oval(4, 4, 6, 6, 2), bone, 1, 1).outline().mark("pivot", 6, 6);
}

// The pole goes right through it, and it has been meaning to mention that.
static Art wooden_horse(Stance s) {
    Art a(66, 60);
    const Ramp mane = raging(s) ? ember : pink, paint = "8CW";
    // A positive rear lifts the head and the raised foreleg, a negative one drives them down:
    // casting gives 4, striking gives -4. Everything but the pole takes y, hooves included, so the
    // horse rides up and down on a pole that stands still.
    const int y = 2 + s.bob, rear = s.mood == casting ? 4 : s.mood == striking ? -4 : 0, kick = s.beat % 2 * 4;
    a.part(box(27, 3, 3, 55), gold, 1, 1).ball(oval(25, 1, 7, 7, 2), gold, 1.5, 1);
    for (int low = 10; low < 56; low += 5) a.put(27, low, "  b/ b/b");
    a.part(taper({{12, 30 + y}, {5, 29 + y}, {4, 38 + y}, {7 - kick / 2, 46 + y}}, 8, 3), mane, 1, 2);
    // The first two legs are the far ones and the last two the near ones, and the loop below tells
    // them apart by that order. On odd beats the hind hooves come forward by 4 and the front
    // hooves go back by 4, which gathers the legs under the belly. In a cast the last hoof rises
    // from 50 to 42.
    const Points legs[] = {{{19, 40}, {17 + kick, 48}, {19 + kick, 54}},
                           {{40, 40}, {43 - kick, 47}, {41 - kick, 54}},
                           {{15, 38}, {12, 47}, {8 + kick, 53}},
                           {{43, 38}, {52, 42 - rear * 2}, {51 - kick, 50 - rear * 2}}};
    for (int k = 0; const Points& leg : legs)
        a.part(slide(taper(leg, 8, 4), 0, y), k++ < 2 ? pale : paint, 1, 1)
            .part(box(leg[2].first - 2, leg[2].second + y - 1, 5, 4), gold, 1, 1);
    a.part(taper({{38, 26 + y}, {40, 14 + y - rear}, {47, 8 + y - rear}}, 11, 8), mane, 1, 2);
    a.part(oval(10, 26 + y, 39, 18, 2.4) | taper({{42, 32 + y}, {48, 15 + y - rear}}, 14, 10), paint, 1, 3);
    const int head = y - rear, gape = attacking(s) || raging(s) ? 3 : 0;
    a.part(taper({{51, 21 + head}, {58, 25 + head + gape}}, 6, 4), paint, 0, 1)
        .part(taper({{49, 15 + head}, {60, 20 + head}}, 14, 8) | poly({{44, 11 + head}, {46, 2 + head}, {50, 10 + head}}), paint, 1, 2);
    // The rein has two points that move with the head and one that moves with the body, so it
    // stays tied at both ends while the horse rears.
    a.put(55, 23 + head, "0000000/ W0W0W").put(61, 18 + head, "0").fill(line({{57, 16 + head}, {54, 23 + head}, {38, 28 + y}}), 'b');
    side_eye(a, 47, 12 + head, gold, pale, s);
    a.part(oval(19, 20 + y, 19, 19, 2.8) & box(0, 26 + y, 66, 20), blue, 1, 2)
        .fill(box(21, 36 + y, 15, 1), 'i')
        .part(oval(20, 24 + y, 17, 6, 2.2), red, 1, 1);
    return a.part(line({{39, 31 + y}, {47, 35 + y}}, 2), gold, 0, 0).put(13, 31 + y, " w/wiw/ w").rim().outline();
}
static Art wooden_horse_dead() {
    Art a(72, 32);
    // It lies on its back. The remainder by 3 sets the hooves at heights 3, 4, 2 and 3, so the
    // legs don't stick up in a straight row, and the barrel comes later to hide where they begin.
    for (int x : {16, 23, 36, 43})
        a.part(taper({{x, 18}, {x + 1, 5 + x % 3}}, 6, 4), "8CW", 1, 1).part(box(x - 1, 2 + x % 3, 5, 4), gold, 1, 1);
    a.part(taper({{12, 24}, {3, 28}}, 7, 3) | oval(44, 23, 16, 8, 2), pink, 1, 1)
        .part(oval(10, 15, 39, 16, 2.4), "8CW", 1, 3)
        .part(box(22, 22, 15, 9), blue, 1, 1);
    return dead_eye(a.part(taper({{53, 21}, {66, 25}}, 13, 8), "8CW", 1, 2), 52, 18)
        .fill(line({{30, 15}, {28, 19}, {31, 22}}), '0')
        .rim()
        .outline();
}

// Three for the price of one, and delivered at once.
static Art seller(Stance s) {
    Art a(68, 64);
    const Ramp scale = raging(s) ? red : Ramp("Egh");
    // Duck lowers the head and hat by 8 in a cast, while the body and scales stay with y.
    const int y = 3 + s.bob, duck = s.mood == casting ? 8 : 0, wag = s.beat % 2 * 2;
    a.part(taper({{24, 52}, {10, 56}, {5, 48 - wag}, {9, 42 - wag}}, 14, 4), scale, 1, 2).put(5, 52, "h  h/  h   h  h/ D   D   D");
    for (auto [x, low] : {std::pair{24 + s.feet.far_x, s.feet.far_y}, {38 + s.feet.near_x, s.feet.near_y}})
        a.part(oval(x, 56 + low, 12, 7, 2.4), skin, 1, 1).put(x + 6, 61 + low, "W W W");
    a.part(oval(26, 26 + y, 25, 31, 2.2), skin, 1, 3).part(box(34, 43 + y, 16, 3), green, 1, 1).part(oval(41, 45 + y, 7, 7, 2), gold, 1, 1);
    // Lower rows come first, so that each row overlaps the one below it like roof tiles.
    for (int row = 5; row >= 0; --row)
        for (int k = 0; k < 4; ++k) {
            // The squared term pushes the top and bottom rows to the right, which rounds the back,
            // and odd rows shift by 3 to stagger the scales. The limit below stops them short of
            // the belly: row 0 reaches 23.4, 29.9 and 36.4 and drops 42.9, while row 3 keeps all
            // four.
            const double x = 13 + k * 6.5 + row % 2 * 3 + std::pow(row - 3.4, 2) * .9, low = 15 + row * 6 + y;
            if (x < 42 - row * 1.8) a.part(oval(x, low, 10, 11, 1.6), scale, 1, 2);
        }
    const int head = y + duck;
    a.part(taper({{44, 23 + head}, {55, 27 + head}, {63, 31 + head}}, 17, 5), skin, 1, 2)
        .put(63, 29 + head, "00/00")
        .fill(line({{52, 31 + head}, {61, 33 + head}}), '0');
    if (s.mood == striking) a.part(line({{59, 34 + head}, {61, 41 + head}, {65, 39 + head}}, 2), pink, 0, 0);
    side_eye(a, 45, 21 + head, gold, scale, s);
    a.part(poly({{27, 20 + head}, {43, 7 + head}, {62, 18 + head}}), green, 1, 2)
        .fill(line({{43, 9 + head}, {38, 18 + head}}) | line({{44, 9 + head}, {50, 17 + head}}), 'j');
    // The pole hangs on y and not on the head, so it would stay up in the air over a ducked head.
    // It is left out then.
    if (!duck) a.part(line({{22, 18 + y}, {22, 2 + y}}, 2) | line({{4, 3 + y}, {22, y}, {40, 1 + y}}, 2), wood, 1, 0);
    return a.rim().outline();
}
static Art seller_dead() {
    Art a(64, 34);
    a.part(oval(6, 3, 32, 30, 2), "Egh", 1, 3);
    // Ten scales at steps of 0.63 come to just about a full turn, so the ring closes around the
    // curled-up body.
    for (int k = 9; k >= 0; --k) a.part(oval(17 + 10 * std::cos(k * .63), 13 + 9.5 * std::sin(k * .63), 10, 10, 1.6), "Egh", 1, 2);
    return dead_eye(a.part(oval(16, 12, 13, 12, 2), skin, 1, 1), 20, 15)
        .part(poly({{38, 32}, {49, 22}, {62, 32}}), green, 1, 2)
        .rim()
        .outline();
}
static Art paper_lantern(Ramp r) {
    Art a(16, 22);
    // The ribs stand at 5 and 10 and the light fills 6 to 9, exactly between them.
    a.fill(box(7, 1, 1, 3), 'F')
        .ball(oval(1, 4, 14, 12, 2.3), r, 2, 1)
        .fill(box(5, 5, 1, 10) | box(10, 5, 1, 10), r.lo)
        .fill(oval(6, 7, 4, 6, 2), 'W');
    return a.part(box(5, 3, 6, 2) | box(5, 15, 6, 2), gold, 0, 0).put(7, 17, "bb/bb/bc/b").outline().centre();
}
static Art taper_stick() {
    Art a(28, 12);
    return blaze(a.part(box(5, 7, 17, 2), wood, 1, 0), 23, 11, 6, 10, 1)
        .part(oval(2, 4, 7, 7, 2), skin, 1, 1)
        .outline()
        .mark("pivot", 4, 8);
}

// The portrait is put together from the same horse, rider and lance functions in a default stance,
// so a change to one of them shows there too.
SPRITES {
    using namespace boss_pose;
    add_boss("juggler", juggler, juggler_dead(), {beams, aims, swells, fans, gathers});
    add("juggler_club", club(false));
    add("juggler_torch", club(true));
    add_boss("rider", rider, rider_dead(), {aims, fans, swells, whirls, hurls, beams});
    add("rider_portrait", portrait(84, 74, {{wooden_horse({}), 0, 0}, {rider({}), -5, 19}, {lance(), 2, 34}}));
    add("rider_lance", lance());
    add_boss("wooden_horse", wooden_horse, wooden_horse_dead(), {hurls, beams, charges});
    add_boss("seller", seller, seller_dead(), {fans, stamps, swells, hurls, calls});
    add("seller_lantern", paper_lantern(red), paper_lantern(ember), paper_lantern(pink));
    add("seller_taper", taper_stick());
}

}  // namespace art
