// The editor's window: by fingers, keys and a pad.
#include "building_site.h"
#include "game/data/saves/player_save_data.h"
#include "game/foundation/lists/game_modes.h"
#include "game/objects/box.h"
#include "game/sandbox/editor/panels.h"
#include "game/sandbox/editor/room_settings.h"
#include "game/sandbox/tools.h"
#include "game/screens/run/statement.h"
#include "game/windows/window.h"

using Editor = BuildingSite;

TEST_F(Editor, TheFirstVisitBringsTheHelpAndTheTipsOnce) {
    SandboxConfigData::data().firstEnter = true;
    RGGameProcess::Inst()->NextScene();
    // The open help stops time, so the hero is met after it has been closed and not through
    // Arrive.
    ASSERT_TRUE(Soon([] { return FindObject("/Canvas/window_sandbox/panel/guild_panel") && Time::Scale() == 0; }));
    editor = FindOfType<UIWindowSandbox>();
    Take("weapon_box_room");  // there is nobody to hand it to yet
    Tap("panel/guild_panel/panel/btn_cancel");
    MeetHero("Scene_Game");
    ASSERT_TRUE(Soon([&] { return hero->awake; }));
    // The tool chosen before there was a hero has been kept for him.
    EXPECT_EQ(hero->GetHoldingWeaponName(), "weapon_box");

    const Ref<Object> tip = FindObject("sandbox_road_tips(Clone)")->Child(0);
    StandAt(tip->Position());
    EXPECT_EQ(hero->item_tf, tip);
    Attack();
    // Standing at a tip, the attack goes to the tip and not to the tool in hand, so the map is
    // unchanged.
    EXPECT_FALSE(hero->in_item() || EditedMap().hasChanged);

    // Reads the settings from their file again: the second visit stays quiet because the first one
    // was saved, not merely remembered.
    SandboxConfigData::Load();
    Edit();
    EXPECT_FALSE(editor->AnyWindowOpen() || FindObject("sandbox_road_tips(Clone)"));
    EXPECT_EQ(ErrorsLogged(), errors);
}

TEST_F(Editor, UnsavedChangesSurviveATryButNoChangeOfSlot) {
    Edit();
    Bar("tile_button");
    Tap("panel/sub_panels/tile_sub_panel/tile_3");
    // Choosing a floor also closes the panel it was chosen from.
    EXPECT_FALSE(editor->currentSubPanel);
    Attack();
    editor->cameraSlider->Set(50);
    Take("weapon_026");
    const std::string built = JsonUtil::ToJson(AsItStands());
    // Looks for neighbouring fields of the written map: floor 3 from the tile button and a camera
    // size of 10 from the slider at 50.
    EXPECT_NE(built.find(R"("tileFloor":3,"startPosition":{"x":102.0,"y":102.0},"cameraSize":10.0)"), built.npos);

    // Stands for a victory left over from an earlier run, which the try has to clear.
    BattleData::data().victoryFlag = true;
    Bar("play_button");
    Arrive();
    EXPECT_FALSE(editor || MapManagerSandbox::Instance()->startPoint || BattleData::data().victoryFlag);
    // The weapon taken in the editor is still in his hand when the try begins.
    EXPECT_EQ(hero->GetHoldingWeaponName(), "weapon_026");
    UICanvas::GetInstance()->BtnRetryClick();
    Arrive();
    // Comparing the whole text shows that no part of the unsaved map was lost on the way there and
    // back.
    EXPECT_EQ(JsonUtil::ToJson(AsItStands()), built);

    Bar("map_index_button");
    Tap("panel/sub_panels/map_index_sub_panel/button_map_0");
    // Slot 0 is the one in use, and choosing it again asks nothing.
    EXPECT_FALSE(Dialog());
    for (const bool yes : {false, true}) {
        Tap("panel/sub_panels/map_index_sub_panel/button_map_3");
        EXPECT_EQ(Question(), Words("sb/quit_dialog_unsave"));
        Answer(yes);
        // A no leaves the slot at 0, and the yes that follows moves it to 3.
        EXPECT_EQ(SandboxConfigData::data().mapIndex, yes ? 3 : 0);
    }
    Arrive();
    // The new slot starts out empty, and slot 0 has none of the unsaved things.
    EXPECT_TRUE(AsItStands().objectDatas.empty() && SandboxMaps::data().maps.at(0).objectDatas.empty());

    Attack();
    Bar("export_button");
    Answer(true);
    Tap("window_file_picker/panel/btn_cancel");
    EXPECT_EQ(Message(), Words("error/unknown_err"));
    // The map is saved although the picker was cancelled and an error shown. That is why closing
    // then asks the plain question and not the one about unsaved changes.
    EXPECT_EQ(SandboxMaps::data().maps.at(3).objectDatas.size(), 1u);
    Bar("close_button");
    EXPECT_EQ(Question(), Words("sb/quit_dialog"));
    Answer(false);

    StandAt({90, 90});
    Attack();
    Bar("close_button");
    Answer(true);
    EXPECT_TRUE(ComesTo("Title"));
    // The second thing was never saved. Leaving with a yes drops it and keeps the one that was
    // exported.
    EXPECT_EQ(EditedMap().objectDatas.size(), 1u);
    EXPECT_EQ(ErrorsLogged(), errors);
}

