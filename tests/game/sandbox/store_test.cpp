// The files in which maps and settings are kept.
#include "building_site.h"
#include "engine/storage/disk.h"
#include "engine/storage/frame_journal.h"

using Store = BuildingSite;

// The second slot is edited while no map exists yet, so the save also has to write an empty first
// map with its defaults. The whole text is compared, so a changed key order or number form fails
// here.
TEST_F(Store, ASmallMapIsWrittenAsItsFormatSays) {
    EXPECT_EQ(Files::Read(SandboxMaps::Path()), R"({"maps":[]})");
    EXPECT_EQ(Files::Read(SandboxConfigData::Path()), R"({"firstEnter":true,"recentColors":[],"mapIndex":0})");

    SandboxConfigData::data().mapIndex = 1;
    SandboxMapData map = MapOf({Thing("crate", 3, 4), Thing("colour_mat", 5, 6), Thing("launcher_north", 7, 8), Thing("area_field", 9, 10),
                                Thing("figure", 11, 12, "spriteIndex", "14"),
                                Thing("room", 50, 60, "room", R"({"doorDir":9,"roomType":"Chest","unknown":1})"), Thing("crate", 20, 20)});
    // Version 7 comes out as 1, and the start loses its fraction as soon as the map is built:
    // 120.7 and 95.2 become 120 and 95.
    map.version = 7, map.tileFloor = 3, map.startPosition = {120.7f, 95.2f};
    Edit(map);
    EXPECT_EQ(MapManagerSandbox::Instance()->centerPoint, Vec2(120, 95));
    const std::vector<Ref<SandboxObject>> things = FindAllOfType<SandboxObject>();
    // A thing's place is rounded, not cut off as the start is: 254.6 is written as 255. The
    // colour's .5 is cut off again, from 127.5 to 127.
    things[0]->SetPosition({254.6f, 4});
    things[1]->Find("w2")->Get<SpriteRenderer>()->colour = {1, .5f, 0};
    // Off the map, though -.1 would round to 0: the expected text has six records for the seven
    // things, without this crate.
    things[6]->SetPosition({-.1f, 20});
    Camera::Main()->size = 20.f / 3;
    Bar("save_button");

    EXPECT_EQ(Message(), Words("sb/save_done"));
    // Values inside datas are text, so a colour, a field or a room is JSON within a JSON string.
    // Of the room's three keys doorDir 9 comes back as names and unknown is dropped; absent ones
    // are written out with defaults.
    EXPECT_EQ(Files::Read(SandboxMaps::Path()),
              R"({"maps":[{"version":1,"tileFloor":0,"startPosition":{"x":102.0,"y":102.0},"cameraSize":7.5,"objectDatas":[]},)"
              R"({"version":1,"tileFloor":3,"startPosition":{"x":120.0,"y":95.0},"cameraSize":6.666667,"objectDatas":[)"
              R"({"id":19,"datas":{"x":"255","y":"4"}},)"
              R"({"id":17,"datas":{"x":"5","y":"6","color":"{\"r\":255,\"g\":127,\"b\":0}"}},)"
              R"({"id":26,"datas":{"x":"7","y":"8","direction":"90"}},)"
              R"({"id":32,"datas":{"x":"9","y":"10","gravity":"{\"force\":200,\"range\":{\"x\":5.0,\"y\":5.0,\"z\":0.0}}"}},)"
              R"({"id":37,"datas":{"x":"11","y":"12","facing":"1","spriteIndex":"14"}},)"
              R"({"id":38,"datas":{"x":"50","y":"60","room":"{\"roomType\":\"Chest\",\"levelScene\":\"Forest\",)"
              R"(\"size\":{\"x\":15.0,\"y\":15.0},\"doorDir\":\"Up,Left\",\"enemyRoomInfo\":{\"levelIndex\":1,\"enemyPoint\":0,)"
              R"(\"hpFactor\":100,\"enemyDensity\":100,\"atkOffset\":0,\"exEnemy\":false}}"}}]}]})");
}

TEST_F(Store, DamagedFilesAreSetAsideOnceAndAnOddSlotIsTheFirst) {
    for (const std::string& file : {SandboxMaps::Path(), SandboxConfigData::Path()}) Files::Remove(file);  // and its second copy
    // This text parses but has a word where a number belongs; the next one is no JSON at all.
    Disk::Write(SandboxMaps::Path(), R"({"maps":[{"tileFloor":"green"}]})");
    Disk::Write(SandboxConfigData::Path(), "{");
    SandboxMaps::Load(), SandboxConfigData::Load();
    EXPECT_TRUE(SandboxMaps::data().currentMap().objectDatas.empty());
    // The second loading finds nothing left to complain of: four loads log two errors, one for
    // each file.
    SandboxMaps::Load(), SandboxConfigData::Load();
    EXPECT_EQ(ErrorsLogged(), errors + 2);
    const std::vector<std::string> files = Files::List(Files::Folder());
    EXPECT_EQ(std::ranges::count_if(files, [](const std::string& name) { return name.ends_with(".broken"); }), 2);

    // None of these may be cut to the nearest slot: 6 and 2000000000 end at 0 just as -1 does.
    for (const char* slot : {"-1", "6", "2000000000"}) {
        Files::Write(SandboxConfigData::Path(), std::string(R"({"mapIndex":)") + slot + "}");
        SandboxConfigData::Load();
        EXPECT_EQ(SandboxConfigData::data().mapIndex, 0) << slot;
    }
}

