// Letters of many languages: how wide they are, where lines break and which way they run.
#include <gtest/gtest.h>

#include <algorithm>

#include "engine/graphics/assets.h"
#include "engine/text/typeset.h"

namespace engine {

namespace {

// Sets short texts with SetLetters and checks what comes back: the size, the number of lines,
// whether a word was torn, and the pieces with their letters, colours and places. A TextForm
// carries the width, size and colour that go in; with a width of 0 the letters aren't held to a
// box and stay on one line. Where direction matters, Seen turns the pieces into letter pictures
// from left to right, and the tests compare these by pointer.
TextForm Wide(float width, float size = 20) {
    TextForm form;
    form.width = width, form.size = size;
    return form;
}

// From the left, by place.
std::vector<const LetterPicture*> Seen(const std::string& text) {
    Typeset set = SetLetters(text, Wide(0, 32));
    std::stable_sort(set.pieces.begin(), set.pieces.end(), [](const auto& a, const auto& b) { return a.place.x < b.place.x; });
    // Only pointers are kept, and the Typeset is gone when they are compared. The pictures
    // therefore have to outlive it, and the same letter in the same form has to give the same
    // picture again.
    std::vector<const LetterPicture*> seen;
    for (const Typeset::Piece& piece : set.pieces) seen.push_back(piece.letter);
    return seen;
}

TEST(TextTest, MarksChangeLettersAndTakeNoRoom) {
    const TextForm form = Wide(0);
    const Vec2 plain = SetLetters("12 gems", form).size;
    EXPECT_EQ(SetLetters("<color=#ff0000>12</color> <b>gems</b>", form).size, plain);
    EXPECT_EQ(SetLetters("<color=#00ff00>1</color>", form).pieces[0].colour, Colour::green);
    EXPECT_EQ(WithoutMarks("<size=40><color=red>12</color></size> gems < 5 <nothing>"), "12 gems < 5 <nothing>");

    const Vec2 large = SetLetters("<size=40>12 gems</size>", form).size;
    EXPECT_FLOAT_EQ(large.y, 40);
    EXPECT_FLOAT_EQ(large.x, plain.x * 2);

    TextForm raw = form;
    raw.rich = false;
    EXPECT_GT(SetLetters("<b>12 gems</b>", raw).size.x, plain.x);  // what somebody typed stays as it is

    SpriteInfo gem;
    gem.name = "text_gem", gem.area = {0, 0, 16, 8};
    RegisterSprite(gem);
    const Typeset with = SetLetters("12 <sprite=text_gem>", form);
    // 1, 2 and the sprite; the space makes no piece. The sprite keeps the 2 to 1 of its 16x8 area.
    ASSERT_EQ(with.pieces.size(), 3u);
    EXPECT_EQ(with.pieces[2].sprite.Name(), "text_gem");
    EXPECT_FLOAT_EQ(with.pieces[2].place.w, 2 * with.pieces[2].place.h);
}

TEST(TextTest, ADarkWordWithinLightLettersIsMadeLegible) {
    const auto colour = [](const char* text, Colour letters) {
        TextForm form = Wide(0);
        form.colour = letters;
        return SetLetters(text, form).pieces[0].colour;
    };
    const Colour violet = Colour::Hex(0xbe07c9), word = colour("<color=#BE07C9FF>x</color>", Colour::white);
    // Among white letters the word has to become lighter: its green, 7 of 255 or about .03, must
    // rise by more than .2.
    EXPECT_GT(word.g, violet.g + .2f);
    EXPECT_GT(word.b, word.g) << "still violet";
    EXPECT_EQ(colour("<color=#BE07C9FF>x</color>", Colour::Hex(0x1a1033)), violet) << "ink stands on paper";
}

TEST(TextTest, LinesBreakWhereALanguageAllowsIt) {
    struct Case {
        const char* text;
        float width;
        int lines;
        bool torn;
        float gap = 0;  // between lines
    } const cases[] = {
        {"Fires both weapons at once", 1000, 1, false}, {"Fires both weapons at once", 200, 2, false},
        {"Fires both\nweapons", 1000, 2, false},        {"Unbreakable", 60, 3, true},
        {"你可以同时使用两把武器", 100, 3, false, 4},  // between any two, five in a line
        {"你可以同时，使用", 100, 2, false, 4},        // but no comma begins one: the letter before it comes along
    };
    for (const Case& c : cases) {
        const Typeset set = SetLetters(c.text, Wide(c.width));
        EXPECT_EQ(set.lines, c.lines) << c.text;
        EXPECT_EQ(set.torn, c.torn) << c.text;
        EXPECT_LE(set.size.x, c.width + 1) << c.text;
        // Eleven letters of 20, five to a line, make 5 + 5 + 1; three lines with two gaps of 4 are
        // 68 high.
        EXPECT_FLOAT_EQ(set.size.y, 20 * float(c.lines) + c.gap * float(c.lines - 1)) << c.text;
    }
}

TEST(TextTest, ArabicRunsToTheLeftAndItsLettersJoin) {
    // A digit within it keeps its direction.
    const std::vector<const LetterPicture*> line = Seen("سلام 12");
    const std::vector<const LetterPicture*> digits = Seen("12");
    // Four letters and two digits may give only five pictures, as lam and alef are written as one.
    ASSERT_GE(line.size(), 5u);
    EXPECT_EQ(line[0], digits[0]);
    EXPECT_EQ(line[1], digits[1]);
    // The same letter looks different at the beginning, in the middle and alone.
    const auto alone = Seen("ب"), word = Seen("ببب");
    ASSERT_EQ(word.size(), 3u);
    // Read from the left these are the last, the middle and the first form.
    EXPECT_NE(word[0], alone[0]);
    EXPECT_NE(word[1], word[0]);
    EXPECT_NE(word[2], word[1]);
}

TEST(TextTest, BracketsHoldWhatStandsInThemAlsoFromRightToLeft) {
    const std::vector<const LetterPicture*> brackets = Seen("(99)");
    for (const char* text : {"سلام (99)", "(99) سلام", "سلام (99) سلام", "سلام <color=#ff0000>(99)</color>"}) {
        const std::vector<const LetterPicture*> line = Seen(text);
        const auto opens = std::find(line.begin(), line.end(), brackets[0]);
        // If the bracket isn't found the difference is 0 and the test stops here; std::equal below
        // reads four pictures from opens on and mustn't run past the end.
        ASSERT_GE(line.end() - opens, 4) << text;
        EXPECT_TRUE(std::equal(brackets.begin(), brackets.end(), opens)) << text;
    }
}

TEST(TextTest, BestFitNeverLeavesTheBox) {
    const std::string story = "Still turns when nobody looks.";
    TextForm form = Wide(150, 40);
    const float size = BestFit(story, form, {150, 60}, 8);
    EXPECT_LT(size, 40);
    EXPECT_GT(size, 12);
    form.size = size;
    const Typeset set = SetLetters(story, form);
    EXPECT_LE(set.size.x, 151);
    EXPECT_LE(set.size.y, 61);
    EXPECT_FALSE(set.torn);
    // The form's 40 is a ceiling: short text isn't blown up to fill the box.
    EXPECT_FLOAT_EQ(BestFit("Ok", Wide(150, 40), {150, 60}, 8), 40);
}

TEST(TextTest, BrokenTextIsShownWithoutHarm) {
    for (const char* text : {"\xff\xfe", "half \xe4\xbd", "<color=", "<size=-4>x", "</b></b>", "<sprite=>", "\xf0\x9f\x98\x80", "\n\n"})
        EXPECT_GE(SetLetters(text, Wide(50)).lines, 1) << text;
    EXPECT_EQ(SetLetters("", Wide(50)).lines, 0);
}

}  // namespace

}  // namespace engine
