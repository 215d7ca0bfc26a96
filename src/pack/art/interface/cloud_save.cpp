/*
 * Draws the pictures for saving to the cloud and for the account. One scalable cloud shape serves
 * the plain icon, both arrow icons and the keeper; the rest are small pictures of their own. Each
 * function layers its pieces from back to front, finishes with outline() and centre(), and hands
 * the result to the list at the end.
 */
#include "pack/art/kit/parts.h"

namespace art {

static const Ramp vapour = "B8W";

// Sizes are fractions of size: the cloud is as wide as size and .68 of it high, so 16 gives about
// 11 rows. The box fills the hollows between the puffs and, like the two outer ones, ends at .68,
// which makes the base flat.
static Shape cloud(double x, double y, double size) {
    auto puff = [=](double u, double v, double w, double h) { return oval(x + u * size, y + v * size, w * size, h * size, 2); };
    return puff(0, .28, .42, .4) | puff(.2, 0, .52, .56) | puff(.56, .22, .44, .46) |
           box(x + .2 * size, y + .4 * size, .6 * size, .28 * size);
}

static Art cloud_icon() { return Art(18, 16).part(cloud(1, 2, 16), vapour, 1, 2).put(6, 5, " WW/W").outline().centre(); }

static Art cloud_with_arrow(bool up) {
    Art a(18, 18);
    a.part(cloud(1, 1, 16), vapour, 1, 2);
    // Both arrows are centred on column 9, under the middle of the cloud.
    const Shape arrow =
        up ? poly({{9, 5}, {14.5, 12}, {3.5, 12}}) | box(7, 12, 4, 5) : poly({{9, 17.5}, {14.5, 11}, {3.5, 11}}) | box(7, 6, 4, 5);
    // The grown arrow in dark goes underneath first, or the arrow would run into the cloud.
    return a.fill(grow(arrow), '0').part(arrow, up ? green : cyan, 1, 1, false).outline().centre();
}

// The sky in which saves are kept: a lantern hangs from its cloud, dark while nothing is there.
static Art keeper(bool lit) {
    Art a(56, 56);
    a.fill(box(27, 28, 1, 8), 'g');
    a.part(box(23, 38, 9, 11), lit ? fire : deep, 1, 1).part(poly({{27.5, 33}, {34, 39}, {21, 39}}), gold, 1, 1);
    a.part(box(22, 48, 11, 3), gold, 1, 1).fill(box(23, 39, 1, 9) | box(31, 39, 1, 9), 'g');
    if (lit) a.fill(oval(26, 41, 3, 6, 2), 'W');
    // After the cord, whose upper end disappears behind the front cloud: that one reaches down to
    // about row 32, the cord starts at 28.
    a.part(cloud(22, 6, 32), "567", 1, 2).ball(cloud(2, 2, 44), "78W", 2, 3);
    // The unlit face starts with an empty row, which keeps its mouth in the same row as the lit
    // one's.
    a.put(16, 19, lit ? " 0        0/ 0        0/x   0  0   x/     00" : "/0 0      0 0/ 0        0/     00");
    a.put(46, 2, " i/iWi/ i").put(6, 38, " u/uWu/ u").put(44, 40, "i");
    return a.rim().outline().centre();
}

static Art account() {
    Art a(16, 16);
    // Cut at row 15, so that the shoulders end flat with a row left for the outline.
    a.part(oval(1, 9, 14, 12, 2.2) & box(0, 0, 16, 15), blue, 1, 1).part(oval(4, 1, 8, 9, 2.2), skin, 1, 1);
    return a.part(oval(4, 1, 8, 7, 2.2) & box(0, 0, 16, 4), wood, 1, 0).put(6, 5, "0  0").outline().centre();
}

static Art pencil() {
    Art a(16, 16);
    a.part(poly({{3, 9}, {9, 3}, {13, 7}, {7, 13}}), gold, 1, 1).part(poly({{9, 3}, {11.5, .5}, {15.5, 4.5}, {13, 7}}), pink, 1, 1, false);
    return a.fill(poly({{3, 9}, {7, 13}, {1, 15}}), 'I').put(1, 13, "11/11").outline().centre();
}

static Art eye(bool open) {
    Art a(16, 16);
    // The closed eye is lashes alone and leaves early. It is the second frame of icon_eye.
    if (!open) return a.put(1, 6, "88          88/ 888      888/  8888888888/ 7  788887  7/7   7    7   7/    7    7").outline().centre();
    a.part(oval(1, 3, 14, 10, 1.6), "8WW", 0, 1).part(oval(5, 4, 6, 8, 2), cyan, 0, 1, false);
    return a.fill(box(7, 6, 2, 4), '0').put(6, 6, "W").outline().centre();
}

static Art letter() {
    Art a(18, 16);
    a.part(box(1, 3, 16, 11), bone, 1, 1).put(2, 4, "G            G/ GG        GG/   GG    GG/     G  G");
    // The seal comes last and covers the place where the folds meet.
    return a.part(oval(7, 7, 4, 4, 2), red, 1, 1).outline().centre();
}

static Art small_star() { return Art(7, 7).put(1, 1, "  i/iiWih/ iih/ h g").outline().centre(); }

SPRITES {
    add("icon_cloud", cloud_icon());
    add("icon_upload", cloud_with_arrow(true));
    add("icon_download", cloud_with_arrow(false));
    add("icon_account", account());
    add("icon_pencil", pencil());
    add("icon_eye", eye(true), eye(false));
    add("icon_letter", letter());
    add("icon_small_star", small_star());
    add("cloud_keeper", keeper(false), keeper(true));
}

}  // namespace art
