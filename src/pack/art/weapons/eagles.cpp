// The eagle family: whatever they fire, it leaves through a hooked beak.
#include "pack/art/weapons/gun_parts.h"

namespace art {

// y moves the whole head, so two can be drawn from one shape. The beak starts at column 7, and the
// single # of its lowest row, at column 12, is the hook.
static Part head(Ramp plumes, Ramp beak = gold, int y = 0) {
    return [=](Bench& b) {
        b.part(rows(-1, y - 4, "  #####/ ########/#########/ ########/#########/ ########/## ####"), plumes);
        b.part(rows(7, y - 3, "####/#####/######/### ##/     #"), beak).put(3, y - 3, "000/ i0").go(12);
    };
}
static Part raised_wing(int size, Ramp r) {
    return [=](Bench& b) {
        const double x = b.middle(), s = size;
        // Three feathers from one root, each steeper than the last. With size 10 the tips lie 10,
        // 7.5 and 5 columns left of x and 5.5, 8 and 10.5 rows up.
        for (int k = 0; k < 3; ++k) b.part(poly({{x - 2, -1}, {x - s + k * 2.5, -s * (.55 + k * .25)}, {x + 3, -3}, {x + 3, -1}}), r);
    };
}
static void egg_shell(Bench& b) {
    b.part(disc(6, -3, 9), "hiW").part(rows(10, -4, "##/####/## #"), ember).put(7, -5, "0/0").put(4, -9, "i i/ i");
    // The shell comes after the disc and starts at row -2, so its jagged edge hides the lower
    // part.
    b.part(rows(1, -2, "#  #  #  #/## ### ###/##########/##########/ ########/  ######"), bone).go(13);
}
static void hanging_ice(Bench& b) {
    for (auto [x, length] : {std::pair{-14, 6}, {-10, 8}, {-6, 6}}) b.part(poly({{x - .5, 2}, {x + 3.5, 2}, {x + 1.5, length + 1}}), ice);
}
static void flame_crest(Bench& b) { b.light(-15, -11, " e/ ee   e/ efe  ee/  efe efe/e efiefife/eefiiiiiife/ efiWWWiife"); }
static void reeds(Bench& b) {
    b.part(box(-8, -9, 1, 8) | box(-4, -7, 1, 6), green, 0, 0).part(box(-9, -12, 3, 5) | box(-5, -9, 2, 4), wood);
}
static void crown(Bench& b) { b.part(rows(-11, -8, "#  #  #/## # ##/#######/#######"), gold).put(-8, -6, "b"); }
static void two_heads(Bench& b) {
    // Both heads start in the same column: the first ends with go(12), go(-12) takes that back,
    // and the second goes the 12 forward again. The whole advance is 3 + 12 = 15, as if there were
    // one head behind the collar.
    b.part(box(0, -5, 3, 11), gold).go(3);
    head(feather, gold, 4)(b);
    head(iron, gold, -4)(b.go(-12));
}
static void caught_fish(Bench& b) { b.part(rows(-13, 4, "#   #####/## #######/###########/## #######/#   ####"), cyan).put(-5, 5, "0"); }
static void ear_tufts(Bench& b) { b.part(stick(-10, -3, -13, -9) | stick(-7, -3, -8, -10), iron); }
static void bolt_wing(Bench& b) {
    b.part(rows(-11, -12, "#####/ #####/  ####/ #######/   #######/     ####/    ######/      #####/        ###/         ##"), "hiW");
}
static void evening_wing(Bench& b) {
    b.sky(poly({{-12, -2}, {-23, -8}, {-17, -9}, {-21, -14}, {-13, -12}, {-13, -17}, {-5, -10}, {-1, -2}}), -17, 16).put(-13, -9, "W/   i");
}

// A part's place in the list decides what its columns count from. hanging_ice, flame_crest, crown,
// caught_fish and ear_tufts are placed back from the end of the beak and must follow head; reeds,
// bolt_wing and evening_wing are placed back from where the head begins and must come before it.
SPRITES {
    weapon("eaglet", plain, {grip(wood), body(2, gold), egg_shell});
    weapon("frost_eagle", fine, {grip(blue), body(8, ice), head("rCW", cyan), hanging_ice});
    weapon("ember_eagle", rare, {grip(wood), body(7, ember), head(red), flame_crest});
    weapon("marsh_eagle", fine, {hook, body(9, wood), reeds, head(green, bone)});
    weapon("golden_eagle", epic, {grip(red), body(10, gold, 5), raised_wing(10, gold), head("hiW", ember), crown});
    weapon("two_headed_eagle", rare, {grip(red), body(5, red, 6), two_heads});
    weapon("sea_eagle", fine, {stock(blue), body(9, blue, 6), raised_wing(8, feather), head(feather), caught_fish});
    weapon("harpy_eagle", rare, {stock(wood), body(11, iron), scope(7, gold), barrel(6, iron, 2), head(pale, steel), ear_tufts});
    weapon("storm_eagle", rare, {grip(violet), body(4, violet), coils(2, steel), bolt_wing, head(violet, cyan)});
    weapon("evening_eagle", legend, {stock(gold), ring(gold, 8), sky(13, 7, 7), evening_wing, ring(gold, 9), head(feather)});
}

}  // namespace art
