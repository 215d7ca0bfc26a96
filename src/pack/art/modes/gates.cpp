// The gates to the other ways to play. Each shows through its opening where it leads.
#include "pack/art/kit/parts.h"

namespace art {

// Draws six gates in four frames each and hands them on by name in the table at the end. Five of
// them start from archway, which lays the stone and the sky, and finish with steps, which sets the
// stairs and outlines the sheet last. In between they paint the scene, cutting what must stay
// inside the opening with way, and lay the ornaments over it. The sixth, the double door, uses
// neither helper and builds its own frame. The frame number, 0 to 3, is their one input, so the
// same number gives the same picture.
static const Shape arch = oval(5, 9, 42, 84, 2.6) & box(0, 0, 52, 55), way = oval(12, 16, 28, 70, 2.6) & box(0, 0, 52, 54);

// The stonework, and in it a sky of bands from the top down.
static Art archway(Ramp r, const std::string& sky) {
    Art a(52, 62);
    a.part(arch, r, 2, 2);
    // The joints run across the opening too, so they must come before the next fill, which covers
    // them there.
    for (int y : {24, 34, 44}) a.fill(arch & box(0, y, 52, 1), r.lo);
    a.fill(grow(way), '0');
    // Each band reaches 38 rows down and the next paints over its lower part, so rounding leaves
    // no gap. Four colours start at rows 16, 25, 35 and 44, three at 16, 28 and 41.
    for (int k = 0; k < int(sky.size()); ++k) a.fill(way & box(0, 16 + k * 38 / int(sky.size()), 52, 38), sky[k]);
    return a;
}
static Art& steps(Art& a) { return a.part(box(4, 53, 44, 4), stone, 1, 1).part(box(1, 56, 50, 5), stone, 1, 2).outline(); }

static Art defence_gate(int frame) {
    Art a = archway(pale, "1psv");
    for (int x : {2, 38}) {
        a.part(box(x + 1, 14, 10, 40), pale, 1, 2)
            .part(box(x, 9, 12, 6) | rows(x, 6, "###  ##  ###/###  ##  ###/###  ##  ###"), pale, 1, 1);
        a.put(x + 5, 20, "11/ii/hh/11").fill(box(x + 1, 32, 10, 1) | box(x + 1, 43, 10, 1), '6');
    }
    // The crystal sinks a pixel in frames 1 and 2, while its glint slides down from row 29 through
    // 32 and 34 to 35.
    const int y = 25 + (frame == 1 || frame == 2);
    a.fill(oval(17, y - 1, 18, 22, 2) & way, 'm').part(box(19, 48, 14, 6), stone, 1, 1);
    a.part(poly({{26, y}, {32, y + 7}, {30, y + 18}, {22, y + 18}, {20, y + 7}}), cyan, 2, 2).put(24, y + 4 + frame * 2, " W/WW/W");
    a.part(poly({{19, 2}, {33, 2}, {33, 11}, {26, 18}, {19, 11}}), gold, 1, 1)
        .part(poly({{21, 4}, {31, 4}, {31, 10}, {26, 15}, {21, 10}}), blue, 1, 1);
    return steps(a.put(25, 6, "WW/oo/oo/nn"));
}

static Art arena_gate(int frame) {
    Art a = archway(ember, "1ad");
    a.fill(way & box(0, 46, 52, 9), 'g');
    // The mark whose number equals the frame is left out, so they go dark in turn: frame 0 drops
    // the one at 16, 32. The count must also go up on the skipped pass, hence the step inside the
    // test.
    for (int k = 0; auto [x, y] : {std::pair{16, 32}, {28, 27}, {22, 39}, {31, 37}})
        if (k++ != frame) a.put(x, y, "ii ii/ f f");
    for (int x = 15; x < 40; x += 5) a.part(way & (box(x, 0, 2, 24) | box(x, 24, 1, 2)), steel, 1, 0, false);
    // The second sword is the first one mirrored in the sheet's width of 52, and it lies on top
    // where they cross.
    const Shape blade = poly({{11, 1}, {15, 1}, {35, 15}, {33, 18}, {12, 4}}), hilt = poly({{35, 10}, {37, 12}, {31, 20}, {29, 18}});
    a.part(blade, steel, 1, 1).part(hilt, gold, 1, 1).part(mirror(blade, 52), steel, 1, 1).part(mirror(hilt, 52), gold, 1, 1);
    for (int x : {3, 42})
        a.part(box(x + 2, 44, 3, 10) | box(x, 42, 7, 3), gold, 1, 1).part(oval(x + 1, 34 + frame % 2, 5, 8, 1.8), fire, 1, 1);
    return steps(a);
}

static Art race_gate(int frame) {
    Art a = archway(red, "pvwf");
    for (int y = 19; y < 54; y += 10) a.fill((arch - grow(way)) & box(0, y, 52, 5), 'C');
    a.fill(way & box(0, 37, 52, 18), 'j').fill(way & poly({{24, 37}, {28, 37}, {42, 54}, {10, 54}}), '2');
    // The dashes lie four rows apart and move down one row a frame, so frame 3 leads back to frame
    // 0 without a jump.
    for (int y = 37 + frame; y < 53; y += 4) a.fill(box(25, y, 2, 2), 'i');
    a.part(box(3, 4, 46, 11), steel, 1, 1);
    for (int x = 0; x < 14; ++x)
        for (int y = 0; y < 3; ++y) a.fill(box(5 + x * 3, 5 + y * 3, 3, 3), (x + y) % 2 ? '1' : 'W');
    a.part(box(16, 15, 20, 7), dark, 1, 1);
    // One, two, then three lamps are red in frames 0 to 2, and in frame 3 the three turn green.
    for (int k = 0; k < 3; ++k) a.ball(oval(18 + k * 6, 16, 5, 5, 2), frame == 3 ? green : k <= frame ? red : deep, 1, 1, false);
    return steps(a);
}

static Art soccer_gate(int frame) {
    Art a = archway(green, "pqr");
    for (int k = 0; k < 4; ++k) a.fill(way & box(0, 40 + k * 4, 52, 4), k % 2 ? 'l' : 'k');
    const Shape net{[](int x, int y) { return (x + y) % 4 == 0 || (x - y + 64) % 4 == 0; }};
    a.fill(net & box(17, 28, 18, 12), 'B').part(box(15, 26, 22, 15) - box(17, 28, 18, 15), "BCW", 1, 0);
    // The ball rises by 0, 4, 6 and 4 pixels over the frames while its shadow stays on the grass.
    // Its patches in the next statement repeat the same sum, so the two must change together.
    a.fill(oval(22, 50, 9, 3, 2), 'j').ball(oval(22, 43 - (frame % 2 ? 4 : frame * 3), 8, 8, 2), "BCW", 1, 1, false);
    a.put(24, 45 - (frame % 2 ? 4 : frame * 3), " 11/ 11//1  1");
    a.ball(oval(18, 1, 16, 16, 2), "BCW")
        .put(19, 2,
             "     1111/      11/ 1          1/11          11/1     11     1/     1111/     1111/      11///  11      11/   11    11");
    for (int x : {2, 44})
        a.part(box(x + 1, 36, 1, 18), bone, 0, 0).part(poly({{x + 2, 36}, {x + 7, 38 + frame % 2}, {x + 2, 42}}), gold, 1, 1);
    return steps(a);
}

// Still in its scaffolding: a block swings from the hoist over a ruled floor.
static Art sandbox_gate(int frame) {
    Art a = archway(gold, "1pm");
    a.fill(way & box(0, 42, 52, 13), 'p');
    for (int y : {42, 46, 51}) a.fill(way & box(0, y, 52, 1), 'q');
    for (int x : {-2, -1, 0, 1, 2}) a.fill(way & poly({{26 + x * 5, 42}, {27 + x * 5, 42}, {27 + x * 9, 54}, {26 + x * 9, 54}}), 'q');
    a.part(box(15, 40, 8, 8), pink, 1, 2).part(box(23, 40, 8, 8), cyan, 1, 2).part(box(17, 32, 8, 8), green, 1, 2);
    // The block and the lower cable swing by 0, 1, 0 and -1, while the top four rows of cable hang
    // still.
    const int swing = frame == 1 ? 1 : frame == 3 ? -1 : 0;
    a.fill(box(32 + swing, 20, 1, 7) | box(32, 16, 1, 4), 'I').part(box(29 + swing, 27, 7, 7), red, 1, 2);
    for (int x : {2, 47}) a.part(box(x, 7, 3, 47), wood, 1, 1);
    a.part(box(0, 9, 52, 3), wood, 1, 1).part(box(0, 30, 12, 3) | box(40, 30, 12, 3), wood, 1, 1);
    a.part(poly({{26, 0}, {36, 14}, {16, 14}}) - poly({{26, 6}, {30, 11}, {22, 11}}), steel, 1, 1);
    return steps(a.put(2, 10, "III").put(47, 10, "III").put(2, 31, "III").put(47, 31, "III"));
}

// A double door with a crowned skull, and fire behind it.
static Art rush_door(int frame) {
    Art a(40, 52);
    const Shape leaves = oval(8, 14, 24, 60, 2.6) & box(0, 0, 40, 48);
    a.part(oval(3, 9, 34, 76, 2.6) & box(0, 0, 40, 48), gold, 1, 2).fill(grow(leaves), '0').part(leaves, red, 1, 2);
    for (int y : {27, 40}) a.part(leaves & box(0, y, 40, 2), dark, 0, 0).put(10, y, "h   h          h   h");
    // The frame picks the glow out of four letters, so it has to stay within 0 to 3.
    a.fill(box(19, 15, 2, 33), "fiWi"[frame]).put(15, 32, "ii      ii/hh      hh");
    a.part(oval(14, 6, 12, 10, 2.4) | box(17, 14, 6, 4), bone, 1, 1).put(16, 10, frame % 2 ? "00e  e00/000  000" : "00i  i00/000  000");
    a.part(rows(14, 2, "#    ##    #/##  ####  ##/############/############"), gold, 1, 1).put(18, 16, "0 0/0 0");
    return a.part(box(1, 47, 38, 4), stone, 1, 1).outline();
}

SPRITES {
    for (auto [name, draw] : {std::pair{"gate_defence", &defence_gate},
                              {"gate_arena", &arena_gate},
                              {"gate_race", &race_gate},
                              {"gate_soccer", &soccer_gate},
                              {"gate_sandbox", &sandbox_gate},
                              {"gate_boss_rush", &rush_door}})
        add(name, draw(0), draw(1), draw(2), draw(3));
}

}  // namespace art
