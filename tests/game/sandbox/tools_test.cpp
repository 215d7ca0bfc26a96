// What the builder places, sets up and strikes away.
#include "game/sandbox/tools.h"

#include "building_site.h"
#include "game/foundation/language/text_util.h"
#include "game/objects/box.h"
#include "game/sandbox/editor/object_settings.h"
#include "game/sandbox/editor/room_settings.h"
#include "game/sandbox/linkers.h"

using Tools = BuildingSite;

// A name's place in this list is its id, and saved maps hold only the id: crate is 19. A new thing
// therefore goes at the end; put in between, it would turn everything behind it into something
// else.
TEST_F(Tools, IdsStayWhatPlayersFilesHold) {
    const std::vector<std::string> things = Split(
        "block_garden block_ice_house block_chandlery block_castle block_churchyard block_fair block_observatory block_mine column_garden "
        "column_ice_house column_chandlery column_castle column_churchyard column_fair column_observatory column_mine colour_block "
        "colour_mat low_wall crate powder_keg gas_keg frost_keg pot spikes launcher_east launcher_north launcher_west launcher_south "
        "fast_floor slow_floor point_field area_field health_potion energy_potion chest lamp figure room portal",
        ' ');
    for (int id = 0; const std::string& name : things) EXPECT_EQ(IdOf(name), id++);
    // The same holds for tileFloor, an index into this row of floors: 3 is chandlery_floor.
    for (int id = 0; const char* floor : {"sandbox_floor", "garden_floor", "ice_house_floor", "chandlery_floor", "floor",
                                          "churchyard_floor", "fair_floor", "observatory_floor", "mine_floor"})
        EXPECT_EQ(SandboxObjectInfo::info().id2Tile(id++)->tile.Name(), floor);
}

// Each thing is placed with its tool, some are changed through their windows, and the map then
// goes out through a file and back into a fresh profile, where it has to give the same text.
TEST_F(Tools, TheWholeCatalogueIsPlacedSetUpExportedAndRebuiltElsewhere) {
    Edit();
    int count = 0;
    const auto place = [&] {
        // Ten to a row, 9 apart, with rows 18 apart: count 13 gives {20 + 3 * 9, 20 + 1 * 18},
        // that is {47, 38}. The hero stands a little off it, so both preview and thing have to
        // snap to the cell.
        const Vec2 cell(20 + count % 10 * 9, 20 + count / 10 * 18);
        StandAt(cell + Vec2{.3f, -.3f});
        const Vec2 promised = hero->hand->front_weapon->Get<GunBox>()->boxPreview->Position();
        Attack();
        Attack();  // nothing piles up
        const std::vector<Ref<SandboxObject>> things = FindAllOfType<SandboxObject>();
        // Two blows may add only one thing. A failure here leaves just the lambda, and the test
        // goes on with the next tool.
        ASSERT_EQ(int(things.size()), ++count) << hero->GetHoldingWeaponName();
        EXPECT_EQ(things.back()->Position(), cell);
        EXPECT_LT(Distance(promised, cell), .01f);
    };
    for (const char* set : {"blocks", "columns", "crates", "traps", "fields"}) {
        Take(std::string("weapon_box_") + set);
        // Special turns the box to its next thing, so as many rounds as it has entries place each
        // of them once.
        for (std::size_t i = hero->hand->front_weapon->bulletsInfo.size(); i > 0; --i) place(), Special();
    }
    for (const char* tool : {"weapon_box_colour", "weapon_box_mat"})
        editor->OnClick_ColorStaff(ResourcesUtil::Load(tool), Colour::Hex(0x7f01fe)), place();
    Take("weapon_box_figure");
    // There are 15 figures, so 19 presses go once round and end at 4, the spriteIndex expected
    // below.
    for (int press = 0; press < 15 + 4; ++press) Special();
    place();
    Take("weapon_box_room");
    place();

    Take("weapon_magic_staff");
    StandAt(FindOfType<SBRoomX>()->Position() + Vec2{0, 2});
    Attack();
    FindOfType<UIWindowSettingSBRoom>()->ipHeight->Set("8");
    Tap("setting_panel_room/panel/general_panel/btn_confirm");
    // Each number becomes 4, and then the angle, where the field has one, 400, which is kept as
    // 400 - 360 = 40. The other way round the loop would overwrite the angle with 4.
    for (const Ref<SerializeLinkerGravity>& field : FindAllOfType<SerializeLinkerGravity>()) {
        StandAt(field->Position());
        Attack();
        for (const Ref<InputField>& number : Control("setting_panel_general")->GetAllInChildren<InputField>()) number->Set("4");
        if (const Ref<Object> angle = Control("setting_panel_general/panel/content/angle")) angle->GetInChildren<InputField>()->Set("400");
        // Cleared for each field, so that the mark afterwards can only come from confirming.
        EditedMap().hasChanged = false;
        Tap("setting_panel_general/panel/btn_confirm");
        EXPECT_TRUE(EditedMap().hasChanged);
    }
    Take("weapon_box_start");
    StandAt({150, 150});
    Attack();

    const SandboxMapData built = AsItStands();
    // A kind that no tool places is missing here, and the sizes differ.
    std::map<int, SandboxObjectData::Datas> by_id;
    for (const SandboxObjectData& record : built.objectDatas) by_id[record.id] = record.datas;
    EXPECT_EQ(by_id.size(), SandboxObjectInfo::info().objectInfos.size());
    EXPECT_EQ(by_id[IdOf("colour_block")]["color"], R"({"r":127,"g":1,"b":254})");
    EXPECT_EQ(by_id[IdOf("figure")]["spriteIndex"], "4");
    EXPECT_EQ(by_id[IdOf("point_field")]["gravity"], R"({"force":4,"range":{"x":0.0,"y":0.0,"z":4.0}})");
    EXPECT_EQ(by_id[IdOf("area_field")]["gravity"], R"({"force":4,"range":{"x":4.0,"y":4.0,"z":40.0}})");
    EXPECT_NE(by_id[IdOf("room")]["room"].find(R"("size":{"x":15.0,"y":8.0})"), std::string::npos);

    Bar("export_button");
    Answer(true);
    Tap("window_file_picker/panel/btn_save");
    const std::string file = Files::Read(SharedFile("map_0.dwmap")).value();
    // Exporting has also saved the map into its slot.
    EXPECT_EQ(JsonUtil::ToJson(SandboxMaps::data().currentMap()), JsonUtil::ToJson(built));

    // Called by hand for a fresh profile in the middle of the test; the file's text and the built
    // map live on as locals.
    TearDown();
    SetUp();
    Edit();
    Files::Write(SharedFile("from a friend.dwmap"), file + "\n");
    Import("from a friend.dwmap");
    Arrive();
    EXPECT_EQ(JsonUtil::ToJson(AsItStands()), JsonUtil::ToJson(built));
    EXPECT_EQ(hero->Position(), Vec2(150, 150));
    // An import lands in the edited map only: it doesn't count as a change, and the slot stays
    // empty until somebody saves.
    EXPECT_FALSE(EditedMap().hasChanged);
    EXPECT_TRUE(SandboxMaps::data().currentMap().objectDatas.empty());

    Bar("play_button");
    Arrive();
    Application::Run(5);
    EXPECT_EQ(ErrorsLogged(), errors);
}

