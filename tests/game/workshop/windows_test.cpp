/*
 * Opens the windows for gains, the shop and the certificates on a bare canvas, without a room or a
 * hero around them. A test clones a window from its template or lets the game's own helper open
 * it, gives it something to show, lets some time run and then taps or presses keys. Closing has
 * two stages that the tests tell apart: awake turns false at once, while the object itself goes a
 * little later. Several tests also watch Time::Scale, which is 0 while a gain is shown and must be
 * 1 again afterwards.
 */
#include "../screens/screen.h"
#include "engine/interface/build.h"
#include "game/data/saves/item_data.h"
#include "game/data/saves/save_manager.h"
#include "game/data/saves/statistic_data.h"
#include "game/data/tables/rewards.h"
#include "game/foundation/lists/game_modes.h"
#include "game/foundation/lists/heroes_and_pets.h"
#include "game/foundation/lists/item_kinds.h"
#include "game/with_store.h"
#include "game/workshop/certificate.h"
#include "game/workshop/gain_windows.h"
#include "game/workshop/gifts.h"
#include "game/workshop/shop_window.h"

class Workshop : public AtTheScreen {
protected:
    // The singletons are cloned before the save manager is asked for and initialised, and the
    // canvas comes before the first frame, so a test begins with all of them in place.
    void SetUp() override {
        Start();
        Clone(Content::FindTemplate("singleton_group"));
        RGSaveManager::Inst()->Init();
        canvas = MakeCanvas("Canvas");
        Application::Step();
    }
    // Only clones the window under the canvas. It shows nothing until the test calls its
    // SetUpWindow or ShowWindow.
    template <class T> Ref<T> Window(const char* name) { return Clone(Content::FindTemplate(name), canvas)->Get<T>(); }
    Ref<Object> canvas;
};

TEST_F(Workshop, ShowsOneGain) {
    UIWinodwShowObject::ShowUIWinowObjectWithFlag(Sprite::Named("seed_shallot"), Sprite::Named("plant_shallot"), 0, 0, 30, "Shallot");
    const Ref<UIWinodwShowObject> below = FindOfType<UIWinodwShowObject>();
    EXPECT_EQ(Time::Scale(), 0);
    EXPECT_TRUE(below->img_flag->object()->Active());
    // The game stands still at scale 0, yet the frames run on and the window can finish opening
    // before its texts are measured.
    Application::Run(.4);
    ExpectTextsToFit(below->object());
    // A second window on top of the first. The tap and the key below must each close one of them,
    // the upper first.
    const Ref<UIWinodwShowObject> above = Window<UIWinodwShowObject>("window_show_object");
    above->SetUpWindow(Sprite::Named("icon_gem"), "Gems");
    EXPECT_FALSE(above->img_flag->object()->Active());
    Application::Run(.4);
    Tap(above->Find("ok"));
    EXPECT_TRUE(below->awake) << "a tap closes the one that is tapped";
    EXPECT_FALSE(above->awake);
    Press("escape");
    EXPECT_FALSE(below->awake);
    EXPECT_EQ(Time::Scale(), 1);
    // By now the closed window is destroyed, which empties the Ref.
    Application::Run(.6);
    EXPECT_FALSE(below);
}

