// Whoever has only keys, or only a pad, gets everywhere and out again. Every window of the game stands in one table.
#include "../lobby/at_home.h"
#include "engine/interface/fingers.h"
#include "game/account/limits/information_panels.h"
#include "game/account/limits/limit_windows.h"
#include "game/account/limits/privacy.h"
#include "game/account/limits/real_name_windows.h"
#include "game/characters/role_attribute_player.h"
#include "game/cloud/mail_box.h"
#include "game/data/asset_bundle_loader.h"
#include "game/data/saves/task_data.h"
#include "game/data/tables/item_info.h"
#include "game/lobby/forge.h"
#include "game/lobby/furniture/decoration_slot.h"
#include "game/lobby/furniture/decoration_windows.h"
#include "game/lobby/furniture/furniture_window.h"
#include "game/lobby/garden/garden_windows.h"
#include "game/lobby/garden/plant_pot.h"
#include "game/lobby/museum/exhibition_windows.h"
#include "game/modes/defence/defence_window.h"
#include "game/sandbox/editor/editor_window.h"
#include "game/sandbox/editor/object_settings.h"
#include "game/sandbox/editor/panels.h"
#include "game/sandbox/editor/room_settings.h"
#include "game/sandbox/placed_object.h"
#include "game/sandbox/sandbox_map_manager.h"
#include "game/sandbox/sandbox_room.h"
#include "game/screens/home/mail_window.h"
#include "game/screens/run/pause_window.h"
#include "game/screens/title/title.h"
#include "game/sdk/bridge/bridge_window.h"
#include "game/sdk/promotion/promotion_pages.h"
#include "game/sdk/purchases/pay_channel_window.h"
#include "game/windows/canvas_root.h"
#include "game/windows/dialog.h"
#include "game/windows/question.h"
#include "game/workshop/certificate.h"
#include "game/workshop/chest_window.h"
#include "game/workshop/forge_window.h"
#include "game/workshop/gain_windows.h"
#include "game/workshop/mech_dialog.h"
#include "game/workshop/offer_windows.h"
#include "game/workshop/open_window.h"
#include "game/workshop/share_windows.h"
#include "game/workshop/slot_window.h"
#include "game/workshop/station_window.h"
#include "game/workshop/statistics_window.h"
#include "game/workshop/task_window.h"

