/*
 * Packs small contents written by the tests and looks at both results: the mistakes that are told,
 * and what the engine loads afterwards. The classes at the top exist only so that content can name
 * them, and their registration tells the packer which fields, children, clip events and templates
 * they need. A test writes files with Write, packs with Run and, if it wants to see the objects,
 * loads them. The mistakes are often compared as a whole list, so an additional or missing
 * sentence fails as well as a wrong one. All of it happens in a folder of the test's own.
 */
#include "pack/packer.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>
#include <nlohmann/json.hpp>
#include <thread>

#include "engine/animation/animator.h"
#include "engine/content/bundle.h"
#include "engine/content/checks.h"
#include "engine/content/translated.h"
#include "engine/core/scene.h"
#include "engine/graphics/renderers.h"
#include "engine/interface/widgets.h"
#include "engine/physics/physics.h"
#include "engine/storage/storage.h"
#include "pack/files.h"

using namespace engine;

namespace {

// A lamp that somebody has to light.
class Wick : public Behaviour {
public:
    enum Mood { calm, wild };
    Mood mood = calm;
    float height = 1;
    // Content that doesn't mention drops keeps this 2, which the test with the oil lamps relies
    // on.
    int drops = 2;
    // Content names a child here, or "." for the object itself, and gets the component of this
    // type on it.
    Ref<SpriteRenderer> flame;
    Template spark;
    // Does nothing when called. Only its name counts, for clips, buttons and delayed calls that
    // look for a method.
    void Light() {}
};
class TallWick : public Wick {
public:
    // Its length matters to the two classes below that declare with AT_LEAST how many they read.
    std::vector<int> knots;
};
class Keeper : public Behaviour {};
class Snuffer : public TallWick {};
class Splicer : public Behaviour {};  // of the wick beside it
class Chandler : public Behaviour {};

// A column that a table lacks leaves the value given here, so a file with ids alone yields a price
// of 0.
struct OilRow {
    std::string id;
    int price = 0;
};

CLASS(Wick, Behaviour) {
    FIELDS(height, mood, drops, flame, spark);
    METHODS(Light);
}
CLASS(TallWick, Wick) { FIELDS(knots); }
// Declares what the class expects around it: a child called hand, and a clip that calls Light.
// Both are looked up when packing, not when the game runs.
CLASS(Keeper, Behaviour) {
    PATHS("hand");
    CLIP_EVENTS("Light");
}
// The field is inherited, so the count is checked on the object's own component.
CLASS(Snuffer, TallWick) { AT_LEAST(knots, 2); }
// This class has no knots itself. The packer has to look for them on the other components of the
// same object.
CLASS(Splicer, Behaviour) { AT_LEAST(knots, 3); }
CLASS(Chandler, Behaviour) { TEMPLATES("tallow"); }
using WickMood = Wick::Mood;
// Gives the words that content may use for the mood, so "wild" is read and "wilt" is told as a
// mistake.
ENUM(WickMood) { VALUES(calm, wild); }
RECORD(OilRow) { FIELDS(id, price); }

// Content in a folder of its own.
class Packing : public testing::Test {
protected:
    void SetUp() override {
        // The process number keeps tests that run side by side out of each other's folders.
        folder = testing::TempDir() + "packing-" + std::to_string(getpid());
        std::filesystem::remove_all(folder);
        std::filesystem::create_directories(folder + "/content");
        std::filesystem::create_directories(folder + "/out");
        // Drawing takes many seconds: what the build has drawn will do. The packer looks whether it is up to date.
        const std::filesystem::path built = Application::PackedFolder();
        // Without the stamp nothing is copied, and the packer has to draw for itself.
        if (!std::filesystem::exists(built / "drawn.stamp")) return;
        // Only the stamp and the pictures are taken over. All else in the out folder must come
        // from the packing that is tested.
        for (const auto& file : std::filesystem::directory_iterator(built))
            if (const auto name = file.path().filename(); name == "drawn.stamp" || name.extension() == ".png")
                std::filesystem::copy_file(file, folder + "/out/" + name.string());
    }
    void TearDown() override { std::filesystem::remove_all(folder); }

