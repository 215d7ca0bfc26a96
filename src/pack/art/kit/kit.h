// Pixel art from shapes: say shape and ramp; the kit lights it, lets it throw a shadow, and outlines it.
#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <string>
#include <vector>

namespace art {

struct Colour {
    std::uint8_t r = 0, g = 0, b = 0, a = 0;
};
const std::vector<std::pair<char, Colour>>& palette();  // as palette.h has it
Colour colour(char letter);                             // '.' is clear

// Three neighbouring letters of palette.h, dark to light. Any other three can stand in their place: "245".
struct Ramp {
    char lo, mid, hi;
    constexpr Ramp(const char (&letters)[4]) : lo(letters[0]), mid(letters[1]), hi(letters[2]) {}
    constexpr Ramp(char lo, char mid, char hi) : lo(lo), mid(mid), hi(hi) {}
};
inline constexpr Ramp steel = "ABC", red = "abc", ember = "def", gold = "ghi", green = "jkl", cyan = "mno", blue = "pqr", violet = "stu",
                      pink = "vwx", wood = "DEF", skin = "GHI", stone = "456", pale = "678", deep = "234", dark = "012", bone = "GIW",
                      fire = "eiW";

// A set of pixels on an endless sheet: unite with |, cut with &, take away with -.
struct Shape {
    std::function<bool(int x, int y)> has;
};
Shape operator|(Shape a, Shape b);
Shape operator&(Shape a, Shape b);
Shape operator-(Shape a, Shape b);

// x, y: the upper left corner; w, h: the size in pixels.
Shape oval(double x, double y, double w, double h, double square = 2.3);  // square: 1 diamond, 2 ellipse, 3 cushion
Shape box(double x, double y, double w, double h);
Shape poly(std::vector<std::pair<double, double>> corners);
Shape rows(int x, int y, const std::string& text);  // every '#'
Shape slide(Shape s, int dx, int dy);
Shape grow(Shape s);               // one pixel to all four sides
Shape mirror(Shape s, int width);  // on a sheet that wide

// Text is rows of letters, split by '/' or written as a raw string, which may be indented like the code around it.
class Art {
public:
    Art(int w, int h);

    // Lit parts. Each darkens what lies at its lower right. lit, dim: how wide its light and its shade are.
    Art& part(const Shape& s, Ramp r, int lit = 1, int dim = 2, bool cast = true);        // an edge of light, an edge of shade
    Art& ball(const Shape& s, Ramp r, double lit = 1, double dim = 2, bool cast = true);  // a round gleam, a crescent of shade
    Art& flat(const Shape& s, Ramp r);                                                    // the middle tone alone

    // Plain pixels.
    Art& fill(const Shape& s, char colour);
    Art& put(int x, int y, const std::string& text);  // ' ' leaves what is there, '.' clears it

    // Finishing, in this order.
    Art& rim();  // dusk glints on the shaded edge
    Art& outline(char ink = '0');

    Art& flip();
    Art& move(int dx, int dy);  // the pivot stays
    Art& recolour(Ramp from, Ramp to);

    Shape drawn() const;          // what is painted so far
    char at(int x, int y) const;  // '.' where nothing is

    // Places the game asks for, such as "muzzle". "pivot" lies on the object's position: the middle of the lower edge,
    // unless it is marked elsewhere.
    Art& mark(const std::string& name, int x, int y);
    Art& centre();  // the pivot goes to the middle

    int w, h;
    std::map<std::string, std::pair<int, int>> marks;

private:
    struct Mask;
    template <class Change> void each(Change change);
    void shade_below(const Mask& m);

    std::string letters;
};

// Each drawing file names its sprites once, in a block that runs when somebody wants them:
//     SPRITES { add("lamp", lamp(0), lamp(1)); }
using Sprites = std::vector<std::pair<std::string, std::vector<Art>>>;
const Sprites& all_sprites();
void add(const std::string& name, std::vector<Art> frames);
template <class... More> void add(const std::string& name, Art first, More... more) { add(name, std::vector<Art>{first, more...}); }

bool remember(void (*block)());
#define SPRITES                                                             \
    static void draw_sprites();                                             \
    [[maybe_unused]] static const bool remembered = remember(draw_sprites); \
    static void draw_sprites()

}  // namespace art
