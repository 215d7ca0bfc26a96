// Weapons that care who holds them: the local hero, another player's, or no hero at all.
#include "game/bosses/boss_controller.h"
#include "game/companions/mount_controller.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/multiplayer/net_controller_manager.h"
#include "game/multiplayer/net_player_controller.h"
#include "game/objects/box.h"
#include "game/run/game_process.h"
#include "witness.h"

namespace {

// Each test starts with one hero in camp 1 and nobody in the network list, so he plays alone until
// Join enters him and a friend. Weapons are then set off either by a press or by sending "Attack"
// straight to the weapon, and the tests look at coins, marks, children or hurts.
class Curios : public Range {
protected:
    void SetUp() override {
        Range::SetUp();
        RGGameProcess::Inst();
        Run(.02);
        hero = MakeHand()->controller;
        hero->attribute()->camp = 1;
    }
    // The player list and the buffs live in singletons that outlast a test, so without this a
    // joined friend or a bought talent would reach the next one.
    void TearDown() override {
        NetControllerManager::Inst()->Clear();
        BattleData::data().buffs.clear();
        Range::TearDown();
    }

    static Ref<RGWeapon> Give(const Ref<RGController>& to, const std::string& number) {
        to->hand->SetUpWeapon(Clone(ResourcesUtil::Load("weapon_" + number)));
        Run(.02);
        return to->hand->front_weapon;
    }
    // A second player, whose device this isn't.
    Ref<RGController> Join(Vec2 at) {
        // The count is read again after the player before has been entered and the list rebuilt,
        // so that the two don't share an id. The hero is entered first, and the first controller
        // becomes the local one.
        const Ref<RGController> friend_hero = MakeHand()->controller;
        friend_hero->SetPosition(at);
        const Ref<NetControllerManager> net = NetControllerManager::Inst();
        for (const Ref<RGController>& one : {hero, friend_hero}) {
            const Ref<NetPlayerController> player = Object::Make("player")->Add<NetPlayerController>();
            player->controller = one;
            player->netId = one->p_index = net->playerCount + 1;
            net->id2Controllers[player->netId] = player;
            net->GenControllerList();
        }
        net->localController = net->controllers[0];
        return friend_hero;
    }
    static int& Coins() { return RGGameProcess::Inst()->coin_value; }

