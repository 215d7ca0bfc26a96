// Those who go on two legs and carry a weapon: the six mercenaries, summoned warriors, skeletons; and the three makers.
#include "pack/art/companions/limbs.h"

namespace art::companion {
namespace {

// Heads are drawn where they are when their owner stands still, between 8 and 21 across and down to 24.
struct Folk {
    // Draws at the standing place whatever the pose; figure moves the result with lay, so a head
    // reads g only for sway and for closed or crossed eyes.
    void (*head)(Art& a, const Gait& g);
    // May be null, as for the night watch and the skeletons; lay then changes nothing. A fallen
    // fighter is drawn without it.
    void (*behind)(Art& a, const Gait& g);
    Ramp cloth, trim, glove;
    // Pixels added to the trunk on either side; in a fallen body they go on top instead.
    int belly = 0;
};

// Draws a piece on a sheet of its own, reads it back letter by letter and puts the letters on the
// figure, moved by dx and dy. That is how one head serves for standing, leaning, bobbing and
// lying.
Art lay(Art a, void (*piece)(Art&, const Gait&), const Gait& g, int dx, int dy) {
    if (!piece) return a;
    Art top(31, 36);
    piece(top, g);
    std::string letters;
    // Rows are parted by '/', as in every put string here. An empty pixel '.' is turned into a
    // blank, the letter the drawings use for a gap, so that the piece does not punch holes in the
    // body below.
    for (int y = 0; y < top.h; ++y, letters += '/')
        for (int x = 0; x < top.w; ++x) letters += top.at(x, y) == '.' ? ' ' : top.at(x, y);
    return a.flat(slide(top.drawn(), dx, dy), dark).put(dx, dy, letters);
}

// How a fighter stands to its weapon.
struct Effort {
    int lean = 0;  // of the head; the body follows by half
    // Counts only while beat is -1; in a run the step of the beat takes its place.
    Feet feet = {-1, 0, 1, 0};
    // At 0 no arm is drawn at all, which is how idle, run and the fallen pose have it.
    int reach = 0;  // of the free arm: forwards, or thrown back
};

// Builds from back to front: back piece, trunk with belt, boots, collar, head, arm. Rim and
// outline come last, so that they follow the whole silhouette and not the single pieces.
Art figure(const Folk& f, const Gait& g, const Effort& e = {}) {
    if (g.down) {
        Art a(37, 30);
        // The belly grows upwards so that the body still lies on the floor: with belly 2 the oval
        // starts at 20 and is 9 high, with 0 it starts at 22 and is 7 high, and both end at 29.
        a.part(oval(5, 22 - f.belly, 14, 7 + f.belly, 2.6), f.cloth)
            .part(box(3, 24, 3, 4), wood, 0, 1)
            .part(box(11, 23, 2, 6), f.trim, 0, 1);
        // The head goes 7 to the right and 4 down, to the end of the lying body. The last row is
        // emptied before rim and outline are drawn, since emptying it later would cut into them.
        return lay(a, f.head, g, 7, 4).fill(box(0, 29, 37, 1), '.').rim().outline();
    }
    // A run tips the head forward by 1 and leaves the trunk at 10. Otherwise a lunge with lean 4
    // puts the head 4 ahead and the trunk at 12; a crouch with -2 puts the trunk at 9.
    const int lean = g.beat >= 0 ? 1 : e.lean, x = 10 + e.lean / 2;
    // Belly 2 starts the trunk 2 further left and makes it 13 wide instead of 9, so its middle
    // stays where it was.
    const Shape trunk = oval(x - f.belly, 24 + g.bob, 9 + 2 * f.belly, 8, 3);
    // Only a forward lean takes the back piece along; in a crouch it stays in place while head and
    // trunk go back.
    Art a = lay(Art(31, 35), f.behind, g, std::max(lean, 0), g.bob);
    // The belt is cut to the trunk's shape, so it fits any belly without numbers of its own.
    a.part(trunk, f.cloth, 1, 2).fill(box(0, 29 + g.bob, 31, 1) & trunk, f.trim.mid).put(x + 5, 29 + g.bob, "ii");
    // Boots take neither bob nor lean, which keeps the feet on the floor while the body moves
    // above them. A beat of -1 must not reach step, hence the choice.
    boots(a, 10, 31, g.beat < 0 ? e.feet : step[g.beat]);
    a.flat(rows(x, 25 + g.bob, "#########/ #######"), f.trim);
    a = lay(a, f.head, g, lean, g.bob);
    if (e.reach != 0) {
        // In the lunge x is 12, reach -9 and bob 1, so the fist is at 7, 25, lifted by 2 because
        // it is thrown back. The points in 4. and 26. make doubles, as a Joint in braces refuses a
        // variable int.
        const Joint fist{x + 4. + e.reach, 26. + g.bob - (e.reach < 0 ? 2 : 0)};
        a.part(limb({{x + 4., 27. + g.bob}, fist}, 3), f.cloth, 1, 1).part(oval(fist.x - 2, fist.y - 2, 4, 4, 2.4), f.glove, 1, 1);
    }
    return a.rim().outline();
}

// Adds idle, run and dead through add_gaits, then three more under the same name. The frames are
// drawn before add_gaits returns, so holding f by reference is enough.
void add_folk(const std::string& name, const Folk& f) {
    add_gaits(name, [&](Gait g) { return figure(f, g); });
    // Named as the heroes' frames are, so that heroes who come along use the same clips.
    add(name + "_lunge", figure(f, {.bob = 1, .sway = 1}, {.lean = 4, .feet = {-3, 0, 5, 0}, .reach = -9}));
    add(name + "_crouch", figure(f, {.bob = 2, .sway = -1}, {.lean = -2, .feet = {-3, 0, 4, 0}, .reach = 7}));
    // The same glove and the same 4 by 4 oval as the fist in figure, with a pixel left free around
    // it for the outline.
    add(name + "_hand", Art(6, 6).part(oval(1, 1, 4, 4, 2.4), f.glove, 1, 1).outline().centre());
}

const Shape skull = oval(8, 14, 13, 11, 2.6);
// Fallen, the eyes become two small crosses and open is ignored; x and y still count.
void look(Art& a, const Gait& g, int x = 13, int y = 20, const char* open = "W0  W0/00  00") {
    a.put(x, y, g.down ? "0 0 0 0/ 0   0/0 0 0 0" : open);
}

// The sweep: more soot than boy.
void top_hat(Art& a, const Gait& g) {
    a.part(skull, "HHI").put(10, 22, "GG/ GG").put(18, 23, "G").part(rows(7, 18, "####/###/###/ ##"), ember, 1, 1);
    look(a, g);
    a.part(poly({{9, 5}, {19, 4}, {19, 17}, {10, 17}}), soot, 1, 2)
        .part(box(10, 13, 9, 3), red, 1, 1)
        .part(oval(5, 16, 19, 3, 3), soot, 1, 0);
}
void brush(Art& a, const Gait& g) {
    // The handle's foot stays at 9, 29 and only the bristles ride up and down with sway.
    a.part(limb({{9, 29}, {4, 16}}, 1.6), wood, 0, 0).fill(oval(0, 9 + g.sway, 9, 8, 1.1) | oval(1, 10 + g.sway, 7, 6, 5), '1');
    a.put(2, 11 + g.sway, "5   5/ 565/  h/ 5 5");
}

// The badger: he used to stand at a tavern's door.
void stripes(Art& a, const Gait& g) {
    for (int x : {7, 16}) a.part(oval(x, 10, 5, 5, 2), soot, 1, 1).put(x + 1, 10, "WW");
    const Shape head = oval(6, 12, 15, 13, 2.5) | poly({{16, 16}, {26, 20}, {26, 23}, {16, 25}});
    // The dark stripes are cut to the head's shape, so the thick limbs may run past its edge.
    a.part(head, white, 1, 1).fill(head & (limb({{9, 12}, {13, 19}, {19, 23}}, 4, 2) | limb({{18, 12}, {20, 18}, {24, 21}}, 3, 2)), '2');
    a.put(12, 17, g.down ? "7 7/ 7/7 7" : "Wi/i0").put(19, 17, g.down ? "" : "i").put(24, 20, "00/00").put(6, 15, "h/h");
}
void tail(Art& a, const Gait& g) { a.part(oval(3, 26 + g.sway, 7, 4, 2), stone, 1, 1); }

// The bell: it has rung curfew for a hundred years.
void bell(Art& a, const Gait& g) {
    a.part(oval(12, 5, 6, 6, 2) - oval(14, 7, 2, 2, 2), steel, 1, 1);
    // The dome is cut off below row 21, and the skirt, which begins at 21, hides the cut.
    a.ball(oval(8, 9, 14, 18, 2.2) & box(0, 0, 31, 22), gold, 1.2, 1.6).part(poly({{8, 21}, {22, 21}, {25, 25}, {5, 25}}), gold, 1, 1);
    a.fill(box(9, 14, 12, 1), 'g').fill(box(12, 17, 9, 3), '0').put(13, 18, g.down ? "" : "oo  oo").put(10, 11, " W/W");
}
void bell_rope(Art& a, const Gait& g) {
    // The tassel takes the same sway as the rope's last joint, or it would come loose from it.
    a.part(limb({{12, 9}, {6, 12}, {4. - g.sway, 22}}, 1.6), straw, 0, 0).part(oval(2 - g.sway, 21, 4, 7, 2), red, 1, 1);
}

// The one moth who took the lamps' side.
void feelers(Art& a, const Gait& g) {
    for (int side : {-1, 1}) {
        // Both feelers mirror about 14.5. At rest the tips are at 6.5 and 22.5; a sway of 1
        // spreads them to 5.5 and 23.5, and -1 draws them in.
        const double root = 14.5 + 2 * side, tip = 14.5 + side * (8 + g.sway);
        a.part(limb({{root, 14}, {root + side, 9}, {tip, 5}}, 1.5, 4.2), "ghi", 1, 1);
    }
    a.part(skull, bone, 1, 1).part(rows(7, 23, "###############/## ### ### ###"), white, 1, 0);
    a.put(11, 17, g.down ? "/0 0   0 0/ 0     0/0 0   0 0" : " 000  000/0Wn0 0Wn0/0nm0 0nm0/ 00   00");
}
void wing_cloak(Art& a, const Gait& g) {
    a.part(poly({{11, 22}, {1, 17. + g.sway}, {0, 24. + g.sway}, {4, 31}, {11, 30}}), "jkl", 1, 1).put(3, 22 + g.sway, " i/iWi/ i");
}

// The night watch, who would rather be in bed.
void nightcap(Art& a, const Gait& g) {
    a.part(skull, "HIx", 1, 0).part(rows(9, 22, "#### ###  ###/#############/ ###########/  #########/    ######/      ###"), white, 1, 1);
    a.put(13, 19, g.down ? "0 0 0 0/ 0   0" : "GG  GG/00  00").put(16, 21, "cc/bb");
    // The cap tapers from 12 to 2 and would cover the face, so it is cut below row 16; the white
    // band then hides the cut.
    const Shape cap = limb({{15, 15}, {12, 9}, {6, 8}, {3. - g.sway, 14}}, 12, 2) & box(0, 0, 31, 17);
    // Slanting stripes, two wide in every six: x + y of 24 or 25 gives 12, which 3 divides, and 26
    // to 29 do not.
    a.part(cap, blue, 1, 1).fill(cap & Shape{[](int x, int y) { return (x + y) / 2 % 3 == 0; }}, 'C').part(box(8, 16, 14, 2), white, 1, 0);
    a.part(oval(1 - g.sway, 14, 5, 5, 2), gold, 1, 1);
}

// The cook, who never misses a dinner.
void toque(Art& a, const Gait& g) {
    a.part(skull, "HIx", 1, 0).part(rows(8, 17, "###/###/##/##"), wood, 0, 1);
    look(a, g, 13, 19);
    a.put(11, 21, "D    cc   D/DDDDDDDDDDD/ DDD   DDD");
    a.part(box(9, 11, 11, 6), white, 1, 1)
        .part(oval(5, 6, 8, 7, 2) | oval(10, 3, 9, 9, 2) | oval(16, 6, 8, 7, 2), white, 1, 1)
        .put(12, 13, "7  7/7  7");
}
void ladle(Art& a, const Gait& g) { a.part(limb({{9, 29}, {4, 19}}, 1.6), steel, 0, 0).ball(oval(0, 14 + g.sway, 7, 6, 2), steel, 1, 1); }

// Called up out of lamplight: a helmet with a flame in it.
void flame_helm(Art& a, const Gait& g) {
    // Goes down before the helmet, which covers the flame's foot. It is gone once the warrior has
    // fallen.
    if (!g.down) a.part(poly({{18, 14}, {17, 8}, {14, 10}, {11. - g.sway, 3}, {9, 9}, {5. - g.sway, 7}, {9, 16}}), ghostly, 1, 1);
    a.part(oval(8, 13, 13, 12, 3), steel, 1, 2).fill(box(12, 18, 9, 2) | box(15, 18, 2, 6), '0').put(13, 18, g.down ? "" : "oW  oW/no  no");
}
void buckler(Art& a, const Gait&) { a.ball(oval(3, 22, 9, 10, 2), cyan, 1, 1).put(6, 26, "ii/ih"); }
void flame_hood(Art& a, const Gait& g) {
    a.part(oval(8, 13, 14, 12, 2.3) | poly({{9, 19}, {2. - g.sway, 9}, {16, 13}}), cyan, 1, 2).fill(oval(12, 17, 9, 7, 2.4), '0');
    a.put(14, 19, g.down ? "" : "oW  W/no  o");
}
void quiver(Art& a, const Gait&) { a.part(limb({{9, 29}, {5, 22}}, 4), gold, 1, 1).put(1, 17, "W W/ WoW/Wo o/  o"); }

// Also the last step of the horned and the hooded skull, so that horn roots and hood lie behind
// the bone.
void bare_skull(Art& a, const Gait& g) {
    a.part(oval(8, 13, 13, 10, 2.4) | box(12, 21, 8, 4), bone, 1, 1)
        .put(12, 17, "000  000/000  000/ 00  00")
        .put(13, 23, "0 0 0 0")
        .put(15, 20, " 0");
    if (!g.down) a.put(13, 18, "l    l");
}
void horned_skull(Art& a, const Gait& g) {
    a.part(limb({{10, 15}, {6, 12}, {6, 7}}, 3.5, 1) | limb({{18, 15}, {23, 12}, {23, 7}}, 3.5, 1), violet, 1, 1);
    bare_skull(a, g);
}
void hooded_skull(Art& a, const Gait& g) {
    a.part(oval(6, 11, 16, 14, 2.3) | poly({{8, 16}, {9. - g.sway, 5}, {17, 12}}), green, 1, 2);
    bare_skull(a, g);
}

// The makers sit at their desks.
Art desk(Art a) {
    // The desk is laid over the sitter, and rim and outline close both together; whatever a maker
    // holds must be drawn before this.
    a.part(box(17, 22, 15, 3), wood, 1, 1).part(box(18, 25, 2, 8) | box(29, 25, 2, 8), umber, 0, 1);
    return a.rim().outline();
}
// Slump moves head and hair right and down by the same amount. The eyes are put by the callers,
// who must shift them to match.
Art maker(Ramp cloth, Ramp hair, int slump) {
    Art a(33, 34);
    a.part(box(3, 19, 2, 14) | box(3, 28, 11, 2) | box(12, 28, 2, 5), wood, 0, 1)
        .part(oval(6, 20, 10, 9, 3), cloth)
        .part(box(13, 28, 4, 4), umber, 0, 1);
    a.part(oval(5 + slump, 10 + slump, 13, 11, 2.6), "HIx", 1, 0);
    return a.part(slide(oval(4, 8, 14, 7, 2.2) | oval(3, 11, 6, 8, 2), slump, slump), hair, 1, 1);
}
Art scribe(int beat) {
    Art a = maker(red, soot, 0).put(10, 16, "W0  W0/GG  GG").part(box(21, 20, 9, 2), white, 1, 0);
    // Quill and hand share the step of 2 * beat, so the pen stays in the fist.
    return desk(
        a.part(limb({{20. + 2 * beat, 20}, {25. + 2 * beat, 11}}, 1, 3.5), white, 1, 1).part(oval(17 + 2 * beat, 18, 4, 4), skin, 1, 1));
}
Art chandler(bool lit) {
    // Asleep, the head is 2 lower and only the lower row of the eyes is left: 16 + 2 + 1 gives 19.
    Art a = maker(blue, straw, lit ? 0 : 2)
                .put(lit ? 10 : 12, lit ? 16 : 19, lit ? "W0  W0/00  00/  bb" : "00  00")
                .part(box(25, 14, 4, 8), bone, 1, 1);
    return desk(lit ? a.put(25, 8, " h/ hi/hiWh/hWWh/ ii/ 0") : a.put(26, 8, " 7/7/ 7/7//0"));
}
Art piper(bool awake, int beat) {
    Art a = maker(green, pink, awake ? -beat : 2).part(box(20, 18, 10, 4), violet, 1, 1).put(21, 19, "W0W0WW0W/WWWWWWWW");
    // The sleeper's letters drift up and right by one with the beat; awake, the note does so by
    // two and the head lifts the other way.
    if (!awake) return desk(a.put(12, 19, "00  00").put(22 + beat, 6 - beat, "8888/  8/ 8/8888"));
    return desk(a.put(10 - beat, 16 - beat, "W0  W0/00  00").put(23 + 2 * beat, 6 - 2 * beat, "  ii/  i i/  i/iii/ii"));
}

// The trainer: an old walrus who has seen it all, and blown his whistle at most of it.
void tusks(Art& a, const Gait& g) {
    a.part(oval(7, 13, 15, 12, 2.6), "DEF");
    look(a, g, 12, 17);
    a.put(14, 23, "W  W/W  W/I  I").part(oval(11, 20, 11, 4, 2.6), white, 1, 1).put(16, 19, "00");
    a.part(oval(7, 9, 14, 12, 2.4) & box(0, 0, 31, 15), red, 1, 1).part(box(14, 14, 10, 2), gold, 1, 0).put(13, 11, "ii/hh");
}
void slate_board(Art& a, const Gait& g) {
    // Board and writing take the same sway, so the chalk stays within its frame.
    a.part(box(2, 20 + g.sway, 8, 10), wood, 1, 1).put(3, 21 + g.sway, "11111/1W1W1/11111/1WW11/11111/1W1W1/11111");
}

// Folk is filled in order: head, back piece, cloth, trim, glove and, if not 0, belly.
SPRITES {
    add_folk("trainer", {tusks, slate_board, blue, white, wood, 2});
    add_folk("sweep", {top_hat, brush, soot, red, skin});
    add_folk("badger", {stripes, tail, "DEF", "jkl", soot, 2});
    add_folk("curfew_bell", {bell, bell_rope, red, steel, gold});
    add_folk("luna", {feelers, wing_cloak, "jkl", white, bone});
    add_folk("night_watch", {nightcap, nullptr, white, blue, skin, 1});
    add_folk("cook", {toque, ladle, white, red, skin, 2});
    add_folk("lamp_warrior", {flame_helm, buckler, steel, cyan, ghostly});
    add_folk("lamp_archer", {flame_hood, quiver, "pmn", gold, ghostly});
    add_folk("skeleton_horned", {horned_skull, nullptr, bone, violet, bone});
    add_folk("skeleton_hooded", {hooded_skull, nullptr, "1jk", bone, bone});
    add("maker_scribe", scribe(0), scribe(1));
    add("maker_chandler", chandler(false));
    add("maker_chandler_lit", chandler(true));
    add("maker_piper", piper(false, 0), piper(false, 1));
    add("maker_piper_plays", piper(true, 0), piper(true, 1));
}

}  // namespace
}  // namespace art::companion
