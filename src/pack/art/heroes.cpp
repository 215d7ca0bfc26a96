/*
 * Draws the three heroes and registers their frames. add_hero() calls stand() with different Poses
 * and lie() once, and both call the hero's own behind and head functions, so a new hero needs two
 * such functions and three ramps. The order of drawing is what trails, body, boots, collar, head,
 * face.
 */
#include "pack/art/parts.h"

namespace art {

// A hero is what the head looks like, what trails behind it, and three ramps. Heads lean and bob; x, y is where they are now.

const char* const awake = "HW0HHW0H/I00II00I/I00II00I/ xIIIIx";
const char* const hurt = "H0HHHH0H/II0II0II/I0IIII0I/ xI00Ix";
const char* const asleep = "HHHHHHHH/I000I000/IIIIIIII/ xIIIIx";

// helm, goggles and hood are cut from this one outline, so a change here reshapes three heads.
const char* const skull = R"(
        #####
      #########
     ###########
     ###########
    #############
    #############
    #############
    #############
     ###########
     ###########
      #########)";

void boots(Art& a, int x, int y, Feet f, Ramp r, int gap) {
    // Taking away what is already drawn puts the far boot behind it. Whatever should hide this
    // boot must be drawn before the call.
    a.part(box(x + gap + f.far_x, y + f.far_y, 4, 3) - a.drawn(), {r.lo, r.lo, r.mid}, 0, 0);
    // Parentheses matter here: they give four copies of the letter for the sole, where braces
    // would make a list of two characters.
    a.part(box(x + f.near_x, y + f.near_y, 4, 3), r, 0, 0, false).put(x + f.near_x, y + f.near_y + 2, std::string(4, r.lo));
}

// Zero in the numbers is the resting stance. tail moves the scarf's end, lean the head and hand
// sideways, and swing goes to whatever trails behind.
struct Pose {
    int bob = 0;
    Feet feet = {-1, 0, 1, 0};
    const char* face = awake;
    int tail = 0, lean = 0, swing = 0;
};

static Art stand(const Hero& hero, Pose p = {}) {
    Art a(21, 27);
    // The bob moves the body and head, but the boots below are given row 22 outright and stay on
    // the ground.
    int y = 4 + p.bob;
    hero.behind(a, p.lean, y, p.swing);
    a.part(rows(1, 12 + y + p.tail, " ####/#####/ ###/  #"), hero.scarf, 0, 1);
    a.part(oval(5, 12 + y, 9, 7, 3), hero.tunic, 0, 2).put(6, 14 + y, std::string{hero.tunic.hi, hero.tunic.hi, '/', hero.tunic.hi});
    boots(a, 5, 22, p.feet);
    a.flat(rows(5, 12 + y, "#########/ #######"), hero.scarf).put(9, 13 + y, std::string(4, hero.scarf.lo));
    hero.head(a, 3 + p.lean, 1 + y);
    // The face lies 5 across and 7 down from the head's corner. lie() keeps the same distance, 10,
    // 6 to 15, 13, so move them together.
    a.put(8 + p.lean, 8 + y, p.face);
    // The hand is a sprite of its own, and this mark follows lean and bob to say where it belongs.
    return a.rim().outline().mark("hand", 16 + p.lean, 18 + y);
}

static Art lie(const Hero& hero) {
    Art a(27, 18);
    hero.behind(a, 7, 5, 1);
    a.part(oval(1, 10, 13, 6, 2.6), hero.tunic).part(box(0, 13, 3, 3), wood, 0, 1).part(oval(8, 10, 6, 6), hero.scarf, 0, 1);
    hero.head(a, 10, 6);
    return a.put(15, 13, asleep).rim().outline();
}

static Art hand(Ramp r) { return Art(6, 6).part(oval(1, 1, 4, 4, 2.4), r, 1, 1).outline().centre(); }

void add_hero(const std::string& name, const Hero& h) {
    add(name + "_idle", stand(h), stand(h, {.bob = 1, .tail = -1, .swing = 1}));
    // Four steps, of which the second and fourth rise by one.
    add(name + "_run", stand(h, {.feet = step[0], .tail = -1, .lean = 1}), stand(h, {.bob = -1, .feet = step[1], .lean = 1, .swing = 1}),
        stand(h, {.feet = step[2], .tail = -1, .lean = 1}), stand(h, {.bob = -1, .feet = step[3], .tail = 1, .lean = 1, .swing = 1}));
    add(name + "_hurt", stand(h, {.bob = 1, .feet = {-2, 0, 3, 0}, .face = hurt, .tail = -1, .lean = -1, .swing = 1}));
    add(name + "_dead", lie(h));
    add(name + "_hand", hand(h.glove));
}

static void plume(Art& a, int x, int y, int swing) {
    a.part(rows(x, y - 3,
                swing ? R"(
             ######
           #########
          ##########
         ###########
        #######
        ######
        ######
         ####
          ##)"
                      : R"(
             ######
           #########
          ##########
         ###########
         ######
        ######
        #####
        #####
         ####
          ##)"),
           gold);
}
static void helm(Art& a, int x, int y) {
    Shape all = rows(x, y, skull);
    // The gold band is cut with the helm's own shape, so it can't stick out at the sides.
    a.ball(all, steel, 1, 1.2).part(box(x + 3, y + 5, 10, 1) & all, gold, 1, 0).put(x + 3, y + 6, "hGGGGGGGG/h/g");
}

static void bun(Art& a, int x, int y, int swing) { a.part(oval(x, 3 + y + swing, 7, 7, 2.2), ember); }
static void goggles(Art& a, int x, int y) {
    a.part(rows(x, y, skull), ember, 1, 1);
    a.part(box(x + 1, y + 2, 12, 2), gold, 0, 1).part(oval(x + 7, y + 1, 5, 4, 2.2), cyan, 0, 1).put(x + 8, y + 2, "W");
    a.put(x + 4, y + 5, "eeeeeeeee/deddeGdee/d");
}

static void peak(Art& a, int x, int y, int swing) { a.part(rows(x, 2 + y + swing, "   ###/ #####/######/####/##"), pink, 1, 1); }
static void hood(Art& a, int x, int y) { a.part(rows(x, y, skull), pink).put(x + 4, y + 5, " hhhiiihh/vhhghGghh/vg/v"); }

SPRITES {
    add_hero("knight", {plume, helm, cyan, gold, steel});
    add_hero("smith", {bun, goggles, blue, red, wood});
    add_hero("ranger", {peak, hood, violet, gold, skin});
}

}  // namespace art