// It goes on until the next one has been read.
TEST_F(Editor, ASceneThatIsLeftChangesNoOtherMap) {
    Edit(MapOf({Thing("crate", 5, 5)}));
    editor->OnClick_MapIndex(2);
    // Does what the scene would do after a change: mark the map and keep a draft of it.
    const auto build = [] { MapManagerSandbox::MarkChanged(), MapManagerSandbox::Instance()->KeepDraft(); };
    // The slot has been changed already, but the old scene still runs. A draft kept now would put
    // the old crate into slot 2.
    build();
    Arrive();
    EXPECT_TRUE(AsItStands().objectDatas.empty());
    EXPECT_FALSE(EditedMap().hasChanged);

    UICanvas::GetInstance()->BtnRetryClick();
    build();
    ASSERT_TRUE(ComesTo("Title"));
    EXPECT_FALSE(EditedMap().hasChanged);
    // The same holds on the way to the title: no draft may be left for a later visit to find.
    EXPECT_TRUE(Files::List(Files::Folder() + "/sandbox_drafts").empty());
}

TEST_F(Editor, LeavingByThePauseAsksAboutACrateThatWasShotAway) {
    PlayerSaveData::has_save_date = true;  // as after the gate: the pause itself would ask nothing
    for (const char* crate : {"pot", "powder_keg"}) {
        Edit(MapOf({Thing(crate, 104, 102)}));
        // The hit breaks the crate, which counts as a change to the map although no tool was used.
        FindOfType<RGBox>()->Hit(100, hero->object(), 1);
        // Escape opens the pause and q leaves from there, and time runs on after every press and
        // release so that the windows can follow.
        for (const char* key : {"escape", "q"})
            for (const bool down : {true, false}) Input::PressKey(key, down), Application::Run(.3);
        ASSERT_TRUE(editor) << crate;
        EXPECT_EQ(Question(), Words("sb/quit_dialog_unsave")) << crate;
        Answer(false);
        // Refusing to leave closes the pause as well as the question, and time runs again.
        EXPECT_TRUE(editor && !editor->AnyWindowOpen() && Time::Scale() == 1);
    }
}

TEST_F(Editor, ABuilderIsOnFootAndHasHisMechInTheTry) {
    BattleData::data().mountName = "m_mech_0";
    // He arrives with a mech that has 20 points left, though the editor must show him without it.
    BattleData::data().mountHp = 20;
    Edit();
    EXPECT_FALSE(hero->mount);
    StandAt({90, 90});
    Attack();
    EXPECT_EQ(AsItStands().objectDatas.size(), 1u);
    // The second round shows that coming back to the editor has not cost him the mech.
    for (int times = 0; times < 2; ++times) {
        editor->OnClick_Play();
        Arrive();
        EXPECT_TRUE(hero->mount);
        UICanvas::GetInstance()->BtnRetryClick();
        Arrive();
        EXPECT_FALSE(hero->mount);
    }
}

TEST_F(Editor, ATryWithoutAPortalSaysHowItEnds) {
    const SBRoomInfo portal_room{emSBRoom::Transfergate, emLevelScene::Castle, {15, 15}, emDirection::None, {}};
    // A portal may stand by itself or come with a room of its kind, so the maps have no portal, a
    // placed one and a room's.
    for (const SandboxObjectData& thing : {Thing("crate", 5, 5), Thing("portal", 5, 5), Room(60, 60, portal_room)}) {
        Play(MapOf({thing}));
        Application::Run(1.2);
        // Comparing the two truths covers both directions: the message has to appear for the crate
        // and must not for the others.
        EXPECT_EQ(Message() == Words("sb/no_portal"), thing.id == IdOf("crate")) << thing.id;
    }
}

