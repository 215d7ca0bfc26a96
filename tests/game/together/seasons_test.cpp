// Friends over several evenings. Host and guests change places, somebody stays away, quits or is killed at any moment, and runs go on, are
// given up or lost. Whoever was in a run is paid for it once, and finds his coins again where it goes on; what he has paid for at home
// comes along once, or waits there while a run's rules forbid it.
#include <numeric>
#include <random>

#include "game/companions/joining.h"
#include "game/data/saves/item_data.h"
#include "game/data/saves/player_save_data.h"
#include "game/data/saves/statistic_data.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/hud/buff_bar.h"
#include "game/lobby/paid_ahead.h"
#include "game/multiplayer/discovery.h"
#include "game/multiplayer/multiplayer_window.h"
#include "game/multiplayer/network_manager.h"
#include "game/objects/focus.h"
#include "game/run/game_util.h"
#include "game/screens/run/statement.h"
#include "game/screens/run/statement_owed.h"
#include "game/screens/title/title.h"
#include "game/windows/dialog.h"
#include "ledger.h"
#include "player/hero_wish.h"

namespace {

constexpr std::array heroes = {emHero::Knight, emHero::Ranger, emHero::Assassin, emHero::Alchemist};

// --- In a device ---

int GameId() { return BattleData::data().gameId; }
bool LeavesALevel() { return bool(FindObject("/gate")); }  // by the test's portal
int RunsPaid() { return StatisticData::data().GetEventCount("game_total"); }
bool RunIsOpen() { return PlayerSaveData::has_save_date || EndedRun::Last(); }
bool HasSaved() { return bool(PlayerSaveData::has_save_date); }
bool HasHosted() { return PlayerSaveData::has_save_date && BattleData::data().isHost; }

int Guns() { return int(std::ranges::count(ItemData::data().forgeWeapons, std::optional<std::string>("weapon_008"))); }

// In the hall: he takes a gun from the rack or buys one, and a companion's blessing.
void Equip(bool owns) {
    if (!owns)
        GameUtil::PlayerPickUpWeapon("weapon_008");
    else if (const Ref<Object> gun = FindObject("weapon_008"))
        gun->Get<RGWeapon>()->ItemTrigger(OwnHero() ? OwnHero() : Focus::OwnHero());
    if (PaidAhead::Waits()) return;
    BattleData::data().SetStatus(Joining::blessing);
    PaidAhead::Note();
}

std::string OwnRoom() {
    const BattleData& run = BattleData::data();
    return RoomText{"Den", false, "V 2.2.1", RoomText::OurProtocol(), run.isNewGame, run.gameId, int(run.gameMode)}.Text();
}

void Continue() { FindOfType<UITitle>()->BtnContinueClick(); }
void GoTogether() { FindOfType<UITitle>()->BtnMultiplayerClick(); }

// `way`: "BACK TO", "an address", or a room's text as the list finds it.
void KnockAtPort(int port, std::string way) {
    const Ref<UIWindowMultiplayer> window = FindOfType<UIWindowMultiplayer>();
    RGNetWorkManager::Inst()->networkPort = port;
    if (way == "BACK TO" && !BattleData::data().serverAddress.empty()) return window->KnockAtLastHost();
    if (way == "BACK TO" || way == "an address") {
        window->OnBtnJoinTabClick();
        window->ShowAddressDialog(true);
        window->Find("tab2/ip_dialog/input")->Get<InputField>()->Set("127.0.0.1");
        return window->ConfirmAddress();
    }
    window->OnBtnJoinTabClick();
    MyDiscovery::Inst()->OnValidHost("127.0.0.1", 0, way);
    window->GetInChildren<UIBtnRoomList>(true)->OnBtnClick();
}

std::string Cards() {
    const Ref<UIBuffBar> bar = FindOfType<UIBuffBar>();
    std::string cards = bar && bar->anim->GetBool("show") ? "" : "hidden";
    if (bar)
        for (const int talent : bar->buff_index) cards += " " + std::to_string(talent);
    return cards;
}

// --- The test ---

struct Friend {
    int device = -1;              // his last one
    std::set<int> runs;           // that he went down in
    std::set<int> coins;          // that he may find where his run goes on
    int guns = 0, blessings = 0;  // that wait at his home
};

class Seasons : public InALevel, public testing::WithParamInterface<int> {
protected:
    std::mt19937 dice{std::uint32_t(GetParam())};
    std::vector<Friend> friends;
    std::vector<int> there;  // who plays, the host first
    int last_host = 0;
    std::set<int> carries, blessed;  // who brings what he has paid for
    bool rules = false;              // blades only, and nobody may come along

