/*
 * Turns a text, with optional style marks, into placed letter pictures and sprites that
 * Typeset::Paint hands to a Brush. SetLetters runs a Setter, which parses the text into letters
 * and styles, splits it into paragraphs, orders right-to-left scripts, measures runs with the
 * game's own letters or the great font, breaks lines and places them from the top down. BestFit
 * goes the same way without drawing, to search for a size. Letter pictures and their texture
 * sheets live in function statics that have no lock and are not emptied, so pieces may keep plain
 * pointers into them.
 */
#include "engine/text/typeset.h"

#include <fribidi.h>
#include <ft2build.h>
#include FT_FREETYPE_H
#include <hb-ot.h>
#include <hb.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <filesystem>
#include <map>
#include <unordered_map>
#include <utility>

#include "engine/core/log.h"
#include "engine/storage/storage.h"
#include "engine/text/letters.h"

namespace engine {

// Looks in the usual place first and walks the font folders after that. If nothing is found it
// still answers the usual path, so the caller has a name to put in its log line.
std::string InstalledFont() {
    namespace fs = std::filesystem;
    const std::string usual = "/usr/share/fonts/opentype/unifont/unifont.otf";
    std::error_code error;
    if (fs::exists(usual, error)) return usual;
    // With an error code instead of exceptions, a folder that can't be opened makes this the end
    // iterator, and the loop below doesn't run.
    fs::recursive_directory_iterator at("/usr/share/fonts", fs::directory_options::skip_permission_denied, error);
    for (; at != fs::recursive_directory_iterator(); at.increment(error))
        for (const char* name : {"unifont.otf", "unifont.ttf", "Unifont.otf", "Unifont.ttf"})
            if (at->path().filename() == name && fs::is_regular_file(at->path(), error)) return at->path();
    return usual;
}

// --- Letters as pictures ---

namespace {
// The one font that has the letters of every language.
struct GreatFont {
    FT_Library library = nullptr;
    // Null means there is no font. Shape checks this before it makes any glyph keys, so Render can
    // rely on a face.
    FT_Face face = nullptr;
    hb_font_t* shaper = nullptr;
    float units = 1024;  // in an em of sixteen of its pixels
    float set = 0;

