// Each of the workshop's windows on each kind of screen, with fingers, keys and a pad.
#include <set>

#include "game/data/tables/item_info.h"
#include "game/data/tables/weapon_info.h"
#include "game/foundation/content/build_settings.h"
#include "game/workshop/chest_window.h"
#include "game/workshop/offer_windows.h"
#include "game/workshop/share_windows.h"
#include "game/workshop/slot_window.h"
#include "game/workshop/statistics_window.h"
#include "game/workshop/task_window.h"
#include "workshop.h"

// Opens the windows in a house rich enough to fill their lists, so that layout and navigation are
// tried with rows present and not on empty panels.
class EveryWindow : public InTheWorkshop {
protected:
    // Eight finds of each weapon are enough for the forge to offer every forgeable one. The screen
    // size goes to Enter, so another size means entering again.
    void EnterRich(Vec2 screen = {1280, 720}) {
        Enter(screen);
        for (const ItemInfoRow& row : ItemInfo::info().materials) Hold(row.name, 99);
        for (const WeaponInfoRow& row : WeaponInfo::info().weapons) StatisticData::data().object2ObtainTime[row.name] = 8;
        Own().tokenTickets["token_seed_none_1"] = 1;
        TaskDatas::data().AddDailyTask();
    }
    // Gives functions and not windows, because each window is opened several times over: once for
    // each language, or once for the keys and once for the pad.
    static std::vector<std::function<Ref<RGUIWindow>()>> Openers() {
        return {Station,
                Forge,
                [] { return Show<UIMaterialChest>("window_chest"); },
                [] { return Show<UITokenTicket>("window_token_ticket"); },
                [] { return Show<UISlot>("window_slot"); },
                [] { return Show<UIWindowPlutus>("window_plutus"); },
                [] { return Show<UIWindowStatistics>("window_statistics", 1); },
                [] { return Show<UIWindowShareUnlockSkin>("window_share_unlockskin_0"); },
                UIWindowShopLimit::ShowWindow,
                [] { return OpenWindow<UITask>("window_task"); },
                [] { return OpenWindow<UIWindowEggTips>("window_egg_tips"); }};
    }
    // The name comes as a separate argument because the window should no longer exist by then, and
    // a reference to a destroyed one tests false. A window that closes must also release the pause
    // and leave time running at its normal scale.
    static void ExpectGone(const Ref<RGUIWindow>& window, const std::string& name) {
        Application::Run(.4);
        EXPECT_FALSE(window || UICanvas::GetInstance()->IsWindowPauseAwake()) << name;
        EXPECT_EQ(Time::Scale(), 1) << name;
    }
};

TEST_F(EveryWindow, FitsEveryScreenAndClosesByAFinger) {
    // The second number is the cut-out of the screen: the wide screen is tried with it at 90 and
    // at -90, the other two without any.
    const std::pair<Vec2, int> screens[] = {{{1280, 720}, 0}, {{1600, 720}, 90}, {{1600, 720}, -90}, {{960, 720}, 0}};
    for (bool first = true; const auto& [screen, cut_out] : screens) {
        // The fixture is already set up for the first screen. Each later one has to tear down the
        // running game before it can enter anew at another size.
        if (!std::exchange(first, false)) TearDown();
        EnterRich(screen);
        BuildSettings::Set("test_cut_out", cut_out);
        for (const auto& open : Openers())
            for (const char* language : {"Chinese", "English"}) {
                // Switched before the window opens, so that the window is built in this language.
                UiUtil::SwitchLanguage(language);
                const Ref<RGUIWindow> window = open();
                // Taken while the window lives, for the messages after it has closed.
                const std::string name = window->Name();
                Application::Run(.35);
                // Where there is a list of rows, one of them is chosen first, so that the controls
                // and texts of its details are measured too.
                if (const Ref<Object> row = window->Find("review_panel/item_list/view/content")) Tap(row->Child(2));
                Ref<Object> close;
                for (const Ref<Selectable>& control : window->object()->GetAllInChildren<Selectable>()) {
                    const Rect area = control->Get<Place>()->ScreenArea(), safe = Screen::SafeArea();
                    // Noted before the scroll views are skipped, so the button is found wherever
                    // it sits.
                    if (control->Name() == "close") close = control->object();
                    // Rows in a scroll view may rightly lie beyond the edge until they are
                    // scrolled to.
                    if (control->GetInParents<ScrollView>()) continue;
                    // With two opposite corners inside the safe area, the whole rectangle is
                    // inside.
                    EXPECT_TRUE(safe.Contains({area.x, area.y}) && safe.Contains(area.Max())) << control->object()->Path() << screen.x;
                }
                ExpectTextsToFit(window->object());
                Tap(close);
                ExpectGone(window, name);
            }
        // Set back here because the next round enters the room before it sets its own cut-out.
        BuildSettings::Set("test_cut_out", 0);
        Application::Run(.2);
    }
}

TEST_F(EveryWindow, LetsKeysReachEveryControlAndClosesByKeyOrPad) {
    EnterRich();
    for (const auto& open : Openers())
        for (const bool pad : {false, true}) {
            const Ref<RGUIWindow> window = open();
            const std::string name = window->Name();
            Application::Run(.35);
            // The walk starts from whatever the window selected by itself when it opened. Without
            // a selection inside the window, keys and pad would have nowhere to begin, so the test
            // stops there.
            std::vector<Ref<Selectable>> reached{Selectable::Current()};
            ASSERT_TRUE(reached[0] && reached[0]->object()->IsChildOf(window->object())) << name;
            // Spreads out from the first control: each newly found one is appended and later tried
            // in its turn, until no move finds another. It goes by index because the vector grows
            // meanwhile. The pad skips the walk and only tries closing.
            for (std::size_t i = 0; !pad && i < reached.size(); ++i)
                for (const Vec2 way : {Vec2{0, -1}, Vec2{0, 1}, Vec2{1, 0}, Vec2{-1, 0}}) {
                    // Selected again before each of the four moves, since the move before may have
                    // led away from it.
                    reached[i]->Select();
                    reached[i]->Move(way);
                    if (!std::count(reached.begin(), reached.end(), Selectable::Current())) reached.push_back(Selectable::Current());
                }
            // Controls whose navigation is "none" are left out of keyboard travel on purpose and
            // need not be reached.
            for (const Ref<Selectable>& control : window->object()->GetAllInChildren<Selectable>())
                EXPECT_TRUE(pad || control->navigation == "none" || std::count(reached.begin(), reached.end(), control))
                    << control->object()->Path();
            pad ? Pad("Cancel") : Press("escape");
            ExpectGone(window, name);
        }
}

TEST_F(EveryWindow, APadAloneForgesAWeapon) {
    EnterRich();
    Forge();
    Application::Run(.35);
    for (const char* button : {"BtnR", "Down", "Down", "Submit", "Submit"}) Pad(button);
    // EnterRich gave 99 of each material, so any less iron shows that a weapon was really paid
    // for.
    EXPECT_LT(Own().GetMaterialCount("material_iron"), 99);
}