    int Draw(int from, int to) { return std::uniform_int_distribution(from, to)(dice); }
    bool Tossed() { return Draw(0, 1); }
    Device& Of(int who) { return company[friends[who].device]; }
    void Tell(int who, const std::string& what) {
        std::printf("%6.1f s: %d %s\n", company.Now(), who + 1, what.c_str());
        std::fflush(stdout);
    }

    void Account(int who) {
        const int paid = Of(who).Ask([] { return RunsPaid(); }), open = Of(who).Ask([] { return RunIsOpen(); });
        EXPECT_EQ(paid + open, int(friends[who].runs.size()))
            << "friend " << who + 1 << " at " << company.Now() << " s: paid " << paid << ", open " << open;
        EXPECT_EQ(Of(who).Ask([] { return Guns(); }), friends[who].guns) << "friend " << who + 1 << " at " << company.Now();
        EXPECT_EQ(Of(who).Ask([] { return int(PaidAhead::Waits()); }), friends[who].blessings)
            << "friend " << who + 1 << " at " << company.Now();
    }

    // It may have begun on his device alone.
    void NoteRun(int who) {
        const int run = Of(who).Ask([] { return HasSaved() || EndedRun::Last() ? GameId() : 0; });
        if (!run || !friends[who].runs.insert(run).second || rules) return;
        if (carries.contains(who)) friends[who].guns = 0;
        if (blessed.contains(who)) friends[who].blessings = 0;
    }

    // Nobody picks anything up in the level that may have begun.
    void Pass(int tenths) {
        for (; tenths > 0; --tenths) {
            for (const int who : there)
                if (!Of(who).stalled && Of(who).Scene() == "Scene_Game" && !Of(who).Ask([] { return LeavesALevel(); }))
                    Of(who).Script(false);
            company.Run(.1);
        }
    }

    // While a level loads, somebody may stand still or leave. False if the company has broken up.
    bool Disturb() {
        if (Tossed()) return true;
        Pass(Draw(0, 40));
        const int at = Draw(0, int(there.size()) - 1), who = there[at];
        if (Draw(0, 2)) {
            Tell(who, "stands still in " + Of(who).Scene());
            Of(who).stalled = true;
            Pass(Draw(0, 70));
            Of(who).stalled = false;
            return true;
        }
        Leave(who);
        there.erase(there.begin() + at);
        if (at > 0) return true;
        Part();
        return false;
    }

    void Leave(int who) {
        if (!Of(who).Runs()) return;
        NoteRun(who);
        const bool quits = Tossed();
        Tell(who, (quits ? "quits in " : "is killed in ") + Of(who).Scene());
        Of(who).stalled = false;
        quits ? Of(who).Quit() : Of(who).Kill();
    }

    void ReadStatement(int who) {
        Of(who).Script(true);
        EXPECT_TRUE(company.Until([&] { return Of(who).Scene() != "Statements"; }));
        Of(who).Script(false);
        company.Run(1);
    }

    // He starts his game, and reads the statement to which that may lead.
    void ComeToTheTitle(int who, const std::string& role) {
        for (;;) {
            const int saves = friends[who].device;
            company.Start(role + " --sturdy --until 99 --trained 7 --hero " + NameOf(heroes[who]), saves).Script(false);
            friends[who].device = company.Started() - 1;
            const auto there = [&] { return Of(who).Scene() == "Title" || Of(who).Scene() == "Statements"; };
            ASSERT_TRUE(company.Until(there)) << Of(who).Scene();
            company.Run(1);
            Account(who);
            if (Of(who).Scene() == "Title") {
                // What the scripted player does, who would go on at once.
                Of(who).Ask(
                    [](int hero) {
                        PlayerSaveData::has_tutorial = PlayerSaveData::first_in_room = 1;
                        HeroWish{.hero = heroes[hero], .trained = 7, .asked = true}.Grant();
                    },
                    who);
                return company.Run(.5);
            }
            Tell(who, "reads his statement");
            ReadStatement(who);
            Account(who);
            Of(who).Quit();
        }
    }

    void GiveUp(int who) {
        if (!Of(who).Ask([] { return HasSaved(); })) return Of(who).Ask([] { GoTogether(); });
        const bool paid = Of(who).Ask([] { return BattleData::data().levelIndex > 0; });
        Tell(who, paid ? "gives his run up" : "gives a run up that has earned nothing");
        if (!paid) friends[who].runs.erase(Of(who).Ask([] { return GameId(); }));
        friends[who].coins.clear();
        Of(who).Ask([] { GoTogether(), FindOfType<UIWindowDialog>()->OnClickConfirm(); });
        company.Run(1);
        if (!paid) return;
        ASSERT_TRUE(company.Until([&] { return Of(who).Scene() == "Statements"; }));
        ReadStatement(who);
        ASSERT_TRUE(company.Until([&] { return Of(who).Scene() == "Title"; })) << Of(who).Scene();
        company.Run(1);
        Account(who);
        Of(who).Ask([] { GoTogether(); });
    }