TEST_F(Store, ASaveThatFailsSaysSoKeepsTheMarkAndLosesNoMap) {
    Edit(MapOf({Thing("crate", 3, 4)}));
    Bar("save_button");
    const std::string before = *Files::Read(SandboxMaps::Path());
    // Places a second thing, so from here on the file has one and the edited map two.
    Attack();
    ASSERT_TRUE(EditedMap().hasChanged);

    Files::BreakAt(1);  // as on a full disk
    Bar("save_button");
    Files::BreakAt(0);
    EXPECT_EQ(Message(), Words("error/unknown_err"));
    // Were the mark cleared here, the map would pass for saved while the file still has the old
    // text.
    EXPECT_TRUE(EditedMap().hasChanged);
    EXPECT_EQ(Disk::Read(SandboxMaps::Path()), before);
    EXPECT_TRUE(FrameJournal::WriteNow()) << "it has waited for room";
    EXPECT_NE(Disk::Read(SandboxMaps::Path()), before);

    // The process ends at each step of the writing in turn.
    bool saved = false;
    // Each round breaks one step later, until the break lies behind the last step and the save
    // goes through. The bound of 20 ends the loop if none ever does.
    for (int step = 1; !saved && step < 20; ++step) {
        Files::Write(SandboxMaps::Path(), before);
        Files::BreakAt(step);
        saved = SandboxMaps::Save(true);
        Files::BreakAt(0);
        SandboxMaps::Load();
        const std::size_t kept = SandboxMaps::data().currentMap().objectDatas.size();
        // A broken save may leave the old map with 1 thing or the new one with 2, but no empty
        // one; after a save that reports success only 2 will do.
        EXPECT_TRUE(kept == 2 || (kept == 1 && !saved)) << "at step " << step;
    }
    EXPECT_TRUE(saved);
}

// sessions_test.cpp has all the ways in which a draft ends.
TEST_F(Store, WhatIsNotSavedIsKeptEachMinuteAndAtTheEndAndALaterVersionsDraftForGood) {
    Edit();
    const std::string draft = Files::Folder() + "/sandbox_drafts/0.data";
    Attack();
    Application::Run(61);
    EXPECT_TRUE(Files::Exists(draft));
    StandAt({50, 50});
    // Placed less than a minute after the first draft, so only the writing at the end can have
    // kept it.
    Attack();
    World::Quit();
    Application::Step();
    SandboxMaps::Load();  // as the next start does
    EXPECT_EQ(EditedMap().objectDatas.size(), 2u);
    EXPECT_TRUE(EditedMap().hasChanged);
    EXPECT_TRUE(SandboxMaps::data().currentMap().objectDatas.empty());

    const std::string later = R"({"map":{"objectDatas":"in another form"}})";
    Files::Write(draft, later);
    // A draft that can't be read leaves an empty, unmarked map and is moved aside with its text
    // unchanged. Unlike a damaged map file it logs no error.
    SandboxMaps::Load();
    EXPECT_TRUE(EditedMap().objectDatas.empty());
    EXPECT_FALSE(EditedMap().hasChanged);
    EXPECT_EQ(Files::Read(draft + ".broken"), later);
    EXPECT_EQ(ErrorsLogged(), errors);
}

TEST_F(Store, RecordsThatCannotBeBuiltAreSkippedAndKeptUntilTheMapIsReset) {
    // In turn: two ids outside the catalogue, no y, a fraction, a place off the map, sprite 15
    // where 14 still passes, a direction that is no number, a colour above 255, an empty field and
    // an unknown room type.
    const std::vector<SandboxObjectData> bad = {{4000, {{"x", "1"}, {"y", "1"}, {"new", "thing"}}},
                                                {-1, {}},
                                                {0, {{"x", "1"}}},
                                                {0, {{"x", "1.5"}, {"y", "1"}}},
                                                Thing("crate", 2'000'000'000, 1),
                                                Thing("figure", 1, 1, "spriteIndex", "15"),
                                                Thing("launcher_east", 1, 1, "direction", "up"),
                                                Thing("colour_mat", 1, 1, "color", R"({"r":256})"),
                                                Thing("point_field", 1, 1, "gravity", "null"),
                                                Thing("room", 1, 1, "room", R"({"roomType":"Ballroom"})")};
    SandboxMapData map = MapOf(bad);
    map.objectDatas.push_back(Thing("crate", 5, 5));
    // Numbers out of range are brought to the nearest allowed one: the size becomes 20 and the
    // start {1, 204}.
    map.tileFloor = 99, map.cameraSize = 1e6f, map.startPosition = {-50, 900};
    Edit(map);
    EXPECT_EQ(FindAllOfType<SandboxObject>().size(), 1u);
    EXPECT_EQ(hero->Position(), Vec2(1, 204));
    EXPECT_EQ(Camera::Main()->size, 20);

    Bar("save_button");
    std::vector<SandboxObjectData> expected = bad;
    // What was built is written first, and the kept records follow in their old order, so the
    // crate moves from the last place to the first.
    expected.insert(expected.begin(), Thing("crate", 5, 5));
    EXPECT_EQ(JsonUtil::ToJson(SandboxMaps::data().currentMap().objectDatas), JsonUtil::ToJson(expected));

    // Resetting drops the kept records too and takes the size from 20 back to 7.5, but leaves the
    // start at {1, 204}.
    Bar("reset_button");
    Answer(true);
    EXPECT_TRUE(EditedMap().hasChanged);
    EXPECT_EQ(JsonUtil::ToJson(AsItStands()),
              R"({"version":1,"tileFloor":0,"startPosition":{"x":1.0,"y":204.0},"cameraSize":7.5,"objectDatas":[]})");
    EXPECT_EQ(ErrorsLogged(), errors);
}