    void Write(const std::string& file, const std::string& text) { WriteFile(folder + "/content/" + file, text); }
    // No folder with code is given, so only the content is checked. Tests that want code read call
    // Pack themselves.
    PackResult Run() { return Pack(folder + "/content", folder + "/out"); }
    // The order counts: the folder is set before Content opens, and the bundle is loaded after
    // that. The assertions end only this helper.
    void Load() {
        Files::SetShippedFolder(folder + "/out");
        ASSERT_TRUE(Content::Open());
        ASSERT_TRUE(Content::LoadNow("common"));
    }
    std::string folder;
};

TEST_F(Packing, EveryMistakeIsToldWithItsFileAndLine) {
    // Each line of the file is a thing of its own, with what is to be said about it.
    const std::pair<std::string, std::string> cases[] = {
        {"a: { Wik: {} }", "There is no class \"Wik\". Did you mean \"Wick\"?"},
        {"b: { Wick: { heigt: 2 } }", "Wick has no field \"heigt\". Did you mean \"height\"?"},
        {"c: { Wick: { mood: wilt } }", "Wick's \"mood\""},
        {"d: { Wick: { drops: many } }", "Wick's \"drops\" wants a whole number"},
        {"e: { sprite: char_0_ide }", "There is no picture \"char_0_ide\". Did you mean \"char_0_idle\"?"},
        {"f: { like: bb }", "There is no template \"bb\"."},
        {"g: { like: g }", "\"g\" is like itself"},
        {"h: { Wick: { flame: img/fire } }", "names the child \"img/fire\", which isn't there"},
        {"i: { Wick: { spark: $sparkle } }", "names the template \"sparkle\", which isn't there"},
        {"j: { Wick: { flame: img }, img: {} }", "names \"img\", which hasn't the component that is wanted"},
        {"k: { Keeper: {}, hand: {} }", "Keeper waits for Light, which no clip of its animator calls"},
        {"l: { Keeper: {}, Wick: {}, Animator: lit }", "Keeper looks for the child \"hand\", which isn't there"},
        {"m: { Animator: lit }", "The clip \"light\" calls Light, which nothing on this object has"},
        {"n: { layer: Walls }", "There is no layer \"Walls\""},
        {"o: { go: \"button bottom | \\\"Go\\\" > Light\" }", "Nothing above has a method \"Light\""},
        {"p: { go: \"button bottom | \\\"Go\\\" > Wick.Ligt\" }", "Wick has no method \"Ligt\". Did you mean \"Light\"?"},
        {"q: { go: \"buton bottom\" }", "\"buton\" is no kind"},
        {"r: { go: \"button bottom | ui/go\" }", "There is no term \"ui/go\""},
        {"s: { position: here }", "\"position\" wants a place"},
        {"t: { SoundSource: boing }", "There is no sound \"boing\""},
        {"v: { Snuffer: { knots: [1] } }", "Snuffer reads 2 of \"knots\", and there are 1"},
        {"w: { Splicer: {}, TallWick: { knots: [1, 2] } }", "Splicer reads 3 of \"knots\", and there are 2"},
        {"x: { Splicer: {}, Wick: {} }", "Splicer reads \"knots\", which nothing on its object has"},
        {"z: { Chandler: {} }", "Chandler asks for the template \"tallow\", which isn't there"},
        {"u: {}", "There is another \"u\" in templates/twice.yaml:3."},
    };
    std::string file;
    // One case for each line, so a case's place in the list is the line where its mistake must be
    // told.
    for (const auto& [line, sentence] : cases) file += line + '\n';
    // The clip and the controller that some cases use come last, where they don't shift the lines
    // of the cases.
    Write("templates/wrong.yaml", file + "clips: { light: 0.2s 0.1 Light }\ncontrollers: { lit: { states: { on: light } } }\n");
    Write("templates/twice.yaml", "# the other one\n\nu: {}\n");
    Write("templates/no_yaml.yaml", "a:\n  b: [1, 2\n");
    // The first row is in order. The second has a word for a number, and the third has a cell more
    // than the heading.
    Write("tables/oil.csv", "id,price\nwhale,3\nolive,much\nrape,1,2\n");
    AddTableCheck<OilRow>("oil");

    const auto mistakes = Run().mistakes;
    const auto told = [&](const std::string& where, const std::string& sentence) {
        return std::any_of(mistakes.begin(), mistakes.end(),
                           [&](const std::string& m) { return m.starts_with(where + ": ") && m.find(sentence) != m.npos; });
    };
    for (int line = 1; const auto& [text, sentence] : cases)
        EXPECT_TRUE(told("templates/wrong.yaml:" + std::to_string(line++), sentence)) << text;
    EXPECT_TRUE(told("templates/no_yaml.yaml:3", "YAML"));
    EXPECT_TRUE(told("tables/oil.csv:3", "price wants a whole number"));
    EXPECT_TRUE(told("tables/oil.csv:4", "This row has 3 cells"));
    // 25 cases and the three from the other files. A mistake must not draw a second complaint
    // after it, or the number is too high.
    EXPECT_EQ(mistakes.size(), std::size(cases) + 3) << testing::PrintToString(mistakes);
    // The check for the oil table is registered for the whole process and would also be applied to
    // the oil tables of later tests.
    ContentChecks().clear();
}

TEST_F(Packing, NamesThatCodeAsksForAndTextsInOneLanguageOnlyAreMissed) {
    // An abstract template can only be built upon, so code that asks for "form" is told that there
    // is none.
    Write("templates/things.yaml", "lamp: {}\ncoin_0: {}\nform: { abstract: true }\n");
    // The first term lacks only its fa text, which is allowed. The second lacks zh and has to be
    // told.
    Write("texts.csv", "term,en,zh,fa\nshop/Hello,Hello,你好,\nshop/bye,Bye,,\n");
    Write("sounds/effects.txt", "[drops] most 2\ndrip sine fall .05\n");
    WriteFile(folder + "/game/words.h", R"(inline constexpr const char* WICK = "wick";)");
    // Say hands its second parameter on as a term. The packer has to follow this, so that texts
    // given to Words::Say are checked and those given to Other::Say aren't.
    WriteFile(folder + "/game/words.cpp",
              R"(std::string Words::Say(int times, const std::string& term) { return Content::Text(term, "en"); })");
    // Each line of a function, with what is to be said about it.
    const std::pair<std::string, std::string> cases[] = {
        {R"(Content::FindTemplate("lamp"), Sound::Named("drip"), Sprite::Named("char_0_idle"), Words::Say(1, "Shop/hello");)", ""},
        {R"(ResourcesUtil::Load<Lamp>("lump");)", R"(There is no template "lump". Did you mean "lamp"?)"},
        {R"(Content::FindTemplate("form");)", R"(There is no template "form".)"},
        {R"(Sound::Named(kind == "wet" ? "drip" : "drop");)", R"(There is no sound "drop". Did you mean "drip"?)"},
        {R"(for (const char* name : {"char_0_idle", "no_such_drawing"}) Sprite::Frames(name);)",
         R"(There is no picture "no_such_drawing".)"},
        {R"(Words::Say(Count("a", 2), "thanks");)", R"(There is no term "thanks".)"},
        {R"(const auto greet = [&](const char* how) { Words::Say(1, how); }; greet("welcome");)", R"(There is no term "welcome".)"},
        {R"(Content::FindTemplate("coin_" + number), Content::FindTemplate("gem_" + number);)", R"(No template begins with "gem_".)"},
        {R"(Other::Say(1, "nothing"), Words::Say(1, "Words themselves"); // Sound::Named("old"))", ""},
        {R"(Content::FindTemplate(Names::WICK);)", ""},
        {R"(CallLater("Light", 1), CallEvery(wet ? "Light" : "Ligt", 1, 1);)", R"(Wick has no method "Ligt". Did you mean "Light"?)"},
        {R"(keeper->CallLater("Light", 1), keeper->CancelCalls("Snuff");)", R"(Nothing has a method "Snuff".)"},
        {R"(const auto soon = [&](const char* what) { CallLater(what, .1f); }; soon("Burn");)", R"(Wick has no method "Burn".)"},
    };
    std::string code = "void Wick::Open() {\n";
    std::vector<std::string> expected = {R"(texts.csv:3: The term "shop/bye" has no text in "zh".)"};
    for (int line = 2; const auto& [text, sentence] : cases) {
        code += text + '\n';
        // An empty sentence marks code that must pass, such as a term written in other capitals, a
        // text that is no term or a name within a comment.
        if (!sentence.empty()) expected.push_back("game/shop.cpp:" + std::to_string(line) + ": " + sentence);
        ++line;
    }
    // The name is wrong where the constant is defined, so it is told there and not at its use in
    // shop.cpp.
    expected.push_back(R"(game/words.h:1: There is no template "wick".)");
    WriteFile(folder + "/game/shop.cpp", code + "}\n");
    // Compared as a list, so the order counts too: first the texts, then the code file by file.
    EXPECT_EQ(Pack(folder + "/content", folder + "/out", {folder + "/game"}).mistakes, expected);
}

TEST_F(Packing, TablesAndSoundsMayLieInSeveralFiles) {
    Write("tables/oil.csv", "id,price\nwhale,3\n");
    // This whale comes after the one in oil.csv and is the one complained of. Its price of 9 must
    // not appear below.
    Write("tables/oil/seeds.csv", "id,price\nrape,1\nwhale,9\n");
    // Has no column for the price, so olive gets the 0 of OilRow.
    Write("tables/oil/fruit.csv", "id\nolive\n");
    Write("sounds/effects.txt", "[drops] most 2\ndrip sine fall .05\n");
    // Opens the same group again without saying how many may sound at once. The 2 from the first
    // file must hold for drop as well.
    Write("sounds/effects/more.txt", "[drops]\ndrop like drip pitch .5\n");
    EXPECT_EQ(Run().mistakes, std::vector<std::string>{"tables/oil/seeds.csv:3: There is another row \"whale\" in tables/oil.csv:2."});
    Content::LoadNow("common");
    std::string rows;
    for (const OilRow& row : ReadTable<OilRow>("oil")) rows += row.id + std::to_string(row.price) + ' ';
    // The table's own file comes first, then those in its folder by name: fruit before seeds.
    EXPECT_EQ(rows, "whale3 olive0 rape1 ");
    EXPECT_EQ(Data::parse(ReadFile(Files::Shipped("sounds/index.json")))["effects"][1]["most"], 2);

    Write("sounds/effects/twice.txt", "drop sine\n");
    // Only the first is looked at, since the second whale is still there and is told again.
    EXPECT_EQ(Run().mistakes.front(), "sounds/effects/twice.txt:1: There is already a \"drop\" in sounds/effects/more.txt:2.");
}

TEST_F(Packing, ACollidersFurtherWordsStayWithItInBracesToo) {
    // Within braces YAML splits at the commas, so trigger and offset would become entries of their
    // own. They have to find their way back to the collider, while tag remains the object's.
    Write("templates/things.yaml", "post: { BoxCollider: 1 x 0.5, trigger, offset 0 0.25, tag: Wall }\n");
    EXPECT_EQ(Run().mistakes, std::vector<std::string>());
    Content::LoadNow("common");
    const Template post = Content::FindTemplate("post");
    EXPECT_TRUE(post->Get<BoxCollider>()->trigger);
    EXPECT_EQ(post->Get<BoxCollider>()->offset, Vec2(0, .25f));
    // Words that were left over would have become children.
    EXPECT_EQ(post->ChildCount(), 0);
}

TEST_F(Packing, ThingsAreLikeOthersAndSayOnlyWhatDiffers) {
    // Each template shows a rule of its own: fields and children added to another's, parts taken
    // away with none, several models in a row, and one template for each row of a table.
    Write("templates/things.yaml", R"(
clips: { light: 0.2s 0.1 Light }
controllers: { lit: { states: { on: light } } }
lamp:
  sort: Character 2
  Wick: 3, mood wild
  BoxCollider: 1 x 0.5, trigger, offset 0 0.25
  head: { sprite: lamp, Wick: { flame: ., spark: $lamp } }
tall_lamp:
  like: lamp
  TallWick: { knots: [1, 2] }
  BoxCollider: { size: [2, 1] }
  head: { sprite: none_of_it, /name: {} }
  foot: {}
bare_lamp: { like: tall_lamp, Wick: { height: 5 }, BoxCollider: none, foot: none, head: { sprite: coin } }
dark: { abstract: true, head: { Wick: none }, foot: none }
dark_lamp: { like: [tall_lamp, dark] }
oil_<id>: { each: oil, like: lamp, Wick: { drops: <drops> }, <more>: {} }
pin_<id>: { each: pins, peers: size, TallWick: { knots: <peers> } }
window: { is: window 300x200, name: text top 4,-12 | oil/name, list: { is: scroll left, row: slot } }
)");
    // The empty cells matter: olive keeps the drops of the lamp and gets no further component. The
    // headings with a language make a term of each row, oil/whale and oil/olive, and doubled
    // quotes stand for one.
    Write("tables/oil.csv",
          "id,drops,more,oil/<id>:en,oil/<id>:zh\nwhale,7,CircleCollider,\"Whale, \"\"fine\"\"\",鲸油\nolive,,,Olive,橄榄油\n");
    // Rows 1, 2 and 4 share a size. Row 2 is marked as alone, so the others don't count it among
    // their peers.
    Write("tables/pins.csv", "id,size,alone\n1,long,\n2,long,true\n3,short,\n4,long,\n");
    Write("texts.csv", "term,en,zh\nOil/Name,Oil,油\n");
    // A picture that is missing is told, yet the content is packed all the same and can be loaded
    // below.
    EXPECT_EQ(Run().mistakes.size(), 1u);  // the picture that isn't there
    Load();

    const Template tall = Content::FindTemplate("tall_lamp"), bare = Content::FindTemplate("bare_lamp");
    ASSERT_TRUE(tall && bare);
    // TallWick takes the place of the Wick it inherits from the lamp and keeps its values. Two
    // components here would mean that it was put beside it.
    ASSERT_EQ(tall->GetAll<Wick>().size(), 1u);
    EXPECT_EQ(tall->Get<TallWick>()->height, 3);
    EXPECT_EQ(tall->Get<TallWick>()->mood, Wick::wild);
    EXPECT_EQ(tall->Get<TallWick>()->knots, (std::vector{1, 2}));
    // Only the size was given anew, the offset and the trigger still come from the lamp.
    EXPECT_EQ(tall->Get<BoxCollider>()->size, Vec2(2, 1));
    EXPECT_EQ(tall->Get<BoxCollider>()->offset, Vec2(0, .25f));
    EXPECT_TRUE(tall->Get<BoxCollider>()->trigger);
    EXPECT_EQ(tall->Get<SpriteRenderer>()->order, 2);
    EXPECT_TRUE(tall->Find("head/name"));
    // The reference must point to the renderer of this head and not to that of the lamp it was
    // copied from.
    EXPECT_EQ(tall->Find("head")->Get<Wick>()->flame, tall->Find("head")->Get<SpriteRenderer>());
    // A template may name itself: lamp's own head refers to lamp.
    EXPECT_EQ(tall->Find("head")->Get<Wick>()->spark, Content::FindTemplate("lamp"));
    // The entry says Wick but changes the TallWick that is there, since that is one.
    EXPECT_EQ(bare->Get<TallWick>()->height, 5);
    EXPECT_FALSE(bare->Get<BoxCollider>() || bare->Find("foot"));
    EXPECT_EQ(bare->Find("head")->Get<SpriteRenderer>()->sprite.Name(), "coin");
    // The models are applied in order, so what dark takes away is missing although tall_lamp
    // brought it.
    const Template dark = Content::FindTemplate("dark_lamp");
    EXPECT_FALSE(dark->Find("head")->Get<Wick>() || dark->Find("foot"));

    const Template whale = Content::FindTemplate("oil_whale"), olive = Content::FindTemplate("oil_olive");
    EXPECT_EQ(whale->Get<Wick>()->drops, 7);
    EXPECT_TRUE(whale->Get<CircleCollider>());
    EXPECT_EQ(olive->Get<Wick>()->drops, 2);
    EXPECT_FALSE(olive->Get<CircleCollider>());
    // Terms are found whatever their capitals, in the question as well as in the table.
    EXPECT_EQ(Content::Text("OIL/whale", "en"), "Whale, \"fine\"");
    EXPECT_EQ(Content::Text("oil/name", "zh"), "油");
    // A language without texts gives an empty answer, not that of another language.
    EXPECT_EQ(Content::Text("oil/name", "fr"), "");
    // The table has columns that OilRow doesn't know and lacks its price. Neither may keep the
    // rows from being read.
    const auto rows = ReadTable<OilRow>("oil");
    ASSERT_EQ(rows.size(), 2u);
    EXPECT_EQ(rows[1].id, "olive");

    // A row isn't its own peer, and the one marked as alone is left out: of 1, 2 and 4 only 4
    // remains.
    EXPECT_EQ(Content::FindTemplate("pin_1")->Get<TallWick>()->knots, std::vector{4});
    // Being alone works in one direction only, so row 2 still sees the others.
    EXPECT_EQ(Content::FindTemplate("pin_2")->Get<TallWick>()->knots, (std::vector{1, 4}));

    const Template window = Content::FindTemplate("window");
    EXPECT_EQ(window->Find("name")->Get<Translated>()->term, "oil/name");
    EXPECT_EQ(window->Find("name")->Get<Place>()->at, Vec2(4, -12));
    // A scroll list brings its view and content along, and the row has to land inside them and not
    // directly under the list.
    EXPECT_TRUE(window->Find("list/view/content/row"));
}

TEST_F(Packing, RoomsAreLaidOutInLetters) {
    // The letters are the same for all rooms: a dot is listed in a child called free, o becomes a
    // pot, X gets a Wick and a blank stays empty. The height in angle brackets is filled in from
    // the room, 3 for one of three rows.
    Write(
        "rooms/legend.yaml",
        "room: { Wick: { height: <height> } }\narea: 9\ncells: { .: { in: free }, o: { like: pot }, X: { Wick: { drops: 9 } }, \" \": none }\n");
    Write("templates/pot.yaml", "pot: { sprite: pot }\n");
    // What stands above the dashes belongs to the room itself, what follows is its plan.
    Write("rooms/r1_7.txt", "Wick: { drops: 5 }\n---\nX.o\n ..\n...\n");
    Write("rooms/r1_8.txt", "..\n.?\n");
    Write("rooms/r1_9.txt", "Wick: { drops: 5 }\n---\n..\n...\n...\n");
    // The room it names has a mistake of its own but is still known, so this reference adds no
    // complaint.
    Write("templates/level.yaml", "bundle: level\nlevel: { Wick: { spark: $r1_9 } }\n");  // and has nothing to complain of
    EXPECT_EQ(Run().mistakes, (std::vector<std::string>{"rooms/r1_8.txt:2: rooms/legend.yaml doesn't know \"?\".",
                                                        "rooms/r1_9.txt:3: This line has 2 cells, and the room's others 3."}));
    Load();
    // Rooms aren't in the common bundle. Each is loaded by its own name when it is needed.
    EXPECT_FALSE(Content::HasTemplate("r1_7"));
    const auto load = Content::Load("room/r1_7");
    // The load is finished during a frame, so one has to pass before it is asked for its result.
    World::Frame(.01);
    ASSERT_TRUE(load->Good());
    const Template room = Content::FindTemplate("r1_7");
    EXPECT_EQ(room->Get<Wick>()->drops, 5);
    EXPECT_EQ(room->Get<Wick>()->height, 3);
    // One dot in the first row, two in the second and three in the third.
    EXPECT_EQ(room->Find("free")->ChildCount(), 6);
    // A plan of 3 by 3 lies in the middle of the area of 9, so it starts at (9 - 3) / 2 = 3. Its
    // columns are 3 to 5, and its rows go down from 5 to 3, which puts the second cell of the top
    // row at 4, 5.
    EXPECT_EQ(room->Find("free")->Child(0)->LocalPosition(), Vec2(4, 5));
    EXPECT_EQ(room->Find("pot")->LocalPosition(), Vec2(5, 5));
    EXPECT_TRUE(room->Find("pot")->Get<SpriteRenderer>());
    EXPECT_EQ(room->Find("X")->LocalPosition(), Vec2(3, 5));
}

TEST_F(Packing, TheRulesChangeWithCodeAndContentAndWithNothingElse) {
    // A complete small game. Each call below changes one or two of its parts and leaves the others
    // as they are here.
    struct Game {
        std::string code = "#define LAMP 'a'\nint drops = 2;\n", price = "3", room = "..\n", text = "Oil", channel = "common";
    };
    Write("rooms/legend.yaml", "room: {}\narea: 9\ncells: { .: { in: free }, \" \": none }\n");
    // Writes all the files anew, packs and loads them before it asks for the rules, since those
    // are read from the packed content.
    const auto rules = [&](const Game& game) {
        WriteFile(folder + "/game/oil.cpp", game.code);
        Write("tables/oil.csv", "id,price,whale_<id>:en,whale_<id>:zh\nwhale," + game.price + "," + game.text + ",油\n");
        Write("rooms/r1_1.txt", game.room);
        Write("settings.json", "{\"channel\": \"" + game.channel + "\"}");
        EXPECT_EQ(Pack(folder + "/content", folder + "/out", {folder + "/game"}).mistakes, std::vector<std::string>());
        Load();
        return PackedRules();
    };
    const std::string first = rules({});
    // Comments, blanks and line breaks differ, but the code says the same.
    EXPECT_EQ(rules({.code = "/* Of a lamp. */\n#define  LAMP 'a'  // its letter\nint drops\n  =2;"}), first);
    // Neither a text nor the channel in the settings may change the rules.
    EXPECT_EQ(rules({.text = "Lamp oil", .channel = "bazaar"}), first);
    // A letter in a macro, a number in the code, a price and a cell of a room each have to change
    // them.
    EXPECT_NE(rules({.code = "#define LAMP 'b'\nint drops = 2;\n"}), first);
    EXPECT_NE(rules({.code = "#define LAMP 'a'\nint drops = 3;\n"}), first);
    EXPECT_NE(rules({.price = "4"}), first);
    // The blank is a cell without floor where there was a free one.
    EXPECT_NE(rules({.room = ". \n"}), first);
}

TEST_F(Packing, OnlyWhatChangedIsMadeAnew) {
    Write("sounds/effects.txt", "[all] level -28 most 4\ntick sine a5 fall .05\ntock sine a4 fall .05\n");
    Write("templates/things.yaml", "a: { sprite: coin }\n");
    EXPECT_TRUE(Run().changed);
    // Nothing was written in between, so the second packing must find nothing to do.
    EXPECT_FALSE(Run().changed);

    const auto made = [&](const std::string& file) { return std::filesystem::last_write_time(folder + "/out/" + file); };
    const auto tick = made("sounds/tick.wav"), tock = made("sounds/tock.wav"), atlas = made("common-0.png");
    // Lets the clock move on, so that a file written again surely has another time than before.
    std::this_thread::sleep_for(std::chrono::milliseconds(20));
    // Only the pitch of tock changes. The template that is added uses no new picture, so the atlas
    // can stay too.
    Write("sounds/effects.txt", "[all] level -28 most 4\ntick sine a5 fall .05\ntock sine a3 fall .05\n");
    Write("templates/things.yaml", "a: { sprite: coin }\nb: {}\n");
    EXPECT_TRUE(Run().changed);
    EXPECT_EQ(made("sounds/tick.wav"), tick);
    EXPECT_NE(made("sounds/tock.wav"), tock);
    EXPECT_EQ(made("common-0.png"), atlas);
    // The new template must be there although the pictures weren't packed again.
    Load();
    EXPECT_TRUE(Content::HasTemplate("b"));
}

}  // namespace
