/*
 * Makes the plain shapes that can be tinted and the small signs of the display. The shapes are
 * computed for several sizes, while the signs are drawn cell by cell as text, because at this size
 * each cell counts. The signs start at 1, 1 in their pictures, which keeps a margin for outline(),
 * and centre() comes last.
 */
#include <algorithm>

#include "pack/art/kit/parts.h"

namespace art {

// White things take whatever tint the game gives them.
static Art disc(int size) { return Art(size, size).fill(oval(0, 0, size, size, 2), 'W').centre(); }
// The inner oval is inset by 1.5 on each side and overwrites the white: 17 across for a size of
// 20.
static Art ring(int size) { return disc(size).fill(oval(1.5, 1.5, size - 3, size - 3, 2), '.'); }

// Disc and ring list the same four sizes in the same order, so a frame number means the same size
// in both. The pixel has its pivot at the corner instead of the middle.
SPRITES {
    add("pixel", Art(1, 1).put(0, 0, "W").mark("pivot", 0, 0));
    add("disc", disc(20), disc(30), disc(52), disc(64));
    add("ring", ring(20), ring(30), ring(52), ring(64));
    add("icon_heart", Art(13, 12)
                          .part(rows(1, 1, R"(
         ###   ###
        ##### #####
        ###########
        ###########
        ###########
         #########
          #######
           #####
            ###
             #)"),
                                red, 0, 2)
                          .put(3, 3, "xx/x")
                          .outline()
                          .centre());
    add("icon_shield", Art(12, 13)
                           .part(rows(1, 1, R"(
        ##########
        ##########
        ##########
        ##########
        ##########
        ##########
        ##########
         ########
          ######
           ####
            ##)"),
                                 steel)
                           .put(5, 3, "qq/qq/qq/qq/qq/qq")
                           .put(3, 5, "qqqqqq")
                           .outline()
                           .centre());
    add("icon_energy", Art(11, 13)
                           .part(rows(1, 1, R"(
            ####
           ####
          ####
         ####
        ########
         #######
           ####
          ####
          ###
         ##
         #)"),
                                 cyan, 1, 1)
                           .outline()
                           .centre());
    add("icon_dash", Art(16, 11)
                         .part(rows(1, 1, R"(
        ###  ###
         ###  ###
          ###  ###
           ###  ###
            ###  ###
           ###  ###
          ###  ###
         ###  ###
        ###  ###)"),
                               cyan, 1, 1)
                         .outline()
                         .centre());
}

}  // namespace art
