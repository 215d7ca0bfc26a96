// What a hero looks like: three pieces and their ramps. Each piece is drawn on a sheet of its own, 27 x 36, as if the hero stood still:
// the head is at 6 to 18, 14 to 24, the body at 8 to 16, 25 to 33. Any three of them fit together.
#pragma once

#include "pack/art/kit/parts.h"

namespace art::hero {

enum Face { awake, hurt, asleep };
enum Arms { hanging, one_up, both_up, forward, folded };
struct Pose {
    int bob = 0;
    Feet feet = {-1, 0, 1, 0};
    Face face = awake;
    int tail = 0, lean = 0, swing = 0;
    Arms arms = hanging;
};

struct Look;
using Piece = void (*)(Art& a, const Look& l, const Pose& p);
struct Look {
    Piece behind, body, head;
    Ramp hat, hair, cloth, trim, glove;
    Ramp skin = "HIx";  // shade, light, cheek
    Ramp extra = fire;  // flames, horns, a boiler
};
struct Skin {
    int hero, skin;
    Look look;
};

inline constexpr Ramp white = "78W", night = "12s", slate = "pAB", ice = "mnC", umber = "DDE", straw = "EFI", clear = "6BC";

// look.cpp
void add_skin(const Skin& skin);                 // "char_2_skin_5_idle", "_run" and all other poses
Art lay(Art a, const Art& top, int dx, int dy);  // a drawing on top of another, with its shade

// hero_looks.cpp
const Look& plain_look(int hero);

// shared_pieces.cpp
extern const Shape skull;
Shape rays(double x, double y, double reach, int count, double turn);
void face(Art& a, const Look& l, const Pose& p, const char* open = "HW0HHW0H/I00II00I/I00II00I/ xIIIIx");
void eyes(Art& a, int x, int y, const Pose& p, const char* open);  // of masks and muzzles
void both_sides(Art& a, const Shape& left, Ramp r);
void scarf(Art& a, Ramp r, const Pose& p);

using Draw = void(Art& a, const Look& l, const Pose& p);
Draw tunic, armour, robe, poncho, wolf, tin;                                     // bodies
Draw hair, muzzle, old_man, whiskers, screen, fangs, ears;                       // what heads begin with
Draw stole, brush, rags, long_hair, locks, braid, blaze, ribbons, boiler, cord;  // what trails behind

}  // namespace art::hero
