// What stands around the people of the side rooms.
#include "pack/art/companions/limbs.h"

namespace art::companion {
namespace {

// Draws the furnishings of the side rooms on small canvases, pixel by pixel. A picture function
// opens an Art of fixed size, lays shapes and lettered patches on it from back to front and
// returns the result by value. Later calls cover earlier ones, so the order within a chain is part
// of the drawing. SPRITES at the end adds the results by name; a function that takes a beat is run
// there with 0 and then 1. bottle() differs: it draws into its caller's canvas, measured upward
// from the foot, so height 9 on foot 10 fills rows 1 to 9.
void bottle(Art& a, int x, int foot, int height, Ramp r) {
    a.part(box(x, foot - height + 3, 4, height - 3) | box(x + 1, foot - height, 2, 3), r, 1, 1)
        .put(x + 1, foot - 3, "II")
        .put(x + 1, foot - height, "FF");
}

Art bar_counter() {
    Art a(84, 26);
    a.part(box(3, 12, 78, 13), wood, 0, 1).part(box(1, 6, 82, 7), "EFi", 1, 1).fill(box(3, 22, 78, 1), 'h');
    // Six panels, at x 7, 19 and so on to 67. The second fill starts one pixel further right and
    // down, which leaves the first colour as a line along the top and left edge.
    for (int x = 7; x < 78; x += 12) a.fill(box(x, 15, 9, 6), 'D').fill(box(x + 1, 16, 8, 5), 'a');
    // The foot is row 10, inside the counter top of rows 6 to 12, so the bottle must come after
    // the top to stand on it.
    bottle(a, 7, 10, 9, green);
    return a.put(14, 5, "WWW/hihB/hihB/hhh").put(68, 1, "bb  nn/BB  BB/BB  BB/hhhhhh/  hg/  hg/  hg/ hhgg").rim().outline();
}

Art bottle_shelf() {
    Art a(46, 44);
    a.part(box(1, 1, 44, 42), wood, 1, 1);
    const Ramp glass[] = {green, red, cyan, gold, pink, blue, violet};
    for (int shelf = 0; shelf < 3; ++shelf) {
        a.fill(box(4, 4 + 13 * shelf, 38, 11), '1');
        // The foot, 15 + 13 * shelf, is where that shelf's dark back ends. Heights run from 7 to
        // 10 and so stay within its 11 rows. The step of 3 in the colour index starts the shelves
        // on different glasses: 0, 3 and 6.
        for (int i = 0; i < 6; ++i) bottle(a, 6 + 6 * i, 15 + 13 * shelf, 7 + (i * 2 + shelf) % 4, glass[(i + 3 * shelf) % 7]);
    }
    return a.rim().outline();
}

Art stool() {
    return Art(14, 16).part(box(3, 6, 2, 9) | box(9, 6, 2, 9) | box(3, 11, 8, 1), wood, 1, 0).part(oval(1, 1, 12, 7), red, 1, 2).outline();
}

Art cask() {
    Art a(26, 27);
    // The wooden head is set in by 2 on all sides, so the slate under it stays visible as a hoop.
    a.part(box(3, 21, 20, 5), umber, 1, 1).part(oval(1, 1, 24, 23, 2), slate, 1, 1).part(oval(3, 3, 20, 19, 2), wood, 1, 2);
    // The stave lines run the full height of the canvas and are cut to the same oval as the head,
    // which keeps them off the hoop.
    return a.fill((box(8, 0, 1, 27) | box(13, 0, 1, 27) | box(18, 0, 1, 27)) & oval(3, 3, 20, 19, 2), 'D')
        .put(11, 13, "iiii/ hh/ hg/ o")
        .rim()
        .outline();
}

Art cafe_table() {
    Art a(30, 30);
    // The division by 3 makes squares of 3 by 3 pixels. The test holds for pixels all over the
    // canvas, so checks must be cut with cloth before it is filled.
    const Shape cloth = oval(1, 9, 28, 11, 2.2) | box(1, 14, 28, 7), checks{[](int x, int y) { return (x / 3 + y / 3) % 2 == 0; }};
    a.part(box(13, 20, 4, 7) | oval(8, 25, 14, 4), slate, 1, 1)
        .part(cloth, white, 1, 2)
        .fill(cloth & checks, 'c')
        .fill(cloth & checks & box(0, 18, 30, 4), 'b');
    return a.put(12, 2, " wx/wxxw/ ww/ k/ kl/ k/rrr/qrq/qqq").put(20, 11, "WWWB/WWW B/ BB").rim().outline();
}

Art dinner_table() {
    Art a(96, 38);
    a.part(box(6, 28, 4, 9) | box(86, 28, 4, 9), wood, 1, 1)
        .part(box(1, 12, 94, 19), white, 1, 1)
        .fill(box(1, 25, 94, 6), '7')
        .fill(box(1, 16, 94, 5), 'b');
    for (int x = 2; x < 94; x += 4) a.put(x, 29, "66/66");
    // The remainder picks the food: 10 and 30 leave 10 and get the first dish, 56 and 76 leave 16
    // and get the second. The wider gap between 30 and 56 is for the big platter.
    for (int x : {10, 30, 56, 76})
        a.part(oval(x, 12, 10, 5, 2), steel, 1, 1).put(x + 3, 13, x % 20 == 10 ? "lkf/ ee" : "hhF/Fgg").put(x + 11, 10, "ih/hg/ g/hg");
    a.part(oval(36, 17, 24, 8, 2), steel, 1, 1)
        .ball(oval(40, 12, 15, 10, 2), "gFi", 1, 1.5)
        .put(53, 11, "  WW/ FW/FF")
        .put(37, 20, "lk                 kl");
    a.part(oval(14, 17, 14, 6), gold, 1, 1).put(17, 18, "g  g  g").ball(oval(68, 17, 5, 5, 2), green).ball(oval(73, 18, 5, 5, 2), violet);
    a.rim().outline();
    // These go in after outline() has run, so that pass does not draw round them. Moving them up
    // the chain would change their look.
    for (int x : {4, 89}) a.put(x, 4, " e/eie/iWi/ 0/IWG/IWG/IWG/IIG/IIG/hhh/ g/hhg");
    return a;
}

Art chair() {
    return Art(18, 30)
        .part(oval(1, 1, 16, 26, 3.4) | box(1, 20, 2, 9) | box(15, 20, 2, 9), wood, 1, 1)
        .part(oval(4, 4, 10, 18, 3), red, 1, 1)
        .outline();
}

Art cauldron(int beat) {
    Art a(28, 32);
    // The fire comes first so that the pot's belly covers its tips. It is the same in both frames;
    // only the bubble and the steam move.
    a.put(4, 27, " e  ei  ie  ei  e/EeiDiWeEiWiDeWiEeD/DEEEDDEEEDDEEEDDEE")
        .ball(oval(2, 10, 24, 18, 2.3), "125", 1, 2)
        .part(oval(2, 8, 24, 7), slate, 1, 1);
    // The bubble shifts 4 pixels with the beat and the steam 2. The steam follows outline() and so
    // gets no edge of its own.
    return a.fill(oval(5, 9, 18, 4), 'h').put(9 + 4 * beat, 9, "ii l/ e").outline().put(10 + 2 * beat, 1, " 8/8/8   7/ 8 7/   7");
}

Art cups(int beat) {
    Art a(34, 24);
    // The last patch lies on rows 10 and 11 under the middle cup and has to be drawn before the
    // cups, which hide it.
    a.part(box(3, 14, 28, 9), wood, 1, 1).put(5, 17, "DDDDDDDDDDDDDDDDDDDDDDDD").part(box(1, 8, 32, 7), green, 1, 1).put(15, 10, "ii/hh");
    for (int i = 0; i < 3; ++i) {
        // On beat 1 the middle cup rises from y 5 to y 1. Its lower edge goes from 12 to 8, which
        // uncovers what lies on rows 10 and 11.
        const double x = 4 + 9 * i, y = i == 1 && beat ? 1 : 5;
        a.part(poly({{x + 1, y}, {x + 6, y}, {x + 7, y + 7}, {x, y + 7}}), red, 1, 1).fill(box(x, y + 6, 7, 1), 'i');
    }
    return a.rim().outline();
}

// Chalk on the floor.
Art hopscotch() {
    Art a(34, 62);
    // A box less a smaller one leaves a line one pixel wide. Squares are 13 high but 12 apart, so
    // neighbours share a line: the one at y 36 ends on row 48, where the next begins. Only the
    // first entry names std::pair; it fixes the type for the bare braces after it.
    for (auto [x, y] : {std::pair{9, 48}, {9, 36}, {1, 24}, {16, 24}, {9, 12}}) a.fill(box(x, y, 16, 13) - box(x + 1, y + 1, 14, 11), '8');
    // The arch is cut off at row 12, where the topmost square starts.
    return a.fill((oval(9, 2, 16, 22, 2) - oval(10, 3, 14, 20, 2)) & box(0, 0, 34, 12), 'x')
        .put(16, 52, " i/ii/ i/ i/iii")
        .put(15, 40, "ooo/  o/ooo/o/ooo")
        .centre();
}

Art heap(Ramp r, Ramp glint) {
    Art a(30, 19);
    // Each entry is x, y and size. The top lump comes first and the bottom right one last, so
    // lower lumps overlap those above.
    for (auto [x, y, size] : {std::array{11, 1, 8}, {5, 6, 9}, {16, 5, 9}, {1, 11, 7}, {10, 9, 9}, {21, 11, 7}})
        a.part(oval(x, y, size, size, 1.6), r, 1, 2);
    return a.part(oval(7, 12, 4, 4, 1.4) | oval(18, 8, 4, 4, 1.4), glint, 1, 1).rim().outline();
}

Art ingots() {
    Art a(26, 17);
    for (auto [x, y] : {std::pair{1., 10.}, {13., 10.}, {7., 4.}})
        a.part(poly({{x + 2, y}, {x + 10, y}, {x + 12, y + 6}, {x, y + 6}}), y < 5 ? gold : steel, 2, 1);
    return a.rim().outline();
}

Art tent() {
    Art a(54, 42);
    const Shape canvas = poly({{27, 7}, {53, 41}, {1, 41}});
    a.part(box(26, 1, 2, 8), wood, 1, 0).part(poly({{28, 1}, {37, 3}, {28, 6}}), red, 1, 0).part(canvas, green, 1, 3);
    // The flap shares the edge from (27, 16) to (18, 41) with the dark opening, so it looks folded
    // back from it. Move both together.
    a.fill(poly({{27, 16}, {36, 41}, {18, 41}}), '1').part(poly({{27, 16}, {18, 41}, {14, 36}}), bone, 1, 1).put(38, 31, "FFFF/FEEF/FFFF");
    return a.rim().outline();
}

Art camp_fire(int beat) {
    Art a(26, 26);
    // The comparison counts as 0 or 1, which sets the two middle stones one pixel lower.
    for (int x : {1, 7, 13, 19}) a.part(oval(x, 19 + (x == 7 || x == 13), 6, 5), stone, 1, 1);
    // outline() is called here, before the flames, so that stones and logs get an edge and the
    // fire does not.
    a.part(limb({{6, 20}, {19, 16}}, 3) | limb({{7, 16}, {20, 20}}, 3), wood, 1, 1).outline();
    // The tip leans from x 11 to 13. The inner flame starts a row higher on beat 1 and is a row
    // taller, so its base stays at 19.
    a.fill(oval(7, 9, 12, 10, 2) | poly({{11. + 2 * beat, 1}, {18, 13}, {8, 13}}), 'e').fill(oval(9, 9 - beat, 8, 10 + beat, 1.6), 'i');
    return a.fill(oval(11, 13, 4, 6, 2), 'W');
}

Art butt() {
    Art a(24, 30);
    a.part(limb({{12, 14}, {4, 29}}, 2) | limb({{12, 14}, {20, 29}}, 2), wood, 1, 0).part(oval(1, 1, 22, 22, 2), straw, 1, 2);
    // Each ring is set in by 3 from the last and 6 smaller, so all keep their centre at (12, 12).
    return a.fill(oval(4, 4, 16, 16, 2), 'b')
        .fill(oval(7, 7, 10, 10, 2), 'W')
        .fill(oval(10, 10, 4, 4, 2), 'b')
        .put(13, 6, "    oo/   Doo/  D/ D")
        .rim()
        .outline();
}

// What he has taken off people's minds, in jars.
Art thought_jars(int beat) {
    Art a(36, 26);
    const Ramp thoughts[] = {pink, gold, cyan};
    for (int i = 0; i < 3; ++i) {
        // The middle jar starts higher, but its height is 25 - y, so the three stand on one line.
        const int x = 1 + 11 * i, y = i == 1 ? 4 : 10;
        a.part(oval(x, y, 11, 25 - y, 3.4), "35B", 1, 1)
            .part(box(x + 2, y - 2, 7, 3), wood, 1, 1)
            .ball(oval(x + 3, y + 5 + (i + beat) % 2 * 2, 5, 5, 2), thoughts[i], 1.5, 1);
    }
    return a.outline();
}

Art signpost() {
    Art a(30, 34);
    a.part(box(13, 2, 4, 31), wood, 1, 1)
        .part(poly({{4, 4}, {24, 4}, {29, 8}, {24, 12}, {4, 12}}), straw, 1, 1)
        .put(7, 7, "DD DDD D DDD/D  D D DD  D");
    return a.part(poly({{26, 14}, {6, 14}, {1, 18}, {6, 22}, {26, 22}}), wood, 1, 1)
        .put(8, 17, "III I II III")
        .put(9, 30, " k       l/klk     kk k")
        .rim()
        .outline();
}

// Somebody: no more can be seen through the bars.
Art captive(int beat) {
    // The oval reaches past the 22 rows of the canvas, so no lower end shows. On beat 1 it sinks a
    // row, and the eyes shrink from rows 9 and 10 to row 11 alone: a blink.
    return Art(20, 22).part(oval(2, 2 + beat, 16, 26, 2.2), dark, 1, 1).put(6, 9 + beat, beat ? "/WW   WW" : "WW   WW/W0   W0").outline();
}

Art web_board(bool lit) {
    Art a(26, 26);
    a.part(box(11, 17, 4, 6) | box(6, 22, 14, 3), slate, 1, 1).part(box(1, 1, 24, 17), gold, 1, 1).fill(box(3, 3, 20, 13), lit ? 'm' : '1');
    const Shape globe = (oval(7, 4, 11, 11, 2) - oval(8, 5, 9, 9, 2)) | box(12, 4, 1, 11) | box(7, 9, 11, 1);
    return a.fill(globe, lit ? 'o' : '5').outline();
}

// In the bowl of the hero room's statue, and in its eyes.
Art statue_flame() { return Art(36, 58).put(14, 11, "uWt  uWt/ u    u").put(15, 24, "  t/ tu/ uWu/tuWut/ uWu"); }

Art round_rug(Ramp r) {
    Art a(84, 56);
    // Squares of 2 by 2 pixels, which break the band below into stitches.
    const Shape stitches{[](int x, int y) { return (x / 2 + y / 2) % 2 == 0; }};
    a.fill(oval(0, 0, 84, 56, 2.2), r.lo).fill(oval(2, 2, 80, 52, 2.2), r.mid).fill(oval(5, 4, 74, 48, 2.2), r.lo);
    return a.fill((oval(10, 8, 64, 40, 2.2) - oval(13, 10, 58, 36, 2.2)) & stitches, r.hi)
        .fill(oval(24, 16, 36, 24, 1) - oval(29, 19, 26, 18, 1), r.mid)
        .centre();
}

// Flagstones or trodden earth, ragged at the edge.
Art yard(Ramp r) {
    Art a(132, 96);
    for (int y = 0; y < 96; y += 8)
        for (int x = y % 16 ? 0 : 6; x < 121; x += 12) {
            // A number from 0 to 10 made from the position alone, so the yard comes out the same
            // each time.
            const int hash = (x * 7 + y * 13) / 2 % 11;
            // The limit runs from .72 to 1.02 of the way out. At (12, 40) the hash is 5, the limit
            // .87 and the distance about .80, so that stone stays; at (0, 40) it is 1.00 against
            // .93, and the stone is left out.
            if (std::hypot((x - 60) / 60., (y - 44) / 44.) > .72 + hash * .03) continue;
            a.fill(oval(x, y, 11, 7, 4), hash % 4 ? r.mid : r.lo).fill(box(x + 2, y, 6, 1), r.hi);
        }
    return a.centre();
}

Art arms_rack() {
    Art a(50, 38);
    a.part(box(1, 10, 3, 27) | box(46, 10, 3, 27) | box(1, 14, 48, 3) | box(1, 31, 48, 3), wood, 1, 1);
    // x is a double for the sums in poly(), so put() needs the cast.
    for (double x : {8., 26.})
        a.part(box(x + 1, 8, 2, 26), straw, 0, 1).part(poly({{x + 2, 0}, {x + 5, 8}, {x - 1, 8}}), steel, 1, 1).put(int(x), 9, "bbbb/ b b");
    a.part(poly({{16, 14}, {20, 14}, {20, 30}, {18, 34}, {16, 30}}), steel, 1, 1).part(box(14, 12, 8, 2) | box(17, 6, 2, 6), gold, 1, 0);
    // The box cuts the oval off left of x 38, which leaves a blade on one side of the shaft.
    a.part(box(36, 5, 2, 29), straw, 0, 1).part(oval(33, 3, 13, 12, 2) & box(38, 0, 12, 38), steel, 1, 1);
    return a.ball(oval(30, 22, 14, 14, 2), blue).put(36, 28, "ii/hh").rim().outline();
}

// Arguments after the name are frames, in order; for web_board the second is the lit state, not a
// beat. Several names differ from their function, such as supper_pot from cauldron(), so search
// for both.
SPRITES {
    add("yard_stone", yard(stone));
    add("yard_earth", yard("DDE"));
    add("arms_rack", arms_rack());
    add("bar_counter", bar_counter());
    add("bar_shelf", bottle_shelf());
    add("bar_stool", stool());
    add("bar_cask", cask());
    add("cafe_table", cafe_table());
    add("supper_table", dinner_table());
    add("supper_chair", chair());
    add("supper_pot", cauldron(0), cauldron(1));
    add("game_cups", cups(0), cups(1));
    add("game_hopscotch", hopscotch());
    add("heap_coal", heap(soot, fire));
    add("heap_scrap", heap(slate, gold));
    add("heap_ingots", ingots());
    add("camp_tent", tent());
    add("camp_fire", camp_fire(0), camp_fire(1));
    add("camp_butt", butt());
    add("thought_jars", thought_jars(0), thought_jars(1));
    add("way_post", signpost());
    add("cage_captive", captive(0), captive(1));
    add("web_board", web_board(false), web_board(true));
    add("home_statue_flame", statue_flame());
    add("mat_red", round_rug("abh"));
    add("mat_blue", round_rug("pqi"));
    add("mat_brown", round_rug("EFI"));
    add("mat_violet", round_rug("stx"));
}

}  // namespace
}  // namespace art::companion