TEST_F(Tools, TheSwordTakesAwayEachThingAndAWholeRoomButNotTheMapsEdge) {
    std::vector<SandboxObjectData> things;
    // The room is added separately below. Thing wants the name without its sb_, which substr(3)
    // takes off, and the id sets the place: crate, 19, stands at x = 10 + 19 * 4 = 86.
    for (const ObjectConfigInfo& entry : SandboxObjectInfo::info().objectInfos)
        if (entry.id != IdOf("room")) things.push_back(Thing(entry.sandboxObject->name.substr(3), 10 + entry.id * 4, 20));
    things.push_back(Room(50, 50, {}));
    Edit(MapOf(things));
    Take("weapon_ruin_sword");
    // Added up, so that a blast shows whether it takes health or armour.
    const int health = hero->role_attribute->hp + hero->role_attribute->armor;
    StandAt({50, 50});
    Attack();
    EXPECT_FALSE(EditedMap().hasChanged);  // the room's floor is nothing to strike at

    for (const Ref<SandboxObject>& thing : FindAllOfType<SandboxObject>()) {
        // Taken before the blow, because afterwards there is no thing left to ask for its name.
        const std::string name = thing->Name();
        // A room has to be struck near its wall, as its floor doesn't count; anything else is
        // struck from one step to its left.
        StandAt(thing->Position() + (thing->Get<SBRoomX>() ? Vec2{7, 5} : Vec2{-1, .2f}));
        Attack();
        EXPECT_FALSE(thing) << name;
    }
    EXPECT_TRUE(EditedMap().hasChanged);
    EXPECT_EQ(hero->role_attribute->hp + hero->role_attribute->armor, health);  // no keg went off
    // The walls have to go with their room: the box of 20 by 20 reaches past all sides of one that
    // is 15 by 15.
    EXPECT_TRUE(Physics::OverlapBoxList({50, 50}, {20, 20}, 0, MaskOf(layer_wall)).empty());

    StandAt({205, 50});
    Attack();
    // A second's walk to the right would show a gap in the map's edge if the sword had struck one.
    Walk({1, 0}, 1);
    EXPECT_LT(hero->Position().x, 205.5f);
}