    GreatFont() {
        std::string file = Files::Shipped("font.otf");
        if (!std::filesystem::exists(file)) file = InstalledFont();
        // FreeType answers 0 for success, so any other value from either call leads to the failure
        // branch.
        if (FT_Init_FreeType(&library) || FT_New_Face(library, file.c_str(), 0, &face)) {
            face = nullptr;
            LogError("No font: " + file);
            return;
        }
        // HarfBuzz counts references: the font holds the face and the face holds the blob. The two
        // destroy calls below only give up our own hold on them.
        hb_blob_t* blob = hb_blob_create_from_file(file.c_str());
        hb_face_t* shapes = hb_face_create(blob, 0);
        shaper = hb_font_create(shapes);
        hb_face_destroy(shapes);
        hb_blob_destroy(blob);
        // A new HarfBuzz font measures in the units of the face, so Shape can turn advances into
        // pixels with this one number.
        units = float(face->units_per_EM);
    }
    // Made at the first call and not destroyed, so no static destructor can take the font away
    // from code that still runs at exit.
    static GreatFont& Get() {
        static GreatFont* const font = new GreatFont;
        return *font;
    }
};

struct Coverage {
    // `left` goes from the pen to the first column, `top` from the base line up to the upper edge.
    // `ink` holds the rows from the top down, without padding.
    int w = 0, h = 0, left = 0, top = 0;
    std::vector<std::uint8_t> ink;
    std::uint8_t At(int x, int y) const { return x < 0 || y < 0 || x >= w || y >= h ? 0 : ink[y * w + x]; }
};
}  // namespace

// Each pixel of the letter becomes `pixel` screen pixels; where they share one, it gets its part of the ink.
static Coverage Enlarge(const OwnLetter& letter, float pixel) {
    // `base` counts the letter's rows above the base line; further rows hang below it and make
    // `bottom` negative. With 7 rows, nothing above and 1.5 screen pixels each, the top is
    // ceil(10.5) = 11 and the bottom 0, so the picture is 11 high.
    const int rows = int(letter.rows.size()), base = letter.above + 7;
    const int top = int(std::ceil(base * pixel)), bottom = int(std::floor((base - rows) * pixel));
    Coverage c{int(std::ceil(letter.width * pixel)), top - bottom, 0, top, {}};
    std::vector<float> sum(c.w * c.h);
    for (int y = 0; y < rows; ++y)
        for (int x = 0; x < int(letter.rows[y].size()); ++x) {
            if (letter.rows[y][x] != '#') continue;
            // The letter is hung from the base line, not from the picture's upper edge. In the
            // example above row 0 starts at 11 - 10.5 = 0.5, so the first screen row gets half its
            // ink.
            const float x0 = x * pixel, x1 = x0 + pixel, y0 = top - (base - y) * pixel, y1 = y0 + pixel;
            for (int j = std::max(0, int(y0)); j < c.h && j < y1; ++j)
                for (int i = int(x0); i < c.w && i < x1; ++i)
                    sum[j * c.w + i] += (std::min(x1, i + 1.f) - std::max(x0, float(i))) * (std::min(y1, j + 1.f) - std::max(y0, float(j)));
        }
    c.ink.resize(sum.size());
    // The parts add up to 1 at most, apart from rounding errors; the clamp keeps those from
    // wrapping round in a byte.
    for (std::size_t i = 0; i < sum.size(); ++i) c.ink[i] = std::uint8_t(Clamp01(sum[i]) * 255 + .5f);
    return c;
}

// Draws one glyph of the great font. If FreeType fails, the answer is an empty Coverage of width
// 0, which Picture doesn't outline and Keep gives no texture.
static Coverage Render(unsigned glyph, float em, bool bold) {
    GreatFont& font = GreatFont::Get();
    // At 72 dots per inch a point is a pixel, and FreeType takes sizes in 64ths. The size last set
    // is remembered, so runs of equal size don't set it again.
    if (font.set != em) FT_Set_Char_Size(font.face, 0, FT_F26Dot6(em * 64), 72, 72), font.set = em;
    if (FT_Load_Glyph(font.face, glyph, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP) || FT_Render_Glyph(font.face->glyph, FT_RENDER_MODE_NORMAL))
        return {};
    const FT_GlyphSlot slot = font.face->glyph;
    // Beside our heavy letters its thin lines look lost, so they get half a pixel more where there is room.
    const int thicker = bold ? std::max(1, int(em / 16 + .5f)) : int(em / 32 + .01f);
    // The extra columns are added on the right, and `left` stays as it was. An em of 32 gets one
    // column, or two in bold; an em of 16 gets none, or one in bold.
    Coverage c{int(slot->bitmap.width) + thicker, int(slot->bitmap.rows), slot->bitmap_left, slot->bitmap_top, {}};
    c.ink.resize(c.w * c.h);
    for (int y = 0; y < c.h; ++y)
        for (int x = 0; x < c.w - thicker; ++x) {
            // Rows in FreeType's bitmap are `pitch` bytes apart, which may be more than their
            // width.
            const std::uint8_t ink = slot->bitmap.buffer[y * slot->bitmap.pitch + x];
            // Smears the ink to the right. Taking the larger value instead of a sum keeps the soft
            // edges from growing darker than the glyph itself.
            for (int i = 0; i <= thicker; ++i) c.ink[y * c.w + x + i] = std::max(c.ink[y * c.w + x + i], ink);
        }
    return c;
}

// A round pen runs along the letter. For each of the pen's rows the letter is widened by what the pen measures there, which grows from
// its ends to its middle.
static Coverage Grown(const Coverage& from, int by) {
    // The picture grows by `by` on all four sides, so the edge moves left and up by as much and
    // the outline stays centred behind its letter.
    Coverage c{from.w + 2 * by, from.h + 2 * by, from.left - by, from.top + by, {}};
    c.ink.resize(c.w * c.h);
    std::vector<std::uint8_t> wide(c.w * from.h);
    for (int y = 0; y < from.h; ++y) std::copy_n(&from.ink[y * from.w], from.w, &wide[y * c.w + by]);
    // From the pen's ends to its middle `reach` can only grow, so `wide` is widened further
    // instead of anew for each row. For `by` = 2 the limit is 6: dy 2 gives reach 1, dy 1 and 0
    // give reach 2, so the pen's rows are 3, 5, 5, 5 and 3 wide.
    for (int dy = by, reach = 0; dy >= 0; --dy) {
        for (; (reach + 1) * (reach + 1) + dy * dy <= by * by + by; ++reach) {
            std::uint8_t left = 0;
            // Widens by one pixel to either side in place; `left` carries the neighbour's value
            // from before this pass. Row ends need no check, since `reach` doesn't exceed `by` and
            // the empty margin is that wide.
            for (std::size_t i = 0; i < wide.size(); ++i)
                left = std::exchange(wide[i], std::max({left, wide[i], i + 1 < wide.size() ? wide[i + 1] : std::uint8_t(0)}));
        }
        // The same widened letter serves the pen's rows above and below its middle. At dy 0 both
        // are one row, and taking the maximum twice changes nothing.
        for (const int at : {by - dy, by + dy})
            for (std::size_t i = 0; i < wide.size(); ++i) c.ink[at * c.w + i] = std::max(c.ink[at * c.w + i], wide[i]);
    }
    return c;
}

// Puts letters beside each other in rows.
static void Keep(const Coverage& c, LetterPicture& to) {
    static constexpr int side = 1024;
    static std::vector<std::shared_ptr<Texture>>& sheets = *new std::vector<std::shared_ptr<Texture>>;
    // Starting at the far corner makes the first picture open a row and then a sheet, so there is
    // no special case for having none.
    static int x = side, y = side, row = 0;
    to.left = c.left, to.top = c.top;
    const bool blank = std::all_of(c.ink.begin(), c.ink.end(), [](std::uint8_t ink) { return !ink; });
    // Blank or oversized pictures get no texture, and Setter::Letter then paints nothing. The size
    // check also ensures that whatever passes fits an empty sheet with its one pixel gap.
    if (blank || c.w >= side || c.h >= side) return;
    if (x + c.w + 1 > side) x = 0, y += row, row = 0;
    if (y + c.h + 1 > side) {
        sheets.push_back(std::make_shared<Texture>(side, side));
        x = y = row = 0;
    }
    // White everywhere with the ink as alpha, so one picture serves for every colour it is
    // multiplied with.
    std::vector<std::uint8_t> rgba(c.ink.size() * 4, 255);
    for (std::size_t i = 0; i < c.ink.size(); ++i) rgba[i * 4 + 3] = c.ink[i];
    sheets.back()->Write(x, y, c.w, c.h, rgba.data());
    // A plain pointer is enough: `sheets` keeps its textures for good, and a growing vector moves
    // the shared pointers, not the textures.
    to.texture = sheets.back().get();
    to.part = {float(x), float(y), float(c.w), float(c.h)};
    x += c.w + 1, row = std::max(row, c.h + 1);
}

namespace {
// Everything that changes how a letter's picture looks. Colour is left out because it is applied
// when painting.
struct LetterKey {
    std::uint32_t letter;  // a character of our own letters, or a glyph of the great font
    bool own, bold;
    // A whole number, so that equal sizes compare and hash as equal.
    int pixel;  // size, in 64ths of a screen pixel
    int outline;
    auto operator<=>(const LetterKey&) const = default;
};
struct KeyHash {
    std::size_t operator()(const LetterKey& k) const {
        // A character needs 21 bits, so the flags follow at 21 and 22, the outline from 23 and the
        // size from 32. Larger values may overlap; that costs a collision but no mix-up, since the
        // map compares whole keys.
        return std::hash<std::uint64_t>()(k.letter | std::uint64_t(k.own) << 21 | std::uint64_t(k.bold) << 22 |
                                          std::uint64_t(k.outline) << 23 | std::uint64_t(k.pixel) << 32);
    }
};
}  // namespace

// Draws a letter at its first use and answers the kept picture from then on. The pointer stays
// valid while the map grows, since unordered_map doesn't move its elements. An `own` key must name
// a letter that FindOwnLetter knows.
static const LetterPicture* Picture(const LetterKey& key) {
    static std::unordered_map<LetterKey, LetterPicture, KeyHash>& known = *new std::unordered_map<LetterKey, LetterPicture, KeyHash>;
    auto [at, fresh] = known.try_emplace(key);
    if (fresh) {
        const float pixel = key.pixel / 64.f;
        // The size comes back from 64ths: 96 is 1.5 screen pixels per letter pixel, which makes an
        // em of 24 for the great font.
        Coverage c = key.own ? Enlarge(*FindOwnLetter(key.letter), pixel) : Render(key.letter, pixel * 16, key.bold);
        if (key.outline && c.w) c = Grown(c, key.outline);
        Keep(c, at->second);
    }
    return &at->second;
}

// A whole number of screen pixels where one is near: then every edge is sharp. Rather smaller than larger, for there may be no room.
static float Sharp(float pixel) {
    // 2.2 becomes 2 and 1.95 becomes 2, while 2.4 and 1.6 stay, as 2 lies too far off. Below one
    // pixel, 0.97 becomes 1 but 0.5 stays.
    const float whole = std::max(1.f, std::round(pixel));
    return whole > pixel * .87f && whole < pixel * 1.05f ? whole : pixel;
}

// --- Rich text ---

namespace {
struct Style {
    float size = 24;
    Colour colour;
    bool bold = false;
    Sprite sprite;
};
// `letters` and `styles` have the same length; each number in `styles` is a place in `style`,
// which may hold entries no letter uses.
struct Parsed {
    std::u32string letters;
    std::vector<int> styles;  // of each letter
    std::vector<Style> style;
};
}  // namespace
// Stands in the letters for a sprite, so that a picture takes part in line breaking and ordering
// like a letter.
static constexpr char32_t in_text_picture = 0xFFFC;

// Reads one UTF-8 character and moves `i` on by at least one byte. Bad input gives U+FFFD. Past
// the end the bytes count as 0, which can't continue a character, so a cut-off one ends there.
static char32_t Next(const std::string& text, std::size_t& i) {
    const auto byte = [&](std::size_t at) { return at < text.size() ? static_cast<unsigned char>(text[at]) : 0; };
    const unsigned first = byte(i++);
    if (first < 0x80) return first;
    // How many bytes follow. 0x80 to 0xC1 can't begin a character and get 0; 0xF8 and above get 2
    // here but are refused in the next line.
    const int more = first >= 0xF0 && first < 0xF8 ? 3 : first >= 0xE0 ? 2 : first >= 0xC2 ? 1 : 0;
    if (!more || first >= 0xF8) return 0xFFFD;
    // Keeps the first byte's payload: E2 82 AC has two more bytes, so E2 & 0x0F = 2, then 0x82,
    // then 0x20AC.
    char32_t letter = first & (0x3F >> more);
    for (int k = 0; k < more; ++k, ++i) {
        // `i` stays on the byte that didn't fit, so it is read again as the start of the next
        // character.
        if ((byte(i) & 0xC0) != 0x80) return 0xFFFD;
        letter = letter << 6 | (byte(i) & 0x3F);
    }
    return letter > 0x10FFFF || (letter >= 0xD800 && letter < 0xE000) ? 0xFFFD : letter;
}

// Takes a lower-case name or 6 or 8 hex digits, with or without '#'. `to` changes only on success.
static bool ReadTint(std::string value, Colour& to) {
    static const std::map<std::string, Colour> names = {
        {"white", Colour::white},         {"black", Colour::black},         {"red", Colour::Hex(0xff4b5c)},
        {"green", Colour::Hex(0x4fd675)}, {"blue", Colour::blue},           {"yellow", Colour::yellow},
        {"grey", Colour::grey},           {"gray", Colour::grey},           {"orange", Colour::Hex(0xffa830)},
        {"cyan", Colour::Hex(0x26c6da)},  {"purple", Colour::Hex(0x9c4be0)}};
    if (auto named = names.find(value); named != names.end()) return to = named->second, true;
    if (!value.empty() && value[0] == '#') value.erase(0, 1);
    // Checking length and digits first means stoul can neither throw nor overflow 32 bits.
    if ((value.size() != 6 && value.size() != 8) || value.find_first_not_of("0123456789abcdefABCDEF") != value.npos) return false;
    const std::uint32_t bits = std::uint32_t(std::stoul(value, nullptr, 16));
    // With 8 digits the last two are the alpha: ff4b5c80 gives the colour ff4b5c at 128 / 255,
    // about half.
    to = value.size() == 6 ? Colour::Hex(bits) : Colour::Hex(bits >> 8, float(bits & 255) / 255);
    return true;
}

// The parts are brought to linear light before weighting, because the eye finds green far brighter
// than an equal amount of blue.
static float Brightness(Colour c) {
    const auto linear = [](float part) { return std::pow(part, 2.2f); };
    return .2126f * linear(c.r) + .7152f * linear(c.g) + .0722f * linear(c.b);
}

// A word's colour within light letters. Those stand on dark ground, where a deep violet or red can't be read, so it is made as pale as it
// has to be.
static Colour Legible(Colour word, Colour letters) {
    constexpr float least = .26f;
    if (Brightness(letters) < .5f) return word;
    // Each step goes a twentieth of the remaining way to white and leaves alpha alone. Black needs
    // 16 steps to get past the limit, so 20 are enough.
    for (int step = 0; step < 20 && Brightness(word) < least; ++step) word = Lerp(word, Colour::white.Alpha(word.a), .05f);
    return word;
}

// A mark at i that begins or ends a style; anything else in angle brackets is text.
static bool ReadMark(const std::string& text, std::size_t& i, std::vector<std::pair<std::string, Style>>& open, Sprite& picture) {
    const std::size_t end = text.find('>', i);
    if (end == text.npos) return false;
    std::string mark = text.substr(i + 1, end - i - 1), value;
    if (!mark.empty() && mark[0] == '/') {
        mark.erase(0, 1);
        if (mark != "color" && mark != "size" && mark != "b" && mark != "i") return false;
        // Searches from the innermost outwards and stops before entry 0. Styles opened later keep
        // what they copied from the closed one. A closing mark without a partner is swallowed.
        for (std::size_t k = open.size(); k-- > 1;)
            if (open[k].first == mark) {
                open.erase(open.begin() + k);
                break;
            }
        return i = end + 1, true;
    }
    if (const std::size_t equals = mark.find('='); equals != mark.npos) value = mark.substr(equals + 1), mark.resize(equals);
    if (value.size() > 1 && value.front() == '"' && value.back() == '"') value = value.substr(1, value.size() - 2);
    Style next = open.back().second;
    if (mark == "color") {
        const float alpha = next.colour.a;
        if (!ReadTint(value, next.colour)) return false;
        // Compared with the text's own colour, not with that of the mark around it. The outer
        // alpha is multiplied in afterwards, so a coloured word in faded text fades too.
        next.colour = Legible(next.colour, open.front().second.colour);
        next.colour.a *= alpha;
    } else if (mark == "size") {
        const float size = std::strtof(value.c_str(), nullptr);
        // strtof gives 0 for text that is no number, so that is refused here as well; written this
        // way round, the test also catches NaN.
        if (!(size > 0 && size < 1000)) return false;
        next.size = size;
    } else if (mark == "b")
        next.bold = true;
    else if (mark == "sprite")
        return picture = Sprite::Named(value), i = end + 1, true;
    else if (mark != "i")
        return false;
    // An i mark is pushed too, though it changes nothing, so that its closing mark finds a
    // partner.
    open.emplace_back(mark, next);
    return i = end + 1, true;
}

static Parsed Parse(const std::string& text, const TextForm& form) {
    Parsed p;
    std::vector<std::pair<std::string, Style>> open{{"", {form.size, form.colour, false, {}}}};
    p.style.push_back(open[0].second);
    for (std::size_t i = 0; i < text.size();) {
        Sprite picture;
        if (form.rich && text[i] == '<' && ReadMark(text, i, open, picture)) {
            // Letters refer to the last entry of `style`, so the style now in force is appended
            // after each mark, opening or closing.
            p.style.push_back(open.back().second);
            if (picture) {
                // The sprite sits in a style entry of its own. The current style is appended again
                // after it, or the following letters would count as pictures.
                p.style.back().sprite = picture;
                p.letters += in_text_picture, p.styles.push_back(int(p.style.size()) - 1);
                p.style.push_back(open.back().second);
            }
            continue;
        }
        const char32_t letter = Next(text, i);
        // Without '\r', line ends of both kinds come down to one '\n'.
        if (letter == '\r' || letter == 0xFEFF) continue;
        p.letters += letter == '\t' ? U' ' : letter;
        p.styles.push_back(int(p.style.size()) - 1);
    }
    return p;
}

std::string WithoutMarks(const std::string& rich) {
    std::string plain;
    std::vector<std::pair<std::string, Style>> open{{"", {}}};
    Sprite picture;
    for (std::size_t i = 0; i < rich.size();)
        if (rich[i] != '<' || !ReadMark(rich, i, open, picture)) plain += rich[i++];
    return plain;
}

// --- Lines ---

static bool IsWide(char32_t c) {
    return (c >= 0x2E80 && c < 0xAC00) || (c >= 0xF900 && c < 0xFB00) || (c >= 0xFF00 && c < 0xFFF0) || c >= 0x20000;
}
static bool MayNotBegin(char32_t c) {
    return std::u32string_view(U",.!?:;)]}%…、。，．！？：；）］｝」』】》〉〕”’ー々·").find(c) != std::u32string_view::npos;
}
static bool MayNotEnd(char32_t c) { return std::u32string_view(U"([{（［｛「『【《〈〔“‘").find(c) != std::u32string_view::npos; }
static bool MayBreak(char32_t before, char32_t after) {
    // A break comes after the last of several spaces, so that they stay at the end of the old line
    // and don't indent the new one.
    if (before == ' ' || before == 0x3000 || before == 0x200B) return after != ' ';
    // A hyphen before a digit may be a minus sign or part of a range: "well-known" may break, "-5"
    // and "3-4" may not.
    if (before == '-') return after > ' ' && !(after >= '0' && after <= '9');
    return (IsWide(before) || IsWide(after)) && after != ' ' && after != 0xA0 && before != 0xA0 && !MayNotBegin(after) &&
           !MayNotEnd(before);
}

namespace {

struct Mark {
    LetterKey key;
    float x, y;  // screen pixels from the pen
};

// One letter with whatever hangs on it.
struct Cell {
    float advance = 0;  // screen pixels
    // A range in `marks`. It stays empty for pictures, and for letters that melted into a
    // neighbour.
    int first = 0, count = 0;
};

// Good for one Run, which moves the result out. It keeps a reference to the form, so the form must
// outlive it. Lengths are in screen pixels while it works and are divided by form.scale on the way
// out.
class Setter {
public:
    // Whoever only wants to know how large it gets draws no letters.
    Setter(const std::string& text, const TextForm& form, bool drawn)
        : drawn(drawn), form(form), p(Parse(text, form)), cells(p.letters.size()) {}