TEST_F(Workshop, ShowsSeveralGains) {
    int calls = 0;
    const auto cells = [](const Ref<UIWinodwShowObjects>& window) { return window->item_icon_root_tf->ChildCount(); };
    Ref<UIWinodwShowObjects> window = Window<UIWinodwShowObjects>("window_show_objects");
    // Three of the six entries get a cell: the seed, the iron and the blueprint. The unknown name
    // is passed over without leaving a gap, and the wood, which stands behind the None entry,
    // isn't shown.
    window->SetUpWindow({{emItemType::Seed, "plant_shallot_seed", 1},
                         {emItemType::Material, "material_iron", 3},
                         {emItemType::Material, "no_such_thing", 1},
                         {emItemType::BluePrint, "blueprint_weapon_016", 1},
                         {emItemType::None, "", 0},
                         {emItemType::Material, "material_wood", 1}},
                        [&] { ++calls; });
    ASSERT_EQ(cells(window), 3);
    // A cell holds several faces and shows the one that suits its kind, so the face has to be
    // named to find its text.
    const auto title = [&](int i, const char* face) {
        return window->item_icon_root_tf->Child(i)->Find(face)->Find("Text")->Get<Text>()->text;
    };
    // A single thing has no number behind its name, three of a kind have " × 3".
    EXPECT_EQ(title(0, "item").find(" × "), std::string::npos);
    EXPECT_NE(title(1, "item").find(" × 3"), std::string::npos);
    // The third cell is the blueprint, which uses another face than the plain item.
    EXPECT_FALSE(window->item_icon_root_tf->Child(2)->Find("item")->Active());
    Application::Run(.4);
    // The key closes the window and calls back. The click that follows meets a window that is
    // already closing and must not call a second time.
    Press("return");
    window->BtnClick();
    EXPECT_EQ(calls, 1);
    Application::Run(.6);

    // With nothing to show there is no window that could stay.
    EXPECT_FALSE(UIWinodwShowObjects::ShowUIWinowObject({}));
    EXPECT_FALSE(UIWinodwShowObjects::ShowUIWinowObject({{emItemType::Material, "no_such_thing", 1}}));
    window = Window<UIWinodwShowObjects>("window_show_objects");
    // Here the window exists already when it turns out to be empty, so it has to call back at once
    // and remove itself, without leaving the game paused.
    window->SetUpWindow({{emItemType::None, "", 0}}, [&] { ++calls; });
    EXPECT_EQ(calls, 2) << "whoever waits for it goes on";
    Application::Run(.1);
    EXPECT_FALSE(FindOfType<UIWinodwShowObjects>(true));
    EXPECT_EQ(Time::Scale(), 1);
}

TEST_F(Workshop, HoweverManyGainsThereAreAllLieInTheWindow) {
    for (const int count : {1, 6, 7, 13, 40}) {
        const Ref<UIWinodwShowObjects> window = UIWinodwShowObjects::ShowUIWinowObject(
            std::vector<PickableInfo>(std::size_t(count), {emItemType::Material, "material_iron", 1}));
        Application::Run(.4);
        // Areas are taken on the screen, after layout and scaling, so they can be compared
        // although the cells and the button have different parents.
        const Rect frame = window->Get<Place>()->ScreenArea(), button = window->Find("ok")->Get<Place>()->ScreenArea();
        EXPECT_GT(frame.y, 0);
        std::vector<Rect> cells;
        for (int i = 0; i < count; ++i) {
            const Rect cell = cells.emplace_back(window->item_icon_root_tf->Child(i)->Get<Place>()->ScreenArea());
            // With both opposite corners in the frame the whole cell is in it.
            EXPECT_TRUE(frame.Contains({cell.x, cell.y}) && frame.Contains(cell.Max()) && !cell.Overlaps(button)) << i << " of " << count;
            // The first cell has no neighbour, and the test of i keeps the index from going below
            // zero. The current cell is already in the list, so i - 1 is the one before it.
            EXPECT_FALSE(i > 0 && cell.Overlaps(cells[std::size_t(i) - 1])) << i << " of " << count;
        }
        // Destroyed at once instead of closed, so that the next count doesn't meet a window that
        // is still fading.
        DestroyNow(window->object());
    }
}

TEST_F(Workshop, ANewHeroIsShownLikeThings) {
    // The hero and the pet come in one gift and must share one window, each under a root of its
    // own.
    Gifts::Give({std::make_shared<HeroRewarInfo>(emHero::Mage), std::make_shared<PetRewardInfo>(emPet::Dog)}, {});
    const Ref<UIWinodwShowObjects> window = FindOfType<UIWinodwShowObjects>();
    ASSERT_TRUE(window && window->awake);
    EXPECT_EQ(window->Find("rewardInfo_root/hero_root")->ChildCount(), 1);
    EXPECT_EQ(window->Find("rewardInfo_root/pet_root")->ChildCount(), 1);
    Application::Run(.4);
    EXPECT_EQ(Time::Scale(), 0);
    Tap(window->Find("ok"));
    EXPECT_FALSE(window->awake);
    EXPECT_EQ(Time::Scale(), 1);
}

