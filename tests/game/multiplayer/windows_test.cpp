// The title's window for playing together, and the menu that chooses step by step.
#include "../screens/screen.h"
#include "game/data/saves/data_util.h"
#include "game/data/saves/item_data.h"
#include "game/data/saves/statistic_data.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/lists/game_constants.h"
#include "game/foundation/lists/game_modes.h"
#include "game/multiplayer/discovery.h"
#include "game/multiplayer/lobby_menu.h"
#include "game/multiplayer/multiplayer_window.h"
#include "game/multiplayer/net_controller_manager.h"
#include "game/multiplayer/net_player_controller.h"
#include "game/multiplayer/network_manager.h"
#include "game/screens/title/title.h"
#include "game/workshop/gain_windows.h"

namespace {

// Plays through the title's window for joining or hosting a game, and through the lobby menu where
// hero, skin and ring are chosen. Each test starts at the title with fresh battle and item data
// and opens the window by its button. Rooms come in as texts handed straight to the discovery, so
// no other device is needed; taps and keys then work on the window, and the results are read from
// its tabs, the network manager and the discovery.
class RoomWindow : public AtTheScreen {
protected:
    void SetUp() override {
        BattleData::ResetData();
        ItemData::ResetData();
        Start("Title");
        RGNetWorkManager::Inst()->networkPort = 0;
        FindOfType<UITitle>()->BtnMultiplayerClick();
        Application::Run(1);
        window = FindOfType<UIWindowMultiplayer>();
    }
    Ref<UIWindowMultiplayer> window;
};

TEST_F(RoomWindow, ListsEachRoomOnceAndGreysThoseThatCannotBeJoined) {
    Tap(window->Find("tab0/btn_join"));
    const std::string ours = RoomText::OurProtocol();
    // The first two rooms can be joined. The third has a 0 added to our protocol, the fourth says
    // False where a new game would say True, the fifth has a dash inside its name, which is also
    // the sign between the fields, and the last sends nothing at all.
    const std::pair<std::string, bool> rooms[] = {
        {"Den-False-V 1.2.3-" + ours + "-True-7-0", true},
        {"<b>Rush</b>-True-V 1.0-" + ours + "-True-8-1", true},
        {"Changed-False-V 2.2.1-" + ours + "0-True-7-0", false},
        {"Saved-False-V 1.2.3-" + ours + "-False-7-0", false},
        {"A-B-False-V 1.2.3-" + ours + "-True-7-0", false},
        {"Old-False-V 0.9-0025-True-7-0", false},
        {"", false},
    };
    // Each host is reported twice from one address and must still fill a single row. The ++k in
    // the last check both expects the new count and moves on to the next address and row.
    for (int k = 0; const auto& [text, open] : rooms) {
        for (int again = 0; again < 2; ++again) MyDiscovery::Inst()->OnValidHost("127.0.0." + std::to_string(k + 1), 23333, text);
        const Ref<Text> name = window->Find("tab2/grid/view/content/room_" + std::to_string(k) + "/Text")->Get<Text>();
        EXPECT_EQ(name->colour.r > .9f, open) << text;
        // The tags in "<b>Rush</b>" come from somebody else's room name and must be shown as plain
        // letters.
        EXPECT_FALSE(name->rich);
        EXPECT_EQ(window->room_count, ++k);
    }
    Application::Run(.2);
    ExpectTextsToFit(window->object());
    // Both rows tapped here are grey, but they differ: room_2 speaks another protocol, so nothing
    // is tried, while room_3 is knocked at all the same.
    Tap(window->Find("tab2/grid/view/content/room_2"));
    EXPECT_FALSE(window->isConnecting);
    Tap(window->Find("tab2/grid/view/content/room_3"));
    EXPECT_TRUE(window->isConnecting) << "only its host knows whether the saved run has ended";
    // The first close ends the attempt to connect; the second, with no attempt left, empties the
    // list and stops the search.
    window->CloseBtnClick();

    window->CloseBtnClick();
    EXPECT_EQ(window->room_count, 0);
    EXPECT_FALSE(MyDiscovery::Inst()->isDiscovering());
}

TEST_F(RoomWindow, WhoeverContinuesARunFindsTheListAgainWhenHeWasAway) {
    for (const bool continues : {false, true}) {
        window->isContinue = continues;
        window->OnChangeTab(UIWindowMultiplayer::join_tab);
        // Pausing and resuming stands for leaving the game and coming back. Without a run to
        // continue, the window falls back to its start tab and the search ends; with one, both
        // stay as they were.
        for (const bool paused : {true, false}) World::Pause(paused);
        EXPECT_EQ(window->this_tab_index, continues ? UIWindowMultiplayer::join_tab : UIWindowMultiplayer::start_tab);
        EXPECT_EQ(MyDiscovery::Inst()->isDiscovering(), continues);
    }
}

TEST_F(RoomWindow, WhoeverHasKnockedElsewhereMeanwhileCanKnockHereAgain) {
    Tap(window->Find("tab0/btn_join"));
    const std::pair<std::string, std::string> rooms[] = {{"127.0.0.1", "True"}, {"127.0.0.2", "False"}};  // a new run, and one without him
    for (const auto& [address, begins] : rooms)
        MyDiscovery::Inst()->OnValidHost(address, 23333, "Den-False-V 1.2.3-" + RoomText::OurProtocol() + "-" + begins + "-7-0");
    // The third knock is the one that matters: room 0 was tried before, and after a visit to room
    // 1 its address must be taken up again.
    for (const int room : {0, 1, 0}) {
        Tap(window->Find("tab2/grid/view/content/room_" + std::to_string(room)));
        Application::Run(.5);
        EXPECT_EQ(RGNetWorkManager::Inst()->networkAddress, rooms[room].first);
    }
}

TEST_F(RoomWindow, WhoPlaysWithKeysFindsTheFrameOnTheWayBackIfThereIsOne) {
    for (const std::string last_host : {"127.0.0.9", ""}) {
        BattleData::data().serverAddress = last_host;
        window->OnChangeTab(UIWindowMultiplayer::start_tab);
        // A key press before the change of tab lets the window know that keys are in use, so that
        // the new tab has to offer a selected button.
        Press("down");
        window->OnChangeTab(UIWindowMultiplayer::join_tab);
        ASSERT_TRUE(Selectable::Current());
        EXPECT_EQ(Selectable::Current()->Name(), last_host.empty() ? "btn_address" : "btn_last_host");
    }
}

TEST_F(RoomWindow, WhatIsTypedTakesThePlaceOfTheOfferedAddressAndEnterKnocksThere) {
    BattleData::data().serverAddress = "127.0.0.9";
    Tap(window->Find("tab0/btn_join"));
    for (const std::string typed : {"", "127.0.0.1"}) {
        Tap(window->Find("tab2/btn_address"));
        Input::Type(typed);
        Application::Run(.1);
        Press("return");
        EXPECT_TRUE(window->isConnecting);
        EXPECT_FALSE(window->Find("tab2/ip_dialog")->ActiveSelf());
        Press("return");  // once more, by mistake: he still means that address
        EXPECT_EQ(RGNetWorkManager::Inst()->networkAddress, typed.empty() ? "127.0.0.9" : typed);
        // Ends the attempt, so that the next round can open the address again.
        window->CloseBtnClick();
    }
}

TEST_F(RoomWindow, WhoComesToTheAddressWithKeysTypesItAtOnce) {
    Press("down");
    window->OnChangeTab(UIWindowMultiplayer::join_tab);
    // This return opens the address from the selected button, with no tap in between; the later
    // one knocks.
    Press("return");
    Input::Type("127.0.0.1");
    Application::Run(.1);
    Press("return");
    EXPECT_EQ(RGNetWorkManager::Inst()->networkAddress, "127.0.0.1");
    window->CloseBtnClick();
}

TEST_F(RoomWindow, ABossRushNeedsATicketAndTheRoomsTextSaysWhatIsPlayed) {
    ExpectTextsToFit(window->object());
    Tap(window->Find("tab0/btn_host"));
    ExpectTextsToFit(window->object());
    const Ref<Object> boss_rush = window->Find("tab1/Toggles/bossrush");
    // Without a ticket the tap leaves the toggle off. After one is added, the same toggle can be
    // switched on.
    Tap(boss_rush);
    EXPECT_FALSE(boss_rush->Get<Toggle>()->is_on);
    ItemData::data().AddMaterial(RGGameConst::MAT_TICKET_BOSSRUSH, 1);
    Tap(boss_rush->Find("label"));  // the words beside it
    // The dash and the colon are dropped, so "A-b:c" is announced as "Abc". A dash left in the
    // name would be taken for the end of a field.
    window->Find("tab1/input")->Get<InputField>()->Set("A-b:c");
    Tap(window->Find("tab1/btn_build"));
    // Hosting loads another scene, which takes no fixed number of frames. The limit lets the test
    // fail instead of waiting for ever.
    for (int frame = 0; frame < 100000 && Scene::Name() != "HeroRoom"; ++frame) Application::Step();

    const RoomText room = RoomText::Parse(MyDiscovery::Inst()->broadcastData());
    EXPECT_EQ(room.name, "Abc");
    EXPECT_EQ(room.gameMode, int(emGameMode::BossRush));
    EXPECT_TRUE(room.newGame);
    EXPECT_EQ(room.gameId, BattleData::data().gameId);
    EXPECT_EQ(NetControllerManager::Inst()->playerCount, 1);
}

TEST_F(RoomWindow, TheLobbyMenuGivesARingAndChoosesStepByStep) {
    window->CloseBtnClick();
    FindOfType<UITitle>()->object()->SetActive(false);
    ASSERT_TRUE(RGNetWorkManager::Inst()->StartHost());
    // Hero 2 is the one chosen below, so he has to be owned before the menu is made.
    DataUtil::SetHeroUnlock(2, true);
    const Ref<UIMulMenu> menu = Clone(ResourcesUtil::Load<UIMulMenu>("ui_mul_menu"), FindObject("/Canvas"));
    Application::Run(1);
    const int ring = menu->ring_index;
    // The menu has given this ring on opening, and the statistics must have counted it once.
    EXPECT_EQ(StatisticData::data().GetObtainTime("ring_" + std::to_string(ring)), 1);
    menu->GetInChildren<UIWinodwShowObject>()->BtnClick();
    Application::Run(1);
    ExpectTextsToFit(menu->object());
    const auto tap = [&](const std::string& path) { Tap(menu->Find("UI_Net_Menu/mask_down/" + path)); };

    Pad("BtnL");
    EXPECT_EQ(menu->hero_index, 14);
    Pad("BtnA");
    EXPECT_EQ(menu->state, UIMulMenu::hero_step) << "that hero isn't owned";
    tap("Viewport_char/Content/Btn2"), tap("BtnYes");
    tap("Viewport_skin/Content/Btn1"), Pad("BtnA");
    EXPECT_EQ(menu->state, UIMulMenu::skin_step) << "nor is that skin";
    tap("Viewport_skin/Content/Btn0"), tap("BtnYes");
    // Any ring but the given one will do: from ring 3 this goes round to 0. As it isn't owned, the
    // button to confirm must vanish.
    tap("Viewport_ring/Content/Btn" + std::to_string((ring + 1) % 4));
    EXPECT_FALSE(menu->Find("UI_Net_Menu/mask_down/BtnYes")->Active());
    tap("Viewport_ring/Content/Btn" + std::to_string(ring)), tap("BtnYes"), tap("BtnYes");

    const Ref<NetPlayerController> own = NetControllerManager::Inst()->localController;
    EXPECT_EQ(own->battleData->playerIndex, 2);
    EXPECT_EQ(own->GetWeaponName(1), "ring_" + std::to_string(ring));
    EXPECT_TRUE(menu->multiInfos[0]->Find("weapon_2")->Active());
    // The first no takes back the choice, so the index is -1 and the ring's place is empty; the
    // second leaves the lobby and ends the hosting.
    tap("BtnNo");
    EXPECT_EQ(own->battleData->playerIndex, -1);
    EXPECT_EQ(own->GetWeaponName(1), "");
    tap("BtnNo");
    EXPECT_FALSE(NetworkServer::active());
}

}  // namespace