    Typeset Run() {
        // `<=` lets an empty last paragraph through: "a\n" has two lines, and an empty paragraph
        // still gets its height.
        for (std::size_t from = 0; from <= p.letters.size();) {
            const std::size_t end = std::min(p.letters.find('\n', from), p.letters.size());
            SetParagraph(int(from), int(end));
            from = end + 1;
        }
        float widest = 0;
        // Alignment needs the widest line, so nothing can be placed until all paragraphs are
        // broken into lines.
        for (const Line& line : lines) widest = std::max(widest, line.width);
        for (const Line& line : lines) {
            if (&line != &lines.front()) y -= Leading(line);
            Place(line, widest);
        }
        made.size = Vec2(widest, -y) / form.scale;
        made.lines = int(lines.size());
        // Paint goes through the pieces in order, so outlines in front lie beneath every letter,
        // including the neighbours they reach under.
        made.pieces.insert(made.pieces.begin(), outlines.begin(), outlines.end());
        return std::move(made);
    }

private:
    struct Line {
        std::vector<int> order;  // letters as they are seen, from the left
        float width, size;
    };

    const Style& StyleOf(int i) const { return p.style[p.styles[i]]; }
    bool IsOwn(int i) const { return FindOwnLetter(p.letters[i]) != nullptr; }

