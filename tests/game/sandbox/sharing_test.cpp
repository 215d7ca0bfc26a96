// Files from strangers, the picker, and its answers.
#include <sys/stat.h>
#include <zlib.h>

#include <random>

#include "building_site.h"
#include "game/foundation/io/crypt_util.h"
#include "game/foundation/io/zip_helper.h"
#include "game/foundation/lists/game_modes.h"
#include "game/sandbox/sharing/map_folder.h"
#include "game/sandbox/sharing/share_data_util.h"

namespace {

using Sharing = BuildingSite;

std::string Packed(const std::string& json) { return ZipHelper::GZipCompressString(json); }
// The first piece is there in any case, so a count below 1 still gives one. Three times {} gives
// {},{},{}.
std::string Repeated(const std::string& piece, int times, const char* between = ",") {
    std::string all = piece;
    for (int i = 1; i < times; ++i) all += between, all += piece;
    return all;
}
std::string Holding(const std::string& records) { return Packed(R"({"objectDatas":[)" + records + "]}"); }

// A gzip stream of a gigabyte of blanks: after a full flush, each megabyte packs to the same bytes.
std::string Bomb() {
    // The first piece carries the gzip header and a megabyte, the second just another megabyte.
    // Put down 1023 times after the first, it makes 1024 megabytes out of two small pieces.
    std::string blanks(1 << 20, ' '), pieces[2];
    z_stream stream{};
    // 15 is the largest window, and the added 16 asks zlib for a gzip header instead of its own.
    deflateInit2(&stream, Z_BEST_COMPRESSION, Z_DEFLATED, 15 + 16, 8, Z_DEFAULT_STRATEGY);
    for (std::string& piece : pieces) {
        piece.resize(8192);
        stream.next_in = reinterpret_cast<Bytef*>(blanks.data()), stream.avail_in = uInt(blanks.size());
        stream.next_out = reinterpret_cast<Bytef*>(piece.data()), stream.avail_out = uInt(piece.size());
        // A full flush ends on a whole byte and forgets what went before, so the second piece can
        // be repeated without referring back. Nothing finishes the stream, so no end block or
        // checksum follows.
        deflate(&stream, Z_FULL_FLUSH);
        piece.resize(piece.size() - stream.avail_out);
    }
    deflateEnd(&stream);
    return CryptUtil::ToBase64(pieces[0] + Repeated(pieces[1], 1023, ""));
}

}  // namespace

