/*
 * Turns shapes, which answer yes or no for a pixel, into pictures held as one palette letter per
 * pixel, and gathers them by name. A lit part first freezes its shape into a mask of the canvas,
 * darkens what lies at its lower right, then paints itself, so later parts cover earlier ones.
 * Blocks given to remember wait until all_sprites is first asked; each then fills its own list
 * through add, and the lists are joined and sorted. rim has to run before outline, because it
 * looks for empty pixels beside the shade.
 */
#include "pack/art/kit/kit.h"

#include <algorithm>
#include <cmath>
#include <iterator>
#include <sstream>
#include <stdexcept>

#include "pack/art/kit/palette.h"
#include "pack/parallel.h"

namespace art {

namespace {

// One step into shadow, for every colour.
const std::string lit_tones = "BCbcefhiklnoqrtuwxEFHI12345678WAadgjmpsvDG";
// Matched by place with lit_tones, so both must keep the same length. 'C' goes to 'B', 'B' to 'A'
// and 'A' to '2', while '0' and '.' are not listed and stay.
const std::string dark_tones = "ABabdeghjkmnpqstvwDEGH01234567C21aD2211s1D";
// Dusk bounces off the floor and colours the last pixel of a shade.
const std::string shades = "AajgmdvsDG", glints = "6vmdqvtpsv";

char exchange(const std::string& from, const std::string& to, char c) {
    auto i = from.find(c);
    return i == std::string::npos ? c : to[i];
}

std::vector<std::string> lines(const std::string& text) {
    std::vector<std::string> out(1);
    for (char c : text) {
        if (c == '/' || c == '\n')
            out.emplace_back();
        else
            out.back() += c;
    }
    // A leading newline marks a raw string: its empty first row goes, and the smallest indent is
    // cut from all rows. Blank rows find npos and so do not lower that minimum.
    if (text.empty() || text[0] != '\n') return out;
    out.erase(out.begin());
    size_t indent = std::string::npos;
    for (auto& row : out) indent = std::min(indent, row.find_first_not_of(' '));
    for (auto& row : out) row.erase(0, indent);
    return out;
}

}  // namespace

const std::vector<std::pair<char, Colour>>& palette() {
    static const auto colours = [] {
        std::istringstream lines(palette_text);
        std::vector<std::pair<char, Colour>> out;
        char letter, sign;
        unsigned rgb;
        // getline swallows the name, so the next letter is read from the next row; a failed read
        // ends the loop.
        for (std::string name; lines >> letter >> sign >> std::hex >> rgb && std::getline(lines, name);)
            out.push_back({letter, {std::uint8_t(rgb >> 16), std::uint8_t(rgb >> 8), std::uint8_t(rgb), 255}});
        return out;
    }();
    return colours;
}

Colour colour(char letter) {
    for (auto& [l, c] : palette())
        if (l == letter) return c;
    // An unknown letter gets alpha 0, just as '.' does, and add relies on that to refuse it.
    return {};
}

Shape operator|(Shape a, Shape b) {
    return {[=](int x, int y) { return a.has(x, y) || b.has(x, y); }};
}
Shape operator&(Shape a, Shape b) {
    return {[=](int x, int y) { return a.has(x, y) && b.has(x, y); }};
}
Shape operator-(Shape a, Shape b) {
    return {[=](int x, int y) { return a.has(x, y) && !b.has(x, y); }};
}

Shape oval(double x, double y, double w, double h, double square) {
    return {[=](int px, int py) {
        double dx = std::abs((px - x + .5) / w * 2 - 1), dy = std::abs((py - y + .5) / h * 2 - 1);
        return std::pow(dx, square) + std::pow(dy, square) <= 1;
    }};
}

Shape box(double x, double y, double w, double h) {
    return {[=](int px, int py) { return px >= x && px < x + w && py >= y && py < y + h; }};
}

Shape poly(std::vector<std::pair<double, double>> corners) {
    return {[=](int px, int py) {
        bool inside = false;
        double cx = px + .5, cy = py + .5;
        for (size_t i = 0; i < corners.size(); ++i) {
            auto [x1, y1] = corners[i];
            auto [x2, y2] = corners[(i + 1) % corners.size()];
            // Each edge crossed to the right of the pixel's middle flips the answer. Level edges
            // fail the first test, so y2 - y1 is not zero in the division.
            if ((cy < y1) != (cy < y2) && cx < x1 + (cy - y1) * (x2 - x1) / (y2 - y1)) inside = !inside;
        }
        return inside;
    }};
}

Shape rows(int x, int y, const std::string& text) {
    return {[=, rows = lines(text)](int px, int py) {
        size_t row = py - y, column = px - x;
        return py >= y && px >= x && row < rows.size() && column < rows[row].size() && rows[row][column] == '#';
    }};
}

Shape slide(Shape s, int dx, int dy) {
    return {[=](int x, int y) { return s.has(x - dx, y - dy); }};
}
Shape grow(Shape s) { return s | slide(s, 1, 0) | slide(s, -1, 0) | slide(s, 0, 1) | slide(s, 0, -1); }
Shape mirror(Shape s, int width) {
    return {[=](int x, int y) { return s.has(width - 1 - x, y); }};
}

Art::Art(int w, int h) : w(w), h(h), letters(w * h, '.') { mark("pivot", w / 2, h); }

char Art::at(int x, int y) const { return x >= 0 && y >= 0 && x < w && y < h ? letters[y * w + x] : '.'; }

Shape Art::drawn() const {
    return {[now = *this](int x, int y) { return now.at(x, y) != '.'; }};
}

// The shape as it lies on this canvas, each pixel asked once; empty outside.
struct Art::Mask {
    Mask(const Art& a, const Shape& s) : w(a.w), h(a.h), in(w * h) {
        for (int y = 0; y < h; ++y)
            for (int x = 0; x < w; ++x) in[y * w + x] = s.has(x, y);
    }
    bool operator()(int x, int y) const { return x >= 0 && y >= 0 && x < w && y < h && in[y * w + x]; }
    int w, h;
    std::vector<char> in;
};

template <class Change> void Art::each(Change change) {
    for (int y = 0; y < h; ++y)
        for (int x = 0; x < w; ++x) change(x, y, letters[y * w + x]);
}

void Art::shade_below(const Mask& m) {
    each([&](int x, int y, char& c) {
        // Only the neighbours above, left and upper left are asked, so the shadow is one pixel
        // wide. It steps down from whatever is there: overlapping casts darken again, empty pixels
        // stay empty.
        if (!m(x, y) && (m(x, y - 1) || m(x - 1, y - 1) || m(x - 1, y))) c = exchange(lit_tones, dark_tones, c);
    });
}

Art& Art::part(const Shape& s, Ramp r, int lit, int dim, bool cast) {
    Mask m(*this, s);
    if (cast) shade_below(m);
    each([&](int x, int y, char& c) {
        if (!m(x, y)) return;
        c = r.mid;
        // With lit 1 and dim 2, a ten by ten box gets lo in its last two rows and columns, and hi
        // in its first row and column up to the eighth pixel. Light comes last but needs the shape
        // to go on at x + 2, y + 2, so thin pieces take none. Zero switches either off.
        if (dim && !(m(x + dim, y + dim) && m(x, y + std::max(1, dim - 1)))) c = r.lo;
        if (lit && !m(x - lit, y - lit) && m(x + 2, y + 2)) c = r.hi;
    });
    return *this;
}

Art& Art::ball(const Shape& s, Ramp r, double lit, double dim, bool cast) {
    Mask m(*this, s);
    if (cast) shade_below(m);
    int left = w, right = 0, top = h, bottom = 0;
    each([&](int x, int y, char&) {
        if (!m(x, y)) return;
        left = std::min(left, x), right = std::max(right, x), top = std::min(top, y), bottom = std::max(bottom, y);
    });
    each([&](int x, int y, char& c) {
        if (!m(x, y)) return;
        double u = (x - (left + right) / 2.) / ((right - left + 1) / 2.), v = (y - (top + bottom) / 2.) / ((bottom - top + 1) / 2.);
        c = r.mid;
        // Shade is what lies outside a circle pushed to the upper left. With dim 2, u .9 and v 0
        // give 1.49 + .16 = 1.65, more than 1.12, while u -.9 gives .50 and keeps mid. The gleam
        // is tested last and wins.
        if (std::pow(u + .16 * dim, 2) + std::pow(v + .2 * dim, 2) > 1.12) c = r.lo;
        if (std::pow(u + .4, 2) + std::pow(v + .46, 2) < .1 * lit) c = r.hi;
    });
    return *this;
}

Art& Art::flat(const Shape& s, Ramp r) {
    shade_below({*this, s});
    return fill(s, r.mid);
}

Art& Art::fill(const Shape& s, char colour) {
    Mask m(*this, s);
    each([&](int x, int y, char& c) {
        if (m(x, y)) c = colour;
    });
    return *this;
}

Art& Art::put(int x, int y, const std::string& text) {
    auto rows = lines(text);
    each([&](int px, int py, char& c) {
        size_t row = py - y, column = px - x;
        if (py >= y && px >= x && row < rows.size() && column < rows[row].size() && rows[row][column] != ' ') c = rows[row][column];
    });
    return *this;
}

Art& Art::rim() {
    const Art before = *this;
    each([&](int x, int y, char& c) {
        // Only where the shade is at least two pixels deep.
        if (before.at(x + 1, y) == '.' && before.at(x - 1, y) == c) c = exchange(shades, glints, c);
    });
    return *this;
}

Art& Art::outline(char ink) { return fill(grow(drawn()) - drawn(), ink); }

Art& Art::flip() {
    const Art before = *this;
    each([&](int x, int y, char& c) { c = before.at(w - 1 - x, y); });
    // Marks count the edges between pixels, so there is no - 1: on a width of 24 a mark at 22 goes
    // to 2, while pixel 22 goes to 1.
    for (auto& [name, place] : marks) place.first = w - place.first;
    return *this;
}

Art& Art::move(int dx, int dy) {
    const Art before = *this;
    each([&](int x, int y, char& c) { c = before.at(x - dx, y - dy); });
    for (auto& [name, place] : marks)
        if (name != "pivot") place = {place.first + dx, place.second + dy};
    return *this;
}

Art& Art::recolour(Ramp from, Ramp to) {
    const std::string a{from.lo, from.mid, from.hi}, b{to.lo, to.mid, to.hi};
    each([&](int, int, char& c) { c = exchange(a, b, c); });
    return *this;
}

Art& Art::mark(const std::string& name, int x, int y) {
    marks[name] = {x, y};
    return *this;
}

Art& Art::centre() { return mark("pivot", w / 2, h / 2); }

// A static inside a function exists from its first use, so static initialisers in different files
// can call remember in whatever order they run.
static std::vector<void (*)()>& blocks() {
    static std::vector<void (*)()> all;
    return all;
}
// The list of the block now running on this thread. all_sprites sets it just before the block, and
// add needs it set.
static thread_local Sprites* drawing = nullptr;

bool remember(void (*block)()) {
    blocks().push_back(block);
    return true;
}

void add(const std::string& name, std::vector<Art> frames) {
    for (auto& art : frames)
        for (int i = 0; i < art.w * art.h; ++i)
            if (char c = art.at(i % art.w, i / art.w); c != '.' && !colour(c).a)
                throw std::runtime_error(name + ": palette.h has no colour " + c);
    drawing->push_back({name, std::move(frames)});
}

const Sprites& all_sprites() {
    static const Sprites sprites = [] {
        // Sized before the blocks run, because drawing points into it. Each block has its own
        // slot, and the sort makes the order of the blocks unimportant.
        std::vector<Sprites> drawn(blocks().size());
        Parallel(drawn.size(), [&](std::size_t i) {
            drawing = &drawn[i];
            blocks()[i]();
        });
        Sprites all;
        for (auto& some : drawn) std::move(some.begin(), some.end(), std::back_inserter(all));
        std::sort(all.begin(), all.end(), [](auto& a, auto& b) { return a.first < b.first; });
        // Equal names are neighbours after the sort. A throw leaves the static unset, so the next
        // call starts over.
        for (size_t i = 1; i < all.size(); ++i)
            if (all[i].first == all[i - 1].first) throw std::runtime_error("Two pictures are named " + all[i].first + ".");
        return all;
    }();
    return sprites;
}

}  // namespace art
