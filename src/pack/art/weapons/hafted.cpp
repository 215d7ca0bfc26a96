// Axes, hammers, spears and tools: a head on a shaft.
#include "pack/art/weapons/blade_parts.h"

namespace art {

static void rooster(Bench& b) {
    b.part(poly({{-12, 2}, {-2, 2}, {3, 9}, {-2, 12}, {-11, 12}, {-16, 9}}), steel, 1, 2).put(-13, 10, "CCCCCCCCCCCCCC");
    // The raw string is taken as written, so the spaces at the start of its lines are part of the
    // picture. Indenting this block anew, by hand or with a formatter, would move the bird.
    b.part(rows(-15, -13, R"(
        ###      ###
        #####   #####
         ####   #######
        ######  ####
         ###### ####
          ##########
          ##########
           ########
            ######
              ##
              ##
              ##)"),
           gold)
        .put(-6, -15, "b b/bbb")
        .put(-4, -12, "0")
        .put(-3, -10, "b/b")
        .put(-11, -8, "ggg/ ggg");
    b.part(poly({{0, -4}, {6, 0}, {0, 4}}), gold).go(6);
}
static void powder_keg(Bench& b) {
    b.part(oval(-12, -9, 15, 18, 3), red, 1, 3).part(box(-12, -6, 15, 2) | box(-12, 4, 15, 2), iron, 1, 0);
    b.put(-7, -3, " III/IIIII/I0I0I/IIIII/ I I").put(-5, -12, " I/I/I").light(-5, -15, " i/iWi/ i").go(3);
}
static void tenderiser(Bench& b) {
    b.part(box(-9, -5, 10, 10), steel, 1, 2).put(-6, -2, "AAAA/A  A/A  A/AAAA");
    // The teeth sit right against the block, which covers rows -5 to 4: one set on rows 5 and 6,
    // the other on -7 and -6. The binding at column -26 is counted back along the shaft, listed
    // with length 26, and has to change with it.
    b.part(rows(-9, 5, "### ### ##/ #   #   #") | rows(-9, -7, " #   #   #/### ### ##"), "BCW", 0, 0).put(-26, -1, "bbbbbbbb/aaaaaaaa");
}
static void pick(Bench& b) {
    // A crescent: the second oval, five columns further left, takes away all but the right edge of
    // the first. The box then cuts off the horns left of column -8.
    b.part((oval(-16, -13, 20, 26, 2) - oval(-21, -14, 20, 28, 2)) & box(-8, -14, 14, 28), steel, 1, 2).part(box(-4, -3, 7, 6), iron);
    b.part(box(-12, 2, 5, 7), gold).light(-11, 4, "iWi/WWW/iWi").put(-10, 1, "7").go(4);
}
static void frozen_fish(Bench& b) {
    b.part(box(-10, -9, 15, 18), ice, 1, 2).part(oval(-6, -6, 7, 9, 2) | poly({{-2.5, 1}, {1, 7}, {-6, 7}}), "mqn", 1, 1);
    b.put(-4, -4, "W/0").put(-9, -8, "WWW/W/W").put(-9, 9, "rr  r   rr/ q      rq/        q").go(5);
}
static void meteor(Bench& b) {
    b.ball(poly({{-9, -4}, {-4, -10}, {5, -9}, {10, -3}, {9, 5}, {3, 10}, {-5, 9}, {-10, 3}}), "DGH", 1, 2).go(10);
    b.light(-18, -8, "      e/     ef/ e   fi/ effiW    e/    iWiffe/    fi/   ef i/  e   fi/      ife/     e  ee/")
        .light(-20, -14, "   e    e/  ef   efe/ efi  efif/  f    ff");
}

static void wick_hook(Bench& b) {
    b.part(box(-3, -2, 4, 4) | rows(-1, 0, "##/ ##/ ##   ##/ ###  ##/  #####"), gold).part(box(1, -2, 6, 3), bone).go(13);
    // After go(13), column -6 is column 7 of the hook's own count, right where the bone candle
    // over columns 1 to 6 ends.
    b.light(-6, -4, " ee/effee/fiWiife/fiWWife/effee/ e");
}
static void auger(Bench& b) {
    const Shape all = poly({{0, -5}, {20, -1}, {23, .5}, {20, 2}, {0, 6}});
    b.part(box(-13, -7, 3, 15), wood).part(all, steel, 1, 2);
    // Strips two wide and five apart make the thread, leaning left on the way down. They reach
    // from row -7 to 8, past the cone's -5 to 6, so the mask alone decides where they end.
    for (double x : {2, 7, 12, 17}) b.part(grow(all) & poly({{x, -7}, {x + 2, -7}, {x - 1, 8}, {x - 3, 8}}), "5AB", 0, 1);
    b.part(box(-2, -3, 3, 7), red).go(23);
}
static void prism_point(Bench& b) {
    b.part(poly({{0, .5}, {6, -6}, {19, .5}, {6, 7}}), "noW", 1, 2).put(5, -2, " W/ WW/WWWWWWWWW/ xxww/ ut").part(box(-2, -3, 3, 7), gold);
    b.put(-7, 1, "bfilq/bfilq/ fil/  i").go(19);
}
static void hobby_horse(Bench& b) {
    // Slanted stripes along the pole, every four columns from -26 to -6, put on before the head of
    // the horse.
    for (int x = -26; x < -2; x += 4) b.put(x, -1, "bb/ aa");
    b.part(rows(-4, -7, "   ##/  ####/ #######/##########/############/############/#####  ####/####/####/####"), feather, 1, 1);
    b.put(-6, -7, "   w/  ww/ wxw/wxw/ww/wx/ww/ w").put(1, -4, "0").put(4, -4, "h/h/h").put(-4, 2, "hhhh");
    b.part(poly({{3, -6}, {18, -7}, {5, -3}}), gold).go(16);
}
static void three_candles(Bench& b) {
    b.part(both_sides(rows(-2, -7, "   ####/ ######/###/##/##/##/###/##########")), gold);
    // Socket, candle and flame each centre on the row after y, so -8, -1 and 6 give middles of -7,
    // 0 and 7, even about the shaft.
    for (auto [x, y] : {std::pair{5, -8}, {8, -1}, {5, 6}})
        b.part(box(x, y - 1, 2, 5), gold).part(box(x + 2, y, 6, 3), bone).light(x + 8, y - 1, " ee/fiife/WWWife/fiife/ ee");
    b.go(20);
}
static void grave_spade(Bench& b) {
    b.part(poly({{0, -4}, {5, -7}, {18, -4}, {18, 5}, {5, 8}, {0, 5}}), "57B", 1, 2).put(4, -3, "  s/  s/  s/sssssssss/  s/  s/  s");
    b.put(17, -4, "C/C/C/C/C/C/C/C/C").part(box(-9, 2, 5, 6), iron).light(-8, 3, "lol/oWo/lol").go(18);
}
static void narwhal(Bench& b) {
    b.part(poly({{-6, -6}, {0, 0}, {-6, 6}, {-4, 0}}), blue)
        .ball(oval(-2, -5, 18, 11, 2.2), blue, 1, 1)
        .part(oval(2, 2, 12, 4, 2), feather, 0, 0);
    b.put(11, -2, "W0/00").put(4, -3, "r r/ r").part(poly({{15, -2}, {35, 0}, {15, 2}}), bone, 0, 1).hold(3, 1);
    for (int x = 17; x < 29; x += 3) b.put(x, -1, " h/h");
    b.go(35).light(-29, -9, "o o/ o/ n");
}

// Of the garden.
static void watering_can(Bench& b) {
    // The handle is a ring two pixels thick, and the body, drawn next, hides its right side.
    // Column -3 for the hand lies within the left wall of the ring, which runs from -4.5 to -2.5.
    b.part(disc(1, 0, 11) - disc(1, 0, 7), green).part(poly({{11, 2}, {19, -5}, {21, -3}, {11, 6}}), green).hold(-3, 0);
    b.part(box(1, -5, 12, 12), green, 1, 2).put(1, -5, "llllllllllll/jjjjjjjjjjjj").put(5, 0, " I/IhI/ I");
    b.part(poly({{17, -8}, {21, -9}, {25, -3}, {22, -1}}), gold).go(25);
}
static void sack(Bench& b) {
    b.ball(oval(0, -6, 15, 14, 2.8), "EFI", .5, 1).part(poly({{13, -1}, {19, -5}, {19, 6}, {13, 2}}), "EFI").put(14, -2, "b/b/b/b/b");
    b.put(4, -3, "ll kk/lkkkj/  j/  j/ DDD").put(19, -1, "D/DE/D").hold(3, 1).go(20);
}

static void little_axe(Bench& b) { b.part(poly({{-4, 0}, {0, 0}, {3, 6}, {-1, 7}, {-6, 6}}), "noW", 1, 1); }

// Heads are listed after their shaft, since many of them draw at negative columns, back over it.
// narwhal, shower and fertilizer have no shaft, so their drawings call hold themselves. tenderiser
// and little_axe are the two heads that end without go.
SPRITES {
    weapon("vane_axe", epic, {shaft(28, 6, iron), rooster});
    weapon("keg_hammer", fine, {shaft(24, 5), powder_keg});
    weapon("tenderiser", plain, {shaft(26, 4, iron), tenderiser});
    weapon("pick", rare, {shaft(26, 5), pick});
    weapon("ice_hammer", rare, {shaft(23, 5), frozen_fish});
    weapon("meteor_maul", epic, {shaft(24, 5, gold), meteor});
    weapon("little_axe", plain, {shaft(11, 7, cyan), little_axe});
    weapon("lamp_pole", rare, {shaft(28, 10, "D56"), wick_hook});
    weapon("auger", plain, {shaft(14, 6, iron), auger});
    weapon("prism_pike", rare, {shaft(24, 9, steel), prism_point});
    weapon("carousel_lance", epic, {shaft(28, 10, bone), hobby_horse});
    weapon("candelabrum", rare, {shaft(20, 8, gold), three_candles});
    weapon("grave_spade", rare, {ring(violet, 7, 3), shaft(20, 6, "D56"), grave_spade});
    weapon("narwhal", epic, {narwhal});
    weapon("shower", plain, {watering_can});
    weapon("fertilizer", plain, {sack});
}

}  // namespace art