TEST_F(Tools, WallsBlockOnceTheBuilderHasLeftThemUnlessHeFlies) {
    Edit(MapOf({Thing("colour_mat", 50, 50), Thing("health_potion", 50, 55), Room(100, 50, {})}));
    const auto placable = [&](Vec2 cell) { return hero->hand->front_weapon->Get<GunBox>()->Placable(cell + Vec2{0, .5f}); };
    // A mat and a room's floor can be built on. A potion, a room's wall (8 from its centre, at
    // 108) and the map's edge can't.
    EXPECT_TRUE(placable({50, 50}) && placable({100, 50}));
    EXPECT_FALSE(placable({50, 55}) || placable({108, 50}) || placable({0, 50}));

    StandAt({50, 50});
    // The thing is placed where the builder stands and must not push him out. He can walk off it,
    // but on the way back it stops him short of 50.5.
    Attack();
    EXPECT_EQ(hero->Position(), Vec2(50, 50));
    Walk({1, 0}, .4);
    Walk({-1, 0}, 1);
    EXPECT_GT(hero->Position().x, 50.5f);
    Bar("fly_toggle");
    Walk({-1, 0}, 8);
    EXPECT_NEAR(hero->Position().x, 1, .5f);
    // Read again from the file, so the toggle has to have been saved and not just set.
    SettingData::Load();
    EXPECT_TRUE(SettingData::data().sandboxFlyable);

    Take("weapon_box_room");
    // A new room may lie over the things at {50, 50}. With walls 8 from the centre, one at 117
    // begins at 109, just beside the other's wall at 108; at 115 it would begin at 107 and
    // overlap, and at 7 it would reach -1.
    EXPECT_TRUE(placable({50, 50}) && placable({117, 50}));
    EXPECT_FALSE(placable({115, 50}) || placable({7, 50}));

    Play({});
    // Flying lets the two layers pass through each other, and that must not last into play.
    EXPECT_TRUE(Physics::LayersTouch(layer_fly, layer_wall));
}

TEST_F(Tools, FieldsAndTrapsActInPlayOnly) {
    const SandboxMapData map =
        MapOf({Thing("area_field", 50, 50, "gravity", R"({"force":200,"range":{"x":6,"y":6,"z":90}})"), Thing("point_field", 70, 50),
               Thing("spikes", 90, 50), Thing("launcher_south", 110, 54), Thing("portal", 130, 50), Thing("powder_keg", 150, 50)});
    // The same map is built for editing and for play, so each check reads as happening exactly
    // when not editing.
    for (const bool editing : {true, false}) {
        Build(map, editing);
        RoleAttributePlayer& body = *hero->role_attribute;
        const auto stay = [&](Vec2 place) {
            // Full health and no armour at each stop, so that any harm shows in hp and nothing
            // carries over from the stop before.
            body.hp = body.max_hp = 100, body.armor = body.max_armor = 0;
            StandAt(place);
            Application::Run(3.5);
        };
        stay({50, 50});
        // The field's z of 90 is its direction, upwards, so in play it lifts the hero from 50 past
        // 52. The point field after it draws him in from 72 to below 71.
        EXPECT_EQ(hero->Position().y > 52, !editing);
        stay({72, 50});
        EXPECT_EQ(hero->Position().x < 71, !editing);
        for (const Vec2 place : {Vec2{90, 50}, Vec2{110, 50}}) {
            stay(place);
            EXPECT_EQ(body.hp < 100, !editing) << place.x;
        }
        stay({130, 50});
        EXPECT_EQ(hero->in_item(), !editing);
        stay({151, 50});
        FindOfType<RGBox>()->Hit(10, hero->object(), 0);
        Application::Run(1);
        EXPECT_EQ(body.hp < 100, !editing);
    }
}