namespace {

// These look things up at each call and keep nothing, because the tests change scenes and an
// object found earlier would be gone.
Ref<UICanvas> Hud() { return UICanvas::GetInstance(); }
Ref<Object> Root() { return UICanvasRoot::Inst()->object(); }
// Captures the arguments by value: the table outlives the expressions they came from, and a row is
// opened many times.
template <class T, class... Arguments> std::function<void()> Shows(const char* name, Arguments... arguments) {
    return [=] { OpenWindow<T>(name)->ShowWindow(arguments...); };
}
// For windows that need no data before they open.
std::function<void()> Makes(const char* name) {
    return [=] { OpenWindow<RGUIWindow>(name)->Open(); };
}
// The answer goes nowhere, as these tests are only about getting in and out.
std::function<void()> Bridges(const char* name) {
    return [=] { BridgeWindow::Show(name, [](BridgeWindow&, int) {}); };
}
Ref<UITitle> Title() { return FindOfType<UITitle>(); }
std::function<void()> Titles(UITitle::Window window) {
    return [=] { Title()->BtnWindowClick(window); };
}
Ref<UIWindowSandbox> Editor() { return Hud()->windowSandbox; }
Ref<ItemPlantPot> Pot(int index) { return ItemPlantPot::GetPotById(index); }
Ref<ItemRoomDecorateSlot> Slot() { return FindOfType<ItemRoomDecorateSlot>(); }

// Whoever asks in a room puts the question away, too.
class Asker : public Behaviour, public UIBtnInterface {
public:
    // Without this an answer would leave the question standing.
    void BtnClick1() override { Hud()->HideTempUI(); }
    void BtnClick2() override { Hud()->HideTempUI(); }
};
CLASS(Asker, Behaviour) {}

// The surroundings a row needs. Enter brings them about, except for practice, where the row's own
// open loads the scene.
enum class Where { hall, title, editor, practice };
// One row for each window: how it comes up, where, and how it may be left. The defaults suit a
// window of the hall that Cancel closes, so most rows need only a name and a function.
struct Window {
    const char* name;  // of its object, in the content
    std::function<void()> open;
    std::vector<const char*> over{};  // what it is opened from
    Where where = Where::hall;
    // Cancel has to close can_be_left. It is tried on wants_an_answer too, but that may stay and
    // is then removed by force. After every_answer_costs the surroundings are made anew, since
    // leaving it changes the game.
    enum { can_be_left, wants_an_answer, every_answer_costs } way = can_be_left;
};
// Built at the first call and never changed, so references to its rows stay good for the whole
// run. The rows hold functions only; nothing is opened or looked up until one of them is called.
const std::vector<Window>& Windows() {
    static const std::vector<Window> windows = {
        {"UIWindowEmail", UIWindowMailBox::ShowWindow},
        {"bridge_advert", Bridges("bridge_advert")},
        {"bridge_age", Bridges("bridge_age")},
        {"bridge_checkout", Bridges("bridge_checkout"), {"window_shop", "window_shop_limit"}},
        {"bridge_exit", Bridges("bridge_exit")},
        {"bridge_history", Bridges("bridge_history")},
        {"bridge_login", Bridges("bridge_login")},
        {"window_anti_addiction", [] { Clone(ResourcesUtil::Load("window_anti_addiction"), Root()); }},
        {"window_anti_addiction_register", [] { Clone(ResourcesUtil::Load("window_anti_addiction_register"), Root()); }},
        {"window_anti_guest_confirm", [] { UIWindowGuestConfirm::ShowWindow(Root()); }, {}, Where::hall, Window::wants_an_answer},
        {"window_anti_info", [] { WindowAntiAddtionInfo::ShowWindow(Hud()->object()); }},
        {"window_certificate", Shows<UIWindowCertificate>("window_certificate", 0, emGameMode::Normal, true)},
        {"window_chest", Shows<UIMaterialChest>("window_chest")},
        {"window_dialog", [] { UIWindowDialog::ShowDialog(Hud()->object(), "A question", "Well?"); }, {"UIWindowEmail", "window_task"}},
        {"window_draw", [] { Clone(ResourcesUtil::Load("window_draw"), Hud()->object()); }},
        {"window_egg_tips", [] { OpenWindow<UIWindowEggTips>("window_egg_tips"); }},
        {"window_exhibition", Shows<UIWinodwExhibition>("window_exhibition", Sprite(), "A foe", "Defeated: 3", 2)},
        {"window_exhibition_achievement", Makes("window_exhibition_achievement")},
        {"window_exhibition_plant", Makes("window_exhibition_plant")},
        {"window_exhibition_skin", [] { UIWindowExhibitionSkin::ShowWindow({}, "A costume", "", 0, true); }},
        {"window_exhibition_weapon", Shows<UIWinodwExhibitionWeapon>("window_exhibition_weapon", Sprite(), "weapon_001", "", true)},
        {"window_forge", [] { OpenWindow<UIForge>("window_forge")->ShowWindow(FindOfType<ItemForge>()); }},
        {"window_furniture", Makes("window_furniture")},
        {"window_guide_real_name_OHM", [] { UIWindowGuideRealName::ShowWindow(Root(), RealNameGuide::OHM); }},
        {"window_guide_real_name_Other", [] { UIWindowGuideRealName::ShowWindow(Root(), RealNameGuide::Other); }},
        {"window_guide_real_name_Vivo", [] { UIWindowGuideRealName::ShowWindow(Root(), RealNameGuide::VIVO); }},
        {"window_mech_dialog", [] { UIWindowMechDialog::ShowWindow("m_mech_0", Hud()->object(), {}, {}); }},
        {"window_pause", [] { Hud()->ShowWindowPause(); }},
        {"window_pay_channel", [] { UIPayChannelWindow::Show("800", {}); }, {"window_shop"}},
        {"window_plant", [] { OpenWindow<UIPlant>("window_plant")->ShowWindow(Pot(0)); }},
        {"window_plant_pot", [] { OpenWindow<UIWindowPlantPot>("window_plant_pot")->ShowWindow(Pot(3)); }},
        {"window_plutus", Shows<UIWindowPlutus>("window_plutus")},
        {"window_promotion_2", [] { UITolvaPromotion2::ShowWindow(Hud()->object(), ""); }},
        {"window_real_name", [] { UIWindowRealName::ShowWindow(Root(), false); }},
        {"window_reborn", [] { Hud()->ShowUIWinodReBorn(); }, {}, Where::hall, Window::every_answer_costs},
        {"window_reward", Makes("window_reward")},
        {"window_room_decorate", Makes("window_room_decorate")},
        {"window_room_decoration_unlock",
         [] { OpenWindow<UIRoomDecorateUnlock>("window_room_decoration_unlock")->ShowWindow(Slot()->decorate_item, "A safe"); }},
        {"window_select_room_decorate", [] { OpenWindow<UISelectRoomDecorate>("window_select_room_decorate")->ShowWindow(Slot()); }},
        {"window_share_unlockskin_0", Shows<UIWindowShareUnlockSkin>("window_share_unlockskin_0")},
        {"window_shop",
         [] { Hud()->ShowUIWinowShop(RGUIWindow::Uppermost(), {}); },
         {"window_furniture", "window_plant_pot", "window_slot", "window_reborn", "window_try_again"}},
        {"window_shop_limit", [] { UIWindowShopLimit::ShowWindow(); }},
        {"window_show_blueprint", [] { Hud()->ShowUIWinowObjectBlueprint({}, {}, "A blueprint"); }},
        {"window_show_object", [] { Hud()->ShowUIWinowObject({}, "A thing"); }},
        {"window_show_objects",
         [] {
             UIWinodwShowObjects::ShowUIWinowObject({{emItemType::Material, "material_wood", 3}});
         }},
        {"window_show_privacy_policy", [] { UIWindowShowPrivacyPolicy::ShowWindow(Root()); }, {}, Where::hall, Window::wants_an_answer},
        {"window_slot", Shows<UISlot>("window_slot")},
        {"window_statistics", Shows<UIWindowStatistics>("window_statistics", 1)},
        {"window_task", [] { OpenWindow<UITask>("window_task"); }},
        {"window_token_ticket", Shows<UITokenTicket>("window_token_ticket")},
        {"window_try_again", [] { Hud()->ShowUIWinodTryAgain(); }, {}, Where::hall, Window::every_answer_costs},
        {"window_weapon_station", Shows<UIWeaponStation>("window_weapon_station")},
        {"ui_switch",
         [] {
             // One expression in a fixed order: the question is made and given its words and its
             // asker before the HUD shows it.
             Clone(ResourcesUtil::Load("ui_switch"), Hud()->temp_ui)
                 ->Get<UISwitch>()
                 ->SetQuestionText(Object::Make("asker")->Add<Asker>(), "Well?"),
                 Hud()->ShowTempUI();
         }},

        {"end_plot",
         [] {
             StatisticData::data().RecordEvent(UIWindowDefence::PlotEventKey, false);  // its words come sooner the second time
             OpenWindow<UIWindowDefence>("window_defence")->TryShowPlotEnd();
             // Show waits 1.1 seconds for a window, which is too short for this ending, so the
             // rest is waited for here.
             Application::Run(2);
         },
         {},
         Where::hall,
         Window::every_answer_costs},

        {"window_broadcast", Titles(UITitle::broadcast), {}, Where::title},
        {"window_cloudsave", Titles(UITitle::cloudsave), {}, Where::title},
        {"window_keyboard", Titles(UITitle::controls), {}, Where::title},
        {"window_language", Titles(UITitle::language), {}, Where::title},
        {"setting_bar", [] { Title()->ShowSettingBar(); }, {}, Where::title},
        {"window_multiplayer", [] { Title()->BtnMultiplayerClick(); }, {}, Where::title},
        {"window_netbroadcast",
         [] { Clone(ResourcesUtil::Load("window_netbroadcast"), FindObject("/Canvas"))->Get<RGUIWindow>()->Open(); },
         {},
         Where::title},

        {"custom_color_panel", [] { Editor()->windowCustomColor->Show({}, {}); }, {}, Where::editor},
        {"guild_panel", [] { Editor()->OnClick_Help(); }, {}, Where::editor},
        {"setting_panel_general",
         [] { UIWindowSettingSandbox::ShowWindow(FindOfType<SandboxObject>()->Get<ISBSettable>()); },
         {},
         Where::editor},
        {"setting_panel_room", [] { UIWindowSettingSBRoom::ShowWindow(FindOfType<SBRoomX>()); }, {}, Where::editor},
        {"window_file_picker", [] { Editor()->OnClick_ImportScene(); }, {}, Where::editor},

        {"window_practice", [] { AssetBundleLoader::Inst()->LoadScene("Scene_Practice"), Application::Run(3); }, {}, Where::practice},
    };
    return windows;
}
// Those that are no windows to a player, and those that a test of their own opens.
const std::set<std::string> others = {
    "window_achievement_tips",  // passes by
    "window_vivo_confirm",      // only one store opens it
    "ui_chose",                 // hero_choice_test.cpp
    "ui_teaching",
    "ui_teaching_scene",
    "ui_teaching_common",  // nothing can be chosen: they ask for one press
};

// The name has to be in the table, as the result of the search is used without a check.
const Window& Named(const std::string& name) {
    return *std::ranges::find_if(Windows(), [&](const Window& window) { return window.name == name; });
}

// What arrows lead to from here.
std::vector<Ref<Selectable>> WithinReach(const Ref<Selectable>& from) {
    // Result and queue in one: what is found is added at the end and looked at in its turn. The
    // search ends when no arrow leads to anything new, even if the links run in circles.
    std::vector<Ref<Selectable>> found{from};
    for (std::size_t i = 0; i < found.size(); ++i)
        for (const Vec2 way : {Vec2{-1, 0}, {1, 0}, {0, 1}, {0, -1}}) {
            // Refers to the control itself and not to its place in the vector, so it holds when
            // push_back moves the vector's contents.
            const Selectable& here = *found[i];
            // A neighbour set by hand goes first, as long as it is usable; otherwise the place on
            // the screen decides.
            const Ref<Selectable>& set = way.x < 0 ? here.left : way.x > 0 ? here.right : way.y > 0 ? here.up : here.down;
            const Ref<Selectable> next = set && set->Usable() ? set : Neighbour(here, way);
            if (next && std::ranges::find(found, next) == found.end()) found.push_back(next);
        }
    return found;
}

// Everything runs twice, with keys and with a pad. A test opens a row of the table with Show,
// looks for the highlight with ExpectHand, tries Cancel with Leave and clears up with Remove, so
// that the next row finds the surroundings as they were.
class Hands : public AtHome, public testing::WithParamInterface<const char*> {
protected:
    // Compared as a string, since two char pointers would compare their addresses.
    bool pad() const { return GetParam() == std::string("pad"); }
    // One push down and the release. A tilted pad stays tilted until it is set to 0, and would go
    // on pushing.
    void Arrow() {
        pad() ? Input::TiltPad("Vertical", -1) : Input::PressKey("down", true);
        Application::Run(.05);
        pad() ? Input::TiltPad("Vertical", 0) : Input::PressKey("down", false);
        Application::Run(.1);
    }
    // Whoever already plays by keys sees it at once.
    void ShowHand() {
        // A push when the hand is already shown would move it on, and the checks would then look
        // at the second control instead of the first.
        if (!Selectable::Current() || !Selectable::ByKeys()) Arrow();
    }
    void Cancel() { pad() ? Pad("Cancel") : Press("escape"); }
    void Submit() { pad() ? Pad("Submit") : Press("return"); }