    // Fills the cells of one paragraph, given without its newline, and breaks it into lines.
    // `levels`, `types` and `direction` are overwritten by each paragraph, so Break has to finish
    // before the next.
    void SetParagraph(int from, int to) {
        const int count = to - from;
        char32_t* letters = p.letters.data() + from;
        levels.assign(count, 0);
        types.assign(count, FRIBIDI_TYPE_LTR);
        direction = FRIBIDI_PAR_LTR;
        // Only text with letters from the Hebrew and Arabic ranges goes through the bidi steps;
        // for the rest, level 0 throughout is already right.
        const bool turns =
            std::any_of(letters, letters + count, [](char32_t c) { return (c >= 0x590 && c < 0x900) || (c >= 0xFB1D && c < 0xFEFF); });
        if (turns) {
            auto* text = reinterpret_cast<FriBidiChar*>(letters);
            std::vector<FriBidiBracketType> brackets(count);
            fribidi_get_bidi_types(text, count, types.data());
            fribidi_get_bracket_types(text, count, types.data(), brackets.data());
            // Lets FriBidi find the paragraph's direction from its letters; the call below writes
            // the answer back.
            direction = FRIBIDI_PAR_ON;
            if (!fribidi_get_par_embedding_levels_ex(types.data(), brackets.data(), count, &direction, levels.data()))
                levels.assign(count, 0);
            // The font has every form of an Arabic letter as a letter of its own, and its table of which is which is wrong.
            std::vector<FriBidiArabicProp> forms(count);
            fribidi_get_joining_types(text, count, forms.data());
            fribidi_join_arabic(types.data(), count, levels.data(), forms.data());
            // Replaces letters in p.letters in place. Their number stays the same, with
            // FRIBIDI_CHAR_FILL where two have merged, so indices into cells and styles still
            // hold.
            fribidi_shape(FRIBIDI_FLAG_SHAPE_ARAB_PRES | FRIBIDI_FLAG_SHAPE_ARAB_LIGA, levels.data(), count, forms.data(), text);
        }
        // A run shares style, direction and source of letters, since SetOwn and Shape take these
        // from its first letter. A picture is a run by itself.
        for (int i = from; i < to;) {
            int end = i + 1;
            while (end < to && p.styles[end] == p.styles[i] && levels[end - from] == levels[i - from] && IsOwn(end) == IsOwn(i) &&
                   p.letters[end] != in_text_picture && p.letters[i] != in_text_picture)
                ++end;
            if (StyleOf(i).sprite)
                cells[i].advance = PictureSize(i).x + StyleOf(i).size * form.scale * .1f;
            else if (IsOwn(i))
                SetOwn(i, end, levels[i - from] & 1);
            else
                Shape(i, end, levels[i - from] & 1);
            i = end;
        }
        Break(from, to);
    }