    void Host(int who) {
        ASSERT_NO_FATAL_FAILURE(ComeToTheTitle(who, "--port 0 --host 4"));
        Of(who).Ask([] { RGNetWorkManager::Inst()->networkPort = 0; });
        if (Of(who).Ask([] { return HasHosted(); }) && Draw(0, 3)) {
            Tell(who, "continues his run");
            Of(who).Ask([] { Continue(); });
        } else {
            ASSERT_NO_FATAL_FAILURE(GiveUp(who));
            Tell(who, "opens a new room");
            company.Run(.5);
            Of(who).Ask(
                [] { FindOfType<UIWindowMultiplayer>()->OnBtnBuildTabClick(), FindOfType<UIWindowMultiplayer>()->OnBtnBulidClick(); });
        }
        ASSERT_TRUE(company.Until([&] { return (company.port = Of(who).Ask([] { return NetworkServer::Port(); })) != 0; }));
        ASSERT_TRUE(company.Until([&] { return Of(who).Scene() == "HeroRoom" || Of(who).Scene() == "Multi_Room"; }));
        there = {who};
        rules = Of(who).Scene() == "HeroRoom" && Tossed();
        if (!rules) return;
        Tell(who, "chooses blades only, and nobody may come along");
        Of(who).Ask([] { BattleData::data().factors = {emBattleFactor::MelleOnly, emBattleFactor::AllAlone}; });
    }

    // Whether he got in.
    bool Join(int who) {
        for (int tries = 0; tries < 4; ++tries) {
            ComeToTheTitle(who, "--join --port " + std::to_string(company.port));
            if (HasFatalFailure()) return false;
            if (Of(who).Ask([] { return HasSaved() && !HasHosted(); }) && Draw(0, 7))
                Of(who).Ask([] { Continue(); });
            else
                GiveUp(who);
            company.Run(.5);
            const bool in_level = Of(there[0]).Scene() == "Scene_Game";
            const std::string ways[] = {"BACK TO", "an address", in_level ? "an address" : Of(there[0]).Ask([] { return OwnRoom(); })};
            const int way = Draw(0, 2);
            const int before = Of(who).Ask([] { return HasSaved() ? GameId() : 0; });
            Tell(who, "knocks by " + ways[way]);
            Of(who).Ask([](int port, std::string way) { KnockAtPort(port, way); }, company.port, ways[way]);
            company.Run(4);
            const std::string scene = Of(who).Scene();
            if (scene == "HeroRoom" || scene == "Multi_Room" || scene == "Scene_Game") {
                there.push_back(who);
                return true;
            }
            Tell(who, "came to " + scene);
            if (scene == "Statements") {
                friends[who].coins.clear();
                ReadStatement(who);
                Account(who);
            } else if (before) {
                EXPECT_EQ(Of(who).Ask([] { return HasSaved() ? GameId() : 0; }), before) << "his run is still open";
            } else {
                const bool begins = Of(there[0]).Scene() == "HeroRoom";
                EXPECT_FALSE(begins) << "he has no run, and didn't come in";
            }
            Leave(who);
            if (scene == "Title" && Tossed()) return false;
        }
        return false;
    }

    // The host goes through his portal first.
    void Equip() {
        const auto stands = [] { return Scene::Name() == "HeroRoom" && Focus::OwnHero() && Focus::OwnHero()->awake; };
        std::vector<int> all(there.rbegin(), there.rend());
        for (const int who : all) {
            Of(who).Script(true);
            ASSERT_TRUE(company.Until([&] { return Of(who).Ask(stands); }));
            if (Draw(0, 2) == 0) continue;
            Friend& he = friends[who];
            Of(who).Ask([](bool owns) { ::Equip(owns); }, he.guns > 0);
            carries.insert(who);
            Tell(who, he.guns ? "takes his gun" : "buys a gun");
            he.guns = 1;
            if (!he.blessings) he.blessings = 1, blessed.insert(who);
        }
    }

    void Begin() {
        carries.clear(), blessed.clear();
        const bool begins = Of(there[0]).Scene() == "HeroRoom";
        if (begins) { ASSERT_NO_FATAL_FAILURE(Equip()); }
        for (const int who : there) Of(who).Script(true);
        const auto starts = [] {
            const Ref<Object> button = FindObject("/Canvas/btn_start");
            if (Scene::Name() != "Multi_Room" || !button || !button->Active()) return false;
            return button->Get<Selectable>()->Submit(), true;
        };
        ASSERT_TRUE(company.AllReach("Multi_Room"));
        ASSERT_TRUE(company.Until([&] { return Of(there[0]).Ask(starts); }, 60));
        company.Run(.1);  // a run that begins while somebody quits would be nobody's
        if (!Disturb()) return;
        ASSERT_TRUE(company.AllReach("Scene_Game"));
        Arrive();
    }

