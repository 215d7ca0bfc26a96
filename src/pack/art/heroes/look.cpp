/*
 * Turns a look into finished frames and adds them under names made of the hero's and the skin's
 * number. add_skin hands poses to stand, beast, lie or ball; these draw the pieces they need on
 * sheets of their own and stack them with lay, from back to front. Rim and outline come after the
 * stacking, so they go round the whole figure and not round each piece.
 */
#include "pack/art/heroes/look.h"

namespace art {

void boots(Art& a, int x, int y, Feet f, Ramp r, int gap) {
    // The far foot leaves out what is already drawn, so it stays behind the body, and its darker
    // ramp sets it back.
    a.part(box(x + gap + f.far_x, y + f.far_y, 4, 3) - a.drawn(), {r.lo, r.lo, r.mid}, 0, 0);
    // The near foot goes over everything, with its lowest row darkened as a sole.
    a.part(box(x + f.near_x, y + f.near_y, 4, 3), r, 0, 0, false).put(x + f.near_x, y + f.near_y + 2, std::string(4, r.lo));
}

namespace hero {

static Art sheet(Piece piece, const Look& l, const Pose& p) {
    Art a(27, 36);
    piece(a, l, p);
    return a;
}

// Lays a drawing on top, with its shade.
Art lay(Art a, const Art& top, int dx, int dy) {
    std::string letters;
    // A dot is an empty pixel and would wipe out what lies below, so it becomes a space, which put
    // skips.
    for (int y = 0; y < top.h; ++y, letters += '/')
        for (int x = 0; x < top.w; ++x) letters += top.at(x, y) == '.' ? ' ' : top.at(x, y);
    // The shade goes down before the letters, which then cover it wherever the two meet.
    return a.flat(slide(top.drawn(), dx, dy), dark).put(dx, dy, letters);
}

static void arm(Art& a, const Look& l, double from_x, double from_y, double x, double y) {
    // The sleeve runs from shoulder to hand; the glove, centred on x, y, then hides its end.
    a.part(poly({{from_x - 1.5, from_y - 1.5}, {x - 1.5, y}, {x + 1.5, y + 1}, {from_x + 1.5, from_y + 2}}), l.cloth, 1, 1);
    a.part(oval(x - 2, y - 2, 4, 4, 2.4), l.glove, 1, 1);
}

static Art stand(const Look& l, const Pose& p = {}) {
    // The sheet is 27 wide, so an offset of 2 on a canvas of 31 leaves two columns free at either
    // side. Lean and bob shift the trailing piece and the head here; the body is laid in a fixed
    // place and has to follow the pose in its own drawing.
    Art a = lay(Art(31, 36), sheet(l.behind, l, p), 2 + p.lean, p.bob);
    a = lay(a, sheet(l.body, l, p), 2, 0);
    a = lay(a, sheet(l.head, l, p), 2 + p.lean, p.bob);
    const double y = 27 + p.bob;
    if (p.arms == one_up || p.arms == both_up) arm(a, l, 19, y, 25, y - 8);
    if (p.arms == both_up) arm(a, l, 10, y, 4, y - 8);
    if (p.arms == forward) a.part(box(18, y - 1, 8, 3), l.cloth, 1, 1).part(oval(25, y - 2, 5, 5, 2.4), l.glove, 1, 1);
    if (p.arms == folded) a.part(poly({{20, y - 4}, {23, y + 2}, {17, y + 3}}), l.glove, 1, 1);
    return a.rim().outline().mark("hand", 21 + p.lean, 31 + p.bob);
}

// Curled up, to be turned about its middle.
static Art ball(const Look& l) {
    Art a(31, 36);
    a.ball(oval(6, 13, 19, 19, 2), l.cloth).part(box(19, 27, 4, 4) | box(22, 23, 3, 4), wood, 1, 1);
    // The pivot is the middle of the body's oval, which covers 6 to 24 across and 13 to 31 down.
    return lay(a, sheet(l.head, l, {.face = hurt}), 3, 1).rim().outline().mark("pivot", 15, 22);
}

static Art lie(const Look& l) {
    const int floor = 28;
    Art a = lay(Art(37, floor + 1), sheet(l.behind, l, {.face = asleep}), 9, 4);
    a.part(oval(5, 22, 13, 6, 2.6), l.cloth).part(box(4, 25, 3, 3), wood, 0, 1).part(oval(12, 22, 6, 6), l.trim, 0, 1);
    // The head ends at row 24 of its sheet, so 3 rows down it reaches 27. Row 28 is wiped before
    // the outline is drawn, which keeps the figure above the floor.
    return lay(a, sheet(l.head, l, {.face = asleep}), 8, 3).fill(box(0, floor, 37, 1), '.').rim().outline();
}

// The Werewolf as a wolf: the head of his skin, low between the shoulders of a beast.
static Art beast(const Look& l, const Pose& p) {
    Art a(46, 42);
    const double y = p.bob;
    a.part(poly({{14, 30 + y}, {2, 20. + 2 * p.swing}, {1, 28. + p.swing}, {7, 35}, {15, 35}}), l.hat);
    // The far leg comes first so that the near one can overlap it. The hip stays at row 32 and dy
    // changes the length: a lifted paw shortens the leg.
    for (const auto& [x, dx, dy] : {std::tuple{25, p.feet.far_x, p.feet.far_y}, {14, p.feet.near_x, p.feet.near_y}})
        a.part(box(x + dx, 32, 5, 8 + dy) | box(x + dx, 38 + dy, 8, 3), l.hat, 1, 1).put(x + dx + 4, 40 + dy, "W W");
    a.part(rays(19, 21 + y, 15, 9, .2 + p.swing * .3) & box(0, 0, 30, 30), l.hair, 1, 1);
    a.ball(oval(9, 13 + y, 25, 22, 2.2), l.hat).part(oval(20, 25 + y, 12, 9, 2), l.hair, 0, 1).part(box(13, 32 + y, 17, 3), l.trim, 0, 1);
    return lay(a, sheet(l.head, l, p), 17 + p.lean, 2 + p.bob).rim().outline();
}

template <class Figure> static void add_gait(const std::string& name, Figure figure) {
    add(name + "_idle", figure({}), figure({.bob = 1, .tail = -1, .swing = 1}));
    // Swing and bob alternate from frame to frame, while the four steps go round once. The named
    // fields must keep the order in which Pose declares them.
    add(name + "_run", figure({.feet = step[0], .tail = -1, .lean = 1}), figure({.bob = -1, .feet = step[1], .lean = 1, .swing = 1}),
        figure({.feet = step[2], .tail = -1, .lean = 1}), figure({.bob = -1, .feet = step[3], .tail = 1, .lean = 1, .swing = 1}));
    add(name + "_hurt", figure({.bob = 1, .feet = {-2, 0, 3, 0}, .face = hurt, .tail = -1, .lean = -1, .swing = 1}));
    add(name + "_lunge", figure({.bob = 1, .feet = {-4, 0, 4, 0}, .tail = -1, .lean = 2, .swing = 1, .arms = forward}));
}

void add_skin(const Skin& skin) {
    // The row of the werewolf in looks; the two have to agree.
    constexpr int werewolf = 9;
    const Look& l = skin.look;
    // Skin 0 gets no suffix: hero 2 is "char_2" in his plain look.
    const std::string name = "char_" + std::to_string(skin.hero) + (skin.skin ? "_skin_" + std::to_string(skin.skin) : "");
    add_gait(name, [&](const Pose& p) { return stand(l, p); });
    if (skin.hero == werewolf) add_gait(name + "_wolf", [&](const Pose& p) { return beast(l, p); });
    add(name + "_dead", lie(l));
    add(name + "_hand", Art(6, 6).part(oval(1, 1, 4, 4, 2.4), l.glove, 1, 1).outline().centre());
    add(name + "_raise", stand(l, {.bob = -1, .tail = 1, .swing = 1, .arms = one_up}));
    add(name + "_cheer", stand(l, {.bob = -1, .feet = {-2, 0, 3, 0}, .tail = 1, .arms = both_up}));
    add(name + "_crouch", stand(l, {.bob = 2, .feet = {-3, 0, 3, 0}, .tail = -1, .lean = 1, .swing = 1}));
    add(name + "_pray", stand(l, {.bob = 1, .face = asleep, .arms = folded}));
    add(name + "_ball", ball(l));
}

}  // namespace hero

}  // namespace art
