// From one scene to the next, together.
#include "game/data/saves/player_save_data.h"
#include "game/enemies/enemy_maker.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/hud/hud_canvas.h"
#include "game/lobby/room_door.h"
#include "game/multiplayer/discovery.h"
#include "game/multiplayer/multiplayer_window.h"
#include "game/objects/focus.h"
#include "game/screens/run/pause_window.h"
#include "game/screens/run/statement.h"
#include "in_a_level.h"

namespace {

using Scenes = InALevel;

void Report(std::string scene) { NetworkClient::Send(MsgReadyNextScene, ToWire(StringMessage{scene})); }

bool ShowsTab(int tab) {
    const Ref<UIWindowMultiplayer> window = FindOfType<UIWindowMultiplayer>();
    return window && window->this_tab_index == tab;
}

TEST_F(Scenes, AGuestWaitsAtThePortalUntilTheHostHasGoneThrough) {
    company.Host(2).Script(false);
    company.Join();
    ASSERT_TRUE(company.Until([&] { return guest().Ask([] { return bool(Focus::OwnHero()); }); }));
    company.Run(2);
    guest().Script(false);
    guest().Ask([] {
        Focus::OwnHero()->SetPosition(FindOfType<RoomDoorEnter>()->Position() - Vec2{0, 2});
        Focus::OwnHero()->RoleMove({{0, 1}, 1});
    });
    company.Run(1);
    guest().Ask([] { Focus::OwnHero()->RoleMove({}); });
    company.Run(1);
    EXPECT_EQ(guest().Scene(), "HeroRoom");

    // Each has a hall of his own, with things that ask nobody.
    guest().Ask([] { Clone(ResourcesUtil::Load("vending_machine"), Vec2{})->name = "machine"; });
    company.Run(.1);
    guest().Ask([] {
        const Ref<Object> machine = FindObject("/machine");
        Coins() = 100;
        for (int presses = 0; presses < 2; ++presses) Focus::OwnHero()->SetItemtf(machine), Focus::OwnHero()->TriggerItem();
        EXPECT_LT(Coins(), 100);
        EXPECT_EQ(machine->Find("item")->ChildCount(), 1);
    });

    host().Script(true);
    ASSERT_TRUE(company.Until([&] { return host().Scene() == "Multi_Room"; }));
    EXPECT_FALSE(host().Ask([] { return FindObject("/Canvas")->Find("btn_start")->Active(); }));
    EXPECT_TRUE(company.AllReach("Scene_Game")) << "the guest, who stood there, wasn't taken along";
}

TEST_F(Scenes, ANewcomerJoinsFromTheListAndPlaysByTheHostsRules) {
    company.Start("--port 0 --host 2");
    ASSERT_TRUE(company.Until([&] { return host().Ask([] { return ShowsTab(UIWindowMultiplayer::build_tab); }); }));
    host().Ask([] {
        FindOfType<UIWindowMultiplayer>()->badass_mode = true;
        FindOfType<UIWindowMultiplayer>()->battle_factors = {emBattleFactor::MoreBuff};
    });
    ASSERT_TRUE(company.Until([&] { return (company.port = host().Ask([] { return NetworkServer::Port(); })) != 0; }));
    company.Join();
    ASSERT_TRUE(company.Until([&] { return guest().Ask([] { return ShowsTab(UIWindowMultiplayer::join_tab); }); }));
    const auto choose = [](std::string room) {
        PlayerSaveData::first_in_room = 0, PlayerSaveData::has_tutorial = 0;
        MyDiscovery::Inst()->OnValidHost("127.0.0.1", UDPDiscovery::hostPort, room);
        FindOfType<UIBtnRoomList>()->OnBtnClick();
    };
    guest().Ask(choose, host().Ask([] { return MyDiscovery::Inst()->broadcastData(); }));
    ASSERT_TRUE(company.AllReach("Scene_Game"));
    const auto rules = [] {
        const BattleData& run = BattleData::data();
        return Format("level {0}, hard {1}, {2} talents",
                      {std::to_string(Level()), std::to_string(run.isBadass()), std::to_string(run.buffCount)});
    };
    EXPECT_EQ(Agreed(rules), "level 1, hard 1, 8 talents");
    EXPECT_NE(Agreed([] { return BattleData::data().gameId; }), 0);
    const auto built = [] {
        return std::ranges::all_of(MapManager::Instance()->all_room, [](const Ref<RGRoomX>& room) { return !room->floor_list.empty(); });
    };
    ASSERT_TRUE(company.UntilAll(built));
    Agreed([] { return Layout(); });
}

// He hears whom the host plays in the frame in which his hall is loaded.
TEST_F(Scenes, ANewcomerFromTheListFindsNoDungeonInHisHall) {
    company.Host(2).Script(false);
    company.Join();
    ASSERT_TRUE(company.Until([&] { return guest().Ask([] { return ShowsTab(UIWindowMultiplayer::join_tab); }); }));
    guest().Script(false);
    const auto choose = [](std::string room) {
        MyDiscovery::Inst()->OnValidHost("127.0.0.1", UDPDiscovery::hostPort, room);
        FindOfType<UIBtnRoomList>()->OnBtnClick();
    };
    guest().Ask(choose, host().Ask([] { return MyDiscovery::Inst()->broadcastData(); }));
    while (host().Ask([] { return PlayerCount(); }) < 2) guest().Turn(1), host().Turn(1);
    host().Ask([] { OwnPlayer()->UploadData(true); });
    company.Run(1);
    ASSERT_EQ(guest().Scene(), "HeroRoom");
    EXPECT_FALSE(guest().Ask([] { return bool(MapManagerLevel::GetInstance()); }));
    guest().Script(true);
    EXPECT_TRUE(company.Until([&] { return guest().Ask([] { return bool(Focus::OwnHero()); }); })) << "he can't choose a hero";
}

TEST_F(Scenes, WhoLeavesIsNeitherCountedNorAwaited) {
    Begin(3);
    company[2].stalled = true;
    LeaveLevel();
    company.Run(1);
    EXPECT_EQ(host().Ask([] { return int(NetControllerManager::Inst()->readyClient.size()); }), 1);
    guest().Quit();
    company.Run(2);
    EXPECT_EQ(host().Scene(), "Scene_Game") << "the third hasn't reported";
    EXPECT_TRUE(host().Ask([] {
        const Ref<Object> message = FindObject("/Canvas/temp_message");
        return message && message->GetInChildren<Text>()->text.ends_with(" has left the game.");
    }));
    company[2].Kill();
    EXPECT_TRUE(company.AllReach("Loading", 15));
    ChooseTalent();
    EXPECT_EQ(Agreed([] { return Level(); }), 2);
}

TEST_F(Scenes, OnlyTheHostOpensAChangeAndAnEarlierReportWaitsForThat) {
    Begin(3);
    guest().Ask([] {
        for (const char* scene : {"Loading", "Statements", "HeroRoom"}) Report(scene);
    });
    company.Run(1);
    EXPECT_EQ(Agreed([] { return Scene::Name(); }), "Scene_Game");
    LeaveLevel();
    ASSERT_TRUE(company.AllReach("Loading"));
    ChooseTalent();

    company.AskAll([] { Fall(); });
    ASSERT_TRUE(company.AllReach("Statements"));
    const auto has_read = [] { return FindOfType<UIStatement>()->Find("mask_down/waiting")->Active(); };
    guest().Script(true);
    ASSERT_TRUE(company.Until([&] { return guest().Ask(has_read); }));
    company.Run(1);
    EXPECT_EQ(Agreed([] { return Scene::Name(); }), "Statements");
    host().Script(true), company[2].Script(true);
    EXPECT_TRUE(company.AllReach("HeroRoom"));
}

TEST_F(Scenes, WhoIsLeftWhileTheHostChoosesKeepsThisRunAndNotAnEarlierOne) {
    Begin(2);
    company.AskAll([] { Coins() = 7, Fall(); });
    ASSERT_TRUE(company.AllReach("Statements"));
    const auto id = [] { return BattleData::data().gameId; };
    const int first = Agreed(id);
    for (Device* each : company.Running()) each->Script(true);
    ASSERT_TRUE(company.AllReach("Scene_Game", 300));
    company.TakeOver();
    company.Run(2);
    const int second = Agreed(id);
    EXPECT_NE(second, first);
    LeaveLevel();
    ASSERT_TRUE(company.AllReach("Loading"));
    company.Run(3);
    host().Quit();
    company.Run(4);
    EXPECT_EQ(guest().Scene(), "Title") << "a level was loaded for somebody who is alone";
    EXPECT_EQ(guest().Ask(id), second);
    EXPECT_EQ(guest().Ask([] { return BattleData::data().levelIndex; }), 1);
}

TEST_F(Scenes, ARoomThatWasOpenedForAHardRunLeadsToTheNextOne) {
    Begin(2);
    company.AskAll([] { BattleData::data().SetBadass(true), Fall(); });
    ASSERT_TRUE(company.AllReach("Statements"));
    for (Device* each : company.Running()) each->Script(true);
    ASSERT_TRUE(company.AllReach("Scene_Game", 300));
    EXPECT_TRUE(Agreed([] { return BattleData::data().isBadass(); }));
}

TEST_F(Scenes, ARunBeginsOnceHoweverOftenTheHostSaysSo) {
    Begin(2);
    host().Ask([] {
        for (int k = 0; k < 500; ++k)
            for (const Ref<NetPlayerController>& player : NetControllerManager::Inst()->controllers) player->CallRpcStartGame();
    });
    company.Run(1);
    EXPECT_EQ(Agreed([] { return Scene::Name() + std::to_string(Level()); }), "Scene_Game1");
}

TEST_F(Scenes, ATelephonesBeamEndsWhenTheOtherPlayerHasLeft) {
    Begin(2);
    Put("weapon_249", "weapon_249");
    const auto beam = [] { return OwnHero()->hand->front_weapon->Find("w/gun_point/bullet")->ActiveSelf(); };
    host().Ask([] { Use("/weapon_249"); });
    company.Run(.5);
    host().Ask([] { OwnPlayer()->RoleAtk(true); });
    company.Run(.5);
    EXPECT_TRUE(host().Ask(beam));
    guest().Quit();
    company.Run(1);
    EXPECT_FALSE(host().Ask(beam));
}

TEST_F(Scenes, ARoomPaysAlikeWhereItIsWonBeforeAndAfterSomebodyLeaves) {
    Begin(3);
    const auto chests = [] {
        const Ref<RGRoomX> room = FirstFight();
        const int before = room->floor_group->ChildCount();
        room->e_maker->always_badass = true;
        room->GetRoomReward();
        std::string names;
        for (int k = before; k < room->floor_group->ChildCount(); ++k) names += room->floor_group->Child(k)->name + " ";
        return names;
    };
    const std::string hosts = host().Ask(chests);
    company[2].Quit();
    ASSERT_TRUE(company.UntilAll([] { return PlayerCount() == 2; }));
    EXPECT_EQ(std::ranges::count(hosts, ' '), 4) << hosts;
    EXPECT_EQ(guest().Ask(chests), hosts);
}

int levels_loaded = 0;

TEST_F(Scenes, RepeatedSeedsAndLateReportsLoadNoLevelTwice) {
    Begin(2);
    company.AskAll([] { Scene::OnLoaded().Add([](std::string scene) { levels_loaded += scene == "Scene_Game"; }); });
    LeaveLevel();
    ASSERT_TRUE(company.AllReach("Loading"));
    company.after_turns = [&] {
        host().Ask([] {
            if (RGGameInfo::Inst()->bundleLoaded) RGGameInfo::Inst()->SendSampleSeedMessage();
        });
    };
    ChooseTalent();
    guest().Ask([] { Report("Scene_Game"); });
    company.Run(2);
    company.after_turns = {};
    EXPECT_EQ(Agreed([] { return levels_loaded; }), 1);
    const std::string second = Agreed([] { return Layout(); });

    LeaveLevel();
    ASSERT_TRUE(company.AllReach("Loading"));
    ChooseTalent();
    EXPECT_NE(Agreed([] { return Layout(); }), second);
    EXPECT_EQ(Agreed([] { return Vec2(levels_loaded, Level()); }), Vec2(2, 3));
}

std::vector<RandomSeedMessage> held_back;

TEST_F(Scenes, RoomsAreBuiltInOneOrderHoweverTheirSeedsArrive) {
    company.Meet(2);
    ASSERT_TRUE(company.AllReach("Loading"));
    guest().Script(false);
    guest().Ask([] {
        NetworkClient::RegisterHandler(MsgRandomSeed, HandlerOf<RandomSeedMessage>([](const RandomSeedMessage& message, int) {
                                           const Ref<MapManager> map = RGGetPath::Get<MapManager>(message.transformId);
                                           map ? map->SetRGRandomSeed(message.seed) : held_back.push_back(message);
                                       }));
    });
    ChooseTalent();
    guest().Ask([] {
        const std::vector<Ref<RGRoomX>> rooms = MapManager::Instance()->all_room;
        for (auto room = rooms.rbegin(); room != rooms.rend(); ++room) {
            EXPECT_FALSE(rooms.back()->rg_random.Seeded());
            for (const RandomSeedMessage& message : held_back)
                if (RGGetPath::Get<RGRoomX>(message.transformId) == *room) (*room)->SetRGRandomSeed(message.seed);
        }
    });
    Agreed([] { return Layout(); });
}

TEST_F(Scenes, ASavedRunGoesOnWithEveryHeroAsItWas) {
    Begin(2);
    Put("weapon_001", "weapon_001");
    guest().Ask([] { Use("/weapon_001"), Coins() = 77, OwnHero()->role_attribute->RestoreHealth(-2, false); });
    company.Run(1);
    LeaveLevel();
    ASSERT_TRUE(company.AllReach("Loading"));
    ChooseTalent();
    const auto heroes = [] {
        std::string text = std::to_string(Level()) + " " + std::to_string(BattleData::data().gameId);
        for (const int player : {1, 2})
            text += Format(", {0} {1} {2}",
                           {HeroOf(player)->Class().name, WeaponsOf(player), std::to_string(HeroOf(player)->role_attribute->hp)});
        for (const emBuff talent : BattleData::data().buffs) text += " " + NameOf(talent);
        return text;
    };
    const std::string before = Agreed(heroes);
    host().Quit();
    ASSERT_TRUE(company.Until([&] { return guest().Scene() == "Title" || !guest().Runs(); }));
    guest().Quit();

    company.Host(2, "--until 17", 0);
    Device& back = company.Join("--until 17", 1);
    ASSERT_TRUE(company.AllReach("Scene_Game"));
    EXPECT_EQ(Agreed(heroes), before);
    EXPECT_EQ(back.Ask([] { return Coins(); }), 77);
    company.Run(1);
    Agreed([] { return Layout(); });
}

TEST_F(Scenes, ARunIsSavedFromItsFirstLevelOn) {
    Begin(2);
    const auto heroes = [] {
        return std::to_string(Level()) + HeroOf(1)->Class().name + WeaponsOf(1) + HeroOf(2)->Class().name + WeaponsOf(2);
    };
    const std::string before = Agreed(heroes);
    guest().Quit();
    Device& back = company.Join("--until 17", 1);
    ASSERT_TRUE(company.Until([&] { return back.Scene() == "Scene_Game"; })) << "its own run, and it isn't let in";
    company.TakeOver();
    back.Quit(), host().Quit();
    company.Host(2, "--until 17", 0);
    company.Join("--until 17", 1);
    ASSERT_TRUE(company.AllReach("Scene_Game"));
    EXPECT_EQ(Agreed(heroes), before);
}

TEST_F(Scenes, TheHostReadsThatNobodyPlaysOnWithoutHim) {
    Begin(2);
    const auto reads = [] {
        const Ref<UIWindowPause> pause = UICanvas::GetInstance()->GetInChildren<UIWindowPause>(true);
        pause->ShowWindow();
        EXPECT_NE(pause->Find("heading/label")->Get<Text>()->text, "A MOMENT OF REST") << "the others play on";
        return pause->Find("host_leaves")->ActiveSelf();
    };
    EXPECT_TRUE(host().Ask(reads));
    EXPECT_FALSE(guest().Ask(reads));
}

}  // namespace