TEST_F(Workshop, TheShopWakesOnlyWhomItPutToSleep) {
    // It has a name so that the store lasts until the end of the test and not just for this
    // statement.
    const WithStore there;
    const Ref<RGUIWindow> caller = Add(canvas, "window", "caller", "640x320")->Add<RGUIWindow>();
    // In the first round the caller is awake when the shop opens, in the second it sleeps already.
    // The shop has to leave it as it was, so in the second round closing must not wake it.
    for (const bool open : {true, false}) {
        caller->awake = open;
        const Ref<UIWinodwShop> shop = Window<UIWinodwShop>("window_shop");
        shop->ShowWindow(caller);
        EXPECT_FALSE(caller->awake);
        Application::Run(.4);
        const int gems = RGSaveManager::Inst()->GetGem();
        Tap(shop->Find("option2/btn_buy"));
        Press("escape");  // leaves the checkout
        EXPECT_TRUE(shop->awake) << "nothing was paid";
        EXPECT_EQ(RGSaveManager::Inst()->GetGem(), gems);
        // The first escape ended only the checkout, this one reaches the shop itself.
        Press("escape");
        EXPECT_FALSE(shop->awake);
        EXPECT_EQ(caller->awake, open);
        // Puts the caller back to sleep while the closed shop disappears. The next round sets it
        // anew.
        caller->awake = false;
        Application::Run(.6);
    }
    // With a card in hand the shop must not offer option5, whose button is looked for below. This
    // time there is no caller, which ShowWindow has to bear too.
    PlayerSaveData::reborn_card = 1;
    const Ref<UIWinodwShop> shop = Window<UIWinodwShop>("window_shop");
    shop->ShowWindow({});
    Application::Run(.1);
    EXPECT_FALSE(shop->Find("option5/btn_buy")->Active());
    ExpectTextsToFit(shop->object());
    PlayerSaveData::show_ad_time = 1;
    // Counted from here over all three calls below: two with true and one with false bring 700
    // gems together.
    const int gems = RGSaveManager::Inst()->GetGem();
    shop->GetCoinVideo(true);
    PlayerSaveData::show_ad_time = 2;
    shop->GetCoinVideo(true), shop->GetCoinVideo(false);
    EXPECT_EQ(RGSaveManager::Inst()->GetGem(), gems + 700);
}

TEST_F(Workshop, CertificatesTellWhatWasWon) {
    const auto open = [&] { return Window<UIWindowCertificate>("window_certificate"); };
    Ref<UIWindowCertificate> window = open();
    // The history is still empty, so index 0 names no entry and the window has to stay asleep.
    window->ShowHistoryWindow(0);
    EXPECT_FALSE(window->awake) << "nothing has been won";
    window->ShowWindow(0, emGameMode::Normal, true);
    EXPECT_TRUE(window->awake) << "missing records leave it empty";
    EXPECT_FALSE(window->text_weapon1->object()->Active());
    Press("e");
    EXPECT_FALSE(window->awake);
    EXPECT_EQ(Time::Scale(), 1);

    // Entries are counted from the oldest: this one is index 0 and the next is index 1. They
    // differ in mode, weapons and the last number, so that each certificate shows whose data it
    // took.
    StatisticData::data().AddNewPassHistory({emGameMode::BossRush, 0, 0, {"weapon_008"}, true, "26-12-31", "00:10:03", 0});
    StatisticData::data().AddNewPassHistory({emGameMode::Normal, 0, 0, {"weapon_008", "weapon_016"}, false, "27-01-02", "01:02:03", 4});
    // A separate record with another date. A certificate that read it instead of its own entry
    // would show 20-01-01.
    StatisticData::data().UpdatePassInfoStr("pass_bossrush_pass_time", "20-01-01", false);
    window = open();
    window->ShowHistoryWindow(0);
    EXPECT_EQ(window->text_pass_time->text, "26-12-31") << "its own date";
    EXPECT_EQ(window->img_gem->sprite, window->gem_list.back());
    EXPECT_TRUE(window->img_mode_icon->object()->Active());
    EXPECT_TRUE(window->img_mode_icon2->object()->Active());
    // This run was won with one weapon, so the second text has to be hidden and not left with an
    // old name.
    EXPECT_FALSE(window->text_weapon2->object()->Active());
    Application::Run(.4);
    ExpectTextsToFit(window->object());
    Tap(window->Find("close"));
    EXPECT_FALSE(window->awake);
    window = open();
    window->ShowHistoryWindow(1);
    EXPECT_EQ(window->img_badge_bg->sprite, window->bgdge_bg_list2[1]);
    EXPECT_FALSE(window->img_mode_icon->object()->Active());
    EXPECT_TRUE(window->text_weapon2->object()->Active());
    // The number in the file's name goes up with each picture, so the second share mustn't
    // overwrite the first.
    for (const char* picture : {"/Screenshot_1.png", "/Screenshot_2.png"}) {
        window = open();
        window->ShowHistoryWindow(1);
        Application::Run(.4);
        Tap(window->btn_share);
        // Asking the size of a file that isn't there throws, which fails the test as well. The
        // limit of 1000 bytes rules out an empty picture.
        EXPECT_GT(std::filesystem::file_size(Files::Folder() + picture), 1000u);
    }
}
