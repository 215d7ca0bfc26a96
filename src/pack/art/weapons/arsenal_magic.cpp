/*
 * Draws bows, staffs and a set of odd household weapons from simple shapes and letters, and
 * registers them by name. A weapon here is a list of parts run in order on one Bench, which
 * carries the current origin: hold sets the hand, and go moves the origin to where the next part
 * begins. Later drawing covers earlier drawing, so the order of calls decides what stays visible.
 * The hunting bow goes through strung, which makes a resting and a drawn picture from the same
 * limbs.
 */
#include <cmath>

#include "pack/art/weapons/gun_parts.h"

namespace art {

// Bows stand upright. The hand is near the string, so that the face stays in view.
Shape limbs(Bow s) {
    // The limbs follow a parabola. With high 20 and bend 8 the curve is at 0 on the middle row and
    // at -8 on rows -10 and 10, so the tips lie 8 columns behind the grip. The half-open range
    // gives exactly thick columns in a row when thick is a whole number.
    return {[=](int x, int y) {
        const double curve = -s.bend * std::pow(2. * y / s.high, 2);
        return std::abs(y) <= s.high / 2 && x >= curve - .5 && x < curve + s.thick - .5;
    }};
}
Part bow(Bow s, Ramp r) {
    return [=](Bench& b) { b.part(limbs(s), r).part(box(-1, -2, 4, 5), gold).hold(3 - s.bend, 0); };
}
static Part strings(Bow s, int count = 1) {
    return [=](Bench& b) {
        // Each further string stands 3 columns forward and is 2 rows shorter at both ends. With
        // high 21, string 0 fills rows -9 to 9 and string 1 rows -7 to 7.
        for (int k = 0; k < count; ++k)
            for (int y = k * 2 + 1 - s.high / 2; y < s.high / 2 - k * 2; ++y) b.put(-s.bend + k * 3, y, "8");
    };
}
static Part arrow(Ramp r, int back, int far) {
    return [=](Bench& b) {
        // The shaft fills columns -back to far - 1, so the head can start at far. back + far is a
        // string length and must not be negative.
        b.put(-back, 0, std::string(back + far, r.hi)).put(-back - 2, -1, {r.mid, r.mid, '/', ' ', r.mid, r.mid, '/', r.mid, r.mid});
        b.put(far, -1, {r.mid, '/', 'W', r.hi, '/', r.mid});
    };
}
static Part taut_string(Bow s) {
    return [=](Bench& b) {
        const int half = s.high / 2;
        // With high 21 half is 10: row 0 is pulled back 4 columns, row 5 by 2 and row 9 by none,
        // as the division drops the fraction. With half 0 the loop has no rows, so nothing is
        // divided by zero.
        for (int y = 1 - half; y < half; ++y) b.light(-s.bend - 4 * (half - std::abs(y)) / half, y, "8");
    };
}
void strung(const std::string& name, Rank rank, Bow s, std::vector<Part> parts, Ramp tip, int count) {
    // The copy must be taken before the resting strings and the arrow are added. The drawn picture
    // then gets one bent string, whatever count is, and no arrow.
    std::vector<Part> drawn = parts;
    drawn.push_back(taut_string(s));
    weapon(name + "_drawn", rank, drawn);
    parts.insert(parts.end(), {strings(s, count), arrow(tip, s.bend, 5)});
    weapon(name, rank, parts);
}

static void moon(Bench& b) {
    // The oval cut away ends at column -1, so the crescent keeps columns 0 to 3 on the middle row,
    // the same four that the gold grip covers.
    b.sky(oval(-16, -12, 20, 25, 2) - oval(-19, -10, 19, 21, 2), -12, 25).part(box(0, -2, 4, 5), gold).hold(-8, 0);
}
static void moonbeam(Bench& b) {
    b.go(8).light(-21, -2, R"(
                           i
        o  o               Wi
         nnoooooWWWWWWWWWWWWWWi
        o  o               Wi
                           i)");
}

// Staffs carry their light at the end.
Part rod(int length, Ramp r) {
    // hold comes before go, so 9 counts from the butt of the rod; after go it would land 9 columns
    // past the far end. go(length) lets a head be drawn from column 0 whatever the length.
    return [=](Bench& b) { b.part(box(0, -1, length, 2), r, 0, 1).part(box(5, -2, 2, 4), gold, 0, 1).hold(9, 0).go(length); };
}
static void root(Bench& b) {
    b.part(rows(-4, -5, R"(
              ####
            #######
           ###   ###
        ######    ##
        #####
        ######   ##
            #######
             #####)"),
           wood)
        .put(8, -6, "ll/lk")
        .go(8);
}
static void brazier(Bench& b) {
    b.part(poly({{-1, -2}, {4, -5}, {6, -5}, {6, 6}, {4, 6}, {-1, 3}}), gold).go(6);
    b.light(0, -5, R"(
          ee
         effe    e
        efiife efe
        efiiiffiife
        fiWWWiiWiife
        fiWWWWWWiiffe
        fiWWWiiWiife
        efiiiffiife
        efiife efe
         effe    e
          ee)");
}
static void toadstool(Bench& b) {
    // The oval spans columns -7 to 8 and the box keeps only 0 to 8, which leaves a cap with a flat
    // underside facing the rod.
    b.part(box(-3, -2, 5, 5), bone).part(oval(-7, -8, 16, 17, 2.2) & box(0, -9, 16, 18), red, 1, 2);
    b.put(2, -5, "WW/WW").put(4, 0, "WWW/WWW/WW").put(2, 4, "WW/ W").go(9);
}
static void crystals(Bench& b) {
    b.part(poly({{0, -1}, {5, -8}, {9, -8}, {5, 0}}), ice).part(poly({{0, 2}, {5, 8}, {9, 8}, {5, 0}}), blue);
    b.part(poly({{0, 0}, {4, -3}, {15, .5}, {4, 4}, {0, 1}}), "noW").part(box(-2, -2, 3, 4), gold).go(15);
}
static void lantern(Bench& b) {
    b.part(rows(-1, -3, "#####/######/#   ##/    ##"), iron, 0, 1).part(box(1, 1, 7, 2), gold).part(box(0, 3, 9, 8), gold, 0, 1);
    b.put(1, 4, "eifiife/iiWWiif/iWWWWii/iiWWWif/iiWWiif/fiiiife").part(box(1, 10, 7, 2), gold).go(8);
}
static void skull(Bench& b) {
    b.part(rows(-2, -6, R"(
           ######
         ##########
        ############
        #############
        #############
        #############
        ############
         ###########
            #######
            # # # #)"),
           bone, 1, 2)
        .put(3, -3, "00  00/0l0 0l/000 00")
        .put(6, 1, "0")
        .go(11);
}
static void cloud(Bench& b) {
    b.part(oval(-3, -4, 8, 8, 2) | oval(1, -7, 9, 10, 2) | oval(7, -4, 8, 8, 2) | box(1, 0, 10, 4), feather, 1, 2);
    // The bolts are placed after go(15), so -12 and -5 mean columns 3 and 10 of the cloud. Row 4
    // is the first one below its base.
    b.put(3, -1, "0   0/0   0").put(5, 2, "0").go(15).light(-12, 4, "  iii/ iii/iiiii/  ii/ ii/ i").light(-5, 4, " ii/iii/ ii/ i");
}
static void moth(Bench& b) {
    for (int side : {-1, 1}) moth_wing(b, side);
    b.part(oval(-5, -2, 9, 5, 2.2), violet).part(oval(2, -4, 8, 9, 2.2), bone).part(oval(6, -2, 6, 6, 2), cyan, 0, 1);
    b.put(7, -1, "Wo/o").put(5, -7, "I/ I").put(5, 7, " G/G").go(12);
}
static void sunset(Bench& b) {
    // The last two numbers given to sky repeat the top row and the height of its oval. The gold
    // ring comes afterwards and covers the outermost column of the sky on either side.
    b.sky(oval(0, -9, 19, 19, 2), -9, 19).part(oval(-1, -10, 21, 21, 2) - oval(1, -8, 17, 17, 2), gold);
    b.put(5, -1, "  iiii/ iWWWWi/iWWWWWWi/iWWWWWWi").put(5, -5, "W     W").go(20);
}

// Nobody knows who first went to war with these.
static void racket(Bench& b) {
    const Shape net = oval(13, -6, 15, 13, 2);
    b.part(box(0, -1, 8, 3), red, 0, 1).part(poly({{7, -1}, {14, -5}, {14, 6}, {7, 2}}), gold);
    b.part(oval(11, -8, 19, 17, 2), gold).part(net, deep, 0, 0);
    // One k gives both an upright and a level string: 15 makes column 15 and row -4, 24 makes
    // column 24 and row 5. The & with net trims them at the rim.
    for (int k : {15, 18, 21, 24}) b.part(net & (box(k, -9, 1, 20) | box(10, k - 19, 20, 1)), "888", 0, 0);
    b.hold(4, 0).go(30);
}
static void umbrella(Bench& b) {
    b.part(rows(-1, -1, "   #########################/  ##########################/ ##/ ##/  ###/   ##"), wood, 0, 1).hold(7, 0);
    Shape dome = oval(1, -12, 25, 25, 2) & box(14, -12, 12, 25);
    for (int y : {-11, -3, 5}) dome = dome - oval(11, y, 5, 7, 2);
    b.part(dome, red, 1, 2).part(dome & oval(1, -4, 26, 9, 2), bone).part(box(25, -1, 4, 3), gold).go(29);
}
static void gourd(Bench& b) {
    for (Shape bulge : {oval(-1, -7, 14, 15, 2.1), oval(10, -5, 10, 11, 2.1)}) b.part(bulge, ember, 1, 2);
    // The two bulges overlap in columns 10 to 12, and the gold band covers just those, so it has
    // to be drawn after both.
    b.part(box(19, -2, 4, 5), wood).part(box(10, -5, 3, 11), gold).put(2, -4, "ff/f").put(14, -3, "f");
    b.part(rows(8, 5, "  ##/ ###/## ##/#   #"), red, 1, 0).hold(1, 2).go(23);
}
static void camera(Bench& b) {
    b.part(box(2, -9, 6, 5), gold).put(3, -8, "WWWW/iWWi").part(box(10, -7, 3, 2), red);
    b.part(box(0, -5, 15, 12), wood).part(box(0, -5, 15, 3), steel).part(box(14, -3, 3, 8), steel);
    b.part(oval(15, -5, 6, 12, 2.2), gold).part(oval(17, -3, 4, 8, 2), cyan, 0, 1).put(18, -1, "W/W").hold(1, 3).go(21);
}
static void lute(Bench& b) {
    b.part(box(-2, -1, 14, 3), wood).part(rows(-6, -4, "## ##/#####/#####/#####/#####/#####/## ##"), wood);
    b.part(oval(9, -7, 19, 15, 2.1), "EFI", 1, 2).part(oval(14, -2, 5, 5, 2), dark, 0, 0).part(box(23, -3, 2, 7), wood);
    b.put(-1, 0, "iiiiiiiiiiiiiiiiiiiiiiii").put(12, -4, "b b/ b").put(12, 4, " b/b b").hold(4, 0).go(28);
}
static void alarm_clock(Bench& b) {
    // One pass draws a bell and the foot below it. The red case comes later and hides where they
    // run into it.
    for (int x : {0, 8}) b.part(oval(x, -11, 7, 7, 2), gold).part(box(x + 2, 6, 3, 4), gold);
    b.part(oval(0, -7, 15, 15, 2), red).part(oval(2, -5, 11, 11, 2), bone, 0, 0).put(7, -3, "0/0/0/0000").hold(0, 3).go(15);
}
static void brush(Bench& b) {
    b.part(box(0, -1, 18, 3), wood).part(box(17, -3, 4, 7), steel).hold(6, 0);
    b.part(poly({{21, -4}, {28, -5}, {35, 0}, {35, 1}, {28, 6}, {21, 5}}), bone, 1, 2);
    b.put(27, -4, "w/www/wxwww/xwwwwww/wwwwwwww/twwwwwww/ttwww/ttt").go(35);
}
static void snow_globe(Bench& b) {
    b.part(oval(0, -9, 17, 17, 2), "mnr", 0, 0);
    b.part(poly({{3, 6}, {3, -1}, {5, -4}, {7, -1}, {7, 1}, {9, 1}, {9, -3}, {11, -6}, {13, -3}, {13, 6}}), violet).put(5, 1, "i     i");
    b.put(2, 4, "WWWWWWWWWWWWW/ WWWWWWWWWWW").put(3, -6, "  WW    W/ W    W/W         W/       W");
    b.part(box(1, 7, 15, 4), wood).part(box(0, 10, 17, 2), gold).hold(0, 8).go(17);
}

// The hunting bow's measurements are given twice, to strung for the string and arrow and to bow
// for the limbs and hand. Change both together, or the string leaves the tips.
SPRITES {
    strung("hunting_bow", plain, {21, 9}, {bow({21, 9}, wood)});
    weapon("moon_bow", legend, {moon, moonbeam});

    weapon("root_staff", worn, {rod(16), root});
    weapon("fire_staff", plain, {rod(20), brazier});
    weapon("toadstool_staff", fine, {rod(18, bone), toadstool});
    weapon("ice_staff", rare, {rod(20, blue), crystals});
    weapon("lantern_staff", rare, {rod(22), lantern});
    weapon("skull_staff", rare, {rod(20, violet), skull});
    weapon("storm_staff", rare, {rod(18, blue), cloud});
    weapon("moth_staff", epic, {rod(20, violet), moth});
    weapon("sunset_staff", legend, {rod(20, gold), sunset});

    weapon("racket", plain, {racket});
    weapon("umbrella", plain, {umbrella});
    weapon("gourd", fine, {gourd});
    weapon("camera", fine, {camera});
    weapon("lute", fine, {lute});
    weapon("alarm_clock", fine, {alarm_clock});
    weapon("paintbrush", fine, {brush});
    weapon("snow_globe", epic, {snow_globe});
}

}  // namespace art
