// Heroes fall, are helped up, and lose the run together.
#include "game/data/saves/player_save_data.h"
#include "game/enemies/enemy_controller.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/multiplayer/fallen_note.h"
#include "game/multiplayer/teammate_hp.h"
#include "game/run/game_scene_manager.h"
#include "ledger.h"

namespace {

class Falling : public InALevel {
protected:
    // `fallen` is a player's number, while the helper is a device: company[2] is player 3. The
    // pause lets the heroes' touching be noticed before the key is pressed, and the key is let go
    // at once.
    void BeginToHelp(Device& helper, int fallen) {
        helper.Ask([](int fallen) { OwnHero()->SetPosition(HeroOf(fallen)->Position()); }, fallen);
        company.Run(.3);
        helper.Ask([] { OwnPlayer()->RoleAtk(true), OwnPlayer()->RoleAtk(false); });
    }
    bool Lies(int player) {
        return Agreed([](int player) { return HeroOf(player)->dead; }, player);
    }
    // What a fallen player reads.
    static std::string Note(Device& device) {
        // Gives an empty text if there is no note, so a comparison with "" also holds for a device
        // that shows none.
        return device.Ask([] {
            const Ref<FallenNote> note = FindOfType<FallenNote>();
            return note ? note->Find("words")->Get<Text>()->text : std::string();
        });
    }
};

TEST_F(Falling, AFriendWhoStandsByForFiveSecondsBringsAHeroBack) {
    Begin(3);
    guest().Ask([] { Fall(); });
    company.Run(.5);
    ASSERT_TRUE(Lies(2));
    EXPECT_EQ(Note(host()), "") << "it isn't he who waits";
    const std::string waits = Note(guest());
    EXPECT_NE(waits, "");

    BeginToHelp(company[2], 2);
    // Three seconds here and three after stepping off make six, more than the five that are
    // needed. He must still lie there, so time without a helper doesn't count.
    company.Run(3);
    EXPECT_TRUE(Agreed([] { return HeroOf(2)->GetInChildren<NetTeammateHp>()->reborning; }));
    EXPECT_NE(Note(guest()), waits) << "somebody is there";
    company[2].Ask([] { OwnHero()->object()->Translate({0, 4}); });
    company.Run(3);
    EXPECT_TRUE(Lies(2)) << "the helper stepped off";

    BeginToHelp(company[2], 2);
    company.Run(3);
    company[2].Ask([] { Fall(); });
    company.Run(3);
    EXPECT_TRUE(Lies(2)) << "the helper fell";

    host().Ask([] { HeroOf(3)->Find("hp_bar")->Get<Collider>()->SetEnabled(false); });  // the two lie in one place
    BeginToHelp(host(), 2);
    // The key went down at the end of BeginToHelp, so the two looks are at 4.7 and 5.5 seconds, on
    // either side of the five. The earlier attempts of three seconds each must not have shortened
    // this one.
    company.Run(4.7);
    EXPECT_TRUE(Lies(2));
    company.Run(.8);
    EXPECT_FALSE(Lies(2));
    EXPECT_EQ(Agreed([] { return HeroOf(2)->role_attribute->hp; }), 1);
    EXPECT_FALSE(Agreed([] { return bool(HeroOf(2)->Find("reborn_talk")); }));
    EXPECT_EQ(Note(guest()), "");
}

TEST_F(Falling, AFriendComesBeforeTheWeaponOrThePortalThere) {
    Begin(2);
    for (const std::string thing : {"weapon_029", "transfer_gate"}) {
        SCOPED_TRACE(thing);
        Put(thing, thing);
        guest().Ask([](std::string thing) { OwnHero()->SetPosition(FindObject("/" + thing)->Position()), Fall(); }, thing);
        company.Run(.5);
        host().Ask([] { OwnHero()->SetPosition(HeroOf(2)->Position() + Vec2{1.6f, 0}); });  // where only the friend is in reach
        company.Run(.2);
        BeginToHelp(host(), 2);
        company.Run(5.5);
        EXPECT_FALSE(Lies(2));
    }
}

// In a fight a key that stays down would carry him off with his lance.
TEST_F(Falling, WhoeverHelpsWithTheKeyDownStaysWhereHeIs) {
    Begin(2);
    Put("weapon_029", "lance");
    host().Ask([] { Use("/lance"); });
    // The enemy is switched off, so it is there but does nothing, and the state is set by hand on
    // each device. This makes a fight in which nobody is hurt by chance.
    company.AskAll([] {
        Clone(ResourcesUtil::Load("enemy_snuffer"), MapManager::Instance()->centerPoint + Vec2{4, 0})
            ->Get<RGEController>()
            ->SetEnabled(false);
        RGGameSceneManager::GetInstance()->game_state = RGGameSceneManager::fight;
    });
    guest().Ask([] { Fall(); });
    company.Run(.5);
    // The steps of BeginToHelp are written out because that one lets go of the key, and here it
    // must stay down.
    host().Ask([] { OwnHero()->SetPosition(HeroOf(2)->Position()); });
    company.Run(.3);
    host().Ask([] { OwnPlayer()->RoleAtk(true); });
    company.Run(5.5);
    EXPECT_FALSE(Lies(2));
}

// The clip of the drink ends when he lies there.
TEST_F(Falling, WhoFallsAsHeDrinksOrEatsStaysDownOnAllDevices) {
    Begin(2);
    for (const std::string kind : {"weapon_070", "weapon_138"}) {
        SCOPED_TRACE(kind);
        Put(kind, kind);
        guest().Ask([](std::string path) { Use(path); }, "/" + kind);
        company.Run(.5);
        // Attack, special and fall come in one call, so no frame passes between them and he falls
        // as the clip has barely begun.
        guest().Ask([] {
            OwnHero()->SetItemtf({});
            OwnPlayer()->RoleAtk(true), OwnPlayer()->WeaponSpecial(true, emSpecialBtnType::Special);
            Fall();
        });
        company.Run(2);
        EXPECT_TRUE(Lies(2));
        // Called on each device, so that he stands everywhere before the next kind is tried.
        company.AskAll([] { HeroOf(2)->DoReborn(false); });
        company.Run(.5);
    }
}

// Raised by a handler in the guest, so it has to be read there with Ask; the test's own copy stays
// 0.
int failures_heard = 0;

TEST_F(Falling, TheLastTwoWhoFallTogetherEndTheRunOnceAndBeginAnother) {
    Begin(2);
    company.AskAll([] { Fall(); });
    ASSERT_TRUE(company.AllReach("Statements", 10));

    for (Device* each : company.Running()) each->Script(true);
    ASSERT_TRUE(company.AllReach("Scene_Game"));
    company.TakeOver();
    EXPECT_EQ(Agreed([] { return Level(); }), 1);
    // Registered when the second run has begun, so the end of the first isn't counted.
    guest().Ask([] { NetworkClient::RegisterHandler(MsgGameFail, [](NetReader&, int) { ++failures_heard; }); });
    const auto report = [] {
        for (int again = 0; again < 3; ++again) NetworkClient::Send(MsgGameFail, {});
    };
    // Three reports while both stand must bring no answer. The same three after the fall, on top
    // of what the game sends by itself, must bring exactly one.
    guest().Ask(report);
    company.Run(1);
    EXPECT_EQ(guest().Ask([] { return failures_heard; }), 0) << "nobody has fallen";
    company.AskAll([] { Fall(); });
    guest().Ask(report);
    company.Run(1);
    EXPECT_EQ(guest().Ask([] { return failures_heard; }), 1);
}

TEST_F(Falling, ARunIsNotLostWhileAPhoenixBringsSomebodyBack) {
    Begin(2);
    Put("weapon_244", "weapon_244");
    guest().Ask([] { Use("/weapon_244"); });
    company.Run(.5);
    guest().Ask([] { Fall(); });
    company.Run(.5);
    // Now both lie on the floor, and yet the run must go on, since the guest is still to rise. The
    // host may stay down; only the scene and player 2 are looked at.
    host().Ask([] { Fall(); });
    company.Run(5);
    EXPECT_EQ(Agreed([] { return Scene::Name() + (HeroOf(2)->dead ? " down" : " up"); }), "Scene_Game up");
}

// The others hear of what he was granted before they hear of his fall, and he the other way round.
TEST_F(Falling, WhatTheHostGrantsToSomebodyWhoHasJustFallenComesToTheSameOnAllDevices) {
    Begin(2);
    for (const std::string kind : {"weapon_244", "weapon_005", "m_mech_0", "health_pot", "drink_potion", "statue_1", "buff_book"}) {
        SCOPED_TRACE(kind);
        Put(kind, kind);
        // While the host stands still, the two uses and the fall pile up. It then grants things to
        // one who already lies there, which is the case to be tried.
        host().stalled = true;
        guest().Ask([](std::string path) { Use(path), Use(path), Fall(); }, "/" + kind);
        company.Run(.5);
        host().stalled = false;
        company.Run(3);
        // Of these kinds only weapon_244 raises him by itself; with the others he must still be
        // down.
        EXPECT_EQ(Lies(2), kind != "weapon_244");
        Agreed([] { return Ledger(); });
        company.AskAll([] { HeroOf(2)->DoReborn(false); });
        company.Run(.5);
    }
}

TEST_F(Falling, TheRunEndsWhenTheLastWhoLivesLeaves) {
    Begin(3);
    host().Ask([] { Fall(); });
    guest().Ask([] { Fall(); });
    company.Run(4);
    EXPECT_EQ(host().Scene(), "Scene_Game");
    // Nobody falls at this moment, so the end must come from the leaving itself: the two who
    // remain both lie there.
    company[2].Quit();
    EXPECT_TRUE(company.AllReach("Statements", 10));
}

TEST_F(Falling, TheRunEndsWhenHeWhomAPhoenixWouldRaiseLeaves) {
    Begin(3);
    Put("weapon_244", "weapon_244");
    company[2].Ask([] { Use("/weapon_244"); });
    company.Run(.5);
    for (Device* each : company.Running()) each->Ask([] { Fall(); });
    company.Run(.5);
    // All three are down, but one is to rise again, and that keeps this false until he quits.
    EXPECT_EQ(Agreed([] { return NetControllerManager::Inst()->AllFallen(); }), false);
    company[2].Quit();
    EXPECT_TRUE(company.AllReach("Statements", 10));
}

TEST_F(Falling, ASecondLifeIsForAllWhoeverFellLastAndForOneTimeOnly) {
    Begin(3);
    company.AskAll([] { BattleData::data().factors.push_back(emBattleFactor::RebornTwice); });
    // The pause belongs to the loop, so they fall .3 seconds apart and player 3 is the last. He
    // leaves before anybody has risen, and the other two must get their second life all the same.
    for (Device* each : company.Running()) each->Ask([] { Fall(); }), company.Run(.3);
    company[2].Quit();
    company.Run(3);
    EXPECT_FALSE(Lies(1) || Lies(2));
    guest().Ask([] { PlayerSaveData::has_reborn = false; });  // as of one who has waited meanwhile
    company.AskAll([] { Fall(); });
    EXPECT_TRUE(company.AllReach("Statements", 10));
}

TEST_F(Falling, WhoComesLateIntoALevelFindsHisFriendOnTheFloor) {
    Begin(2);
    LeaveLevel();
    ASSERT_TRUE(company.AllReach("Loading"));
    host().Script(true);
    ASSERT_TRUE(company.Until([&] { return host().Scene() == "Scene_Game"; }));
    host().Script(false);
    // The guest is halted only after the host has entered the level, and goes on when the host has
    // been down for half a second. It thus hears of the fall while it is still arriving.
    guest().stalled = true;
    company.Run(3);
    host().Ask([] { Fall(); });
    company.Run(.5);
    guest().stalled = false;
    company.Run(3);
    EXPECT_TRUE(Lies(1));
    BeginToHelp(guest(), 1);
    company.Run(5.5);
    EXPECT_FALSE(Lies(1));
}

TEST_F(Falling, APlayerWithoutAHeroCountsAsFallen) {
    Begin(2);
    // Done on both devices, so neither finds a hero for player 2. The host's fall alone must then
    // end the run.
    company.AskAll([] { NetControllerManager::Inst()->id2Controllers.at(2)->ReSetNetController(); });
    host().Ask([] { Fall(); });
    EXPECT_TRUE(company.AllReach("Statements", 10));
}

}  // namespace