    void Enter(Where where) {
        // The old scene's hero goes with it. Where there is no new one, as in the title, Now
        // leaves his part out.
        hero = nullptr;
        if (where == Where::hall) return EnterHall();
        if (where == Where::title) Scene::Load("Title");
        if (where == Where::editor) {
            EnterHall();
            // Has to come before the catalogue is read below, which belongs to this content.
            Content::LoadNow("sandbox");
            SandboxConfigData::data().firstEnter = false;
            BattleData::data().gameMode = emGameMode::Sandbox;
            SandboxMapData map;
            // Finds the id for a name in the catalogue, as a record holds the id and not the name.
            // A name that isn't there adds nothing.
            const auto thing = [&](const char* name, int x) {
                for (const ObjectConfigInfo& entry : SandboxObjectInfo::info().objectInfos)
                    if (entry.sandboxObject->name == name) map.objectDatas.push_back({entry.id, {{"x", std::to_string(x)}, {"y", "50"}}});
            };
            // The two settings windows are opened for a field and for a room, so the map needs one
            // of each.
            thing("sb_point_field", 50), thing("sb_room", 30);
            // The map and the mode are in place before Scene_Game is loaded, as the scene starts
            // from them. The local map is moved from and no longer of use.
            SandboxMaps::data().SetEditingMap(std::move(map));
            BattleData::data().SetSandboxEditing(true);
            RGGameProcess::Inst()->this_index = 1;
            AssetBundleLoader::Inst()->LoadScene("Scene_Game");
        }
        Application::Run(3);
        hero = Focus::OwnHero();
    }
    // Gives the player plenty of everything, so that a window which takes something has something
    // to take, and the loss shows in Own.
    void EnterHall() {
        for (const ItemInfoRow& row : ItemInfo::info().materials) ItemData::data().materials[row.name] = 99;
        ItemData::data().seeds["plant_shallot_seed"] = 3;
        ItemData::data().tokenTickets["token_seed_none_1"] = 1;
        // Before coming home, so that the hall finds these things in the saved data as well.
        ItemData::Save();
        SetGems(100000);
        ComeHome();
        // The wheel and the end of the defence mode have their windows in content of their own.
        for (const char* bundle : {"draw", "defence"}) Content::LoadNow(bundle);
        TaskDatas::data().AddDailyTask();
        StandAt(rug);
        // Whatever greets the player at home goes first; otherwise it would be uppermost when the
        // first row opens.
        CloseWindows();
        // Letters are counted among the belongings, so a first press that deletes or collects one
        // is noticed.
        MailBoxManager::Instance().AddEmail(BaseEmail::CreatBaseEmail("A letter", "Words.", {}));
        MailBoxManager::Instance().AddEmail(BaseEmail::CreatBaseEmail("Another", "Words.", {}));
    }