    void Arrive() {
        company.TakeOver();
        company.Run(1.5);
        Agreed([] { return GameId(); });
        const int level = Agreed([] { return Level(); });
        Agreed([] { return Layout(); });
        Agreed([] { return SharedRun(); });
        for (const int who : there) {
            NoteRun(who);
            const int coins = Of(who).Ask([] { return Coins(); });
            EXPECT_TRUE(friends[who].coins.empty() || friends[who].coins.contains(coins)) << "friend " << who + 1 << " has " << coins;
            friends[who].coins = {coins};
            Account(who);
        }
        Tell(there[0], "and friends come to level " + std::to_string(level));
    }

    void GoOn() {
        const int level = Of(there[0]).Ask([] { return Level(); });
        for (const int who : there) {
            const int coins = Draw(0, 300);
            if (Of(who).Ask([](int coins) { return OwnHero() ? Coins() = coins, true : false; }, coins)) friends[who].coins.insert(coins);
        }
        const int late = Draw(0, 2) ? -1 : there[Draw(0, int(there.size()) - 1)];
        for (const int who : there)
            Of(who).Ask([] {
                if (OwnHero()) Clone(ResourcesUtil::Load("transfer_gate"), MapManager::Instance()->centerPoint + Vec2{0, 4})->name = "gate";
            });
        company.Run(.3);
        if (late >= 0) Tell(late, "stands still"), Of(late).stalled = true;
        Of(there[0]).stalled = false;
        Of(there[0]).Ask([] { Use("/gate"); });
        company.Run(Draw(1, 40) * .1);
        for (const int who : there) Of(who).stalled = false;
        ASSERT_TRUE(company.UntilAll([](int level) { return Level() > level; }, level));
        if (company.AllReach("Loading", 2)) {
            company.Run(1);
            Tell(there[0], "is offered " + Agreed([] { return Cards(); }));
        }
        Of(there[0]).Script(true);
        if (!Disturb()) return;
        ASSERT_TRUE(company.AllReach("Scene_Game"));
        Arrive();
    }

    void LeaveAndComeBack() {
        if (there.size() < 2) return;
        const int at = Draw(1, int(there.size()) - 1), who = there[at];
        Leave(who);
        there.erase(there.begin() + at);
        company.Run(Draw(0, 30) * .1);
        if (Tossed()) Join(who);
    }

    void Fall() {
        for (const int who : there)
            Of(who).Ask([] {
                if (OwnHero()) ::Fall();
            });
        company.Run(Draw(0, 50) * .1);
        Tell(there[0], "and friends have fallen");
        for (const int who : there) friends[who].coins.clear();
    }

    void Part() {
        std::ranges::shuffle(there, dice);
        for (const int who : there) {
            Leave(who);
            company.Run(Draw(0, 20) * .2);
        }
        there.clear();
    }

    void Evening() {
        std::vector<int> all(friends.size());
        std::iota(all.begin(), all.end(), 0);
        std::ranges::shuffle(all, dice);
        // Mostly the last host again, whose run may go on.
        if (Draw(0, 2)) std::iter_swap(all.begin(), std::ranges::find(all, last_host));
        last_host = all[0];
        all.resize(Draw(2, int(all.size())));
        ASSERT_NO_FATAL_FAILURE(Host(all[0]));
        for (std::size_t k = 1; k < all.size(); ++k) {
            Join(all[k]);
            if (HasFatalFailure()) return;
        }
        if (there.size() < 2) return Part();
        ASSERT_NO_FATAL_FAILURE(Begin());
        for (int levels = Draw(0, 3); levels > 0; --levels) {
            if (Draw(0, 2) == 0) LeaveAndComeBack();
            if (HasFatalFailure()) return;
            if (there.size() > 1) { ASSERT_NO_FATAL_FAILURE(GoOn()); }
        }
        if (!there.empty() && Tossed()) Fall();
        Part();
    }
};

TEST_P(Seasons, EverybodyIsPaidOnceForEachRun) {
    friends.resize(Draw(2, 4));
    const int evenings = std::getenv("EVENINGS") ? std::atoi(std::getenv("EVENINGS")) : 5;
    for (int evening = 0; evening < evenings; ++evening) {
        std::printf("--- Evening %d\n", evening + 1);
        ASSERT_NO_FATAL_FAILURE(Evening());
    }
    for (int who = 0; who < int(friends.size()); ++who) {
        if (friends[who].device < 0) continue;
        ASSERT_NO_FATAL_FAILURE(ComeToTheTitle(who, "--port 0"));
        Of(who).Quit();
    }
}
INSTANTIATE_TEST_SUITE_P(DISABLED_Many, Seasons, testing::Range(0, 200));

}  // namespace