    Ref<RGController> hero;
};

// The two attacks that must cost nothing come first, by the friend and by a holder outside the
// list. Then the hero's own takes 10 to 9.
TEST_F(Curios, ThePiggyBankIsPaidByItsOwnPlayerAlone) {
    const Ref<RGController> other = Join({5, 0});
    Coins() = 10;
    Give(other, "201")->object()->Send("Attack");
    Hold("weapon_201")->object()->Send("Attack");
    EXPECT_EQ(Coins(), 10);
    Give(hero, "201")->object()->Send("Attack");
    EXPECT_EQ(Coins(), 9);
}

TEST_F(Curios, ThePiggyBankStopsAtAPriceThatCannotBePaid) {
    BattleData::data().buffs = {emBuff::ExpertShop};
    const Ref<RGWeapon> bank = Give(hero, "201");
    FieldOf<std::vector<float>>(bank, "probability") = {1, 0};
    FieldOf<int>(bank, "gold_consume") = 5;
    Coins() = 6;
    bank->SetAttack(true, true);
    Run(3);
    // With the talent the price of 5 becomes 3. Of the 6 coins one goes for a penny and 3 for
    // gold, and the 2 that are left stop the attack and refuse the next press.
    EXPECT_EQ(bank->consume, 3) << "half of it, rounded up";
    EXPECT_EQ(Coins(), 2) << "pennies, then one piece of gold";
    EXPECT_FALSE(bank->atk_b());
    bank->SetAttack(true, true);
    EXPECT_FALSE(bank->atk_b());
}

TEST_F(Curios, TheLedgerKillsForTheLocalHeroAndSparesBosses) {
    const auto write = [](const Ref<RGController>& writer, const char* victim) {
        const Ref<RGEController> enemy = Clone(ResourcesUtil::Load(victim), Vec2{4, 4})->Get<RGEController>();
        enemy->temp_enemy = enemy->awake = true;
        writer->target_obj = enemy->object();
        writer->hand->front_weapon->object()->Send("Attack");
        // The mark is a child of the victim, and it has to agree with the victim's death in both
        // directions: marked and dead, or neither.
        const bool marked = bool(enemy->Find("buff_dead_note"));
        EXPECT_EQ(enemy->dead, marked);
        DestroyNow(enemy->object());
        return marked;
    };
    Give(hero, "206");
    EXPECT_TRUE(write(hero, "enemy_snuffer"));
    EXPECT_FALSE(write(hero, "boss_eclipse"));
    const Ref<RGController> other = Join({5, 0});
    Give(other, "206");
    EXPECT_FALSE(write(other, "enemy_snuffer"));
}

TEST_F(Curios, TheLedgerBreaksOneBoxWhenNobodyIsThere) {
    for (const float x : {1.f, -1.2f, 3.f}) Clone(ResourcesUtil::Load("wax_lump"), Vec2{x, 0});
    const Ref<RGWeapon> ledger = Give(hero, "206");
    // Three lumps become two, then one, and the third attack finds nothing within reach. Which of
    // them goes first isn't checked.
    for (const std::size_t left : {2u, 1u, 1u}) {
        ledger->object()->Send("Attack");
        Run(.04);
        EXPECT_EQ(FindAllOfType<RGBox>().size(), left);
    }
}

TEST_F(Curios, ASummonedMechIsCalledAsTheNextLevelAsksForIt) {
    Give(hero, "309")->object()->Send("Attack");
    const Ref<RGMountController> mech = FindOfType<RGMountController>();
    ASSERT_TRUE(mech);
    // The next level looks the mech up by its name, so a name changed by cloning would find no
    // template.
    EXPECT_TRUE(Content::HasTemplate(mech->Name())) << mech->Name();
}

TEST_F(Curios, TheSpyglassZoomsTheWayOfTheLastStepAndLeavesItSo) {
    const Ref<Camera> camera = Camera::Main() ? Camera::Main() : Object::Make("camera")->Add<Camera>();
    camera->size = 10;
    const Ref<RGWeapon> glass = Give(hero, "196");
    hero->move_dir = {0, 1};
    glass->SetAttack(true, true);
    Run(1);
    // One second upwards adds 2.5. Six seconds downwards would take off 15 and end below zero, so
    // the exact 2 at the end is the lower limit, and walking up after the release doesn't move it.
    EXPECT_NEAR(camera->size, 12.5, .01);
    hero->move_dir = {1, -1};
    Run(6);
    glass->SetAttack(false, true);
    hero->move_dir = {0, 1};
    Run(1);
    EXPECT_EQ(camera->size, 2);
}

TEST_F(Curios, GiftsReachEveryPlayerOnceAndNobodyWhoPlaysAlone) {
    const Ref<RGWeapon> cloche = Give(hero, "252");
    cloche->SetAttack(true, true);
    EXPECT_FALSE(hero->Find("shield_prism"));

    const Ref<RGController> other = Join({5, 0});
    cloche->SetAttack(true, true);
    const Ref<Object> shield = other->Find("shield_prism");
    ASSERT_TRUE(shield && hero->Find("shield_prism"));
    // With his shield gone, one that is found later must be new. The friend keeps his, and his
    // count of children shows that he isn't given a second.
    DestroyNow(hero->Find("shield_prism"));
    cloche->SetAttack(true, true);
    EXPECT_FALSE(hero->Find("shield_prism")) << "it rests";

    cloche->object()->Send("TurnReady");
    const int carried = other->object()->ChildCount();
    cloche->SetAttack(true, true);
    EXPECT_TRUE(hero->Find("shield_prism"));
    EXPECT_EQ(other->object()->ChildCount(), carried);

    const Ref<RGWeapon> soup = Give(hero, "251");
    soup->consume = 0;
    hero->attribute()->hp = other->attribute()->hp = 1;
    // The presses fall at 0, 11.9 and 12.1 seconds, around a rest of twelve, so the one in the
    // middle should heal nothing.
    for (const double rest : {11.9, .2, 0.}) {
        soup->SetAttack(true, true);
        Run(rest);
    }
    EXPECT_EQ(hero->attribute()->hp, 3);
}

TEST_F(Curios, TheTelephoneHurtsWhatComesBetweenTwoPlayersWhoAreNearEnough) {
    const Ref<RGController> other = Join({0, 24});
    const Ref<Stake> between = AddStake({0, 5}), beside = AddStake({4, 5});
    const Ref<RGWeapon> phone = Give(hero, "249");
    phone->SetAttack(true, true);
    Run(.5);
    EXPECT_TRUE(between->felt.hurts.empty());
    other->SetPosition({0, 10});
    Run(.5);
    // At a distance of 24 the line is dead. At 10 it strikes three times in half a second, and
    // only what stands on it.
    EXPECT_EQ(between->felt.hurts, std::vector<int>(3, phone->atk()));
    phone->SetAttack(false, true);
    Run(.5);
    EXPECT_EQ(between->felt.hurts.size(), 3u);
    EXPECT_TRUE(beside->felt.hurts.empty());
    EXPECT_NEAR(hero->attribute()->speed_rate, 0, .001);
}

}  // namespace
