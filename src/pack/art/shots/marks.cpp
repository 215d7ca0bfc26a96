// Signs of buffs and blessings, marks on enemies, and the shots that bring them.
#include "pack/art/shots/shot_parts.h"

namespace art {

// A statue's blessing is a medal of stone with wings, and its sign shines in it.
static void blessing(int number, Ramp r, const std::string& sign) {
    Art a(23, 17);
    // The left wing is drawn and then mirrored in a canvas 23 wide, so the width given to mirror
    // must be that of the medal.
    const Shape wing = rows(1, 4, "##/####/#####/ ####/  ###");
    a.part(wing | mirror(wing, 23), "78W", 1, 1).part(oval(4, 1, 15, 15, 2.2), gold, 1, 1).fill(oval(6, 3, 11, 11, 2.2), r.lo);
    Art light(23, 17);
    // The sign gets a canvas of its own, because recolouring it on the medal would also change any
    // 1, 2 or 3 already there. Only pixels that aren't empty are then laid over the medal.
    light.put(8, 5, sign).recolour("123", {r.mid, r.hi, 'W'});
    for (int y = 0; y < a.h; ++y)
        for (int x = 0; x < a.w; ++x)
            if (light.at(x, y) != '.') a.put(x, y, {light.at(x, y)});
    add("statue_sign_" + std::to_string(number), a.outline().centre());
}

// A glint runs around it.
static Art shield_bubble(int beat) {
    Art a(35, 35);
    // An eighth of a turn each beat. There are two glints opposite each other, so after four beats
    // they have swapped places and the loop closes.
    const Way middle{0, 17}, glint{beat * circle / 8, 17};
    // The skin is two pixels thick, the difference of 33 and 29 on both sides.
    const Shape skin = middle.disc(0, 0, 33) - middle.disc(0, 0, 29), sparse{[](int x, int y) { return (x + y) % 2 == 0; }};
    a.fill((middle.disc(0, 0, 29) - middle.disc(-2, -2, 27)) & sparse, 'q').fill(skin, 'r');
    for (int side : {-15, 15}) a.fill(skin & glint.disc(side, 0, 14), 'C').fill(glint.disc(side, 0, 3.5), 'W');
    return a.put(8, 6, "  WWW/ WW/WW/W").centre();
}

// Two cuts, which stay as thin lines until they open.
static Art cross_cut(double first, double second, double thick) {
    Art a(33, 33);
    // A length of 0 leaves a cut out, as in the first frame. Lengths up to 20 fit though the edge
    // is 16 away, because the cuts run slantwise: at .8 radians 20 goes about 14 across and 14
    // down.
    for (auto [turn, far] : {std::pair{.8, first}, {2.3, second}})
        if (far > 0) shine(a, Way{turn, 16}.shape({{-far, 0}, {0, -thick}, {far, 0}, {0, thick}}), "uuW");
    return a.outline('t').centre();
}

// Each number keeps what the smaller ones wrote, so the page fills up from 0 to 3.
static Art death_note(int lines) {
    Art a(17, 21);
    a.part(poly({{2, 1}, {15, 2}, {14, 16}, {11, 19}, {1, 18}}), bone, 1, 1).put(11, 16, "GGG/GG/G");
    if (lines > 0) a.put(4, 13, "ss sss s");
    if (lines > 1) a.put(4, 15, "sss ss");
    if (lines > 2) a.put(5, 4, " 00000/0000000/0I000I0/0I000I0/000I000/ 00000/ 0 0 0");
    return a.outline().centre();
}

// An eye of smoke that doesn't sleep.
static Art nightmare(int beat) {
    Art a(25, 23);
    Shape smoke = oval(3, 8, 19, 12, 1.8);
    for (int k = 0; k < 4; ++k) {
        // Four wisps stand 4.3 apart. Their tips sway by one pixel to either side and rise to
        // between y = 1 and y = 5.5, each out of step with its neighbours.
        const double x = 6 + k * 4.3;
        smoke = smoke | poly({{x - 3, 13}, {x + (beat + k) % 3 - 1, 1. + (beat + k * 3) % 4 * 1.5}, {x + 3, 13}});
    }
    // The eye is left without a pupil, which is a sprite of its own. The pivot lies in the middle
    // of the eye rather than of the smoke.
    return a.part(smoke, violet, 1, 2).fill(oval(6, 11, 13, 7, 1.5), 'u').outline('1').mark("pivot", 12, 14);
}

// A foe's shot that carries a status shows it in its heart.
static void bearing(const std::string& name, Ramp r, const std::string& sign) {
    const auto frame = [&](int size) {
        Art a(17, 17);
        // The sign keeps its place in both frames while the ball around it goes from 13 to 11, so
        // it stays readable as the shot throbs.
        return shine(a, Way{0, 8}.disc(0, 0, size), r).put(6, 6, sign).outline(r.lo).centre();
    };
    add("foe_shot_" + name, frame(13), frame(11));
}

static Art wool(int beat) {
    // Opposite lumps move in opposite directions, so the ball seems to roll without leaving its
    // place.
    const double off = beat ? 1 : -1;
    return billow(18, {{6, 9 + off, 9}, {12, 9 - off, 9}, {9 + off, 6, 9}, {9 - off, 12, 9}}, "rCWW").outline('n').centre();
}
static Art spores(int beat) {
    Art a = billow(26, {{9, 14. + beat, 14}, {16, 10, 15}, {17, 17. - beat, 11}}, "jkkl");
    // The beat goes into x but not into y, so the white specks shift sideways between the two
    // frames.
    for (int k = 0; k < 5; ++k) a.put(5 + 15 * chance(k + beat), 5 + 15 * chance(k * 3 + 1), "W");
    return a;
}

// The frames of mark_cut tell its course: one thin cut, the second across it, both wide open, then
// longer and thinner as they close.
SPRITES {
    status("plague", "jlW", "  ####/ ######/########/########/ ######/  ####/ #    #/#      #", 2, 3, " 0  0/ 0  0/  00");
    status("reversal", pink, "  #/ #######/########/ ##/     ##/########/#######/     #");
    status("stealth", violet, "/########/########/########/###  ###", 2, 3, "WW  WW");
    status("swift", gold, "     ###/    ####/   ####/# ####/ ####/ ###/# ##/");
    status("leaf", green, "    ####/  ######/ #######/ #######/ ######/ #####/#/", 2, 3, "    W/   l/  l/ l");

    blessing(1, blue, "   3/2  3  2/ 2 3 2/  232/33 3 33/  111/   1");
    blessing(2, violet, " 22222/2333332/2 333 2/2 333 2/2331332/ 23332/ 2 2 2");
    blessing(3, cyan, "  33/   33/    33/11  33/    33/   33/  33");
    blessing(4, "Dhi", "  222/ 23332/2331332/2331332/2331332/ 23332/  222");
    blessing(5, cyan, "    33/   33/  33/ 33333/   33/  32/ 2");
    blessing(6, green, "  333/ 3   3/ 3 2 3/ 3  3/  3/   333/ 11");
    blessing(7, "prC", "2222222/2333332/2331332/2311132/ 23132/  232/   2");
    blessing(8, red, "/2 3 3 2/2233322/2213122/2233322/2  3  2/");

    std::vector<Art> bubble;
    for (int beat = 0; beat < 4; ++beat) bubble.push_back(shield_bubble(beat));
    add("shield_bubble", bubble);
    add("mark_cut", cross_cut(13, 0, 1.2), cross_cut(13, 13, 1.2), cross_cut(19, 19, 4.5), cross_cut(20, 20, 2));
    add("mark_death_note", death_note(0), death_note(1), death_note(2), death_note(3));
    add("mark_nightmare", nightmare(0), nightmare(1), nightmare(2), nightmare(3));
    add("mark_nightmare_pupil", Art(5, 5).put(0, 0, " WWW/WW0WW/WW0WW/WW0WW/ WWW").centre());

    bearing("poison", pink, "kkkkk/0kkk0/kk0kk/ kkk/ k k");
    bearing("curse", red, " sss/s 0 s/s 0 s/s 0 s/ sss");
    bearing("reversal", pink, " v/vvvvv/ v v/vvvvv/   v");
    bearing("slow", ember, "ddddd/ ddd/  d/ d d/ddddd");
    add("shot_wool", wool(0), wool(1));
    add("shot_spores", spores(0), spores(1));
}

}  // namespace art