    Vec2 PictureSize(int i) const {
        const Rect area = StyleOf(i).sprite->area;
        const float high = std::round(StyleOf(i).size * form.scale * 1.25f);
        // The width follows the sprite's proportions; a sprite area without height is taken as
        // square instead of dividing by zero.
        return {area.h ? high * area.w / area.h : high, high};
    }

    void SetOwn(int from, int to, bool turned) {
        // Ten letter pixels make the size, so capitals, seven high, fill 0.7 of it: size 20 at
        // scale 2 gives 4 screen pixels each.
        const float pixel = Sharp(StyleOf(from).size * form.scale / 10);
        for (int i = from; i < to; ++i) {
            FriBidiChar letter = p.letters[i];
            if (turned) fribidi_get_mirror_char(letter, &letter);
            const OwnLetter* own = FindOwnLetter(letter);
            // Right-to-left text shows brackets mirrored. If there is no own letter for the
            // mirrored one, the original serves, which is known to exist because IsOwn chose this
            // run.
            if (!own) own = FindOwnLetter(letter = p.letters[i]);
            cells[i] = {(own->width + 1) * pixel, int(marks.size()), 1};
            marks.push_back({{letter, true, false, int(pixel * 64), 0}, 0, 0});
        }
    }

    void Shape(int from, int to, bool turned) {
        const GreatFont& font = GreatFont::Get();
        if (!font.face) return;
        // `unit` turns font units into screen pixels: size 24 at scale 1 gives 1.5 per pixel, and
        // with 1024 units an advance of 512 becomes 12.
        const float pixel = Sharp(StyleOf(from).size * form.scale / 16), unit = pixel * 16 / font.units;
        hb_buffer_t* buffer = hb_buffer_create();
        // The whole text is handed over with a range in it, so the clusters that come back are
        // indices into p.letters and cells.
        hb_buffer_add_utf32(buffer, reinterpret_cast<const std::uint32_t*>(p.letters.data()), int(p.letters.size()), from, to - from);
        hb_buffer_guess_segment_properties(buffer);
        hb_buffer_set_direction(buffer, turned ? HB_DIRECTION_RTL : HB_DIRECTION_LTR);
        // Joining and ligatures were settled by FriBidi in SetParagraph, so the font's own rules
        // for them are switched off.
        static const std::vector<hb_feature_t> features = [] {
            std::vector<hb_feature_t> off;
            for (const char* name : {"liga", "rlig", "calt", "init", "medi", "fina", "isol", "ccmp"})
                off.push_back({hb_tag_from_string(name, 4), 0, HB_FEATURE_GLOBAL_START, HB_FEATURE_GLOBAL_END});
            return off;
        }();
        hb_shape(font.shaper, buffer, features.data(), unsigned(features.size()));
        unsigned count;
        const hb_glyph_info_t* glyphs = hb_buffer_get_glyph_infos(buffer, &count);
        const hb_glyph_position_t* places = hb_buffer_get_glyph_positions(buffer, &count);
        // Both lie a little lower than the middle of a line, but not by the same.
        const float lower = 6 * pixel - .35f * StyleOf(from).size * form.scale;
        for (unsigned i = 0; i < count; ++i) {
            if (p.letters[glyphs[i].cluster] == FRIBIDI_CHAR_FILL) continue;  // it has melted into its neighbour
            Cell& cell = cells[glyphs[i].cluster];
            // Glyphs of one cluster come one after another, so the first place and a count
            // describe them.
            if (!cell.count) cell.first = int(marks.size());
            ++cell.count;
            // Taking off `lower` undoes the 0.35 of the size that Place subtracts, so the base
            // line ends up six font pixels below the middle of the line.
            marks.push_back({{glyphs[i].codepoint, false, StyleOf(from).bold, int(pixel * 64), 0},
                             cell.advance + float(places[i].x_offset) * unit,
                             float(places[i].y_offset) * unit - lower});
            cell.advance += float(places[i].x_advance) * unit;
        }
        hb_buffer_destroy(buffer);
    }

