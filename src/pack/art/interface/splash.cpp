#include <array>
#include <cmath>

#include "pack/art/kit/parts.h"

namespace art {

// The lamplighter's cat, on its way somewhere. It runs by below the maker's sign.
static Art cat(int moment) {
    const double stretch = std::array{0., 2., 3., 1.}[moment], rise = std::array{0., .5, 1., .5}[moment];
    Art a(34, 22);
    const double y = 8 - rise;
    // Hind and front legs gather and reach out.
    a.part(poly({{10 - stretch, 19}, {12 - stretch, 19}, {14, 12}, {10, 12}}), dark, 0, 1);
    a.part(poly({{14 - stretch * .5, 18}, {16 - stretch * .5, 18}, {17, 12}, {13, 12}}), dark, 0, 1);
    a.part(poly({{22 + stretch, 19}, {24 + stretch, 18}, {23, 12}, {19, 12}}), dark, 0, 1);
    a.part(poly({{19 + stretch * .5, 18}, {21 + stretch * .5, 19}, {21, 12}, {17, 12}}), dark, 0, 1);
    a.part(poly({{9, y + 3}, {2, y - 1 - stretch}, {1, y + 1 - stretch}, {8, y + 6}}), "123", 1, 0);
    a.part(oval(7, y, 18, 8, 2.5), "124", 1, 2);
    a.part(oval(21, y - 4, 9, 8, 2.4) | poly({{22, y - 2}, {22, y - 7}, {25, y - 3}}) | poly({{26, y - 3}, {29, y - 7}, {29, y - 1}}),
           "124", 1, 2);
    a.put(27, int(y) - 1, "i");
    return a.rim().outline('u');
}
SPRITES { add("cat_run", cat(0), cat(1), cat(2), cat(3)); }

}  // namespace art
