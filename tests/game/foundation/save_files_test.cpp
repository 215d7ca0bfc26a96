/*
 * Pins down the text form of records, the ciphers around it and what becomes of a save file that
 * can't be read. The plain tests compare exact JSON text and parse it back. The SaveFiles tests
 * work in a scratch folder, where Save and Load go through the enciphered form and FilesThere
 * tells whether a damaged file was set aside or overwritten. That depends on the order of calls: a
 * load only reads, and it is the next save that moves an unreadable file out of its way.
 */
#include <gtest/gtest.h>

#include <cstdlib>
#include <filesystem>

#include "game/foundation/content/build_settings.h"
#include "game/foundation/io/crypt_util.h"
#include "game/foundation/io/file_util.h"
#include "game/foundation/language/text_util.h"
#include "scratch.h"

namespace {

enum class Kind { Plain, Odd };
enum class Traits { Hard = 2, Shared = 4 };
ENUM(Kind) { VALUES(Plain, Odd); }
// The values are single bits that can be joined: Traits(6) is 2 + 4, which is written as
// "Hard,Shared".
ENUM(Traits) { FLAG_VALUES(Hard, Shared); }

struct Purse {
    int coins = 3;
    std::string owner = "nobody";
    float weight = .1f;
    double worth = 2;
    bool open = true;
    Kind kind = Kind::Odd;
    Traits traits = Traits(6);
    std::vector<int> dents;
    OrderedMap<std::string, int> charms;
    OrderedMap<Kind, int> by_kind;
    OrderedMap<int, int> by_number;
};
RECORD(Purse) { FIELDS(coins, owner, weight, worth, open, kind, traits, dents, charms, by_kind, by_number); }

class SaveFiles : public testing::Test {
protected:
    void SetUp() override {
        BuildSettings::Load(SourceFile("content/settings.json"));
        // The scratch folder is set before path is built from InternalPersistentPath, so that the
        // saves land in it. The former folder is kept for TearDown.
        folder = NewFolder("saves");
        before = Files::Folder();
        Files::SetFolder(folder + "/");
        path = FileUtil::InternalPersistentPath() + "/purse.data";
    }
    void TearDown() override {
        // This runs after a failed test, too, so a break that is still set can't reach the next
        // one.
        Files::BreakAt(0);
        Files::SetFolder(before);
        std::filesystem::remove_all(folder);
    }
    std::shared_ptr<Purse> Load() { return JsonUtil::LoadJsonWithCrypt<Purse>(path, "dusk7", "purse"); }
    void Save(int coins) {
        Purse purse;
        purse.coins = coins;
        JsonUtil::SaveJsonWithCrypt(purse, path, "dusk7");
    }
    int FilesThere() { return int(Files::List(FileUtil::InternalPersistentPath()).size()); }
    std::string folder, before, path;
};

TEST(Json, HasItsOwnForm) {
    Purse purse;
    purse.owner = "a\"\\\a\b\f\n\r\t" + std::string(1, '\0') + "é漢😀";
    purse.dents = {1, 2};
    purse.charms["ring \"é\" \\"] = 4;
    purse.by_kind[Kind::Plain] = 5;
    purse.by_number[7] = 8;
    // A map with enum keys becomes an object by name, one with int keys a list of Key and Value
    // pairs.
    const std::string text = JsonUtil::ToJson(purse);
    EXPECT_EQ(
        text,
        R"({"coins":3,"owner":"a\"\\\a\b\f\n\r\t\0\u00e9\u6f22\ud83d\ude00","weight":0.1,"worth":2.0,"open":true,"kind":"Odd",)"
        R"("traits":"Hard,Shared","dents":[1,2],"charms":{"ring \"é\" \\":4},"by_kind":{"Plain":5},"by_number":[{"Key":7,"Value":8}]})");
    // The parser has to take back \a and \0 as well, which standard JSON doesn't know.
    EXPECT_EQ(JsonUtil::ToJson(*JsonUtil::ParseJson<Purse>(text)), text);
    EXPECT_EQ(JsonUtil::ToJson(std::vector<int>{1, 2}, true), "[\n    1,\n    2\n]");
    // Exponents get a sign and at least two digits, and a whole number keeps its ".0" so that it
    // still reads as a double.
    EXPECT_EQ(JsonUtil::ToJson(std::vector<double>{1e20, 1.5e-9, 123456}), "[1E+20,1.5E-09,123456.0]");
}

