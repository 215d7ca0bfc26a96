// The shots by which one foe is told from the next. All are warm, with a white heart and no ink.
#include "pack/art/places/places.h"

namespace art {

// `figure`: # is the shot, W its heart. It flickers between two frames.
static void add_missile(const std::string& name, Ramp r, const std::string& figure) {
    // Slashes part the rows, so there is one row more than there are slashes: "drop" has 7 and is
    // 8 high.
    const int high = int(std::count(figure.begin(), figure.end(), '/')) + 1;
    int wide = 0, column = 0;
    // column counts the letters since the last slash, spaces too, and wide keeps the longest row
    // seen so far. For "drop" that is 7, so its canvas becomes 9 by 10.
    for (char c : figure) wide = std::max(wide, column = c == '/' ? 0 : column + 1);
    const auto frame = [&](char body) {
        std::string letters = figure;
        // Only # changes colour. W is left alone, so the heart burns steadily while the body
        // flickers.
        std::replace(letters.begin(), letters.end(), '#', body);
        // The figure starts at 1, 1 on a canvas two larger each way, which leaves the outline a
        // pixel on every side. The outline is one step darker than the body: mid around hi, lo
        // around mid.
        return Art(wide + 2, high + 2).put(1, 1, letters).outline(body == r.hi ? r.mid : r.lo).centre();
    };
    add("foe_" + name, frame(r.hi), frame(r.mid));
}

// Rows may stop short on the right: the first row of "stub" has three letters, though the figure
// is five wide.
SPRITES {
    add_missile("drop", pink, "   #/   #/  ###/ ##W##/##WWW##/#WWWWW#/##WWW##/ #####");
    add_missile("spore", gold, "#  #  #/ #####/ #WWW#/##WWW##/ #WWW#/ #####/#  #  #");
    add_missile("fish", pink, "##    ####/###  ##WW##/ ####WWWW ##/ ####WWWWW##/###  ##WW##/##    ####");
    add_missile("snowflake", pink, "    #/ #  #  #/  # W #/   WWW/##WWWWW##/   WWW/  # W #/ #  #  #/    #");
    add_missile("steam", ember, "   ###/ ###W###/##WWWWW##/#WWWWWWW##/##WWWWWW##/ ###WW###/   ####");
    add_missile("feather", gold, "      ###/    ##W##/   #WWW#/  #WWW##/ #WWW##/ #WW##/ W###/W");
    add_missile("flame", ember, "   #/   ##/  ###  #/ ##W####/ #WWW###/##WWWW##/##WWWW##/ ##WW##/  ####");
    add_missile("knot", red, " ##   ##/#WW# #WW#/#W ### W#/ ###W###/#W ### W#/#WW# #WW#/ ##   ##");
    add_missile("stub", gold, "  W/ WWW/  W/#####/#WW##/#WW##/#WW##/#####");
    add_missile("letter", pink, "   ###/  #WWW#/  #W W#/ #WW WW#/ #WWWWW#/#WW   WW#/###   ###");
    add_missile("rivet", red, "  ###/ #WWW#/#WW#WW#/#W###W#/#WW#WW#/ #WWW#/  ###");
    add_missile("skull", pink, " #######/##WWWWW##/#W  W  W#/#W  W  W#/##WWWWW##/ ##W W##/  #W#W#");
    add_missile("tear", red, "   #/  ###/  #W#/ #WWW#/ #WWW#/#WWWWW#/#WWWWW#/ #WWW#/  ###");
    add_missile("glimmer", gold, "    #/    #/   #W#/  #WWW#/##WWWWW##/  #WWW#/   #W#/    #/    #");
    add_missile("bow", pink, "##     ##/#W##  #W#/#WW###WW#/#WWWWWWW#/#WW###WW#/#W#   #W#/##     ##");
    add_missile("sweet", ember, "#   ###   #/## #WW## ##/#W#WW##W#W#/#W#W##WW#W#/## ##WW# ##/#   ###   #");
    add_missile("cork", gold, "#######/#WWWWW#/#WWWWW#/ #WWW#/ #WWW#/ #####");
    add_missile("gem", pink, "  #####/ #WW#WW#/#WWW#WWW#/#########/ #WWWWW#/  #WWW#/   #W#/    #");
    add_missile("wedge", gold, "    #/   #W#/   #W#/  #WWW#/  #WWW#/ #WWWWW#/ #WWWWW#/#########");
}

}  // namespace art