TEST_F(Editor, WhoFallsInHisMapIsBackInTheEditor) {
    Play(MapOf({Thing("crate", 5, 5)}));
    // Far more than he can stand, so he falls at once.
    hero->GetHurt(1000, {});
    ASSERT_TRUE(Soon(
        [] {
            for (const Ref<RGUIWindow>& window : FindAllOfType<RGUIWindow>())
                if (window->awake && Scene::Name() == "Scene_Game") window->CloseBtnClick();
            if (const Ref<UIStatement> statement = FindOfType<UIStatement>()) statement->OnBtnClick();
            return Scene::Name() == "Loading";
        },
        60));
    Arrive();
    ASSERT_TRUE(editor);
    EXPECT_FALSE(hero->dead);
    // The crate of the played map is in the editor again, so the fall has cost the builder
    // nothing.
    EXPECT_EQ(AsItStands().objectDatas.size(), 1u);
}

TEST_F(Editor, TheSevenLastColoursAreKeptAndGoneThroughNewestFirst) {
    Edit();
    const std::string panel = "panel/sub_panels/block_sub_panel";
    const std::vector<Colour> fixed = Control(panel)->Get<ColorPanel>()->colors;
    ASSERT_EQ(fixed.size(), 14u);
    // After 1 to 8 the seven newest are 8, 7, 6, 5, 4, 3, 2, and 1 has dropped out. Choosing 4
    // again moves it to the front instead of adding it twice: 4, 8, 7, 6, 5, 3, 2.
    for (const int chosen : {1, 2, 3, 4, 5, 6, 7, 8, 4}) {
        SandboxConfigData::Load();  // what comes back from the file is the same colour
        Bar("block_button");
        // The grid has one child before the first colour, hence the step of one.
        Tap(Control(panel + "/base_grid")->Child(chosen + 1));
    }
    Bar("mat_button");
    const Ref<GunBoxColor> tool = hero->hand->front_weapon->Get<GunBoxColor>();
    for (int place = 0; const int expected : {4, 8, 7, 6, 5, 3, 2}) {
        for (const char* name : {"block", "mat"}) {
            const Ref<Object> grid = Control(std::string("panel/sub_panels/") + name + "_sub_panel/extra_grid");
            ASSERT_EQ(grid->ChildCount(), 7);
            EXPECT_TRUE(SameColour(grid->Child(place)->Find("swatch")->Get<Image>()->colour, fixed[expected])) << name << place;
        }
        EXPECT_TRUE(SameColour(tool->color(), fixed[expected])) << place;
        // Moves the tool on to the next colour in the list, which the next round compares.
        Special();
        ++place;
    }
    // Seven steps have gone through the kept colours, and behind the oldest comes white.
    EXPECT_EQ(tool->color(), Colour::white);

    Tap("panel/sub_panels/mat_sub_panel/btn_mix");
    const Ref<SBWindowColorCustom> mixer = editor->windowCustomColor;
    mixer->SetColor(Colour::Hex(0x102030));
    // Typed values are brought into range: 300 becomes 255, a lone minus sign leaves the old 0x20,
    // which is 32, and 7 stays as it is.
    for (const auto& [field, typed] : {std::pair{mixer->inputR, "300"}, {mixer->inputG, "-"}, {mixer->inputB, "7"}}) {
        field->Set(typed);
        // Setting the text is not the end of typing, so that is reported by hand.
        field->on_end(field->text);
    }
    Tap("panel/custom_color_panel/panel/btn_confirm");
    Attack();
    EXPECT_EQ(AsItStands().objectDatas.at(0).datas.at("color"), R"({"r":255,"g":32,"b":7})");
}

TEST_F(Editor, TheBarSlidesOnceAndATapBesideAPanelClosesIt) {
    Edit();
    Bar("wall_button");
    Bar("telescope_button");
    // The second panel replaces the first. It has a single control, so anything left of the wall's
    // panel would raise the count.
    EXPECT_EQ(editor->trSubPanel->GetAllInChildren<Selectable>().size(), 1u);
    Input::PutFinger(1, {640, 100}, true), Application::Run(.05), Input::PutFinger(1, {640, 100}, false), Application::Run(.05);
    EXPECT_FALSE(editor->currentSubPanel);

    // The second press comes while the bar still slides and must be ignored. If both counted, the
    // bar would end where it began; so it ends at 95 and, after the next pair, at -95.
    for (const float y : {95.f, -95.f}) {
        editor->OnClick_ShowButtonBar();
        Application::Run(.1);
        editor->OnClick_ShowButtonBar();
        Application::Run(.5);
        EXPECT_EQ(editor->topBars->Get<Place>()->at.y, y);
    }
}