    // What nobody loses by looking at a window.
    struct Belongings {
        int gems, materials, seeds, letters;
        // Compares each field, so a new one counts at once, but Own has to fill it in.
        bool operator==(const Belongings&) const = default;
    };
    static Belongings Own() {
        // Adds up any map from names to counts: 99 of one material and 98 of another make 197.
        const auto sum = [](const auto& counted) {
            int all = 0;
            for (const auto& [name, count] : counted) all += count;
            return all;
        };
        return {Gems(), sum(ItemData::data().materials), sum(ItemData::data().seeds), int(MailBoxManager::AlreadyGetEmails().size())};
    }
    // And what goes on as before when it has closed.
    struct Standing {
        // A window may stop the time, hide the HUD or let the press through to the hero behind it;
        // these fields show whether anything of that is left over.
        std::string scene;
        float time;
        bool hud;
        Belongings own;
        Vec2 hero;
        int health, energy;
        std::string weapon;
        bool operator==(const Standing&) const = default;
        // GoogleTest calls this for the message of a failed comparison, which would otherwise show
        // bare bytes.
        friend void PrintTo(const Standing& now, std::ostream* out) {
            *out << now.scene << ", time " << now.time << ", HUD " << now.hud << ", gems " << now.own.gems << ", materials "
                 << now.own.materials << ", letters " << now.own.letters << ", at " << now.hero.x << "/" << now.hero.y << ", health "
                 << now.health << ", energy " << now.energy << ", " << now.weapon;
        }
    };
    Standing Now() const {
        // The title has no HUD, which counts as not shown.
        Standing now{Scene::Name(), Time::Scale(), Hud() && Hud()->anim->GetBool("show"), Own(), {}, 0, 0, {}};
        // Place, health and weapon keep their zeros then, before and after alike, so the
        // comparison still holds.
        if (!hero) return now;
        now.hero = hero->Position(), now.weapon = hero->hand->GetWeaponKey();
        now.health = int(hero->role_attribute->hp), now.energy = int(hero->role_attribute->energy());
        return now;
    }

