// What shows on and around heroes for a moment.
#include <algorithm>
#include <cmath>
#include <numbers>

#include "pack/art/kit/parts.h"

namespace art {

// A thin ring around the feet; the game tints it green when the skill is ready.
static Art hero_shadow() {
    Art a(20, 9);
    return a.fill(oval(0, 0, 20, 9, 2), 'W').fill(oval(1, 1, 18, 7, 2), '.').centre();
}

// Sparks that run together over the head, and burst.
static std::vector<Art> gathers(Ramp r) {
    std::vector<Art> frames;
    for (int f = 0; f < 8; ++f) {
        Art a(40, 40);
        const double away = f < 4 ? 18 - f * 5 : (f - 3) * 4.5;
        for (int k = 0; k < 8; ++k) {
            const double turn = k * std::numbers::pi / 4 + f * .2;
            const double x = 20 + std::cos(turn) * away, y = 20 + std::sin(turn) * away * .8;
            const double size = f < 4 ? 1 + f * .5 : std::max(1., 3.5 - f * .4);
            a.fill(box(x - size / 2, y - size / 2, size + .5, size + .5), f == 3 || f == 4 ? 'W' : k % 2 ? r.hi : r.mid);
        }
        if (f == 3 || f == 4) a.fill(oval(15, 15, 10, 10, 1), r.hi).fill(oval(17, 17, 6, 6, 1), 'W');
        frames.push_back(a.centre());
    }
    return frames;
}

// Plates that fly off.
static std::vector<Art> plates(Ramp r) {
    std::vector<Art> frames;
    for (int f = 0; f < 7; ++f) {
        Art a(48, 40);
        const double t = f / 6.;
        for (int k = 0; k < 7; ++k) {
            const double turn = k * 2 * std::numbers::pi / 7 + .4, away = 5 + 17 * std::sqrt(t);
            const double x = 24 + std::cos(turn) * away, y = 18 + std::sin(turn) * away * .7 + t * t * 10, size = 5 * (1 - t * .6);
            a.part(box(x - size / 2, y - size / 2, size, size * .8), r);
        }
        if (f < 2) a.fill(oval(16, 10, 16, 16, 1.4), 'W');
        frames.push_back(a.centre());
    }
    return frames;
}

// Rays that stand up out of the floor and leave it. White: the game tints them by who appears.
static std::vector<Art> rays() {
    std::vector<Art> frames;
    for (int f = 0; f < 8; ++f) {
        Art a(36, 52);
        const double t = f / 7., wide = 12 + 20 * std::min(1., t * 2.5);
        if (f < 6) a.fill(oval(18 - wide / 2, 48 - wide * .2, wide, wide * .4, 2), f < 3 ? 'W' : '8');
        if (f < 6) a.fill(oval(18 - wide / 2 + 1.5, 48 - wide * .2 + 1, wide - 3, wide * .4 - 2, 2), '.');
        for (int k = 0; k < 9; ++k) {
            const double x = 18 + (k - 4) * 3.4, late = (k * 5 % 9) / 9. * .25, age = std::clamp((t - late) / .75, 0., 1.);
            const double top = (46 - std::abs(k - 4) * 5) * std::sqrt(age), bottom = top * age * age, thick = (k % 2 ? 1 : 2) * (1.4 - age);
            if (top - bottom < 1) continue;
            a.fill(box(x - thick / 2, 47 - top, std::max(1., thick), top - bottom), k % 3 == 1 ? '8' : 'W');
        }
        frames.push_back(a);
    }
    return frames;
}

// Lights that circle on the floor while a skill runs.
static std::vector<Art> ring(Ramp r) {
    std::vector<Art> frames;
    for (int f = 0; f < 6; ++f) {
        Art a(44, 22);
        a.fill(oval(2, 2, 40, 18, 2), r.lo).fill(oval(3, 3, 38, 16, 2), '.');
        for (int k = 0; k < 8; ++k) {
            const double turn = (k + f / 6.) * std::numbers::pi / 4;
            const int x = int(22 + std::cos(turn) * 19), y = int(11 + std::sin(turn) * 8);
            a.fill(box(x - 1, y - 1, 3, 2), r.hi).put(x, y - 1, "W");
        }
        frames.push_back(a.centre());
    }
    return frames;
}

SPRITES {
    add("hero_shadow", hero_shadow());
    add("effect_skill_ready", gathers(green));
    add("effect_energy", gathers(cyan));
    add("effect_armour", plates(steel));
    add("effect_show_up", rays());
    add("effect_skill", ring(gold));
}

}  // namespace art
