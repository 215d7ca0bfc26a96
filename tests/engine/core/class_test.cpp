/*
 * Checks how C++ types that have been described with CLASS, RECORD and ENUM can be used by name:
 * asked about their bases and members, sent messages, and turned into JSON and back. The actor
 * classes below test inheritance and messages, while Shelf, with Prize and Trophy inside it,
 * carries one sort of field after another through ToData and FromData. Wrong data must be refused
 * with a text that leads to the field at fault. The last test pins down the random numbers, whose
 * saved state can be put back to repeat them.
 */
#include "engine/core/class.h"

#include <nlohmann/json.hpp>

#include "actors.h"
#include "engine/core/random.h"

namespace engine {

namespace {

enum class Kind { none, gun, sword };
// The virtual destructor makes this polymorphic, so a Trophy held as a Prize can be recognised
// again by a dynamic cast.
struct Prize {
    virtual ~Prize() = default;
    int worth = 1;
};
struct Trophy : Prize {
    std::string words;
};
// Has no description, so that ClassOf has a type to refuse.
struct Stranger {
    int x = 0;
};
struct Shelf {
    std::int8_t small = 0;
    std::uint64_t great = 0;
    float share = .1f;
    double exact = .1;
    bool open = false;
    Kind kind = Kind::none;
    std::string text;
    Vec2 place;
    Colour colour;
    std::vector<Kind> kinds;
    std::array<int, 3> three{1, 2, 3};
    std::map<int, Vec2> by_number;
    OrderedMap<Kind, std::string> by_kind;
    std::optional<int> perhaps;
    std::shared_ptr<Prize> prize;
    std::vector<Shelf> shelves;
};

// Those that derive from others come first: the order doesn't matter.
class Parent : public Behaviour {
public:
    // Tells which Shout ran: 1 for Parent, 2 for Child, 3 for Grandchild. Take overwrites it with
    // the length of its list.
    int called = 0;
    std::string last;
    virtual void Shout() { called = 1; }
    void Say(std::string text) { last = text; }
    void Take(const std::vector<int>& list) { called = int(list.size()); }
};
class Child : public Parent {
public:
    int own = 5;
    void Shout() override { called = 2; }
};
class Grandchild : public Child {
public:
    void Shout() override { called = 3; }
};
CLASS(Grandchild, Child) {}
CLASS(Child, Parent) { FIELDS(own); }
CLASS(Parent, Behaviour) {
    FIELDS(called);
    METHODS(Shout, Say, Take);
}

CLASS(Trophy, Prize) { FIELDS(words); }
RECORD(Prize) { FIELDS(worth); }
RECORD(Shelf) {
    FIELDS(small, great, share, exact, open, kind, text, place, colour, kinds, three, by_number, by_kind, perhaps, prize);
    // In data this field is called "inner", which is also the name that error texts show.
    FIELD(shelves, "inner");
}
ENUM(Kind) { VALUES(none, gun, sword); }

using ClassTest = CoreTest;

TEST_F(ClassTest, BasesMayBeDescribedLater) {
    const ClassInfo& info = ClassOf<Grandchild>();
    EXPECT_TRUE(info.Is(ClassOf<Parent>()) && info.Is(ClassOf<Component>()) && !ClassOf<Parent>().Is(info));
    EXPECT_TRUE(info.HasField("own") && info.HasField("called") && info.HasMethod("Shout") && !info.HasMethod("Whisper"));
    // A class counts as derived from itself, and the order of the descriptions above doesn't show
    // in the list.
    EXPECT_EQ(ClassInfo::DerivedFrom(ClassOf<Parent>()), (std::vector<const ClassInfo*>{&ClassOf<Child>(), &info, &ClassOf<Parent>()}));
    EXPECT_THROW(ClassOf<Stranger>(), std::runtime_error);
    EXPECT_EQ(info.hooks, hook_behaviour);
    EXPECT_EQ(NameOf(Kind::sword), "sword");
    EXPECT_EQ(ValueOf<Kind>("gun"), Kind::gun);
    EXPECT_FALSE(ValueOf<Kind>("bow"));
}

TEST_F(ClassTest, MessagesCallTheMostDerivedMethod) {
    const Ref<Object> o = Object::Make("o");
    const Ref<Grandchild> g = o->Add<Grandchild>();
    const Ref<Parent> p = o->Add<Parent>();
    o->Add<Teller>();
    o->Send("Shout");
    EXPECT_TRUE(g->called == 3 && p->called == 1);
    o->Send("Say", "hello");
    EXPECT_EQ(g->last, "hello");
    o->Send("Say", 12);
    EXPECT_EQ(p->last, "12");
    o->Send("Take", {1, 2});
    EXPECT_EQ(p->called, 2);
    o->Send("Take", "no list");
    // One error each from g and p, whose Take can't make a list of a text. Reading the count
    // starts it anew, hence the 0 below.
    EXPECT_EQ(NewErrors(), 2);
    o->Send("Nothing");
    EXPECT_EQ(NewErrors(), 0);
}

TEST_F(ClassTest, RecordsSurviveTheWayThroughData) {
    Shelf shelf;
    shelf.small = -7;
    // All 64 bits are set: a detour through a double or a signed number would change it.
    shelf.great = ~0ull;
    shelf.share = .3f;
    shelf.open = true;
    shelf.kind = Kind::sword;
    shelf.text = "中文 \"x\"";
    shelf.place = {1.5f, -.1f};
    shelf.colour = {.1f, .2f, .3f, .4f};
    shelf.kinds = {Kind::gun, Kind::none};
    shelf.by_number[-3] = {1, 2};
    // Sword goes in before gun although its value is greater, so a map sorted by key would give
    // itself away.
    shelf.by_kind[Kind::sword] = "s";
    shelf.by_kind[Kind::gun] = "g";
    shelf.perhaps = 4;
    auto trophy = std::make_shared<Trophy>();
    trophy->words = "first";
    trophy->worth = 9;
    shelf.prize = trophy;
    shelf.shelves.resize(2);
    shelf.shelves[1].text = "inner";

    const std::string text = ToData(shelf).dump();
    const Shelf back = FromData<Shelf>(Data::parse(text));
    EXPECT_EQ(ToData(back).dump(), text);
    EXPECT_EQ(back.great, ~0ull);
    EXPECT_EQ(back.share, .3f);
    // Widened to a double, .3f would be written as 0.30000001192092896.
    EXPECT_NE(text.find("\"share\":0.3,"), std::string::npos) << text;
    EXPECT_EQ(back.by_kind.begin()->first, Kind::sword);  // in their order
    ASSERT_TRUE(std::dynamic_pointer_cast<Trophy>(back.prize));
    EXPECT_EQ(std::static_pointer_cast<Trophy>(back.prize)->words, "first");
    EXPECT_EQ(back.prize->worth, 9);
    EXPECT_EQ(back.shelves[1].text, "inner");
}

TEST_F(ClassTest, WrongDataIsRefusedWithAReason) {
    const auto reason = [](const char* text) -> std::string {
        try {
            FromData<Shelf>(Data::parse(text));
            return "";
        } catch (const std::exception& error) { return error.what(); }
    };
    // All of this is taken: 127 is the greatest std::int8_t, a number may come as text, and an
    // unknown name is passed over.
    EXPECT_EQ(reason(R"({"small": 127, "share": "2.5", "unheard": 3, "kind": "gun", "colour": "ffcc00", "place": "3 x 2"})"), "");
    EXPECT_EQ(reason(R"({"small": 128})"), "small is too great: 128");
    EXPECT_EQ(reason(R"({"great": -1})"), "great is too small: -1");
    EXPECT_EQ(reason(R"({"kind": "bow"})"), "kind Kind has no \"bow\"");
    EXPECT_EQ(reason(R"({"by_kind": {"gun": "g", "bow": "b"}})"), "by_kind Kind has no \"bow\"");
    EXPECT_EQ(reason(R"({"inner": [{"exact": "much"}]})"), "inner exact wants a number, not \"much\"");
    EXPECT_EQ(reason(R"({"colour": "red!!!"})"), "colour wants a colour such as \"ffcc00\", not \"red!!!\"");
    // Nothing but what the field may hold is made.
    EXPECT_EQ(reason(R"({"prize": {"$type": "Shelf"}})"), "prize \"Shelf\" is no Prize");
    EXPECT_EQ(reason(R"({"prize": {"$type": "Teller"}})"), "prize \"Teller\" is no Prize");
    std::string deep = "{}";
    for (int i = 0; i < 200; ++i) deep = "{\"inner\":[" + deep + "]}";
    EXPECT_NE(reason(deep.c_str()).find("nested too deeply"), std::string::npos);
    EXPECT_EQ(reason("{}"), "");  // and the next one is read again
}

TEST_F(ClassTest, NumbersAreTheSameOnEveryMachine) {
    Random::Seed(12345);
    const Random::State start = Random::GetState();
    std::uint64_t sum = 0;
    for (int i = 0; i < 1000; ++i) sum = sum * 31 + std::uint64_t(Random::Range(-50, 1000));
    // By way of a signed integer, as turning a negative float straight into an unsigned one is
    // undefined.
    for (int i = 0; i < 1000; ++i) sum = sum * 31 + std::uint64_t(std::int64_t(Random::InsideUnitCircle().x * 1e6f));
    EXPECT_EQ(sum, 18013690446523504123u);
    Random::SetState(start);
    bool seen[4] = {};
    for (int i = 0; i < 200; ++i) {
        const int n = Random::Range(5, 2);  // the wrong way round: without 2
        ASSERT_TRUE(n >= 3 && n <= 5);
        // n is 3 to 5, so this fills places 1 to 3 and leaves place 0 alone.
        seen[n - 2] = true;
        const int m = Random::Range(2, 5);
        ASSERT_TRUE(m >= 2 && m <= 4);
        EXPECT_LE(Random::InsideUnitCircle().Length(), 1.0001f);
    }
    EXPECT_TRUE(seen[1] && seen[2] && seen[3]);
    const Random::State before = Random::GetState();
    EXPECT_EQ(Random::Range(7, 7), 7);
    // The span of 2^32 - 1 doesn't fit an int; the draw just has to come back.
    Random::Range(INT32_MIN, INT32_MAX);
    Random::SetState(before);
    EXPECT_EQ(Random::GetState(), before);
}

}  // namespace

}  // namespace engine