    // Opens a row and returns the new uppermost window. The failure isn't fatal and the result may
    // be empty, so callers that go through the table skip such a row and go on.
    static Ref<RGUIWindow> Show(const Window& window) {
        const Ref<RGUIWindow> below = RGUIWindow::Uppermost();
        window.open();
        Application::Run(1.1);  // also for what comes unasked
        const Ref<RGUIWindow> opened = RGUIWindow::Uppermost();
        EXPECT_TRUE(opened && opened != below) << "it hasn't opened";
        return opened;
    }
    // One push shows where the hand is, and it is in this window.
    void ExpectHand(const Ref<RGUIWindow>& window) {
        ShowHand();
        const Ref<Selectable> first = Selectable::Current();
        EXPECT_TRUE(first && Selectable::ByKeys()) << "no highlight";
        // The control may be missing here, which the line before has reported. The message is put
        // together only on failure, and so never for an empty one.
        EXPECT_TRUE(!first || first->object()->IsChildOf(window->object())) << "the hand is on " << first->object()->Path();
    }
    // Looks both ways: no arrow may lead out of the window to what lies behind it, and no control
    // in it may be left over. It starts from the highlight, so ExpectHand has to come first.
    static void ExpectAllWithinReach(const Ref<RGUIWindow>& window) {
        if (!Selectable::Current()) return;
        const std::vector<Ref<Selectable>> reached = WithinReach(Selectable::Current());
        for (const Ref<Selectable>& control : reached)
            EXPECT_TRUE(control->object()->IsChildOf(window->object()))
                << control->object()->Path() << " lies behind it, and is within reach";
        for (const Ref<Selectable>& control : window->object()->GetAllInChildren<Selectable>()) {
            // A control with a key of its own, or one that closes, may be out of the arrows'
            // reach, because the player can do the same without it.
            const bool has_a_key = !control->key.empty() || control->Name().find("close") != std::string::npos;  // Cancel does the same
            if (control->Usable() && Reachable(*control) && !has_a_key && control->navigation != "none" &&
                std::ranges::find(reached, control) == reached.end())
                ADD_FAILURE() << control->object()->Path() << " is out of reach";
        }
    }
    // Another one comes over it, and gives the hand back to where it was.
    void TryBelow(const Ref<RGUIWindow>& window, const Window& above) {
        SCOPED_TRACE(std::string("below ") + above.name);
        // Remembered before the other window takes the highlight; at the end exactly this control
        // has to have it again.
        const Ref<Selectable> left = Selectable::Current();
        above.open();
        Application::Run(.7);
        const Ref<RGUIWindow> over = RGUIWindow::Uppermost();
        ExpectHand(over);
        // The other one may also have opened underneath. Then the first window is still uppermost,
        // there is nothing to leave, and the hand just has to stay where it was.
        if (over != window) {
            Leave(over);
            EXPECT_TRUE(window && window->awake) << "it has gone along";
        }
        EXPECT_EQ(Selectable::Current(), left);
        // Takes away what still stands of the other one, above or below. A clone's name goes on
        // after the template's, hence starts_with.
        for (const Ref<RGUIWindow>& other : FindAllOfType<RGUIWindow>())
            if (other != window && other->awake && other->object()->name.starts_with(above.name)) Remove(other);
    }
    // Presses Cancel once and gives the closing .6 seconds. A window that has been destroyed
    // counts as left, just as one that only sleeps.
    bool Leave(const Ref<RGUIWindow>& window) {
        Cancel();
        Application::Run(.6);
        return !window || !window->awake;
    }
    // Also one that has no way back.
    static void Remove(const Ref<RGUIWindow>& window) {
        if (!window || !window->awake) return;
        // Closing alone may leave the object for later, so it is also destroyed at once and can't
        // be found as uppermost again. The HUD is then brought back by hand, which a forced end
        // might not do.
        window->CloseQuietly();
        DestroyNow(window->object());
        if (Hud()) Hud()->anim->SetBool("show", true);
        Application::Run(.1);
    }
};

// The full round for each row: open, find the hand, reach everything, have another window over it,
// leave, and find all as before. The order counts, since each check starts from the highlight that
// the one before has left.
TEST_P(Hands, WorkEveryWindow) {
    for (const Where where : {Where::hall, Where::title, Where::editor, Where::practice}) {
        Enter(where);
        for (const Window& each : Windows()) {
            if (each.where != where) continue;
            SCOPED_TRACE(each.name);
            // Taken before the window opens and compared at the very end, after Remove.
            const Standing before = Now();
            Fingers::Choose(nullptr, Fingers::by_code);  // the first push is still to come
            const Ref<RGUIWindow> window = Show(each);
            if (!window) continue;
            ExpectHand(window);
            ExpectAllWithinReach(window);
            // These two can come at any moment. The first is tried over everything, the second
            // only in the hall, and neither over itself.
            for (const std::string any_time : {"window_anti_addiction", "window_show_object"})
                if (any_time != each.name && (where == Where::hall || any_time == "window_anti_addiction"))
                    TryBelow(window, Named(any_time));
            // Leave stands first so that Cancel is pressed in any case, also for a window that may
            // refuse it.
            EXPECT_TRUE(Leave(window) || each.way == Window::wants_an_answer) << "there is no way out";
            Remove(window);
            // Leaving it has changed the game, so the following rows need fresh surroundings, and
            // a comparison would make no sense.
            if (each.way == Window::every_answer_costs) Enter(where);
            if (each.way == Window::every_answer_costs || where == Where::practice) continue;  // it leads elsewhere
            EXPECT_EQ(Now(), before);
        }
    }
}

// Goes by the over lists: bridge_checkout, for example, is tried above window_shop and then above
// window_shop_limit. Closing the upper one must leave the lower one open with its highlight in
// place.
TEST_P(Hands, WorkWhatIsOpenedFromAnother) {
    Enter(Where::hall);
    for (const Window& above : Windows())
        for (const char* name : above.over) {
            SCOPED_TRACE(name);
            const Ref<RGUIWindow> below = Show(Named(name));
            ExpectHand(below);
            TryBelow(below, above);
            Remove(below);
        }
}

// The press that has opened a window may have been one of two.
TEST_P(Hands, TakeAndDeleteNothingByTheFirstPress) {
    for (const Where where : {Where::hall, Where::title}) {
        Enter(where);
        for (const Window& each : Windows()) {
            // Windows whose every answer costs are left out, as there a press is bound to take
            // something; they have a test with a push and a press further down.
            if (each.where != where || each.way == Window::every_answer_costs) continue;
            SCOPED_TRACE(each.name);
            const Belongings before = Own();
            if (!Show(each)) continue;
            // Brings up the highlight without choosing, so Submit meets the control that a hasty
            // second press would meet.
            ShowHand();
            Submit();
            EXPECT_TRUE(Own() == before);
            while (const Ref<RGUIWindow> open = RGUIWindow::Uppermost()) Remove(open);
        }
    }
}

// A third window opens while the second is still up. When the second closes, the hand has to go to
// the third and not back to the first, where it was before.
TEST_P(Hands, GoOnInWhatHasOpenedMeanwhile) {
    Enter(Where::hall);
    const Ref<RGUIWindow> lowest = Show(Named("window_draw"));
    ExpectHand(lowest);
    const Ref<RGUIWindow> above = Show(Named("bridge_checkout"));
    Named("window_furniture").open();
    Application::Run(.7);
    EXPECT_TRUE(Leave(above));
    const Ref<RGUIWindow> between = RGUIWindow::Uppermost();
    // Furniture has to be uppermost now; if it were window_draw, the hand would be in a window
    // that is covered.
    EXPECT_TRUE(between != lowest);
    ExpectHand(between);

    Enter(Where::title);
    for (const char* closing : {"window_broadcast", "window_cloudsave", "window_language", "window_multiplayer"}) {
        SCOPED_TRACE(closing);
        ShowHand();
        Show(Named(closing));
        // The highlight was in the window that has just gone, and has to turn up in the bar
        // without a click.
        const Ref<RGUIWindow> bar = Show(Named("setting_bar"));  // it takes the other one's place
        ExpectHand(bar);
        EXPECT_TRUE(Leave(bar));
    }
}

// They come over a fight that goes on: the push was a step, and the press a blow.
TEST_P(Hands, GiveNothingUpByOnePushAndAPress) {
    Enter(Where::hall);
    const Belongings before = Own();
    for (const char* name : {"window_reborn", "window_try_again"}) {
        SCOPED_TRACE(name);
        const Ref<RGUIWindow> window = Show(Named(name));
        // Held for 1.5 seconds, like a step in a fight. One Submit falls into the push and one
        // comes after it, and neither may give the run up or pay for anything.
        pad() ? Input::TiltPad("Horizontal", -1) : Input::PressKey("left", true);
        Application::Run(1.5);
        Submit();
        pad() ? Input::TiltPad("Horizontal", 0) : Input::PressKey("left", false);
        Submit();
        EXPECT_TRUE(window && window->awake);
        EXPECT_TRUE(Own() == before);
        // Giving up would have led to another scene.
        EXPECT_EQ(Scene::Name(), "HeroRoom");
        Remove(window);
    }
}

// Goes through the templates of the content named here and looks for each window in the table or
// among the others. A new window that stands in neither fails, so it can't go untried. It needs no
// keys or pad and runs once.
TEST(EveryWindow, StandsInTheTable) {
    StartGame("Title");
    // Only loaded content shows its templates, so a window in a bundle that isn't named here would
    // go unnoticed.
    for (const char* bundle :
         {"hall", "scene_game", "level-common", "level-objects", "sandbox", "defence", "tutorial", "toturial_advance", "celler", "draw"})
        EXPECT_TRUE(Content::LoadNow(bundle)) << bundle;
    for (const std::string& name : Content::Templates())
        for (const Ref<RGUIWindow>& window : Content::FindTemplate(name)->GetAllInChildren<RGUIWindow>(true)) {
            const std::string& own = window->object()->name;
            const bool known = others.contains(own) || std::ranges::any_of(Windows(), [&](const Window& row) { return row.name == own; });
            EXPECT_TRUE(known) << own << " has to be tried with keys and with a pad: write down how it opens";
        }
    // The game was started by hand and not by a fixture, so it has to be stopped by hand too.
    Application::Stop();
}

// The names end in keys or pad instead of a number, which tells at once which of the two has
// failed.
INSTANTIATE_TEST_SUITE_P(With, Hands, testing::Values("keys", "pad"), [](const auto& each) { return std::string(each.param); });

}  // namespace