    // Fills each line as far as it goes. `chance` is the last place since `begin` where a new line
    // may start, or -1.
    void Break(int from, int to) {
        // Half a pixel of tolerance absorbs rounding. Without a positive width there is in effect
        // no limit.
        const float most = form.width > 0 ? form.width * form.scale + .5f : 1e9f;
        int begin = from, chance = -1;
        float width = 0;
        for (int i = from; i < to; ++i) {
            if (i > begin && MayBreak(p.letters[i - 1], p.letters[i])) chance = i;
            width += cells[i].advance;
            const float gap = IsOwn(i) ? StyleOf(i).size * form.scale / 10 : 0;
            // The gap after a last own letter needn't fit, spaces may hang over the edge, and a
            // line takes at least one letter, or the loop would not get on.
            if (width - gap <= most || p.letters[i] == ' ' || i == begin) continue;
            // No chance in this line means a word has to be cut. BestFit counts a torn text as not
            // fitting.
            if (chance <= begin) chance = i, made.torn = true;
            Add(from, begin, chance);
            // Goes back to the line's first letter; what lies behind it is measured a second time
            // for the new line.
            begin = i = chance;
            chance = -1, width = cells[i].advance;
        }
        Add(from, begin, to);
    }

    void Add(int paragraph, int from, int to) {
        Line line{{}, 0, 0};
        // Trailing spaces are cut only where Break ended the line; at the end of a paragraph or of
        // the text they keep their width.
        int end = to;
        while (end > from && p.letters[end - 1] == ' ' && to < int(p.letters.size()) && p.letters[to] != '\n') --end;
        for (int i = from; i < end; ++i) line.order.push_back(i), line.size = std::max(line.size, StyleOf(i).size);
        if (direction != FRIBIDI_PAR_LTR || std::any_of(levels.begin(), levels.end(), [](auto level) { return level & 1; })) {
            // FriBidi takes the line as an offset within the paragraph, so the map covers the
            // paragraph. It may change the levels, hence the copy: later lines need the original
            // ones. If it fails, the letters stay in reading order.
            std::vector<FriBidiStrIndex> map(levels.size());
            for (std::size_t i = 0; i < map.size(); ++i) map[i] = FriBidiStrIndex(i);
            std::vector<FriBidiLevel> changed = levels;
            if (fribidi_reorder_line(FRIBIDI_FLAGS_DEFAULT, types.data(), end - from, from - paragraph, direction, changed.data(), nullptr,
                                     map.data()))
                for (int i = from; i < end; ++i) line.order[i - from] = map[i - paragraph] + paragraph;
        }
        for (int i : line.order) line.width += cells[i].advance;
        if (end > from && IsOwn(end - 1)) line.width -= Sharp(StyleOf(end - 1).size * form.scale / 10);  // the gap after the last one
        // An empty line has no letters to take its height from, so it uses the style of its
        // newline or, at the end of the text, the last one.
        if (!line.size) line.size = from < int(p.styles.size()) ? StyleOf(from).size : p.style.back().size;
        lines.push_back(std::move(line));
    }

