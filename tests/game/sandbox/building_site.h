// The whole game in the sandbox's editor, with a folder of its own, and ways to use its window as a player does.
#pragma once

#include "game/data/saves/setting_data.h"
#include "game/foundation/io/file_util.h"
#include "game/foundation/language/script_localization.h"
#include "game/foundation/lists/game_modes.h"
#include "game/hud/hud_canvas.h"
#include "game/modes/in_a_run.h"
#include "game/sandbox/editor/editor_window.h"
#include "game/sandbox/map_check.h"
#include "game/sandbox/placed_object.h"
#include "game/sandbox/sandbox_map_manager.h"
#include "game/sandbox/sandbox_room.h"
#include "game/weapons/hand.h"
#include "game/windows/dialog.h"

// A test enters a scene with Edit or Play, acts through the helpers and then reads the outcome
// with AsItStands, Question or Message. The members editor and hero belong to the current scene:
// whatever loads another one has to be followed by Arrive.
class BuildingSite : public InARun {
protected:
    Ref<UIWindowSandbox> editor;  // none while the map is played
    int errors = 0;               // logged before the test

    void SetUp() override {
        errors = ErrorsLogged();
        OpenHome();
        Content::LoadNow("sandbox");
        SettingData::Load();
        SandboxConfigData::Load();
        SandboxMaps::Load();
        // Without this the help window would open over the editor and stop time.
        SandboxConfigData::data().firstEnter = false;
        BattleData::data().gameMode = emGameMode::Sandbox;
    }

    // The map and the mode are set before the scene is loaded, and Arrive then waits until it can
    // be used.
    void Build(SandboxMapData map, bool editing) {
        SandboxMaps::data().SetEditingMap(std::move(map));
        BattleData::data().SetSandboxEditing(editing);
        RGGameProcess::Inst()->this_index = 1;
        AssetBundleLoader::Inst()->LoadScene("Scene_Game");
        Arrive();
    }
    void Edit(SandboxMapData map = {}) { Build(std::move(map), true); }
    void Play(SandboxMapData map) { Build(std::move(map), false); }
    // In the scene after this one.
    void Arrive() {
        // Holding the manager of the scene being left tells the two apart: the wait ends when the
        // old one is destroyed and another is there. Without it the old scene would pass for the
        // new one.
        const Ref<MapManagerSandbox> old = MapManagerSandbox::Instance();
        ASSERT_TRUE(Soon([&] { return !old && MapManagerSandbox::Instance(); }));
        MeetHero("Scene_Game");
        ASSERT_TRUE(Soon([&] { return hero->awake; }));
        // Looked up anew here, since the window goes with its scene.
        editor = UICanvas::GetInstance()->windowSandbox;
        // The pet may turn up later than the hero, so it is waited for before it is removed.
        ASSERT_TRUE(Soon([] { return bool(FindObject("/pet")); }));
        Destroy(FindObject("/pet"));  // it would push the hero about, and bite foes
    }

    // Gathers what stands in the scene into a fresh map, so looking does not touch the map being
    // edited.
    static SandboxMapData AsItStands() {
        SandboxMapData map;
        map.UpdateMap();
        return map;
    }
    // Names in the catalogue start with sb_, so "crate" finds sb_crate. An unknown name throws,
    // which shows a misspelling at once.
    static int IdOf(const std::string& name) {
        for (const ObjectConfigInfo& entry : SandboxObjectInfo::info().objectInfos)
            if (entry.sandboxObject->name == "sb_" + name) return entry.id;
        throw std::runtime_error("the catalogue has no " + name);
    }
    // Coordinates are stored as text. One more entry can be given, and an empty key adds none.
    static SandboxObjectData Thing(const std::string& name, int x, int y, const std::string& key = {}, const std::string& value = {}) {
        SandboxObjectData record{IdOf(name), {{"x", std::to_string(x)}, {"y", std::to_string(y)}}};
        if (!key.empty()) record.datas[key] = value;
        return record;
    }
    // The room's settings travel as JSON inside a single text entry of the record.
    static SandboxObjectData Room(int x, int y, const SBRoomInfo& info) { return Thing("room", x, y, "room", JsonUtil::ToJson(info)); }
    static SandboxMapData MapOf(std::vector<SandboxObjectData> things) {
        SandboxMapData map;
        map.objectDatas = std::move(things);
        return map;
    }

    Ref<Object> Control(const std::string& path) const { return editor->Find(path); }
    // Goes through the input like a real finger, with time to run after the press and after the
    // release so that both are noticed.
    static void Tap(const Ref<Object>& control) {
        const Vec2 at = control->Get<Place>()->ScreenArea().Centre();
        Input::PutFinger(1, at, true);
        Application::Run(.05);
        Input::PutFinger(1, at, false);
        Application::Run(.1);
    }
    void Tap(const std::string& path) { Tap(Control(path)); }
    void Bar(const std::string& button) { Tap("panel/button_bar_top/" + button); }
    Ref<Object> Dialog() const {
        const Ref<UIWindowDialog> dialog = editor->GetInChildren<UIWindowDialog>();
        return dialog ? dialog->object() : Ref<Object>();
    }
    // Gives an empty text when no dialog is open, so a test can compare without looking for the
    // dialog first.
    std::string Question() const { return Dialog() ? Dialog()->Get<UIWindowDialog>()->content->text : ""; }
    // Needs an open dialog, as it looks for the button inside it.
    void Answer(bool yes) { Tap(Dialog()->Find(yes ? "btn_confirm" : "btn_cancel")); }
    static std::string Message() {
        const Ref<Object> message = UICanvas::GetInstance()->Find("temp_message/temp_message");
        return message ? message->Get<Text>()->text : "";
    }
    // The fallback keeps a missing term from coming out empty, which would equal a Question or
    // Message that is not there.
    static std::string Words(const std::string& term) { return ScriptLocalization::Get(term, "no such term"); }

    void Take(const std::string& tool) {
        // Calls the button's handler directly, so the panel with the tool need not be open.
        editor->OnClick_Staff(tool);
        Application::Run(.1);
    }
    void StandAt(Vec2 place) {
        hero->SetPosition(place);
        Application::Run(.1);
    }
    void Attack() {
        hero->BtnAtkClick(true);
        Application::Run(.04);
        hero->BtnAtkClick(false);
        // The long wait lets the tool finish, so a test can look at what was built right after the
        // call.
        Application::Run(.55);
    }
    // Runs no frame, so what the special changes can be read at once. The weapon in hand must have
    // a special.
    void Special() { hero->hand->front_weapon->weaponSpecial()->WeaponSpecial(true); }
    void Walk(Vec2 way, double seconds) {
        hero->RoleMove({way, 1});
        Application::Run(seconds);
        // Movement goes on until it is told to stop, so standing still is an order of its own.
        hero->RoleMove({{}, 0});
        Application::Run(.05);
    }

    std::string SharedFile(const std::string& name) const { return Files::Folder() + "/Duskward/" + name; }
    void Import(const std::string& name) {
        Bar("import_button");
        Answer(true);
        // The row in the picker is named after the file, and the question before it has to be
        // answered first.
        Tap("window_file_picker/panel/files/view/content/" + name + "/file");
    }
};
