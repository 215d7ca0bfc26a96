// What the odder guns fire.
#include "pack/art/shots/shot_parts.h"

namespace art {

// Draws the shots of the odder guns and a small drone. Flying shots are drawn once, pointing along
// x in the frame of a Way, and are then asked for again in 16 directions, or in 8 for those that
// may turn more coarsely. Shots that look alike from every side are written as text and coloured
// afterwards. Both kinds end up under a name that begins with "shot_".
template <class Draw> static void aimed(const std::string& name, int size, Ramp r, Draw draw, int count = 16) {
    add("shot_" + name, ways(draw, r, size, count));
}
static void still(const std::string& name, Ramp r, const std::string& text) {
    // The width comes from the first row and the height from the slashes, each with a margin of
    // one pixel around for the outline. So the first row must be as long as the longest, padded
    // with spaces if need be: "oW /WWo/ oo" gives 5 by 5.
    const int w = int(text.find('/')) + 2, h = int(std::count(text.begin(), text.end(), '/')) + 3;
    // Texts are written in the tones of cyan, whatever colour the shot gets in the end.
    add("shot_" + name, Art(w, h).put(1, 1, text).recolour(cyan, r).outline(r.lo).centre());
}

static void plume(Art& a, const Way& to, Ramp r) {
    // The last point, at -4, lies ahead of the two tail ends at -7 and cuts the notch between
    // them.
    a.fill(to.shape({{-7, -3}, {1, -3.5}, {8, 0}, {1, 3.5}, {-7, 3}, {-4, 0}}), r.mid)
        .fill(to.shape({{-3, 0}, {1, -2.2}, {7, 0}, {1, 2.2}}), r.hi);
    a.fill(to.line(-8, 0, 6, 0), 'W');
}
static void eye_plume(Art& a, const Way& to, Ramp r) {
    // The eye is three discs around the same point, so the bigger ones must go first.
    a.fill(to.shape({{-9, 0}, {1, -4}, {1, 4}}) | to.disc(3, 0, 9), r.mid).fill(to.disc(3, 0, 6), 'o').fill(to.disc(3, 0, 3), 'q');
}
static void cork(Art& a, const Way& to, Ramp r) { shine(a, to.shape({{-4, -2.5}, {4, -3.8}, {4, 3.8}, {-4, 2.5}}), r); }
static void stitch(Art& a, const Way& to, Ramp r) {
    // The zigzag of thread ends at -2, under the needle, which is filled after it.
    a.fill(to.line(-9, 1, -5, -1) | to.line(-5, -1, -2, 0), r.hi).fill(to.shape({{-3, -1.4}, {8, 0}, {-3, 1.4}}), 'W');
}
static void drop(Art& a, const Way& to, Ramp r) { shine(a, to.disc(2, 0, 6) | to.shape({{-6, 0}, {2, -3}, {2, 3}}), r); }
static void quill(Art& a, const Way& to, Ramp r) { a.fill(to.shape({{-7, -1.8}, {8, 0}, {-7, 1.8}}), r.hi).fill(to.bar(-1, 7, 1.4), 'W'); }
static void seed(Art& a, const Way& to, Ramp r) {
    // The second disc is larger and lies further forward, so it leaves a thin crescent behind the
    // seed.
    a.fill(to.line(-2, 0, 4, 0), r.hi).fill(to.disc(5, 0, 3), r.mid).fill(to.disc(-1, 0, 10) - to.disc(2, 0, 11), 'W');
}
static void swallow(Art& a, const Way& to, Ramp r) {
    // One wing and one half of the forked tail for each side; the body covers the place where they
    // meet.
    for (double side : {-1, 1})
        a.fill(to.shape({{4, 0}, {-1, side * 6}, {-5, side * 8}, {-1, 0}}) | to.shape({{-2, 0}, {-9, side * 3}, {-5, 0}}), r.mid);
    a.fill(to.shape({{-5, 0}, {3, -2.4}, {9, 0}, {3, 2.4}}), r.hi).fill(to.disc(4, 0, 3), 'W');
}
static void hornet(Art& a, const Way& to, Ramp r) {
    a.fill(to.disc(0, -4, 4) | to.disc(0, 4, 4), 'W').fill(to.shape({{-5, -2.5}, {3, -2.5}, {8, 0}, {3, 2.5}, {-5, 2.5}}), r.hi);
    // The stripes come last, as they lie on the body.
    a.fill(to.bar(-3, 1.5, 5) | to.bar(1, 1.5, 5), r.lo);
}
static void sails(Art& a, const Way& to, Ramp r) {
    for (int k = 0; k < 4; ++k) {
        // Four sails a quarter turn apart, in two tones by turns.
        const Way sail{to.turn + k * circle / 4, to.middle};
        a.fill(sail.shape({{0, 0}, {11, 0}, {6, 6}}), k % 2 ? r.mid : r.hi);
    }
    a.fill(to.disc(0, 0, 4), 'W');
}
static void flask(Art& a, const Way& to, Ramp r) { shine(a, to.disc(-2, 0, 9) | to.bar(0, 7, 3), r); }

// A lens on three fins, for the drones that have no look of their own.
static Art drone() {
    Art a(16, 13);
    // The lens is drawn over the fins. The drone faces right, so its muzzle is marked at the right
    // edge.
    a.part(poly({{1, 1}, {8, 4}, {8, 9}, {1, 12}, {4, 6.5}}), gold).ball(oval(5, 2, 9, 9, 2), steel).put(10, 5, "Wo/on/nm");
    return a.outline().centre().mark("muzzle", 15, 6);
}

SPRITES {
    for (auto [name, r] : {std::pair{"plume", cyan}, {"plume_frost", Ramp("qrC")}, {"plume_flame", violet}, {"plume_marsh", green}})
        aimed(name, 21, r, plume);
    aimed("eye_plume", 23, green, eye_plume);
    aimed("cork", 15, Ramp("67C"), cork);
    aimed("stitch", 23, violet, stitch);
    aimed("drop", 17, blue, drop);
    aimed("quill", 19, Ramp("678"), quill);
    aimed("seed", 17, green, seed);
    aimed("swallow", 23, blue, swallow);
    aimed("hornet", 21, green, hornet);
    aimed("sails", 27, cyan, sails, 8);
    aimed("flask", 19, blue, flask, 8);

    still("salt", Ramp("qrC"), "oW /WWo/ oo");
    for (auto [name, r] : {std::pair{"green", green}, {"blue", blue}, {"violet", violet}}) {
        still(std::string("sweet_") + name, r, " ooon /oWWonn/oWoonn/ooonnn/nonnnn/ nnnn ");
        still(std::string("paint_") + name, r, "n  oo   /  oooo n/ ooWWoo /ooWWWoon/ ooWoon / noooo  /n  nn  n");
    }
    still("die", blue, "WWWWWWW/WqWWWqW/WWWWWWW/WWWqWWW/WWWWWWW/WqWWWqW/rrrrrrr");
    still("nut", blue, "  ooo  / oWWWo /oWW WWo/oW   Wo/oWW WWo/ oWWWo /  ooo  ");
    still("cheese", green, "    oW  /  ooWWW /ooWWWWWW/onoooono/ooonoooo/oooooono");
    still("lantern", violet, "  nnnnn  / ooooooo /oooWWWooo/ooWWWWWoo/ooWWWWWoo/oooWWWooo/ ooooooo /  nnnnn  /    o    /    o    ");
    add("funnel", drone());
}

}  // namespace art