    // Our own letters leave room above them. Those of the great font fill their line, and would touch the line before.
    float Leading(const Line& line) const {
        // With spacing 1, size 24 and scale 1, the line moves down by round(0.2 * 24) = 5 pixels.
        // From a spacing of 1.2 on nothing is added.
        constexpr float least_spacing = 1.2f;
        const bool full = std::any_of(line.order.begin(), line.order.end(), [&](int i) { return !IsOwn(i) && !StyleOf(i).sprite; });
        return full ? std::round(std::max(0.f, least_spacing - form.spacing) * line.size * form.scale) : 0;
    }

    void Place(const Line& line, float widest) {
        const float high = line.size * form.scale * form.spacing, middle = y - high / 2, base = middle - .35f * line.size * form.scale;
        y -= high;
        if (!drawn) return;
        // The spare width times half of `align`: with 40 pixels to spare, 1 moves the line by 20
        // and 2 by 40.
        float pen = (widest - line.width) * float(form.align) / 2;
        const int ink = form.outline > 0 ? std::max(1, int(form.outline * form.scale + .5f)) : 0;
        for (int i : line.order) {
            const Style& style = StyleOf(i);
            if (style.sprite) {
                const Vec2 size = PictureSize(i);
                Put({nullptr,
                     style.sprite,
                     {std::round(pen), std::round(middle - size.y / 2), size.x, size.y},
                     Colour::white.Alpha(style.colour.a)});
            }
            for (int k = cells[i].first; k < cells[i].first + cells[i].count; ++k) {
                const Mark& mark = marks[k];
                // Pictures go to whole screen pixels to stay sharp. The pen itself isn't rounded,
                // so the errors don't add up along the line.
                const float x = std::round(pen + mark.x), low = std::round(base + mark.y);
                Letter(mark.key, x, low, style.colour, made.pieces);
                LetterKey around = mark.key;
                around.outline = ink;
                if (ink) Letter(around, x, low, form.outline_colour.Alpha(form.outline_colour.a * style.colour.a), outlines);
            }
            pen += cells[i].advance;
        }
        // Each line overwrites this, so in the end it is where the pen stands after the last one.
        made.end = Vec2(pen, middle) / form.scale;
    }
    void Letter(const LetterKey& key, float x, float base, Colour colour, std::vector<Typeset::Piece>& to) {
        const LetterPicture* picture = Picture(key);
        if (!picture->texture) return;
        const Vec2 size = picture->part.Size();
        // `y` points upwards: base plus `top` is the upper edge, and taking off the height gives
        // the lower one that a Rect starts from.
        Put({picture, {}, {x + float(picture->left), base + float(picture->top) - size.y, size.x, size.y}, colour}, to);
    }
    void Put(Typeset::Piece piece, std::vector<Typeset::Piece>& to) {
        const float s = form.scale;
        piece.place = {piece.place.x / s, piece.place.y / s, piece.place.w / s, piece.place.h / s};
        to.push_back(piece);
    }
    void Put(const Typeset::Piece& piece) { Put(piece, made.pieces); }