// The rows are one walk and their order counts. At 52.7 the first field is nearer (2.7 against
// 3.3), yet the second is expected, because it was touched later. The crate gives no focus at all.
TEST_F(Tools, TheStaffKeepsToWhatItTouchedLast) {
    Edit(MapOf({Thing("point_field", 50, 50), Thing("point_field", 56, 50), Thing("crate", 40, 50)}));
    const std::vector<Ref<SandboxObject>> things = FindAllOfType<SandboxObject>();
    Take("weapon_magic_staff");
    for (const auto& [x, focus] : {std::pair{39.f, -1}, {50.f, 0}, {52.7f, 1}, {56.f, 1}, {65.f, -1}, {56.f, 1}}) {
        StandAt({x, 50});
        EXPECT_EQ(hero->item_tf, focus < 0 ? Ref<Object>() : things[focus]->object()) << x;
    }
    Take("weapon_box");
    EXPECT_FALSE(hero->in_item());
}

// Field and room share a centre, so the hero enters and leaves the field without ever leaving the
// room. The room has to come back although nothing touches it anew.
TEST_F(Tools, TheStaffFindsARoomAgainBesideTheFieldInIt) {
    Edit(MapOf({Room(102, 102, {}), Thing("point_field", 102, 102)}));
    Take("weapon_magic_staff");
    for (const auto& [place, found] : {std::pair{Vec2{97, 97}, "sb_room(Clone)"},
                                       {{102, 102}, "sb_point_field(Clone)"},
                                       {{97, 97}, "sb_room(Clone)"},
                                       {{102, 102}, "sb_point_field(Clone)"},
                                       {{106.4f, 102}, "sb_room(Clone)"}}) {
        StandAt(place);
        // Stops the test on an empty focus, which the next line couldn't ask for a name.
        ASSERT_TRUE(hero->item_tf);
        EXPECT_EQ(hero->item_tf->name, found);
    }
    Take("weapon_box");
    EXPECT_FALSE(hero->in_item());
}

TEST_F(Tools, AFigureLooksAsItWasPlaced) {
    Edit();
    Take("weapon_box_figure");
    for (const float way : {1.f, -1.f}) {
        StandAt({102 + 4 * way, 102});
        // A short walk turns the hero, and the figure takes over the way he faces.
        Walk({way, 0}, .1);
        Attack();
    }
    const auto looks = [] {
        std::map<float, float> looks;
        for (const Ref<SandboxObject>& figure : FindAllOfType<SandboxObject>())
            looks[figure->Position().x] = figure->object()->LocalScale().x;
        return looks;
    };
    const std::map<float, float> placed = looks();
    ASSERT_EQ(placed.size(), 2u);
    // The map is sorted by x, so the first entry is the figure at 98, placed while facing left.
    EXPECT_EQ(placed.begin()->second, -1);
    for (const bool editing : {false, true}) {
        Build(AsItStands(), editing);
        EXPECT_EQ(looks(), placed);
    }
}

// Text that makes no number leaves the old value: "1.5" keeps the integer 3 and "1.2.3" keeps 2. A
// lone "-" makes the first half of a time 0, and the other half stays. An integer row also gives
// back an int when it was handed 3.f.
TEST_F(Tools, EachKindOfRowGivesBackWhatWasTyped) {
    using Type = emSettingValueType;
    using Pair = SBSetting::Pair;
    const struct {
        Type type;
        SBSetting::Value given;
        const char* typed;  // into the row's first field
        SBSetting::Value back;
    } rows[] = {{Type::Time, Pair(1, 30), "-", Pair(0, 30)},
                {Type::String, std::string("wick"), "wax", std::string("wax")},
                {Type::Interger, 3.f, nullptr, 3},
                {Type::Interger, 3, "1.5", 3},
                {Type::Float, 2.f, "0.25", .25f},
                {Type::Float, 2.f, "1.2.3", 2.f},
                {Type::Bool, true, nullptr, true},
                {Type::Area, Pair(5, 7), "9", Pair(9, 7)}};
    Edit(MapOf({Thing("point_field", 50, 50)}));
    const Ref<UIWindowSettingSandbox> window = UIWindowSettingSandbox::ShowWindow(FindOfType<SandboxObject>()->Get<ISBSettable>());
    for (const auto& row : rows) {
        // Replaces the window's rows by this single one, so index 0 is the row under test.
        window->SetDatas({{"Name", "key", row.given, row.type}});
        const Ref<Object> shown = window->data2Items.at(0).second;
        if (row.typed) shown->GetInChildren<InputField>()->Set(row.typed);
        EXPECT_EQ(window->GetPanelDatas().at(0).value, row.back) << int(row.type);
        // These two hold a pair of numbers; the check below is for rows with one value.
        if (row.type == Type::Time || row.type == Type::Area) continue;

        const Ref<ItemSettingSandbox> item = shown->Add<ItemSettingSandbox>();
        item->valueType = int(row.type);
        item->SetValue(row.back);
        EXPECT_EQ(item->GetValue(), row.back) << int(row.type);
    }
}
