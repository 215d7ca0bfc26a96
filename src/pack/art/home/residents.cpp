// Those who stay at home while the heroes are out.
#include "pack/art/kit/parts.h"

namespace art {

// Used for the flap of the postman's bag.
static const Ramp plank = "EFi";

// The three functions share one signature, so the compiler won't notice if two are swapped in the
// table below: behind is drawn before the coat, front over it, head over the face. folk() calls
// them untested, so none may be null.
struct Folk {
    Ramp coat;
    int wide;
    void (*behind)(Art& a, int y);  // y: where the head begins; it sinks when they breathe
    void (*front)(Art& a, int y);
    void (*head)(Art& a, int y);
};
// One frame. A bob of 1 lowers the head from row 12 to 13 while the boots stay at row 32. The coat
// then starts a row lower but is a row shorter, 22 + 11 or 23 + 10, so its hem stays at 33.
static Art folk(const Folk& who, int bob) {
    Art a(34, 36);
    const int y = 12 + bob, x = 17 - who.wide / 2;
    who.behind(a, y);
    boots(a, x, 32, {0, 0, 0, 0}, wood, who.wide - 4);
    a.part(oval(x, y + 10, who.wide, 11 - bob, 2.8), who.coat, 1, 2);
    who.front(a, y);
    // Eight cells from column 16, at the right end of a head that covers 11 to 23. It is put
    // before who.head so that hats and beards can overlap it.
    a.part(oval(11, y, 13, 12, 2.7), skin, 1, 1).put(16, y + 6, "HW0HHW0H/I00II00I/I00II00I/xIIIIIIx");
    who.head(a, y);
    return a.rim().outline();
}

// He carries his whole shop, and a candle so that you find it.
static void pack(Art& a, int y) {
    a.part(oval(2, y + 3, 17, 18, 3), wood, 1, 2).part(box(1, y, 17, 5), red, 1, 1).part(box(3, y, 2, 5) | box(13, y, 2, 5), gold, 1, 0);
    // His coat begins at column 10, so this box, in columns 3 to 7, stays in sight beside it.
    a.part(box(3, y + 11, 5, 6), gold, 1, 1).put(4, y + 13, "iWi/iWi");
}
static void purse(Art& a, int y) { a.part(box(11, y + 16, 13, 1), gold, 0, 0).part(oval(21, y + 15, 6, 6, 2.2), gold, 1, 1); }
static void candle_hat(Art& a, int y) {
    a.part(rows(13, y + 9, " ##########/ ##########/ #########/  #######/   ####"), bone, 1, 1).put(18, y + 10, "0000");
    // The box is y + 5 high from row 0, so the dome ends at row y + 4 and leaves the eyes, from y
    // + 6, uncovered.
    a.part(oval(11, y - 3, 13, 10, 2.4) & box(0, 0, 34, y + 5), violet, 1, 2).part(oval(6, y + 2, 23, 4, 2.6), violet, 1, 1);
    a.part(box(12, y + 1, 11, 1), gold, 0, 0);
    // No frame number comes in, so the parity of y picks one of two mirrored flames: 12 takes the
    // second, 13 the first.
    a.part(box(15, y - 6, 4, 5), bone, 1, 1).put(15, y - 11, y % 2 ? "  e/ ei/eiWi/ iW" : " e/ ie/iWie/ Wi");
}

// For an empty slot in Folk.
static void nothing(Art&, int) {}
static void apron(Art& a, int y) {
    a.part(box(12, y + 12, 10, 9), wood, 1, 1).part(box(11, y + 16, 12, 1), gold, 0, 0);
    a.part(box(27, y + 5, 2, 13), wood, 1, 0).part(box(24, y + 2, 8, 5), steel, 1, 2);
    // Last, so that the right hand, columns 24 to 28, closes over the haft at 27 and 28.
    for (int x : {7, 24}) a.part(oval(x, y + 13, 5, 5, 2.2), skin, 1, 1);
}
static void beard(Art& a, int y) {
    a.part(rows(11, y + 7, R"(
        ##
        ###
        #####   #####
        #############
         ###########
          #########
            #####)"),
           ember, 1, 2)
        .put(18, y + 10, "0000");
    a.part(oval(11, y - 1, 13, 10, 2.5) & box(0, 0, 34, y + 5), dark, 1, 0).part(box(11, y + 4, 13, 1), gold, 0, 0);
}

static void scarf(Art& a, int y) { a.part(rows(6, y + 11, " #####/######/####/ ##"), red, 1, 1); }
static void letters(Art& a, int y) {
    a.part(poly({{12, y + 11}, {14, y + 11}, {24, y + 16}, {22, y + 18}}), wood, 1, 0).part(box(20, y + 12, 7, 5), bone, 1, 1);
    // The bag covers the letters from row y + 14 down, so two of their rows stick out.
    a.part(box(18, y + 14, 11, 7), wood, 1, 1).part(box(18, y + 14, 11, 2), plank, 0, 0).put(23, y + 16, "i");
}
static void cap(Art& a, int y) {
    a.part(oval(9, y - 3, 17, 8, 2.5), blue, 1, 2).part(box(11, y + 3, 13, 2), "p14", 0, 0).part(box(17, y + 5, 10, 1), "01q", 0, 0);
    a.part(oval(17, y - 1, 5, 5, 2), gold, 1, 1).put(17, y + 10, "EEEEEE/E    E");
}

static void tray(Art& a, int y) {
    a.part(box(9, y + 13, 16, 2), gold, 1, 0).part(poly({{19, y + 8}, {24, y + 8}, {23, y + 13}, {20, y + 13}}), cyan, 1, 1);
}
static void long_hair(Art& a, int y) { a.part(oval(6, y - 1, 15, 22, 2.6), "wxI", 1, 2); }
// Same ramp as long_hair, so that the two pieces look like one head of hair.
static void ribbon(Art& a, int y) {
    a.part(oval(10, y - 2, 15, 9, 2.4), "wxI", 1, 2)
        .part(poly({{12, y - 4}, {17, y - 1}, {22, y - 4}, {22, y + 2}, {17, y}, {12, y + 2}}), red, 1, 1);
}
static void medals(Art& a, int y) {
    a.put(19, y + 12, "b q/h h").part(box(27, y + 6, 2, 15), wood, 1, 0).part(oval(23, y, 10, 9, 2.2), gold, 1, 1).put(27, y + 3, "aa/aa");
}
static void horns(Art& a, int y) {
    a.part(oval(10, y - 2, 15, 10, 2.4) & box(0, 0, 34, y + 5), red, 1, 2)
        .part(poly({{11, y + 1}, {6, y - 3}, {7, y - 8}, {10, y - 4}, {14, y - 1}}), bone, 1, 1);
    // The left horn mirrored about column 17: each x here and its partner add up to 34, the width
    // of the picture.
    a.part(poly({{23, y + 1}, {28, y - 3}, {27, y - 8}, {24, y - 4}, {20, y - 1}}), bone, 1, 1);
}

SPRITES {
    const std::pair<std::string, Folk> all[] = {{"merchant", {violet, 15, pack, purse, candle_hat}},
                                                {"blacksmith", {green, 17, nothing, apron, beard}},
                                                {"postman", {blue, 12, scarf, letters, cap}},
                                                {"hostess", {red, 13, long_hair, tray, ribbon}},
                                                {"herald", {dark, 15, nothing, medals, horns}}};
    for (auto& [name, who] : all) add(name + "_idle", folk(who, 0), folk(who, 1));
}

}  // namespace art