TEST_F(Sharing, ABadFileShowsTheMessageAndChangesNothing) {
    Edit(MapOf({Thing("crate", 3, 4)}));
    Bar("save_button");
    // Both are taken after saving, so that at the end the map on the screen and the stored file
    // can be compared with them.
    const std::string store = *Files::Read(SandboxMaps::Path()), good = MapCheck::Export(EditedMap());
    std::string keys = R"("k":"")";
    for (int i = 0; i < 50'000; ++i) keys += ",\"" + std::to_string(i) + R"(":"")";
    // Each text should fail for one reason. The cut one keeps a multiple of four characters, 1003
    // becoming 500, so its Base64 is still whole and only the packed data breaks off. Things and
    // rooms are one beyond their limit.
    const std::pair<const char*, std::string> files[] = {
        {"empty", ""},
        {"no Base64", "\xff\xfe what's this? \x01"},
        {"not packed", CryptUtil::ToBase64("{}")},
        {"cut short", good.substr(0, good.size() / 8 * 4)},
        {"bomb", Bomb()},
        {"padded", Packed("{}" + std::string(MapCheck::most_bytes, ' '))},
        {"too long", std::string(MapFolder::most_bytes + 1, 'A')},
        {"brackets", Packed(std::string(100'000, '['))},
        {"brackets inside", Holding(R"({"id":38,"datas":{"room":")" + std::string(100'000, '[') + R"("}})")},
        {"keys", Holding(R"({"datas":{)" + keys + "}}")},
        {"null", Packed("null")},
        {"a list", Packed("[1]")},
        {"wrong type", Packed(R"({"objectDatas":7})")},
        {"wrong type inside", Holding(R"({"id":"crate"})")},
        {"things", Holding(Repeated("{}", MapCheck::most_objects + 1))},
        {"rooms", Holding(Repeated(R"({"id":38})", MapCheck::most_rooms + 1))}};
    const auto expect_refusal = [&](const std::string& name) {
        // Puts another message up first, or the one left by the file before would pass for this
        // file's answer.
        UICanvas::GetInstance()->ShowTempMessage("nothing yet", 1, false);
        Import(name + ".dwmap");
        EXPECT_EQ(Message(), Words("error/parsing_error")) << name;
        ASSERT_TRUE(editor && !editor->AnyWindowOpen()) << name;
        // Removes a link itself and not what it points to.
        std::filesystem::remove(SharedFile(name + ".dwmap"));
    };
    for (const auto& [name, text] : files) {
        Files::Write(SharedFile(std::string(name) + ".dwmap"), text);
        expect_refusal(name);
    }
    // The map behind the link is a good one, so the link alone can be the reason for refusing it.
    Files::Write(Files::Folder() + "/elsewhere", good);
    std::filesystem::create_symlink(Files::Folder() + "/elsewhere", SharedFile("link.dwmap"));
    expect_refusal("link");
    // Nobody writes to this pipe. An import that simply opened it for reading would wait for ever,
    // so it has to look at the kind of file first.
    ASSERT_EQ(mkfifo(SharedFile("pipe.dwmap").c_str(), 0600), 0);
    expect_refusal("pipe");

    EXPECT_EQ(MapCheck::Export(EditedMap()), good);
    EXPECT_EQ(Files::Read(SandboxMaps::Path()), store);
    EXPECT_EQ(ErrorsLogged(), errors);
}

TEST_F(Sharing, NumbersBeyondAllLimitsAreBroughtWithin) {
    // Each number is too small, too large or no number, and each name or type is one that a room
    // cannot have.
    SandboxMapData odd = MapOf({
        Thing("room", 30, 30, "room", R"({"size":{"x":0,"y":"nan"},"levelScene":"None","roomType":77,"doorDir":-1})"),
        Thing("room", 120, 120, "room",
              R"({"size":{"x":1e9,"y":-1e9},"enemyRoomInfo":{"levelIndex":9,"enemyPoint":-5,"hpFactor":0,"enemyDensity":2000000000}})"),
        Thing("area_field", 9, 9, "gravity", R"({"force":2000000000,"range":{"x":1e30,"y":-4,"z":"inf"}})"),
    });
    // The text stops after the last key, so that the list and the closing bracket can be added.
    // 1e39 is more than a float can hold.
    const std::string json = R"({"tileFloor":-3,"cameraSize":"nan","startPosition":{"x":1e39,"y":-1},"objectDatas":)";
    Edit(MapCheck::Import(Packed(json + JsonUtil::ToJson(odd.objectDatas) + "}")));

    using enum emDirection;
    // What is too small or too large goes to the nearest limit: a width of 0 becomes 5, 1e9
    // becomes 100, a level of 9 becomes 5. What is not finite falls back to a fixed value, so a
    // range of 1e30 gives 256 but inf gives 0. A doorDir of -1 has every bit set, and the four
    // sides are what remains of it.
    SandboxMapData sound = MapOf({
        Room(30, 30, {emSBRoom::None, emLevelScene::Forest, {5, 5}, Up | Down | Left | Right, {}}),
        Room(120, 120, {emSBRoom::None, emLevelScene::Forest, {100, 5}, None, {5, 0, 1, 1000}}),
        Thing("area_field", 9, 9, "gravity", R"({"force":2000,"range":{"x":256.0,"y":0.0,"z":0.0}})"),
    });
    sound.startPosition = {102, 0};
    EXPECT_EQ(JsonUtil::ToJson(AsItStands()), JsonUtil::ToJson(sound));
    EXPECT_EQ(ErrorsLogged(), errors);
}

TEST_F(Sharing, DamagedCopiesOfAGoodMapAreRefusedOrBuilt) {
    Edit(MapOf({Thing("colour_mat", 5, 6), Thing("launcher_north", 7, 8), Thing("area_field", 9, 10), Thing("point_field", 19, 10),
                Thing("figure", 11, 12), Room(50, 50, {emSBRoom::Enemy, emLevelScene::Ice, {7, 7}, emDirection::Up, {}})}));
    // Mostly characters that mean something in JSON, which do more harm than plain letters, and
    // one byte that is never valid in UTF-8.
    const std::string json = JsonUtil::ToJson(AsItStands()), letters = "0123456789-e.\"\\{}[]:, x\xff";
    const Ref<MapManagerSandbox> manager = MapManagerSandbox::Instance();
    std::mt19937 random(5);
    int built = 0, refused = 0;
    for (int copy = 0; copy < 3000; ++copy) {
        // Every fourth copy is harmed after packing, which tries the unpacking; the others are
        // harmed as JSON and then packed, so that the damage reaches the parser.
        std::string damaged = copy % 4 ? json : Packed(json);
        // One or two blows, each taking away at most one character and putting in one to three
        // equal ones. Such a copy may still be a good map, so both outcomes are allowed.
        for (int harm = 1 + random() % 2; harm > 0; --harm)
            damaged.replace(random() % damaged.size(), random() % 2, 1 + random() % 3, letters[random() % letters.size()]);
        SandboxMapData map;
        try {
            map = MapCheck::Import(copy % 4 ? Packed(damaged) : damaged);
        } catch (const std::exception&) {
            ++refused;
            continue;
        }
        // The old things must go before the new map is set and built, or they would be counted
        // with it.
        manager->Empty();
        SandboxMaps::data().SetEditingMap(map);
        manager->CreateSanboxObject();
        Application::Step();
        // Whatever stands in the editor can be handed on again, with nothing lost.
        ASSERT_EQ(MapCheck::Import(MapCheck::Export(AsItStands())).objectDatas.size(), map.objectDatas.size()) << damaged;
        ++built;
    }
    // Neither an import that refuses nearly everything nor one that takes nearly everything would
    // pass both counts.
    EXPECT_GT(built, 300);
    EXPECT_GT(refused, 300);
    EXPECT_EQ(ErrorsLogged(), errors);
}

TEST_F(Sharing, ThePickerAsksBeforeItReplacesOrDeletesAndTakesPlainNamesOnly) {
    Edit();
    const Ref<ShareDataUtil> agent = ShareDataUtil::instance;
    std::vector<std::string> answers;
    // Makes a callback that writes down who was answered and how, so that the order and the number
    // of answers can be checked at the end.
    const auto note = [&](const char* who) {
        return [&answers, who](bool success, const std::string& text) {
            answers.push_back(who + std::string(success ? " got " : " failed") + text);
        };
    };
    agent->DefaultSave("old.dwmap", "before");
    // The second request takes the place of this one before it is confirmed. Its text is never
    // written, and its callback does not appear among the answers.
    agent->SaveFileChooseFloder("old.dwmap", "lost", note("first"));
    agent->SaveFileChooseFloder("old.dwmap", "after", note("second"));
    Tap("window_file_picker/panel/btn_save");
    // A no leaves the file alone and the picker open, so the same button can be tapped again.
    Answer(false);
    EXPECT_EQ(Files::Read(SharedFile("old.dwmap")), "before");
    Tap("window_file_picker/panel/btn_save");
    Answer(true);
    EXPECT_EQ(Files::Read(SharedFile("old.dwmap")), "after");

    agent->SaveFileChooseFloder("../out.dwmap", "text", note("path"));
    Tap("window_file_picker/panel/btn_save");
    EXPECT_FALSE(Files::Exists(Files::Folder() + "/out.dwmap"));

    agent->SelectFileShow(note("cancelled"));
    // Clicked directly, with no frame run in between, to show that the answer waits for a later
    // one.
    Control("window_file_picker/panel/btn_cancel")->Get<Button>()->Click();
    EXPECT_EQ(answers.size(), 2u);  // not in the same frame
    Application::Run(.1);
    for (const char* message : {"no JSON", R"({"IsSuccess":true})", R"({"data":"x"})"}) {
        agent->SelectDataAction = note("odd");
        agent->OnSelectData(message);
        // The same message comes twice, but the callback answers once. Without IsSuccess it counts
        // as failed, even if there is data.
        agent->OnSelectData(message);
    }
    EXPECT_EQ(answers, (std::vector<std::string>{"second got old.dwmap", "path failed../out.dwmap", "cancelled failed", "odd failed",
                                                 "odd got ", "odd failedx"}));

    agent->SelectFileDelete();
    // The no comes first: the file must still be there for the second round, and so must the open
    // picker.
    for (const bool yes : {false, true}) {
        Tap("window_file_picker/panel/files/view/content/old.dwmap/file");
        Answer(yes);
        EXPECT_EQ(Files::Exists(SharedFile("old.dwmap")), !yes);
    }
}