TEST(Json, ReadsWhatIsThereAndRefusesTheRest) {
    // Unknown names are skipped, absent ones keep their defaults, and an empty text clears the
    // flags instead of leaving the default 6.
    const auto read = JsonUtil::ParseJson<Purse>(R"({"unknown":[{}],"coins":9,"traits":""})");
    EXPECT_EQ(read->coins, 9);
    EXPECT_EQ(read->owner, "nobody");
    EXPECT_EQ(read->traits, Traits(0));
    EXPECT_FALSE(JsonUtil::ParseJson<Purse>("null"));
    for (const char* bad : {"", "{", R"({"coins":"many"})", R"({"kind":"Neither"})", R"({"dents":{"a":1}})"})
        EXPECT_ANY_THROW(JsonUtil::ParseJson<Purse>(bad)) << bad;
    // The depth lies under a name that Purse doesn't have: even a value that is skipped must end
    // in an exception, not in an exhausted stack.
    EXPECT_ANY_THROW(JsonUtil::ParseJson<Purse>("{\"unknown\":" + std::string(100000, '[') + std::string(100000, ']') + "}"));
}

TEST(Json, EscapesAndBack) {
    EXPECT_EQ(JsonUtil::EscapeString("é😀a"), R"(\u00e9\ud83d\ude00a)");
    EXPECT_EQ(JsonUtil::UnescapeString(R"(\u00E9\ud83d\ude00a)"), "é😀a");
    // An escape with fewer than four hex digits stays as it was written.
    EXPECT_EQ(JsonUtil::UnescapeString(R"(\u00gz\u00e)"), R"(\u00gz\u00e)");
    EXPECT_EQ(JsonUtil::UnescapeString(R"(C:\\u00e9)"), R"(C:\\u00e9)");  // an escaped backslash, then plain letters
}

TEST_F(SaveFiles, CiphersAreFixed) {
    // Padding fills a whole block of 8 bytes even for an empty text, and base 64 turns 8 bytes
    // into 12 characters.
    EXPECT_EQ(CryptUtil::EncryptDES("", "dusk7").size(), 12u);
    // Only the first eight characters of a key count, but a shorter key is a different one.
    EXPECT_EQ(CryptUtil::EncryptDES("abc", "12345678"), CryptUtil::EncryptDES("abc", "123456789"));
    EXPECT_NE(CryptUtil::EncryptDES("abc", "12345678"), CryptUtil::EncryptDES("abc", "1234567"));
    EXPECT_EQ(CryptUtil::DecryptDES(CryptUtil::EncryptDES("漢 and more", "dusk7"), "dusk7"), "漢 and more");
    EXPECT_ANY_THROW(CryptUtil::DecryptDES("no base 64!", "dusk7"));

    // A key of blanks shows the mask itself.
    const std::string masked = CryptUtil::EncryptXor(std::string(17, ' '), " ");
    // A blank XORed with a blank is zero, so what is left at each position comes from the mask.
    const int mask[] = {0, 1, 4, 9, 16, 0, 6, 14, 24, 36, 0, 11, 24, 39, 56, 0, 1};
    for (int i = 0; i < 17; ++i) EXPECT_EQ(int(masked[i]), mask[i]) << i;
    EXPECT_EQ(CryptUtil::EncryptXor(CryptUtil::EncryptXor("twice is nothing", "key"), "key"), "twice is nothing");
    EXPECT_EQ(CryptUtil::EncryptXor("", "key"), "");

    EXPECT_EQ(CryptUtil::GetMD5("abc"), "900150983cd24fb0d6963f7d28e17f72");
    EXPECT_EQ(CryptUtil::GetSignDefault({{"b", "2"}, {"a", "1"}}, "abc"), CryptUtil::GetMD5("b=2&a=1&900150983cd24fb0d6963f7d28e17f72"));
    EXPECT_EQ(CryptUtil::GetHashCode(""), 0);
    // Each step multiplies by 31 and adds the next character: 97 * 31 + 98 = 3105. The é counts as
    // the one unit 0xe9, not as its two UTF-8 bytes, and longer texts wrap around in 32 bits.
    EXPECT_EQ(CryptUtil::GetHashCode("ab"), 97 * 31 + 98);
    EXPECT_EQ(CryptUtil::GetHashCode("é"), 0xe9);
    EXPECT_EQ(CryptUtil::GetHashCode("a long text that wraps around"), 537212143);
}