    const bool drawn;
    const TextForm& form;
    // Has to be declared before `cells`, whose length is taken from it in the constructor.
    Parsed p;
    std::vector<Cell> cells;
    std::vector<Mark> marks;
    std::vector<Line> lines;
    std::vector<FriBidiLevel> levels;  // of the paragraph
    std::vector<FriBidiCharType> types;
    FriBidiParType direction = FRIBIDI_PAR_LTR;
    std::vector<Typeset::Piece> outlines;
    float y = 0;
    Typeset made;
};

}  // namespace

Typeset SetLetters(const std::string& text, const TextForm& form) {
    // Everything is divided by the scale in the end, so zero, negative and NaN are turned away
    // here.
    if (text.empty() || !(form.scale > 0)) return {};
    return Setter(text, form, true).Run();
}

// Takes the form by value, since `fits` changes its size with each try. Sizes set by marks in the
// text stay as they are.
float BestFit(const std::string& text, TextForm form, Vec2 box, float least) {
    if (text.empty() || !(form.scale > 0)) return form.size;
    const auto fits = [&](float size) {
        form.size = size;
        const Typeset set = Setter(text, form, false).Run();
        return !set.torn && set.size.x <= box.x + .5f && set.size.y <= box.y + .5f;
    };
    if (least >= form.size || fits(form.size)) return form.size;
    // `high` is known not to fit; `low` starts at `least` untested, so that is the answer even if
    // nothing fits.
    float low = least, high = form.size;
    while (high - low > .5f) {
        // Tries whole and half sizes: between 10 and 24 first 17, then, if that fits, 20.5. While
        // the gap is over 0.5 the middle lies strictly between both, so the search ends.
        const float middle = std::round(low + high) / 2;
        (fits(middle) ? low : high) = middle;
    }
    return low;
}

// Pieces are relative to `at`, in the form's units. Letters are cut from their sheet, sprites are
// painted whole, and the tint is multiplied into both.
void Typeset::Paint(Brush& brush, Vec2 at, Colour tint) const {
    for (const Piece& piece : pieces) {
        const Rect area{at.x + piece.place.x, at.y + piece.place.y, piece.place.w, piece.place.h};
        if (piece.letter)
            brush.Paint(CornersOf(area), *piece.letter->texture, piece.letter->part, piece.colour * tint);
        else
            brush.Paint(area, piece.sprite, piece.colour * tint);
    }
}

}  // namespace engine
