// What the Engineer's turret launches in each of his skins but the first. Each has sixteen frames: to the right, then clockwise.
#include "pack/art/shots/shot_parts.h"

namespace art {
namespace {

// The tail is a triangle that narrows to a point 6 behind from, with a white core half as long. It
// returns the canvas so that the body can be chained on; drawn after the flame, the body covers
// its blunt end.
Art& flame(Art& a, const Way& to, double from, char colour) {
    return a.fill(to.shape({{from - 6, 0}, {from, -2.2}, {from, 2.2}}), colour).fill(to.shape({{from - 3, 0}, {from, -1}, {from, 1}}), 'W');
}
Shape fins(const Way& to, double x, double wide) { return to.shape({{x, -wide}, {x + 6, 0}, {x, wide}}); }

void night_flare(Art& a, const Way& to) {
    // The second disc, set 3 further back and a little smaller, is cut out of the first and leaves
    // a crescent at the nose, from about 6.5 to 10.5.
    flame(a, to, -5, 'r').fill(fins(to, -6, 4.5), 'q').fill(to.bar(-5, 9, 4), 'r').fill(to.disc(6, 0, 9) - to.disc(3, 0, 7), 'i');
}
void torpedo(Art& a, const Way& to) {
    a.fill(to.disc(-10, 1, 3) | to.disc(-9, -3, 2), 'o').fill(fins(to, -7, 4), 'h').fill(to.bar(-4, 10, 5.5) | to.disc(6, 0, 6), 'n');
    a.fill(to.disc(4, 0, 3), 'W').fill(to.bar(-2, 1.5, 5.5), 'h');
}
void drill(Art& a, const Way& to) {
    const Shape bit = to.shape({{-1, -4.5}, {11, 0}, {-1, 4.5}});
    // The two bars are wider than the bit; cutting them with it makes the grooves taper along with
    // the point.
    flame(a, to, -5, 'o').fill(to.bar(-5, 4, 6), 'h').fill(bit, 'C').fill(bit & (to.bar(1, 1.5, 9) | to.bar(5, 1.5, 9)), 'A');
}
void firecracker(Art& a, const Way& to) {
    flame(a, to, -4, 'o')
        .fill(to.bar(-4, 9, 5), 'C')
        .fill(to.bar(-2, 2, 5) | to.bar(2, 2, 5), 'q')
        .fill(to.shape({{5, -4}, {11, 0}, {5, 4}}), 'n');
}
void dart(Art& a, const Way& to) {
    flame(a, to, -5, 'l')
        .fill(to.shape({{-7, -5.5}, {11, 0}, {-7, 5.5}, {-3, 0}}), 'k')
        .fill(to.shape({{-3, -1.5}, {9, 0}, {-3, 1.5}}), 'W');
}
void clockwork(Art& a, const Way& to) {
    a.fill(to.bar(-8, 5, 2) | to.disc(-8, -2.5, 4.5) | to.disc(-8, 2.5, 4.5), 'i').fill(to.shape({{4, -3}, {11, 0}, {4, 3}}), 't');
    a.fill(to.disc(1, 0, 10), 'u').fill(to.disc(1, 0, 7), 'W').fill(to.line(1, 0, 4, 0) | to.line(1, 0, 1, -3), 's');
}
void steam_boiler(Art& a, const Way& to) {
    a.fill(to.disc(-8, 0, 5) | to.disc(-10, -2, 3), 'W').fill(to.bar(-5, 11, 7) | to.disc(6, 0, 7), 'B');
    a.fill(to.bar(-3, 2, 7) | to.bar(3, 2, 7), 'h').fill(to.shape({{-1, -3}, {2, -3}, {2, -6.5}, {-1, -6.5}}), 'A');
}
void starship(Art& a, const Way& to) {
    flame(a, to, -5, 'u').fill(to.shape({{-8, -6}, {1, -2}, {1, 2}, {-8, 6}, {-4, 0}}), 'q');
    a.fill(to.shape({{-5, -2}, {2, -3.5}, {11, 0}, {2, 3.5}, {-5, 2}}), 'C').fill(to.disc(3, 0, 3.5), 'n');
}
void flying_hammer(Art& a, const Way& to) {
    flame(a, to, -5, 'o').fill(to.bar(-6, 10, 2.5), 'F').fill(to.bar(3, 6, 11), 'B').fill(to.bar(7, 2, 11), 'W');
}

SPRITES {
    int skin = 1;
    for (const auto draw : {night_flare, torpedo, drill, firecracker, dart, clockwork, steam_boiler, starship, flying_hammer}) {
        std::vector<Art> frames;
        for (int way = 0; way < 16; ++way) {
            Art a(27, 27);
            // 13 is the middle of the 27 pixels. Each way adds a sixteenth of the circle, so way 4
            // points straight down.
            draw(a, {way * circle / 16, 13});
            frames.push_back(a.outline('m').centre());
        }
        add("turret_rocket_" + std::to_string(skin++), frames);
    }
}

}  // namespace
}  // namespace art
