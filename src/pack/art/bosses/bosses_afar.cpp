/*
 * Draws six bosses, each with one function for the living boss in a given Stance and one for the
 * beaten one. The living ones turn mood, beat and bob into a few offsets first, then paint from
 * back to front, so the order of the parts decides what hides what. Bob moves the body, while the
 * places of the feet leave it out. Eyes come from glare or embers, except for the astronomer, who
 * has his own. Every picture ends with rim and then outline, and the list at the end hands them
 * all to add_boss.
 */
#include <tuple>

#include "pack/art/places/places.h"

namespace art {

// Two eyes beside x, under brows that mean it.
static Art& glare(Art& a, double x, int y, int apart, Ramp iris, Ramp brow, Mood mood) {
    // Side mirrors every offset: positive multiples point outwards and negative ones towards the
    // nose.
    for (int side : {-1, 1}) {
        const double eye = x + side * apart / 2.;
        // A hurt eye is a bent stroke with its tip inwards, and continue leaves out eyeball and
        // brow.
        if (mood == hurt) {
            a.fill(line({{eye + side * 3, y}, {eye - side * 2, y + 3}, {eye + side * 3, y + 6}}, 2), '0');
            continue;
        }
        // The pupil sits one pixel towards the nose, so that both eyes look at the same thing.
        a.part(oval(eye - 4.5, y - 1, 9, 9, 2.2), iris, 1, 1).fill(oval(eye - 1.5 - side, y + 1, 4, 6, 2.2), mood == angry ? 'b' : '0');
        a.put(int(eye) - side, y + 2, "W");
        // Painted over the eye, with the inner end 5 lower than the outer one, so that it cuts the
        // eye into a frown.
        a.part(poly({{eye + side * 7, y - 4}, {eye - side * 5, y + 1}, {eye - side * 5, y + 4}, {eye + side * 7, y - 1}}), brow, 1, 1);
    }
    return a;
}

// Two slanted eyes with a fire behind them.
static Art& embers(Art& a, double x, double y, double size, Mood mood, char rim, char heart) {
    // Side carries the size as well as the direction, so distances outwards are scaled by it
    // alone, while heights are multiplied by size separately.
    for (double side : {-size, size}) {
        if (mood == hurt) {
            a.fill(line({{x + side * 9, y - 6 * size}, {x + side * 4, y - 3 * size}, {x + side * 9, y}}, size < 1 ? 1 : 2), rim);
            continue;
        }
        // Four corners, with the outer top one highest. At size 1 the rim reaches 11.5 out and 8
        // up there, but only about 3 up at its inner end, 2.5 out. The heart is the same shape
        // drawn smaller inside it.
        auto eye = [=](double near, double far, double low, double high) {
            auto at = [=](double out, double down) { return std::pair{x + .5 + side * out, y + down}; };
            return poly({at(far, -high), at(near, -high * .38), at(near + 1.5, low), at(far - 1.5, low - 1)});
        };
        a.fill(eye(2.5, 11.5, 2 * size, 8 * size), rim).fill(eye(4.5, 9, .5, 4.5 * size), heart);
    }
    return a;
}

// The pond dried up around the oldest fish of the garden. It had itself carried out in style.
static Art koi(Stance s) {
    Art a(62, 61);
    const bool mad = s.mood == angry, high = s.mood == casting;
    // Casting lifts the fish by 3, but not the basin, whose rim follows bob alone. The same mood
    // throws the fins up by 13.
    const int y = 9 + s.bob - (high ? 3 : 0), rim = 35 + s.bob, wag = (s.beat + s.bob) % 2 * 2, wave = high ? 13 : s.beat % 2;
    const Shape brim = oval(3, rim, 56, 10, 2.2), water = oval(6, rim + 2, 50, 7, 2.2);
    paws(a, 13, 38, 52, s.feet).part(brim, pale, 1, 0).part(water, cyan, 0, 0);

    // As much of the fish as fits.
    a.part(line({{48, rim + 4}, {52, rim - 4}, {52, rim - 10}}, 4), bone, 1, 1);
    a.part(poly({{51, rim - 7}, {43 - wag, rim - 22}, {53, rim - 18}, {60 - wag, rim - 23}, {57, rim - 7}}), red, 1, 2);
    a.part(poly({{28, y + 3}, {30, y - 4}, {33, y - 5}, {34, y + 3}}), red, 1, 1);
    // Cut off just below the water line, since the basin's front covers the rest.
    const Shape head = oval(13, y, 36, 46, 2.5) & box(0, 0, 62, rim + 6);
    const Shape spots = head & (oval(21, y - 5, 20, 14, 2) | oval(7, y + 15, 10, 14, 2) | oval(43, y + 20, 12, 12, 2));
    // Subtracting the head moved 2 to the left leaves the spots' last two columns at its right
    // edge, so the shade runs on across them.
    a.part(head, bone, 1, 3).fill(spots, mad ? 'e' : 'b').fill(spots - slide(head, -2, 0), 'a');
    glare(a, 30.5, y + 10, 20, gold, "678", s.mood);
    // Opens the mouth both up and down. Only striking, with 5, passes the test for the glowing
    // throat below.
    const int gape = s.mood == striking ? 5 : mad ? 2 : 0;
    a.part(oval(20, y + 18 - gape / 2, 22, 8 + gape, 2.3), pink, 1, 2).fill(oval(23, y + 20 - gape / 2, 16, 4 + gape, 2.2), '0');
    if (gape > 2) a.fill(oval(26, y + 19, 10, 7, 2), 'w').fill(oval(28, y + 20, 6, 5, 2), 'W');

    // The basin in front of it, two fins over the edge, and a beard over everything.
    const Shape front = box(0, rim + 5, 62, 9);
    a.fill(water & front, 'n')
        .fill((water & front) - slide(front, 0, 1), 'o')
        .part((brim & front) - oval(6, rim + 1, 50, 6, 2.2), "78C", 1, 1);
    a.part(poly({{6, rim + 8}, {56, rim + 8}, {49, rim + 17}, {13, rim + 17}}), pale, 0, 3).part(box(13, rim + 15, 36, 3), gold, 1, 1);
    // Given for the left side only, like the beard; both adds the other one. The fins hang on the
    // rim and the beard on the head, so they part when the fish rises.
    both(a, slide(poly({{3, 8 - wave}, {8, -2 - wave}, {14, 0}, {14, 6}, {8, 10 - wave / 2}}), 0, rim), red, 1, 1);
    const Points beard = {{20, 22}, {17, 25}, {18, 33}, {15, 38}}, bristling = {{20, 22}, {13, 23}, {10, 18}, {6, 18}};
    return both(a, slide(line(high || mad ? bristling : beard, 2), 0, y), gold, 0, 0).rim().outline();
}
static Art koi_dead() {
    Art a(64, 32);
    a.part(poly({{2, 20}, {16, 10}, {20, 28}, {5, 30}}), pale, 1, 3).part(poly({{30, 8}, {40, 3}, {43, 10}}), red, 1, 1);
    // The spots are clipped to the body, so their ovals may reach past it.
    const Shape body = oval(15, 7, 44, 22, 2.4), spots = body & (oval(20, 3, 16, 12, 2) | oval(46, 18, 14, 13, 2));
    a.part(poly({{17, 18}, {7, 8}, {10, 18}, {6, 27}}), red, 1, 1).part(body, bone, 1, 3).fill(spots, 'b');
    a.part(oval(52, 14, 9, 9, 2.2), pink, 1, 1).fill(oval(55, 16, 4, 5, 2), '0').put(42, 12, "0   0/ 0 0/  0/ 0 0/0   0");
    a.part(line({{53, 23}, {48, 27}, {43, 26}}, 2), gold, 0, 0).part(poly({{28, 18}, {38, 19}, {33, 27}, {26, 25}}), red, 1, 1).rim();
    return a.outline();
}

// Blossoms, fewer towards the tip.
static Art& bunch(Art& a, double x, double y, int length, Ramp r) {
    // Starts at the tip, so that each blossom overlaps the one below. Moving right by .6 while
    // narrowing by 1.2 keeps them all on one axis. Length 5 gives six blossoms, the last 2.5 wide;
    // from 8 on the width would be negative.
    for (int k = length; k >= 0; --k) a.part(oval(x + k * .6, y + k * 4.5, 8.5 - k * 1.2, 8 - k * .4, 2.2), r, 1, 2);
    return a;
}
// Somebody planted it on a grave. It has been looking for the rest of them.
static Art wisteria(Stance s) {
    Art a(62, 56);
    const bool mad = s.mood == angry;
    // Part is how far the front bunches draw aside to show the face. It also opens the mouth
    // further down.
    const int y = 1 + s.bob, part = mad || s.mood == striking ? 6 : s.mood == hurt ? 3 : 0;
    const Ramp back = mad ? red : violet, front = mad ? ember : pink;
    const Feet f = s.feet;
    // The outer legs take the whole step, the inner ones only its sideways share, so two feet stay
    // on the ground.
    for (auto [x, low] : {std::pair{12 + f.far_x, 54 + f.far_y}, {49 + f.near_x, 54 + f.near_y}, {24 + f.near_x, 54}, {37 + f.far_x, 54}})
        a.part(poly({{27, 40}, {35, 40}, {x + 4, low}, {x - 4, low}}), wood, 1, 1);
    if (s.mood == casting) both(a, line({{20, 42}, {8, 46}, {3, 38}, {5, 30}}, 3), wood, 1, 1);
    // Only the upper corners follow bob. The roots are fixed, so the trunk stretches instead of
    // floating.
    a.part(poly({{21, 18 + y}, {41, 18 + y}, {39, 43}, {42, 50}, {20, 50}, {23, 43}}), wood, 1, 3).put(26, 42 + y, "D    D /DD   D/ D  DD");

    // The bark grew around a face.
    a.fill(oval(21, 20 + y, 20, 20, 2.4), '0');
    embers(a, 30.5, 28 + y, .8, s.mood, mad ? 'e' : 'h', 'W');
    a.put(25, 33 + y, part ? " i  ii  i/iiiiiiiiiiii/iWWWWWWWWWWi/ iiiiiiiiii/  i  ii  i" : "i          i/ i i i i i i/  i i i i i");

    for (auto [x, length] : {std::pair{2, 4}, {8, 5}, {15, 5}, {39, 5}, {46, 5}, {52, 4}}) bunch(a, x, 12 + y, length, back);
    for (auto [x, high] : {std::pair{2, 5}, {38, 5}, {11, 1}, {29, 1}, {20, 3}}) a.part(oval(x, high + y, 22, 15, 2.3), back, 1, 3);
    // Only the four middle bunches move for part: at 6 those from 23 and 30 go to 11 and 42. The
    // last term sways them by a pixel. At part 0, x / 3 is odd for the left four and even for the
    // right four, so the halves swing in turn.
    for (auto [x, length] :
         {std::pair{3, 2}, {9, 4}, {16 - part, 3}, {23 - part * 2, 1}, {30 + part * 2, 1}, {37 + part, 3}, {44, 4}, {50, 2}})
        bunch(a, x + (x / 3 + s.beat) % 2, 11 + y, length, front);
    return a.rim().outline();
}
static Art wisteria_dead() {
    Art a(66, 32);
    a.part(poly({{36, 13}, {58, 10}, {64, 3}, {64, 28}, {57, 23}, {36, 26}}), wood, 1, 3);
    // A step of 7 makes x odd and even in turn, which alternates both colour and length. The ovals
    // that follow cover the upper ends.
    for (int x = 1; x < 40; x += 7) bunch(a, x, 9, x % 2 + 2, x % 2 ? violet : pink);
    for (auto [x, y, w] : {std::tuple{1, 5, 17}, {30, 5, 17}, {9, 1, 18}, {21, 1, 18}}) a.part(oval(x, y, w, 13, 2.3), violet, 1, 2);
    return a.put(48, 16, crosses(2)).rim().outline();
}

// It moved into a crucible that nobody had emptied. Once it is angry, it is done.
static Art& claw(Art& a, double x, double y, double size, int open, Ramp r) {
    // Corners are given as shares of size, so both claws of a boss can differ in size but not in
    // shape.
    auto at = [=](double u, double v) { return std::pair{x + u * size, y + v * size}; };
    // Open pushes this finger outwards, away from the thumb, which is painted after it and
    // overlaps its root.
    a.part(poly({at(.55, .5), at(.95 + open * .1, -.15), at(1.15 + open * .05, .3), at(.95, .8)}), r, 1, 2);
    const Points thumb = {at(.1, .75), at(-.1, .3), at(.1, -.15), at(.5, -.3), at(.35, .05),
                          at(.6, .35), at(1, .5),   at(.85, .95), at(.4, 1.05)};
    return a.part(poly(thumb), r, 1, 3);
}
static Art crucible(Stance s) {
    Art a(66, 57);
    const bool mad = s.mood == angry, boil = mad || s.mood == casting;
    const Ramp limb = mad ? red : blue, pot = grate;
    const int y = 4 + s.bob, raise = s.mood == striking ? 11 : 0;
    for (int k : {0, 1, 2}) {
        // Legs 0 and 2 lift together and leg 1 on the other beat, by 2 pixels at knee and foot
        // alike.
        const int reach = (k + s.beat) % 2 * 2;
        both(a, line({{24 - k * 3, 38 + y}, {14 - k * 4, 37 + k * 4 - reach}, {12 - k * 3 + k * 4, 52 - reach}}, 3), limb, 1, 1);
    }
    // The pot, and what is in it.
    const Shape flames = poly({{20, 14}, {16, 4 + s.beat}, {24, 8}, {29, -2}, {34, 6}, {39, 2 - s.beat}, {40, 8}, {48, 5}, {46, 14}});
    if (boil) a.part(slide(flames, 0, y), heat, 1, 1);
    a.part(poly({{18, 14 + y}, {48, 14 + y}, {46, 34 + y}, {20, 34 + y}}), pot, 1, 5).part(oval(15, 7 + y, 36, 13, 2.3), pot, 1, 1);
    a.part(oval(18, 9 + y, 30, 9, 2.2), molten, 2, 1);
    // Each drip is a box with a round end, which starts inside the molten surface so that no seam
    // shows.
    for (auto [x, length] : {std::pair{20, 6}, {27, 3}, {38, 4}, {43, 9}})
        a.part(box(x, 15 + y, 4, length) | oval(x, 12 + y + length, 4, 5, 2), molten, 1, 1);

    // Spelled with the limb's own letters, so that the speckles change along with it from blue to
    // red.
    a.part(oval(13, 30 + y, 40, 18, 2.5), limb, 1, 3).put(18, 33 + y, std::string{limb.hi, ' ', limb.hi, '/', ' ', limb.hi});
    a.put(44, 37 + y, std::string{limb.lo, ' ', limb.lo, '/', ' ', limb.lo});
    // The stalks stand under the eyes and go first, so that glare covers their tops.
    both(a, box(24, 26 + y, 3, 7), limb, 0, 0);
    glare(a, 32.5, 22 + y, 17, gold, limb, s.mood);
    // Boil counts as 0 or 1 here: the mouth gains one row above and one below.
    a.fill(oval(23, 37 + y - boil, 20, 7 + boil * 2, 2.4), '0')
        .put(25, 37 + y, " WW  WW  WW  WW/ I   I   I   I")
        .put(26, 41 + y, "W   W   W   W");
    claw(a, 2, 28 + y - raise, 11, s.mood == striking, limb);
    return claw(a, 48.5, 26 + y - raise, 13.5, s.mood == striking, limb).rim().outline();
}
static Art crucible_dead() {
    Art a(68, 36);
    a.part(oval(2, 24, 40, 10, 2.4), molten, 2, 1).part(poly({{22, 7}, {48, 4}, {50, 30}, {24, 31}}), grate, 1, 5);
    a.part(oval(14, 6, 16, 25, 2.2), grate, 1, 1).part(oval(17, 9, 10, 19, 2.2), "deh", 1, 1);
    a.part(oval(40, 16, 26, 18, 2.4), red, 1, 3).put(47, 22, crosses(3)).put(49, 28, "000000/W W W");
    return claw(a, 49, 5, 12, 1, red).rim().outline();
}

// The whistle went a hundred years ago. He has not heard it yet.
static Art foreman(Stance s) {
    Art a(66, 56);
    const bool open = s.mood == striking || s.mood == casting || s.mood == angry;
    const Ramp fur = violet;
    // How far the wing tips are lowered; negative raises them. Striking opens the wings too, but
    // keeps them low at 4.
    const int y = 2 + s.bob, up = s.mood == casting ? -11 : s.mood == angry ? s.beat * 3 - 2 : 4;
    boots(a, 24, 51, s.feet, wood, 13);
    if (open) {
        // Points nearer the body move by a half, a quarter or nothing, so that the wing swings
        // from the shoulder. Casting raises the tip by 11, the middle by 5.5 and the next fold by
        // 2.75.
        const double half = up / 2., quarter = up / 4.;
        const Shape wing = poly({{26, 25},
                                 {13, 18 + up},
                                 {2, 15 + up},
                                 {4, 28 + up},
                                 {2, 39 + half},
                                 {9, 35 + half},
                                 {13, 43 + quarter},
                                 {19, 39},
                                 {24, 47},
                                 {30, 42}});
        const Shape bones = line({{25, 26}, {13, 19 + up}, {2, 15 + up}}, 2) | line({{12, 42 + quarter}, {13, 20 + up}, {23, 45}});
        // The wings are painted before the body, which hides where they join.
        both(a, slide(wing, 0, y), s.mood == angry ? ember : red, 1, 3);
        both(a, slide(bones, 0, y), fur, 0, 0);
        a.part(oval(22, 22 + y, 22, 28, 2.4), fur, 1, 3).part(poly({{26, 26 + y}, {40, 26 + y}, {38, 46 + y}, {28, 46 + y}}), bone, 1, 2);
        for (int low : {33, 38, 43}) a.fill(box(32, low + y, 2, 2), 'h');
    } else {
        const Shape hem =
            poly({{14, 27}, {52, 27}, {55, 45}, {50, 51}, {45, 46}, {40, 51}, {33, 46}, {26, 51}, {21, 46}, {16, 51}, {11, 45}});
        a.part(oval(13, 20 + y, 40, 29, 2.4) | slide(hem, 0, y), fur, 1, 4);
        a.fill(line({{25, 31 + y}, {22, 47 + y}}) | line({{43, 31 + y}, {46, 47 + y}}), 's');
        a.fill(line({{35, 29 + y}, {32, 38 + y}, {33, 48 + y}}), '0');
        for (int low : {32, 37, 42}) a.part(oval(28, low + y, 4, 4, 2), gold, 1, 1);
        a.fill(line({{37, 38 + y}, {40, 41 + y}, {43, 39 + y}}), 'i').part(oval(42, 38 + y, 6, 6, 2), gold, 1, 1);
    }
    a.part(oval(16, 22 + y, 34, 10, 2.4), bone, 1, 3).put(19, 28 + y, "G  G   G  G   G  G   G  G");
    const Shape ear = poly({{17, 17 + y}, {10, y}, {28, 10 + y}}), inside = poly({{18, 13 + y}, {14, 5 + y}, {24, 11 + y}});
    // Fill does not mirror by itself as both does, so the second ear's lining is mirrored by hand.
    // The 66 must match the picture's width.
    both(a, ear, fur, 1, 2).fill(inside | mirror(inside, 66), 'w').part(oval(16, 8 + y, 34, 20, 2.4), fur, 1, 3);
    glare(a, 32.5, 14 + y, 18, gold, fur, s.mood);
    a.part(oval(27, 18 + y, 12, 8, 2.2), pink, 1, 1).put(30, 21 + y, "0   0").fill(oval(25, 24 + y, 16, open ? 6 : 2, 2.4), '0');
    a.put(27, 24 + y, "WW      WW/ I      I");
    // The oval is cut at row 9 + y to make a flat-bottomed hat, and the brim then hides the cut.
    a.part(oval(23, y, 20, 15, 2.4) & box(0, 0, 66, 9 + y), coal, 1, 2).part(box(23, 6 + y, 20, 2), red, 0, 0);
    return a.part(oval(18, 7 + y, 30, 4, 2.4), coal, 1, 1).rim().outline();
}
static Art foreman_dead() {
    Art a(70, 31);
    a.part(poly({{2, 13}, {20, 9}, {44, 11}, {44, 29}, {36, 25}, {28, 29}, {20, 25}, {11, 29}, {8, 22}}), violet, 1, 3);
    a.part(oval(33, 11, 12, 18, 2.3), bone, 1, 2);
    // The head goes over the trunk and the ear's root, and the hat comes last, fallen off beside
    // it.
    a.part(poly({{44, 12}, {45, 2}, {54, 10}}), violet, 1, 1).part(oval(38, 9, 24, 20, 2.4), violet, 1, 3).put(45, 15, crosses(3));
    a.part(oval(46, 20, 10, 7, 2.2), pink, 1, 1).put(49, 23, "0 0");
    return a.part(oval(58, 18, 10, 11, 2.4), coal, 1, 2).part(box(57, 27, 12, 2), coal, 1, 0).rim().outline();
}

constexpr Ramp tawny = "gFI";

// One eye for the stars, and one for whoever comes in between.
static Art& lens(Art& a, int x, int y, int reach, char light) {
    // Each section sits 3 further right and 2 lower and is 1 smaller, in alternating metals, so
    // the later ones look nearer.
    for (int k = 0; k <= reach; ++k) a.part(oval(x + k * 3, y + k * 2, 15 - k, 15 - k, 2), k % 2 ? steel : gold, 1, 2);
    // The glass lies 2 inside the last section on every side. Its light is w - 5 wide, so reach
    // has to stay below 6.
    const int w = 11 - reach, ex = x + reach * 3 + 2, ey = y + reach * 2 + 2;
    return a.part(oval(ex, ey, w, w, 2), cyan, 0, 1).fill(oval(ex + 2, ey + 2, w - 5, w - 5, 2), light);
}
static Art astronomer(Stance s) {
    Art a(64, 56);
    const bool mad = s.mood == angry;
    const Ramp feather = mad ? ember : tawny;
    // Anything below -3 selects the spread outline: -14 when casting, -6 when angry at beat 0 and
    // -4 at beat 1. Calm beats move the folded wing by a single pixel.
    const int y = 3 + s.bob, lift = s.mood == casting ? -14 : mad ? -6 + s.beat * 2 : s.beat % 2;
    const Points folded = {{16, 22}, {6, 28 + lift}, {3, 41 + lift}, {9, 40 + lift}, {12, 46 + lift}, {17, 41}, {21, 44}};
    const Points spread = {{16, 34},       {9, 24 + lift}, {3, 16 + lift}, {2, 25 + lift}, {5, 27 + lift},
                           {3, 33 + lift}, {7, 35 + lift}, {7, 42 + lift}, {16, 44}};
    both(paws(a, 20, 34, 47, s.feet), slide(poly(lift < -3 ? spread : folded), 0, y), feather, 1, 3);
    const Shape coat = oval(12, 11 + y, 40, 37, 2.5);
    a.part(coat, blue, 1, 4);
    a.fill(line({{18, 34 + y}, {24, 39 + y}, {31, 35 + y}, {38, 41 + y}, {45, 35 + y}}) | line({{31, 35 + y}, {32, 43 + y}}), 'r');
    // The same corners as in the lines above, less 1 because each star is 3 wide. Move a corner in
    // both lists, or the star leaves its line.
    for (auto [x, low] : {std::pair{18, 34}, {24, 39}, {31, 35}, {38, 41}, {45, 35}, {32, 43}}) a.put(x - 1, low - 1 + y, " i/iWi/ i");
    both(a, slide(mad ? poly({{18, 14}, {4, 8}, {10, 4}, {8, -1}, {28, 8}}) : poly({{15, 16}, {9, 0}, {27, 8}}), 0, y), feather, 1, 2);
    // The mirrored right eye ends up wholly under the first section of the lens, so only the left
    // one needs a pupil, a brow or a hurt mark.
    both(a, oval(12, 10 + y, 21, 19, 2.2), bone, 1, 2).part(oval(18, 14 + y, 11, 11, 2.1), gold, 1, 1);
    if (s.mood == hurt)
        a.fill(line({{19, 16 + y}, {25, 19 + y}, {19, 22 + y}}, 2), '0');
    else {
        a.fill(oval(22, 17 + y, 5, 6, 2), mad ? 'b' : '0').put(23, 18 + y, "W");
        a.part(slide(poly({{13, 9}, {31, 17}, {31, 20}, {14, 14}}), 0, y), feather, 1, 1);
    }
    a.part(poly({{29, 20 + y}, {35, 20 + y}, {32, 29 + y}}), ember, 1, 1);
    lens(a, 33, 12 + y, s.mood == striking ? 3 : 1, s.mood == striking || mad ? 'W' : 'o');
    // Centred on the glass: reach 3 puts that at 44, 20 + y and 8 wide, with its middle at 48, 24
    // + y, which is column 5 and row 3 of this pattern. Change lens or reach and this has to
    // follow.
    if (s.mood == striking) a.put(43, 21 + y, "     x/     x/   xxWxx/xxxWWWxxx/   xxWxx/     x/     x");
    a.part(poly({{19, 6 + y}, {32, 1 + y}, {45, 6 + y}, {32, 11 + y}}), coal, 1, 1);
    return a.part(line({{33, 5 + y}, {46, 7 + y}, {47, 13 + y}}), gold, 0, 0).part(oval(45, 13 + y, 4, 5, 2), gold, 0, 1).rim().outline();
}
static Art astronomer_dead() {
    Art a(69, 29);
    a.part(poly({{4, 26}, {1, 15}, {14, 10}, {30, 15}, {28, 27}}), tawny, 1, 3).part(oval(8, 6, 38, 22, 2.4), blue, 1, 4);
    a.fill(line({{15, 14}, {24, 19}}), 'r').put(14, 13, " i/iWi/ i").put(23, 18, " i/iWi/ i");
    a.part(oval(33, 7, 22, 21, 2.2), bone, 1, 2)
        .put(38, 14, "0   0/ 0 0/  0/ 0 0/0   0")
        .part(poly({{49, 18}, {56, 21}, {49, 24}}), ember, 1, 1);
    return a.part(box(52, 22, 12, 6), gold, 1, 2)
        .part(oval(60, 20, 7, 8, 2.1), gold, 1, 1)
        .fill(oval(62, 22, 4, 4, 2), '1')
        .rim()
        .outline();
}

// The moon wore the sun's place out. Now and then, it slips.
static Art eclipse(Stance s) {
    Art a(64, 62);
    const bool bare = s.mood == angry;
    // The true centre is half a pixel further, at 32 of 64 columns, hence the uneven halves in the
    // offsets below. Turn counts in units of pi, so one beat turns the rays by .08 * 180 = 14.4
    // degrees.
    const double x = 31.5, y = 30 + s.bob, turn = (s.beat + s.bob) * .08;
    const int far = bare ? 28 : s.mood == striking || s.mood == casting ? 26 : 23;
    // Twelve rays, 30 degrees apart, every other one 3 shorter. They start at 15, inside the disc
    // of radius 18, which hides their roots.
    for (int k = 0; k < 12; ++k) a.part(ray(x, y, (k / 6. + turn) * pi, 15, far - k % 2 * 3, 4), k % 2 ? ember : gold, 0, 1, false);
    a.part(oval(x - 17.5, y - 17.5, 36, 36, 2), gold, 1, 1).fill(oval(x - 16.5, y - 16.5, 34, 34, 2), 'i');
    if (bare)
        a.part(oval(x - 14.5, y - 14.5, 30, 30, 2), "fiW", 0, 3, false);
    else
        a.part(oval(x - 14.5, y - 14.5, 30, 30, 2), "123", 1, 3, false)
            .fill(oval(x - 10, y - 12, 6, 4, 2) | oval(x + 7, y + 8, 4, 3, 2), '1');
    const char dark = bare ? '0' : 'h';
    const int gape = s.mood == calm ? 10 : 13;
    const Shape grin = poly({{x - 9.5, y + 5}, {x + .5, y + 7}, {x + 10.5, y + 5}, {x + 6.5, y + gape}, {x - 5.5, y + gape}});
    embers(a, x, y, 1, s.mood, dark, bare ? 'b' : 'W').fill(grin, dark);
    // One-pixel columns clipped to the grin part the teeth, set evenly about the true centre.
    for (double gap : {-6.5, -2.5, 2.5, 6.5}) a.fill(grin & box(x + gap, 0, 1, 62), bare ? 'i' : '2');
    // Two small moons do the work of fists.
    const int fist = s.mood == striking ? 9 : s.mood == casting ? -25 : s.bob, out = s.mood == striking ? 13 : 23;
    for (int moon : {int(x) - out, int(x) + out})
        a.ball(oval(moon - 4.5, y + 7 + fist, 12, 12, 2), steel, 1.4, 1).put(moon - 1, int(y) + 12 + fist, "AA   A/AA");
    return a.rim().outline();
}
static Art eclipse_dead() {
    Art a(66, 34);
    a.part(poly({{5, 32}, {1, 25}, {10, 27}}) | poly({{42, 14}, {50, 7}, {45, 20}}), ember, 0, 1);
    // Disc and moon are cut at the same row, 33 of 34, so that they look sunk into the ground and
    // a row is left for the outline.
    a.part(oval(4, 7, 42, 46, 2) & box(0, 0, 66, 33), gold, 1, 1);
    a.part(oval(7, 10, 36, 40, 2) & box(0, 0, 66, 33), "123", 1, 3).fill(line({{24, 10}, {21, 17}, {27, 21}, {23, 28}, {26, 32}}), '0');
    a.put(12, 18, "h   h/ h h/  h/ h h/h   h").put(32, 18, "h   h/ h h/  h/ h h/h   h");
    for (auto [x, y] : {std::pair{45, 22}, {55, 23}}) a.ball(oval(x, y, 10, 10, 2), steel, 1.4, 1);
    return a.rim().outline();
}

// The living boss goes in as a function, to be drawn in whatever stance is asked for, and the
// beaten one as a finished picture.
SPRITES {
    add_boss("koi", koi, koi_dead());
    add_boss("wisteria", wisteria, wisteria_dead());
    add_boss("crucible", crucible, crucible_dead());
    add_boss("foreman", foreman, foreman_dead());
    add_boss("astronomer", astronomer, astronomer_dead());
    add_boss("eclipse", eclipse, eclipse_dead());
}

}  // namespace art