// A computer's window is pulled into another shape while the game runs.
TEST_F(Editor, TheBarFillsAWindowOfEveryShape) {
    Edit();
    auto& given = const_cast<Options&>(Application::Given());
    // The last width is the first one again, so the options shared with later tests end as they
    // began here.
    for (const int width : {1280, 1900, 960, 1680, 1280}) {
        given.width = width;
        Application::Run(.1);
        for (const auto& [button, side] : {std::pair{"close_button", 0}, {"play_button", width}, {"help_button", width}}) {
            const Rect area = editor->topBars->Find(button)->Get<Place>()->ScreenArea();
            // A side of 0 compares the left edge of the button, another one its right edge with
            // the width of the window.
            EXPECT_NEAR(side ? area.Max().x : area.x, side, 1) << button << " at " << width;
        }
        EXPECT_NEAR(editor->btnShow->Get<Place>()->ScreenArea().w, width / 10., 1);
    }
}

TEST_F(Editor, KeysAndPadsSteerEitherTheBuilderOrTheButtons) {
    for (const bool pad : {false, true}) {
        Edit(MapOf({Room(102, 102, {})}));
        // One action in both manners: a key in the first round, and in the second the pad's
        // buttons for it, pressed together.
        const auto press = [&](const char* key, std::vector<const char*> buttons) {
            for (const bool down : {true, false}) {
                if (!pad) Input::PressKey(key, down);
                for (const char* button : buttons)
                    if (pad) Input::PressPad(button, down);
                Application::Run(.1);
            }
        };
        const auto go = [&](const std::string& ways) {
            for (const char way : ways)
                for (const bool down : {true, false}) {
                    // A letter becomes a tilt of the stick: d and w give 1, a and s give -1, and
                    // letting go gives 0.
                    pad ? Input::TiltPad(way == 'a' || way == 'd' ? "Horizontal" : "Vertical", !down                      ? 0
                                                                                               : way == 'd' || way == 'w' ? 1
                                                                                                                          : -1)
                        : Input::PressKey(std::string(1, way), down);
                    Application::Run(.05);
                }
        };
        const auto to_bar = [&] { press("q", {"BtnL"}); };
        const auto choose = [&] { press("return", {"BtnA", "Submit"}); };
        const auto back = [&] { press("escape", {"BtnB"}); };

        to_bar(), go("dddd"), choose(), go("d"), choose();
        EXPECT_EQ(hero->GetHoldingWeaponName(), "weapon_box_blocks") << pad;
        // While the buttons are being steered the builder must neither walk nor build, though the
        // same keys do both.
        EXPECT_EQ(hero->Position(), Vec2(102, 102));
        EXPECT_FALSE(EditedMap().hasChanged);
        // With the tool chosen the bar lets go, and the same key moves him again.
        go("d");
        EXPECT_GT(hero->Position().x, 102);
        EXPECT_FALSE(Selectable::Current());

        // Going back closes the panel that was opened and does not need a choice from it.
        to_bar(), choose(), back();
        EXPECT_FALSE(editor->currentSubPanel);
        go("as"), choose();
        ASSERT_EQ(hero->GetHoldingWeaponName(), "weapon_magic_staff");
        for (const bool confirm : {false, true}) {
            // He stands in the room, so using the staff opens its settings.
            press("j", {"BtnA", "Submit"});
            ASSERT_TRUE(FindOfType<UIWindowSettingSBRoom>());
            if (!Selectable::ByKeys()) go("w");  // the first press shows where the selection is
            go("ss"), choose();
            // Walks on from the changed setting to the button that confirms it.
            if (confirm) go("sssd"), choose();
            if (!confirm) back();
            // The key that closes the settings also opens the pause elsewhere, and one press must
            // not do both.
            EXPECT_FALSE(editor->AnyWindowOpen() || UICanvas::GetInstance()->IsWindowPauseAwake());
            // Backing out leaves the width at 15, which the second round then changes by
            // confirming.
            EXPECT_EQ(FindOfType<SBRoomX>()->room_width != 15, confirm);
        }
    }
}