TEST_F(SaveFiles, AbsentGoodAndOlder) {
    EXPECT_FALSE(Load());
    Save(5);
    EXPECT_EQ(Load()->coins, 5);
    // A save of another age may hold a field that Purse lacks and lack fields that Purse has. It
    // still loads, and worth keeps its default 2.
    FileUtil::WriteFile(path, CryptUtil::EncryptDES(R"({"coins":7,"gone_since":1})", "dusk7"));
    EXPECT_EQ(Load()->coins, 7);
    EXPECT_EQ(Load()->worth, 2);
    EXPECT_EQ(FilesThere(), 1);
}

TEST_F(SaveFiles, CutShortAnywhereTheyAreKeptAside) {
    Save(5);
    const std::string whole = FileUtil::ReadFile(path);
    // Each beginning of the file is tried, from the empty one to the one that lacks just its last
    // byte.
    for (std::size_t length = 0; length < whole.size(); ++length) {
        ASSERT_TRUE(Files::Write(path, whole.substr(0, length)));
        ASSERT_FALSE(Load()) << length;
    }
    ASSERT_EQ(FilesThere(), 1);  // reading alone moves nothing
    // The save finds a file that it can't read and sets it aside, hence two files. The next one
    // finds a good file and simply replaces it, so the number stays.
    Save(6);
    EXPECT_EQ(Load()->coins, 6);
    EXPECT_EQ(FilesThere(), 2);
    Save(7);
    EXPECT_EQ(FilesThere(), 2);
}

TEST_F(SaveFiles, OfAnotherKeyTheyAreKeptAside) {
    JsonUtil::SaveJsonWithCrypt(Purse(), path, "other");
    EXPECT_FALSE(Load());
    Save(6);
    EXPECT_EQ(FilesThere(), 2);
}

TEST_F(SaveFiles, ReadInTheirOlderFormTheyAreReplaced) {
    Purse purse;
    purse.coins = 8;
    JsonUtil::SaveJsonWithXor(purse, path, "older");
    EXPECT_FALSE(Load());
    // This read succeeds, and so the save after it may replace the file. Without a successful
    // read, as in the test above, it would be kept aside.
    EXPECT_EQ(JsonUtil::LoadJsonWithXor<Purse>(path, "older")->coins, 8);
    Save(9);
    EXPECT_EQ(FilesThere(), 1);
}

TEST_F(SaveFiles, APowerCutLeavesTheOldOrTheNew) {
    Save(1);
    // Each pass cuts the save off one step later. Its coins are one more than what survived the
    // last pass, so the old and the new content can be told apart.
    for (int step = 1; step < 12; ++step) {
        const int before = Load()->coins;
        Files::BreakAt(step);
        try {
            // A save that is cut off may throw or not; what counts is the file that is left.
            Save(before + 1);
        } catch (const std::exception&) {}
        Files::BreakAt(0);
        const auto after = Load();
        ASSERT_TRUE(after) << step;
        EXPECT_TRUE(after->coins == before || after->coins == before + 1) << step;
    }
}

}  // namespace
