/*
 * Draws the bodies and the trailing things that costumes are put together from. The functions
 * share one signature, so a costume table can name them freely, and they take their colours mostly
 * from the Look they are given. The bodies sit near row 25 and follow the bob, with hems and boots
 * held at fixed rows; the trailing things move with swing instead.
 */
#include "pack/art/heroes/costume_pieces.h"

namespace art::hero {

// Bodies

void coat(Art& a, const Look& l, const Pose& p) {
    const double y = 25 + p.bob;
    boots(a, 8, 31, p.feet, dark);
    // The top edge bobs while the hem stays at 31, so the trim is given 31 - y as its height to
    // end with it. The loose corner at the back follows tail.
    a.part(poly({{8, y}, {17, y}, {17, 31}, {10, 31}, {4, 33. + p.tail}}), l.cloth).fill(box(13, y, 2, 31 - y), l.trim.hi);
    // The empty row between the two slashes spaces the buttons: rows 26 and 28 without a bob.
    a.put(15, 26 + p.bob, std::string{l.trim.mid, '/', '/', l.trim.mid}).part(box(7, y, 5, 2), l.trim, 1, 0);
}
void gown(Art& a, const Look& l, const Pose& p) {
    const Shape skirt = oval(4 + p.lean, 27, 17, 14, 2) & box(0, 0, 27, 34);
    // The hem is cut with the skirt, so its two rows follow the skirt's curve and lean.
    a.part(skirt, l.cloth).fill(skirt & box(0, 32, 27, 2), l.trim.mid).part(box(9, 25 + p.bob, 7, 3), l.trim, 1, 1);
    // Five dots, three apart: from 6 to 18, or from 7 to 19 when swing is 1.
    for (int x = 6 + p.swing; x < 20; x += 3) a.put(x, 32, std::string{l.trim.hi});
}
void apron(Art& a, const Look& l, const Pose& p) {
    boots(a, 8, 31, p.feet);
    // Top and height cancel the bob, so the bib ends at row 26 + 6 = 32.
    a.part(oval(7, 25 + p.bob, 11, 7, 3), l.cloth).part(box(11, 26 + p.bob, 6, 6 - p.bob), l.trim, 1, 1);
    a.put(12, 29, std::string(3, l.trim.lo)).put(5, 28 + p.tail, std::string{l.trim.mid, l.trim.mid, '/', l.trim.lo});
}
void kimono(Art& a, const Look& l, const Pose& p) {
    const double y = 25 + p.bob;
    boots(a, 8, 31, p.feet, bone);
    a.part(poly({{8, y}, {17, y}, {18, 32}, {7, 32}}), l.cloth).fill(box(8, 28 + p.bob, 10, 2), l.trim.mid);
    // The sleeve goes over the robe, and its lower edge follows both bob and tail.
    a.part(poly({{8, y}, {9, y + 6}, {3, y + 6 + p.tail}, {5, y + 1}}), l.cloth, 1, 1).put(12, 25 + p.bob, "W  W/ WW");
}
void motley(Art& a, const Look& l, const Pose& p) {
    const Shape all = oval(8, 25 + p.bob, 9, 7, 3);
    boots(a, 8, 31, p.feet, l.trim);
    // The two boxes meet at 12, 29 and pick the upper left and lower right quarters. That corner
    // doesn't bob, so the pattern stays in place while the body moves.
    a.part(all, l.cloth).part(all & (box(0, 0, 12, 29) | box(12, 29, 9, 9)), l.trim, 1, 0, false);
    a.part(rows(6, 25 + p.bob, "#############/# ## ## ## ##"), white, 0, 0);
}
void barrel_chest(Art& a, const Look& l, const Pose& p) {
    boots(a, 8, 31, p.feet, l.trim);
    // The barrel ends at 23 + 10 = 33 whatever the bob, so the belt and buckle can stay at row 29.
    a.ball(oval(5, 23 + p.bob, 15, 10 - p.bob, 2.3), l.cloth).part(box(6, 29, 13, 2), l.trim, 1, 0).put(13, 29, "ii/ih");
}
void fur(Art& a, const Look& l, const Pose& p) {
    boots(a, 8, 31, p.feet, l.trim);
    a.part(oval(7, 25 + p.bob, 11, 7, 3), l.cloth);
    a.part(rows(5, 24 + p.bob, " #############/###############/###############/## ### ### ##"), l.trim, 1, 1);
}
void pelt_and_belt(Art& a, const Look& l, const Pose& p) {
    boots(a, 8, 31, p.feet, l.cloth);
    // The chest is bare: it takes the look's skin, one shade darker than the ramp itself.
    a.part(oval(7, 24 + p.bob, 11, 7, 2.6), {l.skin.lo, l.skin.lo, l.skin.mid}).part(box(7, 30, 11, 2), l.cloth, 0, 1);
    a.part(box(7, 29, 11, 1), l.trim, 0, 0).part(rows(4, 29 + p.tail, " ###/###/#"), l.trim, 0, 1);
}

// Behind

void cape(Art& a, const Look& l, const Pose& p) {
    // The corner farthest out moves most: a swing of 1 lifts it by 2, the next by 1, and the
    // shoulder not at all.
    a.part(poly({{10, 23}, {5, 24}, {0, 30. - 2 * p.swing}, {2, 33. - p.swing}, {11, 32}}), l.extra);
}
void long_scarf(Art& a, const Look& l, const Pose& p) {
    a.part(rows(0, 20, p.swing ? "###/#####/  #######/    #######/       ####" : "/ ###/########/## #######/      #####"), l.extra, 1, 1);
}
void fish_tail(Art& a, const Look& l, const Pose& p) {
    const double y = 17 + p.swing;
    a.part(poly({{8, y}, {0, y - 7}, {2, y}, {0, y + 6}}), l.trim, 1, 1);
}
void bird_wings(Art& a, const Look& l, const Pose& p) {
    both_sides(a, rows(0, 19 + 2 * p.swing, "##/####/######/########/ ########/#########/ ########/  #######/   # ####"), l.extra);
}
void bug_wings(Art& a, const Look& l, const Pose& p) {
    // As the upper wing's tip drops by 3, the lower wing gets thinner by 1, which makes a beat of
    // the two.
    a.part(poly({{9, 25}, {0, 14. + 3 * p.swing}, {0, 22}, {6, 27}}), l.extra, 1, 1).part(oval(1, 25, 9, 5 - p.swing, 2), l.extra, 1, 1);
}
void thin_tail(Art& a, const Look& l, const Pose& p) {
    a.part(rows(1, 20, p.swing ? "/###/####/  ##/  ##/ ##/ ##/ ##/ ####/  ######" : " ###/####/##/##/ ##/ ##/ ##/ ##/ ####/  ######"),
           l.extra, 1, 1);
}
void comet_tail(Art& a, const Look& l, const Pose& p) {
    const double y = p.swing;
    // The three outer tips move and the notches between them don't. The last tip goes the other
    // way, so the tail spreads and closes.
    a.part(poly({{12, 12}, {0, 7 + y}, {4, 14}, {0, 16 + y}, {4, 20}, {0, 25 - y}, {10, 25}}), l.extra, 1, 1)
        .put(2, 4 + p.swing, " W/WiW/ W");
}
void backpack(Art& a, const Look& l, const Pose& p) {
    a.part(oval(1, 21 + p.swing, 9, 11, 4), l.extra).part(box(1, 24 + p.swing, 9, 2), l.trim, 1, 0);
}
void disc(Art& a, const Look& l, const Pose& p) {
    // One oval less a smaller one, 3 in from each side, leaves a ring.
    a.part(oval(0, 5 - p.swing, 24, 24, 2) - oval(3, 8 - p.swing, 18, 18, 2), l.extra, 1, 1);
}

}  // namespace art::hero
